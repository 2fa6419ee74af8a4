/*
 * Lets testers change the shop's offers through combo boxes and keeps those boxes in step with the
 * server. `OnCreated` fills them and subscribes, a choice is logged and turned into a request, and
 * `PanelUpdate` writes the shop's current data back into the boxes. A flag set during that update
 * keeps it from being taken for a tester's choice. Sale and tier requests carry the values of all
 * slots at once, which `SlotValues` gathers.
 */
#include "shop/admin/ShopAdminController.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Random.h"
#include "engine/system/Console.h"
#include "net/Queue.h"
#include "net/Raised.h"
#include "shell/AdminMode.h"
#include "shop/admin/PromoData.h"
#include "shop/admin/ShopAdminRequest.h"
#include "shop/safe/SafeRequest.h"
#include "shop/screen/UIShop_v02.h"

namespace {

using namespace UIComboBoxExtensions;

// Tier boxes 0 to 2 belong to the sale slots; box 3, right after them, belongs to the special
// offer.
constexpr int kSaleSlots = 3, kSpecialNominalBox = 3;
constexpr int kGoldForDays = 21, kHighestTierOfGoldForDays = 2;  // and only in the first slot
constexpr int kNewCardsSale = 6;

/// The table lies on the shop only once that is loaded.
const std::vector<SaleToken>& OfferedSales() { return UIShop_v02::panel_data->sales; }

/// A second change is dropped while the first waits.
template <class Request, class Result, class... Params>
void AddAction(Result (Request::*send)(Params...), std::decay_t<Params>... args) {
  // The parameter types are deduced from `send` alone, so a caller may write `{}` for an empty
  // callback.
  Queue("ShopAdminRequest", send, std::move(args)...);
}

bool IsBundle(const Sale& sale) { return sale.productId == "bundle"; }

// No choice stays distinct from type or tier 0, which are real entries.
std::optional<int> ChosenIn(const UIComboBox& box) {
  return box.SelectedItem() ? std::optional(box.SelectedItem()->SortId()) : std::nullopt;
}

void LogChoice(const UIComboBox& box, const std::string& name, const std::string& more = "") {
  Console::Log(Format("CB {0} notify: selected item {1}; Data: Name = {1}{2}", box.object().name, name, more));
}

}  // namespace

void NominalSSController::Follow(UIComboBox& cbSpecialSale) {
  Hear(cbSpecialSale.OnChange, [this](UIComboBox&, const ComboBoxItem& sale) { CbSpecialSale_OnChange(sale); });
}

// The new kind has its own range of tiers, so the box this controller sits on is filled afresh. It
// isn't held back during `PanelUpdate`, because the list must fit the server's kind too.
void NominalSSController::CbSpecialSale_OnChange(const ComboBoxItem& sale) {
  SetDataByView(*object().Get<UIComboBox>(), PromoData::GetNominalSSDataById(sale->SortId()), ComboBoxView::Shared());
}

// Each box is filled before it is subscribed to, so the filling itself sends nothing. `slot`
// matters for regular sales only; for the other boxes the kind of the entry decides.
void ShopAdminController::OnCreated() {
  const PromoData& all = PromoData::Current();
  ComboBoxView& view = ComboBoxView::Shared();
  auto fillPromos = [&](UIComboBox& box, const PromoData::Items& items, SortBy sort, int slot = 0) {
    SetDataByView(box, items, view, sort);
    box.OnChange.SubscribeForever([this, slot](UIComboBox& sender, const ComboBoxItem& item) {
      // Without this check, showing the server's state would send it straight back as a change.
      if (PanelUpdated()) return;
      LogChoice(sender, item->SortName(), Format(", SaleId: {0}", item->SortId()));
      ComboBoxPromo_OnChange(slot, static_cast<const ComboBoxPromoData&>(*item));
    });
  };
  for (int slot = 0; slot < kSaleSlots; ++slot) {
    PromoData::Items sales = all.SaleData;
    // `sales` is a copy, so the shared list keeps the entry for the first slot.
    if (slot > 0) std::erase_if(sales, [](const ComboBoxItem& sale) { return sale->SortId() == kGoldForDays; });
    fillPromos(*ComboBoxSales[slot], sales, SortBy::Name, slot);
  }
  fillPromos(*ComboBoxSpecialSale, all.SpecialSaleData, SortBy::Name);
  fillPromos(*ComboBoxBandle, all.BandleData, SortBy::None);

  for (int index = 0; index <= kSpecialNominalBox; ++index) {
    SetDataByView(*ComboBoxNominals[index], all.NominalData, view);
    ComboBoxNominals[index]->OnChange.SubscribeForever([this, index](UIComboBox& sender, const ComboBoxItem& item) {
      if (PanelUpdated()) return;
      LogChoice(sender, std::to_string(item->SortId()));
      ComboBoxNominal_OnChange(index, item->SortId());
    });
  }
  ComboBoxNominals[kSpecialNominalBox]->object().Add<NominalSSController>().Follow(*ComboBoxSpecialSale);
}

