// How the reward of each source is read.

#include "app/services/InstallAttribution.h"
#include "data/PanelData.h"
#include "fight/screen/table/FightFacts.h"
#include "reward/parse/ParserTool.h"
#include "reward/prepare/PreparatorTool.h"
#include "reward/prepare/Preparator_Safe.h"
#include "reward/prepare/Preparators.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/Log.h"

namespace {

using Tool = ParserTool;

// Tells whether the resources are shown as the chest's contents. An exploration counts only when
// the fight was against a bot.
bool ComesOutOfTheChest(RewardSource source) {
  using enum RewardSource;
  return source == AutoFight || source == Raid || source == ClanTower || source == GoblinsFight || source == Towers ||
         (source == Exploration && FightFacts::fight_with_bot);
}

/// Chests that were bought or earned whole. Their cards never rise by themselves.
std::vector<RewardBooster> ReadWholeChests(const JSONArray& chests, std::string_view cardsKey) {
  std::vector<RewardBooster> boosters;
  for (const JSONValue& element : chests) {
    JSONObject chest(element);
    RewardBooster& booster = boosters.emplace_back();
    // The key differs by source: bought chests keep their cards under "cards", league chests under
    // "dropCards".
    booster.cards = Tool::ReadCards(chest.GetArray(cardsKey), false);
    booster.exp = chest.GetInt("userExp");
    booster.silver = chest.GetInt("silver");
    booster.particles = ReadList<CardParticleData>(chest.GetArray("particles"));
  }
  return boosters;
}

void ReportLeague(const RewardData& data) {
  constexpr int kRatingOfALeague = 500, kTopRating = 3500, kTopLegendLeague = 5;
  // A smaller league number is the better one here, so it is reported when it falls below the
  // stored one. Legend leagues below count the other way, upwards.
  if (data.league_id < PanelData::current.maxLeague) AttributionEvents::LeagueAchieved(data.league_id, 0);
  // Each 500 points make a step, less one: 1700 gives 3 - 1 = 2, 999 gives 0, and below 500 it is
  // -1. From 3500 on the formula would give 6 or more, so the result is held at 5.
  int legendLeague = data.pvp_rating < kTopRating ? data.pvp_rating / kRatingOfALeague - 1 : kTopLegendLeague;
  if (legendLeague > PanelData::current.maxLegendLeague) AttributionEvents::LeagueAchieved(0, legendLeague);
}

void ParseFightFigures(RewardData& data, const JSONObject& json) {
  data.limit_silver = json.GetBoolean("limit");
  data.limit_gold = json.GetBoolean("limitGold");
  data.pve_stars = json.GetInt("stars");
  // Without a league object its fields keep their values and nothing is reported.
  if (JSONObject league = json.GetObject("league")) {
    data.pvp_stars = league.GetInt("currentStars");
    data.pvp_stars_max = league.GetInt("stars");
    data.league_id = league.GetInt("leagueId");
    data.pvp_rating = league.GetInt("legendRating");
    ReportLeague(data);
  }
  data.appealCards = json.GetInt("appealCards");
  // At the top level "legendRating" is the change in rating; inside the league object the same key
  // is the rating itself.
  data.rating_delta = json.GetInt("legendRating");
  data.tourn_honor = json.GetInt("honor");
  data.was_winstreak = json.GetBoolean("winStreak");
  data.winstreak_honor = json.GetInt("winStreakHonor");
}

}  // namespace

