/*
 * Keeps one expired premium in a static field and offers it again in a popup. `Set` stores it,
 * `ShowLastPremium` opens the window once the game is in a fitting state, and the button handlers
 * go through `Take`, which closes the window and empties the field. So the first answer ends the
 * offer, whichever button gave it.
 */
#include "shop/UIPremiumEnd.h"

#include <utility>

#include "base/Format.h"
#include "data/Lessons.h"
#include "data/PanelData.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "shop/ShopMainRequest.h"
#include "shop/UINeedResources.h"
#include "shop/screen/UIShop_v02.h"
#include "text/Loc.h"
#include "ui/toolkit/objects/GameTools.h"

void UIPremiumEnd::Set(const JSONObject& premium) {
  PremiumInfo ended(premium);
  // The old offer goes even if the new one has no prices. `Show` reads the front of the price list
  // unchecked, so an empty list must not be stored.
  lastPremium.reset();
  if (!ended.price_list.empty()) lastPremium = std::move(ended);
}

void UIPremiumEnd::ShowLastPremium() {
  if (PanelData::current.premium_id != 0) lastPremium.reset();  // bought anew before the player came to the map
  GameState state = StateMachine::State();
  if (!lastPremium || Lessons::IsRunning() || (state != GameState::Exploration && state != GameState::RaidSquad) ||
      StateMachine::PanelPool()->IsShown("UINewLevel"))
    return;
  if (auto window = instance()) window->Show();
}

void UIPremiumEnd::Show() {
  constexpr int kCheapBravery = 1, kCheapHeroism = 75;
  const PremiumInfo::Prices& offer = lastPremium->price_list.front();
  bool isHeroism = lastPremium->IsHeroism();
  GameTools::SetObjActive(obj_heroism, isHeroism);
  GameTools::SetObjActive(obj_brave, !isHeroism);

  // The first price alone decides which text is shown. Heroism at 75 gives `terms[1][1]`, Bravery
  // at any price but 1 gives `terms[0][0]`.
  bool isCheap = offer.price == (isHeroism ? kCheapHeroism : kCheapBravery);
  const char* terms[2][2] = {{"Действие Храбрости закончилось", "Действие Храбрости закончилось со скидкой"},
                             {"Действие Героизма закончилось", "Действие Героизма закончилось со скидкой"}};
  Open();
  text->GenerateLabelObjects(Format(Loc::Get(terms[isHeroism][isCheap]), lastPremium->exp_bonus,
                                    isCheap ? offer.price : offer.price_discount));
  price->Set("icons/gold", offer.price);
}

// A second call finds the field empty and gives a default `PremiumInfo`, which is why
// `OnBuyPremium` checks the price list.
PremiumInfo UIPremiumEnd::Take() {
  Deactivate();
  return std::exchange(lastPremium, std::nullopt).value_or(PremiumInfo());
}

void UIPremiumEnd::OnPremiumInfo() {
  bool isHeroism = Take().IsHeroism();
  Queue("premium_info_from_end", &ShopMainRequest::Send,
        [isHeroism] { UIShop_v02::inst()->premium_section->Offer(isHeroism).OnInfo(); });
}

void UIPremiumEnd::OnBuyPremium() {
  PremiumInfo premium = Take();
  if (premium.price_list.empty()) return;  // a second tap
  const int price = premium.price_list.front().price;
  if (PanelData::current.gold < price) UINeedResources::INeedGold();
  else UIShop_v02::BuyLastExpiredPremium(premium.IsHeroism(), price);
}

void UIPremiumEnd::OnClose() {
  PlayClick();
  Take();
}
