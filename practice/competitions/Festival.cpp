// The card festival: players choose one of two sides, and their victories count for it. The company fights on both.

#include "practice/competitions/Festival.h"

#include <algorithm>
#include <array>

#include "practice/Area.h"
#include "practice/Calendar.h"
#include "practice/fight/Terms.h"

namespace practice {
namespace {

/// A player's part in one festival. In a situation: "festival".
struct Partisan {
  // A record from an earlier festival stays until a new choice replaces it, so compare this before
  // using the rest.
  std::int64_t number = 0;  // of the occasion
  int side = 0;
  int points = 0, massPoints = 0;  // from single fights; from championship and clan war
  KEPT(number, side, points, massPoints)
};

/// The calendar's phases are "choice", "open" and "results".
struct FestivalTimes {
  Occasion occasion;
  std::int64_t start = 0, end = 0;  // of the time in which victories count
};

FestivalTimes TimesOfFestival(Game& game) {
  FestivalTimes times{OccasionOf(game, "festival")};
  JSONArray phases = game.Data("calendar").GetObject("festival").GetArray("phases");
  // Victories count through the second phase: with phases of 60 and 120 minutes, from 3600 to
  // 10800 seconds after the occasion's start.
  times.start = times.occasion.start + JSONObject(phases.begin()[0]).GetInt("minutes") * 60;
  times.end = times.start + JSONObject(phases.begin()[1]).GetInt("minutes") * 60;
  return times;
}

// Gives a copy: a blank one with side 0 when no festival is on or the record is an earlier one's.
// Points must be added to the player's state instead.
Partisan PartisanOf(const Player& player) {
  Occasion occasion = OccasionOf(*player.game, "festival");
  const Partisan& kept = player.State<Partisan>();
  return occasion.isOn && kept.number == occasion.number ? kept : Partisan{.number = occasion.number};
}

struct FestivalRank {
  std::string title;
  int current = 0, next = 0;  // points since this title, and from it to the next; 0 at the last
};

// Takes each title's step off the points until the rest falls short of the next. With steps of 10,
// 20 and 0, 15 points give the second title with 5 of 20, and 35 the last with 5.
FestivalRank RankOf(const Player& player, const Partisan& own) {
  FestivalRank rank{.current = own.points + own.massPoints};
  for (const JSONObject& title :
       ReadList<JSONObject>(player.game->Data("festival", player.language).GetArray("titles"))) {
    rank.title = title.GetString("name");
    rank.next = title.GetInt("toNext");
    if (rank.next == 0 || rank.current < rank.next) break;
    rank.current -= rank.next;
  }
  return rank;
}

/// Players, points and mass points.
std::array<int, 3> TallyOf(Game& game, const FestivalTimes& times, int side) {
  // The company's points grow evenly from none at the start to all at the end; its players are
  // there in full throughout.
  double passed = std::clamp(static_cast<double>(game.Time() - times.start) / (times.end - times.start), 0.0, 1.0);
  // Seeded by festival and side, so that each request draws the same 95 to 105 percent and the
  // company's figures don't jump between answers.
  std::mt19937_64 luck(times.occasion.number * 2 + side);
  auto about = [&](const char* key, double share) {
    return static_cast<int>(share * game.Data("festival").GetObject("company").GetInt(key) * (95 + luck() % 11) / 100);
  };
  std::array tally{about("players", 1), about("points", passed), about("massPoints", passed)};
  for (const auto& [id, one] : game.All<Partisan>()) {
    if (one.number != times.occasion.number || one.side != side) continue;
    ++tally[0];
    tally[1] += one.points;
    tally[2] += one.massPoints;
  }
  return tally;
}

void TellFestival(Call& call) {
  constexpr int kFirstLevel = 5;
  FestivalTimes times = TimesOfFestival(call.game);
  if (!times.occasion.isOn || call.player.level < kFirstLevel) return;
  JSONArray sides;
  for (JSONObject side : ReadList<JSONObject>(call.Data("festival").GetArray("sides"))) {
    int id = side.GetInt("id"), result = 0;  // a point for each count in which it leads
    // Taking 3 - id for the other side needs ids of 1 and 2.
    std::array<int, 3> own = TallyOf(call.game, times, id), other = TallyOf(call.game, times, 3 - id);
    // A tie gives neither side a point: 12 players to 10, 500 points to 500 and 3 mass points to 9
    // make it 1 to 1.
    for (std::size_t i = 0; i < own.size(); ++i) result += own[i] > other[i];
    sides.Add(side.Add("sideCount", own[0])
                  .Add("sidePvpPoint", own[1])
                  .Add("sideMassPvpPoint", own[2])
                  .Add("resultPoint", result));
  }
  Partisan own = PartisanOf(call.player);
  FestivalRank rank = RankOf(call.player, own);
  JSONObject fest;
  fest.Add("side", own.side).Add("festPoint", FestivalPointsOf(call.player)).Add("festTitle", rank.title);
  fest.Add("festCurrent", rank.current).Add("festNext", rank.next);
  call.answer.Add("fest", fest.Add("start", times.start).Add("end", times.end).Add("sides", sides));
}

/// The first choice stands.
void ChooseFestivalSide(Call& call) {
  FestivalTimes times = TimesOfFestival(call.game);
  int side = call.question.Number("side", 1, 2);
  if (!times.occasion.isOn) return call.Refuse(Error::BadRequest);
  // A side can be chosen until victories stop counting, and the new record drops an earlier
  // festival's points. A second or late choice isn't refused, but changes nothing.
  if (PartisanOf(call.player).side == 0 && call.game.Time() < times.end)
    call.player.State<Partisan>() = {.number = times.occasion.number, .side = side};
  TellFestival(call);
}

void CountForFestival(Player& player, const Deed& deed) {
  // Asking PartisanOf stops a record left from an earlier festival here, so the stored one changed
  // below is the present festival's.
  if (deed.kind != Deed::WonFight || PartisanOf(player).side == 0) return;
  if (OccasionOf(*player.game, "festival").phase != "open") return;
  bool isMass = deed.subject == Terms::Championship || deed.subject == Terms::ClanWar;
  Partisan& own = player.State<Partisan>();
  (isMass ? own.massPoints : own.points) +=
      player.game->Data("festival").GetInt(isMass ? "massPointsOfAWin" : "pointsOfAWin");
}

void SetUpPartisan(Player& player, const JSONObject& keys) {
  if (!keys.ContainsKey("festival")) return;
  FromJson(keys.Get("festival"), player.State<Partisan>());
  // Set after the JSON is read: under another number, PartisanOf would take the record for an
  // earlier festival's.
  player.State<Partisan>().number = OccasionOf(*player.game, "festival").number;
}

const Area festival{{{"/api/main/setFestSide", ChooseFestivalSide}},
                    {.setUpPlayer = SetUpPartisan, .onDeed = CountForFestival, .toMainState = TellFestival}};

}  // namespace

// Side 0 is checked first because RankOf names a title even for 0 points.
std::string FestivalTitleOf(const Player& player) {
  Partisan own = PartisanOf(player);
  return own.side == 0 ? "" : RankOf(player, own).title;
}

int FestivalPointsOf(const Player& player) {
  Partisan own = PartisanOf(player);
  return own.points + own.massPoints;
}

// `before` has to be taken from FestivalPointsOf before the win counts. If the festival ends in
// between, the points drop to 0 and nothing is added.
void TellFestivalGain(const Player& player, int before, JSONObject& reward) {
  if (int gain = FestivalPointsOf(player) - before; gain > 0 && reward) reward.Add("festPoint", gain);
}

}  // namespace practice
