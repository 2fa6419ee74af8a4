/*
 * Sends the New Year's operations and follows them with a reward screen. Hanging toys, opening
 * chests and asking for the gift share Process, which refreshes the event data, redraws the panels
 * and shows what was won. Picking a card goes through Notify, which only reports success to its
 * caller. The gift request also records which path it used, so a later pick can go to the same
 * one.
 */
#include "events/newyear/NewYearRequest.h"

#include <utility>

#include "events/newyear/UIHalloweenChest.h"
#include "events/newyear/UINewYearTree.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

namespace {

constexpr const char *kGiftPath = "/api/main/getNewYearReward", *kStaffGiftPath = "/api/admin/newYearPrize";

}  // namespace

void NewYearRequest::SendPutToys() {
  // Taken before sending, because the balance may have changed by the time the answer starts the
  // animation.
  toysCount = UINewYearTree::data.toys;
  Process(Get("/api/main/putToys"), ReqType::PUT_TOYS, nullptr);
}

void NewYearRequest::SendOpenChest(int count) {
  Process(Get("/api/main/openIceChest", {{"count", count}}), ReqType::OPEN_CHEST, nullptr);
}

void NewYearRequest::SendGetReward(int cardId, OnComplete onComplete) {
  if (cardId != 0) return SendChooseCard(cardId, std::move(onComplete));
  adminRequest = false;  // the staff's prize may have had no choice
  Process(Get(kGiftPath), ReqType::GET_REWARD, std::move(onComplete));
}

void NewYearRequest::SendGetRewardADMIN(int cardId, OnComplete onComplete) {
  // The pick knows its path already, so it doesn't need the remembered flag; the cast drops the
  // returned Routine.
  if (cardId != 0) return void(Notify(kStaffGiftPath, cardId, std::move(onComplete)));
  adminRequest = true;
  Process(Get(kStaffGiftPath), ReqType::GET_REWARD, std::move(onComplete));
}

void NewYearRequest::SendChooseCard(int cardId, OnComplete onComplete) {
  Notify(adminRequest ? kStaffGiftPath : kGiftPath, cardId, std::move(onComplete));
}

Routine NewYearRequest::Process(ApiCall call, ReqType type, OnComplete onComplete) {
  Answer answer = co_await Exchange(std::move(call), kWrite);
  // Told of failure as well, before the exit below.
  if (onComplete) onComplete(answer.Succeeded());
  if (!answer.Succeeded()) co_return;
  // Comes before the redraws, since the panels read this shared data.
  UINewYearTree::data.SetJson(answer.GetObject("newYear"));
  Ref<UINewYearTree> tree = PanelOf<UINewYearTree>();
  // Only a hanging animates, with the count from before the request.
  if (type == ReqType::PUT_TOYS) tree->AnimateOrnaments(toysCount);
  tree->Set();
  // The chest is redrawn only if it is on screen; it isn't opened for this.
  if (auto chest = ShownPanelOf<UIHalloweenChest>()) chest->Set();
  const bool isChest = type == ReqType::OPEN_CHEST;
  // Only an opened chest counts as the chest's reward; toys and the gift both count as the tree's,
  // and the follow-up state is split the same way.
  UIReward_v03::Show({.json = answer.GetObject("reward"),
                      .source = isChest ? RewardSource::NewYear : RewardSource::NewYearTree,
                      .chest = Chest(Chest::NEW_YEAR, 1),
                      .title = Loc::Get(isChest ? "Ледяной сундук" : "Награда"),
                      .then = [=] {
                        UIHalloweenChest::isOpen = isChest;  // also when it was left before the answer
                        StateMachine::SetState(isChest ? GameState::Halloween : GameState::NewYearTree);
                      }});
}

Routine NewYearRequest::Notify(const char* path, int cardId, OnComplete onComplete) {
  Log::WriteToScreen(path);
  Answer answer = co_await Exchange(Get(path, {{"cardId", cardId}}), kPaid, {.unanswered = Frees::Wait});
  if (onComplete) onComplete(answer.Succeeded());
}
