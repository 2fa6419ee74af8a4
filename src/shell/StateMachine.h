#pragma once

#include <functional>
#include <optional>

#include "base/Event.h"
#include "base/Hook.h"
#include "engine/scene/Component.h"
#include "shell/GameState.h"
#include "shell/Overlays.h"
#include "shell/PanelPool.h"

/// The one authority on which screen the player sees. It sits on the object "StateMachine", which also carries the
/// request queue and every request component. Screens change the screen by `StateMachine::SetState`.
class StateMachine : public Component {
public:
  using GameState = ::GameState;

  /// What a change of the screen does beyond this room, in order.
  struct Hooks {
    /// Panels, header, footer, music and format of a state. False: the change ends here, the old state stays.
    Hook<bool(GameState)> configure;
    Hook<void()> showLastPremium;
    Hook<void()> showGameNotifications;
    /// Whether the fight on the table is one of others, or a recorded one.
    Hook<bool()> isFightOnlyWatched;
  };
  static Hooks hooks;

  /// `Error` while there is no state machine.
  static GameState State();
  /// The state that is being entered; code that runs as a panel opens still reads the old one from `State`.
  static GameState StateNext();
  /// Does nothing when the player has moved on, unless the state is one that must be seen anywhere.
  static void SetState(GameState state);
  /// The same for a window that opens over any screen: closing it leads back to the present one, also when it was left
  /// open somewhere before.
  static void OpenOver(GameState window);
  /// The same for a way back: it no longer leads through the present screen.
  static void CloseTo(GameState below);
  /// For a state that shows one of several things, as a player or a conversation: `isSame` when this one shows already.
  /// False when the player has gone to another since. That one stays, and the answer must fill nothing.
  [[nodiscard]] static bool Show(GameState state, bool isSame);
  /// Whether `SetState` would do something, or has nothing to do.
  static bool MayEnter(GameState state);
  /// The screen shows something else than before: what was asked until now no longer leads away from it.
  static void BeginAnew();
  /// A newer deed of the player than the one that the running code follows from has led to another screen: the one that
  /// this code wants to open comes too late.
  static bool HasMovedOn();
  /// The player has opened a small window over the screen: an older answer no longer takes them away from it.
  static void NoteWindow();
  /// The same for one that goes with its screen: `close` is called when another one shows.
  [[nodiscard]] static Subscription NoteWindow(std::function<void()> close);
  /// For a small window over the screen: another one shows than the one on which it was asked for.
  static bool HasScreenChanged();
  /// Whether something else may take the player away from here without their doing, as a battle that they have signed
  /// up for: not from a fight, a reward, a lesson, or where such a battle is awaited already.
  static bool MayBeCalledAway();

  static Ref<StateMachine> Instance();
  static Ref<::PanelPool> PanelPool();

  /// Makes the object "StateMachine" with the state machine on it, once; panels are then looked for under `panelRoot`.
  static StateMachine& Create(Object& panelRoot);

  void OnCreated() override;
  void OnDestroyed() override;

  /// The panels that no change of the screen hides.
  void SetNotDeactivatedPanels();
  void DeactivateAllPanels();

private:
  void Enter(GameState state, std::optional<GameState> dropped = {});

  GameState mState = GameState::Error;
  GameState mStateNext = GameState::Error;
  int openedBy = 0, openedAt = 0;  // the player's deed that led to the state, and the count since it shows
  Ref<::PanelPool> panel_pool;
};

/// The one screen, window or overlay of a class, built if need be; none when no room announced it.
template <class T>
Ref<T> PanelOf() {
  Ref<PanelPool> pool = StateMachine::PanelPool();
  Ref<T> panel = pool ? pool->Get<T>() : nullptr;
  return panel ? panel : Overlays::Get<T>();
}

/// The same without building it: none until somebody needed it.
template <class T>
Ref<T> BuiltPanelOf() {
  Ref<PanelPool> pool = StateMachine::PanelPool();
  Ref<T> panel = pool ? pool->GetBuilt<T>() : nullptr;
  return panel ? panel : Overlays::GetBuilt<T>();
}

/// Only while its object is active: `if (auto menu = ShownPanelOf<UIMainMenu>()) menu->Refresh();`
template <class T>
Ref<T> ShownPanelOf() {
  Ref<T> panel = BuiltPanelOf<T>();
  return panel && panel->object().IsActive() ? panel : nullptr;
}

/// Shows a panel over what is there, without a change of the state.
template <class T>
void ShowPanel() {
  if (Ref<PanelPool> pool = StateMachine::PanelPool()) pool->Activate<T>();
}
