/*
 * Ends a fight in one of two ways. Normally PrepareReward or PrepareReplayEnd fills the reward
 * screen, and ShowWithDelay notes the winner, clears the table and starts that screen;
 * SetUndertapeLabel writes its lines from the same reward data. ShowInternal puts a shield on the
 * table instead, and current_animation_state then settles whether a timer or a tap opens the
 * rewards. The winner and it_was_victory must be set before the texts and the chest are chosen,
 * since both depend on them.
 */
#include "fight/lobby/result/UIFightVictory.h"

#include <algorithm>

#include "app/hud/CommonPanelFooter_v05.h"
#include "app/services/SocialPlatforms.h"
#include "app/startup/SceneLoader.h"
#include "base/Format.h"
#include "data/Bosses.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "fight/lobby/result/UIFightDefeatShield.h"
#include "fight/lobby/result/UIFightVictoryPVP.h"
#include "fight/lobby/result/UIFightWinShield.h"
#include "fight/screen/table/UIFight.h"
#include "net/Queue.h"
#include "reward/screen/UIReward_v03.h"
#include "screens/menu/hub/UIMainMenu.h"
#include "shell/Log.h"
#include "shell/SaveManager.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "social/chat/ChatRequestV2.h"
#include "text/Loc.h"

namespace {

const FightFacts::EnemyData& Opponent() { return FightFacts::current_enemy_data; }
bool IsOwnFight() { return FightFacts::fightView.isNormalView(); }
bool IsAgainstComputer() { return FightFacts::fight_with_bot || FightFacts::fight_status.isGoblinFight(); }
bool AreRewardsLoaded() { return SceneLoader::IsReady({"UIReward_v03", "CommonPanelHeader"}); }

// In a watched fight the one who gave up is the loser, so the name is that of the side that
// winnerId doesn't point to. ShowWithDelay has to set winnerId first.
std::string WhoGaveUp() {
  if (IsOwnFight()) return Loc::Get("Соперник сдался!");
  bool hasUpperWon = FightOutcome::winnerId == Opponent().player_id;
  return Format(Loc::Get("0 сдался!"), hasUpperWon ? FightFacts::bottom_enemy_data.name : Opponent().name);
}

/// The rules have counted the cards. Some kinds of fights have more rounds than others.
bool IsAfterLastRound(const UIFight& table, int round) {
  // The finishing round itself counts: if it is 10, round 10 passes and round 9 doesn't. Without
  // the player's game model the answer is false, which also spares callers a null test.
  return table.gm_my && round >= table.gm_my->getGameRound()->getFinishRound();
}

/// The term for the summons that a new league allows, or promises; none when there is nothing to say.
const char* SummonsInNewLeague(const RewardData& reward) {
  // League numbers fall as the player rises. With no summons yet, league 21 or more gives the
  // first promise, 11 to 20 the second, and 10 or less nothing. With one or two summons the term
  // names what is allowed now; three or more have no term.
  if (reward.appealCards < 1)
    return reward.league_id > 20 ? "cards_can_appeal_1" : reward.league_id >= 11 ? "cards_can_appeal_2" : nullptr;
  return reward.appealCards == 1 ? "cards_appeal_1" : reward.appealCards == 2 ? "cards_appeal_2" : nullptr;
}

}  // namespace

// Needs the game models of both sides. The text is empty when the losing side has no card alive,
// as no count had to decide. Otherwise the living cards are compared: a loss at 2 against 2 with
// fewer summons left is put down to the summons, and a loss at 1 against 3 to the numbers.
std::string FightOutcome::WhyAfterLastRound(const UIFight& table, bool victory) {
  int own = GameRound::getAlive(table.gm_my->getMyDeck()), other = GameRound::getAlive(table.gm_enemy->getMyDeck());
  if (victory) return other == 0 ? "" : Loc::Get("Вы добились численного перевеса");
  if (own == 0) return "";
  bool hadFewerSummons = own == other && table.gm_my->getResurrectCards() < table.gm_enemy->getResurrectCards();
  return Loc::Get(hadFewerSummons ? "У соперника осталось больше карт для призыва"
                                  : "Вы не добились численного перевеса");
}

UIFight& UIFightVictory::Table() const { return *object().GetAbove<UIFight>(); }

// The second test still holds once the flag has gone: a best league of 12 before the fight and 11
// now is a new best, because a smaller number is a higher league.
bool UIFightVictory::IsNewMaxLeague() const {
  return PanelData::current.isNewMaxLeague || PanelData::current.maxLeague < maxLeagueBefore;
}

