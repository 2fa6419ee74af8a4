/*
 * Gives widgets their behaviour under fingers and keys: buttons, toggles, text inputs, progress
 * bars and sliders. Each takes the parts its layout has drawn, such as a label, mark or handle,
 * and makes plain ones where they are missing. Touches and keys change a control's value, then its
 * parts are brought up to date and listeners are told. In a text input, `Type` does the typing and
 * deleting, and `Show` builds the visible line from text, cursor and proposal state. Positions in
 * the text count characters, but those of codes count bytes.
 */
#include "engine/widgets/Controls.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "base/Utf8.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Painter.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "engine/widgets/Touch.h"

namespace {

constexpr int kTextMargin = 12;
// A field of 300 by 200 has room for 60000 / 260 = 230 characters.
constexpr int kRoomOfACharacter = 260;  // square units, at the smallest size that can be read

/// A text that grows downwards; when the room is full it becomes smaller.
void BeginAtTop(Label& text, int room, float middle) {
  // With this fit the label tells the height its text needs; the second fit then keeps it within
  // the room.
  text.SetFit(Label::Fit::Height);
  int height = std::min(text.Height(), room);
  text.SetFit(Label::Fit::Shrink);
  text.SetHeight(height);
  // A label is placed by its middle. In a room of 100 a text 40 high moves up by 30, so that its
  // top is at 50, the room's upper edge.
  text.object().position.y = middle + static_cast<float>(room - height) / 2;
}

/// Presses an object in a little under a finger and lets it spring back.
class Squeeze : public Component {
public:
  // Sleeps until the first press, so that objects at rest cost no frames.
  Squeeze() { SetEnabled(false); }
  void Press(bool pressed) {
    isPressed = pressed;
    SetEnabled(true);
  }
  void OnFrame() override {
    constexpr float kPressedPart = 0.93f, kStiffness = 900, kDamping = 26;
    if (!(object().scale == shown)) rest = object().scale;  // somebody else has set it meanwhile
    // After a slow frame a full step would throw the spring far past its goal.
    float delta = std::min(static_cast<float>(Clock::Delta()), 1 / 30.f);
    // A damped spring. At 60 frames a second the first pressed frame gives a speed of -1.05,
    // damped to about -0.6, and `part` goes from 1 to 0.99.
    speed += ((isPressed ? kPressedPart : 1) - part) * kStiffness * delta;
    speed -= speed * kDamping * delta;
    part += speed * delta;
    // Rests only when released, near full size and slow; a fast pass through full size must go on
    // swinging.
    if (!isPressed && std::abs(part - 1) < 0.002f && std::abs(speed) < 0.05f) return SetEnabled(false);
    object().scale = shown = rest * part;
  }
  void OnDisabled() override {
    // Puts back the exact scale, unless somebody else has set another one since.
    if (object().scale == shown) object().scale = rest;
    // A scale that no object is expected to have: the next press takes the object's own scale as
    // `rest` again.
    shown = {-1, -1};
    part = 1;
    speed = 0;
  }

private:
  Vec2 rest{1, 1}, shown{-1, -1};
  float part = 1, speed = 0;
  bool isPressed = false;
};

/// A part that a layout may have drawn; else a plain one.
Sprite& PartOf(Widget& whole, const char* name, const char* art) {
  // A drawn part keeps its art, size and depth; only a new one is set up below.
  if (Ref<Object> drawn = whole.object().Find(name)) return drawn->GetOrAdd<Sprite>();
  Sprite& part = whole.object().AddChild(name).Add<Sprite>();
  part.SetArt(art);
  part.MakePixelPerfect();
  part.depth = whole.depth + 1;
  return part;
}

/// The text on a control: drawn by its layout, else made here.
Label& TextOn(Widget& whole, Ref<Label>& text, bool& isMade) {
  if (text) return *text;
  // The label of a child named `CharCounter` must not be taken for the control's text.
  for (const auto& child : whole.object().RawChildren())
    if (child->name != "CharCounter" && (text = child->GetBelow<Label>())) return *text;
  text = whole.object().AddChild("label").Add<Label>();
  text->depth = whole.depth + 1;
  text->SetSize(std::max(whole.Width() - 2 * kTextMargin, 0), whole.Height());
  // Tells the control that it may size and place this label; one from a layout stays where it was
  // drawn.
  isMade = true;
  return *text;
}

/// What a player typed shows as it is, also when it looks like a colour code.
std::string WithoutCodes(std::string_view typed) {
  std::string shown;
  // `[b]` becomes `[[-]b]`, which no longer reads as a code.
  for (char character : typed) shown += character == '[' ? "[[-]" : std::string(1, character);
  return shown;
}

std::vector<TextInput::Code> CodesIn(std::string_view text) {
  return TextInput::findCodes ? TextInput::findCodes(text) : std::vector<TextInput::Code>{};
}

// Puts each code's word in its place. The codes must come in order and without overlap, as `at`
// only moves forward: in `hi :a: x`, a code from 3 to 6 with the word `W` gives `hi W x`.
std::string WithWords(std::string_view text) {
  std::string shown;
  std::size_t at = 0;
  for (const TextInput::Code& code : CodesIn(text)) {
    shown.append(text.substr(at, code.begin - at)).append(code.word);
    at = code.end;
  }
  return shown.append(text.substr(at));
}

/// The middle of a widget in the units of its own object, wherever its pivot is.
Vec2 MiddleOf(const Widget& widget) { return widget.LocalArea().Middle(); }

}  // namespace

