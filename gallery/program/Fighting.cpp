/*
 * Plays whole fights of each chosen kind on an uneven line and checks that the screen shows the
 * result that the server has reached. PlayFights gives each contest a process of its own; there
 * PlayFight walks to the place where such fights begin, and a Bout takes over. The bout alternates
 * between acting as a player and watching every frame for progress, until the player has been back
 * from the result for a while. Problems are gathered on the way, with a piece of the trail, and
 * come back as findings.
 */
#include "gallery/program/Fighting.h"

#include <algorithm>
#include <random>
#include <stdexcept>

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "engine/scene/Clock.h"
#include "engine/system/Window.h"
#include "fight/screen/FightKind.h"
#include "gallery/Ways.h"
#include "harness/Problems.h"
#include "harness/Pupil.h"
#include "harness/UnevenLine.h"
#include "harness/Wanderer.h"
#include "harness/WarPath.h"
#include "net/ActionManager.h"
#include "practice/Game.h"
#include "practice/fight/Fights.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

namespace gallery {
namespace {

/// A kind of fight, and how a player comes to one.
struct Contest {
  std::string name, situation;
  // Play compares the address of what this returns with that of the current kind, so it has to
  // give the same object each time.
  FightKind& (*kind)();
  Steps way;              // on a good line, to where such fights begin
  std::string gate = {};  // what is tapped there, on an uneven one; none: a fight comes by itself
  double patience = 30;   // seconds until it is tapped again
  struct {
    const char *won = "ПОБЕДА", *drawn = "НИЧЬЯ", *lost = "ПОРАЖЕНИЕ";
  } tape = {};  // over the result
};

constexpr const char *kArena = "UIMainMenu/arena_btn", *kGate = "UIFightWait_v02/locker";

// clang-format off
const std::vector<Contest> kContests{
    {"arena", "veteran", FightKinds::Arena, {kArena}, kGate},
    {"crazy-arena", "crazy-arena", FightKinds::Arena, {kArena}, kGate},
    {"ice-arena", "ice-arena", FightKinds::IceArena, {kArena, "UIFightWait_v02/mode_toggle"}, kGate},
    {"festival", "festival-ending", FightKinds::Arena, {kArena}, kGate},
    {"tournament", "tournament", FightKinds::Tournament, {"UIMainMenu/tournament"},
     "UIFightTournament/locker_btn_sprite"},
    {"duel", "veteran", FightKinds::Duel,
     {"UIMainMenu/communication", "UICommunicationPanel/chat", "friendlyFightButtonGo"},
     "UIFriendlyFight/window/submit"},
    {"boss", "veteran", FightKinds::Boss, {"UIMainMenu/exploration", "UIExploration/boss12"},
     "UIBossPreview/buttonFight"},
    {"tower", "towers", FightKinds::Tower, {"UIMainMenu/towerObject", "towersList1/open"}, "stage3/background"},
    {"goblins", "goblins", FightKinds::Goblins, {"goblinCamp/BubbleTarget"}, "RaidButton", 30,
     {.drawn = "Бой окончен", .lost = "Бой окончен"}},
    {"championship", "championship-final", FightKinds::Championship, {}, "UIFightChampionship/offer1", 1,
     {.won = "ЧЕМПИОН!", .drawn = "ЧЕМПИОН!"}},  // who draws goes on, too
    {"clan-war", "clan-war", FightKinds::ClanWar,
     {WarPath::OpenCamp, WarPath::SignUp, WarPath::ToLobby, WarPath::ToNextRound}},
};
// clang-format on

bool IsAnyOf(std::initializer_list<GameState> states) { return std::ranges::count(states, StateMachine::State()) > 0; }
bool IsAtTheTable() {
  return IsAnyOf({GameState::FightPvP, GameState::CardSelectionInFight, GameState::SpellSelectionInFight});
}
bool IsAtTheResult() { return IsAnyOf({GameState::RewardTemp, GameState::ChampionshipReward, GameState::TowerReward}); }

/// A tape that isn't meant waits beside the other one with no size.
bool IsSeen(const Label& label) {
  // A point one unit to the right falls on the object's own position when its scale is zero, so
  // such a label counts as unseen, however opaque it is.
  const Object& object = label.object();
  return label.FinalAlpha() > 0.5f && object.ToWorld({1, 0}).x > object.WorldPosition().x;
}

/// One fight from the tap that seeks it to the screen behind its result.
class Bout {
public:
  // The line and all choices of the bout draw from the same seed, so a seed stands for one course
  // of play. The two draws here come first; another one before them would shift all that follow.
  Bout(HeadlessGame& game, const Contest& contest, unsigned seed)
      : game(game), contest(contest), pupil(game), line(seed), chance(seed) {
    pupil.movesByHand = OneIn(2);
    isRivalWeak = OneIn(2);
  }