void UIFightVictory::PrepareReward(const JSONObject& pvp, RewardSource source) {
  it_was_victory = pvp.GetBoolean("winner");
  Ref<UIReward_v03> screen = PanelOf<UIReward_v03>();
  // Worked out now, against the table's own rules, so that the setter carries just the result and
  // needs no table later.
  bool ranOut = IsAfterLastRound(Table(), pvp.GetInt("round"));
  screen->AddCustomSet([boss = pvp.GetObject("bossInfo"), ranOut](RewardData& data) {
    UIReward_v03::SetStars(data, boss);
    data.ranOutOfRounds = ranOut;
  });
  screen->AddCustomSet([won = it_was_victory, isDraw = pvp.GetBoolean("draw")](RewardData& data) {
    UIReward_v03::SetFightStatus(data, won, isDraw);
  });
  screen->Set(pvp.GetObject("reward"), source);
  // The boss is also kept here, because the shield that shows its stars may not have been made
  // yet.
  SetStars(pvp.GetObject("bossInfo"));
}

void UIFightVictory::PrepareReplayEnd(bool isDraw) {
  Ref<UIReward_v03> screen = PanelOf<UIReward_v03>();
  // A replay has no side of the player's to judge by, so whatever isn't a draw is presented as
  // won.
  screen->AddCustomSet([isDraw](RewardData& data) { UIReward_v03::SetFightStatus(data, !isDraw, isDraw); });
  screen->Set(JSONObject(), RewardSource::DuelReplay);
}

// Works in either order with MakeShields: without a shield the boss is just remembered, and
// MakeShields calls this again with what was kept.
void UIFightVictory::SetStars(const JSONObject& boss_info) {
  current_boss_info = boss_info;
  if (win_shield && FightFacts::fight_with_bot && UIReward_v03::panel_data)
    win_shield->SetStars(UIReward_v03::panel_data->pve_stars, boss_info);
}

void UIFightVictory::ShowWithDelay(bool is_victory, float) {
  // OpenRewards refuses to run from RewardChest or RewardPvP, so a state left from the last fight
  // has to be put back.
  current_animation_state = AnimationState::Start;
  winnerId = is_victory ? FightFacts::BottomPlayerId() : Opponent().player_id;
  is_draw = Table().gm_my->isDraw();
  // A watched fight has a winner whichever side it is, so it shows as a victory unless drawn.
  // winnerId above goes by is_victory alone and keeps the real side.
  it_was_victory = is_victory || (!IsOwnFight() && !is_draw);
  // Kept for SetUndertapeLabel, which decides on the winning streak's line by the league held
  // before this fight.
  prevLeagueId = Player::league.id;
  if (IsOwnFight()) CheckAchievements();
  ClearTable();
  StartReward();
}

void UIFightVictory::CheckAchievements() const {
  auto grant = [](int number) { SocialPlatformsController::UpdateAchievement(number, 1); };
  // The place in the list gives the achievement: card 30 grants number 1, card 48 number 9.
  constexpr int kBossCards[] = {30, 9, 10, 37, 36, 43, 34, 19, 48};  // for achievements 1 to 9
  for (int i = 0; i < std::ssize(kBossCards); ++i)
    if (Opponent().card_id == kBossCards[i]) grant(i + 1);

  constexpr struct {
    int league, achievement;
  } kLeagues[] = {{20, 10}, {15, 11}, {10, 12}, {5, 13}, {1, 14}, {0, 16}};
  int reached = UIReward_v03::panel_data ? UIReward_v03::panel_data->league_id : -1;
  // One climb can grant several: from league 16 to 10, the entries for 20, 15 and 10 all match.
  // Without reward data reached is -1, which the first test keeps from passing as a league better
  // than 0.
  for (auto [league, achievement] : kLeagues)
    if (reached >= 0 && reached < Player::league.id && reached <= league) grant(achievement);

  constexpr int kTookPartInTournament = 15;
  if (!Opponent().is_tournament) return;
  grant(kTookPartInTournament);
  Log::WriteToScreen("Приняли участие в турнире");
}

