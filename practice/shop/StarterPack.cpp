// The starter pack: offered once, for some days, when the player has beaten their first bosses.

#include <algorithm>

#include "practice/pve/Bosses.h"
#include "practice/reward/Grant.h"
#include "practice/shop/Orders.h"

namespace practice {
namespace {

constexpr int kHeroismOfPack = 2;

/// In a situation: "starterPack": {"endsAt": {"in": 3600}}. Without that, a player above level 1 has had the offer.
struct StarterOffer {
  std::int64_t endsAt = 0;  // 0: still to come
  bool isPaid = false, isTaken = false;
  KEPT(endsAt, isPaid, isTaken)
};

/// A card of that level; one that the player has already is raised to it.
int GiveAtLevel(Player& player, int cardId, int level) {
  Card& card = *player.FindCard(cardId);
  card.level = std::max(card.level, level);
  return card.level;
}

/// Experience and shards for some of the player's cards.
JSONObject OpenPackChest(Player& player, const JSONObject& chest) {
  auto anyCard = [&] { return player.cards[player.game->Roll(static_cast<int>(player.cards.size()))].cardId; };
  Reward goods{.shards = {{anyCard(), chest.GetInt("shards")}}};
  for (int i = 0; i < chest.GetInt("cards"); ++i) goods.cardExperience[anyCard()] += chest.GetInt("experience");
  return Grant(player, goods);
}

JSONObject OpenPackCasket(Player& player, const JSONArray& prizes) {
  return Grant(player, Read<Reward>(prizes.begin()[player.game->Roll(prizes.Length())]));
}

void TakePack(Call& call) {
  Player& player = call.player;
  StarterOffer& offer = player.State<StarterOffer>();
  if (!offer.isPaid || std::exchange(offer.isTaken, true)) return;
  JSONObject rules = call.game.Data("starter-pack"), pack = rules.GetObject("sale");
  JSONObject reward = Grant(player, {.gold = pack.GetInt("gold"),
                                     .silver = pack.GetInt("silver"),
                                     .premiumId = kHeroismOfPack,
                                     .premiumHours = pack.GetInt("premiumHours"),
                                     .cards = {pack.GetInt("cardId")}});
  JSONObject card(reward.GetArray("dropCards").First());
  card.Add("level", GiveAtLevel(player, pack.GetInt("cardId"), pack.GetInt("cardLevel")));
  JSONArray chests, caskets;
  for (int i = 0; i < pack.GetInt("chestCount"); ++i) chests.Add(OpenPackChest(player, rules.GetObject("chest")));
  for (int i = 0; i < pack.GetInt("gachaCount"); ++i) caskets.Add(OpenPackCasket(player, rules.GetArray("caskets")));
  reward.Add("dropCards", JSONArray().Add(card)).Add("boosters", chests).Add("gachaRewards", caskets);
  call.answer.Add("reward", reward);
}

/// Also after its end, for a receipt that comes late.
bool DeliverPack(Call& call, const Product&, const JSONObject&) {
  if (std::exchange(call.player.State<StarterOffer>().isPaid, true)) return false;
  TakePack(call);
  return true;
}

void OfferPack(Player& player) {
  player.State<StarterOffer>() = {player.game->Time() + player.game->Data("starter-pack").GetInt("seconds")};
}

void ResetPack(Call& call) { OfferPack(call.player); }

void SetUpPack(Player& player, const JSONObject& keys) {
  if (keys.ContainsKey("starterPack")) FromJson(keys.Get("starterPack"), player.State<StarterOffer>());
  else if (player.level > 1) player.State<StarterOffer>().endsAt = player.game->Time();
}

void TellPack(Call& call) {
  const Player& player = call.player;
  JSONObject rules = call.game.Data("starter-pack");
  auto beaten = std::ranges::count_if(player.State<BossProgress>().stars, [](auto boss) { return boss.second > 0; });
  if (player.State<StarterOffer>().endsAt == 0 && beaten >= rules.GetInt("bosses")) OfferPack(call.player);

  const StarterOffer& offer = player.State<StarterOffer>();
  int seconds = call.game.SecondsUntil(offer.endsAt);
  if (offer.isTaken || (seconds == 0 && !offer.isPaid)) return;
  call.answer.Add("sale", rules.GetObject("sale").Add("end", seconds).Add("complete", offer.isPaid));
}

const Merchandise packContent{"starterPack", DeliverPack};
const Area starterPack{{{"/api/main/action_reward", TakePack}, {"/api/admin/resetNewbieSale", ResetPack, Who::Tester}},
                       {.setUpPlayer = SetUpPack, .toMainState = TellPack}};

}  // namespace
}  // namespace practice
