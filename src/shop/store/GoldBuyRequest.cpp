#include "shop/store/GoldBuyRequest.h"

#include <algorithm>

#include "app/hud/CommonPanelHeader.h"
#include "base/Format.h"
#include "data/Conf.h"
#include "data/Player.h"
#include "net/ActionManager.h"
#include "net/JSONWWW.h"
#include "net/LoginState.h"
#include "net/QueueWWW.h"
#include "net/Raised.h"
#include "net/session/MainStateEvents.h"
#include "net/session/Reports.h"
#include "screens/menu/hub/UIMainMenuSafe.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "shop/ShopMainRequest.h"
#include "shop/starter/StarterPackRequests.h"
#include "shop/starter/UIStarterPack.h"
#include "shop/store/IAPModule_v02.h"
#include "shop/store/PurchaseDataCollector.h"
#include "shop/store/PurchaseMonitor.h"
#include "staff/admin/UIMainMenuSettingsAdmin.h"
#include "text/Loc.h"

namespace {

constexpr int kNeverCredited = 400;

/// More than the header can tell: cards, chests, choices, Heroism ...
bool HoldsGoods(const JSONObject& reward) {
  return std::ranges::any_of(reward.GetKeys(), [&](const std::string& key) {
    return reward.GetArray(key).Length() > 0 || reward.GetObject(key).Length() > 0;
  });
}

/// A saved character may yet take the new one's place, also when a maintenance has broken off the login.
bool MayAnotherTakeOver() {
  return LoginState::loading_in_process || (LoginState::isNewToken && StateMachine::State() == GameState::Login);
}

}  // namespace

void GoldBuyRequest::RewardShow(const JSONObject& answer, Chest packChest) {
  using enum ShopMainRequest::RequestOptions;
  const JSONObject reward = answer.GetObject("reward");
  const bool hasGoods = HoldsGoods(reward);  // then it is shown wherever the player has gone
  // The store takes its time, and one looks at cards, chests and sales meanwhile.
  const GameState state = StateHistory::GetLastStateExcept(
      {GameState::CardInfo, GameState::ShopGachaChest, GameState::ShopGachaChestInfo, GameState::ShopChestDetailed,
       GameState::ShopGemsDetailed, GameState::ShopCardUpgrade, GameState::Sale});
  const bool isShopping = state == GameState::Shop || state == GameState::MainMenu || state == GameState::Safe ||
                          state == GameState::PromoDailyBanner || state == GameState::StarterPack;
  const bool isStarterPack =
      state == GameState::StarterPack || reward.ContainsKey("boosters");  // no other holds chests
  if (!reward || (!hasGoods && !isShopping)) {
    if (auto header = CommonPanelHeader::Instance()) header->UpdateResources();
  } else if (answer.GetBoolean("saleReward")) {
    ShopMainRequest::SetReward(answer, IsSaleReward);
  } else if (answer.GetBoolean("specialSaleReward")) {
    ShopMainRequest::SetReward(answer, IsSpecialSaleReward);
  } else if (isStarterPack && hasGoods) {
    NewbieRequest::SetReward(answer, packChest);
  } else {
    ShopMainRequest::SetReward(answer, state == GameState::Safe ? SafeBuy : None);
  }
}

void GoldBuyRequest::SendBuy(std::string json, std::string signature, std::string product_id,
                             std::string transaction_id, std::optional<std::string> payload, bool restore) {
  HttpForm form{{"bill", json}, {"sig", signature}, {"productId", product_id}};
  if (payload) form.AddField("payload", *payload);
  if (const auto* product = PurchaseDataCollector::GetData(product_id);
      product && product->price > 0 && !product->currency_code.empty()) {
    form.AddField("currency", product->currency_code);
    form.AddField("price", Format("{0}", product->price));
  }
  ProcessRequestGoogle(Conf::Address("/api/pay/google"), form, product_id, json, signature, transaction_id, restore);
}

Routine GoldBuyRequest::ProcessRequestGoogle(std::string url, HttpForm form, std::string product_id,
                                             std::string receipt, std::string signature, std::string transaction_id,
                                             bool restore) {
  auto fail = [&](const std::string& reason, bool isCritical, const std::string& dialog, const std::string& report) {
    PurchaseMonitor::PurchaseSendError(product_id, reason, isCritical);
    if (!restore) ActionManager::ShowError(dialog);
    ExceptionManager::SendExeptionRequest(report, "", form);
  };

  // A moderator who acts as somebody else paid for the own account.
  while (MayAnotherTakeOver() || (restore && Player::TempUser())) co_await NextFrame();
  const std::string token = Player::token;
  const Chest packChest = UIStarterPack::OfferedChest();  // the offer ends before the answer is here
  Raised awaited{isAwaited};
  BackgroundAnswer answer = co_await WriteInBackground("purchase_" + product_id, url, form);
  JSONObject verdict = answer.json.GetObject("payResult"), error = verdict.GetObject("error");
  if (IAPModule_v02::IsConsumed(receipt)) {
    // It was handed in twice. The later answer may hold the reward, but must not consume what has been bought since.
  } else if (!answer.error.empty()) {
    fail(answer.error, false, Loc::Get("goldbuy_error_connection"),
         "GoldBuyRequest(Google) error: не удалось отправить данные о платеже на сервер");
  } else if (error.GetInt("code") == kNeverCredited) {
    fail("Ошибка 400", true, Loc::Get("goldbuy_error_critical"), "GoldBuyRequest(Google): сервер вернул код 400");
    Billing::Consume(product_id);
  } else if (error.ContainsKey("message")) {
    std::string message = error.GetString("message");
    fail(message, false, message, "GoldBuyRequest(Google): сервер вернул ошибку - " + message);
  } else if (!error && verdict.GetBoolean("success")) {
    if (!UIMainMenuSettingsAdmin::NotConsumePurchases()) Billing::Consume(product_id);
    IAPModule_v02::CountPending(-1);
    PurchaseDataCollector::TrackData(product_id, transaction_id, receipt, signature, verdict.GetBoolean("isFirstBuy"));
    PurchaseMonitor::PurchaseFinish(product_id);
  }
  if (!verdict.GetBoolean("success") || token != Player::token) co_return;
  // This answer passes no central check, which would take the player's new gold from it.
  JSONWWW::TakePlayer(answer.json, answer.asked);
  // The emptied safe must not stay on offer on the menu, which is slow to hear of it.
  MainStateEvents::purchases.Note();
  const auto* product = PurchaseDataCollector::GetData(product_id);
  if (auto safe = UIMainMenuSafe::inst; safe && product && product->tag == safe->panel_data.tag)
    safe->Set(JSONObject::None());
  RewardShow(answer.json, packChest);
}
