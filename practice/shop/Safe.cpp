// The safe: it is offered for some days, fills with what the player wins, and comes again after a pause.

#include "practice/shop/Safe.h"

#include <algorithm>
#include <utility>

#include "practice/reward/Grant.h"
#include "practice/shop/Orders.h"

namespace practice {
namespace {

constexpr int kGoldSafe = 1;
// A present of any size goes into the safe as this much gold, before the multiplier.
constexpr int kGoldOfAPresent = 5;

/// In a situation: "safe": {"value": 340, "endsAt": {"in": 3600}}.
struct DepositSafe {
  int nominal = 1;  // its size, from 1
  int value = 0;
  int unbought = 0;  // what the one before held when it was over: its receipt may still come
  std::int64_t endsAt = 0;
  KEPT(nominal, value, unbought, endsAt)
};

JSONObject SafeRules(const Player& player) { return player.game->Data("safe"); }

// The clamp keeps a nominal from a situation within the list: with 3 sizes, 5 reads the third. The
// list must hold at least one size.
JSONObject SizeOfSafe(const Player& player) {
  JSONArray sizes = SafeRules(player).GetArray("sizes");
  return JSONObject(sizes.begin()[std::clamp(player.State<DepositSafe>().nominal, 1, sizes.Length()) - 1]);
}

bool IsSafeOffered(const Player& player) { return player.State<DepositSafe>().endsAt > player.game->Time(); }

// A safe at 340 moves to `unbought` and the new one starts at 0; what `unbought` held until then
// is dropped.
void OfferSafe(Player& player) {
  DepositSafe& safe = player.State<DepositSafe>();
  safe.unbought = std::exchange(safe.value, 0);
  safe.endsAt = player.game->Time() + SafeRules(player).GetInt("seconds");
}

void OfferSafeWhenDue(Player& player) {
  JSONObject rules = SafeRules(player);
  // A player who has had no safe yet has endsAt 0, so the first waits in effect for the level
  // alone.
  std::int64_t dueAt = std::as_const(player).State<DepositSafe>().endsAt + rules.GetInt("pauseSeconds");
  if (player.level >= rules.GetInt("firstLevel") && dueAt <= player.game->Time()) OfferSafe(player);
}

/// Also during the pause and after it, for a receipt that comes late.
bool OpenSafe(Call& call, const Product& product, const JSONObject&) {
  JSONObject size = SizeOfSafe(call.player);
  DepositSafe& safe = call.player.State<DepositSafe>();
  const int minimum = size.GetInt("minimum");
  // With a minimum of 100, 40 in this safe and 340 in the former one, the receipt pays 340 and
  // this safe stays on offer with its 40.
  const bool isFormer = safe.value < minimum;  // this one can't have been sold yet
  int& content = isFormer ? safe.unbought : safe.value;
  if (product.tag != size.GetString("tag") || content < minimum) return false;
  // A sale ends the offer and starts the pause; an end already past stays, so the pause isn't
  // prolonged.
  if (!isFormer) safe.endsAt = std::min(safe.endsAt, call.game.Time());
  // The content drops to 0, so it is paid once, and isBought makes Deposit pass over this gold.
  call.answer.Add("reward", Grant(call.player, {.gold = std::exchange(content, 0), .isBought = true}));
  return true;
}

void ResetSafe(Call& call) { OfferSafe(call.player); }

void SetSafeNominal(Call& call) {
  int sizes = SafeRules(call.player).GetArray("sizes").Length();
  // Changes the tag and the bounds that the content is measured by, not the content.
  call.player.State<DepositSafe>().nominal = call.question.Number("nominal", 1, sizes);
}

void SetUpSafe(Player& player, const JSONObject& keys) {
  if (keys.ContainsKey("safe")) FromJson(keys.Get("safe"), player.State<DepositSafe>());
}

void TellSafe(Player& player, JSONObject& user) {
  if (!IsSafeOffered(player)) return;
  const DepositSafe& safe = std::as_const(player).State<DepositSafe>();
  JSONObject size = SizeOfSafe(player), gold, told;
  gold.Add("value", safe.value).Add("multiplier", SafeRules(player).Get("multiplier"));
  gold.Add("minimum", size.Get("minimum")).Add("maximum", size.Get("maximum"));
  told.Add("id", kGoldSafe).Add("nominal", safe.nominal).Add("saleTag", size.Get("tag"));
  // Widened before the multiplication: 25 days are 2,160,000 seconds, whose milliseconds don't fit
  // in an int of 32 bits.
  told.Add("timeLeft", std::int64_t{player.game->SecondsUntil(safe.endsAt)} * 1000);
  told.Add("frozen", false).Add("expired", false).Add("canTake", safe.value >= size.GetInt("minimum"));
  user.Add("depositSale", told.Add("entries", JSONObject().Add("GOLD", gold)));
}

const Merchandise safeContent{"safe", OpenSafe};
const Area safes{{{"/api/admin/resetDepositSale", ResetSafe, Who::Tester},
                  {"/api/admin/setDepositNominal", SetSafeNominal, Who::Tester}},
                 {.setUpPlayer = SetUpSafe, .asTimePassesFor = OfferSafeWhenDue, .toPlayerBlock = TellSafe}};

}  // namespace

void Deposit(Player& player, const Reward& reward) {
  if (reward.gold <= 0 || reward.isBought || !IsSafeOffered(player)) return;
  int gold = reward.isPresent ? kGoldOfAPresent : reward.gold;
  int& value = player.State<DepositSafe>().value;
  std::int64_t added = std::int64_t{gold} * SafeRules(player).GetInt("multiplier");
  // 90 in the safe and 30 won at a multiplier of 2 make 150, cut to a maximum of 100. A value
  // already above the maximum comes down to it.
  value = static_cast<int>(std::min<std::int64_t>(value + added, SizeOfSafe(player).GetInt("maximum")));
}

}  // namespace practice
