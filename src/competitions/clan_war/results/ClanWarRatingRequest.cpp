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

void ReportTaken(const RewardCommon& own, const RewardCommon& ofClan) {
  for (auto [currency, amount] : {std::pair(Currency::silver, own.silver),
                                  {Currency::gold, own.gold},
                                  {Currency::silverclan, ofClan.silver},
                                  {Currency::goldclan, ofClan.gold}})
    AnalyticManager::ResourceGet(ItemType::Clan, "Clan Fight", currency, amount, 1);
}

}  // namespace

void ClanWarRatingRequest::Send() { ProcessRequest(Get("/api/clanWar/rating"), RATING); }

void ClanWarRatingRequest::SendPrestige(int clanId) {
  ProcessRequest(Get("/api/clanWar/rating", {{"clanId", clanId}}), PRESTIGE_RATING);
}

void ClanWarRatingRequest::SendTakeReward() { ProcessRequest(Get("/api/clanWar/reward"), TAKEREWARD); }

void ClanWarRatingRequest::SendOpenResultForTakingReward(int clanId) {
  ProcessRequest(Get("/api/clanWar/rating", {{"clanId", clanId}}), OPEN_FOR_TAKING);
}

Routine ClanWarRatingRequest::ProcessRequest(ApiCall call, RequestType type) {
  const std::string requestId = ActionManager::GetLastRequestUniqueID();
  Answer answer = co_await Exchange(call, type == TAKEREWARD ? kWrite : kRead);
  JSONObject block = answer.GetObject("clanWar");
  Ref<UIClanWarResult> screen = PanelOf<UIClanWarResult>();
  if (!block.ContainsKey("ratingUsers")) {
    if (type == TAKEREWARD) screen->take = false;
    co_return;
  }

  const UIClanWarResult::PanelData results{RewardCommon(block.GetObject("clanReward")),
                                           RewardCommon(block.GetObject("finishReward")),
                                           ReadList<UIClanWarRating::ClanData>(block.GetArray("ratingUsers"))};
  if (!results.clanReward.Exists && type == OPEN_FOR_TAKING)
    co_return Queue("CLANWAR_TAKEREWARD", &ClanWarRatingRequest::SendTakeReward);
  if (!results.clanReward.Exists && type != TAKEREWARD)
    co_return Bubble::Set(PanelOf<UIClanWar>()->prestigePanel->valueLabel,
                          Loc::Get("Ваш клан не участвовал в Битве Кланов"), 3, Bubble::DownLeft);
  screen->Set(results);

  if (results.personalReward.rewardCardBack) {
    UIReward_v03::Show(block.GetObject("finishReward"), RewardSource::ClanWarResult);
    PanelOf<UIReward_v03>()->SetCloseAction([] { StateMachine::SetState(GameState::ClanWarResult); });
  }
  while (StateMachine::State() == GameState::RewardTemp) co_await NextFrame();
  if (results.clanReward.Exists) StateMachine::SetState(GameState::ClanWarResult);
  CommonPanelHeader::AnimatedAllUpdate();
  CommonPanelHeader::AnimatedExpUpdate();
  if (type == TAKEREWARD && AnalyticManager::ValidateId("ClanWar_ClanReward" + requestId))
    ReportTaken(RewardCommon(answer.GetObject("reward")), results.clanReward);
}
