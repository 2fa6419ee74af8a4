/*
 * Fills the window with a clan's figures from UIClan::panel_data, and runs the one in which a
 * message to the members is written. Most buttons here pass the tap on to the valley's right menu,
 * so that both places lead to the same requests. Set has to run before the window is shown, as
 * nothing here refreshes it on opening.
 */
#include "clan/home/UIClanAbout.h"

#include "clan/home/UIClan.h"
#include "clan/people/UIClanStatistic.h"
#include "clan/requests/ManagementRequests.h"
#include "data/ArtCollection.h"
#include "data/Player.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "text/Times.h"
#include "ui/toolkit/controls/Taps.h"

void UIClanAbout::Set() {
  using FormatStringTool::ToStringWithSpaces;
  const ClanData& clan = UIClan::panel_data;
  name->SetText(clan.name);
  level->SetText(Format(Loc::Get("0 ур"), ToStringWithSpaces(clan.level)));
  crest->SetArt(ArtCollection::GetCrestAvatar(clan.avatar_id));
  silver->SetText(ClanControls::Amount(clan.silver));
  gold->SetText(ClanControls::Amount(clan.gold));
  exp->SetText(Format("{0} / {1}", ToStringWithSpaces(clan.exp), ToStringWithSpaces(clan.exp_next)));
  DateTime founded = TimeTools::GetDateTimeFromTimestamp(clan.created_time);
  foundation->SetText(Format("{0}: {1} {2} {3}", Loc::Get("Основан"), founded.Day(),
                             StringTools::MonthShort(founded.Month()), founded.Year()));
  // Silver and gold are filled in for any clan, but the block that holds them shows only to its
  // own members.
  resources_block->SetActive(UIClan::IsMyClan());
  BuildButtonList();
}

void UIClanAbout::BuildButtonList() {
  int count = ClanControls::Stack(buttons, Ypos_delta,
                                  {{"generals", Player::isCanClanInvite()}, {"my_clan", UIClan::IsMyClan()}});
  // Stack returns how many buttons are shown, and the frame grows with them: five buttons give 5 *
  // 80 + 340 = 740.
  frame->SetHeight(count * Ypos_delta + 340);
}

void UIClanAbout::OnMembers() {
  PlayClick();
  PanelOf<UIClan>()->right_menu->OnRightMembers();
}

void UIClanAbout::OnStatistic() {
  PlayClick();
  PanelOf<UIClanStatistic>()->SendActualRequest();
}

void UIClanAbout::OnRecruit() {
  PlayClick();
  PanelOf<UIClan>()->right_menu->OnRightRecruit();
}

// No click is played here, because OnRightAd plays it.
void UIClanAbout::OnAds() { PanelOf<UIClan>()->right_menu->OnRightAd(); }

void UIClanAbout::OnHistory() {
  Taps::Queue("CLAN_HISTORY_REQUEST",
              [] { RequestOf<ClanHistoryRequest>()->Send(UIClan::panel_data.id, 0, true, false); });
}

void UIClanAbout::OnClose() { ClanControls::CloseToClan(); }

void UIClanAdvert::OnEnabled() {
  HearWhileShown(inputField->onChange, [this] { OnInputChange(); });
  // The listener hears only later changes, so the count for the text already in the field is set
  // once by hand.
  OnInputChange();
}

void UIClanAdvert::OnInputChange() { symbolsLabel->SetText(ClanControls::CharactersLeft(*inputField)); }

void UIClanAdvert::OnSend() {
  // The window closes at once and doesn't wait for the server's answer.
  Close();
  PlayClick();
  Queue("CLAN_ADVERT_REQUEST", &ClanAdvertRequest::Send, inputField->Text());
}

void UIClanAdvert::OnClose() { ClanControls::CloseToClan(); }
void UIClanAdvert::Close() { StateMachine::SetState(GameState::Clan); }
