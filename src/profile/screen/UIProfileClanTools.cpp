/*
 * Picks the clan actions that an officer gets for the displayed player and sends them to the
 * server. Set copies the profile, and ToolsFor reduces both players' ranks to one layout of
 * buttons. The handlers work from that copy and queue requests; rank changes and kicks ask for
 * confirmation first. The static Apply methods take the outcome by player id: they go through
 * Change, which edits the record of the built profile panel and sets the panel again.
 */
#include "profile/screen/UIProfileClanTools.h"

#include "clan/ClanControls.h"
#include "clan/requests/MembershipRequests.h"
#include "net/Queue.h"
#include "profile/ProfileRequest.h"
#include "profile/screen/UIProfile.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Emphasis.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

namespace {

// Each value is one whole layout, so Set can compare against it and two layouts can't show
// together.
enum class Tools { None, Accept, Invite, UpAndKick, Down, DownAndUp };

// The order of the checks matters. Members of other clans drop out first, and a pending request to
// join wins over an invitation. Whoever reaches the switch is therefore in the officer's own clan,
// and only the ranks decide. A veteran, for example, gives a general Down but a leader DownAndUp.
Tools ToolsFor(const ProfileData& shown) {
  using enum Tools;
  const ClanUser& member = shown.clan_data;
  bool isLeader = Player::isClanLeader(), isGeneral = Player::isClanGeneral();
  if (!Player::isCanClanInvite() || (member.inClan() && member.clan_id != Player::clanUser.clan_id)) return None;
  if (shown.send_req_my_clan) return Accept;
  if (!member.inClan()) return Invite;
  switch (member.rank) {
    case ClanUser::Recruit: return UpAndKick;
    case ClanUser::Veteran: return isGeneral ? Down : DownAndUp;
    case ClanUser::General: return isLeader ? DownAndUp : isGeneral ? None : Down;
    // A leader can raise a marshal only while Player::TempUser() holds. Otherwise the second test
    // decides, which gives Down to an officer who isn't a general.
    case ClanUser::Marshal: return isLeader && Player::TempUser() ? DownAndUp : isGeneral ? None : Down;
    // Down on the leader's rank is what OnRankDown treats as the leader stepping down.
    case ClanUser::Leader: return isLeader ? Down : None;
    default: return None;
  }
}

void Confirm(std::string text, std::function<void()> onYes) {
  PlayClick();
  UICommonDialog::Confirm(std::move(text), std::move(onYes));
}

// Does nothing when the panel isn't built or shows another player by now, so a late answer can't
// alter the wrong profile.
void Change(std::int64_t id, const std::function<void(ClanUser&)>& change) {
  Ref<UIProfile> screen = BuiltPanelOf<UIProfile>();
  if (!screen || screen->panel_data.id != id) return;
  change(screen->panel_data.clan_data);
  screen->Set(screen->panel_data);
}

}  // namespace

void UIProfileClanTools::Set(const ProfileData& prof) {
  using enum Tools;
  // Has to come before SetDisableInvite below, which reads invited_clan_id from this copy.
  profile = prof;
  Tools tools = ToolsFor(prof);
  SetActive(tools != None);
  btn_apply->SetActive(tools == Accept);
  btn_invite->SetActive(tools == Invite);
  rank_block->SetActive(tools == UpAndKick || tools == Down || tools == DownAndUp);
  btn_rank_up->SetActive(tools == UpAndKick || tools == DownAndUp);
  btn_rank_down->SetActive(tools == Down || tools == DownAndUp);
  btn_kick->SetActive(tools == UpAndKick);
  btn_rank_up->position = {x_left, 0};
  // Alone, the button stands in the middle at 0; beside the raise button at -130 it moves to 130.
  btn_rank_down->position = {tools == Down ? 0 : x_right, 0};
  SetDisableInvite(prof.invited_clan_id != 0);
}

// The label depends on `profile` as well as on `state`: when disabled, it tells an invitation to
// the officer's own clan from one to another clan.
void UIProfileClanTools::SetDisableInvite(bool state) {
  invite_disabled = state;
  bool isOurs = profile.invited_clan_id == Player::clanUser.clan_id;
  btn_invite_lbl->SetTerm(!state ? "Пригласить в клан" : isOurs ? "Приглашение отправлено" : "Приглашен другим кланом");
  ClanControls::ShowAsUsable(*btn_invite, *btn_invite_lbl, !state);
}

void UIProfileClanTools::ApplyChangeRank(std::int64_t id, int new_rank) {
  Change(id, [&](ClanUser& member) { member.rank = new_rank; });
}

void UIProfileClanTools::ApplyKickPlayer(std::int64_t id) {
  Change(id, [](ClanUser& member) { member = {}; });
}

void UIProfileClanTools::ApplyRefusedInvitation(std::int64_t id) {
  // The empty change still sets the panel again. OnInvite marks only this component's copy, so
  // panel_data keeps the invited_clan_id from before the invitation.
  Change(id, [](ClanUser&) {});
}

void UIProfileClanTools::OnInvite() {
  if (invite_disabled) return;
  PlayClick();
  Queue("CLAN_INVITE_REQUEST", &ClanInviteRequest::Send, profile.id);
  // Noted without waiting for the answer, and before SetDisableInvite, which would otherwise name
  // another clan in the label. A second tap then stops at invite_disabled.
  profile.invited_clan_id = Player::clanUser.clan_id;
  SetDisableInvite(true);
}

void UIProfileClanTools::OnApplyRequest() {
  PlayClick();
  Queue("RECRUIT_ACCEPT_REQUEST", &ClanRecruitAcceptRequest::SendReception, profile.id);
  ProfileRequest::Open(profile.id, "PROFILE_AFTER_ACCEPT");
}

void UIProfileClanTools::OnRankUp() {
  if (ClanChangeRankRequest::in_process) return;
  int rank = profile.clan_data.NextRank();
  // The id and rank are captured by value, so a confirmation acts on the player and rank named in
  // the question even if `profile` has changed meanwhile.
  Confirm(Format(Loc::Get("Точно хотите повысить 0 до звания 1?"), profile.name, StringTools::GetClanRankName(rank)),
          [id = profile.id, rank] { Queue("Change_RANK_UP_REQUEST", &ClanChangeRankRequest::Send, id, rank); });
}

void UIProfileClanTools::OnRankDown() {
  using StringTools::GetClanRankName;
  if (ClanChangeRankRequest::in_process) return;
  // A leader who steps down goes straight to veteran instead of to PreviousRank, and gets a
  // question that names both ranks.
  bool stepsDown = Player::isClanLeader() && profile.clan_data.isLeader();
  int rank = stepsDown ? ClanUser::Veteran : profile.clan_data.PreviousRank();
  Confirm(stepsDown ? Format(Loc::Get("Вы потеряете звание 0 и будете понижены до звания 1"),
                             Emphasis::Lack(GetClanRankName(ClanUser::Leader)), GetClanRankName(rank))
                    : Format(Loc::Get("Точно хотите понизить 0 до звания 1?"), profile.name, GetClanRankName(rank)),
          [id = profile.id, rank] { Queue("Change_RANK_DOWN_REQUEST", &ClanChangeRankRequest::Send, id, rank); });
}

void UIProfileClanTools::OnKick() {
  Confirm(Format(Loc::Get("Точно хотите выгнать игрока 0?"), profile.name),
          [id = profile.id] { Queue("KICK_MEMBER_REQUEST", &ClanLeaveRequest::SendKick, id); });
}
