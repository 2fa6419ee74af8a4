/*
 * Switches widgets between their normal look and grey, either through a grey material or through a
 * tint component that remembers the colour it replaced.
 */
#include "ui/toolkit/effects/MaterialsCollection.h"

#include "engine/layout/Layout.h"
#include "engine/widgets/Controls.h"

LAYOUT_COMPONENT(WidgetColorGrayScale)

void MaterialsCollection::SetGrayScale(float alpha_value, const Widgets& widgets) {
  for (const Ref<Widget>& widget : widgets) {
    // Each widget gets a copy of its own, and one that is already grey by name keeps the copy it
    // has.
    if (!widget->material || widget->material->name != GrayScale()->name) widget->material = GrayScale()->Copy();
    widget->alpha = alpha_value;
  }
}

void MaterialsCollection::SetAvailable(Object& object, bool isAvailable) {
  for (const Ref<Sprite>& sprite : object.GetAllBelow<Sprite>()) sprite->material = isAvailable ? nullptr : GrayScale();
  for (const Ref<Button>& button : object.GetAllBelow<Button>()) button->SetUsable(isAvailable);
}

void MaterialsCollection::ResetMaterial(const Widgets& widgets) {
  for (const Ref<Widget>& widget : widgets) {
    widget->material = nullptr;
    widget->alpha = 1;
  }
}

void MaterialsCollection::SetWidgetColorGrayscale(Widget& widget, bool state) {
  Object& object = widget.object();
  // Asking twice adds no second tint, which would save the grey as the base colour.
  if (state) object.GetOrAdd<WidgetColorGrayScale>();
  else if (Ref<WidgetColorGrayScale> tint = object.Get<WidgetColorGrayScale>()) object.Remove(*tint);
}

void WidgetColorGrayScale::OnCreated() {
  m_widget = object().widget();
  if (!m_widget) return;
  baseColor = m_widget->color;
  m_widget->color = {204, 204, 204, 255};
}

void WidgetColorGrayScale::OnDestroyed() {
  // The colour from before the tint returns, and any colour set in the meantime is lost.
  if (m_widget) m_widget->color = baseColor;
}
