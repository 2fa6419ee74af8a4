// The parts of a reward that need no screen: the queue, the guard, the bundles and the reading.

#include <gmock/gmock.h>

#include "GameWorld.h"
#include "reward/parse/ParserTool.h"
#include "reward/prepare/PreparatorTool.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/StateMachine.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Writes its letter when it plays. One that waits ends at a tap.
struct Letter : RewardAnimationState {
  // The string is held by reference, so it must outlive the queue that holds this step.
  Letter(std::string& played, char letter, bool waits = false) : played(played), letter(letter), waits(waits) {}
  void Play() override { played += letter; }
  void Skip() override { waits = false; }
  bool IsComplete() const override { return !waits; }

  std::string& played;
  char letter;
  bool waits;
};

struct Call : RewardAnimationState {
  explicit Call(std::function<void()> call) : call(std::move(call)) {}
  void Play() override { call(); }
  bool IsComplete() const override { return true; }
  std::function<void()> call;
};

// Runs just the parse function that the rules give for this source, without going through the
// panel's own Set.
RewardData Parsed(RewardSource source, std::string_view json) {
  RewardData data;
  data.source = source;
  RewardSourceRules::Of(source).parse(*PanelOf<UIReward_v03>(), data, JSONObject::Parse(json));
  return data;
}

}  // namespace

// 'a' completes at once and 'b' holds the queue, so the second update must not write 'b' again.
// Skip releases 'b', the callback then puts 'd' in place of the rest, and 'c' is never played.
TEST(StepQueue, PlaysUpToTheFirstStepThatWaitsAndSurvivesBeingRefilled) {
  std::string played;
  RewardAnimationQueue queue([&] { played += '.'; });
  queue.Add<Letter>(played, 'a');
  queue.Add<Letter>(played, 'b', true);
  // This closure lives in the step that Clear removes and still reads its captures afterwards, so
  // the queue has to keep a running step alive until Play returns.
  queue.Add<Call>([&] {
    queue.Clear();
    queue.Add<Letter>(played, 'd');
  });
  queue.Add<Letter>(played, 'c').Tag = "last";
  EXPECT_EQ(queue.FindLastOfType<Letter>()->letter, 'c');
  EXPECT_EQ(queue.FindAllOfTypeWithTag<Letter>("").size(), 2u);

  queue.Skip();  // nothing has started
  queue.Update();
  queue.Update();
  EXPECT_EQ(played, "ab");
  queue.Skip();
  queue.Update();
  queue.Update();
  EXPECT_EQ(played, "abd..");
}

// Gold is added with a cap, so 1 + INT_MAX stays INT_MAX instead of wrapping round, while energy
// and premium are not taken over. Gems that agree in their first two values merge, 2 + 3 = 5, and
// the third gem stays apart. Count is then five plain kinds plus two gem entries, 7.
TEST(RewardBundle, SplitsIntoRowsAndSumsByKind) {
  RewardResources bundle{.gold = 1, .silver = 2, .exp = 3, .hearts = 4, .keys = 5, .gems = {GemData(1, 0, 2, false)}};
  bundle.Combine({.gold = INT_MAX,
                  .energy = 9,
                  .premium = RewardPremium{1, 24},
                  .gems = {GemData(1, 0, 3, false), GemData(1, 1, 1, false)}});
  EXPECT_EQ(bundle.gold, INT_MAX);
  EXPECT_EQ(bundle.energy, 0);
  EXPECT_FALSE(bundle.premium);
  ASSERT_EQ(bundle.Count(), 7);
  EXPECT_EQ(bundle.gems[0].count, 5);

  // With 0 the seven entries make a row of six and a second one with the hearts; with 3 they need
  // three rows.
  std::vector<RewardResources> rows = bundle.Split(0);
  ASSERT_EQ(rows.size(), 2u);
  EXPECT_EQ(rows[0].Count(), 6);
  EXPECT_EQ(rows[1].hearts, 4);
  EXPECT_EQ(bundle.Split(3).size(), 3u);

  // Eight items raise the bundle to 15 entries, which the rows of 7, 6 and 2 must add up to.
  bundle.items.resize(8);
  std::vector<int> counts;
  for (const RewardResources& row : PreparatorTool::SplitResources(bundle)) counts.push_back(row.Count());
  EXPECT_THAT(counts, ElementsAre(7, 6, 2));
}

