/*
 * Builds random but repeatable input for the fight engine. The constructor makes sure that card
 * definitions are loaded, Start draws a fight from them, and Mirrored turns that start around for
 * the other player without drawing. During play, AnyMove and AnyResurrection read the state of a
 * side and propose what it does next. These draws share one generator, so a fight repeats only if
 * the same methods are called in the same order.
 */
#pragma once

#include <random>

#include "data/CardDataCollection.h"
#include "fight/engine/Fight.h"

/// Fights with every ability, spell and kind of critical there is, thrown together by chance, and players who do
/// anything that is allowed. The same seed gives the same fight.
class RandomFight {
public:
  explicit RandomFight(std::uint64_t seed) : random(seed) { LoadDefinitions(); }

  /// The fight as the server would send it to the player with id 10.
  JSONObject Start() {
    JSONObject pvp;
    pvp.Add("userId", 10).Add("enemyId", One(5) ? 0 : 20).Add("timeOut", 45).Add("enemyTimeOut", 45);
    pvp.Add("seed", Pick(1, 1 << 30)).Add("enemySeed", Pick(1, 1 << 30));
    bool starts = One(2);
    pvp.Add("starter", starts).Add("myTurn", starts);
    if (One(3)) pvp.Add("tournamentType", Pick(1, 9));
    for (const char* key : {"me", "target"}) {
      JSONArray cards;
      for (int position = 1; position <= 4; ++position) cards.Add(CardRecord(AnyCard(), position));
      pvp.Add(key, cards);
    }
    // Drawn once before the loop, so either both sides have a spell or neither has. The first
    // critical is added in both cases.
    bool spells = !One(3);
    // The last key of the enemy's row contains the Cyrillic letter U+0421, not a Latin C. OtherKey
    // has the same spelling; if the two differed, Mirrored would leave this key unswapped.
    for (auto [card, mana, first, chance, pool, change] :
         {std::array{"spellCard", "mana", "firstCrit", "spellFFProbability", "spellsPool", "changeSpellAfterUse"},
          std::array{"enemySpellCard", "enemyMana", "enemyFirstCrit", "enemySpellFFProbability", "enemySpellsPool",
                     "enemy\u0421hangeSpellAfterUse"}}) {
      pvp.Add(first, One(4));
      if (!spells) continue;
      pvp.Add(card, SpellRecord()).Add(mana, Pick(0, 12));
      if (One(3)) pvp.Add(chance, Pick(1, 60));
      if (One(3)) pvp.Add(change, true).Add(pool, JSONArray().Add(SpellRecord()).Add(SpellRecord()).Add(SpellRecord()));
    }
    bool resurrections = One(4);
    for (auto [allowance, check, move, hide] :
         {std::array{"resurrectCards", "checkRes", "canMoveAfterRes", "hideCardAfterRes"},
          std::array{"enemyResurrectCards", "enemyCheckRes", "enemyCanMoveAfterRes", "enemyHideCardAfterRes"}})
      if (resurrections) pvp.Add(allowance, Pick(0, 5)).Add(check, true).Add(move, One(3)).Add(hide, One(2));
    return pvp;
  }

  /// The same start as the other player is told it.
  static JSONObject Mirrored(const JSONObject& pvp) {
    JSONObject mirrored;
    // Values are copied as they are and only the keys change places: userId 10 and enemyId 20
    // become enemyId 10 and userId 20. The two flags keep their names here and are added again
    // below, negated, so the later value has to win.
    for (const JSONMember& member : pvp) mirrored.Add(OtherKey(member.key), member.value);
    return mirrored.Add("starter", !pvp.GetBoolean("starter")).Add("myTurn", !pvp.GetBoolean("myTurn"));
  }

