// What a player asks of a clan war, and how it stands for them.

#include <algorithm>

#include "practice/Catalog.h"
#include "practice/clan/Clan.h"
#include "practice/fight/Fights.h"
#include "practice/pve/Raid.h"
#include "practice/war/War.h"

namespace practice::war {
namespace {

// The order matters: Outline tests phase <= SigningUp. The client gets these values as plain
// numbers, as it does those of the next two enums.
enum Phase { Before, SigningUp, Fights, Preparation };
enum Status { NotSignedUp = 0, SignedUp = 1, BetweenFights = 3, FightIsReady = 4, Finished = 5 };
enum Obstacle { NoObstacle = 0, TooFewCards = 1, OnProbation = 3 };

constexpr int kSquadSize = 4, kCardsOnOffer = 3, kFirstLevelOfTheHall = 5;

// Too few cards goes first, so a player who is on probation as well is told TooFewCards.
Obstacle ObstacleFor(const Player& player) {
  if (std::ssize(player.cards) < player.game->Data("war").GetInt("leastCards")) return TooFewCards;
  return IsOnProbation(player) ? OnProbation : NoObstacle;
}

// Works the status out anew on each call from the clock, the player's bout and roundsDone. The
// order counts: before the day's start a signed-up player is SignedUp whatever else holds, and a
// running bout goes before the count of rounds. With three rounds to a day, roundsDone 2 gives
// BetweenFights and 3 gives Finished.
Status StatusOf(const Player& player) {
  const std::optional<War>& war = WarsOf(*player.game).running;
  // Enlisted wants today's sign-up with the present clan. Whoever withdrew or changed clans
  // therefore counts as NotSignedUp, even while their entry is still in war.soldiers.
  const Soldier* soldier = war ? war->Enlisted(player) : nullptr;
  if (!soldier) return NotSignedUp;
  if (player.game->Time() < war->Today().start) return SignedUp;
  if (war->IsFighting(player.id)) return FightIsReady;
  return soldier->roundsDone < RulesOf(*player.game).rounds ? BetweenFights : Finished;
}

/// The war that is on for the player, else the next one in which they may sign up.
War WarFor(const Player& player) {
  // The result is a copy, so callers may change it freely. The running war stays as it is until
  // AskToTakePart puts such a copy in its place.
  const std::optional<War>& running = WarsOf(*player.game).running;
  if (running && (running->round == 0 || running->Enlisted(player))) return *running;
  // On the last day nothing is left to join: with two days, dayIndex 1 gives 1 + 1 == 2, and the
  // calendar's next war is returned. On the first day the copy below is turned to the second.
  if (!running || running->dayIndex + 1 == std::ssize(running->days)) return Planned(*player.game);
  War tomorrow = *running;
  tomorrow.TurnTo(running->dayIndex + 1);
  return tomorrow;
}

// While a war runs, just that war on its present day can be open. The copy of tomorrow that WarFor
// makes has another dayIndex, so it stays closed until the running war itself has turned to that
// day.
bool IsOpen(Game& game, const War& war) {
  const std::optional<War>& running = WarsOf(game).running;
  bool isPresent = !running || (running->number == war.number && running->dayIndex == war.dayIndex);
  return isPresent && war.round == 0 && game.Time() >= war.Today().entry;
}

// The cap holds for the week's clan tasks but not for the staff's extra gifts: with a cap of 5, 8
// tasks and 2 extra gifts make 7. A week without an entry counts as no tasks. The smaller number
// is taken in 64 bits, before the cast to int.
int BonusGiftsOf(const Player& player) {
  const auto& shares = player.State<Membership>().shares;
  auto week = shares.find(WeekOf(player.game->Time()));
  std::int64_t tasks = week == shares.end() ? 0 : week->second.clanTasks;
  return static_cast<int>(std::min<std::int64_t>(tasks, RulesOf(*player.game).mostBonusGifts)) +
         player.State<Veteran>().extraGifts;
}

/// All that the main menu needs.
JSONObject Outline(const Player& player, const War& war) {
  Game& game = *player.game;
  const Day& today = war.Today();
  Status status = StatusOf(player);
  // Once the day has started the phase depends on the player: one who fights or is through sees
  // Fights, while one between rounds or not signed up sees Preparation.
  Phase phase = game.Time() < today.entry                      ? Before
                : game.Time() < today.start                    ? SigningUp
                : status == FightIsReady || status == Finished ? Fights
                                                               : Preparation;
  // Up to the day's start the client counts down to that start, afterwards to nextAt. For a player
  // who is through, the loop puts a later day's start in its place; on the last day there is none,
  // and nextAt remains.
  std::int64_t start = phase <= SigningUp ? today.start : war.nextAt;
  JSONArray times;
  for (const Day& day : war.days) {
    if (status == Finished && day.type > today.type) start = day.start;
    // Comparing addresses works because Today() returns a reference into war.days, the same vector
    // that the loop walks.
    bool awaitsResults = status == Finished && &day == &today;
    times.Add(JSONObject().Add("type", day.type).Add("start", awaitsResults ? war.nextAt : day.start));
  }
  JSONObject told;
  told.Add("cantRequest", static_cast<int>(status == NotSignedUp ? ObstacleFor(player) : NoObstacle));
  told.Add("phase", static_cast<int>(phase)).Add("status", static_cast<int>(status));
  told.Add("countBonusGiveCards", BonusGiftsOf(player));
  return told.Add("type", today.type).Add("start", start).Add("timeTables", times);
}

// Gifts.

int GiftsLeft(const Player& player, const Soldier& soldier) {
  // The allowance can fall below what was already given, as when a new week begins without clan
  // tasks or a moderator takes gifts away. With an allowance of 3 and 4 cards given, the answer is
  // 0 and not -1.
  return std::max(0, RulesOf(*player.game).gifts + BonusGiftsOf(player) - static_cast<int>(soldier.given.size()));
}

/// The player's best cards that neither fight nor were given today.
std::vector<Card> CardsToGive(const Player& player, const Soldier& soldier) {
  // GiveCard looks the card up in this same list, so an empty one also makes it refuse.
  if (GiftsLeft(player, soldier) == 0) return {};
  std::vector<Card> cards = player.cards;
  std::erase_if(cards, [&](const Card& card) {
    return std::ranges::count(soldier.deck, card.cardId) || std::ranges::count(soldier.given, card.cardId) ||
           !player.game->Cards().Find(card.cardId);
  });
  // The sort keeps cards of equal level in the player's own order. As long as nothing else has
  // changed, GiveCard thus finds the same cards that the client was shown.
  SortFalling(cards, &Card::level);
  // The smaller size is taken so that a short list isn't filled up with default cards.
  cards.resize(std::min<std::size_t>(cards.size(), kCardsOnOffer));
  return cards;
}

JSONArray GiftsAnswer(Game& game, const Soldier& soldier) {
  JSONArray gifts;
  for (const Gift& gift : soldier.gifts) gifts.Add(game.Cards().Record(gift.card, 0).Add("name", gift.giver));
  return gifts;
}

JSONObject MateAnswer(Game& game, const War& war, const Soldier& mate) {
  const Player& player = game.Players().at(mate.id);
  // Places are numbered by the cards found, not by their index in the deck. If the second of four
  // ids is no longer among the player's cards, the other three are told as 1, 2 and 3.
  JSONArray deck;
  for (int cardId : mate.deck)
    if (const Card* card = player.FindCard(cardId)) deck.Add(game.Cards().Record(*card, deck.Length() + 1));
  JSONObject told = MemberAnswer(player);
  told.Add("prestige", mate.prestige).Add("inFight", war.IsFighting(mate.id));
  told.Add("countCards", std::ssize(mate.gifts)).Add("countMaxCards", game.Data("war").GetInt("mostReceived"));
  return told.Add("myCards", GiftsAnswer(game, mate)).Add("deck", deck);
}

/// The player's own row comes first.
void AddPreparation(JSONObject& told, const Player& player, const War& war, const Soldier& own) {
  Game& game = *player.game;
  JSONArray mates, cards;
  mates.Add(MateAnswer(game, war, own));
  // The own row is already in, so its id is skipped. Mates who withdrew, or have changed clans
  // since, fail the Enlisted test.
  for (const auto& [id, mate] : war.soldiers)
    if (id != own.id && mate.clanId == own.clanId && war.Enlisted(game.Players().at(id)))
      mates.Add(MateAnswer(game, war, mate));
  // countGiveCards is what is left of the allowance and may be greater than the number of cards
  // offered, which is at most kCardsOnOffer.
  for (const Card& card : CardsToGive(player, own)) cards.Add(game.Cards().Record(card, 0));
  told.Add("clanUsers", mates).Add("giveCards", cards).Add("countGiveCards", GiftsLeft(player, own));
  told.Add("maxCountGiveCards", RulesOf(game).gifts + BonusGiftsOf(player));
}

void AddCounts(JSONObject& told, Id clanId, const War& war) {
  std::map<Id, int> byClan;
  int players = 0;
  for (const auto& [id, soldier] : war.soldiers) {
    // A soldier's day holds the day's type, not its index. Withdraw sets it to 0, which takes
    // those who stay in the map only for their earlier fights out of the count.
    if (soldier.day != war.Today().type) continue;
    ++byClan[soldier.clanId];
    ++players;
  }
  told.Add("countClans", std::ssize(byClan)).Add("countAlive", players);
  told.Add("clanMembers", byClan.contains(clanId) ? byClan.at(clanId) : 0);
}

void AddLastWar(JSONObject& told, const Player& player) {
  constexpr int kWinners = 3;
  Game& game = *player.game;
  const War& shown = ShownWar(game);
  std::vector<ClanStanding> standings = StandingsOf(game, shown);
  JSONArray winners;
  // The standings come with the best first, so the first three are the winners. The full list is
  // still needed for bestsClansCount below.
  for (const ClanStanding& standing : standings) {
    const Clan& clan = game.All<Clan>().at(standing.clanId);
    if (winners.Length() < kWinners)
      winners.Add(JSONObject().Add("clanId", clan.id).Add("name", clan.name).Add("avatarId", clan.avatarId));
  }
  // If no round has begun on the present day, the first day is named. A war at dayIndex 1 with
  // round 0 thus still shows day 0, and from its next round on day 1.
  const Day& day = shown.days.at(shown.round > 0 ? shown.dayIndex : 0);
  told.Add("winners", winners).Add("lastType", day.type).Add("lastStart", day.start);
  told.Add("bestsClansCount", std::ssize(standings)).Add("bestsUsersCount", std::ssize(shown.soldiers));
  told.Add("clanPrestige", PrestigeOf(shown, player.State<Membership>().clanId));
  if (const Veteran& veteran = player.State<Veteran>(); veteran.prizeWaits)
    told.Add("finishReward", PrizeAnswer(veteran.prize, true, false));
}

/// The newest round first.
JSONArray HistoryOf(const Player& player) {
  Game& game = *player.game;
  // A signed-up player sees the running war even before its first round, when ShownWar would still
  // give the last one. A status other than NotSignedUp proves that running holds a war.
  const War& war = StatusOf(player) == NotSignedUp ? ShownWar(game) : *WarsOf(game).running;
  // Reversing comes first because the sort keeps the order of equal keys. Events A and B of round
  // 1 and C of round 2 come out as C, B, A: newest round first, and newest event first within a
  // round.
  std::vector<Event> events(war.events.rbegin(), war.events.rend());
  SortFalling(events, [](const Event& event) { return std::pair(event.day, event.round); });
  JSONArray lines;
  for (const Event& event : events) {
    if (event.clanId != player.State<Membership>().clanId) continue;
    const Player& target = game.Players().at(event.targetId);
    // An event can belong to a round whose start isn't recorded yet; it is then told with the time
    // of the next one. With one start recorded, round 1 reads index 0 and round 2 gets nextAt.
    bool hasBegun = war.starts.contains(event.day) && event.round <= std::ssize(war.starts.at(event.day));
    JSONObject line;
    line.Add("status", static_cast<int>(event.kind)).Add("type", event.day).Add("countFight", event.round);
    line.Add("time", hasBegun ? war.starts.at(event.day)[event.round - 1] : war.nextAt);
    line.Add("userId", event.userId).Add("userName", game.Players().at(event.userId).name);
    line.Add("targetUserId", target.id).Add("targetUserName", target.name);
    line.Add("clanName", ClanOf(target) ? ClanOf(target)->name : "");
    line.Add("clanRankId", static_cast<int>(target.State<Membership>().rank));
    lines.Add(line.Add("prestige", event.prestige).Add("cardId", event.cardId).Add("level", event.level));
  }
  return lines;
}

// The operations.

Soldier* OwnSoldier(Call& call) {
  // The status is asked first: anything but NotSignedUp proves that a war runs and that Enlisted
  // finds the player. The pointer leads into the running war, so changes made through it last.
  return StatusOf(call.player) == NotSignedUp ? nullptr : call.game.State<Wars>().running->Enlisted(call.player);
}

void TellState(Call& call) {
  JSONObject state = StateAnswer(call.player);
  // The exchange reads the flag and clears it in the stored soldier, so an unopposed win is told
  // once and not again with the next answer.
  if (Soldier* own = OwnSoldier(call);
      own && std::exchange(own->wonUnopposed, false) && StatusOf(call.player) != FightIsReady)
    state.Add("skipped", true).Add("reward", own->reward);
  call.answer.Add("clanWar", state);
}

/// The fight screen asks at the same address, and names its step.
void ShowStateOrFight(Call& call) {
  // A request that names a step goes to the fight even if the bout has ended in the meantime.
  if (call.question.Has("countStep") || StatusOf(call.player) == FightIsReady) TellFight(call);
  else TellState(call);
}

void ShowHistory(Call& call) {
  // TellState has to run first, since the next line takes its "clanWar" object out of the answer,
  // adds the logs and puts it back.
  TellState(call);
  call.answer.Add("clanWar", call.answer.GetObject("clanWar").Add("logs", HistoryOf(call.player)));
}

std::vector<int> SquadAskedFor(const Call& call, const War& war) {
  // Without cards in the question the deck of an earlier sign-up in this war is used again, as on
  // its second day. A newcomer gets an empty deck, which AskToTakePart refuses.
  if (!call.question.Has("cards"))
    return war.soldiers.contains(call.player.id) ? war.soldiers.at(call.player.id).deck : std::vector<int>();
  // Places that the client doesn't name stay 0. If it names one twice, the later card wins.
  std::vector<int> deck(kSquadSize);
  for (const JSONValue& value : call.question.List("cards")) {
    JSONObject card(value);
    int position = card.GetInt("position");
    // Places count from 1, so 1 to 4 become index 0 to 3. The check must come before the write,
    // which would otherwise leave the vector.
    if (position < 1 || position > kSquadSize) throw BadRequest("no such place in a squad");
    deck[position - 1] = card.GetInt("cardId");
  }
  return deck;
}

void AskToTakePart(Call& call) {
  if (!ClanOf(std::as_const(call.player))) return call.Refuse(Error::ClanNotInWar);
  // Asking again is no error: the player just gets the present state, and the squad stays as it
  // was.
  if (StatusOf(call.player) != NotSignedUp) return TellState(call);
  if (ObstacleFor(call.player) != NoObstacle) return call.Refuse(Error::Forbidden);
  // From here on the work is done on a copy, so each refusal below leaves the running war
  // untouched.
  War war = WarFor(call.player);
  if (!IsOpen(call.game, war)) {
    call.Warn(Error::TooLateToSignUp);
    return TellState(call);
  }
  std::vector<int> deck = SquadAskedFor(call, war);
  // A card is fit if the player owns it and it stands in the squad once. For 5, 5, 7, 8 just two
  // cards are fit, so the squad is refused.
  auto isFit = [&](int cardId) { return call.player.FindCard(cardId) && std::ranges::count(deck, cardId) == 1; };
  if (std::ranges::count_if(deck, isFit) != kSquadSize) return call.Refuse(Error::SquadIncomplete);
  if (IsOnRaid(call.player, Squad{.cards = deck})) return call.Refuse(Error::CardsOnRaid);
  Enlist(war, call.player).deck = deck;
  // This is where a planned war becomes the running one. Overwriting is right because IsOpen has
  // made sure that either none was running or it was this same war on the same day.
  call.game.State<Wars>().running = std::move(war);
  TellState(call);
}

void Withdraw(Call& call) {
  if (StatusOf(call.player) == SignedUp) {
    War& war = *call.game.State<Wars>().running;
    Soldier& own = war.soldiers.at(call.player.id);
    // One who has fought before, or signs off on a later day, keeps the entry and with it the
    // prestige won; day 0 merely takes them off today's list. On the first day, without fights,
    // the entry goes altogether.
    own.day = 0;
    if (own.fights == 0 && war.dayIndex == 0) war.soldiers.erase(call.player.id);
    bool isEmpty = std::ranges::all_of(war.soldiers, [](const auto& entry) { return entry.second.isComputer; });
    // With no real player left the war is dropped, unless the staff started it (number 0). After
    // the reset the references war and own are dead; TellState looks everything up anew.
    if (isEmpty && war.number != 0) call.game.State<Wars>().running.reset();
  }
  TellState(call);
}

void GiveCard(Call& call) {
  if (StatusOf(call.player) != BetweenFights) return call.Refuse(Error::BadRequest);
  War& war = *call.game.State<Wars>().running;
  Rules rules = RulesOf(call.game);
  Soldier& own = *war.Enlisted(call.player);
  const Player* receiver = call.game.PlayerById(call.question.Long("userId"));
  Soldier* mate = receiver ? war.Enlisted(*receiver) : nullptr;
  // Finding the card in this list checks at once that it is owned, known, not in the squad, not
  // given yet, and that a gift is left.
  std::vector<Card> cards = CardsToGive(call.player, own);
  auto card = std::ranges::find(cards, call.question.Number("cardId"), &Card::cardId);
  // The test for a missing mate must stay first, as the others read through the pointer. Both
  // pointers lead into war.soldiers, so equal addresses mean that players picked themselves.
  if (!mate || mate == &own || mate->clanId != own.clanId || std::ssize(mate->gifts) >= rules.mostReceived ||
      card == cards.end())
    return call.Refuse(Error::BadRequest);
  Give(war, own, *mate, *card, call.player.name);
  call.answer.Add("clanWar", StateAnswer(call.player));
}

/// "fightId" is the clan mate who fights.
void WatchMate(Call& call) {
  // With no war or no bout the answer simply stays without a fight; only watching another clan's
  // soldier is refused.
  if (!WarsOf(call.game).running) return;
  War& war = *call.game.State<Wars>().running;
  Id mate = call.question.Long("fightId");
  Bout* bout = war.BoutOf(mate);
  if (!bout) return;
  if (war.soldiers.at(mate).clanId != std::as_const(call.player).State<Membership>().clanId)
    return call.Refuse(Error::Forbidden);
  // Asking for the fight can change the bout: one that dice were to decide begins as a real fight
  // as soon as somebody watches.
  if (Referee* fight = FightToWatch(call.game, *bout)) TellWatcher(call, *fight);
}

void PickGem(Call& call) {
  if (!ChooseGemAt(call.player, kMode, call.question.Number("gemId"))) call.Refuse(Error::BadRequest);
}

void AddGifts(Call& call) {
  constexpr int kMost = 1000;
  Player* player = call.game.PlayerById(call.question.Long("userId"));
  if (!player) return call.Refuse(Error::BadRequest);
  int& extra = player->State<Veteran>().extraGifts;
  // The count may be negative to take gifts back. The sum is kept between 0 and kMost: 990 + 50
  // gives 1000, and 3 - 10 gives 0.
  extra = std::clamp(extra + call.question.Number("count", -kMost, kMost), 0, kMost);
}

void TellHall(Call& call) {
  // Below level 5 the key is left out. The others get the short Outline, without the counts,
  // standings and cards of StateAnswer.
  if (call.player.level >= kFirstLevelOfTheHall) call.answer.Add("clanWar", Outline(call.player, WarFor(call.player)));
}

/// The client calls the player in. Until shortly before the start they may do something else.
void TellWhetherAtWar(Player& player, JSONObject& user) { user.Add("inClanWar", IsCalledToWar(player)); }

const Area telling{FightOperations("/api/clanWar",
                                   {
                                       {"/api/clanWar", ShowStateOrFight},
                                       {"/api/clanWar/join", TellState},  // a search for an opponent that still runs
                                       {"/api/clanWar/logs", ShowHistory},
                                       {"/api/clanWar/request", AskToTakePart},
                                       {"/api/clanWar/cancel", Withdraw},
                                       {"/api/clanWar/timeoutCards", TellState},
                                       {"/api/clanWar/giveCard", GiveCard},
                                       {"/api/clanWar/fightView", WatchMate},
                                       {"/api/clanWar/rewardFight", PickGem},
                                       {"/api/moder/addCountGiveCards", AddGifts, Who::Moderator, Right::GiveResources},
                                   }),
                   {.toPlayerBlock = TellWhetherAtWar, .toMainState = TellHall}};

}  // namespace

// SignedUp proves that a war runs, so its test must stand before the access to running. With 30
// seconds left the player is called in, with 31 not yet.
bool IsCalledToWar(const Player& player) {
  constexpr int kCalledInBefore = 30;  // seconds
  Status status = StatusOf(player);
  bool isNear =
      status == SignedUp && player.game->SecondsUntil(WarsOf(*player.game).running->Today().start) <= kCalledInBefore;
  return isNear || status == BetweenFights || status == FightIsReady;
}

JSONObject StateAnswer(const Player& player) {
  Game& game = *player.game;
  War war = WarFor(player);
  // The computer's players are called up in the copy, so merely looking at a war doesn't start
  // one.
  if (war.soldiers.empty()) CallUpComputers(game, war);  // only to be counted
  JSONObject told = Outline(player, war);
  told.Add("canJoin", StatusOf(player) == NotSignedUp && ClanOf(player) && IsOpen(game, war));
  told.Add("countAll", RulesOf(game).rounds).Add("countFight", war.round);
  told.Add("raidCards", ToJson(player.State<Raid>().bossId != 0 ? player.State<Raid>().cards : std::vector<int>()));
  AddCounts(told, player.State<Membership>().clanId, war);
  AddLastWar(told, player);

  // The entry may be from an earlier day or a withdrawn sign-up. Deck and prestige are told even
  // then, provided the clan is still the same; gifts and the player's own round count need today's
  // sign-up.
  auto own = war.soldiers.find(player.id);
  if (own == war.soldiers.end() || own->second.clanId != player.State<Membership>().clanId) return told;
  told.Add("deck", ToJson(own->second.deck)).Add("prestige", own->second.prestige);
  if (!war.Enlisted(player)) return told;
  told.Add("countFight", own->second.roundsDone).Add("myCards", GiftsAnswer(game, own->second));
  if (StatusOf(player) == BetweenFights) AddPreparation(told, player, war, own->second);
  return told;
}

}  // namespace practice::war
