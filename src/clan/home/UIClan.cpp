/*
 * Shows a clan's valley, its header, its buildings and its column of buttons, for members and
 * visitors alike. An answer enters through UIClan::Set, which stores it in the static panel_data
 * and then refreshes each part from there. IsMyClan compares that data with the player's own
 * membership, and most differences between member and visitor follow from it. While the valley is
 * up, OnFrame keeps asking for news of the clan that shows. Windows opened from here are filled
 * first and shown by a change of state afterwards.
 */
#include "clan/home/UIClan.h"

#include "app/hud/CommonPanelFooter_v05.h"
#include "app/hud/CommonPanelHeader.h"
#include "clan/economy/UIClanBank.h"
#include "clan/home/UIClanAbout.h"
#include "clan/home/UIClanSettings.h"
#include "clan/people/UIClanRecruit.h"
#include "clan/requests/ClanRequest.h"
#include "clan/requests/ManagementRequests.h"
#include "clan/requests/MembershipRequests.h"
#include "data/ArtCollection.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "net/Queue.h"
#include "shell/AdminMode.h"
#include "shell/AudioManager.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "social/chat/ChatRequestV2.h"
#include "social/forum/ForumRequest.h"
#include "social/forum/UIForum.h"
#include "ui/text/LocalURL.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/HelpData.h"
#include "ui/toolkit/layout/ScreenResizer.h"
#include "ui/toolkit/layout/ScreenTool.h"
#include "ui/toolkit/objects/GameTools.h"

namespace {

constexpr const char* kMembersOnly = "Доступно участникам клана";

// A count of zero hides the badge instead of showing a 0.
void ShowBadge(Label& counter, int count) {
  counter.SetText(std::to_string(count));
  counter.SetActive(count > 0);
}

}  // namespace

void UIClan::Set(Data clan_data) {
  // This comes first because IsMyClan, which the header and the buttons ask below, reads
  // panel_data. Set any later, it would judge the new clan by the id of the old one.
  panel_data = std::move(clan_data);
  PanelOf<UIClanHeader>()->Set(panel_data);
  SetAbout(panel_data.about);
  FollowMembership();
  buildings->Set(panel_data);
  apply_btn->Set();
  signOfPower->Set(panel_data);
  mainMenu->citadelX3->SetText(Format("x{0}", panel_data.towerBonus));
  // A bonus of 3 reads "x3". Without a clan reward, or with a bonus of 0, the label is hidden,
  // though its text is still set.
  mainMenu->citadelX3->SetActive(panel_data.clanReward.Exists && panel_data.towerBonus != 0);
  clanChest->Set();
}

void UIClan::SetAbout(const std::string& text) {
  clan_about->SetText(text);
  clan_about->SetActive(!text.empty());
}

void UIClan::FollowMembership() {
  right_menu->RebuildButtons();
  SetNotMyStyle();
  // A waiting tower reward belongs to the player's own clan, so it is not announced in a valley
  // that they only visit.
  towerRewardCounter->SetActive(Player::towerReward && IsMyClan());
  // No state changes when the own valley takes the place of another's, or a visitor is taken in.
  bool wasOwn = std::exchange(isOwn, IsMyClan());
  // wasOwn holds the value from the last look and isOwn the new one, so this runs only when the
  // valley turns from another's into the player's own. A visitor who is taken in gives false, then
  // true, and the footer moves to the clan's item. The next refresh gives true twice and leaves
  // the footer alone.
  if (isOwn && !wasOwn && IsActive()) CommonPanelFooter_v05::SelectMenuItem(CommonPanelFooter_v05::Clan);
}

void UIClan::SetNotMyStyle() {
  // Applying needs a visitor without any clan whose level is at least minLevel: at level 4 the
  // button shows, at level 3 it does not.
  apply_btn->SetActive(!IsMyClan() && !Player::inClan() && PanelData::current.level >= minLevel);
}

void UIClan::OnFrame() {
  constexpr double kLookEvery = 5;
  // Which clan shows by then: the player may be on the way to another one.
  if (nextLook.Every(kLookEvery)) Queue("CLAN_LOOK", [] { RequestOf<ClanRequest>()->SendUpdateTasks(panel_data.id); });
}

void UIClan::OnCopyLink() { LocalURL::OnCopyClanURL(IdClan(), NameClan(), link); }

bool UIClan::IsMyClan() { return panel_data.id == Player::clanUser.clan_id; }

void UIClan::ResendClanData() {
  // The id is read when the queued call runs, so it names the clan that shows at that moment and
  // not the one at the time of queueing.
  Queue("CLAN_REQUEST", [] { RequestOf<ClanRequest>()->Send(panel_data.id); });
}

// The header.

void UIClanHeader::OnCreated() {
  Hear(ScreenResizer::OnScreenResize, [this] { UpdateHeaderPosition(); });
  UpdateHeaderPosition();
}

void UIClanHeader::Set(const ClanData& data) {
  crest->SetArt(ArtCollection::GetCrestAvatar(data.avatar_id));
  name->SetText(data.name);
  level->SetText(std::to_string(data.level));
  exp_bar->SetValue(GameTools::GetValueBetween(static_cast<float>(data.exp), 0, static_cast<float>(data.exp_next)));
  loc->SetText(data.clanRatingLocale);
  // The parent is switched, not the label alone, so whatever else sits in that parent disappears
  // with it in the player's own valley.
  loc->object().Parent()->SetActive(!UIClan::IsMyClan());
}

void UIClanHeader::UpdateHeaderPosition() { object().position = {0, ScreenTool::ScreenSafeAreaTopPosition() - 65}; }

