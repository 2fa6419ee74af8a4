/*
 * Times the rules of a fight with no screen or server: whole fights, questions about targets,
 * reading a fight from JSON and copying one. For the whole fights Record() first plays random ones
 * from fixed seeds and notes the moves, and Moves() then repeats them on copies of the starting
 * positions. The repetition counts on a copy taking the moves just as the recorded fight did.
 */
#include <benchmark/benchmark.h>

#include "fight/engine/Playing.h"
#include "tests/rules/RandomFight.h"

namespace {

// The side is kept as a flag and not as a pointer, because every replay happens on another copy of
// the fight.
struct RecordedMove {
  bool mine;
  std::int32_t from, act;
  Positions targets;
};

// Nobody plays on start itself: recording and replaying both work on copies, so it stays the
// position before the first move.
struct RecordedFight {
  std::shared_ptr<Fight> start;
  std::vector<RecordedMove> moves;
};

/// Fights between random squads, as players make them.
std::vector<RecordedFight> Record(int count) {
  std::vector<RecordedFight> fights;
  for (int seed = 1; seed <= count; ++seed) {
    RandomFight chance(seed);
    RecordedFight record{Fight::FromJSON(chance.Start(), 10), {}};
    auto fight = record.start->Copy();
    // A fight that does not finish is cut off after 100 moves.
    while (!fight->round.isFinish() && record.moves.size() < 100) {
      GameManager& side = fight->my.isMyTurn() ? fight->my : fight->enemy;
      StatePvpMove move = chance.AnyMove(side);
      FightLog log;
      // A refused random move is replaced by the first one possible. If there is none, or it is
      // refused too, the recording ends and keeps the moves so far.
      if (!side.move(move.from, move.act, move.targets, log)) {
        auto able = FirstMove(side);
        if (!able || !side.move(able->from, able->act, able->targets, log)) break;
        move = *able;
      }
      record.moves.push_back({&side == &fight->my, move.from, move.act, move.targets});
    }
    fights.push_back(std::move(record));
  }
  return fights;
}

/// Whole fights, move after move, with the log of each.
void Moves(benchmark::State& state) {
  const auto fights = Record(200);
  FightLog log;
  log.reserve(128);
  std::int64_t moves = 0, entries = 0;
  for (auto _ : state) {
    // Moves use a fight up, so every pass needs new copies; the clock stands still while they are
    // made.
    state.PauseTiming();
    std::vector<std::shared_ptr<Fight>> ready;
    for (const RecordedFight& record : fights) ready.push_back(record.start->Copy());
    state.ResumeTiming();
    for (std::size_t i = 0; i < fights.size(); ++i) {
      for (const RecordedMove& move : fights[i].moves) {
        // Emptied before each move, so that its size is the number of entries of this move alone.
        log.clear();
        (move.mine ? ready[i]->my : ready[i]->enemy).move(move.from, move.act, move.targets, log);
        entries += static_cast<std::int64_t>(log.size());
      }
      moves += static_cast<std::int64_t>(fights[i].moves.size());
    }
  }
  state.SetItemsProcessed(moves);
  state.counters["entries"] = static_cast<double>(entries) / static_cast<double>(moves);
}
BENCHMARK(Moves)->Unit(benchmark::kMicrosecond);

/// What a player's device asks for every card that may be played.
void Targets(benchmark::State& state) {
  RandomFight chance(7);
  auto fight = Fight::FromJSON(chance.Start(), 10);
  // One pass is fifteen questions: three for each place from 0 to 4.
  for (auto _ : state)
    for (std::int32_t from = 0; from <= 4; ++from) {
      benchmark::DoNotOptimize(fight->my.getTargets(from));
      benchmark::DoNotOptimize(fight->my.getFriendlyTargets(from));
      benchmark::DoNotOptimize(fight->my.getKilledTarget(from));
    }
}
BENCHMARK(Targets);

void ReadFight(benchmark::State& state) {
  const JSONObject start = RandomFight(7).Start();
  for (auto _ : state) benchmark::DoNotOptimize(Fight::FromJSON(start, 10));
}
BENCHMARK(ReadFight)->Unit(benchmark::kMicrosecond);

void CopyFight(benchmark::State& state) {
  const auto fight = Fight::FromJSON(RandomFight(7).Start(), 10);
  for (auto _ : state) benchmark::DoNotOptimize(fight->Copy());
}
BENCHMARK(CopyFight);

}  // namespace

BENCHMARK_MAIN();
