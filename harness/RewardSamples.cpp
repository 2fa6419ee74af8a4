/*
 * Holds a table of sample rewards, one or more for showing each kind of reward screen, and puts a
 * chosen one on the screen. `Give` grants the goods to the game's player through the practice
 * code, adds the words that are for display alone, and fills in chests where the sample names a
 * key for them. It then arranges the fight and league facts that go with the source and opens the
 * reward screen with the finished JSON. Samples are found by name or listed as a whole.
 */
#include "harness/RewardSamples.h"

#include <algorithm>
#include <stdexcept>

#include "data/Player.h"
#include "data/ResourceTags.h"
#include "fight/screen/table/FightFacts.h"
#include "harness/FightStage.h"
#include "harness/HeadlessGame.h"
#include "practice/reward/Grant.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/StateMachine.h"

namespace {

// The veteran has the cards 1 to 12, and lacks 13, 17 and 20.
constexpr char kCoins[] = R"({"gold": 25, "silver": 1400})";
// One new card, 13, besides experience for card 2, which the veteran already has.
constexpr char kCards[] = R"({"silver": 900, "cardExperience": {"2": 30}, "cards": [13]})";
// The shards are for 17, a card the veteran lacks, while the experience goes to 4, one they own.
constexpr char kShards[] = R"({"gold": 10, "silver": 600, "cardExperience": {"4": 25}, "shards": {"17": 10}})";
constexpr char kPlenty[] = R"({"gold": 60, "silver": 5200, "keys": 2, "experience": 15, "items": {"1": 2, "3": 1},
    "shards": {"5": 3}, "gems": [{"type": 2, "count": 4}]})";
constexpr char kWithBack[] = R"({"gold": 15, "silver": 700, "cardsBack": 2})";
// The choice mixes the owned cards 3 and 8 with the new card 13.
constexpr char kEventPick[] = R"({"silver": 500, "tokens": {"snowflake": 12}, "choices": [{"cards": [3, 13, 8]}]})";
constexpr char kGemPick[] = R"({"silver": 800, "choices": [{"gems": [{"type": 1, "count": 3}, {"type": 2, "count": 2},
    {"type": 3, "count": 1}]}]})";
// Not goods: the arena sample passes this as its words, so it reaches the reward without being
// granted.
constexpr char kLeague[] = R"({"league": {"leagueId": 12, "currentStars": 3, "stars": 5}, "appealCards": 3})";

using enum RewardSource;

// In each row come the name, the source, the goods to grant, the words to add as they are, the key
// for the chests and the chest itself. A row without a key, or with `nullptr` there, gets no
// chests from `Give`. Goods and words are parsed as JSON objects, so "{}" stands for nothing.
// Names should stay unique, as a search stops at the first match.
const RewardSample kRewardSamples[] = {
    {"none", None, kCards},
    {"shop", Shop, "{}", "{}", "buyBoosters", Chest(Chest::SHOP, 2)},
    {"present", Present, R"({"gold": 20, "silver": 1000, "premiumId": 1, "premiumHours": 24})"},
    {"exploration", Exploration, kShards, R"({"stars": 2})"},
    {"raid", Raid, kPlenty, R"({"boost": 3})"},
    {"arena", Arena, kCoins, kLeague},
    {"tournament", Tournament, kCoins, R"({"honor": 12})"},
    {"sale", Sale, R"({"gold": 100})", "{}", "boosters", Chest(Chest::DAILY_OFFER, 1)},
    {"auto-fight", AutoFight, kPlenty},
    {"clan-tower", ClanTower, kCards},
    {"starter-pack", StarterPack, R"({"gold": 200, "cards": [13]})", "{}", "boosters"},
    {"halloween", Halloween, kEventPick, "{}", nullptr, Chest(Chest::HALLOWEEN, 1)},
    {"new-level", NewLevel, R"({"gold": 25})", R"({"trainExp": 140})"},
    {"quest-daily", QuestDaily, kCoins},
    {"quest-chapter", QuestChapter, R"({"gold": 50, "spells": [1]})"},
    {"quest-mission", QuestMission, kCoins},
    {"quest-clan", QuestClan, kCoins},
    {"quest-chest", QuestChest, kShards, "{}", nullptr, Chest(Chest::SHOP, 1)},
    {"tournament-chest", TournamentChest, R"({"cardsBack": 2})", R"({"countRewards": 0})", nullptr,
     Chest(Chest::TOURNAMENT, 1)},
    {"clan-war-fight", ClanWarFight, kGemPick, R"({"prestige": 12})"},
    {"clan-war-result", ClanWarResult, R"({"cardsBack": 2})"},
    {"championship-main", ChampionshipMain,
     R"({"gold": 15, "cardsBack": 2, "choices": [{"gems": [{"type": 1, "count": 3}, {"type": 2, "count": 2}]}]})",
     R"({"gems": [{"type": 3, "size": 1, "count": 1, "haveCount": 7}]})"},
    {"championship-fight", ChampionshipFight, kCoins},
    {"shop-resources", ShopResources, R"({"silver": 25000})"},
    {"gacha", Gacha, "{}", "{}", "gachaRewards", Chest(Chest::GACHA, 1)},
    {"league", LeagueRewards, kCoins, "{}", "boosters"},
    {"clan-chest", ClanChest, R"({"shards": {"17": 10}, "cards": [6]})", "{}", nullptr, Chest(Chest::CLAN, 2)},
    {"duel", Duel, "{}"},
    {"duel-replay", DuelReplay, "{}"},
    {"free-chest", FreeChest, "{}", "{}", "buyBoosters"},
    {"towers", Towers, kCards},
    {"new-year-tree", NewYearTree, kEventPick, "{}", nullptr, Chest(Chest::NEW_YEAR, 1)},
    {"new-year", NewYear, kEventPick, "{}", nullptr, Chest(Chest::NEW_YEAR, 1)},
    {"big-bundle", BigBundle, kPlenty, "{}", nullptr, Chest(Chest::INVENTORY_BAG, 1)},
    {"valentine", Valentine, kEventPick},
    {"goblins-shop", GoblinsShop, kWithBack},
    {"goblins-fight", GoblinsFight, R"({"silver": 300, "tokens": {"goblinTokens": 8}})", "{}", "gachaRewards"},
    {"safe", Safe, "{}", R"({"value": 5000})"},
    {"safe-buy", SafeBuy, R"({"gold": 450})"},
};