Area Collider::LocalArea() const {
  // The widget's area counts first, then that of a clipping panel; without either the collider's
  // own centre and size are used.
  if (followsWidget) {
    if (const Widget* widget = object().widget()) return widget->LocalArea();
    if (Ref<Panel> panel = object().Get<Panel>(); panel && panel->clips) return panel->ClipArea();
  }
  return {center.x - size.x / 2, center.y - size.y / 2, center.x + size.x / 2, center.y + size.y / 2};
}

void Button::OnCreated() { object().GetOrAdd<Collider>(); }
void Button::OnEnabled() { shownAt = Touch::Now(); }
void Button::OnDisabled() { goneAt = Touch::Now(); }
double Button::SecondsShown() const { return Touch::Now() - shownAt; }
double Button::SecondsGone() const { return IsActive() ? 0 : Touch::Now() - goneAt; }

void Button::OnPress(bool pressed) {
  // A release passes even when the button has become unusable meanwhile, or it would stay pressed
  // in.
  if (usable || !pressed) object().GetOrAdd<Squeeze>().Press(pressed);
}

/// What is dragged will not be tapped: it looks so.
void Button::OnDrag(Vec2) { object().GetOrAdd<Squeeze>().Press(false); }

void Button::OnTap() {
  if (usable) onTap.Run();
}

Label& Button::label() {
  // Asked before `TextOn` fills `text`, so that the defaults are set once and later changes by the
  // caller survive.
  bool isNew = !text;
  Label& label = TextOn(*this, text, ownsText);
  if (isNew && ownsText) {
    label.SetFontSize(28);
    label.SetOutline(2);
    label.object().position = MiddleOf(*this);
  }
  return label;
}

void Button::Resized() {
  if (!ownsText || !text) return;
  text->SetSize(std::max(width - 2 * kTextMargin, 0), height);
  text->object().position = MiddleOf(*this);
}

void Button::SetUsable(bool value) {
  if (usable == value) return;
  usable = value;
  material = usable ? nullptr : Material::Grey();
}

void Toggle::OnCreated() {
  object().GetOrAdd<Collider>();
  ShowMark();
}

void Toggle::OnTap() { SetValue(!value); }

void Toggle::SetValue(bool newValue, bool notify) {
  // The first call always goes through, so that listeners hear of it even when the value equals
  // the one at the start.
  if (wasSet && value == newValue) return;
  wasSet = true;
  value = newValue;
  ShowMark();
  if (notify) onChange.Raise(value);
}

void Toggle::ShowMark() { PartOf(*this, "mark", "icons/check").object().SetActive(value); }

void TextInput::OnCreated() {
  object().GetOrAdd<Collider>();
  Show();
}

Label& TextInput::label() {
  bool isNew = !line;
  Label& label = TextOn(*this, line, ownsLine);
  if (isNew && ownsLine) {
    label.SetFit(Label::Fit::Clamp);
    label.SetAlign(Label::Align::Left);
    label.object().position = MiddleOf(*this);
  }
  return label;
}

void TextInput::Resized() {
  // No label yet means that nothing has been shown; `Show` would make one too early.
  if (line) Show();
}

void TextInput::SetText(std::string_view newText, bool notify) {
  // The limit counts characters, not bytes; 0 means none.
  std::string cut = limit > 0 ? utf8text::Sub(newText, 0, limit) : std::string(newText);
  // The same text leaves cursor and proposal as they are.
  if (cut == text) return;
  text = std::move(cut);
  selectionStart = selectionEnd = utf8text::Length(text);
  isProposal = false;
  Show();
  if (notify) onChange.Raise();
}

void TextInput::Propose(std::string_view proposal) {
  SetText(proposal);
  // Set after `SetText`, which clears it when the text changes.
  isProposal = true;
  wasTouched = false;
  Show();
}

