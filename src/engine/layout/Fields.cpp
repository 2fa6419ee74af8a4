/*
 * Looks up a layout's names in the tables of component classes and reads plain values from text. A
 * lookup goes through the class's own fields first and then those of the classes above, so a
 * nearer name of the wanted kind hides a farther one.
 */
#include "engine/layout/Fields.h"

#include <charconv>

namespace {

/// `kind` is the function that a field of the wanted kind has.
const Field* FindNamed(const FieldList* list, auto Field::* kind, const std::string& name) {
  for (; list; list = list->base)
    for (const Field& field : list->fields)
      if (field.*kind && field.name == name) return &field;
  return nullptr;
}

template <class Number>
bool ReadNumber(const std::string& text, Number& value) {
  const char* begin = text.data();
  const char* end = begin + text.size();
  if (text.starts_with('+')) ++begin;
  Number read{};
  auto [stopped, error] = std::from_chars(begin, end, read);
  // Both checks are needed: "5px" gives no error but stops early, while a number too large for the
  // type gives an error. On failure `value` keeps what it had.
  if (error != std::errc() || stopped != end) return false;
  value = read;
  return true;
}

}  // namespace

const Field* FieldList::FindChild(const std::string& name) const {
  // An exact name comes first, so a field `star3` gets its child even beside a list `star`.
  if (const Field* exact = FindNamed(this, &Field::take, name)) return exact;
  // "star3" belongs to the list "star".
  std::string stem = name.substr(0, name.find_last_not_of("0123456789") + 1);
  const Field* list = stem == name ? nullptr : FindNamed(this, &Field::take, stem);
  return list && list->isList ? list : nullptr;
}

const Field* FieldList::FindHandler(const std::string& name) const { return FindNamed(this, &Field::call, name); }

const Field* FieldList::FindValue(const std::string& name) const { return FindNamed(this, &Field::set, name); }

bool FieldList::ReadValue(const std::string& text, bool& value) {
  if (text != "true" && text != "false") return false;
  value = text == "true";
  return true;
}

bool FieldList::ReadValue(const std::string& text, int& value) { return ReadNumber(text, value); }
bool FieldList::ReadValue(const std::string& text, float& value) { return ReadNumber(text, value); }
bool FieldList::ReadValue(const std::string& text, double& value) { return ReadNumber(text, value); }

bool FieldList::ReadValue(const std::string& text, std::string& value) {
  value = text;
  return true;
}
