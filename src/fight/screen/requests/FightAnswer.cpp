/*
 * Brings a running fight up to date with the server's answers. TakeFightAnswer drops answers that
 * have no use at the moment, closes dialogs and deals with a late move or a missing fight.
 * TakeState then checks that the answer is about the present fight and no older than the screen,
 * takes over its data and lets TakeMoves play the moves. What can't be played step by step goes to
 * FightPvPRequest::RestoreFight, which rebuilds the table from the same answer. The verdict goes
 * back through NoteAnswer, and TakeState uses AreAnswersBad to decide whether to ask for the fight
 * anew.
 */
#include "fight/screen/requests/FightAnswer.h"

#include "data/CardDataCollection.h"
#include "data/Conf.h"
#include "data/Player.h"
#include "fight/animation/FightAnimation.h"
#include "fight/screen/FightKind.h"
#include "fight/screen/panels/FightEmotions.h"
#include "fight/screen/panels/UIFightPlayBackControls.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "fight/screen/requests/TurnRequests.h"
#include "fight/screen/spells/UIFightSpell.h"
#include "fight/screen/table/AnimationFightTimer.h"
#include "fight/screen/table/UIFight.h"
#include "net/ActionManager.h"
#include "net/Queue.h"
#include "net/session/Reports.h"
#include "shell/Log.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

