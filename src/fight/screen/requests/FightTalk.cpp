/*
 * Sends what the player points at or says, apart from the moves. The replies change little: a
 * pointing gesture's is ignored, that of a finished animation updates the war clock, and a phrase
 * appears once the server has accepted it.
 */
#include "fight/screen/requests/FightTalk.h"

#include "fight/screen/panels/FightEmotions.h"
#include "fight/screen/requests/FightAnswer.h"
#include "fight/screen/table/UIFight.h"
#include "shell/StateMachine.h"

void FightPvPAnimationSend::Send(int action, int position) {
  ProcessRequest(Get(FightPath("/sendAnimation"), {{"action", action}, {"cardId", position}}), false);
}

void FightPvPAnimationSend::SendFinishAnimation(int round, int count_move) {
  ProcessRequest(Get(FightPath(), {{"round", round}, {"countStep", count_move}, {"checkTimer", "True"}}), true);
}

Routine FightPvPAnimationSend::ProcessRequest(ApiCall call, bool isSetResponse) {
  Answer answer = co_await Exchange(call, kRead);
  if (isSetResponse && answer && answer.ContainsKey("pvp")) UIFight::NoteWarClock(answer.GetObject("pvp"));
}

Routine FightPVPEmotionSend::Send(int emo_id) {
  Answer answer = co_await Exchange(Get(FightPath("/sendEmotion"), {{"emoteId", emo_id}}), kWrite);
  // Shown after the server's consent, so the player never sees a phrase that was refused.
  if (answer.Succeeded()) PanelOf<UIFight>()->fight_emotions->ShowMyBubble(emo_id);
}
