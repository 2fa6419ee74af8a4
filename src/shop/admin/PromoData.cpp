/*
 * Builds the fixed lists for the shop's test boxes, reads back what the boxes stand at and draws
 * their entries. The lists are made once and shared through `PromoData::Current`. Entries of
 * several types travel as the same `ComboBoxItem`, and `ComboBoxView` tells them apart by dynamic
 * casts, both for reading values and for choosing a template.
 */
#include "shop/admin/PromoData.h"

#include <stdexcept>

#include "engine/layout/Layout.h"
#include "shop/promo/PromoAdminArt.h"
#include "shop/screen/UIShop_v02.h"

namespace {

using Items = PromoData::Items;

// `items` are entries to append to, which lets one box hold two kinds: the bundle box lists the
// big bundles first, then the small ones. Each entry keeps its own kind, so the two entries with
// type 0 stay distinct. Art is marked for regular sales only.
Items Promos(PromoType kind, std::initializer_list<std::pair<const char*, int>> entries, Items items = {}) {
  PromoData::PromoList promos;
  for (auto [name, typeId] : entries) {
    auto promo = std::make_shared<ComboBoxPromoData>();
    promo->Name = name;
    promo->TypeId = typeId;
    promos.push_back(promo);
  }
  PromoData::SetListPromoType(promos, kind);
  PromoData::SetListHasArt(promos, kind == PromoType::Sale);
  items.insert(items.end(), promos.begin(), promos.end());
  return items;
}

// The order matters to `ShopAdminController`, which takes the last jackpot as a random pick from
// those before it.
Items Jackpots(std::initializer_list<std::pair<const char*, const char*>> entries) {
  Items items;
  for (auto [name, type] : entries) {
    auto jackpot = std::make_shared<ComboBoxJackpotData>();
    jackpot->Name = name;
    jackpot->Type = type;
    items.push_back(jackpot);
  }
  return items;
}

template <class Element>
Element& MakeElement(Object& parent, const char* templateName, const ComboBoxItem& data, const std::string& text) {
  Element& element = Layout::Make<Element>(parent, "ShopAdminController", templateName);
  element.ComboBoxData = data;
  element.label->SetText(text);
  return element;
}

}  // namespace

// Built at the first call. The initializers follow the order of the fields in `PromoData`, and
// four of the five have the same type, so a swap would compile and fill the wrong box.
const PromoData& PromoData::Current() {
  // clang-format off
  static const PromoData instance{
      Promos(PromoType::Sale, {
          {"Серебро", 3}, {"Золото + казна", 10}, {"Золото + сокланам", 11}, {"3 в 1", 12}, {"Частицы", 13},
          {"Камни зеленые", 15}, {"Камни синие", 16}, {"Камни фиолетовые", 17}, {"Камни оранжевые", 18}, {"Ключи", 19},
          {"Предметы", 20}, {"Золото 5 дн", 21}, {"Сундуки", 22}, {"Частицы выбор", 23}, {"3 в 1 частицы", 24},
          {"Камни персональные", 25}, {"Золото", 26}, {"Набег -50%", 27}, {"Улучшения -50%", 28},
          {"Камни персональные#2", 29}}),
      Promos(PromoType::SpecialSale, {
          {"–= Убрать СС =–", 0}, {"Золото + Сера + Сундук", 1}, {"Золото + Сера", 2}, {"Парный сундук", 3},
          {"Сундук 2 из 4", 4}, {"Сундук Замены", 5}, {"Новые карты", 6}, {"Золото 5 дней", 7}, {"Гора вещей", 8},
          {"Ключи + Серебро", 9}}),
      Promos(PromoType::SmallBundle,
             {{"–= Убрать MБ =–", 0}, {"MБ: ключи(с)", 200}, {"MБ: золото(c)", 201}, {"MБ: вещи(с)", 202}},
             Promos(PromoType::BigBundle, {{"–= Убрать ББ =–", 0}, {"ББ: вещи", 1}, {"ББ: скупщик", 2}})),
      GetNominalData(0, 4),
      Jackpots({{"Эволюция", "evolution"}, {"Уровень", "level"}, {"Качество", "quality"}, {"Заклинание", "spell"},
                {"Рандом", "random"}})};
  // clang-format on
  return instance;
}

