#pragma once

#include <ctime>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "platform/Billing.h"

/// Watches every purchase from the tap to the server's yes, tells the server's log of each stage, and hands in again
/// what got stuck on the way. It remembers nothing across runs: the store's inventory does.
class PurchaseMonitor : public Component {
public:
  /// A purchase of which the store says nothing for so long is given up.
  static constexpr double kSilenceSeconds = 300;

  static void PurchaseStart(const std::string& id);
  static void PurchaseRestore(const StorePurchase& data);
  static void PurchaseCompleteEvent(const StorePurchase& data);
  static void PurchaseProcessStart(const StorePurchase& data);
  static void PurchaseConsumeSucceededEvent(const StorePurchase& data);
  static void PurchaseConsumeFailedEvent(const std::string& error);
  static void PurchaseFinish(const std::string& id);
  static void PurchaseSendError(const std::string& id, const std::string& message, bool critical);
  /// The store doesn't say which purchase failed: it is taken to be the newest.
  static void PurchaseFailedEvent(const std::string& error, int response);
  static void queryInventorySucceededEvent(const std::vector<StorePurchase>& purchases);
  static void queryInventoryFailedEvent(const std::string& error);

  void OnCreated() override;
  void OnFrame() override;

private:
  /// Those who read the log know these numbers.
  enum PurchaseStageFlags {
    Empty = 0,
    Start = 1,
    Restore = 2,
    CompleteEvent = 4,
    FailedEvent = 8,
    ConsumeSuccededEvent = 16,
    ConsumeFailedEvent = 32,
    ProcessStart = 64,
    SendError = 256,
    Finish = 512,
  };

  struct PurchaseData {
    std::string id;
    std::time_t TimeStart = std::time(nullptr);
    std::optional<StorePurchase> purchase_data;
    bool restore = false;
    int tags = Empty;
    double last_update = 0;
    unsigned retry_count = 0;

    void UpdateTime();
    void SetTag(PurchaseStageFlags flag) { tags |= flag; }
    bool NeedRestore() const;
    bool IsBroken() const;
    /// Without the signature, with which a reader of the log could hand the receipt in.
    std::string ToString() const;
  };

  static PurchaseData* Find(const std::string& id);
  static void Remove(std::string id);
  static void Advance(const StorePurchase& data, PurchaseStageFlags stage, const std::string& message);
  static void SendLogMessage(const std::string& message);

  static inline Ref<PurchaseMonitor> instance;
  std::vector<PurchaseData> purchase_list;        // one for each product, the oldest first
  std::vector<std::string> purchases_to_restore;  // products that the store calls "already owned"
};

/// Asks the server which products there are, so that the store's inventory brings back an unfinished purchase.
class RestorePaymentRequest : public Component {
public:
  /// Only while exactly one purchase is pending.
  Routine RestorePayments();
};
