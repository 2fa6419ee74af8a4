/*
 * Builds one card answer of at least five million bytes and times two things with it: parsing the
 * text alone, and parsing it and handing the result to CardDataCollection. Both benchmarks take
 * the text from Answer(), which builds it on its first call and keeps it until the process ends.
 * Since they read the same bytes and both report bytes processed, their throughputs can be
 * compared directly.
 */
#include <benchmark/benchmark.h>

#include <string>

#include "data/CardDataCollection.h"

namespace {

/// The answer of "/api/main/cards" as large as it may ever get: texts and a hundred levels for every card.
std::string DefinitionsAnswer(std::size_t bytes) {
  std::string cards, experience;
  int count = 0;
  // The size is checked only between cards and counts only their own text, so the last card
  // overshoots and the finished answer is larger than asked for.
  for (; cards.size() < bytes; ++count) {
    JSONArray stats;
    for (int level = 1; level <= 100; ++level)
      stats.Add(JSONObject().Add("attack", 3 + level).Add("power", level / 2).Add("health", 10 + 3 * level));
    JSONObject card;
    card.Add("cardId", count).Add("name", "Страж Северных Ворот " + std::to_string(count));
    for (const char* key : {"baseHealth", "baseAttack", "baseRange", "startHealth", "startAttack", "startPower",
                            "attackType", "targetsCount", "quality", "evolution", "castTargetsCount", "castMaxTimes",
                            "castPower", "castSubPower", "particles"})
      card.Add(key, count % 40);
    for (const char* key : {"descriptionAttack", "description", "descriptionBattle"})
      card.Add(key, "Наносит %%ATTACK%% урона выбранной карте врага, а если та под щитом, то и её соседям.[br]");
    card.Add("canCast", true).Add("shield", false).Add("hidePower", false).Add("view", false);
    card.Add("castType", "aoeAfterAttack").Add("filter", "melee").Add("criticalType", "damage").Add("stats", stats);
    cards += (count ? "," : "") + card.ToString();
  }
  // Levels 0, 1, 2 and 3 give 0, 10, 40 and 90, up to 98010 for level 99.
  for (int level = 0; level < 100; ++level) experience += (level ? "," : "") + std::to_string(level * level * 10);
  return "{\"cards\":[" + cards + "],\"cardsSize\":" + std::to_string(count) + ",\"expCards\":[" + experience + "]}";
}

const std::string& Answer() {
  static const std::string answer = DefinitionsAnswer(5'000'000);
  return answer;
}

void ParseAnswer(benchmark::State& state) {
  // Called once ahead of the loop, so that building the text is not timed as part of the first
  // pass.
  Answer();
  for (auto _ : state) benchmark::DoNotOptimize(JSONObject::Parse(Answer()));
  state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * Answer().size()));
}

/// From text to definitions, the answer thrown away again.
void ReadDefinitions(benchmark::State& state) {
  int language = 0;
  // The number grows with each pass, so no two calls within one run get the same one.
  for (auto _ : state) CardDataCollection::Init(JSONObject::Parse(Answer()), ++language);
  if (!CardDataCollection::IsLoaded()) state.SkipWithError("the definitions were not read");
  state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * Answer().size()));
}

BENCHMARK(ParseAnswer)->Unit(benchmark::kMillisecond);
BENCHMARK(ReadDefinitions)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
