#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "data/ClanUser.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "ui/toolkit/labels/CountdownLabel.h"
#include "ui/toolkit/layout/Placing.h"

/// The label counts down to the next start of the war, in minutes and seconds. `term` has the words around them.
void CountToStart(CountdownLabel& label, const char* term);

/// Which fight is next, and how many take part.
class UIClanWarTopInfo : public Component {
public:
  Ref<Label> fightCounter, ourClanLabel, clansLabel, playersLabel;
  FIELDS(UIClanWarTopInfo, fightCounter, ourClanLabel, clansLabel, playersLabel)

  /// Unless its place is fixed it moves to the top of the screen, below the header if there is one.
  void Set(bool with_header, bool fixed_pos);
  void OnCreated() override;
  void Show() { SetActive(true); }
  void Hide() { SetActive(false); }

private:
  void Place();
  std::optional<bool> isBelowHeader;  // none: its place is fixed
};

/// The own clan's prestige; a tap opens its results.
class UIClanWarTopPrestige : public Component {
public:
  Ref<Object> cup;
  Ref<Label> valueLabel;
  Ref<PositionToggle> positionToggle;
  FIELDS(UIClanWarTopPrestige, cup, valueLabel, positionToggle, OnClick)

  void Set(int count);
  void Show() { SetActive(true); }
  void Hide() { SetActive(false); }
  void OnClick();
};

/// The banners of the three leading clans.
class UIClanWarPedestal : public Component {
public:
  std::vector<Ref<Sprite>> crests;
  std::vector<Ref<Label>> names;
  FIELDS(UIClanWarPedestal, crests, names, OnClan1, OnClan2, OnClan3)

  std::array<int, 3> places{};  // their ids; 0 for an empty place

  void Set(const std::vector<ClanUser>& clans);
  void OnClan1() { OpenClan(1); }
  void OnClan2() { OpenClan(2); }
  void OnClan3() { OpenClan(3); }
  void OpenClan(int place);
};

/// For testers: starts a war beside the timetable, or stops the running one.
class UIClanWarAdminPanel : public Component {
public:
  Ref<Toggle> ClanWarRewardToggle, ClanWarClanRewardToggle;
  FIELDS(UIClanWarAdminPanel, ClanWarRewardToggle, ClanWarClanRewardToggle, OnStartClanWar, OnStartClanWar2,
         OnStopClanWar)

  void OnStartClanWar();
  void OnStartClanWar2();
  void OnStopClanWar() { OnStopClanWarStatic(); }
  static void OnStartClanWarStatic(bool reward, bool clanReward);
  static void OnStartClanWar2Static(bool reward, bool clanReward);
  static void OnStopClanWarStatic();
};
