/*
 * Plays the sound of a tap before its effect: a request handed to the global queue, a help page
 * asked for through that same queue, or a return to a screen from the player's history.
 */
#include "ui/toolkit/controls/Taps.h"

#include "net/Queue.h"
#include "net/session/Pages.h"
#include "shell/AudioManager.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

void Taps::Queue(const std::string& filter, std::function<void()> send) {
  PlayClick();
  ::Queue(filter, std::move(send));
}

void Taps::CloseTo(std::initializer_list<GameState> states) {
  PlayClose();
  StateMachine::CloseTo(StateHistory::GetLastState(states));
}

void Taps::Help(const std::string& filter, const std::string& title, const std::string& key, bool isBBCode) {
  Queue(filter, [=] { RequestOf<InformationRequest>()->Send(Loc::Label(title), key, isBBCode, false); });
}
