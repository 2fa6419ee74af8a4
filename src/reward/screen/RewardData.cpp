/*
 * Builds cards and trophies from json or from stored card data, gathers a reward's resources into
 * one bundle, and writes rewards as text. The text is more than a log line: `RewardHash` compares
 * it to recognise a repeated reward, so adding or dropping a field changes which rewards count as
 * equal. `RewardData::ToString` puts it together from small helpers that go down through boosters
 * to single cards, and most values that are zero or unset leave no trace in it.
 */
#include "reward/screen/RewardData.h"

#include "base/Format.h"
#include "base/SafeMath.h"
#include "text/Counts.h"
#include "text/Loc.h"

namespace {

// An amount of 5 gives "[gold=5]", while zero or less gives an empty string, so callers can join
// the results without checking.
std::string AmountText(std::string_view name, int amount) {
  return amount > 0 ? Format("[{0}={1}]", name, amount) : "";
}
std::string FlagText(std::string_view name, bool isSet) { return isSet ? Format("[{0}=True]", name) : ""; }

// The general form needs a `ToString` on the entry. The plain overloads below win for their exact
// types: a card is held by pointer, and the other two are written out here.
std::string EntryText(const auto& entry) { return entry.ToString(); }
std::string EntryText(const CardPtr& card) { return card->ToString(); }
std::string EntryText(const RewardChoose&) { return "RewardChoose"; }
std::string EntryText(const GemData& gem) {
  return Format("[type={0}, size={1}, count={2}, need={3}]", gem.type, gem.size, gem.count, gem.need);
}

// One pair of brackets surrounds the whole list, and an empty list gives nothing, not even the
// opening.
std::string ListText(std::string_view opening, const auto& list) {
  if (list.empty()) return "";
  std::string text = Format("[{0}", opening);
  for (const auto& entry : list) text += EntryText(entry);
  return text + "]";
}

// Unlike `ListText`, it repeats the name for each entry: A and B under "item" become
// "[item=A][item=B]".
std::string EachText(std::string_view name, const auto& list) {
  std::string text;
  for (const auto& entry : list) text += Format("[{0}={1}]", name, EntryText(entry));
  return text;
}

}  // namespace

TrophyData::TrophyData(const JSONObject& json)
    : chapter(json.GetInt("chapter")),
      name(json.GetString("name")),
      chapter_name(json.GetString("chapterName")),
      chapter_hint(json.GetString("chapterHint")),
      card_id(json.GetInt("cardId")),
      limitSilver(json.GetInt("limitSilver")),
      keysChance(json.GetInt("keysChance")),
      missionGold(json.GetInt("missionGold")),
      missionSilver(json.GetInt("missionSilver")),
      countSpells(json.GetInt("countSpells")) {}

// The third text takes two amounts, gold before silver. In the fourth, `countSpells` serves twice:
// it selects the word form and is then written in front of it.
std::array<std::string, 4> TrophyData::BonusTexts() const {
  auto plus = [](int amount) { return "+" + FormatStringTool::ToStringWithSpaces(amount); };
  std::string spells = StringTools::GetProperNumeralString(
      countSpells, Loc::Get("новое заклинание"), Loc::Get("2 новых заклинания"), Loc::Get("5 новых заклинаний"));
  return {Format(Loc::Get("0 к лимиту серебра на Арене"), plus(limitSilver)),
          Format(Loc::Get("0 шанс найти ключ за каждый час набега"), plus(keysChance) + "%"),
          Format(Loc::Get("0 золота и 0 серебра к награде за миссии"), plus(missionGold), plus(missionSilver)),
          plus(countSpells) + " " + spells};
}

// One object shared by everyone who uses it. Only the pointer is const, so a change made to the
// card through it would show everywhere.
const CardPtr RewardCard::BlankCard = std::make_shared<RewardCard>();

