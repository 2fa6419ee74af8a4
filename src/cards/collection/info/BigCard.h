#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "cards/collection/info/BigCardParts.h"
#include "cards/collection/views/SmallCard.h"
#include "data/CardData.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Tween.h"

class AnimationIdle;
class UIBigCardInfo;

/// What the opener of a big card says about it.
struct BigCardSettings {
  DataPool::Card data = std::make_shared<DataPool::CardDataShort>();
  SmallCard::OnClickActions action = SmallCard::OnClickActions::none;
  bool showedExp = false;
  std::vector<DataPool::Card> collectionAround;  // the cards to leaf through
  std::optional<NotFoundCard> unassembledCard;
  bool showUpgradeButtons = false;
  bool tournamentLimit = false;
  /// The card is being chosen for an upgrade that a reward pays.
  std::function<void(int cardId, int upgradeType)> freeUpgrade;
};

/// One card at full size, 500 by 620, with the scroll that tells what it does. Its buttons belong to the
/// `UIBigCardInfo` around it.
class BigCard : public Component {
public:
  Ref<Sprite> form_card, art, quality_sprite, quality_nest, level_frame, no_skill;
  Ref<Label> name, level, exp_text, stat_damage, stat_health, stat_skill, button_text;
  Ref<ProgressBar> level_progress;
  Ref<Object> level_progress_cap, blanket_attack, skill_active_area, shine_animation;
  Ref<Object> button, level_up_btn, details_button;
  Ref<TweenAlpha> controls_tween;  // forward fades the buttons out
  Ref<UICardStarsBig> evolutionStars;
  Ref<UIBigCardUnassembled> unassembledBlock;
  Ref<UIBigCardDescription> descriptionScroll;
  FIELDS(BigCard, form_card, art, quality_sprite, quality_nest, level_frame, no_skill, name, level, exp_text,
         stat_damage, stat_health, stat_skill, button_text, level_progress, level_progress_cap, blanket_attack,
         skill_active_area, shine_animation, button, level_up_btn, details_button, controls_tween, evolutionStars,
         unassembledBlock, descriptionScroll)

  CardData card_data;
  DataPool::Card card_data_short;
  SmallCard::OnClickActions current_action = SmallCard::OnClickActions::null_action;
  bool showed_exp_bar = false, isTornamentState = false;

  static BigCard& Make(Object& parent);
  void OnEnabled() override;

  void Set(const BigCardSettings& settings);
  void Set(DataPool::Card data, SmallCard::OnClickActions action, bool showed_exp);
  void UpdateExpAndLevel(const CardData& definition);
  void SetBtnText();

  int Level() const { return card_data.level; }
  void SetLevel(int value);
  /// A value that has just grown: it swells and flashes.
  void DamageAnimated(int value);
  void HealthAnimated(int value);
  void SkillAnimated(int value);
  void ChangeQualityGem(int quality);
  /// The big card's screen plays the upgrade, from the record that this card shows.
  void LevelUpAnimation(int new_level);
  void QualityUpAnimation(const DataPool::Card& updatedCardData);
  void EvolutionUpAnimation(const DataPool::Card& updatedCardData);
  Ref<AnimationIdle> AnimIdle() const { return animIdle; }

private:
  void ShowValues();
  void ShowIdleAnimation();

  Ref<AnimationIdle> animIdle;
};

/// A short flash in which a big card takes its new level.
class BigCardLevelProgressor : public Component {
public:
  Ref<TweenAlpha> tween_white_blure;
  Ref<ParticleEffect> lvlup_explosion, lvlup_particles;
  FIELDS(BigCardLevelProgressor, tween_white_blure, lvlup_explosion, lvlup_particles)

  /// The one of this card, made when it is first needed.
  static BigCardLevelProgressor& Of(BigCard& card);
  Routine ProgressTo(int new_level);
};
