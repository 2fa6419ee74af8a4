#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

/// A desktop has no store, no phone account and no notice board. Small stand-ins take their place: they answer as a
/// setting says and remember what they were asked. Their answers come in a later frame, as a phone's do.
namespace StandIn {

enum class Outcome { Success, Failure, Never };

/// The setting "desktop_" + service: "success", "failure" or "never".
Outcome OutcomeOf(std::string_view service, Outcome otherwise);
void SetOutcome(std::string_view service, Outcome outcome);

/// Answers after a moment; a service set to "never" doesn't.
void Answer(std::string_view service, Outcome otherwise, std::function<void(bool success)> answer);

/// This player's account at an outside service: nobody else on any desktop has it, or can guess it.
std::string AccountAt(std::string_view service);

/// What was asked of all services, the oldest first: "billing purchase gold_1". Never holds a token.
const std::vector<std::string>& Asked();
void Record(std::string line);

}  // namespace StandIn
