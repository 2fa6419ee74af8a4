/*
 * Spreads the player object of a server answer over the state that the program shares.
 * CommonPanelHeader::Set runs three readers that fill Player and PanelData::current, then passes
 * on highlights, a level-up reward and banners, and last refreshes avatar, resource labels and
 * tutorial progress. Two tables pair JSON keys with the ints they fill, so a plain count needs no
 * code of its own. The order matters, as later steps use the level and the duel's clan that the
 * readers have stored. Screens above this layer are reached through HudHooks.
 */
#include "app/hud/CommonGameNotification.h"

#include <algorithm>
#include <tuple>
#include <utility>

#include "app/debug/DebugLogIOS.h"
#include "app/hud/CommonPanelFooter_v05.h"
#include "app/hud/CommonPanelHeader.h"
#include "app/hud/Hooks.h"
#include "app/popups/UINewLevel.h"
#include "app/popups/UIRateGame.h"
#include "base/Format.h"
#include "base/SafeMath.h"
#include "data/ArtCollection.h"
#include "data/Lessons.h"
#include "data/Player.h"
#include "engine/system/SettingsStore.h"
#include "net/ReadPart.h"
#include "shell/AnalyticManager.h"
#include "shell/EventList.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "text/VUI_Localization.h"

// Almost every answer of the server says who the player is and what they have. It is read here, and nowhere else.

