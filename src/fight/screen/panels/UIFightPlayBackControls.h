#pragma once

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "fight/screen/table/FightFacts.h"

class UIFight;

/// The bar under a fight that is watched: how fast it goes on, and how many watch.
class UIFightPlayBackControls : public Component {
public:
  Ref<Object> buttonPlay, buttonPause, buttonShuffle, buttonClose, PlayPauseContainer;
  Ref<Label> viewCountLabel, shuffleLabel;
  FIELDS(UIFightPlayBackControls, buttonPlay, buttonPause, buttonShuffle, buttonClose, PlayPauseContainer,
         viewCountLabel, shuffleLabel, OnShuffle, OnPlaybackPause, OnPlay, OnClose)

  /// A fight begins.
  void Set();
  void Hide() { object().SetActive(false); }
  void SetObservers(int count);

  int ShuffleRate() const { return shuffleRate; }
  /// 1 to 3, the last is the fastest; beyond either end it goes on at the other.
  void SetShuffleRate(int value);
  /// Seconds between two moves of a replay.
  static float ShuffleSpeed() { return shuffleSpeed; }

  /// By the player, and while they are asked whether to leave or read something that lies over a replay.
  static bool IsPaused();
  static void SetIsPaused(bool value);
  /// The question whether to leave is open.
  static bool AsksToLeave();

  void OnShuffle() { SetShuffleRate(shuffleRate + 1); }
  void OnPlaybackPause() { SetIsPaused(true); }
  void OnPlay() { SetIsPaused(false); }
  void OnClose();

private:
  int shuffleRate = 2;
  static inline Ref<UIFightPlayBackControls> instance;
  static inline float shuffleSpeed = 0;
  static inline bool isPaused = false;
};

/// Plays a recorded fight, move by move.
class ReplayFight : public Component {
public:
  void StartReplay(UIFight& fight, std::vector<FightFacts::MoveData> moves);

private:
  Routine PlaySeparatedMoves(Ref<UIFight> fight, std::vector<FightFacts::MoveData> moves);
};
