#pragma once

#include "reward/screen/RewardSource.h"

/// How each source's reward is read. The table of sources says which has which; most have `Common`.
namespace RewardParsers {

void Common(UIReward_v03& screen, RewardData& data, const JSONObject& json);
/// All goods in one chest: raids and big bundles.
void OneChest(UIReward_v03& screen, RewardData& data, const JSONObject& json);
void CardsAndResources(UIReward_v03& screen, RewardData& data, const JSONObject& json);
void StarterPack(UIReward_v03& screen, RewardData& data, const JSONObject& json);
void ChestPack(UIReward_v03& screen, RewardData& data, const JSONObject& json);
void Safe(UIReward_v03& screen, RewardData& data, const JSONObject& json);
void TournamentChest(UIReward_v03& screen, RewardData& data, const JSONObject& json);
void LeagueRewards(UIReward_v03& screen, RewardData& data, const JSONObject& json);
void ClanWarFight(UIReward_v03& screen, RewardData& data, const JSONObject& json);
void ClanWarResult(UIReward_v03& screen, RewardData& data, const JSONObject& json);
void ChampionshipMain(UIReward_v03& screen, RewardData& data, const JSONObject& json);
void ChampionshipFight(UIReward_v03& screen, RewardData& data, const JSONObject& json);
void Event(UIReward_v03& screen, RewardData& data, const JSONObject& json);
void NewYearTree(UIReward_v03& screen, RewardData& data, const JSONObject& json);
void GoblinsFight(UIReward_v03& screen, RewardData& data, const JSONObject& json);

/// One more chest for each draw of the lottery. Overwrites the record's own goods.
void ParseGachaReward(RewardData& data, const JSONObject& json);

}  // namespace RewardParsers
