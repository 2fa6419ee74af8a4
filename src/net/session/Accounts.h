#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "engine/system/Http.h"

/// Links the character to an Apple account.
class SIWARequest : public Component {
public:
  void Send(const std::string& userId);
  void SendSaveCharacter(const std::string& userId);

private:
  Routine Link(std::string url, HttpForm form, std::string userId);
};

/// Links the character to the phone's game account.
class SaveGoogleIdPlayerRequest : public Component {
public:
  void Send(const std::string& google_id);

private:
  Routine Link(std::string url, HttpForm form);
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
  void Send();

private:
  Routine Detach();
};

/// Asks what linking a Facebook account would bring.
class SocialMainRequest : public Component {
public:
  void Send();

private:
  Routine Ask();
};

/// Tells the server which friends the player has on Facebook.
class SocialFriendListRequest : public Component {
public:
  using Friends = std::vector<std::map<std::string, std::string>>;  // each with "id" and "name"
  void Send(const Friends& list);

private:
  Routine Tell(HttpForm form);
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

/// Tells the server which language the player chose.
class SettingsRequest : public Component {
public:
  void SendSwitchLang(const std::string& langName);

private:
  Routine Tell(HttpForm form);
};
