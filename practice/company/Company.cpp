// The computer's players.

#include "practice/company/Company.h"

#include <algorithm>

#include "practice/Area.h"
#include "practice/Catalog.h"
#include "practice/arena/Arena.h"

namespace practice {
namespace {

// Creates the computer's players and lends them out as opponents. `CompanyOf` does the creating on
// first use: a `Recruiter` describes members from strongest to weakest, `AddPlayer` turns the
// descriptions into players, and their ids are kept in the world's `Company` state. `SetUp`
// triggers this when a world is set up, and later calls return the stored list. `MatchFor` picks a
// member near a player's league and adapts a copy of it to that player.
constexpr int kLeaguesApart = 1;  // at most, between opponents

struct Company {
  // The order matters: `IsInCompany` finds ids by binary search.
  std::vector<Id> members;  // ascending
  KEPT(members)
};

/// Makes the members one by one, with dice of its own.
class Recruiter {
public:
  explicit Recruiter(Game& game) : game(game), data(game.Data("company")), dice(data.GetInt("seed")) {
    for (int id : game.Cards().Collectible())
      (game.Cards().Find(id).GetString("kind") == "melee" ? front : back).push_back(id);
    for (const JSONValue& spell : game.Data("spells").GetArray("spells"))
      if (!JSONObject(spell).GetBoolean("hidden")) spells.push_back(JSONObject(spell).GetInt("id"));
    for (const JSONValue& name : data.GetArray("names")) names.push_back(name.AsString());
  }

  bool HasNames() const { return !names.empty(); }

