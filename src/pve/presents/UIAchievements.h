#pragma once

#include <map>

#include "engine/layout/Layout.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Label.h"
#include "platform/Accounts.h"
#include "shell/PanelPool.h"

struct AchieveData {
  std::string id, title, description_unachieved, description_achieved;
  int points = 0;
  int progress = 0;  // percent
  bool completed = false;
};

class UIAchievements_Item : public Component {
public:
  Ref<Label> nameLabel, textLabel, progressLabel;
  Ref<Object> completeMark;
  FIELDS(UIAchievements_Item, nameLabel, textLabel, progressLabel, completeMark)

  void Set(const AchieveData& data);
};

/// The player's achievements, as the phone's game service has them.
class UIAchievements : public Component, public UIPopUpWindow {
public:
  using AchieveData = ::AchieveData;
  using Achievements = std::map<std::string, AchieveData>;  // by id

  Ref<Object> tableRoot, loading, nothing;
  float m_itemsOffset = 110;
  FIELDS(UIAchievements, tableRoot, loading, nothing, m_itemsOffset, OnClose)

  /// Loads them anew, also while the screen is still closed.
  void RequestData();
  static Achievements CookAchievementsData(const std::vector<GameServices::Achievement>& states,
                                           const std::vector<GameServices::AchievementDescription>& descr);
  /// Shows those that the game knows, in its order.
  void Set(const Achievements& dict);
  void OnClose();

private:
  static Routine RequestData_Process(Ref<UIAchievements> screen);

  Rows<UIAchievements_Item> m_itemList{tableRoot, "UIAchievements", "item"};
  Routine load;
};
