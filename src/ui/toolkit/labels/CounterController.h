#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"

/// Writes a number into a round mark. A one looks off its middle, and so stands a little aside.
inline void ShowCount(Label& label, int number, float middle = 0.57f) {
  label.SetText(std::to_string(number));
  label.object().position.x = number == 1 ? -0.65f : middle;
}

/// A round mark with a number in it: red for what is new, green for what can be done.
class CounterController : public Component {
public:
  enum Colors { RED = 0, GREEN = 1 };

  Ref<Object> backgroundRed, backgroundGreen;
  Ref<Label> value;
  FIELDS(CounterController, backgroundRed, backgroundGreen, value)

  /// 0 hides it.
  void SetValue(int number) {
    object().SetActive(number != 0);
    value->SetActive(true);
    ShowCount(*value, number, 0);
  }
  void SetColor(Colors color) {
    backgroundRed->SetActive(color != GREEN);
    backgroundGreen->SetActive(color == GREEN);
  }
  void WithoutValue() {
    object().SetActive(true);
    value->SetActive(false);
  }
};
