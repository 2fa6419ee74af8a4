#pragma once

#include <memory>
#include <random>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "practice/Options.h"
#include "practice/Player.h"
#include "practice/Table.h"

namespace practice {

class Catalog;
class Store;

/// The world behind the answers: all that is kept, the time, the dice and the data files.
///
/// What it hands out without `const` counts as touched: it is stored when the operation ends, or put back when that is
/// refused. So keep ids, not pointers, and go through many rows by `All` and `Players`, which touch nothing.
class Game {
public:
  /// Goes on with the world in the store, or sets up the situation. A store that can't be read is set aside.
  explicit Game(Options options);
  ~Game();

  const Options options;

  /// What an area keeps once for the whole world; it begins as `T{}`. For what grows with the world, use rows.
  template <class T>
  T& State() {
    return TableOf<T>().FindOrAdd(0);
  }

  /// Rows: clans, letters, fights. `T` has a field `Id id`, which `Add` counts from 1 and never gives twice.
  template <class T>
  T& Add(T row) {
    Id id = row.id = NextId(kTableOf<T>);
    return TableOf<T>().Put(id, std::move(row));
  }
  template <class T>
  T* Find(Id id) {
    return TableOf<T>().Find(id);
  }
  template <class T>
  void Remove(Id id) {
    TableOf<T>().Remove(id);
  }
  template <class T>
  const std::map<Id, T>& All() {
    return TableOf<T>().Rows();
  }

  /// A player like the hero of that situation.
  Player& NewPlayer(const std::string& situation = "new");
  /// A player with these keys, as a situation would write them.
  Player& AddPlayer(const JSONObject& keys);
  /// What a player is called before choosing a name.
  static std::string NumberedName(Id player, const std::string& language);
  const std::map<Id, Player>& Players() { return All<Player>(); }
  Player* PlayerById(Id id) { return Find<Player>(id); }
  Player* PlayerByToken(const std::string& token);
  /// Among those who have chosen a name.
  Player* PlayerByName(const std::string& name);
  Player* PlayerByAccount(const std::string& kind, const std::string& account);
  /// A player by the situation's name for them. `Named` throws when there is none.
  Player* FindNamed(const std::string& role);
  Player& Named(const std::string& role);
  /// The situation's own player; where it has none, the first `NewPlayer`.
  Player& Hero() { return Named("hero"); }
  /// Who a client without a token becomes.
  Player& Newcomer();

  /// The world's Unix time in seconds. Keep moments of it, never seconds left.
  std::int64_t Time();
  /// Until a moment; 0 when it is past.
  int SecondsUntil(std::int64_t moment);
  /// Moves the world's time for good.
  void Shift(std::int64_t seconds);
  /// Seconds that no shift moves, for fights and searches, where somebody is waiting. They never run back, whatever
  /// becomes of the machine's clock.
  double RealTime();

  /// A file of the data folder without its ending: Data("cards").
  JSONObject Data(const std::string& name);
  /// The same in one language: every {"ru": ..., "en": ...} becomes the text of that language.
  JSONObject Data(const std::string& name, std::string_view language);
  Catalog& Cards() { return *catalog; }

  std::mt19937_64 chance;
  /// From 0 to `below` - 1.
  int Roll(int below) { return static_cast<int>(chance() % below); }

  /// The end of an operation. When the store can't be written, all is undone and `Store::Failed` is thrown.
  void KeepChanges();
  void UndoChanges();
  /// As after a restart of the server: nothing is left but what is kept.
  void Restart();
  /// All that is kept, by type and id: for a look at it, and for tests.
  JSONObject Dump();

private:
  friend struct Player;

  template <class T>
  Table<T>& TableOf() {
    return static_cast<Table<T>&>(*tables[kTableOf<T>]);
  }
  Id NextId(std::size_t table);
  void Clear();
  bool Load();
  void SetUp();
  void Index(const Player& player);
  void IndexTouchedPlayers();
  Player* LookUp(const std::string& key);
  void KeepClock();

  std::vector<std::unique_ptr<AnyTable>> tables;
  std::unordered_map<std::string, Id> playerIndex;  // by token, name and account; an entry may be out of date
  std::unordered_map<std::string, JSONObject> data;
  std::unique_ptr<Catalog> catalog;
  std::unique_ptr<Store> store;
  double latestMoment = 0;  // that was told
  double setBack = 0;       // seconds by which the world is ahead of the machine's clock
};

template <class T>
T& Player::State() {
  return game->TableOf<T>().FindOrAdd(id);
}

template <class T>
const T& Player::State() const {
  static const T untouched{};
  auto found = game->All<T>().find(id);
  return found == game->All<T>().end() ? untouched : found->second;
}

}  // namespace practice
