// The map of bosses.

#include "practice/pve/Bosses.h"

#include <algorithm>

#include "practice/Area.h"
#include "practice/pve/Raid.h"
#include "practice/reward/Grant.h"
#include "practice/shop/Premium.h"

namespace practice {
namespace {

// Answers questions about the map of bosses and offers the lookups that other code needs for it.
// The bosses are read anew from the data at each call, and what belongs to the player, stars and
// defeats, is kept apart in BossProgress. The handlers pick bosses, check them with HasReached
// where the road matters, and describe them through BossAnswer, which joins both sides.
// FollowsHint and HintFor decide there whether a hint is shown.
bool FollowsHint(const Player& player, const Boss& boss) {
  auto squad = std::ranges::find(player.squads, player.squad, &Squad::id);
  // Without helpers all_of would be true and the hint would vanish, so that case is answered
  // first.
  if (squad == player.squads.end() || boss.helpers.empty()) return false;
  return std::ranges::all_of(boss.helpers, [&](const Card& helper) {
    // The card must be owned, high enough and in the current squad: a helper of level 5 isn't
    // matched by the player's own at level 4.
    const Card* own = player.FindCard(helper.cardId);
    return own && own->level >= helper.level && std::ranges::count(squad->cards, own->cardId);
  });
}

std::string HintFor(const Player& player, const Boss& boss) {
  // A defeat stays on record, so the hint returns whenever the squad stops following it.
  const bool hasLost = player.State<BossProgress>().lostTo.contains(boss.bossId);
  return hasLost && !FollowsHint(player, boss) ? boss.hint : "";
}

void TellChapters(Call& call) { call.answer.Add("chapters", call.Data("bosses").Get("chapters")); }

void TellMap(Call& call) {
  JSONArray bosses;
  for (const Boss& boss : AllBosses(call.game, call.Language())) bosses.Add(BossAnswer(call.player, boss));
  call.answer.Add("bosses", bosses);
  TellChapters(call);
  call.answer.Add("raid", RaidAnswer(call.player));
  TellEndedPremium(call);
}

void TellBoss(Call& call) {
  Boss boss = BossById(call.game, call.question.Number("bossId"), call.Language());
  if (!HasReached(call.player, boss)) return call.Refuse(Error::BadRequest);
  call.answer.Add("pvp", JSONObject().Add("bossInfo", BossAnswer(call.player, boss)));
}

/// The first boss that drops an item, and the last one within reach: the further up the road, the better a raid pays.
void TellSourcesOfItem(Call& call) {
  std::vector<Boss> sources = AllBosses(call.game, call.Language());
  // Keeps the order of the road, on which front and back below rely.
  std::erase_if(sources, [item = call.question.Number("itemId")](const Boss& boss) {
    return boss.minion || !std::ranges::count(boss.items, item);
  });
  // The answer then simply has no "pvp"; this is no error.
  if (sources.empty()) return;
  while (sources.size() > 1 && !HasReached(call.player, sources.back())) sources.pop_back();
  // At least one source is left, even if it is out of reach. With sources at orders 3, 8 and 12
  // and a player who has come to 9, these are 3 and 8; a single source is told twice.
  call.answer.Add("pvp", JSONObject()
                             .Add("bossInfo", BossAnswer(call.player, sources.front()))
                             .Add("bossInfo2", BossAnswer(call.player, sources.back())));
}

void CloseChapter(Call& call) {
  int chapter = 0;
  for (const Boss& boss : AllBosses(call.game)) {
    // The first boss without stars settles the chapter; beaten ones keep the stars they have. If
    // bosses 6 and 7 of chapter 2 are open, both get three stars and chapter 3 stays untouched.
    // With nothing open, nothing changes.
    if (StarsOn(call.player, boss.bossId) > 0 || (chapter != 0 && boss.chapter != chapter)) continue;
    chapter = boss.chapter;
    call.player.State<BossProgress>().stars[boss.bossId] = 3;
  }
  TellMap(call);
}

void SetUpBosses(Player& player, const JSONObject& keys) {
  if (keys.ContainsKey("bosses")) FromJson(keys.Get("bosses"), player.State<BossProgress>());
}

const Area bosses{{{"/api/pvp/bosses", TellMap},
                   {"/api/pvp/boss", TellBoss},
                   {"/api/pvp/bossItemMax", TellSourcesOfItem},
                   {"/api/admin/closeChapter", CloseChapter, Who::Support}},
                  {.setUpPlayer = SetUpBosses, .toDefinitions = TellChapters}};

}  // namespace

std::vector<Boss> AllBosses(Game& game, const std::string& language) {
  // Nothing sorts here: the data must list the bosses in the order of the road.
  return Read<std::vector<Boss>>(game.Data("bosses", language).Get("bosses"));
}

Boss BossById(Game& game, int bossId, const std::string& language) {
  for (const Boss& boss : AllBosses(game, language))
    if (boss.bossId == bossId) return boss;
  throw BadRequest("no such boss");
}

int StarsOn(const Player& player, int bossId) { return player.State<BossProgress>().StarsOf(bossId); }

bool HasReached(const Player& player, const Boss& boss) {
  // Compares order, not place in the list. The boss with the lowest order is always within reach,
  // and one unbeaten boss closes everything after it.
  return std::ranges::all_of(AllBosses(*player.game), [&](const Boss& other) {
    return other.order >= boss.order || StarsOn(player, other.bossId) > 0;
  });
}

std::vector<Card> SquadOf(const Boss& boss) {
  std::vector<Card> squad;
  // Each card needs its level: at() throws if levels is shorter than squad.
  for (std::size_t i = 0; i < boss.squad.size(); ++i)
    squad.push_back({.cardId = boss.squad[i], .level = boss.levels.at(i)});
  return squad;
}

std::vector<Card> HelpersToCome(const Player& player) {
  // May name a card twice, when it helps against several bosses.
  std::vector<Card> helpers;
  for (const Boss& boss : AllBosses(*player.game))
    if (StarsOn(player, boss.bossId) == 0) helpers.insert(helpers.end(), boss.helpers.begin(), boss.helpers.end());
  return helpers;
}

void AddItemsOfChapters(Game& game, Reward& reward, int count, int first, int last) {
  const std::vector<Boss> bosses = AllBosses(game);
  first = std::min(first, bosses.back().chapter);  // for offers that name chapters beyond the end of the road
  // try_emplace keeps the first entry, so an item dropped in chapters 2 and 4 belongs to 2.
  std::map<int, int> chapters;                     // in which an item is first found
  for (const Boss& boss : bosses)
    for (int item : boss.items) chapters.try_emplace(item, boss.chapter);
  std::vector<int> fitting;
  // An item that no boss drops gets chapter 0 and so falls out for any first from 1 up.
  for (const JSONObject& item : ReadList<JSONObject>(game.Data("tables").GetArray("items")))
    if (int chapter = chapters[item.GetInt("itemId")]; item.GetInt("kind") == 0 && chapter >= first && chapter <= last)
      fitting.push_back(item.GetInt("itemId"));
  if (fitting.empty()) throw std::invalid_argument("a reward names chapters without items");
  // Draws with replacement, so one item can come several times; the counts grow by exactly count
  // in total.
  for (int i = 0; i < count; ++i) ++reward.items[fitting[game.Roll(static_cast<int>(fitting.size()))]];
}

JSONObject BossAnswer(const Player& player, const Boss& boss) {
  JSONArray cards;
  for (const Card& card : SquadOf(boss))
    cards.Add(JSONObject().Add("cardId", card.cardId).Add("level", card.level).Add("position", cards.Length() + 1));
  JSONArray helpers;
  for (const Card& helper : boss.helpers) {
    // Whoever owns the helper sees their own card with its present level, others the one that the
    // hint asks for.
    const Card* own = player.FindCard(helper.cardId);
    helpers.Add(ToJson(own ? *own : helper));
  }
  int stars = StarsOn(player, boss.bossId);
  JSONObject told;
  told.Add("bossId", boss.bossId)
      .Add("name", boss.name)
      .Add("hint", HintFor(player, boss))
      .Add("helpers", helpers)
      .Add("minion", boss.minion)
      .Add("cardId", boss.cardId);
  told.Add("chapter", boss.chapter).Add("order", boss.order).Add("cards", cards).Add("items", ToJson(boss.items));
  told.Add("stars", stars).Add("finish", boss.endsWithThreeStars && stars == 3);
  told.Add("raidCardId", boss.raidCardId).Add("raidBonus", player.game->Data("raids").Get("bonusOfTheCard"));
  return told.Add("raidBonusAll", RaidBonusOf(*player.game, boss)).Add("itemsDropBonus", ItemsDropBonus(player));
}

}  // namespace practice
