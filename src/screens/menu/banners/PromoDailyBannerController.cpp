/*
 * Chooses the offers that deserve a banner and shows them in turn. Promos builds the list from the
 * shop's data, PreparatorCollection fills a banner for each offer, and a routine switches that
 * banner on and waits until it is off again. Show consumes the flag that Set raises, so repeated
 * calls without new offers start nothing.
 */
#include "screens/menu/banners/PromoDailyBannerController.h"

#include <algorithm>
#include <vector>

#include "cards/collection/CollectionRequest.h"
#include "data/DataPool.h"
#include "net/Queue.h"
#include "screens/menu/banners/UIPromoDailyBanner.h"
#include "shell/StateMachine.h"
#include "shop/screen/UIShop_v02.h"

namespace {

/// Of each kind the one with the greatest number; the kinds in the order of the list.
std::vector<const SaleToken*> NewestOfEachKind(const std::vector<SaleToken>& sales) {
  // Points into the caller's list, so the result is good only while that list stays unchanged.
  std::vector<const SaleToken*> newest;
  for (const SaleToken& sale : sales) {
    // Skipped before the comparison, so a finished sale with a greater number can't hide an open
    // one of its kind.
    if (sale.is_complete) continue;
    // Kinds 1, 2, 1 with numbers 10, 7, 12 give 12, 7: a newer sale takes the place of the older
    // one. With equal numbers the later entry wins.
    auto same = std::ranges::find(newest, sale.typeId, &SaleToken::typeId);
    if (same == newest.end()) newest.push_back(&sale);
    else if (sale.saleId >= (*same)->saleId) *same = &sale;
  }
  return newest;
}

Ref<PromoDailyBannerBase> InitBannerWithPromo(const Promo_Base& sale) {
  return PreparatorCollection::ApplyPreparator(sale, PanelOf<UIPromoDailyBanner>()->Banners());
}
}  // namespace

std::vector<PromoPtr> PromoDailyBannerController::Promos() {
  const auto& shop = UIShop_v02::panel_data;
  if (!shop) return {};
  std::vector<PromoPtr> promos{SpecialPromoTypes::ParsePromo(shop->sale_special, true)};
  for (const SaleToken* sale : NewestOfEachKind(shop->sales)) promos.push_back(PromoTypes::ParsePromo(*sale, true));
  std::erase_if(promos, [](const PromoPtr& promo) {
    // Parsing may yield nothing, so the null test has to come first.
    return !promo || promo->IsComplete() || !promo->ProductData || !PreparatorCollection::HasBanner(*promo);
  });
  return promos;
}

void PromoDailyBannerController::Show() {
  if (!isSet) return;
  isSet = false;
  showing.Stop();
  showing = ShowSaleBanners();
}

Routine PromoDailyBannerController::ShowSaleBanners() {
  // A round that was stopped midway may have left its banner on.
  for (const auto& banner : PanelOf<UIPromoDailyBanner>()->Banners()) banner->SetActive(false);

  std::vector<PromoPtr> promos = Promos();
  for (const PromoPtr& promo : promos)
    if (dynamic_cast<const Promo_Particles3in1*>(promo.get())) UpdateCardCollectionForChooseCards();

  for (const PromoPtr& promo : promos) {
    Ref<PromoDailyBannerBase> banner = InitBannerWithPromo(*promo);
    if (!banner) continue;
    banner->SetActive(true);
    // The empty reference is tested before its object is read; either case lets the next offer
    // come.
    co_await Until([banner] { return !banner || !banner->object().IsActive(); });
  }
}

void PromoDailyBannerController::UpdateCardCollectionForChooseCards() {
  if (!DataPool::MyCards.cards.empty()) return;
  Queue("COLLECTION_UPDATE", [] { RequestOf<CollectionRequest>()->Send(); });
}
