// How players who search for a fight find each other.

#include "practice/fight/Search.h"

#include <utility>

#include "practice/company/Company.h"
#include "practice/fight/Fights.h"

namespace practice {
namespace {

struct Search {
  std::string mode;
  Terms::Type type = Terms::Arena;
  double since = 0;
  double seen = 0;         // when the client last asked for an opponent
  bool wasCutOff = false;  // the client has been started anew since: it is told to go on
  Id fight = 0;            // somebody else's search has found this one: it is entered with the next question
  KEPT(mode, type, since, seen, wasCutOff, fight)

  /// A client that searches asks again every few seconds; one that is gone doesn't.
  bool IsAliveFor(const Terms& terms, double now) const {
    return now - seen < 12 && mode == terms.mode && type == terms.type;
  }
  bool IsGivenUp(double now) const { return now - seen >= 120; }
};

struct Searches {
  std::map<Id, Search> byPlayer;
  KEPT(byPlayer)
};

/// A client asks for the main state when it starts, and whenever the player comes back to the main menu: there nobody
/// searches any more. After a start it would go on with a training as with a fight for honour and lives.
void NoteMainMenu(Call& call) {
  std::map<Id, Search>& searches = call.game.State<Searches>().byPlayer;
  auto own = searches.find(call.player.id);
  if (own == searches.end()) return;
  if (call.question.Flag("start") && own->second.mode != "training") own->second.wasCutOff = true;
  else if (!own->second.wasCutOff) searches.erase(own);
}

void TellQueue(Player& player, JSONObject& user) {
  const std::map<Id, Search>& searches = player.game->State<Searches>().byPlayer;
  auto own = searches.find(player.id);
  bool goesOn = own != searches.end() && own->second.wasCutOff && !own->second.IsGivenUp(player.game->RealTime());
  user.Add("inQueue", !goesOn ? 0 : own->second.type == Terms::Tournament ? 2 : 1);
}

const Area search{{}, {.toPlayerBlock = TellQueue, .toMainState = NoteMainMenu}};

}  // namespace

void LookForOpponent(Call& call, const Terms& terms, Fighter (*fighterOf)(const Player&)) {
  Game& game = call.game;
  double now = game.RealTime();
  bool wantsComputer = call.question.Has("bot");
  std::map<Id, Search>& searches = game.State<Searches>().byPlayer;
  std::erase_if(searches, [&](const auto& entry) { return entry.second.IsGivenUp(now); });
  Search& own = searches[call.player.id];
  if (!own.IsAliveFor(terms, now)) own = {terms.mode, terms.type, now};
  own.seen = now;
  own.wasCutOff = false;
  Referee* found = game.Find<Referee>(std::exchange(own.fight, 0));
  if (found && !found->IsOver() && found->SideOf(call.player).fighter.isAwaited) return EnterFight(call.player, *found);

  for (auto& [id, search] : searches) {
    if (wantsComputer || id == call.player.id || search.fight || !search.IsAliveFor(terms, now)) continue;
    Fighter other = fighterOf(game.Players().at(id));
    if (other.cards.Length() < 4) continue;
    other.isAwaited = true;
    search.fight = BeginFight(game, other, fighterOf(call.player), terms).id;
    return;
  }
  if (wantsComputer || now - own.since >= game.Data("arena").GetNumber("searchSeconds"))
    BeginFight(game, fighterOf(call.player), fighterOf(MatchFor(call.player)), terms);
}

void EndSearch(const Player& player) { player.game->State<Searches>().byPlayer.erase(player.id); }

}  // namespace practice