void UIClanHeader::OnBack() {
  using enum GameState;
  PlayClick();
  // A visit that began in the forum goes back there, and then none of the history below is
  // touched.
  if (UIForum::ReturnFromClan(UIClan::IdClan())) return;
  StateHistory::RemoveState(Clan);  // a window that it was opened over would close into it
  GameState hub =
      StateHistory::GetLastState({MainMenu, Exploration, FightPvPWait_v02, FightTournament, Rating, ChampionshipRating,
                                  ClanWarRating, ClanWar, Goblins, GoblinsRating, Mail, Chat});
  // Asks which of the two was shown later. For the path Mail, Profile, Clan the hub is Mail and
  // the later one is Profile, so the player gets Mail with Profile on top of it. For Profile,
  // Mail, Clan only Mail comes back.
  bool isFromProfile = StateHistory::GetLastState({hub, Profile}) == Profile;
  if (StateMachine::State() == Profile) isFromProfile = false;  // it lies over this clan, and would only be shown again
  // The hub is entered before the profile, so that the history holds the hub beneath it.
  StateMachine::SetState(hub);
  if (isFromProfile) StateMachine::SetState(Profile);
}

void UIClanHeader::OnSettings() {
  PlayClick();
  CommonPanelHeader::Instance()->OnSettings();
}

// The buildings.

void UIClanMainMenu::OnEnabled() { admin_btn->SetActive(IsAdminMode()); }

void UIClanMainMenu::OnCitadel() {
  PlayClick();
  if (!UIClan::IsMyClan()) return ClanControls::Explain(kMembersOnly);
  Queue("CLAN_CITADEL_REQUEST", &ClanTowerRequest::Send);
}

void UIClanMainMenu::OnTreasury() {
  PlayClick();
  if (!UIClan::IsMyClan()) return ClanControls::Explain(kMembersOnly);
  UIClanBank::Open();
}

void UIClanMainMenu::OpenBuilding(int id) {
  PlayClick();
  // Needs the valley's buildings to have been filled by UIClan::Set, since the data is
  // dereferenced at once.
  const ClanBuilding& building = *PanelOf<UIClan>()->buildings->OfKind(id)->data;
  // Members may open a building that is still at level 0. For visitors it counts as not built
  // until level 1.
  if (!UIClan::IsMyClan() && building.level < 1) return ClanControls::Explain("Постройка отсутствует");
  PanelOf<UIClanCommonBuildings>()->Set(building);
  StateMachine::SetState(GameState::ClanCommonBuilding);
}

void UIClanMainMenu::OnAdminBtn() { admin_panel->SetActive(!admin_panel->object().IsActive()); }

// The column of buttons.

void UIClanRightMenu::RebuildButtons() {
  // Rank and clan are looked at only while the column is built, so whoever changes either has to
  // call this again, as FollowMembership and RankTo do.
  ClanControls::Stack(buttons, btn_interval, {{"general", Player::isCanClanInvite()}, {"my_clan", UIClan::IsMyClan()}});
}

void UIClanRightMenu::SetHighlights() {
  ShowBadge(*chat_counter, Player::unreadClanChat);
  ShowBadge(*recruit_counter, Player::clanWantCount);
  clanTaskHighLight->SetActive(Player::clanTask);
}

void UIClanRightMenu::OnRightMembers() {
  Taps::Queue("CLAN_MEMBERS_REQUEST", [] { RequestOf<ClanMembersRequest>()->Send(UIClan::panel_data.id); });
}

void UIClanRightMenu::OnRightRecruit() {
  PlayClick();
  const int lastTab = SaveManager::GetSaveInt(SaveManager::Keys::ClanReqruitTab, 1);
  // Waiting applications take precedence over the tab used last. With two of them the list of
  // applications opens, with none the saved tab does, or tab 1 if none was saved.
  PanelOf<UIClanRecruit>()->SendActualRequest(Player::clanWantCount > 0 ? UIClanRecruitMenu::kApplications : lastTab);
}

void UIClanRightMenu::OnRightForum() {
  PlayClick();
  ForumRequest::Open(ForumType::Clan);
}

void UIClanRightMenu::OnRightAd() {
  PlayClick();
  StateMachine::SetState(GameState::ClanAdvert);
}

void UIClanRightMenu::OnRightInfo() {
  PlayClick();
  PanelOf<UIClanAbout>()->Set();
  StateMachine::SetState(GameState::ClanAbout);
}

void UIClanRightMenu::OnRightChat() {
  PlayClick();
  ChatRequestV2::Open(true, "CLAN_Player_Chat");
}

void UIClanRightMenu::OnRightSettings() {
  PlayClick();
  PanelOf<UIClanSettings>()->Open();
}

void UIClanRightMenu::OnInfo() { Taps::Help("information_clan", "Кланы", HelpData::clanInfoServer); }

void UIClanRightMenu::OnClanTasks() {
  PlayClick();
  StateMachine::SetState(GameState::ClanTasks);
}

// For testers.

void UIClanADMINbtns::OnClanLevelUp() { Queue("ADMIN_CLAN_LEVELUP", &ClanRequest::ADMINSendClanLevelUp); }
void UIClanADMINbtns::OnClanTowerRes() { Queue("ADMIN_CLAN_TOWER_RES", &ClanRequest::ADMINSendTowerResources); }
void UIClanADMINbtns::OnAddDiamonds() { Queue("ADMIN_CLAN_ADD_DIAMONDS", &ClanRequest::ADMINSendAddDiamonds); }

void UIClanADMINbtns::RankTo(int rank) {
  // The rank changes without any request, and the column doesn't watch it, hence the rebuild right
  // after.
  Player::clanUser.rank = rank;
  PanelOf<UIClan>()->right_menu->RebuildButtons();
}
