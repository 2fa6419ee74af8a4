/*
 * Shows how much is unread and leads from the panel's buttons to the matching screens. OnEnabled
 * reads the counts anew at each opening. Chat and forum pass through MayTalk, which includes
 * MayRead; mail and news need only MayRead, and the other buttons ask neither.
 */
#include "screens/menu/hub/UICommunicationPanel.h"

#include "data/PanelData.h"
#include "data/Player.h"
#include "screens/menu/hub/UIMainMenu.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "social/chat/ChatRequestV2.h"
#include "social/forum/ForumRequest.h"
#include "social/forum/UIForum.h"
#include "social/mail/MailRequest.h"
#include "social/support/SupportRequest.h"
#include "staff/desk/UIRestoreSocial.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

void UICommunicationPanel::OnEnabled() {
  SetNewCommunicationNumber(*labelMailsNew, Player::newMailsCount);
  SetNewCommunicationNumber(*labelChatNew, Player::newChatCount);
  // One number for both: 2 forum messages and 1 unread competition show as 3.
  SetNewCommunicationNumber(*labelForumNew, Player::newForumCount + Player::unreadCompetitionsCount);
  SetNewCommunicationNumber(*labelNewsNew, UIMainMenu::newsCount());
  SetNewCommunicationNumber(*labelFacebookNew, Player::facebookHighlight);
  SetNewCommunicationNumber(*labelSupportNew, Player::unreadTickets);
  RestoreButton->SetActive(Player::CheckRights());
}

void UICommunicationPanel::SetNewCommunicationNumber(Label& label, int n) {
  // Switches the label's parent, so that what surrounds the number disappears with it at 0 or
  // less.
  label.object().Parent()->SetActive(n > 0);
  if (n > 0) label.SetText(std::to_string(n));
}

/// Else it says why not.
bool UICommunicationPanel::MayTalk() {
  if (Player::notTalk) Bubble::Set(nullptr, Loc::Get("Откроется позже"), 3, Bubble::UpLeft);
  // A player who may not talk gets only the first bubble, because MayRead is then not called.
  return !Player::notTalk && MayRead();
}

bool UICommunicationPanel::MayRead() {
  if (PanelData::current.player_saved) return true;
  Bubble::Set(nullptr, Loc::Get("Чтобы общаться и читать новости нужно сохранить аккаунт."), 3, Bubble::UpLeft,
              {0, -50});
  return false;
}

void UICommunicationPanel::OnChat() {
  PlayClick();
  if (MayTalk()) ChatRequestV2::Open(false);
}

void UICommunicationPanel::OnForum() {
  PlayClick();
  if (MayTalk()) ForumRequest::Open();
}

void UICommunicationPanel::OnMail() {
  PlayClick();
  // A ban on talking doesn't close the mail; an unsaved account does.
  if (MayRead()) MailRequest::Open();
}

void UICommunicationPanel::OnNews() {
  PlayClick();
  if (!MayRead()) return;
  // Set after the check, so a refused press leaves the entrance as it was, and before either
  // request goes out.
  UIForum::entrance = GameState::CommunicationPanel;
  // The value serves as the topic to open, not as a count: 57 opens topic 57, while 1 or less
  // opens the whole news forum.
  if (Player::unreadNews > 1) ForumRequest::OpenTopic(Player::unreadNews);
  else ForumRequest::OpenForum(UIMainMenu::kNewsForum);
}

// Asks for no saved account, so a player without one can still reach support.
void UICommunicationPanel::OnSupport() {
  PlayClick();
  SupportRequest::Open();
}

void UICommunicationPanel::OnFriends() {
  PlayClick();
  StateMachine::SetState(GameState::SocialMenu);
}

void UICommunicationPanel::OnRestore() {
  PanelOf<UIRestoreSocial>()->Set();
  StateMachine::SetState(GameState::RestoreSocial);
}

void UICommunicationPanel::OnClose() {
  PlayClose();
  StateMachine::SetState(GameState::MainMenu);
}
