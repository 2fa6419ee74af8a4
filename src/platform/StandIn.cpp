/*
 * Plays the part of the phone's services. Answer takes the outcome from the settings, or from the
 * caller if there is none, and has AnswerLater call back after a short wait. Record keeps the list
 * that Asked shows, and AccountAt builds account names from a secret kept in a file.
 */
#include "platform/StandIn.h"

#include <utility>

#include "base/Random.h"
#include "engine/scene/Routine.h"
#include "engine/system/Console.h"
#include "engine/system/Files.h"
#include "engine/system/SettingsStore.h"
#include "text/StringTools.h"

namespace {

constexpr double kAnswersAfter = 0.1;

std::vector<std::string> asked;

std::string KeyOf(std::string_view service) { return "desktop_" + std::string(service); }

// The callback is taken by value, so the coroutine's frame keeps it alive after Answer has
// returned.
Routine AnswerLater(std::function<void(bool)> answer, bool success) {
  co_await RealSeconds{kAnswersAfter};
  answer(success);
}

}  // namespace

StandIn::Outcome StandIn::OutcomeOf(std::string_view service, Outcome otherwise) {
  std::string setting = SettingsStore::GetString(KeyOf(service));
  if (setting == "success") return Outcome::Success;
  if (setting == "failure") return Outcome::Failure;
  if (setting == "never") return Outcome::Never;
  // An unset setting or an unknown word ends here, with the caller's default.
  return otherwise;
}

void StandIn::SetOutcome(std::string_view service, Outcome outcome) {
  // Indexed by the enum's value, so the order must stay that of Outcome.
  static constexpr const char* kNames[] = {"success", "failure", "never"};
  SettingsStore::SetString(KeyOf(service), kNames[static_cast<int>(outcome)]);
}

void StandIn::Answer(std::string_view service, Outcome otherwise, std::function<void(bool success)> answer) {
  Outcome outcome = OutcomeOf(service, otherwise);
  if (outcome != Outcome::Never && answer) AnswerLater(std::move(answer), outcome == Outcome::Success);
}

std::string StandIn::AccountAt(std::string_view service) {
  std::string file = Files::DataFolder() + "/accounts";
  std::string secret = Files::Read(file).value_or("");
  if (secret.empty()) {
    // Whoever played when all desktops had the same accounts has one by their token now; the practice server knows it.
    std::string token = SettingsStore::GetString("token");
    secret = token.empty() ? Random::Guid() : StringTools::CalculateMD5Hash(token);
    // Written only when the file gave nothing; later calls read the same secret back, which keeps
    // the account names stable.
    Files::Write(file, secret);
  }
  return "desktop-" + std::string(service) + "-" + secret;
}

const std::vector<std::string>& StandIn::Asked() { return asked; }

void StandIn::Record(std::string line) {
  Console::Log("asked the phone: " + line);
  asked.push_back(std::move(line));
}
