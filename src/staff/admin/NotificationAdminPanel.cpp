/*
 * Lists the scheduled notices and shows or hides the button of that list. The rows follow
 * NotificationUpdate; the button follows a stored setting, read again at each NotifLogButton.
 */
#include "staff/admin/NotificationAdminPanel.h"

#include "base/Format.h"
#include "engine/system/SettingsStore.h"
#include "text/Times.h"

void NotificationAdminElement::Set(const NotificationData& data) {
  // Indexed by the notice's code, so the order must match the enum, and a new code needs its name
  // here.
  constexpr const char* kCodes[] = {"Tournament",   "DailyGift",       "EnergyRestored", "LeagueReward",
                                    "RaidFinished", "ChampionshipEnd", "Championship",   "ClanWarEnd",
                                    "ClanWar",      "TimerFinished"};
  notifName->SetText(kCodes[static_cast<int>(data.code)]);
  // Seconds become minutes: a notice moved by 1800 shows [30].
  time->SetText(Format("{0}[{1}]", StringTools::CookDateTimeString(data.time), (data.time - data.origTime) / 60));
}

void NotificationAdminPanel::OnCreated() {
  Hear(EventList::NotificationUpdate, [this](const std::vector<NotificationData>& all) { Set(all); });
  Hear(EventList::NotifLogButton, [this] { NotifLogUpdated(); });
  // Gives the button its first state, before any event comes.
  NotifLogUpdated();
}

void NotificationAdminPanel::Set(const std::vector<NotificationData>& data) {
  list.Stack(data, [](NotificationAdminElement& row, const NotificationData& notice) {
    row.Set(notice);
    return 22;
  });
}

void NotificationAdminPanel::NotifLogUpdated() {
  logToggle->SetActive(SettingsStore::GetInt(kSetting) == 1);
  if (!logToggle->IsActive()) logPanel->SetActive(false);  // nothing could close it any more
}
