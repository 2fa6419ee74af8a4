/*
 * Fills the profile screen for the player or for somebody else, and answers its buttons. Set
 * stores the data in panel_data; the Show methods draw their parts from it, and the handlers read
 * it to decide what a press does. The inner menu and the status window reach the same data through
 * the profile's panel. Each time the screen is shown, the player's own name and face are taken
 * over again, and a change of language fills the whole screen anew.
 */
#include "profile/screen/UIProfile.h"

#include "app/services/SocialPlatforms.h"
#include "base/Numbers.h"
#include "cards/collection/CollectionRequest.h"
#include "clan/requests/ClanRequest.h"
#include "clan/requests/MembershipRequests.h"
#include "data/ArtCollection.h"
#include "data/CollectionView.h"
#include "data/Lessons.h"
#include "data/PanelData.h"
#include "net/Queue.h"
#include "profile/ProfileRequest.h"
#include "profile/screen/ProfileLists.h"
#include "pve/presents/UIAchievements.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "social/mail/MailRequest.h"
#include "staff/desk/TempLogin.h"
#include "staff/desk/UIBanUser.h"
#include "text/Counts.h"
#include "text/Emphasis.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "text/Times.h"
#include "text/VUI_Localization.h"
#include "ui/text/LocalURL.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/effects/MaterialsCollection.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

using FormatStringTool::ToStringWithSpaces;

constexpr double kSecondsOfADay = 24 * 3600;

bool IsSpellBookLocked() { return TutorialMenuBlocker::IsBlocked(TutorialMenuBlocker::SpellBook); }

std::string StatusLine(const std::string& text) {
  // An empty status shows a dash, other text stands in quotes.
  return text.empty() ? Loc::Get("Статус") + ": —" : Format("{0}: \"{1}\"", Loc::Get("Статус"), text);
}

std::string BanLine(const Player::Ban& ban) {
  // In seconds, like the ban's time: a million hours, about 114 years. A ban that lasts this long
  // or longer is worded as endless.
  constexpr double kForEver = 1'000'000.0 * 3600;
  std::string lasts = ban.time >= kForEver ? Loc::Get("Навсегда")
                                           : Loc::Get("Осталось") + ": " + StringTools::SecondsToLongCooldown(ban.time);
  // When both flags are set, the wording for a block wins over that for a ban.
  return Emphasis::Lack(Format("{0}: {1} ({2})",
                               Loc::Get(ban.block ? "Игрок заблокирован по причине" : "Игрок забанен по причине"),
                               ban.reason, lasts));
}

// Keeps the fraction: 36 hours give 1.5. A moment ahead of the server's time gives a negative
// number, which LastVisit words as today.
double DaysSince(double moment) { return (static_cast<double>(TimeTools::ServerTime) - moment) / kSecondsOfADay; }

std::string LastVisit(double days) {
  if (days < 1) return Loc::Get("сегодня");
  if (days == 1) return Loc::Get("вчера");
  // Russian needs one of three forms by number, as in 21 день, 3 дня and 5 дней, hence the three
  // texts.
  return Format(StringTools::GetProperNumeralString(ToInt(days), Loc::Get("1 день назад"), Loc::Get("2 дня назад"),
                                                    Loc::Get("5 дней назад")),
                ToStringWithSpaces(ToInt(days)));
}

void ComesLater(Bubble::BubbleDir dir) {
  Bubble::Set(nullptr, Loc::Get("Данный функционал будет доступен в следующих версиях"), 5, dir);
}

}  // namespace

// Takes the data by value, since FollowSettings passes panel_data itself: the copy is complete
// before the member is overwritten.
void UIProfile::Set(PanelData data) {
  panel_data = std::move(data);
  // Remembers the language of the texts below, so that FollowSettings can tell when they are out
  // of date.
  filledIn = VUI_Localization::currentLangCode();
  Level->SetText(ToStringWithSpaces(panel_data.level));
  Name->SetText(panel_data.name);
  Avatar->SetArt(ArtCollection::GetPlayerAvatar(panel_data.avatarId));
  SetPremiumIco();
  ShowClan();
  ShowLeague();
  MaterialsCollection::SetGrayScale(AvatarTrophy, panel_data.trophies.empty());
  CountTrophy->SetText(Format(Loc::Get("0 из 1"), ToStringWithSpaces(std::ssize(panel_data.trophies)),
                              ToStringWithSpaces(panel_data.count_chapter)));
  ShowSquad();
  innerMenu->Set(panel_data);
  ShowStatusOrBan();
  ShowFigures();
  clan_tools->Set(panel_data);
  MaterialsCollection::SetGrayScale(spellBook, IsSpellBookLocked());
  // Shown only to a player who has rights, whoever's profile this is.
  blockButton->SetActive(Player::rights > 0);
  // Shown only when the profile is that of the temporary user who is logged in.
  tempLogoutButton->SetActive(Player::TempUser() && Player::TempUser()->id == panel_data.id);
}

