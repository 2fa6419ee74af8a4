/*
 * Takes the player's rating of the support in two steps. The row of faces inside a ticket picks a
 * general score and hands it, with the message that asked, to the rating dialog; the dialog adds
 * question scores and a comment and queues the lot for SupportRequest::SendRate. A score of 0
 * stands for no choice, and neither step goes on while the general score is 0.
 */
#include "social/support/Rating.h"

#include <utility>

#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "social/Messages.h"
#include "social/support/DialogLine.h"
#include "social/support/SupportRequest.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

namespace {

bool IsScoreChosen(const ScoreWidget& faces, const Bubble::Target& hintAt) {
  if (faces.Value() == 0) Bubble::Set(hintAt, Loc::Get("Выберите оценку!"), 5, Bubble::Up_HorizontalAuto, {0, -40});
  return faces.Value() != 0;
}

}  // namespace

void ScoreWidget::SetValue(int score) {
  value = score;
  // Marks count from 0 and scores from 1: at a score of 3, the faces mark only the third, the
  // stars the first three.
  for (int i = 0; i < std::ssize(marks); ++i) marks[i]->SetActive(IsMarked(i + 1));
}

// Only a tap raises ValueSelected. SetValue stays silent, so scores filled in from a record don't
// turn the carousel to the next question.
void ScoreWidget::Choose(int score) {
  PlayClick();
  SetValue(score);
  ValueSelected.Raise(score);
}

void UIRatingQuestion::Set(const JSONObject& question) {
  questionId = question.GetInt("questionId");
  Title->SetText(Messages::OneLine(question.GetString("text")));
  SetValue(question.GetInt("score"));
}

void UIRateInlineElement::Set(const JSONObject& message) {
  request = message;
  RateRequestDialogLine line(message);
  RateEmojiWidget->SetValue(line.Score);
  ButtonDisableCollider->SetActive(line.IsTicketClosed);
  UpdateRateButton();
}

// Goes by the score in the stored message, not by the face now picked, so the label stays
// "Оценить" until a message with a score is set.
void UIRateInlineElement::UpdateRateButton() {
  RateRequestDialogLine line(request);
  bool isClosed = line.IsTicketClosed, isRated = line.Score != 0;
  SendButton->SetUsable(!isClosed);
  SendButton->label().SetTerm(!isRated ? "Оценить" : isClosed ? "Отправлено" : "Изменить оценку");
  SendButtonCheckmark->SetActive(isClosed && isRated);
}

void UIRateInlineElement::OnRate() {
  PlayClick();
  if (!IsScoreChosen(*RateEmojiWidget, SendButton)) return;
  PanelOf<UISupportRateDialog>()->Set(request, RateEmojiWidget->Value());
  StateMachine::SetState(GameState::SupportRate);
}

void UISupportRateDialog::OnCreated() {
  Hear(GeneralScoreWidget->ValueSelected, [this](int) { ShowPlaceholder(); });
  for (int i = 0; i < std::ssize(RatingQuestions); ++i)
    Hear(RatingQuestions[i]->ValueSelected, [this, next = i + 1](int) {
      // With 3 sections, a tap in the third question gives next = 3, and the carousel stays.
      if (next < std::ssize(Carousel->Sections)) Carousel->SelectSection(next, NextQuestionDelaySec);
    });
}

void UISupportRateDialog::Set(const JSONObject& request, int currentScore) {
  int id = RateRequestDialogLine(request).RateRequestId;
  bool isNew = std::exchange(rateRequestId, id) != id;  // else what the player chose and wrote last stays
  if (isNew) MessageInput->SetText(request.GetString("comment"));
  GeneralScoreWidget->SetValue(currentScore);
  std::vector<JSONObject> questions = ReadList<JSONObject>(request.GetArray("ratingQuestions"));
  // Sections are rebuilt from the shown questions alone, which come first, so their places match
  // those in RatingQuestions, as the handlers in OnCreated need.
  Carousel->Sections.clear();
  for (std::size_t i = 0; i < RatingQuestions.size(); ++i) {
    UIRatingQuestion& stars = *RatingQuestions[i];
    stars.SetActive(i < questions.size());
    if (i >= questions.size()) continue;
    if (isNew) stars.Set(questions[i]);
    Carousel->Sections.push_back(stars.object().widget());
  }
  Carousel->SetActive(!questions.empty());
  ShowPlaceholder();
}

void UISupportRateDialog::ShowPlaceholder() {
  MessageInput->SetHintTerm(GeneralScoreWidget->Value() < 4 ? "support_rate_comment_placeholder_bad"
                                                            : "support_rate_comment_placeholder");
}

void UISupportRateDialog::OnSend() {
  if (!IsScoreChosen(*GeneralScoreWidget, GeneralScoreWidget->object())) return;
  std::vector<SupportRequest::RatedQuestion> questions;
  // Unrated questions go along with a 0; SendRate leaves them out.
  for (const auto& question : RatingQuestions)
    if (question->object().IsActive()) questions.push_back({question->QuestionId(), question->Value()});
  Queue("SUPPORT_RATE", &SupportRequest::SendRate, rateRequestId, GeneralScoreWidget->Value(), MessageInput->Text(),
        questions);
  OnClose();
  UICommonDialog::Tell(Loc::Get("support_rate_thanks"));
}

void UISupportRateDialog::OnClose() { Taps::CloseTo(); }

// Smiles count from 1; a 0 shows none.
void UISupportRateSuccessDialog::Show(int smile) {
  for (int i = 0; i < std::ssize(Smiles); ++i) Smiles[i]->SetActive(i + 1 == smile);
  Open();
}
