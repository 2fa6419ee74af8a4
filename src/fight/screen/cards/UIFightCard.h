#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/layout/Fields.h"
#include "engine/scene/Countdown.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Particles.h"
#include "fight/screen/cards/AdminFightCritInfo.h"
#include "fight/screen/cards/IFightCard.h"
#include "fight/screen/cards/UIFightCardStars.h"
#include "fight/screen/cards/UIFightCardUniqueElements.h"
#include "ui/toolkit/effects/idle/AnimationIdle.h"
#include "ui/toolkit/hints/ShowBubble.h"

class AnimationShield;

/// One of the eight cards on the table. It shows its record and changes it; the `Animated` changes take their time.
///
/// UIFightCard.cpp has what it shows, UIFightCardEffects.cpp how it moves.
class UIFightCard : public Component, public IFightCard {
public:
  static constexpr float CardFallingTime = 0.15f;  // seconds
  static constexpr Color color_disabled{102, 102, 102};
  static constexpr int kMirrorPhantom = 35, kReflected = 90;  // nobody sees how hard they will strike
  static constexpr int kLiftedDepth = 5;

  Ref<Sprite> unknown_shadow, ready_glow;
  Ref<Object> visual_root;  // shakes
  Ref<Object> raised;       // lies a little higher while the player may move it
  Ref<Widget> card_root;    // the face
  Ref<Sprite> form, art_top_sprite, skill_sprite, blanket_attack, quality_sprite, CritIcon, danger;
  Ref<Object> resting;  // a pale veil: the card has moved, but can still be read
  Ref<Label> damage_value, health_value, skill_value, level_value;
  Ref<Label> test_position;  // hidden; for whoever looks for a fault
  Ref<Sprite> level_sprite;
  Ref<Object> statsObject;
  Ref<UIFightCardStars> cardStars;
  Ref<UIFightCardUniqueElements> cardUniqueElements;
  Ref<Sprite> unknown_root;   // the back
  Ref<Object> unknown_label;  // the opponent doesn't know it yet
  Ref<Object> glow_green, glow_red, glow_target, enemy_highlight, skull_mark;
  Ref<Sprite> changeCardButton;
  Ref<Object> bars;
  Ref<ProgressBar> healthbar, poisonbar;
  Ref<ParticleEffect> quality_particle, death_particle, death_particle_epic;
  Ref<Object> panel_floating_text;
  Ref<ShowBubble> show_bubble;
  Ref<AdminFightCritInfo> AdmCritInfo;
  FIELDS(UIFightCard, unknown_shadow, ready_glow, visual_root, raised, card_root, form, art_top_sprite, skill_sprite,
         blanket_attack, quality_sprite, CritIcon, danger, resting, damage_value, health_value, skill_value,
         level_value, level_sprite, test_position, statsObject, cardStars, cardUniqueElements, unknown_root,
         unknown_label, glow_green, glow_red, glow_target, enemy_highlight, skull_mark, changeCardButton, bars,
         healthbar, poisonbar, quality_particle, death_particle, death_particle_epic, panel_floating_text, show_bubble,
         AdmCritInfo, OnChoose)

  int normal_depth = 13;
  std::function<void(IFightCard&)> on_select;
  std::shared_ptr<FightCardData> card_data = std::make_shared<FightCardData>();
  Ref<AnimationIdle> animIdle;  // of a gold card

  /// Shows a record, never none; one without a card hides the view.
  void Set(std::shared_ptr<FightCardData> data);
  void OnChoose();
  /// The face, the back, or an empty place.
  void UpdateRoot();
  /// With all its numbers, or with its level alone.
  void SetAdvancedVisualization(bool value);
  /// The player may make it act now.
  void SetReady(bool value);
  /// Being chosen would hurt it: its frame is red then, else green.
  void SetInDanger(bool value) { isInDanger = value; }
  Countdown explainsCritical;  // its icon shows for so long, also when the player has switched these off

  Vec2 DefaultPosition() const { return card_default_pos; }
  void SetDefaultPosition(Vec2 place);
  Vec2 startFallPosition;

  FightCardData* Data() const override { return card_data.get(); }
  bool IsSpell() const override { return false; }
  bool Friendly() const override;
  Object& CurrentTransform() const override { return object(); }

