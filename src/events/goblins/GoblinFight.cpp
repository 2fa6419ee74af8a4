/*
 * Describes the fight against goblins as one shared FightKind: fixed traits, leave to summon, and
 * a goblin icon on the enemy's side of the table. PrepareTable builds the icon on first use and
 * shows it, and ClearTable hides it again.
 */
#include "fight/screen/FightKind.h"
#include "fight/screen/cards/UIFightCardsForResurrectPanel.h"
#include "fight/screen/table/UIFight.h"

namespace {

/// Against goblins that keep coming: it counts how many fall.
class GoblinFight : public FightKind {
public:
  GoblinFight() {
    traits = {.rewardSource = RewardSource::GoblinsFight,
              .isAgainstMonsters = true,
              .showsEnemyCardInfo = false,
              .hasEntrance = false,
              .offersAutoFight = true,
              .enemySummons = Traits::EnemySummons::NoStack,
              .lastRoundGoal = "goblins_kill_more"};
  }

  bool AllowsSummons() const override { return true; }

  void PrepareTable(UIFight& table) override {
    if (!horde) {
      // Added under the parent of the enemy's card sprite, so the position set below is relative
      // to that parent.
      horde = table.resurrectCardsPanel->cardsSpriteEnemy->object().Parent()->AddChild("horde").Add<Sprite>();
      horde->SetArt("icons/goblin");
      horde->SetSize(64, 64);
      horde->object().position = {-4, 12};
    }
    horde->SetActive(true);
  }
  void ClearTable(UIFight&) override {
    // The table may be cleared before it was ever prepared, when there is no icon yet.
    if (horde) horde->SetActive(false);
  }

private:
  Ref<Sprite> horde;  // says what the number of the enemy's summons counts
};

}  // namespace

FightKind& FightKinds::Goblins() {
  // Built on the first call and kept until the program ends, so every caller shares the same icon
  // reference.
  static GoblinFight kind;
  return kind;
}
