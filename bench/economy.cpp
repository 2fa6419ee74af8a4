// What becomes of players: four habits, each lived for a hundred days on the practice server, with its rewards and
// prices. Run it before and after a change of prices, rewards or upgrades:
//
//   tools/build play -- bench-economy && build/play/bench-economy [LIVES OF EACH] [DAYS]
//
// Levels, quality and evolution are those of the squad that fights, the mean of its four cards and of all lives; "best"
// is its best evolution. A keen player should reach the fourth or fifth within the hundred days, and never sit on
// silver that buys nothing. They are alone: a clan, tournaments and events would bring more.

#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <new>

#include "PracticeLife.h"
#include "base/Hash.h"

namespace practice {
namespace {

struct Habit {
  const char* name;
  int visits;            // a day, some hours apart
  int fights;            // in each visit
  int skill;             // of the moves, in percent
  const char* purchase;  // every week, at the store
};

constexpr Habit kHabits[] = {{"ten minutes a day", 1, 3, 80, ""},
                             {"keen, free", 4, 10, 95, ""},
                             {"small buyer", 2, 5, 85, "gold_1"},
                             {"keen buyer", 4, 10, 95, "gold_4"}};

constexpr int kReports = 5;
constexpr int kMinutesOfAFight = 3, kWakingMinutes = 960, kMinutesOfADay = 1440;

/// How a player stands at the end of some day; sums over the lives.
struct Report {
  double lives, playerLevel, bosses, cards, level, quality, evolution, bestEvolution, silver, gold;
};

class Adventurer : PracticeLife {
public:
  Adventurer(std::uint64_t seed, const Habit& habit) : PracticeLife(seed), habit(habit) {}

  void LiveADay(int day) {
    if (day % 7 == 0 && *habit.purchase) BuyGold(day);
    triesToday = 0;
    const int minutesAway = kWakingMinutes / habit.visits - habit.fights * kMinutesOfAFight;
    for (int visit = 0; visit < habit.visits; ++visit) {
      Ask("/api/main");
      Ask("/api/pvp/raidReward");
      for (int fight = 0; fight < habit.fights; ++fight) {
        FightSomebody(fight);
        server.Shift(60 * kMinutesOfAFight);
      }
      TakeGifts();
      GoShopping(day);
      SendRaidTo(SourceOfItemFor(NextToRaise()));
      server.Shift(60 * minutesAway);
    }
    server.Shift(60 * (kMinutesOfADay - kWakingMinutes));
  }

  void AddTo(Report& report) {
    const Player& me = MeAsIs();
    ++report.lives;
    report.playerLevel += me.level;
    report.cards += me.cards.size();
    report.silver += me.silver;
    report.gold += me.gold;
    for (const Boss& boss : bosses) report.bosses += StarsOn(me, boss.bossId) > 0;
    int best = 0;
    for (int id : MySquad()) {
      const Card& card = *me.FindCard(id);
      report.level += card.level / 4.0;
      report.quality += card.quality / 4.0;
      report.evolution += card.evolution / 4.0;
      best = std::max(best, card.evolution);
    }
    report.bestEvolution += best;
  }

private:
  bool HasBeaten(int count) { return StarsOn(MeAsIs(), bosses[count - 1].bossId) > 0; }

  void BuyGold(int day) {
    JSONValue bill(JSONObject().Add("orderId", "day " + std::to_string(day)).Add("productId", habit.purchase));
    const std::string text = bill.ToString();
    Ask("/api/pay/google", {{"bill", text}, {"sig", "desktop-" + std::to_string(StableHash(text))}});
  }

  /// The next boss three times a day at most, then one that has what the squad needs, and the arena in turn with both.
  void FightSomebody(int number) {
    auto next = std::ranges::find_if(bosses, [&](const Boss& boss) { return StarsOn(MeAsIs(), boss.bossId) == 0; });
    const bool isNew = next != bosses.end() && triesToday < 3, canPay = Me().energy >= 3 || (isNew && next->isFree);
    if (!canPay || (HasBeaten(10) && number % 2 == 1)) {
      JoinArena();
      PlayWell();
    } else if (!isNew) {
      Join(SourceOfItemFor(NextToRaise()));
      PlayWell();
    } else {
      TakeLessonsBefore(*next);
      Join(*next);
      if (PlayWell()) {
        BringNewCard(next->cardId);
      } else {
        ++triesToday;
        FollowHint(*next);
      }
    }
    game.KeepChanges();
  }