namespace {

// The member pointer names a field without an object; ReadNumbers joins it to PanelData::current.
struct Number {
  const char* key;
  int PanelData::* field;
};
// One more int of the player needs only a row here and its field in PanelData.
constexpr Number kNumbers[] = {
    {"level", &PanelData::level},
    {"gold", &PanelData::gold},
    {"silver", &PanelData::silver},
    {"keys", &PanelData::keys},
    {"energy", &PanelData::energy},
    {"energyMax", &PanelData::energy_max},
    {"energyTime", &PanelData::energy_timer_current},
    {"energyTimeFull", &PanelData::energy_timer_full},
    {"exp", &PanelData::exp},
    {"expNext", &PanelData::exp_next},
    {"goldLimit", &PanelData::gold_limit},
    {"silverLimit", &PanelData::silver_limit},
    {"goldLimitMax", &PanelData::gold_limit_max},
    {"silverLimitMax", &PanelData::silver_limit_max},
    {"percentPvpLimit", &PanelData::percent_pvp_limit},
    {"pvpLimitTime", &PanelData::pvp_limit_time},
    {"iceArenaLimitTime", &PanelData::iceArena_limit_time},
    {"regenIceArena", &PanelData::iceArena_regen},
    {"iceArenaLimit", &PanelData::iceArena_limit},
    {"iceArenaLimitMax", &PanelData::iceArena_limit_max},
    {"maxLeague", &PanelData::maxLeague},
    {"appealCards", &PanelData::appealCards},
    {"maxLegendLeague", &PanelData::maxLegendLeague},
    {"premiumId", &PanelData::premium_id},
    {"premiumEnd", &PanelData::premium_end},
    {"avatarId", &PanelData::avatarId},
    {"lastPaymentsDays", &PanelData::lastPaymentsDays},
    {"saleNominal1", &PanelData::saleNominal1},
    {"saleNominal2", &PanelData::saleNominal2},
    {"saleNominal3", &PanelData::saleNominal3},
    {"lastGoldBought", &PanelData::lastGoldBought},
    {"energyPrice", &PanelData::energy_price},
    {"goldClanLimit", &PanelData::gold_clan_limit},
};

struct Mark {
  const char* key;
  int* place;
};
// The places are static ints of Player, so their addresses are constants and can stand in a
// constexpr table.
constexpr Mark kMarks[] = {
    {"clanWantCount", &Player::clanWantCount},
    {"unreadPost", &Player::newMailsCount},
    {"unreadChat", &Player::newChatCount},
    {"unreadThreads", &Player::newForumCount},
    {"unreadNewsCount", &Player::newNewsId},
    {"unreadNews", &Player::unreadNews},
    {"unreadCompetitionsCount", &Player::unreadCompetitionsCount},
    {"unreadCompetitions", &Player::unreadCompetitions},
    {"unreadTicket", &Player::unreadTickets},
    {"facebookReward", &Player::facebookHighlight},
};

constexpr int kLargestBadge = 999'999;

// Keeps a count within 0 and kLargestBadge: -5 becomes 0, and 2,500,000 becomes 999,999.
int Badge(const JSONObject& highlight, const char* key) { return std::clamp(highlight.GetInt(key), 0, kLargestBadge); }

void ReadIdentity(const JSONObject& user) {
  std::int64_t before = Player::id;
  Player::id = user.GetLong("id");
  DebugLogIOS::Log(Format("CommonPanelHeader: Player.id update = old = {0}, new = {1}", before, Player::id));
  // The level comes straight from the answer, because ReadNumbers runs later and PanelData still
  // holds the old one.
  if (Player::id != before) AnalyticManager::UserIdChanged(Player::id, user.GetInt("level"));
  Player::SetName(user.GetString("name"));
  // exchange stores the new membership and hands back the old one, which is compared below and
  // sent with the event.
  ClanUser member = std::exchange(Player::clanUser, ClanUser(user.GetObject("clanInfo")));
  PanelData::current.clan_invite = ClanUser(user.GetObject("inviteClanInfo"));
  Player::fb_id = user.GetString("facebookId");
  Player::apple_user_id = user.GetString("signInWithAppleId");
  // Must follow the two account ids above, so that the settings screen finds the new ones.
  if (StateMachine::State() == GameState::MainMenuSettings) HudHooks::marks.linkedAccounts();
  Player::currency = user.GetString("currency");
  Player::is_championship = user.GetBoolean("inChamp");
  Player::is_clanWar = user.GetBoolean("inClanWar");
  Player::canChangeNameFree = user.GetBoolean("canChangeNameFree");
  auto standing = [](const ClanUser& own) { return std::tuple(own.clan_id, own.rank, own.probation); };
  // Another player signing in is no change of membership, so the id must have stayed the same.
  // Listeners get the old membership and find the new one in Player::clanUser.
  if (Player::id == before && standing(member) != standing(Player::clanUser))
    EventList::MembershipChanged.Raise(member);
}

void ReadNumbers(const JSONObject& user) {
  PanelData& data = PanelData::current;
  // Taken before the loop, which overwrites maxLeague.
  int leagueBefore = data.maxLeague;
  for (const Number& number : kNumbers)
    ReadPart(number.key, [&] { data.*number.field = BoundedAmount(user.GetInt(number.key)); });
  // A smaller number is the better league: from 12 to 11 sets the mark, and the next answer with
  // 11 clears it.
  data.isNewMaxLeague = data.maxLeague < leagueBefore;
  data.player_saved = !user.GetBoolean("notSaved");
  data.cheap = user.GetBoolean("cheap");
  // -1 stands for no duel, since Set counts ids from 0 up as one.
  data.duelClanId = user.ContainsKey("fightClanId") ? user.GetInt("fightClanId") : -1;
  HudHooks::marks.newYear(user);
}

void ReadRights(const JSONObject& user) {
  Player::notTalk = user.GetBoolean("notTalk");
  Player::rights = user.GetInt("rights");
  if (user.ContainsKey("acl")) Player::moderRights = Player::ModerRights(user.GetObject("acl"));
  // Without the key an empty Ban replaces the old one, so a ban that has ended goes away. The
  // rights in "acl" and the locale stay as they were when their keys are missing.
  Player::ban = user.ContainsKey("ban") ? Player::Ban(user.GetObject("ban")) : Player::Ban();
  if (user.ContainsKey("playerRatingLocale")) Player::rightsLocale = user.GetString("playerRatingLocale");
}

void QueueBanners(const JSONObject& user) {
  auto banner = PanelOf<CommonGameNotification>();
  if (!banner) return;
  // The level is the one last read, so Set has to run ReadNumbers before it comes here.
  if (PanelData::current.level >= 3 && !TutorialMenuBlocker::IsBlocked(TutorialMenuBlocker::Notifications))
    for (const char* key : {"taskReward", "taskRewardProgress"})
      if (user.ContainsKey(key)) {
        banner->Set(user.GetObject(key));
        // One banner of the two at most: with both keys present, the finished "taskReward" wins
        // over the progress.
        break;
      }
  // The clan's notice depends neither on the level nor on the tutorial's block.
  if (JSONObject clan = user.GetObject("clanInfo"); clan.ContainsKey("notify"))
    banner->Set(clan.GetObject("notify"), CommonGameNotification::CLAN_ADVERT);
}

void PrepareRateGame() {
  // Only the first call gets past this, as exchange returns the old value while it sets the new
  // one.
  if (std::exchange(UIRateGame::isSet, true)) return;
  UIRateGame::currentLeagueWhenShow = SaveManager::GetSaveInt(SaveManager::Keys::ShowRateGame, 20);
}

}  // namespace

