#include "engine/layout/Layout.h"

#include <algorithm>
#include <deque>
#include <map>
#include <memory>
#include <set>

#include <fmt/format.h>
#include <pugixml.hpp>

#include "engine/layout/LayoutTweens.h"
#include "engine/layout/LayoutWindow.h"
#include "engine/layout/LayoutWords.h"
#include "engine/system/Console.h"
#include "engine/system/Resources.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Widget.h"

namespace {

// `unplaced` has "class/field" entries for fields that found no object, `mistakes` the reported
// lines, and `components` what `add` may name.
struct Known {
  std::vector<std::string> unplaced, mistakes;
  std::map<std::string, std::function<Component&(Object&)>> components;
};
/// There before the first component is registered.
Known& All() {
  static Known known;
  return known;
}

void Report(const std::string& where, const std::string& what) {
  std::string line = where + ": " + what;
  // The same layout may be built many times, for instance for each row of a list, but its mistake
  // is shown once.
  if (std::ranges::find(All().mistakes, line) != All().mistakes.end()) return;
  All().mistakes.push_back(line);
  Console::Error(line);
}

/// A parsed layout file.
struct Sheet {
  std::string file, text;
  pugi::xml_document document;

  pugi::xml_node Top() const { return document.first_child(); }
  std::string Place(std::ptrdiff_t offset) const {
    auto end = text.begin() + std::clamp<std::ptrdiff_t>(offset, 0, std::ssize(text));
    return fmt::format("{}:{}", file, 1 + std::count(text.begin(), end, '\n'));
  }
  /// What a window was given has the line of its window.
  std::string Place(pugi::xml_node node) const {
    while (node.offset_debug() < 0 && node.parent()) node = node.parent();
    return Place(node.offset_debug());
  }
};

/// A layout is known by its name alone, whichever room's folder holds it. Empty when there is none.
std::string PathOf(const std::string& name) {
  // The slash makes the whole file name count, so "Window" doesn't find "BigWindow.xml".
  std::string found, ending = "/" + name + ".xml";
  for (const std::string& path : Resources::Under("layouts")) {
    if (!path.ends_with(ending)) continue;
    if (found.empty()) found = path;
    else Report("assets/" + path, "a second layout of this name, after assets/" + found);
  }
  return found;
}

/// Null when there is no such file.
const Sheet* Open(const std::string& name) {
  // Files stay here for the whole run, and builders keep plain pointers to them. A name without a
  // file is remembered as null, so it isn't searched for again.
  static std::map<std::string, std::unique_ptr<Sheet>> sheets;
  if (auto found = sheets.find(name); found != sheets.end()) return found->second.get();
  std::string path = PathOf(name);
  std::optional<std::string> text = Resources::Text(path);
  if (!text) return sheets[name].get();
  auto sheet = std::make_unique<Sheet>();
  sheet->file = "assets/" + path;
  sheet->text = std::move(*text);
  // A file with a syntax error is reported and then used as far as pugixml could read it.
  if (pugi::xml_parse_result read = sheet->document.load_string(sheet->text.c_str()); !read)
    Report(sheet->Place(read.offset), read.description());
  CompleteWindows(sheet->document);
  return sheets.emplace(name, std::move(sheet)).first->second.get();
}

/// The component at or above an object that has a method of this name to show.
std::pair<Ref<Component>, const Field*> FindHandler(const Object* from, const std::string& name) {
  // Goes outwards from the tapped object, so the nearest component that names the method answers,
  // and one further out is asked when nothing nearer does.
  for (; from; from = from->Parent())
    for (Ref<Component>& component : from->GetAll<Component>())
      if (const FieldList* fields = component->NamedFields())
        if (const Field* handler = fields->FindHandler(name)) return {component, handler};
  return {nullptr, nullptr};
}

/// What a layout says in `tap="OnTab 2"`. The method is looked for when the tap comes: rows of a list get their
/// component after they were built.
struct Tap {
  Ref<Object> from;
  std::string method, place;
  int number = 0;

