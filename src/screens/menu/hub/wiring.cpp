/*
 * Fills the hooks and event lists through which the network, the HUD and the back key reach the
 * main menu. WireMenu announces the panels first and then connects the handlers, which look the
 * menu up when they are called, not when they are wired. Tournaments, sales and towers go to
 * MenuHalls instead.
 */
#include "screens/menu/hub/wiring.h"

#include "app/hud/Hooks.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "net/Hooks.h"
#include "net/session/MainStateEvents.h"
#include "screens/menu/hub/MenuHalls.h"
#include "screens/menu/hub/UICommunicationPanel.h"
#include "screens/menu/hub/UIMainBackground.h"
#include "screens/menu/hub/UIMainMenu.h"
#include "shell/BackKey.h"
#include "shell/StateMachine.h"
#include "social/chat/ChatRequestV2.h"

namespace {

Ref<UIMainMenu> Menu() { return PanelOf<UIMainMenu>(); }

/// A friendly fight that the player asked for waits in a chat; but who is called to a battle would miss that.
void OpenPendingDuel() {
  if (Player::is_championship || Player::is_clanWar) return;
  // An id of 0 goes to the menu's own OnChat, a positive one opens the clan chat, and a negative
  // one opens nothing.
  int clan = PanelData::current.duelClanId;
  if (clan == 0) Menu()->OnChat();
  if (clan > 0) ChatRequestV2::Open(true, "OPEN_CLAN_CHAT");
}

void WireMainState() {
  NetHooks::MainState& state = NetHooks::mainState;
  state.refreshMenu = [] { Menu()->Set(); };
  MainStateEvents::tournament.SubscribeForever(
      [](const JSONObject& tournament, int) { MenuHalls::SetTournament(tournament); });
  MainStateEvents::sales.SubscribeForever(MenuHalls::SetSales);
  MainStateEvents::towers.SubscribeForever(MenuHalls::SetTowers);
  // Only raises a flag, so nothing opens during this call.
  state.offerSafe = [] { Menu()->safe()->needShowSafeAction = true; };
  state.safe = [](const JSONObject& user) { Menu()->SetSafe(user); };
  // Only the JSON's conversion to bool matters here; none of its fields is read.
  MainStateEvents::cardFestival.SubscribeForever(
      [](const JSONObject& festival) { Menu()->cardFest->SetActive(static_cast<bool>(festival)); });
  state.layOutMenu = [] { Menu()->rightPanel->ResetPositions(); };
  state.openPendingDuel = OpenPendingDuel;
}

void WireMarks() {
  HudHooks::marks.news = UIMainMenu::SetNewsIco;
  HudHooks::marks.quests = [](int count) { Menu()->SetQuestsCount(count); };
  HudHooks::screens.castle = [] { Menu()->OnCastle(); };
}

}  // namespace

void WireMenu() {
  PanelPool::Announce<UIMainMenu>();
  PanelPool::Announce<UIMainBackground>();
  PanelPool::Announce<UICommunicationPanel>();
  WireMainState();
  WireMarks();
  MenuHalls::ConnectCountdowns();
  HardButtonsController::hooks.showExitDialog = [] { Menu()->exit_game_dialog->SetActive(true); };
}
