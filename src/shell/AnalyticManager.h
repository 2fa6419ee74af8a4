/*
 * Carries reports of game events from static calls to the registered providers. A call on
 * AnalyticManager may first be dropped, for an amount below 1, an id already seen or a user id of
 * 0. What remains goes through Tell, which calls the IAnalytic method of the same name on each
 * provider in turn. All checked ids share one set, so an id used for one kind of report also
 * silences another kind.
 */
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/Json.h"
#include "data/RewardCommon.h"

/// What a resource came from or went to.
enum class ItemType : int {
  // Numbered from 0 by position, so a value put in the middle renumbers those after it.
  Shop,
  Card,
  Boss,
  Clan,
  Prize,
  Quest,
  Arena,
  Tournament,
  Champ,
  Donate,
  Sale,
  Player,
  Energy,
  DailySale,
  StarterPack,
  SpecialSale,
  ArenaSeason,
  ArenaLeague,
  Fight,
  User,
};

// The unit in which ResourceGet and ResourceSink state their amount. Numbered by position like
// ItemType, so the order matters to whoever uses the number.
enum class Currency : int {
  gold,
  silver,
  energy,
  diamond,
  exphero,
  expcard,
  expclan,
  cardlvl,
  throphie,
  live,
  honor,
  card,
  prestige,
  goldclan,
  silverclan,
  bravery,
  heroism,
};

// Numbered from 1, so a zero value names no network.
enum class SocialNetworkTypes : int { GooglePlay = 1, AppStore = 2, Facebook = 3 };

/// The steps of the tutorials, by the numbers under which they are reported.
enum class TutorialSteps : int {
  // Providers get these very numbers, so a changed one makes the step a different one in the
  // reports. The gaps leave room for new steps: 125 sits between 120 and 130 without moving
  // either.
  STEP1_FIGHT_START = 10,
  SAVE_PLAYER = 20,
  STEP1_FIGHT_REWARD = 30,
  STEP2_CLICK_COLLECTION = 40,
  STEP2_UPGRADE = 50,
  STEP2_GET_GOLD = 60,
  STEP2_UPGRADE_BOOST = 70,
  STEP2_UPGRADE_COMPLETE = 80,
  STEP2_FIGHT_START = 90,
  STEP3_FIGHT_REWARD = 100,
  STEP3_UPGRADE = 110,
  STEP3_UPGRADE_BOOST = 120,
  STEP3_UPGRADE_COMPLETE = 125,
  STEP4_CHANGE_CARD = 130,
  STEP4_FIGHT_START = 140,
  STEP4_FIGHT_REWARD = 150,
  STEP5_KEYS = 160,
  STEP5_GACHA1 = 170,
  STEP5_GACHA2 = 180,
  STEP5_IMPORTANT_INFO = 190,
  STEP5_IMPORTANT_INFO_CLOSE = 200,
  STEP5_FIGHT_START = 210,
  STEP6_FIGHT_REWARD = 220,
  STEP6_GOLD = 230,
  STEP6_FIGHT_START = 240,
  STEP7_FIGHT_REWARD = 250,
  STEP7_HEROISM = 260,
  STEP7_FIGHT_START = 270,
  STEP8_FIGHT_REWARD = 280,
  STEP8_TRAINING = 290,
  STEP8_FIGHT_START = 300,
  STEP9_FIGHT_REWARD = 310,
  STEP9_SALE = 320,
  // The STEP15 values lie between STEP9 and STEP10, so the order of the numbers is not that of the
  // names.
  STEP15_FIGHT_COMPLETE = 321,
  STEP15_CARD_SELECT = 322,
  STEP15_CARD_QUALITY = 323,
  STEP15_FIGHT_START = 324,
  STEP15_FIGHT_MANA = 325,
  STEP15_FIGHT_FINISH = 326,
  STEP15_SPELLBOOK = 327,
  STEP10_EXPLORATION = 330,
  STEP10_RAID_SQUAD = 331,
  STEP10_RAID = 340,
  STEP11_MAIN = 350,
  STEP12_SECOND_SQUAD = 360,
  STEP12_ARENA = 370,
  STEP13_ARENA_COMPLETE = 380,
  STEP13_LEAGUE_REWARD = 390,
  STEP14_QUESTS = 400,
  STEP14_DAILY = 410,
  STEP14_STORY = 420,
  STEP14_STARTER_PACK = 430,
  STEP16_LEAGUE = 440,
  STEP16_CARD_PARTICLES = 450,
  STEP16_CARD_EVOLUTION = 460,
  STEP16_SQUAD_EVOLUTION = 470,
  STEP16_FIGHT_START = 480,
  STEP16_FIGHT_CRIT = 490,
};

