// The map of bosses.

#include "practice/pve/Bosses.h"

#include "practice/Area.h"

namespace practice {
namespace {

void Bosses(Call& call) {
  JSONObject map = call.Data("bosses");
  JSONArray bosses;
  for (const JSONValue& value : map.GetArray("bosses")) {
    JSONObject boss(value);
    JSONArray cards;
    int position = 0;
    for (const JSONValue& card : boss.GetArray("squad"))
      cards.Add(JSONObject().Add("cardId", card).Add("level", boss.Get("level")).Add("position", ++position));
    int stars = call.player.State<BossProgress>().StarsOf(boss.GetInt("bossId"));
    bosses.Add(boss.Add("cards", cards).Add("stars", stars).Add("finish", stars >= 3));
  }
  call.answer.Add("bosses", bosses).Add("chapters", map.Get("chapters"));
}

void SetUp(Player& player, const JSONObject& keys) {
  if (keys.ContainsKey("bosses")) FromJson(keys.Get("bosses"), player.State<BossProgress>());
}

const Area bosses{{{"/api/pvp/bosses", Bosses}}, {.setUpPlayer = SetUp}};

}  // namespace
}  // namespace practice
