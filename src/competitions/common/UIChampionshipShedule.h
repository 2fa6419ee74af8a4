#pragma once

#include <string>
#include <vector>

#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"
#include "shell/PanelPool.h"
#include "ui/toolkit/lists/VerticalLayout.h"

/// A line of the schedule.
class UIScheduleElement : public Component {
public:
  Ref<Label> Name;
  FIELDS(UIScheduleElement, Name)
};

class UIScheduleDayElement : public UIScheduleElement {};

class UIScheduleTimeElement : public UIScheduleElement {
public:
  Ref<Label> Time;
  FIELDS(UIScheduleTimeElement, Time)
};

/// The coming starts of the championship or the clan war, by day.
class UIChampionshipShedule : public Component, public UIPopUpWindow {
public:
  enum class BattleType { Championship, ClanWar };
  struct PanelData {
    int stage = 0;  // the type of the day
    BattleType battleType = BattleType::Championship;
    std::vector<int> time_to_start;
  };

  Ref<Label> title, note;
  Ref<VerticalLayout> layout;
  Ref<Widget> frame;
  double grayTimeDelaySec = 60;
  int frameHeight = 290;  // without its lines
  FIELDS(UIChampionshipShedule, title, note, layout, frame, grayTimeDelaySec, frameHeight, OnClose)

  PanelData panel_data;
  std::vector<Ref<UIScheduleElement>> scheduleElements;

  /// Fills it and goes to its state.
  static void Open(PanelData data);
  void Set(PanelData data);
  void OnClose();

private:
  template <class Line>
  Line& AddLine(const char* templateName, const std::string& name);
  std::string LineText() const;
};
