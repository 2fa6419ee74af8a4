#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "shell/Overlays.h"
#include "ui/toolkit/dialogs/InputFields.h"

/// A form made for the moment out of descriptions: a heading, a row for each thing to fill in, and a button that hands
/// all values over under their keys, or says what is wrong with one.
///
///     auto stars = std::make_shared<IntegerInputFieldData>("stars");
///     stars->MinValue = 0;
///     CustomForm::Show("League stars", {stars}, [](const CustomForm::Values& values) {
///       Give(values.at("stars").GetValue<int>());
///     });
class CustomForm : public Singleton<CustomForm> {
public:
  using Descriptions = std::vector<std::shared_ptr<const IInputFieldData>>;
  using Values = std::map<std::string, IInputValue>;

  Ref<Object> RootObject, FormObject;
  Ref<Sprite> frame;
  Ref<Label> Heading;
  Ref<Object> apply;
  FIELDS(CustomForm, RootObject, FormObject, frame, Heading, apply, OnApply, HideDialog)

  static void Show(const std::string& heading, const Descriptions& inputFields,
                   std::function<void(const Values&)> onSubmit);
  void OnApply();
  void HideDialog();

private:
  void Set(const std::string& heading, const Descriptions& inputFields, std::function<void(const Values&)> onSubmit);
  UIInputField& MakeRow(const std::string& type);
  void Arrange();

  std::vector<Ref<UIInputField>> _currentInputFields;
  std::function<void(const Values&)> _onSubmit;
  Subscription screen;
};
