/*
 * Fills the snowflake shop and carries out its requests. A tap queues one of the Send methods,
 * which hand their call to Process; Process passes the answer to UINewYearShop::Set and then shows
 * a reward window or the shop's state. So Open shows nothing by itself: the screen waits for an
 * answer. Lots and milestones come from that answer, while the snowflake counts are read from
 * UINewYearTree::data, which the shop shares with the tree.
 */
#include "events/newyear/UINewYearShop.h"

#include "events/common/TokenTexts.h"
#include "events/newyear/UINewYearTree.h"
#include "net/Queue.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/AudioManager.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/HelpData.h"

namespace {

constexpr const char* kSnowflakeArt = "ResourcesArt/snowflake";
constexpr Chest kNewYearChest{Chest::NEW_YEAR, 1};

}  // namespace

// The screen ---------------------------------------------------------------------------------------------------------

void UINewYearShop_Lot::Set(const SeasonShopData::Pack& shown, const std::string& tokenArt) {
  TokenPackView::Set(shown, tokenArt);
  toysValue->SetText(FormatStringTool::ToStringWithSpaces(shown.toys));
}

void UINewYearShop_Lot::OnBuy() {
  // A balance equal to the price is enough. The lambda keeps a copy of the id, so the request does
  // not depend on what this lot shows by the time it runs.
  Buy(UINewYearTree::data.snowflake >= pack.price, Loc::Get("У вас не хватает снежинок!"), "NEWYEAR_BUY_KEYS",
      [id = pack.id] { RequestOf<NewYearShopRequest>()->SendChangeSnowflakes(id); });
}

void UINewYearShop::Open() { Queue("OPEN_NEWYEARSHOP_SCREEN", &NewYearShopRequest::Send); }

void UINewYearShop::Set(SeasonShopData shopData) {
  // The argument is moved from here, so the lines below must read the static data.
  data = std::move(shopData);
  SetEach(items, data.items, kSnowflakeArt);
  SetEach(rewards, data.milestones, kSnowflakeArt, kNewYearChest);
  auto snowflakes = [](int count) {
    return TokenTexts::WithIcon("#SNOWFLAKE#", 28, FormatStringTool::ToStringWithSpaces(count));
  };
  countLabel->GenerateLabelObjects(TokenTexts::Held(snowflakes(UINewYearTree::data.snowflake)));
  countAllLabel->GenerateLabelObjects(TokenTexts::Collected(snowflakes(UINewYearTree::data.snowflakeAll)));
  title->SetText(Loc::GetWithoutN("Новогодняя елка"));
}

void UINewYearShop::OnInfo() { Taps::Help("information_newyear", "Новый год", HelpData::NewYearShopServer); }

void UINewYearShop::OnAdminGetToys() {
  AudioManager::Play(AudioList::ShopBuy);
  Queue("ADMINGETToys", &NewYearShopRequest::SendAdminGetToys, 15'000'000);
}

void UINewYearShop::OnAdminGetSnowflake() {
  AudioManager::Play(AudioList::ShopBuy);
  Queue("ADMINGETSnowflake", &NewYearShopRequest::SendAdminGetSnowflake, 1000);
}

void UINewYearShop::OnClose() {
  StateHistory::RemoveState(GameState::RewardTemp);  // a reward may have come before the shop
  Taps::CloseTo();
}

// The request --------------------------------------------------------------------------------------------------------

void NewYearShopRequest::Send() { Process(Get("/api/main/newYear")); }

void NewYearShopRequest::SendChooseCard(int card_id, OnComplete onComplete) {
  // A card_id of 0 or less sends the request without a cardId. CHOOSE_CARD makes Process stop
  // after the callback, so neither the shop nor a reward is shown.
  Process(Get("/api/main/newYear", card_id > 0 ? HttpForm{{"cardId", card_id}} : HttpForm{}), RequestType::CHOOSE_CARD,
          std::move(onComplete));
}

void NewYearShopRequest::SendChangeSnowflakes(int packId) {
  Process(Get("/api/main/changeSnowflake", {{"packId", packId}}), RequestType::SNOWFLAKE_CHANGE);
}

void NewYearShopRequest::SendAdminGetToys(int count) { Process(Get("/api/admin/toys", {{"toys", count}})); }

void NewYearShopRequest::SendAdminGetSnowflake(int count) {
  Process(Get("/api/admin/snowflakes", {{"snowflakes", count}}));
}

Routine NewYearShopRequest::Process(ApiCall call, RequestType type, OnComplete onComplete) {
  Answer answer = co_await Exchange(std::move(call), kPaid);
  // Called before the early returns, so that the caller hears of a failure too.
  if (onComplete) onComplete(answer.Succeeded());
  if (!answer || type == RequestType::CHOOSE_CARD) co_return;
  // An error that comes together with newYear goes on and still refreshes the screen.
  if (answer.ContainsKey("error") && !answer.ContainsKey("newYear")) co_return;  // the snowflakes are still there

  // Has to run before the choice below, because it stores the data whose reward the second branch
  // reads.
  PanelOf<UINewYearShop>()->Set({answer.GetObject("newYear"), "newYearPacks", "rewardSnowflakes", "snowflake"});
  // At most one reward window opens per answer, and a purchase's own reward goes before
  // data.reward.
  if (type == RequestType::SNOWFLAKE_CHANGE && answer.ContainsKey("reward"))
    UIReward_v03::Show({.json = answer.GetObject("reward"),
                        .source = RewardSource::ShopResources,
                        .chest = kNewYearChest,
                        .title = Loc::Get("Ключи куплены"),
                        .then = [] { StateMachine::SetState(GameState::NewYearShop); }});
  else if (UINewYearShop::data.reward)
    UIReward_v03::Show(
        {.json = UINewYearShop::data.reward, .source = RewardSource::NewYear, .chest = kNewYearChest, .then = [] {
           StateMachine::SetState(GameState::NewYearShop);
         }});
  else StateMachine::SetState(GameState::NewYearShop);
}
