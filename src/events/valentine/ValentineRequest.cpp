/*
 * Sends the season's requests and puts their answers on its screen. All of them go through
 * `Process`, where the request type decides whether the call is a read or a write, which state
 * follows and whether a reward is shown. The screen gets its new data before the state changes or
 * a reward is passed to it.
 */
#include "events/valentine/ValentineRequest.h"

#include "events/valentine/UIValentine.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

void ValentineRequest::SendOpenShop() { Process(Get("/api/main/valentine"), ReqType::OpenShop); }

void ValentineRequest::SendChangeHearts(int packId) {
  Process(Get("/api/main/changeHearts", {{"packId", packId}}), ReqType::ChangeHearts);
}

void ValentineRequest::SendGetReward(int rewardId, int cardId, bool isChooseCard, OnComplete onComplete) {
  Process(Post("/api/main/valentine/reward", {{"rewardId", rewardId}, {"cardId", cardId}}),
          isChooseCard ? ReqType::ChooseCard : ReqType::GetReward, rewardId, std::move(onComplete));
}

void ValentineRequest::SendChooseCard(int cardId, OnComplete onComplete) {
  constexpr int kStepWithTheChoice = 30;
  // The caller gives only the card; the reward id is fixed, and the flag keeps `Process` from
  // showing the reward itself.
  SendGetReward(kStepWithTheChoice, cardId, true, std::move(onComplete));
}

void ValentineRequest::SendAdminGetHearts(int count) {
  Process(Get("/api/admin/hearts", {{"hearts", count}}), ReqType::GetHearts);
}

Routine ValentineRequest::Process(ApiCall call, ReqType type, int rewardId, OnComplete onComplete) {
  Answer answer = co_await Exchange(std::move(call), type == ReqType::OpenShop ? kRead : kWrite);
  // Called before the check for failure, so that the caller hears of a failed request too.
  if (onComplete) onComplete(answer.Succeeded());
  if (!answer) co_return;
  // Bought keys are shown even if the answer carries no new season data; closing that reward leads
  // back to the season.
  if (type == ReqType::ChangeHearts)
    UIReward_v03::Show({.json = answer.GetObject("reward"),
                        .source = RewardSource::ShopResources,
                        .chest = Chest(Chest::COMMON, 1),
                        .title = Loc::Get("Ключи куплены"),
                        .then = [] { StateMachine::SetState(GameState::Valentine); }});

  const JSONObject event = answer.GetObject("valentine");
  if (!event) co_return;
  Ref<UIValentine> screen = PanelOf<UIValentine>();
  // The constructor throws on a wrong number of packs, so a bad answer never gets as far as the
  // state change below.
  screen->Set(std::make_shared<ValentineShopData>(event));
  if (type == ReqType::OpenShop) StateMachine::SetState(GameState::Valentine);
  // A chosen card is left to the caller's callback. Requests that name no reward pass -1 as the
  // id.
  if (JSONObject reward = event.GetObject("reward"); reward && type != ReqType::ChooseCard)
    screen->OnRewardReceived(rewardId, reward);
}