void UIFightVictory::ClearTable() {
  UIFight& table = Table();
  shadow_tween_alpha->ToStart();
  shadow_top_tween_alpha->ToStart();
  undertape_info->Clear();
  table.ClearSelectedCards(false);
  if (GameState state = StateMachine::State(); state == GameState::CardInfoFromFight || state == GameState::FightLog)
    StateMachine::SetState(GameState::FightPvP);
  table.CloseSettings();
  // The shields are switched off rather than destroyed, since MakeShields makes them once and
  // later fights use them again.
  for (const Ref<Object>& shield : shields->Children()) shield->SetActive(false);
  table.resurrectCardsPanel->SetActive(false, false);
  table.SetSpellsStats(false, true);
  table.fight_emotions->Reset();
  table.fightPlayback->Hide();
  table.ShowHideHeaderFooter(false);
}

// Reached from ShowWithDelay and from OpenRewards; it_was_victory must be settled by then, as it
// picks chest 1 or 2.
void UIFightVictory::StartReward() const {
  StateMachine::SetState(GameState::RewardTemp);
  PanelOf<UIReward_v03>()->StartReward(0, Chest(Chest::COMMON, it_was_victory ? 1 : 2));
}

void UIFightVictory::SetUndertapeLabel(UILabelChangeSheduler& sheduler) {
  constexpr float kNextLine = 3;  // seconds
  constexpr int kLastLeagueWithStreaks = 11, kFirstLeagueWithSafe = 20;
  const UIFight& table = Table();
  // A copy, or default values when there is no reward data, so the tests below need no null check.
  const RewardData reward = UIReward_v03::panel_data ? *UIReward_v03::panel_data : RewardData();
  std::string top = sheduler.GetTopValue();
  bool hasTop = false;
  // Adds to what the label already holds: "A" and then "B" give "A", a line break and "B". An
  // empty text adds no line break, but still marks the top value to be written back.
  auto onTop = [&](const std::string& text) {
    top += (top.empty() || text.empty() ? "" : "\n") + text;
    hasTop = true;
  };
  if (Opponent().is_tournament && reward.tourn_honor == 0) onTop(Loc::Get("Тренировочный бой не приносит славы"));
  if (IsAfterLastRound(table, table.Round()) && !is_draw && IsOwnFight())
    onTop(WhyAfterLastRound(table, it_was_victory));
  if (FightFacts::is_enemy_surrended) onTop(WhoGaveUp());
  undertape_info->object().position = {0, FightFacts::is_enemy_surrended ? 14.f : -14.f};
  if (!IsAgainstComputer() && it_was_victory && reward.was_winstreak) {
    if (Opponent().is_tournament) onTop(Format(Loc::Get("Серия побед +0 славы!"), reward.winstreak_honor));
    else onTop(prevLeagueId < kLastLeagueWithStreaks ? "" : Loc::Get("Серия побед - дополнительная звезда!"));
  }
  if (hasTop) sheduler.SetTopValue(top);

  bool hasSummons = FightFacts::fight_status.isResurectAllowed();
  if (reward.league_id >= 0 && IsNewMaxLeague() && hasSummons) {
    if (Ref<UIMainMenuSafe> safe = UIMainMenuSafe::inst;
        safe && reward.league_id >= kFirstLeagueWithSafe && !safe->isPrormoStarted)
      safe->needShowSafeAction = true;
    // A null term means there is nothing to say about summons, and then no line is queued.
    if (const char* term = SummonsInNewLeague(reward)) sheduler.Add(Loc::Get(term), kNextLine);
  }
  // After a defeat by a real player the label hints at summons still to be gained: none gives the
  // first promise, one the second, and two or more an empty text.
  if (FightFacts::fight_status.isNormalPvP() && !it_was_victory && !IsAgainstComputer() && hasSummons) {
    int summons = PanelData::current.appealCards;
    sheduler.Add(summons == 0   ? Loc::Get("cards_can_appeal_1")
                 : summons == 1 ? Loc::Get("cards_can_appeal_2")
                                : "",
                 kNextLine);
  }
  undertape_info->SetActive(true);
}

// The result on the table itself -------------------------------------------------------------------------------------

void UIFightVictory::MakeShields() {
  // The three shields are made together, so the first one stands for all of them.
  if (win_shield) return;
  win_shield = shields->AddInactiveChild("win_shield").Add<UIFightWinShield>();
  defeat_shield = shields->AddInactiveChild("defeat_shield").Add<UIFightDefeatShield>();
  pvp_shield = shields->AddInactiveChild("pvp_shield").Add<UIFightVictoryPVP>();
  win_shield->object().position = defeat_shield->object().position = {0, 220};
  SetStars(current_boss_info);
}