  void Play() {
    constexpr double kStuck = 300, kRest = 3;
    game.server.trouble = [this](const practice::Question& question) { return Befall(question.path); };
    // isBackSince moves along with the clock until the fight has a result, its screens are left
    // and no request is pending. The loop thus ends only after 3 s of rest without a break.
    // Separately, 300 s without a step forward end the bout as stuck; wentOnAt is what Watch
    // renews at each step.
    for (double isBackSince = wentOnAt = Clock::Real(); Clock::Real() < isBackSince + kRest;) {
      if (Clock::Real() > wentOnAt + kStuck) return Report("it doesn't go on");
      Act();
      bool isBack = !result.empty() && !IsAtTheTable() && !IsAtTheResult() && ActionManager::RequestsInList() == 0;
      if (!isBack) isBackSince = Clock::Real();
    }
    // The kind last seen at the table; it is null if the bout never got there, which is reported
    // as well.
    if (kind != &contest.kind()) Report("it was of another kind");
    if (shown != result) Report(fmt::format("the server says \"{}\", the screen \"{}\"", result, shown));
    // The line has to be good again before the game comes to rest, and the function holds a
    // pointer to this bout, which doesn't outlive the statement that plays it.
    game.server.trouble = nullptr;
    Wanderer(game, 1).ComeToRest();
  }

private:
  TestServer::Trouble Befall(const std::string& path) {
    // Drawn anew for each request and written to the trail, so that a report shows which delays
    // and losses came before a problem.
    TestServer::Trouble trouble = line.Next();
    Tell(fmt::format("{} {:.1f} s{}", path, trouble.delay,
                     trouble.isRequestLost  ? ", and it is lost"
                     : trouble.isAnswerLost ? ", and the answer is lost"
                                            : ""));
    return trouble;
  }

  void Act() {
    // About one action in 60 is a sleep. Otherwise the pupil comes first, and only where it finds
    // nothing to do does the bout tap a result away or look for a fight.
    if (OneIn(60)) SleepAMoment();
    else if (!pupil.GoOnHere()) IsAtTheResult() ? TapTheMiddle() : SeekAFight();
    // Waits 0.3 to 1.5 s between actions but watches after every frame, or a fight that ends and
    // is left in the meantime would go unnoticed.
    for (double end = Clock::Real() + Between(0.3, 1.5); Clock::Real() < end; Watch()) game.Frames(1, pupil.frame);
  }

  void SleepAMoment() {
    double seconds = Between(0.3, 3);
    Tell(fmt::format("the phone sleeps for {:.1f} s", seconds));
    game.Sleep(seconds);
  }

  void TapTheMiddle() { game.PressAt(Window::PixelSize() * 0.5f).Release(); }

  void SeekAFight() {
    // Once there is a result, no second fight may be sought, since the bout would never come back
    // to rest.
    if (contest.gate.empty() || !result.empty() || Clock::Real() < seeksAgainAt) return;
    // The wait begins only with a tap that got through. While something covers the gate, the next
    // action tries again at once.
    if (pupil.TapIfFree(contest.gate)) seeksAgainAt = Clock::Real() + contest.patience;
  }

  /// The server forgets a fight when the player has left it.
  void Watch() {
    // The step stays 0 where there is no fight, so there only a change of screen counts as going
    // on.
    std::pair now{StateMachine::State(), 0};
    if (practice::Referee* fight = practice::FightOf(game.Me()); fight && result.empty()) {
      practice::Referee::Side& own = fight->SideOf(game.Me());
      now.second = fight->Engine(own).getGameRound()->getCountStep();
      // Repeated at each look, because the fight doesn't exist yet when the constructor decides
      // this.
      if (isRivalWeak) fight->Other(own).fighter.skill = 0;
      if (fight->IsOver()) result = TapeFor(fight->ResultOf(own));
    }
    if (IsAtTheTable()) kind = &FightKind::Current();
    // Read gives an empty string until a tape can be seen, so this tries again at every frame of
    // the result and then keeps the first word found.
    if (!result.empty() && shown.empty() && IsAtTheResult()) shown = Read();
    // Stores the new stand and compares the old one with it. Only a change renews the time that
    // Play measures from, and marks the place in the trail that Report shows.
    if (std::exchange(stand, now) == now) return;
    wentOnAt = Clock::Real();
    toldAtStand = trail.size();
  }

