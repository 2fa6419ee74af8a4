/*
 * Answers for the attribution service on a desktop: calls are written down with StandIn::Record,
 * and results come back through StandIn::Answer. Start and ValidateReceipt report by raising the
 * shared events, so listeners must be attached before the answer arrives, while AskAdvertisingId
 * hands its result to a callback.
 */
#include "platform/Attribution.h"

#include "platform/Device.h"
#include "platform/StandIn.h"

Attribution::Events Attribution::events;

void Attribution::Start(const std::string&, const std::string& applicationId, bool) {
  StandIn::Record("attribution start " + applicationId);
  StandIn::Answer("attribution", StandIn::Outcome::Success, [](bool success) {
    if (success) events.conversionData.Raise(R"({"af_status":"Organic"})");
    else events.conversionFailed.Raise("not available");
  });
}

void Attribution::SetCustomerId(const std::string& id) { StandIn::Record("attribution customer " + id); }
void Attribution::ReportLaunch() { StandIn::Record("attribution launch"); }

void Attribution::ReportEvent(const std::string& name, const std::map<std::string, std::string>& values) {
  std::string line = "attribution event " + name;
  // The map is sorted by key, so the same values give the same line in whatever order they were
  // added: b=2 and a=1 end in " a=1 b=2".
  for (const auto& [key, value] : values) line += " " + key + "=" + value;
  StandIn::Record(line);
}

void Attribution::ValidateReceipt(const std::string&, const std::string&, const std::string&, const std::string& price,
                                  const std::string& currency, const std::map<std::string, std::string>&) {
  StandIn::Record("attribution receipt " + price + " " + currency);
  // The platform picks the event and success is only its value, so a refused receipt raises the
  // same event with false.
  StandIn::Answer("receipt", StandIn::Outcome::Success, [](bool success) {
    (Device::IsAndroid() ? events.purchaseCounted : events.receiptValidated).Raise(success);
  });
}

std::string Attribution::DeviceId() { return Device::UniqueId(); }

void Attribution::AskAdvertisingId(std::function<void(const std::string&, const std::string&)> answer) {
  StandIn::Record("advertising id");
  StandIn::Answer("advertising", StandIn::Outcome::Success, [answer = std::move(answer)](bool success) {
    // One of the two texts is always empty: the error on success, the id on failure.
    if (answer) answer(success ? "desktop-advertising" : "", success ? "" : "not available");
  });
}

std::string Attribution::InstallReferrer() { return ""; }