  void SetEnabled(bool value) override;
  void SetHidden(bool value) override;
  void SetDead(bool value) override;
  void SetSelected(bool value) override;
  void SetChangable(bool value) override;
  void SetCanBeTargeted(bool value) override;
  void SetSkullMark(bool value) override;
  void SetGlow(bool value) override;
  void SetEnemyHighlighting(bool value) override;
  void SetSpeachText(Behaviour preset, const std::string& customText) override;
  void SetShield(bool value) override;
  void SetHealth(int value) override;
  void SetHealth(int value, int healthMax, int poison);
  void SetHealthMax(int value) override;
  void SetAttack(int value) override;
  /// What the attack counts as raised or lowered from.
  void SetAttackOriginal(int value) { Change(&FightCardData::damage_ori, value); }
  void SetSkill(int value) override;
  void SetCritK(int value);
  bool TopMost() const override;
  void SetTopMost(bool value) override;
  int GetUniqueId() const override { return cardUniqueElements->GetUniqueId(); }
  /// How far above its usual sheet it lies.
  int Depth() const { return object().panel() ? object().panel()->depth - normal_depth : 0; }
  void SetDepth(int value) { object().GetOrAdd<Panel>().depth = normal_depth + value; }
  void CrateCritIcon(int id);
  void SetAlpha(float alpha);
  float Alpha() const { return object().panel()->alpha; }
  /// Tints all of the card but its numbers; its bars only a little.
  void SetTokenColor(Color color);
  /// Nearer to white by this part of the way.
  static Color CorrectColorBrightness(Color color, float koef);
  Color DefaultColor() const { return Shown().is_enabled ? Color{} : color_disabled; }

  // Over time ---------------------------------------------------------------------------------------------------------

  /// It falls onto the table face down, and then shows what the player may see.
  void PrepareCardToFall();
  void StartFall();
  void RevealCardAfterFall();

  void SetHiddenAnimated(bool value) override;
  void SetSelectedAnimated(bool value) override;
  void SetHealthAnimated(int value) override;
  void SetAttackAnimated(int value) override;
  void AntidoteAnimated();
  void DamageAnimated(int value, const std::string& critAtk, const std::string& critDef) override;
  void HealAnimated(int value, const std::string& critAtk, const std::string& critDef) override;
  void SetDeadAnimation(int damage, const std::string& critAtk, const std::string& critDef, bool isEpic,
                        bool needAnimate) override;
  void FloatingTextAnimated(int value, std::string valueTag, const std::string& critAtk, const std::string& critDef);
  void Shock() override;
  void Evade() override;
  void AnimateQuality();
  void AnimateEvolution() { cardStars->PlayStars(), explainsCritical = 2; }
  void ResetTextAnimations();
  /// Changes at once; the eye sees it half a second after the move that plays.
  void SetGlowAnimated(bool value);
  /// Leaves a trail of its picture for so many seconds.
  void Echo(float timer);
  /// Draws the eye to a number.
  void AttackParticles(bool isVisible);
  void HealthParticles(bool isVisible);
  /// Its shield is no longer seen, until the card is bound again.
  void RemoveShieldVisualization();
  /// It lies still on its place at once.
  void EndMotions();

  // For the components in fight/animation/card.
  void MoveShadow(Vec2 offset) { unknown_shadow->object().position = offset; }
  void ShowHealthBar(float health, float healthAndPoison);
  float PartOfHealth(int value) const;

  void OnEnabled() override;

private:
  void SetCardHardcoded();
  void ShowFace(bool face);
  void ShowGlow();
  bool IsFaceShown() const;

  void ShowLift(bool isLifted);
  void ShowShield(bool isOn);
  void Tremble(bool isOn);
  void SlideHealth(int from);
  void StopHealth();
  Routine Falling();
  Routine Dying();
  Routine CountingHealth(int from, int to);

  Vec2 card_default_pos;
  Color barTint;
  Ref<AnimationShield> shield_anim;
  bool isDying = false;    // its face still shows
  bool showsGlow = false;  // may lag behind the record
  bool isInDanger = false;
  Routine counting;
};
