// Players outlast the server when it is given a file for them. What they are in the middle of, a fight or a search,
// ends with it.

#include <cstdio>
#include <fstream>
#include <sstream>

#include "practice/Game.h"

namespace {

JSONArray Numbers(const std::vector<int>& numbers) {
  JSONArray list;
  for (int number : numbers) list.Add(number);
  return list;
}

std::vector<int> ReadNumbers(const JSONArray& list) {
  std::vector<int> numbers;
  for (const JSONValue& number : list) numbers.push_back(number.AsInt());
  return numbers;
}

// `Read` looks up these same keys, so a key changed here must change there too, and a new field
// has to be added in both.
JSONObject Write(const PracticePlayer& player) {
  JSONArray cards, squads;
  for (const PracticeCard& card : player.cards)
    cards.Add(JSONObject()
                  .Add("cardId", card.cardId)
                  .Add("exp", card.exp)
                  .Add("level", card.level)
                  .Add("evolution", card.evolution)
                  .Add("quality", card.quality)
                  .Add("particles", card.particles)
                  .Add("isNew", card.isNew));
  for (const PracticeSquad& squad : player.squads)
    squads.Add(JSONObject().Add("id", squad.id).Add("name", squad.name).Add("cards", Numbers(squad.cards)));
  JSONObject stars, accounts;
  // Object keys are text, so the boss number goes through `std::to_string` here and back through
  // `std::stoi` in `Read`.
  for (auto [boss, count] : player.stars) stars.Add(std::to_string(boss), count);
  for (const auto& [kind, account] : player.accounts) accounts.Add(kind, account);
  // The league is kept as bare numbers in the order id, stars, rating: 2, 1 and 40 become [2, 1,
  // 40], and `Read` tells them apart by their place alone.
  return JSONObject()
      .Add("id", player.id)
      .Add("token", player.token)
      .Add("user", player.user)
      .Add("cards", cards)
      .Add("squads", squads)
      .Add("squad", player.squad)
      .Add("spells", Numbers(player.spells))
      .Add("league", Numbers({player.league.id, player.league.stars, player.league.rating}))
      .Add("stars", stars)
      .Add("accounts", accounts)
      .Add("socialRewardTaken", player.socialRewardTaken);
}

PracticePlayer Read(const JSONObject& kept) {
  PracticePlayer player;
  player.id = kept.GetLong("id");
  player.token = kept.GetString("token");
  player.user = kept.GetObject("user");
  for (const JSONValue& card : kept.GetArray("cards")) player.cards.push_back(PracticeCard::Read(JSONObject(card)));
  for (const JSONValue& value : kept.GetArray("squads")) {
    JSONObject squad(value);
    player.squads.push_back({squad.GetInt("id"), squad.GetString("name"), ReadNumbers(squad.GetArray("cards"))});
  }
  player.squad = kept.GetInt("squad");
  player.spells = ReadNumbers(kept.GetArray("spells"));
  // A list of any other length leaves the league as a blank player has it, and the indexes below
  // stay in range.
  if (auto league = ReadNumbers(kept.GetArray("league")); league.size() == 3)
    player.league = {league[0], league[1], league[2]};
  for (const JSONMember& boss : kept.GetObject("stars")) player.stars[std::stoi(boss.key)] = boss.value.AsInt();
  for (const JSONMember& account : kept.GetObject("accounts")) player.accounts[account.key] = account.value.AsString();
  player.socialRewardTaken = kept.GetBoolean("socialRewardTaken");
  return player;
}

}  // namespace

// Adds the stored players to those already in `players` and replaces none, so a second call with
// the same file would double them.
void PracticeGame::KeepPlayersIn(const std::string& file) {
  keptIn = file;
  std::ifstream stream(file);
  std::stringstream text;
  text << stream.rdbuf();
  // The file's exact text stays in memory, for `Keep` to tell whether anything has changed.
  kept = text.str();
  for (const JSONValue& player : JSONObject::Parse(kept).GetArray("players"))
    players.push_back(Read(JSONObject(player)));
}

// Writes all players anew as one text; without a file from `KeepPlayersIn` it does nothing.
void PracticeGame::Keep() {
  if (keptIn.empty()) return;
  JSONArray all;
  for (const PracticePlayer& player : players) all.Add(Write(player));
  std::string text = JSONObject().Add("players", all).ToString();
  // Equal text means that no player has changed, which spares the disk.
  if (text == kept) return;
  // The old file stays whole until the new one is.
  std::string unfinished = keptIn + ".new";
  // The stream is a temporary, so it is flushed and closed at the end of this statement, before
  // the file is renamed.
  std::ofstream(unfinished) << text;
  // `kept` moves on only when the rename succeeds; after a failure the texts still differ, and the
  // next call tries again.
  if (std::rename(unfinished.c_str(), keptIn.c_str()) == 0) kept = std::move(text);
}
