/*
 * Keeps the runtime type descriptions that let bindings read and write C++ data by name. Engine
 * classes are described here by hand, while other classes announce a function that returns their
 * description. BoundTypes::All merges both on its first call, and Find searches that result.
 * BoundValue pairs an address with such a description and answers through its function pointers,
 * where a null pointer means the type lacks that ability.
 */
#include "ui/toolkit/binding/Bindable.h"

#include <algorithm>
#include <map>
#include <stdexcept>
#include <typeindex>

#include <fmt/format.h>

#include "engine/widgets/Controls.h"
#include "ui/text/VUILabel.h"

namespace {

/// Describes a class of the engine by getters and setters.
template <class Self>
struct Described : BoundMembers<Self> {
  // The getter's result decides the member's type. Reading returns a copy that the BoundValue
  // owns, so it stays valid after the widget changes, and writing to it doesn't reach the widget.
  template <class Get, class Set>
  Described& Property(const char* name, Get get, Set set) {
    using Value = std::remove_cvref_t<std::invoke_result_t<Get, Self&>>;
    // Only the address of BoundTypeOf is stored. Calling it here could re-enter EngineTypes while
    // its static list is still being built.
    this->type.members.push_back(
        {.name = name,
         .type = &BoundTypeOf<Value>,
         .isBindable = false,
         .get = [get](void* owner) { return BindCopy<Value>(std::invoke(get, *static_cast<Self*>(owner))); },
         .set =
             [set](void* owner, const BoundValue& value) {
               // A data member is assigned directly, because std::invoke on a pointer to a data
               // member accepts no value to store.
               if constexpr (std::is_member_object_pointer_v<Set>)
                 static_cast<Self*>(owner)->*set = Unbind<Value>(value);
               else std::invoke(set, *static_cast<Self*>(owner), Unbind<Value>(value));
             }});
    return *this;
  }
  Described& OfWidget() {
    return Property("width", &Widget::Width, &Widget::SetWidth)
        .Property("height", &Widget::Height, &Widget::SetHeight)
        .Property("depth", &Widget::depth, &Widget::depth)
        .Property("color", &Widget::color, &Widget::color)
        .Property("alpha", &Widget::alpha, &Widget::alpha);
  }
};

template <class T>
BoundType Printed(const char* name, std::string (*text)(const void*)) {
  return {.name = name, .id = &typeid(T), .text = text};
}

const std::vector<BoundType>& EngineTypes() {
  static const std::vector<BoundType> types{
      Printed<std::string>("string", [](const void* at) { return *static_cast<const std::string*>(at); }),
      Printed<Color>("Color",
                     [](const void* at) {
                       const auto& color = *static_cast<const Color*>(at);
                       // Two hex digits per channel with alpha last: 255, 128, 0, 255 becomes
                       // "#ff8000ff".
                       return fmt::format("#{:02x}{:02x}{:02x}{:02x}", color.r, color.g, color.b, color.a);
                     }),
      Described<Object>()
          .Property("name", &Object::name, &Object::name)
          .Property("active", &Object::IsActive, &Object::SetActive)
          .type,
      Described<Widget>().OfWidget().type,
      Described<Label>()
          .OfWidget()
          .Property("text", &Label::Text, &Label::SetText)
          .Property("fontSize", &Label::FontSize, &Label::SetFontSize)
          .type,
      Described<Sprite>()
          .OfWidget()
          .Property("art", &Sprite::Art, &Sprite::SetArt)
          .Property("fill", &Sprite::fill, &Sprite::fill)
          .type,
      Described<Toggle>().Property("value", &Toggle::Value, [](Toggle& toggle, bool on) { toggle.SetValue(on); }).type,
      Described<ProgressBar>()
          .Property("value", &ProgressBar::Value, [](ProgressBar& bar, float value) { bar.SetValue(value); })
          .type,
      Described<TextInput>()
          .Property("text", &TextInput::Text, [](TextInput& input, const std::string& text) { input.SetText(text); })
          .type,
      Described<VUILabel>().Property("text", &VUILabel::PlainText, &VUILabel::GenerateLabelObjects).type,
  };
  return types;
}

// A static inside a function is built on first use, so classes can announce themselves during
// static initialization, whatever the order of the source files.
std::vector<MemberInfo::TypeOf>& Announced() {
  static std::vector<MemberInfo::TypeOf> types;
  return types;
}

}  // namespace

bool BoundTypes::Add(MemberInfo::TypeOf type) {
  Announced().push_back(type);
  return true;
}

// The list is fixed at the first call; a type announced later won't appear in it. The stored
// pointers stay valid because the descriptions are statics that are not resized afterwards.
const std::vector<const BoundType*>& BoundTypes::All() {
  static const std::vector<const BoundType*> all = [] {
    std::vector<const BoundType*> types;
    for (const BoundType& type : EngineTypes()) types.push_back(&type);
    for (MemberInfo::TypeOf type : Announced()) types.push_back(&type());
    std::ranges::sort(types, {}, &BoundType::name);
    return types;
  }();
  return all;
}

const BoundType* BoundTypes::Find(std::string_view name) {
  auto found = std::ranges::find(All(), name, &BoundType::name);
  return found == All().end() ? nullptr : *found;
}

// Compares type ids, not names. A class without a description gets one entry on first request, and
// since map nodes don't move, the returned reference survives later insertions.
const BoundType& BoundTypes::Of(const std::type_info& id) {
  for (const BoundType& type : EngineTypes())
    if (*type.id == id) return type;
  static std::map<std::type_index, BoundType> others;
  auto [entry, isNew] = others.try_emplace(id);
  if (isNew) entry->second = {.name = TypeName(id), .id = &id};
  return entry->second;
}

void BoundTypes::ThrowMismatch(const BoundValue& value, const BoundType& wanted) {
  throw std::invalid_argument(fmt::format("expected {}, not {}", wanted.name, value ? value.type->name : "nothing"));
}

// Seven significant digits hide the noise of a float widened to double: 0.1f prints as "0.1".
std::string BoundTypes::NumberText(double number) { return fmt::format("{:.7g}", number); }

const MemberInfo* BoundType::Find(std::string_view member) const {
  if (auto found = std::ranges::find(members, member, &MemberInfo::name); found != members.end()) return &*found;
  return nullptr;
}

std::string BoundValue::Text() const { return !type ? "" : type->text ? type->text(at) : type->name; }

double BoundValue::Number() const {
  if (!type || !type->number) BoundTypes::ThrowMismatch(*this, BoundTypeOf<double>());
  return type->number(at);
}

// The number test must come first, since 0 and false have non-empty texts. An object without a
// printer counts as something, because its text is then the name of its type.
bool BoundValue::HasSomething() const {
  if (!type) return false;
  if (type->number) return Number() != 0;
  return IsList() ? Count() > 0 : !Text().empty();
}

bool BoundValue::IsList() const { return type && type->count; }
int BoundValue::Count() const { return IsList() ? type->count(at) : 0; }

BoundValue BoundValue::Element(int index) const {
  if (index < 0 || index >= Count()) throw std::out_of_range(fmt::format("no element {} among {}", index, Count()));
  BoundValue element = type->element(at, index);
  // An element may live inside a list that a getter copied, so it shares that ownership unless it
  // brings its own.
  if (!element.kept) element.kept = kept;
  return element;
}
