/*
 * Keeps JSON texts by kind and id in one SQLite table. The constructor creates the file if need
 * be, opens it for this process alone, has it checked and prepares the statements that `Put` and
 * `Erase` run again and again. `Check` turns SQLite's error codes into `Failed` or `Damaged`, and
 * such a throw is what makes `Transaction` roll back.
 */
#include "practice/Store.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <sqlite3.h>
#include <sys/stat.h>
#include <unistd.h>

#include <filesystem>

namespace practice {
namespace {

// The view points into memory of SQLite and ends with the next step, reset or finalize of the
// statement, so whoever needs the text longer must copy it.
std::string_view Text(sqlite3_stmt* row, int column) {
  const char* letters = reinterpret_cast<const char*>(sqlite3_column_text(row, column));
  return std::string_view(letters, sqlite3_column_bytes(row, column));
}

}  // namespace

void Store::Close::operator()(sqlite3* database) const { sqlite3_close(database); }
void Store::Close::operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }

Store::Store(const std::string& file) : file(file) {
  // Tokens lie in it. SQLite gives its journal the permissions of the file.
  if (int created = open(file.c_str(), O_CREAT | O_EXCL | O_WRONLY, S_IRUSR | S_IWUSR); created >= 0) close(created);
  sqlite3* opened = nullptr;
  int result = sqlite3_open_v2(file.c_str(), &opened, SQLITE_OPEN_READWRITE, nullptr);
  // Owned before the check: SQLite usually gives a handle even when opening fails, which must be
  // closed and from which `Check` reads the message.
  database.reset(opened);
  Check(result);
  Run("PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL;"
      "CREATE TABLE IF NOT EXISTS kept (kind TEXT NOT NULL, id INTEGER NOT NULL, json TEXT NOT NULL,"
      "                                 PRIMARY KEY (kind, id))");
  // Reading the rows doesn't find a damaged index, and with one nothing can be written. It takes 3 s for a gigabyte.
  Statement check = Prepare("PRAGMA integrity_check(1)");
  Check(sqlite3_step(check.get()));
  if (std::string_view found = Text(check.get(), 0); found != "ok") throw Damaged(fmt::format("{}: {}", file, found));
  // A row that was touched but is the same costs no write.
  put = Prepare("INSERT INTO kept VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET json = ?3 WHERE json <> ?3");
  erase = Prepare("DELETE FROM kept WHERE kind = ?1 AND id = ?2");
}

int Store::Check(int result) const {
  if (result == SQLITE_OK || result == SQLITE_ROW || result == SQLITE_DONE) return result;
  if (result == SQLITE_BUSY) throw Failed(file + " is in use by another server");
  std::string what = file + ": " + sqlite3_errmsg(database.get());
  if (result == SQLITE_CORRUPT || result == SQLITE_NOTADB || result == SQLITE_ERROR) throw Damaged(what);
  throw Failed(what);
}

void Store::Run(const char* sql) { Check(sqlite3_exec(database.get(), sql, nullptr, nullptr, nullptr)); }

// Binds the first two parameters; a third must be bound before. `kind` isn't copied, so it has to
// live until the step is done.
void Store::Run(const Statement& statement, std::string_view kind, std::int64_t id) {
  sqlite3_bind_text(statement.get(), 1, kind.data(), static_cast<int>(kind.size()), SQLITE_STATIC);
  sqlite3_bind_int64(statement.get(), 2, id);
  sqlite3_step(statement.get());
  Check(sqlite3_reset(statement.get()));  // tells how the step went
}

Store::Statement Store::Prepare(const char* sql) {
  sqlite3_stmt* statement = nullptr;
  Check(sqlite3_prepare_v2(database.get(), sql, -1, &statement, nullptr));
  return Statement(statement);
}

void Store::ForEachRow(const std::function<void(std::string_view, std::int64_t, std::string_view)>& visit) {
  Statement all = Prepare("SELECT kind, id, json FROM kept");
  while (Check(sqlite3_step(all.get())) == SQLITE_ROW)
    visit(Text(all.get(), 0), sqlite3_column_int64(all.get(), 1), Text(all.get(), 2));
}

// Can't be nested, as SQLite refuses a BEGIN within a transaction. An exception from `changes`
// undoes everything and is passed on.
void Store::Transaction(const std::function<void()>& changes) {
  try {
    Run("BEGIN");
    changes();
    Run("COMMIT");
  } catch (...) {
    sqlite3_exec(database.get(), "ROLLBACK", nullptr, nullptr, nullptr);  // a full disk has done that already
    throw;
  }
}

void Store::Put(std::string_view kind, std::int64_t id, std::string_view text) {
  sqlite3_bind_text64(put.get(), 3, text.data(), text.size(), SQLITE_STATIC, SQLITE_UTF8);
  Run(put, kind, id);
}

void Store::Erase(std::string_view kind, std::int64_t id) { Run(erase, kind, id); }

void Store::EmptyJournal() {
  sqlite3_wal_checkpoint_v2(database.get(), nullptr, SQLITE_CHECKPOINT_TRUNCATE, nullptr, nullptr);
}

std::string Store::SetAside(const std::string& file) {
  namespace fs = std::filesystem;
  std::string aside = file + ".unreadable";
  // For "world" it tries "world.unreadable", then "world.unreadable-2", and so on until a name is
  // free.
  for (int number = 2; fs::exists(aside); ++number) aside = file + ".unreadable-" + std::to_string(number);
  // SQLite finds a journal by the name of its file. Moved first, it can't be left behind for a new
  // file of the old name.
  if (fs::exists(file + "-wal")) fs::rename(file + "-wal", aside + "-wal");
  fs::rename(file, aside);
  return aside;
}

}  // namespace practice
