#pragma once

#include <array>
#include <functional>
#include <map>
#include <optional>

#include "data/Bosses.h"
#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Scroll.h"
#include "pve/exploration/BossData.h"
#include "pve/exploration/MapScenery.h"
#include "pve/exploration/MapTokens.h"
#include "shell/PanelPool.h"

/// The map of adventures: a road that climbs through the chapters, with one boss after another on it. What the server
/// said about them is static (ExplorationData.cpp), so asking for it builds no screen.
class UIExploration : public Component, public UIRootNode {
public:
  using BossData = ::BossData;
  struct PanelData {
    std::vector<BossPtr> boss_data;
  };

  static inline int& actualChapter = Bosses::chapter;
  static inline int& complete_bosses_count = Bosses::beaten;
  static inline int& last_completed_boss_id = Bosses::lastBeatenId;
  static inline int boss_current = 0;           // whose preview was last asked for
  static inline int chapter_index_current = 0;  // the map last scrolled there
  static inline bool first_unkilled_flag = false;
  static inline std::vector<std::string> chapterNames;
  static inline std::optional<PanelData> panel_data;  // none until the first answer
  /// The last bosses of the chapters ahead, whose faces stay hidden.
  static inline std::vector<BossPtr> UnknownBosses;

  static int GetActualChapter() { return actualChapter; }
  static int GetMaxChapters();
  /// From 1; empty for one that isn't known.
  static std::string GetChapterName(int num);
  static void SetChapterNames(const JSONArray& array);
  static BossPtr GetBossDataByBossId(int id);
  static BossPtr GetBossDataByCardId(int id);
  static BossPtr GetFirstNotCompletedBoss();
  /// Minions don't count.
  static BossPtr GetLastCompletedBoss();
  static bool BossIsAvailable(const BossPtr& data);
  static bool IsUnknownBoss(int bossId);
  static bool SortBossDataByOrder(const BossPtr& a, const BossPtr& b) { return a->order < b->order; }
  static int GetBossStars(int id);

  /// Goes from wherever the player is to the boss that drops an item, and opens its preview.
  static void ShowBossForRaidForItems(BossPtr boss);

  std::vector<Ref<UIExplorationChapter>> chapters;
  std::vector<Ref<Object>> bosses_roots;
  std::vector<Ref<Label>> clouds_labels;
  Ref<CloudsParallax> clouds;
  Ref<TweenScale> next_boss_circle;
  Ref<ScrollView> scroll_view;
  Ref<Object> scroll_up_sprite, scroll_down_sprite, raidButton, raidButtonPlus;
  Ref<Label> raidTimerLabel;
  FIELDS(UIExploration, chapters, bosses_roots, clouds_labels, clouds, next_boss_circle, scroll_view, scroll_up_sprite,
         scroll_down_sprite, raidButton, raidButtonPlus, raidTimerLabel, OnNextChapter, OnPrevChapter, OnPortal, OnInfo,
         OnRaid)

  static Ref<UIExploration> Instance();

  void OnCreated() override;
  void OnFrame() override;
  void OnDisabled() override { UIExplorationChapter::UnloadAll(); }

  void Set(PanelData data, bool onlyData);
  /// Draws what is stored anew.
  void Set();
  void UpdateRaidData();
  void ResetScreen() { scroll_view->Reset(); }
  /// Greys the tokens by their count, not by their stars.
  void UpdateTokens();

  Ref<IExplorationToken> GetExplorationToken(const BossPtr& boss) const;
  Ref<UIBossToken> GetBossToken(int id) const;
  /// The slot in which the token stands.
  Ref<Object> GetBossTokenTransform(const BossPtr& boss) const;
  /// The marker of the next boss; what is set `hard` holds until the next such call.
  void SetNextFlag(bool on, bool hard);

  /// Of the view, when it shows that chapter.
  static float GetChapterScrollPosition(int chapter);
  float ViewY() const { return scroll_view->object().position.y; }
  bool IsScrolling() const { return !scrolling.IsDone(); }
  void MoveToActualChapter(float duration);
  void MoveToBoss(const BossPtr& boss, std::function<void()> finishAction);
  void MoveToChapter(float duration, int chapter_num, float offset, std::function<void()> finishAction = nullptr);

  void OnNextChapter();
  void OnPrevChapter() { OnNextChapter(); }
  void NextChapter() { MoveToActualChapter(0.5f); }
  void PrevChapter() { NextChapter(); }
  void OnPortal();
  void OnInfo();
  void OnRaid();

private:
  void InitTokens();
  void HideUnknownBosses();
  void UpdateTokens2();
  void NameChapters();
  void PreloadChapter(int chapter);
  float CalculateBossOffset(BossPtr boss) const;
  Routine Scroll(float duration, float target, std::function<void()> finishAction);
  void KeepInsideOpenChapters();

  std::map<int, Ref<UIBossToken>> boss_tokens;
  std::map<int, Ref<UIMinionToken>> minion_tokens;
  int currentChapter = 0;  // for which the unknown bosses were found
  int bossCount = 0;
  bool circle_hard_showing = true;
  Routine scrolling;
};
