/*
 * Joins a practice server, a device folder and the wired game in one process and plays them with
 * the Driver's frames. The constructor makes the server's world, chooses the device and wires the
 * game; after that Launch may build the main scene once. Before it, PlayAndKill can play earlier
 * runs in forked processes and bring back their problems, notes and server record through a file.
 * Most later steps end in Settle, and the server's world can be read directly to compare it with
 * the screen.
 */
#include "harness/HeadlessGame.h"

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <stdexcept>

#include <fmt/format.h>

#include "app/hud/CommonPanelHeader.h"
#include "app/startup/MainScene.h"
#include "base/Random.h"
#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "engine/system/Files.h"
#include "engine/system/SettingsStore.h"
#include "engine/widgets/Tween.h"
#include "game/wiring.h"
#include "net/ActionManager.h"
#include "net/Hooks.h"
#include "net/JSONWWW.h"
#include "net/LoginState.h"
#include "net/QueueWWW.h"
#include "platform/Billing.h"
#include "practice/Area.h"
#include "practice/Game.h"
#include "practice/Server.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"

namespace {

constexpr double kAnswerTime = 0.03;  // an answer never comes in the frame of its request
constexpr double kLoadingFrame = 0.1;
constexpr double kLook = 0.7;  // seconds; a player who taps sooner may not mean what has just come

bool IsTalking() {
  return ActionManager::RequestsInList() > 0 || ActionManager::IsWaiting() || QueueWWW::DownloadInQueue() > 0 ||
         LoginState::loading_in_process;
}

// Only active tweens that run once count. A looping one never ends, so Settle would wait for its
// full limit. Inactive children are skipped with all that is below them.
bool IsMoving(const Object& object) {
  for (const auto& component : object.RawComponents())
    if (auto* tween = dynamic_cast<const Tween*>(component.get()))
      if (tween->IsActive() && tween->style == Tween::Style::Once) return true;
  return std::ranges::any_of(object.RawChildren(),
                             [](const auto& child) { return child->IsActive() && IsMoving(*child); });
}

JSONArray ListOf(const std::vector<std::string>& texts) {
  JSONArray list;
  for (const std::string& text : texts) list.Add(text);
  return list;
}

std::vector<std::string> TextsOf(const JSONArray& list) {
  std::vector<std::string> texts;
  for (const JSONValue& text : list) texts.push_back(text.AsString());
  return texts;
}

}  // namespace

// Goes straight to the server with this player's own token, past the game's request queue. It
// holds a reference to the server, so it must not outlive the game.
JSONObject OtherPlayer::Ask(const std::string& path, practice::Fields form) const {
  return JSONObject::Parse(server.AskDirectly({path, {{"token", token}}, std::move(form)}).text);
}

// The Driver base is built first and switches to scratch folders, so the data folder read here is
// already a scratch one.
HeadlessGame::HeadlessGame(const std::string& situation, Options chosen)
    : options(std::move(chosen)), devices(Files::DataFolder()) {
  Problems::Watch();
  // Has to come before Practice() is used, which reads the world of this server.
  server.Practice({.situation = situation, .seed = options.seed, .testServer = options.testServer});
  server.delay = kAnswerTime;
  practice::Player* hero = Practice().FindNamed("hero");
  if (hero) hero->language = options.language == "ru" ? "RU" : "EN";
  UseDeviceOf(hero ? hero->token : "");
  WireGame();
  // This is a test build, but only the staff's own game is to come up in admin mode.
  if (situation != "admin" || !options.testServer) NetHooks::mainState.adminModeOnce.Replace([] {});
  if (options.start) Start();
}