void TextInput::SetHint(std::string_view newHint) {
  // A hint given as plain text no longer belongs to a term.
  hintTerm.clear();
  hint = newHint;
  Show();
}

void TextInput::SetHintTerm(std::string_view key) {
  // Copied first, because `key` may point into `hintTerm`, which `SetHint` clears.
  std::string wanted(key);
  SetHint(Layout::translate ? Layout::translate(wanted) : wanted);
  hintTerm = std::move(wanted);
}

bool TextInput::IsSelected() const { return Touch::Selected() == &object(); }

void TextInput::Select(bool selected) {
  if (selected) Touch::Select(object());
  else if (IsSelected()) Touch::Select(nullptr);
}

/// The first tap selects a proposal, the next one sets the cursor behind it.
void TextInput::OnPress(bool pressed) {
  if (!pressed || !isProposal) return;
  // At the first press `wasTouched` was false and the proposal stays; at the second it was true
  // and the proposal becomes ordinary text.
  isProposal = !std::exchange(wasTouched, true);
  Show();
}

void TextInput::OnSelect(bool selected) {
  selectionStart = selectionEnd = utf8text::Length(text);
  Show();
}

// Puts characters at the cursor; an empty text deletes the selection instead. A proposal is
// replaced as a whole in both cases.
void TextInput::Type(std::string_view characters) {
  int length = utf8text::Length(text);
  // The cursor may have been dragged along either way, so the smaller end comes first, and both
  // are kept within the text.
  int start = std::clamp(std::min(selectionStart, selectionEnd), 0, length);
  int end = std::clamp(std::max(selectionStart, selectionEnd), 0, length);
  if (std::exchange(isProposal, false)) start = 0, end = length;
  else if (!characters.empty()) start = end;  // a selection isn't drawn, so nobody would expect to type over it
  else TakeInWholeCodes(start, end);
  std::string added(characters);
  // Only what still fits is added. With a limit of 10 and 8 characters there, 2 of 5 typed ones
  // are taken; what is being replaced doesn't count.
  if (limit > 0) added = utf8text::Sub(added, 0, std::max(0, limit - (length - (end - start))));
  std::string before = text;
  text = utf8text::Sub(text, 0, start) + added + utf8text::Sub(text, end);
  selectionStart = selectionEnd = start + utf8text::Length(added);
  Show();
  if (text != before) onChange.Raise();
}

// Widens a range until it cuts no code apart. If a code covers the characters 3 to 6, deleting 5
// to 6 becomes deleting 3 to 6. A code that only touches the range stays out of it.
void TextInput::TakeInWholeCodes(int& start, int& end) const {
  for (const Code& code : CodesIn(text)) {
    int first = utf8text::Length(std::string_view(text).substr(0, code.begin));
    int last = first + utf8text::Length(std::string_view(text).substr(code.begin, code.end - code.begin));
    if (first >= end || last <= start) continue;
    start = std::min(start, first);
    end = std::max(end, last);
  }
}

void TextInput::PressKey(std::string_view key) {
  int length = utf8text::Length(text);
  if (key == "enter") {
    if (manyLines) return Type("\n");
    // Deselected before listeners are told, so that they can select this or another input again.
    Select(false);
    return onSubmit.Raise();
  }
  if (key == "all") {
    // The whole text is marked as a proposal is: typing replaces it, and the next press lifts the
    // mark.
    isProposal = wasTouched = true;
    return Show();
  }
  bool hasSelection = selectionStart != selectionEnd;
  if (key == "left" || key == "right") {
    isProposal = false;
    // The one character the cursor would step over. Widening it makes the cursor jump a whole
    // code: behind one from 3 to 6, `left` leads to 3. With a selection the cursor only stays at
    // its end.
    int before = std::clamp(selectionEnd - (key == "left"), 0, length), behind = std::min(before + 1, length);
    TakeInWholeCodes(before, behind);
    if (!hasSelection) selectionEnd = key == "left" ? before : behind;
    selectionStart = selectionEnd;
    return Show();
  }
  if (key != "backspace" && key != "delete") return;
  // The character before or behind is deleted as if it had been selected.
  if (!hasSelection) selectionStart = std::clamp(selectionEnd + (key == "delete" ? 1 : -1), 0, length);
  // Backspace at the very beginning has selected nothing, so the text stays and no change is
  // raised.
  Type("");
}

