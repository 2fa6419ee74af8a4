#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

/// Changes how a player appears to others: name, face and the back of the cards.
class ProfileRequest : public Component {
public:
  Routine SendName(std::string name);
  Routine SendAvatar(int avatarId);
  Routine SendCardBack(int backId);
};