// The panel is reused from profile to profile, so both cases set the crest, tile, name and rank.
// Without a clan the crest is gray, the rank empty and the lower part hidden.
void UIProfile::ShowClan() {
  const ClanUser& member = panel_data.clan_data;
  ClanIcon->SetArt(ArtCollection::GetCrestAvatar(member.avatar_id));
  MaterialsCollection::SetGrayScale(ClanIcon, !member.inClan());
  clan->SetArt(member.inClan() ? "frames/tile-blue" : "frames/well");  // only a clan can be visited
  ClanName->SetText(member.inClan() ? member.clan_name : Loc::Get("Не в клане"));
  YourRate->SetText(member.inClan() ? member.rank_name() : "");
  clan_bottom_info->SetActive(member.inClan());
  clan_constancy->SetText(Format(Loc::Get("Верность клану 0"), ToStringWithSpaces(member.constancy)));
  clan_days->SetText(Format(Loc::Get("Дней в клане 0"), ToStringWithSpaces(member.daysInClan)));
}

void UIProfile::ShowLeague() {
  int id = panel_data.league.id;
  // League id 0 stands for the legend league, which shows its rating. Other ids show a picture, a
  // name and the number.
  Normal->SetActive(id != 0);
  Legend->SetActive(id == 0);
  leagui_rating->SetText(ToStringWithSpaces(panel_data.league.legend_rating));
  // The fields below belong to numbered leagues and keep their old contents for a legend.
  if (id == 0) return;
  AvatarSpriteLeague->SetArt(ArtCollection::GetLeagueAvatar(id));
  NameOfLeage->SetText(LeagueData::GetName(id));
  leagui_value->SetText(ToStringWithSpaces(id));
}

void UIProfile::ShowSquad() {
  const auto& squad = panel_data.userCards;
  SmallCard::SharedCards all = SmallCard::Shared(squad);
  // The number of views is fixed: with a shorter squad the rest are hidden, and cards beyond the
  // last view aren't shown. The size is checked before the squad is indexed.
  for (std::size_t i = 0; i < BestCards.size(); ++i) {
    BestCards[i]->SetActive(i < squad.size());
    if (i < squad.size()) ShowCardOf(all, *BestCards[i], squad[i], CollectionView::CardsDetailedView);
  }
}

void UIProfile::ShowStatusOrBan() {
  const auto& ban = panel_data.ban;
  // A ban takes the place of the status, but only if one of its flags is set; a record with
  // neither leaves the status visible.
  status->SetText(ban && (ban->ban || ban->block) ? BanLine(*ban) : "[809AC2FF]" + StatusLine(panel_data.status));
  statusPencil->SetActive(panel_data.IsOwn());
}

void UIProfile::ShowFigures() {
  // Serves both for the number and for the form of the word after it, so the two agree.
  int days = ToInt(DaysSince(panel_data.regTime));
  Wins->SetText(Format("{0}:\n{1}", Loc::Get("Побед"), panel_data.wins));
  was_in_game->SetText(Format("{0}:\n{1}", Loc::Get("Был в игре"), LastVisit(DaysSince(panel_data.lastGet))));
  plays->SetText(
      Format("{0}:\n{1} {2}", Loc::Get("Играет"), ToStringWithSpaces(days),
             StringTools::GetProperNumeralString(days, Loc::Get("1 день"), Loc::Get("2 дня"), Loc::Get("5 дней"))));
}

void UIProfile::SetStatus(const std::string& newStatus) {
  statusChoice.Note();
  // The text is stored and drawn without waiting for the server's answer. Storing it also keeps it
  // through a later full refill.
  panel_data.status = newStatus;
  ShowStatusOrBan();
}

void UIProfile::SetPremiumIco() {
  buff_ico->SetActive(panel_data.premiumId != 0);
  // Premium 1 has icon 0 and other ids have icon 1. With id 0 the icon is hidden, so its picture
  // doesn't matter.
  buff_ico->SetArt(ArtCollection::GetBuffIco(panel_data.premiumId == 1 ? 0 : 1));
}

/// The settings close back to the profile, perhaps with another language, name or face.
void UIProfile::FollowSettings() {
  // The screen can be enabled before Set has ever run; there is nothing to refresh then.
  if (!filledIn) return;
  if (panel_data.IsOwn()) {
    // The assignment inside the call updates panel_data as well, so a refill for a new language
    // below starts from the new name and face.
    Name->SetText(panel_data.name = Player::name());
    Avatar->SetArt(ArtCollection::GetPlayerAvatar(panel_data.avatarId = ::PanelData::current.avatarId));
  }
  if (filledIn != VUI_Localization::currentLangCode()) Set(panel_data);
}

void UIProfile::OnEnabled() {
  FollowSettings();
  SetPremiumIco();
  // Closes a status window left open when the screen was last hidden.
  statusMenu->SetActive(false);
  my_scroll_view->Reset();
}

void UIProfile::OnClanDown() {
  if (panel_data.clan_data.inClan()) ClanRequest::Open("CLAN_FROM_PROFILE_REQUEST", panel_data.clan_data.clan_id);
}

