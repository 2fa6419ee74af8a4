#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "base/Hook.h"
#include "base/Json.h"
#include "data/ClanUser.h"
#include "data/LeagueData.h"
#include "data/UpgradeTimerData.h"

/// Who plays, in which session, with which rights, and what waits for them. The server's answers write it.
class Player {
public:
  struct Hooks {
    Hook<bool()> accountSaved;  // the player has given the account a name
    Hook<void(const UpgradeTimerData&)> timerChanged;
  };
  static Hooks hooks;

  /// The player that a moderator is acting as.
  struct TempPlayer {
    std::string token;
    std::string name;
    std::int64_t id = 0;

    TempPlayer() = default;
    explicit TempPlayer(const JSONObject& answer);
  };

  struct ModerRights {
    bool canBan = false;
    bool canBanSilence = false;
    bool canBlock = false;
    bool canDeleteUserMessages = false;
    bool canDeletePostMessages = false;
    bool canUnBan = false;
    bool canGiveResources = false;
    bool canLoginAsUser = false;
    bool canChangeSocial = false;
    bool canSetModer = false;

    ModerRights() = default;
    explicit ModerRights(const JSONObject& acl);
  };

  struct Ban {
    bool ban = false;
    bool silence = false;
    bool block = false;
    std::string reason;
    double time = 0;  // seconds that it still runs

    Ban() = default;
    explicit Ban(const JSONObject& json);
  };

  /// Another player, in short.
  struct Data {
    std::int64_t id = 0;
    std::string name;
    int avatarId = 0;
    bool online = false;

    Data() = default;
    explicit Data(const JSONObject& json);
  };

  static std::string token;
  static std::int64_t id;
  static int rights;  // 0 player, 1 moderator, 2 support, 3 administrator
  static std::string rightsLocale;
  static std::string fb_id, apple_user_id;  // empty while nothing is linked
  static std::string name_static;
  static LeagueData::League league;
  static bool notTalk;
  static int newMailsCount, newChatCount, newForumCount, newNewsId, unreadNews;
  static int unreadCompetitionsCount, unreadCompetitions;
  static int facebookHighlight, unreadTickets;
  static bool towerReward;
  static int unreadClanChat, clanWantCount;
  static bool clanTask;
  static bool inFight;
  static std::string currency;  // empty while the server names none
  static bool buyGacha;
  static int activeCardBackId;
  static bool canChangeNameFree;
  static ClanUser clanUser;
  static bool IgnoreTempUserFight;  // the moderator has left the other player's fight
  static ModerRights moderRights;
  static Ban ban;
  static bool is_championship, is_clanWar, IsCrazyArena;
  static int InQueue;  // 1 waits for the arena, 2 for the tournament

  /// "You" until the player has saved the account.
  static std::string name();
  static void SetName(std::string name) { name_static = std::move(name); }

  static bool inClan() { return clanUser.inClan(); }
  static bool isClanLeader() { return clanUser.isLeader(); }
  static bool isClanGeneral() { return clanUser.isGeneral(); }
  static bool isClanVeteran() { return clanUser.isVeteran(); }
  static bool isClanRecruit() { return clanUser.isRecruit(); }
  static bool isClanMarshal() { return clanUser.isMarshal(); }
  static bool isCanClanInvite() { return isClanLeader() || isClanMarshal() || isClanGeneral(); }

  /// Whether the moderation tools show themselves.
  static bool CheckRights() { return tempUser || rights >= 2; }

  static const std::optional<TempPlayer>& TempUser() { return tempUser; }
  static void SetTempUser(std::optional<TempPlayer> user);

  static const UpgradeTimerData& UpgradeTimer() { return upgradeTimer; }
  static void SetUpgradeTimer(UpgradeTimerData timer);
  static bool HaveTimer() { return upgradeTimer.IsActive; }

  static bool CanSkipTutorial();
  /// Long-standing players aren't asked to rate the game.
  static bool ShowRateGame() { return id > 2620302; }

private:
  static std::optional<TempPlayer> tempUser;
  static UpgradeTimerData upgradeTimer;
};
