// What the game asks for at its start and at every return to the main menu. Most of it comes from the other areas.

#include "practice/Area.h"
#include "practice/Catalog.h"

namespace practice {
namespace {

constexpr const char* kRulesVersion = "2.9";

void MainState(Call& call) {
  if (std::string language = call.Language(); language == "RU" || language == "EN") call.player.language = language;
  call.answer.Add("gmVersion", kRulesVersion);
  Area::Each(&Hooks::toMainState, call);
}

void TellDefinitions(Call& call) {
  std::string language = call.Language() == "RU" ? "RU" : "EN";
  for (const JSONMember& part : call.Data("tables")) call.answer.Add(part);
  const JSONArray& cards = call.game.Cards().Cards(language);
  call.answer.Add("cards", cards).Add("cardsSize", cards.Length());
  call.answer.Add("spells", call.game.Cards().Spells(language));
  Area::Each(&Hooks::toDefinitions, call);
}

const Area mainState{{
    {"/api/main", MainState},
    {"/api/main/cards", TellDefinitions, Who::Anybody},
}};

}  // namespace
}  // namespace practice
