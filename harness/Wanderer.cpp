#include "harness/Wanderer.h"

#include <algorithm>
#include <cmath>
#include <iostream>
#include <map>
#include <typeinfo>

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "data/Lessons.h"
#include "engine/scene/Clock.h"
#include "engine/system/Window.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Scroll.h"
#include "engine/widgets/Touch.h"
#include "fight/screen/requests/TurnRequests.h"
#include "harness/Damage.h"
#include "net/Queue.h"
#include "platform/Device.h"
#include "platform/StandIn.h"
#include "shell/BackKey.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

constexpr double kSlowFrame = 1.0 / 15;  // a weak phone's, and four times the way for the same work
constexpr int kStepsHome = 400, kStepsToTheMenu = 200;
constexpr int kStepsOfAFight = 50;   // taps at random may never end one that has no clock
constexpr double kMenuRefresh = 70;  // seconds after which the main menu has asked the server again
constexpr std::size_t kToldSteps = 25;

const char* const kWords[] = {"Ворон",
                              "Raven 7",
                              "",
                              "Я",
                              "  ",
                              "0",
                              "-1",
                              "99999999999",
                              "{0} %s [b][url=x]&<\"\\",
                              "Длинное предужасно длинное имя, которое никуда не помещается, сколько его ни сокращай"};

/// All that a tap can change for a player: each object that shows, and under null what server and phone were asked.
using Looks = std::map<const Object*, std::string>;

void AddLooks(const Object& object, Looks& looks) {
  std::string& look = looks[&object] = fmt::format("{} {}", object.position.x, object.position.y);
  if (const Widget* widget = object.widget()) {
    look += fmt::format(" {} {} {} {}", widget->color.r, widget->color.g, widget->color.b, widget->alpha);
    if (auto* label = dynamic_cast<const Label*>(widget)) look += label->Text();
    if (auto* sprite = dynamic_cast<const Sprite*>(widget)) look += sprite->Art();
  }
  for (const auto& child : object.RawChildren())
    if (child->IsActive()) AddLooks(*child, looks);
}

Looks LookAround(const TestServer& server) {
  Looks looks{{nullptr, fmt::format("{} {} {} {} {}", NameOf(StateMachine::State()), server.asked.size(),
                                    ActionManager::RequestsInList(), StandIn::Asked().size(), Device::Clipboard())}};
  AddLooks(Scene::Root(), looks);
  return looks;
}

/// What was moving between `earlier` and `before` moves by itself.
bool HasChanged(const Looks& earlier, const Looks& before, const Looks& now) {
  return std::ranges::any_of(now,
                             [&](const auto& look) {
                               auto was = before.find(look.first), wasEarlier = earlier.find(look.first);
                               if (was == before.end()) return true;
                               return was->second != look.second && wasEarlier != earlier.end() &&
                                      wasEarlier->second == was->second;
                             }) ||
         now.size() != before.size();
}

/// From its panel down.
std::string PathOf(const Object& object) {
  std::string name = object.Path();
  if (auto panels = name.find("Panels/"); panels != std::string::npos) name.erase(0, panels + 7);
  return name;
}

/// The testers' buttons that cut the line for good, or give the character up.
bool IsEndOfAnyWalk(const Object& object) { return object.name == "failAllRequests" || object.name == "logout"; }

/// A finger that stops a gliding list taps nothing in it.
bool IsMeantToBeTapped(const Object& object) {
  for (const Object* above = &object; above; above = above->Parent())
    if (Ref<ScrollView> list = above->Get<ScrollView>(); list && list->IsMoving()) return false;
  Ref<Button> button = object.Get<Button>();
  return button ? button->IsUsable() : static_cast<bool>(object.Get<Toggle>());
}

}  // namespace

std::vector<std::string> UnboundButtons() {
  std::vector<std::string> paths;
  for (const Ref<Button>& found : Scene::Root().GetAllBelow<Button>(false)) {
    const Button& button = *found;
    Ref<Collider> collider = button.object().Get<Collider>();
    bool takesTaps = button.IsUsable() && collider && collider->IsEnabled() && button.FinalAlpha() > 0.001f;
    if (takesTaps && typeid(button) == typeid(Button) && button.onTap.IsEmpty())
      paths.push_back(PathOf(button.object()));
  }
  return paths;
}

void Wanderer::Walk(int runs, int steps) {
  for (int run = 0; run < runs && !Problems::Any(); ++run)
    game.PlayAndKill([&] { PlayRun(run, steps, run == runs - 1); }, false);
}

