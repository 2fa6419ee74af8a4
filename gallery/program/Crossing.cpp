#include "gallery/program/Crossing.h"

#include <algorithm>
#include <map>
#include <random>
#include <set>

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "engine/scene/Clock.h"
#include "engine/system/Window.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Touch.h"
#include "gallery/program/Outcome.h"
#include "harness/Problems.h"
#include "harness/UnevenLine.h"
#include "shell/EventList.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

namespace gallery {
namespace {

constexpr double kFrame = 1.0 / 15;
constexpr double kQuick = 0.03, kSlow[] = {0.8, 1.7};  // seconds that an answer takes
constexpr double kBetween = 0.35;                      // ... from tap to tap
constexpr double kApart = 5;                           // ... when one comes after the other
constexpr double kEnd = 10;                            // all that is compared ends at this moment
// What is only later, as a fight that is searched for or a hint that goes, is as it should be by the second look.
constexpr double kLooks[] = {kEnd, 2 * kEnd};
constexpr double kLongestPoll = 75, kBefore = 0.1;  // of the game's own questions
constexpr double kAway = 8;                         // ... without a line
constexpr double kLooksAfterABreak[] = {2 * kEnd, 2 * kEnd + kLongestPoll};
constexpr std::size_t kControls = 13, kDrags = 3, kTold = 6;

/// What a slow line may change on the screen or on the server, by a part of its name, and why it is meant to be so;
/// where a state stands, only there.
constexpr struct {
  std::string_view part, reason, state = {};
} kMeant[] = {
    {"screen Panels/UISavePlayer/window/object/", "the offered avatars are drawn by lot"},
    {"/uiPumpkin", "the others in a ranking go on collecting"},
    {"screen Panels/UIGoblinsStagedRating/widget/EventRating/", "the same"},
    {"screen Panels/UIGoblinsMainScreen/wave/progress/goblinsLeft", "the others fight on"},
    {"screen Panels/UISupportService/TicketList/VUL/entry/",
     "the list tells of the letter that was sent on the way to it", "Support"},
    {"screen Panels/UINewYearTree/progressBar/progressLabel", "the others go on decorating"},
    {"screen Panels/CommonPanelHeader/headerResources/",
     "it counts up after a gain; whether it is right is compared with the server"},
    {"screen Panels/UIFight/", "a fight goes on behind what is read", "CardInfoFromFight"},
    {"screen Panels/UIFight/", "the same", "FightLog"},
    {"screen Panels/UIFightLog/", "the same", "FightLog"},
    {"screen Panels/UICardSelectionCommon/container/item/", "the card is chosen behind the one that is looked at",
     "CardInfoFromFight"},
    {"screen Panels/UIProfile/window/object/my_scroll_view/clan/", "a promotion and a look at the profile, both done",
     "Profile"},
    {"screen Panels/UIFightTournament/camera/panel/locker/locker_blocked/locker_number", "it counts down"},
    {"screen Panels/UIBigCardInfo/cards_root_tween/previous/", "the neighbours wait beyond the edges", "CardInfo"},
    {"screen Panels/UIRaid/simulation/", "a raid's squad fights on by itself"},
    {"screen Panels/UIRating/scrollView/", "a list that was thrown glides on behind the profile", "Profile"},
    {"server SocialReward.taken", "the settings ask for it in passing, and the server then notes that it wasn't taken"},
};

/// What is tried once only: when the line breaks, the player is told that it failed, if it means anything to them.
constexpr struct {
  std::string_view operation, reason;
  bool isSilent = false;
} kTriedOnce[] = {
    {"/api/main/set_deck", "a squad that is saved again later could undo a newer one"},
    {"/api/main/update_deck", "the same"},
    {"/api/main/trackTutorStep",
     "the phone keeps the stage of a lesson that is reported with it, and the next stage tells the server", true},
    {"/api/main/skipTutorial", "only testers skip lessons; another phone offers them, and the skipping, once more",
     true},
    {"/api/main/setNotNew", "a card that is marked as new once more loses the mark with the next look at it", true},
};

/// Where taps may end on a slow line only, or on one that breaks.
constexpr struct {
  std::string_view taps, state, reason;
} kMeantEndings[] = {
    {"/reward_object/green_btn, 0.35 s later", "RewardTemp",
     "a league's reward shows itself when its row has been closed"},
    {"UIPresent/window/sprite/TakeGoldButton, 0.35 s later UIPresent/window/close", "MainMenu",
     "the day's gold is taken, though its window was closed"},
    {"UIItemGemCombineTimer/", "ItemGemDetailed", "a finished gem shows itself when its timer has been left"},
    {"UIFriendlyFight/window/submit, 0.35 s later the back key", "CommunicationPanel",
     "who leaves the chat isn't asked about a challenge that hasn't arrived there"},
    {"/sectors0, 0.35 s later UILanguageChange/window/list/languages", "Shop",
     "the shop opens in the language that was chosen on the way to it"},
    {"0.35 s later UIMainMenuSettings/change_cardBack/window/scrollView/cardBack2/moderBack/objects", "Profile",
     "a tester's form stays over the screen that was tapped for before it"},
    {"the back key, 0.35 s later UISupportService/SupportDialog/back", "CommunicationPanel",
     "the ticket is shrinking away when its button is tapped: these are two steps back"},
    {"0.35 s later UIClanWar/button_bottom_block/rewardObject", "ClanWarResult",
     "the reward waits there for who has left the war's screen"},
    {"/dialog_wait/leave, 0.35 s later", "MainMenu", "who has withdrawn and left sees the sign-up's time again"},
    {"(asks /api/pvp/close), 8 s without a line", "MainMenu",
     "a search or a fight can be left though the server doesn't hear of it"},
    {"CommonPanelHeader/big_version/avatar_sprite (asks /api/profile/view)", "ChampionshipRewardPanel",
     "the same touch has sent the winnings on their way, and after them comes the table"},
    {"0.35 s later UIMainMenuSettings/change_cardBack/window/scrollView/cardBack1/moderBack/objects", "Collection",
     "a tester's form again"},
    {"otherPost/avatar, 0.35 s later UIChatV2/frame/VUL/message/otherPost/ground", "Profile",
     "a post's menu stays over the profile that was tapped for before it"},
    {"positionToggle, 0.35 s later UIClanWar/button_bottom_block/help", "ClanWarResult",
     "the help stays over the results that were tapped for before it"},
    {"avatar_sprite, 0.35 s later UIFightWait_v02/side_group/help_btn", "Profile",
     "the profile that was tapped for before the help comes over it"},
    {"dragged to UIRating/scrollView/", "Rating", "a list that was thrown stops at the last row that has come"},
};

bool IsMeant(std::string_view name, std::string_view state) {
  return std::ranges::any_of(kMeant, [&](const auto& entry) {
    return name.find(entry.part) != name.npos && (entry.state.empty() || entry.state == state);
  });
}

bool IsMeantEnding(std::string_view taps, std::string_view state) {
  return std::ranges::any_of(
      kMeantEndings, [&](const auto& entry) { return taps.find(entry.taps) != taps.npos && entry.state == state; });
}

/// What a player can do: tap a control, drag it onto another one, or press the back key.
struct Move {
  std::string name;
  Ref<Object> control, goal;
};

struct Moment {
  double when;
  const Move* move;
};

/// What befalls each request of a branch, by the seconds since it began.
struct Line {
  std::string name;
  std::function<TestServer::Trouble(double since, const std::string& path)> befall;
  bool isAway = false;  // for longer than the game repeats a transfer at once
};

/// Everything comes late until the line recovers, or only the answers of one operation.
Line Slow(double seconds, const std::string& only = {}) {
  auto befall = [=](double since, const std::string& path) {
    bool isLate = only.empty() ? since < kApart : path == only;
    return TestServer::Trouble{.delay = isLate ? seconds : kQuick};
  };
  return {fmt::format("answers {} s late", seconds), befall};
}

const Line kGood = Slow(kQuick);

/// Each answer has a delay of its own.
Line Uneven(unsigned seed) {
  auto befall = [line = UnevenLine(seed)](double since, const std::string&) mutable {
    return since < kApart ? line.Late() : TestServer::Trouble{.delay = kQuick};
  };
  return {fmt::format("on the uneven line {}", seed), befall};
}

/// Each operation fails once, before or after the server has done it; or all do while the line is away.
std::vector<Line> Breaking(unsigned seed) {
  auto once = [seed](TestServer::Trouble (UnevenLine::*lose)()) {
    return [=, line = UnevenLine(seed), known = std::set<std::string>()](double, const std::string& path) mutable {
      return known.insert(path).second ? (line.*lose)() : TestServer::Trouble{.delay = kQuick};
    };
  };
  auto away = [line = UnevenLine(seed)](double since, const std::string&) mutable {
    return since < kAway ? line.LostRequest() : TestServer::Trouble{.delay = kQuick};
  };
  return {{"each request lost once", once(&UnevenLine::LostRequest)},
          {"each answer lost once", once(&UnevenLine::LostAnswer)},
          {fmt::format("{} s without a line", kAway), away, true}};
}

/// How a branch was played, beside what it ended with.
struct Branch {
  Outcome outcome;
  std::string failure;       // the game ended, or there was nothing to tap
  std::string asked;         // by the first move, before the second
  std::string wayOfScreens;  // "Mail Forum "
  std::string told;          // by messages, but for those that the game closes when it has done its work
  bool hasLedOn = false;     // the last move showed its screen at once
  bool hasWritten = false;   // what was asked changes something on the server
};

std::string NameOfControl(const Object& object) {
  std::string name = object.Path();
  auto panels = name.find("Panels/");
  return panels == name.npos ? name : name.substr(panels + 7);
}

bool FindPlace(const Ref<Object>& object, Vec2& place) {
  Ref<Collider> collider = object && object->IsActiveInScene() ? object->Get<Collider>() : nullptr;
  if (!collider || !collider->IsEnabled()) return false;
  place = Window::SceneToPixel(object->ToWorld(collider->LocalArea().Middle()));
  Vec2 screen = Window::PixelSize();
  bool isOnScreen = place.x >= 1 && place.y >= 1 && place.x <= screen.x - 1 && place.y <= screen.y - 1;
  return isOnScreen && Touch::Hit(place) == object;
}

class Crossings {
public:
  Crossings(HeadlessGame& game, unsigned seed) : game(game), chance(seed) {}