/// Somebody who is told what happens to the player. Each takes what it cares about.
class IAnalytic {
public:
  using Text = const std::string&;
  // The manager deletes providers through pointers to this type, so the destructor has to be
  // virtual.
  virtual ~IAnalytic() = default;

  // The bodies are empty rather than pure, so a provider overrides what it reports and ignores the
  // rest. Overrides must repeat the parameter types exactly: Tell calls through pointers to these
  // methods, and a differing signature would hide the method instead of overriding it.
  virtual void Purchase(Text currency, float amount, Text itemType, Text itemId, Text cartType, Text receipt,
                        Text signature, Text transaction_id) {}
  // Through AnalyticManager the amount is at least 1; purchaseAmount arrives unchecked.
  virtual void ResourceGet(ItemType type, Text item_id, Currency currency, int amount, int purchaseAmount) {}
  virtual void ResourceSink(ItemType type, Text item_id, Currency currency, int amount, int purchaseAmount) {}
  // The id is the number of a TutorialSteps value: STEP2_UPGRADE arrives as 50.
  virtual void TutorialStart(int tutorial_id) {}
  virtual void TutorialFinish(int tutorial_id, Text data) {}
  virtual void QuestStart(int chapter_id, int quest_id) {}
  virtual void QuestFinish(int chapter_id, int quest_id) {}
  virtual void QuestChapterStart(int chapter_id) {}
  virtual void QuestChapterFinish(int chapter_id) {}
  virtual void ClanTaskStart(int task_id) {}
  virtual void ClanTaskFinish(int task_id) {}
  virtual void ClanTaskFail(int task_id, int progress) {}
  virtual void MissionStart(int mission_id) {}
  virtual void MissionFinish(int mission_id) {}
  virtual void MissionFail(int mission_id, int progress) {}
  virtual void AdventureChapterStart(int chapter_id) {}
  // The start is spelled with Adventure and the finish with Adventures; an override has to follow
  // each spelling.
  virtual void AdventuresChapterFinish(int chapter_id) {}
  virtual void ChampionshipProgress(int day, int round) {}
  virtual void AdventuresProgress(int chapter_id, int boss_id, int stars) {}
  virtual void AdventureGrindStart(int chapter_id, int boss_id, int stars) {}
  virtual void AdventureGrindFinish(int chapter_id, int boss_id, int stars, bool is_win) {}
  virtual void TournamentProgressStart(int chest_multiplier) {}
  virtual void TournamentProgressFinish(int chest_multiplier) {}
  virtual void ClanWarProgress(int type) {}
  virtual void ArenaProgressStart(int league_id) {}
  virtual void ArenaProgressFinish(int league_id) {}
  virtual void LevelUp(int level, int gold, int silver) {}
  virtual void SavePlayer(Text name, int avatar_id, bool first_save) {}
  virtual void UserIdChanged(std::int64_t user_id, int level) {}
  virtual void SocialNetworkConnect(SocialNetworkTypes type) {}
};

/// The one door for reports of what happens to the player. Drops repeats and passes the rest on to everybody who
/// listens; nothing comes back.
class AnalyticManager {
public:
  using Text = const std::string&;

  /// True the first time that this run of the game sees the id.
  static bool ValidateId(Text id);
  // Takes ownership and keeps the provider from then on. Providers hear reports in the order in
  // which they were added, and a newcomer isn't told of earlier ones.
  static void AddProvider(std::unique_ptr<IAnalytic> provider);

