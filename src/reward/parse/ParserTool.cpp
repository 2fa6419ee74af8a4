/*
 * Reads pieces of a reward's JSON into RewardData, one small parser for each kind of content. The
 * parsers share the Step signature, so ApplyParsers can run any selection of them in the order
 * given. Most write straight into the reward; the booster functions fill a single chest, and
 * MoveRewardToBooster carries what was already read from the reward into one. Order matters where
 * two parsers write the same field or where a move follows the reading.
 */
#include "reward/parse/ParserTool.h"

#include <stdexcept>
#include <utility>

#include "base/Format.h"

void ParserTool::ApplyParsers(RewardData& data, const JSONObject& json, std::initializer_list<Step> parsers) {
  for (Step parse : parsers)
    if (parse) parse(data, json);
}

void ParserTool::ParseCommonResources(RewardData& data, const JSONObject& json) {
  data.gold = json.GetInt("gold");
  data.silver = json.GetInt("silver");
  data.userExp = json.GetInt("userExp");
  data.energy = json.GetInt("energy");
  data.diamond = json.GetInt("diamond");
  data.pumpkin = json.GetInt("pumpkin");
  data.snowflake = json.GetInt("snowflake");
  data.hearts = json.GetInt("hearts");
  data.keys = json.GetInt("keys");
  data.ornament = json.GetInt("toys");
  // Tokens are replaced only if the key is there; the plain numbers above are overwritten each
  // time.
  if (json.ContainsKey("goblinTokens")) data.eventTokens = GoblinTokens(json.GetInt("goblinTokens"));
  // Has to come last, since it overwrites snowflake or hearts: with "snowflake" 5 and an arena
  // reward of type 1 and amount 10, snowflake ends as 10, not 15.
  ParseIceArenaReward(data, json);
}

void ParserTool::ParseIceArenaReward(RewardData& data, const JSONObject& json) {
  constexpr int kSnowflakes = 1, kHearts = 2;
  JSONObject reward = json.GetObject("iceArenaReward");
  if (!reward) return;
  int type = reward.GetInt("type");
  if (type != kSnowflakes && type != kHearts) throw std::runtime_error(Format("unknown ice arena reward {0}", type));
  (type == kSnowflakes ? data.snowflake : data.hearts) = reward.GetInt("amount");
}

void ParserTool::ParsePremium(RewardData& data, const JSONObject& json) {
  // Without the key an earlier premium stays as it is.
  if (JSONObject premium = json.GetObject("premium"))
    data.premium = RewardPremium{premium.GetInt("id"), premium.GetInt("hours")};
}

void ParserTool::ParseItems(RewardData& data, const JSONObject& json) {
  data.items = ReadList<ItemData::ShortData>(json.GetArray("items"));
}

void ParserTool::ParseParticles(RewardData& data, const JSONObject& json) {
  data.particles = ReadList<CardParticleData>(json.GetArray("particles"));
}

void ParserTool::ParseGems(RewardData& data, const JSONObject& json) {
  data.gems.clear();
  // The stock field sorts the gems: 0 goes to the plain list, anything else to the combined one.
  for (const GemData& gem : ReadList<GemData>(json.GetArray("gems")))
    (gem.stock != 0 ? data.gems_combined : data.gems).push_back(gem);
}

void ParserTool::ParseGoods(RewardData& data, const JSONObject& json) {
  ApplyParsers(data, json, {ParseCommonResources, ParsePremium, ParseItems, ParseParticles, ParseGems});
}

void ParserTool::ParseChooseGems(RewardData& data, const JSONObject& json) {
  data.choose_gems = ReadList<GemData>(json.GetArray("chooseGems"));
}

void ParserTool::ParseChooseCards(RewardData& data, const JSONObject& json) {
  data.choose_type = json.GetInt("saleType");
  data.choose_cards.clear();
  for (const JSONValue& set : json.GetArray("chooseDropCards"))
    if (set.IsList())
      data.choose_cards.push_back({ReadCards(JSONArray(std::get<std::shared_ptr<JSONList>>(set.data)))});
}

void ParserTool::ParseSpells(RewardData& data, const JSONObject& json) {
  data.spells = ReadList<DataPool::SpellDataShort>(json.GetArray("spell"));
}