  bool IsAnswered() const { return FindHandler(from.get(), method).second != nullptr; }
  void ReportMissing() const {
    Report(place, fmt::format("tap: no class here names a method {} in its FIELDS", method));
  }
  void operator()() const {
    auto [component, handler] = FindHandler(from.get(), method);
    if (handler) handler->call(*component, number);
    else ReportMissing();
  }
};

// Taps that no Fill has checked yet. AddTap puts a copy of each one here, and the outermost Fill
// around it reports those without a method and removes them.
std::vector<Tap> unchecked;

/// Taps on something that isn't a button.
struct TapArea : Component {
  Actions onTap;
  void OnTap() override { onTap.Run(); }
};

struct Setting {
  std::string name, value;
};

/// An element's attributes and those of its styles.
std::vector<Setting> SettingsOf(const Sheet& sheet, pugi::xml_node element) {
  std::vector<Setting> settings;
  auto add = [&](pugi::xml_node from) {
    for (pugi::xml_attribute attribute : from.attributes())
      if (std::ranges::find(settings, attribute.name(), &Setting::name) == settings.end())
        settings.push_back({attribute.name(), attribute.value()});
  };
  add(element);
  if (std::string style = element.attribute("style").value(); !style.empty()) {
    const Sheet* styles = Open(sheet.Top().attribute("styles").as_string("styles"));
    auto lookIn = [&](const Sheet* file) {
      return file ? file->Top().find_child_by_attribute("style", "name", style.c_str()) : pugi::xml_node();
    };
    pugi::xml_node found = lookIn(styles);
    if (!found) found = lookIn(Open("styles"));
    if (found) add(found);
    else
      Report(sheet.Place(element),
             fmt::format("style \"{}\": expected one of {}", style, styles ? styles->file : "a file that is there"));
  }
  std::ranges::sort(settings, {},
                    [](const Setting& setting) { return std::pair(LayoutWords::Turn(setting.name), setting.name); });
  return settings;
}

/// A class that wants to sit on an element's object.
struct Wish {
  std::function<void(Object&)> take;
  bool namesFields = false;
};

/// Turns the elements of a layout file into objects, and gives a component the ones that it asks for by name.
class Builder {
public:
  Builder(const Sheet& sheet, Component* owner, const FieldList* fields, Builder* outer = nullptr)
      : sheet(&sheet), owner(owner), fields(fields), outer(outer) {}

  /// What is inside an element, for the class that is just being put on the element's object.
  struct Inside {
    const Sheet* sheet;
    pugi::xml_node element;
    int depth;
    Builder* outer;
  };
  // Passes an element's content to the Fill that `take` may start, since a component's creation
  // has no parameter for it. Build sets it just before that call, and Fill empties it at once, so
  // that no Fill further in picks it up.
  static inline std::optional<Inside> inside;

  /// Makes an object what an element says, with everything inside it.
  void Build(Object& object, pugi::xml_node element, int depth, const Wish& wish = {}) {
    std::vector<Setting> settings = SettingsOf(*sheet, element);
    std::string kind = element.name();
    bool isPanel = kind == "panel" || kind == "scroll";
    if (isPanel) {
      AddPanel(object);
      // Depths inside a panel start again from zero. An own `depth` on a panel therefore sets the
      // panel's place among panels, while on any other element it is what the children inherit.
      depth = 0;
    }
    auto own = std::ranges::find(settings, "depth", &Setting::name);
    if (own != settings.end()) FieldList::ReadValue(own->value, isPanel ? object.Get<Panel>()->depth : depth);

    if (wish.namesFields) {
      inside = Inside{sheet, element, depth, this};
      wish.take(object);
    }
    // If a Fill took `inside`, it has made the children already, and making them here would double
    // them. If it is still there, no Fill ran, and the children are made here.
    if (!wish.namesFields || std::exchange(inside, std::nullopt)) AddChildren(object, element, depth);
    if (!LayoutWords::AddKind(object, kind)) Report(sheet->Place(element), fmt::format("<{}>: no such element", kind));
    if (wish.take) Take(wish, object, element);
    if (object.widget() && !isPanel) object.widget()->depth = depth;
    SetDefaults(object, settings);
    // What shows nothing only hands its depth down.
    if (!object.widget() && !isPanel && own != settings.end()) settings.erase(own);
    for (const Setting& setting : settings) Apply(object, element, setting);
  }

  void AddChildren(Object& parent, pugi::xml_node element, int depth) {
    for (pugi::xml_node child : element.children()) AddChild(parent, child, depth);
  }

  // Goes by the field's name and not the element's: "star3" that went to the list "star" counts as
  // "star".
  bool HasTaken(const std::string& field) const { return taken.contains(field); }

private:
  /// A panel lies on the one that it is in.
  static void AddPanel(Object& object) {
    Ref<Panel> below = object.Parent() ? Panel::Of(*object.Parent()) : nullptr;
    // A panel in one of depth 2 gets 3. A panel that the object already has keeps its depth.
    if (!object.Get<Panel>()) object.Add<Panel>().depth = below ? below->depth + 1 : 0;
  }

