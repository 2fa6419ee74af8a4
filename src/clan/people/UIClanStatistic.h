/*
 * Declares the clan's statistics: the record of one member, the row that shows it, the menus for
 * tab and period, and the screen that joins them. The menus hold the choice and call the screen
 * when the player changes it; the screen asks for the rows and fills them in. Both menus start at
 * -1, for nothing chosen yet, and the screen then falls back on the saved choice.
 */
#pragma once

#include "base/Json.h"
#include "clan/ClanControls.h"
#include "engine/layout/Layout.h"
#include "engine/widgets/Scroll.h"
#include "shell/PanelPool.h"

/// What one member has brought the clan.
struct ClanStat {
  std::int64_t userId;
  int clanId;
  std::string name;
  int clanRank, lastGet;
  bool online;
  int avatarId, gold;
  // Wider than the other amounts and read with GetLong; the type and the reader must change
  // together.
  std::int64_t silver;
  int exp, diamond, clanTasks;

  // The default lets a row hold a record before Set gives it one.
  explicit ClanStat(const JSONObject& json = JSONObject::None());
};

class UIClanStatisticMenu : public Component {
public:
  // SelectTab lights icon number tab - 1 and saves the value, so renumbering would also change
  // what a saved tab means.
  enum Tab { kMoney = 1, kExperience = 2, kTasks = 3 };

  std::vector<Ref<Widget>> icons;
  Ref<TweenPosition> light_tween;
  int selected_tab = -1;
  FIELDS(UIClanStatisticMenu, icons, light_tween, OnButton1, OnButton2, OnButton3)

  void SelectTab(int num);
  void OnButton1() { Choose(kMoney); }
  void OnButton2() { Choose(kExperience); }
  void OnButton3() { Choose(kTasks); }

private:
  void Choose(int num);
};

/// The period: 0 all time, 1 this week, up to 4 the weeks before it.
class UIClanStatisticTypeMenu : public Component {
public:
  Ref<Label> type_label;
  int selectedType = -1;
  FIELDS(UIClanStatisticTypeMenu, type_label, OnChangeTypeLeft, OnChangeTypeRight)

  void SelectType(int type);
  // Unlike SelectType, which only sets, saves and draws the period, this also asks for its rows.
  void ChangeType(int type);
  // Left goes back in time, from 1, this week, to 2, the week before. The sum may leave the range;
  // SelectType wraps it.
  void OnChangeTypeLeft() { ChangeType(selectedType + 1); }
  void OnChangeTypeRight() { ChangeType(selectedType - 1); }
};

class UIClanStatistic_Item : public Component {
public:
  Ref<Label> name_label, rank_label, goldCount_lbl, silverCount_lbl, expCount_lbl, diamondCount_lbl, tasksCount_lbl;
  Ref<Sprite> avatar, background;
  Ref<Toggle> onlineToggle;
  ClanStat my_data;
  FIELDS(UIClanStatistic_Item, name_label, rank_label, goldCount_lbl, silverCount_lbl, expCount_lbl, diamondCount_lbl,
         tasksCount_lbl, avatar, background, onlineToggle, OnItem)

  /// `sortType` 1 puts the gold first.
  void Set(const ClanStat& user, int tab, int sortType);
  void OnItem();
};

class UIClanStatistic : public Component, public UIPopUpWindow {
public:
  using Stat = ClanStat;
  static constexpr float start_PosY = 255, Y_delta = 80;

  Ref<Object> silver_mode_go, tasks_mode_go, items_root, loading;
  Ref<Object> silver_toggle, tasks_toggle;  // of two children: the one for "off", the one for "on"
  Ref<UIClanStatisticMenu> menu;
  Ref<UIClanStatisticTypeMenu> typeMenu;
  Ref<ScrollView> my_scroll_view;
  Rows<UIClanStatistic_Item> items{items_root, "UIClanStatistic", "member"};
  FIELDS(UIClanStatistic, silver_mode_go, tasks_mode_go, items_root, loading, silver_toggle, tasks_toggle, menu,
         typeMenu, my_scroll_view, OnSilverMode, OnTasksMode, OnClose)

  int CurrentTab() const;
  int CurrentType() const;
  std::string CurrentSort() const;
  static bool ClanStatisticSilverSort();
  static bool ClanStatisticTasksSort();

  /// Asks for the chosen tab and period; the answer opens this screen.
  void SendActualRequest();
  /// Rows for another choice than the present one are dropped.
  void Set(const std::vector<Stat>& stats, int type, const std::string& sort);
  void SetList(const std::vector<Stat>& full_list, const std::string& sort);
  // Goes straight to SetList, since Set would drop a list with an empty order.
  void RemoveAll() { SetList({}, ""); }
  void Enable() { my_scroll_view->Reset(); }

  void OnSilverMode();
  void OnTasksMode();
  void OnClose();
  void OnEnabled() override { Enable(); }
  // Draws the switches from the stored settings; after that Flip redraws them at each change.
  void OnStart() override { ShowSwitches(); }

private:
  void ShowSwitches();
  void Flip(const char* setting);
};