// The goods are read into the practice code's own reward type, so a sample has to use the keys
// that type knows. What comes back is the JSON that the grant makes of them.
JSONObject GrantGoods(HeadlessGame& game, const char* goods) {
  return practice::Grant(game.Me(), practice::Read<practice::Reward>(JSONValue::Parse(goods)));
}

}  // namespace

std::span<const RewardSample> RewardSample::All() { return kRewardSamples; }

const RewardSample& RewardSample::Named(std::string_view name) {
  auto found = std::ranges::find(kRewardSamples, name, &RewardSample::name);
  // An unknown name throws rather than falling back to some sample, so a misspelt one shows at
  // once.
  if (found == std::end(kRewardSamples)) throw std::invalid_argument("no sample reward " + std::string(name));
  return *found;
}

void RewardSample::Give(HeadlessGame& game, bool isWin) const {
  JSONObject reward = GrantGoods(game, goods);
  // Added after the grant, so these members describe the reward without giving the player
  // anything.
  for (const JSONMember& word : JSONObject::Parse(words)) reward.Add(word);
  if (chestsKey) {
    JSONArray chests;
    // Any sample with a key gets the same two chests: one with the new card 20, one with
    // experience for the owned card 9.
    for (const char* content :
         {R"({"silver": 750, "cards": [20]})", R"({"silver": 320, "cardExperience": {"9": 40}})"}) {
      JSONObject one = GrantGoods(game, content);
      // Grants list their cards under "dropCards"; each chest repeats them under "cards".
      chests.Add(one.Add("cards", one.GetArray("dropCards")));
    }
    reward.Add(chestsKey, chests);
  }
  // Comes after the goods and the chests have been granted, so that what is told includes both.
  game.TellOfMe();

  // Both flags are written for every source, so a sample given earlier leaves nothing behind in
  // them.
  ArrangedFacts::running.fight_with_bot = source == Exploration;
  ArrangedFacts::running.current_enemy_data.is_tournament = source == Tournament;
  // The player stands at 2 of 5 stars in league 12, while the words of the arena sample speak of 3
  // current stars, so the two differ by one star.
  if (source == Arena) Player::league = {.id = 12, .stars = 2, .stars_max = 5};
  // Copies the win flag and the source instead of holding `this`, so the function doesn't depend
  // on the sample or on this call when it runs.
  auto adjust = [isWin, source = source](RewardData& data) {
    UIReward_v03::SetFightStatus(data, isWin, false);
    // Shows the step from level 16 to 17.
    if (source == NewLevel) UIReward_v03::SetNewLevel(data, 16, 17);
    if (source == ShopResources) data.customTitle = ResourceTags::GetNameOfResource(ResourceTags::Silver);
    // What follows is for the chapter quest alone; the other sources are done here.
    if (source != QuestChapter) return;
    data.trophy_data = TrophyData(JSONObject::Parse(R"({"chapter": 2, "cardId": 7, "limitSilver": 200})"));
    // The same spell, 1, that the goods of this sample grant.
    data.spells = ReadList<DataPool::SpellDataShort>(JSONArray::Parse(R"([{"cardId": 1}])"));
  };
  UIReward_v03::Show({.json = reward, .source = source, .chest = chest, .adjust = adjust});
}
