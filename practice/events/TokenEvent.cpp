/*
 * Works out how many tokens of each kind a player has collected in the current occasion, and turns
 * them into prizes and purchases. The balance belongs to the player; an account stores only what
 * was brought along, spent and claimed, and the total is derived from both. Claim and ClaimNext
 * lead to Take, which marks a step and has GrantPrizes pay it; a prize with a choice stays open
 * under the step's source until a pick arrives. Reading treats an account of another occasion as
 * blank, while AccountToChange overwrites it. RenewAll must therefore run before other writes in a
 * new occasion, or unclaimed steps would go unpaid.
 */
#include "practice/events/TokenEvent.h"

#include <algorithm>
#include <climits>

#include "practice/Catalog.h"
#include "practice/arena/Arena.h"
#include "practice/profile/Profile.h"
#include "practice/pve/Bosses.h"
#include "practice/pve/Quests.h"
#include "practice/reward/Grant.h"
#include "practice/shop/LatePrizes.h"
#include "practice/shop/Shop.h"

namespace practice {

// The tokens are a threshold for the total of the occasion, not a price: claiming a step leaves
// the balance alone. The rewards stay raw JSON until GrantPrizes reads them.
struct TokenEvent::Step {
  int rewardId = 0, tokens = 0;
  JSONArray rewards;
  KEPT(rewardId, tokens, rewards)
};

namespace {

constexpr std::size_t kCardsInAChoice = 3;

/// What a player has done with one kind of token.
struct TokenAccount {
  // The occasion that the other fields belong to. Once the calendar gives another number, they are
  // out of date.
  std::int64_t occasion = 0;
  std::int64_t brought = 0, spent = 0;  // from earlier occasions; during this one
  // The rewardIds of steps whose prizes were granted. A step is listed here even while its choice
  // is still open.
  std::set<int> claimed;
  KEPT(occasion, brought, spent, claimed)
};

// The key is the token, not the event's name, so two kinds of token in one event have separate
// accounts.
struct TokenAccounts {
  std::map<std::string, TokenAccount> byToken;
  KEPT(byToken)
};

struct TokenPack {
  int id = 0, price = 0;
  JSONObject reward;
  KEPT(id, price, reward)
};

// Events are constants in several source files, whose order of construction isn't fixed. A static
// inside the function exists as soon as the first event asks for it, and is destroyed after the
// events that entered themselves, so their destructors can still use it.
std::vector<const TokenEvent*>& AllTokenEvents() {
  static std::vector<const TokenEvent*> all;
  return all;
}

/// Blank for a player who hasn't been here since the last occasion ended.
TokenAccount AccountOf(const Player& player, const TokenEvent& event) {
  const auto& accounts = player.State<TokenAccounts>().byToken;
  const std::int64_t occasion = event.When(*player.game).number;
  auto found = accounts.find(event.token);
  // With no account, nothing counts as brought along: tokens already held are all part of this
  // occasion's total.
  if (found == accounts.end()) return {.occasion = occasion};
  if (found->second.occasion == occasion) return found->second;
  // The whole balance becomes what was brought along, so the total starts at 0 while the tokens
  // stay.
  return {.occasion = occasion, .brought = player.TokensOf(event.token)};
}

// Example: a player brought 30, got 50 and spent 20, and so holds 60. The total is 60 + 20 - 30 =
// 50. The sum is made in 64 bits and then held between 0 and INT_MAX, so the cast can't wrap.
int CollectedIn(const TokenAccount& account, int held) {
  return static_cast<int>(std::clamp<std::int64_t>(held + account.spent - account.brought, 0, INT_MAX));
}

// Within an occasion this writes back the same values; in a new one it replaces the old claims and
// counts, so copy whatever is still needed of them first. The reference stays valid when accounts
// for other tokens are added, since a map doesn't move its elements.
TokenAccount& AccountToChange(Player& player, const TokenEvent& event) {
  TokenAccount account = AccountOf(player, event);
  return player.State<TokenAccounts>().byToken[event.token] = std::move(account);
}

/// Those that the player lacks come first.
std::vector<int> NewCardsFor(const Player& player) {
  std::vector<int> cards = player.game->Cards().Collectible();
  // Shuffling comes before the partition, so that chance decides within each group. Done
  // afterwards, it would mix owned cards with missing ones again.
  std::ranges::shuffle(cards, player.game->chance);
  std::ranges::partition(cards, [&](int id) { return !player.FindCard(id); });
  cards.resize(std::min(cards.size(), kCardsInAChoice));
  return cards;
}

// Opens the chests at once, apart from the Reward that GrantPrizes is gathering, and adds one
// entry for each. A boosterId that the shop's data doesn't have opens nothing.
void OpenChests(Player& player, const JSONObject& prize, JSONArray& opened) {
  for (const JSONObject& chest : ReadList<JSONObject>(player.game->Data("shop").GetArray("chests")))
    if (chest.GetInt("id") == prize.GetInt("boosterId"))
      for (int i = 0; i < prize.GetInt("count"); ++i) opened.Add(OpenPlainChest(player, chest));
}

const Area tokenEvents{{}, {.asTimePassesFor = TokenEvent::RenewAll}};

}  // namespace

TokenEvent::TokenEvent(std::string name, std::string token, Track track)
    : name(std::move(name)), token(std::move(token)), track(track) {
  // The list keeps this address, which is why events can't be copied and the destructor takes the
  // entry out.
  AllTokenEvents().push_back(this);
}

TokenEvent::~TokenEvent() { std::erase(AllTokenEvents(), this); }

// Any phase will do as long as the occasion is on, so claims and purchases go on after the phase
// in which fights bring tokens.
bool TokenEvent::IsOpenFor(Call& call) const {
  if (When(call.game).isOn) return true;
  call.Refuse(Error::EventOver);
  return false;
}

// Tokens -------------------------------------------------------------------------------------------------------------

void TokenEvent::RenewAll(Player& player) {
  for (const TokenEvent* event : AllTokenEvents()) {
    const auto& accounts = std::as_const(player).State<TokenAccounts>().byToken;
    auto account = accounts.find(event->token);
    if (account == accounts.end()) {
      // Ties the first tokens to the current occasion. Without a stored account they would count
      // as newly collected in each later occasion too.
      if (player.TokensOf(event->token) > 0) AccountToChange(player, *event);
    } else if (account->second.occasion != event->When(*player.game).number) {
      // A copy, because the next line overwrites the entry that the iterator points to.
      const TokenAccount last = account->second;
      AccountToChange(player, *event);
      // The balance hasn't changed yet, so together with the old account it still gives the final
      // total. With 30 brought, 20 spent and 60 held, steps up to 50 are paid, while the new
      // account already has 60 as brought and a total of 0.
      event->PayUnclaimed(player, CollectedIn(last, player.TokensOf(event->token)), last.claimed);
    }
  }
}

int TokenEvent::Collected(const Player& player) const {
  return CollectedIn(AccountOf(player, *this), player.TokensOf(token));
}

bool TokenEvent::Spend(Call& call, int count) const {
  TokenAccount& account = AccountToChange(call.player, *this);
  // Makes up for the tokens that Charge takes, so buying packs doesn't undo steps: 60 held and 0
  // spent give the same total as 40 held and 20 spent.
  account.spent += count;
  return Charge(call, {.tokens = {{token, count}}});
}

void TokenEvent::TellTokens(const Player& player, JSONObject& block) const {
  block.Add(token, player.TokensOf(token)).Add(token + "All", Collected(player));
}

// The track ----------------------------------------------------------------------------------------------------------

std::vector<TokenEvent::Step> TokenEvent::StepsOf(Game& game) const {
  return Read<std::vector<Step>>(game.Data(name).Get("steps"));
}

// For example "valentine3". A step's choices are opened, looked up and shown later under this key,
// so renumbering steps in the data would cut them off from choices that are still open.
std::string TokenEvent::SourceOf(const Step& step) const { return name + std::to_string(step.rewardId); }

/// An upgrade that no card can take offers nothing.
JSONObject TokenEvent::OpenChoiceOf(const Player& player, const Step& step) const {
  JSONObject open = OpenChoices(player, SourceOf(step));
  return open.Length() > 0 ? open : JSONObject::None();
}

bool TokenEvent::IsReceived(const Player& player, const Step& step) const {
  return AccountOf(player, *this).claimed.contains(step.rewardId) && !OpenChoiceOf(player, step);
}

// Also true for a claimed step whose choice is open. That is how Take comes to offer the choice
// again.
bool TokenEvent::Waits(const Player& player, const Step& step) const {
  return Collected(player) >= step.tokens && !IsReceived(player, step);
}

JSONArray TokenEvent::Steps(const Call& call) const {
  const Player& player = call.player;
  // A refused claim must not be told as received, so 0 takes its place. Steps therefore need ids
  // other than 0.
  const int claimedNow = call.refusal ? 0 : call.question.Number("rewardId");
  JSONArray told;
  for (const Step& step : StepsOf(*player.game))
    told.Add(JSONObject()
                 .Add("rewardId", step.rewardId)
                 .Add(token, step.tokens)
                 .Add("achieved", Collected(player) >= step.tokens)
                 .Add("received", step.rewardId == claimedNow || IsReceived(player, step))
                 .Add("rewards", step.rewards));
  return told;
}

// Unlike Steps, this calls a step found as soon as it is claimed, even if its choice is still
// open.
JSONArray TokenEvent::Milestones(const Player& player) const {
  JSONArray told;
  for (const Step& step : StepsOf(*player.game))
    told.Add(
        JSONObject().Add(token, step.tokens).Add("found", AccountOf(player, *this).claimed.contains(step.rewardId)));
  return told;
}

bool TokenEvent::HasReward(const Player& player) const {
  return std::ranges::any_of(StepsOf(*player.game), [&](const Step& step) { return Waits(player, step); });
}

JSONObject TokenEvent::Take(Call& call, const Step& step) const {
  JSONObject reward = JSONObject::None();
  if (int pick = call.question.Number("cardId"); pick > 0) {
    reward = Choose(call.player, SourceOf(step), pick);
  } else if (Waits(call.player, step)) {
    // The set decides between paying and asking again: only the first claim inserts the id and
    // grants the prizes, and a repeated one gets just the open choice. So a client that lost the
    // answer can repeat its claim without being paid twice.
    bool isNew = AccountToChange(call.player, *this).claimed.insert(step.rewardId).second;
    reward = isNew ? GrantPrizes(call.player, step.rewards, SourceOf(step)) : OpenChoiceOf(call.player, step);
  }
  // A step that isn't reached, or is received already, ends here with no reward.
  if (!reward) call.Refuse(Error::BadRequest);
  return reward;
}

/// A pick is taken also when the event has ended meanwhile.
JSONObject TokenEvent::Claim(Call& call) const {
  if (call.question.Number("cardId") <= 0 && !IsOpenFor(call)) return JSONObject::None();
  for (const Step& step : StepsOf(call.game))
    if (step.rewardId == call.question.Number("rewardId")) return Take(call, step);
  throw BadRequest("no such step");
}

JSONObject TokenEvent::ClaimNext(Call& call) const {
  const bool isPick = call.question.Number("cardId") > 0;
  if (!isPick && !IsOpenFor(call)) return JSONObject::None();
  // The call names no step, so the order in the data decides. A pick goes to the first step with
  // an open choice, any other call to the first step that waits.
  for (const Step& step : StepsOf(call.game))
    if (isPick ? static_cast<bool>(OpenChoiceOf(call.player, step)) : Waits(call.player, step)) return Take(call, step);
  // Only a pick without an open choice is an error. Nothing waiting is an ordinary answer.
  if (isPick) call.Refuse(Error::BadRequest);
  return JSONObject::None();
}

/// A pick that is still open can be made later as well.
void TokenEvent::PayUnclaimed(Player& player, int collected, const std::set<int>& claimed) const {
  // Steps are read by the event's name, so a second kind of token would find those meant for the
  // first and pay them by its own total.
  if (track == kNoTrack) return;
  const int face = player.avatarId;
  for (const Step& step : StepsOf(*player.game)) {
    // What was claimed isn't paid again; only its open choice, if there is one, is kept for later.
    // Steps that were neither claimed nor reached are passed over.
    if (claimed.contains(step.rewardId)) ShowLater(player, SourceOf(step));
    else if (collected >= step.tokens)
      ShowLater(player, SourceOf(step), GrantPrizes(player, step.rewards, SourceOf(step)));
  }
  player.avatarId = face;  // who didn't take a portrait isn't given another face: it waits in the settings
}

// The total stays, so the steps it reaches wait again at once.
void TokenEvent::ForgetClaims(Player& player) const { AccountToChange(player, *this).claimed.clear(); }

// Most prizes are gathered in one Reward and granted together at the end. Chests, experience and
// further new cards are granted on the way and told under "boosters". The order of the list
// matters: a NEW_CARD after another card choice is given directly, while a GOLD_CARD always opens
// a choice of its own.
JSONObject GrantPrizes(Player& player, const JSONArray& prizes, const std::string& source) {
  constexpr int kHeroism = 2;  // among the premiums
  // Clients offer one set of cards; further new cards come out of chests.
  auto offersCards = [](const Choice& choice) { return !choice.cards.empty(); };
  Reward reward;
  JSONArray chests;
  for (const JSONObject& prize : ReadList<JSONObject>(prizes)) {
    const std::string kind = prize.GetString("rewardType");
    // What it counts depends on the kind: days for HEROISM, so 2 make 48 hours, but points for
    // EXPERIENCE. GOLD and SILVER ignore it and carry their amount under their own key.
    const int count = prize.GetInt("count");
    if (kind == "GOLD") reward.gold += prize.GetInt("gold");
    else if (kind == "SILVER") reward.silver += prize.GetInt("silver");
    else if (kind == "GEM") reward.gems.push_back({prize.GetInt("type"), prize.GetInt("size"), count});
    else if (kind == "BOOSTER") OpenChests(player, prize, chests);
    else if (kind == "ITEMS")  // the client names the chapter by this number
      AddItemsOfChapters(*player.game, reward, count, prize.GetInt("coolnessFrom"), prize.GetInt("coolnessTo"));
    else if (kind == "PARTICLES") reward.shards[AnyCardForShards(player)] += count;
    else if (kind == "ENERGY") reward.energy += count;
    else if (kind == "EXPERIENCE")  // it is shown coming out of a chest
      chests.Add(Grant(player, {.cardExperience = {{SomeOwnCards(player, 1).at(0), count}}}));
    else if (kind == "HEROISM") reward.premiumId = kHeroism, reward.premiumHours += count * 24;
    else if (kind == "CARDS_BACK") reward.cardsBack = prize.GetInt("backId");
    else if (kind == "AVATAR") GiveAvatar(player, prize.GetInt("avatarId"));
    else if (kind == "NEW_CARD" && std::ranges::any_of(reward.choices, offersCards))
      chests.Add(Grant(player, {.cards = {NewCardsFor(player).at(0)}}));
    else if (kind == "NEW_CARD" || kind == "GOLD_CARD")
      reward.choices.push_back({.source = source, .cards = NewCardsFor(player), .isGold = kind == "GOLD_CARD"});
    else if (kind == "CARD_LEVEL") AddFreeLevel(player, reward, source, kCardsInAChoice);
    else throw std::invalid_argument("this server gives no prize " + kind);
  }
  JSONObject told = Grant(player, reward);
  if (chests.Length() > 0) told.Add("boosters", chests);
  return told;
}

// Packs --------------------------------------------------------------------------------------------------------------

JSONArray TokenEvent::Packs(Game& game) const {
  JSONArray told;
  // Each pack is a copy to be reshaped for clients: the members of "tokens" move up beside the
  // other rewards, and id and price join them. Exchange reads the data anew, where "tokens" is
  // still nested as Reward expects.
  for (TokenPack pack : Read<std::vector<TokenPack>>(game.Data(name).Get("packs"))) {
    const JSONObject tokens = pack.reward.GetObject("tokens");
    for (const JSONMember& some : tokens) pack.reward.Add(some);
    pack.reward.Remove("tokens");
    told.Add(pack.reward.Add("id", pack.id).Add(token, pack.price));
  }
  return told;
}

JSONObject TokenEvent::Exchange(Call& call) const {
  const auto packs = Read<std::vector<TokenPack>>(call.game.Data(name).Get("packs"));
  auto pack = std::ranges::find(packs, call.question.Number("packId"), &TokenPack::id);
  if (pack == packs.end()) throw BadRequest("no such pack");
  // The order matters: an event that is over refuses before any tokens are charged, and the pack
  // is granted only after Spend succeeds.
  if (!IsOpenFor(call) || !Spend(call, pack->price)) return JSONObject::None();
  return Grant(call.player, Read<Reward>(pack->reward));
}

// The ranking --------------------------------------------------------------------------------------------------------

JSONArray EventRanking(Call& call, const std::vector<Ranked>& scores, const std::string& scoreKey) {
  // Every id in the scores must belong to a known player, since at() throws otherwise. The score
  // shown is the first strength, so each entry needs at least one.
  return PageOf(call.question, scores, call.player.id, [&](Id id) {
    const Player& player = call.game.Players().at(id);
    return JSONObject()
        .Add("userId", id)
        .Add("name", player.name)
        .Add("avatarId", player.avatarId)
        .Add(scoreKey, std::ranges::find(scores, id, &Ranked::id)->strength[0]);
  });
}

}  // namespace practice