// The panel is created at the first call in admin mode and kept from then on. Leaving that mode
// only hides it.
void ShopAdminController::Attach(Object& shop) {
  if (!Instance && IsAdminMode()) Instance = shop.AddChild("admin").Add<ShopAdminController>();
  if (!Instance) return;
  Instance->SetActive(IsAdminMode());
  Instance->PanelUpdate();
}

void ShopAdminController::PanelUpdate() {
  // A hidden table isn't kept up to date, which is why `SaleTableToggle` calls this after showing
  // it.
  if (!SaleTableRoot->IsActive() || !UIShop_v02::panel_data) return;
  Raised following{panelUpdated};
  const std::vector<SaleToken>& sales = OfferedSales();
  for (int slot = 0; slot < std::min<int>(kSaleSlots, std::ssize(sales)); ++slot) {
    // A bundle can take a sale slot, but its type belongs to the list of the bundle box, so the
    // sale box gets 0, which no regular sale uses.
    UpdateCBByTypeId(*ComboBoxSales[slot], IsBundle(sales[slot]) ? 0 : sales[slot].typeId);
    UpdateCBBySaleId(*ComboBoxNominals[slot], sales[slot].saleId, sales[slot].cheap);
  }
  if (const auto& special = UIShop_v02::panel_data->sale_special) {
    // The kind goes before the tier: a change of kind refills the tier box, and a tier selected
    // earlier would be lost with the old list.
    UpdateCBByTypeId(*ComboBoxSpecialSale, special->typeId);
    UpdateCBBySaleId(*ComboBoxNominals[kSpecialNominalBox], special->saleId);
  }
  const auto& bigBundle = UIShop_v02::panel_data->bigBundle;
  // A small bundle is recognised by the first sale. The one bundle box follows whichever bundle is
  // there alone; with both or neither it keeps its choice.
  bool hasSmallBundle = !sales.empty() && IsBundle(sales.front());
  if (bigBundle && !hasSmallBundle) UpdateCBByTypeId(*ComboBoxBandle, bigBundle->typeId);
  if (!bigBundle && hasSmallBundle) UpdateCBByTypeId(*ComboBoxBandle, sales.front().typeId);
}

void ShopAdminController::SetUpJackpotBox(UIComboBox& box) {
  SetDataByView(box, PromoData::Current().JackpotData, ComboBoxView::Shared());
  box.OnChange.SubscribeForever(JackpotCB_OnChange);
}

// The comparison with the last entry is by identity, which works because the boxes hold the shared
// items of `PromoData`. With five entries the draw is among the first four, so the type "random"
// isn't sent.
void ShopAdminController::JackpotCB_OnChange(UIComboBox& sender, const ComboBoxItem& item) {
  const PromoData::Items& all = PromoData::Current().JackpotData;
  const auto& named = static_cast<const ComboBoxJackpotData&>(*item);
  LogChoice(sender, named.Name, ", Type = " + named.Type);
  // The last entry stands for any of the others.
  const ComboBoxItem& chosen = item == all.back() ? all[Random::Below(static_cast<int>(all.size()) - 1)] : item;
  AddAction(&ShopAdminRequest::SendJackpot, static_cast<const ComboBoxJackpotData&>(*chosen).Type,
            [box = Ref<UIComboBox>(sender)] {
              // The box may be gone by the time this runs. Clearing the choice lets the same
              // jackpot be picked again.
              if (box) box->SelectItem(nullptr);
            });
}

