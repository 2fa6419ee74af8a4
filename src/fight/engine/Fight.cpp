/*
 * Builds a running fight from the server's JSON, copies it, and writes it back from either side's
 * view. Reading goes from the cards to the decks, then to the managers and the round, and after
 * that to each side's own values. Both sides go through the same functions, with a table of key
 * names telling them apart. The cards lie in one store that both decks share, which lets a copy
 * redirect the references between them. The two managers point to each other and to the one round,
 * so both constructors link them.
 */
#include "fight/engine/Fight.h"

#include <stdexcept>

#include <fmt/format.h>

#include "fight/engine/CardJson.h"
#include "fight/engine/FightDefinitions.h"

namespace {

/// The names of one side's values: the own side's first, the opponent's second.
struct SideKeys {
  // The tables below fill these by position, so a new name needs its value at the same index in
  // both of them.
  const char *cards, *userId, *timeOut, *seed, *mana, *spellCard, *timeToSpell, *firstCrit, *countMove, *resurrectCards,
      *canMoveAfterRes, *hideCardAfterRes, *checkRes, *timeMove, *changeSpellAfterUse, *spellFFProbability, *spellsPool,
      *spellFromPool;
};

constexpr SideKeys Own = {"me",
                          "userId",
                          "timeOut",
                          "seed",
                          "mana",
                          "spellCard",
                          "timeToSpell",
                          "firstCrit",
                          "countMove",
                          "resurrectCards",
                          "canMoveAfterRes",
                          "hideCardAfterRes",
                          "checkRes",
                          "timeMove",
                          "changeSpellAfterUse",
                          "spellFFProbability",
                          "spellsPool",
                          "spellFromPool"};
constexpr SideKeys Enemy = {"target",
                            "enemyId",
                            "enemyTimeOut",
                            "enemySeed",
                            "enemyMana",
                            "enemySpellCard",
                            "enemyTimeToSpell",
                            "enemyFirstCrit",
                            "countEnemyMove",
                            "enemyResurrectCards",
                            "enemyCanMoveAfterRes",
                            "enemyHideCardAfterRes",
                            "enemyCheckRes",
                            "enemyMove",
                            "enemy\u0421hangeSpellAfterUse",  // the server writes a Cyrillic letter here
                            "enemySpellFFProbability",
                            "enemySpellsPool",
                            "enemySpellFromPool"};

// Cards are added in the order of the array, which becomes the walk order of the deck. A second
// card for a place is dropped without an error, while a place off the board or left empty throws.
Deck ReadDeck(const std::shared_ptr<CardStore>& store, const JSONObject& pvp, const char* key, std::int64_t userId) {
  Deck deck(store);
  for (const JSONValue& element : pvp.GetArray(key)) {
    JSONObject record(element);
    UserPvpCard card =
        FightDefinitions::Source().GetCardObject(record.GetInt("cardId"), record.GetInt("exp"), record.GetInt("level"));
    // The definition gives the card's basis, and the record then sets its state in this fight.
    UserPvpCardExtensions::SetCardByJSON(card, record, userId);
    if (!deck.Add(std::move(card)))
      throw std::invalid_argument(fmt::format("{}: no place {} on the board", key, record.GetInt("position")));
  }
  // The fight takes cards from their places without asking whether one is there, so all four have
  // to be filled.
  for (int position = 1; position <= 4; ++position)
    if (!deck[position]) throw std::invalid_argument(fmt::format("{}: no card on position {}", key, position));
  return deck;
}

void ReadSide(GameManager& side, const JSONObject& pvp, const SideKeys& keys) {
  auto spell = [&](const JSONObject& record) {
    return FightDefinitions::Source().GetSpellCardObject(record, side.getUserId());
  };
  side.setMana(pvp.GetInt(keys.mana));
  if (auto card = spell(pvp.GetObject(keys.spellCard))) side.setSpellCard(std::move(*card));
  side.setTimeToSpell(pvp.GetLong(keys.timeToSpell));
  side.setFirstCrit(pvp.GetBoolean(keys.firstCrit));
  side.setResurrectCards(pvp.GetInt(keys.resurrectCards));
  side.setCanMoveAfterRes(pvp.GetBoolean(keys.canMoveAfterRes));
  side.setHideCardAfterRes(pvp.GetBoolean(keys.hideCardAfterRes));
  side.setCheckRes(pvp.GetBoolean(keys.checkRes));
  side.setTimeMove(pvp.GetLong(keys.timeMove));
  side.setChangeSpellAfterUse(pvp.GetBoolean(keys.changeSpellAfterUse));
  side.setSpellFFProbability(pvp.GetInt(keys.spellFFProbability));
  std::vector<UserPvpSpell> pool;
  for (const JSONValue& element : pvp.GetArray(keys.spellsPool))
    if (auto card = spell(JSONObject(element))) pool.push_back(std::move(*card));
  side.setSpellsPool(std::move(pool));
  // A spell drawn from the pool stays one of it: what it gains in use counts when it is drawn again.
  std::int32_t drawn = pvp.GetInt(keys.spellFromPool) - 1;
  // The stored number counts from 1: 3 picks the pool's entry 2, and 0 gives -1, which leaves the
  // spell card read above. The pool has to be set by now, since the card is taken from it.
  if (drawn >= 0 && drawn < static_cast<std::int32_t>(side.getSpellsPool().size()))
    side.setSpellCard(side.getSpellsPool()[drawn]);
  // One key serves both sides.
  side.setTournamentType(pvp.GetInt("tournamentType"));
}

// Attack, health and power are written without bonus, damage and casts, while currentHealth and
// countCast are fields of their own. "poison" holds what the card calls damage.
JSONObject WriteCard(const UserPvpCard& card) {
  return JSONObject()
      .Add("cardId", card.getCardId())
      .Add("exp", card.getExp())
      .Add("level", card.getLevel())
      .Add("changeCardId", card.getChangeCardId())
      .Add("skinId", card.getSkinId())
      .Add("attack", card.getAttackWithoutBonus())
      .Add("attackRest", card.getAttackRest())
      .Add("attackOri", card.getAttackOri())
      .Add("health", card.getHealthWithoutDamage())
      .Add("healthOri", card.getHealthOri())
      .Add("currentHealth", card.getCurrentHealth())
      .Add("power", card.getPowerWithoutCasts())
      .Add("powerOri", card.getPowerOri())
      .Add("position", card.getPosition())
      .Add("hidden", card.isHidden())
      .Add("dead", card.isDead())
      .Add("canMove", card.isCanMove())
      .Add("moved", card.isMoved())
      .Add("shield", card.isShield())
      .Add("stunned", card.isStunned())
      .Add("countCast", card.getCountCast())
      .Add("poison", card.getDamage())
      .Add("hidePower", card.isHidePower())
      .Add("isGold", card.getGold())
      .Add("quality", card.getQuality())
      .Add("evolution", card.getEvolution())
      .Add("criticalDamage", card.getCriticalValue())
      .Add("criticalChance", card.getCriticalChance())
      .Add("critStep", card.getCritStep())
      .Add("precursor", card.getPrecursor())
      .Add("critStepAdv", card.getCritStepAdv())
      .Add("critK", card.getCritK())
      .Add("targetsCount", card.getTargetsCount());
}

// A card without a skill gets no "skill" key at all.
JSONObject WriteSkilled(const UserPvpCard& card) {
  JSONObject record = WriteCard(card), skill = UserPvpCardExtensions::SkillOf(card);
  return skill ? record.Add("skill", skill) : record;
}

// The necromancer is written only when it is a different card, and without a necromancer of its
// own, so the nesting ends after one level.
JSONObject WriteBoardCard(const UserPvpCard& card) {
  const UserPvpCard& necromancer = card.Necromancer();
  JSONObject record = WriteSkilled(card);
  bool isTakenOver = card.Is(Ability::ResSkeleton) && &necromancer != &card;
  return isTakenOver ? record.Add("necromancer", WriteSkilled(necromancer)) : record;
}

// A spell is written as a card with a few more fields. Its respawn cards go in without their
// skill.
JSONObject WriteSpell(const UserPvpSpell& spell) {
  JSONArray respawn;
  for (const UserPvpCard& card : spell.getRespawnCard()) respawn.Add(WriteCard(card));
  return WriteCard(spell)
      .Add("mana", spell.getMana())
      .Add("targetsRandom", spell.getTargetsRandom())
      .Add("castTargetsRandom", spell.getCastTargetsRandom())
      .Add("setScroll", spell.isScroll())
      .Add("respawnCard", respawn);
}

void WriteSide(JSONObject& pvp, const GameManager& side, const SideKeys& keys) {
  JSONArray cards, pool;
  // The deck's walk order becomes the order of the array, and ReadDeck restores it from there;
  // sorting by position would change later random choices.
  for (const UserPvpCard* card : side.getMyDeck()) cards.Add(WriteBoardCard(*card));
  for (const UserPvpSpell* spell : side.getSpellsPool()) pool.Add(WriteSpell(*spell));
  pvp.Add(keys.cards, cards)
      .Add(keys.userId, side.getUserId())
      .Add(keys.timeOut, side.getTimeOut())
      .Add(keys.seed, side.getSeed())
      .Add(keys.mana, side.getMana())
      .Add(keys.timeToSpell, side.getTimeToSpells())
      .Add(keys.firstCrit, side.isFirstCrit())
      .Add(keys.countMove, side.getCountMove())
      .Add(keys.resurrectCards, side.getResurrectCards())
      .Add(keys.canMoveAfterRes, side.isCanMoveAfterRes())
      .Add(keys.hideCardAfterRes, side.isHideCardAfterRes())
      .Add(keys.checkRes, side.isCheckRes())
      .Add(keys.timeMove, side.getTimeMove())
      .Add(keys.changeSpellAfterUse, side.isChangeSpellAfterUse())
      .Add(keys.spellFFProbability, side.getSpellFFProbability())
      .Add(keys.spellsPool, pool);
  const UserPvpSpell* spell = side.getSpellCard();
  // Both spell keys are left out when the side has no spell card.
  if (!spell) return;
  pvp.Add(keys.spellCard, WriteSpell(*spell));
  // Compares pointers, not contents: only a spell that is itself in the pool counts as drawn. The
  // first entry is written as 1, which ReadSide turns back into index 0.
  auto drawn = std::ranges::find(side.getSpellsPool(), spell);
  if (drawn != side.getSpellsPool().end()) pvp.Add(keys.spellFromPool, drawn - side.getSpellsPool().begin() + 1);
}

}  // namespace

