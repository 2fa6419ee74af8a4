/*
 * Ties the season's buttons to its shop: one asks for test hearts, the other checks the balance
 * and requests a pack of keys.
 */
#include "events/valentine/UIValentine.h"

#include "events/valentine/ValentineRequest.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

void UIValentine::OnAdminGetHearts() {
  AudioManager::Play(AudioList::ShopBuy);
  ValentineShopData::AdminGetTokens();
}

void UIValentineKeys_Item::OnBuy() {
  const auto& shop = PanelOf<UIValentine>()->data;
  // A shop that hasn't loaded counts as too few hearts.
  Buy(shop && shop->Tokens.Amount >= pack.price, Loc::Get("У вас не хватает сердечек!"), "VALENTINE_BUY_KEYS",
      [id = pack.id] { RequestOf<ValentineRequest>()->SendChangeHearts(id); });
}
