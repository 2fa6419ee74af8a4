/*
 * Connects the arena and tournament lobbies to the network, the HUD and the notices by filling
 * their hooks. WireLobby runs the arena part, then the tournament part, and announces the
 * remaining panels itself. The lambdas look up panels, requests and data when a hook fires, not at
 * wiring time, so a lobby that is not there then is simply passed over.
 */
#include "fight/lobby/wiring.h"

#include "app/hud/Hooks.h"
#include "app/services/PushNotificationsManager.h"
#include "fight/lobby/FightEnter.h"
#include "fight/lobby/UIFightWait_v02.h"
#include "fight/lobby/duel/UIDuelInfo.h"
#include "fight/lobby/league/LeagueRewardRequest.h"
#include "fight/lobby/league/UILeagueReward.h"
#include "fight/lobby/spellbook/UISpellBook.h"
#include "fight/lobby/spellbook/UISpellDetailed.h"
#include "fight/lobby/tournament/TournamentRequests.h"
#include "fight/lobby/tournament/UIFightTournament.h"
#include "net/Hooks.h"
#include "net/Queue.h"
#include "net/session/MainStateEvents.h"
#include "shell/StateMachine.h"

namespace {

void WireArena() {
  PanelPool::Announce<UIFightWait_v02>();
  PanelPool::Announce<UILeagueReward>();
  NetHooks::answers.joinArenaQueue = [] { RequestOf<FightEnter>()->Send(); };
  NetHooks::refusals.stopArenaSearch = [] {
    if (auto lobby = BuiltPanelOf<UIFightWait_v02>()) lobby->StopFightLocal();
  };
  HudHooks::banner.areStarsFlying = [] { return UIFightWait_v02::isStarProcess; };
  HudHooks::marks.leagueReward = UIFightWait_v02::SetHighlights;
  // The notice is stored first, then its `timeEnd` goes to the lobby as well, so both work from
  // the same season end.
  NetHooks::mainState.leagueReward = [](const JSONObject& notice) {
    LeagueRewardNotification::UpdateNotificationData(notice);
    UIFightWait_v02::NoteSeasonEnd(notice.GetLong("timeEnd"));
  };
  // With no stored notice the answer is a default `Season`, so the asker never handles a null.
  NoticeSources::all.season = [] {
    const auto& notice = LeagueRewardNotification::GetNotificationData();
    return notice ? NoticeSources::Season{notice->timeEnd, notice->gold} : NoticeSources::Season{};
  };
}

void WireTournament() {
  PanelPool::Announce<UIFightTournament>();
  MainStateEvents::tournament.SubscribeForever(
      [](const JSONObject& tournament, int) { UIFightTournament::TakeMainState(tournament); });
  NetHooks::answers.joinTournamentQueue = [] { RequestOf<FightTournamentRequest>()->Send(); };
  NetHooks::refusals.stopTournamentSearch = [] {
    if (auto lobby = BuiltPanelOf<UIFightTournament>()) lobby->StopFightLocal();
  };
  // This needs the shown panel, while stopping a search is content with a built one.
  NetHooks::refusals.tournamentGate = [](const std::string& text) {
    if (auto lobby = ShownPanelOf<UIFightTournament>()) lobby->SetBubbleFromgGate(text);
  };
  // `current` is read anew at each call, so the notice follows later changes to the tournament
  // data.
  NoticeSources::all.tournament = [] {
    const TournamentData& data = TournamentData::current;
    return NoticeSources::Tournament{data.start_today, data.end_today, data.started, UIFightTournament::IsLasDay()};
  };
}

}  // namespace

void WireLobby() {
  WireArena();
  WireTournament();
  PanelPool::Announce<UISpellBook>();
  PanelPool::Announce<UISpellDetailed>();
  PanelPool::Announce<UIFriendlyFight>();
  PanelPool::Announce<UIDuelInfo>();
  HudHooks::marks.waitsForDuel = UIFriendlyFight::SetWaitingProcess;
}
