/*
 * Keeps the player's cards, squads and spells in static lists, fills card records from JSON and
 * orders them. Cards are held through shared pointers, so a change made in a record shows up
 * wherever that record is held. The collection and the squads are separate lists: UpdateCollection
 * replaces only the first, and UpdateCardInDecks carries a changed card into the second as a copy.
 */
#include "data/DataPool.h"

#include <algorithm>
#include <utility>

#include "base/Format.h"
#include "base/SafeMath.h"
#include "data/CardDataCollection.h"
#include "data/Gems.h"
#include "data/Player.h"

DataPool::MyCardsClass DataPool::MyCards;
DataPool::MyDeckClass DataPool::MyDeck;
std::vector<DataPool::SpellDataShort> DataPool::mySpells;

DataPool::CardDataShort::CardDataShort(const JSONObject& json) {
  // A missing object leaves the defaults, among them level 1.
  if (!json) return;
  id = json.GetInt("cardId");
  exp = BoundedAmount(json.GetInt("exp"));
  new_exp = BoundedAmount(json.GetInt("newExp"));
  level = BoundedAmount(json.GetInt("level"));
  position = json.GetInt("position");
  is_new = json.GetBoolean("isNew");
  new_card = json.GetBoolean("newCard");
  is_gold = json.GetBoolean("isGold");
  evolution = BoundedAmount(json.GetInt("evolution"));
  quality = BoundedAmount(json.GetInt("quality"));
  particlesCount = BoundedAmount(json.GetInt("particlesCount"));
  isCantSetDeck = json.GetBoolean("isCantSetDeck");
  critValue = BoundedAmount(json.GetInt("criticalValue"));
  critChance = json.GetNumber("criticalChance");
  canQuality = json.GetBoolean("canQuality");
  canEvolution = json.GetBoolean("canEvolution");
  canLevel = json.GetBoolean("canLevel");
}

// Clears just the three values that the fight screens set; the rest, position included, is kept.
DataPool::CardDataShort DataPool::CardDataShort::CopyOutsideFight() const {
  CardDataShort copy = *this;
  copy.critK = copy.overrideAttack = copy.overrideHealth = 0;
  return copy;
}

DataPool::CardDataShort::CardDataShort(int id, int exp, int level, int evolution, int quality, bool is_gold)
    : id(id), exp(exp), level(level), is_gold(is_gold), evolution(evolution), quality(quality) {}

// Overwrites these six fields and leaves the others alone, so a reused record keeps its old
// position, shards and flags.
void DataPool::CardDataShort::Set(int id, int exp, int level, int evolution, int quality, bool is_gold) {
  this->id = id;
  this->exp = exp;
  this->level = level;
  this->evolution = evolution;
  this->quality = quality;
  this->is_gold = is_gold;
}

bool DataPool::CardDataShort::IsLevelMax() const { return CardDataCollection::IsLevelMax(level); }
bool DataPool::CardDataShort::IsQualityMax() const { return Gems::IsMaxStage(quality); }

// The upgraded card goes first, then higher level, then more experience, then the lower id. Level
// 5 with 0 experience thus precedes level 4 with 900.
int DataPool::SortLevelId(const Card& a, const Card& b) {
  if (!a || !b) return 0;
  int upgraded = Player::UpgradeTimer().cardId;
  // Two records of the upgraded card skip this step; otherwise each would claim to come before the
  // other.
  if (a->id != b->id) {
    if (a->id == upgraded) return -1;
    if (b->id == upgraded) return 1;
  }
  if (a->level != b->level) return a->level > b->level ? -1 : 1;
  if (a->exp != b->exp) return a->exp > b->exp ? -1 : 1;
  return a->id < b->id ? -1 : a->id > b->id;
}

void DataPool::Sort(std::vector<Card>& cards) {
  // Empty pointers must go before sorting: SortLevelId calls them equal to every card, which is no
  // valid order for the sort.
  std::erase(cards, nullptr);
  std::ranges::sort(cards, [](const Card& a, const Card& b) { return SortLevelId(a, b) < 0; });
}

DataPool::Card DataPool::MyCardsClass::GetCard(int id) const {
  auto found = std::ranges::find_if(cards, [&](const Card& card) { return card && card->id == id; });
  return found == cards.end() ? nullptr : *found;
}

// The matching entries then share the one record passed in; nothing is copied. Without a match
// nothing happens.
void DataPool::MyCardsClass::SetCard(int id, const Card& data) {
  for (Card& card : cards)
    if (card && card->id == id) card = data;
}

void DataPool::MyCardsClass::AddCard(int id, const Card& data) {
  if (GetCard(id)) SetCard(id, data);
  else cards.push_back(data);
}

// Entries of decks must not be null, as they are read without a check. Cards added to the fallback
// squad are lost unless the caller stores it.
DataPool::Squad DataPool::MyDeckClass::GetDeck(int num) const {
  auto found = std::ranges::find_if(decks, [&](const Squad& squad) { return squad->id == num; });
  return found == decks.end() ? std::make_shared<MyCardsClass>() : *found;
}

DataPool::SpellDataShort::SpellDataShort(const JSONObject& json)
    : name(json.GetString("name")),
      description(json.GetString("description")),
      id(json.GetInt("cardId")),
      gacha(json.GetBoolean("gacha")) {}

DataPool::SpellDataShort::SpellDataShort(const SpellData& spell)
    : name(spell.name), description(spell.description), id(spell.id), gacha(spell.gacha) {}

std::string DataPool::SpellDataShort::ToString() const { return Format("[id={0}, name={1}]", id, name); }

// Compares the number of entries, not their ids, so it relies on the collection holding each card
// once.
bool DataPool::IsDeckFull() { return static_cast<int>(MyCards.cards.size()) == CardDataCollection::DeckSize; }

void DataPool::UpdateCardInDecks(int id, const Card& data) {
  if (!data) return;
  for (const Squad& squad : MyDeck.decks)
    for (Card& card : squad->cards) {
      if (!card || card->id != id) continue;
      // Each place gets a record of its own. Sharing `data` would make the position set below
      // change the collection's card too, and would bring fight values into the squad.
      auto changed = std::make_shared<CardDataShort>(data->CopyOutsideFight());
      changed->position = card->position;
      card = std::move(changed);
    }
}

// Puts new records in place; pointers taken earlier still work but no longer belong to the
// collection. The squads aren't touched.
void DataPool::UpdateCollection(const JSONArray& cards) {
  if (cards.Length() > 0) MyCards.cards = ReadCards(cards);
}

// Keeps the order of the answer, without sorting.
std::vector<DataPool::Card> DataPool::ReadCards(const JSONArray& cards) {
  std::vector<Card> list;
  for (const JSONValue& card : cards) list.push_back(std::make_shared<CardDataShort>(JSONObject(card)));
  return list;
}
