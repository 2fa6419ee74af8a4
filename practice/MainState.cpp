// What the game asks for at its start and at every return to the main menu.

#include "practice/Operations.h"

namespace {

constexpr const char* kRulesVersion = "2.9";

void MainState(Call& call) {
  if (call.question.Has("language")) call.player.Set("language", call.question.Text("language"));
  call.answer.Add("gmVersion", kRulesVersion).Add("showSales", false);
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