void UIProfile::OnClanIn() {
  PlayClick();
  Queue("CLAN_INVITE_REQUEST", &ClanInviteRequest::Send, panel_data.id);
}

void UIProfile::OnTrophy() {
  // Without trophies a hint appears and the list isn't opened.
  if (panel_data.trophies.empty())
    return Bubble::Set(nullptr, Loc::Get(panel_data.IsOwn() ? "У вас пока нет трофеев" : "Трофеев нет"), 5,
                       Bubble::UpLeft, {0, -70});
  // The list is filled before the state changes, so it opens with this player's trophies.
  PanelOf<UIProfileTrophyColl>()->Set(panel_data);
  StateMachine::SetState(GameState::ProfileTrophies);
}

void UIProfile::ShowDeClCards() {
  // With the name, since another profile may open before the answer comes.
  Queue("PROFILE_COLLECTION_REQUEST", &ProfileCollectionRequest::Send, panel_data.id, panel_data.name);
}

void UIProfile::OnChangeStatus() {
  // In another player's profile the press does nothing.
  if (panel_data.IsOwn()) statusMenu->SetActive(true);
}

void UIProfile::OnBlockUser() {
  PanelOf<UIBanUser>()->Set(panel_data);
  StateMachine::SetState(GameState::BanUser);
}

void UIProfile::OnTempLogout() { TempLogin::Leave(); }

void UIProfile::OnSpellBook() {
  PlayClick();
  // The book is only gray while locked and still takes presses, which bring up the reason instead
  // of the request.
  if (IsSpellBookLocked())
    return Bubble::Set(spellBook, TutorialMenuBlocker::Hint(TutorialMenuBlocker::SpellBook), 5, Bubble::UpRight);
  Queue("SPELLS_REQUEST", &SpellsRequest::Send, panel_data.id, nullptr);
}

void UIProfile::OnCopyLink() { LocalURL::OnCopyPlayerInfoURL(panel_data.id, panel_data.name, link); }

void UIProfile::OnClose() {
  using enum GameState;
  // Names the states that closing may lead to, while OnReturn passes none.
  Taps::CloseTo({MainMenu, Exploration, FightPvPWait_v02, FightTournament, Clan, ChampionshipEnter, ChampionshipRating,
                 FightChampionship, ClanWar, ClanWarStatistic, Halloween, Rating, GoblinsRating, Goblins,
                 ChampionshipReward});
}

void UIProfile::OnReturn() { Taps::CloseTo(); }

void UIProfileInnerMenu::Set(const ProfileData& data) {
  // One of the two buttons shows: achievements in the own profile, info in that of others.
  btnAchievement->SetActive(data.IsOwn());
  btnInfo->SetActive(!data.IsOwn());
}

void UIProfileInnerMenu::OnClickMessage() {
  PlayClick();
  // Mail needs a saved account; without one a hint appears and nothing is opened.
  if (!PanelData::current.player_saved)
    return Bubble::Set(nullptr, Loc::Get("Чтобы общаться и читать новости нужно сохранить аккаунт."), 3,
                       Bubble::UpLeft);
  // The menu keeps no data of its own and asks the profile panel whose page is open: the own page
  // leads to the mail, another one to a talk with that player.
  const ProfileData& shown = PanelOf<UIProfile>()->panel_data;
  if (shown.IsOwn()) MailRequest::Open();
  else MailRequest::OpenTalk(shown.id);
}

void UIProfileInnerMenu::OnClickAchievements() {
  PlayClick();
  // Both the sign-in to the platform and a saved account are needed, and the same hint is given
  // when either is missing.
  if (!SocialPlatformsController::IsAuthenticated() || !PanelData::current.player_saved)
    return Bubble::Set(nullptr, Format(Loc::Get("Вы не авторизованы в 0"), SocialPlatformsController::Name), 3,
                       Bubble::UpRight);
  PanelOf<UIAchievements>()->RequestData();
  StateMachine::SetState(GameState::Achievements);
}

void UIProfileInnerMenu::OnClickInfo() { ComesLater(Bubble::UpRight); }
void UIProfileInnerMenu::OnClickPresent() { ComesLater(Bubble::UpLeft); }

void UIProfileStatus::OnEnabled() {
  // A text in refused comes before the current status, so the player can go on editing it instead
  // of typing it again.
  Set(refused.empty() ? PanelOf<UIProfile>()->panel_data.status : refused);
  statusInput->Select(true);
}

void UIProfileStatus::OnChange() {
  // The text is queued and shown first; OnClose then hides the window.
  QueueChoice("Profile_Change_Status", &ProfileRequest::SendStatus, statusInput->Text());
  PanelOf<UIProfile>()->SetStatus(statusInput->Text());
  OnClose();
}

void UIProfileStatus::OnClose() {
  // Cleared on each close, so the next opening starts from the profile's status unless refused is
  // filled again.
  refused.clear();
  SetActive(false);
}
