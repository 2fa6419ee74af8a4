/*
 * Mirrors another label's text, font, size, colour and position every frame. The source is looked
 * up by name once, at the start; without a source the frame does nothing.
 */
#include "ui/toolkit/labels/VandrelTextClonner.h"

#include "engine/layout/Layout.h"
#include "ui/toolkit/objects/Neighbours.h"

LAYOUT_COMPONENT(VandrelTextClonner)

void VandrelTextClonner::OnStart() {
  // Without a name, a source that was set directly is kept.
  if (!follows.empty()) labelParent = Neighbours::Find(object(), follows).Get<Label>();
}

void VandrelTextClonner::OnFrame() {
  if (!labelParent) return;
  Label& own = object().GetOrAdd<Label>();
  own.SetFont(labelParent->Font());
  own.SetFontSize(labelParent->FontSize());
  own.SetText(labelParent->Text());
  own.SetSize(labelParent->Width(), labelParent->Height());
  own.color = labelParent->color;
  // A depth of 0 or more is fixed and does not follow the source.
  own.depth = depthController < 0 ? labelParent->depth : depthController;
  object().position = labelParent->object().position;
}
