/*
 * Plugs the stages of a tower into the fight screen as one FightKind. PrepareTable puts the
 * summons panel on the table, ShowResult hides it and hands over to the reward screen, and
 * OpenPlace sends the towers request. FightKinds::Tower returns a single static object, so its
 * panel reference lives on between fights.
 */
#include "events/towers/UIFightTowerPanel.h"
#include "events/towers/UITowerReward.h"
#include "events/towers/UITowersMain.h"
#include "fight/lobby/result/FightOutcome.h"
#include "fight/screen/FightKind.h"
#include "fight/screen/table/UIFight.h"
#include "net/Queue.h"
#include "shell/StateMachine.h"

namespace {

/// Against the guards of one stage of a tower.
class TowerFight : public FightKind {
public:
  TowerFight() {
    traits = {.background = FightFacts::FightBackgrounds::Towers,
              .rewardSource = RewardSource::Towers,
              .isAgainstMonsters = true,
              .offersAutoFight = true,
              .hasOwnSummonsPanel = true};
  }

  bool AllowsSummons() const override { return true; }

  void PrepareTable(UIFight& table) override {
    // Created only when there is none yet; otherwise the same panel is refreshed and shown.
    if (!panel) panel = table.object().AddInactiveChild("UIFightTowerPanel").Add<UIFightTowerPanel>();
    panel->Set();
    panel->SetActive(true);
  }

  void ClearTable(UIFight&) override {
    if (panel) panel->SetActive(false);
  }

  void ShowResult(UIFight& table, bool victory, bool) override {
    // A result that comes while the reward panel is shown is dropped.
    if (ShownPanelOf<UITowerReward>()) return;
    FightOutcome::is_draw = table.gm_my->isDraw();
    ClearTable(table);
    PanelOf<UITowerReward>()->Set(victory);
    StateMachine::SetState(GameState::TowerReward);
  }

  void OpenPlace() override { RequestOf<TowersRequest>()->Send(nullptr); }

private:
  Ref<UIFightTowerPanel> panel;
};

}  // namespace

FightKind& FightKinds::Tower() {
  static TowerFight kind;
  return kind;
}
