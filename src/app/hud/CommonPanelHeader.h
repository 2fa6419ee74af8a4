#pragma once

#include <functional>

#include "app/hud/HeaderResources.h"
#include "base/Event.h"
#include "base/Json.h"
#include "data/PanelData.h"
#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Tween.h"
#include "shell/PanelPool.h"

/// The bar on top of almost every screen: who plays, the level, gold, silver and keys, and a button for the settings or
/// the way back. There is one; each state of the game chooses its variant and its depth.
class CommonPanelHeader : public Component, public UIRootNode {
public:
  using PanelData = ::PanelData;
  static inline PanelData& panel_data = PanelData::current;

  /// Where flying resources land.
  Ref<Object> GoldTargetIcon, SilverTargetIcon, ExpTargetIcon, EnergyTargetIcon, KeyTargetIcon, GemTargetIcon;
  Ref<Object> big_version, short_version;  // exactly one of them shows
  Ref<Sprite> buff_ico, avatar_sprite;
  Ref<Label> level;
  Ref<ProgressBar> level_progress;
  Ref<TweenAlpha> lvl_prog_txt_tween;  // the experience in numbers shows while it grows
  Ref<Label> lvl_prog_txt_cur, lvl_prog_txt_max;
  Ref<Button> button_back, button_settings;
  Ref<HeaderResources> headerResources;
  Ref<TweenPosition> my_tween_pos;  // slides the header up out of sight
  FIELDS(CommonPanelHeader, GoldTargetIcon, SilverTargetIcon, ExpTargetIcon, EnergyTargetIcon, KeyTargetIcon,
         GemTargetIcon, big_version, short_version, buff_ico, avatar_sprite, level, level_progress, lvl_prog_txt_tween,
         lvl_prog_txt_cur, lvl_prog_txt_max, button_back, button_settings, headerResources, OnBack, OnSettings,
         OnAvatar, OnClickGold, OnClickSilver, OnClickKeys)

  static Ref<CommonPanelHeader> Instance();

  /// The player block of an answer: `Player`, `panel_data`, and the marks on every screen.
  void Set(const JSONObject& user);
  /// Of a player block: a new level, and what the banners tell.
  static void TellNews(const JSONObject& user);
  void SetHighlights(const JSONObject& highlight);
  /// Shows these numbers at once.
  void Set(const PanelData& data);
  /// After the data changed: shows them, and the new level if there is one.
  void UpdateResources();
  /// A new level that the header hasn't counted up to yet.
  static void CelebrateLevel();
  void SetUserExpString(int cur, int max);
  void SetPremiumIco();

  /// Numbers that run up to what the player has now.
  static void AnimatedExpUpdate();
  static void AnimatedGoldUpdate(int early_count, bool add_to_old);
  static void AnimatedSilverUpdate(int early_count, bool add_to_old);
  static void AnimatedAllUpdate();

  /// While this window shows, the header's panel stands at this depth, and all panels below it move along. Of several
  /// windows the latest counts. For a screen that a state shows, the table of states says it.
  static void ServeOver(Component& window, int depth);
  /// While this window shows, the header is the short one, with nothing but the resources.
  static void ServeShort(Component& window);
  /// While this window shows, the header is out of sight.
  static void SlideAway(Component& window);
  /// The header slides in over this window, so that something can fly to it.
  static void SlideInOver(Component& window);
  /// The window shows, but needs the header no more.
  static void LeaveWindow(const Component& window);

  static constexpr int kBaseDepth = 16;
  int Depth() const;
  bool IsBig() const { return big_version->IsActive(); }
  static void UpdateHeaderPosition();

  /// With an action the way back takes the place of the settings.
  void SetBackButton(std::function<void()> back);
  void OnBack();
  void OnSettings();
  Routine SetSettings(float delay);
  void OnAvatar();
  void OnClickGold();
  void OnClickSilver();
  void OnClickKeys();

  void OnCreated() override;
  void OnEnabled() override;
  void OnLateFrame() override { FollowWindows(); }

private:
  void FollowWindows();
  void ShowVersion(bool big);
  struct Growth;
  static Routine ExpUpdateProcess(Component& host, Ref<CommonPanelHeader> header, int new_level, int new_exp,
                                  int new_exp_next);
  Routine CelebrateAfterLesson();
  int ShownLevel() const;
  void ShowExp(float exp, int next);

  int saved_exp = 0, saved_exp_next = 0;
  std::function<void()> OnBackFunc;
};
