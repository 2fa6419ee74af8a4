/*
 * Supplies the kind of fight used against bosses and reports such fights to analytics. Start and
 * End each form an id from the fight's unique id and go on with their reports only if ValidateId
 * accepts it. End then splits the finish response: the reward goes to ReportResources, and the
 * facts about the boss go to ReportProgress.
 */
#include "pve/BossFight.h"

#include "app/services/InstallAttribution.h"
#include "base/Format.h"
#include "data/Bosses.h"
#include "data/PanelData.h"
#include "fight/screen/FightKind.h"
#include "net/Queue.h"
#include "pve/exploration/BossRequests.h"
#include "pve/quests/QuestRequest.h"
#include "shell/AnalyticManager.h"
#include "shell/SaveManager.h"

namespace {

constexpr int kFirstRealBoss = 3;
// Lies below any count of stars, so a fight with minions can't be taken for a boss with 0 stars.
constexpr int kMinionStars = -1;

/// Against a boss of the map, or its minions.
class BossFight : public FightKind {
public:
  BossFight() { traits.offersAutoFight = true; }

  void OpenPlace() override { RequestOf<ExplorationRequest>()->Send(false); }
};

void ReportResources(const AnalyticReward& reward) {
  std::string item = Format("Boss Chapter {0}", Bosses::chapter);
  auto received = [&](Currency currency, int amount) {
    AnalyticManager::ResourceGet(ItemType::Boss, item, currency, amount, 1);
  };
  received(Currency::gold, reward.rewardCommon.gold);
  received(Currency::silver, reward.rewardCommon.silver);
  received(Currency::expcard, reward.sumCardsExp);
  received(Currency::exphero, reward.rewardCommon.userExp);
  received(Currency::expclan, reward.rewardCommon.clanExp);
  received(Currency::card, reward.newCardsCount);
}

void ReportProgress(const JSONObject& info, const JSONObject& reward, bool victory) {
  int chapter = info.GetInt("chapter"), boss = info.GetInt("bossId");
  int stars = info.GetBoolean("minion") ? kMinionStars : reward.GetInt("stars");
  if (boss == kFirstRealBoss) {
    AnalyticManager::AdventuresProgress(chapter, boss, stars);
    AnalyticManager::AdventureChapterStart(1);
    AnalyticManager::QuestChapterStart(1);
    AnalyticManager::ArenaProgressStart(PanelData::current.maxLeague);
    Queue("FIRST_QUEST_REQUEST", &QuestRequest::Send, true);
  }
  AnalyticManager::AdventureGrindFinish(chapter, boss, stars, victory);
  // The presence of "boosterExp" in the reward serves as the sign that the chapter is finished;
  // its value isn't read.
  if (!reward.ContainsKey("boosterExp")) return;
  AnalyticManager::AdventuresChapterFinish(chapter);
  // The last chapter has no successor to start. With a chapterCount of 5, finishing chapter 4 also
  // starts 5, while finishing 5 starts nothing.
  if (chapter < Bosses::chapterCount) AnalyticManager::AdventureChapterStart(chapter + 1);
}

}  // namespace

FightKind& FightKinds::Boss() {
  // Created on the first call and shared by all callers, so state put into it carries over from
  // one fight to the next.
  static BossFight kind;
  return kind;
}

void BossReports::Start(const JSONObject& pvp, const std::function<void()>& atFirstStart) {
  // Comes first so that a fight entered again neither runs atFirstStart nor repeats a report.
  if (!AnalyticManager::ValidateId("BossFightStart" + pvp.GetString("uniqueId"))) return;
  if (atFirstStart) atFirstStart();
  JSONObject info = pvp.GetObject("bossInfo");
  int chapter = info.GetInt("chapter"), boss = info.GetInt("bossId");
  // These are the stars held before the fight, as the last loaded map gave them; ReportProgress
  // takes the newly earned ones from the reward.
  int stars = info.GetBoolean("minion") ? kMinionStars : Bosses::stars[boss];
  // The flag is kept in the save, so further attempts at this boss don't repeat the progress
  // report. The grind report below goes out regardless.
  if (boss == kFirstRealBoss && !SaveManager::GetSaveBool(SaveManager::Keys::Analytic_PlayerStart, false)) {
    SaveManager::SetSaveBool(SaveManager::Keys::Analytic_PlayerStart, true);
    AnalyticManager::AdventuresProgress(chapter, boss, stars);
  }
  AnalyticManager::AdventureGrindStart(chapter, boss, stars);
}

void BossReports::End(bool victory) {
  int boss = FightFacts::current_enemy_data.boss_id;
  // Stands before the checks below and doesn't depend on them. With a lastBeatenId of 7, a victory
  // over 5 or 7 reports nothing, and one over 8 does.
  if (victory && boss > Bosses::lastBeatenId) AttributionEvents::BossComplete(boss);
  JSONObject pvp = FightFacts::panel_data.finishResponse.GetObject("pvp");
  // `pvp` is tested first, so ValidateId isn't asked about a fight whose finish response has no
  // result.
  if (!pvp || !AnalyticManager::ValidateId("BossFightComplete" + FightFacts::panel_data.uniqueId)) return;
  ReportResources(AnalyticReward(pvp.GetObject("reward")));
  if (JSONObject info = pvp.GetObject("bossInfo")) ReportProgress(info, pvp.GetObject("reward"), victory);
}
