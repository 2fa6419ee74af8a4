// What the main menu shows of the parts of the game that have no area yet: their times from the calendar.
// A key that an area writes goes before these, and should then be deleted here.

#include "practice/Area.h"
#include "practice/Calendar.h"

namespace practice {
namespace {

constexpr int kFirstLevelOfHalls = 5;

void AddMissing(JSONObject& to, const JSONObject& keys) {
  for (const JSONMember& member : keys)
    if (!to.ContainsKey(member.key)) to.Add(member);
}

void TellHalls(Call& call) {
  if (call.player.level < kFirstLevelOfHalls) return;
  Occasion towers = OccasionOf(call.game, "towers");
  JSONObject halls;
  halls.Add("tower", JSONObject().Add("available", towers.isOn).Add("endDate", towers.end).Add("towers", JSONArray()));
  AddMissing(call.answer, halls);
}

const Area previews{{}, {.toMainState = TellHalls}};

}  // namespace
}  // namespace practice
