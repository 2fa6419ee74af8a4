#include "net/NewestAnswer.h"

#include "engine/scene/Clock.h"
#include "net/ReadPart.h"

bool NewestAnswer::Outdates(const JSONObject& answer, double asked, const JSONObject& told) {
  Telling now{.asked = asked, .came = Clock::Real()};
  ReadPart("time", [&] { now.time = answer.GetLong("time"), now.id = told.GetLong("id"); });
  // Only among those that were on their way together: a wrong time mustn't shut out what is asked later.
  bool isOlder = now.id != newest.id || now.time == newest.time ? asked < newest.asked
                                                                : now.time < newest.time && asked < newest.came;
  if (!isOlder) newest = now;
  return isOlder;
}
