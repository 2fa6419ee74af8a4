#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Event.h"
#include "engine/scene/Actions.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"

/// Lets a finger find an object: a box, by default as large as the object's widget. Of several under a finger the one
/// on top gets it.
class Collider : public Component {
public:
  /// Follows the widget; switched off, `center` and `size` count.
  bool followsWidget = true;
  Vec2 center, size;
  /// A drag that begins here moves the scroll view around it.
  bool scrolls = true;

  Area LocalArea() const;
};

/// Shows a price, perhaps that of a button that it lies on.
class PriceTag {
public:
  virtual ~PriceTag() = default;
  virtual std::string Price() const = 0;  // none: it shows something else
  virtual std::string Coin() const = 0;   // the first picture beside it, in most places the coin
};

/// A picture that can be tapped, usually with a text on it. It presses in a little under the finger.
class Button : public Sprite {
public:
  Actions onTap;
  /// It closes or leads back, and nothing more: a quick finger may leave several windows.
  bool isWayOut = false;
  /// It costs something though no `PriceTag` lies on it: money, a fight, cards that are away, the staff's gifts.
  bool costs = false;
  /// What it gives, where the player picks one of several and the next ones take their place.
  std::string choice;
  /// The text on it; there is one as soon as somebody asks.
  Label& label();
  void SetText(std::string_view text) { label().SetText(text); }

  /// A button that isn't usable stays visible, grey, and takes no taps.
  void SetUsable(bool usable);
  bool IsUsable() const { return usable; }
  // As `Touch::Now` counts:
  double SecondsShown() const;
  double SecondsGone() const;  // none while it is on the screen, also under something else

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnPress(bool pressed) override;
  void OnDrag(Vec2 moved) override;
  void OnTap() override;

protected:
  void Resized() override;

private:
  double shownAt = 0, goneAt = -60;  // long ago while it was never there
  Ref<Label> text;
  bool ownsText = false;  // made here, so it keeps the button's size
  bool usable = true;
};

/// A switch. Its child "mark" shows while it is on.
class Toggle : public Sprite {
public:
  /// Also raised when code sets the value, and the first time it is set.
  Event<bool> onChange;
  bool Value() const { return value; }
  void SetValue(bool value, bool notify = true);

  void OnCreated() override;
  void OnTap() override;

private:
  void ShowMark();
  bool value = false;
  bool wasSet = false;
};

/// A line that the player writes into.
class TextInput : public Sprite {
public:
  Event<> onChange;
  Event<> onSubmit;
  int limit = 0;  // characters; 0: none
  bool password = false;
  bool manyLines = false;

  const std::string& Text() const { return text; }
  void SetText(std::string_view text, bool notify = true);
  /// A text that the player's first character replaces.
  void Propose(std::string_view proposal);
  void SetHint(std::string_view hint);
  /// A hint in the player's language; it changes with the language.
  void SetHintTerm(std::string_view key);
  const std::string& HintTerm() const { return hintTerm; }
  bool IsSelected() const;
  void Select(bool selected);
  int selectionStart = 0, selectionEnd = 0;  // characters

  /// A part of the text that reads as one word, and is deleted as one. It stands at these bytes.
  struct Code {
    std::size_t begin = 0, end = 0;
    std::string word;
  };
  static inline std::function<std::vector<Code>(std::string_view text)> findCodes;

  /// What the keyboard sends while this has the attention: characters, and "backspace", "enter", "left", "all" ...
  void Type(std::string_view characters);
  void PressKey(std::string_view key);

  void OnCreated() override;
  void OnEnabled() override { Show(); }  // it may have been selected by the window that opens with it
  void OnPress(bool pressed) override;
  void OnSelect(bool selected) override;
  Label& label();

protected:
  void Resized() override;

private:
  void Show();
  /// The codes among the characters from `start` to `end` are in there as a whole.
  void TakeInWholeCodes(int& start, int& end) const;
  std::string text, hint, hintTerm;
  Ref<Label> line;
  bool ownsLine = false;
  bool isProposal = false;  // all of it is selected, and typed over
  bool wasTouched = false;  // since it was proposed
};

/// A bar that fills; its child "fill" is the coloured part.
class ProgressBar : public Sprite {
public:
  float Value() const { return value; }
  /// 0..1; anything else, also not-a-number, is brought into that range.
  void SetValue(float value);
  void OnCreated() override;

protected:
  void Resized() override { ShowValue(); }
  virtual void ShowValue();
  float value = 0;
};

/// A bar whose value a finger sets; its child "handle" follows.
class Slider : public ProgressBar {
public:
  Event<float> onChange;
  void OnCreated() override;
  void OnPress(bool pressed) override;
  void OnDrag(Vec2 moved) override;

protected:
  void ShowValue() override;

private:
  void FollowFinger();
};
