// The tournament: some days of fights with lowered cards and few lives. Honour fills a chest, which opens at the end.

#include <algorithm>
#include <ranges>

#include "practice/Calendar.h"
#include "practice/Catalog.h"
#include "practice/arena/Arena.h"
#include "practice/company/Company.h"
#include "practice/fight/Fights.h"
#include "practice/fight/Search.h"
#include "practice/reward/Grant.h"
#include "practice/staff/Desk.h"

namespace practice {
namespace {

/// A player's part in one tournament. In a situation: "tournament".
struct Entry {
  // Settle compares it with the calendar's number. While they differ, the entry still belongs to
  // an earlier tournament and waits to be settled.
  std::int64_t number = 0;  // of the occasion
  int honor = 0, streak = 0;
  // Lives need no reset in the morning: LivesOf ignores livesLost when this isn't the start of the
  // present day.
  std::int64_t day = 0;  // the beginning of the one in which the lives were lost
  int livesLost = 0;
  std::int64_t lastNumber = 0;  // of the one before, whose ranking is shown until the next begins
  int lastHonor = 0;
  KEPT(number, honor, streak, day, livesLost, lastNumber, lastHonor)

  int HonorIn(std::int64_t which) const { return which == number ? honor : which == lastNumber ? lastHonor : 0; }
};

/// What finished tournaments have left to be picked, apart from the chest that is being filled.
struct ReadyChest {
  // Chests that were not opened add up: picks are summed, while factor keeps the greatest one.
  int factor = 0, picks = 0;
  std::vector<int> offered;
  std::optional<int> cardsBack;         // comes with the last pick
  int place = 0, gold = 0, silver = 0;  // the best, and what they brought besides; it is paid already
  KEPT(factor, picks, offered, cardsBack, place, gold, silver)
};

// One count for the whole world. KindIndex adds it to the tournament's number, so raising it by
// one moves on to the next kind.
struct Staff {
  int rulesChanged = 0;
  KEPT(rulesChanged)
};

struct Day {
  std::int64_t start = 0, end = 0;
};

JSONObject Rules(Game& game) { return game.Data("tournament"); }

/// The one that runs, else the next.
Day DayOf(Game& game, const Occasion& occasion) {
  // The occasion has a night between its days but none after the last, so one night is added
  // before dividing. With 3 days, nights of 4 hours and 68 hours in all, a step is (68 + 4) / 3 =
  // 24 hours, and play runs from 0 to 20, 24 to 44 and 48 to 68.
  int days = Rules(game).GetInt("days"), night = Rules(game).GetInt("nightSeconds");
  std::int64_t step = (occasion.end - occasion.start + night) / days;
  // Adding the night makes the index change when play stops, not when it begins again: at hour 21
  // of that example (21 + 4) / 24 gives 1, the day to come. The clamp gives the first day before
  // the start and the last one after the end.
  std::int64_t index = std::clamp<std::int64_t>((game.Time() - occasion.start + night) / step, 0, days - 1);
  std::int64_t start = occasion.start + index * step;
  return {start, index == days - 1 ? occasion.end : start + step - night};
}

Day ThisDay(Game& game) { return DayOf(game, OccasionOf(game, "tournament")); }
// At night ThisDay is already the coming day, whose start lies ahead, so this one comparison
// closes the nights too.
bool IsOpen(Game& game) { return game.Time() >= ThisDay(game).start; }

int KindIndex(Game& game) {
  int count = Rules(game).GetArray("kinds").Length();
  std::int64_t turn = OccasionOf(game, "tournament").number + game.State<Staff>().rulesChanged;
  // The remainder of a negative number is negative, so count is added before the second one: with
  // 3 kinds a turn of -1 gives 2. The table needs at least one kind.
  return static_cast<int>((turn % count + count) % count);
}

// The index is counted on the table of the default language, so the kinds must stand in the same
// order in the others.
JSONObject KindOf(Game& game, std::string_view language = "EN") {
  return JSONObject(*(game.Data("tournament", language).GetArray("kinds").begin() + KindIndex(game)));
}

int MostLives(const Player& player) {
  return Rules(*player.game).GetInt(player.premiumId > 0 ? "premiumLives" : "lives");
}

int LivesOf(const Player& player) {
  const Entry& entry = player.State<Entry>();
  // More lives may be lost than there are now, when premium ends during the day: 5 lost of 5, with
  // 3 left as the limit, would give -2 without the floor.
  return std::max(0, MostLives(player) - (entry.day == ThisDay(*player.game).start ? entry.livesLost : 0));
}

struct Filling {
  int factor = 0, honor = 0, goal = 0;  // the last two of the step that is being filled
};

// Steps are paid off one after another. With steps of 10, 20 and 30, an honour of 25 pays the
// first and gives factor 1, honour 15 and goal 20. From 60 on the factor is 3, and the last step
// is shown as full, 30 of 30.
Filling FillingOf(Game& game, int honor) {
  Filling filling{.honor = honor};
  for (int step : Read<std::vector<int>>(Rules(game).Get("honorSteps"))) {
    filling.goal = step;
    if (filling.honor < step) return filling;
    filling.honor -= step;
    ++filling.factor;
  }
  filling.honor = filling.goal;
  return filling;
}

/// The best first. The company's honour grows with the tournament's time. At its end they all have filled a chest, so
/// whoever takes a place among them has one too, and meets place and prize when opening it.
std::vector<std::pair<int, Id>> Participants(Game& game, std::int64_t number) {
  Occasion occasion = OccasionOf(game, "tournament");
  // The part of the tournament that has passed, from 0 at its start to 1 at its end. For any
  // number but the calendar's present one it is 1, so the company's honour is complete.
  double passed = occasion.number != number
                      ? 1
                      : std::max<double>(0, game.Time() - occasion.start) / (occasion.end - occasion.start);
  std::vector<std::pair<int, Id>> ranking;
  // With no honour the goal is the first step, which is what one filled chest takes. Each next
  // member of the company gets less, but never a smaller final honour than that: with a best of
  // 800 they reach 800, 711, 640 and so on.
  int best = Rules(game).GetInt("bestOfCompany"), chest = FillingOf(game, 0).goal, place = 0;
  for (Id id : CompanyOf(game))
    if (int honor = static_cast<int>(passed * std::max(chest, best * 8 / (8 + place++))); honor > 0)
      ranking.emplace_back(honor, id);
  // HonorIn knows the entry's present tournament and the one before, so players who are already
  // settled still appear in the last ranking.
  for (const auto& [id, entry] : game.All<Entry>())
    if (int honor = entry.HonorIn(number); honor > 0) ranking.emplace_back(honor, id);
  // Equal honour is ordered by id, the greater one first, so the order of a tie doesn't change
  // from one call to the next.
  std::ranges::sort(ranking, std::greater{});
  return ranking;
}

void Deal(Player& player) {
  constexpr std::size_t kOffered = 3;
  ReadyChest& chest = player.State<ReadyChest>();
  // Without picks the offer is emptied, and TakeCard then refuses any card.
  chest.offered = chest.picks > 0 ? SomeOwnCards(player, kOffered) : std::vector<int>();
}

/// A tournament that is over pays its places and hands out its chest. A fight that began in it still counts.
void Settle(Player& player) {
  Game& game = *player.game;
  std::int64_t now = OccasionOf(game, "tournament").number;
  // A copy, because its number and honour are still needed when the last line replaces the entry.
  Entry entry = std::as_const(player).State<Entry>();
  if (entry.number == now) return;
  // Settling waits until the fight is over, since RewardTournamentFight adds its honour to
  // whatever entry is there then. The old number stays until that, so a later call settles it.
  if (Referee* fight = FightOf(player); fight && !fight->IsOver() && fight->What().type == Terms::Tournament) return;
  int place = 0;
  Reward prize;
  if (entry.honor > 0) {
    auto ranking = Participants(game, entry.number);
    // Whoever is ranked below the places shown gets no prize, and their place stays 0. The minimum
    // keeps resize from filling a short ranking up with blank lines.
    ranking.resize(std::min(ranking.size(), kPlacesShown));
    auto own = std::ranges::find(ranking, player.id, &std::pair<int, Id>::second);
    if (own != ranking.end()) Grant(player, prize = PrizeOf(Rules(game), place = own - ranking.begin() + 1));
  }
  if (int factor = FillingOf(game, entry.honor).factor; factor > 0) {
    ReadyChest& chest = player.State<ReadyChest>();
    // If a chest of factor 2 still waits and another of factor 1 joins it, with 3 cards a factor,
    // there are 6 + 3 = 9 picks and the factor stays 2.
    chest.factor = std::max(chest.factor, factor);
    chest.picks += factor * Rules(game).GetInt("cardsOfAFactor");
    // The best place is the lowest number, but 0 means none, so it must not take part in the
    // minimum.
    if (place > 0) chest.place = chest.place > 0 ? std::min(chest.place, place) : place;
    chest.gold += prize.gold;
    chest.silver += prize.silver;
    // The back is promised only for a first place, and only to a player who doesn't have it yet.
    if (int back = Rules(game).GetInt("winnersCardsBack"); place == 1 && !player.cardsBacks.contains(back))
      chest.cardsBack = back;
    Deal(player);
  }
  // The number and honour move on to the last ones, so HonorIn can still answer for the old
  // ranking. Streak and lost lives begin at 0.
  player.State<Entry>() = {.number = now, .lastNumber = entry.number, .lastHonor = entry.honor};
}

JSONObject ChestAnswer(const Player& player) {
  Game& game = *player.game;
  const ReadyChest& ready = player.State<ReadyChest>();
  Filling filling = FillingOf(game, player.State<Entry>().honor);
  // A chest that is ready to be opened shows its own factor. The honour and goal sent along are
  // still those of the chest that is being filled.
  int factor = ready.picks > 0 ? ready.factor : filling.factor, experience = Rules(game).GetInt("cardExperience");
  JSONArray offered;
  for (int cardId : ready.offered)
    if (const Card* card = player.FindCard(cardId)) offered.Add(JSONObject(ToJson(*card)).Add("newExp", experience));
  JSONObject chest;
  chest.Add("honor", filling.honor).Add("honorChest", filling.goal).Add("factor", factor).Add("exp", experience);
  // Before the first step is filled the factor is 0; the count then shows what one factor would
  // bring, not 0.
  chest.Add("count", std::max(factor, 1) * Rules(game).GetInt("cardsOfAFactor"));
  chest.Add("place", ready.place).Add("gold", ready.gold).Add("silver", ready.silver);
  // Without a waiting back ready.cardsBack is empty and equals no backId, so nothing is added.
  for (const JSONValue& back : game.Data("looks", player.language).GetArray("cardsBacks"))
    if (JSONObject(back).GetInt("backId") == ready.cardsBack) chest.Add("cardsBack", JSONObject(back));
  return chest.Add("reward", ready.picks > 0).Add("countRewards", ready.picks).Add("dropCards", offered);
}

/// The one that has begun, else the last.
Occasion RankedTournament(Game& game) {
  Occasion occasion = OccasionOf(game, "tournament");
  return game.Time() >= occasion.start ? occasion : OccasionOf(game, "tournament", -1);
}

JSONObject TournamentAnswer(Call& call) {
  Game& game = call.game;
  const Player& player = call.player;
  // Both are the same tournament once it has begun. Before that, ranked is the last one, and its
  // times are told as startPrev and endPrev.
  Occasion occasion = OccasionOf(game, "tournament"), ranked = RankedTournament(game);
  JSONObject told;
  for (const JSONMember& member : KindOf(game, call.Language())) told.Add(member);
  told.Add("honor", player.State<Entry>().honor).Add("winStreak", player.State<Entry>().streak);
  told.Add("live", LivesOf(player)).Add("liveMax", MostLives(player)).Add("started", IsOpen(game));
  told.Add("start", occasion.start).Add("end", occasion.end).Add("startPrev", ranked.start).Add("endPrev", ranked.end);
  return told.Add("startToday", ThisDay(game).start)
      .Add("endToday", ThisDay(game).end)
      .Add("reward", ChestAnswer(player));
}

void TakeCard(Call& call) {
  ReadyChest& chest = call.player.State<ReadyChest>();
  int cardId = call.question.Number("cardId");
  // Only a card of the last deal can be picked, so a client can't choose freely from its
  // collection.
  if (std::ranges::count(chest.offered, cardId) == 0) return call.Refuse(Error::BadRequest);
  Grant(call.player, {.cardExperience = {{cardId, Rules(call.game).GetInt("cardExperience")}}});
  // The last pick also grants the back, then clears the whole chest. Otherwise its factor, place,
  // gold and silver would mix with those of the next tournament.
  if (--chest.picks == 0) {
    if (chest.cardsBack) call.answer.Add("reward", Grant(call.player, {.cardsBack = chest.cardsBack}));
    chest = {};
  }
  Deal(call.player);
  EnterTournament(call);
}

void TellMenu(Call& call) {
  constexpr int kFirstLevel = 5;
  if (call.player.level >= kFirstLevel) call.answer.Add("tournament", TournamentAnswer(call));
}

// Fights -------------------------------------------------------------------------------------------------------------

bool MeansTournament(const Question& question) { return question.Number("type") == Terms::Tournament; }

bool IsShooter(Game& game, int cardId) { return game.Cards().Find(cardId).GetString("kind") == "range"; }

/// The computer's players keep to the rule too.
void TradeForShooters(Player& player) {
  Game& game = *player.game;
  std::vector<int> shooters = game.Cards().Collectible();
  std::erase_if(shooters, [&](int id) { return !IsShooter(game, id); });
  std::ranges::shuffle(shooters, game.chance);
  std::vector<Card> traded;
  // The id is a reference into the squad, so the squad and the new cards change together. A traded
  // card keeps the level and other values of the one it replaces and only gets another id. The
  // index grows with traded, so no entry of the shuffled list is used twice.
  for (int& id : player.SquadById(player.squad).cards) {
    traded.push_back(*player.FindCard(id));
    traded.back().cardId = id = shooters.at(traded.size());
  }
  player.cards = std::move(traded);
}

Fighter TournamentFighter(const Player& player) {
  JSONObject kind = KindOf(*player.game);
  // Trading and lowering work on a copy, and the player's own cards stay as they are. The limits
  // never raise a card: if the kind allows level 7, a 12 becomes 7 and a 5 stays 5.
  Player lowered = player;
  if (kind.GetBoolean("onlyShooters") && IsInCompany(player)) TradeForShooters(lowered);
  for (Card& card : lowered.cards) {
    card.level = std::min(card.level, kind.GetInt("level"));
    card.evolution = std::min(card.evolution, kind.GetInt("evolution"));
    card.quality = std::min(card.quality, kind.GetInt("quality"));
  }
  return AsFighter(lowered);
}

void JoinTournament(Call& call) {
  // Training needs only a running tournament, so it is open at night and without lives. A real
  // fight needs an open day and a life.
  bool isTraining = call.question.Flag("train");
  bool isAllowed =
      isTraining ? OccasionOf(call.game, "tournament").isOn : IsOpen(call.game) && LivesOf(call.player) > 0;
  if (!isAllowed) {
    EndSearch(call.player);  // one that a restart has cut off would lead back to the gate again and again
    return call.Warn(Error::TournamentClosed);
  }
  auto shoots = [&](int cardId) { return IsShooter(call.game, cardId); };
  if (KindOf(call.game).GetBoolean("onlyShooters") &&
      !std::ranges::all_of(call.player.SquadById(call.player.squad).cards, shoots))
    return call.Refuse(Error::OnlyShootersAllowed);
  // The mode decides what the end brings: "training" gives experience alone, "tournament" also
  // honour, streak and lost lives. The subject keeps the day on which the fight was asked for, so
  // a defeat after that day's end still counts for it.
  Terms terms{.mode = isTraining ? "training" : "tournament",
              .type = Terms::Tournament,
              .subject = ThisDay(call.game).start};  // whose life is at stake
  terms.rules.Add("tournamentType", KindOf(call.game).GetInt("type"));
  LookForOpponent(call, terms, TournamentFighter);
}

JSONObject GrantExperience(Player& player, const Result& result) {
  // The usual reward without its gold and silver; whatever else it holds is granted.
  Reward reward = UsualReward(*player.game, result);
  reward.gold = reward.silver = 0;
  return Grant(player, reward);
}

JSONObject RewardTournamentFight(Player& player, const Result& result) {
  JSONObject rules = Rules(*player.game);
  Entry& entry = player.State<Entry>();
  // A draw ends the streak too, and brings the honour of a loss, but costs no life.
  entry.streak = result.won ? entry.streak + 1 : 0;
  // The extra honour comes with the win that completes the streak and with each one after it. With
  // a streak of 3, 10 for a win and 5 extra, four wins in a row bring 10, 10, 15 and 15.
  int forStreak = entry.streak >= rules.GetInt("streak") ? rules.GetInt("honorOfAStreak") : 0;
  int honor = rules.GetInt(result.won ? "honorOfAWin" : "honorOfALoss") + forStreak;
  entry.honor += honor;
  // The exchange stores the fight's day and gives the one stored before. If they are equal the
  // loss is added to that day's; if not, counting begins again at 1.
  if (Id day = result.terms.subject; !result.won && !result.isDraw)
    entry.livesLost = std::exchange(entry.day, day) == day ? entry.livesLost + 1 : 1;
  AnnounceFight(player, result);
  return GrantExperience(player, result)
      .Add("honor", honor)
      .Add("winStreak", forStreak > 0)
      .Add("winStreakHonor", forStreak);
}

// For the staff: there is one calendar, so the world's time moves on to the tournament's start or end. ----------------

void ShiftTo(Call& call, std::int64_t moment) {
  call.game.Shift(call.game.SecondsUntil(moment));
  // Settled at once, so the answer that follows already shows the state after the shift.
  Settle(call.player);
  EnterTournament(call);
}

void Start(Call& call) { ShiftTo(call, ThisDay(call.game).start); }
void Finish(Call& call) { ShiftTo(call, OccasionOf(call.game, "tournament").end); }

void ChangeRules(Call& call) {
  ++call.game.State<Staff>().rulesChanged;
  EnterTournament(call);
}

void ChangeHonor(Call& call) {
  constexpr int kMost = 1'000'000;
  int& honor = call.player.State<Entry>().honor;
  // The change may be negative, but the sum stays between 0 and kMost: 30 with a count of -50
  // gives 0.
  honor = std::clamp(honor + call.question.Number("count", -kMost, kMost), 0, kMost);
}

void RestoreLife(Player& player) {
  int& lost = player.State<Entry>().livesLost;
  // Below 0 the player would have more lives than MostLives allows.
  lost = std::max(0, lost - 1);
}
void RestoreOwnLife(Call& call) { RestoreLife(call.player); }

void GrantLife(Call& call) {
  Player& player = PlayerConcerned(call);
  RestoreLife(player);
  // A life given to the player concerned is noted; RestoreOwnLife, for the caller's own, leaves no
  // note.
  NoteGrant(call, player);
}

void SetUpEntry(Player& player, const JSONObject& keys) {
  if (!keys.ContainsKey("tournament")) return;
  Entry& entry = player.State<Entry>();
  FromJson(keys.Get("tournament"), entry);
  // Set after reading the keys, so the entry belongs to the present tournament and day whatever
  // they say. Otherwise Settle would close it, and LivesOf would ignore the lost lives.
  entry.number = OccasionOf(*player.game, "tournament").number;
  entry.day = ThisDay(*player.game).start;
}

const Mode tournamentFights{"tournament",
                            {.isAskedFor = MeansTournament, .join = JoinTournament, .reward = RewardTournamentFight}};
// It has no isAskedFor or join of its own: JoinTournament handles both kinds of fight and chooses
// this mode by the "train" flag.
const Mode trainingFights{"training", {.reward = GrantExperience}};
const Area tournament{{{"/api/pvp/rewardTournament", TakeCard},
                       {"/api/moder/honorAdd", ChangeHonor, Who::Moderator, Right::GiveResources},
                       {"/api/moder/addTournLife", RestoreOwnLife, Who::Moderator, Right::GiveResources},
                       {"/api/moder/giveLife", GrantLife, Who::Moderator, Right::GiveResources},
                       {"/api/admin/startTournament", Start, Who::Tester},
                       {"/api/admin/finishTournament", Finish, Who::Tester},
                       {"/api/admin/changeTournament", ChangeRules, Who::Tester}},
                      {.setUpPlayer = SetUpEntry, .asTimePassesFor = Settle, .toMainState = TellMenu}};

}  // namespace

int TournamentLevel(Game& game) { return KindOf(game).GetInt("level"); }

void EnterTournament(Call& call) {
  JSONArray rating;
  // The ranking is kept whole, because bestsCount tells the number of all participants, while the
  // rating stops at kPlacesShown.
  const auto participants = Participants(call.game, RankedTournament(call.game).number);
  for (auto [honor, id] : participants | std::views::take(kPlacesShown))
    rating.Add(RatingLine(call.game.Players().at(id), rating.Length() + 1, Rules(call.game)).Add("honor", honor));
  call.answer.Add("tournament",
                  TournamentAnswer(call).Add("rating", rating).Add("bestsCount", std::ssize(participants)));
}

}  // namespace practice