  /// Anything that a player on turn could choose: allowed for the most part, but not always.
  StatePvpMove AnyMove(const GameManager& side) {
    Positions able;
    if (side.getSpellCard() && side.getSpellCard()->isCanMove() && side.getSpellCard()->getMana() <= side.getMana())
      able.push_back(0);
    for (const UserPvpCard* card : side.getMyDeck())
      if (card->isCanMove()) able.push_back(card->getPosition());
    // With nobody able to move, any place from 0 to 4 is tried, which also covers refused moves.
    // The check for empty is needed because Pick(0, -1) would divide by zero.
    std::int32_t from = able.empty() ? Pick(0, 4) : able[Pick(0, static_cast<int>(able.size()) - 1)];
    const UserPvpCard* card = from == 0 ? side.getSpellCard() : side.getMyCard(from);
    Positions attacks = side.getTargets(from), casts = side.getFriendlyTargets(from);
    // A cast is chosen when there is nothing to attack, even if it has no targets either. With
    // both kinds of target available, it is an even chance.
    bool cast = attacks.empty() || (!casts.empty() && One(2));
    StatePvpMove move{
        side.getUserId(), from, cast ? GameManager::MOVE_CAST : GameManager::MOVE_ACTION_ATTACK, {}, 0, 0};
    Positions& choice = cast ? casts : attacks;
    std::shuffle(choice.begin(), choice.end(), random);
    // The card is null when the chosen place has none, and then the move carries no targets.
    // Otherwise the first ones of the shuffled list are taken, so a count of 2 out of 1, 2, 3
    // gives a random pair.
    int count = !card ? 0 : cast ? card->getCastTargetsCount() : card->getTargetsCount();
    for (std::int32_t position : choice)
      if (static_cast<int>(move.targets.size()) < count) move.targets.push_back(position);
    return move;
  }

  /// A card for a place where one died. Some players do it at once, others only when nobody is left to move.
  std::optional<UserPvpCard> AnyResurrection(const GameManager& side) {
    bool able = std::ranges::any_of(side.getMyDeck(), [](const auto* card) { return card->isCanMove(); });
    // The chance is drawn only while somebody can still move. With all cards spent and a summon
    // left, the answer is a card as soon as a dead one is found.
    if (side.getResurrectCards() < 1 || (able && !One(4))) return {};
    for (const UserPvpCard* card : side.getMyDeck())
      if (card->isDead()) {
        UserPvpCard fresh = CardDataCollection::GetCardObject(AnyCard(), 1, side.getUserId(), card->getPosition());
        fresh.setQuality(Pick(0, 2));
        fresh.setShield(One(4));
        return fresh;
      }
    return {};
  }

  bool One(int in) { return Pick(1, in) == 1; }
  // Both ends are included: Pick(5, 100) takes a remainder of 96, from 0 to 95, and adds 5. The
  // end must not lie below the start. A plain remainder gives the same numbers with every standard
  // library, which std::uniform_int_distribution does not promise.
  int Pick(int from, int to) { return from + static_cast<int>(random() % static_cast<std::uint64_t>(to - from + 1)); }

private:
  static std::string OtherKey(const std::string& key) {
    static const std::vector<std::pair<std::string, std::string>> pairs = {
        {"me", "target"},
        {"userId", "enemyId"},
        {"timeOut", "enemyTimeOut"},
        {"seed", "enemySeed"},
        {"mana", "enemyMana"},
        {"spellCard", "enemySpellCard"},
        {"firstCrit", "enemyFirstCrit"},
        {"spellFFProbability", "enemySpellFFProbability"},
        {"spellsPool", "enemySpellsPool"},
        {"changeSpellAfterUse", "enemy\u0421hangeSpellAfterUse"},
        {"resurrectCards", "enemyResurrectCards"},
        {"checkRes", "enemyCheckRes"},
        {"canMoveAfterRes", "enemyCanMoveAfterRes"},
        {"hideCardAfterRes", "enemyHideCardAfterRes"}};
    // Each pair works in both directions, so mirroring twice restores the keys. Keys without a
    // pair, such as tournamentType, stay as they are; a new key that Start writes for both sides
    // needs a pair here.
    for (const auto& [mine, theirs] : pairs) {
      if (key == mine) return theirs;
      if (key == theirs) return mine;
    }
    return key;
  }

  static constexpr int Variants = 3;
  // Covers the abilities numbered below Damage, so Damage itself gets no card. Ids run from 100
  // without gaps, which AnyCard needs.
  static constexpr int Count = static_cast<int>(Ability::Damage) * Variants;
  int AnyCard() { return Pick(100, 100 + Count - 1); }

