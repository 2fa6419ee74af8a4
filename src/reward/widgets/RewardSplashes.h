#pragma once

#include <functional>
#include <optional>

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Tween.h"
#include "reward/widgets/ISplash.h"
#include "ui/toolkit/effects/once/UpgradeAnima.h"

/// Plays every tween on and below an object from its start: the layout says how a splash comes in.
void PlayEntrance(const Object& root);

/// "A chest is bought": the shop's stall over a tape.
class UIRewardSplashNewChest : public Component, public ISplash {
public:
  Ref<Object> entrance;
  Ref<TweenAlpha> radiance_alpha, sun_radiance_alpha;
  Ref<TweenAlpha> group_tween_alpha;  // forward, with `group_tween_pos`, takes the splash away
  Ref<TweenPosition> group_tween_pos;
  Ref<Label> tapeText, undertapeText;
  FIELDS(UIRewardSplashNewChest, entrance, radiance_alpha, sun_radiance_alpha, group_tween_alpha, group_tween_pos,
         tapeText, undertapeText)

  void Show() override { Show(""); }
  void Show(const std::string& customTitle);
  void Show(const std::string& text, const std::string& underText) override;
  Object& GetObject() override { return object(); }
  void ShowSun(bool value, bool animate);
  void ShowRadiance() { radiance_alpha->Restart(); }
  void HideRadiance() { radiance_alpha->Restart(false); }
  void Hide();
};

/// Three presents over a tape.
class UIRewardSplashNewPrize : public Component {
public:
  Ref<Object> entrance;
  Ref<TweenScale> radiance_tween_scale;
  Ref<TweenAlpha> group_tween_alpha;
  Ref<TweenPosition> group_tween_pos;
  Ref<Label> title, undertape_text;
  FIELDS(UIRewardSplashNewPrize, entrance, radiance_tween_scale, group_tween_alpha, group_tween_pos, title,
         undertape_text)

  /// Without a title the tape keeps its words.
  void Show(const std::string& newTitle = "", const std::string& subTitle = "");
  void Hide();
};

/// A crest with lions, laurels and horns, a tape and a line under it.
class HeraldicSplash : public Component, public ISplash {
public:
  Ref<Label> tapeText, undertapeText;
  FIELDS(HeraldicSplash, tapeText, undertapeText)

  Object& GetObject() override { return object(); }
  void Hide() { SetActive(false); }

protected:
  void Play(const std::string& title, const std::string& subTitle);
};

class SplashJackpot : public HeraldicSplash {
public:
  FIELDS(SplashJackpot)
  void Show() override { Show("", ""); }
  void Show(const std::string& title, const std::string& subTitle) override;
};

/// Over a grid of cards to choose from; its owner shows its object.
class SplashSelectCard : public HeraldicSplash {
public:
  FIELDS(SplashSelectCard)
  void Show() override { Show("", ""); }
  void Show(const std::string& customTitle, const std::string& customSubTitle) override;
};

/// The player's avatar between wings; the level counts up.
class NewLevelSplash : public Component {
public:
  Ref<TweenAlpha> lvl_emission_alpha;
  Ref<TweenScale> lvl_scale;
  Ref<ParticleEffect> lvl_firework;
  Ref<Label> undertape_text, level_label;
  Ref<Sprite> avatar;
  Ref<UpgradeAnima> arrows_anim;
  FIELDS(NewLevelSplash, lvl_emission_alpha, lvl_scale, lvl_firework, undertape_text, level_label, avatar, arrows_anim)

  void Show(int level_old, int level_new, int trainExp);

private:
  Routine ChangeLevel(int old_level, int new_level);
};

/// The player has come into a new chapter, and the chests hold more experience from now on.
class UIRewardChestUnlockSplash : public Component {
public:
  std::vector<Ref<Label>> chest_exp_labels;
  Ref<Label> chapterLabel;
  Ref<Widget> content;
  FIELDS(UIRewardChestUnlockSplash, chest_exp_labels, chapterLabel, content, TakeResources)

  void Show(std::vector<int> chest_exp, std::function<void()> after_action);
  static std::string GetChapterName(int num);
  void TakeResources();

private:
  void InitObjects();
  Routine ShowProcess(std::vector<int> chest_exp);
  bool buttons_block = true;
  std::function<void()> action_after_close;
};
