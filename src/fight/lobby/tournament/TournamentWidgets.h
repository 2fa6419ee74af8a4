#pragma once

#include <optional>
#include <vector>

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Tween.h"
#include "fight/lobby/tournament/TournamentData.h"

class SmallCard;

/// The honour that the player has won in this tournament.
class UIFightTournamentHonor : public Component {
public:
  Ref<Label> my_label;
  Ref<Object> title, cap;  // `cap` while there is none
  FIELDS(UIFightTournamentHonor, my_label, title, cap)

  void Set(int count);
};

/// The player's lives. A lost one is seen to go when the lobby shows next; with the last two, a fire beside the gate
/// goes out too.
class UIFightTournamentHealth : public Component {
public:
  std::vector<Ref<TweenAlpha>> hearts_filled;
  std::vector<Ref<Object>> hearts_empty, hearts_upgrade;
  std::vector<Ref<ParticleEffect>> hearts_particle;
  std::vector<Ref<TweenAlpha>> leo_tween_alpha;  // for the last life, and the one before
  std::vector<Ref<Object>> leo_particles;
  FIELDS(UIFightTournamentHealth, hearts_filled, hearts_empty, hearts_upgrade, hearts_particle, leo_tween_alpha,
         leo_particles, OnUpgrade, OnOther)

  int health_current = 0, health_max = 0;

  void Set(const TournamentData& data);
  void TryToAnimate();
  void OnUpgrade();
  void OnOther();
  void OnEnabled() override { TryToAnimate(); }

private:
  void Show(int lives, int most);
  Routine LoseLife(int lives);

  std::optional<int> shownLives, pendingLives;
};

/// When the tournament begins, goes on or ends, and the countdown on its lock. It asks the server when one runs out.
class UIFightTournamentDateText : public Component {
public:
  Ref<Label> my_label;
  FIELDS(UIFightTournamentDateText, my_label)

  bool isOutdated = false;  // a countdown has ended, or the next day has begun: the server is to be asked

  void Set();
  void EveryTimeAction();

  void OnFrame() override;

private:
  std::string Schedule();
  void ShowLockCountdown();

  float update_timer = 0;
  bool isWaitTimer = false, isWaitTimerFinished = false;  // the lock's countdown runs; that of the day's end
};

/// One card of the plain choice, with what it would gain.
class UIFightTournamentCardSelect_Item : public Component {
public:
  Ref<Label> exp_bonus;
  Ref<Button> choose;
  FIELDS(UIFightTournamentCardSelect_Item, exp_bonus, choose, OnChoose)

  int cardId = 0;

  void Set(const RewardCard& card);
  void OnChoose();

private:
  Ref<SmallCard> my_card;
};

/// The cards of the chest in a plain window, to pick one.
class UIFightTournamentCardSelect : public Component {
public:
  Ref<TweenScale> panel_tween;
  Ref<Label> prize, picks;
  std::vector<Ref<UIFightTournamentCardSelect_Item>> cards;
  FIELDS(UIFightTournamentCardSelect, panel_tween, prize, picks, cards, OnClose)

  void SetAndOpen();
  void OnClose() { SetActive(false); }
  void Pick(int cardId);

private:
  /// Until the server has answered this pick the others are grey; none: all can be chosen again.
  void WaitFor(std::optional<int> cardId);

  bool isWaiting = false;
};
