#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

/// The card backs that the player may choose from.
class CardBacksRequest : public Component {
public:
  Routine Send();
};

/// The faces that the player may choose from.
class AvatarsRequest : public Component {
public:
  Routine Send();
};

/// Tells the server which language the player chose.
class SettingsRequest : public Component {
public:
  Routine SendSwitchLang(std::string langName);
};