namespace {

// AskForLastResult queues under this key and IsLastResultOnItsWay looks for it, so both must use
// the same one.
constexpr const char* kLastResult = "check_last_fight";

// Shown in both cases of lateness: the time ran out without a move, or the server refused the move
// as too late.
std::string LateReason() {
  return Loc::Get("Вы не успели сходить. Убедитесь что интернет работает быстро и ходите заранее.");
}

// An answer about the opponent's turn closes whatever dialog is open, except the question whether
// to leave. Answers to the other questions close only the "BadConnection" dialog.
void CloseDialog(FightQuestion question) {
  bool stays = question == FightQuestion::OpponentsTurn ? UIFightPlayBackControls::AsksToLeave()
                                                        : UICommonDialog::OpenType() != "BadConnection";
  if (stays) return;
  UICommonDialog::ShowHideWaiting(false);
  UICommonDialog::HideDialog();
}

/// A side that has no spell yet gets the one that the server names.
void TakeSpells(UIFight& fight, const JSONObject& pvp) {
  // Answers keep naming the spells, so a side that has one is skipped and its spell isn't set
  // twice.
  auto take = [&](const char* key, std::int64_t owner, bool isEnemy) {
    if ((isEnemy ? fight.enemySpellBlock : fight.spellBlock)->IsSet()) return;
    if (auto spell = CardDataCollection::GetSpellCardObject(pvp.GetObject(key), owner)) fight.SetSpell(*spell, isEnemy);
  };
  // An id below 1 names nobody; the spell then belongs to the player of this device.
  std::int64_t own = pvp.GetLong("userId");
  take("spellCard", own >= 1 ? own : Player::id, false);
  take("enemySpellCard", pvp.GetLong("enemyId"), true);
}

// Both sides must exist, or neither gets its time-out.
void TakeTimeOuts(UIFight& fight, const JSONObject& pvp) {
  if (!fight.gm_my || !fight.gm_enemy) return;
  fight.gm_my->setTimeOut(pvp.GetLong("timeOut"));
  fight.gm_enemy->setTimeOut(pvp.GetLong("enemyTimeOut"));
}

/// What the opponent says and points at.
void TakeGestures(UIFight& fight, const JSONObject& pvp, FightQuestion question) {
  // The opponent's phrase is shown whatever the question was; the rest is for answers about the
  // opponent's turn.
  if (pvp.ContainsKey("emotion")) fight.fight_emotions->SetEnemyBubble(pvp.GetInt("emotion"));
  if (question != FightQuestion::OpponentsTurn) return;
  // Only who watches a fight is told what the lower player says.
  if (pvp.ContainsKey("enemyEmotion") && FightFacts::fightView.isOnlineView)
    fight.fight_emotions->ShowMyBubble(pvp.GetInt("enemyEmotion"));
  if (JSONObject pointing = pvp.GetObject("animateMove")) {
    int action = pointing.GetInt("action");
    fight.ShowEnemyAnimateMove(action, pointing.GetInt("cardId"));
    // TakeGestures runs before TakeMoves, so the flag is already set when the moves of this same
    // answer are played.
    if (action == UIFight::OwnCard && pvp.GetArray("lastMove").Length() > 0)
      fight.fight_animation->delay_after_enemy_looking = true;
  }
  fight.fightPlayback->SetObservers(pvp.GetInt("observers"));
}

/// The question was put before the present fight began.
bool IsOfOtherFight(const JSONObject& pvp) {
  // An answer that has no uniqueId counts as one about the present fight.
  return pvp.ContainsKey("uniqueId") && pvp.GetString("uniqueId") != FightFacts::panel_data.uniqueId;
}

/// The watched player has gone on to another fight, as in a clan war's next round, and so may the watcher have.
void StopWatching() {
  using enum GameState;
  StateMachine::SetState(StateHistory::GetLastStateExcept({FightPvP, FightLog, CardInfoFromFight}));
}

/// An own move is still on its way to the server: what it says now is older than what the player sees.
bool IsOutdated(const UIFight& fight, const JSONObject& pvp) {
  // With an own move under way and the screen at step 7, an answer of step 6 is passed over, while
  // one of step 7 is taken.
  return fight.IsMoveOnItsWay() && pvp.GetInt("countStep") < fight.CountStep();
}

/// False when its moves can't be played.
bool TakeMoves(UIFight& fight, const JSONObject& answer, const JSONObject& pvp, FightQuestion question) {
  JSONArray moves = pvp.GetArray("lastMove");
  bool hasMoves = moves.Length() > 0;
  // DoEnemyMove already plays the moves here; its result says whether they fitted the table. An
  // answer without moves counts as played.
  bool isPlayed = !hasMoves || fight.DoEnemyMove(FightPvPRequest::CookLastMove(moves));
  bool isLate = !hasMoves && question == FightQuestion::TimeUp;
  // Three things lead to a rebuild: moves that don't fit, a time-up answer without moves, and a
  // step that differs though no moves explain it. Just the first makes the answer a bad one; the
  // other two return true.
  if (!isPlayed || isLate || (!hasMoves && fight.IsOutOfStep(pvp))) {
    FightPvPRequest::RestoreFight(answer, isLate ? LateReason() : "");
    return isPlayed;
  }
  // Not every end comes from the rules: somebody may have given up.
  if (pvp.GetBoolean("finish") && (!hasMoves || !fight.IsRoundFinished())) {
    // When the moves just played have finished the round, the result that came from them stands.
    fight.SetFinish(pvp.GetBoolean("winner"));
    if (fight.gm_my) fight.gm_my->setDraw(pvp.GetBoolean("draw"));
  }

  std::int64_t now = pvp.GetLong("currentTime"), own = pvp.GetLong("timeMove"), enemy = pvp.GetLong("enemyMove");
  // The clocks are set outright after moves or an own question. An answer about the opponent's
  // turn that brings no moves goes through the soft way.
  if (hasMoves || question != FightQuestion::OpponentsTurn) fight.SincTime(now, own, enemy);
  else fight.SincTimeSoft(now, own, enemy, 3000);
  return true;
}

/// False when the answer was of no use.
bool TakeState(UIFight& fight, const JSONObject& answer, FightQuestion question) {
  JSONObject pvp = answer.GetObject("pvp");
  if (IsOfOtherFight(pvp)) {
    if (FightFacts::fightView.isOnlineView) StopWatching();
    // One such answer is only late. When they keep coming, that is the player's fight now. Nothing else is asked while
    // a spell is to be chosen.
    else if (fight.AreAnswersBad() || StateMachine::State() == GameState::SpellSelectionInFight)
      Queue("try_find_pvp", &FightPvPRequest::SendPVP);
    return false;
  }
  // An outdated answer changes nothing, yet it counts as good, so it doesn't push the fight
  // towards being asked for anew.
  if (IsOutdated(fight, pvp)) return true;

  if (question != FightQuestion::TimeUp) TakeSpells(fight, pvp);
  fight.SetJSON(pvp, answer);
  fight.SetSurrenderData(pvp.GetBoolean("giveUp"), pvp.GetBoolean("canGiveUp"));
  // After a pause the moves aren't played one by one: the table is rebuilt at once, with no reason
  // shown to the player.
  if (FightFacts::was_paused) {
    FightPvPRequest::RestoreFight(answer, "");
    return true;
  }

  // Own are the answers to OwnTurn, OwnMove and LastResult. This decides when the draw is noted
  // and when the reward is prepared.
  bool isOwn = question != FightQuestion::OpponentsTurn && question != FightQuestion::TimeUp;
  if (!isOwn && fight.gm_my) fight.gm_my->setDraw(pvp.GetBoolean("draw"));
  FightKind::Current().TakeAnswer(answer);
  if (!isOwn) FightPvPRequest::CheckRewardScreen(answer, pvp);
  TakeTimeOuts(fight, pvp);
  TakeGestures(fight, pvp, question);
  bool isPlayed = TakeMoves(fight, answer, pvp, question);
  // An own answer fills the reward screen after its moves are played, the others before. If the
  // moves didn't fit, RestoreFight has seen to the reward, provided the answer held the whole
  // fight.
  if (isOwn && isPlayed) FightPvPRequest::CheckRewardScreen(answer, pvp);
  return isPlayed;
}

}  // namespace

