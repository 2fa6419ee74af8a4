/*
 * Switches the support screen between the greeting, the ticket list and one ticket. New data first
 * refills the list or the dialog, then ShowView makes that view the current one. `shownView` holds
 * the choice, and ShowAtOnce sets the active state of all three views from it.
 */
#include "social/support/UISupportService.h"

#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "social/forum/ForumRequest.h"
#include "social/forum/UIForum.h"
#include "social/support/SupportRequest.h"
#include "social/support/UISupportCreateTicket.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/ScreenChanger.h"

void UISupportService::OnCreated() {
  Hear(SupportDialog->OnSendMessageAction, [this](const std::string& message) {
    if (auto ticket = SupportDialog->ShownTicket()) TicketList->PreemptivelyUpdateLastMessage(*ticket, message);
  });
}

void UISupportService::ShowTickets(const SupportData& data) {
  TicketList->Refill(data);
  if (data.Elements.empty()) ShowSupportIntro();
  else ShowTicketList();
  StateMachine::SetState(GameState::Support);
}

void UISupportService::ShowTicket(const SupportData& data) {
  SupportDialog->Refill(data);
  ShowSupportDialog();
}

void UISupportService::ShowView(Object& view) {
  Ref<Object> last = std::exchange(shownView, view);
  // New data for the view already chosen only refills it, with no second transition.
  if (last == shownView) return;
  // A fade needs an old view that is on screen, a target other than the greeting, and no
  // transition already playing.
  bool fades = last && last->IsActiveInScene() && shownView != SupportIntro && !ScreenChanger::IsPlaying();
  if (fades) ScreenChanger::ScreenFadeInOut(last, shownView);
  else ShowAtOnce();
}

/// Also puts right what a change of views left half done when the screen closed.
void UISupportService::ShowAtOnce() {
  // Before any data has chosen a view, the greeting is the default.
  if (!shownView) shownView = SupportIntro;
  for (Object* view : {SupportIntro.get(), &TicketList->object(), &SupportDialog->object()})
    view->SetActive(shownView == view);
}

void UISupportService::OnFind() {
  constexpr int kHelpForum = 2;
  PlayClick();
  UIForum::entrance = GameState::Support;
  Queue("Player_ForumHelp", &ForumRequest::SendForum, kHelpForum, 1, true, false, ForumType::Main, false);
}

void UISupportService::OnAsk() { PanelOf<UISupportCreateTicket>()->ShowCreateTicketPanel(); }

void UISupportService::OnReturn() {
  if (shownView != &SupportDialog->object()) return Taps::CloseTo();
  PlayClose();
  // With nullopt the list marks the ticket as read without getting a new last message.
  if (auto ticket = SupportDialog->ShownTicket()) TicketList->PreemptivelyUpdateLastMessage(*ticket, std::nullopt);
  SupportRequest::Open();
}

void UISupportService::OnClose() {
  using enum GameState;
  Taps::CloseTo({MainMenu, FightPvPWait_v02, FightTournament, ChampionshipEnter, Exploration});
}
