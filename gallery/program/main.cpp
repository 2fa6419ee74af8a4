/*
 * Reads the command line, picks exhibits, has them played and prints what was found. CommandLine
 * holds the request, Chosen and Shots turn it into exhibits and then into shots per language and
 * shape, and Run sends them to TakeAll and sums up the findings. A gallery also gets contact
 * sheets and an index page, made from the saved pictures. Mistakes in the request are thrown as
 * std::invalid_argument from wherever they are noticed, and main turns them into exit code 2.
 */
#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <map>
#include <set>
#include <thread>

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "engine/system/Console.h"
#include "engine/system/Files.h"
#include "gallery/program/Camera.h"
#include "gallery/program/Fighting.h"
#include "gallery/program/Measuring.h"
#include "gallery/program/Processes.h"
#include "gallery/program/Shot.h"

namespace gallery {
namespace {

// Also the message of the exception for a bad command line, which main prints as it stands.
constexpr const char* kUsage =
    R"(dornvale-gallery WHAT [--language ru|en|all] [--shape phone|tall|narrow|wide|all] [--jobs N]
  --shot NAME FILE            one picture; Russian on a phone unless said otherwise
  --gallery FOLDER [NAME...]  these exhibits, rooms or 'beginnings*', else all; with contact sheets and index.html
  --check [NAME...]           the same without pictures
  --wander SEED [NAME...]     on from each at random, on a bad line; --damage SEED: with damaged answers
  --cross SEED [NAME...]      taps there on a slow or broken line, and hasty ones, must end as they should
  --fight SEED [KIND...]      a fight of each kind, on an uneven line, must end with the server's result
  --list [NAME...]
  --measure [NAME...]         what their frames cost; --memory: what a long visit holds. For the build of ./play
Without --language and --shape each exhibit is played in Russian on a phone and in English on a tall one.
What is found wrong is printed, and the program then ends with 1.
)";

struct CommandLine {
  std::string what, target, language, shape;
  std::vector<std::string> names;
  // At least 1 when an option reads it, because in a Shot 0 means that it neither wanders nor
  // crosses.
  unsigned seed = 0;
  int jobs = static_cast<int>(std::thread::hardware_concurrency());

