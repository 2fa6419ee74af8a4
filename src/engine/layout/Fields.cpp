#include "engine/layout/Fields.h"

#include <charconv>

namespace {

template <class List>
auto FindNamed(const FieldList* fields, List FieldList::* list, const std::string& name)
    -> decltype(&(fields->*list)[0]) {
  for (; fields; fields = fields->base)
    for (const auto& one : fields->*list)
      if (one.name == name) return &one;
  return nullptr;
}

template <class Number>
bool ReadNumber(const std::string& text, Number& value) {
  const char* begin = text.data();
  const char* end = begin + text.size();
  if (text.starts_with('+')) ++begin;
  Number read{};
  auto [stopped, error] = std::from_chars(begin, end, read);
  if (error != std::errc() || stopped != end) return false;
  value = read;
  return true;
}

}  // namespace

const FieldList::Child* FieldList::FindChild(const std::string& name) const {
  if (const Child* exact = FindNamed(this, &FieldList::children, name)) return exact;
  // "star3" belongs to the list "star".
  std::string stem = name.substr(0, name.find_last_not_of("0123456789") + 1);
  const Child* list = stem == name ? nullptr : FindNamed(this, &FieldList::children, stem);
  return list && list->isList ? list : nullptr;
}

const FieldList::Handler* FieldList::FindHandler(const std::string& name) const {
  return FindNamed(this, &FieldList::handlers, name);
}

const FieldList::Value* FieldList::FindValue(const std::string& name) const {
  return FindNamed(this, &FieldList::values, name);
}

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