void ParserTool::ParseCardBack(RewardData& data, const JSONObject& json) {
  if (JSONObject back = json.GetObject("cardsBack")) data.cardBack = CardBack(back);
}

void ParserTool::ParseBoosters(RewardData& data, const JSONObject& json) {
  data.boosters.clear();
  for (const JSONValue& element : json.GetArray("boosters")) {
    // The reference stays valid because nothing else is appended before the next turn of the loop.
    RewardBooster& booster = data.boosters.emplace_back();
    ParseCardsToBooster(booster, JSONObject(element));
    ParseParticlesToBooster(booster, JSONObject(element));
  }
}

void ParserTool::ParseCards(RewardData& data, const JSONObject& json) {
  // Replaces all chests with exactly one, even if there are no cards. Preparator_Common relies on
  // this when it takes the front chest, and chests that are to be kept must be added afterwards.
  data.boosters = {RewardBooster{.cards = ReadCards(json.GetArray("dropCards"))}};
}

// Stores none if there is no offer, so an earlier offer does not survive.
void ParserTool::ParseCardsUp(RewardData& data, const JSONObject& json) { data.cardsUpChoose = ParseCardsUp(json); }

std::optional<CardsUpChoose> ParserTool::ParseCardsUp(const JSONObject& json) {
  JSONObject offer = json.GetObject("cardsUp");
  if (!offer) return std::nullopt;
  return CardsUpChoose{ReadCards(offer.GetArray("cards")), ReadNumbers(offer.GetArray("availableUpgrades")),
                       offer.GetInt("id")};
}

void ParserTool::ParseCardsToBooster(RewardBooster& booster, const JSONObject& json) {
  // An empty or missing list leaves the chest's cards untouched.
  if (RewardCards cards = ReadCards(json.GetArray("dropCards")); !cards.empty()) booster.cards = std::move(cards);
}

void ParserTool::ParseParticlesToBooster(RewardBooster& booster, const JSONObject& json) {
  if (auto shards = ReadList<CardParticleData>(json.GetArray("particles")); !shards.empty())
    booster.particles = std::move(shards);
}

void ParserTool::MoveRewardToBooster(RewardData& data, RewardBooster& booster) {
  // The numbers overwrite those of the chest, and the exchange zeroes them in the reward, so that
  // nothing is counted both in the chest and beside it. The emptied reward can then take in the
  // next draw.
  booster.gold = std::exchange(data.gold, 0);
  booster.silver = std::exchange(data.silver, 0);
  booster.exp = std::exchange(data.userExp, 0);
  booster.pumpkin = std::exchange(data.pumpkin, 0);
  booster.snowflake = std::exchange(data.snowflake, 0);
  booster.hearts = std::exchange(data.hearts, 0);
  booster.eventTokens = std::exchange(data.eventTokens, {});
  booster.ornament = std::exchange(data.ornament, 0);
  booster.keys = std::exchange(data.keys, 0);
  auto move = [](auto& from, auto& to) {
    // Lists move only if they hold something: shards the chest already has survive when the reward
    // has none, but are replaced, not joined, when it has some.
    if (!from.empty()) to = std::exchange(from, {});
  };
  move(data.items, booster.items);
  move(data.particles, booster.particles);
  move(data.gems, booster.gems);
  move(data.gems_combined, booster.gems_combined);
  move(data.spells, booster.spells);
  if (data.premium) booster.premium = std::exchange(data.premium, {});
}

RewardCards ParserTool::ReadCards(const JSONArray& cards, bool canNewLevel) {
  RewardCards list;
  for (const JSONValue& card : cards) list.push_back(std::make_shared<RewardCard>(JSONObject(card), true, canNewLevel));
  return list;
}

std::vector<int> ParserTool::ReadNumbers(const JSONArray& numbers) {
  std::vector<int> list;
  for (const JSONValue& number : numbers) {
    // The test is on how the number is stored, so even 2.0 is refused if it is held as a double.
    if (!number.IsNumber() || std::holds_alternative<double>(number.data))
      throw JSONTypeError("a reward's list holds something that is no whole number");
    list.push_back(number.AsInt());
  }
  return list;
}
