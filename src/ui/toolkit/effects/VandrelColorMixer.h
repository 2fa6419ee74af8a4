#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Widget.h"

/// Tints its widget by the colour of another one.
class VandrelColorMixer : public Component {
public:
  Color defaultColor;
  Ref<Widget> target;
  void OnFrame() override;
};