void Wanderer::PlayRun(int run, int steps, bool endsAtRest) {
  std::seed_seq seeds{seed, static_cast<unsigned>(run)};
  chance.seed(seeds);
  game.server.trouble = [this](const practice::Question&) { return DrawTrouble(); };
  uneven = UnevenLine(chance());
  line = Below(3) > 0 ? Line::Good : Below(2) ? Line::Bad : Line::Uneven;
  if (damagesAnswers) StartDamaging();

  int restsAt = endsAtRest ? steps - 1 : Below(steps);
  for (int step = 0; step < steps && !Problems::Any(); ++step) {
    isDamaging = damagesAnswers && (step > 0 || run % 2 == 1);  // every other start is damaged too
    Step();
    ForgiveErrors();
    if (step == restsAt && !Problems::Any()) ComeToRest();
  }
  TellTrail(run);
}

void Wanderer::StrayAfter(const std::function<void()>& wayThere, int steps) {
  chance.seed(seed);
  game.server.trouble = [this](const practice::Question&) { return DrawTrouble(); };
  line = Below(2) ? Line::Bad : Line::Uneven;
  isDamaging = damagesAnswers;
  if (damagesAnswers) StartDamaging();
  wayThere();
  Problems::Take();  // the way may be barred now
  Problems::Forget();
  for (int step = 0; step < steps && !Problems::Any(); ++step) {
    Step();
    ForgiveErrors();
  }
  GoHome();
  ForgiveErrors();
  TellTrail(0);
}

void Wanderer::TellTrail(int run) {
  if (!Problems::Any()) return;
  trail.erase(trail.begin(), trail.end() - static_cast<long>(std::min(trail.size(), kToldSteps)));
  Problems::Report(fmt::format("that was with seed {} in run {}, after:\n{}", seed, run + 1, fmt::join(trail, "\n")));
}

void Wanderer::Step() {
  if (!UnboundButtons().empty()) game.Frames(1);  // what has only just been shown is bound at its start
  // An offer that makes no sense has nothing to do, and a lesson takes the taps for its own offer.
  if (!damagesAnswers && !Lessons::IsRunning())
    for (const std::string& button : UnboundButtons())
      Problems::Report("the button " + button + " is bound to nothing");

  int die = Below(100);
  if (die < 5 || (game.server.isLineCut && die < 30)) {
    ChangeLine();
  } else if (die < 13) {
    Tell("back");
    game.Back();
  } else if (die < 15) {
    double seconds = std::pow(10, Between(0, 5));
    Tell(fmt::format("the phone sleeps for {:.0f} s", seconds));
    game.Sleep(seconds);
  } else if (Control control = ChooseControl(); control.object) {
    Use(control);
  } else {
    Wait(1);
  }
  // Mostly it looks at what happened; sometimes it is hasty, or lingers.
  int patience = Below(10);
  Wait(patience < 2 ? 0 : patience < 9 ? Between(0.2, 1) : Between(1, 10));
}

void Wanderer::Use(const Control& control) {
  if (Below(10) == 0) {
    Vec2 size = Window::PixelSize();
    Tell("drag " + PathOf(*control.object));
    Vec2 goal{size.x * static_cast<float>(Between(0, 1)), size.y * static_cast<float>(Between(0, 1))};
    game.PressAt(control.place).MoveTo(goal, Between(0.03, 0.2)).Release();
    return;
  }
  Tap(control);
  if (!Touch::WantsKeyboard()) return;
  const char* word = kWords[Below(std::size(kWords))];
  Tell(fmt::format("type \"{}\"", word));
  for (int letters = Below(3) * 10; letters > 0; --letters) Touch::ReportKey("backspace");
  Touch::ReportText(word);
  if (Below(3) == 0) Touch::ReportKey("enter");
  game.Frames(1);
}

void Wanderer::Tap(const Control& control) {
  std::string name = PathOf(*control.object);
  Tell("tap " + name);
  Count("used", name);
  // While a request waits, a tap that asks the same is rightly ignored; a hint may give way to one that says the same.
  bool isJudged = IsMeantToBeTapped(*control.object) && ActionManager::RequestsInList() == 0 && !Bubble::IsActive();
  if (!isJudged) {
    game.PressAt(control.place).Release();
    return;
  }

  name += fmt::format(" in {}", NameOf(StateMachine::State()));
  // A button may ignore the finger while it is busy with the tap before: it gets a second chance.
  Control again = control;
  bool isAlive = AnswersATap(control);
  // Nothing has changed since the finger came down, so what is out of reach now was so before it let go.
  if (!isAlive && !(again.object && again.object->IsActiveInScene() && FindPlace(again))) return;
  isAlive = isAlive || AnswersATap(again);
  if (!isAlive) Tell("that changed nothing");
  Count(isAlive ? "alive" : "dead", name);
}

