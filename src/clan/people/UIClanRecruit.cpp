/*
 * Shows officers one of two lists of players and sends their decisions. The static selected_tab
 * says which list it is, and the screen, its rows and the incoming lists all go by it.
 * SendActualRequest empties the list, selects the tab and queues the request; the answer comes in
 * through SetRequests or SetFreeUsers and ends in SetList, which lays out everything. The last
 * list is kept in full_list_copy, so that one player can be taken out without asking the server
 * again.
 */
#include "clan/people/UIClanRecruit.h"

#include <algorithm>

#include "base/Format.h"
#include "clan/requests/MembershipRequests.h"
#include "data/ArtCollection.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/Taps.h"

namespace {

bool ShowsApplications() { return UIClanRecruitMenu::selected_tab == UIClanRecruitMenu::kApplications; }
bool ShowsFreePlayers() { return UIClanRecruitMenu::selected_tab == UIClanRecruitMenu::kFreePlayers; }

}  // namespace

void UIClanRecruit::Enable() {
  // Opening starts the full wait, so that OnFrame doesn't ask again at once.
  upd_timer = update_interval;
  my_scroll_view->Reset();
}

void UIClanRecruit::OnFrame() {
  // SendActualRequest sets the timer anew, which keeps this from firing on every frame after the
  // first.
  if (upd_timer < 0) SendActualRequest(UIClanRecruitMenu::selected_tab, true);
}

void UIClanRecruit::SendActualRequest(int tab, bool data_only) {
  // This goes through SetList, which hides the loading sign and shows "nobody" for an empty list.
  // The two lines below turn both round, so they must come after it.
  RemoveAll();
  loading->SetActive(true);
  nobody->SetActive(false);
  // The two checks below read selected_tab, so the tab must be selected first.
  menu->SelectTab(tab);
  if (ShowsFreePlayers()) Queue("OPEN_CLAN_WANTSLIST", &ClanWantListRequest::Send, data_only);
  if (ShowsApplications()) Queue("OPEN_CLAN_REQUESTSLIST", &ClanReceptionRequest::Send, data_only);
  upd_timer = update_interval;
}

void UIClanRecruit::SetRequests(std::vector<ClanUser> users_requests) {
  if (ShowsApplications()) SetList(std::move(users_requests), true);
}

void UIClanRecruit::SetFreeUsers(std::vector<ClanUser> wants_users, const std::vector<ClanUser>& wo_clan_users) {
  if (!ShowsFreePlayers()) return;
  // The order matters: SetList puts a heading once, before the first row of its kind, so mixed
  // rows would end up under the wrong one.
  wants_users.insert(wants_users.end(), wo_clan_users.begin(), wo_clan_users.end());
  SetList(std::move(wants_users), false);
}

void UIClanRecruit::RemoveAndUpdate(std::int64_t id) {
  // A copy, because SetList replaces full_list_copy. An id that isn't in it just lays the same
  // rows out again.
  std::vector<ClanUser> others = full_list_copy;
  std::erase_if(others, [&](const ClanUser& user) { return user.user_id == id; });
  SetList(std::move(others), ShowsApplications());
}

void UIClanRecruit::RemoveAll() { SetList({}, ShowsApplications()); }

void UIClanRecruit::SetList(std::vector<ClanUser> full_list, bool req) {
  full_list_copy = std::move(full_list);
  for (Object* hidden : {list_title_1.get(), list_title_2.get(), loading.get()}) hidden->SetActive(false);
  nobody->SetActive(full_list_copy.empty());
  const bool canDecline = req && !full_list_copy.empty();
  decline_btn->SetActive(canDecline);
  decline_btn_widget->SetActive(canDecline);
  for (ClanUser& user : full_list_copy) user.want_to_clan |= req;

  float last_PosY = start_PosY;
  auto addLine = [&](Object& line) {
    // Headings and rows take the same step down: the first line stands at 255, the second at 175.
    line.position = {0, last_PosY};
    last_PosY -= Y_delta;
  };
  items.Show(full_list_copy, [&](UIClanRecruit_Item& row, const ClanUser& user) {
    // All headings were hidden above, so an inactive one hasn't been placed in this pass.
    // Applications get no heading.
    if (Object& heading = user.want_to_clan ? *list_title_1 : *list_title_2; !req && !heading.IsActive()) {
      heading.SetActive(true);
      addLine(heading);
    }
    addLine(row.object());
    row.Set(user);
  });
  // The button follows the last line: after 3 applications it stands at 255 - 3 * 80 = 15.
  addLine(*decline_btn_widget);
  my_scroll_view->Reset();
}

void UIClanRecruit::OnDeclineAll() {
  PlayClick();
  Queue("RECRUIT_DECLINE_ALL_REQUEST", &ClanRecruitAcceptRequest::ClearReception, ClanRecruitAcceptRequest::kEverybody);
  RemoveAll();
}

void UIClanRecruit::OnClose() { Taps::CloseTo({GameState::Clan, GameState::ClanAbout}); }

void UIClanRecruitMenu::SelectTab(int num) {
  ShowTab(num);
  selected_tab = num;
  SaveManager::SetSaveInt(SaveManager::Keys::ClanReqruitTab, num);
}

void UIClanRecruitMenu::Choose(int num) {
  if (selected_tab == num) return;
  PlayClick();
  SelectTab(num);
  PanelOf<UIClanRecruit>()->SendActualRequest(num);
}

void UIClanRecruit_Item::Set(const ClanUser& member) {
  my_data = member;
  name_label->SetText(member.name);
  level_label->SetText(Format(Loc::Get("0 уровень"), member.level));
  avatar->SetArt(ArtCollection::GetPlayerAvatar(member.avatar_id));
  ClanControls::ShowLeague(*league, *legend, member.league);
  BuildButtons(member);
  // Whoever is taken or declined, the others move up under the finger.
  for (const Ref<Object>& sign : {plus, minus}) sign->Get<Button>()->choice = std::to_string(member.user_id);
}

// For an application plus stands at 140, minus at 215 and the league at 140 - 80 = 60. Among free
// players plus moves to 215 and the league to 135; without a plus the league itself takes 215.
void UIClanRecruit_Item::BuildButtons(const ClanUser& member) {
  bool canTake = ShowsApplications() || member.want_to_clan;
  plus->position.x = ShowsApplications() ? l_btn_x : r_btn_x;
  plus->SetActive(canTake);
  minus->position.x = r_btn_x;
  minus->SetActive(ShowsApplications());
  leagueTransfom->position.x = canTake ? plus->position.x - deltaLeague_x : r_btn_x;
}

void UIClanRecruit_Item::OnTake() {
  using Request = ClanRecruitAcceptRequest;
  PlayClick();
  Queue(Format("RECRUIT_ACCEPT_REQUEST {0}", my_data.user_id),
        ShowsApplications() ? &Request::SendReception : &Request::SendInWant, my_data.user_id);
}

void UIClanRecruit_Item::OnDecline() {
  PlayClick();
  // This id means all applications to ClearReception, as in OnDeclineAll, so a single row must not
  // send it.
  if (my_data.user_id != ClanRecruitAcceptRequest::kEverybody)
    Queue(Format("RECRUIT_DECLINE_REQUEST {0}", my_data.user_id), &ClanRecruitAcceptRequest::ClearReception,
          my_data.user_id);
}

void UIClanRecruit_Item::OnItem() { ClanControls::OpenProfile(my_data.user_id); }
