/*
 * Lays out the shop's offers under the day's bundle and keeps the countdown label current while
 * the section is shown. `Set` shows the bundle first, because its height shifts the list and adds
 * to the total. It then hides the places it has and takes them again one by one, making new ones
 * when they run out. A place refills the card it holds when that fits the next offer, and swaps it
 * otherwise.
 */
#include "shop/promo/UIShopPromo.h"

#include <algorithm>

#include "base/Format.h"
#include "data/Lessons.h"
#include "shop/admin/ShopAdminController.h"
#include "shop/screen/ShopTimers.h"
#include "staff/AdminElementHide.h"
#include "text/Loc.h"
#include "text/Times.h"
#include "ui/toolkit/widgets/UISharedPrefabs.h"

void UIShopPromo_ListElement::Set(const SaleToken& saleToken, const Prefabs& prefabs) {
  PromoPtr promo = PromoTypes::ParsePromo(saleToken, true);
  // A card that supports the new offer is kept and only refilled. `promo` can't be null inside
  // this branch, as `TryGetElementPrefab` finds nothing for a null one; such an offer gets the
  // common card.
  if (Ref<PromoCardBase> prefab = TryGetElementPrefab(promo, prefabs)) {
    if (!ownCard || !ownCard->IsPromoSupported(*promo)) {
      DestroyCard();
      ownCard = prefab->CopyTo(object());
    }
    return ownCard->Set(*promo);
  }
  if (!ShopPromoCard) {
    DestroyCard();
    ShopPromoCard = UISharedPrefabs::promo_card_prefab.Make<UIShopPromo_Card>(object());
  }
  ShopPromoCard->Set(saleToken, UIShopPromo::GetPromoCardSetting(saleToken), false);
}

Ref<PromoCardBase> UIShopPromo_ListElement::TryGetElementPrefab(const PromoPtr& promo, const Prefabs& prefabs) {
  for (const Ref<PromoCardBase>& prefab : prefabs)
    if (promo && prefab->IsPromoSupported(*promo)) return prefab;
  return nullptr;
}

void UIShopPromo_ListElement::DestroyCard() {
  if (ShopPromoCard) ShopPromoCard->object().Destroy();
  if (ownCard) ownCard->object().Destroy();
}

void UIShopPromo::OnEnabled() {
  HearWhileShown(ShopTimers::ShopUpdateTimer, [this](int seconds) { UpdateTimer(seconds); });
}

void UIShopPromo::Set(const std::optional<BigBundleInfo>& bigBundleInfo, const std::vector<SaleToken>& data) {
  constexpr int kColumns = 3;
  int bundleHeight = ShowBundle(bigBundleInfo);
  int count = TutorialMenuBlocker::IsBlocked(TutorialMenuBlocker::ShopDailyPromo) ? 0 : static_cast<int>(data.size());
  list_root->position.y = -bundleHeight;
  list_root->SetActive(count > 0);
  for (const auto& element : _promo_list) element->SetActive(false);

  promoTitleIndex = 0;
  for (int i = 0; i < count; ++i) {
    UIShopPromo_ListElement& element = ElementAt(i);
    // Columns stand at -198, 0 and 198. Index 4 is the middle of the second row: x = 0, y = -230 -
    // 317 = -547.
    element.object().position = {198.f * (i % kColumns - 1), -230 - 317.f * (i / kColumns)};
    element.SetActive(true);
    element.Set(data[i], {discountPrefab});
  }
  // Rounds up: four offers make two rows, so 70 + 660 = 730 plus the bundle. No offers leave 60
  // plus the bundle.
  int rows = (count + kColumns - 1) / kColumns;
  sizeWidget->SetHeight((rows == 0 ? 60 : 70 + 330 * rows) + bundleHeight);
}

int UIShopPromo::ShowBundle(const std::optional<BigBundleInfo>& bundle) {
  constexpr int kPile = 1, kTrader = 2;
  // No bundle counts as type 0, which matches neither kind, so both are hidden and the height is
  // 0.
  int type = bundle ? bundle->typeId : 0;
  pileOfItems->SetActive(type == kPile);
  itemTrader->SetActive(type == kTrader);
  if (type == kPile) pileOfItems->Set(*bundle);
  if (type == kTrader) itemTrader->Set(*bundle);
  return type == kPile ? pileOfItems->SizeWidget->Height() : type == kTrader ? itemTrader->SizeWidget->Height() : 0;
}

UIShopPromo_ListElement& UIShopPromo::ElementAt(int index) {
  // A new place goes to the end whatever `index` says, so places must be asked for in order from
  // 0, as `Set` does.
  if (index < std::ssize(_promo_list)) return *_promo_list[index];
  Object& place = list_root->AddChild(Format("offer{0}", index + 1));
  auto& tools = place.AddChild("customize").Add<UIShopAdminPanel>();
  tools.object().position = {-38, -80};
  tools.object().Add<AdminElementHide>();
  tools.Set(index + 1);
  tools.sale_table_root->Get<Button>()->onTap.Set([] {
    if (ShopAdminController::Instance) ShopAdminController::Instance->SaleTableToggle();
  });
  return *_promo_list.emplace_back(place.Add<UIShopPromo_ListElement>());
}

void UIShopPromo::UpdateTimer(int time) {
  label_cards_top->SetText(
      time > 0 ? Format(Loc::Get("Новые карты через 0"), StringTools::SecondsToCooldownTwoFullWordAccusative2(time))
               : "");
}

// Places with a card of their own kind are left out, so an index here may differ from the place's
// number. Hidden places that hold a common card are still included.
std::vector<Ref<UIShopPromo_Card>> UIShopPromo::promo_list() const {
  std::vector<Ref<UIShopPromo_Card>> cards;
  for (const auto& element : _promo_list)
    if (element->ShopPromoCard) cards.push_back(element->ShopPromoCard);
  return cards;
}
