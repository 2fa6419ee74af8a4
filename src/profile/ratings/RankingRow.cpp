/*
 * Shared steps for filling a ranking row. The player's own row takes name and avatar from local
 * data, so it follows a change before the ranking does.
 */
#include "profile/ratings/RankingRow.h"

#include "data/ArtCollection.h"
#include "data/PanelData.h"
#include "data/Player.h"

void RankingRow::ShowPlace(int place, const std::string& text, Label& number, Sprite& medal) {
  // Number and medal are both switched on each call, so a refilled row never shows the two
  // together. Medal art counts from 0: place 3 takes GetPlace(2).
  bool hasMedal = place >= 1 && place <= 3;
  number.SetText(text);
  number.SetActive(!hasMedal);
  if (hasMedal) medal.SetArt(ArtCollection::GetPlace(place - 1));
  medal.SetActive(hasMedal);
}

std::string RankingRow::AvatarOf(std::int64_t userId, int avatarId) {
  return ArtCollection::GetPlayerAvatar(userId == Player::id ? PanelData::current.avatarId : avatarId);
}

std::string RankingRow::NameOf(std::int64_t userId, const std::string& name) {
  return userId == Player::id ? Player::name_static : name;
}

void RankingRow::Highlight(Object& row, bool isOwn) { row.widget()->color = Color::Hex(isOwn ? 0xffffff : 0x8890b4); }