void Preparator_Common::ParseJSONStatic(UIReward_v03& screen, RewardData& data, const JSONObject& json) {
  Tool::ParseGoods(data, json);
  data.booster_exp = Tool::ReadNumbers(json.GetArray("boosterExp"));

  // Makes the single chest that the next three lines work on, so it must precede them.
  Tool::ParseCards(data, json);
  PreparatorTool::GetNewCards(data, true);
  // The chest gets a copy of the experience, and the reward keeps its own unless the next line
  // moves it.
  data.boosters.front().exp = data.userExp;
  if (ComesOutOfTheChest(data.source)) Tool::MoveRewardToBooster(data, data.boosters.front());
  // Chests listed here replace the one just made, and for a sale "boosters" replaces them in turn.
  if (json.ContainsKey("buyBoosters")) data.boosters = ReadWholeChests(json.GetArray("buyBoosters"), "cards");
  if (data.source == RewardSource::Sale && json.ContainsKey("boosters")) Tool::ParseBoosters(data, json);

  Tool::ParseCardBack(data, json);
  ParseFightFigures(data, json);
  data.player_trainExp = json.GetInt("trainExp");
  data.isX10Reward = json.GetBoolean("dailyRewardX10");
  // Comes after the move, so this silver stays beside the chest and takes the place of the outer
  // value.
  if (JSONObject inner = json.GetObject("reward")) data.silver = inner.GetInt("silver");

  Tool::ParseChooseCards(data, json);
  screen.choosen_card_data.emplace();
  data.choose_particles = ReadList<CardParticleData>(json.GetArray("dropParticles"));
  Tool::ParseCardsUp(data, json);
  data.isSaleReward = json.GetBoolean("isSaleReward");
}

void Preparator_Raid::ParseJSON(UIReward_v03&, RewardData& data, const JSONObject& json) {
  Tool::ParseGoods(data, json);
  // The goods must be read first: the move takes them from the reward into a new chest and leaves
  // the reward empty but for energy and diamonds.
  Tool::MoveRewardToBooster(data, data.boosters.emplace_back());
  data.custom_int_1 = json.GetInt("boost");
}

void Preparator_BigBundle::ParseJSON(UIReward_v03& screen, RewardData& data, const JSONObject& json) {
  Preparator_Raid::ParseJSON(screen, data, json);
}

void Preparator_CardsAndResources::ParseJSON(UIReward_v03&, RewardData& data, const JSONObject& json) {
  Tool::ApplyParsers(data, json, {Tool::ParseGoods, Tool::ParseCards});
}

void Preparator_StarterPack::ParseJSON(UIReward_v03&, RewardData& data, const JSONObject& json) {
  // This clears the chest list, so it comes before the other chests are added.
  Tool::ParseBoosters(data, json);
  for (RewardBooster& booster : data.boosters) booster.CurrentChest = Chest(Chest::SHOP, 1);
  // The pack's own cards go in front, without the shop mark the loop has just set. With 2 boosters
  // and 3 draws the order is own cards, 2 shop chests, 3 gacha chests: 6 in all.
  data.boosters.insert(data.boosters.begin(), {.cards = Tool::ReadCards(json.GetArray("dropCards"))});
  // The goods are read after the draws, because each draw uses the same reward fields as a
  // workspace and would carry the pack's goods off into its chest.
  Tool::ApplyParsers(data, json, {Preparator_ChestPack::ParseGachaReward, Tool::ParseGoods});
}

void Preparator_ChestPack::ParseGachaReward(RewardData& data, const JSONObject& json) {
  for (const JSONValue& element : json.GetArray("gachaRewards")) {
    JSONObject draw(element);
    RewardBooster& booster = data.boosters.emplace_back(RewardBooster{.CurrentChest = Chest(Chest::GACHA, 1)});
    // Each draw is read into the reward itself and then moved to its chest. The move empties the
    // shared fields, which keeps one draw's resources out of the next chest.
    Tool::ApplyParsers(data, draw, {Tool::ParseGoods, Tool::ParseSpells, Tool::ParseCardsUp});
    Tool::ParseCardsToBooster(booster, draw);
    Tool::MoveRewardToBooster(data, booster);
  }
}

void Preparator_ChestPack::ParseJSON(UIReward_v03&, RewardData& data, const JSONObject& json) {
  ParseGachaReward(data, json);
}

void Preparator_Safe::ParseJSON(UIReward_v03&, RewardData& data, const JSONObject& json) {
  data.safeValue = json.GetInt("value");
}

