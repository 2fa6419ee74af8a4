#pragma once

#include <optional>

#include "cards/collection/info/BigCardParts.h"
#include "cards/collection/views/CardStars.h"
#include "cards/collection/views/NotFoundCard.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Tween.h"
#include "reward/widgets/CardGlow.h"

class AnimationIdle;
struct RewardCard;

/// The face of a card that is being won, 400 by 496: its values, its experience, and the effects of gaining more.
class UICardBase : public Component {
public:
  struct PanelData {
    int silver = 0;  // that it brought in place of experience
    std::optional<NotFoundCard> unassembledCard;
  };

  Ref<Label> name, level, exp_text, stat_damage, stat_health, stat_skill;
  Ref<ProgressBar> level_progress;
  Ref<Object> shine_animation, level_progress_cap, skill_icon, quality_nest, blanket_attack;
  Ref<TweenPosition> shine_position;
  Ref<TweenScale> shine_scale, experience_label;
  Ref<Sprite> no_skill, form_card, level_frame, art, quality_sprite;
  Ref<Panel> art_panel, card_panel, particles_panel;
  Ref<LevelUpParticle> level_up_particle;
  Ref<TweenAlpha> level_up_glow;
  Ref<ParticleEffect> level_up_explosion, new_exp_particle, new_exp_particle_bonus;
  Ref<UICardStarsBig> stars;
  Ref<UIBigCardUnassembled> unassembledBlock;
  bool is_small_size = false, show_lvlup_shine = true;
  FIELDS(UICardBase, name, level, exp_text, stat_damage, stat_health, stat_skill, level_progress, shine_animation,
         level_progress_cap, skill_icon, quality_nest, blanket_attack, shine_position, shine_scale, experience_label,
         no_skill, form_card, level_frame, art, quality_sprite, art_panel, card_panel, particles_panel,
         level_up_particle, level_up_glow, level_up_explosion, new_exp_particle, new_exp_particle_bonus, stars,
         unassembledBlock, is_small_size, show_lvlup_shine)

  Ref<Object> booster_radiance;  // the host's, around a new card
  DataPool::CardDataShort card_data_short;

  void Set(const DataPool::CardDataShort& data) { Set(data, PanelData()); }
  void Set(const DataPool::CardDataShort& data, PanelData additional_data);
  /// As it was before the reward.
  void Set(const RewardCard& data, std::optional<NotFoundCard> nfCard);
  virtual void Clear();

  int Level() const { return card_data_short.level; }
  void SetLevel(int value);
  void SetExp(int value);
  /// A value that has just grown swells and flashes.
  void DamageAnimated(int value) { Flash(*stat_damage, value); }
  void HealthAnimated(int value) { Flash(*stat_health, value); }
  void SkillAnimated(int value) { Flash(*stat_skill, value); }
  /// What the card has gained, in words over it.
  void ShowExperienceLabel(bool show, int exp, bool with_particle);
  void LevelUp(float dur);
  void SetIsShowExpText(bool show) { exp_text->SetActive(show); }
  void ShowNewCardAnimation(bool show);
  void ChangeDepth(int count);

  bool IsUnassembled() const { return panel_data.unassembledCard.has_value(); }
  void IncrementParticlesCount();
  Ref<AnimationIdle> AnimIdle() const { return animIdle; }

private:
  void ShowLooks();
  void ShowIdleAnimation();
  std::string GainText(int exp) const;
  static void Flash(Label& stat, int value);
  Routine LevelUpProcess(float dur);

  PanelData panel_data;
  Ref<AnimationIdle> animIdle;
};

/// Runs the bar of the `UICardBase` on its object up to more experience.
class SmallCardLevelProgressor : public Component {
public:
  Routine ProgressTo(int exp, float duration, bool isBonusXP, int difExp);

  void SetLevelProgress(float value) { card().level_progress->SetValue(value); }
  void SetLevel(int value) { card().SetLevel(value); }
  void SetDamage(int value) { card().stat_damage->SetText(std::to_string(value)); }
  void SetHealth(int value) { card().stat_health->SetText(std::to_string(value)); }
  void SetSkill(int value) { card().stat_skill->SetText(value < 1 ? "" : std::to_string(value)); }

private:
  UICardBase& card() const { return *object().Get<UICardBase>(); }
  Task<> BonusXP(int difExp, float duration);
  void ProcessNumber(int value, bool isBonusXP);
};

/// What a card gains rises from its bar to `top`, and fades; its template takes it away.
Routine FloatUp(Label& gain, float top);
/// "+1 200 experience", "+300 silver": `term` is "0 опыта" or "0 серебра".
std::string GainInWords(const char* term, int amount);
/// The same with "+12K" from 10,000 on.
std::string ShortGainInWords(const char* term, int amount);
