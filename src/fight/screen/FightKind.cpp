/*
 * Finds the kind of the present fight and gives the steps of a plain one, which the kinds override
 * where they differ. Current goes by the fight's type number each time it is asked, so callers
 * shouldn't keep its answer from one fight to the next. Most default steps only queue a request or
 * pass on to the lobby, the result screen or the state machine.
 */
#include "fight/screen/FightKind.h"

#include "data/Player.h"
#include "fight/lobby/UIFightWait_v02.h"
#include "fight/screen/FightResult.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "fight/screen/requests/TurnRequests.h"
#include "fight/screen/table/UIFight.h"
#include "net/Queue.h"
#include "shell/StateMachine.h"

FightKind& FightKind::Current() {
  static FightKind plain;
  switch (FightFacts::fight_status.fight_type) {
    // Type 0 covers two kinds, told apart only by the bot flag, so that flag must be set before
    // anyone asks.
    case 0: return FightFacts::fight_with_bot ? FightKinds::Boss() : FightKinds::Arena();
    case 1: return FightKinds::Tournament();
    case 2: return FightKinds::Duel();
    case 3: return FightKinds::Championship();
    case 4: return FightKinds::ClanWar();
    case 6: return FightKinds::Tower();
    case 7: return FightKinds::IceArena();
    case 8: return FightKinds::Goblins();
    default: return plain;
  }
}

const std::vector<FightKind*>& FightKind::All() {
  using namespace FightKinds;
  static const std::vector<FightKind*> all{&Arena(),        &IceArena(), &Tournament(), &Duel(),   &Boss(),
                                           &Championship(), &ClanWar(),  &Tower(),      &Goblins()};
  return all;
}

void FightKind::Enter() { UIFightWait_v02::FightEnter(); }

void FightKind::Rejoin() { Queue("try_find_pvp", &FightPvPRequest::SendPVP); }

void FightKind::AskForSummons(int position) {
  Queue("SETDEAD_CARD_REQUEST", &FightPvPRequest_Resurect::SendSetCard, position);
}

void FightKind::Summon(int cardId) {
  // The round and step are read when the queue runs this, not when the card is chosen. The card's
  // id is captured by value, as the call has returned by then.
  Queue(traits.summonFilter, [cardId] {
    Ref<UIFight> table = PanelOf<UIFight>();
    RequestOf<FightPvPRequest_MyTurn>()->SendChooseCard(cardId, table->Round(), table->CountStep());
  });
}

FightKind::RewardSource FightKind::SourceOfReward() const {
  // Against a bot, or in any view but the normal one, the kind's own source is ignored: an arena's
  // 5 becomes 3.
  bool isOwnAgainstPlayer = !FightFacts::fight_with_bot && FightFacts::fightView.isNormalView();
  return isOwnAgainstPlayer ? traits.rewardSource : RewardSource::Exploration;
}

void FightKind::ShowResult(UIFight& table, bool victory, bool isFirstTime) {
  // This is called every frame, so only the first call may start the result screen.
  if (isFirstTime) FightResult::Show(table, victory);
}

void FightKind::OpenPlace() { StateMachine::SetState(GameState::MainMenu); }

void FightKind::AskForResult(const UIFight& table, const std::string& filter) {
  // Here round, step and kind are taken now, before the request leaves the queue.
  Queue(filter, &FightPvPRequest_RestoreReward::SendLastFightResult, table.Round(), table.CountStep(), &Current());
}

bool FightKind::IsCrazyArenaAgainstPlayer() { return Player::IsCrazyArena && !FightFacts::panel_data.isBoss; }
