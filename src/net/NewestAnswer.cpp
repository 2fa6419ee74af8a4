#include "net/NewestAnswer.h"

#include "engine/scene/Clock.h"
#include "net/ReadPart.h"

std::optional<std::int64_t> ServerTimeOf(const JSONObject& answer) {
  bool isUpgradeOffer = answer.ContainsKey("cardInfo");
  return isUpgradeOffer ? std::nullopt : std::optional(answer.GetLong("time"));
}

bool NewestAnswer::Outdates(const JSONObject& answer, double asked, const JSONObject& told) {
  Telling now{.asked = asked, .came = Clock::Real()};
  ReadPart("time", [&] { now.time = ServerTimeOf(answer).value_or(0), now.id = told.GetLong("id"); });
  bool hasTimes = now.id == newest.id && now.time != 0 && newest.time != 0 && now.time != newest.time;
  // Only among those that were on their way together: a wrong time mustn't shut out what is asked later.
  bool isOlder = hasTimes ? now.time < newest.time && asked < newest.came : asked < newest.asked;
  if (!isOlder) newest = now;
  return isOlder;
}
