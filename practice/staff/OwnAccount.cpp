// What testers do to their own account from the administrator's panel. Each operation answers like the main state.

#include <algorithm>

#include "practice/Catalog.h"
#include "practice/DataFiles.h"
#include "practice/arena/Arena.h"
#include "practice/company/Company.h"
#include "practice/reward/Grant.h"
#include "practice/staff/Desk.h"

namespace practice {
namespace {

// Bounds what one request may give or take, and doubles as "all of them" for GiveCards.
constexpr int kMostAtOnce = 100'000'000;
constexpr int kOfEach = 100;  // items, gems and shards
constexpr int kGemTypes = 6;
constexpr int kHighestLevel = 100;

struct TestMode {
  bool isOn = false;
  KEPT(isOn)
};

// The length of a table is the highest step that a card can reach in it.
int CountOf(Call& call, const char* table) { return call.game.Data("tables").GetArray(table).Length(); }

// The key is a parameter because the items table calls its ids "itemId".
std::vector<int> IdsOf(const JSONArray& list, const char* key = "id") {
  std::vector<int> ids;
  for (const JSONValue& entry : list) ids.push_back(JSONObject(entry).GetInt(key));
  return ids;
}

// Amounts.

/// A negative amount takes away, down to nothing.
template <int Player::* purse, int Reward::* gift>
void GiveMoney(Call& call, const char* field) {
  // The purse and the gift have to be the same resource: gains go through Grant, losses straight
  // to the purse. With 300 gold an amount of -500 grants 0 and then leaves max(0, 300 - 500) = 0.
  int amount = call.question.Number(field, -kMostAtOnce, kMostAtOnce);
  Reward reward;
  reward.*gift = std::max(amount, 0);
  Grant(call.player, reward);
  if (amount < 0) call.player.*purse = std::max(0, call.player.*purse + amount);
}
void GiveGold(Call& call) { GiveMoney<&Player::gold, &Reward::gold>(call, "gold"); }
void GiveSilver(Call& call) { GiveMoney<&Player::silver, &Reward::silver>(call, "silver"); }
void GiveKeys(Call& call) { GiveMoney<&Player::keys, &Reward::keys>(call, "keys"); }

// Tokens have a range from 0, so unlike money they can't be taken away here.
void GiveSnowflakes(Call& call) {
  int count = call.question.Number("snowflakes", 0, kMostAtOnce);
  Grant(call.player, {.tokens = {{"snowflake", count}}});
}

void GiveToys(Call& call) { Grant(call.player, {.tokens = {{"toys", call.question.Number("toys", 0, kMostAtOnce)}}}); }

void GiveItems(Call& call) {
  Reward reward;
  for (int id : IdsOf(call.game.Data("tables").GetArray("items"), "itemId")) reward.items[id] = kOfEach;
  Grant(call.player, reward);
}

void GiveGems(Call& call) {
  Reward reward;
  // Types count from 1 but sizes from 0, because a size is an index into kShardsInGem. With four
  // sizes this would make 6 * 4 = 24 entries of a hundred gems.
  for (int type = 1; type <= kGemTypes; ++type)
    for (int size = 0; size < std::ssize(kShardsInGem); ++size) reward.gems.push_back({type, size, kOfEach});
  Grant(call.player, reward);
}

void GiveAllShards(Call& call) {
  Reward reward;
  for (int id : call.game.Cards().Collectible()) reward.shards[id] = kOfEach;
  Grant(call.player, reward);
}

void GiveShards(Call& call) {
  int cardId = call.question.Number("cardId");
  // The card has to be collectible, the same set that GiveAllShards draws on; otherwise nothing is
  // granted.
  if (std::ranges::count(call.game.Cards().Collectible(), cardId) == 0) return call.Refuse(Error::BadRequest);
  Grant(call.player, {.shards = {{cardId, call.question.Number("count", 0, kMostAtOnce)}}});
}

// Cards and spells.

/// One of the three ways in which a card grows, in the order of the request's "type".
struct Growth {
  const char* field;
  int Card::* value;
  int least, most;
};

// BoostCards picks from this list by position, so the order is part of the protocol. The tops come
// from the data: twelve entries in "expCards" allow levels 1 to 12.
std::vector<Growth> Growths(Call& call) {
  return {{"level", &Card::level, 1, CountOf(call, "expCards")},
          {"evolution", &Card::evolution, 0, CountOf(call, "evolutionsStages")},
          {"quality", &Card::quality, 0, CountOf(call, "gemsInfo")}};
}

void Grow(Call& call, Card& card, const Growth& growth, int value) {
  // Values out of range move to the nearest bound, so 0 as a level becomes 1. The clamp needs
  // least <= most, hence "expCards" must have at least one entry.
  card.*growth.value = std::clamp(value, growth.least, growth.most);
  // Experience has to match the level, so it is set from the table as well: level 5 reads the
  // entry at index 4. The clamp above keeps that index inside the table.
  if (growth.value == &Card::level)
    card.exp = call.game.Data("tables").GetArray("expCards").begin()[card.level - 1].AsInt();
}

/// So many cards that the player doesn't own yet, or all of them.
void GiveCards(Call& call, int count) {
  std::vector<int> missing = call.game.Cards().Collectible();
  std::erase_if(missing, [&](int id) { return call.player.FindCard(id); });
  std::ranges::shuffle(missing, call.game.chance);
  missing.resize(std::min<std::size_t>(missing.size(), count));
  Grant(call.player, {.cards = missing});
  // The cards have to be granted before they can grow, because FindCard is dereferenced without a
  // check.
  for (int id : missing)
    for (const Growth& growth : Growths(call))
      Grow(call, *call.player.FindCard(id), growth, call.question.Number(growth.field));
}
// The type of ThenMainState's parameter picks this overload for the table below.
void GiveCards(Call& call) {
  GiveCards(call, call.question.Has("count") ? call.question.Number("count", 0, kMostAtOnce) : kMostAtOnce);
}
void GiveOneCard(Call& call) { GiveCards(call, 1); }

/// Back to the cards of a new player.
void ResetCards(Call& call) {
  // Squads are replaced together with the cards, since one put together from the old cards may not
  // fit the new ones. Spells and money stay.
  Player fresh = Read<Player>(ReadSituation(call.game.options.data, "new", call.game.Time()).Get("player"));
  call.player.cards = fresh.cards;
  call.player.squads = fresh.squads;
  call.player.squad = fresh.squad;
}

/// Without "level" all is raised to the top.
void BoostCards(Call& call) {
  std::vector<Growth> growths = Growths(call);
  bool hasLevel = call.question.Has("level");
  // With "level" just one way of growing is changed, by default the card's level. "type" 2 with
  // "level" 3 takes growths[1] and sets the evolution to 3, or to its top if that is lower.
  if (hasLevel) growths = {growths[call.question.Has("type") ? call.question.Number("type", 1, 3) - 1 : 0]};
  for (Card& card : call.player.cards)
    for (const Growth& growth : growths)
      Grow(call, card, growth, hasLevel ? call.question.Number("level") : growth.most);
}

// Brings cards down to level 1 with evolution and quality 0; Grow resets their experience along
// with the level.
void UnboostCards(Call& call) {
  for (const Growth& growth : Growths(call))
    for (Card& card : call.player.cards) Grow(call, card, growth, growth.least);
}

void GiveAllSpells(Call& call) { Grant(call.player, {.spells = IdsOf(call.game.Data("spells").GetArray("spells"))}); }

void GiveSpell(Call& call) {
  int spellId = call.question.Number("spellId");
  // An unknown spell is refused before anything is granted.
  if (!call.game.Cards().FindSpell(spellId)) return call.Refuse(Error::BadRequest);
  Grant(call.player, {.spells = {spellId}});
}

void RemoveSpells(Call& call) { call.player.spells.clear(); }

// Level, league and rights.

void SetLevel(Call& call) {
  call.player.level = call.question.Number("level", 1, kHighestLevel);
  call.player.exp = 0;
}

// A smaller number is a higher league, so the legend is the lower bound and the best league
// reached is the minimum. Going up from 5 to 4 lowers maxLeague from 5 to 4, and stepping back to
// 5 leaves it at 4. The stars are lost even when the clamp keeps the league where it was.
void MoveToLeague(Call& call, int league) {
  Standing& standing = call.player.State<Standing>();
  standing.league = std::clamp(league, Standing::kLegend, Standing::kLowestLeague);
  standing.maxLeague = std::min(standing.maxLeague, standing.league);
  standing.stars = 0;
}
void StepLeague(Call& call) {
  MoveToLeague(call, call.player.State<Standing>().league + (call.question.Flag("up") ? -1 : 1));
}
void SetLeague(Call& call) { MoveToLeague(call, call.question.Number("league")); }

void ToggleTestMode(Call& call) { call.player.State<TestMode>().isOn ^= true; }

/// An administrator has these rights anyway.
void ToggleSupport(Call& call) {
  Rank rank = call.player.rank;
  // A moderator becomes support as well, and the next toggle makes them a player, not a moderator
  // again.
  if (rank != Rank::Administrator) Appoint(call.player, rank == Rank::Support ? Rank::Player : Rank::Support);
}

/// The client goes on as the named player.
void LogInAs(Call& call) {
  // Stays outside ThenMainState because the answer describes the other player, while the main
  // state would be that of the caller.
  Player* other = call.game.PlayerByName(call.question.Text("name"));
  if (!other || IsInCompany(*other)) return call.Refuse(Error::BadRequest);
  call.answer.Add("token", other->token).Add("user", PlayerBlock(*other));
}

// Turns a change into a handler. The hooks run after it, so the answer shows the new state, and a
// refused change gets no main state.
template <void (*change)(Call&)>
void ThenMainState(Call& call) {
  change(call);
  if (!call.refusal) Area::Each(&Hooks::toMainState, call);
}

void TellTestMode(Player& player, JSONObject& envelope) {
  envelope.Add("testMode", std::as_const(player).State<TestMode>().isOn);
}

// The two "get_cards" paths differ: the administrator's gives as many as asked, the one under
// "main" a single card.
const Area ownAccount{{
                          {"/api/admin/gold", ThenMainState<GiveGold>, Who::Tester},
                          {"/api/admin/silver", ThenMainState<GiveSilver>, Who::Tester},
                          {"/api/admin/keys", ThenMainState<GiveKeys>, Who::Tester},
                          {"/api/admin/snowflakes", ThenMainState<GiveSnowflakes>, Who::Tester},
                          {"/api/admin/toys", ThenMainState<GiveToys>, Who::Tester},
                          {"/api/admin/getItems", ThenMainState<GiveItems>, Who::Tester},
                          {"/api/admin/getGems", ThenMainState<GiveGems>, Who::Tester},
                          {"/api/admin/getAllParticles", ThenMainState<GiveAllShards>, Who::Tester},
                          {"/api/admin/getParticles", ThenMainState<GiveShards>, Who::Tester},
                          {"/api/admin/get_cards", ThenMainState<GiveCards>, Who::Tester},
                          {"/api/main/get_cards", ThenMainState<GiveOneCard>, Who::Tester},
                          {"/api/admin/refreshCards", ThenMainState<ResetCards>, Who::Tester},
                          {"/api/admin/cardBoostAll", ThenMainState<BoostCards>, Who::Tester},
                          {"/api/admin/cardsUnBoost", ThenMainState<UnboostCards>, Who::Tester},
                          {"/api/admin/getSpellAll", ThenMainState<GiveAllSpells>, Who::Tester},
                          {"/api/admin/getSpell", ThenMainState<GiveSpell>, Who::Tester},
                          {"/api/admin/removeSpells", ThenMainState<RemoveSpells>, Who::Tester},
                          {"/api/admin/setLevel", ThenMainState<SetLevel>, Who::Tester},
                          {"/api/admin/set_league", ThenMainState<StepLeague>, Who::Tester},
                          {"/api/admin/change_league", ThenMainState<SetLeague>, Who::Tester},
                          {"/api/admin/toggleTestMode", ThenMainState<ToggleTestMode>, Who::Tester},
                          {"/api/admin/toggleSupportRights", ThenMainState<ToggleSupport>, Who::Tester},
                          {"/api/admin/login", LogInAs, Who::Administrator},
                      },
                      {.toEnvelope = TellTestMode}};

}  // namespace
}  // namespace practice