  // Passed on at each call, even for a transaction_id that was reported before.
  static void Purchase(Text currency, float amount, Text itemType, Text itemId, Text cartType, Text receipt,
                       Text signature, Text transaction_id) {
    Tell(&IAnalytic::Purchase, currency, amount, itemType, itemId, cartType, receipt, signature, transaction_id);
  }
  /// `unique_id` names what brought the resource, so that one answer counts once; empty: it always counts.
  static void ResourceGet(ItemType type, Text item_id, Currency currency, int amount, int purchaseAmount,
                          Text unique_id = "") {
    // The amount is tested first, so a report of 0 doesn't use up the id: one of 5 under the same
    // id still gets through.
    if (amount >= 1 && IsNew(unique_id)) Tell(&IAnalytic::ResourceGet, type, item_id, currency, amount, purchaseAmount);
  }
  // Draws on the same seen ids as ResourceGet: after a gain under some id, a cost under that id is
  // dropped.
  static void ResourceSink(ItemType type, Text item_id, Currency currency, int amount, int purchaseAmount,
                           Text unique_id = "") {
    if (amount >= 1 && IsNew(unique_id))
      Tell(&IAnalytic::ResourceSink, type, item_id, currency, amount, purchaseAmount);
  }
  // Without an id the step is reported as often as this is called.
  static void TutorialStart(TutorialSteps step, Text unique_id = "") {
    if (IsNew(unique_id)) Tell(&IAnalytic::TutorialStart, static_cast<int>(step));
  }
  // Needs another unique_id than the start of the same step, or the finish is taken for a repeat.
  static void TutorialFinish(TutorialSteps step, Text data, Text unique_id = "") {
    if (IsNew(unique_id)) Tell(&IAnalytic::TutorialFinish, static_cast<int>(step), data);
  }
  // From here to ArenaProgressFinish no id is checked, so a repeated call is a repeated report.
  static void QuestStart(int chapter_id, int quest_id) { Tell(&IAnalytic::QuestStart, chapter_id, quest_id); }
  static void QuestFinish(int chapter_id, int quest_id) { Tell(&IAnalytic::QuestFinish, chapter_id, quest_id); }
  static void QuestChapterStart(int chapter_id) { Tell(&IAnalytic::QuestChapterStart, chapter_id); }
  static void QuestChapterFinish(int chapter_id) { Tell(&IAnalytic::QuestChapterFinish, chapter_id); }
  static void ClanTaskStart(int task_id) { Tell(&IAnalytic::ClanTaskStart, task_id); }
  static void ClanTaskFinish(int task_id) { Tell(&IAnalytic::ClanTaskFinish, task_id); }
  static void ClanTaskFail(int task_id, int progress) { Tell(&IAnalytic::ClanTaskFail, task_id, progress); }
  static void MissionStart(int mission_id) { Tell(&IAnalytic::MissionStart, mission_id); }
  static void MissionFinish(int mission_id) { Tell(&IAnalytic::MissionFinish, mission_id); }
  static void MissionFail(int mission_id, int progress) { Tell(&IAnalytic::MissionFail, mission_id, progress); }
  static void AdventureChapterStart(int chapter_id) { Tell(&IAnalytic::AdventureChapterStart, chapter_id); }
  static void AdventuresChapterFinish(int chapter_id) { Tell(&IAnalytic::AdventuresChapterFinish, chapter_id); }
  static void ChampionshipProgress(int day, int round) { Tell(&IAnalytic::ChampionshipProgress, day, round); }
  static void AdventuresProgress(int chapter_id, int boss_id, int stars) {
    Tell(&IAnalytic::AdventuresProgress, chapter_id, boss_id, stars);
  }
  static void AdventureGrindStart(int chapter_id, int boss_id, int stars) {
    Tell(&IAnalytic::AdventureGrindStart, chapter_id, boss_id, stars);
  }
  static void AdventureGrindFinish(int chapter_id, int boss_id, int stars, bool is_win) {
    Tell(&IAnalytic::AdventureGrindFinish, chapter_id, boss_id, stars, is_win);
  }
  static void TournamentProgressStart(int chest_multiplier) {
    Tell(&IAnalytic::TournamentProgressStart, chest_multiplier);
  }
  static void TournamentProgressFinish(int chest_multiplier) {
    Tell(&IAnalytic::TournamentProgressFinish, chest_multiplier);
  }
  static void ClanWarProgress(int type) { Tell(&IAnalytic::ClanWarProgress, type); }
  static void ArenaProgressStart(int league_id) { Tell(&IAnalytic::ArenaProgressStart, league_id); }
  static void ArenaProgressFinish(int league_id) { Tell(&IAnalytic::ArenaProgressFinish, league_id); }
  static void LevelUp(int level, int gold_current, int silver_current) {
    // Level 7 makes the id levelup7, so each level is reported once in a run, with the gold and
    // silver of the first call.
    if (IsNew("levelup" + std::to_string(level))) Tell(&IAnalytic::LevelUp, level, gold_current, silver_current);
  }
  static void SavePlayer(Text name, int avatar_id, bool first_save) {
    // The name alone makes the id: saving the same name with another avatar is a repeat and isn't
    // reported, while a new name is.
    if (IsNew("saveplayer_" + name)) Tell(&IAnalytic::SavePlayer, name, avatar_id, first_save);
  }
  static void UserIdChanged(std::int64_t user_id, int level) {
    // Other ids pass at each call, even unchanged, so a new level under the same id is reported
    // too.
    if (user_id != 0) Tell(&IAnalytic::UserIdChanged, user_id, level);
  }
  static void SocialNetworkConnect(SocialNetworkTypes type) { Tell(&IAnalytic::SocialNetworkConnect, type); }

private:
  // Takes is deduced from the method and Args from the call, so the two may differ where one
  // converts to the other. The arguments are passed by const reference and not forwarded, because
  // each provider needs them whole, not moved away by the one before.
  template <class... Takes, class... Args>
  static void Tell(void (IAnalytic::*operation)(Takes...), const Args&... args) {
    // With no provider the report is lost, yet an id checked before this is already marked as
    // seen.
    for (const auto& provider : analytic_providers) ((*provider).*operation)(args...);
  }
  // An empty id must not reach ValidateId, which would record it and so block all later reports
  // without an id.
  static bool IsNew(Text id) { return id.empty() || ValidateId(id); }