  CommandLine(int count, char** words) {
    for (int i = 1; i < count; ++i) {
      std::string word = words[i];
      // Takes the following word whatever it looks like and moves the loop past it. At the end of
      // the line it gives an empty string, which the checks below turn into usage or a default.
      auto next = [&]() -> std::string { return i + 1 < count ? words[++i] : ""; };
      if (word == "--language") language = next();
      else if (word == "--shape") shape = next();
      else if (word == "--jobs") jobs = std::atoi(next().c_str());
      else if (word == "--shot") what = word, names = {next()}, target = next();
      else if (word == "--wander" || word == "--damage" || word == "--cross" || word == "--fight")
        what = word, seed = std::max(std::atoi(next().c_str()), 1);
      else if (word == "--gallery") what = word, target = next();
      else if (word == "--check" || word == "--list" || word == "--measure" || word == "--memory") what = word;
      else if (word.starts_with("-")) throw std::invalid_argument(kUsage);
      else names.push_back(word);
    }
    if (what.empty() || (target.empty() && (what == "--shot" || what == "--gallery")))
      throw std::invalid_argument(kUsage);
    // With a language set, IsWanted falls back to the phone alone, so each exhibit is crossed once
    // by default and not in two languages.
    if (what == "--cross" && language.empty()) language = "ru";
    // The number of processors may be reported as 0, and atoi gives 0 for what isn't a number;
    // Sittings divides by this.
    jobs = std::max(jobs, 1);
    // Run changes the working directory before anything is written, so a relative path has to be
    // resolved here.
    if (!target.empty()) target = std::filesystem::absolute(target);
  }
};

// Names end up in file and folder names and, unescaped, in the index page. Two alike would
// overwrite each other's pictures.
void CheckNames() {
  std::set<std::string> known;
  for (const Exhibit& exhibit : Room::All())
    if (exhibit.name.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789-") != std::string::npos ||
        !known.insert(exhibit.name).second)
      throw std::invalid_argument(fmt::format(
          "{}: \"{}\" is taken, or has more than small letters, digits and dashes.\n", exhibit.room, exhibit.name));
}

// "map-*" means all that begin with "map-", and a lone "*" means everything. Exhibits that are
// onlyByName answer to neither a pattern nor their room, just to their full name.
bool IsMeant(const Exhibit& exhibit, std::string_view name) {
  if (exhibit.name == name) return true;
  if (exhibit.onlyByName) return false;
  return exhibit.room == name || (name.ends_with('*') && exhibit.name.starts_with(name.substr(0, name.size() - 1)));
}

// Keeps the order of the names given, and within one name that of the rooms. The pointers lead
// into what Room::All() returns, which therefore has to outlive the shots.
std::vector<const Exhibit*> Chosen(const CommandLine& line) {
  std::vector<const Exhibit*> chosen;
  for (const std::string& name : line.names.empty() ? Lines{"*"} : line.names) {
    bool isKnown = false;
    for (const Exhibit& exhibit : Room::All()) {
      if (line.what == "--shot" ? exhibit.name != name : !IsMeant(exhibit, name)) continue;
      // Set before the search for duplicates: a name whose exhibits were all chosen already is
      // still a known one.
      isKnown = true;
      if (std::ranges::find(chosen, &exhibit) == chosen.end()) chosen.push_back(&exhibit);
    }
    if (!isKnown) throw std::invalid_argument(fmt::format("There is no exhibit \"{}\"; --list lists them.\n", name));
  }
  return chosen;
}

// With neither option it is Russian on the phone and English on the tall shape. A language alone
// means the phone; a shape alone means both languages on it. An unknown word matches nothing, so
// that Shots ends with the usage.
bool IsWanted(const CommandLine& line, std::string_view language, std::string_view shape) {
  if (line.language.empty() && line.shape.empty()) return shape == (language == "ru" ? "phone" : "tall");
  return (line.language.empty() || line.language == "all" || line.language == language) &&
         (line.shape == "all" || shape == (line.shape.empty() ? "phone" : line.shape));
}

std::vector<Shot> Shots(const CommandLine& line) {
  std::vector<Shot> shots;
  for (const Exhibit* exhibit : Chosen(line))
    for (const char* language : {"ru", "en"})
      for (const Shape& shape : kShapes) {
        if (!IsWanted(line, language, shape.name)) continue;
        Shot& shot = shots.emplace_back(exhibit, language, shape);
        (line.what == "--cross" ? shot.crossing : shot.wandering) = line.seed;
        shot.isDamaged = line.what == "--damage";
        if (line.what == "--gallery") shot.file = fmt::format("{}/{}.png", line.target, shot.Name());
        // One picture is made for --shot, so the first match ends the search. Russian and the
        // phone are tried first: "--language all" still gives the Russian one.
        if (line.what != "--shot") continue;
        shot.file = line.target;
        return shots;
      }
  if (shots.empty()) throw std::invalid_argument(kUsage);
  return shots;
}

/// Each finding once, with the first pictures that show it.
Lines Summary(const std::vector<Shot>& shots, const std::vector<Lines>& findings) {
  constexpr std::size_t kNamed = 2;
  // Sorted by text, and a set of names, so a finding that one shot repeats counts once for it.
  std::map<std::string, std::set<std::string>> where;
  for (std::size_t i = 0; i < shots.size(); ++i)
    for (const std::string& finding : findings[i]) where[finding].insert(shots[i].Name());
  Lines summary;
  for (const auto& [finding, names] : where) {
    // A finding in five shots names the first two by alphabet, then "and 3 more".
    auto end = std::next(names.begin(), std::min(names.size(), kNamed));
    std::string more = names.size() > kNamed ? fmt::format(" and {} more", names.size() - kNamed) : "";
    summary.push_back(fmt::format("{}  [{}{}]", finding, fmt::join(names.begin(), end, ", "), more));
  }
  return summary;
}

/// sheets/ROOM.LANGUAGE.SHAPE-1.png ...
Lines SaveSheets(const CommandLine& line, const std::vector<Shot>& shots) {
  std::map<std::string, std::vector<const Shot*>> byStem;
  for (const Shot& shot : shots)
    byStem[fmt::format("{}/sheets/{}.{}.{}", line.target, shot.exhibit->room, shot.language, shot.shape.name)]
        .push_back(&shot);
  auto save = [&](int job) {
    // A job is known by its position in the map, which stays unchanged while the jobs run.
    const auto& [stem, some] = *std::next(byStem.begin(), job);
    // The pictures were drawn in other processes, so they are read back from their files. One that
    // can't be loaded is left out of the sheet.
    std::vector<Camera::Captioned> pictures;
    for (const Shot* shot : some)
      if (ImageRef image = Camera::Load(shot->file)) pictures.push_back({image, shot->exhibit->name});
    return Camera::SaveSheets(pictures, stem) ? Lines() : Lines{"can't write " + stem};
  };
  Lines failures;
  for (const Lines& lines : InProcesses(static_cast<int>(byStem.size()), line.jobs, save))
    failures.insert(failures.end(), lines.begin(), lines.end());
  return failures;
}

std::string IndexPage(const std::vector<Shot>& shots, const Lines& summary) {
  std::string page =
      "<!doctype html><meta charset=\"utf-8\"><title>Dornvale</title><style>"
      "body{font:14px sans-serif;background:#141a33;color:#f7e8c6}figure{display:inline-block;margin:8px}"
      "img{height:420px;display:block}</style>\n<pre>";
  // Findings may quote any text from the screen, so what would begin a tag or an entity is
  // escaped.
  for (const std::string& finding : summary)
    for (char c : finding + "\n") page += c == '<' ? "&lt;" : c == '&' ? "&amp;" : std::string(1, c);
  page += "</pre>\n";
  std::string room;
  for (const Shot& shot : shots) {
    // The exchange hands back the previous room and stores the new one, so the heading already
    // prints the new name. A room visited again later gets a second heading.
    if (std::exchange(room, shot.exhibit->room) != shot.exhibit->room) page += fmt::format("<h2>{}</h2>\n", room);
    page += fmt::format("<figure><a href=\"{0}.png\"><img src=\"{0}.png\"></a><figcaption>{0}</figcaption></figure>\n",
                        shot.Name());
  }
  return page;
}

// Without names it lists the exhibits that are onlyByName too, which "*" leaves out. A name that
// matches nothing is no error here.
int List(const CommandLine& line) {
  for (const Exhibit& exhibit : Room::All())
    if (line.names.empty() || std::ranges::any_of(line.names, [&](auto& name) { return IsMeant(exhibit, name); }))
      std::cout << fmt::format("{:<14} {:<44} {}\n", exhibit.room, exhibit.name, exhibit.situation);
  return 0;
}

// The names are kinds of fights here, so they don't go through Chosen.
int Fight(const CommandLine& line) {
  Lines findings = PlayFights(line.names, line.seed, line.jobs);
  for (const std::string& finding : findings) std::cout << finding << '\n';
  std::cout << fmt::format("fights with seed {}, findings: {}\n", line.seed, findings.size());
  return findings.empty() ? 0 : 1;
}

int Run(const CommandLine& line) {
  CheckNames();
  // Listing needs neither the console setting nor the assets, so it is done before both.
  if (line.what == "--list") return List(line);
  Console::PrintFrom(std::nullopt);                              // errors come back as findings
  std::filesystem::current_path(Files::AssetsFolder() + "/..");  // where the practice server's files are
  if (line.what == "--measure") return MeasureFrames(Chosen(line), line.jobs), 0;
  if (line.what == "--memory") return MeasureMemory(Chosen(line)), 0;
  if (line.what == "--fight") return Fight(line);
  std::vector<Shot> shots = Shots(line);
  // The pictures have to be on disk before the sheets are put together from them.
  Lines summary = Summary(shots, TakeAll(shots, line.jobs));
  if (line.what == "--gallery") {
    for (const std::string& failure : SaveSheets(line, shots)) summary.push_back(failure);
    // Written after the sheets, so that the page also tells which of those failed. Its own failure
    // can only be printed.
    if (!Files::Write(line.target + "/index.html", IndexPage(shots, summary)))
      summary.push_back("can't write the index");
  }
  for (const std::string& finding : summary) std::cout << finding << '\n';
  std::cout << fmt::format("pictures: {}, findings: {}\n", shots.size(), summary.size());
  return summary.empty() ? 0 : 1;
}

}  // namespace
}  // namespace gallery

// The command line is read inside the try as well, so its complaints end here too. The program
// returns 0 when nothing was found, 1 with findings and 2 for a bad request.
int main(int count, char** words) {
  try {
    return gallery::Run({count, words});
  } catch (const std::invalid_argument& error) {
    std::cerr << error.what();
    return 2;
  }
}
