/*
 * Switches buttons between two states: by art and label colour, by grey scale and text colour, or
 * by showing and hiding marked objects below a parent.
 */
#include "ui/toolkit/controls/ButtonLooks.h"

#include "engine/layout/Layout.h"
#include "ui/toolkit/effects/ColorsCollection.h"
#include "ui/toolkit/effects/MaterialsCollection.h"
#include "ui/toolkit/objects/GameTools.h"

LAYOUT_COMPONENT(ButtonVisualization)
LAYOUT_COMPONENT(ViewConsumableButton)
LAYOUT_COMPONENT(HiddenButtonsMark)

void ButtonVisualization::Set(bool isDefault) {
  Ref<Button> button = object().Get<Button>();
  if (!button) return;
  button->SetArt(isDefault ? spriteSet1 : spriteSet2);
  // The two colours aren't among the layout fields, unlike the art, so they have to be set in
  // code.
  button->label().color = isDefault ? labelColorSet1 : labelColorSet2;
}

void ViewConsumableButton::Set(bool isActive) {
  using namespace ColorsCollection;
  // The grey scale is on when the button is inactive, hence the negation.
  MaterialsCollection::SetGrayScale({sprite_consumable_button}, !isActive);
  sprite_consumable_button_ico->color = label_consumable->color =
      isActive ? ColorCommunicationsMain : ColorCommunicationsAdditionalDark;
}

void HiddenButtonsMark::Show(Object& parent, bool isShown) {
  for (const Ref<HiddenButtonsMark>& mark : GameTools::GetAllComponentsInChilds<HiddenButtonsMark>(parent))
    mark->SetActive(isShown);
}
