/*
 * Works out how a fight of the war ended for the one who sees it, and leads through its rewards.
 * Set must come first: it stores the outcome and the reward that everything else reads. The result
 * then appears either on the common reward screen, through ShowOnRewardScreen, or by itself when
 * enabled. In the second case state drives it: prestige, then resources, then pumpkins, where taps
 * and the ends of flights move it on and steps with nothing to give are left out. Close returns to
 * the war's main screen.
 */
#include "competitions/clan_war/results/UIClanWarFinish.h"

#include "app/hud/CommonPanelHeader.h"
#include "base/Format.h"
#include "competitions/clan_war/ClanWarRequest.h"
#include "competitions/clan_war/results/UIClanWarNextFight.h"
#include "fight/lobby/result/FightOutcome.h"
#include "fight/screen/table/UIFight.h"
#include "net/ActionManager.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/AnalyticManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

namespace {

constexpr int kHeaderOverResult = 35;  // its depth

// An amount of zero leaves the token inactive, and FlyToken relies on that to pass over it.
void ShowToken(UIResourcesReward& token, int amount, const char* type, float x) {
  constexpr float kBelowTheTape = -400;
  token.flying_resource->Reset();
  token.flying_resource->type = type;
  token.SetActive(amount > 0);
  if (amount > 0) token.Show(amount, {x, kBelowTheTape}, type, {0.8f, 0.8f}, false);
}

void FlyToken(UIResourcesReward& token, int amount) {
  if (token.IsActive()) token.FlyParticlesNew(amount);
}

}  // namespace

void UIClanWarFinish::Set(int fight_num, const JSONObject& clanWar) {
  // Without rules on the table the fight counts as neither won nor drawn.
  const auto& rules = PanelOf<UIFight>()->gm_my;
  Set(fight_num, rules && rules->isWinner(), rules && rules->isDraw(), clanWar);
}

void UIClanWarFinish::Set(int, bool is_winner, bool is_draw, const JSONObject& clanWar) {
  // These names must match the ones that requests are queued under, such as "try_find_pvp" and
  // "ClanWar_waiting_withLog" in the lobby.
  ActionManager::UnActualizeRequest({"ClanWar_main", "ClanWar_waiting_withLog", "CLAN_Player_Chat", "try_find_pvp",
                                     "ClanWar_main_update", "MY_MOVE_MONITOR", "ENEMY_MOVE_MONITOR",
                                     "ONLINEVIEW_MOVE_MONITOR"});
  Reset();
  JSONObject reward = clanWar.GetObject("reward");
  // Without data of the war the reward is a default one.
  currentReward = clanWar ? RewardCommon(reward) : RewardCommon();
  isSkiped = clanWar.GetBoolean("skipped");
  // The order matters: a skipped fight is never a draw, and hasWatched below needs the corrected
  // isDraw.
  isDraw = is_draw && !isSkiped;
  bool hasWatched = FightFacts::fightView.isOnlineView && !isSkiped && !isDraw;
  // For a watcher is_winner speaks of the player at the bottom: true gives that player's name,
  // false the name of the one opposite. The name stays empty in all other cases, which the texts
  // use as their test.
  watchedWinner = hasWatched ? (is_winner ? FightFacts::bottom_enemy_data : FightFacts::current_enemy_data).name : "";
  // A watched fight with a winner gets the look of a victory, whichever side won; so does a fight
  // that the opponent missed.
  isWinner = is_winner || isSkiped || hasWatched;

  Ref<UIReward_v03> screen = PanelOf<UIReward_v03>();
  // The outcome is copied into the function, so it doesn't depend on this object's later state.
  screen->AddCustomSet(
      [won = isWinner, draw = isDraw](RewardData& data) { UIReward_v03::SetFightStatus(data, won, draw); });
  screen->Set(reward ? reward : JSONObject(), RewardSource::ClanWarFight);
  SetUndertapeText(*textTween);
  GetTape(GetIndex(isWinner))->label->SetText(TapeText());
  // A watcher has earned nothing, so nothing is reported.
  if (clanWar && !FightFacts::fightView.isOnlineView) AnalyticReward(clanWar);
}

void UIClanWarFinish::ShowOnRewardScreen() {
  StateMachine::SetState(GameState::RewardTemp);
  PanelOf<UIReward_v03>()->StartReward();
  ShowPanel<UIClanWarNextFight>();
}

void UIClanWarFinish::AnalyticReward(const JSONObject& clanWar) const {
  // The id is made of the fight's count and type, so a repeated result has the same one: count 3
  // and type 2 give "ClanWarReward_3_2".
  if (!AnalyticManager::ValidateId(
          Format("ClanWarReward_{0}_{1}", clanWar.GetInt("countFight"), clanWar.GetInt("type"))))
    return;
  for (auto [currency, amount] : {std::pair(Currency::silver, currentReward.silver),
                                  {Currency::gold, currentReward.gold},
                                  {Currency::prestige, currentReward.prestige},
                                  {Currency::exphero, currentReward.userExp}})
    AnalyticManager::ResourceGet(ItemType::Clan, "Clan Fight", currency, amount, 1);
}

std::string UIClanWarFinish::TapeText() const {
  // The watched winner goes first, because isWinner is true then as well and would give the word
  // for victory.
  if (!watchedWinner.empty()) return watchedWinner;
  return Loc::Get(isWinner ? "ПОБЕДА" : isDraw ? "НИЧЬЯ" : "ПОРАЖЕНИЕ");
}

