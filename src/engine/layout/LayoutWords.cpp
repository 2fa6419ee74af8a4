/*
 * Holds the vocabulary of layout files: which component an element stands for, and what each
 * attribute does to an object. `AddKind` puts the component on the object, then `Set` looks the
 * attribute up in one table, whose entries find the part of the object concerned, read the text as
 * a typed value and apply it. Adding an attribute takes a line in that table and, for a new type
 * of value, a `Read` and an `Expected`. `Turn` makes the order of the table available as a number
 * to sort by.
 */
#include "engine/layout/LayoutWords.h"

#include <algorithm>
#include <functional>
#include <sstream>
#include <vector>

#include "engine/drawing/Picture.h"
#include "engine/layout/Fields.h"
#include "engine/layout/Layout.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Dock.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Scroll.h"

namespace {

using Text = const std::string&;

// Values and what a mistake says about them.

template <class Choice>
struct Word {
  std::string_view name;
  Choice choice;
};
// Declared without a body, so that an attribute whose type has neither a table of words nor a
// `Read` of its own fails to compile.
template <class Choice>
struct Words;
template <>
struct Words<Pivot> {
  static constexpr Word<Pivot> all[] = {{"top-left", Pivot::TopLeft},        {"top", Pivot::Top},
                                        {"top-right", Pivot::TopRight},      {"left", Pivot::Left},
                                        {"center", Pivot::Center},           {"right", Pivot::Right},
                                        {"bottom-left", Pivot::BottomLeft},  {"bottom", Pivot::Bottom},
                                        {"bottom-right", Pivot::BottomRight}};
};
template <>
struct Words<Label::Align> {
  static constexpr Word<Label::Align> all[] = {
      {"left", Label::Align::Left}, {"center", Label::Align::Center}, {"right", Label::Align::Right}};
};
template <>
struct Words<Label::Fit> {
  static constexpr Word<Label::Fit> all[] = {{"shrink", Label::Fit::Shrink},
                                             {"clamp", Label::Fit::Clamp},
                                             {"free", Label::Fit::Free},
                                             {"height", Label::Fit::Height}};
};
template <>
struct Words<Mirror> {
  static constexpr Word<Mirror> all[] = {{"none", Mirror::None},
                                         {"horizontal", Mirror::Horizontal},
                                         {"vertical", Mirror::Vertical},
                                         {"both", Mirror::Both}};
};
template <>
struct Words<Sprite::Fill> {
  static constexpr Word<Sprite::Fill> all[] = {{"left", Sprite::Fill::Left},
                                               {"right", Sprite::Fill::Right},
                                               {"bottom", Sprite::Fill::Bottom},
                                               {"top", Sprite::Fill::Top},
                                               {"radial", Sprite::Fill::Radial}};
};
template <>
struct Words<ScrollView::ContentPivot> {
  static constexpr Word<ScrollView::ContentPivot> all[] = {{"top", ScrollView::ContentPivot::Top},
                                                           {"middle", ScrollView::ContentPivot::Middle},
                                                           {"bottom", ScrollView::ContentPivot::Bottom},
                                                           {"left", ScrollView::ContentPivot::Left},
                                                           {"right", ScrollView::ContentPivot::Right}};
};

template <>
struct Words<ParticleEffect::Facing> {
  using enum ParticleEffect::Facing;
  static constexpr Word<ParticleEffect::Facing> all[] = {{"any", Any}, {"upright", Upright}, {"ahead", Ahead}};
};

// A type of its own, so that one word can set two flags: "width" gives true and false, "both"
// gives true and true.
struct Stretch {
  bool width = false, height = false;
};
template <>
struct Words<Stretch> {
  static constexpr Word<Stretch> all[] = {{"width", {true, false}}, {"height", {false, true}}, {"both", {true, true}}};
};

// Wraps the direction so that `Read` picks the table of words; a bare `Vec2` would be read as two
// numbers. Up is positive y, so "top-left" is -1, 1.
struct Edge {
  Vec2 side;
};
template <>
struct Words<Edge> {
  static constexpr Word<Edge> all[] = {{"top", {{0, 1}}},           {"bottom", {{0, -1}}},      {"left", {{-1, 0}}},
                                       {"right", {{1, 0}}},         {"top-left", {{-1, 1}}},    {"top-right", {{1, 1}}},
                                       {"bottom-left", {{-1, -1}}}, {"bottom-right", {{1, -1}}}};
};

/// A picture that exists.
struct Art {
  std::string path;
};

// Serves the types that have a `Words` table; for the others the plain overloads below win. The
// match is exact, with case, and an unknown word leaves the value as it was.
template <class Choice>
bool Read(Text text, Choice& value) {
  for (const auto& word : Words<Choice>::all)
    if (word.name == text) return value = word.choice, true;
  return false;
}
// The pointer only selects the overload and is never read. For `Label::Align` the answer is "one
// of left center right", in the order of the table.
template <class Choice>
std::string Expected(const Choice*) {
  std::string words = "one of";
  for (const auto& word : Words<Choice>::all) words.append(" ").append(word.name);
  return words;
}

// The overloads for built-in and standard types must stand above `For`: a template finds them only
// among what is declared before it, and would otherwise fall back on the table version, which has
// no words for them.
bool Read(Text text, int& value) { return FieldList::ReadValue(text, value); }
bool Read(Text text, float& value) { return FieldList::ReadValue(text, value); }
bool Read(Text text, bool& value) { return FieldList::ReadValue(text, value); }
bool Read(Text text, std::string& value) { return FieldList::ReadValue(text, value); }
std::string Expected(const int*) { return "a whole number"; }
std::string Expected(const float*) { return "a number"; }
std::string Expected(const bool*) { return "true or false"; }
std::string Expected(const std::string*) { return "a text"; }

// Splits at white space. One bad part empties the whole result, so that the callers need only
// check the count: "120 x" gives no numbers and is refused as a pair.
std::vector<float> Numbers(Text text) {
  std::vector<float> numbers;
  std::istringstream parts(text);
  for (std::string part; parts >> part;) {
    float number = 0;
    if (!Read(part, number)) return {};
    numbers.push_back(number);
  }
  return numbers;
}

bool Read(Text text, Vec2& value) {
  std::vector<float> numbers = Numbers(text);
  if (numbers.size() != 2) return false;
  value = {numbers[0], numbers[1]};
  return true;
}
std::string Expected(const Vec2*) { return "two numbers, as \"120 -80\""; }

/// One number for all sides, or left, bottom, right and top.
bool Read(Text text, Area& value) {
  std::vector<float> numbers = Numbers(text);
  // "8" becomes 8, 8, 8, 8. Two or three numbers are refused, as it would be unclear which sides
  // they mean.
  if (numbers.size() == 1) numbers.resize(4, numbers[0]);
  if (numbers.size() != 4) return false;
  value = {numbers[0], numbers[1], numbers[2], numbers[3]};
  return true;
}
std::string Expected(const Area*) { return "one number, or four: left, bottom, right, top"; }

bool Read(Text text, Color& value) {
  // Length and digits are checked first, so `std::stoi` below gets two hex digits each time and
  // can't throw.
  if ((text.size() != 7 && text.size() != 9) || text[0] != '#' ||
      text.find_first_not_of("0123456789abcdefABCDEF", 1) != std::string::npos)
    return false;
  // "#e9b44c" gives 233, 180, 76 and, without a fourth pair, an alpha of 255.
  auto part = [&](int at) { return static_cast<std::uint8_t>(std::stoi(text.substr(at, 2), nullptr, 16)); };
  value = {part(1), part(3), part(5), text.size() == 9 ? part(7) : std::uint8_t{255}};
  return true;
}
std::string Expected(const Color*) { return "a colour, as \"#e9b44c\""; }

// An empty text is accepted and gives an empty list. After a failure the list is half filled,
// which does no harm because `For` drops the value.
bool Read(Text text, std::vector<Color>& colors) {
  std::istringstream parts(text);
  for (std::string part; parts >> part;)
    if (!Read(part, colors.emplace_back())) return false;
  return true;
}
std::string Expected(const std::vector<Color>*) { return "colours, as \"#ffe070 #a02020\""; }

// Stores the path even when there is no such picture; the answer decides whether `For` goes on to
// use it.
bool Read(Text text, Art& value) {
  value.path = text;
  return Pictures::Has(text);
}
std::string Expected(const Art*) { return "a picture below assets/art, without ending"; }

// Which part of an object an attribute is for.

template <class T>
T* In(Object& object) {
  // Null when the object has no such component, which `For` turns into "?".
  return object.Get<T>().get();
}
template <>
Object* In<Object>(Object& object) {
  return &object;
}
// Lets the text attributes work on buttons and inputs too: `font` on a `<button>` goes to the
// button's own label. A label directly on the object is tried last.
template <>
Label* In<Label>(Object& object) {
  if (Ref<Button> button = object.Get<Button>()) return &button->label();
  if (Ref<TextInput> input = object.Get<TextInput>()) return &input->label();
  return object.Get<Label>().get();
}
// Adds the component when it is missing, as for `Collider` below. No element has to ask for it,
// and attributes such as `stick` and `solid` never answer "?".
template <>
Dock* In<Dock>(Object& object) {
  return &object.GetOrAdd<Dock>();
}
template <>
Collider* In<Collider>(Object& object) {
  return &object.GetOrAdd<Collider>();
}

struct Attribute {
  std::string_view name;
  std::function<std::string(Object&, Text)> set;  // as `LayoutWords::Set`
};

// Ties a name to a setter for one part and one type of value. `Value` decides which `Read` and
// `Expected` are used, so it must be given even where the setter would accept something else.
template <class Part, class Value>
Attribute For(std::string_view name, std::function<void(Part&, Value)> set) {
  return {name, [set](Object& object, Text text) -> std::string {
            // The part is looked for before the text is read: an attribute that isn't meant for
            // this element answers "?" even if its text is wrong, and leaves the report to an
            // entry that fits.
            Part* part = In<Part>(object);
            if (!part) return "?";
            Value value{};
            if (!Read(text, value)) return Expected(&value);
            set(*part, value);
            return "";
          }};
}
// For plain fields that need nothing done after a change; where a setter must run, the table
// passes a lambda instead.
template <class Part, class Value>
Attribute For(std::string_view name, Value Part::* member) {
  return For<Part, Value>(name, [member](Part& part, Value value) { part.*member = value; });
}

// Giving a size also switches clipping on, so `clip` needs no second attribute beside it.
void SetPanelClip(Panel& panel, Vec2 size) {
  panel.clips = true;
  panel.clipSize = size;
}

/// In the order in which they are set. Several of one name are for different elements; all that fit are set.
const std::vector<Attribute>& Attributes() {
  // Built on the first call and never changed, so the places in it are fixed. The order carries
  // meaning: `rim` passes on the width that the label has by then, so `outline` stands above it.
  // Entries that share a name, such as the two for `depth`, must share the type of value too,
  // because `Set` gives one answer for all of them.
  static const std::vector<Attribute> attributes{
      For<Object, Vec2>("at", &Object::position),
      For<Object, Vec2>("scale", &Object::scale),
      For<Object, Vec2>("apart", &Object::apart),
      For<Object, float>("rotate", [](Object& object, float degrees) { object.rotation.z = degrees; }),
      For<Object, std::string>("tag", &Object::tag),
      For<Object, bool>("active", [](Object& object, bool active) { object.SetActive(active); }),

      For<Widget, Pivot>("pivot", &Widget::pivot),
      For<Widget, int>("depth", &Widget::depth),
      For<Panel, int>("depth", &Panel::depth),
      For<Widget, Color>("color", &Widget::color),
      For<Widget, float>("alpha", &Widget::alpha),
      For<Panel, float>("alpha", &Panel::alpha),
      For<Sprite, Art>("art", [](Sprite& sprite, const Art& art) { sprite.SetArt(art.path); }),
      For<ParticleEffect, Art>("art", [](ParticleEffect& effect, const Art& art) { effect.art = art.path; }),
      For<Sprite, Mirror>("mirror", &Sprite::mirror),
      For<Widget, Vec2>("size", [](Widget& widget,
                                   Vec2 size) { widget.SetSize(static_cast<int>(size.x), static_cast<int>(size.y)); }),
      For<ScrollView, Vec2>("size", [](ScrollView& view, Vec2 size) { SetPanelClip(*In<Panel>(view.object()), size); }),
      For<Panel, Vec2>("clip", SetPanelClip),
      For<Sprite, Sprite::Fill>("fill", &Sprite::fillFrom),

      For<Label, int>("font", [](Label& label, int size) { label.SetFontSize(size); }),
      For<Label, std::string>("face", [](Label& label, Text name) { label.SetFont(name); }),
      For<Label, Label::Fit>("fit", [](Label& label, Label::Fit fit) { label.SetFit(fit); }),
      For<Label, Label::Align>("align", [](Label& label, Label::Align align) { label.SetAlign(align); }),
      For<Label, int>("outline", [](Label& label, int width) { label.SetOutline(width); }),
      For<Label, Color>("rim", [](Label& label, Color color) { label.SetOutline(label.Outline(), color); }),
      For<Label, int>("spacing", [](Label& label, int units) { label.SetLineSpacing(units); }),
      For<Label, Color>("ink", [](Label& label, Color color) { label.color = color; }),
      For<Label, std::string>("text", [](Label& label, Text text) { label.SetText(text); }),
      For<Label, std::string>("term", [](Label& label, Text key) { label.SetTerm(key); }),

      For<Button, bool>("wayOut", &Button::isWayOut),
      For<Button, bool>("costs", &Button::costs),
      For<Toggle, bool>("on", [](Toggle& toggle, bool on) { toggle.SetValue(on, false); }),
      For<ProgressBar, float>("value", [](ProgressBar& bar, float value) { bar.SetValue(value); }),
      For<TextInput, std::string>("hint", [](TextInput& input, Text key) { input.SetHintTerm(key); }),
      For<TextInput, int>("limit", &TextInput::limit),
      For<TextInput, bool>("password", &TextInput::password),
      For<TextInput, bool>("lines", &TextInput::manyLines),

      For<ScrollView, bool>("horizontal", &ScrollView::horizontal),
      For<ScrollView, ScrollView::ContentPivot>("content", &ScrollView::contentPivot),
      For<Grid, Vec2>("cell", [](Grid& grid, Vec2 size) { grid.cellWidth = size.x, grid.cellHeight = size.y; }),
      For<Grid, int>("columns", &Grid::columns),
      For<Grid, bool>("centred", &Grid::centred),

      For<ParticleEffect, float>("rate", &ParticleEffect::rate),
      For<ParticleEffect, int>("burst", &ParticleEffect::burst),
      For<ParticleEffect, float>("life", &ParticleEffect::life),
      For<ParticleEffect, float>("speed", &ParticleEffect::speed),
      For<ParticleEffect, float>("angle", &ParticleEffect::angle),
      For<ParticleEffect, float>("spread", &ParticleEffect::spread),
      For<ParticleEffect, float>("gravity", &ParticleEffect::gravity),
      For<ParticleEffect, float>("dot", &ParticleEffect::size),
      For<ParticleEffect, float>("seconds", &ParticleEffect::seconds),
      For<ParticleEffect, bool>("loop", &ParticleEffect::loop),
      For<ParticleEffect, float>("delay", &ParticleEffect::delay),
      For<ParticleEffect, bool>("prewarm", &ParticleEffect::prewarm),
      For<ParticleEffect, bool>("playOnEnabled", &ParticleEffect::playOnEnabled),
      For<ParticleEffect, Vec2>("area", &ParticleEffect::area),
      For<ParticleEffect, float>("radius", &ParticleEffect::radius),
      For<ParticleEffect, Vec2>("wind", &ParticleEffect::wind),
      For<ParticleEffect, float>("drag", &ParticleEffect::drag),
      For<ParticleEffect, bool>("trails", &ParticleEffect::trails),
      For<ParticleEffect, float>("lifeMax", &ParticleEffect::lifeMax),
      For<ParticleEffect, float>("grow", &ParticleEffect::grow),
      For<ParticleEffect, ParticleEffect::Facing>("facing", &ParticleEffect::facing),
      For<ParticleEffect, ParticleEffect::Gradient>("colors", &ParticleEffect::colorOverLife),

      For<Dock, Edge>("stick", [](Dock& dock, Edge edge) { dock.edge = edge.side; }),
      For<Dock, Stretch>("stretch",
                         [](Dock& dock, Stretch to) { dock.fillsWidth = to.width, dock.fillsHeight = to.height; }),
      For<Dock, Area>("margins", &Dock::margins),
      For<Collider, bool>("solid", [](Collider& collider, bool solid) { collider.SetEnabled(solid); }),
  };
  return attributes;
}

// Ties an element's name to the component behind it: `add` puts it on an object, `is` tells
// whether a given component would do for that element.
struct Kind {
  std::string_view element;
  std::function<void(Object&)> add;
  std::function<bool(const Component&)> is;
};

template <class T>
Kind KindOf(std::string_view element) {
  // `GetOrAdd` keeps a component that is already there. The cast also accepts classes derived from
  // `T`.
  return {element, [](Object& object) { object.GetOrAdd<T>(); },
          [](const Component& component) { return dynamic_cast<const T*>(&component) != nullptr; }};
}

const std::vector<Kind>& Kinds() {
  // "object" adds nothing and matches no component. "window" is a sprite under another name, so
  // `IsKind` can't tell the two apart.
  static const std::vector<Kind> kinds{
      {"object", [](Object&) {}, [](const Component&) { return false; }},
      KindOf<Panel>("panel"),
      KindOf<Widget>("widget"),
      KindOf<Sprite>("sprite"),
      KindOf<Sprite>("window"),
      KindOf<Label>("label"),
      KindOf<Button>("button"),
      KindOf<Toggle>("toggle"),
      KindOf<TextInput>("input"),
      KindOf<ProgressBar>("progress"),
      KindOf<Slider>("slider"),
      KindOf<ScrollView>("scroll"),
      KindOf<Grid>("grid"),
      KindOf<ParticleEffect>("particles"),
  };
  return kinds;
}

// Null for an unknown element. The pointer stays valid, since the list is static and constant.
const Kind* Find(std::string_view element) {
  auto found = std::ranges::find(Kinds(), element, &Kind::element);
  return found == Kinds().end() ? nullptr : &*found;
}

}  // namespace

