#pragma once

#include <functional>

#include "engine/scene/Routine.h"
#include "shell/PanelPool.h"

/// Keeps every touch from the game while something must not be interrupted; the back key does nothing either. It stays
/// until it is switched off or the screen changes.
class BlockScreen : public Component, public UIRootNode {
public:
  static bool Is_blocked() { return isBlocked; }
  static Ref<BlockScreen> Instance();

  static void SetBlock(bool on);
  /// As soon as a condition holds; a later call takes the place of one that still waits.
  static void SetBlockWhenCondition(bool state, std::function<bool()> condition);

  void BlockOn() { object().SetActive(true); }
  void BlockOff() { object().SetActive(false); }

  void OnCreated() override;
  void OnEnabled() override { isBlocked = true; }
  void OnDisabled() override { isBlocked = false; }

private:
  Routine ConditionWaiting(bool state, std::function<bool()> condition);
  static inline bool isBlocked = false;
};

/// The same while a question is on its way to the server. Only the answer ends it, no change of the screen.
class BlockScreenAsking : public Component {
public:
  static bool Is_blocked();
  static void SetBlock(bool on);
  void OnCreated() override;
};

/// The same for a time, by the real clock, whatever the screen.
class BlockScreenTimed : public Component, public UIRootNode {
public:
  static bool Is_blocked() { return isBlocked; }
  static Ref<BlockScreenTimed> Instance();

  static void SetBlock(bool on, float time);
  /// Wares or prices have changed by themselves in front of the player, whose next tap may still mean the old ones.
  static void LetNewPricesBeSeen();
  void BlockOn(float time);
  void BlockOff() { object().SetActive(false); }

  void OnCreated() override;
  void OnEnabled() override { isBlocked = true; }
  void OnFrame() override;
  void OnDisabled() override { isBlocked = false; }

private:
  double timer = 0;
  static inline bool isBlocked = false;
};
