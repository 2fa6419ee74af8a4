/*
 * Turns the game at one moment into a flat map from names to texts, so that two pieces of play can
 * be compared entry by entry. LookAround gathers the state, then walks the visible objects, the
 * server's tables and the places where game and server disagree; Difference then names what two
 * such maps don't share. Much of the work is leaving out what would differ by chance, such as
 * clocks, faded objects and rows beyond a list's edge.
 */
#include "gallery/program/Outcome.h"

#include <algorithm>
#include <regex>

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "data/DataPool.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "practice/Game.h"
#include "shell/StateMachine.h"
#include "ui/text/VUILabel.h"

namespace gallery {
namespace {

/// Clocks and moments say nothing: they depend on when one looks.
std::string WithoutTimes(std::string text) {
  constexpr std::string_view kDigit = "0123456789";
  // A short plain number is a count and stays, so that a changed amount shows up. Nine digits or
  // more may be a moment and become "#".
  if (text.size() < 9 && text.find_first_not_of(kDigit) == text.npos) return text;
  if (text.find_first_of(kDigit) == text.npos) return text;
  static const std::regex kClock(R"([0-9] ?(:|с|м|ч|д|s|m|h|d))"), kDigits("[0-9]+"), kMoment("[0-9]{9,}");
  // In a short text with a clock, all numbers go: "12:30" becomes "#:#". In other texts only runs
  // of nine digits or more do, so "Level 12" stays as it is.
  bool isClock = text.size() < 200 && std::regex_search(text, kClock);
  return std::regex_replace(text, isClock ? kDigits : kMoment, "#");
}

void Add(Outcome& outcome, const std::string& key, const std::string& value) {
  std::string name = key;
  // Siblings may have the same name. The second becomes "NAME (2)", the third "NAME (3)", in the
  // order of the walk, so none overwrites another.
  for (int number = 2; outcome.contains(name); ++number) name = fmt::format("{} ({})", key, number);
  outcome[name] = WithoutTimes(value);
}

/// `list`: the nearest panel above that cuts off what lies beyond its edges.
void AddScreen(const Object& object, const std::string& path, float alpha, const Panel* list, Outcome& outcome) {
  // The nearest clipping panel replaces the one further up. It applies to what lies below this
  // object; the object's own widget was already held against the panel above.
  if (const Panel* panel = object.panel(); panel && panel->clips) list = panel;
  for (const auto& child : object.RawChildren()) {
    const Widget* widget = child->widget();
    float shown = alpha * (child->panel() ? child->panel()->alpha : 1);
    if (widget) shown *= widget->alpha * static_cast<float>(widget->color.a) / 255;
    bool isFlat = child->scale.x == 0 || child->scale.y == 0;
    // Leaving here skips the whole branch below the child too.
    if (!child->IsActive() || isFlat || shown < 0.1f || child->name == "idle")
      continue;  // it twinkles for its own sake
    std::string name = path + (path.empty() ? "" : "/") + child->name;
    if (widget && list && widget->AreaIn(list->object()).Cut(list->ClipArea()).IsEmpty()) {
      // Beyond the edge: how many rows a list has built there says nothing.
    } else if (Ref<VUILabel> rich = child->Get<VUILabel>()) Add(outcome, "screen " + name, rich->PlainText());
    else if (auto* label = dynamic_cast<const Label*>(widget)) Add(outcome, "screen " + name, label->PlainText());
    else if (auto* sprite = dynamic_cast<const Sprite*>(widget)) Add(outcome, "screen " + name, sprite->Art());
    // Also done for a child beyond the edge, since its own children may reach into view. The
    // opacity is handed down and multiplied: 0.5 here and 0.1 below make 0.05, which counts as
    // unseen.
    AddScreen(*child, name, shown, list, outcome);
  }
}

/// Each value for itself, for two taps may change two values of one object. An empty one is as good as none: the server
/// makes a row of them when it first looks for it.
void AddValues(const JSONObject& object, const std::string& name, Outcome& outcome) {
  constexpr std::string_view kEmpty[] = {R"({"":0})", R"({"":false})", R"({"":""})", R"({"":[]})"};
  for (const JSONMember& field : object) {
    std::string path = fmt::format("{}.{}", name, field.key);
    // Wrapped in an object, the value gets the same written form as the entries of `kEmpty`. A
    // count that falls to 0 therefore shows up as a name that is gone, not as a changed value.
    std::string value = JSONObject().Add("", field.value).ToString();
    if (field.value.IsObject()) AddValues(JSONObject(field.value), path, outcome);
    else if (!std::ranges::count(kEmpty, value)) outcome[path] = WithoutTimes(value);
  }
}

/// Tables with what belongs to others; the rest of the world goes on by itself.
constexpr std::string_view kOthers[] = {"Clan", "Player", "StaffAction"};

void AddServer(HeadlessGame& game, Outcome& outcome) {
  std::string me = std::to_string(game.Me().id);
  JSONObject all = game.Practice().Dump();
  for (const JSONMember& table : all) {
    if (table.key.find("AnsweredRequests") != std::string::npos) continue;
    bool hasOthers = std::ranges::count(kOthers, table.key) > 0;
    // The player's own rows are split into single fields, whichever table they are in. A row of
    // somebody else is kept whole as one text, and its times are not blanked out.
    for (const JSONMember& row : JSONObject(table.value))
      if (row.key == me) AddValues(JSONObject(row.value), "server " + table.key, outcome);
      else if (hasOthers) outcome[fmt::format("others {}.{}", table.key, row.key)] = JSONObject(row.value).ToString();
  }
}

// Adds an entry only where the two sides disagree, so an outcome without "apart" names means that
// nothing compared here differed.
void AddApart(HeadlessGame& game, Outcome& outcome) {
  const practice::Player& me = game.Me();
  auto compare = [&](const std::string& what, const std::string& here, const std::string& there) {
    if (here != there) outcome["apart " + what] = fmt::format("{}, but the server has {}", here, there);
  };
  const PanelData& panel = PanelData::current;
  compare("money", fmt::format("{} {} {}", panel.gold, panel.silver, panel.keys),
          fmt::format("{} {} {}", me.gold, me.silver, me.keys));
  // What is being shown counts up later.
  bool isAtRest = StateMachine::State() != GameState::RewardTemp;
  if (std::string header = game.HeaderDifference(); isAtRest && !header.empty()) outcome["apart header"] = header;
  if (me.saved) compare("name", Player::name_static, me.name);
  // Without squads in the game there is nothing to hold against the server's, so the comparisons
  // below are left out.
  if (DataPool::MyDeck.decks.empty()) return;
  compare("squad in use", std::to_string(DataPool::MyDeck.deck_current), std::to_string(me.squad));
  for (const practice::Squad& squad : me.squads) {
    std::vector<int> held(4);
    DataPool::Squad own = DataPool::MyDeck.GetDeck(squad.id);
    // Positions count from 1, the slots from 0: a card 57 at position 2 gives [0, 57, 0, 0]. Cards
    // at other positions are not part of the four.
    for (const DataPool::Card& card : own->cards)
      if (card->position >= 1 && card->position <= 4) held[card->position - 1] = card->id;
    std::vector<int> stored = squad.cards;
    // Filled up with zeros to the same length, so that a shorter list on the server equals empty
    // slots here.
    stored.resize(4);
    compare(fmt::format("squad {}", squad.id), fmt::format("{}", held), fmt::format("{}", stored));
  }
}

}  // namespace

Outcome LookAround(HeadlessGame& game) {
  // This entry is there in each outcome, and others rely on it: Impatience reads it with at(),
  // which throws when the name is missing.
  Outcome outcome{{"state", std::string(NameOf(StateMachine::State()))}};
  AddScreen(game.Root(), "", 1, nullptr, outcome);
  AddServer(game, outcome);
  AddApart(game, outcome);
  return outcome;
}

// Each name comes once: first those that `other` lacks or has with another value, then those that
// only `other` has. {a: 1, b: 2} against {b: 3, c: 4} gives a, b, c.
std::vector<std::string> Difference(const Outcome& one, const Outcome& other) {
  std::vector<std::string> names;
  for (const auto& [name, value] : one)
    if (auto same = other.find(name); same == other.end() || same->second != value) names.push_back(name);
  for (const auto& [name, value] : other)
    if (!one.contains(name)) names.push_back(name);
  return names;
}

}  // namespace gallery
