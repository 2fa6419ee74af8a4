/*
 * Plays a clan war through the client's own screens, by taps and by running until a state or a
 * widget shows. What taps can't bring about is done on the practice server's objects directly: the
 * time of the next round is read there, and the spell, the winner of a fight and extra prestige
 * are set there. Steps that ask for the war need one that is running, and those that ask for the
 * fight need the player to be in it.
 */
#include "harness/WarPath.h"

#include "engine/system/Window.h"
#include "fight/screen/table/UIFight.h"
#include "harness/HeadlessGame.h"
#include "practice/clan/Clan.h"
#include "practice/fight/Fights.h"
#include "practice/war/War.h"
#include "shell/StateMachine.h"

namespace {

practice::war::War& RunningWar(HeadlessGame& game) {
  return game.Practice().State<practice::war::Wars>().running.value();
}

void SleepUntilJustBefore(HeadlessGame& game, std::int64_t moment, int seconds) {
  game.Sleep(game.Practice().SecondsUntil(moment - seconds));
}

}  // namespace

void WarPath::OpenCamp(HeadlessGame& game) {
  game.Tap("UIMainMenu/clanWar");
  game.RunUntilState(GameState::ClanWar);
  game.Settle();
}

void WarPath::SignUp(HeadlessGame& game) {
  game.Tap("dialog_gold/button_top").Run(0.3);
  game.Tap(game.IsShown("buttons1block") ? "buttons1block/fight" : "buttons2block/fight");
  game.RunUntilShown("UIClanWar/dialog_wait");
}

void WarPath::ToLobby(HeadlessGame& game) {
  SleepUntilJustBefore(game, RunningWar(game).Today().start, 0);
  game.RunUntilState(GameState::FightClanWar);
  game.Run(0.6);
}

void WarPath::AwaitGifts(HeadlessGame& game) {
  game.Sleep(8);
  game.RunUntilShown("giftNotification/movableObject");
}

void WarPath::ToNextRound(HeadlessGame& game) { SleepUntilJustBefore(game, RunningWar(game).nextAt, 4); }

void WarPath::ToFight(HeadlessGame& game) {
  ToNextRound(game);
  game.RunUntilState(GameState::FightPvP);
  // The spell is chosen on the server, so the table has to learn of it first; the wait below ends
  // only when it has no spells left to choose.
  practice::Referee& fight = *practice::FightOf(game.Me());
  fight.ChooseSpell(fight.SideOf(game.Me()), game.Me().spells.front());
  Ref<UIFight> table = PanelOf<UIFight>();
  game.Run(1).RunUntil([&] {
    return !table->waiting_starting && !table->HaveSpellsToChoose() && StateMachine::State() == GameState::FightPvP;
  });
}

void WarPath::EndFight(HeadlessGame& game, bool isWon) {
  practice::Referee& fight = *practice::FightOf(game.Me());
  practice::Referee::Side& own = fight.SideOf(game.Me());
  fight.Win(isWon ? own : fight.Other(own));
  game.RunUntilState(GameState::RewardTemp);
}

void WarPath::TakeResult(HeadlessGame& game) {
  auto hasLedOn = [] { return StateMachine::State() != GameState::RewardTemp; };
  // At most 40 taps, each only after 0.7 has passed without a change of state.
  for (int taps = 0; taps < 40 && !game.HappensWithin(0.7, hasLedOn); ++taps)
    game.PressAt(Window::PixelSize() * 0.5f).Release();
  game.RunUntil(hasLedOn, 1);
}

void WarPath::WatchAMate(HeadlessGame& game) {
  std::string row = "mate2";
  // Goes from mate2 up to mate7 and stops at the first that shows the label.
  for (int i = 2; !game.IsShown(row + "/InfightLabel") && i < 7;) row = "mate" + std::to_string(++i);
  game.Run(1.6).Tap(row);
  game.RunUntilState(GameState::FightPvP);
}

void WarPath::SleepThroughWar(HeadlessGame& game) {
  // Given before the sleep, so that it is there while the war is decided.
  RunningWar(game).extraPrestige[practice::ClanOf(game.Me())->id] = 1000;
  game.Sleep(3600).RunUntilShown("UIClanWar/rewardObject");
}
