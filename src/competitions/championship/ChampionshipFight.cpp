/*
 * Plugs championship fights into the general fight screen by overriding the hooks of `FightKind`,
 * with one static instance behind `FightKinds::Championship`. The outcome is handed to
 * `UIChampionshipReward`. That panel opens with what it already holds, or the result is asked for
 * first if it holds another fight.
 */
#include "competitions/championship/ChampionshipRequest.h"
#include "competitions/championship/UIChampionshipReward.h"
#include "data/Player.h"
#include "fight/lobby/result/UIFightVictory.h"
#include "fight/screen/FightKind.h"
#include "fight/screen/table/UIFight.h"
#include "net/Queue.h"
#include "reward/screen/RewardSource.h"
#include "shell/StateMachine.h"

namespace {

/// One fight of a championship. Its result has a screen of its own.
class ChampionshipFight : public FightKind {
public:
  ChampionshipFight() {
    traits = {.addressBase = "/api/champ",
              .background = FightFacts::FightBackgrounds::Championship,
              .rewardSource = static_cast<RewardSource>(::RewardSource::ChampionshipFight),
              .whyNoGivingUp = "На Чемпионате сдаваться нельзя"};
  }

  bool AllowsSummons() const override { return Player::IsCrazyArena; }

  // Fills the panel without opening it; an answer without "champ" leaves the panel as it was.
  void TakeReward(const JSONObject& answer) override {
    if (answer.ContainsKey("champ")) PanelOf<UIChampionshipReward>()->Set(answer);
  }
  void ShowResult(UIFight& table, bool, bool) override {
    table.victory_screen->Hide();
    table.fightPlayback->Hide();
    Ref<UIChampionshipReward> result = PanelOf<UIChampionshipReward>();
    // A panel that was never filled returns "not_init" as its id, so it takes this branch too.
    if (result->GetUniqueId() != FightFacts::panel_data.uniqueId) AskForResult(table, "champ_reward_restore");
    else if (!result->IsActive()) UIChampionshipReward::Open();  // what opens on top of it stays there
  }
  void TakeResult(const JSONObject& answer) override {
    PanelOf<UIChampionshipReward>()->Set(answer);
    UIChampionshipReward::Open();
  }
  void OpenPlace() override { RequestOf<ChampionshipRequest>()->Send(); }
};

}  // namespace

FightKind& FightKinds::Championship() {
  static ChampionshipFight kind;
  return kind;
}