  /// Every ability with three sets of numbers, as cards and as spells; and the skeleton.
  static void LoadDefinitions() {
    // The collection is shared by the whole process, so later fights reuse it.
    if (CardDataCollection::IsLoaded()) return;
    // A local generator with a fixed seed keeps the definitions the same whatever seed the fight
    // has, and leaves the fight's own draws untouched.
    std::mt19937_64 random(1);
    auto pick = [&](int from, int to) { return from + static_cast<int>(random() % (to - from + 1)); };
    const char* criticals[] = {"", "damage", "heal", "mirror", "resist", "evasion"};
    JSONArray cards, spells;
    auto define = [&](int id, Ability ability, bool spell) {
      // Switching takes exactly two cards, so both target counts are fixed at 2 instead of drawn.
      bool pair = ability == Ability::SwitchCards;
      int attack = pick(0, 7), power = pick(1, 4);
      return JSONObject()
          .Add("cardId", id)
          .Add("name", "card " + std::to_string(id))
          .Add("baseRange", spell ? 3 : pick(1, 3))
          .Add("attackType", pick(1, 2))
          .Add("targetsCount", pair ? 2 : pick(1, 3))
          .Add("castType", WordOf(ability))
          .Add("canCast", IsFriendlyCast(ability))
          .Add("castMaxTimes", pick(IsFriendlyCast(ability) ? 1 : 0, spell ? 9 : 3))
          .Add("castTargetsCount", pair ? 2 : pick(1, 3))
          .Add("castPower", power)
          .Add("castSubPower", pick(0, 150))
          .Add("criticalType", criticals[pick(0, 5)])
          .Add("stats",
               JSONArray().Add(JSONObject().Add("attack", attack).Add("power", power).Add("health", pick(3, 15))));
    };
    for (int i = 0; i < Count; ++i) {
      // Whole division gives three neighbours the same ability: 0, 1 and 2 give ability 0, while
      // 3, 4 and 5 give ability 1. The spell and the card with one id are drawn separately and
      // differ in their numbers.
      auto ability = static_cast<Ability>(i / Variants);
      spells.Add(define(100 + i, ability, true));
      // Only a spell can move cards, for a card's own place would count as a target.
      cards.Add(define(100 + i, ability == Ability::SwitchCards ? Ability::None : ability, false));
    }
    // The reach and attack type drawn in define are replaced by 1, which again needs the later
    // value to win.
    cards.Add(define(GameManager::SKELETON_ID, Ability::None, false).Add("baseRange", 1).Add("attackType", 1));
    CardDataCollection::Init(JSONObject().Add("cards", cards).Add("cardsSize", cards.Length()).Add("spells", spells),
                             0);
  }

  JSONObject CardRecord(int id, int position) {
    CardData card = CardDataCollection::GetCard(id, 0, 1, 0, 0);
    // Health and attack are drawn afresh rather than taken from the definition, which only
    // supplies the power. Each is held in a variable because the current and original values must
    // start equal.
    int health = Pick(3, 15), attack = Pick(1, 7);
    return JSONObject()
        .Add("cardId", id)
        .Add("level", 1)
        .Add("position", position)
        .Add("attack", attack)
        .Add("attackOri", attack)
        .Add("health", health)
        .Add("healthOri", health)
        .Add("currentHealth", health)
        .Add("power", card.castPower)
        .Add("powerOri", card.castPower)
        .Add("hidden", !One(4))
        .Add("shield", One(8))
        .Add("quality", Pick(0, 2))
        .Add("evolution", Pick(0, 2))
        .Add("criticalDamage", Pick(1, 4))
        .Add("criticalChance", One(3) ? 0.0 : Pick(5, 100) * 1.0);
  }

  JSONObject SpellRecord() {
    // Place 0 marks the spell, as AnyMove expects. The record also carries two random cards for
    // spells that bring cards back.
    return CardRecord(AnyCard(), 0)
        .Add("mana", Pick(1, 6))
        .Add("targetsRandom", One(3) ? Pick(1, 4) : 0)
        .Add("castTargetsRandom", One(4) ? Pick(1, 3) : 0)
        .Add("respawnCard", JSONArray().Add(CardRecord(AnyCard(), 1)).Add(CardRecord(AnyCard(), 1)));
  }

  std::mt19937_64 random;
};