std::shared_ptr<Fight> Fight::FromJSON(const JSONObject& pvp, std::int64_t localPlayer, bool recorded) {
  // A user id below 1 stands for the local player.
  const std::int64_t myId = pvp.GetLong("userId") >= 1 ? pvp.GetLong("userId") : localPlayer;
  auto store = std::make_shared<CardStore>();
  Deck mine = ReadDeck(store, pvp, Own.cards, myId);
  Deck theirs = ReadDeck(store, pvp, Enemy.cards, pvp.GetLong(Enemy.userId));
  std::shared_ptr<Fight> fight(new Fight(std::move(mine), std::move(theirs), pvp, myId));
  GameRound& round = fight->round;
  GameManager &my = fight->my, &enemy = fight->enemy;

  // A recorded fight keeps the initial round and move counts; the stored ones are passed over.
  if (!recorded) {
    round.setRound(pvp.GetInt("round"));
    my.setCountMove(pvp.GetInt(Own.countMove));
    enemy.setCountMove(pvp.GetInt(Enemy.countMove));
  }
  round.setWithoutCoolDown(recorded || pvp.GetBoolean("withoutCoolDown"));
  round.setCountStep(pvp.GetInt("countStep"));
  round.setFinish(pvp.GetBoolean("finish"));
  round.setCurrentTime(pvp.GetLong("currentTime"));
  round.setStartTime(pvp.GetLong("startTime"));
  // Asked for first, so that a record without it leaves the round's own value.
  if (pvp.ContainsKey("finishRound")) round.setFinishRound(pvp.GetInt("finishRound"));

  my.setStarter(pvp.GetBoolean("starter"));
  enemy.setStarter(!my.isStarter());
  my.setMyTurn(pvp.GetBoolean("myTurn"));
  enemy.setMyTurn(!my.isMyTurn());
  ReadSide(my, pvp, Own);  // after the turn, which sets the time of the move
  ReadSide(enemy, pvp, Enemy);

  my.checkState();
  enemy.checkState();
  // Set after checkState, so the stored result has the last word.
  if (pvp.GetBoolean("finish")) {
    my.setWinner(pvp.GetBoolean("winner"));
    enemy.setWinner(!my.isWinner());
    my.setDraw(pvp.GetBoolean("draw"));
    enemy.setDraw(my.isDraw());
  }
  return fight;
}

