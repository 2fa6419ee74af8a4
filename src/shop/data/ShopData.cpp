/*
 * Turns the shop's JSON answer into typed records, most of which simply copy their fields. The
 * ShopData constructor hands each section to its record, and a section that is absent becomes
 * nullopt instead of an empty value. KeepMissing relies on that difference to carry some lists
 * over from the previous data. Training offers also read the player's own cards from DataPool, so
 * those must be loaded before an answer with "buyCards" is parsed.
 */
#include "shop/data/ShopData.h"

#include <algorithm>
#include <climits>

#include "base/Numbers.h"
#include "data/DataPool.h"
#include "shell/Log.h"

namespace {

// Whatever isn't an object under the key, including null, gives nullopt, so T's constructor only
// ever sees a real object.
template <class T>
std::optional<T> RecordAt(const JSONObject& answer, std::string_view key) {
  return answer.Get(key).IsObject() ? std::optional<T>(answer.GetObject(key)) : std::nullopt;
}

// Only the presence of the key counts: an empty array gives an empty list, not nullopt. That lets
// the server clear a list that KeepMissing would otherwise restore.
template <class T>
ShopData::List<T> ListAt(const JSONObject& answer, std::string_view key) {
  return answer.ContainsKey(key) ? ShopData::List<T>(ReadList<T>(answer.GetArray(key))) : std::nullopt;
}

// Counts from the answer's own "time", not the device's clock: with time 1000, moment 4600 gives
// 3600, and the past moment 400 gives -600. The clamp comes before the cast because converting a
// double outside int's range is undefined.
int SecondsFromAnswerTo(const JSONObject& answer, double moment) {
  return static_cast<int>(std::clamp<double>(moment - answer.GetNumber("time"), INT_MIN, INT_MAX));
}

}  // namespace

SalesInfo::SalesInfo(const JSONObject& json)
    : boostersText(json.GetString("boostersText")),
      goldPricesText(json.GetString("goldPricesText")),
      premiumsText(json.GetString("premiumsText")),
      buyCardsText(json.GetString("buyCardsText")),
      topText(json.GetString("topText")) {}

BusterInfo::BusterInfo(const JSONObject& json)
    : id(json.GetInt("id")),
      count(json.GetInt("count")),
      level(json.GetInt("level")),
      gold(json.GetInt("gold")),
      silver(json.GetInt("rewardSilver")),
      goldOld(json.GetInt("goldOld")),
      exp(json.GetInt("exp")),
      expWithoutBonus(json.GetInt("expWithoutBonus")),
      level_min(json.GetInt("levelMin")),
      min_card_level(json.GetInt("minCardLevel")),
      available(json.GetBoolean("available")),
      description(json.GetString("description")),
      chapter(json.GetInt("chapter")),
      particlesCount(json.GetInt("particlesCount")) {}

BoosterEventInfo::BoosterEventInfo(const JSONObject& json)
    : start(json.GetLong("start")), end(json.GetLong("end")), profit(json.GetInt("profit")) {}

BigBundleInfo::BigBundleInfo(const JSONObject& json)
    : typeId(json.GetInt("typeId")),
      saleId(json.GetInt("saleId")),
      start(json.GetLong("start")),
      end(json.GetLong("end")),
      purchaseCount(json.GetInt("purchaseCount")),
      maxPurchaseCount(json.GetInt("maxPurchaseCount")),
      gold(json.GetInt("gold")) {
  // JSON keys are text, so a key that isn't a number is dropped: {"12": 3, "x": 1} leaves only 12
  // → 3.
  for (const JSONMember& item : json.GetObject("items"))
    if (auto id = ParseInt(item.key)) items[*id] = item.value.AsInt();
}

TrainingInfo::TrainingInfo(const JSONObject& json, int key)
    : key(key),
      id(json.GetInt("cardId")),
      exp_new(json.GetInt("exp")),
      price(json.GetInt("silver")),
      price_old(json.GetInt("oldSilver")),
      exp_new100(json.GetInt("exp100")),
      price100(json.GetInt("silver100")),
      gold(json.GetInt("gold")),
      gold100(json.GetInt("gold100")),
      tutorTrain(json.GetBoolean("tutorTrain")) {
  // The offer carries only the card's id and what the training gives; the card's present state
  // comes from the player's collection.
  DataPool::Card own = DataPool::MyCards.GetCard(id);
  if (!own) {
    Log::WriteToScreen("Training for card {0}, which the player doesn't own", id);
    // The offer stays in the list with the card's state at its defaults of 0 and false, so the
    // places of the offers after it don't shift.
    return;
  }
  exp = own->exp;
  level = own->level;
  evolution = own->evolution;
  quality = own->quality;
  isGold = own->is_gold;
}

GoldInfo::GoldInfo(const JSONObject& json)
    : id(json.GetString("id")),
      gold(json.GetInt("gold")),
      bonus(json.GetInt("bonus")),
      bonusGold(json.GetInt("bonusGold")),
      bonusSilver(json.GetInt("bonusSilver")),
      bonusParts(json.GetInt("bonusParts")),
      bonusKeys(json.GetInt("bonusKeys")),
      bonusDays(json.GetInt("bonusDays")),
      price(json.GetNumber("price")),
      currency(json.GetString("currency")),
      tag(json.GetString("tag")) {}

SilverInfo::SilverInfo(const JSONObject& json)
    : id(json.GetInt("id")), gold(json.GetInt("gold")), silver(json.GetInt("silver")), bonus(json.GetInt("bonus")) {}

