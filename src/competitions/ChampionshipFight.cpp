/*
 * Fits championship fights into the common fight screen and sends their result to a game state of
 * its own. A result arrives either with the reward, in TakeReward, or later through TakeResult.
 * Both note the fight's uniqueId, by which ShowResult tells whether it can go straight to the
 * reward or has to ask for the result.
 */
#include "data/Player.h"
#include "fight/lobby/result/UIFightVictory.h"
#include "fight/screen/FightKind.h"
#include "fight/screen/table/UIFight.h"
#include "shell/StateMachine.h"

namespace {

/// One fight of a championship. Its result has a screen of its own.
class ChampionshipFight : public FightKind {
public:
  ChampionshipFight() {
    traits = {.addressBase = "/api/champ",
              .background = FightFacts::FightBackgrounds::Championship,
              .whyNoGivingUp = "На Чемпионате сдаваться нельзя"};
  }

  bool AllowsSummons() const override { return Player::IsCrazyArena; }

  void TakeReward(const JSONObject& answer) override {
    // Without "champ" there is no result to hold. heldFight then keeps an earlier fight's id,
    // which doesn't match in ShowResult and leads to the request.
    if (answer.ContainsKey("champ")) HoldResult(answer);
  }
  void ShowResult(UIFight& table, bool, bool) override {
    table.victory_screen->Hide();
    table.fightPlayback->Hide();
    if (heldFight == FightFacts::panel_data.uniqueId) StateMachine::SetState(GameState::ChampionshipReward);
    else AskForResult(table, "champ_reward_restore");
  }
  void TakeResult(const JSONObject& answer) override {
    HoldResult(answer);
    StateMachine::SetState(GameState::ChampionshipReward);
  }

private:
  void HoldResult(const JSONObject& answer) { heldFight = answer.GetObject("pvp").GetString("uniqueId"); }
  std::string heldFight;  // whose result has come
};

}  // namespace

// One object serves every championship fight, so heldFight lives on from one to the next; that is
// why ids are compared.
FightKind& FightKinds::Championship() {
  static ChampionshipFight kind;
  return kind;
}
