#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <typeinfo>
#include <vector>

#include "practice/Kept.h"

namespace practice {

class Game;
using Id = std::int64_t;

/// What the game asks of a table without knowing what is in it.
class AnyTable {
public:
  /// A null value stands for a row that is gone.
  using Visitor = std::function<void(Id, const JSONValue&)>;

  virtual ~AnyTable() = default;
  virtual void Load(Id id, const JSONValue& json) = 0;
  virtual void ForEachRow(const Visitor& visit) const = 0;
  virtual void ForEachTouched(const Visitor& visit) const = 0;
  virtual void KeepChanges() = 0;
  virtual void UndoChanges() = 0;
};

/// All kept values of one type, by id. It copies a row when it first hands it out for a change, so that an operation
/// can be undone, and so that only what was touched is stored. Areas use it through `Game` and `Player::State`.
template <class T>
class Table final : public AnyTable {
public:
  explicit Table(Game& game) : game(game) {}

  const std::map<Id, T>& Rows() const { return rows; }
  /// The touched rows as they were before; none for a new one.
  const std::map<Id, std::optional<T>>& Touched() const { return before; }

  T* Find(Id id) { return rows.contains(id) ? &FindOrAdd(id) : nullptr; }
  T& FindOrAdd(Id id) {
    auto [row, isNew] = rows.try_emplace(id);
    if (isNew) before.try_emplace(id);
    else before.try_emplace(id, row->second);
    return Attach(row->second);
  }
  T& Put(Id id, T value) { return Attach(FindOrAdd(id) = std::move(value)); }
  void Remove(Id id) {
    if (Find(id)) rows.erase(id);
  }

  void Load(Id id, const JSONValue& json) override { FromJson(json, Attach(rows[id])); }
  void ForEachRow(const Visitor& visit) const override {
    for (const auto& [id, row] : rows) visit(id, ToJson(row));
  }
  void ForEachTouched(const Visitor& visit) const override {
    for (const auto& [id, old] : before) visit(id, rows.contains(id) ? ToJson(rows.at(id)) : JSONValue());
  }
  void KeepChanges() override { before.clear(); }
  void UndoChanges() override {
    for (auto& [id, old] : before) {
      if (old) rows[id] = std::move(*old);
      else rows.erase(id);
    }
    before.clear();
  }

private:
  /// A row with a field `Game* game` knows its world.
  T& Attach(T& row) {
    if constexpr (requires { row.game = &game; }) row.game = &game;
    return row;
  }

  Game& game;
  std::map<Id, T> rows;
  std::map<Id, std::optional<T>> before;
};

/// A type that is kept. It is stored under its own name, so a type that is renamed begins empty.
struct TableKind {
  using Make = std::unique_ptr<AnyTable> (*)(Game&);

  std::string name;
  Make make;

  static const std::vector<TableKind>& All();
  /// Gives its place in `All`.
  static std::size_t Register(const std::type_info& type, Make make);
};

/// Every type that any code keeps is known before `main`, so a store can be checked whole when it is opened.
template <class T>
inline const std::size_t kTableOf = TableKind::Register(
    typeid(T), [](Game& game) -> std::unique_ptr<AnyTable> { return std::make_unique<Table<T>>(game); });

}  // namespace practice
