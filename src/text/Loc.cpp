/*
 * Keeps one table of texts per language and looks keys up in the current one. Tables are parsed
 * line by line, merged by language and stay for the life of the program. The first table added
 * makes its language current until another is chosen, and lookups that fail are collected for a
 * later report.
 */
#include "text/Loc.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <sstream>

namespace {

using Table = std::map<std::string, std::string, std::less<>>;

std::map<std::string, Table> tables;
// Points into `tables`. Nodes of a std::map don't move when others are added, so it stays valid as
// long as no language is erased.
const std::pair<const std::string, Table>* current = nullptr;
std::set<std::string> missing;

std::string_view Trim(std::string_view text) {
  auto blank = " \t\r";
  auto from = text.find_first_not_of(blank);
  return from == text.npos ? "" : text.substr(from, text.find_last_not_of(blank) + 1 - from);
}

// Turns a backslash followed by "n" into one real line break, since an entry has to fit on one
// line of its file.
std::string WithLineBreaks(std::string_view text) {
  std::string result;
  for (std::size_t at = 0; at < text.size(); ++at) {
    if (text.substr(at, 2) == "\\n") {
      result += '\n';
      ++at;
    } else {
      result += text[at];
    }
  }
  return result;
}

}  // namespace

std::vector<Loc::Entry> Loc::ReadTable(std::string_view content) {
  if (content.starts_with("\xEF\xBB\xBF")) content.remove_prefix(3);  // some editors put this mark first
  std::vector<Entry> entries;
  while (!content.empty()) {
    std::string_view line = content.substr(0, content.find('\n'));
    // The last line may lack a line break, so the step is capped at what is left.
    content.remove_prefix(std::min(line.size() + 1, content.size()));
    line = Trim(line);
    if (line.empty() || line.starts_with('#')) continue;
    // The blanks belong to the sign: a key may hold a bare "=". A line without the sign is its own
    // key and text.
    auto sign = line.find(" = ");
    if (sign == line.npos) {
      entries.push_back({WithLineBreaks(line), WithLineBreaks(line)});
    } else {
      entries.push_back({WithLineBreaks(Trim(line.substr(0, sign))), WithLineBreaks(Trim(line.substr(sign + 3)))});
    }
  }
  return entries;
}

void Loc::AddTable(const std::string& language, std::string_view content) {
  auto& named = *tables.try_emplace(language).first;
  for (auto& [key, text] : ReadTable(content)) named.second[key] = text;
  if (!current) current = &named;
}

void Loc::AddTables(const std::string& folder) {
  // Russian comes first, so it becomes the current language if none was set before.
  for (auto [language, file] : {std::pair("Russian", "ru.txt"), {"English", "en.txt"}}) {
    std::error_code unreadable;
    for (const auto& room : std::filesystem::directory_iterator(folder, unreadable)) {
      std::ostringstream content;
      // A room without this file yields empty content, which adds no entries.
      content << std::ifstream(room.path() / file).rdbuf();
      AddTable(language, content.str());
    }
  }
}

bool Loc::SetLanguage(const std::string& language) {
  auto found = tables.find(language);
  if (found == tables.end()) return false;
  current = &*found;
  return true;
}

const std::string& Loc::Get(std::string_view key) {
  static const std::string nothing;
  if (current) {
    auto found = current->second.find(key);
    if (found != current->second.end()) return found->second;
  }
  // The set keeps a key that is asked for repeatedly only once.
  if (!key.empty()) missing.insert((current ? current->first : "no language") + ": " + std::string(key));
  return nothing;
}

std::string Loc::GetWithoutN(std::string_view key) {
  std::string text = Get(key);
  // Breaks vanish without a blank in their place, so words that only a break separates run
  // together.
  std::erase(text, '\n');
  return text;
}

std::string Loc::Label(std::string_view key) {
  if (key.ends_with('\r')) key.remove_suffix(1);
  const std::string& text = Get(key);
  return text.empty() ? std::string(key) : text;
}

std::vector<std::string> Loc::Missing() { return {missing.begin(), missing.end()}; }
