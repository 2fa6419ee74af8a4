#pragma once

#include "engine/widgets/Controls.h"
#include "engine/widgets/Label.h"
#include "pve/raids/RaidData.h"
#include "pve/raids/UIRaidFightSimulation.h"
#include "shell/PanelPool.h"
#include "ui/text/VUILabel.h"

/// The raid that is running: the time left, a way to hurry it, and the squad at work.
class UIRaid : public Component, public UIRootNode {
public:
  static inline RaidData raidData;
  /// Who sees its prices sees the new ones.
  static void SetData(RaidData data);
  /// Draws the map that lies behind it first.
  static void OpenOverMap();

  Ref<UIRaidFightSimulation> simulation;
  Ref<Label> title, title2, timeLabel, boostCountLabel, footerInfo;
  Ref<Object> timerPanel, rewardButton, escapeButton, discountLabel;
  Ref<Button> boostButton;
  Ref<VUILabel> boostButtonLabel;
  FIELDS(UIRaid, simulation, title, title2, timeLabel, boostCountLabel, footerInfo, timerPanel, rewardButton,
         escapeButton, discountLabel, boostButton, boostButtonLabel, OnBoost, OnReward, OnEscape, OnClose, OnInfo)

  /// Opens the screen; a raid that is over gives its reward instead.
  void Set();
  void ShowTimeLeft(const std::string& time);

  void OnBoost();
  void OnReward();
  void OnEscape();
  void OnClose();
  void OnInfo();

private:
  void ShowBoost();
};

/// Counts the raid down on the main menu, the map and its own screen.
class RaidTimeManager : public Component {
public:
  /// Takes the time of the present raid.
  static void Set();
  /// Seconds left.
  static double endTime();

  void OnFrame() override;

private:
  void NoticeTheEnd();

  std::int64_t askedAboutEnd = 0;  // the end of the raid for which that was done
};