// Both managers work on the same two decks in swapped roles, so a change that one side makes to a
// card is seen by the other.
Fight::Fight(Deck mine, Deck theirs, const JSONObject& pvp, std::int64_t myId)
    : myDeck(std::move(mine)),
      enemyDeck(std::move(theirs)),
      my(myDeck, enemyDeck, myId, pvp.GetLong(Own.timeOut), pvp.Get(Own.seed).AsLong()),
      enemy(enemyDeck, myDeck, pvp.GetLong(Enemy.userId), pvp.GetLong(Enemy.timeOut), pvp.Get(Enemy.seed).AsLong()) {
  Link();
}

// Run by both constructors: copied managers have to refer to the round and the opponent of their
// own fight, not to those of the fight they were copied from.
void Fight::Link() {
  my.setGameRound(&round);
  enemy.setGameRound(&round);
  my.setEnemyGame(&enemy);
  enemy.setEnemyGame(&my);
}

// The store is copied once and given to both decks, so cards of the two sides can still refer to
// each other in the copy.
std::shared_ptr<Fight> Fight::Copy() const { return std::shared_ptr<Fight>(new Fight(*this, myDeck.Store()->Copy())); }

// Only the copy gets the new time-out; the fight it comes from keeps its own.
std::shared_ptr<Fight> Fight::WorkingCopy() const {
  std::shared_ptr<Fight> copy = Copy();
  for (GameManager* side : {&copy->my, &copy->enemy}) side->setTimeOut(3'000'000);
  return copy;
}

