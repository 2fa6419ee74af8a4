/*
 * Carries the server's news of the tournament, the towers and the sales to the menu. The setters
 * parse an answer, keep or pass on the result and refresh the buttons; those for the tournament
 * and the towers also restart their countdowns. ConnectCountdowns gives every countdown used here
 * a condition for running and a way to draw its text.
 */
#include "screens/menu/hub/MenuHalls.h"

#include "app/services/MenuCountdowns.h"
#include "competitions/common/TimeManagers.h"
#include "data/Player.h"
#include "events/towers/UITowerDetailed.h"
#include "events/towers/UITowersMain.h"
#include "fight/lobby/tournament/TournamentRequests.h"
#include "pve/raids/UIRaid.h"
#include "screens/menu/hub/UIMainBackground.h"
#include "screens/menu/hub/UIMainMenu.h"
#include "shell/StateMachine.h"
#include "shop/sections/UISale.h"
#include "text/TimeTools.h"

namespace {

// The answers name moments in time, while the countdowns take the seconds that are left.
double SecondsTo(std::int64_t moment) { return static_cast<double>(TimeTools::SecondsUntil(moment)); }

}  // namespace

void MenuHalls::SetTournament(const JSONObject& json) {
  TournamentData told = FightTournamentRequest::CookTournamentData(json);
  MenuCountdowns::Tournament().UpdateTimeData(SecondsTo(told.start_today));
  // The radiance needs a started tournament and remaining lives; the reward matters to the menu
  // alone.
  PanelOf<UIMainBackground>()->SetTournamentRadiance(told.started, told.live);
  PanelOf<UIMainMenu>()->SetTournamentLives(told.started, told.live, told.has_reward);
}

void MenuHalls::SetTowers(const JSONObject& json) {
  // The stored data is replaced first, since the condition of the towers' countdown reads it. The
  // reference names the stored object, so no second copy is made.
  const TowersData& towers = UITowersMain::panelData = TowersData(json);
  // The map and the single tower may both be absent; the menu and the countdown are updated all
  // the same.
  if (auto map = BuiltPanelOf<UITowersMain>()) map->Set(towers);
  if (auto tower = ShownPanelOf<UITowerDetailed>()) tower->Refresh();
  MenuCountdowns::Towers().UpdateTimeData(SecondsTo(towers.endDate));
  PanelOf<UIMainMenu>()->ShowTowers(towers.available);
}

void MenuHalls::SetSales(const JSONObject& answer) {
  UISale::SetSaleExist(answer);
  PanelOf<UIMainMenu>()->SetSale(UISale::panel_data);
}

void MenuHalls::ConnectCountdowns() {
  auto connect = [](MenuCountdowns::Countdown& countdown, bool (*isOn)(), Ref<Label> UIMainMenu::* label,
                    Ref<Sprite> UIMainMenu::* back, int height, int tallHeight) {
    countdown.isOn = isOn;
    // Captures by value, since the function outlives this call. The members are resolved against
    // the current menu each time, and without a menu the text is dropped.
    countdown.show = [=](const std::string& text) {
      if (UIMainMenu* menu = UIMainMenu::inst.get())
        UIMainMenu::ShowCountdown(*(menu->*label), *(menu->*back), text, height, tallHeight);
    };
  };
  constexpr int low = UIMainMenu::kBackHeight, tall = UIMainMenu::kTallBackHeight;
  using Menu = UIMainMenu;
  // Counts towards the start, so it is on until the tournament has started.
  connect(
      MenuCountdowns::Tournament(), [] { return !TournamentData::current.started; }, &Menu::labelTournamentTimer,
      &Menu::spriteTournamentBack, low, tall);
  connect(
      MenuCountdowns::Championship(), [] { return ChampionshipTimeManager::watcher.IsAwaited(); },
      &Menu::labelChampionshipTimer, &Menu::spriteChampionshipBack, low, tall);
  // Membership is tested first: without a clan the war's countdown stays off even when a war is
  // awaited.
  connect(
      MenuCountdowns::ClanWar(), [] { return Player::inClan() && ClanWarTimeManager::watcher.IsAwaited(); },
      &Menu::labelClanWarTimer, &Menu::spriteClanWarBack, low, tall);
  connect(
      MenuCountdowns::Raid(), [] { return UIRaid::raidData.IsRun() && !UIRaid::raidData.finish; },
      &Menu::labelExplorationTimer, &Menu::spriteExplorationBack, low, tall);
  // Unlike the tournament's, this one counts towards the end and is on while the towers are
  // available. It also has its own two heights.
  connect(
      MenuCountdowns::Towers(), [] { return UITowersMain::panelData.available; }, &Menu::labelTowersTimer,
      &Menu::spriteTowersBack, 56, 84);
}
