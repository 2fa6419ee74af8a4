/*
 * Three widgets of the clan's home screen: the button to join or apply, the sign of the war bonus,
 * and the chest. All of them read UIClan::panel_data when tapped, so they act on the clan shown at
 * that moment. The button and the chest queue requests; the button learns the outcome through
 * RequestAccess, which either announces the membership or marks the application as sent.
 */
#include "clan/home/ClanHomeWidgets.h"

#include "clan/home/UIClan.h"
#include "clan/requests/ClanRequest.h"
#include "clan/requests/MembershipRequests.h"
#include "clan/tasks/UIClanTasks.h"
#include "data/ArtCollection.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

void UIClanApplyBtn::Set() { SetDisable(UIClan::panel_data.send_in_req); }

void UIClanApplyBtn::SetDisable(bool state) {
  const ClanData& clan = UIClan::panel_data;
  apply_accepted = state;
  // Left as it was once an application is sent, since the button then neither shows nor uses it.
  // An invitation counts only if it comes from the clan on display.
  if (!state) accept_invite = clan.id == PanelData::current.clan_invite.clan_id;
  bool joinsAtOnce = accept_invite || clan.entryOpened();
  btn_label->SetTerm(state ? "Заявка отправлена" : joinsAtOnce ? "Вступить в клан" : "Подать заявку в клан");
  ClanControls::ShowAsUsable(*btn_sprite, *btn_label, !state);
}

void UIClanApplyBtn::OnClick() {
  // Keeps a second application from being queued while the first is pending.
  if (apply_accepted) return;
  PlayClick();
  if (accept_invite) Queue("INVITE_ACCEPT_REQUEST", &ClanAcceptDeclineInviteRequest::SendAccept);
  else Queue("JOINCLAN_REQUEST", &ClanJoinRequest::Send, UIClan::panel_data.id);
}

void UIClanApplyBtn::RequestAccess(int error) {
  // On an error the button stays usable, so the player can try again.
  if (error != 0) return;
  // Player must already reflect the answer here, or a member would be told that the application is
  // pending.
  if (Player::inClan()) {  // an open clan may have closed meanwhile, and the other way round
    // Who has left the valley meanwhile is told by `FollowMembership`.
    if (StateMachine::State() == GameState::Clan)
      UICommonDialog::Notice(Format(Loc::Get("Вы были приняты в клан 0"), UIClan::panel_data.name));
    return;
  }
  UICommonDialog::Notice(Loc::Get("Заявка отправлена на рассмотрение"));
  SetDisable(true);
}

void UIClanSignOfPower::Set(const ClanData& clan_data) {
  SetActive(clan_data.clanReward.buildLevel > 0);
  standartValue->SetText(Format("+{0}", clan_data.clanReward.buildLevel));
}

void UIClanSignOfPower::OnClick() {
  PlayClick();
  std::string text = Loc::Get("Знак Силы Подсказка 012");
  // A visitor doesn't see this line, as it speaks of the player's own part in the battle.
  if (UIClan::panel_data.userIsSlacker && UIClan::IsMyClan())
    text += "[br][DD0000]" + Loc::Get("Вы не получаете бонусы так как не участвовали в Битве Кланов");
  const ClanReward& won = UIClan::panel_data.clanReward;
  Bubble::Set(object(), Format(text, won.buildLevel, won.resource, won.place), 3, Bubble::UpLeft, {40, 70});
}

std::string UIClanChest::ArtOf(int chestLevel) {
  return ArtCollection::GetChestArt(Chest(Chest::CLAN, ClanData::GetChestArtId(chestLevel))).baseSprite;
}

int UIClanChest::WaitingArtId() { return ClanData::GetChestArtId(UIClan::panel_data.chestReward.chestLevel); }

void UIClanChest::Set() {
  const ClanData& clan = UIClan::panel_data;
  // A waiting reward goes before the present chest: with a reward of level 5 and a present level
  // of 2, the widget shows 5. The level is hidden below 1 unless a reward waits.
  bool isWaiting = clan.chestReward.Exists;
  int shown = isWaiting ? clan.chestReward.chestLevel : clan.chestLevel;
  level->SetText(std::to_string(shown));
  level->SetActive(isWaiting || shown >= 1);
  art->SetArt(ArtOf(shown));
  rays->SetActive(isWaiting);
  particles->SetActive(isWaiting);
}

void UIClanChest::OnClick() {
  if (!UIClan::IsMyClan()) return;
  // Takes the waiting reward instead of opening the tasks, and sends along the number of the
  // picture shown.
  if (UIClan::panel_data.chestReward.Exists)
    return Queue("CLAN_CHEST_REQUEST", &ClanRequest::SendTakeChestReward, 0, WaitingArtId());
  PlayClick();
  // Chosen before the state changes, so the tab is already set when the tasks open.
  PanelOf<UIClanTasks>()->tabForOpen = UIClanTasks::kChestTab;
  StateMachine::SetState(GameState::ClanTasks);
}