HeadlessGame& HeadlessGame::UseDeviceOf(const std::string& token) {
  if (isLaunched) throw std::logic_error("the game is running on its device already");
  // Saved before the folders change, so that the settings so far belong to the device that is
  // left.
  SettingsStore::Save();
  // Each token has folders of its own, so coming back to a player finds what that device had
  // stored.
  Files::SetDataFolder(devices + "/device-" + token);
  Files::SetCacheFolder(devices + "/cache-" + token);
  // A token that the device has stored already is kept.
  if (!token.empty() && !SettingsStore::Has("token")) SettingsStore::SetString("token", token);
  SettingsStore::SetInt(SaveManager::Keys::FirstLookingAtCollection, 1);  // it takes seconds
  DesktopStore::SetOutcome(DesktopStore::Outcome::Paid);                  // without a question
  return *this;
}

HeadlessGame& HeadlessGame::Launch() {
  // Sets the flag and tests its old value in one step, so a second launch throws before anything
  // is built.
  if (std::exchange(isLaunched, true)) throw std::logic_error("the game is running already; see PlayAndKill");
  // The seed fills the upper 32 bits and the number of killed runs the lower ones: seed 1 after
  // two runs gives 4294967298. Each run has its own random numbers, yet they repeat from test to
  // test.
  Random::Seed(std::uint64_t{options.seed} << 32 | runs);
  MainScene::Build({.server = TestServer::kAddress, .language = options.language});
  return *this;
}

HeadlessGame& HeadlessGame::Start() {
  Launch();
  // Loading is played in frames of 0.1 seconds, so these 60 seconds take about 600 frames instead
  // of 3600.
  double end = Clock::Real() + 60;
  while (StateMachine::State() == GameState::Login && Clock::Real() < end) Frames(1, kLoadingFrame);
  if (StateMachine::State() == GameState::Login) Problems::Report("the game doesn't get past its login screen");
  return Settle();
}

HeadlessGame& HeadlessGame::PlayAndKill(const std::function<void()>& play, bool start) {
  if (isLaunched) throw std::logic_error("a killed run comes before the start: pass {.start = false}");
  // The settings are read again from the device at the end, so what is set so far must be stored
  // first.
  SettingsStore::Save();
  std::string reportFile = devices + "/killed-run.json";
  // A report left by an earlier run would hide a crash of this one.
  Files::Delete(reportFile);
  // The child gets a copy of the output buffers; text still waiting in them would be printed
  // twice.
  std::fflush(nullptr);

  // The child works on a copy of the memory. What it changes in variables, the server's world
  // included, is not seen here, so results have to travel through the report file.
  pid_t process = fork();
  if (process == 0) {
    // Problems from before the fork stay with the parent; otherwise they would come back in the
    // report a second time.
    Problems::Forget();
    server.BeginRecord();
    Guarded(nullptr, "a killed run", [&] {
      if (start) Start();
      else Launch();
      play();
    });
    if (beforeKill) beforeKill();
    Problems::Finish();
    JSONObject report;
    report.Add("problems", ListOf(Problems::Take())).Add("record", ListOf(server.EndRecord()));
    report.Add("notes", notes);
    Files::Write(reportFile, report.ToString());
    std::fflush(nullptr);
    // Ends without destructors or exit handlers, as a kill does, so nothing is tidied up or saved
    // on the way out. That is also why the output is flushed by hand just before.
    _exit(0);
  }
  waitpid(process, nullptr, 0);
  ++runs;

  // A child that crashed has written no file, and the empty text then gives an object that tests
  // false.
  JSONObject report = JSONObject::Parse(Files::Read(reportFile).value_or(""));
  if (!report) Problems::Report("the game crashed before it was killed");
  for (const std::string& problem : TextsOf(report.GetArray("problems"))) Problems::Report(problem);
  if (report) notes = report.GetObject("notes");
  // This process's server never saw the child's requests, so it is brought up to date from their
  // record.
  server.CatchUp(TextsOf(report.GetArray("record")));
  Practice().Restart();
  SettingsStore::Reload();
  return *this;
}