void UIClanWarFinish::SetUndertapeText(Label& label) const {
  label.SetText(!watchedWinner.empty() ? Loc::Get("Победитель") + "!"
                : isSkiped             ? Loc::Get("Ваш противник не явился на бой")
                                       : Set7roundLabel());
}

std::string UIClanWarFinish::Set7roundLabel() const {
  constexpr int kRoundOfTheCount = 7;
  const UIFight& table = *PanelOf<UIFight>();
  // A reason is given from round 7 on, for a fight with a winner seen in the normal view;
  // otherwise the line stays empty.
  if (table.Round() < kRoundOfTheCount || isDraw || !FightFacts::fightView.isNormalView()) return "";
  return FightOutcome::WhyAfterLastRound(table, isWinner);
}

void UIClanWarFinish::Reset() {
  UIFightFinishCommon::Reset();
  for (const Ref<Object>& splash : splashList) splash->SetActive(false);
  for (const auto& token : {goldReward, silverReward, expReward, pumpkinReward}) token->SetActive(false);
  prestigeObject->SetActive(false);
}

// Shown by itself ----------------------------------------------------------------------------------------------------

void UIClanWarFinish::OnEnabled() {
  // The state is reset before the process starts, so a result shown again doesn't go on from the
  // step where the last one ended.
  state = State::BEGIN;
  ShowProcess();
}

Routine UIClanWarFinish::ShowProcess() {
  int index = GetIndex(isWinner);
  ShowRadiance(index);
  ShowSplash(index);
  GetTape(index)->Play();
  ShowText();
  ShowPanel<CommonPanelHeader>();
  co_await Seconds{0.5};
  // A watcher sees no reward: the result closes by itself 0.5 + 2 = 2.5 seconds after it appeared,
  // or earlier on a tap.
  if (FightFacts::fightView.isOnlineView) {
    co_await Seconds{2};
    co_return Close();
  }
  prestigeLabel->SetText(std::to_string(currentReward.prestige));
  prestigeObject->SetActive(true);
  ShowReward();
  // Until this line a player's tap falls under BEGIN and does nothing, so the prestige can't be
  // skipped before it is shown.
  state = State::PRESTIGE;
}

// One tap is one step. With silver 50 and pumpkins 3, the first tap shows the silver, the second
// sends it off, a third during the flight goes straight to the pumpkins, and the next sends those
// off. With prestige alone the first tap closes.
void UIClanWarFinish::OnClick() {
  const RewardCommon& reward = currentReward;
  switch (state) {
    case State::BEGIN:
      if (FightFacts::fightView.isOnlineView) Close();
      return;
    case State::PRESTIGE:
      if (reward.gold > 0 || reward.silver > 0 || reward.userExp > 0) return ShowResources();
      return reward.pumpkin > 0 ? ShowPumpkins() : Close();
    case State::RESOURCE: TakeResources(); return;
    case State::PUMPKINS: TakePumpkins(); return;
    case State::TAKING_RESOURCE:
      if (reward.pumpkin > 0) return ShowPumpkins();
      [[fallthrough]];
    // Closing early removes the particles that are still on their way.
    case State::TAKING_PUMPKINS: FlyingResourceContainer::DestroyAll(); return Close();
  }
}

void UIClanWarFinish::ShowResources() {
  state = State::RESOURCE;
  prestigeObject->SetActive(false);
  // With gold the places are -200, 0 and 200 for experience, silver and gold. Without it the other
  // two move to -100 and 100, to stay centred.
  bool hasGold = currentReward.gold > 0;
  ShowToken(*expReward, currentReward.userExp, "exp", hasGold ? -200 : -100);
  ShowToken(*silverReward, currentReward.silver, "silver", hasGold ? 0 : 100);
  ShowToken(*goldReward, currentReward.gold, "gold", 200);
}

void UIClanWarFinish::ShowPumpkins() {
  state = State::PUMPKINS;
  prestigeObject->SetActive(false);
  ShowToken(*pumpkinReward, currentReward.pumpkin, "pumpkin", 0);
}

Routine UIClanWarFinish::TakeResources() {
  // Set before the flight, so a second tap skips ahead and doesn't send the resources again.
  state = State::TAKING_RESOURCE;
  FlyToken(*goldReward, currentReward.gold);
  FlyToken(*silverReward, currentReward.silver);
  FlyToken(*expReward, currentReward.userExp);
  CommonPanelHeader::ServeOver(*this, kHeaderOverResult);
  co_await Seconds{1};
  while (FlyingResource::FliesFrom(object())) co_await NextFrame();
  if (currentReward.pumpkin == 0) Close();
  else if (state == State::TAKING_RESOURCE) OnClick();
}

Routine UIClanWarFinish::TakePumpkins() {
  state = State::TAKING_PUMPKINS;
  FlyToken(*pumpkinReward, currentReward.pumpkin);
  CommonPanelHeader::ServeOver(*this, kHeaderOverResult);
  co_await Seconds{1};
  while (FlyingResource::FliesFrom(object())) co_await NextFrame();
  Close();
}

void UIClanWarFinish::Close() { ClanWarRequest::Open("BACK_TO_CLANWAR_MAIN"); }
