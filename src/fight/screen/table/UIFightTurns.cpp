/*
 * Drives the fight frame by frame and plays the moves that the server tells. OnFrame keeps the
 * time and then either lets a finished fight play out or goes on asking the server, through
 * questions put into the queue at an interval. Lists of moves come in through DoEnemyMove, which
 * sorts them, skips what was played, gathers one log for the animation and then checks whose turn
 * it is. The questions share one timer, and bad answers slow them down.
 */
#include <algorithm>

#include "base/SafeMath.h"
#include "data/Bosses.h"
#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "engine/system/SettingsStore.h"
#include "fight/animation/FightSounds.h"
#include "fight/lobby/result/UIFightVictory.h"
#include "fight/screen/FightKind.h"
#include "fight/screen/requests/FightAnswer.h"
#include "fight/screen/requests/TurnRequests.h"
#include "fight/screen/table/UIFight.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/Log.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"

namespace {

constexpr int kHighLeagues = 20;  // they count down: from here on the beginners

/// A question that tells the server where the fight stands at the moment when it goes out.
template <class Request>
std::function<void()> Question(void (Request::*send)(int round, int countStep)) {
  return [send] {
    Ref<UIFight> fight = PanelOf<UIFight>();
    (RequestOf<Request>().get()->*send)(fight->Round(), fight->CountStep());
  };
}

/// By their steps; equal ones stay as they are.
std::vector<UIFight::MoveData> SortMovesByOrder(std::vector<UIFight::MoveData> moves) {
  std::vector<UIFight::MoveData> sorted;
  // Each move goes behind those with the same step: 5, 3, 5 becomes 3, 5, 5 with the first 5 still
  // ahead. The std::move is only a cast, so countMove can still be read whichever argument is
  // evaluated first.
  for (UIFight::MoveData& move : moves)
    sorted.insert(std::ranges::upper_bound(sorted, move.countMove, {}, &UIFight::MoveData::countMove), std::move(move));
  return sorted;
}

void LogMoves(const UIFight& fight, const std::vector<UIFight::MoveData>& moves) {
  Log::Write("----- DoEnemyMove count = {0}", moves.size());
  Log::Write("DoEnemyMove my starter = {0}, enemy starter = {1}", fight.gm_my->isStarter(),
             fight.gm_enemy->isStarter());
  for (const UIFight::MoveData& move : moves) {
    std::string targets;
    for (int target : move.targets) targets += std::to_string(target) + " ";
    Log::Write("MoveData user = {0}, from = {1}, targets = {2}, act = {3}, round = {4}, countMove = {5}", move.user_id,
               move.from, "[" + targets + "]", move.act, move.round, move.countMove);
  }
  Log::Write("----- DoEnemyMove end");
}

/// The fight is over and its result is on the screen.
bool IsResultShown() {
  switch (StateMachine::State()) {
    case GameState::ChampionshipReward:
    case GameState::ClanWarReward:
    case GameState::RewardTemp:
    case GameState::TowerReward: return true;
    default: return PanelOf<UIFight>()->victory_screen->IsShown();
  }
}

}  // namespace

void UIFight::SeeTurn(bool isMine) {
  // Heard only when the turn passes from the enemy to the player, not on repeated calls within the
  // same turn.
  if (isMine && !running.TurnWeSeeMy && fightView.isNormalView()) AudioManager::Play(FightSounds::Turn);
  running.TurnWeSeeMy = isMine;
}

void UIFight::OnFrame() {
  // The exchange takes the flag down, so one setting of it counts for one frame.
  if (std::exchange(TestUnpauseFlag, false)) running.was_paused = true;
  UpdateCritIcon(SettingsStore::GetInt(SaveManager::Keys::CritIconFight, 0) == 1);
  // KeepTime and all that follows read gm_my without asking, so a table without a fight has to
  // stop here. The crit icon is updated before this, and so follows its setting even while the
  // fight stands still.
  if (restore_process || is_preview || waiting_starting || freezeFight || !gm_my || IsResultShown()) return;
  KeepTime();
  if (FightWasFinishedActualy) EndWhenPlayedOut();
  else GoOn();
}