void UIFightVictory::ShowInternal() {
  constexpr int kBossOfTheFullShop = 7;
  MakeShields();
  SetActive(true);
  (it_was_victory ? shadow_tween_alpha : shadow_top_tween_alpha)->Restart();
  // An ordinary arena or tournament fight of the player's own gets the shield with gains to take.
  // Its state, RewardPvP, makes OnSkip show those gains and keeps OpenRewards from starting the
  // chest.
  if (!IsAgainstComputer() && !Opponent().is_duel && IsOwnFight()) {
    prevLeagueId = Player::league.id;
    pvp_shield->Show(it_was_victory);
    current_animation_state = AnimationState::RewardPvP;
  } else if (it_was_victory) {
    win_shield->SetTapeText(Loc::Get("ПОБЕДА"));
    win_shield->Show();
  } else {
    defeat_shield->Show();
  }
  SetUndertapeLabel(*undertape_info);
  Table().HideHeaderFooter();
  Queue(RequestTypes::Collection);
  if (current_boss_info.GetInt("order") == kBossOfTheFullShop)
    SaveManager::SetSaveInt(SaveManager::Keys::ShowAdvancedShop, 1);
  if (!FightFacts::fight_with_bot) StateHistory::UpdateState(GameState::FightPvPWait_v02);
  else if (Bosses::beaten > 0) StateHistory::UpdateState(GameState::Exploration);
  if (FightFacts::fight_with_bot) OpenRewardsAfterShield();
  // In duels and watched fights a tap anywhere leaves the table; OnCloseCollider ignores other
  // fights.
  closeCollider->SetActive(Opponent().is_duel || !IsOwnFight());
}

// During the waits a tap may open the rewards through OnSkip. This routine still runs on to its
// end, where OpenRewards finds the state changed and does nothing.
Routine UIFightVictory::OpenRewardsAfterShield() {
  current_animation_state = AnimationState::ShieldShow;
  AreRewardsLoaded();
  // Noted once before the waits, so that one answer governs both the fireworks and the stars. With
  // stars the rewards come at least 3.5 seconds after the shield, without them at least 1.
  bool hasStars = win_shield->stars_object->IsActiveInScene();
  if (win_shield->object().IsActive() && !hasStars) win_shield->PlayFireworks();
  co_await Seconds{1};
  while (!AreRewardsLoaded()) co_await NextFrame();
  if (hasStars) {
    co_await Seconds{1};
    win_shield->ShowStarsProcess();
    co_await Seconds{1.5};
  }
  OpenRewards();
}

Routine UIFightVictory::OpenRewards() {
  // The first caller, timer or tap, moves the state to RewardChest before any wait, so the second
  // one leaves here and the reward starts once.
  if (current_animation_state != AnimationState::Start && current_animation_state != AnimationState::ShieldShow)
    co_return;
  current_animation_state = AnimationState::RewardChest;
  StartReward();
  co_await Seconds{1};
  ShieldMoveUp();
}

void UIFightVictory::ShieldMoveUp() {
  win_shield->MoveUp();
  defeat_shield->MoveUp();
  undertape_info->SetActive(false);
}

void UIFightVictory::OnSkip() {
  // OpenRewards doesn't wait for the scenes itself, so a tap before they are loaded is dropped.
  if (!AreRewardsLoaded()) return;
  undertape_info->Skip();
  if (current_animation_state == AnimationState::ShieldShow) OpenRewards();
  if (current_animation_state == AnimationState::RewardPvP) pvp_shield->ShowRewards();
}

void UIFightVictory::OnCloseCollider() {
  // Switched off first, so that a second tap can't leave the table twice.
  closeCollider->SetActive(false);
  if (!Opponent().is_duel && IsOwnFight()) return;
  int clanId = Opponent().fightClanId;
  // A negative clan goes back to the main menu or the clan screen, whichever the history gives.
  // Zero opens the main menu's chat and a positive number the clan's chat, both after the main
  // menu has been set.
  if (clanId < 0) return StateMachine::SetState(StateHistory::GetLastState({GameState::MainMenu, GameState::Clan}));
  StateMachine::SetState(GameState::MainMenu);
  if (clanId == 0) PanelOf<UIMainMenu>()->OnChat();
  else ChatRequestV2::Open(true, "CLAN_CHAT_AFTER_DUEL");
}
