/*
 * Fetches the results of a war and opens the window with them, or claims the reward and then does
 * the same. Both ways of looking go through Look and differ in what happens when the clan took no
 * part: a bubble, or a request for the reward. Show is the common end: it fills the window, lets
 * the reward screen show a card back first where needed, and then switches the state and updates
 * the header.
 */
#include "competitions/clan_war/results/ClanWarRatingRequest.h"

#include "app/hud/CommonPanelHeader.h"
#include "competitions/clan_war/UIClanWar.h"
#include "competitions/clan_war/results/UIClanWarResult.h"
#include "net/Queue.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/AnalyticManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

// The player's share and the clan's are reported as different currencies, so silver won by both
// gives two entries.
void ReportTaken(const RewardCommon& own, const RewardCommon& ofClan) {
  for (auto [currency, amount] : {std::pair(Currency::silver, own.silver),
                                  {Currency::gold, own.gold},
                                  {Currency::silverclan, ofClan.silver},
                                  {Currency::goldclan, ofClan.gold}})
    AnalyticManager::ResourceGet(ItemType::Clan, "Clan Fight", currency, amount, 1);
}

}  // namespace

Routine ClanWarRatingRequest::SendPrestige(int clanId) {
  return Look(clanId, [] {
    Bubble::Set(PanelOf<UIClanWar>()->prestigePanel->valueLabel, Loc::Get("Ваш клан не участвовал в Битве Кланов"), 3,
                Bubble::DownLeft);
  });
}

Routine ClanWarRatingRequest::SendOpenResultForTakingReward(int clanId) {
  return Look(clanId, [] { Queue("CLANWAR_TAKEREWARD", &ClanWarRatingRequest::SendTakeReward); });
}

Routine ClanWarRatingRequest::Look(int clanId, std::function<void()> tookNoPart) {
  Answer answer = co_await Exchange(Get("/api/clanWar/rating", {{"clanId", clanId}}), kRead);
  JSONObject war = answer.GetObject("clanWar");
  // An answer without a rating ends the request silently. With a rating, the presence of the
  // clan's reward tells whether the clan took part.
  if (!war.ContainsKey("ratingUsers")) co_return;
  if (war.ContainsKey("clanReward")) Show(war);
  else tookNoPart();
}

Routine ClanWarRatingRequest::SendTakeReward() {
  Answer answer = co_await Exchange(Get("/api/clanWar/reward"), kWrite);
  JSONObject war = answer.GetObject("clanWar");
  if (!war.ContainsKey("ratingUsers")) {
    // Show reads this flag as a sign that the chest will present the card back; here Show is not
    // reached, so the flag is cleared.
    PanelOf<UIClanWarResult>()->take = false;
    co_return;
  }
  Show(war);
  // The results are shown whether or not the id is accepted; only the report depends on it.
  if (AnalyticManager::ValidateId(answer.ReportId("ClanWar_ClanReward")))
    ReportTaken(RewardCommon(answer.GetObject("reward")), RewardCommon(war.GetObject("clanReward")));
}

Routine ClanWarRatingRequest::Show(JSONObject war) {
  JSONObject own = war.GetObject("finishReward");
  Ref<UIClanWarResult> results = PanelOf<UIClanWarResult>();
  const bool hasChest = results->take;  // who takes the reward there sees the card back come out of its chest
  results->Set({RewardCommon(war.GetObject("clanReward")), RewardCommon(own),
                ReadList<UIClanWarRating::ClanData>(war.GetArray("ratingUsers"))});
  // The window is already filled at this point but its state not yet set, so the card back can
  // come first on the reward screen, whose callback then leads to the results.
  if (own.ContainsKey("cardsBack") && !hasChest) {
    UIReward_v03::Show({.json = own, .source = RewardSource::ClanWarResult, .then = [] {
                          StateMachine::SetState(GameState::ClanWarResult);
                        }});
  }
  while (StateMachine::State() == GameState::RewardTemp) co_await NextFrame();
  // Without the clan's reward the state stays as it is, yet the header below is still brought up
  // to date.
  if (war.ContainsKey("clanReward")) StateMachine::SetState(GameState::ClanWarResult);
  CommonPanelHeader::AnimatedAllUpdate();
  CommonPanelHeader::AnimatedExpUpdate();
}
