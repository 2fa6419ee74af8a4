#pragma once

#include <optional>
#include <vector>

#include "competitions/clan_war/results/UIClanWarChestReward.h"
#include "competitions/clan_war/results/UIClanWarStatistic.h"

/// One of the clan's three best players.
class UIClanWarResult_TopUser : public Component {
public:
  Ref<Sprite> avatarSprite;
  Ref<Label> nameLabel, prestigeLabel;
  FIELDS(UIClanWarResult_TopUser, avatarSprite, nameLabel, prestigeLabel, OnClick)

  /// Nobody, or somebody without prestige, leaves the place empty.
  void Set(const UIClanWarRating::ClanData* data);
  void OnClick();

private:
  std::optional<UIClanWarRating::ClanData> m_data;
};

/// What the war has brought: the clan's place, its best players, its reward and the player's own, which is taken here.
class UIClanWarResult : public Component, public UIPopUpWindow {
public:
  struct PanelData {
    RewardCommon clanReward, personalReward;
    std::vector<UIClanWarRating::ClanData> prestigeRating;  // the best first
  };

  std::vector<Ref<UIClanWarResult_TopUser>> topUsers;
  Ref<Label> underTitleLabel, clanRewardGold, clanRewardSilver;
  Ref<Object> clanRewardBlock, clanAlreadyRewarded;
  Ref<Label> personalRewardGold, personalRewardSilver, personalRewardExp, personalRewardInfoLabel;
  Ref<Object> personalRewardInfo, personalRewardButton;
  Ref<UIClanWarChestReward> chestReward;
  Ref<UIClanWarResourceReward> resourcesReward;
  FIELDS(UIClanWarResult, topUsers, underTitleLabel, clanRewardGold, clanRewardSilver, clanRewardBlock,
         clanAlreadyRewarded, personalRewardGold, personalRewardSilver, personalRewardExp, personalRewardInfoLabel,
         personalRewardInfo, personalRewardButton, chestReward, resourcesReward, OnTakeReward, OnStatistic, OnHistory,
         Close)

  PanelData panelData;
  bool take = false;  // the player has tapped the button, and the answer hasn't come yet

  void Set(const PanelData& data);
  void TakeReward();
  void OnTakeReward();
  void OnStatistic();
  void OnHistory();
  void Close();

  void OnFrame() override;
  void OnDisabled() override;

private:
  void ShowClanReward();
  void ShowPersonalReward();
  void HandOver();
  void Unblock();

  std::optional<RewardCommon> waitingForChest;  // until this screen is in front again
  bool isBlocking = false;
};
