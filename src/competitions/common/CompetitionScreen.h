#pragma once

#include <functional>
#include <string>

#include "competitions/common/CompetitionDialogs.h"
#include "engine/scene/Countdown.h"
#include "shell/GameState.h"
#include "shell/PanelPool.h"
#include "ui/toolkit/effects/Splashes.h"

/// What the screens of championship and clan war share: one of four dialogs, the countdown to the next start, and a
/// refresh every five seconds. Their layouts include "CompetitionDialogs".
class CompetitionScreen : public Component, public UIRootNode {
public:
  /// What shows; they are combined.
  enum Dialog {
    none = 1,
    silver = 2,
    gold = 4,
    wait = 8,
    start = 16,
    info = 32,
    buttons_bottom_hide = 64,
    header_footer_hide = 128,
  };

  Ref<UIChampionshipDialog> dialog_silver, dialog_gold;
  Ref<UIChampionshipWaitFightDlg> dialog_wait;
  Ref<Label> dialog_wait_day;
  Ref<Object> start_object, button_bottom_block, pedestal_block, ModerPanel;
  Ref<Championship_AnimStart> anim_start;
  FIELDS(CompetitionScreen, dialog_silver, dialog_gold, dialog_wait, dialog_wait_day, start_object, button_bottom_block,
         pedestal_block, ModerPanel, anim_start, OnBattleLeave, OnClose)

  Countdown time_to_start;
  Countdown timer_5_sec;
  /// Gets `time_to_start` every frame.
  std::function<void(double)> TimeUpdateFunction;

  virtual void SetCurrentDialog(int flags);
  virtual void OnSchedule() = 0;
  virtual void OnBattleEnter() = 0;
  virtual void OnBattleLeave() = 0;
  /// Leaves the wait, not the battle: the player is called in before it begins.
  void OnClose();

  void OnFrame() override;

protected:
  static constexpr float kRefreshSeconds = 5;
  static constexpr int kStartSeconds = 3;  // below this, waiting gives way to the start view

  /// `roundsUp`: the badge says "2 hours" for an hour and a half, not "1 hour".
  CompetitionScreen(GameState ownState, bool roundsUp) : ownState(ownState), roundsUp(roundsUp) {}

  /// Queues the request for the competition's state.
  virtual void Refresh() = 0;
  /// The wait is over. Shows the start view.
  virtual void OnWaitOver() { ShowStart(); }

  // The four views, each with its countdown.
  void ShowSilver(const std::string& text, const std::string& title = "");
  /// `text` makes the dialog's text from the seconds left.
  void ShowGold(const std::string& title, std::function<std::string(double)> text = SignUpText);
  void ShowWait(const std::string& day, int goal_wins, int type, bool champ);
  void ShowStart();

  static std::string SignUpText(double time);
  /// A term with the hour and the minute of a moment of the server.
  static std::string WithTimeOfDay(const char* term, int moment);

  void TimeUpdate_Title(double time);
  void TimeUpdate_WaitBeforeBattle(double time);
  void TimeUpdate_WaitFight(double time);
  void TimeUpdate_RequestFight(double time);
  void TimeUpdate_5secUpdate();

private:
  void Count(void (CompetitionScreen::*function)(double));

  GameState ownState;
  bool roundsUp;
  std::function<std::string(double)> goldText;
};
