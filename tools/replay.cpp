// Plays a fight again outside the game: from an error report, from the practice server or written by hand.
//
//   dornvale-replay FILE
//
// FILE is a JSON object: "cards" (the answer with the definitions), "pvp" (the fight as the server sends it to one
// player) and "moves", in order: {"player": 10, "from": 1, "action": 1, "targets": [1]}. Without "moves" the fight is
// played to its end by the first card that can move. See tests/rules/golden.json.

#include <fstream>
#include <iostream>
#include <sstream>

#include <fmt/format.h>

#include "data/CardDataCollection.h"
#include "fight/engine/CardJson.h"
#include "fight/engine/Playing.h"

namespace {

// A fault in the input, worded for the person running the tool. The text starts with the place in
// the JSON, and main puts the file's name before it.
struct Problem : std::runtime_error {
  using std::runtime_error::runtime_error;
};

JSONObject Read(const char* name) {
  std::ifstream file(name);
  if (!file) throw Problem("can't be read");
  std::stringstream text;
  text << file.rdbuf();
  auto json = JSONObject::Parse(text.str());
  if (!json) throw Problem("is no JSON object");
  return json;
}

// Definitions go in first, because the loop below looks up each card of both sides in CardList. A
// missing one is then reported by side and index, counted from 0: pvp.me[2] is the third card of
// "me".
std::shared_ptr<Fight> SetUp(const JSONObject& file) {
  CardDataCollection::Init(JSONObject(file.Get("cards")), 0);
  if (!CardDataCollection::CardList) throw Problem("cards: no definitions");
  JSONObject pvp = file.GetObject("pvp");
  if (!pvp) throw Problem("pvp: no fight");
  for (const char* side : {"me", "target"}) {
    int number = 0;
    for (const JSONValue& element : pvp.GetArray(side)) {
      int id = JSONObject(element).GetInt("cardId");
      if (!CardDataCollection::CardList->Find(id))
        throw Problem(fmt::format("pvp.{}[{}]: no definition of card {}", side, number, id));
      ++number;
    }
  }
  // A player's own fight doesn't name the player; the moves do.
  std::int64_t player = 0;
  // Takes whoever moves and isn't the enemy. With enemyId 20 and moves by 10 and 20, player
  // becomes 10. If several others move, the last one counts; without such a move it stays 0.
  for (const JSONValue& element : file.GetArray("moves"))
    if (std::int64_t mover = JSONObject(element).GetLong("player"); mover != pvp.GetLong("enemyId")) player = mover;
  try {
    return Fight::FromJSON(pvp, player);
  } catch (const std::exception& error) {
    throw Problem(fmt::format("pvp.{}", error.what()));
  }
}

/// The card that a move brings onto the board: a record, or its numbers as targets.
UserPvpCard Resurrected(const JSONObject& move, std::int64_t player, std::int32_t position) {
  if (JSONObject record = move.GetObject("card")) {
    UserPvpCard card =
        CardDataCollection::GetCardObject(record.GetInt("cardId"), record.GetInt("level"), player, position);
    UserPvpCardExtensions::SetCardForMoveDataByJSON(card, record, player);
    return card;
  }
  // Order of the numbers: card id, level, gold (0 or not), quality, evolution, critical chance in
  // per cent, critical value. Absent ones stay 0 and those after the seventh are ignored. A chance
  // of 25 becomes 0.25.
  std::array<std::int32_t, 7> numbers{};
  std::size_t count = 0;
  for (const JSONValue& value : move.GetArray("targets"))
    if (count < numbers.size()) numbers[count++] = value.AsInt();
  UserPvpCard card = CardDataCollection::GetCardObject(numbers[0], numbers[1], player, position);
  card.setGold(numbers[2] != 0);
  card.setQuality(numbers[3]);
  card.setEvolution(numbers[4]);
  card.setCriticalChance(numbers[5] / 100.0);
  card.setCriticalValue(numbers[6]);
  return card;
}

// Hands one move to the side that makes it. An empty result means the move was refused, which
// Replay reports as a Problem.
std::optional<FightLog> Play(Fight& fight, const JSONObject& move) {
  const std::int64_t player = move.GetLong("player");
  const std::int32_t from = move.GetInt("from"), action = move.GetInt("action");
  GameManager* side = fight.SideOf(player);
  if (!side) throw Problem(fmt::format("player {} isn't in this fight", player));
  // Has to come before the targets are read as positions: for this action they may hold the
  // numbers of a card, and "from" is the place where the card appears.
  if (action == GameManager::MOVE_RESURRECT) return side->resurrectCard(Resurrected(move, player, from));
  std::vector<std::int32_t> targets;
  for (const JSONValue& value : move.GetArray("targets")) targets.push_back(value.AsInt());
  if (action == GameManager::MOVE_MANA) return side->addMana(targets.empty() ? 0 : targets.front());
  return side->move(from, action, Positions(targets));
}

void Replay(const char* name) {
  const JSONObject file = Read(name);
  auto fight = SetUp(file);
  const std::int64_t first = fight->my.getUserId();
  std::uint32_t checksum = 0;
  // Prints one line per move and feeds the previous checksum into the next, so the last value
  // depends on all logs and their order. Two replays can be compared by that one number. "A" is
  // the player of fight->my, whoever moves first.
  auto tell = [&](int number, std::int64_t player, int from, int action, const FightLog& log) {
    fmt::print("{}. {} {} {}: {}\n", number, player == first ? 'A' : 'B', from, action, Short(log, first));
    checksum = Checksum(log, checksum);
  };

  int number = 0;
  if (file.ContainsKey("moves")) {
    // number counts from 0 here to match the index in the JSON, while the printed lines count from
    // 1: the line "3." belongs to moves[2].
    for (const JSONValue& element : file.GetArray("moves")) {
      JSONObject move(element);
      try {
        auto log = Play(*fight, move);
        if (!log) throw Problem("not allowed: " + move.ToString());
        tell(number + 1, move.GetLong("player"), move.GetInt("from"), move.GetInt("action"), *log);
      } catch (const std::exception& error) {
        throw Problem(fmt::format("moves[{}]: {}", number, error.what()));
      }
      ++number;
    }
  } else {
    // Without a move list the side whose turn it is plays whatever FirstMove finds. Finding none,
    // or having it refused, ends the replay with an error, since the loop could not get any
    // further.
    while (!fight->round.isFinish()) {
      GameManager& side = fight->my.isMyTurn() ? fight->my : fight->enemy;
      auto move = FirstMove(side);
      auto log = move ? side.move(move->from, move->act, move->targets) : std::nullopt;
      if (!log) throw Problem(fmt::format("move {}: nobody can move", number + 1));
      // number still counts the moves printed so far, so 1000 moves are shown and the error comes
      // with the next. A fight that finishes on exactly its 1000th move leaves the loop first and
      // passes.
      if (number == 1000) throw Problem("no end after 1000 moves");  // a spell can pay for itself
      tell(++number, side.getUserId(), move->from, move->act, *log);
    }
  }

  // Tested in this order, so "open" is left for a move list that stops before the fight is
  // decided.
  const char* winner = fight->my.isWinner()      ? "A"
                       : fight->enemy.isWinner() ? "B"
                       : fight->my.isDraw()      ? "draw"
                                                 : "open";
  fmt::print("winner {}, round {}, step {}, seeds {} / {}, checksum {}\n", winner, fight->round.getRound(),
             fight->round.getCountStep(), fight->my.getSeed(), fight->enemy.getSeed(), checksum);
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 2) {
    std::cerr << "dornvale-replay FILE: plays a fight again\n";
    return 1;
  }
  try {
    Replay(arguments[1]);
    return 0;
  } catch (const std::exception& error) {
    std::cout.flush();
    std::cerr << arguments[1] << ": " << error.what() << "\n";
    return 1;
  }
}