// With `canNewLevel` false, `newLevel` stays 0 whatever the json says.
RewardCard::RewardCard(const JSONObject& json, bool newExpIsDelta, bool canNewLevel)
    : id(json.GetInt("cardId")),
      exp_before(json.GetInt("exp")),
      new_exp(json.GetInt("newExp")),
      level(json.GetInt("level")),
      newLevel(canNewLevel ? json.GetInt("newLevel") : 0),
      evolution(json.GetInt("evolution")),
      newEvolution(json.GetInt("newEvolution")),
      quality(json.GetInt("quality")),
      newQuality(json.GetInt("newQuality")),
      is_new(json.GetBoolean("newCard")),
      isGold(json.GetBoolean("isGold")),
      newCritValue(json.GetInt("newCriticalValue")),
      newCritChance(json.GetNumber("newCriticalChance")),
      canQuality(json.GetBoolean("canQuality")),
      canEvolution(json.GetBoolean("canEvolution")),
      canLevel(json.GetBoolean("canLevel")),
      currentParticles(json.GetInt("currParticles")),
      from_particles(json.GetBoolean("particlesDrop")),
      silver(json.GetInt("bonusSilver")) {
  // `new_exp` keeps the number as it was sent, and only `exp_after` depends on its meaning. With
  // `exp` 40 and `newExp` 10, a gain leads to 50 and a total to 10.
  exp_after = SafeAdd(new_exp, newExpIsDelta ? exp_before : 0);
}

// `exp_after` is worked out from `cardData` and not from the member `new_exp`, because members are
// initialised in the order of their declaration and `new_exp` comes later.
RewardCard::RewardCard(const DataPool::CardDataShort& cardData, bool newExpIsDelta, int new_level)
    : id(cardData.id),
      exp_before(cardData.exp),
      exp_after(SafeAdd(cardData.new_exp, newExpIsDelta ? cardData.exp : 0)),
      new_exp(cardData.new_exp),
      level(cardData.level),
      newLevel(new_level),
      evolution(cardData.evolution),
      quality(cardData.quality),
      is_new(cardData.is_new),
      isGold(cardData.is_gold) {}

// Uses `exp_before` and `level`, not `exp_after` and `newLevel`. Each call makes a new object, so
// changing the result leaves this card alone.
DataPool::Card RewardCard::GetCardDataShort() const {
  return std::make_shared<DataPool::CardDataShort>(id, exp_before, level, evolution, quality, isGold);
}

std::string RewardCard::ToString() const {
  return Format("[id={0},exp_before={1},exp_after={2},new_exp={3},level={4},newLevel={5}", id, exp_before, exp_after,
                new_exp, level, newLevel) +
         Format(",is_new={0},isGold={1},silver={2},evolution={3},quality={4}]", TrueOrFalse(is_new),
                TrueOrFalse(isGold), silver, evolution, quality);
}

std::string RewardBooster::ToString() const {
  std::string text = AmountText("gold", gold) + AmountText("silver", silver) + AmountText("userExp", exp) +
                     AmountText("energy", energy) + AmountText("keys", keys) + AmountText("pumpkin", pumpkin) +
                     AmountText("snowflake", snowflake) + AmountText("hearts", hearts);
  // Event tokens are written under the name they give themselves, so equal amounts of differently
  // named tokens yield different texts.
  if (eventTokens) text += AmountText(eventTokens->Name(), eventTokens->Amount);
  text += AmountText("ornament", ornament);
  if (premium) text += "[premium=RewardPremium]";
  return text + EachText("item", items) + EachText("particle", particles) + EachText("gem", gems) +
         EachText("spells", spells) + ListText("cards: ", cards);
}

std::string CardsUpChoose::GetTitle() const {
  // Only a single available upgrade gets a title of its own: {2} names the evolution. An empty
  // list or several entries, such as {1, 2}, become 0, which matches no case and falls to the
  // general title.
  switch (availableUpgrades.size() == 1 ? availableUpgrades.front() : 0) {
    case kLevel: return Loc::Get("плюс 1 уровень карте");
    case kEvolution: return Loc::Get("плюс 1 эволюция карте");
    case kQuality: return Loc::Get("плюс 1 качество карте");
    default: return Loc::Get("плюс 1 улучшение карте");
  }
}

