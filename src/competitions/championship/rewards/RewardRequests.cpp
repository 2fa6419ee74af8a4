/*
 * Fetches the championship's reward table and standings, sends the claims, and hands the answers
 * to the panels. Reading the table and claiming a reward share Process, since either answer may
 * carry a reward that decides which screen follows. The main reward's card choice goes beside the
 * queue and tells its caller only whether cards were dropped.
 */
#include "competitions/championship/rewards/RewardRequests.h"

#include "base/Format.h"
#include "competitions/championship/UIChampionship.h"
#include "competitions/championship/rewards/UIChampionshipRating.h"
#include "competitions/championship/rewards/UIChampionshipRewardPanel.h"
#include "engine/system/SettingsStore.h"
#include "net/ActionManager.h"
#include "net/QueueWWW.h"
#include "shell/AnalyticManager.h"
#include "shell/StateMachine.h"

namespace {

// An id of 0 or less leaves the parameter out, so the server gets a claim without a card.
HttpForm WithCard(int card_id) { return card_id > 0 ? HttpForm{{"cardId", card_id}} : HttpForm{}; }

void ReportClaim(const ChampionshipPrize& prize) {
  if (!AnalyticManager::ValidateId("ChampionshipReward" + ActionManager::GetLastRequestUniqueID())) return;
  auto report = [](Currency currency, int amount) {
    AnalyticManager::ResourceGet(ItemType::Champ, "Champ Reward", currency, amount, 1);
  };
  report(Currency::silver, prize.silver);
  report(Currency::gold, prize.gold);
  report(Currency::exphero, prize.exp);
  report(Currency::heroism, prize.premiumDays);
  // The granted reward is read without its cards, so whether a card level was won is taken from
  // the data that the championship panel holds, if it has some.
  const ChampionshipData* shown = PanelOf<UIChampionship>()->Panel_data();
  if (shown && shown->championship_main_reward && !shown->championship_main_reward->dropCards.empty())
    report(Currency::cardlvl, 1);
}

}  // namespace

void ChampionshipRewardPanelRequest::Send() { Process(Get("/api/champ/rewards"), kRead); }

void ChampionshipRewardPanelRequest::SendGetReward(int card_id) {
  Process(Get("/api/champ/reward", WithCard(card_id)), kWriteResend);
}

// An answer without "champ" changes nothing on screen. Otherwise the reward that is due is read
// first, and a granted "reward" then replaces it.
Routine ChampionshipRewardPanelRequest::Process(ApiCall call, ExchangeKind kind) {
  Answer answer = co_await Exchange(std::move(call), kind);
  JSONObject champ = answer.GetObject("champ");
  if (!champ) co_return;
  UIChampionshipRewardPanel::PanelData data{.champReward = GetRewardData(champ)};
  if (champ.ContainsKey("rewards")) data.rewards = ReadList<ChampionshipPrize>(champ.GetArray("rewards"));
  if (JSONObject reward = answer.GetObject("reward")) {
    data.reward_claimed = true;
    data.champReward = ChampionshipPrize::Claimed(reward);
    ReportClaim(*data.champReward);
  }
  Ref<UIChampionshipRewardPanel> panel = PanelOf<UIChampionshipRewardPanel>();
  // The panel gets its data before either branch runs. A reward that is due but not yet granted
  // also leads to OnClaim; only without one does the table open.
  panel->Set(data);
  if (data.champReward) panel->OnClaim();
  else StateMachine::SetState(GameState::ChampionshipRewardPanel);
}

std::optional<ChampionshipPrize> ChampionshipRewardPanelRequest::GetRewardData(const JSONObject& champ) {
  if (!champ.ContainsKey("champReward")) return std::nullopt;
  ChampionshipPrize prize(champ.GetObject("champReward"));
  // The comparison is stored as the tab's index: 1 for juniors, 0 for the other types. Qualifying
  // has no effect on the stored tab.
  if (prize.type != ChampionshipData::kQualifying)
    SettingsStore::SetInt(UIChampionshipRewardPanel::tab_index_key, prize.type == ChampionshipData::kJuniors);
  return prize;
}

Routine ChampionshipMainRewardRequest::Send(int card_id, OnComplete onComplete) {
  // Without a listener nothing is sent, so the card isn't claimed either.
  if (!onComplete) co_return;
  ApiCall call = Get("/api/champ/reward", WithCard(card_id));
  BackgroundAnswer answer = co_await WriteInBackground(Format("championship_choose_{0}", card_id), call.address);
  ProcessResponce(answer.json, onComplete);
}

void ChampionshipMainRewardRequest::ProcessResponce(const JSONObject& answer, const OnComplete& onComplete) {
  // The presence of the key decides, not the length of its list.
  onComplete(answer.GetObject("reward").ContainsKey("dropCards"));
}

Routine ChampionshipMainRewardRequest::SendChooseGem_Notify(int slotId, OnAnswer onAnswer) {
  (co_await Exchange(Get("/api/champ/reward", {{"gemId", slotId}}), kWriteResend)).Tell(onAnswer);
}

Routine ChampionshipRatingRequest::Send() {
  Answer answer = co_await Exchange(Get("/api/champ/rating"), kRead);
  if (!answer.ContainsKey("champ")) co_return;
  PanelOf<UIChampionshipRating>()->SetList(UIChampionshipRating::PanelData(answer.GetObject("champ")), 0);
  StateMachine::SetState(GameState::ChampionshipRating);
}