bool Wanderer::AnswersATap(const Control& control) {
  Looks earlier = LookAround(game.server);
  game.PressAt(control.place);
  Looks before = LookAround(game.server);
  game.Release();
  for (int glance = 0; glance <= 3; ++glance) {
    if (glance > 0) Wait(0.3);
    if (HasChanged(earlier, before, LookAround(game.server))) return true;
  }
  return false;
}

void Wanderer::ChangeLine() {
  int die = Below(10);
  game.server.isLineCut = die == 0;
  line = die < 3 ? Line::Bad : die < 6 ? Line::Uneven : Line::Good;
  const char* names[] = {"good", "bad", "uneven"};
  Tell(fmt::format("the line is {}", game.server.isLineCut ? "cut" : names[static_cast<int>(line)]));
}

TestServer::Trouble Wanderer::DrawTrouble() {
  constexpr int kServerFailed = 500, kStillWorking = 501;
  if (line == Line::Good || damagesAnswers) return {};
  if (line == Line::Uneven) return uneven.Next();
  switch (Below(12)) {
    case 0: return {.isRequestLost = true};
    case 1:
    case 2: return {.isAnswerLost = true, .delay = Between(0, 2)};
    case 3: return {.refusal = Below(2) ? kServerFailed : kStillWorking};
    case 4: return {.delay = Between(2, 25)};
    case 5:
    case 6: return {.delay = Between(0.2, 2)};
    default: return {};
  }
}

void Wanderer::StartDamaging() {
  HttpStandIn::answer = [this, answer = HttpStandIn::answer](const HttpStandIn::Question& question) {
    HttpStandIn::Reply reply = answer(question);
    if (!isDamaging || reply.text.empty() || Below(3) == 0) return reply;
    Damage damage(reply.text, chance);
    Tell(fmt::format("damaged {}: {}", game.server.asked.back(), damage.what));
    reply.text = std::move(damage.text);
    return reply;
  };
}

/// What the game itself reports of damaged answers is no problem.
void Wanderer::ForgiveErrors() {
  if (!damagesAnswers) return;
  std::vector<std::string> problems = Problems::Take();
  Problems::Forget();
  for (const std::string& problem : problems)
    if (!problem.starts_with("error: ") && !problem.starts_with("exception: ") && !problem.starts_with("missing text"))
      Problems::Report(problem);
}

/// By the back key where that helps, else by whatever can be tapped.
void Wanderer::GoHome() {
  Tell("the line is good: home");
  game.server.isLineCut = isDamaging = false;
  line = Line::Good;
  // Until the lessons have opened the main menu, the back key does nothing, and the map is home enough.
  auto settlesForTheMap = [](int step) { return step > kStepsToTheMenu && !Lessons::IsComplete(Lesson::MainMenu); };
  auto isOnTheMap = [this] { return !Lessons::IsRunning() && IsFreeIn(GameState::Exploration, "UIExploration"); };
  int fought = 0;  // the last step in a fight: once it is over, the back key has its try again
  for (int step = 0; !IsFreeIn(GameState::MainMenu, "UIMainMenu"); ++step) {
    if (settlesForTheMap(step) && isOnTheMap()) return;
    ForgiveErrors();
    if (Problems::Any()) return;
    Control control = ChooseControl();
    if (step == kStepsHome)
      return Problems::Report(fmt::format("there is no way from {} to the main menu; on top lies {}",
                                          NameOf(StateMachine::State()),
                                          control.object ? PathOf(*control.object) : "nothing"));
    const bool isFighting = StateMachine::State() == GameState::FightPvP;
    if (isFighting) fought = step;
    if (isFighting && step % kStepsOfAFight == kStepsOfAFight - 1) {
      Tell("gives up");
      Queue("GiveUpRequest", &FightPvPRequest_MyTurn::SendGiveUp);
    } else if (step % 3 == 1 && StateMachine::State() == GameState::CardInfo &&
               StateHistory::GetLastState() == GameState::RewardTemp) {
      TakeFreeUpgrade();
    } else if (step % (step / 50 == 2 ? 20 : 4) == 0) {  // seldom for a while: some ways out take several taps
      Tell("back");
      game.Back();
      if (settlesForTheMap(step)) TapCloseButton();
    } else if (control.object && (isFighting || step > fought + 12)) {
      Tap(control);
    }
    // A damaged answer can give hundreds of cards, and each wants its taps.
    for (int tap = 0; damagesAnswers && tap < step / 25 && StateMachine::State() == GameState::RewardTemp; ++tap) {
      game.PressAt(Window::PixelSize() * 0.5f).Release();
      Wait(0.5);
    }
    Wait(std::min(1 + step / 25, 6));  // what takes long, as a fight does, also ends by waiting
  }
}

