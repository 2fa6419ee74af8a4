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

/// 0 when there is none.
std::int64_t EndOfMarket(Game& game) {
  if (std::int64_t called = game.State<MarketDay>().endsAt; called > game.Time()) return called;
  Occasion market = OccasionOf(game, "market");
  return market.isOn ? market.end : 0;
}

void SetUpMarket(Game& game, const JSONObject& keys) {
  if (keys.GetBoolean("marketDay")) game.State<MarketDay>().endsAt = Tomorrow(game);
}

/// The client shows the time from "start" to "end" as what is left.
void TellMarket(Call& call) {
  JSONObject terms = MarketTerms(call.game), event;
  if (!terms) return;
  event.Add("start", call.game.Time()).Add("end", EndOfMarket(call.game)).Add("profit", terms.Get("chestProfit"));
  call.answer.Add("boosterEvent", event).Add("sales", call.Data("shop").GetObject("marketDay").Get("sales"));
}

const ShopShelf marketShelf{TellMarket};

const Area market{{}, {.setUpWorld = SetUpMarket}};

}  // namespace

JSONObject MarketTerms(Game& game) {
  return EndOfMarket(game) != 0 ? game.Data("shop").GetObject("marketDay") : JSONObject::None();
}

int MarketPrice(Game& game, int price) { return price - price * MarketTerms(game).GetInt("percentOff") / 100; }

}  // namespace practice
