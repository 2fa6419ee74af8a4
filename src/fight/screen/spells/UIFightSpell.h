/*
 * Joins a widget with the card interface, so that the fight can treat a spell like a card. The
 * numbers live in the shared spellData, the mana in the widget itself, apart from the spell.
 * Whether the spell can be cast isn't stored but worked out from the two, and the glow is drawn
 * from that. The cost and the target counts read as zero while no spell is set, so callers needn't
 * ask first.
 */
#pragma once

#include <functional>
#include <memory>

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Particles.h"
#include "fight/screen/cards/IFightCard.h"
#include "ui/toolkit/hints/ShowBubble.h"

/// A side's spell, and the mana that it costs. An empty place is locked.
class UIFightSpell : public Component, public IFightCard {
public:
  // Both halves of the flip together.
  static constexpr float revealTime = 0.5f;  // seconds

  bool isFriendly = false;  // of the lower side; the layout says so
  Ref<Object> artHolder, artLock, manaHolder, textHolder, hiddenText;
  Ref<Sprite> spellArt, spellArtUnknown;
  Ref<Label> manaLabel, power_value, targets_value;
  Ref<Object> canCastGlow, selectGlow, enemy_highlight;
  Ref<ParticleEffect> manaFocusParticles;
  Ref<ParticleEffect> addMana_particle, minusMana_particle, upgradeParticles;
  Ref<ShowBubble> show_bubble;
  FIELDS(UIFightSpell, isFriendly, artHolder, artLock, manaHolder, textHolder, hiddenText, spellArt, spellArtUnknown,
         manaLabel, power_value, targets_value, canCastGlow, selectGlow, enemy_highlight, addMana_particle,
         minusMana_particle, upgradeParticles, manaFocusParticles, show_bubble, OnChoose, OnStats)

  std::function<void(IFightCard&)> on_select;
  // Null until the first Set with a spell; the setters write into it, so whoever else holds it
  // sees the changes.
  std::shared_ptr<FightSpellData> spellData;

  /// None: the side has no spell.
  void Set(std::shared_ptr<FightSpellData> data, int mana);
  bool IsSet() const { return spellData != nullptr; }
  // Mana equal to the cost is enough.
  bool CanCast() const { return IsSet() && mana >= spellData->manaCost; }
  void OnChoose();
  void OnStats();

  // The value that counts, which may run ahead of the label.
  int Mana() const { return mana; }
  void SetMana(int value);
  /// The new value counts at once and is seen a moment later.
  void IncMana(int value);
  void DecMana(int value);
  /// Sparks that draw the eye to the mana.
  void FocusManaParticles(bool isVisible);
  int ManaCost() const { return IsSet() ? spellData->manaCost : 0; }
  void SetManaCost(int value);
  int TargetsCount() const { return IsSet() ? spellData->targetsCount : 0; }
  void SetTargetsCount(int value);
  int RandomTargetsCount() const { return IsSet() ? spellData->randomTargetsCount : 0; }
  void SetRandomTargetsCount(int value);

  // A number has become better, or worse.
  void TargetsCountTextAnimated(bool inc) { Pulse(*targets_value, inc); }
  void PowerTextAnimated(bool inc) { Pulse(*power_value, inc); }
  void ManaCostTextAnimated(bool inc) { Pulse(*manaLabel, inc); }
  void PlayUpgradeParticles() { upgradeParticles->Play(); }
  void SetTokenColor(Color color) { spellArt->color = color; }

  // Borrowed: valid while spellData holds the object, null without a spell.
  FightCardData* Data() const override { return spellData.get(); }
  bool IsSpell() const override { return true; }
  bool Friendly() const override;
  Object& CurrentTransform() const override { return object(); }
  bool Enabled() const override { return CanCast(); }
  // The argument is ignored: mana and cost decide what Enabled returns, so this only redraws the
  // glow.
  void SetEnabled(bool) override { ShowCastGlow(); }
  void SetHidden(bool value) override;
  void SetHiddenAnimated(bool value) override;
  void SetSelected(bool value) override;
  // SetSelected already scales the holder smoothly.
  void SetSelectedAnimated(bool value) override { SetSelected(value); }
  // Lights up only the player's own spell; another's stays dark whatever is asked.
  void SetEnemyHighlighting(bool value) override { enemy_highlight->SetActive(value && Friendly()); }
  void SetSpeachText(Behaviour preset, const std::string& customText) override;
  void SetAttack(int value) override;
  void SetSkill(int value) override;
  bool TopMost() const override { return true; }
  void OnDisabled() override;

private:
  void ShowCastGlow() { canCastGlow->SetActive(CanCast() && Friendly()); }
  void ShowMana();
  void ShowPower();
  void ShowTargets();
  void Pulse(Label& label, bool inc);
  Routine ManaChanging(bool isAdd, bool isEnoughNow);
  Routine Revealing(bool value);

  // Not below zero: each place that writes it clamps.
  int mana = 0;
  // Kept so that a newer change can stop the one in progress.
  Routine manaChange, reveal;
};