// The designated initialisers must keep the order in which `RewardResources` declares its fields.
// The lists are copied, so the bundle can be split or combined without changing the reward.
RewardResources RewardData::GetResources() const {
  return {.gold = gold,
          .silver = silver,
          .exp = userExp,
          .energy = energy,
          .diamond = diamond,
          .pumpkin = pumpkin,
          .snowflake = snowflake,
          .hearts = hearts,
          .eventTokens = eventTokens,
          .ornament = ornament,
          .keys = keys,
          .premium = premium,
          .items = items,
          .particles = particles,
          .gems = gems,
          .limit_gold = limit_gold,
          .limit_silver = limit_silver};
}

std::string RewardData::ToString() const {
  std::string text = AmountText("gold", gold) + AmountText("silver", silver) + AmountText("userExp", userExp) +
                     AmountText("energy", energy) + AmountText("diamond", diamond) + AmountText("pumpkin", pumpkin) +
                     AmountText("keys", keys);
  // League 0 is a valid value and must appear in the text, so `AmountText`, which leaves out zero,
  // won't do here.
  if (league_id >= 0) text += Format("[league_id={0}]", league_id);
  text += AmountText("rating_delta", rating_delta) + AmountText("pvp_rating", pvp_rating);
  if (pve_stars > 0)
    text += Format("[pve_stars={0}, pve_stars_old={1}, pve_chapter={2}, pve_is_minion={3}]", pve_stars, pve_stars_old,
                   pve_chapter, TrueOrFalse(pve_is_minion));
  // A maximum alone is enough: 0 stars out of 3 is still written, as "[pvp_stars=0,
  // pvp_stars_max=3]".
  if (pvp_stars > 0 || pvp_stars_max > 0)
    text += Format("[pvp_stars={0}, pvp_stars_max={1}]", pvp_stars, pvp_stars_max);
  text += AmountText("tourn_honor", tourn_honor);
  if (was_winstreak || winstreak_honor > 0)
    text += Format("[winstreak={0}, winstreak_honor={1}]", TrueOrFalse(was_winstreak), winstreak_honor);
  text += FlagText("limit_gold", limit_gold) + FlagText("limit_silver", limit_silver) +
          FlagText("isSaleReward", isSaleReward);
  if (premium) text += "[premium=RewardPremium]";
  if (cardBack) text += "[cardBack=CardBack]";
  // The number of boosters and `choose_type` are part of the openings, so they appear only when
  // their list has entries.
  text += ListText(Format("boosters({0}): ", boosters.size()), boosters) +
          ListText(Format("choose_type={0}, ", choose_type), choose_cards) + AmountText("appealCards", appealCards);
  // The first entry opens the bracket and the later ones add a comma: 5 and 7 become
  // "[booster_exp=5,7]". The closing bracket needs its own check, or an empty list would leave a
  // stray one.
  for (size_t i = 0; i < booster_exp.size(); ++i) text += Format(i == 0 ? "[booster_exp={0}" : ",{0}", booster_exp[i]);
  if (!booster_exp.empty()) text += "]";
  text += ListText("items: ", items) + ListText("particles: ", particles) + ListText("gems: ", gems) +
          ListText("spells: ", spells);
  if (!customTitle.empty()) text += Format("[customTitle={0}]", customTitle);
  if (player_level_old > 0) text += Format("[player_level old={0}, new={1}]", player_level_old, player_level_new);
  text += AmountText("player_trainExp", player_trainExp);
  if (trophy_data) text += Format("[trophy chapter={0}]", trophy_data->chapter);
  if (is_win || is_draw || is_epic_win)
    text += Format("[is_win={0}, is_draw={1}, is_epic_win={2}]", TrueOrFalse(is_win), TrueOrFalse(is_draw),
                   TrueOrFalse(is_epic_win));
  // Compared with zero rather than passed to `AmountText`, so a negative value is written too.
  if (custom_int_1 != 0) text += Format("[custom_int_1={0}]", custom_int_1);
  if (isX10Reward) text += "[isX10Reward=true]";
  return text;
}
