#include "platform/StandIn.h"

#include <utility>

#include "engine/scene/Routine.h"
#include "engine/system/Console.h"
#include "engine/system/SettingsStore.h"

namespace {

constexpr double kAnswersAfter = 0.1;

std::vector<std::string> asked;

std::string KeyOf(std::string_view service) { return "desktop_" + std::string(service); }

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
  return otherwise;
}

void StandIn::SetOutcome(std::string_view service, Outcome outcome) {
  static constexpr const char* kNames[] = {"success", "failure", "never"};
  SettingsStore::SetString(KeyOf(service), kNames[static_cast<int>(outcome)]);
}

void StandIn::Answer(std::string_view service, Outcome otherwise, std::function<void(bool success)> answer) {
  Outcome outcome = OutcomeOf(service, otherwise);
  if (outcome != Outcome::Never && answer) AnswerLater(std::move(answer), outcome == Outcome::Success);
}

const std::vector<std::string>& StandIn::Asked() { return asked; }

void StandIn::Record(std::string line) {
  Console::Log("asked the phone: " + line);
  asked.push_back(std::move(line));
}
