/*
 * Declares the clan's screen with two tabs, tasks and chest, together with the block that lists
 * the chest's levels and the item that shows one level. The chest's data goes down step by step:
 * the block takes the whole list, and an item takes its own level along with the block it belongs
 * to. The screen's own data is different: it sits in the static panelData, shared by whoever
 * includes this header, and Set() takes no argument.
 */
#pragma once

#include "clan/tasks/ClanTaskViews.h"
#include "engine/widgets/Scroll.h"
#include "shell/PanelPool.h"
#include "ui/toolkit/controls/TabMenuCommon.h"

// The item's Set() takes the block by reference while the block holds rows of items, so one of the
// two has to be named before it is defined.
class UIClanTasks_ChestBlock;

/// One level of the chest: what it needs, and what it gives.
class UIClanTasks_ChestItem : public Component {
public:
  Ref<Sprite> mainSprite, levelFrame, chest;
  Ref<Label> title, description, level, bonusLabel;
  Ref<Object> bonusGlow;
  FIELDS(UIClanTasks_ChestItem, mainSprite, levelFrame, chest, title, description, level, bonusLabel, bonusGlow)

  void Set(UIClanTasks_ChestBlock& chest_block, const ClanChestLevel& data);
  // The main sprite alone decides how tall a row is; the labels and the glow don't count.
  int Height() const { return mainSprite->Height(); }

private:
  void ShowDescription(const ClanChestLevel& data);
};

class UIClanTasks_ChestBlock : public Component {
public:
  static constexpr Color itemColor1 = Color::Hex(0x1c2650), itemColor2 = Color::Hex(0x243061),
                         titleColorNormal = Color::Hex(0xe9b44c), titleColorWarning = Color::Hex(0xff8a7a),
                         bonusColorNormal = Color::Hex(0x7fdc8c), bonusColorDisabled = Color::Hex(0x8a95bf);

  Ref<Object> levels;
  Ref<Label> bottomInfo;
  Ref<Widget> selectGradient;  // on the clan's present level
  // Built from `levels`, so `levels` must stay declared above it: members are initialized in the
  // order of their declaration.
  Rows<UIClanTasks_ChestItem> items{levels, "UIClanTasks", "level"};
  FIELDS(UIClanTasks_ChestBlock, levels, bottomInfo, selectGradient)

  void Set(const std::vector<ClanChestLevel>& chest_list);
};

/// The clan's tasks, and the levels of the chest that their diamonds fill.
class UIClanTasks : public Component, public UIPopUpWindow {
public:
  using PanelData = ClanSeason;
  using TaskData = ClanTaskData;
  using ChestData = ClanChestLevel;
  using Reward = ClanChestReward;
  // Numbers of the tabs; tabForOpen holds one of them and starts with the tasks.
  static constexpr int kTasksTab = 0, kChestTab = 1;

  /// Of the clan that the server named last.
  static inline PanelData panelData;

  Ref<TabMenuCommon> menu;
  Ref<UIClanTasks_TasksBlock> tasksBlock;
  Ref<UIClanTasks_ChestBlock> chestBlock;
  Ref<Label> title, bottomChestLabel, chestLevel, diamondLabel, woodInfo;
  Ref<Object> bottomTasksBlock, bottomChestBlock;
  Ref<Sprite> chestArt;
  Ref<ProgressBar> diamondProgress;
  Ref<UIClanTasks_Details> taskDetail;
  Ref<ClanTasksRefuseConfirm> refuseConfirm;
  Ref<ScrollView> scrollView;
  int tabForOpen = kTasksTab;  // counts for the next opening
  FIELDS(UIClanTasks, menu, tasksBlock, chestBlock, title, bottomChestLabel, chestLevel, diamondLabel, woodInfo,
         bottomTasksBlock, bottomChestBlock, chestArt, diamondProgress, taskDetail, refuseConfirm, scrollView, OnInfo,
         OnClose)

  static bool IsMyTask(int taskId);
  /// The name of a template of this screen's layout.
  static std::string GetIconByTask(const TaskData& data);
  // Static, so that code without an instance of this screen can put a task's icon into a container
  // of its own.
  static Ref<Sprite> AddIconToContainer(Object& container, const TaskData& data);

  // Also called on a screen that already shows, whenever a new answer about the clan comes in, so
  // it must bear being repeated.
  void Set();
  void OnChangeMenuHandler(int id);
  void ScrollToAvailableChest(int minItemNumber, int maxItemNumber);

  void OnInfo();
  void OnClose();
  void OnEnabled() override;
};
