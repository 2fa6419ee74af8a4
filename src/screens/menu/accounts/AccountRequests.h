#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "net/Exchange.h"

/// Links the character to an Apple account.
class SIWARequest : public Component {
public:
  void Send(const std::string& userId);
  void SendSaveCharacter(const std::string& userId);

private:
  Routine Link(ApiCall call, std::string userId);
};

/// Links the character to the phone's game account.
class SaveGoogleIdPlayerRequest : public Component {
public:
  Routine Send(std::string google_id);
};

/// Links the character to a Facebook account.
class SocialLoginRequest : public Component {
public:
  void Send(const std::string& access_token, const std::string& user_id);

private:
  Routine Link(HttpForm form);
};

class SocialLogoutRequest : public Component {
public:
  Routine Send();
};

/// Asks what linking a Facebook account would bring.
class SocialMainRequest : public Component {
public:
  Routine Send();
};

/// Tells the server which friends the player has on Facebook, and lists those of them who play.
class SocialFriendListRequest : public Component {
public:
  using Friends = std::vector<std::map<std::string, std::string>>;  // each with "id" and "name"
  Routine Send(Friends list);
};

/// Gives the character a name and a face, with which it is saved.
class SavePlayerRequest : public Component {
public:
  struct RequestSettings {
    std::string name;
    std::string device_id;
    std::string google_id;  // empty without a platform account
    int avatarId = 0;
    std::function<void(int code)> responseAction = {};  // 0 when saved, else the server's error
    bool dontHandleErrors = false;                      // `responseAction` shows them
  };
  void Send(const std::string& name, const std::string& device_id, const std::string& google_id, int avatarId);
  void Send(const RequestSettings& settings);

private:
  Routine Save(HttpForm form, RequestSettings settings);
};