Fight::Fight(const Fight& other, const std::shared_ptr<CardStore>& store)
    : myDeck(other.myDeck, store),
      enemyDeck(other.enemyDeck, store),
      round(other.round),
      my(other.my, myDeck, enemyDeck),
      enemy(other.enemy, enemyDeck, myDeck) {
  Link();
}

// The side has to belong to this fight, because the round is taken from here. Passing the enemy
// side swaps the view: its cards are then written as "me" and the other side's as "target".
JSONObject Fight::ToJSON(const GameManager& side) const {
  const GameManager& other = *side.getEnemyGame();
  JSONObject pvp;
  pvp.Add("round", round.getRound())
      .Add("countStep", round.getCountStep())
      .Add("finish", round.isFinish())
      .Add("currentTime", round.getCurrentTime())
      .Add("startTime", round.getStartTime())
      .Add("withoutCoolDown", round.isWithoutCoolDown())
      .Add("finishRound", round.getFinishRound())
      .Add("starter", side.isStarter())
      .Add("myTurn", side.isMyTurn())
      .Add("winner", side.isWinner())
      .Add("draw", side.isDraw())
      .Add("tournamentType", side.getTournamentType());
  WriteSide(pvp, side, Own);
  WriteSide(pvp, other, Enemy);
  return pvp;
}

// Null for an id that is on neither side.
GameManager* Fight::SideOf(std::int64_t userId) {
  return my.getUserId() == userId ? &my : enemy.getUserId() == userId ? &enemy : nullptr;
}