  Lines Try(int pairs) {
    FindMoves();
    nothing = Play({}, kGood);
    if (!nothing.failure.empty()) return {"without a tap: " + nothing.failure};
    // What is another one a moment later, or with late answers, is chance.
    for (const Branch& other : {Play({}, kGood, kEnd + 1.3), Play({}, Slow(kSlow[0]))})
      for (const std::string& name : Difference(nothing.outcome, other.outcome)) chances.insert(name);

    std::vector<std::pair<const Move*, const Move*>> all;
    for (const Move& first : moves)
      for (const Move& second : moves) all.push_back({&first, &second});
    std::ranges::shuffle(all, chance);
    int tried = 0;
    for (auto [first, second] : all) {
      if (tried == pairs) break;
      if (!AsksTheServer(*first) || !ChangesSomething(*second)) continue;
      const Line lines[] = {Slow(kSlow[0]), Slow(kSlow[1]), Uneven(chance())};
      Cross(*first, *second, lines[++tried % std::size(lines)]);
    }
    CrossOwnQuestions(pairs / 4);
    return findings;
  }

  /// Single moves on a line that breaks: what they do arrives all the same, or the player is told that it didn't.
  Lines TryBreaks(int most) {
    FillInputs();
    FindMoves();
    nothing = Play({}, kGood);
    if (!nothing.failure.empty()) return {"with all inputs filled: " + nothing.failure};
    int tried = 0;
    for (const Move& move : moves) {
      if (tried == most) break;
      if (!AsksTheServer(move) || !ChangesSomething(move)) continue;
      ++tried;
      for (const Line& line : Breaking(chance())) Break(move, line);
    }
    return findings;
  }

private:
  /// A button that sends something does so only then.
  void FillInputs() {
    Vec2 place;
    for (const Ref<TextInput>& input : Scene::Root().GetAllBelow<TextInput>(false)) {
      if (!input->Text().empty() || !FindPlace(Ref<Object>(&input->object()), place)) continue;
      game.PressAt(place).Release();
      if (Touch::WantsKeyboard()) Touch::ReportText("Raven 7");
    }
    game.Settle();
  }

