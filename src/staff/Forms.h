#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "ui/toolkit/dialogs/CustomForm.h"

/// A row for a number in one of the staff's forms.
struct NumberRow {
  std::string key;
  const char* term;
  int first = 0;
  std::optional<int> least = {};
  int step = 1;  // the other two are ten and a hundred times as large

  operator std::shared_ptr<const IInputFieldData>() const;
};

/// A row for one of two, by their terms.
std::shared_ptr<const IInputFieldData> EitherRow(std::string key, const char* first, const char* second);
bool IsSecondChosen(const CustomForm::Values& values, const std::string& key);

/// A form of one number.
void AskForNumber(const char* heading, const NumberRow& row, std::function<void(int)> onSubmit);
