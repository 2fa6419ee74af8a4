// How far players are in the lessons, and what the lessons give, once.

#include "practice/tutorial/Tutorial.h"

#include <algorithm>
#include <utility>

#include "practice/reward/Grant.h"
#include "practice/shop/Orders.h"

namespace practice {
namespace {

constexpr int kLessonsInOrder[] = {1, 2, 3, 4, 5, 6, 7, 8, 9, 15, 10, 11, 12, 13, 14, 16};
constexpr int kRaidLesson = 10, kLeagueLesson = 13, kQualityLesson = 15, kLastLesson = 16, kComplete = 99;
constexpr int kOfferChest = 17, kQualityChest = 20, kSquadQuality = 21, kEvolutionChest = 22;
constexpr int kGoldLesson = 6, kHeroismLesson = 7, kOffersLesson = 9;
constexpr int kDoubleGoldSeconds = 24 * 3600;
constexpr int kCriticalShown = 6;  // a stage of the last lesson

/// What compares two stages: the lesson's place from 1, then its own stage.
std::pair<int, int> Distance(int lesson, int stage) {
  auto found = std::ranges::find(kLessonsInOrder, lesson);
  return {found == std::end(kLessonsInOrder) ? 0 : static_cast<int>(found - kLessonsInOrder) + 1, stage};
}

/// Stages arrive in any order.
void Reach(Player& player, int lesson, int stage) {
  if (HasLearnt(player, lesson, stage)) return;
  TutorialProgress& progress = player.State<TutorialProgress>();
  progress.step = lesson;
  progress.substep = stage;
}

/// The lesson on gold ends with a day on which packs hold twice as much. A later stage tells its end too: the request
/// that should have may be lost.
void SaveLessonStage(Call& call) {
  const bool wasOver = HasLearnt(call.player, kGoldLesson);
  Reach(call.player, call.question.Number("step", 1, kLastLesson), call.question.Number("substep", 1, kComplete));
  if (!wasOver && HasLearnt(call.player, kGoldLesson)) OfferDoubleGold(call.player, kDoubleGoldSeconds);
}

void SkipLessons(Call& call) { Reach(call.player, kLastLesson, kComplete); }

Upgrade UpgradeNamed(const std::string& name) {
  return name == "quality" ? Upgrade::Quality : name == "evolution" ? Upgrade::Evolution : Upgrade::None;
}

/// The cards of the fighting squad that have none of this upgrade yet.
std::vector<Card*> SquadWithout(Player& player, Upgrade kind) {
  std::vector<Card*> cards;
  for (int id : player.SquadById(player.squad).cards)
    if (Card* card = player.FindCard(id); card && (kind == Upgrade::Quality ? card->quality : card->evolution) == 0)
      cards.push_back(card);
  return cards;
}

JSONObject RaiseSquad(Player& player, Upgrade kind) {
  JSONArray raised;
  for (Card* card : SquadWithout(player, kind)) raised.Add(RaiseCard(player, *card, kind));
  return JSONObject().Add("dropCards", raised);
}

/// The client goes on with the first card that it knows without this upgrade. When that one is getting it already, its
/// timer is taken back and repaid: the lesson begins anew.
void AddPriceOfFirstCard(Player& player, Upgrade kind, Reward& reward) {
  std::vector<Card*> cards = SquadWithout(player, kind);
  if (cards.empty()) return;
  const Card& first = *cards.front();
  Price price = PriceOfUpgrade(*player.game, first, kind);
  UpgradeTimer& timer = player.State<UpgradeTimer>();
  const bool isRunning = timer.kind == kind && timer.cardId == first.cardId;
  if (isRunning) timer = {};
  const int times = isRunning ? 2 : 1;
  reward.silver += times * price.silver;
  for (auto [cardId, count] : price.shards) reward.shards[cardId] += times * count;
}

/// The player may pick any card of the squad.
void AddPriceOfAnyQuality(Player& player, Reward& reward) {
  int silver = 0;
  std::map<int, int> gemShards;
  for (int id : player.SquadById(player.squad).cards) {
    const Card* card = player.FindCard(id);
    Price price = card ? PriceOfUpgrade(*player.game, *card, Upgrade::Quality) : Price();
    silver = std::max(silver, price.silver);
    for (auto [type, count] : price.gemShards) gemShards[type] = std::max(gemShards[type], count);
  }
  reward.silver += silver;
  for (auto [type, count] : gemShards) reward.gems.push_back({type, 0, count});
}

JSONObject GrantLessonReward(Player& player, const JSONObject& entry) {
  Reward reward = Read<Reward>(entry.Get("goods"));
  Upgrade paidFor = UpgradeNamed(entry.GetString("paysFor")), raised = UpgradeNamed(entry.GetString("raisesSquad"));
  if (paidFor == Upgrade::Evolution) AddPriceOfFirstCard(player, paidFor, reward);
  if (paidFor != Upgrade::None) EndUpgradeAtOnce(player);  // only one can run
  if (paidFor == Upgrade::Quality) AddPriceOfAnyQuality(player, reward);
  JSONObject told = Grant(player, reward);
  return raised == Upgrade::None ? told : RaiseSquad(player, raised);
}

/// One that was paid before is answered without a reward: a lesson that starts again goes on.
void PayLessonReward(Call& call) {
  int id = call.question.Number("rewardId");
  JSONObject entry = call.Data("tutorial").GetObject("rewards").GetObject(std::to_string(id));
  if (!entry) return call.Refuse(Error::BadRequest);
  if (call.player.State<TutorialProgress>().paid.insert(id).second)
    call.answer.Add("reward", GrantLessonReward(call.player, entry));
}

void ResetLessonRewards(Call& call) {
  call.player.State<TutorialProgress>().paid.clear();
  Area::Each(&Hooks::toMainState, call);
}

void SetUpLessons(Player& player, const JSONObject& keys) {
  player.State<TutorialProgress>() = Read<TutorialProgress>(keys.Get("tutorial"));
}

void TellLessons(Player& player, JSONObject& user) {
  const TutorialProgress& progress = std::as_const(player).State<TutorialProgress>();
  user.Add("tutorialStep", progress.step).Add("tutorialSubstep", progress.substep);
}

const Area tutorial{{{"/api/main/saveTutorStep", SaveLessonStage},
                     {"/api/main/skipTutorial", SkipLessons},
                     {"/api/main/trackTutorStep", Accept},
                     {"/api/main/getTutorReward", PayLessonReward},
                     {"/api/admin/resetTutorialRewards", ResetLessonRewards, Who::Tester}},
                    {.setUpPlayer = SetUpLessons, .toPlayerBlock = TellLessons}};

}  // namespace

bool HasLearnt(const Player& player, int lesson, int stage) {
  const TutorialProgress& progress = player.State<TutorialProgress>();
  return Distance(progress.step, progress.substep) >= Distance(lesson, stage);
}

bool IsFirstHeroismFree(const Player& player) { return player.premiumUntil == 0 && !HasLearnt(player, kHeroismLesson); }

bool IsFreeChestOffered(const Player& player) {
  return HasLearnt(player, kOffersLesson - 1) && !HasLearnt(player, kOffersLesson) &&
         !player.State<TutorialProgress>().paid.contains(kOfferChest);
}

bool IsUpgradeOfALesson(const Player& player, const Card& card, Upgrade kind) {
  const std::set<int>& paid = player.State<TutorialProgress>().paid;
  if (kind == Upgrade::Quality)
    return paid.contains(kQualityChest) && !paid.contains(kSquadQuality) && !HasLearnt(player, kQualityLesson);
  return kind == Upgrade::Evolution && card.evolution == 0 && paid.contains(kEvolutionChest) &&
         !HasLearnt(player, kLastLesson);
}

bool IsLeagueRewardAwaited(const Player& player) {
  return HasLearnt(player, kRaidLesson) && !HasLearnt(player, kLeagueLesson);
}

bool IsCriticalAwaited(const Player& player) {
  return HasLearnt(player, kLastLesson, 1) && !HasLearnt(player, kLastLesson, kCriticalShown);
}

}  // namespace practice
