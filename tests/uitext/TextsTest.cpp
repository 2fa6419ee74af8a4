/*
 * Compares the Russian and English text tables with each other, and the terms named in the XML
 * layouts with the Russian one.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <map>
#include <regex>
#include <set>

#include "engine/Files.h"
#include "text/Loc.h"

namespace {

std::map<std::string, std::string> Table(const char* language) {
  std::map<std::string, std::string> table;
  for (auto& [key, text] : Loc::ReadTable(Files::Read(std::string("assets/texts/") + language + ".txt").value()))
    table[key] = text;
  // Where a key occurs twice, the later text wins.
  return table;
}

/// What the game fills in, and the pictures: "{0}", "#GOLD#".
std::set<std::string> Places(const std::string& text) {
  // Being a set, the result ignores order and repeats.
  static const std::regex place("\\{\\d+\\}|#[A-Z_]+#");
  return {std::sregex_token_iterator(text.begin(), text.end(), place), {}};
}

TEST(Texts, EveryLanguageHasThemAll) {
  auto russian = Table("ru"), english = Table("en");
  for (auto& [key, text] : russian) {
    // Has to come before english[key], which adds a missing key with an empty text.
    EXPECT_TRUE(english.contains(key)) << key;
    EXPECT_EQ(Places(text), Places(english[key])) << key;
  }
  EXPECT_EQ(russian.size(), english.size());

  // The leading space keeps longer attribute names that merely end in "term" from matching.
  const std::regex term(" (?:term|hint)=\"([^\"]+)\"");
  for (const auto& file : std::filesystem::directory_iterator("assets/layouts")) {
    if (file.path().extension() != ".xml") continue;
    std::string layout = Files::Read(file.path()).value();
    for (std::sregex_iterator found(layout.begin(), layout.end(), term), end; found != end; ++found)
      EXPECT_TRUE(russian.contains((*found)[1])) << file.path() << ": " << (*found)[1];
  }
}

}  // namespace