void UIFight::KeepTime() {
  // The timer is brought up to date first; the round's clock then moves on by what it hands out.
  animation_timer->UpdateTimer();
  GameRound& round = *gm_my->getGameRound();
  round.setCurrentTime(SafeAdd(round.getCurrentTime(), animation_timer->OneSecondTimer()));
}

// With the round finished, the end waits until the animations are through and the player has
// closed the card, the log or the hints; hardTimeOut doesn't run meanwhile. Otherwise a surrender
// ends the fight once all is shown, and if nothing ends it, hardTimeOut runs below zero and the
// player is taken to the main menu.
void UIFight::EndWhenPlayedOut() {
  bool hasPlayed = fight_animation->Count() == 0;
  if (IsRoundFinished()) {
    bool reads = StateMachine::State() == GameState::CardInfoFromFight ||
                 StateMachine::State() == GameState::FightLog || fightTutorials->IsShown();
    if (hasPlayed && !reads) FightFinish();
    return;
  }
  if (is_enemy_surrended && hasPlayed) FightFinish();
  else if (hardTimeOut < 0) HardExit();
  // The time stands still while the last result is on its way, so a slow answer doesn't throw the
  // player out.
  if (!IsLastResultOnItsWay()) hardTimeOut -= static_cast<float>(Clock::Delta());
}

void UIFight::GoOn() {
  if (fightView.isOnlineView) {
    AskEveryInterval("ONLINEVIEW_MOVE_MONITOR", [] {
      Ref<UIFight> fight = PanelOf<UIFight>();
      RequestOf<FightPvPRequest_EnemyTurn>()->SendFightView(fightView.onlineViewId, fight->Round(), fight->CountStep());
    });
  }
  // Watched and recorded fights end here: what follows acts for the player.
  if (!fightView.isNormalView()) return;

  bool chooses = HaveSpellsToChoose();
  bool hasChoice = chooses && panel_data.spellsToChoose.size() > 1;  // an only spell is on its way already
  if (hasChoice && StateMachine::State() != GameState::SpellSelectionInFight)
    ShowSpellSelector(panel_data.spellsToChoose);
  if (!MyTurn()) {
    // The enemy's turn opens the lock again, so the player's next turn can run out of time once
    // more.
    timeout_locked = false;
    if (!chooses) AskEveryInterval("ENEMY_MOVE_MONITOR", Question(&FightPvPRequest_EnemyTurn::Send));
    return;
  }

  // Without the lock the question would be queued anew in each frame until the turn passes. The
  // state is set back to the table because the player may be in a card or a log when the time runs
  // out.
  if (gm_my->isTimeOut() && !timeout_locked) {
    StateMachine::SetState(GameState::FightPvP);
    Queue("PVP_TIMEOUT", Question(&FightPvPRequest_Timeout::Send));
    ClearSelectedCards(false);
    timeout_locked = true;
    animation_timer->Boom();
  }
  if (autofightManager.CanAutoMove(Round(), CountStep()) && !fight_animation->IsPlaying() && !chooses) {
    // The queue takes none while an earlier one is in it, so the step counts as asked only when this goes out.
    Queue("PVP_AUTOMOVE", [] {
      Ref<UIFight> fight = PanelOf<UIFight>();
      fight->autofightManager.DoAutoMove(fight->Round(), fight->CountStep());
      RequestOf<FightPvPRequest_Timeout>()->SendAutoTurn(fight->Round(), fight->CountStep());
    });
  }
  AskEveryInterval("MY_MOVE_MONITOR", [] { RequestOf<FightPvPRequest_MyTurn>()->SendPVP(); });
}

