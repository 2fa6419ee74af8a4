/*
 * Keeps one record for each product being bought and acts on those that stand still. PurchaseStart
 * or PurchaseRestore opens a record, Advance stores the store's data and restarts its clock, and
 * consumption, finish, failure or a critical error closes it. OnFrame hands a stuck purchase in
 * again, or drops a record on which the store has given no data. The static functions work through
 * `instance` and do nothing without it. RestorePaymentRequest, at the end, makes the store report
 * its inventory again, which leads back to PurchaseRestore.
 */
#include "shop/store/PurchaseMonitor.h"

#include <algorithm>

#include "data/Conf.h"
#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "engine/system/SettingsStore.h"
#include "net/Queue.h"
#include "net/QueueWWW.h"
#include "net/session/Reports.h"
#include "platform/Device.h"
#include "shell/Log.h"
#include "shop/store/IAPModule_v02.h"

namespace {

constexpr double kRetryStep = 60;

}  // namespace

void PurchaseMonitor::PurchaseData::UpdateTime() { last_update = Clock::Real(); }

bool PurchaseMonitor::PurchaseData::NeedRestore() const {
  // The wait grows by a minute with each retry: 120 seconds before the first, 180 before the
  // second, 240 before the third. It counts from the last update, not from the start of the
  // purchase.
  return purchase_data && Clock::Real() - last_update > (retry_count + 2) * kRetryStep;
}

bool PurchaseMonitor::PurchaseData::IsBroken() const {
  // Applies only without purchase data, NeedRestore only with it, so a record can't meet both.
  return !purchase_data && Clock::Real() - last_update > kSilenceSeconds;
}

std::string PurchaseMonitor::PurchaseData::ToString() const {
  char start[32];
  // The start is written in UTC, whatever the device's time zone.
  std::strftime(start, sizeof start, "%F %T", std::gmtime(&TimeStart));
  std::string data = !purchase_data
                         ? "null"
                         : Format("productId: {0}, orderId: {1}, developerPayload: {2}, originalJson: {3}", id,
                                  purchase_data->orderId, purchase_data->payload, purchase_data->receipt);
  return Format("id={0}, time_start={1}, restore_flag={2}, tags={3}, retry_count={4}, data=[{5}]", id,
                std::string(start), TrueOrFalse(restore), tags, retry_count, data);
}

void PurchaseMonitor::OnCreated() {
  // On other platforms `instance` stays null, so no records are made and nothing is logged.
  if (Device::IsAndroid()) instance = this;
}

void PurchaseMonitor::OnFrame() {
  // Goes through a copy, because handing in and removing can change the list during the loop.
  for (const PurchaseData& record : std::vector(purchase_list)) {
    if (record.NeedRestore()) {
      SendLogMessage("PurchaseMonitor try restore transaction. PurchaseData = " + record.ToString());
      IAPModule_v02::ProcessGooglePurchase(*record.purchase_data, true);
      // Looked up again, since the loop holds a copy and the record may be gone by now.
      // ProcessGooglePurchase has restarted its clock through PurchaseProcessStart, so the next
      // frame doesn't hand it in again.
      if (PurchaseData* kept = Find(record.id)) ++kept->retry_count;
    } else if (record.IsBroken()) {
      SendLogMessage("ERROR: no data about purchase. PurchaseData = " + record.ToString());
      Remove(record.id);
    }
  }
}

void PurchaseMonitor::PurchaseStart(const std::string& id) {
  // A second tap on a product already watched keeps the first record with its retries.
  if (!instance || Find(id)) return;
  PurchaseData& record = instance->purchase_list.emplace_back(PurchaseData{.id = id, .tags = Start});
  // last_update begins at 0; left so, the record could count as silent for too long right away.
  record.UpdateTime();
  SendLogMessage("HealthMotitor PurchaseStart. Data = " + record.ToString());
}

void PurchaseMonitor::PurchaseRestore(const StorePurchase& data) {
  // The inventory also lists purchases that this run is already watching; those keep their record
  // and its stage.
  if (!instance || Find(data.productId)) return;
  instance->purchase_list.push_back({.id = data.productId, .restore = true});
  Advance(data, Restore, "HealthMotitor PurchaseRestore. Data = ");
}

void PurchaseMonitor::PurchaseCompleteEvent(const StorePurchase& data) {
  Advance(data, CompleteEvent, "HealthMonitor PurchaseCompleteEvent. Data = ");
}

void PurchaseMonitor::PurchaseProcessStart(const StorePurchase& data) {
  Advance(data, ProcessStart, "HealthMonitor PurchaseProcessStart. Data = ");
}

void PurchaseMonitor::PurchaseConsumeSucceededEvent(const StorePurchase& data) {
  PurchaseData* record = Find(data.productId);
  if (!record) return;
  record->SetTag(ConsumeSuccededEvent);
  // Logged before the removal, after which `record` no longer points to this purchase.
  SendLogMessage("HealthMonitor ComsumeSuccess data = " + record->ToString());
  Remove(record->id);
}

