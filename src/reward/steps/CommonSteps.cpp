/*
 * Implements the timers that stage steps share and the plain steps that set up sound, lights,
 * footer and chest. Most are cues: the constructor only stores a lambda, and the screen changes
 * when the queue plays the step, so the order in which steps are queued is the order of the
 * changes. RA_Wait and RA_JumpingChest last longer and report through IsComplete, one from the
 * clock and the other from the chest's own animation.
 */
#include "reward/steps/CommonSteps.h"

#include "engine/scene/Clock.h"
#include "net/ActionManager.h"
#include "reward/screen/UIReward_v03.h"
#include "reward/steps/StageWidgets.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/objects/GameTools.h"

namespace {

// The call is taken by value because the coroutine outlives its caller's statement; a reference
// could dangle by the time the wait is over.
Routine CallLater(Component&, float seconds, std::function<void()> call) {
  co_await Seconds{seconds};
  call();
}

void ShowFooter(RewardFooterController& footer, bool animated) { animated ? footer.Show() : footer.ShowNow(); }

}  // namespace

void StageStep::After(float seconds, std::function<void()> call) { CallLater(screen, seconds, Kept(std::move(call))); }

// Ends a step by the same Skip that a tap uses, so a subclass needs no second way out.
void StageStep::SkipAfter(float seconds) {
  After(seconds, [this] {
    // A tap may have completed the step during the wait; a second Skip could repeat its effects.
    if (IsComplete()) return;
    // Tries again each second while the connection is lost. A delay of 0.2 is thus checked at 0.2,
    // 1.2, 2.2 and so on, until the player can see the reward.
    if (ActionManager::IsConnectionLost()) return SkipAfter(1);  // its message covers what was won
    Skip();
  });
}

// Only raises a flag for two seconds; a step has to test is_block itself, as the card steps do in
// WaitsForATap.
void StageStep::BlockTaps() {
  is_block = true;
  After(2, [this] { is_block = false; });
}

// Time and sound ------------------------------------------------------------------------------------------------------

void RA_Wait::Play() { timer = Clock::Real() + delta; }

// Zero lies in the past for the clock, so the next IsComplete is true. A wait that forbids
// skipping ignores the call.
void RA_Wait::Skip() {
  if (allow_skip) timer = 0;
}

bool RA_Wait::IsComplete() const { return Clock::Real() >= timer; }

// The panel is looked up when the cue plays, not when the step is built.
RA_SetAudioBackground::RA_SetAudioBackground(std::string clip_name)
    : CueStep([clip_name] { AudioManager::PlayBackground(*PanelOf<UIReward_v03>(), clip_name); }) {}

RA_SetAudioClip::RA_SetAudioClip(std::string clip_name) : CueStep([clip_name] { AudioManager::Play(clip_name); }) {}

// The stage and its lights --------------------------------------------------------------------------------------------

RA_Clear::RA_Clear(UIReward_v03& screen) : CueStep([&screen] { screen.Clear(); }) {}

RA_PrepareToShow::RA_PrepareToShow(UIReward_v03& screen)
    : CueStep([&screen] {
        screen.chest->Hide();
        screen.top_tape->HideAlpha();
        screen.card_floating->StartState();
        screen.assemble_card_particle->Hide();
        screen.assemble_gem_particle->Hide();
        screen.jackpot_splash->Hide();
        screen.back_glow->ToStart();
        // Other footers, such as the skip buttons, stay for the chest or card that comes next.
        if (screen.footer_controller->CurrentType() == RewardFooterController::Normal)
          screen.footer_controller->Reset();
      }) {}

// Captures this and not the look, so colours set after construction still count. The step must
// therefore stay at its address until it has played.
RA_SetBackgroundGradient::RA_SetBackgroundGradient(UIReward_v03& screen, bool show, bool animate)
    : CueStep([this, &screen, show, animate] {
        screen.background_gradient->Set(look);
        screen.background_gradient->Show(show, animate);
      }) {}

RA_BackGlow::RA_BackGlow(UIReward_v03& screen)
    : CueStep([&screen] {
        // With both ends equal, the position tween holds the light at {0, -156} while the scale
        // tween plays.
        screen.radiance_big_pos->from = screen.radiance_big_pos->to = {0, -156};
        screen.back_glow->ToEnd();
        GameTools::JustPlayTweenAnimationForward({screen.radiance_big_pos, screen.radiance_big_scale});
      }) {}

RA_BlackBack::RA_BlackBack(UIReward_v03& screen) : CueStep([&screen] { screen.background_black->SetActive(true); }) {}

RA_BlueGlow::RA_BlueGlow(UIReward_v03& screen)
    : CueStep([&screen] { GameTools::SetTweensToNull(false, {screen.radiance_big_pos, screen.radiance_big_scale}); }) {}

RA_ResetBlueGlow::RA_ResetBlueGlow(UIReward_v03& screen)
    : CueStep([&screen] {
        screen.back_glow->ToEnd();
        screen.radiance_big_scale->Restart();
      }) {}

