/*
 * Plays exhibits in hidden games and gathers, for each shot, the lines that tell what is wrong
 * with it. TakeAll deals the shots into sittings that begin alike, TakeTogether starts one game
 * per sitting, and from there each shot goes on in a process of its own as a picture, a wandering
 * or a crossing. Findings travel between processes as text, so a shot's place and a tab lead each
 * line until TakeAll sorts them back. Each shot first moves to its own copy of the data and cache
 * folders.
 */
#include "gallery/program/Shot.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <map>

#include <fmt/format.h>

#include "base/Numbers.h"
#include "engine/layout/Layout.h"
#include "engine/system/Files.h"
#include "engine/system/SettingsStore.h"
#include "engine/system/Window.h"
#include "gallery/program/Camera.h"
#include "gallery/program/Crossing.h"
#include "harness/Inspection.h"
#include "harness/Problems.h"
#include "harness/Wanderer.h"
#include "practice/Game.h"
#include "practice/clan/Clan.h"

namespace gallery {
namespace {

/// So that what one branch of a game stores, the others don't find.
void UseOwnDevice(const std::string& name) {
  auto copied = [&](const std::string& folder) {
    std::error_code none;  // a folder comes with its first file
    std::filesystem::copy(folder, folder + "-" + name, std::filesystem::copy_options::recursive, none);
    return folder + "-" + name;
  };
  // Saved before the copying, so that settings still held in memory are in the copy too.
  SettingsStore::Save();
  Files::SetDataFolder(copied(Files::DataFolder()));
  Files::SetCacheFolder(copied(Files::CacheFolder()));
}

// An exception ends the steps but not the shot: its text becomes a finding, and the picture is
// taken of whatever is on the screen by then.
Lines Take(const Shot& shot, HeadlessGame& game) {
  const auto& [exhibit, language, shape, file, wandering, isDamaged, crossing] = shot;
  Lines findings;
  try {
    UseOwnDevice(exhibit->name);
    for (const Step& step : exhibit->steps) {
      step.act(game);
      if (step.settles) game.Settle();
    }
    std::vector<std::string> names;
    for (const auto& [id, player] : game.Practice().Players()) names.push_back(player.name);
    for (const auto& [id, clan] : game.Practice().All<practice::Clan>()) names.push_back(clan.name);
    findings = InspectScreen(language == "en", names);
  } catch (const std::exception& error) {
    findings = {std::string("the way there ended: ") + error.what()};
  }

  ImageRef picture = Camera::Take();  // also when nobody keeps it: drawing may fail
  std::string strips = std::filesystem::path(file).replace_extension("film");
  // The strips are tried only once the picture is saved, and a failure of either gives the same
  // single finding. With an empty file name nothing is written.
  if (!file.empty() && !(Camera::Save(picture, file) && Camera::SaveSheets(Camera::Filmed(), strips)))
    findings.push_back("can't write " + file);

  // Collected after the picture, so that problems met while drawing it count too.
  Problems::Finish();
  for (const std::string& problem : Problems::Take()) findings.push_back(problem);
  for (const std::string& field : Layout::Unplaced()) findings.push_back("field without a place: " + field);
  // Done last, so that it covers the findings of all sources above. The allowed text may stand
  // anywhere in a finding, and an empty one would match them all.
  for (const std::string& allowed : exhibit->allowed)
    std::erase_if(findings, [&](const std::string& finding) { return finding.find(allowed) != finding.npos; });
  return findings;
}

// Plays the steps up to the last taps on a sound game and leaves those taps to the wanderer as a
// function. With five steps of which the last two are taps, sound is 3; if the fifth is no tap,
// sound stays 5 and all steps are played here.
Lines Wander(const Shot& shot, HeadlessGame& game) {
  constexpr int kSteps = 20, kTroubledTaps = 2;
  const std::vector<Step>& steps = shot.exhibit->steps;
  UseOwnDevice(shot.exhibit->name);
  // The name's hash gives the shots of one run different seeds, though they share the number from
  // the command line.
  Wanderer wanderer(game, shot.wandering + std::hash<std::string>()(shot.Name()));
  // Being set is enough; the variable may even be empty.
  wanderer.isTalkative = std::getenv("TELL");
  wanderer.damagesAnswers = shot.isDamaged;
  // The trouble begins with the last taps. An exhibit's own code counts on a sound game, so it comes before.
  std::size_t sound = steps.size();
  while (sound > 0 && steps.size() - sound < kTroubledTaps && steps[sound - 1].isTap) --sound;
  for (std::size_t i = 0; i < sound; ++i) {
    steps[i].act(game);
    // The very last step isn't settled here: lastTaps does that, within the part handed to the
    // wanderer.
    if (steps[i].settles && (i + 1 < steps.size())) game.Settle();
  }
  auto lastTaps = [&] {
    for (std::size_t i = sound; i < steps.size(); ++i) steps[i].act(game), game.Settle(3);
    if (sound == steps.size()) game.Settle(3);
    Camera::Take();
  };
  wanderer.StrayAfter(lastTaps, kSteps);
  Lines findings = Problems::Take();
  // Only the first finding is looked at, but in a dead end the whole list is dropped with it.
  bool isLost = !findings.empty() && findings.front().starts_with("there is no way");
  return isLost && shot.exhibit->isDeadEnd ? Lines() : findings;
}

Lines Cross(const Shot& shot, HeadlessGame& game) {
  constexpr int kPairs = 6;
  UseOwnDevice(shot.exhibit->name);
  for (const Step& step : shot.exhibit->steps) {
    step.act(game);
    if (step.settles) game.Settle();
  }
  const unsigned seed = shot.crossing + std::hash<std::string>()(shot.Name());
  // Each job plays from the same place in its own process, one after another, so what one does to
  // the game doesn't reach the next. The first tries 6 pairs, the second 3.
  auto attempt = [&](int job) {
    return job == 0   ? TryCrossings(game, seed, kPairs)
           : job == 1 ? TryBreaks(game, seed, kPairs / 2)
                      : TryImpatience(game, seed);
  };
  Lines findings;
  for (const Lines& some : InProcesses(3, 1, attempt, Ending::Abrupt))
    findings.insert(findings.end(), some.begin(), some.end());
  return findings;
}

/// The places of shots that begin alike, in small groups so that all processors have work to the end. Taps cross for
/// much longer than a game takes to start.
std::vector<std::vector<int>> Sittings(const std::vector<Shot>& shots, int atOnce) {
  // With 8 at once, 100 shots give groups of up to 100 / 16 = 6, 10 shots give groups of 1, and
  // 400 stop at 24. There must be at least one shot, and atOnce must be above zero.
  const std::size_t most = shots.front().crossing ? 1 : std::clamp<std::size_t>(shots.size() / (2 * atOnce), 1, 24);
  // For each way to begin, the sitting that still takes shots. A full one stays in the list, and
  // its entry moves on to a new one.
  std::map<std::string, std::size_t> open;
  std::vector<std::vector<int>> sittings;
  for (int i = 0; i < std::ssize(shots); ++i) {
    const Shot& shot = shots[i];
    std::string start =
        fmt::format("{} {} {} {}", shot.exhibit->situation, shot.exhibit->fromLaunch, shot.language, shot.shape.name);
    auto [sitting, isNew] = open.try_emplace(start);
    // A new entry holds 0, which is no sitting of its own yet, so isNew has to be asked first.
    if (isNew || sittings[sitting->second].size() == most) {
      sitting->second = sittings.size();
      sittings.emplace_back();
    }
    sittings[sitting->second].push_back(i);
  }
  std::ranges::sort(sittings, std::greater(), &std::vector<int>::size);
  return sittings;
}

/// Each line begins with the place of its shot and a tab.
Lines TakeTogether(const std::vector<Shot>& shots, const std::vector<int>& sitting) {
  // Any shot of the sitting would do, since Sittings groups by all that is read from it here:
  // situation, launch, language and shape.
  const Shot& first = shots[sitting.front()];
  Window::Open({.width = first.shape.width, .height = first.shape.height, .hidden = true});
  HeadlessGame game(first.exhibit->situation, {.language = first.language, .start = false});
  if (first.exhibit->fromLaunch) game.Launch();
  else game.Start();
  if (sitting.size() > 1) Camera::Take();  // what all will show is drawn once

  Lines said;
  auto take = [&](int job) {
    // Crossing goes before wandering; a shot with neither seed gets its plain picture.
    return (first.crossing ? Cross : first.wandering ? Wander : Take)(shots[sitting[job]], game);
  };
  std::vector<Lines> findings = InProcesses(static_cast<int>(sitting.size()), 1, take, Ending::Abrupt);
  for (std::size_t job = 0; job < sitting.size(); ++job)
    for (const std::string& finding : findings[job]) said.push_back(fmt::format("{}\t{}", sitting[job], finding));
  return said;
}

}  // namespace

std::string Shot::Name() const { return fmt::format("{}.{}.{}", exhibit->name, language, shape.name); }

// Returns one list per shot, in the order of the shots, however the sittings were dealt out. A
// sitting plays its own shots one at a time, so atOnce bounds how many are played together.
std::vector<Lines> TakeAll(const std::vector<Shot>& shots, int atOnce) {
  const std::vector<std::vector<int>> sittings = Sittings(shots, atOnce);
  auto take = [&](int job) {
    try {
      return TakeTogether(shots, sittings[job]);
    } catch (const std::exception& error) {
      return Lines{std::string("the game didn't start: ") + error.what()};
    }
  };
  const std::vector<Lines> said = InProcesses(static_cast<int>(sittings.size()), atOnce, take);
  std::vector<Lines> findings(shots.size());
  for (std::size_t job = 0; job < said.size(); ++job)
    for (const std::string& line : said[job]) {
      std::size_t tab = line.find('\t');
      // "7\tcan't write a.png" goes to shot 7 without its number. A line with no number in front,
      // such as that of a failed start, goes whole to the first shot of its sitting.
      std::optional<int> shot = tab == line.npos ? std::nullopt : ParseInt(line.substr(0, tab));
      findings[shot.value_or(sittings[job].front())].push_back(shot ? line.substr(tab + 1) : line);
    }
  return findings;
}

}  // namespace gallery