  void AddChild(Object& parent, pugi::xml_node element, int depth) {
    std::string kind = element.name(), name = element.attribute("name").value();
    // Templates are left for Make. Text between elements makes no object.
    if (element.type() != pugi::node_element || kind == "template") return;
    if (kind == "include") return Include(parent, element, depth);
    if (kind == "none") return void(taken.insert(name));
    Build(parent.AddChild(name.empty() ? kind : name), element, depth, WishFor(name, element));
  }

  /// The field of this name: of the class whose element this is in, else of one further out.
  Wish WishFor(const std::string& name, pugi::xml_node element) {
    // An outer builder answers with its own `owner` in the wish, so an element inside a nested
    // class can still fill a field of the screen around it.
    const Field* field = fields && !name.empty() ? fields->FindChild(name) : nullptr;
    if (!field) return outer ? outer->WishFor(name, element) : Wish();
    // The second one is reported but still taken, and so replaces the first in the field. Lists
    // take as many as come.
    if (!taken.insert(field->name).second && !field->isList)
      Report(sheet->Place(element), fmt::format("\"{}\": a second one of this name", name));
    return {[field, this](Object& object) { field->take(*owner, object); }, field->namesFields};
  }

  /// `<include layout="Window"/>`: what that file has below its first element.
  void Include(Object& parent, pugi::xml_node element, int depth) {
    std::string name = element.attribute("layout").value();
    const Sheet* included = Open(name);
    if (!included || included == sheet)
      return Report(sheet->Place(element), fmt::format("include: there is no other layout \"{}\"", name));
    // While the other file's elements are made, places in reports and the choice of styles must go
    // by that file. Owner and fields stay the same, so included elements fill the fields of the
    // class that includes them.
    const Sheet* present = std::exchange(sheet, included);
    AddChildren(parent, included->Top(), depth);
    sheet = present;
  }

  /// The class may want more than the element brings: a price in place of a label.
  void Take(const Wish& wish, Object& object, pugi::xml_node element) {
    // Remembered before the class comes, because afterwards the object may have two widgets. If
    // the newer one is of the element's kind, the plain one goes; if not, both stay and the layout
    // gets a report.
    Widget* plain = object.widget();
    if (!wish.namesFields) wish.take(object);
    std::vector<Ref<Widget>> widgets = object.GetAll<Widget>();
    if (widgets.size() < 2) return;
    if (LayoutWords::IsKind(*widgets.back(), element.name())) object.Remove(*plain);
    else
      Report(sheet->Place(element),
             fmt::format("<{}>: the class wants a {} here", element.name(), widgets.back()->ClassName()));
  }

  /// Without a size, a picture has its own and a text takes what it needs.
  static void SetDefaults(Object& object, std::vector<Setting>& settings) {
    auto has = [&](std::string_view name) {
      return std::ranges::find(settings, name, &Setting::name) != settings.end();
    };
    if (has("size")) return;
    if (Ref<Label> label = object.Get<Label>()) label->SetFit(Label::Fit::Free);
    else if (Ref<Sprite> sprite = object.Get<Sprite>(); sprite && has("art")) {
      // The art must be there before the sprite can take its size from it, so it is set ahead of
      // the other attributes.
      auto art = std::ranges::find(settings, "art", &Setting::name);
      sprite->SetArt(art->value);
      sprite->MakePixelPerfect();
    }
  }

  void Apply(Object& object, pugi::xml_node element, const Setting& setting) {
    const auto& [name, value] = setting;
    if (name == "name" || name == "style" || name == "styles") return;
    if (name == "tap") return AddTap(object, element, value);
    if (name == "add") return AddComponents(object, element, value);
    // All three setters answer alike: nothing when the value was set, "?" when they don't know the
    // name, and otherwise what they expected. A wrong value thus ends the search, and "?" passes
    // the name on to the next.
    std::string expected = LayoutWords::Set(object, name, value);
    if (expected == "?") expected = SetTweenAttribute(object, name, value);
    if (expected == "?") expected = SetValue(object, name, value);
    if (expected == "?")
      Report(sheet->Place(element), fmt::format("{}: <{}> has no such attribute", name, element.name()));
    else if (!expected.empty())
      Report(sheet->Place(element), fmt::format("{}=\"{}\": expected {}", name, value, expected));
  }