// For an unknown element it returns false and leaves the object untouched.
bool LayoutWords::AddKind(Object& object, std::string_view element) {
  const Kind* kind = Find(element);
  if (!kind) return false;
  // `size` on a scroll view writes to the panel of the same object without testing for one, so the
  // panel has to be there before attributes are set.
  if (element == "scroll") object.GetOrAdd<Panel>().clips = true;
  kind->add(object);
  return true;
}

bool LayoutWords::IsKind(const Component& component, std::string_view element) {
  const Kind* kind = Find(element);
  return kind && kind->is(component);
}

// Tries every entry of that name and ignores those that answer "?". On an object with a `Panel`
// but no `Widget`, `depth` gets "?" from the first entry and an empty answer from the second, so
// the result is empty. "?" remains only if no entry fits.
std::string LayoutWords::Set(Object& object, std::string_view name, const std::string& text) {
  std::string answer = "?";
  for (const Attribute& attribute : Attributes()) {
    if (attribute.name != name) continue;
    std::string said = attribute.set(object, text);
    if (said != "?") answer = said;
  }
  return answer;
}

// Gives the place in the table, counted from the first entry of that name: `at` is 0, `scale` is
// 1. With N entries, `add` gets N and a name that isn't in the table gets N + 1.
int LayoutWords::Turn(std::string_view name) {
  auto found = std::ranges::find(Attributes(), name, &Attribute::name);
  // Last come the components by name, and then the values that they show.
  bool isValue = found == Attributes().end() && name != "add";
  // For an unknown name `found` is the end, so the difference is already N, and `isValue` adds the
  // last 1.
  return static_cast<int>(found - Attributes().begin()) + isValue;
}
