/*
 * Fills the screen of the war's results and runs the taking of the personal reward. The tap sets
 * take and queues the request; the next Set finds the flag and starts HandOver, which moves the
 * resources to the header. When that ends, the reward is parked in waitingForChest, and OnFrame
 * shows the chest once this screen's state is current. A reward without resources skips the move
 * and goes to the chest directly.
 */
#include "competitions/clan_war/results/UIClanWarResult.h"

#include "base/Format.h"
#include "competitions/clan_war/ClanWarRequest.h"
#include "competitions/clan_war/results/ClanWarRatingRequest.h"
#include "data/ArtCollection.h"
#include "data/Player.h"
#include "net/Queue.h"
#include "profile/ProfileRequest.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/BlockScreen.h"
#include "ui/toolkit/controls/Taps.h"

using FormatStringTool::ToStringWithSpaces;

void UIClanWarResult::Set(const PanelData& data) {
  panelData = data;
  bool isAmongTheBest = false;
  for (std::size_t i = 0; i < topUsers.size(); ++i) {
    // The rating may be shorter than the row of places; those left over get nullptr and are shown
    // empty.
    const UIClanWarRating::ClanData* member = i < data.prestigeRating.size() ? &data.prestigeRating[i] : nullptr;
    topUsers[i]->Set(member);
    isAmongTheBest = isAmongTheBest || (member && member->data.user_id == Player::id && member->prestige > 0);
  }
  personalRewardInfo->SetActive(isAmongTheBest);
  ShowClanReward();
  ShowPersonalReward();
  resourcesReward->Hide();
  // Clears the flag while reading it, so a later refresh of the same screen doesn't hand over
  // again.
  if (std::exchange(take, false)) HandOver();
}

void UIClanWarResult::ShowClanReward() {
  constexpr int kLastPlaceNamed = 100, kShortFrom = 10000;
  const RewardCommon& reward = panelData.clanReward;
  // Place 57 is named along with the prestige; place 0 or 101 gets the shorter sentence.
  const char* term = reward.place >= 1 && reward.place <= kLastPlaceNamed
                         ? "Ваш клан заработал 0 престижа и занял 1-е место в ТОП-100 кланов"
                         : "Ваш клан заработал 0 престижа";
  underTitleLabel->SetText(
      reward.Exists ? Format(Loc::Get(term), ToStringWithSpaces(reward.prestige), ToStringWithSpaces(reward.place))
                    : "");
  clanAlreadyRewarded->SetActive(reward.rewarded);
  clanRewardBlock->SetActive(!reward.rewarded);
  clanRewardGold->SetText(StringTools::CookNumStringShort(reward.gold, "", kShortFrom));
  clanRewardSilver->SetText(StringTools::CookNumStringShort(reward.silver, "", kShortFrom));
}

void UIClanWarResult::ShowPersonalReward() {
  const RewardCommon& reward = panelData.personalReward;
  personalRewardGold->SetText(ToStringWithSpaces(reward.gold));
  personalRewardSilver->SetText(ToStringWithSpaces(reward.silver));
  personalRewardExp->SetText(ToStringWithSpaces(reward.userExp));
  personalRewardButton->SetActive(reward.reward);
  // The rewarded flag is tested first, so it wins if both are set. A reward that can be taken
  // needs no words, as the button is there.
  personalRewardInfoLabel->SetText(reward.rewarded ? Loc::Get("Награда получена")
                                   : reward.reward ? ""
                                                   : Loc::Get("Награда станет доступна по окончании Битвы Кланов"));
}

void UIClanWarResult::HandOver() {
  const RewardCommon& reward = panelData.personalReward;
  if (reward.gold < 1 && reward.silver < 1 && reward.userExp < 1) {
    waitingForChest = reward;
    return;
  }
  // Notes that this screen set the block, so Unblock lifts it once and does nothing if it wasn't
  // set here.
  isBlocking = reward.rewardCardBack.has_value();
  if (isBlocking) BlockScreen::SetBlock(true);
  resourcesReward->MoveResourcesToHeader(reward.gold, reward.silver, reward.userExp,
                                         [self = Ref<UIClanWarResult>(this), reward] {
                                           // The screen may be gone by the time the move ends. The
                                           // reward is captured by value, so a Set in the meantime
                                           // doesn't change it.
                                           if (!self) return;
                                           self->Unblock();
                                           self->resourcesReward->Hide();
                                           self->waitingForChest = reward;
                                         });
}

void UIClanWarResult::Unblock() {
  if (std::exchange(isBlocking, false)) BlockScreen::SetBlock(false);
}

void UIClanWarResult::OnFrame() {
  if (waitingForChest && StateMachine::State() == GameState::ClanWarResult)
    chestReward->SetAndShow(*std::exchange(waitingForChest, std::nullopt));
}

void UIClanWarResult::OnDisabled() {
  // Leaving during the move lifts the block at once; the callback's own Unblock then does nothing.
  Unblock();
  chestReward->Close();
}

void UIClanWarResult::TakeReward() { Queue("TAKE_REWARD", &ClanWarRatingRequest::SendTakeReward); }

void UIClanWarResult::OnTakeReward() {
  take = true;
  PlayClick();
  TakeReward();
}

void UIClanWarResult::OnStatistic() {
  PlayClick();
  PanelOf<UIClanWarStatistic>()->Set(panelData.prestigeRating);
  StateMachine::SetState(GameState::ClanWarStatistic);
}

void UIClanWarResult::OnHistory() {
  PlayClick();
  Queue("LOG_HISTORY", &ClanWarRequest::SendOnlyLog);
}

void UIClanWarResult::Close() { Taps::CloseTo(); }

void UIClanWarResult_TopUser::Set(const UIClanWarRating::ClanData* data) {
  m_data.reset();
  // Only a member with prestige is kept, and OnClick relies on that: an empty place opens no
  // profile.
  if (data && data->prestige != 0) m_data = *data;
  avatarSprite->SetArt(m_data ? ArtCollection::GetPlayerAvatar(data->data.avatar_id) : ArtCollection::GetCardAvatar(0));
  nameLabel->SetActive(m_data.has_value());
  prestigeLabel->SetActive(m_data.has_value());
  if (!m_data) return;
  nameLabel->SetText(data->data.name);
  prestigeLabel->SetText(ToStringWithSpaces(data->prestige));
}

void UIClanWarResult_TopUser::OnClick() {
  if (!m_data) return;
  PlayClick();
  ProfileRequest::Open(m_data->data.user_id, "OPEN_PROFILE_REQUEST");
}
