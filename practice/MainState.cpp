// What the game asks for at its start and at every return to the main menu.

#include "practice/Operations.h"

namespace {

constexpr const char* kRulesVersion = "2.9";
constexpr int kFirstLevelOfHalls = 5;
constexpr int kVisitBeforeSales = 4;  // the offers come once, when the player is at home in the game

/// A moment stands in the data as {"in": seconds from now}.
JSONValue FromNow(const JSONValue& value, std::int64_t now) {
  if (value.IsList()) {
    JSONArray list;
    for (const JSONValue& item : *std::get<std::shared_ptr<JSONList>>(value.data)) list.Add(FromNow(item, now));
    return list;
  }
  if (!value.IsObject()) return value;
  JSONObject read(value), written;
  if (read.ContainsKey("in")) return now + read.GetInt("in");
  for (const JSONMember& member : read) written.Add(member.key, FromNow(member.value, now));
  return written;
}

void MainState(Call& call) {
  if (call.question.Has("language")) call.player.Set("language", call.question.Text("language"));
  bool knowsTheHalls = call.player.Number("level") >= kFirstLevelOfHalls;
  if (knowsTheHalls)
    for (const JSONMember& hall : JSONObject(FromNow(call.Data("menu"), call.game.Time()))) call.answer.Add(hall);
  call.answer.Add("gmVersion", kRulesVersion)
      .Add("showSales", knowsTheHalls && ++call.player.menuVisits == kVisitBeforeSales);
}

void TellDefinitions(Call& call) {
  for (const JSONMember& part : JSONObject(call.Data("tables"))) call.answer.Add(part);
  const JSONArray& cards = call.game.cards.Cards(call.Language());
  call.answer.Add("cards", cards).Add("cardsSize", cards.Length());
  call.answer.Add("spells", call.game.cards.Spells(call.Language()));
}

}  // namespace

std::vector<Operation> MainOperations() {
  using enum Operation::For;
  return {
      {"/api/main", MainState},
      {"/api/main/cards", TellDefinitions, Anybody},
  };
}
