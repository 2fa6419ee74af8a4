#pragma once

/// Where a reward comes from. It decides how the reward is read, how it is shown, and where the player goes afterwards.
enum class RewardSource {
  None,
  Shop,
  Present,
  Exploration,
  Raid,
  Arena,
  Tournament,
  Sale,
  AutoFight,
  ClanTower,
  StarterPack,
  Halloween,
  NewLevel,
  QuestDaily,
  QuestChapter,
  QuestMission,
  QuestClan,
  QuestChest,
  TournamentChest,
  ClanWarFight,
  ClanWarResult,
  ChampionshipMain,
  ChampionshipFight,
  ShopResources,
  Gacha,
  LeagueRewards,
  ClanChest,
  Duel,
  DuelReplay,
  FreeChest,
  Towers,
  NewYearTree,
  NewYear,
  BigBundle,
  Valentine,
  GoblinsShop,
  GoblinsFight,
  Safe,
  SafeBuy,
};

class JSONObject;
class UIReward_v03;
struct RewardData;

/// Fills a fresh record from the server's reward.
using IRewardParser = void(UIReward_v03& screen, RewardData& data, const JSONObject& json);
/// Turns the record into steps on the screen's queue.
using IRewardPreparator = void(UIReward_v03& screen, RewardData& data);

/// Asks for the screen to which a source leads.
using IWayBack = void();

/// A row of the table of sources.
struct RewardSourceRules {
  enum Trait {
    kRepeatable = 1,  // the same reward may come twice in a row
    kOwnSafe = 2,     // no visit to the safe follows it
    kNotForSafe = 4,  // bought, so that nothing of it goes into the safe
  };

  RewardSource source;
  IRewardPreparator* prepare;
  IRewardParser* parse;
  int traits = 0;
  IWayBack* wayBack = nullptr;  // none: to the screen that it was opened from

  bool Has(Trait trait) const { return traits & trait; }
  static const RewardSourceRules& Of(RewardSource source);
};
