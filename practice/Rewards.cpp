// What a fight brings: silver, gold, experience, cards, and stars of the league.

#include <algorithm>

#include "practice/Fight.h"
#include "practice/Game.h"

namespace {

// Leagues count downwards: a player climbs from 25 towards 0, so a smaller id is the better
// league.
constexpr int kLegend = 0;
constexpr int kLowestLeague = 25;
constexpr int kRatingStep = 25;

// A league that isn't in the data has 0 stars.
int StarsOf(PracticeGame& game, int league) {
  for (const JSONValue& value : JSONObject(game.Data("arena")).GetArray("leagues"))
    if (JSONObject entry(value); entry.GetInt("id") == league) return entry.GetInt("stars");
  return 0;
}

/// A win earns a star; the star after the last of a league is the first of the next. A loss takes one.
void MoveStars(PracticeGame& game, PracticePlayer& player, bool won) {
  PracticeLeague& league = player.league;
  // The legend league has no stars: wins and losses move the rating by 25, never below 0, and
  // nobody falls out of it.
  if (league.id == kLegend) {
    league.rating = std::max(0, league.rating + (won ? kRatingStep : -kRatingStep));
    return;
  }
  if (won && league.stars < StarsOf(game, league.id)) {
    ++league.stars;
  } else if (won) {
    // With 3 of 3 stars in league 10, a win leads to league 9 with 1 star. On reaching the legend
    // league the stars end at 0, since only the rating counts there.
    --league.id;
    league.stars = league.id == kLegend ? 0 : 1;
  } else if (league.stars > 0) {
    --league.stars;
  } else if (league.id < kLowestLeague) {
    // A loss without stars drops one league, to one star short of full: from league 9 to league 10
    // with 2 of 3. In the lowest league nothing is lost.
    league.stars = StarsOf(game, ++league.id) - 1;
  }
  // The smallest id is the best league reached, so a later fall doesn't touch it.
  player.Set("maxLeague", std::min(player.Number("maxLeague"), league.id));
}

/// The squad learns, and a card that is full of experience waits for its next level.
JSONArray TeachSquad(PracticePlayer& player, const PracticeFighter& side, int experience) {
  JSONArray cards;
  for (const JSONValue& value : side.cards) {
    PracticeCard* card = player.Card(JSONObject(value).GetInt("cardId"));
    // Cards of the side that the player doesn't own are left out, and without experience the list
    // stays empty.
    if (!card || experience == 0) continue;
    // Written before the experience is added: "exp" is the old value and "newExp" the gain, not
    // the new total.
    cards.Add(JSONObject()
                  .Add("cardId", card->cardId)
                  .Add("level", card->level)
                  .Add("exp", card->exp)
                  .Add("newExp", experience)
                  .Add("evolution", card->evolution)
                  .Add("quality", card->quality));
    card->exp += experience;
  }
  return cards;
}

}  // namespace

JSONObject LeagueAnswer(PracticeGame& game, const PracticePlayer& player) {
  return JSONObject()
      .Add("leagueId", player.league.id)
      .Add("currentStars", player.league.stars)
      .Add("stars", StarsOf(game, player.league.id))
      .Add("legendRating", player.league.rating)
      .Add("regenGold", 20)
      .Add("regenSilver", 1000)
      .Add("maxSeasonLeague", player.Number("maxLeague"))
      .Add("maxSeasonRating", player.league.rating);
}

// Pays out one finished fight and returns what the client shows of it. Boss fights and league
// fights differ in silver, gold, stars and limits; the payment at the end is common to both. Each
// call pays and moves the league again, so it must run once for each side of a fight.
JSONObject GiveReward(PracticeGame& game, PracticeFight& fight, PracticeFighter& side) {
  PracticePlayer& player = *side.player;
  const GameManager& engine = fight.Engine(side);
  // A draw is paid by the terms of a loss, and costs a star as well.
  bool won = engine.isWinner() && !engine.isDraw();
  JSONObject terms = JSONObject(game.Data("arena")).GetObject(won ? "win" : "loss");
  int silver = terms.GetInt("silver"), gold = terms.GetInt("gold");
  int experience = terms.GetInt("experience"), cardExperience = terms.GetInt("cardExperience");
  JSONObject reward;
  JSONArray cards;

  if (const JSONObject& boss = fight.What().boss) {
    gold = 0;
    // A level 5 boss adds 50 silver, even when the fight is lost.
    silver += 10 * boss.GetInt("level");
    // One star for each card still alive, held between 1 and 3: five survivors give 3, and a win
    // with none gives 1. A loss gives 0.
    int stars = won ? std::clamp(GameRound::getAlive(engine.getMyDeck()), 1, 3) : 0;
    int& best = player.stars[boss.GetInt("bossId")];
    // Must be read before `best` is raised. Every win gives at least one star, so 0 means that
    // this boss was never beaten.
    bool first = won && best == 0;
    best = std::max(best, stars);
    reward.Add("stars", best);
    cards = TeachSquad(player, side, cardExperience);
    // Who is beaten for the first time joins the player.
    if (int cardId = boss.GetInt("cardId"); first && !player.Card(cardId)) {
      player.cards.push_back({.cardId = cardId, .isNew = true});
      cards.Add(JSONObject().Add("cardId", cardId).Add("level", 1).Add("newCard", true));
    }
  } else {
    // What is left of the limits caps the reward and is then used up: with 30 gold earned and 20
    // left, 20 are paid, the limit falls to 0 and "limitGold" becomes true.
    gold = std::min(gold, player.Number("goldLimit"));
    silver = std::min(silver, player.Number("silverLimit"));
    player.Give("goldLimit", -gold);
    player.Give("silverLimit", -silver);
    reward.Add("limitGold", player.Number("goldLimit") == 0).Add("limit", player.Number("silverLimit") == 0);
    // Kept from before the move, so that "legendRating" is the real change: a loss at rating 10
    // gives -10, not -25.
    int rating = player.league.rating;
    MoveStars(game, player, won);
    reward.Add("league", LeagueAnswer(game, player)).Add("legendRating", player.league.rating - rating);
    cards = TeachSquad(player, side, cardExperience);
  }
  player.Give("gold", gold);
  player.Give("silver", silver);
  game.GiveExperience(player, experience);
  return reward.Add("gold", gold).Add("silver", silver).Add("userExp", experience).Add("dropCards", cards);
}