// Rebuilds the visible line from the present state; whatever changes text, cursor, hint or
// proposal has to call it.
void TextInput::Show() {
  int lineHeight = label().FontSize() * 3 / 2;  // room for one line only
  if (ownsLine) line->SetSize(std::max(width - 2 * kTextMargin, 0), manyLines ? height : std::min(height, lineHeight));
  // One star for each character, so the cursor's place needs no conversion. Otherwise codes appear
  // as their words.
  std::string shown = password ? std::string(utf8text::Length(text), '*') : WithWords(text);
  // Words and codes differ in length, so the cursor's place is the length of the shown text before
  // it.
  int caret = password ? selectionEnd : utf8text::Length(WithWords(utf8text::Sub(text, 0, selectionEnd)));
  // Of a text too long to be read in this room, the part up to the place of writing shows.
  if (int room = width * height / kRoomOfACharacter; manyLines && utf8text::Length(shown) > room) {
    // With room for 230 characters and the cursor at 300, the first 70 are dropped and the cursor
    // is at 230. An input that isn't selected shows its beginning.
    int first = IsSelected() ? std::max(caret - room, 0) : 0;
    shown = utf8text::Sub(shown, first, room);
    caret -= first;
  }
  if (!IsSelected()) {
    line->SetText(shown.empty() ? "[b9c3ea]" + hint + "[-]" : WithoutCodes(shown));
    if (manyLines && ownsLine) BeginAtTop(*line, height - 2 * kTextMargin, MiddleOf(*this).y);
    return;
  }

  // A proposal is coloured as a whole and has no cursor, since typing would replace all of it.
  if (isProposal && !shown.empty()) return line->SetText("[e9b44c]" + WithoutCodes(shown) + "[-]");

  std::string before = utf8text::Sub(shown, 0, caret);
  // A long line moves to the left, so that what is being written stays in sight.
  auto size = static_cast<float>(line->FontSize());
  // The cursor's own width counts too. Characters go from the front one by one until the part
  // before the cursor fits; what lies behind it isn't measured.
  while (!manyLines && !before.empty() && Fonts::Width(before + "|", "bold", size) > static_cast<float>(line->Width()))
    before = utf8text::Sub(before, 1);
  line->SetText(WithoutCodes(before) + "[e9b44c]|[-]" + WithoutCodes(utf8text::Sub(shown, caret)));
  if (manyLines && ownsLine) BeginAtTop(*line, height - 2 * kTextMargin, MiddleOf(*this).y);
}

void ProgressBar::OnCreated() { ShowValue(); }

void ProgressBar::SetValue(float newValue) {
  // NaN is caught first, because `std::clamp` would let it through.
  value = std::isnan(newValue) ? 0 : std::clamp(newValue, 0.f, 1.f);
  ShowValue();
}

void ProgressBar::ShowValue() {
  // Asked before `PartOf` makes the part, as only one made here is placed and sized.
  bool isDrawn = static_cast<bool>(object().Find("fill"));
  Sprite& part = PartOf(*this, "fill", "frames/bar-fill");
  if (!isDrawn) {
    part.object().position = MiddleOf(*this);
    // Leaves an edge of 4 units on each side of the bar.
    part.SetSize(std::max(width - 8, 0), std::max(height - 8, 0));
  }
  part.fill = value;
}

void Slider::OnCreated() {
  ProgressBar::OnCreated();
  object().GetOrAdd<Collider>().scrolls = false;
}

void Slider::ShowValue() {
  ProgressBar::ShowValue();
  Area area = LocalArea();
  Sprite& handle = PartOf(*this, "handle", "icons/knob");
  handle.object().position = {Mix(area.left, area.right, value), area.Middle().y};

  // At either end half of the handle lies beyond the bar, and a finger takes it there too.
  Collider& grip = object().GetOrAdd<Collider>();
  // The grip is wider than the widget, so it can't follow it: a bar of 200 with a handle of 40
  // takes fingers over 240.
  grip.followsWidget = false;
  grip.center = area.Middle();
  grip.size = {area.Width() + static_cast<float>(handle.Width()),
               std::max(area.Height(), static_cast<float>(handle.Height()))};
}

void Slider::OnPress(bool pressed) {
  if (pressed) FollowFinger();
}

void Slider::OnDrag(Vec2) { FollowFinger(); }

void Slider::FollowFinger() {
  Area area = LocalArea();
  float before = value;
  // On a bar from -100 to 100 a finger at 50 gives 150 / 200 = 0.75. Beyond the ends `SetValue`
  // clamps, and a width of at least 1 avoids dividing by zero.
  SetValue((object().ToLocal(Touch::Place()).x - area.left) / std::max(area.Width(), 1.f));
  // Compared after clamping, so a finger moving on beyond the end raises nothing.
  if (value != before) onChange.Raise(value);
}
