// Leagues, their rating, and what a fight brings.

#include "practice/arena/Arena.h"

#include <algorithm>
#include <climits>

#include "practice/Calendar.h"
#include "practice/Catalog.h"
#include "practice/clan/Benefits.h"
#include "practice/events/Seasons.h"
#include "practice/fight/Fights.h"
#include "practice/fight/Search.h"
#include "practice/pve/Quests.h"
#include "practice/reward/Grant.h"
#include "practice/shop/Premium.h"
#include "practice/shop/Talents.h"
#include "practice/staff/Desk.h"
#include "practice/tutorial/Tutorial.h"

namespace practice {
namespace {

constexpr int kRatingStep = 25, kFirstRating = 500;

// Gives 0 for a league that the data doesn't list.
int StarsOf(Game& game, int league) {
  for (const JSONValue& value : game.Data("arena").GetArray("leagues"))
    if (JSONObject entry(value); entry.GetInt("id") == league) return entry.GetInt("stars");
  return 0;
}

/// A win earns a star; the star after the last of a league is the first of the next. A loss takes one.
void MoveStars(Player& player, bool won) {
  Standing& standing = player.State<Standing>();
  // In the legend only the rating moves, and it stops at 500, so no loss leads back to the leagues
  // with stars.
  if (standing.league == Standing::kLegend) {
    standing.rating = std::max(kFirstRating, standing.rating + (won ? kRatingStep : -kRatingStep));
    standing.seasonRating = std::max(standing.seasonRating, standing.rating);
  } else if (won && standing.stars < StarsOf(*player.game, standing.league)) {
    ++standing.stars;
  } else if (won) {
    // Leagues count down, so going up subtracts one, and the best league is the smallest number.
    // With all stars of league 12, a win leads to league 11 with one star.
    --standing.league;
    standing.stars = 1;
    // Whoever enters the legend begins at 500, whatever rating was there before.
    if (standing.league == Standing::kLegend) standing.seasonRating = standing.rating = kFirstRating;
    standing.seasonLeague = std::min(standing.seasonLeague, standing.league);
    standing.maxLeague = std::min(standing.maxLeague, standing.league);
    Announce(player, {Deed::ReachedLeague, standing.league});
  } else if (standing.stars > 0) {
    --standing.stars;
  } else if (standing.league < Standing::kLowestLeague) {
    // A loss without stars leads one league down, to one star less than that league holds: 3 where
    // it holds 4. In the lowest league nothing happens.
    standing.stars = StarsOf(*player.game, ++standing.league) - 1;
  }
}

/// What fights can bring before they have to wait for more.
struct Limits {
  int gold = 0, silver = 0, tokens = 0;
  KEPT(gold, silver, tokens)
};

// The trophies' bonus is added to the silver under either key, so it raises both the most that can
// be left and what each refill brings.
Limits LimitsOf(const Player& player, const char* key) {
  auto limits = Read<Limits>(player.game->Data("arena").Get(key));
  limits.silver += TrophyBonusesOf(player).limitSilver;
  return limits;
}

Limits MostOf(const Player& player) { return LimitsOf(player, "limits"); }
Limits RefillOf(const Player& player) { return LimitsOf(player, "refill"); }

// Brings the limits up to date with the clock. It has to run after a fight has taken from them
// too, since that is when the wait for the next refill begins.
void Refill(Player& player) {
  Limits most = MostOf(player), refill = RefillOf(player);
  auto isFull = [&](const Standing& left) {
    return left.goldLimit >= most.gold && left.silverLimit >= most.silver && left.tokenLimit >= most.tokens;
  };
  std::int64_t now = player.game->Time();
  // Looks through the const player first, so that a row isn't handed out for a change when there
  // is nothing to do: all is full and no refill is due, or the next one is still to come.
  if (const Standing& seen = std::as_const(player).State<Standing>();
      seen.refillAt == 0 ? isFull(seen) : seen.refillAt > now)
    return;
  Standing& standing = player.State<Standing>();
  int period = player.game->Data("arena").GetInt("refillSeconds");
  // Something is missing but no clock runs yet: the first refill comes a whole period from now.
  if (standing.refillAt == 0) standing.refillAt = now + period;
  // Makes up for every period that has passed. With a period of 3600, a refill due at 1000 and the
  // time at 5000, it refills for 1000 and 4600 and leaves 8200 as the next, unless all is full
  // earlier.
  for (; standing.refillAt <= now && !isFull(standing); standing.refillAt += period) {
    standing.goldLimit = std::min(most.gold, standing.goldLimit + refill.gold);
    standing.silverLimit = std::min(most.silver, standing.silverLimit + refill.silver);
    standing.tokenLimit = std::min(most.tokens, standing.tokenLimit + refill.tokens);
  }
  // Without this the old time would stay, and the next fight would get its refill too early.
  if (isFull(standing)) standing.refillAt = 0;
}

// Summons ------------------------------------------------------------------------------------------------------------

/// A player summons from the collection; the computer is dealt cards like its first.
void AllowSummons(Fighter& fighter, Game& game, int count) {
  fighter.resurrections = count;
  // For a player the count is enough. The computer needs a first card to copy the strength from,
  // so without cards it gets no reserve.
  if (fighter.isPlayer || fighter.cards.Length() == 0) return;
  std::vector<int> others = game.Cards().Collectible();
  // What already stands in the squad is taken out, so a summoned card is never a second copy of
  // one there.
  for (const JSONValue& card : fighter.cards) std::erase(others, JSONObject(card).GetInt("cardId"));
  std::ranges::shuffle(others, game.chance);
  JSONObject model(fighter.cards.First());
  // The catalogue must have at least `count` collectible cards besides the squad's, as `at` throws
  // beyond the end.
  for (int i = 0; i < count; ++i)
    fighter.reserve.push_back(
        {others.at(i), 0, model.GetInt("level"), model.GetInt("evolution"), model.GetInt("quality")});
}

/// How many the player's best league allows while the crazy arena is on.
int SummonsOf(const Player& player) {
  // Each entry is a league that brings one more summon once it has been reached. With 20, 15 and
  // 10 in the list and a best league of 12, the player has two.
  auto leagues = Read<std::vector<int>>(player.game->Data("arena").Get("leaguesOfSummons"));
  return static_cast<int>(
      std::ranges::count_if(leagues, [&](int id) { return player.State<Standing>().maxLeague <= id; }));
}

Fighter CrazyFighter(const Player& player) {
  Fighter fighter = AsFighter(player);
  AllowSummons(fighter, *player.game, SummonsOf(player));
  // As in a player's collection, those that come later are weaker than the squad.
  for (Card& card : fighter.reserve) {
    // In whole numbers: level 10 becomes 7, and level 1 would become 0 but is held at 1.
    card.level = std::max(1, card.level * 3 / 4);
    card.evolution /= 2;
    card.quality /= 2;
  }
  return fighter;
}

/// A spell turns into another one once it is used, and now and then hits its own side; a summoned card may move at
/// once; and the end comes later.
Terms CrazyTerms(Game& game) {
  JSONObject crazy = game.Data("arena").GetObject("crazy");
  Terms terms{.mode = "crazyArena", .rules = crazy.GetObject("rules")};
  JSONArray pool;
  // One pool serves both sides, so either may be given any of these spells.
  for (const JSONValue& spell : crazy.GetArray("spells")) pool.Add(game.Cards().SpellRecord(spell.AsInt(), {}));
  terms.rules.Add("spellsPool", pool).Add("enemySpellsPool", pool);
  return terms;
}

// The ice arena ------------------------------------------------------------------------------------------------------

/// It gives snowflakes (1) and hearts (2) in turn: once it has melted, still those of the last time.
int IceRewardType(Game& game) {
  Occasion ice = OccasionOf(game, "iceArena");
  // If the occasion's number is 4 while it is on, the type is 1. Afterwards the number is taken to
  // be that of the next one, 5, and one less gives type 1 again.
  return (ice.isOn ? ice.number : ice.number - 1) % 2 == 0 ? 1 : 2;
}

Fighter IceFighter(const Player& player) {
  JSONObject ice = player.game->Data("arena").GetObject("ice");
  // A copy, so that the levels set below don't reach the player's own cards. Everyone fights with
  // the same strength here; only the choice of cards differs.
  Player equal = player;
  for (Card& card : equal.cards) {
    card.level = ice.GetInt("level");
    card.evolution = ice.GetInt("evolution");
    card.quality = ice.GetInt("quality");
  }
  equal.spells = {ice.GetInt("spell")};
  Fighter fighter = AsFighter(equal);
  AllowSummons(fighter, *player.game, ice.GetInt("resurrections"));
  // The first card has the ice arena's values by now, so summoned cards are modelled on those. An
  // empty squad has no front to take.
  if (!equal.cards.empty()) fighter.summonsLike = equal.cards.front();
  return fighter;
}

/// Tokens in place of money, and no stars.
JSONObject RewardIceFight(Player& player, const Result& result) {
  Standing& standing = player.State<Standing>();
  int tokens = player.game->Data("arena").GetObject("ice").GetInt(result.won ? "tokensOfAWin" : "tokensOfALoss");
  // Cuts the tokens to what is left and takes the same amount from the limit: of 10 tokens with 4
  // left, the player gets 4 and the limit falls to 0.
  standing.tokenLimit -= tokens = std::min(tokens, standing.tokenLimit);
  // Only the experience of a usual fight remains, for the player and for the squad.
  Reward reward = UsualReward(*player.game, result);
  reward.gold = reward.silver = 0;
  reward.tokens[IceRewardType(*player.game) == 1 ? "snowflake" : "hearts"] = tokens;
  // After the limit was lowered, so that a limit that was full until now starts its clock.
  Refill(player);
  AnnounceFight(player, result);
  return Grant(player, reward).Add("league", LeagueAnswer(player));
}

// The arena ----------------------------------------------------------------------------------------------------------

bool MeansArena(const Question& question) {
  // A question that names a boss isn't meant for the arena, whatever its type says.
  int type = question.Number("type");
  return !question.Has("bossId") && (type == Terms::Arena || type == Terms::IceArena);
}

/// Whose lobby still shows the ice when it has melted fights on it once more: a usual fight would put a star at stake.
void JoinArena(Call& call) {
  if (call.question.Number("type") == Terms::IceArena)
    return LookForOpponent(call, {.mode = "iceArena", .type = Terms::IceArena}, IceFighter);
  // A lesson against the bot keeps the plain rules even while the crazy arena is on.
  if (!call.question.Has("bot") && OccasionOf(call.game, "crazyArena").isOn)
    return LookForOpponent(call, CrazyTerms(call.game), CrazyFighter);
  Terms terms{.mode = "arena"};
  if (call.question.Has("bot")) {  // a lesson, in which there is much to read
    terms.rules.Add("withoutCoolDown", true);
    if (IsCriticalAwaited(call.player)) terms.rules.Add("firstCrit", true);
  }
  LookForOpponent(call, terms, AsFighter);
}

/// The first that the player's league has earned and the player lacks.
std::optional<int> EarnedCardsBack(const Player& player) {
  // Leagues count down, so "at least this league" is a smaller or equal number. The order in the
  // data decides which comes first, and a win brings one at most, even if several are lacking.
  for (const JSONValue& value : player.game->Data("arena").GetArray("cardsBacks"))
    if (JSONObject back(value);
        player.State<Standing>().league <= back.GetInt("league") && !player.cardsBacks.contains(back.GetInt("backId")))
      return back.GetInt("backId");
  return std::nullopt;
}

JSONObject RewardArenaFight(Player& player, const Result& result) {
  Reward reward = UsualReward(*player.game, result);
  // Talent, premium and clan raise the silver before it is held against the limit below, so no
  // bonus can bring more than the limit allows.
  reward.silver += TalentBonus(player, Talent::Luck);
  reward.silver = WithClanBonus(player, Building::Mine, WithPremium(player, "silver", reward.silver));
  Standing& standing = player.State<Standing>();
  // Must come before the limits are charged, or a lost fight would use them up without paying
  // anything. A draw isn't won either and pays no money.
  if (!result.won) reward.gold = reward.silver = 0;
  standing.goldLimit -= reward.gold = std::min(reward.gold, standing.goldLimit);
  standing.silverLimit -= reward.silver = std::min(reward.silver, standing.silverLimit);
  // The lesson that follows the first fight needs a league's reward to take, whoever has won.
  if (IsLeagueRewardAwaited(player))
    standing.seasonLeague = std::min(standing.seasonLeague, Standing::kLowestLeague - 1);
  // Remembered before the stars move, because the answer tells the difference.
  int rating = standing.rating;
  JSONObject rules = player.game->Data("arena");
  // This fight counts already. A draw ends the streak as a loss does.
  standing.streak = result.won ? standing.streak + 1 : 0;
  // Judged by the league in which the fight took place, before the win can lead out of it. The
  // streak isn't set back when it pays, so each further win brings a second star too.
  bool isStreak = standing.streak >= rules.GetInt("streak") && standing.league >= rules.GetInt("lastLeagueWithStreaks");
  // A draw neither gives nor takes a star.
  if (!result.isDraw) MoveStars(player, result.won);
  if (isStreak) MoveStars(player, true);
  // After the stars have moved, so that a league reached by this very win counts.
  if (result.won) reward.cardsBack = EarnedCardsBack(player);
  AddSeasonTokens(player, result, reward);
  Refill(player);
  AnnounceFight(player, result);
  // The two limit flags follow from what is really paid: a won fight that brought no gold or no
  // silver. The change in rating is 25 for a usual win in the legend, and 0 for a loss at 500.
  return Grant(player, reward)
      .Add("limitGold", result.won && reward.gold == 0)
      .Add("limit", result.won && reward.silver == 0)
      .Add("winStreak", isStreak)
      .Add("appealCards", SummonsOf(player))
      .Add("league", LeagueAnswer(player))
      .Add("legendRating", standing.rating - rating);
}

/// The lower, the better.
std::tuple<int, int, int, Id> OrderOf(Id id, const Standing& standing) {
  // Tuples are compared from the left. Rating and stars are negated since more of them is better,
  // so 600 comes before 550 as -600 is less than -550. The id settles what is left, which keeps
  // the order the same each time.
  return {standing.league, -standing.rating, -standing.stars, id};
}

void Enter(Call& call) {
  // A fight that is over is left here, on the way back to the lobby; one that still runs is kept.
  if (Referee* fight = FightOf(call.player); fight && fight->IsOver()) LeaveFight(call.player);
  if (call.question.Number("type") == Terms::Tournament) return EnterTournament(call);
  JSONArray rating;
  for (Id id : BestOfArena(call.game)) {
    // `at` relies on every standing belonging to a player that exists.
    const Player& player = call.game.Players().at(id);
    // The line isn't in the list yet, so the length plus one is its place, beginning with 1.
    JSONObject line = RatingLine(player, rating.Length() + 1, call.game.Data("season"));
    rating.Add(line.Add("rating", player.State<Standing>().rating).Add("league", player.State<Standing>().league));
  }
  call.answer.Add("league", LeagueAnswer(call.player)).Add("date", SeasonName(call.game));
  // Counts all who have a standing, not just the places that are shown.
  call.answer.Add("pvpRating", rating).Add("bestsCount", std::ssize(call.game.All<Standing>()));
  call.answer.Add("iceArena", OccasionOf(call.game, "iceArena").isOn)
      .Add("iceArenaRewardType", IceRewardType(call.game));
  if (IsSeasonRewardWaiting(call.player))
    call.answer.Add("seasonRewardMessage", call.Data("season").GetString("rewardWaits"));
}

// Starts a player with full limits, then lets the situation's "arena" replace what it names. The
// order matters: the other way round the defaults would overwrite what was asked for.
void SetUp(Player& player, const JSONObject& keys) {
  JSONObject rules = player.game->Data("arena");
  Standing& standing = player.State<Standing>();
  auto most = Read<Limits>(rules.Get("limits"));
  standing.goldLimit = most.gold;
  standing.silverLimit = most.silver;
  standing.tokenLimit = most.tokens;
  if (keys.ContainsKey("arena")) FromJson(keys.Get("arena"), standing);
  // Keeps the bests in step with the place given. A situation that names only league 10 would
  // otherwise leave the best league at 25.
  standing.maxLeague = std::min(standing.maxLeague, standing.league);
  standing.seasonLeague = std::min(standing.seasonLeague, standing.league);
  standing.seasonRating = std::max(standing.seasonRating, standing.rating);
}

void TellLimits(Player& player, JSONObject& user) {
  const Standing& standing = std::as_const(player).State<Standing>();
  Limits most = MostOf(player);
  // One clock serves all limits. It is told below only for a limit that isn't full, otherwise 0.
  int seconds = player.game->SecondsUntil(standing.refillAt);
  bool lacksMoney = standing.goldLimit < most.gold || standing.silverLimit < most.silver;
  user.Add("goldLimit", standing.goldLimit).Add("goldLimitMax", most.gold);
  user.Add("silverLimit", standing.silverLimit).Add("silverLimitMax", most.silver);
  // Rounded down: 30 of 80 is 37 percent. The most silver is the divisor, so the data must give
  // more than 0.
  user.Add("percentPvpLimit", 100 * standing.silverLimit / most.silver).Add("pvpLimitTime", lacksMoney ? seconds : 0);
  user.Add("iceArenaLimit", standing.tokenLimit).Add("iceArenaLimitMax", most.tokens);
  user.Add("regenIceArena", RefillOf(player).tokens)
      .Add("iceArenaLimitTime", standing.tokenLimit < most.tokens ? seconds : 0);
  user.Add("maxLeague", standing.maxLeague).Add("maxLegendLeague", 0).Add("appealCards", SummonsOf(player));
}

/// A fight keeps the rules that it began with.
void TellRules(Player& player, JSONObject& envelope) {
  const Referee* fight = FightOf(std::as_const(player));
  // During a fight its own mode decides, even if the crazy arena has begun or ended since; without
  // one, the calendar does.
  bool isCrazy = fight ? fight->What().mode == "crazyArena" : OccasionOf(*player.game, "crazyArena").isOn;
  if (isCrazy) envelope.Add("crazyArena", true);
}

// For the staff.

/// Star by star, as far as the legend, which has none.
void ChangeStars(Call& call) {
  Player& player = PlayerConcerned(call);
  int stars = call.question.Number("stars", -1000, 1000);
  // The sign gives the direction and the amount the number of steps. It has to stop at the legend,
  // where `MoveStars` would change the rating instead.
  for (int i = 0; i < std::abs(stars) && player.State<Standing>().league != Standing::kLegend; ++i)
    MoveStars(player, stars > 0);
}

void ChangeLegendRating(Call& call) {
  constexpr int kMost = 1'000'000;
  Standing& standing = PlayerConcerned(call).State<Standing>();
  // Outside the legend a rating has no meaning, and entering it sets the rating anew anyway.
  if (standing.league != Standing::kLegend) return call.Refuse(Error::BadRequest);
  // At 520, a change of -100 ends at 500, the same floor that losses have.
  standing.rating = std::clamp(standing.rating + call.question.Number("rating", -kMost, kMost), kFirstRating, kMost);
  standing.seasonRating = std::max(standing.seasonRating, standing.rating);
}

// The names are those that `JoinArena` puts into the terms. Crazy and ice fights are joined
// through the arena's own entry, so they add just their reward.
const Mode arenaFights{"arena", {.isAskedFor = MeansArena, .join = JoinArena, .reward = RewardArenaFight}};
const Mode crazyFights{"crazyArena", {.reward = RewardArenaFight}};
const Mode iceFights{"iceArena", {.reward = RewardIceFight}};
const Area arena{
    {{"/api/moder/addLeagueStars", ChangeStars, Who::Moderator, Right::GiveResources},
     {"/api/moder/addLegendRating", ChangeLegendRating, Who::Moderator, Right::GiveResources},
     {"/api/pvp/enter", Enter},
     // A game that takes itself for signed up asks for the arena under the competition's address.
     {"/api/champ/enter", Enter},
     {"/api/clanWar/enter", Enter}},
    {.setUpPlayer = SetUp, .asTimePassesFor = Refill, .toEnvelope = TellRules, .toPlayerBlock = TellLimits}};

/// One card learns for the whole squad, so that a new one catches up and the player has a single card to look at.
int LeastExperienced(const JSONArray& squad) {
  std::pair<int, int> least{INT_MAX, 0};  // of equals the greatest id: the first is the knight of the lesson
  for (const JSONValue& value : squad)
    if (JSONObject card(value); card.GetInt("cardId") > 0)
      least = std::min(least, std::pair(card.GetInt("exp"), -card.GetInt("cardId")));
  // Undoes the negation. Of two cards with 50 experience and the ids 7 and 9, the pair (50, -9) is
  // the least and gives 9. A squad without any card gives 0.
  return -least.second;
}

}  // namespace

// Refills are told with the trophies' bonus, as `Refill` will apply them.
JSONObject LeagueAnswer(const Player& player) {
  const Standing& standing = player.State<Standing>();
  return JSONObject()
      .Add("leagueId", standing.league)
      .Add("currentStars", standing.stars)
      .Add("stars", StarsOf(*player.game, standing.league))
      .Add("legendRating", standing.rating)
      .Add("regenGold", RefillOf(player).gold)
      .Add("regenSilver", RefillOf(player).silver)
      .Add("maxSeasonLeague", standing.seasonLeague)
      .Add("maxSeasonRating", standing.seasonRating);
}

// Reads "win" or "loss" from the data, and a draw counts as a loss. Callers cut or replace the
// money afterwards, so nothing is charged to a limit here.
Reward UsualReward(Game& game, const Result& result) {
  JSONObject usual = game.Data("arena").GetObject(result.won ? "win" : "loss");
  Reward reward{
      .gold = usual.GetInt("gold"), .silver = usual.GetInt("silver"), .experience = usual.GetInt("experience")};
  reward.cardExperience[LeastExperienced(result.own.cards)] = usual.GetInt("cardExperience");
  return reward;
}

// Takes the first entry that reaches as far as the place, so the data must list them by rising
// "upTo". With 1, 3 and 10, place 2 gets the second prize and place 11 gets nothing.
Reward PrizeOf(const JSONObject& rules, int place) {
  for (const JSONValue& value : rules.GetArray("prizes"))
    if (JSONObject prize(value); place <= prize.GetInt("upTo"))
      return {.gold = prize.GetInt("gold"), .silver = prize.GetInt("silver")};
  return {};
}

JSONObject RatingLine(const Player& player, int place, const JSONObject& rules) {
  Reward prize = PrizeOf(rules, place);
  JSONObject line;
  line.Add("place", place).Add("userId", player.id).Add("name", player.name).Add("avatarId", player.avatarId);
  return line.Add("gold", prize.gold).Add("silver", prize.silver);
}

// Sorts everyone anew at each call, and gives fewer than `kPlacesShown` when there aren't that
// many.
std::vector<Id> BestOfArena(Game& game) {
  std::vector<std::tuple<int, int, int, Id>> all;
  for (const auto& [id, standing] : game.All<Standing>()) all.push_back(OrderOf(id, standing));
  std::ranges::sort(all);
  std::vector<Id> best;
  for (std::size_t place = 0; place < std::min(all.size(), kPlacesShown); ++place)
    best.push_back(std::get<3>(all[place]));
  return best;
}

std::vector<int> SomeOwnCards(const Player& player, std::size_t count) {
  std::vector<int> ids;
  for (const Card& card : player.cards) ids.push_back(card.cardId);
  std::ranges::shuffle(ids, player.game->chance);
  // Without the minimum, a player with fewer cards would get ids of 0 for the missing ones.
  ids.resize(std::min(ids.size(), count));
  return ids;
}

// A won fight is announced twice, as fought and as won, so whoever counts both must not add them
// up.
void AnnounceFight(Player& player, const Result& result) {
  Announce(player, {Deed::Fought, result.terms.type});
  if (result.won) Announce(player, {Deed::WonFight, result.terms.type});
}

}  // namespace practice
