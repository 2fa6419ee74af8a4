#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Widget.h"

/// Tints its widget by the colour of another one.
class VandrelColorMixer : public Component {
public:
  Color defaultColor;
  Ref<Widget> target;
  std::string follows;  // its name, as a layout says it; the widget's own `color` is the default one then
  FIELDS(VandrelColorMixer, follows)
  void OnStart() override;
  void OnFrame() override;
};
