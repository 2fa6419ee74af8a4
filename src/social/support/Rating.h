#pragma once

#include <string>
#include <vector>

#include "base/Event.h"
#include "base/Json.h"
#include "engine/widgets/Controls.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/dialogs/PopUp.h"
#include "ui/toolkit/lists/UICarousel.h"

/// Five buttons for a score from 1 to 5; 0 is none yet.
class ScoreWidget : public Component {
public:
  std::vector<Ref<Object>> marks;
  FIELDS(ScoreWidget, marks, OnSelect1, OnSelect2, OnSelect3, OnSelect4, OnSelect5)

  Event<int> ValueSelected;
  int Value() const { return value; }
  void SetValue(int score);

protected:
  virtual bool IsMarked(int score) const = 0;

private:
  void OnSelect1() { Choose(1); }
  void OnSelect2() { Choose(2); }
  void OnSelect3() { Choose(3); }
  void OnSelect4() { Choose(4); }
  void OnSelect5() { Choose(5); }
  void Choose(int score);

  int value = 0;
};

/// Faces, from angry to glad; the chosen one is marked.
class UIRateEmojiWidget : public ScoreWidget {
public:
  FIELDS(UIRateEmojiWidget)

private:
  bool IsMarked(int score) const override { return score == Value(); }
};

/// Stars that fill up to the score.
class UIRateStarsWidget : public ScoreWidget {
public:
  Ref<Label> Title;
  FIELDS(UIRateStarsWidget, Title)

private:
  bool IsMarked(int score) const override { return score <= Value(); }
};

/// One of the questions that the support asks about itself.
class UIRatingQuestion : public UIRateStarsWidget {
public:
  FIELDS(UIRatingQuestion)

  void Set(const JSONObject& question);
  int QuestionId() const { return questionId; }

private:
  int questionId = 0;
};

/// In a ticket: the support asks how it did.
class UIRateInlineElement : public Component {
public:
  Ref<UIRateEmojiWidget> RateEmojiWidget;
  Ref<Button> SendButton;
  Ref<Object> SendButtonCheckmark, ButtonDisableCollider;
  FIELDS(UIRateInlineElement, RateEmojiWidget, SendButton, SendButtonCheckmark, ButtonDisableCollider, OnRate)

  /// With the message that asks.
  void Set(const JSONObject& message);

private:
  void UpdateRateButton();
  void OnRate();

  JSONObject request;
};

/// The whole rating: the general score, some questions one after the other, and a comment.
class UISupportRateDialog : public Component, public UIRootNode {
public:
  static constexpr float NextQuestionDelaySec = 0.3f;

  Ref<UICarousel> Carousel;
  Ref<UIRateEmojiWidget> GeneralScoreWidget;
  std::vector<Ref<UIRatingQuestion>> RatingQuestions;
  Ref<TextInput> MessageInput;
  FIELDS(UISupportRateDialog, Carousel, GeneralScoreWidget, RatingQuestions, MessageInput, OnSend, OnClose)

  void OnCreated() override;

  /// Questions beyond those that the window has room for are left out.
  void Set(const JSONObject& request, int currentScore);

private:
  void ShowPlaceholder();
  void OnSend();
  void OnClose();

  int rateRequestId = -1;
};

/// Thanks for a rating, with the face that was chosen.
class UISupportRateSuccessDialog : public PopUp {
public:
  std::vector<Ref<Object>> Smiles;
  FIELDS(UISupportRateSuccessDialog, Smiles)

  void Show(int smile);
};