void Wanderer::ComeToRest() {
  GoHome();
  ForgiveErrors();
  if (Problems::Any()) return;
  if (damagesAnswers) {
    Wait(kMenuRefresh);
    ForgiveErrors();
  }
  game.CheckHeader(kMenuRefresh);
}

void Wanderer::TapCloseButton() {
  for (const auto& close : Scene::Root().GetAllBelow<HardButtonsCloseButton>(false))
    if (Control control{close->object()}; FindPlace(control)) return Tap(control);
}

/// A reward waits until one of its cards has been given an upgrade.
void Wanderer::TakeFreeUpgrade() {
  const char* kinds[] = {"buttonLevelUp", "buttonEvolution", "buttonQuality"};
  for (const char* path : {kinds[Below(3)], "upgradePanel/buttonSprite"})
    if (Control control{game.Find(path)}; control.object && FindPlace(control)) Tap(control), Wait(1);
}

/// On this screen, with nothing asked and nothing over it.
bool Wanderer::IsFreeIn(GameState state, std::string_view panel) {
  Ref<Object> screen = game.Find(panel);
  if (StateMachine::State() != state || !screen || ActionManager::RequestsInList() > 0) return false;
  return std::ranges::any_of(screen->GetAllBelow<Button>(false), [this](const Ref<Button>& button) {
    Control control{button->object()};
    return FindPlace(control);
  });
}

Wanderer::Control Wanderer::ChooseControl() {
  std::vector<std::pair<double, Control>> ranked;
  for (const Ref<Collider>& collider : Scene::Root().GetAllBelow<Collider>(false)) {
    if (IsEndOfAnyWalk(collider->object())) continue;
    double rank = Between(0.01, 1) * (1 + CountOf("used", PathOf(collider->object())));
    ranked.push_back({rank, {collider->object()}});
  }
  std::ranges::sort(ranked, {}, [](const auto& entry) { return entry.first; });
  for (auto& [rank, control] : ranked)
    if (FindPlace(control)) return control;
  return {};
}

/// A place at which a finger reaches the control: its middle, or else near a corner.
bool Wanderer::FindPlace(Control& control) {
  Ref<Collider> collider = control.object->Get<Collider>();
  if (!collider || !collider->IsEnabled()) return false;
  Area area = collider->LocalArea();
  Vec2 screen = Window::PixelSize(),
       corner{area.Width() * (Below(2) ? 0.4f : -0.4f), area.Height() * (Below(2) ? 0.4f : -0.4f)};
  for (Vec2 local : {area.Middle(), area.Middle() + corner}) {
    Vec2 place = Window::SceneToPixel(control.object->ToWorld(local));
    control.place = {std::clamp(place.x, 1.f, screen.x - 1), std::clamp(place.y, 1.f, screen.y - 1)};
    if (Touch::Hit(control.place) == control.object) return true;
  }
  return false;
}

void Wanderer::Wait(double seconds) {
  Count("played", "tenths", static_cast<int>(seconds * 10));
  game.Frames(static_cast<int>(std::ceil(seconds / kSlowFrame)), kSlowFrame);
}

void Wanderer::Tell(const std::string& step) {
  Count("screens", std::string(NameOf(StateMachine::State())));
  trail.push_back(fmt::format("  {:.1f} s, {}: {}", Clock::Real(), NameOf(StateMachine::State()), step));
  if (isTalkative) std::cout << trail.back() << std::endl;
}

// What it has learnt outlasts a killed run in the game's notes.

void Wanderer::Count(const char* what, const std::string& name, int more) {
  game.notes.Add(fmt::format("{} {}", what, name), CountOf(what, name) + more);
}

int Wanderer::CountOf(const char* what, const std::string& name) const {
  return game.notes.GetInt(fmt::format("{} {}", what, name));
}

std::vector<std::string> Wanderer::Counted(const std::string& what) const {
  std::vector<std::string> names;
  for (const JSONMember& note : game.notes)
    if (note.key.starts_with(what + " ")) names.push_back(note.key.substr(what.size() + 1));
  std::ranges::sort(names);
  return names;
}

std::vector<std::string> Wanderer::DeadControls() const {
  std::vector<std::string> names = Counted("dead");
  std::erase_if(names, [this](const std::string& name) { return CountOf("alive", name) > 0; });
  return names;
}