std::string FightPath(const std::string& operation) { return Conf::FightURIBase() + operation; }

// The history tells which of the two places came last. With neither of them the main menu opens.
void LeaveLostFight() {
  switch (StateHistory::GetLastState({GameState::Exploration, GameState::FightPvPWait_v02})) {
    case GameState::FightPvPWait_v02: return Queue("back_toFightWait", [] { FightKinds::Arena().OpenPlace(); });
    case GameState::Exploration: return Queue("back_toExploration", [] { FightKinds::Boss().OpenPlace(); });
    default: StateMachine::SetState(GameState::MainMenu);
  }
}

void AskForLastResult() {
  Ref<UIFight> fight = PanelOf<UIFight>();
  Queue(kLastResult, &FightPvPRequest_MyTurn::SendLastFightResult, fight->Round(), fight->CountStep());
}

bool IsLastResultOnItsWay() { return ActionManager::HasRequest(kLastResult); }

void TakeFightAnswer(const JSONObject& answer, FightQuestion question) {
  if (FightFacts::fightView.isPlayback) return;
  Ref<UIFight> fight = PanelOf<UIFight>();
  if (question == FightQuestion::TimeUp) fight->LockUnlockTimeout();
  if (question == FightQuestion::TimeUp || question == FightQuestion::OpponentsTurn)
    AnimationFightTimer::is_boom_animation = false;
  // Once the fight is over, late answers about the opponent's turn are dropped, but the one about
  // the last result still gets through.
  if (question == FightQuestion::OpponentsTurn && FightFacts::FightWasFinishedActualy) return;
  if (question != FightQuestion::TimeUp) CloseDialog(question);

  // This comes before the test for "pvp", because the refusal may carry the fight, from which the
  // table is then rebuilt. RestoreFight does nothing more than free the waiting if it doesn't.
  if (question == FightQuestion::OwnMove && answer.GetInt("error") == ServerError::MoveTooLate) {
    Queue("Fight_error_request_before", &ErrorInfoRequest::SendFightError, FightFacts::panel_data.uniqueId,
          fight->gm_my ? fight->gm_my->ToString() : "");
    Log::WriteToScreen("Error 410 initiated by {0}", Conf::Address(FightPath("/move")));
    return FightPvPRequest::RestoreFight(answer, LateReason());
  }

  // Without a fight in the answer the server is asked how it ended. That answer comes back here as
  // LastResult, and if it has no fight either, the player leaves; so the asking can't go round in
  // a circle.
  if (!answer.ContainsKey("pvp")) return question == FightQuestion::LastResult ? LeaveLostFight() : AskForLastResult();
  try {
    fight->NoteAnswer(TakeState(*fight, answer, question));
  } catch (...) {
    // An answer that throws while it is read counts as bad too, and the exception goes on to the
    // caller.
    fight->NoteAnswer(false);
    throw;
  }
}
