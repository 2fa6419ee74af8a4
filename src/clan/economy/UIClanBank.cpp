/*
 * Shows the clan's treasury and takes the player's deposits. A tap on one of the fixed sums opens
 * the sum window with that sum filled in; the player may change it, and OnSubmit checks it again
 * before queueing the request. Two stores are involved: the clan's silver and gold are what is
 * displayed, while the player's own purse decides which buttons look affordable.
 */
#include "clan/economy/UIClanBank.h"
#include "data/PanelData.h"

#include "base/Cause.h"
#include "base/Numbers.h"
#include "clan/home/UIClan.h"
#include "clan/people/UIClanStatistic.h"
#include "clan/requests/ManagementRequests.h"
#include "data/ArtCollection.h"
#include "data/Player.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "shop/UINeedResources.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/HelpData.h"

namespace {

// A reference, not a copy, so each check reads the purse as it is at that moment.
const PanelData& purse = PanelData::current;

// Gold must fit both the purse and the clan limit: with 500 gold and a limit of 50, a sum of 100
// is refused.
bool CanGiveGold(int count) { return purse.gold_clan_limit >= count && purse.gold >= count; }

}  // namespace

void UIClanBank::Open() {
  PanelOf<UIClanBank>()->Set();
  StateMachine::SetState(GameState::ClanTreasury);
}

// A sum window left open earlier doesn't reappear with the bank.
void UIClanBank::OnEnabled() { sum_input->SetActive(false); }

void UIClanBank::Set(const ClanData* data) {
  const ClanData& clan = data ? *data : UIClan::panel_data;
  crest_spr->SetArt(ArtCollection::GetCrestAvatar(clan.avatar_id));
  silver_lbl->SetText(ClanControls::Amount(clan.silver));
  gold_lbl->SetText(ClanControls::Amount(clan.gold));
  SetSilverButtons();
  SetGoldButtons();
}

void UIClanBank::SetSilverButtons() {
  // num runs along with the prices, so button 0 belongs to the first price.
  for (int num = 0; int price : silver_prices) SetDisableButton(false, num++, purse.silver < price);
}

void UIClanBank::SetGoldButtons() {
  for (int num = 0; int price : gold_prices) SetDisableButton(true, num++, !CanGiveGold(price));
}

// Changes just colours and text; the button can still be tapped, and the tap handlers do their own
// checks. It also writes the price, so a button has no sum until this has run.
void UIClanBank::SetDisableButton(bool gold, int num, bool state) {
  (gold ? btn_gold_sprs : btn_silver_sprs).at(num)->color = state ? sprite_disabled : sprite_enabled;
  Label& label = *(gold ? btn_gold_lbls : btn_silver_lbls).at(num);
  label.color = state ? label_disabled : label_enabled;
  label.SetText(FormatStringTool::ToStringWithSpaces((gold ? gold_prices : silver_prices).at(num)));
}

void UIClanBank::AnimateSilver() { silver_lbl->object().GetOrAdd<TweenScale>().Restart(); }
void UIClanBank::AnimateGold() { gold_lbl->object().GetOrAdd<TweenScale>().Restart(); }

void UIClanBank::OfferSilver(int sum) {
  if (purse.silver >= sum) AskForSum(false, sum);
}

void UIClanBank::OfferGold(int sum) {
  if (purse.gold_clan_limit >= sum) AskForSum(true, sum);
}

// Filled before it is shown, so the sum and currency of the last deposit aren't seen.
void UIClanBank::AskForSum(bool gold, int def) {
  sum_input->Set(gold, def);
  sum_input->SetActive(true);
  PlayClick();
}

void UIClanBank::OnInfo() { Taps::Help("information_clanBank", "Казна", HelpData::clanBankInfoServer); }

void UIClanBank::OnStat() {
  PlayClick();
  PanelOf<UIClanStatistic>()->SendActualRequest();
}

void UIClanBank::OnClose() {
  UIClan::ResendClanData();
  ClanControls::CloseToClan();
}

void UIClanBankSumInput::Set(bool gold, int def) {
  isGold = gold;
  info_obj->SetActive(gold);
  count_label->SetText(std::to_string(def));
  title_label->SetTerm(gold ? "Внести золото?" : "Внести серебро?");
  frame->SetHeight(gold ? 348 : 245);
  frame->object().position.y = gold ? 0 : 82;  // no sum lies under its button, where a hasty finger taps again
  // The rest concerns the gold limit, whose block is hidden for silver.
  if (!gold) return;
  std::string limit = Format(Loc::Get("Лимит: 0 золота"), FormatStringTool::ToStringWithSpaces(purse.gold_clan_limit));
  info_label->SetText(limit + ". " + Loc::Get("Подсказка_внести_золото_в_клан"));
}

void UIClanBankSumInput::OnSubmit() {
  if (Player::clanUser.probation)
    return ClanControls::Explain("Пополнять казну могут игроки, прошедшие испытательный срок");
  // Text that isn't a number counts as 0. Like a negative sum it is dropped without a word, and
  // the window stays open for another try.
  int count = ParseInt(count_label->Text()).value_or(0);
  if (count <= 0) return;
  if (isGold && !CanGiveGold(count)) return UINeedResources::INeedGold();
  if (!isGold && purse.silver < count) return UINeedResources::INeedSilver(0);
  // The window closes with the tap, so each tap here means a deposit of its own.
  Queue(Format("GIVE_CLAN_{0} {1}", isGold ? "GOLD" : "SILVER", Cause::Current()),
        isGold ? &ClanBankRequest::SendGold : &ClanBankRequest::SendSilver, count);
  AudioManager::Play(AudioList::ShopBuy);
  SetActive(false);
}
