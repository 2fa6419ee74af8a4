// How hard the game is: who wins how often against each boss and in the arena. Newcomers live through their first week
// on the practice server, with its rewards and prices. Wherever they first come, each way of playing tries the fight
// with the cards that they have by then. Run it before and after a change of cards, spells, bosses or rewards:
//
//   tools/build play -- bench-balance && build/play/bench-balance [NEWCOMERS] [PROCESSES]
//
// "Sensible" should lose about half of the first fights with the last boss of each chapter, from the second on, and win
// the next ones with what the hint asks for ("+ hint"). It should win nearly all fights before that, and 55 of 100 in
// the arena; "good" clearly more than Auto, and Auto more than "random". "Walls" are the newcomers in a hundred whom a
// boss beats more than three times; the last two columns are those of newcomers who only ever press Auto.

#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cstdio>
#include <map>
#include <new>
#include <span>

#include "PracticeLife.h"

namespace practice {
namespace {

// Ways of playing ----------------------------------------------------------------------------------------------------

using Move = std::optional<StatePvpMove>;

/// Plays a few good moves on, both sides moving by first sight, to see where they lead.
Move LookAhead(const Fight& fight, std::uint64_t luck) {
  constexpr int kMovesTried = 5, kMovesAhead = 5;
  Move best;
  double bestOutlook = 0;
  for (int i = 0; i < kMovesTried; ++i) {
    Move first = i == 0 ? ChooseMove(fight) : ChooseMove(fight, 75, luck + i), next = first;
    auto ahead = fight.WorkingCopy();
    for (GameManager* side : {&ahead->my, &ahead->enemy}) side->setSeed(luck % 1'000'000 + i);  // nobody knows the dice
    for (int n = 0; next && n <= kMovesAhead && !ahead->round.isFinish(); ++n) {
      if (!ahead->SideOf(next->userId)->move(next->from, next->act, next->targets)) break;
      next = ahead->round.isFinish() ? std::nullopt : ChooseMove(*ahead);
    }
    double outlook = first ? Outlook(*ahead->SideOf(first->userId)) : 0;
    if (first && (!best || outlook > bestOutlook)) std::tie(best, bestOutlook) = std::tuple(first, outlook);
  }
  return best;
}

constexpr const char* kWays[] = {"random", "Auto", "sensible", "+ hint", "good", "+ hint"};
enum Way { Random, Auto, Sensible, SensibleAdvised, Good, GoodAdvised, kWaysCount };
bool IsAdvised(Way way) { return way == SensibleAdvised || way == GoodAdvised; }  // brings the cards of the boss's hint

Move Choose(Way way, const Fight& fight, int autoSkill, std::uint64_t luck) {
  switch (way) {
    case Random: return ChooseMove(fight, 50, luck);
    case Auto: return ChooseMove(fight, autoSkill, luck);
    case Sensible:
    case SensibleAdvised: return ChooseMove(fight, luck % 5 == 0 ? 60 : 100, luck / 5);  // errs in every fifth move
    default: return LookAhead(fight, luck);
  }
}

// What is counted ----------------------------------------------------------------------------------------------------

constexpr int kMostBosses = 60, kEvenings = 7, kFightsOfEach = 4;
/// Where players stand at the end of each day, more or less.
constexpr int kLeagues[kEvenings] = {24, 21, 18, 14, 10, 5, 0};

/// How newcomers get past a boss.
struct Course {
  int tries = 0, beaten = 0, walls = 0, minutes = 0;
};

struct Count {
  int fights = 0, wins[kWaysCount] = {}, threeStars = 0, levels = 0;
  std::array<Course, kWaysCount> courses;  // by how they play from day to day
};

struct Wins {
  std::array<Count, kMostBosses> bosses;
  std::array<Count, kEvenings> arena;
};

// A newcomer ---------------------------------------------------------------------------------------------------------

class Newcomer : PracticeLife {
public:
  Newcomer(std::uint64_t seed, Way habit, Wins& table) : PracticeLife(seed), table(table), habit(habit) {}

  void LiveThroughAWeek() {
    for (int day = 0; day < kEvenings; ++day) {
      for (int fight = 0; fight < (day == 0 ? 24 : 15); ++fight) {
        FightSomebody();
        Improve();
        Wait(4);
      }
      TryEachWay(table.arena[day], [&](Way) {
        Me().State<Standing>().league = kLeagues[day];
        JoinArena();
      });
      if (day == 0) TakeLesson({22, 24});  // on evolution
      for (int hours : {4, 4, 12}) {
        Ask("/api/pvp/raidReward");
        SendRaidTo(SourceOfItemFor(WeakestOfSquad()));
        server.Shift(3600 * hours);
      }
      Ask("/api/pvp/raidReward");
    }
  }

private:
  void Wait(int length) {
    minutes += length;
    server.Shift(60 * length);
  }

  int Play(Way way) {
    const int autoSkill = game.Data("arena").GetInt("autoSkill");
    return PracticeLife::Play([&](const Fight& rules) { return Choose(way, rules, autoSkill, game.chance()); });
  }

