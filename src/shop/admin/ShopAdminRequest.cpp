/*
 * Sends the testers' commands to the server's /api/admin addresses. Each public method builds one
 * call, and nearly all that differs between them is the address, the fields and what happens
 * afterwards. The calls meet in ProcessRequest, a coroutine that waits for the answer and picks by
 * its content: play a reward, show gacha rewards, or load the shop again. Callers get no result
 * back; they can only pass an action to run at the end.
 */
#include "shop/admin/ShopAdminRequest.h"

#include "app/hud/CommonPanelHeader.h"
#include "net/Queue.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/EventList.h"
#include "shell/Log.h"

namespace {

// Adds one field per value under the same name, so {3, 5} for "typeId" calls AddField twice. An
// empty list adds nothing and returns the form as it was passed in.
HttpForm Repeated(const char* name, const std::vector<int>& values, HttpForm form = {}) {
  for (int value : values) form.AddField(name, value);
  return form;
}

// The log lines have three places, so a shorter list leaves the rest blank: {4, 7} is written as
// id1=4 id2=7 id3= with nothing after it. Values past the third are sent but not logged.
void LogSlots(const char* line, const std::vector<int>& ids) {
  auto at = [&](std::size_t slot) { return slot < ids.size() ? std::to_string(ids[slot]) : ""; };
  Log::Write(line, at(0), at(1), at(2));
}

}  // namespace

void ShopAdminRequest::SendBuyGold(std::string product_id) {
  ProcessRequest(Get("/api/admin/shopGold", {{"productId", product_id}}));
  // Raised without awaiting the request, so listeners must not take it as the server's answer.
  EventList::PurchaseComplete.Raise(product_id);
}

void ShopAdminRequest::SendBuySale(std::string product_id, std::string payload, Action onComplete) {
  SendBuy(product_id, payload, Shown::IsSaleReward, std::move(onComplete));
}

void ShopAdminRequest::SendBuySpecialSale(std::string product_id, std::string payload, Action onComplete) {
  SendBuy(product_id, payload, Shown::IsSpecialSaleReward, std::move(onComplete));
}

void ShopAdminRequest::SendBuySafe(std::string product_id, std::string payload, Action onComplete) {
  SendBuy(product_id, payload, Shown::SafeBuy, std::move(onComplete));
}

void ShopAdminRequest::SendJackpot(std::string type, Action afterAction) {
  ProcessRequest(Get("/api/admin/buyGacha", {{"type", type}}), std::move(afterAction));
}

void ShopAdminRequest::SendChangeSale(std::vector<int> typeIds) {
  LogSlots("SendChangeSale id1={0} id2={1} id3={2}", typeIds);
  ProcessRequest(Post("/api/admin/changeSale", Repeated("typeId", typeIds)));
}

void ShopAdminRequest::SendChangeSaleId(std::vector<int> saleIds, Action afterAction) {
  LogSlots("SendChangeSalesaleId id1={0} id2={1} id3={2}", saleIds);
  ProcessRequest(Get("/api/admin/changeSaleNominal", Repeated("nominal", saleIds)), std::move(afterAction));
}

void ShopAdminRequest::SendChangeSpecialSale(int typeId, std::vector<int> data) {
  Log::Write("SendChange{0} id={1}", "changeSpecialSale", typeId);
  // The form starts with typeId, and Repeated then adds one "data" field for each number.
  ProcessRequest(Post("/api/admin/changeSpecialSale", Repeated("data", data, {{"typeId", typeId}})));
}

void ShopAdminRequest::SendChangeSpecialSaleId(int saleId) {
  Log::Write("SendChange{0}SaleId id={1}", "changeSpecialSaleNominal", saleId);
  ProcessRequest(Get("/api/admin/changeSpecialSaleNominal", {{"nominal", saleId}}));
}

void ShopAdminRequest::SendChangeSmallBundle(int typeId) {
  Log::Write("SendChange{0} id={1}", "changeBundle", typeId);
  ProcessRequest(Post("/api/admin/changeBundle", {{"typeId", typeId}}));
}

void ShopAdminRequest::SendChangeBigBundle(int typeId) {
  Log::Write("SendChange{0} id={1}", "changeBigBundle", typeId);
  ProcessRequest(Post("/api/admin/changeBigBundle", {{"typeId", typeId}}));
}

void ShopAdminRequest::SendResetNewbieSale() {
  Log::Write("SendResetNewbieSale");
  ProcessRequest(Get("/api/admin/resetNewbieSale"));
}

void ShopAdminRequest::SendNewMultiply(int multiply, Action afterAction) {
  Log::Write("SetNewSalesMultiply: {0}", multiply);
  ProcessRequest(Get("/api/admin/setNewSalesMultiply", {{"multiply", multiply}}), std::move(afterAction));
}

void ShopAdminRequest::SendUpdateNominal() { ProcessRequest(Get("/api/admin/updateNominal")); }

void ShopAdminRequest::SendBuy(const std::string& product_id, const std::string& payload, Shown shown,
                               Action onComplete) {
  ProcessRequest(Post("/api/admin/buySale", {{"payload", payload}}, {{"productId", product_id}}), std::move(onComplete),
                 shown);
}

// The parameters are taken by value because they must outlive the caller's statement: the
// coroutine still needs afterAction and shown once the answer has come.
Routine ShopAdminRequest::ProcessRequest(ApiCall call, Action afterAction, Shown shown) {
  // Has to come before the call is moved into Exchange.
  Log::Write(call.address);
  Answer answer = co_await Exchange(std::move(call), kWrite);
  // Tested first, so an answer that holds both keys is played as a reward only. `shown` matters in
  // this branch alone.
  if (answer.ContainsKey("reward")) {
    ShopMainRequest::SetReward(answer, shown);
  } else if (answer.ContainsKey("gachaRewards")) {
    UIReward_v03::Show(answer, RewardSource::Gacha, Chest(Chest::GACHA, 1));
  } else if (answer) {
    Queue("test_sale_change", [] { RequestOf<ShopMainRequest>()->Send(); });
    if (auto header = CommonPanelHeader::Instance()) header->UpdateResources();
  }
  // Runs after whichever branch was taken, and also when the answer tests false, so it doesn't
  // tell the caller that the command succeeded.
  if (afterAction) afterAction();
}
