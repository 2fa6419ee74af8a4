/*
 * Holds the announced panels in one sorted list, builds each on first request and switches which
 * of them show. Activate takes the wanted set, walks the list, switches plain panels at once and
 * collects the pop-ups into one that leaves and one that comes. DoNotDeactivate and DoNotAnimate
 * have to be called before the Activate they are meant for, because it clears both lists when it
 * finishes.
 */
#include "shell/PanelPool.h"

#include <algorithm>
#include <tuple>

PanelPool::Hooks PanelPool::hooks;
const std::vector<std::string> PanelPool::not_deactivate{"UITutorial", "CommonGameNotification"};

namespace {

bool Holds(const std::vector<std::string>& names, std::string_view name) {
  return std::ranges::find(names, name) != names.end();
}

}  // namespace

std::vector<PanelPool::Entry>& PanelPool::Entries() {
  static std::vector<Entry> entries;
  return entries;
}

PanelPool::Entry* PanelPool::Find(std::string_view name) {
  auto found = std::ranges::find(Entries(), name, &Entry::name);
  return found == Entries().end() ? nullptr : &*found;
}

void PanelPool::AnnounceByName(std::string name, bool isPopUp, std::function<Component&(Object&)> build) {
  std::erase_if(Entries(), [&](const Entry& entry) { return entry.name == name; });
  // Plain panels come before pop-ups, and names are in order within each group: a plain "Shop"
  // goes before a pop-up "Chat", since false sorts before true.
  auto later = std::ranges::find_if(
      Entries(), [&](const Entry& entry) { return std::tie(isPopUp, name) < std::tie(entry.isPopUp, entry.name); });
  Entries().insert(later, {std::move(name), isPopUp, std::move(build), nullptr, false});
}

bool PanelPool::IsAnnounced(std::string_view name) { return Find(name) != nullptr; }

std::vector<std::string> PanelPool::AnnouncedNames() {
  std::vector<std::string> names;
  for (const Entry& entry : Entries()) names.push_back(entry.name);
  return names;
}

Ref<Component> PanelPool::GetByName(std::string_view name) {
  Entry* entry = Find(name);
  if (!entry || !root) return nullptr;
  if (entry->wasBuilt) return entry->panel;
  // Set before building, so that a request for the same panel from inside its builder gets an
  // empty reference rather than a second build.
  entry->wasBuilt = true;
  // Counts the existing panels that stand earlier in the list, so the order under the root does
  // not depend on which was built first. With A and C built, B goes in at place 1, between them.
  int place = static_cast<int>(std::count_if(Entries().data(), entry, [](const Entry& e) { return bool(e.panel); }));
  Object& object = root->AddInactiveChild(entry->name);
  object.SetChildIndex(place);
  Component& panel = entry->build(object);
  entry = Find(name);  // building one may announce others
  entry->panel = panel;
  return entry->panel;
}

bool PanelPool::IsBuilt(std::string_view name) const {
  Entry* entry = Find(name);
  return entry && entry->panel;
}

bool PanelPool::IsShown(std::string_view name) const {
  Entry* entry = Find(name);
  return entry && entry->panel && entry->panel->object().IsActive();
}

std::vector<std::string> PanelPool::Shown() const {
  std::vector<std::string> names;
  for (const Entry& entry : Entries())
    if (IsShown(entry.name)) names.push_back(entry.name);
  return names;
}

void PanelPool::DoNotDeactivate(const std::vector<std::string>& panels) {
  donotdeactivate.insert(donotdeactivate.end(), panels.begin(), panels.end());
}

void PanelPool::DoNotAnimate(const std::vector<std::string>& panels) {
  donotanimatewindow.insert(donotanimatewindow.end(), panels.begin(), panels.end());
}

void PanelPool::Activate(const std::vector<std::string>& panels) {
  // Leaving here changes no panel and keeps both exception lists for the next call.
  if (hooks.isLoaded && !hooks.isLoaded(panels)) return hooks.load(panels);
  Ref<Object> last, next;
  bool isCalledOff = false;
  // Panels that open may announce or build others, so the walk is over the names of this moment.
  for (const std::string& name : AnnouncedNames()) {
    bool isWanted = Holds(panels, name);
    // An unwanted panel that was never built is skipped, so that hiding it does not build it
    // first.
    if (!isWanted && (Holds(donotdeactivate, name) || !IsBuilt(name))) continue;
    Ref<Component> panel = GetByName(name);
    if (!panel) continue;
    Object& object = panel->object();
    if (!Find(name)->isPopUp || Holds(donotanimatewindow, name)) {
      object.SetActive(isWanted);
      continue;
    }
    // Of several pop-ups the last in list order counts. One that is active and still wanted
    // becomes both last and next, and without the fade hook it is then left as it is.
    if (object.IsActive()) last = object;
    if (isWanted) next = object;
    else isCalledOff |= hooks.isOpening(object);
  }
  if (hooks.fadeInOut) {
    // The hook is also called with two empty references when an unwanted pop-up was still opening.
    if (last || next || isCalledOff) hooks.fadeInOut(last, next);
  } else if (last != next) {
    if (last) last->SetActive(false);
    if (next) next->SetActive(true);
  }
  donotdeactivate.clear();
  donotanimatewindow.clear();
}

void PanelPool::ActivateOnTop(const std::string& panel) {
  if (hooks.isLoaded && !hooks.isLoaded({panel})) return hooks.loadSingle(panel);
  ActivateSingle(panel);
}

void PanelPool::ActivateSingle(std::string_view name) {
  if (Ref<Component> panel = GetByName(name)) panel->SetActive(true);
}

void PanelPool::DeactivateAll() {
  // Shown returns its own list of names and each panel is looked up afresh, so the loop holds no
  // pointer into the entries while panels are being hidden.
  for (const std::string& name : Shown())
    if (!IsNotDeactivated(name)) Find(name)->panel->SetActive(false);
}

bool PanelPool::IsNotDeactivated(std::string_view panel) { return Holds(not_deactivate, panel); }