  /// The next boss; after two defeats something else first, and then another try.
  void FightSomebody() {
    auto next = std::ranges::find_if(bosses, [&](const Boss& boss) { return StarsOn(MeAsIs(), boss.bossId) == 0; });
    const bool isArenaOpen = next - bosses.begin() >= 10;
    if (next == bosses.end() || pause > 0 || (!next->isFree && Me().energy < 3)) {
      --pause;
      if ((isArenaOpen && pause % 2 == 1) || Me().energy < 3) JoinArena();
      else Join(SourceOfItemFor(WeakestOfSquad()));
      Play(habit);
      return game.KeepChanges();
    }
    Count& count = table.bosses.at(next - bosses.begin());
    if (tries++ == 0) {
      TakeLessonsBefore(*next);
      TryEachWay(count, [&](Way way) {
        if (IsAdvised(way)) {
          FollowHint(*next);
          for (const Card& helper : next->helpers)
            if (Card* own = Me().FindCard(helper.cardId)) own->level = std::max(own->level, helper.level);
        }
        Join(*next);
      });
    }
    Join(*next);
    const bool isWon = Play(habit) > 0;
    if (isWon) BringNewCard(next->cardId);
    game.KeepChanges();
    if (isWon) {
      Course& course = count.courses[habit];
      ++course.beaten;
      course.tries += tries;
      course.walls += tries > 4;
      course.minutes += minutes;
      tries = 0;
      pause = habit == Sensible;  // "Get more" of what the squad lacks
    } else {
      if (next->helpers.empty()) Ask("/api/main/autoTeam");
      else FollowHint(*next);
      game.KeepChanges();
      if (tries % 2 == 0) pause = 3;
    }
  }

  /// Nothing is won or lost in these fights.
  template <class Begin>
  void TryEachWay(Count& count, const Begin& begin) {
    const int energy = Me().energy;
    const std::vector<Card> cards = MeAsIs().cards;
    const std::vector<int> squad = MeAsIs().squads.front().cards;
    for (int i = 0; i < kFightsOfEach; ++i) {
      ++count.fights;
      for (int id : squad) count.levels += Me().FindCard(id)->level;
      for (int way = 0; way < kWaysCount; ++way) {
        begin(static_cast<Way>(way));
        const int standing = Play(static_cast<Way>(way));
        count.wins[way] += standing > 0;
        count.threeStars += way == Sensible && standing >= 3;
        game.UndoChanges();
        LeaveFight(Me());
        Me().energy = energy;
        Me().cards = cards;
        Me().squads.front().cards = squad;
        game.KeepChanges();
      }
    }
  }

  /// Lessons open the shop after the third boss, and the tasks after the tenth.
  void Improve() {
    const bool hasShop = StarsOn(MeAsIs(), bosses[2].bossId) > 0, hasTasks = StarsOn(MeAsIs(), bosses[9].bossId) > 0;
    for (const char* type : {"1", "2", "3", "4", "5", "6", "7", "8", "9"}) {
      if (hasTasks) Ask("/api/task/getReward", {{"typeId", type}});
      if (hasShop) Ask("/api/shop/getDailyPrize", {{"type", type}});
    }
    if (hasShop && Me().keys >= 5) Ask("/api/shop/gacha", {{"count", std::to_string(Me().keys / 5)}});
    while (IsUpgradeDone() && ImproveSquad()) {}
    if (Me().silver > 3000) Ask("/api/shop/buyGemBundle", {{"bundleId", "1"}});
  }

  Wins& table;
  Way habit;
  int tries = 0, pause = 0, minutes = 0;
};

// The table ----------------------------------------------------------------------------------------------------------

void Print(const std::string& name, const Count& count) {
  if (count.fights == 0) return;
  std::printf("%-24s %5.1f", name.c_str(), count.levels / 4.0 / count.fights);
  for (int wins : count.wins) std::printf(" %8d", 100 * wins / count.fights);
  std::printf(" %6d", 100 * count.threeStars / count.fights);
  for (Way habit : {Sensible, Auto}) {
    const Course& course = count.courses[habit];
    if (!course.beaten) continue;
    std::printf(" %6.1f %5d", 1.0 * course.tries / course.beaten, 100 * course.walls / course.beaten);
    if (habit == Sensible) std::printf(" %7d", course.minutes / course.beaten);
  }
  std::puts("");
}

void Measure(int newcomers, int processes) {
  void* shared = mmap(nullptr, processes * sizeof(Wins), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
  Wins* tables = new (shared) Wins[processes];
  for (int process = 0; process < processes; ++process)
    if (fork() == 0) {
      for (int seed = process; seed < newcomers; seed += processes)
        for (Way habit : {Sensible, Auto}) Newcomer(1 + seed, habit, tables[process]).LiveThroughAWeek();
      _exit(0);
    }
  while (wait(nullptr) > 0) {}

  auto sum = [&](auto pick) {
    Count all;
    for (int process = 0; process < processes; ++process) {
      const Count& one = pick(tables[process]);
      all.fights += one.fights;
      for (int way = 0; way < kWaysCount; ++way) all.wins[way] += one.wins[way];
      all.threeStars += one.threeStars;
      all.levels += one.levels;
      for (int way = 0; way < kWaysCount; ++way) {
        all.courses[way].tries += one.courses[way].tries;
        all.courses[way].beaten += one.courses[way].beaten;
        all.courses[way].walls += one.courses[way].walls;
        all.courses[way].minutes += one.courses[way].minutes;
      }
    }
    return all;
  };
  std::printf("%-24s %5s", "wins in %", "level");
  for (const char* way : kWays) std::printf(" %8s", way);
  std::printf(" %6s %6s %5s %7s %6s %5s\n", "stars3", "tries", "walls", "minutes", "tries", "walls");
  Server server;
  for (const Boss& boss : AllBosses(server.World()))
    Print(std::to_string(boss.order) + " " + boss.name, sum([&](Wins& table) { return table.bosses[boss.order - 1]; }));
  for (int day = 0; day < kEvenings; ++day)
    Print("league " + std::to_string(kLeagues[day]) + ", day " + std::to_string(day + 1),
          sum([&](Wins& table) { return table.arena[day]; }));
}

}  // namespace
}  // namespace practice

int main(int count, char** words) {
  practice::Measure(count > 1 ? std::stoi(words[1]) : 24, count > 2 ? std::stoi(words[2]) : 4);
}
