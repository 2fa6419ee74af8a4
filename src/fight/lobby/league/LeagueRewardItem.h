#pragma once

#include <string>

#include "app/hud/FlyingResource.h"
#include "base/Json.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"

/// A league, or a tier of the legend, and what it gives.
struct LeagueItemData {
  int league_id = 0, legendRating = 0;
  std::string rewardType;
  int rewardValue = 0;   // how many; for a chest, which
  int rewardValue2 = 0;  // a gem's type, the card of shards, the number of chests, the chapter of items
  int rewardValue3 = 0;  // a gem's size
  int seasonRewardKeys = 0;
  bool available = false, rewarded = false;

  LeagueItemData() = default;
  explicit LeagueItemData(const JSONObject& json);
  bool Is(int id, int rating) const { return league_id == id && (id != 0 || legendRating == rating); }
};

/// The picture and number of a league's reward.
class LeagueRewardItem_Resource : public Component {
public:
  Ref<Label> value;
  Ref<Sprite> art;
  Ref<FlyingResource> flyingRes;
  FIELDS(LeagueRewardItem_Resource, value, art, flyingRes, OnArtClick)

  void Set(const LeagueItemData& data);
  void FlyResources(int count) { flyingRes->PlayWithExplosion(count, true); }
  void OnArtClick();

private:
  std::string hint;
};

/// One row of the leagues.
class LeagueRewardItem : public Component {
public:
  Ref<Label> league_num, legend_rating, keysLabel, reward_received;
  Ref<Sprite> league_avatar, otherLeagueFrame, leagueFlag, legend_cup;
  Ref<LeagueRewardItem_Resource> resource;
  Ref<FlyingResource> keys_res;
  Ref<Object> myLeagueGlows, myLeagueFrame, normal_league, legend_league, reward_object, resources_obj,
      first_league_obj;
  Ref<Button> green_btn;
  FIELDS(LeagueRewardItem, league_num, legend_rating, keysLabel, reward_received, league_avatar, otherLeagueFrame,
         leagueFlag, legend_cup, resource, keys_res, myLeagueGlows, myLeagueFrame, normal_league, legend_league,
         reward_object, resources_obj, first_league_obj, green_btn, OnTakeReward, OnAvatar, OnLegendCup, OnSwords)

  LeagueItemData my_data;
  bool TakingRewardIsProcess = false;

  void Set(const LeagueItemData& data);
  void SetGrayScaleLeague(bool state);
  void TakingReward(bool withAnim);
  void OnTakeReward();
  void OnAvatar();
  void OnLegendCup();
  void OnSwords();

  void OnEnabled() override;

private:
  void ShowTaken();
  Routine FlyReward();
};
