#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"

/// What lies behind the login screen: the castle at night, the name of the game, and which version it is.
class UILoginBackground : public Component {
public:
  Ref<Label> version;
  FIELDS(UILoginBackground, version)

  void OnCreated() override;
};