  void FindMoves() {
    std::map<std::string, int> ofAKind;  // of a list's equal entries two are enough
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
      std::string kind = name;
      std::erase_if(kind, [](char c) { return c >= '0' && c <= '9'; });
      if (++ofAKind[kind] <= 2) moves.push_back({name, control, {}});
    }
    std::ranges::shuffle(moves, chance);
    if (moves.size() > kControls) moves.resize(kControls);
    std::size_t drags = 0;
    for (auto& [above, controls] : neighbours) {
      if (controls.size() < 4 || ++drags > kDrags) continue;
      std::ranges::shuffle(controls, chance);
      moves.push_back({fmt::format("{} dragged to {}", NameOfControl(*controls[0]), NameOfControl(*controls[1])),
                       controls[0], controls[1]});
    }
    moves.push_back({"the back key", {}, {}});
  }

  bool Do(const Move& move) {
    if (!move.control && move.name == moves.back().name) return game.Back(), true;
    Vec2 place;
    if (!FindPlace(move.control, place)) return false;
    game.PressAt(place);
    if (move.goal) game.MoveTo(Window::SceneToPixel(move.goal->WorldPosition()), 0.15);
    game.Release();
    return true;
  }

  void RunTo(double moment) {
    while (Clock::Real() < moment - 0.001) {
      game.Frames(1, std::min(kFrame, moment - Clock::Real()));
      Ref<UICommonDialog> message = UICommonDialog::instance();
      if (message && message->IsShown() && !message->Request().isWaiting) told.insert(message->Request().text);
    }
  }

