// A market day, which a situation calls: chests hold more, they and trainings are cheaper, Heroism lasts longer.

#include "practice/shop/MarketDay.h"

#include "practice/Calendar.h"
#include "practice/shop/Shop.h"

namespace practice {
namespace {

struct MarketDay {
  std::int64_t endsAt = 0;
  KEPT(endsAt)
};

void SetUpMarket(Game& game, const JSONObject& keys) {
  if (keys.GetBoolean("marketDay")) game.State<MarketDay>().endsAt = Tomorrow(game);
}

/// The client shows the time from "start" to "end" as what is left.
void TellMarket(Call& call) {
  JSONObject terms = MarketTerms(call.game), event;
  if (!terms) return;
  event.Add("start", call.game.Time()).Add("end", Tomorrow(call.game)).Add("profit", terms.Get("chestProfit"));
  call.answer.Add("boosterEvent", event).Add("sales", call.Data("shop").GetObject("marketDay").Get("sales"));
}

const ShopShelf marketShelf{TellMarket};

const Area market{{}, {.setUpWorld = SetUpMarket}};

}  // namespace

JSONObject MarketTerms(Game& game) {
  bool isOn = game.Time() < game.State<MarketDay>().endsAt;
  return isOn ? game.Data("shop").GetObject("marketDay") : JSONObject::None();
}

int MarketPrice(Game& game, int price) { return price - price * MarketTerms(game).GetInt("percentOff") / 100; }

}  // namespace practice
