/*
 * Plays the reward screen for two cards made of shards and prints the frame times of each. The
 * steps are all added to the screen before StartReward(); OnChest() is then called before and
 * after each measured stretch.
 */
#include "harness/FrameTimes.h"
#include "harness/HeadlessGame.h"
#include "reward/screen/UIReward_v03.h"
#include "reward/steps/Steps.h"
#include "shell/StateMachine.h"

// The heaviest step of a reward, a card made of shards, at 640 by 1136 without a graphics card.

int main() {
  Window::Open({640, 1136, true});
  HeadlessGame game("veteran");
  game.Settle();

  UIReward_v03& screen = *PanelOf<UIReward_v03>();
  screen.Set(std::make_shared<RewardData>());
  screen.Add<RA_JumpingChest>(screen.chest, 0.f, true);
  for (int id : {17, 20}) {
    auto card = std::make_shared<RewardCard>();
    card->id = id;
    card->level = 1;
    card->is_new = card->from_particles = true;
    screen.Add<RA_CardFromParticles>(card);
  }
  // Stands last, so that the steps do not run out while the second card is measured.
  screen.Add<RA_Wait>(999999.f, false);
  StateMachine::SetState(GameState::RewardTemp);
  screen.StartReward();

  for (const char* name : {"first card from shards", "second card from shards"}) {
    game.Run(2);
    // Drawn once outside the measured frames.
    Window::Draw();
    screen.OnChest();
    FrameTimes frames(game);
    // 360 frames, six seconds at 60 a second.
    for (int frame = 0; frame < 6 * 60; ++frame) frames.Play();
    frames.Print(name);
    screen.OnChest();
  }
}
