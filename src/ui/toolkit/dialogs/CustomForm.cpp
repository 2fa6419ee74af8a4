/*
 * Builds a form's rows from descriptions, stacks them in a frame made to fit, and collects their
 * values on apply. Show replaces whatever the single instance held before, rows and callback
 * alike. The rows in _currentInputFields keep the order of the descriptions, which Arrange and
 * OnApply both follow.
 */
#include "ui/toolkit/dialogs/CustomForm.h"

#include <stdexcept>

#include "engine/layout/Layout.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/objects/GameTools.h"

namespace {
constexpr int kHead = 80, kFoot = 140, kRowGap = 16;
}

void CustomForm::Show(const std::string& heading, const Descriptions& inputFields,
                      std::function<void(const Values&)> onSubmit) {
  Instance().Set(heading, inputFields, std::move(onSubmit));
}

void CustomForm::Set(const std::string& heading, const Descriptions& inputFields,
                     std::function<void(const Values&)> onSubmit) {
  Heading->SetText(heading);
  _onSubmit = std::move(onSubmit);
  for (const Ref<Object>& row : FormObject->Children()) row->Destroy();
  _currentInputFields.clear();
  for (const auto& description : inputFields) {
    UIInputField& row = MakeRow(description->Type());
    row.Set(*description);
    _currentInputFields.push_back(row);
  }
  GameTools::SetObjActive(RootObject);
  screen = StateMachine::NoteWindow([this] { GameTools::SetObjActive(RootObject, false); });
  Arrange();
}

UIInputField& CustomForm::MakeRow(const std::string& type) {
  if (type == "int") return Layout::Make<IntegerInputField>(*FormObject, "CustomForm", type);
  if (type == "twoOptions") return Layout::Make<TwoOptionsInputField>(*FormObject, "CustomForm", type);
  throw std::logic_error("Unknown input type " + type);
}

void CustomForm::Arrange() {
  // Two rows of 60 give 80 + 140 + 2 * 76 = 372, so top is 186. The row centres lie at 76 and 0,
  // and the button at -186 + 70 = -116, in the middle of the foot.
  int height = kHead + kFoot;
  for (const auto& row : _currentInputFields) height += row->object().widget()->Height() + kRowGap;
  frame->SetHeight(height);
  float top = static_cast<float>(height) / 2, y = top - kHead;
  for (const auto& row : _currentInputFields) {
    auto half = static_cast<float>(row->object().widget()->Height()) / 2;
    row->object().position = {0, y - half};
    y -= 2 * half + kRowGap;
  }
  apply->position = {0, -top + kFoot / 2.f};
}

void CustomForm::OnApply() {
  PlayClick();
  // The first row that fails stops everything: the form stays open and no value is handed over.
  for (const auto& row : _currentInputFields)
    if (!row->Validate()) return;
  Values values;
  // A row that yields no value is left out of the map, so the callback can't count on its key.
  for (const auto& row : _currentInputFields)
    if (std::optional<IInputValue> value; row->TryGetValue(value) && !values.emplace(row->Key(), *value).second)
      throw std::logic_error("Two fields of one form have the key " + row->Key());
  // The copy keeps the running function alive should it replace _onSubmit by calling Show. An
  // empty one is skipped, and the form just closes.
  if (auto submit = _onSubmit) submit(values);
  GameTools::SetObjActive(RootObject, false);
}

void CustomForm::HideDialog() {
  PlayClose();
  GameTools::SetObjActive(RootObject, false);
}
