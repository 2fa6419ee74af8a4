#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"

/// On a label: says how many characters an input still takes. The label stands in its input, or gets it from its
/// screen.
class VandrelCharLimitText : public Component {
public:
  Ref<TextInput> input;
  int hideTextIfGreaterThen = 0;  // says nothing while more are left; 0: always speaks
  FIELDS(VandrelCharLimitText, hideTextIfGreaterThen)

  void OnEnabled() override { OnFrame(); }
  void OnFrame() override;
};
