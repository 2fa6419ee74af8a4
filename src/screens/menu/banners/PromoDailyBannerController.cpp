#include "screens/menu/banners/PromoDailyBannerController.h"

#include <algorithm>
#include <vector>

#include "data/DataPool.h"
#include "net/Hooks.h"
#include "net/Queue.h"
#include "screens/menu/banners/UIPromoDailyBanner.h"
#include "shell/StateMachine.h"

namespace {

constexpr int kParticlesForChosenCard = 24;

/// Of each kind the one with the greatest number; the kinds in the order of the list.
std::vector<const SaleToken*> NewestOfEachKind(const std::vector<SaleToken>& sales) {
  std::vector<const SaleToken*> newest;
  for (const SaleToken& sale : sales) {
    if (sale.is_complete) continue;
    auto same = std::ranges::find(newest, sale.typeId, &SaleToken::typeId);
    if (same == newest.end()) newest.push_back(&sale);
    else if (sale.saleId >= (*same)->saleId) *same = &sale;
  }
  return newest;
}

}  // namespace

std::deque<Promo> PromoDailyBannerController::Promos() {
  std::deque<Promo> promos;
  auto add = [&]<class Kind>(const Kind& sale) {
    constexpr bool isSpecial = std::is_same_v<Kind, SaleSpecialInfo>;
    if (sale.is_complete || !PreparatorCollection::HasBanner(sale, isSpecial)) return;
    if (auto product = PurchaseDataCollector::GetDataViaTag(sale.productId))
      promos.push_back({std::make_shared<Kind>(sale), isSpecial, *product});
  };
  if (Sales::sale_special) add(*Sales::sale_special);
  for (const SaleToken* sale : NewestOfEachKind(Sales::sales)) add(*sale);
  return promos;
}

void PromoDailyBannerController::Show() {
  if (!isSet) return;
  isSet = false;
  showing.Stop();
  showing = ShowSaleBanners();
}

Routine PromoDailyBannerController::ShowSaleBanners() {
  Ref<UIPromoDailyBanner> panel = PanelOf<UIPromoDailyBanner>();
  if (!panel) co_return;
  PreparatorCollection::Banners banners = panel->Banners();
  for (const auto& banner : banners) banner->SetActive(false);

  std::deque<Promo> promos = Promos();
  for (const Promo& promo : promos)
    if (!promo.isSpecial && promo.sale->typeId == kParticlesForChosenCard) UpdateCardCollectionForChooseCards();

  for (const Promo& promo : promos) {
    Ref<PromoDailyBannerBase> banner = PreparatorCollection::ApplyPreparator(promo, banners);
    if (!banner) continue;
    banner->SetActive(true);
    co_await Until([banner] { return !banner || !banner->object().IsActive(); });
  }
}

void PromoDailyBannerController::UpdateCardCollectionForChooseCards() {
  if (!DataPool::MyCards.cards.empty()) return;
  Queue("COLLECTION_UPDATE", [] { NetHooks::start.loadCollection(); });
}