HeadlessGame& HeadlessGame::Settle(double longest) {
  double end = Clock::Real() + longest;
  // Ends after 0.7 quiet seconds in a row or at the limit, whichever is sooner. Any request or
  // movement starts the quiet time anew. Running into the limit is not reported.
  for (double quietSince = Clock::Real(); Clock::Real() < std::min(quietSince + kLook, end);) {
    // Three frames of 1/30 second make 0.1 seconds between two looks.
    Frames(3, 2 * kFrame);
    if (IsTalking() || IsMoving(Scene::Root())) quietSince = Clock::Real();
  }
  return *this;
}

HeadlessGame& HeadlessGame::Go(Path path) {
  Tap(path);
  return Settle();
}

bool HeadlessGame::RunUntilState(GameState state, double seconds, Where where) {
  if (HappensWithin(seconds, [state] { return StateMachine::State() == state; })) return true;
  Problems::Report(fmt::format("waited {} seconds for the screen {}, but it is {}", seconds, NameOf(state),
                               NameOf(StateMachine::State())),
                   where);
  return false;
}

HeadlessGame& HeadlessGame::GoTo(GameState state) {
  StateMachine::SetState(state);
  return Settle();
}

HeadlessGame& HeadlessGame::Sleep(double seconds) {
  // Before the launch there is no game to tell, so only the clock moves.
  auto report = [this](bool isAway) {
    if (!isLaunched) return;
    Scene::ReportFocus(!isAway);
    Scene::ReportPause(isAway);
    Frames(1);
  };
  report(true);
  // The whole time passes in one jump, without frames: a day is a single step of 86400 seconds.
  // The game has had one frame to react to the pause before it, and gets one after waking.
  Clock::Advance(seconds);
  report(false);
  return *this;
}

practice::Game& HeadlessGame::Practice() { return server.Practice().World(); }

practice::Player& HeadlessGame::Me() {
  // Before the launch the game hasn't taken up its token yet, so the one stored on the device
  // decides.
  practice::Player* player = Practice().PlayerByToken(isLaunched ? Player::token : SettingsStore::GetString("token"));
  if (!player) throw std::logic_error("the server doesn't know the player of this device");
  return *player;
}

void HeadlessGame::TellOfMe() {
  JSONWWW::TakePlayer(JSONObject().Add("time", Practice().Time()).Add("user", practice::PlayerBlock(Me())),
                      Clock::Real());
}

OtherPlayer HeadlessGame::Other(const std::string& role) {
  const practice::Player& player = Practice().Named(role);
  return {server, player.id, player.token};
}

OtherPlayer HeadlessGame::NewPlayer(const std::string& situation) {
  const practice::Player& player = Practice().NewPlayer(situation);
  return {server, player.id, player.token};
}

std::string HeadlessGame::HeaderDifference() {
  Ref<CommonPanelHeader> header = CommonPanelHeader::Instance();
  if (!header) return "there is no header";
  const HeaderResources& shown = *header->headerResources;
  auto money = [](int gold, int silver, int keys) {
    return fmt::format("{} gold, {} silver, {} keys", gold, silver, keys);
  };
  // Both sides are put into the same words, so one comparison covers all three amounts and the
  // texts serve for the report too.
  std::string here = money(shown.goldLabel->Value(), shown.silverLabel->Value(), shown.keysLabel->Value());
  std::string there = money(Me().gold, Me().silver, Me().keys);
  return here == there ? "" : "the header shows " + here + ", the server has " + there;
}

void HeadlessGame::CheckHeader(double seconds, Where where) {
  Settle();
  // A counter may pass the right number on its way.
  auto isRight = [this] { return HeaderDifference().empty(); };
  // The header must be right twice, one second apart. A counter on its way from 0 to 100 that
  // shows a right 50 for a moment fails the second look, and the wait goes on.
  if (!HappensWithin(seconds, [&] { return isRight() && (Run(1), isRight()); }))
    Problems::Report(HeaderDifference(), where);
}
