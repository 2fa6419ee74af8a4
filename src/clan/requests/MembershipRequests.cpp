/*
 * Sends the calls that change or list who belongs to a clan, and carries the outcome to the
 * members, recruiting and profile panels. Where a kick or a new rank succeeds, the profile is
 * altered at once and the member list is then asked for again through the queue. Lists are filled
 * before their screen is opened, and callers can have a list refreshed without leaving the present
 * screen.
 */
#include "clan/requests/MembershipRequests.h"

#include "clan/home/NoClan.h"
#include "clan/home/UIClan.h"
#include "clan/people/UIClanMembers.h"
#include "clan/people/UIClanRecruit.h"
#include "net/Queue.h"
#include "net/Raised.h"
#include "profile/screen/UIProfileClanTools.h"
#include "shell/StateMachine.h"

namespace {

// The clan's id is read when the queued call runs, not when it is queued, so it is that of the
// clan held by `UIClan` at that time.
void RefreshMembers(const char* filter) {
  Queue(filter, [] { RequestOf<ClanMembersRequest>()->Send(UIClan::panel_data.id); });
}

}  // namespace

Routine ClanJoinRequest::Send(int id) {
  Answer answer = co_await Exchange(Post("/api/clan/joinToClan", {{"id", id}}), kWrite);
  // The player may have opened another clan while waiting. The button belongs to the clan on view,
  // so an answer about a different one must not touch it.
  if (answer && UIClan::panel_data.id == id) PanelOf<UIClan>()->apply_btn->RequestAccess(answer.GetInt("error"));
}

Routine ClanLeaveRequest::Send() {
  // Held until the routine ends, so `isLeaving` covers both the wait for the answer and the change
  // of screen.
  Raised leaving{isLeaving};
  Answer answer = co_await Exchange(Get("/api/clan/leaveClan"), kWriteResend);
  if (answer.Succeeded()) StateMachine::SetState(GameState::MainMenu);
}

Routine ClanLeaveRequest::SendKick(std::int64_t id) {
  Answer answer = co_await Exchange(Post("/api/clan/kickUser", {{"userId", id}}), kWriteResend);
  if (!answer) co_return;
  if (!answer.ContainsKey("error")) UIProfileClanTools::ApplyKickPlayer(id);
  // The list is asked for after a refusal too, since a refused kick may mean that the one shown is
  // out of date.
  RefreshMembers("UPDATE_MEMBERS_AFTER_KICK");
}

Routine ClanInviteRequest::Send(std::int64_t id) {
  Answer answer = co_await Exchange(Post("/api/clan/inviteUser", {{"userId", id}}), kWrite);
  if (answer.HasFailed()) UIProfileClanTools::ApplyRefusedInvitation(id);
}

Routine ClanAcceptDeclineInviteRequest::Process(ApiCall call) {
  Answer answer = co_await Exchange(std::move(call), kWrite);
  // Accepting and declining share this step: the clan opens only when the answer brings one.
  if (answer.ContainsKey("clan")) StateMachine::SetState(GameState::Clan);
}

Routine ClanWantListRequest::Send(bool data_only) {
  Answer answer = co_await Exchange(Get("/api/clan/wantList"), kRead);
  if (!answer) co_return;
  std::vector<ClanUser> wants = ReadList<ClanUser>(answer.GetArray("clanWants"));
  // Set by hand on the seekers alone, before both lists go to the same panel, so that it can tell
  // them from the players who are merely online.
  for (ClanUser& user : wants) user.want_to_clan = true;
  PanelOf<UIClanRecruit>()->SetFreeUsers(std::move(wants), ReadList<ClanUser>(answer.GetArray("online")));
  if (!data_only) StateMachine::SetState(GameState::ClanRecruit);
}

Routine ClanWantRequest::Send(int wantId) {
  Answer answer = co_await Exchange(Get("/api/clan/wantListAdd", {{"want", wantId}}), kWriteResend);
  // `wantId` 0 was a wish to be listed, so its failure shows the player as not searching; a failed
  // 1 shows them as searching again.
  if (answer.HasFailed()) PanelOf<UIClanYouAreNotIn>()->IsSearchingClan(wantId != 0);  // as it was before the tap
}

Routine ClanReceptionRequest::Send(bool data_only) {
  Answer answer = co_await Exchange(Get("/api/clan/reception"), kRead);
  if (!answer) co_return;
  PanelOf<UIClanRecruit>()->SetRequests(ReadList<ClanUser>(answer.GetArray("clanRequests")));
  if (!data_only) StateMachine::SetState(GameState::ClanRecruit);
}

Routine ClanRecruitAcceptRequest::Process(const char* path, std::int64_t id) {
  Answer answer = co_await Exchange(Post(path, {{"userId", id}}), kWrite);
  // Success needs no new list, because the panel drops the entry by its id.
  if (answer.Succeeded()) co_return PanelOf<UIClanRecruit>()->RemoveAndUpdate(id);
  // Whoever is still there must be seen again.
  if (auto list = ShownPanelOf<UIClanRecruit>()) list->SendActualRequest(UIClanRecruitMenu::selected_tab, true);
}

Routine ClanChangeRankRequest::Send(std::int64_t id, int rank_id) {
  Raised busy{in_process};
  Answer answer = co_await Exchange(Post("/api/clan/changeRank", {{"userId", id}, {"rankId", rank_id}}), kWriteResend);
  if (!answer) co_return;
  // The profile takes the new rank only if it was granted, but the members are asked for in both
  // cases.
  if (!answer.ContainsKey("error")) UIProfileClanTools::ApplyChangeRank(id, rank_id);
  RefreshMembers("UPDATE_MEMBERS_AFTER_RANK");
}

Routine ClanMembersRequest::Send(int id) {
  Answer answer = co_await Exchange(Get("/api/clan/members", {{"clanId", id}}), kReadResend);
  if (!answer) co_return;
  PanelOf<UIClanMembers>()->Set(ReadList<ClanUser>(answer.GetArray("clanMembers")));
  // A kick or a new rank given from a profile also leads here. The list is then renewed behind the
  // profile, which stays open.
  if (StateMachine::State() != GameState::Profile) StateMachine::SetState(GameState::ClanMembers);
}
