#pragma once

#include "../pve/Adventurer.h"
#include "engine/system/Window.h"

/// A game with the ways that the tests of events keep going.
struct Reveller : Adventurer {
  using Adventurer::Adventurer;

  std::string titleOfChoice;  // what stood over the last cards that a reward offered

  OtherPlayer Self() { return {server, Me().id, Me().token}; }

  int LevelsOfAllCards() {
    int sum = 0;
    for (const practice::Card& card : Me().cards) sum += card.level;
    return sum;
  }

  /// A part of the first card that a reward offers.
  Ref<Object> OnOffer(const char* part) {
    Ref<Object> choice = PanelOf<UIReward_v03>()->object().FindBelow("choose_card_controller");
    return choice->IsActiveInScene() ? choice->FindBelow(part) : nullptr;
  }
  void Press(Ref<Object> object) {
    PressAt(object ? Window::SceneToPixel(object->WorldPosition()) : Window::PixelSize() * 0.5f).Release();
  }

  /// Taps through a reward, and takes the first card that it offers, or the level for that card.
  void TakeReward(GameState next) {
    RunUntilState(GameState::RewardTemp);
    auto levelsUp = [this] { return LevelsOfAllCards() - std::ssize(Me().cards); };
    auto levels = levelsUp();
    for (int taps = 0; taps < 200 && !HappensWithin(0.5, [=] { return StateMachine::State() == next; }); ++taps) {
      if (!IsShown("UIBigCardInfo")) {
        levels = levelsUp();
      } else if (levelsUp() == levels) {
        Run(1).Tap("buttonLevelUp").Run(1).Tap("upgradePanel/buttonSprite");
        continue;
      }
      Ref<Object> card = OnOffer("btn_choose");
      if (card) titleOfChoice = Text("top_tape/my_text");
      Press(card);
    }
    EXPECT_EQ(StateMachine::State(), next);
    Settle(3).RunUntil([] { return !BlockScreenTimed::Is_blocked(); });
  }
};
