#pragma once

#include "engine/Fields.h"
#include "engine/Label.h"

/// What lies behind the login screen: the castle at night, the name of the game, and which version it is.
class UILoginBackground : public Component {
public:
  Ref<Label> version;
  FIELDS(UILoginBackground, version)

  void OnCreated() override;
};
