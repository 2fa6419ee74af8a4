#pragma once

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Tween.h"
#include "fight/lobby/UIFightTournamentRatingPedestal.h"
#include "shell/PanelPool.h"

/// A place with a gate behind which an opponent is found: the search, its cancelling, and the way onto the table.
class GateLobby : public Component, public UIRootNode {
public:
  static constexpr float UpdateDelta = 3;  // seconds between two questions for an opponent

  Ref<Object> help_background;  // "we search"
  Ref<Object> label_at_fight, locker, cancel_btn, centralButtonParticles;
  Ref<Object> camera, beyond, vortex, gate_left, gate_right, side_group;
  Ref<UIFightTournamentRatingPedestal> rating_pedestal;
  FIELDS(GateLobby, help_background, label_at_fight, locker, cancel_btn, centralButtonParticles, camera, beyond, vortex,
         gate_left, gate_right, side_group, rating_pedestal, StopFight)

  void StopFight();
  /// Without telling the server.
  void StopFightLocal();

  void OnCreated() override;
  void OnDisabled() override;
  void OnFrame() override;

protected:
  enum class Stage { Idle, Searching, Found, Opening };

  /// The two flags of its kind of lobby, which others read.
  GateLobby(bool& isSearching, bool& isEntering) : isSearching(isSearching), isEntering(isEntering) {}

  /// Queues one question for an opponent.
  virtual void AskForOpponent() = 0;
  /// When its turn comes, unless the search has been cancelled by then.
  void QueueSearch(std::string filter, std::function<void()> ask);
  /// What the place shows of its own at this stage.
  virtual void ShowStage(Stage stage) = 0;
  virtual void SetCancelButton(bool state) { cancel_btn->SetActive(state); }

  void SetToStartState();
  /// Nothing while a search runs or the gate opens.
  void FindFight();
  /// Through the gate, if the player stands before it, and onto the table.
  static void EnterThrough(GateLobby* lobby);

private:
  void RaiseTo(int depth);
  void SlideBars(bool away);
  Routine EnterFight();

  bool &isSearching, &isEntering;
  float timer_update = 0;
};