  /// `rank` runs from 0, the strongest, to 1.
  JSONObject Member(double rank) {
    // Cuts the ranks into equal shares, one per league. Rank 1 would fall one past the end, hence
    // the `min`: with a lowest league of 20, rank 0.5 gives 10, and rank 1 gives 21, cut to 20.
    int league = std::min(static_cast<int>(rank * (Standing::kLowestLeague + 1)), Standing::kLowestLeague);
    int risen = Standing::kLowestLeague - league;
    std::vector<Card> cards = Cards(risen);
    Squad squad;
    for (int position = 0; position < 4; ++position) squad.cards.push_back(cards[position].cardId);
    // Drawn from a copy, so a member knows no spell twice while others may know the same ones.
    // There is one spell, and one more for every eight leagues risen: 3 at 16.
    std::vector<int> free = spells, known;
    while (std::cmp_less(known.size(), 1 + risen / 8) && !free.empty()) known.push_back(Take(free));
    JSONObject standing = JSONObject().Add("league", league);
    // Legends have a rating in place of stars. It falls by 200 for each hundredth of rank: rank
    // 0.01 gives 700 plus 0 to 49.
    if (league == Standing::kLegend) standing.Add("rating", 900 - static_cast<int>(rank * 20'000) + Below(50));
    else standing.Add("stars", Below(3));

    return JSONObject()
        .Add("name", Take(names))
        .Add("saved", true)
        .Add("avatarId", Below(game.Data("looks").GetArray("avatars").Length()))
        .Add("level", 2 + risen + Below(3))
        .Add("gold", 50 + Below(100 + 100 * risen))
        .Add("silver", 500 + Below(1000 + 4000 * risen))
        .Add("cards", ToJson(cards))
        .Add("squads", JSONArray().Add(ToJson(squad)))
        .Add("spells", ToJson(known))
        .Add("quests", JSONObject().Add("story", JSONObject().Add("chapter", 1 + risen / 6)))
        .Add("arena", standing);
  }

private:
  // Gives 0 to `count` - 1; `count` must be above 0.
  int Below(int count) { return static_cast<int>(dice() % count); }

  template <class T>
  T Take(std::vector<T>& from) {
    // Swapping the drawn item to the end makes its removal cheap, at the cost of the list's order.
    // The list must not be empty, as its size is the divisor; `HasNames` guards the names.
    std::swap(from[dice() % from.size()], from.back());
    T taken = std::move(from.back());
    from.pop_back();
    return taken;
  }

  /// The first four are the squad: two fighters in front, two others behind them.
  std::vector<Card> Cards(int risen) {
    // Copies, so that no card comes twice within one member and the next member again has the full
    // choice.
    std::vector<int> fighters = front, others = back;
    std::vector<Card> cards;
    for (int i = 0; i < 6 + risen / 4; ++i) {
      // Cards outside the squad are one level lower, but from `risen` 2 on, so that no level drops
      // below 1. At `risen` 9 the squad has level 5 or 6 and the rest 4 or 5.
      int level = 1 + risen / 2 + Below(2) - (i >= 4 && risen >= 2);
      cards.push_back({.cardId = Take(i % 4 < 2 ? fighters : others),
                       .level = level,
                       .evolution = risen / 5,
                       .quality = risen / 7});
    }
    return cards;
  }

  Game& game;
  JSONObject data;
  // The members depend on the seed and on the order of the draws: one draw more or less in
  // `Member` changes all that follows it.
  std::mt19937 dice;
  std::vector<int> front, back, spells;
  std::vector<std::string> names;
};

void SetUp(Game& game, const JSONObject&) { CompanyOf(game); }

const Area company{{}, {.setUpWorld = SetUp}};

}  // namespace

const std::vector<Id>& CompanyOf(Game& game) {
  if (!game.All<Company>().empty()) return game.All<Company>().begin()->second.members;
  std::vector<Id>& members = game.State<Company>().members;
  std::set<std::string> taken;
  // A member whose name a player already has is skipped after it was drawn, so the members after
  // it come out the same. The company can therefore be smaller than `size`.
  for (const auto& [id, player] : game.Players()) taken.insert(player.name);
  Recruiter recruiter(game);
  int size = game.Data("company").GetInt("size");
  for (int i = 0; i < size && recruiter.HasNames(); ++i) {
    // The rank runs from 0 to just under 1: with a size of 200, the last member has 0.995.
    JSONObject keys = recruiter.Member(static_cast<double>(i) / size);
    if (!taken.contains(keys.GetString("name"))) members.push_back(game.AddPlayer(keys).id);
  }
  return members;
}

bool IsInCompany(const Player& player) { return std::ranges::binary_search(CompanyOf(*player.game), player.id); }

Player MatchFor(const Player& player) {
  Game& game = *player.game;
  std::vector<Id> near;
  for (Id id : CompanyOf(game)) {
    int league = game.Players().at(id).State<Standing>().league;
    if (id != player.id && std::abs(league - player.State<Standing>().league) <= kLeaguesApart) near.push_back(id);
  }
  // With nobody within reach, the whole company is eligible, whatever the league.
  if (near.empty()) near = CompanyOf(game);
  // A copy, so the changes below don't reach the member.
  Player match = game.Players().at(near.at(game.Roll(static_cast<int>(near.size()))));

  auto squad = std::ranges::find(player.squads, player.squad, &Squad::id);
  const std::vector<int>& places = match.SquadById(match.squad).cards;
  // Goes place by place: the opponent keeps its own card ids but takes level, evolution and
  // quality from the player's card in the same place. When the player's current squad isn't found,
  // the loop doesn't run and the member's own levels stay.
  for (std::size_t i = 0; squad != player.squads.end() && i < std::min(places.size(), squad->cards.size()); ++i) {
    Card* card = match.FindCard(places[i]);
    const Card* model = player.FindCard(squad->cards[i]);
    if (card && model) *card = {card->cardId, 0, model->level, model->evolution, model->quality};
  }
  // A player without spells meets an opponent without them.
  if (player.spells.empty()) match.spells.clear();
  match.State<Standing>().maxLeague = player.State<Standing>().maxLeague;  // the crazy arena's summons go by it
  return match;
}

int SkillIn(Game& game, int league) {
  return JSONObject(game.Data("arena").GetArray("leagues").begin()[league]).GetInt("skill");
}

}  // namespace practice
