/*
 * Sells keys for pumpkins, shows the milestones of collected pumpkins, and runs the requests
 * behind both. Except for a card pick, an answer that is accepted replaces the static data,
 * redraws the panel from it, and then leads to a reward screen or to the Halloween state. The
 * panel shares the open flag of the New Year's chest: each late frame it hides its own content or
 * brings it back by that flag.
 */
#include "events/halloween/UIHalloween.h"

#include "events/common/TokenTexts.h"
#include "events/newyear/UIHalloweenChest.h"
#include "net/Queue.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/HelpData.h"

namespace {

constexpr const char* kPumpkinArt = "ResourcesArt/pumpkin";
constexpr Chest kHalloweenChest{Chest::HALLOWEEN, 1};

}  // namespace

HalloweenData::HalloweenData(const JSONObject& json)
    : SeasonShopData(json, "pumpkinPacks", "rewardPumpkins", "pumpkin"),
      pumpkins(json.GetInt("pumpkin")),
      pumpkinsAll(json.GetInt("pumpkinAll")) {}

// The start itself doesn't count: with a start of 100 the event is active from 101.
bool HalloweenData::IsActive() const { return start >= 1 && TimeTools::ServerTime > start; }

// The screen ---------------------------------------------------------------------------------------------------------

void UIHalloweenKeys_Item::OnBuy() {
  // A balance equal to the price is enough. The id is captured by value, so the request doesn't
  // depend on the pack this item holds later.
  Buy(UIHalloween::data.pumpkins >= pack.price, Loc::Get("У вас не хватает тыкв!"), "HALLOWEEN_BUY_KEYS",
      [id = pack.id] { RequestOf<HalloweenRequest>()->SendChangePumpkins(id); });
}

void UIHalloween::Set() {
  SetEach(items, data.items, kPumpkinArt);
  SetEach(rewards, data.milestones, kPumpkinArt, kHalloweenChest);
  auto pumpkins = [](int count) {
    return TokenTexts::WithIcon("#HALLOWEEN#", 28, FormatStringTool::ToStringWithSpaces(count));
  };
  pumpkinsLabel->GenerateLabelObjects(TokenTexts::Held(pumpkins(data.pumpkins)));
  pumpkinsAllLabel->GenerateLabelObjects(TokenTexts::Collected(pumpkins(data.pumpkinsAll)));
}

void UIHalloween::OnLateFrame() {
  content->SetActive(!UIHalloweenChest::isOpen);
  // Looks for a shown panel first, so that the chest isn't opened anew on every frame.
  if (UIHalloweenChest::isOpen && !ShownPanelOf<UIHalloweenChest>()) ShowPanel<UIHalloweenChest>();
}

void UIHalloween::OnInfo() { Taps::Help("information_halloween", "Halloween", HelpData::HalloweenServer); }

void UIHalloween::OnClose() { Taps::CloseTo(); }

void UIHalloween::OnAdminGetPumpkins() {
  AudioManager::Play(AudioList::ShopBuy);
  Queue("ADMINGETPUMPKINS", &HalloweenRequest::SendAdminGetPumpkins, 1000);
}

// The request --------------------------------------------------------------------------------------------------------

void HalloweenRequest::Send() { Process(Get("/api/main/halloween")); }

// The type lets Process tell a purchase from a plain refresh and look for its reward.
void HalloweenRequest::SendChangePumpkins(int packId) {
  Process(Get("/api/main/changePumpkin", {{"packId", packId}}), RequestType::PUMPKIN_CHANGE);
}

void HalloweenRequest::SendChooseCard(int cardId, OnComplete onComplete) {
  // A card of 0 or less is left out of the form altogether.
  Process(Get("/api/main/halloween", cardId > 0 ? HttpForm{{"cardId", cardId}} : HttpForm{}), RequestType::CHOOSE_CARD,
          std::move(onComplete));
}

void HalloweenRequest::SendAdminGetPumpkins(int count) { Process(Get("/api/admin/pumpkins", {{"pumpkins", count}})); }

Routine HalloweenRequest::Process(ApiCall call, RequestType type, OnComplete onComplete) {
  Answer answer = co_await Exchange(std::move(call), kPaid);
  // Runs before the early exits below, so the caller hears of a failure too.
  if (onComplete) onComplete(answer.Succeeded());
  // For a card pick the callback is the whole result: data, panel and state stay as they are.
  if (!answer || type == RequestType::CHOOSE_CARD) co_return;
  // An error that comes with a halloween block still goes on, so the panel is redrawn with what
  // the server sent.
  if (answer.ContainsKey("error") && !answer.ContainsKey("halloween")) co_return;  // the pumpkins are still there

  UIHalloween::data = UIHalloween::Data(answer.GetObject("halloween"));
  // Cleared so that the next late frame brings back this panel's content instead of the chest.
  UIHalloweenChest::isOpen = false;
  PanelOf<UIHalloween>()->Set();
  // A bought reward goes first, then one waiting in the fresh data; the state is set here only
  // when there is neither.
  if (type == RequestType::PUMPKIN_CHANGE && answer.ContainsKey("reward"))
    UIReward_v03::Show({.json = answer.GetObject("reward"),
                        .source = RewardSource::ShopResources,
                        .chest = kHalloweenChest,
                        .title = Loc::Get("Ключи куплены")});
  else if (UIHalloween::data.reward)
    UIReward_v03::Show(UIHalloween::data.reward, RewardSource::Halloween, kHalloweenChest);
  else StateMachine::SetState(GameState::Halloween);
}
