#pragma once

#include <string>
#include <vector>

#include "base/Hook.h"
#include "base/Json.h"
#include "net/Dialog.h"

/// What the network room asks of the rooms above it, in the order in which it asks. Each feature fills its own in its
/// `wiring.cpp`; an unset one does nothing:
///
///     NetHooks::mainState.towers = [](const JSONObject& tower) { ... };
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
    Hook<void(double seconds)> answerTimeOut;  // how long the queue waits at present; a test label shows it
  };

  /// The login screen, which owns the way into the game.
  struct Login {
    Hook<void()> submit;  // begins the way in, unless it is being gone
    Hook<void()> reset;
  };

  /// Every accepted answer tells these things.
  struct Answers {
    Hook<void(const JSONObject& user)> player;  // the header and `Player`
    Hook<void()> returnToFight;                 // if the player has one running
    Hook<void()> returnToChampionship, returnToClanWar;
    Hook<void()> joinArenaQueue, joinTournamentQueue;
    Hook<void(const JSONObject& clan)> clan;
    Hook<void(const JSONArray& names)> chapters;
    Hook<void(const JSONArray& trophies)> trophies;
    Hook<void(bool)> testMode;
  };

  /// What a refusal changes beside its dialog.
  struct Refusals {
    Hook<void()> stopArenaSearch, stopTournamentSearch;  // on the screens of the lobbies alone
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
    Hook<bool()> isFirstBossBeaten;
    Hook<bool()> isMainMenuLearnt;  // the main menu's tutorial has come to its end
    Hook<void()> openExploration;
    Hook<bool()> offerStarterPack;  // true when it shows
  };

  /// What the main state tells the menu and the features, in this order. Objects can be none.
  struct MainState {
    Hook<void()> adminModeOnce;  // test builds switch it on once for each player
    Hook<void(const JSONObject& newYear)> newYear;
    Hook<void()> refreshMenu;
    Hook<void()> refreshAdminPanel;
    Hook<void(bool found)> clanSearched;  // the screen for players without a clan
    Hook<void(const JSONObject& tournament, int time)> tournament;
    Hook<void(const JSONObject& championship, bool today)> championship;
    Hook<void(const JSONObject& clanWar)> clanWar;
    Hook<void(const JSONObject& reward)> leagueReward;
    Hook<void(const JSONObject& raid)> raid;
    Hook<void(const JSONObject& answer)> sales;
    Hook<bool()> isNewLevelShown;  // the rest waits until the player closed it
    Hook<void()> updateHeader;
    Hook<void(const JSONObject& tower)> towers;
    Hook<bool()> areDailySalesBlocked;  // by a tutorial
    Hook<void(const JSONObject& sale)> specialSale;
    Hook<void(const JSONArray& sales)> salesList;
    Hook<void()> offerSafe;
    Hook<void(const JSONObject& user)> safe;
    Hook<void()> showBanners;  // in the main menu; the daily banners open when they are ready
    Hook<void(const JSONObject& halloween)> halloween;
    Hook<void(const JSONObject& valentine)> valentine;
    Hook<void(const JSONObject& goblins)> goblins;  // none: the event is over
    Hook<void(const JSONObject& festival)> cardFestival;
    Hook<void()> layOutMenu;
    Hook<void()> scheduleNotices;
    Hook<void()> openPendingDuel;  // the chat that holds it, if there is one
  };

  /// The settings screen and the save dialog, where accounts are linked.
  struct Accounts {
    Hook<void(bool otherCharacter, const std::string& token, const std::string& userId, const std::string& name,
              int level)>
        appleLinked;
    Hook<void(bool otherCharacter, const std::string& token)> gameServicesLinked;
    Hook<void()> gameServicesOff;
    Hook<void()> refreshAppleButton;
    Hook<void()> refreshFacebookButton;
    Hook<void(int gold)> facebookReward;  // promised for linking; the button shows it
    Hook<int()> promisedFacebookReward;
    Hook<void()> forgetPrices;  // the store's, for a new player
    Hook<void()> closeSaveDialog;
    Hook<int()> chosenAvatar;
    Hook<void(const std::string& token)> saved;
    Hook<void(bool success, const std::string& token)> characterLoaded;
    Hook<void(const std::string& text)> saveError;
    Hook<void()> wrongName;
    Hook<void()> refreshLanguageButtons;
  };

  /// Lists for the panels of the settings screen.
  struct Looks {
    Hook<void(const JSONArray& cardBacks)> cardBacks;
    Hook<void(const JSONArray& avatars)> avatars;
  };

  struct Help {
    Hook<void(const std::string& caption, const std::string& text, const std::string& key)> screen;
    Hook<void(const std::string& caption, const std::string& text, bool isBBCode, const std::string& key)> popUp;
  };

  static inline Windows windows;
  static inline Login login;
  static inline Answers answers;
  static inline Refusals refusals;
  static inline Start start;
  static inline MainState mainState;
  static inline Accounts accounts;
  static inline Looks looks;
  static inline Help help;
};
