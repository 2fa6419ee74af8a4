// What the game asks for at its start and at every return to the main menu. Most of it comes from the other areas.

#include <utility>

#include "practice/Area.h"
#include "practice/Catalog.h"

namespace practice {
namespace {

constexpr const char* kRulesVersion = "2.9";
constexpr int kDay = 24 * 3600, kLongAbsence = 3;  // the latter in days

/// When the game last asked for the main state, which it does every minute.
struct Visit {
  std::int64_t at = 0;
  KEPT(at)
};

void WelcomeBack(Call& call) {
  std::int64_t now = call.game.Time(), last = std::exchange(call.player.State<Visit>().at, now);
  if (std::int64_t days = (now - last) / kDay; last != 0 && days >= kLongAbsence) call.answer.Add("returnDay", days);
}

void MainState(Call& call) {
  if (std::string language = call.Language(); language == "RU" || language == "EN") call.player.language = language;
  call.answer.Add("gmVersion", kRulesVersion);
  WelcomeBack(call);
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
