#include "fight/screen/requests/FightTalk.h"

#include "fight/screen/panels/FightEmotions.h"
#include "fight/screen/requests/FightAnswer.h"
#include "fight/screen/table/UIFight.h"
#include "net/Exchange.h"
#include "shell/StateMachine.h"

void FightPvPAnimationSend::Send(int action, int position) {
  ProcessRequest(FightAddress("/sendAnimation", {{"action", action}, {"cardId", position}}), false);
}

void FightPvPAnimationSend::SendFinishAnimation(int round, int count_move) {
  ProcessRequest(FightAddress("", {{"round", round}, {"countStep", count_move}, {"checkTimer", "True"}}), true);
}

Routine FightPvPAnimationSend::ProcessRequest(std::string url, bool isSetResponse) {
  Answer answer = co_await Exchange(url, {.answered = Frees::Wait, .unanswered = Frees::Wait});
  if (isSetResponse && answer && answer.ContainsKey("pvp"))
    FightFacts::ClanWarTimerIsActive = answer.GetObject("pvp").GetBoolean("timer");
}

void FightPVPEmotionSend::Send(int id) { ProcessRequest(id); }

Routine FightPVPEmotionSend::ProcessRequest(int emo_id) {
  Answer answer = co_await Exchange(FightAddress("/sendEmotion", {{"emoteId", emo_id}}),
                                    {.answered = Frees::Wait, .unanswered = Frees::Wait});
  Ref<UIFight> fight = PanelOf<UIFight>();
  if (answer && fight) fight->fight_emotions->ShowMyBubble(emo_id);
}
