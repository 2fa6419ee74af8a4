#pragma once

#include <cstdint>

#include "shell/StateMachine.h"
#include "social/support/Attachments.h"
#include "ui/toolkit/dialogs/PopUp.h"

/// The window for a new question to the support: its kind, its text and some pictures.
class UISupportCreateTicket : public PopUp, public UIRootNode {
public:
  enum class ProblemType { NotSelected, Account, Gameplay, Payment, GameError, Suggestion, Other };

  Ref<VandrelShowEffect> problemTypePanel;
  Ref<Object> problemTypeShade;
  Ref<TextInput> messageInput;
  Ref<Button> sendButton, selectProblemTypeButton;
  Ref<UIAttachmentsPanel> AttachmentsPanel;
  FIELDS(UISupportCreateTicket, problemTypePanel, problemTypeShade, messageInput, sendButton, selectProblemTypeButton,
         AttachmentsPanel, OnShowProblemTypeSelection, SetProblemTypeAccount, SetProblemTypeGameplay,
         SetProblemTypePayment, SetProblemTypeGameError, SetProblemTypeSuggestion, SetProblemTypeOther,
         OnHideProblemTypes, OnSubmit)

  void OnEnabled() override { PopUp::OnCreated(); }

  /// Empty, unless the last question didn't reach the support.
  void ShowCreateTicketPanel();

private:
  void OnClose() override;
  void Reset();
  void SetProblemType(ProblemType type);
  static const char* ProblemTypeToButtonText(ProblemType type);
  bool ValidateInput();
  void OnShowProblemTypeSelection();
  void Choose(ProblemType type);
  void SetProblemTypeAccount() { Choose(ProblemType::Account); }
  void SetProblemTypeGameplay() { Choose(ProblemType::Gameplay); }
  void SetProblemTypePayment() { Choose(ProblemType::Payment); }
  void SetProblemTypeGameError() { Choose(ProblemType::GameError); }
  void SetProblemTypeSuggestion() { Choose(ProblemType::Suggestion); }
  void SetProblemTypeOther() { Choose(ProblemType::Other); }
  void OnHideProblemTypes();
  void OnSubmit();

  ProblemType currentProblemType = ProblemType::NotSelected;
  std::int64_t author = 0;  // of the question that it holds, until the player gives it up
};