  /// In a process of its own, so that each branch begins with the same game.
  Branch Play(const std::vector<Moment>& taps, const Line& line, double end = kEnd) {
    auto play = [&](int) {
      Problems::Take();
      Problems::Forget();
      const double begin = Clock::Real(), last = taps.empty() ? 0 : taps.back().when;
      const std::size_t known = game.server.asked.size();
      told.clear();
      Branch branch;
      Subscription states = EventList::ChangeState.Subscribe([&](GameState state) {
        double since = Clock::Real() - begin - last;
        branch.hasLedOn |= since >= 0 && since < 0.2;
        branch.wayOfScreens += fmt::format("{} ", NameOf(state));
      });
      game.server.trouble = [&](const practice::Question& question) {
        return line.befall(Clock::Real() - begin, question.path);
      };
      for (const Moment& tap : taps) {
        RunTo(begin + tap.when);
        if (!Do(*tap.move)) return Lines{"nothing to tap: " + tap.move->name};
        if (&tap == &taps.front()) RunTo(begin + tap.when + kBetween - 2 * kFrame);
        if (&tap != &taps.front() || game.server.asked.size() == known) continue;
        const practice::Question& question = game.server.questions[known];
        branch.asked = question.path;
        branch.hasWritten = question.Has("reqId");
      }
      RunTo(begin + end);
      branch.outcome = LookAround(game);
      for (const std::string& problem : Problems::Take()) branch.outcome["problems"] += problem + "; ";
      Lines lines{branch.asked, branch.wayOfScreens, branch.hasLedOn ? "1" : "", branch.hasWritten ? "1" : "",
                  fmt::format("{}", fmt::join(told, "; "))};
      for (const auto& [name, value] : branch.outcome) lines.push_back(name + "\t" + value);
      return lines;
    };
    Lines said = InProcesses(1, 1, play, Ending::Abrupt).front();
    if (said.back().find('\t') == std::string::npos) return {.failure = said.back()};
    Branch branch{.asked = said[0],
                  .wayOfScreens = said[1],
                  .told = said[4],
                  .hasLedOn = !said[2].empty(),
                  .hasWritten = !said[3].empty()};
    for (std::size_t i = 5; i < said.size(); ++i) {
      std::size_t tab = said[i].find('\t');
      branch.outcome[said[i].substr(0, tab)] = said[i].substr(tab + 1);
    }
    return branch;
  }

  /// A single move on a good line.
  const Branch& Alone(const Move& move, double end = kEnd) {
    auto [known, isNew] = alone.try_emplace({&move, end});
    if (isNew) known->second = Play({{0, &move}}, kGood, end);
    return known->second;
  }
  bool AsksTheServer(const Move& move) { return Alone(move).failure.empty() && !Alone(move).asked.empty(); }
  bool ChangesSomething(const Move& move) {
    return Alone(move).failure.empty() && !Differences(Alone(move), nothing).empty();
  }

