#pragma once

#include "cards/collection/info/BigCard.h"
#include "cards/upgrades/UpgradeKind.h"
#include "data/UpgradeTimerData.h"
#include "net/Exchange.h"

// The road of an upgrade: an offer fills the panel, the purchase brings the result or starts the timer, and the finish
// of the timer brings the result.

class LevelUpRequest : public Component {
public:
  Routine SendGetCardUpgradeItems(int cardId, BigCardSettings settings);
};

class QualityUpRequest : public Component {
public:
  Routine SendGetCardUpgradeGems(DataPool::Card cardData, BigCardSettings settings);
};

class EvolutionUpRequest : public Component {
public:
  Routine Send(DataPool::Card cardData, BigCardSettings settings);
};

/// Starts an upgrade, or shows the one that runs.
class UpgradeTimerRequest : public Component {
public:
  /// With `addition`, missing silver is paid in gold.
  Routine SendCardUpgrade(UpgradeKind type, int cardId, bool addition);
  Routine SendGemCombine(int gemType, int gemSize, int count, bool addition);
  Routine SendView();

  /// `startUpgradeType` is the timer's type when it has just been started, else 0.
  static void ShowTimerScreen(UpgradeTimerData timerData, int startUpgradeType, bool changeTimeAnimation);
  /// The big card of the running upgrade is open below the present screen.
  static bool IsSameCardOnBackground();
};

/// It has no operation: the timer of a level is `UpgradeTimerRequest`'s, like every other.
class LevelUpTimerRequest : public Component {};

// These finish a timer; with `is_buy` its remaining time is paid in gold.

class LevelUpCardRequest : public Component {
public:
  Routine SendFinish(int card_id, bool is_buy);
  static void LevelUpCard(const JSONObject& answer);
  /// Opens the big card with the record from before an upgrade, for the result to begin from.
  static void SetCadInfo(int card_id, const DataPool::Card& cardData);
};

class QualityRequest : public Component {
public:
  Routine SendFinish(int card_id, bool is_buy);
  static void QualityUpCard(const JSONObject& answer);
};

class EvolutionRequest : public Component {
public:
  Routine SendFinish(int card_id, bool is_buy);
  static void EvolutionUpCard(const JSONObject& answer);
};
