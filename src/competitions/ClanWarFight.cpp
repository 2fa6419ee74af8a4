/*
 * Fits clan war fights into the common fight screen, with addresses, a background and rules for
 * summons of their own. Taps wait for the move's clock, and once the moves have been shown the
 * server is told so. At the end the reward is taken from the finishing answer if it is there, and
 * asked for otherwise.
 */
#include "fight/screen/FightKind.h"
#include "fight/screen/requests/FightTalk.h"
#include "fight/screen/table/UIFight.h"
#include "net/Queue.h"
#include "shell/StateMachine.h"

namespace {

/// One fight of a clan war. The server starts a move's clock only when the player has seen the moves before it.
class ClanWarFight : public FightKind {
public:
  ClanWarFight() {
    traits = {.addressBase = "/api/clanWar",
              .viewAddress = "/api/clanWar/fightView",
              .background = FightFacts::FightBackgrounds::ClanWar,
              .enemySummons = Traits::EnemySummons::Secret,
              .summonsNeedLeague = false,
              .whyNoGivingUp = "В Битве Кланов сдаваться нельзя"};
  }

  // A timer at 0 means that the clock isn't running, and taps are refused until it does.
  bool AllowsTap(UIFight&) override { return FightFacts::panel_data.moveTimeLeftTimer != 0; }
  void OnMovesShown(UIFight& table) override {
    // The lambda keeps a Ref because it may run after this method has returned. Round and step are
    // read when it runs, not when it is queued.
    Queue("FINISH_TURN_ANIMATION", [table = Ref<UIFight>(table)] {
      RequestOf<FightPvPAnimationSend>()->SendFinishAnimation(table->Round(), table->CountStep());
    });
  }
  bool AllowsSummons() const override { return true; }

  void ShowResult(UIFight& table, bool, bool) override {
    const JSONObject& answer = FightFacts::panel_data.finishResponse;
    // May be absent; it is tested before it is asked for "reward".
    JSONObject clanWar = answer.GetObject("clanWar");
    if (clanWar && clanWar.ContainsKey("reward")) TakeResult(answer);
    else AskForResult(table, "CLANWAR_reward_restore");
  }
  void TakeResult(const JSONObject&) override { StateMachine::SetState(GameState::RewardTemp); }
};

}  // namespace

FightKind& FightKinds::ClanWar() {
  static ClanWarFight kind;
  return kind;
}
