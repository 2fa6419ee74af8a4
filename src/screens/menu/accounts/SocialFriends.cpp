/*
 * Keeps the last known friends in the device's settings as JSON and shows friends as rows that
 * lead to a profile or a letter. `SocialFriendsList::Set` stacks one `UISocialFriend` for each
 * friend, and the row keeps a copy of the data for its taps. `OnFrame` moves the help button after
 * the invite button, once `Set` has noted where it started.
 */
#include "screens/menu/accounts/SocialFriends.h"

#include "base/Format.h"
#include "base/Json.h"
#include "data/ArtCollection.h"
#include "data/Player.h"
#include "engine/system/SettingsStore.h"
#include "profile/ProfileRequest.h"
#include "social/mail/MailRequest.h"
#include "text/Loc.h"
#include "ui/text/LocalURL.h"

namespace {

constexpr float kRowHeight = 88, kHelpBelowInvite = 74;

// For player 7 the key is "friend_cache_7", so characters on one device don't read each other's
// friends.
std::string CacheKey() { return Format("friend_cache_{0}", Player::id); }

}  // namespace

void SocialFriendCache::UpdateCache(const std::vector<SocialFriendData>& friends) {
  if (friends.empty()) return;
  JSONArray list;
  // `GetData` reads the same one-letter keys. If one is renamed, lists already stored on devices
  // lose that field.
  for (const SocialFriendData& one : friends)
    list.Add(JSONObject()
                 .Add("i", one.icon_id)
                 .Add("n", one.name)
                 .Add("p", one.player_id)
                 .Add("s", one.social_id)
                 .Add("m", one.social_name));
  SettingsStore::SetString(CacheKey(), list.ToString());
}

std::vector<SocialFriendData> SocialFriendCache::GetData() {
  std::vector<SocialFriendData> friends;
  for (const JSONValue& value : JSONArray::Parse(SettingsStore::GetString(CacheKey()))) {
    JSONObject one(value);
    friends.push_back({one.GetString("s"), one.GetLong("p"), one.GetString("n"), one.GetString("m"), one.GetInt("i")});
  }
  return friends;
}

void UISocialFriend::Set(const SocialFriendData& data) {
  panel_data = data;
  player_name->SetText(data.social_name);
  level->SetText(Format(Loc::Get("Игрок") + ": {0}", data.name));
  icon->SetArt(ArtCollection::GetPlayerAvatar(data.icon_id));
}

void UISocialFriend::OnSendMail() { MailRequest::OpenTalk(panel_data.player_id); }

void UISocialFriend::OnProfile() { ProfileRequest::Open(panel_data.player_id, "social_profile"); }

void SocialFriendsList::Set(const std::vector<SocialFriendData>& friends) {
  // Noted only once, before `OnFrame` can move the button; a later call would take the moved place
  // for the original.
  if (!help_button_bottom_pos) help_button_bottom_pos = help_button->position;
  friends_list.Stack(friends, [](UISocialFriend& row, const SocialFriendData& data) {
    row.Set(data);
    return kRowHeight;
  });
  list_root->Reset();
  nobody->SetActive(friends.empty());
  invite_friend->SetActive(false);
}

// With the invite button at 100 the place below it is 26: a help button that started at 40 goes
// there. With the invite button at 200 it would be 126, so the help button is left alone.
void SocialFriendsList::OnFrame() {
  Vec2 below = invite_friend->position - Vec2{0, kHelpBelowInvite};
  if (help_button_bottom_pos && below.y < help_button_bottom_pos->y) help_button->position = below;
}
