#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <set>
#include <sstream>

#include "text/Loc.h"

namespace {

std::string Read(const std::filesystem::path& file) {
  std::stringstream content;
  content << std::ifstream(file).rdbuf();
  return content.str();
}

std::map<std::string, std::string> Table(const char* file) {
  std::map<std::string, std::string> table;
  for (auto& [key, text] : Loc::ReadTable(Read(file))) table[key] = text;
  return table;
}

/// What the game fills in, and the pictures: "{0}", "#GOLD#".
std::set<std::string> Places(const std::string& text) {
  static const std::regex place("\\{\\d+\\}|#[A-Z_]+#");
  return {std::sregex_token_iterator(text.begin(), text.end(), place), {}};
}

}  // namespace

TEST(Tables, BothLanguagesSayTheSame) {
  auto russian = Table("assets/texts/ru.txt"), english = Table("assets/texts/en.txt");
  ASSERT_FALSE(russian.empty());
  for (auto& [key, text] : russian) {
    EXPECT_TRUE(english.contains(key)) << key;
    EXPECT_EQ(Places(text), Places(english[key])) << key;
  }
  EXPECT_EQ(russian.size(), english.size());
}

TEST(Tables, HoldWhatTheLayoutsShow) {
  auto texts = Table("assets/texts/ru.txt");
  const std::regex term(" (?:term|hint)=\"([^\"]+)\"");
  for (const auto& file : std::filesystem::directory_iterator("assets/layouts")) {
    if (file.path().extension() != ".xml") continue;
    std::string layout = Read(file.path());
    for (std::sregex_iterator found(layout.begin(), layout.end(), term), end; found != end; ++found)
      EXPECT_TRUE(texts.contains((*found)[1])) << file.path() << ": " << (*found)[1];
  }
}