  std::string TapeFor(const practice::Result& end) const {
    return end.won ? contest.tape.won : end.isDraw ? contest.tape.drawn : contest.tape.lost;
  }
  std::string Read() const {
    // Returns the word from the contest, not the label's translated text, so that it can be
    // compared with what TapeFor gives. Where two results share a word, as a draw and a defeat by
    // the goblins do, either match gives the same answer.
    for (const char* word : {contest.tape.won, contest.tape.drawn, contest.tape.lost})
      for (const Ref<Label>& label : Scene::Root().GetAllBelow<Label>(false))
        if (label->PlainText() == Loc::Get(word) && IsSeen(*label)) return word;
    return "";
  }
  void Tell(const std::string& event) {
    trail.push_back(fmt::format("    {:.1f} s, {}: {}", Clock::Real(), NameOf(StateMachine::State()), event));
  }
  /// With what happened around the last step forward.
  void Report(const std::string& problem) {
    constexpr std::size_t kBefore = 6, kAfter = 10;
    // Up to 6 events before the mark and 10 from it on: with the mark at 10 and 30 events, those
    // from 4 to 19. Both ends are held within the trail, so a mark at 3 begins with event 0.
    auto from = trail.begin() + static_cast<long>(toldAtStand - std::min(toldAtStand, kBefore));
    auto to = trail.begin() + static_cast<long>(std::min(toldAtStand + kAfter, trail.size()));
    Problems::Report(fmt::format("{}\n{}", problem, fmt::join(from, to, "\n")));
  }

  bool OneIn(int count) { return chance() % count == 0; }
  double Between(double from, double to) { return std::uniform_real_distribution(from, to)(chance); }

  HeadlessGame& game;
  const Contest& contest;
  Pupil pupil;
  UnevenLine line;
  std::mt19937 chance;
  bool isRivalWeak = false;  // so that there are victories too
  double seeksAgainAt = 0;
  const FightKind* kind = nullptr;
  std::string result, shown;        // what the tape should say once the fight is over, and what it says
  std::pair<GameState, int> stand;  // the screen, and the fight's step
  double wentOnAt = 0;
  std::vector<std::string> trail;
  std::size_t toldAtStand = 0;
};

Lines PlayFight(const Contest& contest, unsigned seed) {
  // Gives each contest a course of its own under one common seed, by adding a number below
  // 1,000,000 that depends only on its name.
  seed += std::hash<std::string>()(contest.name) % 1'000'000;
  Window::Open({.width = 640, .height = 1136, .hidden = true});
  HeadlessGame game(contest.situation, {.seed = seed});
  // The way is walked before Play sets the troubles, so here no answer is lost. Steps that are
  // marked as hurried go on without letting the game settle.
  for (const Step& step : contest.way) {
    step.act(game);
    if (step.settles) game.Settle();
  }
  Bout(game, contest, seed).Play();
  Problems::Finish();
  return Problems::Take();
}

}  // namespace

Lines PlayFights(const std::vector<std::string>& kinds, unsigned seed, int atOnce) {
  std::vector<const Contest*> chosen;
  for (const Contest& contest : kContests)
    if (kinds.empty() || std::ranges::count(kinds, contest.name) > 0) chosen.push_back(&contest);
  // Each contest is chosen at most once, so a name that matches none leaves fewer contests than
  // names. The names must also differ: "duel" given twice makes one contest for two names and
  // throws too.
  if (chosen.size() < kinds.size())
    throw std::invalid_argument("There is no such kind of fight; program/Fighting.cpp lists them.\n");

  Lines findings;
  auto play = [&](int job) { return PlayFight(*chosen[job], seed); };
  const std::vector<Lines> found = InProcesses(static_cast<int>(chosen.size()), atOnce, play);
  for (std::size_t job = 0; job < found.size(); ++job)
    for (const std::string& problem : found[job])
      findings.push_back(fmt::format("tools/gallery --fight {} {}: {}", seed, chosen[job]->name, problem));
  return findings;
}

}  // namespace gallery
