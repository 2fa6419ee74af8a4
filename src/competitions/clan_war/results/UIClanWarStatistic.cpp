/*
 * Shows what the clan's members did in the war, a row for each. ClanData reads a member's JSON,
 * Set stacks the rows, and a row opens its member's profile when tapped. The clan's total comes
 * from the current ClanWarData rather than from the sum of the list.
 */
#include "competitions/clan_war/results/UIClanWarStatistic.h"

#include "base/Format.h"
#include "clan/ClanControls.h"
#include "competitions/clan_war/ClanWarData.h"
#include "data/ArtCollection.h"
#include "profile/ProfileRequest.h"
#include "shell/AudioManager.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"

using FormatStringTool::ToStringWithSpaces;

// The user's fields and the war's figures are read from the same JSON object.
UIClanWarRating::ClanData::ClanData(const JSONObject& json)
    : data(json),
      prestige(json.GetInt("prestige")),
      slacker(json.GetBoolean("slacker")),
      count(json.GetInt("count")),
      countWin(json.GetInt("countWin")) {}

void UIClanWarStatistic::Set(const std::vector<UIClanWarRating::ClanData>& new_list) {
  prestigeInfo->SetText(
      Format("{0}: {1}", Loc::Get("Престиж клана"), ToStringWithSpaces(ClanWarData::Current().clanPrestige)));
  objectList.Stack(new_list, [](UIClanWarStatistic_Item& row, const UIClanWarRating::ClanData& member) {
    row.Set(member);
    return 80;
  });
}

void UIClanWarStatistic::OnClose() { StateMachine::SetState(StateHistory::GetLastState()); }

void UIClanWarStatistic_Item::Set(const UIClanWarRating::ClanData& member) {
  // Copied, so that OnClick can still open the right profile when the list given to Set is gone.
  myData = member.data;
  avatar->SetArt(ArtCollection::GetPlayerAvatar(myData.avatar_id));
  background->color = ClanControls::RowColor(myData.user_id);
  nameLabel->SetText(myData.name);
  rankLabel->SetText(myData.rank_name());
  prestigeLabel->SetText(ToStringWithSpaces(member.prestige));
  // Wins first, then fights: 3 won of 5 reads 3 / 5.
  rewardLabel->SetText(Format("{0} / {1}", ToStringWithSpaces(member.countWin), ToStringWithSpaces(member.count)));
  rewardBlock->SetActive(!member.slacker);
  participatedText->SetActive(member.slacker);
}

void UIClanWarStatistic_Item::OnClick() {
  PlayClick();
  ProfileRequest::Open(myData.user_id, "OPEN_PROFILE");
}
