#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

/// The game's only door to the social network. It obtains who the player is there and the key that proves it; the
/// server does the linking. An answer that doesn't come, or says nothing, calls nobody back.
class SocialWrapperFB {
public:
  /// Each with the keys "id" and "name".
  using Friends = std::vector<std::map<std::string, std::string>>;

  static bool isLoggedIn();
  static std::string user_id();
  /// Only for the question that links the account.
  static std::string token();

  static void Login(std::function<void(bool)> callback);
  /// Asks the player first, unless it is forced.
  static void Logout(bool isForced, std::function<void()> callback);
  static void UpdateName(std::function<void(const std::string&)> callback);
  static void GetFriendlist(std::function<void(const Friends&)> callback);
  static void InviteFriendsDialog(std::function<void()> callback);

  // For the network's statistics; nothing happens before it is ready.
  static void TrackNewLevel(int level);
  static void TrackPlayerSave(const std::string& name, std::int64_t userId);
  static void TrackSuccessPurchase(float count, const std::string& currency);

private:
  static inline std::string fbUserName;  // once it was asked for
};

/// Tells the social network whenever the player comes to the game.
class SocialFBActivityTracker : public Component {
public:
  void OnCreated() override;
  void OnPause(bool paused) override {
    if (!paused) OnCreated();
  }
};
