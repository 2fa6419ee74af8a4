#pragma once

#include <functional>
#include <map>
#include <string>

#include "base/Event.h"

/// Tells where a player came from, and what was reached since.
namespace Attribution {

struct Events {
  Event<std::string> conversionData;  // JSON text
  Event<std::string> conversionFailed;
  Event<std::string> appOpened, appOpenFailed;    // by a link of a campaign
  Event<bool> receiptValidated, purchaseCounted;  // and whether it went well
};
extern Events events;

void Start(const std::string& key, const std::string& applicationId, bool debug);
void SetCustomerId(const std::string& id);
void ReportLaunch();
void ReportEvent(const std::string& name, const std::map<std::string, std::string>& values);
/// Has a purchase checked and counted.
void ValidateReceipt(const std::string& publicKey, const std::string& receipt, const std::string& signature,
                     const std::string& price, const std::string& currency,
                     const std::map<std::string, std::string>& values);
std::string DeviceId();

/// Empty for a player who doesn't want to be followed; `error` only when the device had one.
void AskAdvertisingId(std::function<void(const std::string& id, const std::string& error)> answer);
/// What the store knows about the way to the game.
std::string InstallReferrer();

}  // namespace Attribution
