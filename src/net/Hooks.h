#pragma once

#include <string>
#include <vector>

#include "base/Hook.h"
#include "base/Json.h"
#include "net/Dialog.h"

/// What the network room asks of the rooms above it, in the order in which it asks. Each feature fills its own in its
/// `wiring.cpp`:
///
///     NetHooks::mainState.halloween = [](const JSONObject& halloween) { ... };
struct NetHooks {
  /// Shared windows over all screens.
  struct Windows {
    Hook<void(const Dialog&)> showDialog;
    Hook<void()> hideDialog;
    Hook<std::string()> openDialog;     // the type of the dialog that shows now; empty without one
    Hook<void(bool)> blockScreen;       // no touch reaches the game
    Hook<void(bool first)> slowAnswer;  // at every look at a question that takes long; `first` once for each
    Hook<void(float seconds)> slowAnswerCame;
    Hook<void(bool)> hideLagMark;              // while the dialog says it all
    Hook<bool()> failingRequests;              // an administrator lets every question fail
    Hook<void(double seconds)> answerTimeOut;  // for a test label
  };

  /// The login screen, which owns the way into the game.
  struct Login {
    Hook<void()> submit;  // begins the way in, unless it is being gone
    Hook<void()> reset;
  };

  /// Every accepted answer tells these things.
  struct Answers {
    Hook<void(const JSONObject& user)> player;  // the header and `Player`
    Hook<void(const JSONObject& user)> news;    // what only one answer tells, in one that is out of date otherwise
    Hook<void()> returnToFight;                 // if the player has one running
    Hook<void()> returnToChampionship;
    Hook<void()> returnToClanWar;
    Hook<void()> joinArenaQueue;
    Hook<void()> joinTournamentQueue;
    Hook<void(const JSONObject& clan)> clan;
    Hook<void(const JSONArray& names)> chapters;
    Hook<void(const JSONArray& trophies)> trophies;
    Hook<void(bool)> testMode;
  };

  /// What a refusal changes beside its dialog.
  struct Refusals {
    Hook<void()> stopArenaSearch;  // on the screens of the lobbies alone
    Hook<void()> stopTournamentSearch;
    Hook<void()> stopActing;  // as another player
    Hook<void()> refreshCollection;
    Hook<void()> emoteLimit;
    Hook<void(const std::string& text)> tournamentGate;  // a bubble at the gate
    Hook<void()> allowClanInvite;                        // the button that was pressed works again
  };

  /// From the login to the first screen.
  struct Start {
    Hook<void()> loadCollection;
    Hook<bool()> isCollectionLoading;
    Hook<void()> loadExploration;  // data only, after its screen was reset
    Hook<bool()> isExplorationLoading;
    Hook<bool()> isDeveloperPanelShown;  // the login screen's server buttons
    Hook<void()> updateHeader;
    Hook<void()> openExploration;
    Hook<bool()> offerStarterPack;  // true when it shows
  };

  /// What the main state tells the menu and the features, in this order. Objects can be none. What several
  /// rooms hear is in `MainStateEvents`.
  struct MainState {
    Hook<void()> adminModeOnce;  // test builds switch it on once for each player
    Hook<void(const JSONObject& newYear)> newYear;
    Hook<void()> refreshMenu;
    Hook<void()> refreshAdminPanel;
    Hook<void(bool found)> clanSearched;  // the screen for players without a clan
    Hook<void(const JSONObject& reward)> leagueReward;
    Hook<bool()> isNewLevelShown;  // the rest waits until the player closed it
    Hook<void()> offerSafe;
    Hook<void(const JSONObject& user)> safe;
    Hook<void()> showBanners;  // in the main menu; the daily banners open when they are ready
    Hook<void(const JSONObject& halloween)> halloween;
    Hook<void(const JSONObject& valentine)> valentine;
    Hook<void(const JSONObject& goblins)> goblins;  // none: the event is over
    Hook<void()> layOutMenu;
    Hook<void()> scheduleNotices;
    Hook<void()> openPendingDuel;  // the chat that holds it, if there is one
  };

  struct Help {
    Hook<void(const std::string& caption, const std::string& text, const std::string& key)> screen;
    Hook<void(const std::string& caption, const std::string& text, bool isBBCode, const std::string& key)> popUp;
  };

  static Windows windows;
  static Login login;
  static Answers answers;
  static Refusals refusals;
  static Start start;
  static MainState mainState;
  static Help help;
};

inline NetHooks::Windows NetHooks::windows;
inline NetHooks::Login NetHooks::login;
inline NetHooks::Answers NetHooks::answers;
inline NetHooks::Refusals NetHooks::refusals;
inline NetHooks::Start NetHooks::start;
inline NetHooks::MainState NetHooks::mainState;
inline NetHooks::Help NetHooks::help;
