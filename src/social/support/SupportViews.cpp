// The support's two lists: of tickets, and of one ticket's messages.

#include <stdexcept>

#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "social/Messages.h"
#include "social/support/SupportRequest.h"
#include "social/support/UISupportService.h"
#include "social/support/VULE_SupportTicket.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UIDIalogYesNo.h"

void SupportPagedView::OnCreated() {
  VUL->SetTemplate<VULE_SupportTicket>("SupportParts", "entry");
  VUL->onLoadDown.Add([this] { LoadAdditional(true); });
  VUL->onLoadUp.Add([this] { LoadAdditional(false); });
}

void SupportPagedView::OnFrame() {
  ScrollDownBtn->SetActive(VUL->isScrollNotInEnd());
  ScrollUpBtn->SetActive(VUL->isScrollNotInStart());
}

// Common first step of SetData and SetJump: it refuses data of the other kind, empties the view
// when the ticket changes, and refreshes the entries. SetNull forgets panelData, so the new data
// is stored after it.
void SupportPagedView::Renew(const SupportData& data) {
  if (data.IsTicket() != showsTicket) throw std::logic_error("Panel data is expected to contain ticket data");
  if (panelData && panelData->ShownTicketId != data.ShownTicketId) SetNull();
  for (const auto& entry : data.Elements) VUL->ForceUpdateElement(entry);
  panelData = data;
}

void SupportPagedView::SetData(const SupportData& data) {
  Renew(data);
  for (const auto& entry : data.Elements) VUL->AddElement(entry);
}

void SupportPagedView::SetJump(const SupportData& data, bool isForced) {
  Renew(data);
  VUL->JumpTo(data.Elements, isForced);
}

void SupportPagedView::Refill(const SupportData& data) {
  SetNull();
  SetData(data);
  // SetEnds can only close the top, not open it again, so a close left from earlier data is undone
  // before it.
  VUL->topCloseStatus = MessageList::Waiting;
  SetEnds(data, 1);
}

// Drops an answer that comes too late: the player has left the support, or the view is empty or
// shows another ticket by now.
void SupportPagedView::AddPages(const SupportData& data, int page) {
  if (StateMachine::State() != GameState::Support || !panelData || panelData->ShownTicketId != data.ShownTicketId)
    return;
  if (VUL->GetMaxElementId() >= 1 && VUL->WantsToFollow(data.Elements))
    SetJump(data, showsTicket && !VUL->isElementsFillPanel());
  else SetData(data);
  SetEnds(data, page);
}

/// The first page is at the top of the tickets, but at the bottom of the messages.
void SupportPagedView::SetEnds(const SupportData& data, int page) {
  // A short answer marks the last page: with 2 pages per request and a PageSize of 20, 39 entries
  // are the end, while 40 are not, even if nothing follows.
  bool isFirst = page == 1, isLast = std::ssize(data.Elements) < Messages::pagesPerRequest * data.PageSize;
  if (showsTicket ? isLast : isFirst) VUL->topCloseStatus = MessageList::Closed;
  if (showsTicket ? isFirst : isLast) VUL->bootomCloseStatus = MessageList::Waiting;
}

void SupportPagedView::SetNull() {
  VUL->SetNull();
  panelData.reset();
}

void SupportPagedView::LoadAdditional(bool isDown) {
  // PageToLoad reads panelData and the first or last entry without checking, so both must exist
  // here.
  if (!panelData || VUL->listOfElements.empty()) return;
  Queue(SupportRequest::GetAdditionalFilter, &SupportRequest::SendAdditional, panelData->ShownTicketId,
        PageToLoad(isDown));
}

void SupportPagedView::Reload() {
  PlayClick();
  if (!showsTicket) SupportRequest::Open();
  else if (panelData) SupportRequest::OpenTicket(panelData->ShownTicketId);
}

// The tickets.

void UISupportTicketList::OnFrame() {
  SupportPagedView::OnFrame();
  // At a scenery height of 300, a bottom line of -301 shows the scenery and -300 hides it, unless
  // the list is empty.
  scenery->SetActive(VUL->listOfObjects.empty() || VUL->bottomLineOfPanel() < static_cast<float>(-scenery->Height()));
}

int UISupportTicketList::PageToLoad(bool isDown) const {
  const auto& entries = VUL->listOfElements;
  return isDown ? std::min(entries.back()->page + 1, panelData->PageMax()) : entries.front()->page - 1;
}

