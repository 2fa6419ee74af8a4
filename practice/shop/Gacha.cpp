// Caskets for keys, so many a day, and the list of those who were lucky.

#include <algorithm>

#include "base/Format.h"
#include "practice/Calendar.h"
#include "practice/Catalog.h"
#include "practice/company/Company.h"
#include "practice/shop/Shop.h"
#include "practice/upgrades/Upgrades.h"

namespace practice {
namespace {

// Draws prizes from caskets and keeps a short public list of big wins. BuyCaskets checks the day's
// limit, takes the keys, and opens each casket by drawing a kind first and then a prize of that
// kind. A kind that can't be given turns into silver or gold instead, so a casket isn't empty.
// Gold and card prizes go into the list in the game's state, which computer players also fill
// whenever somebody looks at it.
constexpr int kHourglass = 11;  // the item that hurries an upgrade

// The count holds only for the stored day. Nothing resets it at midnight, so it is to be read
// through OpenedToday.
struct CasketsOpened {
  std::int64_t day = 0;
  int count = 0;
  KEPT(day, count)
};

struct CasketWinner {
  int id = 0;
  Id playerId = 0;
  std::string prize;  // the key of its words
  int amount = 0;
  KEPT(id, playerId, prize, amount)
};

struct CasketWinners {
  std::vector<CasketWinner> latest;
  // 0 means that none has won yet, which makes LetCompanyWin start the list with several winners.
  std::int64_t nextOfCompany = 0;  // when a computer player is lucky again
  KEPT(latest, nextOfCompany)
};

JSONObject CasketRules(Game& game) { return game.Data("shop").GetObject("gacha"); }

int OpenedToday(const Player& player) {
  const CasketsOpened& opened = player.State<CasketsOpened>();
  return opened.day == Today(*player.game) ? opened.count : 0;
}

void NoteWinner(Game& game, Id playerId, const std::string& prize, int amount) {
  constexpr std::size_t kListed = 10;
  auto& latest = game.State<CasketWinners>().latest;
  // Ids go on from the last entry, and the newest is never dropped, so they keep rising while old
  // entries leave. With 5 to 14 listed, the next is 15 and 5 goes.
  latest.push_back({latest.empty() ? 1 : latest.back().id + 1, playerId, prize, amount});
  if (latest.size() > kListed) latest.erase(latest.begin());
}

int RollAmount(Game& game, const std::string& kind) {
  auto range = Read<std::vector<int>>(CasketRules(game).GetObject("ranges").Get(kind));
  // Both ends of the range can come up: for 5 and 8 the roll is among 4 values, 0 to 3, which
  // gives 5 to 8.
  return range.at(0) + game.Roll(range.at(1) - range.at(0) + 1);
}

// Walks through the kinds and takes each one's share off the roll until it falls below 0. With
// shares of 300 and 500, a roll of 650 becomes 350 and then -150, which picks the second kind.
std::string RollCasketKind(Game& game) {
  int roll = game.Roll(1000);
  for (const JSONMember& kind : CasketRules(game).GetObject("perMille"))
    if ((roll -= kind.value.AsInt()) < 0) return kind.key;
  // Reached when the shares add up to less than 1000: silver has whatever is left over.
  return "silver";
}

Reward CasketPrize(Player& player, const std::string& kind) {
  Game& game = *player.game;
  auto anyOf = [&](const std::vector<int>& ids) { return ids[game.Roll(static_cast<int>(ids.size()))]; };
  if (kind == "card") return {.cards = {anyOf(game.Cards().Collectible())}};
  if (kind == "level") {
    Reward level;
    AddFreeLevel(player, level, "gacha");
    return level;
  }
  const std::map<std::string, int> upgrades{{"evolution", 2}, {"quality", 3}};
  // No cards are named in `among`, so the upgrade may go to any own card. It stays an open choice
  // until the player picks.
  if (upgrades.contains(kind)) return {.choices = {{.source = "gacha", .upgrades = {upgrades.at(kind)}}}};
  if (kind == "spell") {
    // Spells come in the order of the catalog, the first that the player lacks; once all are
    // known, the prize is gold.
    for (int id : game.Cards().CasketSpells())
      if (!std::ranges::count(player.spells, id)) return {.spells = {id}};
    return CasketPrize(player, "gold");
  }
  // OpenCasket gets here with this kind only when no card could be raised. It has to come before
  // the amount is rolled, so that the range of silver is used.
  if (kind == "raise") return CasketPrize(player, "silver");
  int amount = RollAmount(game, kind);
  if (kind == "gold") return {.gold = amount};
  if (kind == "expCard") return {.cardExperience = {{AnyOwnCard(player), amount}}};
  if (kind == "particles") return {.shards = {{AnyCardForShards(player), amount}}};
  // The lesser of two rolls makes low types common and high ones rare: type 1 comes in 9 of 25
  // cases, type 5 in 1 of 25.
  if (kind == "gems") return {.gems = {{.type = 1 + std::min(game.Roll(5), game.Roll(5)), .count = amount}}};
  if (kind == "item" && game.Roll(4) == 0) return {.items = {{kHourglass, amount}}};
  // Items 1 to 10, again with low ids favoured: item 1 in 19 of 100 cases, item 10 in 1. The
  // hourglass, 11, comes only from the line above.
  if (kind == "item") return {.items = {{1 + std::min(game.Roll(10), game.Roll(10)), amount}}};
  return {.silver = amount};
}

/// A level for one of the player's cards; none when no card can take it.
JSONObject RaiseAnyCard(Player& player) {
  const std::vector<int> able = CardsToRaise(player);
  if (able.empty()) return JSONObject::None();
  Card& lucky = *player.FindCard(able.front());
  // Read before the raise, because `lucky` is the player's card itself and the answer shall hold
  // the level that it had.
  int level = lucky.level;
  JSONObject raised = RaiseCard(player, lucky, Upgrade::Level, true).Add("level", level);
  return JSONObject().Add("dropCards", JSONArray().Add(raised));
}

JSONObject OpenCasket(Player& player, const std::string& kind) {
  // When no card can take a level, this falls through to CasketPrize, which gives silver for the
  // same kind.
  if (kind == "raise")
    if (JSONObject raised = RaiseAnyCard(player)) return raised;
  Reward prize = CasketPrize(player, kind);
  // Looks at the prize rather than the kind, so gold that stands in for a spell or a free level is
  // listed as well.
  if (prize.gold > 0) NoteWinner(*player.game, player.id, "wonGold", prize.gold);
  if (!prize.cards.empty()) NoteWinner(*player.game, player.id, "wonCard", 1);
  return prize.gems.empty() ? Grant(player, prize) : GrantGems(player, prize.gems.front());
}

/// A free upgrade that was drawn and never picked, while a card can take it.
JSONObject WaitingPrize(const Player& player) {
  JSONObject prize = OpenChoices(player, "gacha");
  return prize.ContainsKey("cardsUp") ? prize : JSONObject::None();
}

/// A count of 0 asks for the prize that waits.
void BuyCaskets(Call& call) {
  JSONObject rules = CasketRules(call.game);
  // `opened` is the day's total with this purchase, so a request that would pass the limit is
  // refused as a whole, not cut down.
  int count = call.question.Number("count", 0, rules.GetInt("mostAtOnce")), opened = OpenedToday(call.player) + count;
  if (opened > rules.GetInt("dayLimit")) return call.Refuse(Error::BadRequest);
  if (!ChargeOrTopUp(call, {.keys = rules.GetInt("keys") * count})) return;
  // Writes the day together with the total, which also replaces a count left from an earlier day.
  call.player.State<CasketsOpened>() = {Today(call.game), opened};
  JSONArray prizes;
  for (int i = 0; i < count; ++i) prizes.Add(OpenCasket(call.player, RollCasketKind(call.game)));
  // The waiting prize is told only when no casket was bought.
  if (JSONObject waiting = WaitingPrize(call.player); waiting && count == 0) prizes.Add(waiting);
  if (prizes.Length() > 0) call.answer.Add("gachaRewards", prizes);
  TellShop(call);
}

/// A tester's casket, of the kind that they name if there is such a kind.
void GiveCasket(Call& call) {
  std::string kind = call.question.Text("type");
  // A kind missing from the table is replaced by a drawn one. Neither keys nor the day's count are
  // touched here.
  if (!CasketRules(call.game).GetObject("perMille").ContainsKey(kind)) kind = RollCasketKind(call.game);
  call.answer.Add("gachaRewards", JSONArray().Add(OpenCasket(call.player, kind)));
}

// Runs only when the list is asked for. The first time six wins are added; later one for each
// look, at least 20 seconds apart, however long nobody has looked.
void LetCompanyWin(Game& game) {
  constexpr int kAtFirst = 6, kSecondsBetween = 20;
  CasketWinners& winners = game.State<CasketWinners>();
  const auto& company = CompanyOf(game);
  if (game.Time() < winners.nextOfCompany || company.empty()) return;
  for (int i = winners.nextOfCompany == 0 ? kAtFirst : 1; i > 0; --i) {
    Id lucky = company[game.Roll(static_cast<int>(company.size()))];
    NoteWinner(game, lucky, game.Roll(3) == 0 ? "wonCard" : "wonGold", RollAmount(game, "gold"));
  }
  winners.nextOfCompany = game.Time() + kSecondsBetween;
}

void TellWinners(Call& call) {
  LetCompanyWin(call.game);
  JSONObject words = call.Data("shop").GetObject("gacha");
  JSONArray list;
  for (const CasketWinner& winner : call.game.State<CasketWinners>().latest) {
    auto who = call.game.Players().find(winner.playerId);
    // The list keeps only ids, so an entry whose player is no longer in the game is passed over.
    if (who == call.game.Players().end()) continue;
    JSONObject entry;
    entry.Add("id", winner.id).Add("userId", winner.playerId).Add("name", who->second.name);
    entry.Add("avatarId", who->second.avatarId).Add("msg", Format(words.GetString(winner.prize), winner.amount));
    list.Add(entry);
  }
  call.answer.Add("gachaLogs", list);
}

void TellCaskets(Call& call) {
  JSONObject rules = CasketRules(call.game), gacha;
  gacha.Add("keys", rules.Get("keys")).Add("dayLimit", rules.Get("dayLimit")).Add("count", OpenedToday(call.player));
  call.answer.Add("gacha", gacha.Add("gachaValues", rules.Get("ranges")));
  if (WaitingPrize(call.player)) call.answer.Add("hasGachaReward", true);
}

void SetUpCaskets(Player& player, const JSONObject& keys) {
  // A start value of 0 leaves the state alone; any other counts as opened today.
  if (int opened = keys.GetInt("casketsToday")) player.State<CasketsOpened>() = {Today(*player.game), opened};
}

void MarkCaskets(Player& player, JSONObject& badges) {
  // The badge shows only before the first casket of the day, and only if the keys suffice for one.
  badges.Add("buyGacha", player.keys >= CasketRules(*player.game).GetInt("keys") && OpenedToday(player) == 0);
}

const ShopShelf casketShelf{TellCaskets};

const Area caskets{{{"/api/shop/gacha", BuyCaskets},
                    {"/api/shop/gachaLogs", TellWinners},
                    {"/api/admin/buyGacha", GiveCasket, Who::Tester}},
                   {.setUpPlayer = SetUpCaskets, .toBadges = MarkCaskets}};

}  // namespace

// Opens a casket without taking keys or counting it towards the day's limit.
JSONObject OpenAnyCasket(Player& player) { return OpenCasket(player, RollCasketKind(*player.game)); }

}  // namespace practice
