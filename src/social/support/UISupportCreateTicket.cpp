/*
 * Keeps one draft of a support question, checks it and sends it. Choosing a type runs through
 * Choose into SetProblemType, which stores it, relabels the button and closes the list. OnSubmit
 * validates the input, queues the letter and hides the window at once; the answer comes back later
 * through a callback.
 */
#include "social/support/UISupportCreateTicket.h"

#include <utility>

#include "data/Player.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "social/Messages.h"
#include "social/support/SupportRequest.h"
#include "text/Loc.h"

namespace {

// Indexed by the value of ProblemType, so the order and number of entries must match the enum:
// GameError is 4 and gives "Ошибка в игре".
constexpr const char* kProblemTypeTerms[] = {"Выбрать",       "Доступ к аккаунту", "Помощь по игре", "Вопрос по оплате",
                                             "Ошибка в игре", "Предложение",       "Другой вопрос"};

}  // namespace

void UISupportCreateTicket::ShowCreateTicketPanel() {
  ShowPanel<UISupportCreateTicket>();
  PlayClick();
  // OnClose sets `author` to 0, so a draft that was closed, or that belongs to another player id,
  // is cleared here; otherwise it is kept.
  if (std::exchange(author, Player::id) != Player::id) Reset();
  OnHideProblemTypes();
  Open();
}

void UISupportCreateTicket::OnClose() {
  author = 0;
  PopUp::OnClose();
}

void UISupportCreateTicket::Reset() {
  SetProblemType(ProblemType::NotSelected);
  messageInput->SetText("");
  AttachmentsPanel->Clear();
}

void UISupportCreateTicket::SetProblemType(ProblemType type) {
  currentProblemType = type;
  selectProblemTypeButton->label().SetTerm(ProblemTypeToButtonText(type));
  OnHideProblemTypes();
}

const char* UISupportCreateTicket::ProblemTypeToButtonText(ProblemType type) {
  return kProblemTypeTerms[static_cast<int>(type)];
}

void UISupportCreateTicket::OnShowProblemTypeSelection() {
  PlayClick();
  problemTypeShade->SetActive(true);
  problemTypePanel->Show();
}

void UISupportCreateTicket::Choose(ProblemType type) {
  PlayClick();
  SetProblemType(type);
}

void UISupportCreateTicket::OnHideProblemTypes() {
  problemTypeShade->SetActive(false);
  problemTypePanel->SetActive(false);
}

bool UISupportCreateTicket::ValidateInput() {
  if (currentProblemType == ProblemType::NotSelected) {
    Bubble::Set(sendButton, Loc::Get("Выберите тип вопроса"), 5, Bubble::Up_HorizontalAuto, {0, -40});
    return false;
  }
  // The first failed check ends the validation, so attachment errors show only once the type and
  // the text have passed.
  if (!Messages::IsLongEnough(messageInput->Text(), sendButton, 5)) return false;
  AttachmentsPanel->DisplayErrors();
  return AttachmentsPanel->ValidationErrors().empty();
}

void UISupportCreateTicket::OnSubmit() {
  PlayClick();
  if (!ValidateInput()) return;
  SupportLetter letter{messageInput->Text(), AttachmentsPanel->Paths()};
  Queue(SupportRequest::CreateTicketFilter, &SupportRequest::SendCreateTicket, static_cast<int>(currentProblemType),
        letter, [this, letter](bool isSent) {
          // After a failed send the form stays filled in, so the player can try again.
          if (isSent && messageInput->Text() == letter.text) Reset();  // else it is the next question already
        });
  messageInput->Select(false);
  Deactivate();
  SetActive(false);
}
