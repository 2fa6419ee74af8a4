#pragma once

#include <string>
#include <string_view>
#include <vector>

/// The texts that players read. Each is looked up by its key, the Russian source text, in the table of the current
/// language; `assets/texts/` holds a table for each room and language.
namespace Loc {

/// The text in the current language; empty when the table doesn't hold the key.
const std::string& Get(std::string_view key);
/// The same on one line.
std::string GetWithoutN(std::string_view key);
/// What a label shows for its term: a missing text shows its key.
std::string Label(std::string_view key);

/// Takes over a table from the content of its file; a second file of the same language adds to the first.
void AddTable(const std::string& language, std::string_view content);
/// The "ru.txt" and "en.txt" of every room in this folder.
void AddTables(const std::string& folder);
/// Makes a language the current one. Without a table of that name everything stays as it was.
bool SetLanguage(const std::string& language);

/// Every key that was asked for in vain, as "language: key".
std::vector<std::string> Missing();

/// One line of a table.
struct Entry {
  std::string key, text;
};
std::vector<Entry> ReadTable(std::string_view content);

}  // namespace Loc