  std::vector<std::string> Differences(const Branch& one, const Branch& other) const {
    std::vector<std::string> names = Difference(one.outcome, other.outcome);
    // A fight goes on by itself, and nowhere do two begin at the same moment.
    bool isFight = IsInFight(one) && IsInFight(other);
    // What a chest holds is drawn by lot.
    bool isReward = one.outcome.at("state") == "RewardTemp" && other.outcome.at("state") == "RewardTemp";
    auto isDrawn = [](const std::string& name) {
      return name.starts_with("screen Panels/UIReward_v03/") || name.starts_with("server Player");
    };
    std::erase_if(names, [&](const std::string& name) {
      return chances.contains(name) || IsMeant(name, one.outcome.at("state")) || (isFight && name != "problems") ||
             (isReward && isDrawn(name));
    });
    return names;
  }

  static bool IsInFight(const Branch& branch) {
    constexpr std::string_view kStates[] = {"FightPvP", "CardSelectionInFight", "SpellSelectionInFight"};
    return std::ranges::count(kStates, branch.outcome.at("state")) > 0;
  }

  /// "screen Panels/UIMail/"
  static std::string WindowOf(const std::string& name) {
    return name.substr(0, name.find('/', name.starts_with("screen Panels/") ? 14 : 0) + 1);
  }

  /// Which windows show, and what went wrong; not how far things are that move and count by themselves.
  std::set<std::string> Essence(const Branch& branch) const {
    std::set<std::string> essence;
    for (const auto& [name, value] : branch.outcome)
      if (name.starts_with("screen") && !chances.contains(name)) essence.insert(WindowOf(name));
      else if (name.starts_with("apart") || name == "problems" || name == "state") essence.insert(name + value);
    return essence;
  }

  void Cross(const Move& first, const Move& second, const Line& line) {
    std::string finding;
    for (double end : kLooks) {
      if (finding = Compare(first, second, line, end); finding.empty()) return;
      if (finding.find("\n    apart ") != finding.npos) break;  // a later answer may hide it
    }
    findings.push_back(finding);
  }

  /// Nothing when all is well at that moment.
  std::string Compare(const Move& first, const Move& second, const Line& line, double end) {
    std::string what = fmt::format("{}, {} s later {}, {}", first.name, kBetween, second.name, line.name);
    Branch crossed = Play({{0, &first}, {kBetween, &second}}, line, end);
    if (crossed.failure.starts_with("nothing to tap")) return "";
    if (!crossed.failure.empty()) return what + ": " + crossed.failure;
    const Branch &one = Alone(first, end), &other = Alone(second, end);
    std::vector<std::pair<std::string, Branch>> good{{"only the second", other}};
    // A tap that has shown its screen was taken: nothing that was asked before may undo it, but for a gain or a fight.
    bool isSeenAnywhere = crossed.outcome.at("state") == "RewardTemp" || IsInFight(crossed);
    if (!crossed.hasLedOn || isSeenAnywhere) good.push_back({"only the first", one});
    if (crossed.hasLedOn && HasClosedScreenBefore(second, crossed)) return "";
    if (IsAmong(crossed, good)) return "";
    good.push_back({"one after the other", Play({{0, &first}, {kApart, &second}}, kGood, end + kApart - 1)});
    good.push_back({"as fast on a good line", Play({{0, &first}, {kBetween, &second}}, kGood, end)});
    std::erase_if(good, [](const auto& played) { return !played.second.failure.empty(); });
    if (IsAmong(crossed, good)) return "";
    // On a good line the first one's screen often leaves nothing for the second tap. But both may have been done.
    if (IsMixture(crossed, one, other) || IsMixture(crossed, other, one)) return "";
    bool hasPassedFirst = crossed.wayOfScreens.find(one.outcome.at("state") + " ") != std::string::npos;
    // A screen that opens while the finger is on a way back is the one that it closes.
    bool hasClosedFirst =
        crossed.wayOfScreens == one.outcome.at("state") + " " + nothing.outcome.at("state") + " " && crossed.hasLedOn;
    bool isSound = !crossed.outcome.contains("problems") && std::ranges::all_of(crossed.outcome, [&](auto& entry) {
      return !entry.first.starts_with("apart") || nothing.outcome.contains(entry.first);
    });
    const std::string& state = crossed.outcome.at("state");
    bool hasDoneBoth = hasClosedFirst || (hasPassedFirst && state == other.outcome.at("state"));
    if (isSound && (hasDoneBoth || IsMeantEnding(what, state))) return "";
    return Told(what, crossed, good);
  }

