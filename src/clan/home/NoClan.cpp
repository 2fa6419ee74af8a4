/*
 * Runs the screen of a player without a clan and the window in which one is founded. A tap on the
 * search button changes the local flag at once and queues the choice, while Set and WasTakenIn
 * bring in what the server knows and settle that flag. Whichever way the player gets into a clan
 * from this screen, ClanWasFound opens it. Founding takes its price from Set, checks it in OnBuy
 * and ends in CreateSuccess or CreateError.
 */
#include "clan/home/NoClan.h"
#include "data/PanelData.h"

#include "clan/home/UIClan.h"
#include "clan/requests/ClanRequest.h"
#include "clan/requests/ManagementRequests.h"
#include "clan/requests/MembershipRequests.h"
#include "data/ArtCollection.h"
#include "data/Player.h"
#include "net/Queue.h"
#include "profile/ratings/UIRating.h"
#include "shell/AudioManager.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "shop/UINeedResources.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"

namespace {

constexpr const char* kSeek = "CLAN_WANT_REQUEST";

void TellOfSearch(const char* term) {
  UICommonDialog::ShowDialog(
      {.text = Loc::Get(term), .auto_close = true, .show_close_button = true, .delayBeforeClose = 3});
}

}  // namespace

void UIClanYouAreNotIn::Set(bool isSearching) {
  if (ActionManager::HasRequest(kSeek)) return;  // the player has chosen otherwise since
  // A search that was running here and is over on the server has ended one way or the other, and
  // the player's own clan tells which. This has to come before IsSearchingClan, which overwrites
  // the old flag.
  if (isSearchingClan && !isSearching) ClanWasFound(Player::inClan());
  IsSearchingClan(isSearching);
}

void UIClanYouAreNotIn::IsSearchingClan(bool value) {
  want_btn->SetArt(ArtCollection::GetButton(value ? 2 : 0));
  ShowCaption(value);
  isSearchingClan = value;
}

void UIClanYouAreNotIn::SetDisableWantBtn(bool state) {
  want_btn_disabled = state;
  ShowCaption(state);
}

void UIClanYouAreNotIn::ShowCaption(bool isSearching) {
  want_lbl->color = isSearching ? want_lbl_c_0 : want_lbl_c_1;
  want_lbl->SetTerm(isSearching ? "Идет поиск клана" : "Хочу в клан");
  want_loading->SetActive(isSearching);
}

void UIClanYouAreNotIn::ClanWasFound(bool found) {
  if (found) ClanRequest::Open("CLAN_REQUEST", 0);
  else TellOfSearch("Клан не найден, попробуйте позже");
}

void UIClanYouAreNotIn::WasTakenIn() {
  // Clearing the flag first keeps a later Set(false) from announcing the same find again.
  IsSearchingClan(false);
  // A player who is on another screen by now is not pulled away from it.
  if (StateMachine::State() == GameState::ClanYouAreNotIn) ClanWasFound(true);
}

void UIClanYouAreNotIn::OnEnabled() {
  nextCheck = kCheckEvery;
  if (Player::inClan()) ClanWasFound(true);  // while a new one was being named
}

void UIClanYouAreNotIn::OnFrame() {
  if (nextCheck.Every(kCheckEvery)) Queue("CLAN_REQUEST_SEARCHING_UPDATE", &ClanRequest::Send, 0, true);
}

void UIClanYouAreNotIn::OnClanWant() {
  PlayClick();
  IsSearchingClan(!isSearchingClan);
  // The flag is already flipped here, so a tap that starts a search sends 0 and a tap that stops
  // one sends 1.
  QueueChoice(kSeek, &ClanWantRequest::Send, isSearchingClan ? 0 : 1);
  if (!isSearchingClan) TellOfSearch("Поиск остановлен");
}

void UIClanYouAreNotIn::OnClanRaiting() {
  PlayClick();
  UIRating::Open(UIRating::kClans);
}

void UIClanYouAreNotIn::OnClanCreate() {
  PlayClick();
  StateMachine::SetState(GameState::ClanCreate);
}

void UIClanYouAreNotIn::OnClose() {
  using enum GameState;
  Taps::CloseTo({MainMenu, Exploration, FightPvPWait_v02, FightTournament, Clan, ChampionshipEnter});
}

// Each opening starts with a clan that is open for all, whatever was picked before. The typed name
// is cleared only after a success, so a refused one can be corrected.
void UIClanCreate::OnEnabled() { type_toggle->SetValue(true, false); }

void UIClanCreate::Set(int price) {
  clan_price = price;
  name_input->SetHint(Loc::Get("Введите название"));
  price_label->GenerateLabelObjects(Format(Loc::Get("Создать клан за 0"), FormatStringTool::ToStringWithSpaces(price)));
}

void UIClanCreate::OnBuy() {
  // Gold equal to the price is enough: with 500 of each the request goes out, with 499 the offer
  // of gold comes up instead.
  if (PanelData::current.gold < clan_price) return UINeedResources::INeedGold();
  Queue("CLAN_CREATE_REQUEST", &ClanCreateRequest::Send, name_input->Text(),
        type_toggle->Value() ? ClanData::kOpenForAll : ClanData::kByApplication);
}

void UIClanCreate::CreateSuccess(ClanData clan) {
  name_input->SetText("");
  // The valley gets the new clan before the state changes, so that it doesn't come up with the
  // clan visited last.
  PanelOf<UIClan>()->Set(std::move(clan));
  StateMachine::SetState(GameState::Clan);
}

void UIClanCreate::CreateError(int error) {
  if (!Player::inClan()) return ClanControls::ExplainNameError(error);
  // Another clan has taken the player in meanwhile. That is told in place of the refusal.
  UICommonDialog::Tell(Format(Loc::Get("Вы были приняты в клан 0"), Player::clanUser.clan_name));
  OnClose();
}
void UIClanCreate::OnTypeToggle() { PlayClick(); }

void UIClanCreate::OnInfo() {
  PlayClick();
  ClanControls::Explain("Подсказка_вступление_в_клан", Bubble::UpLeft);
}

void UIClanCreate::OnClose() { StateMachine::SetState(StateHistory::GetLastState({GameState::ClanYouAreNotIn})); }
