#pragma once

#include <any>
#include <optional>
#include <string>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"

/// What was filled in. Reading it as another kind than it is throws.
class IInputValue {
public:
  template <class T>
  explicit IInputValue(T value) : value(value) {}
  template <class T>
  T GetValue() const {
    return std::any_cast<T>(value);
  }

private:
  std::any value;
};

/// Describes one thing to fill in; its value comes back under the key.
struct IInputFieldData {
  std::string Key;
  explicit IInputFieldData(std::string key) : Key(std::move(key)) {}
  virtual ~IInputFieldData() = default;
  virtual std::string Type() const = 0;
};

/// One row of a form.
class UIInputField : public Component {
public:
  virtual const std::string& Key() const = 0;
  /// Says at the row what is wrong with it.
  virtual bool Validate() = 0;
  virtual void Set(const IInputFieldData& data) = 0;
  /// None while something is wrong.
  virtual std::optional<IInputValue> GetValue() = 0;
  bool TryGetValue(std::optional<IInputValue>& value) { return (value = GetValue()).has_value(); }
};

struct IntegerInputFieldData : IInputFieldData {
  std::string Label;
  int DefaultValue = 0;
  std::optional<int> MinValue, MaxValue;
  int Inc1Value = 1, Inc2Value = 10, Inc3Value = 100;

  using IInputFieldData::IInputFieldData;
  std::string Type() const override { return "int"; }
};

/// A whole number, to be typed or reached in steps.
class IntegerInputField : public UIInputField {
public:
  Ref<::Label> Label;
  Ref<TextInput> Input;
  Ref<Button> inc1, inc2, inc3, dec1, dec2, dec3;
  FIELDS(IntegerInputField, Label, Input, inc1, inc2, inc3, dec1, dec2, dec3, IncAmount1, IncAmount2, IncAmount3,
         DecAmount1, DecAmount2, DecAmount3)

  /// 0 while the text is no number.
  int CurrentValue() const;
  void IncAmount1() { ModifyAmount(_data->Inc1Value); }
  void IncAmount2() { ModifyAmount(_data->Inc2Value); }
  void IncAmount3() { ModifyAmount(_data->Inc3Value); }
  void DecAmount1() { ModifyAmount(-std::int64_t{_data->Inc1Value}); }
  void DecAmount2() { ModifyAmount(-std::int64_t{_data->Inc2Value}); }
  void DecAmount3() { ModifyAmount(-std::int64_t{_data->Inc3Value}); }

  const std::string& Key() const override { return _data->Key; }
  bool Validate() override;
  void Set(const IInputFieldData& data) override;
  std::optional<IInputValue> GetValue() override;

private:
  void ModifyAmount(std::int64_t delta);
  std::optional<IntegerInputFieldData> _data;
};

enum class SelectedOption { FirstOption, SecondOption };

struct TwoOptionsInputFieldData : IInputFieldData {
  std::string Option1Label, Option2Label;
  SelectedOption DefaultValue = SelectedOption::FirstOption;

  TwoOptionsInputFieldData(std::string key, std::string option1Label, std::string option2Label)
      : IInputFieldData(std::move(key)), Option1Label(std::move(option1Label)), Option2Label(std::move(option2Label)) {}
  std::string Type() const override { return "twoOptions"; }
};

/// This or that.
class TwoOptionsInputField : public UIInputField {
public:
  Ref<Label> Option1Label, Option2Label;
  Ref<Toggle> Input;
  FIELDS(TwoOptionsInputField, Option1Label, Option2Label, Input)

  const std::string& Key() const override { return _data->Key; }
  bool Validate() override { return true; }
  void Set(const IInputFieldData& data) override;
  std::optional<IInputValue> GetValue() override;

private:
  void ShowChoice();
  std::optional<TwoOptionsInputFieldData> _data;
  Subscription changes;
};
