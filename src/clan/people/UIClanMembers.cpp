/*
 * Fills the list of a clan's members and runs the menu that acts on one of them. A row keeps its
 * own copy of the member it shows; its menu button hands that copy to the one member_menu that all
 * rows share, and the menu builds its buttons as it is enabled. Rank changes and kicks are only
 * queued as requests: nothing here edits the list, so the rows change when Set gets a new one.
 */
#include "clan/people/UIClanMembers.h"

#include <algorithm>

#include "base/Format.h"
#include "base/SafeMath.h"
#include "clan/home/UIClan.h"
#include "clan/requests/MembershipRequests.h"
#include "data/ArtCollection.h"
#include "data/Player.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/Taps.h"

void UIClanMembers::Set(const std::vector<ClanUser>& members) {
  constexpr int kPlacesAtLevel0 = 10;
  // It stays open over a member who is still what it says.
  auto isAsBefore = [&before = member_menu->user_data](const ClanUser& member) {
    // The rank is compared too, because the buttons depend on it: a recruit who becomes a veteran
    // would otherwise keep the recruit's buttons.
    return member.user_id == before.user_id && member.rank == before.rank;
  };
  if (!object().IsActive() || std::ranges::none_of(members, isAsBefore)) member_menu->SetActive(false);
  items.Stack(members, [](UIClanMembers_Item& row, const ClanUser& member) {
    row.Set(member);
    return 80;
  });
  // The level comes from UIClan's shared data and not from the list, so both must be of the same
  // clan. At level 3 there are 3 + 10 = 13 places.
  std::string count = Format(Loc::Get("0 из 1"), members.size(), SafeAdd(UIClan::panel_data.level, kPlacesAtLevel0));
  title->SetText(Format("{0} ({1})", Loc::Get("Состав клана"), count));
}

void UIClanMembers::OnClose() { Taps::CloseTo({GameState::Clan, GameState::ClanAbout}); }

void UIClanMembers_Item::Set(const ClanUser& member) {
  my_data = member;
  name_label->SetText(member.name);
  rank_label->SetText(member.rank_name());
  exp_label->SetText(FormatStringTool::ToStringWithSpaces(member.exp));
  avatar->SetArt(ArtCollection::GetPlayerAvatar(member.avatar_id));
  avatar_frame->SetArt(ArtCollection::GetClanMemberFrame(member.rank));
  ClanControls::ShowPresence(*onlineToggle, member.online, member.lastGet);
  ClanControls::ShowLeague(*league, *legend, member.league);
  // Premium id 1 takes icon 2, other ids icon 3. Id 0 gets an icon as well, which the next line
  // hides.
  premium->SetArt(ArtCollection::GetBuffIco(member.premium_id == 1 ? 2 : 3));
  premium->SetActive(member.premium_id != 0);
  background->color = ClanControls::RowColor(member.user_id);
  edit->SetActive(UIClanMemberMenu::IsFor(member));
}

void UIClanMembers_Item::OnItem() {
  PlayClick();
  ClanControls::OpenProfile(my_data.user_id);
}

void UIClanMembers_Item::OnMenu() {
  PlayClick();
  UIClanMemberMenu& menu = *PanelOf<UIClanMembers>()->member_menu;
  // The member goes in before the menu is activated, since OnEnabled reads user_data for the title
  // and the buttons.
  menu.Set(my_data);
  menu.SetActive(true);
}

// A leader may act on all but a leader, a general on veterans and recruits, others on nobody. In a
// visited clan the player's own rank counts for nothing.
bool UIClanMemberMenu::IsFor(const ClanUser& member) {
  if (!UIClan::IsMyClan()) return false;
  if (Player::isClanLeader()) return !member.isLeader();
  return Player::isClanGeneral() && (member.isVeteran() || member.isRecruit());
}

void UIClanMemberMenu::BuildButtonList() {
  title->SetText(user_data.name);
  bool isLeader = Player::isClanLeader(), isGeneral = Player::isClanGeneral();
  int count = ClanControls::Stack(buttons, Ypos_delta,
                                  {{"sLeader", isLeader},
                                   {"sGeneral", isLeader || isGeneral},
                                   {"tGeneral", user_data.isGeneral()},
                                   {"tVeteran", user_data.isVeteran()},
                                   {"tRecruit", user_data.isRecruit()},
                                   {"kick", IsFor(user_data)}});
  // The frame grows with what Stack counted: 3 buttons give 3 * 80 + 180 = 420.
  frame->SetHeight(count * Ypos_delta + 180);
}

void UIClanMemberMenu::OnProfile() {
  PlayClick();
  ClanControls::OpenProfile(user_data.user_id);
}

void UIClanMemberMenu::ChangeRank(int rank) {
  PlayClick();
  Queue(Format("Change_RANK_REQUEST {0}", user_data.user_id), &ClanChangeRankRequest::Send, user_data.user_id, rank);
}

void UIClanMemberMenu::OnKick() {
  PlayClick();
  Queue(Format("KICK_MEMBER_REQUEST {0}", user_data.user_id), &ClanLeaveRequest::SendKick, user_data.user_id);
}
