#pragma once

#include "reward/screen/RewardSource.h"

// How the reward of each source is read (`ParseJSON`, in parse/Parsers.cpp) and lined up (`Set`). The table in
// screen/RewardSource.cpp says which source has which.

/// Reads most rewards, and shows those that have no sequence of their own.
struct Preparator_Common {
  static void ParseJSON(UIReward_v03& screen, RewardData& data, const JSONObject& json) {
    ParseJSONStatic(screen, data, json);
  }
  /// For other parsers to begin with.
  static IRewardParser ParseJSONStatic;
  static IRewardPreparator Set;
};

// Fights and leagues: FightRewards.cpp
struct Preparator_Arena {
  static IRewardPreparator Set;
};
struct Preparator_Tournament {
  static IRewardPreparator Set;
};
struct Preparator_Duel {
  static IRewardPreparator Set;
};
struct Preparator_DuelReplay {
  static IRewardPreparator Set;
};
struct Preparator_TournamentChest {
  static IRewardParser ParseJSON;
  static IRewardPreparator Set;
};
struct Preparator_LeagueRewards {
  static IRewardParser ParseJSON;
  static IRewardPreparator Set;
};

// What is bought: ShopRewards.cpp
struct Preparator_ShopChest {
  static IRewardPreparator Set;
};
struct Preparator_StarterPack {
  static IRewardParser ParseJSON;
  static IRewardPreparator Set;
};
struct Preparator_BigBundle {
  static IRewardParser ParseJSON;
  static IRewardPreparator Set;
};
struct Preparator_ChestPack {
  static IRewardParser ParseJSON;
  static void Set(UIReward_v03& screen, RewardData& data) { SetChestPack(screen, data); }
  /// Also for the caskets that follow a fight against goblins.
  static IRewardPreparator SetChestPack;
  /// One more chest for each draw of the lottery. Overwrites the record's own goods.
  static void ParseGachaReward(RewardData& data, const JSONObject& json);
};
struct Preparator_GachaSkip {
  static IRewardPreparator Set;
};
struct Preparator_Resources {
  static IRewardPreparator Set;
};
struct Preparator_Safe_Buy {
  static IRewardPreparator Set;
};

// Bosses, raids, quests and levels: ProgressRewards.cpp
struct Preparator_Exploration {
  static IRewardPreparator Set;
};
struct Preparator_Raid {
  static IRewardParser ParseJSON;
  static IRewardPreparator Set;
};
struct Preparator_Quest {
  static IRewardPreparator Set;
};
struct Preparator_NewLevel {
  static IRewardPreparator Set;
};
struct Preparator_CardsAndResources {
  static IRewardParser ParseJSON;
  static IRewardPreparator Set;
};

// Clans and competitions: ClanRewards.cpp
struct Preparator_ChampionshipFight {
  static IRewardParser ParseJSON;
  static IRewardPreparator Set;
};
struct Preparator_ChampionshipMain {
  static IRewardParser ParseJSON;
  static IRewardPreparator Set;
};
struct Preparator_ClanWarFight {
  static IRewardParser ParseJSON;
  static IRewardPreparator Set;
};
struct Preparator_ClanWarResult {
  static IRewardParser ParseJSON;
};
struct Preparator_ClanChest {
  static IRewardPreparator Set;
  static void SendNextReward();
};

// Events: EventRewards.cpp
struct Preparator_Event {
  static IRewardParser ParseJSON;
  static IRewardPreparator Set;
};
struct Preparator_NewYearTree {
  static IRewardParser ParseJSON;
  static IRewardPreparator Set;
};
struct Preparator_GoblinsFight {
  static IRewardParser ParseJSON;
  static IRewardPreparator Set;
};
