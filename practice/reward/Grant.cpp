/*
 * Gives rewards to a player, takes prices from them, and builds the JSON that tells the client
 * what changed. Grant applies a Reward part by part and puts its choices into the player's Choices
 * state, where they wait under the name of their source. Choose, ChooseGemAt and TakeFreeUpgrade
 * each close one of them; the first two pass what was picked through Grant again. Gains are
 * described against what the player held before, so a description has to be made before the stock
 * changes. Charge goes the other way: Lacks checks the whole price first, and only then is
 * anything taken.
 */
#include "practice/reward/Grant.h"

#include <algorithm>
#include <climits>

#include "practice/Catalog.h"
#include "practice/profile/Progress.h"
#include "practice/shop/LatePrizes.h"
#include "practice/shop/Safe.h"
#include "practice/upgrades/Upgrades.h"

namespace practice {
namespace {

constexpr std::int64_t kHour = 3600;

// The choices that a player hasn't made yet, oldest first, because Grant appends and the others
// only erase.
struct Choices {
  std::vector<Choice> open;
  // Counts up and doesn't fall when a choice is closed, so an id isn't given out twice.
  int offered = 0;
  KEPT(open, offered)
};

// The sum is made in 64 bits and then clamped, so a stock near INT_MAX stops there instead of
// overflowing, and a negative amount can't bring it below 0.
void Raise(int& stock, int amount) { stock = std::clamp<std::int64_t>(std::int64_t{stock} + amount, 0, INT_MAX); }

// Adds an empty stack when the player has none of that kind. The reference points into
// player.gems, so don't keep it across another call, which may append.
int& StockOf(Player& player, const GemStack& gems) {
  for (GemStack& stack : player.gems)
    if (stack.type == gems.type && stack.size == gems.size) return stack.count;
  return player.gems.emplace_back(GemStack{gems.type, gems.size}).count;
}

/// Enough shards are a whole gem.
void AddGems(Player& player, const GemStack& won) {
  constexpr int kEnough = kShardsInGem[1];
  int& stock = StockOf(player, won);
  Raise(stock, won.count);
  // Only shards, size 0, are put together, so the call below with size 1 goes no deeper. If 10
  // shards made a gem, 7 held and 15 won would be 22: two gems, and 2 shards left.
  if (won.size > 0 || stock < kEnough) return;
  const int whole = stock / kEnough;
  stock %= kEnough;
  AddGems(player, {won.type, 1, whole});
}

/// The smallest gems go first, and of the last one the change comes back.
void TakeGemShards(Player& player, int type, int shards) {
  // The player must hold enough over all sizes together, since only covered shards end the loop.
  // Say the sizes are worth 1 and 10: for 12 shards out of 5 loose ones and a gem, the 5 go first,
  // then the gem for the 7 still due, and 3 come back.
  for (int size = 0; shards > 0; ++size) {
    const int each = kShardsInGem[size];
    int& stock = StockOf(player, {type, size});
    // Rounded up, so that one gem too large is broken rather than the price left short.
    const int taken = std::min(stock, (shards + each - 1) / each);
    stock -= taken;
    shards -= taken * each;
  }
  // By now shards is 0 or below, and what was taken too much returns as loose shards, which
  // AddGems may put together into gems again.
  AddGems(player, {type, 0, -shards});
}

// Throws for an unknown id, so that a mistake in the data of a reward doesn't pass as an empty
// gain.
JSONObject FindIn(const JSONArray& list, std::string_view key, int id) {
  for (const JSONValue& value : list)
    if (JSONObject(value).GetInt(key) == id) return JSONObject(value);
  throw std::invalid_argument("a reward names the unknown " + std::string(key) + " " + std::to_string(id));
}

// An empty list leaves the key out. Offer counts on that: its ContainsKey checks then let a later
// choice fill the place.
void AddIfAny(JSONObject& told, std::string_view key, const JSONArray& list) {
  if (list.Length() > 0) told.Add(key, list);
}

JSONObject Describe(const Card& card) {
  return JSONObject()
      .Add("cardId", card.cardId)
      .Add("level", card.level)
      .Add("exp", card.exp)
      .Add("evolution", card.evolution)
      .Add("quality", card.quality);
}

JSONArray Describe(const std::map<int, int>& counts, std::string_view idKey) {
  JSONArray list;
  for (auto [id, count] : counts) list.Add(JSONObject().Add(idKey, id).Add("count", count));
  return list;
}

// An empty among allows every card. The upgrade may be a number from the client, and it is cast
// only after it was found in the choice's own list.
bool Allows(const Player& player, const Choice& choice, const Card& card, int upgrade) {
  if (!choice.among.empty() && std::ranges::count(choice.among, card.cardId) == 0) return false;
  return std::ranges::count(choice.upgrades, upgrade) && CanUpgrade(player, card, static_cast<Upgrade>(upgrade), true);
}

void OfferUpgrade(const Player& player, const Choice& choice, JSONObject& told) {
  JSONArray cards;
  for (const Card& card : player.cards) {
    auto can = [&](int upgrade) { return Allows(player, choice, card, upgrade); };
    if (!std::ranges::any_of(choice.upgrades, can)) continue;
    cards.Add(WithUpgrades(Describe(card), player, card, true)
                  .Add("isGold", card.isGold)
                  .Add("canLevel", can(static_cast<int>(Upgrade::Level)))
                  .Add("canEvolution", can(static_cast<int>(Upgrade::Evolution)))
                  .Add("canQuality", can(static_cast<int>(Upgrade::Quality))));
  }
  // With no card to raise, nothing is told and the choice stays open, so Offer can show the next
  // one instead.
  if (cards.Length() == 0) return;
  told.Add("cardsUp",
           JSONObject().Add("id", choice.id).Add("cards", cards).Add("availableUpgrades", ToJson(choice.upgrades)));
}

/// What a card can't use any more is paid in silver.
JSONObject DescribeGain(Game& game, const Card& card, int experience) {
  // Tells either newExp or bonusSilver. Teach reads both keys, and the one left out has to count
  // as 0. At 5 silver for a point, 40 experience for a fully trained card is 200 silver.
  if (!IsFullyTrained(game, card)) return Describe(card).Add("newExp", experience);
  return Describe(card).Add("bonusSilver", experience * game.Data("levels").GetInt("silverForExperience"));
}

/// The client shows how a gem is put together when it is told how many shards there were before.
JSONObject DescribeGems(const Player& player, const GemStack& won) {
  // Has to run before the gems are added. If 10 shards made a gem, 7 held and 5 won would tell a
  // haveCount of 7, but 7 and 2 none, since no gem comes of them.
  const int before = won.size == 0 ? player.GemsOf(won.type, 0) % kShardsInGem[1] : 0;
  JSONObject told(ToJson(won));
  return before > 0 && before + won.count >= kShardsInGem[1] ? told.Add("haveCount", before) : told;
}

/// The client shows every set of cards, but only one of shards, one of gems and one upgrade: the oldest.
void Offer(const Player& player, const std::vector<Choice>& choices, JSONObject& told) {
  JSONArray sets;
  for (const Choice& choice : choices) {
    JSONArray cards;
    for (int cardId : choice.cards) {
      const Card* own = player.FindCard(cardId);
      // Without an experience of its own, a card already owned shows that of a duplicate, which is
      // what GiveCard pays when it is picked.
      int experience =
          choice.experience ? choice.experience : player.game->Data("levels").GetInt("experienceOfADuplicate");
      JSONObject card =
          own ? DescribeGain(*player.game, *own, experience) : Describe(Card{cardId}).Add("newCard", true);
      cards.Add(choice.isGold ? card.Add("isGold", true) : card);
    }
    if (cards.Length() > 0) sets.Add(cards);
    if (!told.ContainsKey("dropParticles")) AddIfAny(told, "dropParticles", Describe(choice.shards, "cardId"));
    JSONArray gems;
    for (const GemStack& stack : choice.gems) gems.Add(DescribeGems(player, stack));
    if (!told.ContainsKey("chooseGems")) AddIfAny(told, "chooseGems", gems);
    if (!told.ContainsKey("cardsUp")) OfferUpgrade(player, choice, told);
  }
  AddIfAny(told, "chooseDropCards", sets);
}

// The card is described as it was before the gain. One just short of the top still takes all of
// the experience; silver starts with the next gain.
JSONObject Teach(Player& player, Card& card, int experience) {
  JSONObject told = DescribeGain(*player.game, card, experience);
  Raise(card.exp, told.GetInt("newExp"));
  Raise(player.silver, told.GetInt("bonusSilver"));
  return told;
}

// For a card already owned, level and learnt are ignored and it learns as from a duplicate.
JSONObject GiveCard(Player& player, int cardId, int level = 1, int learnt = 0) {
  if (Card* own = player.FindCard(cardId))
    return Teach(player, *own, player.game->Data("levels").GetInt("experienceOfADuplicate"));
  // The result isn't needed: the call throws for an unknown card before one is added.
  FindIn(player.game->Data("cards").GetArray("cards"), "id", cardId);
  // The table starts with level 1, so level must be at least 1 and no more than its length. learnt
  // comes on top of what that level asks.
  int experience = player.game->Data("tables").GetArray("expCards").begin()[level - 1].AsInt() + learnt;
  Card& card = player.cards.emplace_back(Card{.cardId = cardId, .exp = experience, .level = level, .isNew = true});
  JSONObject told = Describe(card).Add("newCard", true);
  Announce(player, {Deed::GotCard, cardId});
  return told;
}

void GiveCardsAndShards(Player& player, const Reward& reward, JSONObject& told) {
  JSONArray cards;
  // Experience for a card that the player lacks is dropped, even if the same reward brings that
  // card, because new cards come after this loop.
  for (auto [cardId, experience] : reward.cardExperience)
    if (Card* card = player.FindCard(cardId)) cards.Add(Teach(player, *card, experience));
  for (int cardId : reward.cards) cards.Add(GiveCard(player, cardId, reward.levelOfCards, reward.experienceOfCards));
  JSONArray shards;
  for (auto [cardId, count] : reward.shards) {
    JSONObject gain = JSONObject().Add("cardId", cardId).Add("count", count);
    // A fully evolved card has no use for shards, so they are paid in silver and not stored.
    if (const Card* own = player.FindCard(cardId); own && IsFullyEvolved(*player.game, *own)) {
      int silver = count * player.game->Data("levels").GetInt("silverForShard");
      Raise(player.silver, silver);
      shards.Add(gain.Add("silverBonus", silver));
      continue;
    }
    shards.Add(gain);
    int before = player.ShardsOf(cardId);
    Raise(player.shards[cardId], count);
    // Shards of an owned card pile up for later. Otherwise enough of them turn into the card, once
    // for each entry: if it took 30, 25 held and 10 won would give the card, leave 5 and tell 25
    // as currParticles.
    if (player.FindCard(cardId) || player.ShardsOf(cardId) < Catalog::kShardsOfACard) continue;
    player.shards[cardId] -= Catalog::kShardsOfACard;
    cards.Add(GiveCard(player, cardId).Add("particlesDrop", true).Add("currParticles", before));
  }
  AddIfAny(told, "dropCards", cards);
  AddIfAny(told, "particles", shards);
}

void GiveSpells(Player& player, const std::vector<int>& spells, JSONObject& told) {
  JSONArray learnt;
  for (int id : spells) {
    JSONObject spell = FindIn(player.game->Data("spells", player.language).GetArray("spells"), "id", id);
    // A spell known already isn't stored twice, but the client is still told of it.
    if (!std::ranges::count(player.spells, id)) player.spells.push_back(id);
    learnt.Add(JSONObject().Add("cardId", id).Add("name", spell.Get("name")).Add("description", spell.Get("text")));
  }
  AddIfAny(told, "spell", learnt);
}

void GiveCardsBack(Player& player, int id, JSONObject& told) {
  JSONObject back = FindIn(player.game->Data("looks", player.language).GetArray("cardsBacks"), "backId", id);
  player.cardsBacks.insert(id);
  told.Add("cardsBack", back.Add("found", true));
}

/// The hours add up, and the better kind holds for all of them.
void GivePremium(Player& player, int id, int hours, JSONObject& told) {
  std::int64_t now = player.game->Time();
  // Must come before premiumUntil is moved, as it asks whether the old premium still runs. Five
  // hours left of kind 1 and 24 of kind 2 make 29 hours of kind 2; after the end, the new kind
  // counts alone, even a lower one.
  player.premiumId = player.premiumUntil > now ? std::max(player.premiumId, id) : id;
  player.premiumUntil = std::max(player.premiumUntil, now) + hours * kHour;
  told.Add("premium", JSONObject().Add("id", id).Add("hours", hours));
}

// pick is a card's id for cards and shards, but a type for gems, and is looked for in that order.
// Nothing comes back when the choice doesn't hold it, so Choose can try the next.
std::optional<Reward> Picked(const Player& player, const Choice& choice, int pick) {
  if (std::ranges::count(choice.cards, pick))
    return choice.experience && player.FindCard(pick) ? Reward{.cardExperience = {{pick, choice.experience}}}
                                                      : Reward{.cards = {pick}};
  if (choice.shards.contains(pick)) return Reward{.shards = {{pick, choice.shards.at(pick)}}};
  // Of two stacks of one type the first is taken; ChooseGemAt goes by place instead and can tell
  // them apart.
  auto gems = std::ranges::find(choice.gems, pick, &GemStack::type);
  return gems == choice.gems.end() ? std::nullopt : std::optional(Reward{.gems = {*gems}});
}

/// Answers with the card as it has risen, and with the next upgrade that the same source still owes. Late ones follow
/// each other, whatever they are for.
void TakeFreeUpgrade(Call& call) {
  std::vector<Choice>& open = call.player.State<Choices>().open;
  auto choice = std::ranges::find(open, call.question.Number("upId"), &Choice::id);
  Card* card = call.player.FindCard(call.question.Number("cardId"));
  int upgrade = call.question.Number("upgradeType");
  if (choice == open.end() || !card || !Allows(call.player, *choice, *card, upgrade))
    return call.Refuse(Error::BadRequest);
  // Copied, since the erase ends the life of the choice and the source is needed to find the next
  // one.
  const std::string source = choice->source;
  open.erase(choice);

  JSONObject told = JSONObject().Add(
      "dropCards", JSONArray().Add(RaiseCard(call.player, *card, static_cast<Upgrade>(upgrade), true)));
  const JSONObject owed = IsLate(call.player, source) ? OpenLateChoices(call.player) : OpenChoices(call.player, source);
  if (JSONObject next = owed.GetObject("cardsUp")) told.Add("cardsUp", next);
  call.answer.Add("reward", told);
}

const Area rewardChoices{{{"/api/main/rewardCardUp", TakeFreeUpgrade}}};

}  // namespace

void AddFreeLevel(const Player& player, Reward& reward, const std::string& source, std::size_t offered) {
  std::vector<int> cards = CardsToRaise(player);
  // With no card to raise, the reward gets gold instead of a choice that couldn't be made.
  if (cards.empty()) return void(reward.gold += player.game->Data("levels").GetInt("goldInsteadOfACardsLevel"));
  // An offered of 0 empties the list, which Allows reads as any card. Otherwise the first ones
  // stay: 3 offered out of 5 leaves 3, and out of 2 leaves 2.
  cards.resize(offered > 0 ? std::min(offered, cards.size()) : 0);
  reward.choices.push_back({.source = source, .upgrades = {static_cast<int>(Upgrade::Level)}, .among = cards});
}

// The last entry of the table is taken for the highest, so the table has to rise.
bool IsFullyTrained(Game& game, const Card& card) {
  int most = 0;
  for (const JSONValue& experience : game.Data("tables").GetArray("expCards")) most = experience.AsInt();
  return card.exp >= most;
}

JSONObject Grant(Player& player, const Reward& reward) {
  JSONObject told;
  // An amount of 0 is left out of the answer, so clients see only what changed.
  auto give = [&](std::string_view key, int& stock, int amount) {
    Raise(stock, amount);
    if (amount != 0) told.Add(key, amount);
  };
  give("gold", player.gold, reward.gold);
  Deposit(player, reward);
  give("silver", player.silver, reward.silver);
  give("keys", player.keys, reward.keys);
  give("energy", player.energy, reward.energy);
  give("userExp", player.exp, reward.experience);
  for (const auto& [kind, count] : reward.tokens) give(kind, player.tokens[kind], count);
  if (reward.premiumHours > 0) GivePremium(player, reward.premiumId, reward.premiumHours, told);

  GiveCardsAndShards(player, reward, told);
  for (auto [itemId, count] : reward.items) Raise(player.items[itemId], count);
  AddIfAny(told, "items", Describe(reward.items, "itemId"));
  for (const GemStack& gems : reward.gems) AddGems(player, gems);
  if (!reward.gems.empty()) told.Add("gems", ToJson(reward.gems));
  GiveSpells(player, reward.spells, told);
  if (reward.cardsBack) GiveCardsBack(player, *reward.cardsBack, told);

  // A copy, because each choice gets its id here and the reward is const.
  std::vector<Choice> choices = reward.choices;
  for (Choice& choice : choices) {
    choice.id = ++player.State<Choices>().offered;
    player.State<Choices>().open.push_back(choice);
  }
  // After the cards were given, so a choice that holds one of them shows it as owned, not as new.
  Offer(player, choices, told);
  RaiseLevel(player);
  return told;
}

// The gems are described before Grant adds them, or the count of earlier shards would be lost.
JSONObject GrantGems(Player& player, const GemStack& won) {
  const JSONArray told = JSONArray().Add(DescribeGems(player, won));
  return Grant(player, {.gems = {won}}).Add("gems", told);
}

JSONObject GrantRaisedCards(Player& player, const std::vector<int>& ids, int level, int quality, int evolution) {
  JSONObject told = Grant(player, {.cards = ids});
  int experience = player.game->Data("tables").GetArray("expCards").begin()[level - 1].AsInt();
  JSONArray raised;
  for (JSONObject dropped : ReadList<JSONObject>(told.GetArray("dropCards"))) {
    // What is in dropCards belongs to the player by now, so the card is found. The maxima below
    // keep a card that was already better from falling.
    Card& card = *player.FindCard(dropped.GetInt("cardId"));
    card.level = std::max(card.level, level);
    card.exp = std::max(card.exp, experience);
    card.quality = std::max(card.quality, quality);
    card.evolution = std::max(card.evolution, evolution);
    dropped.Add("level", card.level).Add("quality", card.quality).Add("evolution", card.evolution);
    // A card owned before keeps the exp that Teach told, from before the gain.
    if (dropped.GetBoolean("newCard")) dropped.Add("exp", card.exp);
    raised.Add(dropped);
  }
  return told.Add("dropCards", raised);
}

std::optional<Error> Lacks(const Player& player, const Price& price) {
  auto isShort = [](int held, int asked) {
    // Charge subtracts its prices, so one below nothing would be a gift; it throws instead.
    if (asked < 0) throw BadRequest("a price below nothing");
    return held < asked;
  };
  if (isShort(player.gold, price.gold)) return Error::NotEnoughGold;
  if (isShort(player.silver, price.silver)) return Error::NotEnoughSilver;
  if (isShort(player.energy, price.energy)) return Error::NotEnoughEnergy;
  if (isShort(player.keys, price.keys)) return Error::NotEnoughTokens;
  for (const auto& [kind, count] : price.tokens)
    if (isShort(player.TokensOf(kind), count)) return Error::NotEnoughTokens;
  for (auto [cardId, count] : price.shards)
    if (isShort(player.ShardsOf(cardId), count)) return Error::NotEnoughMaterials;
  for (auto [itemId, count] : price.items)
    if (isShort(player.ItemsOf(itemId), count)) return Error::NotEnoughMaterials;
  std::map<std::pair<int, int>, int> asked;  // one kind may be named twice
  // Every stack is measured against what earlier ones leave: with 3 held and two stacks of 2
  // asked, the first passes and the second finds only 1.
  for (const GemStack& gems : price.gems) {
    int& earlier = asked[{gems.type, gems.size}];
    if (isShort(player.GemsOf(gems.type, gems.size) - earlier, gems.count)) return Error::NotEnoughMaterials;
    earlier += gems.count;
  }
  for (auto [type, count] : price.gemShards)
    if (isShort(player.GemShardsOf(type), count)) return Error::NotEnoughMaterials;
  return std::nullopt;
}

// Takes all of the price or nothing. On false the call has been refused already, so a caller only
// has to return.
bool Charge(Call& call, const Price& price) {
  Player& player = call.player;
  if (auto error = Lacks(player, price)) return call.Refuse(*error), false;
  player.gold -= price.gold;
  player.silver -= price.silver;
  player.energy -= price.energy;
  player.keys -= price.keys;
  for (const auto& [kind, count] : price.tokens) player.tokens[kind] -= count;
  for (auto [cardId, count] : price.shards) player.shards[cardId] -= count;
  for (auto [itemId, count] : price.items) player.items[itemId] -= count;
  for (const GemStack& gems : price.gems) StockOf(player, gems) -= gems.count;
  for (auto [type, count] : price.gemShards) TakeGemShards(player, type, count);
  GrowEnergy(player);

  if (price.gold > 0) Announce(player, {.kind = Deed::SpentGold, .count = price.gold});
  if (price.silver > 0) Announce(player, {.kind = Deed::SpentSilver, .count = price.silver});
  // Energy that may still come back isn't announced as spent here.
  if (price.energy > 0 && !price.mayReturn) Announce(player, {.kind = Deed::SpentEnergy, .count = price.energy});
  return true;
}

// Described anew at each call, against the cards and shards that the player has now. None means
// that nothing of this source is open.
JSONObject OpenChoices(const Player& player, const std::string& source) {
  std::vector<Choice> choices = player.State<Choices>().open;
  std::erase_if(choices, [&](const Choice& choice) { return choice.source != source; });
  if (choices.empty()) return JSONObject::None();
  JSONObject told;
  Offer(player, choices, told);
  return told;
}

JSONObject Choose(Player& player, const std::string& source, int pick) {
  std::vector<Choice>& open = player.State<Choices>().open;
  for (auto choice = open.begin(); choice != open.end(); ++choice) {
    std::optional<Reward> reward = choice->source == source ? Picked(player, *choice, pick) : std::nullopt;
    if (!reward) continue;
    const bool isGold = choice->isGold;
    // Erased before Grant, which may append to the same list and so make the iterator invalid;
    // reward and isGold are copies for that reason.
    open.erase(choice);
    JSONObject told = Grant(player, *reward);
    // pick is read as a card's id that the player holds by now, so a gold choice has to be one of
    // cards.
    if (isGold) player.FindCard(pick)->isGold = true;
    return told;
  }
  return JSONObject::None();
}

JSONObject ChooseGemAt(Player& player, const std::string& source, int slot) {
  std::vector<Choice>& open = player.State<Choices>().open;
  // The oldest choice of this source with gems, as Offer shows no other. Places count from 1, and
  // one outside the list leaves the choice open.
  auto choice =
      std::ranges::find_if(open, [&](const Choice& one) { return one.source == source && !one.gems.empty(); });
  if (choice == open.end() || slot < 1 || slot > std::ssize(choice->gems)) return JSONObject::None();
  const GemStack picked = choice->gems[slot - 1];
  open.erase(choice);
  return GrantGems(player, picked);
}

}  // namespace practice