  /// The back key closes what shows at that moment, and on a slow line that is still the screen before.
  static bool HasClosedScreenBefore(const Move& move, const Branch& branch) {
    return !move.control && branch.wayOfScreens == branch.outcome.at("state") + " ";
  }

  bool IsAmong(const Branch& branch, const std::vector<std::pair<std::string, Branch>>& good) const {
    return std::ranges::any_of(good, [&](const auto& other) { return Differences(branch, other.second).empty(); });
  }

  /// Nothing there has a name that begins so.
  static bool IsFree(const Branch& branch, const std::string& beginning) {
    auto first = branch.outcome.lower_bound(beginning);
    return first == branch.outcome.end() || !first->first.starts_with(beginning);
  }

  /// What the game tells shows wherever the player is; a question doesn't.
  static bool IsTold(const std::string& window, const Branch& branch) {
    return window == "screen UICommonDialog/" && IsFree(branch, window + "panel_root/buttons/button_2");
  }

  /// The screen of one with its windows, and in them and on the server what either has done.
  bool IsMixture(const Branch& branch, const Branch& shown, const Branch& done) const {
    std::vector<std::string> differing = Differences(branch, shown);
    return std::ranges::all_of(differing, [&](const std::string& name) {
      auto value = branch.outcome.find(name), other = done.outcome.find(name);
      bool isThere = value != branch.outcome.end(), isOther = other != done.outcome.end();
      if (isThere != isOther || (isThere && value->second != other->second)) return false;
      std::string window = WindowOf(name);
      return branch.wayOfScreens.empty() || !name.starts_with("screen") || IsTold(window, branch) ||
             (!IsFree(branch, window) && !IsFree(shown, window));
    });
  }

  /// What the game asks without a tap, each with some moves right behind it.
  void CrossOwnQuestions(int movesEach) {
    auto walk = [&](int) {
      findings.clear();
      const double begin = Clock::Real();
      for (const auto& [when, path] : OwnQuestions()) {
        RunTo(begin + when - kBefore);
        for (int i = 0; i < movesEach; ++i) CrossOwn(path, moves[chance() % moves.size()], kSlow[i % 2]);
      }
      return findings;
    };
    const Lines said = InProcesses(1, 1, walk, Ending::Abrupt).front();
    findings.insert(findings.end(), said.begin(), said.end());
  }

  std::map<double, std::string> OwnQuestions() {
    auto wait = [&](int) {
      const double begin = Clock::Real();
      std::set<std::string> seen;
      Lines lines;
      for (std::size_t known = game.server.asked.size(); Clock::Real() < begin + kLongestPoll; game.Frames(1, kFrame))
        for (; known < game.server.asked.size(); ++known)
          if (const std::string& path = game.server.asked[known]; seen.insert(path).second)
            lines.push_back(fmt::format("{}\t{}", Clock::Real() - begin, path));
      return lines;
    };
    std::map<double, std::string> questions;
    const Lines said = InProcesses(1, 1, wait, Ending::Abrupt).front();
    for (const std::string& line : said)
      if (std::size_t tab = line.find('\t'); tab != line.npos) questions[std::stod(line)] = line.substr(tab + 1);
    return questions;
  }

  void CrossOwn(const std::string& path, const Move& move, double slow) {
    std::vector<Moment> tap{{kBefore + 0.15, &move}};
    std::string what = fmt::format("{} asked by itself, then {}, answer {} s late", path, move.name, slow);
    Branch good, late;
    for (double end : kLooks) {
      good = Play(tap, kGood, end), late = Play(tap, Slow(slow, path), end);
      if (!good.failure.empty() || late.failure.starts_with("nothing to tap")) return;
      if (!late.failure.empty()) return findings.push_back(what + ": " + late.failure);
      if (HasClosedScreenBefore(move, late) || Differences(late, good).empty() || Essence(late) == Essence(good))
        return;
    }
    findings.push_back(Told(what, late, {{"in time", good}}));
  }

