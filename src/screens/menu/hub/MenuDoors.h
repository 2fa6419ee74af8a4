#pragma once

#include <string>

#include "base/Hook.h"
#include "net/ActionManager.h"
#include "screens/menu/hub/UIMainMenuSafe.h"

/// The ways out of the main menu. Each feature opens its own in its `wiring.cpp`, with the request whose answer shows
/// the screen:
///
///     MenuDoors::all.championship = [] { ActionManager::GetRequest<ChampionshipRequest>()->Send(); };
///
/// Behind a closed one nothing is built yet: its button says "opens later". Shop and clan are among the `HudHooks`.
struct MenuDoors {
  Hook<void()> raidReward;  // of the raid that has ended
  Hook<void()> tournament, championship, clanWar, towers, cardFestival;
  Hook<void()> saleShop, goldShop, starterPack;  // the shop at its first tab, and at its gold
  Hook<void(const UIMainMenuSafe::PanelData&)> safe;
  Hook<void(int tab, const std::string& headerTab)> rating;
  Hook<void(int clanId)> clanChat;
  Hook<void()> acceptClan, declineClan;
  Hook<void(int gold)> donateToClan;
  Hook<void()> chat, forum, mail, support;
  Hook<void(int forum)> forumTopics;
  Hook<void(int thread)> forumMessages;
  Hook<void()> restoreMessages;  // for moderators

  static MenuDoors all;

  /// Sends the request of a door, once however often the button is tapped.
  template <class... Args, class... Given>
  static void Enter(const char* filter, const Hook<void(Args...)>& door, Given... given) {
    if (!door) return OpensLater();
    ActionManager::RequestClass_add([door, given...] { door(given...); }, filter);
  }
  static void Enter(ActionManager::RequestTypes request);
  /// A hint at the button that was tapped.
  static void OpensLater();
};

/// What the menu has to know of the features to choose a way, and what it tells them.
struct MenuQuestions {
  Hook<int()> completedBosses;
  Hook<void(bool)> forumReturnsToCommunication;  // when it is closed
  Hook<void()> refreshNewYear;
  Hook<bool()> areClanInvitesWelcome;  // the player's settings; unset: they are

  static MenuQuestions all;
};

inline MenuDoors MenuDoors::all;
inline MenuQuestions MenuQuestions::all;
