#pragma once

#include <optional>
#include <vector>

#include "engine/widgets/Particles.h"
#include "engine/widgets/Tween.h"
#include "fight/lobby/FightLimits.h"

/// The arena under ice, for as long as the server keeps it open: a switch freezes the lobby, and its fights are then
/// fought with equal cards and snowballs, for tokens.
class UIFrozenArena : public Component {
public:
  Ref<Object> holder, toggle_holder, iceInfo, limitsHolder;
  Ref<Toggle> mode_toggle;
  Ref<TweenAlpha> background_alpha, title_alpha, gate_lock_alpha, rules_alpha;
  std::vector<Ref<TweenAlpha>> gate_tweens;
  std::vector<Ref<TweenPosition>> decorations_tweens;
  std::vector<Ref<ParticleEffect>> particles;
  Ref<Label> rules_title, rules_rule, rules_limit;
  Ref<UIFightWait_IceArenaLimits> resourcesLimits;
  float transitionTime = 1;
  FIELDS(UIFrozenArena, holder, toggle_holder, iceInfo, limitsHolder, mode_toggle, background_alpha, title_alpha,
         gate_lock_alpha, rules_alpha, gate_tweens, decorations_tweens, particles, rules_title, rules_rule, rules_limit,
         resourcesLimits, transitionTime, OnInfo)

  /// The player's choice; the device keeps it.
  bool IsSwitchOn();
  void SetSwitchOn(bool isOn);
  bool IsOpen() const { return isOpen; }
  bool IsActiveAndSwitchOn() { return isOpen && IsSwitchOn(); }

  void Set(bool isActive);
  void SetRules();
  void ShowHideObjectsWhenSearchingFight(bool isShow);
  void IntoIce(bool animate) { Change(true, animate); }
  void IntoOriginal(bool animate) { Change(false, animate); }
  /// The gate opens: no ice stays in its way.
  void ThawGate();
  void OnChangeToggleEvent();
  void OnInfo();

  void OnCreated() override;

private:
  void Change(bool toIce, bool animate);
  std::vector<Tween*> Tweens() const;

  bool isOpen = false;
  std::optional<bool> isSwitchOn;
};