  /// A plain value that a component on the object shows.
  static std::string SetValue(Object& object, const std::string& name, const std::string& text) {
    // The first component that shows a value of this name gets it, even when the text turns out to
    // be of the wrong kind.
    for (Ref<Component>& component : object.GetAll<Component>())
      if (const FieldList* shown = component->NamedFields())
        if (const Field* value = shown->FindValue(name))
          return value->set(*component, text) ? "" : "another kind of value";
    return "?";
  }

  void AddTap(Object& object, pugi::xml_node element, const std::string& text) {
    // "OnTab 2" becomes the method "OnTab" and the number 2. Without a number, or with one that
    // can't be read, the tap stays with 0.
    std::size_t blank = text.find(' ');
    Tap tap{object, text.substr(0, blank), sheet->Place(element)};
    if (blank != std::string::npos && !FieldList::ReadValue(text.substr(blank + 1), tap.number))
      Report(tap.place, fmt::format("tap=\"{}\": expected a method, then a whole number or nothing", text));
    unchecked.push_back(tap);
    // A button, even one that the class brought along, runs the tap itself. Anything else needs a
    // collider and a TapArea; several taps share the same ones.
    if (Ref<Button> button = object.Get<Button>()) return button->onTap.Add(tap);
    object.GetOrAdd<Collider>();
    object.GetOrAdd<TapArea>().onTap.Add(tap);
  }

  void AddComponents(Object& object, pugi::xml_node element, const std::string& names) {
    for (std::size_t begin = 0; begin < names.size();) {
      // Without another blank the name goes to the end of the text, and `begin` then lands past
      // it, which ends the loop.
      std::size_t end = std::min(names.find(' ', begin), names.size());
      std::string name = names.substr(begin, end - begin);
      if (auto found = All().components.find(name); found != All().components.end()) found->second(object);
      else Report(sheet->Place(element), fmt::format("add: no component \"{}\" is known to layouts", name));
      begin = end + 1;
    }
  }

  const Sheet* sheet;
  Component* owner;
  const FieldList* fields;
  // The builder of the element that this content stands in, null at the outermost level. It must
  // live until this one is done.
  Builder* outer;
  std::set<std::string> taken;
};

/// The nearest object of this name below another one.
Ref<Object> FindNearest(Object& top, const std::string& name) {
  // Goes level by level, so a child is found before a grandchild of the same name. The top object
  // itself doesn't count.
  std::deque<Object*> waiting{&top};
  for (; !waiting.empty(); waiting.pop_front())
    for (const auto& child : waiting.front()->RawChildren()) {
      if (child->name == name) return child.get();
      waiting.push_back(child.get());
    }
  return nullptr;
}

/// Takes what is there already: rows from a template, objects made by code.
bool TakePresent(Component& component, const Field& field) {
  bool found = false;
  if (Ref<Object> object = FindNearest(component.object(), field.name)) {
    field.take(component, *object);
    found = true;
  }
  if (!field.isList) return found;
  // Numbers may start at 0 or 1, so a missing 0 is passed over, but the first gap after it ends
  // the list: 1, 2 and 4 give two objects.
  for (int i = 0;; ++i) {
    Ref<Object> object = FindNearest(component.object(), field.name + std::to_string(i));
    if (object) field.take(component, *object), found = true;
    else if (i > 0) return found;
  }
}

/// Something to see and to tap until somebody draws the screen, behind all that has its place.
void AddPlain(Component& component, const Field& field, bool isDrawn) {
  // Two columns of 15 rows, from y = 490 down to -490; index 3 lands at (160, 420). After 30 the
  // places repeat.
  int index = static_cast<int>(All().unplaced.size()) % 30;
  Object& object = component.object().AddChild(field.name);
  object.position = {index % 2 ? 160.f : -160.f, 490.f - 70.f * static_cast<float>(index / 2)};
  field.take(component, object);
  Widget* widget = object.widget();
  if (!widget) return;
  widget->depth = -100;
  // A class with fields of its own keeps the size that it has.
  if (field.namesFields) return;
  widget->SetSize(280, 60);
  if (isDrawn) return;
  if (Ref<Button> button = object.Get<Button>()) {
    button->SetArt("frames/button-grey");
    button->SetText(field.name);
  } else if (object.Get<Toggle>() || object.Get<TextInput>() || object.Get<ProgressBar>()) {
    object.Get<Sprite>()->SetArt("frames/well");
  }
}

}  // namespace

