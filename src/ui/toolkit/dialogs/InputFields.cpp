/*
 * Fills form rows from their descriptions and reads the answers back. Set must come first: it
 * keeps a copy of the description, which the key, the steps and the checks then read. The number
 * lives only in the text, so typing and stepping work on the same value. The row of two options
 * keeps its answer in the toggle, whose changes recolour the captions.
 */
#include "ui/toolkit/dialogs/InputFields.h"

#include <algorithm>
#include <limits>

#include "base/Format.h"
#include "base/Numbers.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {
constexpr float kHintSeconds = 3;
constexpr Color kChosen = Color::Hex(0xe9b44c), kSoft = Color::Hex(0xb9c3ea);
}  // namespace

void IntegerInputField::Set(const IInputFieldData& data) {
  // A description of another kind throws std::bad_cast here, before anything in the row has
  // changed.
  _data = dynamic_cast<const IntegerInputFieldData&>(data);
  Label->SetText(_data->Label);
  Input->SetText(std::to_string(_data->DefaultValue));
  auto show = [](Button& more, Button& less, int step) {
    more.SetText(Format("+{0}", step));
    less.SetText(Format("-{0}", step));
  };
  show(*inc1, *dec1, _data->Inc1Value);
  show(*inc2, *dec2, _data->Inc2Value);
  show(*inc3, *dec3, _data->Inc3Value);
}

int IntegerInputField::CurrentValue() const { return ParseInt(Input->Text()).value_or(0); }

void IntegerInputField::ModifyAmount(std::int64_t delta) {
  std::int64_t least = _data->MinValue.value_or(std::numeric_limits<int>::min());
  std::int64_t most = _data->MaxValue.value_or(std::numeric_limits<int>::max());
  // In 64 bits the sum can't overflow: with no maximum, 2147483600 + 100 is held at 2147483647;
  // with one of 50, 45 + 10 gives 50.
  Input->SetText(std::to_string(std::max(least, std::min(most, CurrentValue() + delta))));
}

bool IntegerInputField::Validate() {
  auto complain = [this](const char* rule, int bound) {
    Bubble::Set(Input, Format(Loc::Label(rule), bound), kHintSeconds, Bubble::UpRight);
    return false;
  };
  // The bounds themselves are allowed, and text that is no number is checked as 0.
  if (_data->MinValue && CurrentValue() < *_data->MinValue) return complain("Должно быть >= {0}", *_data->MinValue);
  if (_data->MaxValue && CurrentValue() > *_data->MaxValue) return complain("Должно быть <= {0}", *_data->MaxValue);
  return true;
}

std::optional<IInputValue> IntegerInputField::GetValue() {
  if (!Validate()) return std::nullopt;
  return IInputValue(CurrentValue());
}

void TwoOptionsInputField::Set(const IInputFieldData& data) {
  _data = dynamic_cast<const TwoOptionsInputFieldData&>(data);
  Option1Label->SetText(_data->Option1Label);
  Option2Label->SetText(_data->Option2Label);
  // Subscribed before the value is set, so that a change which this reports colours the captions
  // too.
  changes = Input->onChange.Subscribe([this](bool) { ShowChoice(); });
  Input->SetValue(_data->DefaultValue == SelectedOption::SecondOption);
}

void TwoOptionsInputField::ShowChoice() {
  Option1Label->color = Input->Value() ? kSoft : kChosen;
  Option2Label->color = Input->Value() ? kChosen : kSoft;
}

std::optional<IInputValue> TwoOptionsInputField::GetValue() {
  return IInputValue(Input->Value() ? SelectedOption::SecondOption : SelectedOption::FirstOption);
}