TEST(RewardReading, EachSourceTakesItsOwnKeysAndPutsThemWhereTheyAreShown) {
  GameWorld world("veteran");
  using enum RewardSource;
  // The text is the whole dump, so a value in the wrong field changes it. In AutoFight the inner
  // silver, 30, is the reward's own and the outer 100 goes to a booster. In Arena the outer
  // legendRating, 7, is the change and the league's, 900, the standing. In Shop exp 10 plus newExp
  // 20 gives exp_after 30.
  const struct {
    RewardSource source;
    const char* json;
    const char* text;
  } cases[] = {
      {None, "{}", "[boosters(1): ]"},
      {AutoFight, R"({"silver": 100, "energy": 2, "reward": {"silver": 30}})",
       "[silver=30][energy=2][boosters(1): [silver=100]]"},
      {Shop, R"({"dropCards": [{"cardId": 9}], "buyBoosters": [{"silver": 4}, {"userExp": 5, "cards": [
          {"cardId": 5, "exp": 10, "newExp": 20, "level": 2, "newLevel": 3}]}]})",
       "[boosters(2): [silver=4][userExp=5][cards: [id=5,exp_before=10,exp_after=30,new_exp=20,level=2,newLevel=0,"
       "is_new=False,isGold=False,silver=0,evolution=0,quality=0]]]"},
      {Sale, R"({"boosters": [{}, {}], "chooseDropCards": [[{}], 7, []], "saleType": 12, "boosterExp": [1, 2]})",
       "[boosters(2): ][choose_type=12, RewardChooseRewardChoose][booster_exp=1,2]"},
      {Arena, R"({"limit": true, "legendRating": 7, "league": {"leagueId": 0, "legendRating": 900, "stars": 3}})",
       "[league_id=0][rating_delta=7][pvp_rating=900][pvp_stars=0, pvp_stars_max=3][limit_silver=True][boosters(1): ]"},
      {GoblinsFight, R"({"goblinTokens": 3, "snowflake": 5, "iceArenaReward": {"type": 2, "amount": 40},
          "gachaRewards": [{"gold": 1}]})",
       "[boosters(2): [snowflake=5][hearts=40][goblin=3][gold=1]]"},
      {Raid, R"({"keys": 1, "boost": 2, "dropCards": [{}]})", "[boosters(1): [keys=1]][custom_int_1=2]"},
      {StarterPack, R"({"gold": 9, "boosters": [{}, {}], "gachaRewards": [{"gold": 1}]})",
       "[gold=9][boosters(4): [gold=1]]"},
      {LeagueRewards, R"({"gold": 9, "diamond": 1, "boosters": [{"silver": 2}], "dropCards": []})",
       "[diamond=1][boosters(2): [silver=2][gold=9]]"},
      {ChampionshipFight, R"({"gold": 9, "keys": 1})", "[gold=9]"},
  };
  for (const auto& one : cases) EXPECT_EQ(Parsed(one.source, one.json).ToString(), one.text) << one.json;
}

// Card 12 has particlesDrop set, so its entries of 3 and 2 are summed to 5 and hung on the card.
// Card 15 has not, and its shard stays in the common list. A gem with haveCount goes to
// gems_combined, one without it to gems.
TEST(RewardReading, ShardsGoWithTheCardOrGemThatTheyComplete) {
  GameWorld world("veteran");
  RewardData data = Parsed(RewardSource::None, R"({"dropCards": [{"cardId": 12, "particlesDrop": true}, {"cardId": 15}],
      "particles": [{"cardId": 12, "count": 3}, {"cardId": 15, "count": 1}, {"cardId": 12, "count": 2}],
      "gems": [{"type": 1, "haveCount": 4}, {"type": 2}]})");
  EXPECT_EQ(data.boosters[0].cards[0]->cardParticle->count, 5);
  ASSERT_EQ(data.particles.size(), 1u);
  EXPECT_EQ(data.particles[0].cardId, 15);
  EXPECT_EQ(data.gems_combined.at(0).type, 1);
  EXPECT_EQ(data.gems.at(0).type, 2);
}

TEST(RewardReading, ARewardThatCannotBeReadSetsNothingAndTakesItsAdjustmentsWithIt) {
  GameWorld world("veteran");
  auto screen = PanelOf<UIReward_v03>();
  for (const char* json : {R"({"iceArenaReward": {"type": 3}})", R"({"boosterExp": ["x"]})"}) {
    screen->AddCustomSet([](RewardData& data) { data.customTitle = "of the broken one"; });
    EXPECT_ANY_THROW(screen->Set(JSONObject::Parse(json)));
    EXPECT_FALSE(screen->reward_was_set);
  }
  // An empty object can be read, so an adjustment left over from the failed calls would show up
  // here as a title.
  screen->Set(JSONObject());
  EXPECT_THAT(UIReward_v03::panel_data->customTitle, IsEmpty());
}

// The source counts as well as the content, so the Raid check passes and leaves what Arena
// remembers untouched. The repeat at 9 seconds is dropped and the one at 11 passes, so a dropped
// check does not restart the ten seconds. Another Arena reward in between makes the guard forget
// the former, and the last check passes at once.
TEST(RewardGuard, DropsTheSameRewardForTenSecondsFromItsFirstShowing) {
  GameWorld world("veteran");
  RewardHash guard;
  const RewardData five{.gold = 5}, six{.gold = 6};
  EXPECT_TRUE(guard.Check(five, RewardSource::Arena));
  EXPECT_TRUE(guard.Check(five, RewardSource::Raid));
  world.Run(9);
  EXPECT_FALSE(guard.Check(five, RewardSource::Arena));
  world.Run(2);
  EXPECT_TRUE(guard.Check(five, RewardSource::Arena));
  EXPECT_TRUE(guard.Check(six, RewardSource::Arena));
  EXPECT_TRUE(guard.Check(five, RewardSource::Arena));
}
