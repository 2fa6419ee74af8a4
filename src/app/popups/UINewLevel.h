#pragma once

#include <functional>
#include <vector>

#include "app/popups/UINewLevelReward.h"
#include "base/Json.h"
#include "engine/widgets/Controls.h"
#include "shell/PanelPool.h"
#include "ui/toolkit/effects/Motion.h"
#include "ui/toolkit/objects/GameTools.h"

struct LevelUpReward {
  int energy = 0, gold = 0;
  int trainExp = 0;  // what a training in the shop gives from now on
};

/// Celebrates a new level. The server's answer brings the reward, which waits until the header sees the level rise; the
/// reward screen shows it then. This panel is another way to show it.
class UINewLevel : public Component, public UIRootNode {
public:
  struct Hooks {
    Hook<bool()> isRewardOpen;
    Hook<void(std::function<void()> then)> whenRewardCloses;
    Hook<void(const JSONObject& reward, int old_level, int new_level)> openReward;  // as soon as it is free
  };
  static Hooks hooks;

  static inline bool was_set = false;  // a reward waits
  static inline LevelUpReward rewards;
  static inline JSONObject reward_json;

  static void SetReward(const JSONObject& json);
  /// The player has it, but doesn't see it yet.
  static int PendingGold() { return was_set ? rewards.gold : 0; }
  static bool IsShown();
  /// Nothing without a reward, and not while a tutorial runs.
  static void Show(int old_level, int new_level);
  /// The same on this panel, as soon as its pictures are there.
  static Routine ShowProcess(int old_level, int new_level);

  Ref<RotateObject> rays;
  Ref<Object> background, tape, avatar_panel, shadow_panel, undertape, resources_panel, footer;
  std::vector<Ref<Object>> wing, horn;
  Ref<Sprite> avatar;
  Ref<Label> level_label, undertape_text;
  Ref<TweenScale> lvl_scale;
  Ref<TweenAlpha> lvl_emission;
  Ref<ParticleEffect> lvl_firework, arrows;
  Ref<UINewLevelReward> energy_reward, gold_reward;
  FIELDS(UINewLevel, background, rays, tape, avatar_panel, shadow_panel, undertape, resources_panel, footer, wing, horn,
         avatar, level_label, undertape_text, lvl_scale, lvl_emission, lvl_firework, arrows, energy_reward, gold_reward,
         OnClose)

  void Set(int old_level, int new_level);
  void OnClose();

  void OnCreated() override;
  void OnEnabled() override;

private:
  static void ShowReward(int old_level, int new_level);
  Routine ChangeLevel(int old_level, int new_level);
  Routine Close();

  GameTools::Tweens opening;  // in their own times
  Ref<TweenAlpha> shadow;
  int level_old = 0, level_new = 0;
  bool buttons_block = true;
};

inline UINewLevel::Hooks UINewLevel::hooks;
