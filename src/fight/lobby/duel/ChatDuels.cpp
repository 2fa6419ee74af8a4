/*
 * Sends the chat's duel requests and brings the chat and the player's waiting state in line with
 * the answers. Posting, withdrawing and accepting share ProcessRequest, where the request type
 * decides what a given answer changes. DuelInfoRequest fetches a single duel, fills its panel and
 * then switches the game to it.
 */
#include "fight/lobby/duel/ChatDuels.h"

#include "cards/collection/SquadRequests.h"
#include "data/ServerError.h"
#include "fight/lobby/duel/UIDuelInfo.h"
#include "net/Exchange.h"
#include "shell/StateMachine.h"
#include "social/chat/UIChatV2.h"

void FriendlyFightRequest::SendAddToChat(int clanId, int startType, int levelRest) {
  ProcessRequest("/api/fight/addChatFight", {{"clanId", clanId}, {"startType", startType}, {"levelRest", levelRest}},
                 ADD, 0);
}

void FriendlyFightRequest::SendRemoveFromChat(int clanId, std::int64_t msgId) {
  ProcessRequest("/api/fight/removeChatFight", {{"clanId", clanId}, {"msgId", msgId}}, DELETE, msgId);
}

void FriendlyFightRequest::SendApplyToFight(int clanId, std::int64_t msgId) {
  ProcessRequest("/api/fight/joinChatFight", {{"clanId", clanId}, {"msgId", msgId}}, APPLY, msgId);
}

void FriendlyFightRequest::DeleteMessage(std::int64_t id) {
  if (auto chat = BuiltPanelOf<UIChatV2>()) chat->Remove(static_cast<int>(id));
}

Routine FriendlyFightRequest::ProcessRequest(std::string path, HttpForm form, RequestType type, std::int64_t msgId) {
  if (type == APPLY) co_await AwaitSavedSquads();
  // Remembered before the exchange, because SetWaitingProcess(false) below clears the flag that
  // the last APPLY step depends on.
  bool isOwnOpen = UIFriendlyFight::WaitingProcess();
  Answer answer = co_await Exchange(Post(path, std::move(form)), kWrite, {.unanswered = Frees::Both});
  if (!answer) co_return;
  // The player may withdraw it before the chat has shown it.
  if (type == ADD && answer.ContainsKey("msgId")) UIFriendlyFight::currentMessageId = answer.GetLong("msgId");
  int error = answer.GetInt("error");
  // Both errors mean that the offer can no longer be taken, so its message leaves the chat just as
  // after a withdrawal.
  bool isGone = error == ServerError::DuelDeleted || error == ServerError::DuelAlreadyBegun;
  if (type != ADD && error != 0 && !isGone) co_return;  // the challenge still stands
  if (type != ADD) UIFriendlyFight::SetWaitingProcess(false);
  if (type == DELETE || isGone) co_return DeleteMessage(msgId);
  // Accepting someone else's duel takes down the player's own open offer, whose number is in
  // currentMessageId; msgId is the accepted one.
  if (type == APPLY && isOwnOpen) DeleteMessage(UIFriendlyFight::currentMessageId);  // nobody can fight in two
  // A new offer has no message to edit here, so a shown chat loads its additions instead. This
  // happens after an answer with an error too, since ADD passes the check above.
  if (auto chat = ShownPanelOf<UIChatV2>(); chat && type == ADD) chat->LoadChatAdditional(true);
}

Routine DuelInfoRequest::Send(int id) {
  Answer answer =
      co_await Exchange(Get("/api/fight/getDuelInfo", {{"fightId", id}}), kRead, {.unanswered = Frees::Both});
  // Without a fight in the answer the player stays where they are; the panel is filled before the
  // state changes, so it does not open on an earlier duel.
  if (!answer || !answer.ContainsKey("fight")) co_return;
  PanelOf<UIDuelInfo>()->Set(UIDuelInfo::PanelData(answer.GetObject("fight")));
  StateMachine::SetState(GameState::DuelInfo);
}
