// The waves, their rankings and what they bring.

#include "practice/events/goblins/Invasion.h"

#include <algorithm>

#include "practice/company/Company.h"
#include "practice/events/Seasons.h"
#include "practice/reward/Grant.h"
#include "practice/shop/LatePrizes.h"

namespace practice {

// Moves the shared invasion along with the clock and answers what players ask about it.
// AdvanceInvasion replaces it when the occasion changes and, while the event is on, lets FightOn
// count the company's kills and start the waves that are due; Kill adds what players do.
// DefendersOf turns both into rankings, from which the trophies get their place prizes. Request
// handlers reach a player's part through DefenderOf, which first brings it up to the present
// occasion and wave, and TellInvasion puts the state into the answer.
const TokenEvent kGoblins{"goblins", "goblinTokens"};

namespace {

/// The company fights all the time, and wins in the end.
void FightOn(Game& game, Invasion& invasion) {
  const JSONObject rules = game.Data("goblins");
  // Several waves may be due after a quiet time, so each pass brings the last wave up to date and
  // then begins the next at its planned moment, not at the present one.
  for (;;) {
    if (invasion.IsFighting()) {
      Invasion::Wave& wave = invasion.waves.back();
      // A camp of 1000 that falls in 10000 seconds has lost 250 after 2500. The clamp keeps the
      // count from going back and leaves what others have killed out of the company's part, so
      // Health can't drop below zero.
      std::int64_t due = wave.goblins * (game.Time() - wave.start) / rules.GetInt("secondsUntilACampFalls");
      wave.byCompany = static_cast<int>(std::clamp<std::int64_t>(due, wave.byCompany, wave.goblins - wave.byOthers));
    }
    if (invasion.IsFighting() || invasion.IsWon() || game.Time() < invasion.nextWaveAt) return;
    invasion.BeginWave(game, invasion.nextWaveAt);
  }
}

/// Of one wave, or of all with 0. The company's goblins are shared out so that the strongest have most.
std::vector<Ranked> DefendersOf(Game& game, int stage) {
  const Invasion& invasion = game.State<Invasion>();
  const JSONObject rules = game.Data("goblins");
  std::int64_t heads = 0;
  for (int wave = 1; wave <= invasion.Stage(); ++wave)
    if (stage == 0 || stage == wave) heads += invasion.waves[wave - 1].byCompany * rules.GetInt("headsOfAGoblin");

  std::vector<Ranked> all;
  const std::vector<Id>& company = CompanyOf(game);
  const int count = std::min<int>(rules.GetInt("defendersOfTheCompany"), company.size());
  // With 3 defenders and 600 heads the shares are 300, 200 and 100, rounded down where needed; a
  // share of nothing gets no row. The index shifts with the wave: of 10, the largest share goes to
  // index 3 in wave 1 and to 6 in wave 2.
  for (int i = 0; i < count; ++i)
    if (std::int64_t share = heads * 2 * (count - i) / (count * (count + 1)))
      all.push_back({{share}, company[(i * 7 + stage * 3) % count]});
  for (const auto& [id, defender] : game.All<Defender>()) {
    // A part may still belong to an earlier invasion, since DefenderOf renews it only when asked
    // for; its heads don't count here.
    std::int64_t own = 0;
    for (auto [wave, taken] : defender.heads)
      if (defender.occasion == invasion.occasion && (stage == 0 || stage == wave)) own += taken;
    if (own > 0) all.push_back({{own}, id});
  }
  SortByPlace(all);
  return all;
}

bool HasEarnedTrophy(Player& player) { return !DefenderOf(player).heads.empty(); }

/// With the prizes of the player's places in all waves.
Reward TrophyOf(const Player& player) {
  const JSONObject rules = player.game->Data("goblins");
  Reward trophy = Read<Reward>(rules.Get("trophy"));
  const auto prizes = Read<std::vector<Reward>>(rules.Get("places"));
  for (int stage = 1; stage <= Invasion::kWaves; ++stage) {
    std::vector<Ranked> all = DefendersOf(*player.game, stage);
    auto own = std::ranges::find(all, player.id, &Ranked::id);
    // A player who isn't ranked in a wave, or stands behind the last prize, gets nothing for it.
    // First in wave 1 and third in wave 2 add prizes 0 and 2.
    if (own == all.end() || own - all.begin() >= std::ssize(prizes)) continue;
    trophy.gold += prizes[own - all.begin()].gold;
    trophy.silver += prizes[own - all.begin()].silver;
  }
  return trophy;
}

/// Whoever has fought and didn't come for the trophy is sent it.
void SendTrophies(Game& game) {
  for (const auto& [id, defender] : game.All<Defender>()) {
    if (defender.occasion != game.State<Invasion>().occasion || defender.heads.empty() || defender.hasTrophy) continue;
    Player& player = *game.PlayerById(id);
    ShowLater(player, kGoblins.name, Grant(player, TrophyOf(player)));
  }
}

void AdvanceInvasion(Game& game) {
  const Occasion occasion = kGoblins.When(game);
  Invasion& invasion = game.State<Invasion>();
  if (invasion.occasion != occasion.number) {
    // The old invasion is finished first: the company's kills up to now belong in the last
    // rankings, and SendTrophies compares with the old occasion. Replacing it earlier would lose
    // both. One without waves is passed over, as FightOn might begin a wave in it.
    if (!invasion.waves.empty()) FightOn(game, invasion);
    SendTrophies(game);
    invasion = {occasion.number, occasion.start + game.Data("goblins").GetInt("secondsBeforeTheFirstWave")};
  }
  if (occasion.isOn) FightOn(game, invasion);
}

JSONArray BestDefenders(Game& game) {
  constexpr int kShown = 3;
  JSONArray best;
  for (const Ranked& ranked : DefendersOf(game, 0)) {
    if (best.Length() == kShown) break;
    const Player& player = game.Players().at(ranked.id);
    JSONObject row = JSONObject().Add("id", best.Length() + 1).Add("userId", player.id).Add("name", player.name);
    best.Add(row.Add("avatarId", player.avatarId).Add("rating", ranked.strength[0]));
  }
  return best;
}

JSONObject CampAnswer(Game& game, const Invasion& invasion) {
  const Invasion::Wave wave = invasion.waves.empty() ? Invasion::Wave{} : invasion.waves.back();
  // The last wave sets nextWaveAt as well, so a won invasion tells 0 instead of counting down to a
  // wave that won't come.
  return JSONObject()
      .Add("currentStage", invasion.Stage())
      .Add("health", wave.Health())
      .Add("maxHealth", wave.goblins)
      .Add("timeBeforeStageStart", invasion.IsWon() ? 0 : game.SecondsUntil(invasion.nextWaveAt));
}

void OpenInvasion(Call& call) {
  if (kGoblins.IsOpenFor(call)) TellInvasion(call);
}

/// A wave that is still to come tells the prizes of its places.
void TellWaveRating(Call& call) {
  if (!kGoblins.IsOpenFor(call)) return;
  TellInvasion(call);
  int stage = call.question.Number("stage", 0, Invasion::kWaves);
  if (stage <= call.game.State<Invasion>().Stage())
    return void(call.answer.Add("rating", EventRanking(call, DefendersOf(call.game, stage), "rating")));
  JSONArray promised;
  for (JSONObject prize : ReadList<JSONObject>(call.game.Data("goblins").GetArray("places")))
    promised.Add(prize.Add("id", promised.Length() + 1));
  call.answer.Add("rating", promised);
}

void ClaimGoblinStep(Call& call) {
  JSONObject reward = kGoblins.Claim(call);
  TellInvasion(call);
  if (JSONObject invasion = call.answer.GetObject("goblinInvasion"); invasion && reward)
    call.answer.Add("goblinInvasion", invasion.Add("reward", reward));
}

void SellHeads(Call& call) {
  JSONObject reward = kGoblins.Exchange(call);
  if (!reward) return;
  call.answer.Add("reward", reward);
  TellInvasion(call);
}

void TakeTrophy(Call& call) {
  if (!kGoblins.IsOpenFor(call)) return;
  // The exchange stands last, so the trophy is marked as taken only for a player who may have it,
  // and a second request finds the mark.
  if (!call.game.State<Invasion>().IsWon() || !HasEarnedTrophy(call.player) ||
      std::exchange(DefenderOf(call.player).hasTrophy, true))
    return call.Refuse(Error::BadRequest);
  call.answer.Add("reward", Grant(call.player, TrophyOf(call.player)));
  TellInvasion(call);
}

void RefreshFights(Call& call) {
  if (!IsWaveOpenFor(call)) return;
  const JSONObject rules = call.game.Data("goblins");
  Defender& defender = DefenderOf(call.player);
  if (defender.fights > 0 || defender.refreshes <= 0) return call.Refuse(Error::BadRequest);
  if (!Charge(call, {.gold = rules.GetInt("refreshPrice")})) return;
  --defender.refreshes;
  defender.fights = rules.GetInt("fights");
  TellInvasion(call);
}

/// "world": {"goblins": {"hero": {"1": 30}}} gives named players heads in waves.
void SetUpDefenders(Game& game, const JSONObject& keys) {
  if (!keys.ContainsKey("goblins")) return;
  // Without this the defenders would get the occasion of a stale invasion, and after the next
  // advance DefenderOf would throw their heads away.
  AdvanceInvasion(game);
  const JSONObject defenders = keys.GetObject("goblins");
  for (const JSONMember& named : defenders) FromJson(named.value, DefenderOf(game.Named(named.key)).heads);
}

const Area invasion{{{"/api/goblins", OpenInvasion},
                     {"/api/goblins/reward", ClaimGoblinStep},
                     {"/api/goblins/changeTokens", SellHeads},
                     {"/api/goblins/finalReward", TakeTrophy},
                     {"/api/goblins/refresh", RefreshFights},
                     {"/api/main/goblinRating", TellWaveRating}},
                    {.setUpWorld = SetUpDefenders, .asTimePasses = AdvanceInvasion, .toMainState = TellInvasion}};

}  // namespace

void Invasion::BeginWave(Game& game, std::int64_t moment) {
  const JSONObject rules = game.Data("goblins");
  // The size is read before the push, so the first wave takes entry 0; too short a list throws.
  // The next moment counts from this start, so a camp that falls early doesn't bring the next wave
  // forward.
  waves.push_back({moment, Read<std::vector<int>>(rules.Get("goblinsOfAWave")).at(waves.size())});
  nextWaveAt = moment + rules.GetInt("secondsOfAWave");
}

void Invasion::Kill(int goblins) {
  constexpr int kMostGoblins = 1'000'000'000;
  Wave& wave = waves.back();
  // With 30 left, 50 kill 30. A count of -20 adds 20 goblins, computed in 64 bits and capped.
  // There must be a wave.
  if (goblins >= 0) wave.byOthers += std::min(goblins, wave.Health());
  else wave.goblins = static_cast<int>(std::min<std::int64_t>(kMostGoblins, std::int64_t{wave.goblins} - goblins));
}

Defender& DefenderOf(Player& player) {
  const Invasion& invasion = player.game->State<Invasion>();
  Defender& defender = player.State<Defender>();
  // A new occasion wipes heads and trophy and sets the stage to 0, so before the first wave there
  // are no fights.
  if (defender.occasion != invasion.occasion) defender = {.occasion = invasion.occasion};
  // The exchange stores the present wave and gives back the one the numbers were of. If they
  // differ, fights and refreshes start anew, so unused ones don't carry over.
  if (std::exchange(defender.stage, invasion.Stage()) != invasion.Stage()) {
    defender.fights = player.game->Data("goblins").GetInt("fights");
    defender.refreshes = player.game->Data("goblins").GetInt("refreshes");
  }
  return defender;
}

bool IsWaveOpenFor(Call& call) {
  if (!kGoblins.IsOpenFor(call)) return false;
  if (!KnowsEvents(call.player)) return call.Refuse(Error::BadRequest), false;
  bool isFighting = call.game.State<Invasion>().IsFighting();
  if (!isFighting) TellInvasion(call);
  return isFighting;
}

void TellInvasion(Call& call) {
  Game& game = call.game;
  const Occasion occasion = kGoblins.When(game);
  // Adds nothing instead of refusing, as this also runs as part of the main state.
  if (!occasion.isOn || !KnowsEvents(call.player)) return;
  const JSONObject rules = game.Data("goblins");
  const Invasion& invasion = game.State<Invasion>();
  const Defender& defender = DefenderOf(call.player);
  JSONObject told, prices;
  for (const JSONObject& multiplier : ReadList<JSONObject>(rules.GetArray("multipliers")))
    prices.Add(std::to_string(multiplier.GetInt("times")), multiplier.GetInt("keys"));
  told.Add("start", occasion.start).Add("end", occasion.end).Add("timeBeforeEnd", game.SecondsUntil(occasion.end));
  told.Add("timeBeforeStart", invasion.waves.empty() ? game.SecondsUntil(invasion.nextWaveAt) : 0);
  told.Add("camp", CampAnswer(game, invasion)).Add("multiplyPrices", prices);
  told.Add("limit", defender.fights).Add("availableRefreshCount", defender.refreshes);
  told.Add("refreshPrice", rules.Get("refreshPrice")).Add("haveReward", kGoblins.HasReward(call.player));
  told.Add("finalReward", HasEarnedTrophy(call.player)).Add("finalRewardReceived", defender.hasTrophy);
  told.Add("bestDefenders", invasion.IsWon() ? BestDefenders(game) : JSONArray());
  told.Add("goblinPacks", kGoblins.Packs(game)).Add("rewardGoblinTokens", kGoblins.Steps(call));
  kGoblins.TellTokens(call.player, told);
  call.answer.Add("goblinInvasion", told);
}

}  // namespace practice
