/*
 * Keeps what was granted in a player's absence until they look at the shop. ShowLater stores the
 * told rewards merged into one, and the names of sources whose choices are open; TellLatePrizes
 * empties that store once but reads the choices afresh each time. ChooseLatePrize settles a choice
 * through the same sources, and a source drops out when the prizes are told after its choices have
 * closed.
 */
#include "practice/shop/LatePrizes.h"

#include "base/SafeMath.h"
#include "practice/reward/Grant.h"

namespace practice {
namespace {

struct LatePrizes {
  JSONObject untold;
  std::set<std::string> sources;  // whose choices may be open
  KEPT(untold, sources)
};

/// Amounts add up and lists join. Of what a reward can hold but once, the first stays.
JSONObject Together(JSONObject reward, const JSONObject& other) {
  // Silver 50 and silver 30 make 80; a number that meets a list is left as it was.
  for (const auto& [key, value] : other) {
    const JSONValue own = reward.Get(key);
    if (own.IsNull()) {
      reward.Add(key, value);
    } else if (own.IsNumber() && value.IsNumber()) {
      reward.Add(key, SafeAdd(own.AsInt(), value.AsInt()));
    } else if (own.IsList() && value.IsList()) {
      JSONArray joined = reward.GetArray(key);
      for (const JSONValue& element : other.GetArray(key)) joined.Add(element);
      reward.Add(key, joined);
    }
  }
  return reward;
}

}  // namespace

bool IsLate(const Player& player, const std::string& source) {
  return player.State<LatePrizes>().sources.contains(source);
}

JSONObject OpenLateChoices(const Player& player) {
  JSONObject open;
  for (const std::string& source : player.State<LatePrizes>().sources)
    open = Together(open, OpenChoices(player, source));
  return open;
}

void ShowLater(Player& player, const std::string& source, const JSONObject& granted) {
  LatePrizes& late = player.State<LatePrizes>();
  if (OpenChoices(player, source)) late.sources.insert(source);
  late.untold = Together(late.untold, granted);
  // What lies in the chests is merged in beside the rest. The keys below are removed only
  // afterwards, so that they go even if a chest brought them.
  for (const JSONObject& chest : ReadList<JSONObject>(granted.GetArray("boosters")))
    late.untold = Together(late.untold, chest);
  // The choices are told as they stand when the player looks.
  for (const char* key : {"boosters", "chooseDropCards", "dropParticles", "chooseGems", "cardsUp"})
    late.untold.Remove(key);
}

bool HasLatePrizes(const Player& player) {
  return player.State<LatePrizes>().untold.Length() > 0 || OpenLateChoices(player).Length() > 0;
}

JSONObject TellLatePrizes(Player& player) {
  LatePrizes& late = player.State<LatePrizes>();
  std::erase_if(late.sources, [&](const std::string& source) { return !OpenChoices(player, source); });
  JSONObject reward = Together(std::exchange(late.untold, {}), OpenLateChoices(player));
  return reward.Add("saleType", 0);  // no offer's: the client has a title for it
}

void ChooseLatePrize(Player& player, int pick) {
  // The first source that takes the pick ends it; if none does, nothing changes here.
  for (const std::string& source : std::as_const(player).State<LatePrizes>().sources)
    if (Choose(player, source, pick)) return;
}

}  // namespace practice
