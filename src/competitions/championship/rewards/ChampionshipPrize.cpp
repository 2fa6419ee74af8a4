/*
 * Builds prize records from the server's JSON and derives from them the few values that have no
 * field of their own. The JSON constructor reads a stage of the reward table, while Claimed reads
 * a granted reward, whose keys differ.
 */
#include "competitions/championship/rewards/ChampionshipPrize.h"

#include <algorithm>

ChampionshipPrize::DropCard::DropCard(const JSONObject& json)
    : cardId(json.GetInt("cardId")),
      exp(json.GetInt("exp")),
      nexExp(json.GetInt("newExp")),
      level(json.GetInt("level")),
      newLevel(json.GetInt("newLevel")),
      isGold(json.GetBoolean("isGold")) {}

ChampionshipPrize::ChampionshipPrize(const JSONObject& json)
    : json(json),
      type(json.GetInt("type")),
      count(json.GetInt("count")),
      part(json.GetBoolean("part")),
      gold(json.GetInt("gold")),
      silver(json.GetInt("silver")),
      exp(json.GetInt("exp")),
      premiumDays(json.GetInt("premiumDays")),
      cardLevel(json.GetInt("cardLevel")),
      cardCount(json.GetInt("cardCount")),
      dropCards(ReadList<DropCard>(json.GetArray("dropCards"))),
      gems(ReadList<GemData>(json.GetArray("gems"))) {}

ChampionshipPrize ChampionshipPrize::Claimed(const JSONObject& reward) {
  ChampionshipPrize prize;
  prize.json = reward;
  prize.gold = reward.GetInt("gold");
  prize.silver = reward.GetInt("silver");
  prize.exp = reward.GetInt("userExp");
  // Whole days only: 72 hours give 3, 36 give 1.
  prize.premiumDays = reward.GetObject("premium").GetInt("hours") / 24;
  if (JSONObject back = reward.GetObject("cardsBack")) prize.rewardCardBack.emplace(back);
  return prize;
}

// The extremes of an empty range are undefined, so the empty list is answered first, here and in
// the two methods below.
int ChampionshipPrize::GemMin() const { return gems.empty() ? 0 : std::ranges::min(gems, {}, &GemData::count).count; }
int ChampionshipPrize::GemMax() const { return gems.empty() ? 0 : std::ranges::max(gems, {}, &GemData::count).count; }

int ChampionshipPrize::GetChooseGemType() const {
  return gems.empty() ? 0 : std::ranges::min(gems, {}, &GemData::type).type;
}

// With cardLevel set, a cardCount of 3 gives 2 and a cardCount of 5 gives 0.
int ChampionshipPrize::cardLevelType() const {
  if (cardLevel == 0) return 0;
  return cardCount == 1 ? 1 : cardCount == 3 ? 2 : cardCount == 0 ? 3 : 0;
}
