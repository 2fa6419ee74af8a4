/*
 * Shows the avatars on offer and lets the player take one, for gold or free. Open() empties the
 * list and queues the request; its answer fills `avatars` and calls Set(), which builds the rows,
 * places them and selects the current avatar. SelectAvatar() leaves `Selected` and `Price` for
 * OnBuy() to act on.
 */
#include "screens/menu/settings/UIChangeAvatar.h"

#include <algorithm>
#include <array>

#include "app/hud/CommonPanelHeader.h"
#include "base/Format.h"
#include "data/ArtCollection.h"
#include "net/Queue.h"
#include "profile/ProfileRequest.h"
#include "screens/menu/settings/SettingsRequests.h"
#include "screens/menu/settings/UIMainMenuSettings.h"
#include "shell/AudioManager.h"
#include "shop/UINeedResources.h"
#include "text/Loc.h"

namespace {

constexpr std::array<float, 4> kRowPositions{-180, -60, 60, 180};
constexpr float kRowHeight = 134;

}  // namespace

void UIAvatar::Set(const UserAvatar& avatar, std::function<void(int)> selectAction) {
  userAvatar = avatar;
  avatarSprite->SetArt(ArtCollection::GetPlayerAvatar(avatar.id));
  avatarSprite->onTap.Set([id = avatar.id, selectAction] {
    PlayClick();
    selectAction(id);
  });
  // Needs `userAvatar` from above: until it is set, GetPrice() falls back to 30 and the face
  // counts as locked.
  price->SetActive(!IsUnlocked());
  price->Set("icons/gold", avatar.price);
}

void UIChangeAvatar::Open() {
  SetWindowActive(true);
  wait->SetActive(true);
  buttonContainer->SetActive(false);
  avatarsList.Show(std::vector<UserAvatar>(), [](UIAvatar&, const UserAvatar&) {});
  Queue("Avatars", &AvatarsRequest::Send);
}

void UIChangeAvatar::Set() {
  // The answer may come after the page was closed; the list is kept, but nothing is drawn.
  if (!IsOpen() || avatars.empty()) return;
  wait->SetActive(false);
  avatarsList.Show(avatars, [this](UIAvatar& item, const UserAvatar& avatar) {
    item.Set(avatar, [this](int id) { SelectAvatar(id); });
  });
  PlaceAvatars();
  SelectAvatar(PanelData::current.avatarId);
}

void UIChangeAvatar::PlaceAvatars() {
  int columns = static_cast<int>(kRowPositions.size());
  // Four to a row: entry 5 gets column 1 and row 1, so x is -60 and y is -134.
  for (int i = 0; i < avatarsList.Count(); ++i)
    avatarsList.At(i).object().position = {kRowPositions[i % columns], -kRowHeight * static_cast<float>(i / columns)};
  scrollView->ResetSoon();
}

void UIChangeAvatar::SelectAvatar(int id) {
  Selected = std::max(0, id);
  // Stays 0 if no entry has this id, so the price of the last selection can't linger.
  Price = 0;
  for (int i = 0; i < avatarsList.Count(); ++i) {
    UIAvatar& item = avatarsList.At(i);
    bool isSelected = item.GetId() == Selected;
    item.SetBorderColor(isSelected ? borderActiveColor : borderColor);
    if (isSelected) Price = item.GetPrice();
  }
  buttonTextBB->Set("icons/gold", Format(Loc::Get("Сменить за 0"), Price));
  buttonTextBB->SetActive(Price != 0);
  buttonText->SetActive(Price == 0);
  buttonContainer->SetActive(Selected != PanelData::current.avatarId);
}

void UIChangeAvatar::OnBuy() {
  if (PanelData::current.gold < Price) {
    SetWindowActive(false);
    UINeedResources::INeedGold();
    return;
  }
  AudioManager::Play(Price < 1 ? AudioList::ActionClick : AudioList::ShopBuy);
  if (Price > 0) CommonPanelHeader::AnimatedGoldUpdate(-Price, false);
  // The new face shows in the settings at once, without waiting for the server's answer.
  QueueChoice("Profile_Change_Avatar", &ProfileRequest::SendAvatar, Selected);
  settingsMenu()->SetAvatar(Selected);
  SetWindowActive(false);
}
