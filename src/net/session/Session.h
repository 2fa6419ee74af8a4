#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "engine/system/Http.h"
#include "net/Exchange.h"

/// The player's session on this device.
namespace Session {

/// Takes over a token from the server, for now and for later starts. An empty one is refused.
bool AdoptToken(const std::string& token);
/// Forgets the session, asks the server for a new one and begins the way into the game anew.
void StartNewGame();
/// What the device knows about the player's way to the game, as the server reads it.
std::string ReferrerText();

}  // namespace Session

/// Registers the installation with the server, which issues the first session token. Tries again until there is one.
class TrackInstallRequest : public Component {
public:
  void Send();

private:
  Routine TryUntilToken();
};

/// Tells the server where the player came from, until it has taken note.
class SavePartnerRequest : public Component {
public:
  enum class Callback { None, Data, Error };

  void Send(std::string conversionData, std::string referrer, Callback state);
  static HttpForm CookFormData(const std::string& conversionData, const std::string& referrer, Callback state);

  static inline bool request_was_send = false;

private:
  Routine TryRequests(HttpForm form);
};

/// Logs a known device or platform account in; the answer may bring the token of another character.
class LoginRequest : public Component {
public:
  void Send(const std::string& name, const std::string& device_id, const std::string& google_id);
  void SendStart();

  /// 1 until the first main state has come: the first questions of a run say so.
  static inline int app_start = 1;

private:
  Routine ProcessRequest(ApiCall call);
};
