// How players who search for a fight find each other.

#include "practice/fight/Search.h"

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
  KEPT(mode, type, since, seen, wasCutOff)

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

void NoteStart(Call& call) {
  if (!call.question.Flag("start")) return;
  std::map<Id, Search>& searches = call.game.State<Searches>().byPlayer;
  if (auto own = searches.find(call.player.id); own != searches.end()) own->second.wasCutOff = true;
}

void TellQueue(Player& player, JSONObject& user) {
  const std::map<Id, Search>& searches = player.game->State<Searches>().byPlayer;
  auto own = searches.find(player.id);
  bool goesOn = own != searches.end() && own->second.wasCutOff && !own->second.IsGivenUp(player.game->RealTime());
  user.Add("inQueue", !goesOn ? 0 : own->second.type == Terms::Tournament ? 2 : 1);
}

const Area search{{}, {.toPlayerBlock = TellQueue, .toMainState = NoteStart}};

}  // namespace

void LookForOpponent(Call& call, const Terms& terms, Fighter (*fighterOf)(const Player&)) {
  Game& game = call.game;
  double now = game.RealTime();
  bool wantsComputer = call.question.Has("bot");
  std::map<Id, Search>& searches = game.State<Searches>().byPlayer;
  std::erase_if(searches, [&](const auto& entry) { return entry.second.IsGivenUp(now); });
  for (const auto& [id, search] : searches) {
    if (wantsComputer || id == call.player.id || !search.IsAliveFor(terms, now)) continue;
    Fighter other = fighterOf(game.Players().at(id));
    if (other.cards.Length() < 4) continue;
    BeginFight(game, other, fighterOf(call.player), terms);
    return;
  }

  Search& own = searches[call.player.id];
  if (!own.IsAliveFor(terms, now)) own = {terms.mode, terms.type, now};
  own.seen = now;
  own.wasCutOff = false;
  if (wantsComputer || now - own.since >= game.Data("arena").GetNumber("searchSeconds"))
    BeginFight(game, fighterOf(call.player), fighterOf(MatchFor(call.player)), terms);
}

void EndSearch(const Player& player) { player.game->State<Searches>().byPlayer.erase(player.id); }

}  // namespace practice