KeysInfo::KeysInfo(const JSONObject& json)
    : id(json.GetInt("id")), gold(json.GetInt("gold")), keys(json.GetInt("keys")), bonus(json.GetInt("bonus")) {}

GemChance::GemChance(const JSONObject& json) : type(json.GetInt("typeId")), chance(json.GetInt("chance")) {}

GemBundleInfo::GemBundleInfo(const JSONObject& json)
    : id(json.GetInt("id")),
      silver(json.GetInt("silver")),
      gold(json.GetInt("gold")),
      count(json.GetInt("count")),
      chances(ReadList<GemChance>(json.GetArray("values"))) {}

GachaInfo::GachaInfo(const JSONObject& json)
    : keys(json.GetInt("keys")), dayLimit(json.GetInt("dayLimit")), count(json.GetInt("count")) {
  // Each range is an array of the least and the most. With one element only the least is set, and
  // with none both texts stay empty, so a missing bound reads as "" and not as 0.
  auto read = [ranges = json.GetObject("gachaValues")](const char* key, std::string& least, std::string& most) {
    JSONArray range = ranges.GetArray(key);
    if (range.Length() > 0) least = range.begin()[0].AsString();
    if (range.Length() > 1) most = range.begin()[1].AsString();
  };
  read("expCard", expCardMin, expCardMax);
  read("gems", gemsMin, gemsMax);
  read("gold", goldMin, goldMax);
  read("item", itemMin, itemMax);
  read("particles", particlesMin, particlesMax);
  read("silver", silverMin, silverMax);
}

DailyInfo::DailyInfo(const JSONObject& answer) {
  JSONObject prize = answer.GetObject("dailyPrize");
  gold = prize.GetInt("gold");
  silver = prize.GetInt("silver");
  particles = prize.GetInt("particles");
  keys = prize.GetInt("keys");
  exp = prize.GetInt("exp");
  lastDailyTake = prize.GetInt("lastDailyTake");
  timeAccess = prize.GetInt("timeAccess");
  // The two countdowns end at different moments: the gold's at the answer's "timeEnd", the gift's
  // at the prize's own timeAccess, which must be read before the next line uses it.
  remainingTimeGold = SecondsFromAnswerTo(answer, answer.GetNumber("timeEnd"));
  remainingTimeGift = SecondsFromAnswerTo(answer, timeAccess);
}

ShopData::ShopData(const JSONObject& answer)
    : nextAvailableBooster(RecordAt<BusterInfo>(answer, "nextAvailableBooster")),
      busters(ListAt<BusterInfo>(answer, "boosters")),
      boosterEvent(RecordAt<BoosterEventInfo>(answer, "boosterEvent")),
      golds(ListAt<GoldInfo>(answer, "goldPrices")),
      silvers(ListAt<SilverInfo>(answer, "silverPacks")),
      keys(ListAt<KeysInfo>(answer, "keysPacks")),
      premiums(ListAt<PremiumInfo>(answer, "premiums")),
      gems(ListAt<GemBundleInfo>(answer, "gemBundles")),
      gacha(RecordAt<GachaInfo>(answer, "gacha")),
      event_text(answer.GetString("action")),
      my_gold(answer.GetObject("user").GetInt("gold")),
      sales(ReadList<SaleToken>(answer.GetArray("salesList"))),
      sale_special(RecordAt<SaleSpecialInfo>(answer, "specialSale")),
      bigBundle(RecordAt<BigBundleInfo>(answer, "bigBundle")),
      tutorialDoubleGoldTime(answer.GetInt("tutorialDoubleGoldTime")),
      moderReward(answer.GetBoolean("moderReward")) {
  // RecordAt would pass only the nested object, but DailyInfo also needs "time" and "timeEnd" from
  // the top level.
  if (answer.Get("dailyPrize").IsObject()) daily.emplace(answer);
  // Without the key, cards stays nullopt and the day's end stays 0, which KeepMissing takes as the
  // sign to restore all three.
  if (!answer.ContainsKey("buyCards")) return;
  cards.emplace();
  // The size before the insertion is the offer's place in the server's list: 0 for the first, 1
  // for the second. Skipping or sorting entries here would make the keys point at other offers.
  for (const JSONValue& offer : answer.GetArray("buyCards"))
    cards->emplace_back(JSONObject(offer), static_cast<int>(cards->size()));
  cards_update_timer = SecondsFromAnswerTo(answer, answer.GetNumber("timeEnd"));
  dayEnd = answer.GetLong("timeEnd");
}

void ShopData::KeepMissing(const ShopData& previous) {
  // Takes a pointer to a member so that one lambda serves optionals of different types. A list
  // that is present but empty counts as present and is not replaced.
  auto keep = [&](auto member) {
    if (!(this->*member)) this->*member = previous.*member;
  };
  // Must run before cards is kept: afterwards cards may be filled from the previous data, and the
  // test would no longer show that the answer lacked it.
  if (!cards) cards_update_timer = previous.cards_update_timer, dayEnd = previous.dayEnd;
  keep(&ShopData::busters);
  keep(&ShopData::cards);
  keep(&ShopData::golds);
  // The constructor from an answer never fills abilities, so for freshly parsed data the previous
  // list is always taken over.
  keep(&ShopData::abilities);
  keep(&ShopData::premiums);
  keep(&ShopData::silvers);
  keep(&ShopData::daily);
}
