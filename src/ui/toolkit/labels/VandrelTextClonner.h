#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"

/// Copies another label as it changes: for a shadow, or a second layer above something.
class VandrelTextClonner : public Component {
public:
  Ref<Label> labelParent;
  int depthController = -1;  // below 0: that of the other label
  FIELDS(VandrelTextClonner, depthController)
  void OnFrame() override;
};
