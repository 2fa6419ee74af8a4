// The course of a clan war: its days, who takes part, and what happens when.

#include <algorithm>

#include "practice/clan/Clan.h"
#include "practice/company/Company.h"
#include "practice/competitions/Timetable.h"
#include "practice/war/War.h"

namespace practice::war {
namespace {

// Drives a war along its timetable. GoOn is called as time passes, and whenever nextAt is reached
// it begins a round, turns to the next day, or settles the war and keeps it as the last one.
// Soldiers join through SignUp, which also resets what belongs to a single day, and NotePresence
// keeps the time that decides who counts as present. The running war, the last one and the number
// of the closed one are shared through Wars.
constexpr int kUntilMatesGive = 8;  // seconds into a preparation

War FromCalendar(Game& game, int later) {
  Timetable timetable = OfCalendar(game, kMode, later);
  War war{.number = timetable.number};
  for (const Battle& battle : timetable.battles)
    war.days.push_back({battle.day, battle.entry, battle.start, game.Data("war").GetInt("firstPreparation")});
  // Needs the days to be filled in, as it takes its times from them.
  war.TurnTo(0);
  return war;
}

Soldier& SignUp(War& war, const Player& player) {
  Soldier& soldier = war.soldiers[player.id];
  Id clanId = player.State<Membership>().clanId;
  if (soldier.clanId != clanId) {
    // The old entry is paid before it is overwritten. With 40 prestige the player gets the prize
    // for 40, and the clan's extra prestige rises by 40, so its total stays the same.
    PayLeaver(*player.game, war, soldier);
    if (soldier.prestige > 0) war.extraPrestige[soldier.clanId] += soldier.prestige;  // the clan keeps it
    soldier = {.id = player.id, .clanId = clanId, .isComputer = IsInCompany(player)};
  }
  // Signing up again on the same day changes nothing here. On a new day the gifts and rounds start
  // afresh, while prestige, wins and fights go on.
  if (std::exchange(soldier.day, war.Today().type) != war.Today().type) {
    soldier.roundsDone = 0;
    soldier.wonUnopposed = false;
    soldier.gifts.clear();
    soldier.given.clear();
  }
  soldier.seenAt = player.game->Time();
  if (auto squad = std::ranges::find(player.squads, player.squad, &Squad::id);
      soldier.isComputer && squad != player.squads.end())
    soldier.deck = squad->cards;
  return soldier;
}

/// Each real player gets the best card of one of the computer's mates.
void LetMatesGive(Game& game, War& war) {
  // Cleared first, so GoOn comes here once per preparation.
  war.giftAt = 0;
  Rules rules = RulesOf(game);
  for (auto& [id, soldier] : war.soldiers) {
    if (soldier.isComputer || soldier.day != war.Today().type || std::ssize(soldier.gifts) >= rules.mostReceived)
      continue;
    for (auto& [mateId, mate] : war.soldiers) {
      // A mate who has given today is passed by, so a computer gives one card a day and a player
      // gets one at a time.
      if (!mate.isComputer || mate.clanId != soldier.clanId || mate.day != soldier.day || !mate.given.empty()) continue;
      const Player& giver = game.Players().at(mateId);
      if (giver.cards.empty()) continue;
      Give(war, mate, soldier, *std::ranges::max_element(giver.cards, {}, &Card::level), giver.name);
      break;
    }
  }
}

void Close(Game& game, Wars& wars) {
  // A war without a calendar number leaves the mark alone, so Planned skips no calendar war
  // because of it.
  if (wars.running->number != 0) wars.closed = wars.running->number;
  wars.running.reset();
  for (const auto& [id, veteran] : game.All<Veteran>())
    if (veteran.extraGifts != 0) game.PlayerById(id)->State<Veteran>().extraGifts = 0;
}

void GoOn(Game& game) {
  if (!WarsOf(game).running) return;
  Wars& wars = game.State<Wars>();
  War& war = *wars.running;
  const int rounds = RulesOf(game).rounds;
  // The bouts run before nextAt is looked at and again after each step, so after a long pause
  // several rounds or days pass in one call, and overdue bouts are decided before they are
  // cleared.
  for (RunBouts(game, war); game.Time() >= war.nextAt; RunBouts(game, war)) {
    ClearBouts(game, war);
    if (war.round < rounds) {
      BeginRound(game, war);
    } else if (war.dayIndex + 1 < std::ssize(war.days)) {
      war.TurnTo(war.dayIndex + 1);
      CallUpComputers(game, war);
    } else {
      Settle(game, war);
      // Copied before Close, which destroys the war that the reference points to. Nothing may use
      // it afterwards.
      wars.last = war;
      return Close(game, wars);
    }
  }
  // After the day's last round no fight follows, so nobody gives.
  if (war.giftAt != 0 && game.Time() >= war.giftAt + kUntilMatesGive && war.round < rounds) LetMatesGive(game, war);
}

void NotePresence(Player& player) {
  const std::optional<War>& war = WarsOf(*player.game).running;
  if (war && war->Enlisted(player)) player.game->State<Wars>().running->Enlisted(player)->seenAt = player.game->Time();
}

/// For testers: the sign-up lasts "time" seconds, the first preparation "time2".
void StartByStaff(Call& call) {
  constexpr int kLongest = 24 * 3600;
  const Question& question = call.question;
  std::int64_t now = call.game.Time();
  War war{.days = {{question.Number("type", 1, 2), now, now + question.Number("time", 0, kLongest),
                    question.Number("time2", 0, kLongest)}},
          .paysPlayers = question.Flag("reward"),
          .paysClans = question.Flag("clanReward")};
  war.TurnTo(0);
  // Whatever runs is dropped without being settled, and then the new war takes its place.
  CallOff(call.game);
  CallUpComputers(call.game, war);
  call.game.State<Wars>().running = std::move(war);
}

void StopByStaff(Call& call) { CallOff(call.game); }

const Area course{{{"/api/admin/startClanWar", StartByStaff, Who::Administrator},
                   {"/api/admin/refreshClanWar", StopByStaff, Who::Administrator}},
                  {.asTimePasses = GoOn, .asTimePassesFor = NotePresence}};

}  // namespace

Rules RulesOf(Game& game) { return Read<Rules>(game.Data("war")); }

// Gives an empty Wars if none is kept, so callers can test its members without asking for null.
const Wars& WarsOf(Game& game) {
  static const Wars none;
  const auto& kept = game.All<Wars>();
  return kept.empty() ? none : kept.begin()->second;
}

// The day is set before its times are read. Round 0 is the preparation before the first round.
void War::TurnTo(int index) {
  dayIndex = index;
  round = 0;
  giftAt = Today().start;
  nextAt = Today().FirstRound();
}

// Null for somebody who signed up on another day or has changed clans since, until SignUp is
// called again.
Soldier* War::Enlisted(const Player& player) {
  auto found = soldiers.find(player.id);
  if (found == soldiers.end()) return nullptr;
  Soldier& soldier = found->second;
  return soldier.day == Today().type && soldier.clanId == player.State<Membership>().clanId ? &soldier : nullptr;
}

Bout* War::BoutOf(Id soldier) {
  auto found = std::ranges::find_if(bouts, [&](const Bout& bout) { return std::ranges::count(bout.sides, soldier); });
  return found == bouts.end() ? nullptr : &*found;
}

// Finds the next day whose first round is still ahead, in this calendar war or a later one, and
// leaves out the closed and the running war. The war comes back turned to that day.
War Planned(Game& game) {
  for (int later = 0;; ++later) {
    War war = FromCalendar(game, later);
    const Wars& wars = WarsOf(game);
    if (war.number == wars.closed || (wars.running && wars.running->number == war.number && war.number != 0)) continue;
    for (int day = 0; day < std::ssize(war.days); ++day) {
      war.TurnTo(day);
      if (game.Time() < war.nextAt) return war;
    }
  }
}

// May be repeated at will: members are taken in the same order, and one who is already signed up
// counts towards the limit again.
void CallUpComputers(Game& game, War& war) {
  int most = RulesOf(game).computersOfAClan;
  for (const auto& [clanId, clan] : game.All<Clan>()) {
    for (int left = most; Id id : clan.members)
      if (const Player& member = game.Players().at(id); left > 0 && IsInCompany(member) && !IsOnProbation(member)) {
        SignUp(war, member);
        --left;
      }
  }
}

Soldier& Enlist(War& war, const Player& player) {
  Soldier& soldier = SignUp(war, player);
  CallUpComputers(*player.game, war);
  return soldier;
}

void Give(War& war, Soldier& giver, Soldier& mate, const Card& card, const std::string& giverName) {
  giver.given.push_back(card.cardId);
  mate.gifts.push_back({card, giverName});
  war.events.push_back({.kind = Event::Gave,
                        .userId = giver.id,
                        .targetId = mate.id,
                        .clanId = giver.clanId,
                        .day = giver.day,
                        .round = war.round + 1,
                        .cardId = card.cardId,
                        .level = card.level});
}

// Ends the war without settling it, so no prizes are put aside. The fights go first, while their
// bouts can still be found.
void CallOff(Game& game) {
  if (!WarsOf(game).running) return;
  Wars& wars = game.State<Wars>();
  ClearBouts(game, *wars.running);
  Close(game, wars);
}

// Plays the last day of the calendar's previous war among computers alone, so there is a result to
// show before any war has ended. Does nothing once there is one.
void InventLastWar(Game& game) {
  if (WarsOf(game).last) return;
  War war = FromCalendar(game, -1);
  war.TurnTo(static_cast<int>(war.days.size()) - 1);
  CallUpComputers(game, war);
  // BeginRound raises the round, which is what ends the loop.
  for (int rounds = RulesOf(game).rounds; war.round < rounds; ClearBouts(game, war)) {
    BeginRound(game, war);
    RunBouts(game, war);
  }
  game.State<Wars>().last = std::move(war);
}

}  // namespace practice::war
