/*
 * Fills one row of the league list, with its league or legend tier, reward and season keys, and
 * plays the taking of that reward. Set derives the row's look from the player's best result of the
 * season. A tap on the button queues a request; the row itself changes when TakingReward is
 * called, which either flies the resources to the header or shows the final state directly.
 * TakingRewardIsProcess marks a flight under way, so that a row hidden in the middle of it can be
 * finished when it shows again.
 */
#include "fight/lobby/league/LeagueRewardItem.h"

#include "base/Format.h"
#include "data/ArtCollection.h"
#include "data/Player.h"
#include "fight/lobby/league/LeagueRewardRequest.h"
#include "fight/lobby/league/UILeagueReward.h"
#include "net/Queue.h"
#include "pve/exploration/UIExploration.h"
#include "shell/AudioManager.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "ui/toolkit/effects/MaterialsCollection.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

// A tier spans 500 points and the count starts at 0: 500 gives 0, 1000 and 1499 give 1, 1500 gives
// 2. Below 500 the result is -1.
int LegendStep(int rating) { return rating / 500 - 1; }

}  // namespace

LeagueItemData::LeagueItemData(const JSONObject& json)
    : league_id(json.GetInt("leagueId")),
      legendRating(json.GetInt("legendRating")),
      rewardType(json.GetString("rewardType")),
      rewardValue(json.GetInt("rewardValue")),
      rewardValue2(json.GetInt("rewardValue2")),
      rewardValue3(json.GetInt("rewardValue3")),
      seasonRewardKeys(json.GetInt("seasonRewardKeys")),
      available(json.GetBoolean("reward")),
      rewarded(json.GetBoolean("rewarded")) {}

void LeagueRewardItem_Resource::Set(const LeagueItemData& data) {
  const std::string& type = data.rewardType;
  flyingRes->Reset();
  flyingRes->type = type;
  value->SetActive(!data.rewarded);
  // For a chest rewardValue tells which chest it is, so the number shown comes from rewardValue2.
  value->SetText(FormatStringTool::ToStringWithSpaces(type == "chest" ? data.rewardValue2 : data.rewardValue));
  // The hint is replaced along with the picture. Types without a text, such as keys, clear it, so
  // a row that is filled again cannot show the hint of its former reward, and OnArtClick stays
  // silent.
  auto show = [this](const std::string& picture, std::string text = "") {
    art->SetArt(picture);
    hint = std::move(text);
  };
  if (type == "gold" || type == "silver") {
    show(ArtCollection::GetResourceArt(type), Loc::Get(type == "gold" ? "Золото" : "Серебро"));
  } else if (type == "keys" || type == "expCard") {
    show(ArtCollection::GetResourceArt(type == "keys" ? "keys" : "exp"));
  } else if (type == "gems") {
    flyingRes->sybType = data.rewardValue2;
    flyingRes->subType2 = data.rewardValue3;
    show(ArtCollection::GetGemArt(data.rewardValue2, data.rewardValue3), Loc::Get("Осколки камней"));
  } else if (type == "particles") {
    show(ArtCollection::GetCardAvatar(data.rewardValue2),
         Loc::Get(data.rewardValue2 != 0 ? "Частицы карты" : "Частицы случайной новой карты"));
  } else if (type == "chest") {
    show(ArtCollection::GetChestArt({Chest::SHOP, data.rewardValue}).baseSprite,
         Format(Loc::Get("какой-то сундук"), StringTools::GetBusterName(data.rewardValue)));
  } else if (type == "items") {
    show(ArtCollection::GetItemQualityArt(data.rewardValue2),
         Format(Loc::Get("Случайные предметы из Главы 0"), UIExploration::GetChapterName(data.rewardValue2)));
  } else {
    show("");
  }
}

void LeagueRewardItem_Resource::OnArtClick() {
  if (!hint.empty()) Bubble::Set(art, hint, 3, Bubble::UpLeft);
}

void LeagueRewardItem::Set(const LeagueItemData& data) {
  constexpr int kFirstLeague = 25;
  my_data = data;
  league_num->SetText(std::to_string(data.league_id));
  league_avatar->SetArt(ArtCollection::GetLeagueAvatar(data.league_id));
  legend_rating->SetText(FormatStringTool::ToStringWithSpaces(data.legendRating));
  keysLabel->SetText("+" + std::to_string(data.seasonRewardKeys));
  resource->Set(data);

  // Smaller league numbers are better and 0 is the legend, where tiers are compared instead. With
  // a best league of 7, row 5 is grey as not yet reached, row 7 is the player's own and row 10
  // keeps its colours. With a best league of 0 and a best rating of 1200, ownStep is 1: the row
  // for 1000 is the player's own and the one for 1500 is grey.
  int best = Player::league.maxSeasonLeague;
  int ownStep = best < 1 ? LegendStep(Player::league.maxSeasonRating) : 0, step = LegendStep(data.legendRating);
  bool isLegend = data.league_id == 0;
  SetGrayScaleLeague(isLegend ? step > ownStep : data.league_id < best);
  bool isOwn = data.league_id == best && (!isLegend || step == ownStep);
  myLeagueFrame->SetActive(isOwn);
  myLeagueGlows->SetActive(isOwn);
  if (isOwn) object().GetAbove<UILeagueReward>()->AnchorLeftLineToItem(*this);

  // League 25 is where the climb begins, so its row shows a block of its own in place of a reward,
  // and no button even if the data calls one available.
  bool isFirst = data.league_id == kFirstLeague;
  first_league_obj->SetActive(isFirst);
  resources_obj->SetActive(!isFirst);
  reward_object->SetActive(!isFirst);
  green_btn->SetActive(!isFirst && data.available);
  legend_league->SetActive(isLegend);
  normal_league->SetActive(!isLegend);
  reward_received->SetActive(data.rewarded);
  keysLabel->SetActive(!data.rewarded);
}

