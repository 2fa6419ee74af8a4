#pragma once

#include <string>

#include "engine/scene/Routine.h"
#include "engine/widgets/Label.h"

/// Lets the number in its label run to a new one.
class UILabelAnimation : public Component {
public:
  /// From the number that the label shows.
  void PlayNumbers(int to, float time);
  /// Writes each number into the place {0} of a text.
  void PlayFromToFormat(std::string text, int from, int to, float time);
  bool inProcess() const { return !count.IsDone(); }

  Label& label() { return object().GetOrAdd<Label>(); }
  /// A count that is cut off shows its end.
  void OnDisabled() override;

private:
  Routine Count(std::string text, int from, int to, float time);
  Routine count;
  std::string targetString;
};

/// Shows texts one after another, each in its own time; the player may skip on.
class UILabelChangeSheduler : public Component {
public:
  /// `deltaTime`: seconds for which the text before this one shows. The first one shows at once.
  void Add(std::string value, float deltaTime);
  void Clear();
  void NextValue();
  void Skip() { NextValue(); }

  bool HasText();
  /// The first one, also when it no longer shows.
  std::string GetTopValue() const { return values.empty() ? "" : values.front().text; }
  /// The label shows it only when it was empty.
  void SetTopValue(std::string new_value);
  bool isLast() const { return current_index + 1 >= static_cast<int>(values.size()); }

  void OnFrame() override;

private:
  Label& label() { return object().GetOrAdd<Label>(); }
  struct Value {
    std::string text;
    float delay = 0;
  };
  std::vector<Value> values;
  int current_index = 0;
  float timer = 0;
};
