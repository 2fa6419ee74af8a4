#pragma once

#include <string>
#include <vector>

#include "base/Event.h"
#include "data/ClanUser.h"
#include "data/UpgradeTimerData.h"
#include "shell/GameState.h"
#include "text/DateTime.h"

class TutorialBase;

/// A notice that the phone will show at its time.
struct NotificationData {
  enum class Code {
    Tournament,
    DailyGift,
    EnergyRestored,
    LeagueReward,
    RaidFinished,
    ChampionshipEnd,
    Championship,
    ClanWarEnd,
    ClanWar,
    TimerFinished,
  };
  Code code;
  int id;                   // the phone's
  DateTime time, origTime;  // when it comes, and when it was wanted
};

/// What the rooms of the game tell each other without knowing each other. Each event has one owner who raises it;
/// subscribers run at once, inside that call, in the order in which they subscribed.
struct EventList {
  static inline Event<GameState> ChangeState;  // the state just entered
  static inline Event<int> ServerError;        // every error code of an answer, before anything is done about it
  /// The player was taken into a clan, removed from it, or has another rank there; with the membership until then.
  static inline Event<const ClanUser&> MembershipChanged;
  static inline Event<int> ShopTabChange;
  static inline Event<std::string> PurchaseComplete;  // the store's product id
  static inline Event<UpgradeTimerData> UpgradeComplete;
  static inline Event<TutorialBase*> TutorialFinished;
  static inline Event<TutorialBase*> CurrentTutorialChanged;  // the one that runs now, or none
  static inline Event<std::string> TutorialFailed;
  static inline Event<int, int> TutorialStageChanged;  // tutorial, stage
  static inline Event<> NotEnoughGold;
  static inline Event<int, int> PremiumBuy;  // 1: Bravery, else Heroism; hours
  static inline Event<> TermOfUseAccept;
  static inline Event<std::vector<NotificationData>> NotificationUpdate;
  static inline Event<> NotifLogButton;
};