// Changes the ticket's row at once, with no request: a message becomes its last text and the
// player's own, while std::nullopt only marks the ticket as read. Without a row for the ticket
// nothing happens.
void UISupportTicketList::PreemptivelyUpdateLastMessage(int ticketId, const std::optional<std::string>& message) {
  for (const auto& entry : VUL->listOfElements) {
    if (entry->response.GetInt("ticketId") != ticketId) continue;
    JSONObject record = entry->response;
    if (message) record.Add("text", *message).Add("my", true);
    return VUL->ForceUpdateElement(entry->id, entry->page, record.Add("notRead", false));
  }
}

// One ticket.

std::optional<int> UISupportDialog::ShownTicket() const {
  return panelData ? std::optional(panelData->ShownTicketId) : std::nullopt;
}

// Going down asks for page 1, as the newest messages stand lowest; going up asks for what precedes
// the oldest entry in the list.
int UISupportDialog::PageToLoad(bool isDown) const {
  return isDown ? 1 : panelData->PageBefore(*VUL->listOfElements.front());
}

// A reload of the same ticket keeps the draft and the sending state; only a change of ticket
// resets them. ClearWriting(Letter()) compares the draft with itself, so it clears whatever is
// there.
void UISupportDialog::SetData(const SupportData& data) {
  SupportPagedView::SetData(data);
  if (std::exchange(writingFor, data.ShownTicketId) != data.ShownTicketId) {
    ShowHideSendButtonOrLoadingIndicator(false);
    ClearWriting(Letter());
  }
  ShowHideChatInputPanel(data.CanPost);
}

void UISupportDialog::ShowHideChatInputPanel(bool canPost) {
  InputPanel->SetActive(canPost);
  NoInputPanel->SetActive(!canPost);
}

void UISupportDialog::ShowSent(const SupportData& data) {
  if (ShownTicket() != data.ShownTicketId) return;
  SetJump(data, false);
  SetEnds(data, 1);
}

// Turns the beginners' talk into its real ticket in place. Both ids change together, so neither
// Renew nor SetData sees a switch when the first page arrives, and messages and draft stay.
void UISupportDialog::GoOnAs(int ticketId) {
  if (ShownTicket() != SupportData::kBeginnersHelp) return;
  writingFor = panelData->ShownTicketId = ticketId;
  ShowHideSendButtonOrLoadingIndicator(false);
  Queue("Support_GetNew", &SupportRequest::SendAdditional, ticketId, 1);
}

void UISupportDialog::ShowHideSendButtonOrLoadingIndicator(bool isSending) {
  SendBtn->SetActive(!isSending);
  WaitIndicator->SetActive(isSending);
}

SupportLetter UISupportDialog::Letter() const { return {MessageInput->Text(), AttachmentsPanel->Paths()}; }

// Text or pictures changed while the letter was on its way differ from what was sent, and then all
// of the draft stays.
void UISupportDialog::ClearWriting(const SupportLetter& sent) {
  if (Letter() != sent) return;
  Messages::ClearSent(*MessageInput, sent.text);
  AttachmentsPanel->Clear();
}

void UISupportDialog::OnSendButtonPress() {
  PlayClick();
  SupportLetter letter = Letter();
  // Pictures may go without text; the length is checked only when there are none.
  if (!panelData || (letter.attachments.empty() && !Messages::IsLongEnough(letter.text, SendBtn, 3))) return;
  if (auto errors = AttachmentsPanel->ValidationErrors(); !errors.empty())
    return Bubble::Set(SendBtn, errors.front(), 5, Bubble::Up_HorizontalAuto, {0, -40});

  ShowHideSendButtonOrLoadingIndicator(true);
  OnSendMessageAction.Raise(letter.text);
  int ticket = panelData->ShownTicketId;
  bool isHelp = ticket == SupportData::kBeginnersHelp;
  // The beginners' talk goes on sending until its new ticket is known.
  auto done = [this, isHelp, letter](bool isSent) {
    if (!isSent || !isHelp) ShowHideSendButtonOrLoadingIndicator(false);
    if (isSent) ClearWriting(letter);
  };
  if (isHelp) Queue(SupportRequest::CreateTicketFilter, &SupportRequest::SendCreateTicket, ticket, letter, done);
  else Queue(SupportRequest::SendFilter, &SupportRequest::SendMessage, ticket, letter, done);
}

void UISupportDialog::OnClosedTicketInputPress() {
  Bubble::Set(NoInputPanel, Loc::Get("Вы не можете писать в закрытые запросы"), 5, Bubble::Up_HorizontalAuto, {0, -40});
}

void UISupportDialog::OnDeleteTicket() {
  PlayClick();
  if (!panelData) return;
  // The id is caught when the question opens, so a yes deletes that ticket even if the view has
  // changed since.
  UIDIalogYesNo::Ask(Loc::Get("ticket_delete_window"), [ticket = panelData->ShownTicketId] {
    Queue("SendDeleteTicket", &SupportRequest::SendDeleteTicket, ticket);
  });
}