  bool PlayWell() {
    return Play([&](const Fight& rules) { return ChooseMove(rules, habit.skill, game.chance()); }) > 0;
  }

  void TakeGifts() {
    for (const char* gift : {"1", "2", "3", "4", "5"}) Ask("/api/shop/getDailyPrize", {{"type", gift}});
    for (const char* path : {"/api/main/get_prize", "/api/shop/get_prize"})
      for (const char* kind : {"", "booster_id", "card_id"}) Ask(path, *kind ? Fields{{kind, "1"}} : Fields{});
    Ask("/api/pvp/rewardSeason");
    for (const JSONObject& row : ReadList<JSONObject>(game.Data("season").GetArray("leagueRewards")))
      if (MeAsIs().State<Standing>().seasonLeague <= row.GetInt("leagueId"))
        Ask("/api/pvp/rewardLeague", {{"leagueId", std::to_string(row.GetInt("leagueId"))},
                                      {"rating", std::to_string(row.GetInt("legendRating"))}});
    if (!HasBeaten(10)) return;
    for (int type = 1; type <= 9; ++type) Ask("/api/task/getReward", {{"typeId", std::to_string(type)}});
    for (int type : {7, 8, 70, 71, 72, 73, 74, 77}) Ask("/api/task/getQuestReward", {{"typeId", std::to_string(type)}});
    constexpr const char* kMissions[] = {"2", "5", "8"};  // fights, raids and victories
    for (int slot = 1; slot <= 3; ++slot) {
      const Fields which{{"slotId", std::to_string(slot)}, {"missionId", kMissions[slot - 1]}};
      Ask("/api/task/getMissionReward", which);
      Ask("/api/task/chooseMission", which);
    }
    Ask("/api/task/getMissionsReward");
  }

  /// Caskets, upgrades, and what the squad lacks for the next ones; then the other cards have their turn.
  void GoShopping(int day) {
    if (!HasBeaten(3)) return;
    if (Me().keys >= 5) Ask("/api/shop/gacha", {{"count", std::to_string(Me().keys / 5)}});
    SpendGold(day);
    while (IsUpgradeDone() && (ImproveSquad() || ImproveOthers())) {}
    SpendSilver();
  }

  /// All cards outside the squad, the best first.
  std::vector<int> Others() {
    std::vector<std::pair<int, int>> byLevel;
    for (const Card& card : MeAsIs().cards)
      if (std::ranges::count(MySquad(), card.cardId) == 0) byLevel.emplace_back(-card.level, card.cardId);
    std::ranges::sort(byLevel);
    std::vector<int> others;
    for (auto [level, id] : byLevel) others.push_back(id);
    return others;
  }

  bool ImproveOthers() {
    return std::ranges::any_of(Others(), [&](int id) { return BuyUpgrade({id}); });
  }

  int NextToRaise() {
    const int highest = game.Data("tables").GetArray("expCards").Length();
    auto canRise = [&](int id) { return MeAsIs().FindCard(id)->level < highest; };
    if (canRise(WeakestOfSquad())) return WeakestOfSquad();
    const std::vector<int> others = Others();
    auto next = std::ranges::find_if(others, canRise);
    return next == others.end() ? others.front() : *next;
  }

  /// Gems that the squad lacks, in turn with the best chest that is open; whatever there is gold for.
  void SpendGold(int day) {
    auto isLeft = [&](int price) { return Me().gold >= price + 60; };  // for the waits
    if (day % 2 == 0 && LacksGem(4, 5)) return BuyGems("gold", 4, 5, isLeft);
    JSONObject best;
    for (const JSONObject& chest : ReadList<JSONObject>(AnswerTo("/api/shop").GetArray("boosters")))
      if (chest.GetBoolean("available")) best = chest;
    while (isLeft(best.GetInt("gold")) &&
           Ask("/api/shop/buy_booster", {{"booster_id", std::to_string(best.GetInt("id"))}})) {}
  }

