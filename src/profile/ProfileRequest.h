#pragma once

#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "engine/system/Http.h"

/// Changes how a player appears to others: name, face and the back of the cards.
class ProfileRequest : public Component {
public:
  void SendName(const std::string& name);
  void SendAvatar(int avatarId);
  void SendCardBack(int backId);

private:
  Routine ChangeName(std::string name);
  Routine ChangeAvatar(std::string url);
  Routine ChangeCardBack(HttpForm form);
};
