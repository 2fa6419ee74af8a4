// The market day, once a week or when a situation calls it: chests hold more, they and trainings are cheaper, Heroism
// lasts longer.

#include "practice/shop/MarketDay.h"

#include "practice/Calendar.h"
#include "practice/shop/Shop.h"

namespace practice {
namespace {

struct MarketDay {
  std::int64_t endsAt = 0;
  KEPT(endsAt)
};

/// Of the one that is on for the player; 0 when there is none.
std::int64_t EndOfMarket(const Player& player) {
  Game& game = *player.game;
  const std::int64_t now = ShopTime(player);
  if (std::int64_t called = game.State<MarketDay>().endsAt; called > now) return called;
  for (int later : {0, -1})
    if (Occasion market = OccasionOf(game, "market", later); market.start <= now && now < market.end) return market.end;
  return 0;
}

void SetUpMarket(Game& game, const JSONObject& keys) {
  if (keys.GetBoolean("marketDay")) game.State<MarketDay>().endsAt = Tomorrow(game);
}

/// The client shows the time from "start" to "end" as what is left.
void TellMarket(Call& call) {
  JSONObject terms = MarketTerms(call.player), event;
  if (!terms) return;
  event.Add("start", call.game.Time()).Add("end", EndOfMarket(call.player)).Add("profit", terms.Get("chestProfit"));
  call.answer.Add("boosterEvent", event).Add("sales", call.Data("shop").GetObject("marketDay").Get("sales"));
}

const ShopShelf marketShelf{TellMarket};

const Area market{{}, {.setUpWorld = SetUpMarket}};

}  // namespace

JSONObject MarketTerms(const Player& player) {
  return EndOfMarket(player) != 0 ? player.game->Data("shop").GetObject("marketDay") : JSONObject::None();
}

int MarketPrice(const Player& player, int price) {
  return price - price * MarketTerms(player).GetInt("percentOff") / 100;
}

}  // namespace practice
