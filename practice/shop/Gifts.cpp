// What is free every day: some gold, and a chain of four gifts with a wait before each.

#include <algorithm>

#include "practice/Calendar.h"
#include "practice/shop/LatePrizes.h"
#include "practice/shop/Shop.h"

namespace practice {
namespace {

// Hands out the daily gold and a chain of gifts that can be taken only in order. The names in this
// list are at once the keys of the amounts in the shop data and the fields of the answer, and
// their order must match the cases of GiftOfChain. Progress is kept by day: TodaysGifts returns a
// copy, fresh on a new day, and TakeDailyPrize stores it back once the gift is given.
constexpr const char* kGiftChain[] = {"keys", "particles", "silver", "exp"};
// In a request, type 1 is the gold and types 2 to 5 are the four places of the chain.
constexpr int kGiftsADay = std::size(kGiftChain), kDailyGoldType = 1, kFirstGiftType = 2;

struct DailyGifts {
  std::int64_t day = 0;
  bool isGoldTaken = false;
  int taken = 0;
  std::int64_t lastAt = 0, nextAt = 0;
  KEPT(day, isGoldTaken, taken, lastAt, nextAt)
};

DailyGifts TodaysGifts(const Player& player) {
  const DailyGifts& gifts = player.State<DailyGifts>();
  // A fresh day has `nextAt` at 0, so its first gift is ready at once.
  return gifts.day == Today(*player.game) ? gifts : DailyGifts{.day = Today(*player.game)};
}

bool IsGiftReady(Game& game, const DailyGifts& gifts) {
  return gifts.taken < kGiftsADay && gifts.nextAt <= game.Time();
}

Reward GiftOfChain(const Player& player, int place, int amount) {
  switch (place) {
    case 0: return {.keys = amount};
    case 1: return {.shards = {{OwnCardForShards(player), amount}}};
    case 2: return {.silver = amount};
    default: return {.cardExperience = {{AnyOwnCard(player), amount}}};
  }
}

void TakeDailyPrize(Call& call) {
  constexpr int kLuck = 10;
  Game& game = call.game;
  JSONObject rules = game.Data("shop").GetObject("daily");
  // Rolled once per request, so the amount and the flag in the answer agree.
  bool isLucky = game.Roll(100) < rules.GetInt("tenfoldPercent");
  auto give = [&](Reward gift) { call.answer.Add("reward", Grant(call.player, gift).Add("dailyRewardX10", isLucky)); };
  auto amountOf = [&](const char* what) { return rules.GetInt(what) * (isLucky ? kLuck : 1); };
  DailyGifts gifts = TodaysGifts(call.player);
  int type = call.question.Number("type");
  if (type == kDailyGoldType && !gifts.isGoldTaken) {
    gifts.isGoldTaken = true;
    give({.gold = amountOf("gold"), .isPresent = true});
  } else if (type == kFirstGiftType + gifts.taken && IsGiftReady(game, gifts)) {
    // `place` is the gift being taken, while `taken` already counts it; the lines below need both.
    int place = gifts.taken++;
    give(GiftOfChain(call.player, place, amountOf(kGiftChain[place])));
    auto waits = Read<std::vector<int>>(rules.Get("waits"));
    gifts.lastAt = game.Time();
    // A wait never reaches past the start of the next day, when the chain begins anew. After the
    // fourth gift no wait is read, so three are enough.
    gifts.nextAt = gifts.taken < kGiftsADay ? std::min(game.Time() + waits.at(place), Tomorrow(game)) : Tomorrow(game);
  } else {
    return call.Refuse(Error::BadRequest);
  }
  // The copy is stored only here, so a refused request leaves the day's progress unchanged.
  call.player.State<DailyGifts>() = gifts;
  TellShop(call);
}

void TellDailyPrize(Call& call) {
  JSONObject rules = call.game.Data("shop").GetObject("daily"), prize;
  DailyGifts gifts = TodaysGifts(call.player);
  prize.Add("gold", gifts.isGoldTaken ? 0 : rules.GetInt("gold"));
  for (int place = 0; place < kGiftsADay; ++place)
    prize.Add(kGiftChain[place], place < gifts.taken ? 0 : rules.GetInt(kGiftChain[place]));
  call.answer.Add("dailyPrize", prize.Add("lastDailyTake", gifts.lastAt).Add("timeAccess", gifts.nextAt));
}

void MarkGifts(Player& player, JSONObject& badges) {
  DailyGifts gifts = TodaysGifts(player);
  // The badge is a number: untaken gold and a ready gift add 1 each.
  badges.Add("shop", !gifts.isGoldTaken + IsGiftReady(*player.game, gifts) + HasLatePrizes(player));
}

const ShopShelf giftShelf{TellDailyPrize};

const Area dailyGifts{{{"/api/shop/getDailyPrize", TakeDailyPrize}}, {.toBadges = MarkGifts}};

}  // namespace
}  // namespace practice