void Layout::Fill(Component& component, const FieldList& fields) {
  // Taken out before anything is built, because the elements of this layout may start a Fill of
  // their own.
  auto inside = std::exchange(Builder::inside, std::nullopt);
  const Sheet* sheet = nullptr;
  for (const FieldList* list = &fields; list && !sheet; list = list->base) sheet = Open(list->owner);

  std::vector<Builder> builders;
  builders.reserve(2);
  static std::vector<Ref<Object>> filling;
  // `filling` has the objects whose own layouts are being built right now. This must be asked
  // before the component's own object joins them, or it would find itself.
  const bool isPartOfAnother = std::ranges::any_of(filling, [&](const Ref<Object>& outer) {
    return outer && (outer.get() == &component.object() || component.object().IsBelow(*outer));
  });
  filling.emplace_back(component.object());
  // The class's own file comes first, and this builder has no outer one, so its names stay with
  // this component. The content from the surrounding layout follows and may also serve classes
  // further out.
  if (sheet) builders.emplace_back(*sheet, &component, &fields).Build(component.object(), sheet->Top(), 0);
  if (inside)
    builders.emplace_back(*inside->sheet, &component, &fields, inside->outer)
        .AddChildren(component.object(), inside->element, inside->depth);
  filling.pop_back();

  std::set<std::string> done;
  for (const FieldList* list = &fields; list; list = list->base)
    for (const Field& field : list->fields) {
      auto hasTaken = [&](const Builder& builder) { return builder.HasTaken(field.name); };
      // The nearest class comes first, so `done` lets its field hide one of the same name above. A
      // field that either builder has taken needs nothing more.
      if (!field.take || !done.insert(field.name).second || std::ranges::any_of(builders, hasTaken)) continue;
      if (TakePresent(component, field)) continue;
      All().unplaced.push_back(fmt::format("{}/{}", fields.owner, field.name));
      // A component for which nothing was built gets no report here, just its entry among the
      // unplaced.
      if (!builders.empty())
        Report(sheet ? sheet->file : inside->sheet->file,
               fmt::format("nothing is named \"{}\", a field of {}", field.name, fields.owner));
      if (!field.isList) AddPlain(component, field, sheet != nullptr);
    }

  if (isPartOfAnother) return;  // which may still get the class that answers a tap
  // Taps elsewhere wait for their own Fill. Those below this object are checked once and dropped,
  // as are those whose object is gone.
  std::erase_if(unchecked, [&](const Tap& tap) {
    if (tap.from && !tap.from->IsBelow(component.object())) return false;
    if (tap.from && !tap.IsAnswered()) tap.ReportMissing();
    return true;
  });
}

Object& Layout::Make(Object& parent, std::string_view layout, std::string_view templateName,
                     const std::function<void(Object&)>& add, bool namesFields) {
  // The object stays inactive until it is complete, and `active="false"` leaves it so. When
  // `namesFields` is set, `add` must not be empty, as Build calls it unasked.
  std::string name(templateName);
  Object& made = parent.AddInactiveChild(name);
  const Sheet* sheet = Open(std::string(layout));
  pugi::xml_node found;
  if (sheet)
    found = sheet->document.find_node([&](pugi::xml_node node) {
      return std::string_view(node.name()) == "template" && name == node.attribute("name").value();
    });
  pugi::xml_node element = found.first_child();
  if (element) {
    // Without an owner no names are taken here. The component that `add` brings finds its fields
    // among the finished objects, or builds the content itself when it names fields.
    Builder(*sheet, nullptr, nullptr).Build(made, element, 0, {add, namesFields});
  } else {
    Report(sheet ? sheet->file : fmt::format("{}.xml", layout),
           fmt::format("no template \"{}\" with an element in it", name));
    // Even without a template the caller gets an object with its class on it.
    if (add) add(made);
  }
  if (element.attribute("active").as_bool(true)) made.SetActive(true);
  return made;
}

const std::vector<std::string>& Layout::Templates(std::string_view layout) {
  static std::map<std::string, std::vector<std::string>> known;
  // A layout is read once, and one without a file keeps an empty list. The reference that is
  // returned stays valid, since entries are never removed.
  auto [names, isNew] = known.try_emplace(std::string(layout));
  if (const Sheet* sheet = isNew ? Open(names->first) : nullptr)
    for (pugi::xml_node one : sheet->Top().children("template")) names->second.push_back(one.attribute("name").value());
  return names->second;
}

const std::vector<std::string>& Layout::Unplaced() { return All().unplaced; }
const std::vector<std::string>& Layout::Mistakes() { return All().mistakes; }

void Layout::Register(std::string name, std::function<Component&(Object&)> add) {
  // A second registration under the same name replaces the first.
  All().components[std::move(name)] = std::move(add);
}