void ShopAdminController::SaleTableToggle() {
  SaleTableRoot->SetActive(!SaleTableRoot->IsActive());
  PanelUpdate();
}

void ShopAdminController::NewbiePromoClick() { AddAction(&ShopAdminRequest::SendResetNewbieSale); }
void ShopAdminController::AdminResetSafe() { AddAction(&SafeRequest::SendResetSafe); }
void ShopAdminController::AdminUpdateNominal() { AddAction(&ShopAdminRequest::SendUpdateNominal); }

void ShopAdminController::ComboBoxPromo_OnChange(int slot, const ComboBoxPromoData& promo) {
  int typeId = promo.TypeId;
  switch (promo.Kind) {
    case PromoType::Sale: return ChangeSale(slot, typeId);
    case PromoType::SpecialSale:
      // Type 6 is sent with a fixed list of four numbers, the other kinds with an empty one.
      return AddAction(&ShopAdminRequest::SendChangeSpecialSale, typeId,
                       typeId == kNewCardsSale ? std::vector{58, 59, 60, 61} : std::vector<int>());
    case PromoType::SmallBundle: return AddAction(&ShopAdminRequest::SendChangeSmallBundle, typeId);
    case PromoType::BigBundle: return AddAction(&ShopAdminRequest::SendChangeBigBundle, typeId);
  }
}

// A tier for a slot is sent with those of the other slots: with the boxes at 2, 0, 1, choosing 3
// in the second sends 2, 3, 1. If the first slot holds type 21, its tier is capped, so choosing 4
// sends 2.
void ShopAdminController::ComboBoxNominal_OnChange(int index, int saleId) {
  if (index == kSpecialNominalBox) return AddAction(&ShopAdminRequest::SendChangeSpecialSaleId, saleId);
  if (index == 0 && ChosenIn(*ComboBoxSales[0]) == kGoldForDays) saleId = std::min(saleId, kHighestTierOfGoldForDays);
  AddAction(&ShopAdminRequest::SendChangeSaleId, SlotValues(ComboBoxNominals, {index, saleId}), {});
}

void ShopAdminController::ChangeSale(int slot, int typeId) {
  std::vector<int> types = SlotValues(ComboBoxSales, {slot, typeId});
  const std::vector<SaleToken>& sales = OfferedSales();
  // The higher of the box and the server counts, since either may lag behind. With the box at 1
  // and the server at 4 the tier is 4, so type 21 has to wait until the tier is lowered to 2.
  int tier = std::max(ChosenIn(*ComboBoxNominals[0]).value_or(0), sales.empty() ? 0 : sales[0].saleId);
  if (typeId != kGoldForDays || tier <= kHighestTierOfGoldForDays)
    return AddAction(&ShopAdminRequest::SendChangeSale, types);
  // The types follow from the callback under another queue name, because under the first they
  // could be dropped while the tier request still holds it.
  AddAction(&ShopAdminRequest::SendChangeSaleId, SlotValues(ComboBoxNominals, {0, kHighestTierOfGoldForDays}),
            [types] { Queue("ShopAdminSale", &ShopAdminRequest::SendChangeSale, types); });
}

// The types are read now, before the request, and sent again once the new multiplier is through.
void ShopAdminController::ChangeMultiply(int multiply) {
  AddAction(&ShopAdminRequest::SendNewMultiply, multiply, [types = SlotValues(ComboBoxSales, {})] {
    Queue("ShopAdminSale", &ShopAdminRequest::SendChangeSale, types);
  });
}

// Gives the values of the first three boxes, with the changed slot replaced; the fourth tier box
// is not read. A slot without a value is skipped, so 3, none, 12 becomes 3, 12.
std::vector<int> ShopAdminController::SlotValues(const std::vector<Ref<UIComboBox>>& boxes, Change change) {
  std::vector<std::optional<int>> all = ComboBoxView::GetValuesByBoxes(boxes);
  std::vector<int> values;
  for (int slot = 0; slot < kSaleSlots; ++slot)
    if (auto value = slot == change.slot ? change.value : all[slot]) values.push_back(*value);
  return values;
}