  /// What the squad's next upgrades cost stays.
  void SpendSilver() {
    int needed = 0;
    for (int id : MySquad())
      for (Upgrade kind : {Upgrade::Level, Upgrade::Quality, Upgrade::Evolution})
        needed = std::max(needed, PriceOfUpgrade(game, *MeAsIs().FindCard(id), kind).silver);
    auto isLeft = [&](int price) { return Me().silver >= needed + price; };
    BuyGems("silver", 1, 3, isLeft);
    while (isLeft(5000) && Ask("/api/shop/buyBundle")) {}  // keys, gold or items, a few a day
    const auto trainings = ReadList<JSONObject>(AnswerTo("/api/shop").GetArray("buyCards"));
    for (int place = 0; place < std::ssize(trainings); ++place)
      while (CanLearn(trainings[place].GetInt("cardId")) && isLeft(3000) &&
             Ask("/api/shop/buy_card", {{"card_id", std::to_string(place)}})) {}
  }

  /// The largest bundles first, as long as the squad lacks one of these kinds.
  void BuyGems(const char* currency, int from, int to, const std::function<bool(int price)>& isLeft) {
    auto bundles = ReadList<JSONObject>(game.Data("shop").GetArray("gemBundles"));
    std::ranges::sort(bundles, std::greater(), [&](const JSONObject& bundle) { return bundle.GetInt(currency); });
    for (const JSONObject& bundle : bundles)
      while (bundle.GetInt(currency) > 0 && LacksGem(from, to) && isLeft(bundle.GetInt(currency)) &&
             Ask("/api/shop/buyGemBundle", {{"bundleId", std::to_string(bundle.GetInt("id"))}})) {}
  }

  /// For the next quality of any card of the squad, one of these kinds.
  bool LacksGem(int from, int to) {
    return std::ranges::any_of(MySquad(), [&](int id) {
      Price price = PriceOfUpgrade(game, *MeAsIs().FindCard(id), Upgrade::Quality);
      std::erase_if(price.gemShards, [&](const auto& need) { return need.first < from || need.first > to; });
      return Lacks(MeAsIs(), {.gemShards = price.gemShards}).has_value();
    });
  }

  bool CanLearn(int cardId) {
    return MeAsIs().FindCard(cardId)->exp < Read<std::vector<int>>(game.Data("tables").Get("expCards")).back();
  }

  const Habit& habit;
  int triesToday = 0;
};

void Measure(int lives, int days) {
  constexpr int kHabitCount = std::size(kHabits);
  const int reportDays[kReports] = {7, 14, 30, 60, days};
  void* shared = mmap(nullptr, kHabitCount * lives * kReports * sizeof(Report), PROT_READ | PROT_WRITE,
                      MAP_SHARED | MAP_ANONYMOUS, -1, 0);
  auto* reports = new (shared) Report[kHabitCount * lives][kReports]();
  for (int life = 0; life < kHabitCount * lives; ++life)
    if (fork() == 0) {
      Adventurer player(1 + life / kHabitCount, kHabits[life % kHabitCount]);
      for (int day = 0; day < days; ++day) {
        player.LiveADay(day);
        for (int i = 0; i < kReports; ++i)
          if (reportDays[i] == day + 1) player.AddTo(reports[life][i]);
      }
      _exit(0);
    }
  while (wait(nullptr) > 0) {}

  std::printf("%-18s %4s %6s %6s %6s %6s %8s %10s %5s %8s %6s\n", "", "day", "player", "bosses", "cards", "levels",
              "quality", "evolution", "best", "silver", "gold");
  for (int habit = 0; habit < kHabitCount; ++habit)
    for (int i = 0; i < kReports; ++i) {
      Report sum{};
      for (int life = habit; life < kHabitCount * lives; life += kHabitCount) {
        const Report& one = reports[life][i];
        sum.lives += one.lives;
        for (auto field : {&Report::playerLevel, &Report::bosses, &Report::cards, &Report::level, &Report::quality,
                           &Report::evolution, &Report::bestEvolution, &Report::silver, &Report::gold})
          sum.*field += one.*field / lives;
      }
      if (sum.lives > 0)
        std::printf("%-18s %4d %6.0f %6.0f %6.0f %6.1f %8.1f %10.1f %5.1f %8.0f %6.0f\n", i ? "" : kHabits[habit].name,
                    reportDays[i], sum.playerLevel, sum.bosses, sum.cards, sum.level, sum.quality, sum.evolution,
                    sum.bestEvolution, sum.silver, sum.gold);
    }
}

}  // namespace
}  // namespace practice

int main(int count, char** words) {
  practice::Measure(count > 1 ? std::stoi(words[1]) : 2, count > 2 ? std::stoi(words[2]) : 100);
}
