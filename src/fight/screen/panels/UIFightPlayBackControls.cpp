/*
 * Runs the bar of a watched fight and the replay that it controls. Set shows the bar only outside
 * a normal view and offers pause and speed only for a recording. The speed and the pause are
 * static, so other code can read them without holding the bar, and Set puts both back at the start
 * of a fight. ReplayFight gives the moves to the fight one at a time, waits out the animation and
 * then the chosen gap, and at the end prepares the result.
 */
#include "fight/screen/panels/UIFightPlayBackControls.h"

#include "base/Format.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "engine/scene/Clock.h"
#include "fight/animation/FightAnimation.h"
#include "fight/lobby/result/UIFightVictory.h"
#include "fight/screen/table/UIFight.h"
#include "shell/Log.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

namespace {

constexpr const char* kQuestion = "CloseOnlineView";

}  // namespace

void UIFightPlayBackControls::Set() {
  if (!instance) instance = this;
  const auto& view = FightFacts::fightView;
  Log::Write("PlaybackControlls active = {0}, isPlayback = {1}, isOnlineView = {2}", !view.isNormalView(),
             view.isPlayback, view.isOnlineView);
  object().SetActive(!view.isNormalView());
  viewCountLabel->SetActive(!view.isNormalView());
  PlayPauseContainer->SetActive(view.isPlayback);
  buttonShuffle->SetActive(view.isPlayback);
  // Without the other buttons, the closing one moves up into the middle.
  buttonClose->position = {0, view.isPlayback ? -104.f : 0.f};
  SetShuffleRate(2);
  SetIsPaused(false);
}

void UIFightPlayBackControls::SetObservers(int count) { viewCountLabel->SetText(std::to_string(count)); }

void UIFightPlayBackControls::SetShuffleRate(int value) {
  constexpr float kSeconds[] = {10, 3, 0.5f};
  // Wraps at both ends, 4 to 1 and 0 to 3. The result is also the index into the seconds above: X1
  // waits 10, X2 waits 3 and X3 half a second.
  shuffleRate = value > 3 ? 1 : value < 1 ? 3 : value;
  shuffleSpeed = kSeconds[shuffleRate - 1];
  shuffleLabel->SetText(Format("X{0}", shuffleRate));
}

bool UIFightPlayBackControls::IsPaused() {
  // An open log or card holds up a recording only. A fight watched live cannot wait for its
  // reader.
  bool isReading = FightFacts::fightView.isPlayback && (ShownPanelOf<UIFightLog>() || ShownPanelOf<UIBigCardInfo>());
  return isPaused || isReading || AsksToLeave();
}

void UIFightPlayBackControls::SetIsPaused(bool value) {
  isPaused = value;
  // The pause can be set before there is a bar. The value is kept, and there are just no buttons
  // to switch.
  if (!instance) return;
  instance->buttonPause->SetActive(!value);
  instance->buttonPlay->SetActive(value);
}

bool UIFightPlayBackControls::AsksToLeave() { return UICommonDialog::OpenType() == kQuestion; }

void UIFightPlayBackControls::OnClose() {
  // AsksToLeave knows the question by this type, so the same constant must be used in both places.
  UICommonDialog::OpenType(kQuestion);
  UICommonDialog::ShowDialog({.text = Loc::Get("Вы действительно хотите остановить просмотр?"),
                              .OnOK = [] { StateMachine::SetState(StateHistory::GetLastState()); },
                              .OnCancel = [] {},
                              .text_ok = Loc::Get("Да"),
                              .text_cancel = Loc::Get("Нет"),
                              .show_close_button = true});
}

void ReplayFight::StartReplay(UIFight& fight, std::vector<FightFacts::MoveData> moves) {
  PlaySeparatedMoves(&fight, std::move(moves));
}

// The moves are taken by value because a coroutine keeps such parameters across its waits, while a
// reference to the caller's list could outlive it.
Routine ReplayFight::PlaySeparatedMoves(Ref<UIFight> fight, std::vector<FightFacts::MoveData> moves) {
  for (const FightFacts::MoveData& move : moves) {
    fight->DoEnemyMove({move});
    while (fight->fight_animation->IsPlaying()) co_await NextFrame();
    // The gap is read anew on each pass, so a change of speed counts at once: after 2 seconds at
    // X2, a switch to X3 ends the wait.
    for (float waited = 0; waited < UIFightPlayBackControls::ShuffleSpeed();) {
      co_await NextFrame();
      waited += static_cast<float>(Clock::Delta());
    }
  }
  // Somebody has given up. The one below won: so the server turns a recording.
  if (!fight->IsRoundFinished()) fight->SetFinish(true);
  // Without a game manager on the player's side the end is taken as no draw.
  UIFightVictory::PrepareReplayEnd(fight->gm_my && fight->gm_my->isDraw());
  UIFight::NoteEnd();
}
