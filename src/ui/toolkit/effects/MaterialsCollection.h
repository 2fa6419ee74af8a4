#pragma once

#include <memory>

#include "engine/drawing/Material.h"
#include "engine/widgets/Widget.h"
#include "ui/toolkit/objects/GameTools.h"

/// Draws what isn't available in grey, and back.
class MaterialsCollection {
public:
  using Widgets = Several<Widget>;

  static const std::shared_ptr<Material>& GrayScale() { return Material::Grey(); }
  static void SetGrayScale(float alpha_value, const Widgets& widgets);
  /// With `isGrey` false it is `ResetMaterial`.
  static void SetGrayScale(const Widgets& widgets, bool isGrey = true) {
    isGrey ? SetGrayScale(1, widgets) : ResetMaterial(widgets);
  }
  /// Without: all of it is grey, and its buttons take no taps.
  static void SetAvailable(Object& object, bool isAvailable);
  /// Its own colours again, and no longer see-through.
  static void ResetMaterial(const Widgets& widgets);
  /// A light grey tint in place of no colour at all.
  static void SetWidgetColorGrayscale(Widget& widget, bool state);
};

/// Tints the widget of its object light grey for as long as it sits there.
class WidgetColorGrayScale : public Component {
public:
  void OnCreated() override;
  void OnDestroyed() override;

private:
  Color baseColor;
  Ref<Widget> m_widget;
};
