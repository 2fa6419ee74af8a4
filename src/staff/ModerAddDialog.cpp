/*
 * Runs a dialog that asks for an amount and, if wanted, an id. Init stores the request in
 * `_panelData`, fills the controls from it and lays out the rows; the step buttons then change the
 * amount through ModifyAmount. OnApply checks the input, hides the dialog and calls the callback
 * that fits the rows.
 */
#include "staff/ModerAddDialog.h"

#include "base/Numbers.h"
#include "shell/StateMachine.h"
#include "staff/Typed.h"
#include "ui/toolkit/hints/Bubble.h"

void ModerAddDialog::Init(PanelData panelData) {
  // Stored before anything else, because Step, IsSubjectShown and OnAmountChange all read it.
  const PanelData& asked = _panelData.emplace(std::move(panelData));
  amountChanges = AmountInput->onChange.Subscribe([this] { OnAmountChange(); });
  HeaderLabel->SetText(asked.header);
  SubjectPanel->SetActive(IsSubjectShown());
  SubjectLabel->SetText(asked.subjectLabel.value_or(""));
  SubjectIdInput->SetText(asked.defaultSubjectId ? std::to_string(*asked.defaultSubjectId) : "");
  AmountLabel->SetText(asked.amountLabel);
  AmountInput->SetText(std::to_string(asked.defaultAmount));
  GemParticlePanel->SetActive(asked.showGemParticleSelector);
  // The loop runs over `inc` but also indexes `dec`, so `dec` needs at least as many buttons.
  for (int i = 0; i < std::ssize(inc); ++i) {
    inc[i]->SetText("+" + std::to_string(Step(i + 1)));
    dec[i]->SetText("-" + std::to_string(Step(i + 1)));
  }
  // Must follow the SetActive calls above, since Arrange counts only active rows.
  Arrange();
  DialogObject->SetActive(true);
  screen = StateMachine::NoteWindow([this] { HideDialog(); });
}

/// Stacks the rows that show, and fits the window around them.
void ModerAddDialog::Arrange() {
  constexpr int kAbove = 130, kBelow = 130;
  std::vector<Ref<Widget>> rows{SubjectPanel, GemParticlePanel, AmountPanel};
  std::erase_if(rows, [](const Ref<Widget>& row) { return !row->object().IsActive(); });
  int height = kAbove + kBelow;
  for (const Ref<Widget>& row : rows) height += row->Height();
  Frame->SetSize(Frame->Width(), height);
  // With rows of 60 and 80 the height is 400 and `top` starts at 70: the header sits at 120, the
  // rows at 70 and 10, and the apply button at -126.
  auto top = static_cast<float>(height / 2 - kAbove);
  HeaderLabel->object().position.y = top + 50;
  for (const Ref<Widget>& row : rows) {
    row->object().position.y = top;
    top -= static_cast<float>(row->Height());
  }
  apply->position.y = top - 56;
}

std::int64_t ModerAddDialog::Step(int number) const {
  return number == 1 ? _panelData->inc1 : number == 2 ? _panelData->inc2 : _panelData->inc3;
}

void ModerAddDialog::ModifyAmount(std::int64_t delta) {
  // A field without a number counts as 0. The sum is made in 64 bits, so it can't overflow before
  // ToInt narrows it.
  AmountInput->SetText(std::to_string(ToInt(static_cast<double>(TypedNumber(*AmountInput).value_or(0) + delta))));
}

void ModerAddDialog::OnAmountChange() {
  // Text that gives no number counts as -1, so it becomes "0" as well when negatives aren't
  // allowed.
  if (!_panelData->allowNegative && TypedNumber(*AmountInput).value_or(-1) < 0) AmountInput->SetText("0", false);
}

void ModerAddDialog::OnApply() {
  auto mark = [](TextInput& input) {
    Bubble::Set(input, Loc::Get("Заполните поле"), 3, Bubble::Up_HorizontalAuto, {0, -40});
  };
  std::optional<int> subject = TypedNumber(*SubjectIdInput), amount = TypedNumber(*AmountInput);
  if (IsSubjectShown() && !subject) return mark(*SubjectIdInput);
  if (!amount) return mark(*AmountInput);

  PanelData asked = *_panelData;  // the callback may open the dialog anew
  HideDialog();
  // `subject` is read only when there is a label, and in that case the check above has made sure
  // of a number.
  if (!asked.subjectLabel) asked.onApply(*amount);
  else if (asked.showGemParticleSelector) asked.onApplyGems(*subject, *amount, GemParticleToggle->Value());
  else asked.onApplyWithSubject(*subject, *amount);
}