std::pair<int, int> PromoData::GetNominalSSRangeById(int typeId) {
  // Indexed by the kind of special offer, holding its last tier. Type 4 gives 1 to 2 and type 7
  // gives 1 to 1; type 0 and unknown types give 0 to 0. A new kind needs an entry here, or its box
  // offers only tier 0.
  constexpr int kTiers[] = {0, 3, 3, 2, 2, 2, 3, 1, 3, 3};
  return typeId >= 1 && typeId < std::ssize(kTiers) ? std::pair(1, kTiers[typeId]) : std::pair(0, 0);
}

// Both ends are included: 0 to 4 makes five entries, and a `from` above `to` makes none.
Items PromoData::GetNominalData(int from, int to) {
  Items items;
  for (int saleId = from; saleId <= to; ++saleId) {
    auto nominal = std::make_shared<ComboBoxNominalData>();
    nominal->SaleId = saleId;
    items.push_back(nominal);
  }
  return items;
}

Items PromoData::GetNominalSSDataById(int typeId) {
  auto [from, to] = GetNominalSSRangeById(typeId);
  return GetNominalData(from, to);
}

void PromoData::SetListHasArt(const PromoList& list, bool hasArt) {
  for (const auto& promo : list) promo->HasArt = hasArt;
}

void PromoData::SetListPromoType(const PromoList& list, PromoType promoType) {
  for (const auto& promo : list) promo->Kind = promoType;
}

// The index of a box is also the index into the shop's sales, so sale boxes must be passed in slot
// order. If box 1 was just set to 10 while the shop's second sale is 13, the result is 13. Boxes
// beyond the sales give their own choice. An empty box or a jackpot leaves its value unset.
std::vector<std::optional<int>> ComboBoxView::GetValuesByBoxes(const std::vector<Ref<UIComboBox>>& comboBoxes) {
  const auto& shop = UIShop_v02::panel_data;
  std::vector<std::optional<int>> values(comboBoxes.size());
  for (std::size_t i = 0; i < values.size(); ++i) {
    ComboBoxItem chosen = comboBoxes[i]->SelectedItem();
    if (auto* promo = dynamic_cast<const ComboBoxPromoData*>(chosen.get()))
      values[i] = shop && i < shop->sales.size() ? shop->sales[i].typeId : promo->TypeId;
    else if (auto* nominal = dynamic_cast<const ComboBoxNominalData*>(chosen.get())) values[i] = nominal->SaleId;
  }
  return values;
}

ComboBoxView& ComboBoxView::Shared() {
  static ComboBoxView view;
  return view;
}

// The element is made under `parent` and keeps the entry. A new type of entry needs a branch here,
// since anything unmatched, null included, throws.
ComboBoxElementBase& ComboBoxView::GetView(const ComboBoxItem& data, Object& parent) {
  if (auto* promo = dynamic_cast<const ComboBoxPromoData*>(data.get())) {
    auto& element = MakeElement<ComboBoxPromoElement>(parent, "promo", data, promo->Name);
    element.sprite->SetActive(promo->HasArt);
    if (promo->HasArt) element.sprite->SetArt(PromoAdminArt::GetArtByTypeId(promo->TypeId));
    return element;
  }
  if (auto* nominal = dynamic_cast<const ComboBoxNominalData*>(data.get()))
    return MakeElement<ComboBoxSimpleElement>(parent, "nominal", data, std::to_string(nominal->SaleId));
  if (auto* jackpot = dynamic_cast<const ComboBoxJackpotData*>(data.get()))
    return MakeElement<ComboBoxSimpleElement>(parent, "jackpot", data, jackpot->Name);
  throw std::logic_error("cant view cb");
}