  void Break(const Move& move, const Line& line) {
    std::string finding;
    for (double end : kLooksAfterABreak) {
      const Branch& good = Alone(move, end);
      std::string what = fmt::format("{} (asks {}), {}", move.name, good.asked, line.name);
      Branch broken = Play({{0, &move}}, line, end);
      if (broken.failure.starts_with("nothing to tap")) return;
      if (!broken.failure.empty()) return findings.push_back(what + ": " + broken.failure);
      if (HasCome(broken, good) || IsMeantEnding(what, broken.outcome.at("state"))) return;
      Branch idle = Play({}, kGood, end);
      auto once = std::ranges::find(kTriedOnce, good.asked, [](const auto& entry) { return entry.operation; });
      bool isTriedOnce = once != std::end(kTriedOnce), mayFail = line.isAway || isTriedOnce;
      if (isTriedOnce && once->isSilent && Essence(broken) == Essence(good)) return;
      if (mayFail && HasToldOfFailure(broken, good, idle)) return;
      finding = Told(what, broken, {{"on a good line", good}, {"without the tap", idle}});
    }
    findings.push_back(finding);
  }

  bool HasCome(const Branch& broken, const Branch& good) const {
    return IsSameButForLooks(broken, good) && Essence(broken) == Essence(good);
  }

  /// What was only to be read needs no words: the player has seen that the line was away, and taps again.
  bool HasToldOfFailure(const Branch& broken, const Branch& good, const Branch& idle) const {
    bool isTold = !broken.told.empty() && broken.told != good.told;
    // The server may have done it all the same.
    return isTold ? IsSameButForLooks(broken, idle) || IsSameButForLooks(broken, good)
                  : !good.hasWritten && IsSameButForLooks(broken, idle);
  }

  bool IsSameButForLooks(const Branch& one, const Branch& other) const {
    return std::ranges::all_of(Differences(one, other), [](const auto& name) { return name.starts_with("screen"); });
  }

  /// With the nearest of what it should have been, the data before the looks.
  std::string Told(const std::string& what, const Branch& ended,
                   const std::vector<std::pair<std::string, Branch>>& good) const {
    auto distance = [&](const auto& other) {
      bool isElsewhere = ended.outcome.at("state") != other.second.outcome.at("state");
      return Differences(ended, other.second).size() + (isElsewhere ? 1000 : 0);
    };
    const auto& [name, nearest] = *std::ranges::min_element(good, {}, distance);
    std::vector<std::string> differing = Differences(ended, nearest);
    std::ranges::sort(differing, {}, [](const std::string& key) { return std::pair(key.starts_with("screen"), key); });
    std::string text = fmt::format("{}\n    ends in {}; nearest is \"{}\" with {} differences; screens: {}", what,
                                   ended.outcome.at("state"), name, differing.size(), ended.wayOfScreens);
    auto valueIn = [](const Branch& branch, const std::string& key) {
      auto found = branch.outcome.find(key);
      return found == branch.outcome.end() ? "nothing" : "\"" + found->second.substr(0, 150) + "\"";
    };
    for (std::size_t i = 0; i < std::min(differing.size(), kTold); ++i)
      text += fmt::format("\n    {}: {}, not {}", differing[i], valueIn(ended, differing[i]),
                          valueIn(nearest, differing[i]));
    return text;
  }

  HeadlessGame& game;
  std::mt19937 chance;
  std::vector<Move> moves;
  Branch nothing;                 // without any tap
  std::set<std::string> chances;  // what differs by chance
  std::map<std::pair<const Move*, double>, Branch> alone;
  Lines findings;
  std::set<std::string> told;  // in the branch that is being played
};

}  // namespace

Lines TryCrossings(HeadlessGame& game, unsigned seed, int pairs) {
  Lines findings = Crossings(game, seed).Try(pairs);
  auto breaks = [&](int) { return Crossings(game, seed).TryBreaks(pairs / 2); };
  for (const Lines& more : InProcesses(1, 1, breaks, Ending::Abrupt))
    findings.insert(findings.end(), more.begin(), more.end());
  return findings;
}

}  // namespace gallery
