/*
 * Holds the requests of a fight that is under way: polls during the opponent's turn, own moves and
 * choices, the time-up calls, fallen cards, the last result and leaving. Most build a query and
 * wait in a ProcessRequest, which gives the answer to TakeFightAnswer together with the question
 * that was asked. The question decides how the answer is treated there. Requests differ mainly in
 * what happens when no useful answer comes: a poll is let go, a choice is offered again, the
 * automatic fight stops.
 */
#include "fight/screen/requests/TurnRequests.h"

#include <algorithm>

#include "app/hud/CommonPanelHeader.h"
#include "data/Player.h"
#include "fight/screen/FightKind.h"
#include "fight/screen/cards/UICardSelectionCommon.h"
#include "fight/screen/cards/UIFightCard.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "fight/screen/spells/UISpellSelection.h"
#include "fight/screen/table/UIFight.h"
#include "net/ActionManager.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

/// A step that no fight reaches came from a faulty answer. The server would refuse it for ever; asked about a possible
/// one, it tells where the fight really stands.
HttpForm Moment(int round, int countStep) {
  // Both ends are cut off: round -1 is sent as 0, and step 250000 as 10000.
  constexpr int kFarthest = 10'000;
  return {{"round", std::clamp(round, 0, kFarthest)}, {"countStep", std::clamp(countStep, 0, kFarthest)}};
}

/// The server has done nothing, and isn't asked again by itself. Against a boss no clock would end the wait.
bool IsRefused(const Answer& answer) { return answer ? !answer.ContainsKey("pvp") : answer.HasFailed(); }

/// After a refused spell or card.
void OfferChoiceAgain() {
  // The caller knows that a choice was refused but not which one, so both panels are tried.
  if (auto cards = ShownPanelOf<UICardSelectionCommon>()) cards->EndWaiting();
  if (auto spells = ShownPanelOf<UISpellSelection>()) spells->EndWaiting();
  else UIFight::EndOffer();  // an only spell: the fight asks on, and is offered it anew
}

}  // namespace

// The other side's turn ----------------------------------------------------------------------------------------------

void FightPvPRequest_EnemyTurn::Send(int round, int count_move) {
  ProcessRequest(Get(FightPath(), Moment(round, count_move)));
}

void FightPvPRequest_EnemyTurn::SendFightView(int fightId, int round, int count_step) {
  HttpForm query = Moment(round, count_step);
  query.AddField("fightId", fightId);
  // A watched fight has its own address, which depends on the kind of fight. The answer is still
  // treated like one about the opponent's turn.
  ProcessRequest(Get(FightKind::Current().traits.viewAddress, query));
}

Routine FightPvPRequest_EnemyTurn::ProcessRequest(ApiCall call) {
  // A poll without an answer frees nothing and leaves the fight as it is.
  if (Answer answer = co_await Exchange(call, kRead, {.unanswered = Frees::Nothing}))
    TakeFightAnswer(answer, FightQuestion::OpponentsTurn);
}

// The own turn -------------------------------------------------------------------------------------------------------

void FightPvPRequest_MyTurn::Send(int from, int action, const std::string& targets, int count_step) {
  // As OwnMove the answer gets the check for a move that came too late, with its report and
  // explanation.
  ProcessRequest(
      Post(FightPath("/move"), {{"from", from}, {"action", action}, {"targets", targets}, {"countStep", count_step}}),
      kWriteResend, {.question = FightQuestion::OwnMove});
}

// Unlike FightPvPRequest::SendPVP this updates the fight on the screen through TakeFightAnswer,
// and doesn't open it anew.
void FightPvPRequest_MyTurn::SendPVP() { ProcessRequest(Get(FightPath()), kRead, {}); }

void FightPvPRequest_MyTurn::SendLastFightResult(int round, int count_step) {
  // The end is noted before the question goes out, not when the answer comes.
  UIFight::NoteEnd();
  ProcessRequest(Get(FightPath("/last"), Moment(round, count_step)), kReadResend,
                 {.question = FightQuestion::LastResult});
}

void FightPvPRequest_MyTurn::SendGiveUp() { ProcessRequest(Get(FightPath("/giveUp")), kWrite, {}); }

void FightPvPRequest_MyTurn::SendGiveUpAdmin() { ProcessRequest(Get("/api/admin/giveUp"), kWrite, {}); }

// The request is the same either way; `fast` just has the resources in the header refreshed
// afterwards.
void FightPvPRequest_MyTurn::SendKillAll(bool fast) {
  ProcessRequest(Get("/api/admin/pvpWin"), kWrite, {.update_resources_after = fast});
}

void FightPvPRequest_MyTurn::SendChooseCard(int cardId, int round, int count_step) {
  HttpForm form{{"cardId", cardId}, {"round", round}, {"countStep", count_step}};
  // Marked as a choice, so that after a refusal the player can choose again and isn't left
  // waiting.
  ProcessRequest(Post(FightPath("/chooseCard"), form), kWriteResend, {.is_choice = true});
}

