#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"

/// Copies another label as it changes: for a shadow, or a second layer above something.
class VandrelTextClonner : public Component {
public:
  Ref<Label> labelParent;
  std::string follows;       // its name, as a layout says it
  int depthController = -1;  // below 0: that of the other label
  FIELDS(VandrelTextClonner, follows, depthController)
  void OnStart() override;
  void OnFrame() override;
};
