#pragma once

#include <string>

#include "base/Hook.h"
#include "engine/widgets/Controls.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/dialogs/PopUp.h"

/// Asks the player for one to five stars. Many lead to the store, few to a form for what could be better. It comes up
/// at a certain league, and at a better one after a "later".
class UIRateGame : public PopUp {
public:
  static constexpr int kNever = 100;  // no league

  static inline int currentLeagueWhenShow = kNever;
  static inline bool isSet = false;  // that has been read for the player who is logged in
  static void SaveValue(int league);

  static Ref<UIRateGame> instance() { return PanelOf<UIRateGame>(); }
  /// For players who know the game, and haven't known it for long.
  static void Set();
  /// The question or the review is on the screen.
  static bool IsAsking();

  FIELDS(UIRateGame, OnRate1, OnRate2, OnRate3, OnRate4, OnRate5, OnLater, OnNever)
  void OnRate1() { SetRateReview("*"); }
  void OnRate2() { SetRateReview("**"); }
  void OnRate3() { SetRateReview("***"); }
  void OnRate4() { OnRate(); }
  void OnRate5() { OnRate(); }
  void OnRate();
  void OnLater();
  void OnNever();
  void OnClose() override { OnLater(); }

private:
  void SetRateReview(const std::string& rate);
  void CloseRateGameMenu() { Deactivate(); }
};

/// What a player with few stars to give has to say; it goes to the game's makers by mail.
class UIRateGameReview : public PopUp {
public:
  static inline Hook<void(int playerId, const std::string& text)> sendByMail;

  Ref<TextInput> inputField;
  Ref<Label> symbolsLabel;
  FIELDS(UIRateGameReview, inputField, symbolsLabel, OnSend)

  void Set(const std::string& stars);
  void OnSend();
  void OnCloseReview();
  void OnClose() override { OnCloseReview(); }
  void OnCreated() override;

private:
  void OnInputChange();
  void Send();

  std::string assessment;  // "*", "**" or "***"
};
