/*
 * Switches a title between two sets of term, font size and colour; the glow is optional and is
 * shown or hidden separately.
 */
#include "ui/toolkit/labels/ChangeTitle.h"

#include "engine/layout/Layout.h"
#include "ui/toolkit/objects/GameTools.h"

LAYOUT_COMPONENT(ChangeTitle)

void ChangeTitle::Set(bool isNormal, bool showGlow) {
  title->SetTerm(isNormal ? title1 : title2);
  title->SetFontSize(isNormal ? fontSize1 : fontSize2);
  title->color = isNormal ? color1 : color2;
  if (!titleGlow) return;
  titleGlow->color = glowColor;
  GameTools::SetObjActive(titleGlow, showGlow);
}
