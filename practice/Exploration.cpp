// The map of bosses.

#include "practice/Operations.h"

namespace {

// A boss is finished from three stars on: two stars give "finish" false, three give true. The
// chapters are passed on as the data holds them.
void Bosses(Call& call) {
  JSONObject map(call.Data("bosses"));
  JSONArray bosses;
  for (const JSONValue& value : map.GetArray("bosses")) {
    JSONObject boss(value);
    int stars = call.player.stars[boss.GetInt("bossId")];
    bosses.Add(boss.Add("stars", stars).Add("finish", stars >= 3));
  }
  call.answer.Add("bosses", bosses).Add("chapters", map.Get("chapters"));
}

}  // namespace

std::vector<Operation> ExplorationOperations() {
  return {
      {"/api/pvp/bosses", Bosses},
  };
}
