// The championship: a knock-out over two days, with four new cards for every fight. Who wins the first day fights for
// the title on the second; all others meet as juniors. Players who reach a round together are paired, the rest meet
// the company, so everybody goes at their own pace.

#include "practice/competitions/Championship.h"

#include <algorithm>
#include <ranges>

#include "practice/Catalog.h"
#include "practice/arena/Arena.h"
#include "practice/company/Company.h"
#include "practice/fight/Fights.h"
#include "practice/fight/Search.h"
#include "practice/reward/Grant.h"

namespace practice {
namespace {

// Runs each player's way through the championship as a `Contender` state that goes from signed up
// to choosing, waiting, fighting and back to choosing, until a lost round, enough wins or a lack
// of cards finishes the day. `FollowTimetable` moves it on as time passes, and the client's polls
// through `ShowChampionship` record presence and try to pair the player. `RewardRound` closes a
// round when its fight ends. Rounds end in `EndRound`, which leads to `BeginRound` and from there
// to the next choice or to `EndDay`. `TellChampionship` and `TimesOfChampionship` turn the state
// into answers.
constexpr const char* kChampionship = "championship";
constexpr std::size_t kChampionshipDeck = 4;

int ChampionshipRule(Game& game, const char* key) { return game.Data(kChampionship).GetInt(key); }

/// Those that have neither fought today nor stand in the deck.
std::vector<int> FreshCards(const Player& player, const Contender& own) {
  // A card that the catalogue doesn't know is left out too, so it can't be offered.
  std::vector<int> fresh;
  for (const Card& card : player.cards)
    if (!own.used.contains(card.cardId) && !std::ranges::count(own.deck, card.cardId) &&
        player.game->Cards().Find(card.cardId))
      fresh.push_back(card.cardId);
  return fresh;
}

// Counts all owned cards, whether used today or not: this is the condition for signing up, not for
// going on.
bool HasTooFewCards(const Player& player) {
  return std::ssize(player.cards) < ChampionshipRule(*player.game, "leastCards");
}

// A day's battle -----------------------------------------------------------------------------------------------------

void OfferNextCards(Player& player, Contender& own) {
  constexpr std::size_t kOffered = 3;
  // Drawn anew after each choice. The deck is excluded, so a chosen card isn't offered again; with
  // fewer than three fresh cards, fewer are offered.
  own.offered = FreshCards(player, own);
  std::ranges::shuffle(own.offered, player.game->chance);
  own.offered.resize(std::min(own.offered.size(), kOffered));
}

void EndDay(Player& player, Contender& own) {
  own.status = Contender::Finished;
  // From here on `until` holds the moment when the day ended, from which `FollowTimetable`
  // measures how long the result stays on show.
  own.until = player.game->Time();
  own.deck.clear();
  // Left alone on the second day, so that a finalist who loses still counts as qualified.
  if (own.type == Contender::Qualifying) own.hasQualified = own.wins == WinsOfDay(*player.game, own.type);
  RecordDay(player, own);
}

void BeginRound(Player& player, Contender& own, std::int64_t moment) {
  own.deck.clear();
  // As many wins as fights means unbeaten: 3 of 3 goes on if the day asks for more, while 2 of 3
  // is out.
  bool goesOn = own.wins == own.fights && own.wins < WinsOfDay(*player.game, own.type);
  // Without four fresh cards no full deck is possible, so the day ends even for an unbeaten
  // contender.
  if (!goesOn || FreshCards(player, own).size() < kChampionshipDeck) return EndDay(player, own);
  own.status = Contender::Choosing;
  // `moment` may lie in the past for someone who comes late. `awaitedFrom` is set to the same
  // deadline, so time spent choosing isn't counted as absence.
  own.until = own.awaitedFrom = moment + ChampionshipRule(*player.game, "chooseSeconds");
  OfferNextCards(player, own);
}

void EndRound(Player& player, Contender& own, bool won) {
  // Must come before `BeginRound`, which clears the deck; otherwise the cards just played would
  // count as fresh again.
  own.used.insert(own.deck.begin(), own.deck.end());
  ++own.fights;
  own.wins += won;
  BeginRound(player, own, player.game->Time());
}

void PutIntoDeck(Player& player, Contender& own, int cardId) {
  // The last fight stays open until the first card for the next one is chosen, then it is left.
  if (Referee* last = FightOf(player); last && last->IsOver()) LeaveFight(player);
  own.deck.push_back(cardId);
  if (own.deck.size() < kChampionshipDeck) return OfferNextCards(player, own);
  own.offered.clear();
  own.status = Contender::Waiting;
  // `until` now marks when the deck was complete, and waiting is measured from it. With a deadline
  // of 100, a deck completed at 80 gives 80, and one completed at 130 gives 100.
  own.until = std::min(own.until, player.game->Time());
}

void ChooseTheRest(Player& player, Contender& own) {
  // Ends by itself: a pass adds one card, and the fourth changes the status to `Waiting`. The
  // offer is shuffled, so taking its front is a random pick.
  while (own.status == Contender::Choosing) {
    if (own.offered.empty()) return EndDay(player, own);  // the staff have taken cards away
    PutIntoDeck(player, own, own.offered.front());
  }
}

bool IsFightingElsewhere(const Player& player) {
  const Referee* fight = FightOf(player);
  return fight && !fight->IsOver() && fight->What().type != Terms::Championship;
}

/// The first round begins with the battle, or after the other fight in which that finds the player.
void EnterBattle(Player& player, Contender& own) {
  const std::int64_t now = player.game->Time();
  if (now < own.battle.start) return;
  // While another fight holds the player, `until` follows the clock, and the choosing time later
  // counts from the last such moment: with a start of 1000 and `until` at 1120, it begins at 1120.
  // Once the battle's end has passed, the other fight no longer delays the round.
  if (now < own.battle.end && IsFightingElsewhere(player)) own.until = now;
  else BeginRound(player, own, std::max(own.battle.start, own.until));
}

/// All that happens to a contender without their doing. True when they have just missed their fight.
bool CatchUpContender(Player& player) {
  Game& game = *player.game;
  std::int64_t now = game.Time();
  Contender& own = player.State<Contender>();
  // The steps stand in the order of the states, so one call can take a contender who was long away
  // from signed up through choosing to waiting and on to a missed fight.
  if (own.status == Contender::SignedUp) EnterBattle(player, own);
  if (own.status == Contender::Choosing && now >= own.until) ChooseTheRest(player, own);
  // The later of the two moments counts: someone last seen at 900 whose choosing time ended at
  // 1000 is absent once more than `absentSeconds` have passed since 1000.
  bool isAbsent = own.status == Contender::Waiting &&
                  now - std::max(own.lastSeen, own.awaitedFrom) > ChampionshipRule(game, "absentSeconds");
  if (isAbsent) {
    // Missing the fight is a lost round, which ends the day.
    EndRound(player, own, false);
    const bool isSignUpOpen = TimetableOf(game, kChampionship).Coming(now)->PhaseAt(now) == 1;
    if (isSignUpOpen) own.until = own.lastSeen;  // the result of a day long past keeps nobody from it
  }
  return isAbsent;
}

/// A battle that the player is in goes on to its end, whatever the timetable says.
void FollowTimetable(Player& player) {
  Timetable timetable = TimetableOf(*player.game, kChampionship);
  const Contender& seen = std::as_const(player).State<Contender>();
  bool isSecondDay = timetable.Coming(player.game->Time())->day == 2;
  if (seen.status != Contender::Outside && seen.status != Contender::Finished) CatchUpContender(player);
  constexpr int kToSeeTheResult = 60;  // seconds
  // `FollowTimetable` replaces the state of a finished contender, so it holds back for a minute to
  // let the client show the result. There is nothing to wait for when `lastSeen` is 0.
  bool hasJustEnded = seen.status == Contender::Finished && player.game->Time() < seen.until + kToSeeTheResult;
  if (seen.IsInBattle() || (hasJustEnded && seen.lastSeen != 0)) return;
  // Having qualified counts within the same championship; a new number starts without it.
  bool isNew = seen.number != timetable.number, hasQualified = !isNew && seen.hasQualified;
  // Within one championship the state is replaced once, when the second day comes and the
  // contender still belongs to the first.
  if (!isNew && (!isSecondDay || seen.Day() == 2)) return;
  auto type = !isSecondDay ? Contender::Qualifying : hasQualified ? Contender::Champions : Contender::Juniors;
  // Whatever isn't named here goes back to its default, so used cards, wins and status start
  // afresh.
  player.State<Contender>() = {.number = timetable.number, .type = type, .hasQualified = hasQualified};
}

// Pairing ------------------------------------------------------------------------------------------------------------

/// A copy of the player whose squad is the deck.
Player WithDeck(const Player& player) {
  // The deck replaces a squad in the copy, so the player's saved squads stay as they are.
  Player copy = player;
  copy.SquadById(copy.squad).cards = player.State<Contender>().deck;
  return copy;
}

Fighter FighterOfRound(const Player& player) {
  Fighter fighter = AsFighter(WithDeck(player));
  fighter.resurrections = ChampionshipRule(*player.game, "resurrections");
  return fighter;
}

JSONObject GrantForRound(Player& player, bool won) {
  return Grant(player, Read<Reward>(player.game->Data(kChampionship).Get(won ? "win" : "loss")));
}

void BeginRoundFight(Player& player, Fighter other) {
  BeginFight(*player.game, FighterOfRound(player), std::move(other),
             {.mode = kChampionship, .type = Terms::Championship, .mayGiveUp = false});
  // `RewardRound` closes a round just for a contender in this status, so both sides need it;
  // `PairContender` sets it for the rival.
  player.State<Contender>().status = Contender::Fighting;
}

void WinByWalkover(Player& player, Contender& own) {
  // Kept in the state until `ShowChampionship` hands it to the client. The reward itself is
  // granted here.
  own.walkover =
      JSONObject().Add("uniqueId", std::to_string(player.game->chance())).Add("reward", GrantForRound(player, true));
  EndRound(player, own, true);
}

/// The other players who are to fight the same round.
std::vector<Id> RivalsOf(const Player& player) {
  const Contender& own = player.State<Contender>();
  // Equal wins, day and battle mean the same round. The range relies on the order of the statuses
  // and takes in rivals who haven't finished choosing: they can't be fought yet, but they keep the
  // player from being sent to the company.
  std::vector<Id> rivals;
  for (const auto& [id, other] : player.game->All<Contender>())
    if (id != player.id && other.status >= Contender::SignedUp && other.status <= Contender::Waiting &&
        other.number == own.number && other.battle.start == own.battle.start && other.type == own.type &&
        other.wins == own.wins && !IsFightingElsewhere(player.game->Players().at(id)))
      rivals.push_back(id);
  return rivals;
}

void PairContender(Player& player) {
  Game& game = *player.game;
  Contender& own = player.State<Contender>();
  if (own.status != Contender::Waiting) return;
  std::vector<Id> rivals = RivalsOf(player);
  for (Id id : rivals) {
    Player& rival = *game.PlayerById(id);
    // The rival may have stopped coming. Catching them up first settles that, and the player then
    // wins without a fight.
    if (CatchUpContender(rival)) return WinByWalkover(player, own);
    Contender& other = rival.State<Contender>();
    // A rival who hasn't been seen since their deck was complete may be gone, so they are passed
    // over for now; a later poll will find them either back or absent.
    if (other.status != Contender::Waiting || other.lastSeen < other.until) continue;
    other.status = Contender::Fighting;
    return BeginRoundFight(player, FighterOfRound(rival));
  }
  // The company steps in when nobody is left in this round and `pairingSeconds` have passed since
  // the deck was complete. As long as there is a rival, even one still choosing, the player waits.
  if (rivals.empty() && game.Time() >= own.until + ChampionshipRule(game, "pairingSeconds"))
    BeginRoundFight(player, AsFighter(MatchFor(WithDeck(player))));
}

/// After a draw both go on.
JSONObject RewardRound(Player& player, const Result& result) {
  bool goesOn = result.won || result.isDraw;
  AnnounceFight(player, result);
  // The status check keeps a round that has already been closed from being counted twice.
  if (Contender& own = player.State<Contender>(); own.status == Contender::Fighting) EndRound(player, own, goesOn);
  return GrantForRound(player, goesOn);
}

// Answers ------------------------------------------------------------------------------------------------------------

JSONArray CardsOfRound(const Player& player, const std::vector<int>& ids) {
  JSONArray cards;
  for (int id : ids)
    if (const Card* card = player.FindCard(id)) cards.Add(ToJson(*card));
  return cards;
}

/// The field fills during the sign-up, and halves with every round.
void TellField(Game& game, const Contender& own, const Battle& battle, JSONObject& champ) {
  std::int64_t now = game.Time();
  // The numbers are worked out from the configured field and the clock, not from a count of real
  // players.
  int rounds = WinsOfDay(game, own.type), field = RulesOfDay(game, own.type).GetInt("field");
  if (now < battle.start) {
    std::int64_t passed = std::max<std::int64_t>(now - battle.entry, 0);
    // Grows from half the field to the whole of it: with a field of 512 and half of the sign-up
    // gone, 256 + 128 = 384. The lower bound of 1 prevents a division by zero.
    champ.Add("countAlive", field / 2 + field / 2 * passed / std::max<std::int64_t>(battle.start - battle.entry, 1));
    return;
  }
  // The battle is divided into one share more than it has rounds, so the last share shows the
  // winners. With 3 rounds over 90 minutes, minute 50 gives 50 * 4 / 90 = 2.
  std::int64_t byTheClock = (now - battle.start) * (rounds + 1) / (battle.end - battle.start);
  // During the battle the player's own fights set the pace. Otherwise the clock does, but it shows
  // no fewer than the player has fought and no more than the day's rounds.
  int played = own.IsInBattle() ? own.fights : std::min<int>(rounds, std::max<std::int64_t>(own.fights, byTheClock));
  // Each round halves the field: 512 after 2 rounds leaves 128, with 384 out.
  int left = field >> played;
  champ.Add(played == rounds ? "countWinner" : "countAlive", left).Add("countDead", field - left);
}

JSONObject TimesOfChampionship(const Player& player) {
  Game& game = *player.game;
  const Contender& own = player.State<Contender>();
  Timetable timetable = TimetableOf(game, kChampionship);
  std::int64_t now = game.Time();
  // A player outside looks at the calendar's coming battle, all others at the one stored when they
  // signed up.
  Battle battle = own.status == Contender::Outside ? *timetable.Coming(now) : own.battle;
  std::int64_t start = battle.start;
  int phase = battle.PhaseAt(now);
  if (own.status == Contender::Finished || (own.status == Contender::Outside && phase == 2)) {
    // The next battle that the player may join; else the end of the last one, or the next championship.
    const Battle* next =
        own.status == Contender::Finished ? timetable.Coming(now, own.Day() + 1) : timetable.Coming(battle.end);
    // It may have begun while the player was still in the first day's.
    const bool isMissed = next && next->start <= now;
    // A battle that has already begun can't be joined, so the one after it is shown.
    if (isMissed) next = timetable.Coming(next->end);
    // The first choice is the start of a battle still to come. A finished player with none left
    // gets the end of the last battle, unless one was missed; in the remaining cases it is the
    // first start of the next championship.
    start = next                                             ? next->start
            : own.status == Contender::Finished && !isMissed ? timetable.battles.back().end
                                                             : FirstStartAfter(game, kChampionship, battle.end);
    if (now >= battle.end) phase = 0;
  }
  // Finished unbeaten but short of the wins means that the fresh cards gave out: 2 wins in 2
  // fights, say, on a day that asks for 4.
  bool hasRunOut = own.status == Contender::Finished && own.wins == own.fights && own.wins < WinsOfDay(game, own.type);
  JSONObject champ;
  champ.Add("type", static_cast<int>(own.type)).Add("status", static_cast<int>(own.status));
  champ.Add("phase", phase).Add("start", start).Add("timeTables", timetable.Starts());
  if (phase != 0) TellField(game, own, battle, champ);
  // Having run out, told as 3, takes precedence over owning too few cards, told as 1.
  return champ.Add("cantRequest", hasRunOut ? 3 : HasTooFewCards(player) ? 1 : 0);
}

void TellChampionshipInMenu(Call& call) {
  constexpr int kFirstLevel = 5, kDay = 24 * 3600;
  if (call.player.level < kFirstLevel) return;
  JSONObject champ = TimesOfChampionship(call.player);
  if (HasTooFewCards(call.player)) champ.Add("phase", 0);  // no banner invites those who would be refused
  if (HasChampionshipReward(call.player)) champ.Add("champReward", JSONObject());
  bool isToCome =
      champ.GetInt("status") != Contender::Finished && call.game.SecondsUntil(champ.GetLong("start")) < kDay;
  // A waiting reward takes the place of the reminder that a battle is less than a day away.
  call.answer.Add("champ", champ).Add("champToday", isToCome && !champ.ContainsKey("champReward"));
}

/// The client calls the player in from the menu. Until shortly before the start they may do something else.
void TellInChampionship(Player& player, JSONObject& user) { user.Add("inChamp", IsCalledToChampionship(player)); }

// Operations ---------------------------------------------------------------------------------------------------------

/// The fight's own requests come to the same addresses, with their round.
bool IsOfTheFight(const Call& call) { return call.question.Has("round"); }

void ShowChampionship(Call& call) {
  if (IsOfTheFight(call)) return TellFight(call);
  // The poll of a player whose turn it is has no round, and may be the first to hear of the fight's end.
  if (Referee* fight = FightOf(call.player); fight && fight->What().type == Terms::Championship) TellFight(call);
  Contender& own = call.player.State<Contender>();
  // This is the sign of presence that `CatchUpContender` and the rivals' `PairContender` go by, so
  // a client that stops polling here will lose its round.
  if (own.IsInBattle()) own.lastSeen = call.game.Time();
  // Comes before the answer is written, so that a fight just begun or a walkover shows in it.
  PairContender(call.player);
  TellChampionship(call);
  if (!own.walkover) return;
  call.answer.Add("champ", call.answer.GetObject("champ").Add("skipped", true));
  // Taking the walkover out of the state while telling it makes sure that it is told once.
  call.answer.Add("pvp", std::exchange(own.walkover, JSONObject::None()));
}

void SignUpForChampionship(Call& call) {
  Contender& own = call.player.State<Contender>();
  Battle battle = *TimetableOf(call.game, kChampionship).Coming(call.game.Time());
  if (own.status == Contender::Outside && !HasTooFewCards(call.player)) {
    // Phase 1 is the sign-up. Too late is just a warning, and the present state is still told
    // below.
    if (battle.PhaseAt(call.game.Time()) != 1) {
      call.Warn(Error::TooLateToSignUp);
    } else {
      own.status = Contender::SignedUp;
      own.battle = battle;
      // Ends a running search, so that it doesn't find the player another fight.
      EndSearch(call.player);
    }
  }
  ShowChampionship(call);
}

void WithdrawFromChampionship(Call& call) {
  // Once the battle has taken the player in, the status has moved on and withdrawing changes
  // nothing.
  if (Contender& own = call.player.State<Contender>(); own.status == Contender::SignedUp)
    own.status = Contender::Outside;
  ShowChampionship(call);
}

/// For the deck; in a fight, in place of a fallen card. One that isn't on offer any more changes nothing.
void ChooseChampionshipCard(Call& call) {
  int cardId = call.question.Number("cardId");
  if (IsOfTheFight(call)) {
    if (Referee* fight = FightOf(call.player)) fight->Resurrect(fight->SideOf(call.player), cardId);
    return TellFight(call);
  }
  Contender& own = call.player.State<Contender>();
  // A repeated or late choice fails this test, and the client simply gets the current state again.
  if (own.status == Contender::Choosing && std::ranges::count(own.offered, cardId))
    PutIntoDeck(call.player, own, cardId);
  ShowChampionship(call);
}

void RunOutOfTime(Call& call) {
  constexpr int kClocksDiffer = 3;  // seconds
  Contender& own = call.player.State<Contender>();
  // The client's clock may be slightly ahead: with a deadline of 100, a request at 97 is accepted
  // and one at 96 is not, though the state is told either way.
  if (call.game.SecondsUntil(own.until) <= kClocksDiffer) ChooseTheRest(call.player, own);
  ShowChampionship(call);
}

// For the staff ------------------------------------------------------------------------------------------------------

void StartChampionship(Call& call) {
  StartByStaff(call, kChampionship);
  bool isFinal = call.question.Number("type") == Contender::Champions;
  // The number is read after the staff's start. Having the current number, the contender isn't
  // taken for new by `FollowTimetable`, and `hasQualified` therefore leads to the champions on the
  // second day.
  call.player.State<Contender>() = {.number = TimetableOf(call.game, kChampionship).number, .hasQualified = isFinal};
}

void ResetChampionship(Call& call) {
  ResetByStaff(call.game, kChampionship);
  call.player.State<Contender>() = {};
}

void ResetDayOfPlayer(Call& call) {
  Contender& own = call.player.State<Contender>();
  // Number and type stay, so the player repeats the same day with no wins and no used cards. A
  // champion must have qualified, hence the last field.
  own = {.number = own.number, .type = own.type, .hasQualified = own.type == Contender::Champions};
}

void PassQualifying(Call& call) {
  Contender& own = call.player.State<Contender>();
  if (own.IsInBattle()) return call.Refuse(Error::BadRequest);
  if (own.Day() == 2) {
    // On the second day there is no qualifying left to pass, so the player is moved straight among
    // the champions with a fresh state.
    own = {.number = own.number, .type = Contender::Champions, .hasQualified = true};
    return;
  }
  // Equal wins and fights make it look like an unbeaten first day; `FollowTimetable` does the rest
  // when the second day comes.
  own.wins = own.fights = WinsOfDay(call.game, own.type);
  own.hasQualified = true;
  own.status = Contender::Finished;
}

/// One who is signed up, or further, is in the calendar's present battle. Past fights have used the last cards.
void SetUpContender(Player& player, const JSONObject& keys) {
  if (!keys.ContainsKey(kChampionship)) return;
  Timetable timetable = TimetableOf(*player.game, kChampionship);
  Contender& own = player.State<Contender>();
  FromJson(keys.Get(kChampionship), own);
  // The timetable's values replace whatever the keys said, so the contender belongs to the running
  // championship.
  own.number = timetable.number;
  own.lastSeen = player.game->Time();
  own.battle = *timetable.Coming(player.game->Time());
  // Four cards per past fight, counted from the end of the collection: 2 fights use up the last 8.
  for (const Card& card : player.cards | std::views::reverse | std::views::take(own.fights * kChampionshipDeck))
    own.used.insert(card.cardId);
  // Choosing needs a deadline and an offer, which `BeginRound` supplies; a finished day goes
  // through `EndDay` to be recorded.
  if (own.status == Contender::Choosing) BeginRound(player, own, player.game->Time());
  else if (own.status == Contender::Finished) EndDay(player, own);
}

const Mode championshipFights{
    kChampionship, {.reward = RewardRound, .toAnswer = [](Call& call, Referee&) { TellChampionship(call); }}};
// Besides the addresses, the area hooks `FollowTimetable` into the passing of time; without it,
// contenders who don't poll would move on just when a rival catches them up.
const Area championship{
    FightOperations("/api/champ",
                    {
                        {"/api/champ", ShowChampionship},
                        {"/api/champ/request", SignUpForChampionship},
                        {"/api/champ/cancel", WithdrawFromChampionship},
                        {"/api/champ/chooseCard", ChooseChampionshipCard},
                        {"/api/champ/timeoutCards", RunOutOfTime},
                        {"/api/champ/join", TellFight},  // a search that was on its way when the player signed up
                        {"/api/admin/startChamp", StartChampionship, Who::Tester},
                        {"/api/admin/refreshChamp", ResetChampionship, Who::Tester},
                        {"/api/moder/resetChampUser", ResetDayOfPlayer, Who::Moderator, Right::GiveResources},
                        {"/api/moder/passQuals", PassQualifying, Who::Moderator, Right::GiveResources},
                    }),
    {.setUpPlayer = SetUpContender,
     .asTimePassesFor = FollowTimetable,
     .toPlayerBlock = TellInChampionship,
     .toMainState = TellChampionshipInMenu}};

}  // namespace

JSONObject RulesOfDay(Game& game, int type) {
  // Types other than qualifying and champions fall to the juniors' rules.
  return game.Data(kChampionship)
      .GetObject(type == Contender::Qualifying  ? "qualifying"
                 : type == Contender::Champions ? "champions"
                                                : "juniors");
}

int WinsOfDay(Game& game, int type) { return RulesOfDay(game, type).GetInt("wins"); }

void TellChampionship(Call& call) {
  const Player& player = call.player;
  const Contender& own = player.State<Contender>();
  JSONObject champ = TimesOfChampionship(player);
  // `countAll` is the number of wins that the day asks for, not of fights held.
  champ.Add("countAll", WinsOfDay(call.game, own.type)).Add("countWin", own.wins).Add("countFight", own.fights);
  JSONArray fresh;
  // Cards already in the deck are not counted as left, so the number falls with each choice.
  for (int cardId : FreshCards(player, own)) fresh.Add(JSONObject().Add("cardId", cardId));
  champ.Add("cardsLeft", fresh.Length())
      .Add("cardsLeftList", fresh)
      .Add("hasChampReward", HasChampionshipReward(player));
  if (own.IsInBattle()) {
    champ.Add("chooseCards", CardsOfRound(player, own.offered)).Add("myCards", CardsOfRound(player, own.deck));
    champ.Add("timeToChoose", call.game.SecondsUntil(own.until));
  }
  call.answer.Add("champ", champ);
}

bool IsCalledToChampionship(const Player& player) {
  constexpr int kCalledInBefore = 30;  // seconds
  const Contender& own = player.State<Contender>();
  // A player who is signed up is called in from 30 seconds before the start; during the battle the
  // call stands throughout.
  bool isNear = own.status == Contender::SignedUp && player.game->SecondsUntil(own.battle.start) <= kCalledInBefore;
  return isNear || own.IsInBattle();
}

}  // namespace practice
