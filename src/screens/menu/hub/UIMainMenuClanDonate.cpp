/*
 * Shows the request for gold and sends the gift. Set raises needToShow and, while it is up, fills
 * and shows the window; Close lowers it, so a refusal and a gift both end the asking.
 */
#include "screens/menu/hub/UIMainMenuClanDonate.h"

#include "app/hud/CommonPanelHeader.h"
#include "base/Format.h"
#include "clan/requests/ManagementRequests.h"
#include "data/ArtCollection.h"
#include "data/Player.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shop/UINeedResources.h"
#include "text/Loc.h"

void UIMainMenuClanDonate::Set(bool isShow) {
  // The wish is sticky: after one Set(true) or ShowNextTime, even Set(false) shows the window
  // until Close.
  needToShow = needToShow || isShow;
  if (!needToShow) return object().SetActive(false);
  std::string amount = Format("[img=28]#GOLD#[/img][img=4]#SPACE#[/img]{0}", gold);
  auto centred = [&](const char* term) { return Format("[center]" + Loc::Get(term) + "[/center]", amount); };
  text->GenerateLabelObjects(centred("Помоги своему клану пополнив казну на 0"));
  donate->GenerateLabelObjects(centred("Пополнить 0"));
  clanCrest->SetArt(ArtCollection::GetCrestAvatar(Player::clanUser.avatar_id));
  object().SetActive(true);
}

void UIMainMenuClanDonate::Close() {
  needToShow = false;
  object().SetActive(false);
}

void UIMainMenuClanDonate::OnClose() {
  PlayClose();
  Close();
}

void UIMainMenuClanDonate::OnReject() {
  PlayClick();
  Close();
}

void UIMainMenuClanDonate::OnDonate() {
  if (PanelData::current.gold < gold) {
    object().SetActive(false);  // it asks again with the next look at the clan
    return UINeedResources::INeedGold();
  }
  AudioManager::Play(AudioList::ShopBuy);
  // The header counts down at once, before the server has answered the request queued below.
  CommonPanelHeader::AnimatedGoldUpdate(-gold, false);
  Queue("DONATE_CLAN_GOLD", &ClanBankRequest::SendGold, gold);
  Close();
}
