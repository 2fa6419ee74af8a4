/*
 * Holds the world as a row of tables and carries it from start to restart. It is loaded from the
 * store or set up from a situation; after that, changes gather in the tables until KeepChanges
 * writes them in one transaction or UndoChanges takes them back. Players are found through an
 * index that lives in memory and is filled from their rows. The clock of the world and the cached
 * data files are kept here too.
 */
#include "practice/Game.h"

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <climits>
#include <cstdio>

#include "practice/Area.h"
#include "practice/Calendar.h"
#include "practice/Catalog.h"
#include "practice/DataFiles.h"
#include "practice/Store.h"

namespace practice {
namespace {

constexpr Id kFirstPlayerId = 3'000'001;

// Added by Time on top of RealTime, so shifting the world doesn't disturb the tracking of the
// machine's clock.
struct TimeShift {
  std::int64_t seconds = 0;
  KEPT(seconds)
};

/// What `RealTime` goes on from after a restart.
struct WorldClock {
  std::int64_t latestMoment = 0;
  double setBack = 0;
  KEPT(latestMoment, setBack)
};

// Counted by the table's name, so a change in the order of tables doesn't mix up the counters.
struct LastIds {
  std::map<std::string, Id> byType;
  KEPT(byType)
};

/// The players that the situation names.
struct Cast {
  std::map<std::string, Id> roles;
  std::vector<Id> unplayed;  // by any client so far
  KEPT(roles, unplayed)
};

/// Nobody can guess it, unless the world is seeded to be repeated.
std::string NewToken(std::uint64_t seed, Id player) {
  // With a seed, the token is the seed and the player's id, 16 hex digits each: repeatable, yet
  // different for each player.
  if (seed) return fmt::format("{:016x}{:016x}", seed, player);
  std::random_device random;
  return fmt::format("{:08x}{:08x}{:08x}{:08x}", random(), random(), random(), random());
}

// The word in front keeps a name apart from an equal token or account. LookUp's callers have to
// spell their keys the same way.
std::vector<std::string> IndexKeys(const Player& player) {
  std::vector<std::string> keys{"token " + player.token};
  if (player.saved) keys.push_back("name " + player.name);
  for (const auto& [kind, account] : player.accounts) keys.push_back(kind + " " + account);
  return keys;
}

}  // namespace

Game::Game(Options given)
    : options(std::move(given)),
      chance(options.seed ? options.seed : std::random_device()()),
      catalog(std::make_unique<Catalog>(*this)) {
  // Has to come before loading, since kept fights are read with these cards.
  Catalog::InFights cards(*catalog);
  Clear();
  // Without a store path the world lives in memory only, and KeepChanges writes nothing out.
  if (options.store.empty() || !Load()) SetUp();
  if (store) store->EmptyJournal();
}

Game::~Game() = default;

// The tables stand in the order of TableKind::All(); loading, keeping and dumping rely on equal
// indices in both.
void Game::Clear() {
  tables.clear();
  for (const TableKind& kind : TableKind::All()) tables.push_back(kind.make(*this));
}

/// False when the store holds no world.
bool Game::Load() {
  bool hasRows = false;
  try {
    store = std::make_unique<Store>(options.store);
    store->ForEachRow([&](std::string_view name, Id id, std::string_view text) {
      hasRows = true;
      auto kind = std::ranges::find(TableKind::All(), name, &TableKind::name);
      if (kind == TableKind::All().end()) return;  // another version's; it stays in the file
      try {
        tables[kind - TableKind::All().begin()]->Load(id, JSONValue::Parse(text));
      } catch (const std::exception& error) {
        // One unreadable row counts as damage to the whole store, so a world is never begun with
        // part of its rows.
        throw Store::Damaged(fmt::format("{} {}: {}", name, id, error.what()));
      }
    });
  } catch (const Store::Damaged& damage) {
    // The store is closed before its file is set aside. Clear then drops the rows that had been
    // loaded before the damage was met.
    store = nullptr;
    fmt::print(stderr, "The kept world can't be read ({}). It is now {}, and a new one begins.\n", damage.what(),
               Store::SetAside(options.store));
    store = std::make_unique<Store>(options.store);
    Clear();
    return false;
  }
  for (const auto& [id, player] : Players()) Index(player);
  const auto& clock = All<WorldClock>();
  if (!clock.empty()) {
    latestMoment = static_cast<double>(clock.begin()->second.latestMoment);
    setBack = clock.begin()->second.setBack;
  }
  return hasRows;
}

// The areas set up the world after its players exist. The hero is cast here only if "hasPlayed" is
// set; otherwise the first NewPlayer takes that role.
void Game::SetUp() {
  JSONObject situation = ReadSituation(options.data, options.situation, Time());
  JSONObject world = situation.GetObject("world");
  BeginCalendar(*this, world.GetObject("calendar"));
  auto cast = [&](const std::string& role, const JSONObject& keys) {
    Id id = AddPlayer(keys).id;
    State<Cast>().roles[role] = id;
    State<Cast>().unplayed.push_back(id);
  };
  if (situation.GetBoolean("hasPlayed")) cast("hero", situation.GetObject("player"));
  for (const JSONMember& other : situation.GetObject("others")) cast(other.key, JSONObject(other.value));
  Area::Each(&Hooks::setUpWorld, *this, world);
  KeepChanges();
}

void Game::KeepClock() {
  constexpr int kNotedEvery = 10;  // seconds
  const auto& clock = All<WorldClock>();
  // Spares a write of the clock with each change: noted at 100, it is left alone at 109 and noted
  // again at 110.
  if (!clock.empty() && latestMoment - clock.begin()->second.latestMoment < kNotedEvery) return;
  State<WorldClock>() = {static_cast<std::int64_t>(latestMoment), setBack};
}

void Game::KeepChanges() {
  // Comes first, so that the clock goes into the same transaction as the changes.
  KeepClock();
  try {
    if (store) {
      store->Transaction([&] {
        for (std::size_t i = 0; i < tables.size(); ++i) {
          tables[i]->ForEachTouched([&, &name = TableKind::All()[i].name](Id id, const JSONValue& row) {
            if (row.IsNull()) store->Erase(name, id);
            else store->Put(name, id, row.ToString());
          });
        }
      });
    }
  } catch (...) {
    // After a failed write the memory goes back to what the store still holds, and the caller gets
    // the error.
    UndoChanges();
    throw;
  }
  // Reads which players were touched, so it has to run before the tables settle their changes.
  IndexTouchedPlayers();
  for (auto& table : tables) table->KeepChanges();
}

// LookUp may have indexed changes that are now taken back, so the earlier keys are entered again
// while the tables still know them.
void Game::UndoChanges() {
  for (const auto& [id, before] : TableOf<Player>().Touched())
    if (before) Index(*before);
  for (auto& table : tables) table->UndoChanges();
}

JSONObject Game::Dump() {
  JSONObject all;
  for (std::size_t i = 0; i < tables.size(); ++i) {
    JSONObject rows;
    tables[i]->ForEachRow([&](Id id, const JSONValue& row) { rows.Add(std::to_string(id), row); });
    all.Add(TableKind::All()[i].name, rows);
  }
  return all;
}

// Sends each row through text and back, as a real restart with a store would, but in memory.
// Changes are kept first so that none is pending when the tables are cleared.
void Game::Restart() {
  Catalog::InFights cards(*catalog);  // of them the kept fights are read
  KeepChanges();
  JSONObject kept = Dump();
  Clear();
  for (std::size_t i = 0; i < tables.size(); ++i)
    for (const JSONMember& row : kept.GetObject(TableKind::All()[i].name))
      tables[i]->Load(std::stoll(row.key), JSONValue::Parse(row.value.ToString()));
  for (const auto& [id, player] : Players()) Index(player);
}

// The counter is a row of the world like others, so undoing changes takes it back too. The first
// id is 1.
Id Game::NextId(std::size_t table) { return ++State<LastIds>().byType[TableKind::All()[table].name]; }

std::string Game::NumberedName(Id player, const std::string& language) {
  return fmt::format("{} {}", language == "RU" ? "Герой" : "Hero", player - kFirstPlayerId + 1);
}

// The name is set before the keys are read, so they may replace it; id and token come after, so
// they can't.
Player& Game::AddPlayer(const JSONObject& keys) {
  Id number = NextId(kTableOf<Player>);
  Player& player = TableOf<Player>().FindOrAdd(kFirstPlayerId + number - 1);
  player.name = NumberedName(kFirstPlayerId + number - 1, player.language);
  FromJson(keys, player);
  player.id = kFirstPlayerId + number - 1;
  player.token = NewToken(options.seed, player.id);
  Area::Each(&Hooks::setUpPlayer, player, keys);
  return player;
}

Player& Game::NewPlayer(const std::string& situation) {
  Player& player = AddPlayer(ReadSituation(options.data, situation, Time()).GetObject("player"));
  // Leaves the role alone if somebody has it already.
  State<Cast>().roles.try_emplace("hero", player.id);
  return player;
}

// Hands out the players of the situation in the order they were cast, and makes new ones when none
// is left.
Player& Game::Newcomer() {
  std::vector<Id>& unplayed = State<Cast>().unplayed;
  if (!options.handsOutPlayers || unplayed.empty()) return NewPlayer();
  Id id = unplayed.front();
  unplayed.erase(unplayed.begin());
  return *PlayerById(id);
}

Player* Game::FindNamed(const std::string& role) {
  const auto& roles = State<Cast>().roles;
  return roles.contains(role) ? PlayerById(roles.at(role)) : nullptr;
}

Player& Game::Named(const std::string& role) {
  if (Player* player = FindNamed(role)) return *player;
  throw std::out_of_range("the situation " + options.situation + " has no " + role);
}

void Game::Index(const Player& player) {
  for (std::string& key : IndexKeys(player)) playerIndex[std::move(key)] = player.id;
}

void Game::IndexTouchedPlayers() {
  for (const auto& [id, before] : TableOf<Player>().Touched())
    if (Players().contains(id)) Index(Players().at(id));
}

// Touched players are indexed first, so a change not yet kept is found. Old keys stay in the
// index, hence the last check: after a renaming from Ann to Bo, "name Ann" still leads to the
// player but no longer matches, and null is returned.
Player* Game::LookUp(const std::string& key) {
  IndexTouchedPlayers();
  auto found = playerIndex.find(key);
  Player* player = found == playerIndex.end() ? nullptr : PlayerById(found->second);
  return player && std::ranges::count(IndexKeys(*player), key) ? player : nullptr;
}

Player* Game::PlayerByToken(const std::string& token) { return token.empty() ? nullptr : LookUp("token " + token); }

Player* Game::PlayerByName(const std::string& name) { return LookUp("name " + name); }

Player* Game::PlayerByAccount(const std::string& kind, const std::string& account) {
  return account.empty() ? nullptr : LookUp(kind + " " + account);
}

// Keeps the world from going backwards when the machine's clock does. At a latest moment of 10000,
// a machine that says 6400 gives a `setBack` of 3600 and a time of 10000; at 6401 it is 10001.
double Game::RealTime() {
  double machine = options.clock
                       ? options.clock()
                       : std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
  // A clock that is right again, if only nearly, makes up for nothing: the world would leap by as much as it was wrong.
  constexpr double kNearly = 600;  // seconds
  const double behind = latestMoment - machine;
  // The first test takes up a new jump back, the second lets go once the clock is nearly right:
  // with 3600 set back and the machine at 10002, `setBack` falls to 0.
  if (behind > setBack || behind < std::min(setBack / 2, kNearly)) setBack = std::max(behind, 0.0);
  return latestMoment = machine + setBack;
}

std::int64_t Game::Time() {
  const auto& shift = All<TimeShift>();
  return static_cast<std::int64_t>(RealTime()) + (shift.empty() ? 0 : shift.begin()->second.seconds);
}

int Game::SecondsUntil(std::int64_t moment) {
  // A moment that has passed gives 0, and one too far off for an int gives INT_MAX.
  return static_cast<int>(std::clamp<std::int64_t>(moment - Time(), 0, INT_MAX));
}

void Game::Shift(std::int64_t seconds) { State<TimeShift>().seconds += seconds; }

// Each file is read once and then kept for the life of the game, so edits show after a new start.
JSONObject Game::Data(const std::string& name) {
  if (!data.contains(name)) data[name] = ReadDataFile(options.data + "/" + name + ".json");
  return data[name];
}

JSONObject Game::Data(const std::string& name, std::string_view language) {
  // Any language but "RU" gets the English texts, and the two share no cache entry with the raw
  // file.
  std::string code = language == "RU" ? "ru" : "en";
  std::string key = name + "." + code;
  if (!data.contains(key)) data.emplace(key, InLanguage(Data(name), code));
  return data[key];
}

}  // namespace practice
