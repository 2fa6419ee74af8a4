// The tables in assets/texts/: what a translator or a new screen may have forgotten.

#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <set>
#include <sstream>

#include <gmock/gmock.h>

#include "text/Loc.h"

using testing::IsEmpty;

namespace {

using Problems = std::vector<std::string>;

// A file that cannot be opened reads as empty text, so a folder without the language's file just
// adds nothing to its table.
std::string Read(const std::filesystem::path& file) {
  std::ostringstream content;
  content << std::ifstream(file).rdbuf();
  return content.str();
}

// Joins the files of all folders into one table. The first text of a key is kept, and a later one
// is reported only if it differs. The path is relative, so the tests must run from the project's
// root.
std::map<std::string, std::string> Table(const std::string& language, Problems& problems) {
  std::map<std::string, std::string> table;
  for (const auto& room : std::filesystem::directory_iterator("assets/texts"))
    for (auto& [key, text] : Loc::ReadTable(Read(room.path() / (language + ".txt"))))
      if (table.emplace(key, text).first->second != text) problems.push_back("two texts in " + language + ": " + key);
  // Without this an empty table could let later checks pass with nothing compared.
  EXPECT_FALSE(table.empty()) << language;
  return table;
}

// A set, so a translation may reorder or repeat its places: "{1} of {0}" matches "{0}: {1}", but
// not "{0}".
std::set<std::string> Places(const std::string& text) {
  static const std::regex place("\\{[0-9]+\\}");
  return {std::sregex_token_iterator(text.begin(), text.end(), place), std::sregex_token_iterator()};
}

}  // namespace

TEST(Tables, HoldTheSameTextsInBothLanguages) {
  Problems problems;
  auto russian = Table("ru", problems), english = Table("en", problems);
  for (auto& [key, text] : russian) {
    if (!english.contains(key)) problems.push_back("not in en: " + key);
    else if (Places(text) != Places(english[key])) problems.push_back("other places in en: " + key);
  }
  // Only absent keys are left to find here, since the places of shared keys were compared above.
  for (auto& [key, text] : english)
    if (!russian.contains(key)) problems.push_back("not in ru: " + key);
  EXPECT_THAT(problems, IsEmpty());
}

TEST(Tables, HoldEveryTextThatCodeAndLayoutsAskFor) {
  Problems problems;
  // One language is enough, because the test above holds both to the same keys.
  auto russian = Table("ru", problems);
  // Finds only calls whose whole argument is one literal. A key put together at run time is not
  // seen and has to be checked by hand.
  const std::regex inCode(R"re(Loc::(?:Get|GetWithoutN|Label)\(\s*"((?:[^"\\]|\\.)*)"\s*\))re");
  // The leading space keeps longer attribute names that merely end in these words from matching.
  const std::regex inLayouts(R"re( (?:term|hint)="([^"]*)")re");
  for (const char* folder : {"src", "assets/layouts"}) {
    if (!std::filesystem::exists(folder)) continue;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
      auto kind = entry.path().extension();
      if (kind != ".cpp" && kind != ".h" && kind != ".xml") continue;
      std::string content = Read(entry.path());
      const std::regex& pattern = kind == ".xml" ? inLayouts : inCode;
      for (std::sregex_iterator found(content.begin(), content.end(), pattern), end; found != end; ++found) {
        // In a source file a line break in a key is a backslash and an n, so it is turned into a
        // real one before the lookup.
        std::string key = std::regex_replace((*found)[1].str(), std::regex(R"(\\n)"), "\n");
        if (!key.empty() && !russian.contains(key)) problems.push_back(entry.path().string() + ": " + key);
      }
    }
  }
  EXPECT_THAT(problems, IsEmpty());
}
