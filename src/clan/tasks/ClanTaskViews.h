/*
 * Declares the parts of the clan task screen: the participants' block, a row, the list of rows,
 * the details of one task and the confirmation for giving it up. Data flows one way, from the
 * list's `Set` to the rows and from a tapped row to the details. Rows and details use the same
 * participants' block, in different styles.
 */
#pragma once

#include <cstdint>
#include <functional>

#include "clan/ClanData.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Countdown.h"
#include "engine/widgets/Controls.h"

/// Who does a task and who helps, with their shares.
class UIClanTasks_UsersBlock : public Component {
public:
  // `Usual` puts a word before the share, `Short` leaves the bare per cent for the narrow rows.
  enum Style { Usual, Short };

  Ref<Label> doingTitle, doingName, helperName, doingDeposit, helperDeposit;
  Ref<Sprite> doingAvatar, helperAvatar;
  Ref<Object> doingOnline, helperOnline;
  FIELDS(UIClanTasks_UsersBlock, doingTitle, doingName, helperName, doingDeposit, helperDeposit, doingAvatar,
         helperAvatar, doingOnline, helperOnline)

  void Set(const ClanTaskData& data, Style style);
};

// A row of the list. `Set` must come before anything else, since the timers, the taps and the
// height depend on the task it stores.
class UIClanTasks_TaskItem : public Component {
public:
  Ref<Label> taskName, taskCounter, timerGold, timerGray;
  Ref<Object> takeButton, markDone, iconContainer, line, glowDoing, glowDone, adminButton;
  Ref<UIClanTasks_UsersBlock> usersBlock;
  Ref<Widget> frame;
  FIELDS(UIClanTasks_TaskItem, taskName, taskCounter, timerGold, timerGray, takeButton, markDone, iconContainer, line,
         glowDoing, glowDone, adminButton, usersBlock, frame, OnClick, OnTake, ADMINOnProgressUp)

  void Set(const ClanTaskData& data);
  // Works from the stored task alone, so both `Set` and `OnFrame` can call it.
  void SetCooldown();
  // Adds a gap of 10 below the frame: a frame of 90 takes up 100 in the list. It holds only after
  // `Set`, which picks the frame's height.
  int Height() const { return frame->Height() + 10; }
  const ClanTaskData& CurrentData() const { return m_data; }
  void TakeReward();

  void OnClick();
  void OnTake();
  void ADMINOnProgressUp();
  void OnFrame() override;

private:
  ClanTaskData m_data;
  Countdown nextUpdate;
};

class UIClanTasks_TasksBlock : public Component {
public:
  static constexpr Color normalNameColor = Color::Hex(0xfff6e0), cooldownNameColor = Color::Hex(0x8a95bf),
                         DoneNameColor = Color::Hex(0x7fdc8c);

  Rows<UIClanTasks_TaskItem> taskList{[this]() -> Object& { return object(); }, "UIClanTasks", "task"};
  // True while the player does or helps with one of the listed tasks; renewed with each `Set` of
  // the list.
  bool iDoSomething = false;

  void Set(const std::vector<ClanTaskData>& tasks);
};

/// One task with both of its rewards, to take or to give up.
class UIClanTasks_Details : public Component {
public:
  /// Per cent of the task that the player gave up last.
  static inline int refusedProgress = 0;

  Ref<Label> taskName, taskCounter, gold1, silver1, diamond1, gold2, silver2, diamond2, buttonTakeLabel, infoLabel;
  Ref<Object> iconContainer, buttonTake, buttonRefuse;
  Ref<UIClanTasks_UsersBlock> usersBlock;
  FIELDS(UIClanTasks_Details, taskName, taskCounter, gold1, silver1, diamond1, gold2, silver2, diamond2,
         buttonTakeLabel, infoLabel, iconContainer, buttonTake, buttonRefuse, usersBlock, OnTake, OnRefuse, OnClose)

  void SetAndOpen(const ClanTaskData& data);
  // Chooses the hint from the stored task and the list's `iDoSomething`, so the list has to be set
  // before.
  void SetInfo();
  void Refuse();
  // Only hides the panel; the task stays stored until the next `SetAndOpen`.
  void Close() { SetActive(false); }

  void OnTake();
  void OnRefuse();
  void OnClose();

private:
  ClanTaskData m_data;
};

// Asks before a task is given up. It knows nothing of the task itself: yes runs the stored action
// and hides, no and close merely hide.
class ClanTasksRefuseConfirm : public Component {
public:
  FIELDS(ClanTasksRefuseConfirm, OnYes, OnNo, OnClose)

  void SetAndOpen(std::function<void()> yes_action);
  void Hide() { SetActive(false); }

  void OnYes();
  void OnNo();
  void OnClose();

private:
  std::function<void()> yesAction;
};