void Preparator_TournamentChest::ParseJSON(UIReward_v03&, RewardData& data, const JSONObject& json) {
  Log::Write("JSON = {0}", json);
  Tool::ParseCardBack(data, json);
  // The dropped cards are a set to choose from here, not the contents of a chest.
  data.choose_cards = {RewardChoose{Tool::ReadCards(json.GetArray("dropCards"))}};
  data.choose_count = json.GetInt("countRewards");
}

void Preparator_LeagueRewards::ParseJSON(UIReward_v03& screen, RewardData& data, const JSONObject& json) {
  Tool::ApplyParsers(data, json,
                     {Tool::ParseCommonResources, Tool::ParseItems, Tool::ParseParticles, Tool::ParseChooseCards});
  screen.choosen_card_data.emplace();
  data.boosters = ReadWholeChests(json.GetArray("boosters"), "dropCards");
  // Only the presence of the key counts: an empty "dropCards" still makes a last chest, which
  // takes the resources and items. Without the key they stay in the reward.
  if (!json.ContainsKey("dropCards")) return;
  RewardBooster& booster = data.boosters.emplace_back();
  Tool::ParseCardsToBooster(booster, json);
  Tool::MoveRewardToBooster(data, booster);
}

void Preparator_ClanWarFight::ParseJSON(UIReward_v03&, RewardData& data, const JSONObject& json) {
  Tool::ApplyParsers(data, json, {Tool::ParseCommonResources, Tool::ParseGems, Tool::ParseChooseGems});
  data.prestige = json.GetInt("prestige");
}

void Preparator_ClanWarResult::ParseJSON(UIReward_v03&, RewardData& data, const JSONObject& json) {
  Tool::ParseCardBack(data, json);
}

void Preparator_ChampionshipMain::ParseJSON(UIReward_v03&, RewardData& data, const JSONObject& json) {
  Tool::ApplyParsers(data, json,
                     {Tool::ParseCommonResources, Tool::ParsePremium, Tool::ParseGems, Tool::ParseChooseGems,
                      Tool::ParseCards, Tool::ParseCardBack, Tool::ParseCardsUp});
}

void Preparator_ChampionshipFight::ParseJSON(UIReward_v03&, RewardData& data, const JSONObject& json) {
  data.pve_is_minion = true;  // its shield has no stars
  data.gold = json.GetInt("gold");
  data.silver = json.GetInt("silver");
  data.userExp = json.GetInt("userExp");
  data.pumpkin = json.GetInt("pumpkin");
  data.snowflake = json.GetInt("snowflake");
  data.hearts = json.GetInt("hearts");
  data.ornament = json.GetInt("ornament");
}

void Preparator_Event::ParseJSON(UIReward_v03&, RewardData& data, const JSONObject& json) {
  Tool::ApplyParsers(data, json,
                     {Tool::ParseCommonResources, Tool::ParsePremium, Tool::ParseParticles, Tool::ParseItems,
                      Tool::ParseBoosters, Tool::ParseCardsUp, Tool::ParseChooseCards});
  // Added after ParseBoosters, which clears the list; the event's own cards thus form the last
  // chest.
  if (json.ContainsKey("dropCards")) Tool::ParseCardsToBooster(data.boosters.emplace_back(), json);
  data.cardBacks = ReadList<CardBack>(json.GetArray("cardsBacks"));
  // The single back goes before those of the list: two in "cardsBacks" and one here make three,
  // with this one first.
  if (JSONObject back = json.GetObject("cardsBack")) data.cardBacks.emplace(data.cardBacks.begin(), back);
}

void Preparator_NewYearTree::ParseJSON(UIReward_v03&, RewardData& data, const JSONObject& json) {
  Tool::ApplyParsers(data, json,
                     {Tool::ParseCommonResources, Tool::ParseParticles, Tool::ParseChooseCards, Tool::ParseCards});
}

void Preparator_GoblinsFight::ParseJSON(UIReward_v03& screen, RewardData& data, const JSONObject& json) {
  Preparator_Common::ParseJSONStatic(screen, data, json);
  // For the GoblinsFight source the common step has already moved the goods into the first chest,
  // so the draws find those fields free and add their own chests behind it.
  Preparator_ChestPack::ParseGachaReward(data, json);
}
