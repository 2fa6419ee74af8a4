/*
 * Offers a new name, free or for gold, and waits for the server's word. OnBuy() queues the request
 * and leaves the window open; Success() closes it unless another name has been typed meanwhile,
 * and SetError() shows what went wrong.
 */
#include "screens/menu/settings/UIChangeName.h"

#include "base/Utf8.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "net/Queue.h"
#include "profile/ProfileRequest.h"
#include "screens/menu/settings/UIMainMenuSettings.h"
#include "shell/AudioManager.h"
#include "shop/UINeedResources.h"
#include "text/Loc.h"

void UIChangeName::OnEnabled() {
  error_label->SetActive(false);
  inputField->Propose(Player::name_static);
  inputField->Select(true);
  SetButton(Player::canChangeNameFree);
}

void UIChangeName::SetButton(bool isFree) {
  freeLabel->SetActive(isFree);
  freeLabel->SetText(utf8text::Upper(Loc::Get("Бесплатно")));
  priceLabelHolder->SetActive(!isFree);
  priceLabel->SetText(std::to_string(PRICE));
}

void UIChangeName::OnBuy() {
  const std::string& name = inputField->Text();
  // One free change covers one name: while `askedFree` holds "Fox", "Fox" may be sent again, but
  // "Owl" counts as paid. The first tap then just shows the price of 100, and the second checks
  // the gold and sends.
  bool isFree = Player::canChangeNameFree && (askedFree.empty() || askedFree == name);
  if (!isFree && freeLabel->object().IsActive()) return SetButton(false);  // there was but one: the price is seen first
  if (isFree) askedFree = name;
  if (!isFree && PanelData::current.gold < PRICE) {
    Close();
    UINeedResources::INeedGold();
    return;
  }
  Queue("Profile_Change_Name", &ProfileRequest::SendName, name);
}

void UIChangeName::Success(const std::string& name) {
  AudioManager::Play(AudioList::ShopBuy);
  settingsMenu()->SetName(name);
  if (inputField->Text() == name) Close();
  else SetButton(Player::canChangeNameFree);
}

void UIChangeName::SetError(const std::string& error) {
  error_label->SetText(error);
  error_label->SetActive(true);
  SetButton(Player::canChangeNameFree);
}
