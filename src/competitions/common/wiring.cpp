/*
 * Connects the schedule window and the two time managers with the rest of the program: events of
 * the main state feed the managers, and the sources of notices read the starts back from them.
 */
#include "competitions/common/wiring.h"

#include "app/services/PushNotificationsManager.h"
#include "app/services/Services.h"
#include "competitions/common/TimeManagers.h"
#include "competitions/common/UIChampionshipShedule.h"
#include "net/session/MainStateEvents.h"

namespace {

std::vector<std::int64_t> AsMoments(const std::vector<int>& starts) { return {starts.begin(), starts.end()}; }

// The result of `GetLastDate` can be dropped, because it writes 0 when no last battle is known.
template <class TimeManager>
std::int64_t LastBattle() {
  int moment = 0;
  TimeManager::GetLastDate(moment);
  return moment;
}

}  // namespace

void WireSchedules() {
  PanelPool::Announce<UIChampionshipShedule>();
  Services::Announce<ChampionshipTimeManager>();
  Services::Announce<ClanWarTimeManager>();
  MainStateEvents::championship.SubscribeForever(ChampionshipTimeManager::UpdateTimeData);
  MainStateEvents::clanWar.SubscribeForever(ClanWarTimeManager::UpdateTimeData);

  NoticeSources& notices = NoticeSources::all;
  notices.championshipBattles = [] { return AsMoments(ChampionshipTimeManager::GetNextDates()); };
  notices.clanWarBattles = [] {
    // On probation `GetNextDates` isn't even called, so it logs nothing either.
    return AsMoments(ClanWarTimeManager::OnProbation() ? std::vector<int>() : ClanWarTimeManager::GetNextDates());
  };
  notices.championshipLastBattle = LastBattle<ChampionshipTimeManager>;
  notices.clanWarLastBattle = LastBattle<ClanWarTimeManager>;
}