RA_BottomShadow::RA_BottomShadow(UIReward_v03& screen, float y_pos, int height)
    : CueStep([&screen, y_pos, height] {
        Object& shadow = screen.sprite_bottom_shadow->object();
        // Place and height are set before the tween restarts, so the shadow never plays at its
        // former spot.
        shadow.position = {0, y_pos};
        shadow.widget()->SetHeight(height);
        screen.sprite_bottom_shadow->Restart();
      }) {}

RA_FightShadow::RA_FightShadow(UIReward_v03& screen, bool is_victory)
    : CueStep(
          [&screen, is_victory] { (is_victory ? screen.fight_shadow_ta : screen.fight_shadow_top_ta)->Restart(); }) {}

// The footer ----------------------------------------------------------------------------------------------------------

RA_SetFooter::RA_SetFooter(UIReward_v03& screen, RewardFooterController::FooterType type, bool is_animated)
    : CueStep([&screen, type, is_animated] {
        // The type goes first, so that the footer comes in with its new buttons.
        screen.footer_controller->Set(type);
        ShowFooter(*screen.footer_controller, is_animated);
      }) {}

RA_ChangeFooter::RA_ChangeFooter(UIReward_v03& screen, RewardFooterController::FooterType type)
    : CueStep([&screen, type] { screen.footer_controller->Set(type); }) {}

// Saving leaves the footer as it is and ignores isAnimatedLoad; loading also shows it, even if it
// was hidden.
RA_FooterSaver::RA_FooterSaver(UIReward_v03& screen, bool is_save, bool isAnimatedLoad)
    : CueStep([&screen, is_save, isAnimatedLoad] {
        if (is_save) return screen.footer_controller->Save();
        screen.footer_controller->Load();
        ShowFooter(*screen.footer_controller, isAnimatedLoad);
      }) {}

RA_ShowHideFooter::RA_ShowHideFooter(UIReward_v03& screen, bool show, bool is_animated)
    : CueStep([&screen, show, is_animated] {
        // Without animation the footer is taken away by Reset instead of Hide.
        if (show) ShowFooter(*screen.footer_controller, is_animated);
        else if (is_animated) screen.footer_controller->Hide();
        else screen.footer_controller->Reset();
      }) {}

// The chest -----------------------------------------------------------------------------------------------------------

void RA_JumpingChest::Begin() {
  screen.scrollableResourceList->SetActive(false);
  screen.card_floating->StartState();
  screen.sprite_bottom_shadow->PlayReverse();
  // The last reward may have left the chest open. It is closed and its glow chosen before the jump
  // starts.
  chest->Close();
  chest->UseGlow = useGlow;
  chest->ChestJumping(screen, delay);
}

// Doesn't complete the step: the animation still runs to its end, only faster, and the queue goes
// on when the chest reports that it no longer plays.
void RA_JumpingChest::Skip() { chest->SpeedUpAnimations(); }
bool RA_JumpingChest::IsComplete() const { return !chest->PlayingNow; }

RA_ShowChest::RA_ShowChest(UIReward_v03& screen) : CueStep([&screen] { screen.chest->SetActive(true); }) {}
RA_HideChest::RA_HideChest(UIReward_v03& screen) : CueStep([&screen] { screen.chest->Hide(); }) {}

RA_OpenChest::RA_OpenChest(UIReward_v03& screen)
    : CueStep([&screen] {
        screen.chest->Open();
        // Opening takes one item off the chest, so each RA_OpenChest in the queue stands for one
        // reward.
        screen.chest->SpendOneItem();
      }) {}

// Reads the member when the cue plays. Built with 2 and then raised by AddCounter(3), it shows 5;
// capturing the parameter would keep 2.
RA_SetChestCounter::RA_SetChestCounter(UIReward_v03& screen, int counter)
    : CueStep([this, &screen] { screen.chest->SetCounter(this->counter); }), counter(counter) {}

RA_SetChestType::RA_SetChestType(UIReward_v03& screen, Chest type)
    : CueStep([&screen, type] { screen.chest->SetChest(type); }) {}

// Sets just the end of the chest's way and starts no movement, so it has to be queued before the
// jump. The last coordinate is ignored.
RA_SetChestTargetPosition::RA_SetChestTargetPosition(UIReward_v03& screen, float pos_x, float pos_y, float)
    : CueStep([&screen, pos_x, pos_y] { screen.chest->Way().to = {pos_x, pos_y}; }) {}

RA_ChestCollection::RA_ChestCollection(UIReward_v03& screen, bool is_save, std::string id)
    : CueStep([&screen, is_save, id] {
        ChestTypeCollection& kinds = screen.chest_type_collection;
        // A chest whose kind was never set is saved as DefaultChest, so there is always a kind to
        // store.
        if (is_save) kinds.Save(id, screen.chest->currentChestType.value_or(Chest::DefaultChest));
        else screen.chest->SetChest(kinds.Load(id));
      }) {}