void CommonPanelHeader::Set(const JSONObject& user) {
  // An answer without an id changes nothing here, not even highlights or banners.
  if (!user.ContainsKey("id")) return;

  // Numbers come before everything below that reads panel_data, such as the duel, the avatar and
  // the resources.
  for (auto read : {ReadIdentity, ReadNumbers, ReadRights}) ReadPart("user", [&] { read(user); });
  HudHooks::marks.waitsForDuel(panel_data.duelClanId >= 0);
  if (user.ContainsKey("language")) VUI_Localization::AuthSwitching(user.GetString("language"));
  if (panel_data.player_saved && !Player::TempUser())
    SettingsStore::SetString(SaveManager::Keys::PlayerName, Player::name());
  ReadPart("highlight", [&] { SetHighlights(user.GetObject("highlight")); });
  TellNews(user);

  avatar_sprite->SetArt(ArtCollection::GetPlayerAvatar(panel_data.avatarId));
  SetPremiumIco();
  PrepareRateGame();
  Player::activeCardBackId = user.GetInt("activeCardsBack");
  // Follows TellNews, so UINewLevel already has its reward when the header works out what to
  // count.
  headerResources->UpdateResourcesSpend(panel_data);
  HudHooks::tutorial.setProgress(user.GetInt("tutorialStep"), user.GetInt("tutorialSubstep"));
}

void CommonPanelHeader::TellNews(const JSONObject& user) {
  if (user.ContainsKey("levelUp")) UINewLevel::SetReward(user.GetObject("levelUp"));
  QueueBanners(user);
}

void CommonPanelHeader::SetHighlights(const JSONObject& highlight) {
  // No highlights in the answer: the marks keep their last values.
  if (!highlight) return;
  for (const Mark& mark : kMarks) *mark.place = Badge(highlight, mark.key);
  // Two clamped counts add up to 1,999,998 at most, far within an int.
  Player::unreadClanChat = Badge(highlight, "unreadClanChat") + Badge(highlight, "helpToClan");
  Player::towerReward = highlight.GetBoolean("towerReward");
  Player::clanTask = highlight.GetBoolean("clanTask");
  Player::buyGacha = highlight.GetBoolean("buyGacha");

  if (auto footer = PanelOf<CommonPanelFooter_v05>()) {
    // The last entry joins chat and towers: 3 unread messages, 2 calls for help and a waiting
    // tower reward show as 6.
    footer->SetHighlights({Badge(highlight, "shop"), 0, 0, 0, Player::unreadClanChat + (Player::towerReward ? 1 : 0)});
    footer->SetCardCollectionHighlight(Badge(highlight, "newCards"), Badge(highlight, "upgradeCards"));
    footer->SetClanHighlight(highlight.GetBoolean("clan"));
  }
  HudHooks::marks.leagueReward(Badge(highlight, "leagueReward"));
  HudHooks::marks.quests(Badge(highlight, "tasks"));
  // These two hooks take no number, so they are called once the counts in Player are up to date.
  HudHooks::marks.news();
  HudHooks::marks.clanMenu();
}