void UIFight::AskEveryInterval(const std::string& filter, std::function<void()> question) {
  turn_update_timer -= static_cast<float>(Clock::Delta());
  if (turn_update_timer >= 0) return;
  constexpr float kWhileAnswersAreBad = 3;  // seconds
  // The interval is added, not assigned, so the overshoot of a frame is kept: 0.01 left minus a
  // frame of 0.03 gives -0.02, and with an interval of 0.5 the next question is due in 0.48
  // seconds.
  turn_update_timer += AreAnswersBad() ? kWhileAnswersAreBad : BaseServerUpdateInterval();
  Queue(filter, std::move(question));
}

void UIFight::NoteAnswer(bool isOfUse) {
  if (isOfUse) badAnswers = 0;
  else if (!AreAnswersBad()) ++badAnswers;
  troubleSign->SetActive(AreAnswersBad());
}

float UIFight::BaseServerUpdateInterval() const {
  // Seconds between questions. Against a bot: 1 in chapter 0, else 0.75. Against a player: league
  // 20 and above 0.75, league 19 and below 0.5.
  if (fight_with_bot) return Bosses::chapter == 0 ? 1 : 0.75f;
  return Player::league.id >= kHighLeagues ? 0.75f : 0.5f;
}

// Moves that the server tells of -------------------------------------------------------------------------------------

bool UIFight::DoEnemyMove(std::vector<MoveData> moves) {
  // True also means that there was nothing to do. The first move is the first as received, before
  // sorting.
  if (moves.empty() || !gm_my || moves.front().countMove == current_count_step) return true;
  // Read now, because the list is moved away into the sorting below.
  int firstStep = moves.front().countMove;
  LogMoves(*this, moves);

  FightLog log;
  bool areAllPlayed = true;
  for (const MoveData& move : SortMovesByOrder(std::move(moves))) {
    // Lists may overlap. Every move counts the step on by one, so one that lies behind was played already; a recorded
    // fight counts from its end.
    if (!fightView.isPlayback && move.countMove < CountStep()) continue;
    areAllPlayed = PlayToldMove(move, log);
    // Later moves build on this one, so none is played after a failure; what was played before it
    // is still shown.
    if (!areAllPlayed) break;
  }
  // A list that was refused may come again in a better state.
  if (areAllPlayed) running.current_count_step = firstStep;
  if (selected_card && !log.empty()) ClearSelectedCards(false);  // the server moved while the player was choosing
  if (!log.empty()) fight_animation->PlayAnimations(std::move(log));
  if (areAllPlayed) CheckTurn();
  return areAllPlayed;
}

bool UIFight::PlayToldMove(const MoveData& move, FightLog& log) {
  Log::Write("DoEnemyMove count step before {0}", CountStep());
  Log::Write("DoEnemyMove before my_moves = {0}, enemy_moves = {1}", gm_my->getCountMove(), gm_enemy->getCountMove());
  Log::Write(move.user_id == BottomPlayerId() ? "Do My Move" : "Do Enemy Move");
  bool isPlayed = PlayMove(move, log);
  if (!isPlayed) Log::Write("DoEnemyMove log is null");
  Log::Write("DoEnemyMove count step after {0}", CountStep());
  Log::Write("DoEnemyMove after my_moves = {0}, enemy_moves = {1}", gm_my->getCountMove(), gm_enemy->getCountMove());
  Log::Write("IsMyTurn = {0}", MyTurn());
  return isPlayed;
}

// Only fills the log on the screen; nothing is played and the step doesn't change.
void UIFight::RestoreMoves(std::vector<MoveData> moves) {
  for (const MoveData& move : SortMovesByOrder(std::move(moves)))
    if (fight_log) fight_log->AddEntry(CookMoveData(move), ValueForLog(move));
}

// What follows depends on the kind of fight. ShowRestoredState calls this too, since a restored
// state has no animation that could finish.
void UIFight::Fight_animation_OnFinishAnimation() { FightKind::Current().OnMovesShown(*this); }
