/*
 * Builds input rows for the staff's forms and reads the submitted values back by key.
 */
#include "staff/Forms.h"

#include "text/Loc.h"

NumberRow::operator std::shared_ptr<const IInputFieldData>() const {
  auto row = std::make_shared<IntegerInputFieldData>(key);
  row->Label = Loc::Get(term);
  row->DefaultValue = first;
  row->MinValue = least;
  row->Inc1Value = step;
  // A step of 5 gives buttons of 5, 50 and 500.
  row->Inc2Value = step * 10;
  row->Inc3Value = step * 100;
  return row;
}

std::shared_ptr<const IInputFieldData> EitherRow(std::string key, const char* first, const char* second) {
  return std::make_shared<TwoOptionsInputFieldData>(std::move(key), Loc::Get(first), Loc::Get(second));
}

bool IsSecondChosen(const CustomForm::Values& values, const std::string& key) {
  // `at` throws for an unknown key, so pass the key the row was made with.
  return values.at(key).GetValue<SelectedOption>() == SelectedOption::SecondOption;
}

void AskForNumber(const char* heading, const NumberRow& row, std::function<void(int)> onSubmit) {
  // Copies the key, as `row` may be gone by the time of submitting.
  CustomForm::Show(Loc::Get(heading), {row}, [key = row.key, onSubmit](const CustomForm::Values& values) {
    onSubmit(values.at(key).GetValue<int>());
  });
}
