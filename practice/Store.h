#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>

struct sqlite3;
struct sqlite3_stmt;

namespace practice {

/// The world on disk: an SQLite file of JSON texts by kind and id, which only its owner may read and only one server
/// may have open.
class Store {
public:
  /// It can't be used now: the disk is full, another server has it.
  struct Failed : std::runtime_error {
    using runtime_error::runtime_error;
  };
  /// What is in the file is no world.
  struct Damaged : Failed {
    using Failed::Failed;
  };

  explicit Store(const std::string& file);

  void ForEachRow(const std::function<void(std::string_view kind, std::int64_t id, std::string_view text)>& visit);

  /// All that `changes` puts and erases is on the disk afterwards, or nothing of it and `Failed` is thrown.
  void Transaction(const std::function<void()>& changes);
  void Put(std::string_view kind, std::int64_t id, std::string_view text);
  void Erase(std::string_view kind, std::int64_t id);

  /// Moves what lies in the journal into the file, where damage to the journal can't reach it.
  void EmptyJournal();

  /// Moves a file that nobody has open out of the way, and gives its new name.
  static std::string SetAside(const std::string& file);

private:
  struct Close {
    void operator()(sqlite3* database) const;
    void operator()(sqlite3_stmt* statement) const;
  };
  using Statement = std::unique_ptr<sqlite3_stmt, Close>;

  int Check(int result) const;
  void Run(const char* sql);
  void Run(const Statement& statement, std::string_view kind, std::int64_t id);
  Statement Prepare(const char* sql);

  std::string file;
  std::unique_ptr<sqlite3, Close> database;
  Statement put, erase;
};

}  // namespace practice
