/*
 * Holds the session's state in static members and turns the server's JSON into the small structs
 * kept there. Most members are public and written directly; the acting player and the upgrade
 * timer are private, because setting them has a consequence that their setters carry out. The
 * hooks let this class ask and tell other code without including it.
 */
#include "data/Player.h"

#include <utility>

#include "data/Conf.h"
#include "text/Loc.h"

Player::Hooks Player::hooks;

std::string Player::token;
std::int64_t Player::id = 0;
int Player::rights = 0;
std::string Player::rightsLocale;
std::string Player::fb_id, Player::apple_user_id;
std::string Player::name_static;
LeagueData::League Player::league;
bool Player::notTalk = false;
int Player::newMailsCount = 0, Player::newChatCount = 0, Player::newForumCount = 0, Player::newNewsId = 0;
int Player::unreadNews = 0, Player::unreadCompetitionsCount = 0, Player::unreadCompetitions = 0;
int Player::facebookHighlight = 0, Player::unreadTickets = 0;
bool Player::towerReward = false;
int Player::unreadClanChat = 0, Player::clanWantCount = 0;
bool Player::clanTask = false;
bool Player::inFight = false;
std::string Player::currency;
bool Player::buyGacha = false;
int Player::activeCardBackId = 0;
bool Player::canChangeNameFree = false;
ClanUser Player::clanUser;
bool Player::IgnoreTempUserFight = false;
Player::ModerRights Player::moderRights;
Player::Ban Player::ban;
bool Player::is_championship = false, Player::is_clanWar = false, Player::IsCrazyArena = false;
int Player::InQueue = 0;
// Filled while a moderator acts as another player: `CheckRights` is then true whatever `rights`
// says, and `Lessons::IsComplete` takes every lesson as done.
std::optional<Player::TempPlayer> Player::tempUser;
UpgradeTimerData Player::upgradeTimer;

// The token lies at the top of the answer, but name and id lie inside its "user" object.
Player::TempPlayer::TempPlayer(const JSONObject& answer) : token(answer.GetString("token")) {
  JSONObject user = answer.GetObject("user");
  name = user.GetString("name");
  id = user.GetLong("id");
}

// These flags are independent of the number in `rights`; `CheckRights` looks only at that number
// and the acting player.
Player::ModerRights::ModerRights(const JSONObject& acl)
    : canBan(acl.GetBoolean("canBan")),
      canBanSilence(acl.GetBoolean("canBanSilence")),
      canBlock(acl.GetBoolean("canBlock")),
      canDeleteUserMessages(acl.GetBoolean("canDeleteUserMessages")),
      canDeletePostMessages(acl.GetBoolean("canDeletePostMessages")),
      canUnBan(acl.GetBoolean("canUnBan")),
      canGiveResources(acl.GetBoolean("canGiveResources")),
      canLoginAsUser(acl.GetBoolean("canLoginAsUser")),
      canChangeSocial(acl.GetBoolean("canChangeSocial")),
      canSetModer(acl.GetBoolean("canSetModer")) {}

Player::Ban::Ban(const JSONObject& json)
    : ban(json.GetBoolean("ban")),
      silence(json.GetBoolean("silence")),
      block(json.GetBoolean("block")),
      reason(json.GetString("reason")),
      time(json.GetNumber("time")) {}

Player::Data::Data(const JSONObject& json)
    : id(json.GetLong("userId")),
      name(json.GetString("userName")),
      avatarId(json.GetInt("avatarId")),
      online(json.GetBoolean("online")) {}

// Asks the hook at each call, so the name changes as soon as the account counts as saved. Until
// then `name_static` is ignored, even if set.
std::string Player::name() { return hooks.accountSaved() ? name_static : Loc::Get("Вы"); }

// An empty optional ends the acting. The flag is reset in both cases, so having left one player's
// fight doesn't carry over to the next player.
void Player::SetTempUser(std::optional<TempPlayer> user) {
  tempUser = std::move(user);
  IgnoreTempUserFight = false;
}

// Stores first, then tells: a listener that calls `UpgradeTimer` or `HaveTimer` already sees the
// new state. The hook gets the stored timer, since the parameter has been moved from.
void Player::SetUpgradeTimer(UpgradeTimerData timer) {
  upgradeTimer = std::move(timer);
  hooks.timerChanged(upgradeTimer);
}

bool Player::CanSkipTutorial() { return !Conf::isReleaseVersion(); }