  // Being inline, it is defined here in the header and still is one list for all source files.
  static inline std::vector<std::unique_ptr<IAnalytic>> analytic_providers;
};

/// What a reward brought, summed up for the reports.
struct AnalyticReward {
  int sumCardsExp = 0;    // that cards gained
  int newCardsCount = 0;  // golden ones don't count
  RewardCommon rewardCommon;

  explicit AnalyticReward(const JSONObject& json);
};
using AnalyticRewardRecord = AnalyticReward;

/// The categories in which a report can tell of a player's progress.
struct Progressions {
  static constexpr const char* Adventures = "Adventures";
  static constexpr const char* AdventuresChapter = "AdventuresChapter";
  static constexpr const char* AdventuresFirstTime = "AdventuresFirstTime";
  static constexpr const char* Quest = "Quest";
  static constexpr const char* QuestChapter = "QuestChapter";
  static constexpr const char* Mission = "Mission";
  static constexpr const char* Arena = "Arena";
  static constexpr const char* Tournament = "Tournament";
  static constexpr const char* Champ = "Champ";
  static constexpr const char* Clanwar = "Clanwar";
  static constexpr const char* ClanTask = "ClanTask";
  static constexpr const char* Shop = "Shop";
  static constexpr const char* ShopDetail = "ShopDetail";
  static constexpr const char* Tutorial = "Tutorial";
  static constexpr const char* Save = "Save";
  static constexpr const char* RateGame = "RateGame";
  static constexpr const char* BossFight = "BossFight";
};
// Inherits the general categories, so AnalyticProgressions::Quest can be written as well as its
// own LevelupCard.
struct AnalyticProgressions : Progressions {
  static constexpr const char* LevelupCard = "LevelupCard";
  static constexpr const char* ChangeCard = "ChangeCard";
  static constexpr const char* Chest = "Chest";
  static constexpr const char* Task = "Task";
  static constexpr const char* ArenaFight = "ArenaFight";
  static constexpr const char* ArenaLeague = "ArenaLeague";
};

/// Names under which reports speak of buildings and cards.
namespace AnalyticTools {
// Building 3 at level 5 gives "Build SilverMine 5"; an id outside 1 to 4 puts Unknown in place of
// the name.
std::string GenClanBuildID(int id, int level);
/// Empty for a card that isn't listed.
std::string GetCardName(int card_id);
// Card 2 and level 3 give "Levelup Mage to 3".
std::string GenCardLevelUpID(int card_id, int level);
}  // namespace AnalyticTools
