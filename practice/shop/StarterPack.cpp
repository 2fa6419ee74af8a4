// The starter pack: offered once, for some days, when the player has beaten their first bosses.

#include <algorithm>

#include "practice/pve/Bosses.h"
#include "practice/pve/Quests.h"
#include "practice/shop/Orders.h"
#include "practice/shop/Shop.h"

namespace practice {
namespace {

constexpr int kHeroismOfPack = 2;

/// In a situation: "starterPack": {"endsAt": {"in": 3600}}. Without that, a player above level 1 has had the offer.
struct StarterOffer {
  std::int64_t endsAt = 0;  // 0: still to come
  // isPaid stops a second sale, isTaken a second handing out.
  bool isPaid = false, isTaken = false;
  KEPT(endsAt, isPaid, isTaken)
};

JSONObject OpenPackChest(Player& player, int chestId) {
  for (const JSONObject& chest : ReadList<JSONObject>(player.game->Data("shop").GetArray("chests")))
    if (chest.GetInt("id") == chestId) return OpenPlainChest(player, chest);
  throw std::invalid_argument("the starter pack names an unknown chest");
}

void TakePack(Call& call) {
  Player& player = call.player;
  StarterOffer& offer = player.State<StarterOffer>();
  // The left side is tested first, so an unpaid pack isn't marked as taken. Both DeliverPack and
  // the client's own operation end up here, and whichever is second gives nothing.
  if (!offer.isPaid || std::exchange(offer.isTaken, true)) return;
  JSONObject pack = call.game.Data("starter-pack").GetObject("sale");
  JSONObject reward = Grant(player, {.gold = pack.GetInt("gold"),
                                     .silver = pack.GetInt("silver"),
                                     .premiumId = kHeroismOfPack,
                                     .premiumHours = pack.GetInt("premiumHours")});
  JSONObject card = GrantRaisedCards(player, {pack.GetInt("cardId")}, pack.GetInt("cardLevel"), 0, 0);
  // Card, chests and caskets are granted by calls of their own; their results are put into the one
  // reward that the client is shown.
  JSONArray chests, caskets;
  for (int i = 0; i < pack.GetInt("chestCount"); ++i) chests.Add(OpenPackChest(player, pack.GetInt("chestId")));
  for (int i = 0; i < pack.GetInt("gachaCount"); ++i) caskets.Add(OpenAnyCasket(player));
  reward.Add("dropCards", card.Get("dropCards")).Add("boosters", chests).Add("gachaRewards", caskets);
  call.answer.Add("reward", reward);
}

/// Also after its end, for a receipt that comes late.
bool DeliverPack(Call& call, const Product&, const JSONObject&) {
  // A pack paid for a second time returns false, and HandOut gives gold for the money instead.
  if (std::exchange(call.player.State<StarterOffer>().isPaid, true)) return false;
  TakePack(call);
  return true;
}

void OfferPack(Player& player) {
  // Only the end is given, so isPaid and isTaken go back to false and a reset pack can be bought
  // anew.
  player.State<StarterOffer>() = {player.game->Time() + player.game->Data("starter-pack").GetInt("seconds")};
}

void ResetPack(Call& call) { OfferPack(call.player); }

void SetUpPack(Player& player, const JSONObject& keys) {
  // An end of now, unlike 0, keeps TellPack from starting the offer for a player who is past level
  // 1.
  if (keys.ContainsKey("starterPack")) FromJson(keys.Get("starterPack"), player.State<StarterOffer>());
  else if (player.level > 1) player.State<StarterOffer>().endsAt = player.game->Time();
}

void TellPack(Call& call) {
  const Player& player = call.player;
  JSONObject rules = call.Data("starter-pack");
  // A boss counts as beaten from its first star.
  auto beaten = std::ranges::count_if(player.State<BossProgress>().stars, [](auto boss) { return boss.second > 0; });
  // OfferPack would clear isPaid, so a pack paid before it was ever offered must not be offered
  // afterwards.
  bool isToCome = player.State<StarterOffer>().endsAt == 0 && !player.State<StarterOffer>().isPaid;
  if (isToCome && beaten >= rules.GetInt("bosses")) OfferPack(call.player);

  const StarterOffer& offer = player.State<StarterOffer>();
  int seconds = call.game.SecondsUntil(offer.endsAt);
  // A pack that is paid but not taken stays in the answer after its end.
  if (offer.isTaken || (seconds == 0 && !offer.isPaid)) return;
  call.answer.Add("sale", rules.GetObject("sale").Add("end", seconds).Add("complete", offer.isPaid));
}

const Merchandise packContent{"starterPack", DeliverPack};
const Area starterPack{{{"/api/main/action_reward", TakePack}, {"/api/admin/resetNewbieSale", ResetPack, Who::Tester}},
                       {.setUpPlayer = SetUpPack, .toMainState = TellPack}};

}  // namespace
}  // namespace practice
