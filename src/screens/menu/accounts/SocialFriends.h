#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/layout/Layout.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Scroll.h"

/// A friend from the social network who plays too.
struct SocialFriendData {
  std::string social_id;
  std::int64_t player_id = 0;
  std::string name, social_name;  // in the game, and in the network
  int icon_id = 0;
  bool operator==(const SocialFriendData&) const = default;
};

/// The friends that were last known, kept on the device for each character.
namespace SocialFriendCache {
/// An empty list changes nothing.
void UpdateCache(const std::vector<SocialFriendData>& friends);
std::vector<SocialFriendData> GetData();
}  // namespace SocialFriendCache

/// A friend's row: a tap opens the profile, the button a letter.
class UISocialFriend : public Component {
public:
  Ref<Sprite> icon;
  Ref<Label> player_name, level;
  FIELDS(UISocialFriend, icon, player_name, level, OnSendMail, OnProfile)

  void Set(const SocialFriendData& data);
  void OnSendMail();
  void OnProfile();

private:
  SocialFriendData panel_data;
};

/// The rows of all friends.
class SocialFriendsList : public Component {
public:
  Ref<ScrollView> list_root;
  Ref<Object> invite_friend, help_button, nobody;
  FIELDS(SocialFriendsList, list_root, invite_friend, help_button, nobody)

  void Set(const std::vector<SocialFriendData>& friends);
  void OnFrame() override;

private:
  Rows<UISocialFriend> friends_list{list_root, "UISocialPlatform", "friend"};
  std::optional<Vec2> help_button_bottom_pos;
};