void FightPvPRequest_MyTurn::SendSelectSpell(int spellId) {
  ProcessRequest(Get(FightPath("/setSpell"), {{"spellId", spellId}}), kWriteResend, {.is_choice = true});
}

Routine FightPvPRequest_MyTurn::ProcessRequest(ApiCall call, ExchangeKind kind, RequestParams params) {
  Answer answer = co_await Exchange(call, kind, {.unanswered = Frees::Wait});
  // Stands before the test for an empty answer, because a failed request gives one, and then too
  // the choice has to be offered again.
  if (params.is_choice && IsRefused(answer)) OfferChoiceAgain();
  if (!answer) co_return;
  TakeFightAnswer(answer, params.question);
  // Comes after TakeFightAnswer, so the fight has taken in the result when the resources are asked
  // for.
  if (params.update_resources_after) PanelOf<CommonPanelHeader>()->UpdateResources();
}

// Time is up ---------------------------------------------------------------------------------------------------------

void FightPvPRequest_Timeout::Send(int round, int countStep) {
  ProcessRequest(Get(FightPath("/timeout"), Moment(round, countStep)));
}

// Differs from Send in the address alone; both answers are taken as TimeUp.
void FightPvPRequest_Timeout::SendAutoTurn(int round, int countStep) {
  ProcessRequest(Get(FightPath("/autoMove"), Moment(round, countStep)));
}

Routine FightPvPRequest_Timeout::ProcessRequest(ApiCall call) {
  Answer answer = co_await Exchange(call, kWriteResend);
  // A stale answer must neither stop the automatic fight nor touch the table.
  if (answer.isStale) co_return;
  if (IsRefused(answer)) PanelOf<UIFight>()->StopAutoFight();  // it asks once for each step
  // An answer without "pvp" has stopped the automatic fight, but goes on all the same:
  // TakeFightAnswer then asks how the fight ended.
  if (answer) TakeFightAnswer(answer, FightQuestion::TimeUp);
}

// Fallen cards -------------------------------------------------------------------------------------------------------

Routine FightPvPRequest_Resurect::SendSetCard(int position) {
  Answer answer = co_await Exchange(Post(FightPath("/setCard"), {{"position", position}}), kWriteResend);
  if (!answer || !answer.ContainsKey("pvp")) co_return;
  TakeFightAnswer(answer, FightQuestion::OwnTurn);  // the fight may have ended, and nobody would ask again
  // An empty list means that there is nothing to call up, and the hint below says so. Otherwise no
  // hint is needed.
  if (answer.GetObject("pvp").GetArray("appealCards").Length() > 0) co_return;
  // Looked up after the answer was taken, which may have changed the table; if no card is found
  // there, the hint is left out.
  if (Ref<IFightCard> card = PanelOf<UIFight>()->GetCard(Player::id, position))
    Bubble::Set(card->CurrentTransform(), Loc::Get("В колоде не хватает карт для призыва. Открывайте новые карты."), 3,
                Bubble::Up_HorizontalAuto);
}

Routine FightPvPRequest_Resurect::SendChooseCard(int cardId, int round, int count_step) {
  HttpForm form{{"cardId", cardId}, {"round", round}, {"countStep", count_step}};
  // The answer isn't read here, unlike that of the MyTurn request to the same address.
  co_await Exchange(Post(FightPath("/chooseCard"), form), kWriteResend);
}

// Results ------------------------------------------------------------------------------------------------------------

Routine FightPvPRequest_RestoreReward::SendLastFightResult(int round, int count_step, FightKind* kind) {
  UIFight::NoteEnd();
  Answer answer =
      co_await Exchange(Get(FightPath("/last"), Moment(round, count_step)), kRead, {.repeatUnanswered = true});
  if (!answer) co_return;
  // The result goes to the kind that the caller named, not to the current one. The pointer is used
  // after the wait, so it must stay valid until then.
  if (answer.ContainsKey("pvp")) kind->TakeResult(answer);
  else StateMachine::SetState(GameState::MainMenu);
}

Routine FightPvPRequest_Leave::Send() {
  Answer answer = co_await Exchange(Get(FightPath("/close")), kWrite, {.late = ExchangeOptions::Late::Unread});
  // A failed request leads to the main menu, but a stale one doesn't: the player may be somewhere
  // else by now.
  if (!answer && !answer.isStale) co_return StateMachine::SetState(GameState::MainMenu);
  // No fight to close, or the player isn't looking at it: the table stays untouched. Rewards start
  // just if their panel is built and no fight is running.
  if (!answer.ContainsKey("pvp") || StateMachine::State() != GameState::FightPvP) {
    auto rewards = BuiltPanelOf<UIReward_v03>();
    if (rewards && !Player::inFight) rewards->StartNext();  // one may have waited for the search to end
    co_return;
  }
  Ref<UIFight> fight = PanelOf<UIFight>();
  JSONObject pvp = answer.GetObject("pvp");
  // The result is set first, then the reward screen is filled, and the settings close last.
  if (pvp.ContainsKey("finish")) fight->SetFinish(pvp.GetBoolean("winner"));
  FightPvPRequest::CheckRewardScreen(answer, pvp);
  fight->CloseSettings();
}
