// Presents for coming back: gold every day, a chest and a card after so many days with a visit.

#include "practice/Area.h"
#include "practice/Calendar.h"
#include "practice/Catalog.h"
#include "practice/pve/Quests.h"
#include "practice/reward/Grant.h"

namespace practice {
namespace {

/// In a situation: "visits".
struct Visits {
  std::optional<std::int64_t> lastDay, goldDay;
  int forChest = 0, forCard = 0;
  KEPT(lastDay, goldDay, forChest, forCard)
};

void CountVisit(Call& call) {
  Visits& visits = call.player.State<Visits>();
  if (std::exchange(visits.lastDay, Today(call.game)) == Today(call.game)) return;
  ++visits.forChest;
  ++visits.forCard;
}

/// An answer without a present says that this one isn't due.
void TakePresent(Call& call) {
  Visits& visits = call.player.State<Visits>();
  JSONObject rules = call.Data("presents");
  if (call.question.Has("booster_id")) {
    if (visits.forChest < rules.GetInt("visitsForChest")) return;
    visits.forChest = 0;
    call.answer.Add("dailyPrize", OpenPlainChest(call.player, rules.GetObject("chest")));
  } else if (call.question.Has("card_id")) {
    if (visits.forCard < rules.GetInt("visitsForCard")) return;
    visits.forCard = 0;
    std::vector<int> cards = call.game.Cards().Collectible();
    call.answer.Add("dailyPrize",
                    Grant(call.player, {.cards = {cards[call.game.Roll(static_cast<int>(cards.size()))]}}));
  } else if (std::exchange(visits.goldDay, Today(call.game)) != Today(call.game)) {
    call.answer.Add("dailyPrize", Grant(call.player, {.gold = rules.GetInt("gold"), .isPresent = true}));
  }
}

void SetUpVisits(Player& player, const JSONObject& keys) {
  if (keys.ContainsKey("visits")) FromJson(keys.Get("visits"), player.State<Visits>());
}

const Area presents{{{"/api/main/get_prize", TakePresent}}, {.setUpPlayer = SetUpVisits, .toMainState = CountVisit}};

}  // namespace
}  // namespace practice
