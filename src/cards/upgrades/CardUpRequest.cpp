/*
 * Posts the player's choice and hands the reward's card and any further choice to the callback,
 * which isn't called after a refusal.
 */
#include "cards/upgrades/CardUpRequest.h"

#include "net/Exchange.h"
#include "reward/parse/ParserTool.h"

Routine CardUpRequest::Send(int cardId, int upId, int upgradeType, Completion onComplete) {
  HttpForm form{{"cardId", cardId}, {"upId", upId}, {"upgradeType", upgradeType}};
  Answer answer = co_await Exchange(Post("/api/main/rewardCardUp", form), kPaid);
  if (!answer.Succeeded() || !onComplete) co_return;  // a refused one can be chosen again
  JSONObject reward = answer.GetObject("reward");
  CardPtr card;
  // The last entry wins; an empty list leaves the card null, and the callback still runs.
  for (const JSONValue& entry : reward.GetArray("dropCards"))
    card = std::make_shared<RewardCard>(JSONObject(entry), true, true);
  onComplete(upgradeType, card, ParserTool::ParseCardsUp(reward));
}