void PurchaseMonitor::PurchaseConsumeFailedEvent(const std::string& error) {
  // The error names no product, so no record changes; one still in the list with its data comes up
  // for a retry in OnFrame.
  SendLogMessage("HealthMonitor PurchaseConsumeFailedEvent: " + error);
}

void PurchaseMonitor::PurchaseFinish(const std::string& id) {
  PurchaseData* record = Find(id);
  if (!record) return;
  record->SetTag(Finish);
  SendLogMessage("HealthMonitor Finish data = " + record->ToString());
  Remove(id);
}

void PurchaseMonitor::PurchaseSendError(const std::string& id, const std::string& message, bool critical) {
  PurchaseData* record = Find(id);
  if (!record) return;
  record->SetTag(SendError);
  SendLogMessage(Format("PurchaseSendError: id={0}, message={1}, is_crirical={2}, data={3}", id, message,
                        TrueOrFalse(critical), record->ToString()));
  // After an error that isn't critical the record stays, and NeedRestore brings the purchase up
  // again later.
  if (critical) Remove(id);
}

void PurchaseMonitor::PurchaseFailedEvent(const std::string& error, int response) {
  if (!instance) return;
  if (instance->purchase_list.empty())
    return SendLogMessage(Format("PurchaseFailedEvent_NoData error: msg = {0}, code = {1}", error, response));
  // A copy, because the record is removed before the last message describes it.
  PurchaseData record = instance->purchase_list.back();
  if (response == Billing::kAlreadyOwned) {
    // Noted before the inventory is asked for, so that the answer finds the id in
    // queryInventorySucceededEvent.
    instance->purchases_to_restore.push_back(record.id);
    if (IAPModule_v02::product_sku_buffer) IAPModule_v02::RequestProductData(*IAPModule_v02::product_sku_buffer);
  }
  Remove(record.id);
  SendLogMessage(Format("PurchaseFailedEvent error: msg = {0}, code = {1}, transaction_data  = {2}", error, response,
                        record.ToString()));
}

void PurchaseMonitor::queryInventorySucceededEvent(const std::vector<StorePurchase>& purchases) {
  if (!instance) return;
  // The store calls these owned and doesn't list them: consuming is the only way to sell them again.
  for (const std::string& id : std::exchange(instance->purchases_to_restore, {}))
    if (purchases.empty() && !id.empty()) Billing::Consume(id);
}

void PurchaseMonitor::queryInventoryFailedEvent(const std::string& error) {
  SendLogMessage("HealthMonitor queryInventoryFailedEvent: " + error);
}

// The pointer leads into the vector and holds only until a record is added or removed.
PurchaseMonitor::PurchaseData* PurchaseMonitor::Find(const std::string& id) {
  if (!instance) return nullptr;
  auto found = std::ranges::find(instance->purchase_list, id, &PurchaseData::id);
  return found == instance->purchase_list.end() ? nullptr : &*found;
}

// Takes the id by value: callers pass the record's own id, which would change or vanish during the
// erasing if it were a reference.
void PurchaseMonitor::Remove(std::string id) {
  std::erase_if(instance->purchase_list, [&](const PurchaseData& record) { return record.id == id; });
}

// Ignores a product without a record. Stages add up in the tags: a bought product goes from 1 to 5
// on completion and to 69 when it is handed in, a restored one from 2 to 66.
void PurchaseMonitor::Advance(const StorePurchase& data, PurchaseStageFlags stage, const std::string& message) {
  PurchaseData* record = Find(data.productId);
  if (!record) return;
  record->purchase_data = data;
  record->UpdateTime();
  record->SetTag(stage);
  SendLogMessage(message + record->ToString());
}

void PurchaseMonitor::SendLogMessage(const std::string& message) {
  if (instance) RequestOf<LogRequest>()->Send(Player::id, Conf::Build(), message);
}

Routine RestorePaymentRequest::RestorePayments() {
  // The count is raised in OnBought and deleted when the store's inventory comes back empty.
  if (SettingsStore::GetInt(IAPModule_v02::PendingKey()) != 1) co_return;
  BackgroundAnswer answer =
      co_await AskInBackground("GP_payment_restore", Conf::Address("/api/gold?payment_type=google_play"));
  if (!answer.error.empty()) {
    Log::WriteToScreen(answer.error);
    ActionManager::ShowError(answer.error);
  }
  JSONObject response = answer.json.GetObject("response");
  if (response.ContainsKey("error") || !response.ContainsKey("payment_products")) co_return;
  std::vector<std::string> ids;
  for (const JSONValue& product : response.GetArray("payment_products"))
    ids.push_back(JSONObject(product).GetString("id"));
  // The server's ids serve as the question; the purchases that come with the answer are handed in
  // by OnInventory.
  IAPModule_v02::RequestProductData(std::move(ids));
}
