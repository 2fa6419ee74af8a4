/*
 * Tries out taps on a running game and compares how they end. FindMoves gathers what can be tapped
 * or dragged, Play runs moves at given moments in a process of its own, with a Line deciding how
 * late the server answers, and Alone remembers the plays of single moves. During a play RunTo
 * passes the frames and LookUnderTheFinger follows what lies at the tapped spot, from which
 * HasteOfNextTap judges a tap. Differences, Essence and Told compare the outcomes, leaving out
 * what chance decides.
 */
#include "gallery/program/Branches.h"

#include <algorithm>

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "engine/scene/Clock.h"
#include "engine/system/Window.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Touch.h"
#include "gallery/program/Meant.h"
#include "gallery/program/Processes.h"
#include "harness/Problems.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "ui/text/VUILabel.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

namespace gallery {
namespace {

// Who goes on tapping without a pause needs longer to notice another button under the finger than another price on it.
constexpr double kPause = 0.6, kNotice = 0.9, kReadAgain = 0.5;
constexpr std::size_t kDrags = 3, kTold = 6;

std::string NameOfControl(const Object& object) {
  // The name is what follows "Panels/", which is 7 characters long; a path without it stays whole.
  std::string name = object.Path();
  auto panels = name.find("Panels/");
  return panels == name.npos ? name : name.substr(panels + 7);
}

std::string WordsOn(const Object& control) {
  Lines words;
  for (const Ref<Label>& label : control.GetAllBelow<Label>(false)) words.push_back(label->PlainText());
  for (const Ref<VUILabel>& label : control.GetAllBelow<VUILabel>(false)) words.push_back(label->PlainText());
  return fmt::format("{}", fmt::join(words, " "));
}

}  // namespace

bool Branches::FindPlace(const Ref<Object>& object, Vec2& place) {
  Ref<Collider> collider = object && object->IsActiveInScene() ? object->Get<Collider>() : nullptr;
  if (!collider || !collider->IsEnabled()) return false;
  // place is written before the last checks, so it counts only when the result is true. Touch::Hit
  // must return the object itself, as one covered by another cannot be tapped.
  place = Window::SceneToPixel(object->ToWorld(collider->LocalArea().Middle()));
  Vec2 screen = Window::PixelSize();
  bool isOnScreen = place.x >= 1 && place.y >= 1 && place.x <= screen.x - 1 && place.y <= screen.y - 1;
  return isOnScreen && Touch::Hit(place) == object;
}

Line Slow(double seconds, const std::string& only) {
  auto befall = [=](double since, const std::string& path) {
    // Without only, whatever is asked less than kApart after the play began is late; with it, just
    // that path is, at any time. Slow(2, "/api/moder/ban") delays the ban by 2 s and leaves the
    // rest at kQuick.
    bool isLate = only.empty() ? since < kApart : path == only;
    return TestServer::Trouble{.delay = isLate ? seconds : kQuick};
  };
  return {fmt::format("answers {} s late", seconds), befall};
}

void Branches::FillInputs() {
  Vec2 place;
  for (const Ref<TextInput>& input : Scene::Root().GetAllBelow<TextInput>(false)) {
    if (!FindPlace(Ref<Object>(&input->object()), place)) continue;
    game.PressAt(place).Release();
    if (Touch::WantsKeyboard()) Touch::ReportText("017");  // a name and a number alike
  }
  game.Settle();
}

void Branches::FindMoves(std::size_t controls) {
  std::map<std::string, int> ofAKind;  // of a list's equal entries two are enough
  // Grouped by the grandparent, so that controls which sit in separate entries of one list come
  // together.
  std::map<const Object*, std::vector<Ref<Object>>> neighbours;
  Vec2 place;
  for (const Ref<Collider>& collider : Scene::Root().GetAllBelow<Collider>(false)) {
    Ref<Object> control = &collider->object();
    std::string name = NameOfControl(*control);
    bool isTesters =
        name.ends_with("failAllRequests") || name.ends_with("logout") || name.find("testPanel") != name.npos;
    if (isTesters || !FindPlace(control, place)) continue;
    const Object* parent = control->Parent();
    neighbours[parent ? parent->Parent() : nullptr].push_back(control);
    // Without digits cards2/choose and cards11/choose are one kind, and a third of it is dropped
    // from the moves. The groups for drags were filled above and still hold it.
    std::string kind = name;
    std::erase_if(kind, [](char c) { return c >= '0' && c <= '9'; });
    if (++ofAKind[kind] <= 2) moves.push_back({name, control, {}});
  }
  // Shuffled before the cut, so the limit leaves a random choice. Drags and the back key come on
  // top: with controls 10 and no moves before, there can be 14.
  std::ranges::shuffle(moves, chance);
  if (moves.size() > controls) moves.resize(controls);
  std::size_t drags = 0;
  for (auto& [above, some] : neighbours) {
    // Groups of fewer than four are passed over before drags is raised, so they use up none of the
    // kDrags.
    if (some.size() < 4 || ++drags > kDrags) continue;
    std::ranges::shuffle(some, chance);
    moves.push_back(
        {fmt::format("{} dragged to {}", NameOfControl(*some[0]), NameOfControl(*some[1])), some[0], some[1]});
  }
  moves.push_back({"the back key", {}, {}});
}

bool Branches::Do(const Move& move) {
  if (move.place) return game.PressAt(*move.place).Release(), true;
  // The back key has no control and is known by its name, which FindMoves puts last. Another move
  // without a control goes on to FindPlace, which refuses it.
  if (!move.control && move.name == moves.back().name) return game.Back(), true;
  Vec2 place;
  if (!FindPlace(move.control, place)) return false;
  game.PressAt(place);
  if (move.goal) game.MoveTo(Window::SceneToPixel(move.goal->WorldPosition()), 0.15);
  game.Release();
  return true;
}

void Branches::RunTo(double moment) {
  while (Clock::Real() < moment - 0.001) {
    // The last frame is shortened to end at the moment itself. Messages are looked for after each
    // frame, so one that closes again before the end is still told.
    game.Frames(1, std::min(kFrame, moment - Clock::Real()));
    Ref<UICommonDialog> message = UICommonDialog::instance();
    if (message && message->IsShown() && !message->Request().isWaiting) told.insert(message->Request().text);
    LookUnderTheFinger();
  }
}

void Branches::LookUnderTheFinger() {
  if (!finger.place) return;
  Ref<Object> control = Touch::Hit(*finger.place);
  std::string name = control ? NameOfControl(*control) : "", words = control ? WordsOn(*control) : "";
  // exchange stores the new value and returns the old one. Another control resets both times, new
  // words on the same control just changedAt.
  if (name != std::exchange(finger.control, name)) finger.cameAt = finger.changedAt = Clock::Real();
  if (words != std::exchange(finger.words, words)) finger.changedAt = Clock::Real();
}

// Empty means that the tap is not hasty. A button that still waits for the answer to a write is
// reported however long the pause; otherwise a pause of kPause is enough. Tapped at 10.0, with new
// words at 10.3 and tapped again at 10.5, a button has shown them for 0.2 s, less than kReadAgain.
std::string Branches::HasteOfNextTap() const {
  const double now = Clock::Real();
  if (finger.tappedAt == 0 || finger.control.empty()) return "";
  bool isSame = finger.control == finger.tapped;
  if (isSame && finger.answeredAt > now) return finger.control + " still waits for its answer";
  if (now - finger.tappedAt >= kPause) return "";
  if (now - finger.cameAt < kNotice)
    return fmt::format("{} has been there for only {:.2f} s", finger.control, now - finger.cameAt);
  double saidFor = now - std::max(finger.changedAt, isSame ? finger.answeredAt : 0);
  return saidFor < kReadAgain
             ? fmt::format("{} has said \"{}\" for only {:.2f} s", finger.control, finger.words, saidFor)
             : "";
}

Branch Branches::Play(const std::vector<Moment>& taps, const Line& line, double end) {
  auto play = [&](int) {
    // Clears earlier problems, so that the outcome holds those of this play alone.
    Problems::Take();
    Problems::Forget();
    const double begin = Clock::Real(), last = taps.empty() ? 0 : taps.back().when;
    const std::size_t known = game.server.asked.size();
    told.clear();
    finger = {};
    if (!taps.empty()) finger.place = taps.front().move->place;
    LookUnderTheFinger();
    // Otherwise a quick second tap would be called hasty over a button that was there before the
    // play began.
    finger.cameAt = finger.changedAt = 0;  // long ago
    Branch branch;
    const GameState before = StateMachine::State();
    Subscription states = EventList::ChangeState.Subscribe([&](GameState state) {
      double since = Clock::Real() - begin - last;
      branch.hasLedOn |= since >= 0 && since < 0.2;
      branch.wayOfScreens += fmt::format("{} ", NameOf(state));
    });
    game.server.trouble = [&](const practice::Question& question) {
      TestServer::Trouble trouble = line.befall(Clock::Real() - begin, question.path);
      // Questions with reqId count as writes. The latest time at which one of them is answered is
      // kept for HasteOfNextTap.
      if (!question.Has("reqId")) return trouble;
      ++branch.writes;
      finger.answeredAt = std::max(finger.answeredAt, Clock::Real() + trouble.delay);
      return trouble;
    };
    for (const Moment& tap : taps) {
      RunTo(begin + tap.when);
      // Overwritten at each tap, so in the end haste and wasGoing speak of the last one. Both are
      // taken before Do changes the screen.
      branch.haste = HasteOfNextTap();
      branch.wasGoing = StateMachine::State() != before;
      finger.tapped = finger.control, finger.tappedAt = Clock::Real();
      if (!Do(*tap.move)) return Lines{"nothing to tap: " + tap.move->name};
      // Runs on to two frames before kBetween, to learn what the first tap asked before another
      // tap can ask something.
      if (&tap == &taps.front()) RunTo(begin + tap.when + kBetween - 2 * kFrame);
      if (&tap != &taps.front() || game.server.asked.size() == known) continue;
      const practice::Question& question = game.server.questions[known];
      branch.asked = question.path;
      branch.hasWritten = question.Has("reqId");
    }
    RunTo(begin + end);
    branch.outcome = LookAround(game);
    for (const std::string& problem : Problems::Take()) branch.outcome["problems"] += problem + "; ";
    branch.outcome.insert({{"asked", branch.asked},
                           {"way", branch.wayOfScreens},
                           {"told", fmt::format("{}", fmt::join(told, "; "))},
                           {"haste", branch.haste},
                           {"led on", branch.hasLedOn ? "yes" : ""},
                           {"going", branch.wasGoing ? "yes" : ""},
                           {"written", branch.hasWritten ? "yes" : ""},
                           {"writes", std::to_string(branch.writes)}});
    Lines lines;
    for (const auto& [name, value] : branch.outcome) lines.push_back(name + "\t" + value);
    return lines;
  };
  // Only lines of text come back from the process, so the fields of the branch travel inside the
  // outcome, and changes to finger and told stay behind. A last line without a tab is a failure.
  Lines said = InProcesses(1, 1, play, Ending::Abrupt).front();
  if (said.back().find('\t') == std::string::npos) return {.failure = said.back()};
  Outcome outcome;
  for (const std::string& line : said) {
    std::size_t tab = line.find('\t');
    outcome[line.substr(0, tab)] = line.substr(tab + 1);
  }
  // extract removes the entry, so that what is left is the outcome to compare. The names have to
  // match those inserted in play.
  auto take = [&](const char* name) { return outcome.extract(name).mapped(); };
  Branch branch{.asked = take("asked"),
                .wayOfScreens = take("way"),
                .told = take("told"),
                .haste = take("haste"),
                .hasLedOn = !take("led on").empty(),
                .wasGoing = !take("going").empty(),
                .hasWritten = !take("written").empty(),
                .writes = std::stoi(take("writes"))};
  branch.outcome = std::move(outcome);
  return branch;
}

const Branch& Branches::Alone(const Move& move, double end) {
  // The key holds the move's address, so a move has to stay where it is while its play is
  // remembered.
  auto [known, isNew] = alone.try_emplace({&move, end});
  if (isNew) known->second = Play({{0, &move}}, kGood, end);
  return known->second;
}

std::vector<std::string> Branches::Differences(const Branch& one, const Branch& other) const {
  std::vector<std::string> names = Difference(one.outcome, other.outcome);
  // A fight goes on by itself, and nowhere do two begin at the same moment.
  bool isFight = IsInFight(one) && IsInFight(other);
  // What a chest holds is drawn by lot.
  bool isReward = one.outcome.at("state") == "RewardTemp" && other.outcome.at("state") == "RewardTemp";
  auto isDrawn = [](const std::string& name) {
    return name.starts_with("screen Panels/UIReward_v03/") || name.starts_with("server Player");
  };
  std::erase_if(names, [&](const std::string& name) {
    // An apart entry that the first branch lacks is not held against it, so the order of the
    // arguments matters.
    bool isSound = name.starts_with("apart") && !one.outcome.contains(name);
    return isSound || chances.contains(name) || name.starts_with("others") ||
           MayDiffer(name, one.outcome.at("state")) || (isFight && name != "problems") || (isReward && isDrawn(name));
  });
  return names;
}

bool Branches::IsInFight(const Branch& branch) {
  constexpr std::string_view kStates[] = {"FightPvP", "CardSelectionInFight", "SpellSelectionInFight"};
  return std::ranges::count(kStates, branch.outcome.at("state")) > 0;
}

std::string Branches::WindowOf(const std::string& name) {
  // "screen Panels/" is 14 long, so the search starts behind it: "screen Panels/UIRating/place5"
  // gives "screen Panels/UIRating/". With no slash left, npos + 1 wraps to 0 and the result is
  // empty.
  return name.substr(0, name.find('/', name.starts_with("screen Panels/") ? 14 : 0) + 1);
}

std::set<std::string> Branches::Essence(const Branch& branch) const {
  std::set<std::string> essence;
  // Of the screens just the windows are kept, so other contents in the same windows make no
  // difference; apart, problems and state count with their values.
  for (const auto& [name, value] : branch.outcome)
    if (name.starts_with("screen") && !chances.contains(name)) essence.insert(WindowOf(name));
    else if (name.starts_with("apart") || name == "problems" || name == "state") essence.insert(name + value);
  return essence;
}

std::string Branches::Told(const std::string& what, const Branch& ended,
                           const std::vector<std::pair<std::string, Branch>>& good) const {
  auto distance = [&](const auto& other) {
    // The thousand makes a branch that ended in the same state the nearest, unless it differs in a
    // thousand entries more. good must not be empty, as its smallest element is dereferenced.
    bool isElsewhere = ended.outcome.at("state") != other.second.outcome.at("state");
    return Differences(ended, other.second).size() + (isElsewhere ? 1000 : 0);
  };
  const auto& [name, nearest] = *std::ranges::min_element(good, {}, distance);
  std::vector<std::string> differing = Differences(ended, nearest);
  // false sorts before true, so entries that are not screens come first and are the likeliest to
  // be among the kTold written out.
  std::ranges::sort(differing, {}, [](const std::string& key) { return std::pair(key.starts_with("screen"), key); });
  std::string text = fmt::format("{}\n    ends in {}; nearest is \"{}\" with {} differences; screens: {}", what,
                                 ended.outcome.at("state"), name, differing.size(), ended.wayOfScreens);
  auto valueIn = [](const Branch& branch, const std::string& key) {
    auto found = branch.outcome.find(key);
    return found == branch.outcome.end() ? "nothing" : "\"" + found->second.substr(0, 150) + "\"";
  };
  for (std::size_t i = 0; i < std::min(differing.size(), kTold); ++i)
    text +=
        fmt::format("\n    {}: {}, not {}", differing[i], valueIn(ended, differing[i]), valueIn(nearest, differing[i]));
  return text;
}

}  // namespace gallery