void LeagueRewardItem::SetGrayScaleLeague(bool state) {
  MaterialsCollection::SetGrayScale({otherLeagueFrame, leagueFlag, legend_cup}, state);
  league_num->color = legend_rating->color = league_avatar->color = Color::Hex(state ? 0xb3b3b3 : 0xffffff);
}

// Nothing in the row changes yet, so the button stays until TakingReward is called. Until then
// in_process holds back further taps while a request is running.
void LeagueRewardItem::OnTakeReward() {
  if (!my_data.available || LeagueRewardRequest::in_process) return;
  PlayClick();
  const std::string& type = my_data.rewardType;
  bool withRewardScreen = type == "items" || type == "particles" || type == "chest" || type == "expCard";
  Queue("take_league_reward", &LeagueRewardRequest::SendLeagueReward, my_data.league_id, my_data.legendRating,
        withRewardScreen, 0, nullptr);
  object().GetAbove<UILeagueReward>()->isUseReward = true;
}

// Clearing available makes OnTakeReward ignore later taps. A row that is not active in the scene
// goes straight to the final state, as there is nobody to watch a flight.
void LeagueRewardItem::TakingReward(bool withAnim) {
  green_btn->SetActive(false);
  my_data.available = false;
  if (withAnim && object().IsActiveInScene()) FlyReward();
  else ShowTaken();
}

void LeagueRewardItem::ShowTaken() {
  resource->value->SetActive(false);
  keysLabel->SetActive(false);
  reward_received->SetActive(true);
}

// The reward flies first and the keys follow 0.7 seconds later. Each number disappears 0.2 seconds
// after its own flight starts, so it seems to leave with the icons, and the received mark appears
// at 1.4 seconds. The routine then still waits for the keys to land.
Routine LeagueRewardItem::FlyReward() {
  TakingRewardIsProcess = true;
  AudioManager::Play(AudioList::RewardResourcesPick);
  resource->FlyResources(my_data.rewardValue);
  co_await Seconds{0.2};
  resource->value->SetActive(false);
  co_await Seconds{0.5};

  UILeagueReward& screen = *object().GetAbove<UILeagueReward>();
  // The keys fly to the counter on the league screen, so the target must be set before the flight
  // starts.
  keys_res->another_target = screen.keysIcon;
  keys_res->another_target_label = screen.keysCount;
  keys_res->PlayWithExplosion(my_data.seasonRewardKeys, true);
  co_await Seconds{0.2};
  keysLabel->SetActive(false);
  co_await Seconds{0.5};
  ShowTaken();
  while (keys_res->is_flying) co_await NextFrame();
  // Cleared before the screen is asked about its rows, so this row's own flag no longer speaks
  // against sending. While IsAnyRowTaking still reports a flight, the request is left to a later
  // one.
  TakingRewardIsProcess = false;
  if (!screen.IsAnyRowTaking()) RequestOf<LeagueRewardRequest>()->SendAtOnce();
}

void LeagueRewardItem::OnEnabled() {
  // A flag still set here means that FlyReward has not reached its end, for example because the
  // row was hidden during the flight. The exchange clears it and the row jumps to its final state.
  if (std::exchange(TakingRewardIsProcess, false)) ShowTaken();
}

void LeagueRewardItem::OnAvatar() {
  Bubble::Set(league_avatar, Loc::Label(Format("Лига_{0}", my_data.league_id)), 2, Bubble::UpRight);
}

void LeagueRewardItem::OnLegendCup() {
  // The text's key is built from the tier and not from the rating: 1000 points give "Лига_0_1".
  Bubble::Set(legend_cup, Loc::Label(Format("Лига_0_{0}", LegendStep(my_data.legendRating))), 2, Bubble::UpRight);
}

void LeagueRewardItem::OnSwords() {
  Bubble::Set(keysLabel, Loc::Get("Бонус к награде за сезон"), 5, Bubble::UpLeft, {0, 70});
}
