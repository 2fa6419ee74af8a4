#include "screens/menu/banners/PreparatorCollection.h"

#include <algorithm>
#include <functional>
#include <map>
#include <stdexcept>

#include "base/Format.h"
#include "base/Utf8.h"
#include "data/ArtCollection.h"
#include "data/Gems.h"
#include "text/Loc.h"
#include "text/StringTools.h"

namespace {

using FormatStringTool::ToStringWithSpaces;
using Base = PromoDailyBannerBase;

constexpr int kDays = 5;  // of what comes every day
enum Icon { Silver, Gold, Particles, Keys };

std::string Grouped(int count) { return ToStringWithSpaces(count); }
std::string Counted(int count, const std::string& word) { return Format("{0} {1}", Grouped(count), word); }
std::string GoldWords(int count) { return Counted(count, StringTools::GetProperNumeralString_Gold(count)); }
std::string DayWords(int count) { return Counted(count, StringTools::GetProperNumeralString_Days(count)); }

std::string Trimmed(std::string text) {
  text.erase(0, text.find_first_not_of(' '));
  return text;
}

// Offers of one resource: they differ in picture, number and text.

struct SingleItem {
  int typeId;
  const char* picture;
  int (*number)(const SaleToken&);  // of the picture
  int icon;
  std::string (*info)(const SaleToken&);
  bool isRich = false;  // the info has pictures in it
  bool glowsByNumber = false;
};

int SaleId(const SaleToken& sale) { return sale.saleId; }
int ParticlePicture(const SaleToken& sale) { return PreparatorCollection::CalcSaleId(sale); }

std::string ToEachCard(const SaleToken& sale) {
  int each = sale.value2 == 0 ? 0 : sale.value2 == -1 ? -sale.value1 : sale.value1 / sale.value2;
  return Format(Loc::Get("4 случайные карты получат по 0 частиц"), Grouped(each));
}

std::string ToTreasury(const SaleToken& sale) {
  std::string treasury = Loc::GetWithoutN("В казну клана");
  return Format("[center]+[img=32]#GOLD#[/img][img=4]#SPACE#[/img]{0} {1}[/center]", Grouped(sale.value2),
                utf8text::Lower(treasury));
}

std::string ToMembers(const SaleToken& sale) {
  return Format("[center]+[img=32]#GOLD#[/img][img=4]#SPACE#[/img]{0}[br]{1}[/center]", Grouped(sale.value2),
                Format(Loc::Get("0 участникам клана"), Grouped(sale.value3)));
}

const SingleItem kSingleItems[] = {
    {3, "PromoArt/Silver/silver_{0}", [](const SaleToken& sale) { return std::clamp(sale.saleId, 1, 4); }, Silver,
     [](const SaleToken& sale) {
       return Counted(sale.value1, StringTools::GetProperNumeralString_Silver(sale.value1));
     }},
    {26, "PromoArt/Gold/gold_{0}", [](const SaleToken& sale) { return sale.saleId + 1; }, Gold,
     [](const SaleToken& sale) { return GoldWords(sale.value1); }},
    {10, "PromoArt/Gold/gold_{0}", SaleId, Gold, ToTreasury, true},
    {11, "PromoArt/Gold/gold_{0}", SaleId, Gold, ToMembers, true},
    {21, "PromoArt/Gold5Days/daysGold_{0}", [](const SaleToken& sale) { return std::clamp(sale.saleId, 1, 2); }, Gold,
     [](const SaleToken&) { return Format(Loc::Get("каждый день в течении 0 дней"), kDays); }},
    {19, "PromoArt/Keys/keys_{0}", SaleId, Keys,
     [](const SaleToken& sale) { return Counted(sale.value1, StringTools::GetProperNumeralString_Keys(sale.value1)); }},
    {13, "PromoArt/DailyBanner/particle_{0}", ParticlePicture, Particles, ToEachCard, false, true},
    {23, "PromoArt/DailyBanner/particle_{0}", ParticlePicture, Particles,
     [](const SaleToken&) { return Loc::Get("Карте на выбор"); }, false, true},
};

void FillSingleItem(const SingleItem& row, PromoDailyBanner_SingleItem& view, const SaleToken& sale) {
  view.SetToDefault();
  int number = row.number(sale);
  view.MainSprite->SetArt(Format(row.picture, number));
  view.SmallSprite->SetArt(ArtCollection::GetResourceIcon(row.icon));
  view.CountLabel->SetText(Grouped(sale.value1));
  if (row.glowsByNumber) view.SetBackColor(number);
  view.InfoLabel->SetActive(!row.isRich);
  view.InfoLabelBBCode->SetActive(row.isRich);
  if (row.isRich) view.InfoLabelBBCode->GenerateLabelObjects(row.info(sale));
  else view.InfoLabel->SetText(row.info(sale));
}

void FillGems(PromoDailyBanner_SingleItem& view, const SaleToken& sale) {
  static constexpr const char* kKinds[] = {"AC", "AD", "AE", "AF", "AJ"};  // from type 14 on
  view.SetToDefault();
  view.MainSprite->SetArt(Format("PromoArt/Gems/gems_{0}{1}", kKinds[sale.typeId - 14], std::clamp(sale.saleId, 1, 4)));
  view.SmallSprite->SetArt(ArtCollection::GetGemArt(sale.value2, 1));
  view.CountLabel->SetText(Grouped(sale.value1));
  view.InfoLabel->SetText(Gems::GetGemNameWithCount(sale.value2, sale.value1));
}

void FillChestPack(PromoDailyBanner_SingleItem& view, const SaleToken& sale) {
  view.SetToDefault();
  view.MainSprite->SetArt(Format("PromoArt/Chests/promoChest_{0}", sale.value2 - 1));
  view.SmallSprite->SetActive(false);
  view.CountLabel->object().position = {};
  view.CountLabel->SetText(StringTools::GetBusterName(sale.value2));
  std::string one = Trimmed(Format(Loc::Get("какой-то сундук"), ""));
  view.InfoLabel->SetText(Counted(
      sale.value1, StringTools::GetNumericSentense(sale.value1, one, Loc::Get("сундука"), Loc::Get("сундуков"))));
}

// Offers of several things.

void FillItems(PromoDailyBanner_Items& view, const SaleToken& sale) {
  auto fill = [](Sprite& picture, Label& label, int count, int quality) {
    picture.SetArt(Format("PromoArt/DailyBanner/promo_AI{0}", quality));
    label.SetText(Format(Loc::Get("0 предметов главы 1 и 2"), Grouped(count), 2 * quality - 1, 2 * quality));
  };
  fill(*view.Item1Sprite, *view.Item1Label, sale.value1, sale.value2);
  fill(*view.Item2Sprite, *view.Item2Label, sale.value3, sale.value4);
}

void FillParticles3in1(PromoDailyBanner_3in1& view, const SaleToken& sale) {
  static const Color kGreen = Color::Hex(0x86e07a);
  static const Color kGlows[] = {Color::Hex(0x7fb8ff), Color::Hex(0xd29bff), Color::Hex(0xff6a5a)};  // from 2 on
  int number = PreparatorCollection::CalcSaleId(sale);
  view.SetToDefault();
  view.ParticlesSprite->SetActive(true);
  view.ParticlesSprite->SetArt(Format("PromoArt/DailyBanner/particle_{0}", number));
  view.ParticleGlow->color = number >= 2 && number <= 4 ? kGlows[number - 2] : kGreen;
  view.CentralLabel->SetText(Format(Loc::Get("0 частичек карте на выбор"), Grouped(sale.value3)));
  view.HeroismLabel->SetText(DayWords(sale.value1));
  view.GoldLabel->SetText(GoldWords(sale.value2));
}

void FillExperience3in1(PromoDailyBanner_3in1& view, const SaleToken& sale) {
  view.SetToDefault();
  view.CardBackSprite->SetActive(true);
  view.CentralLabel->SetText(
      Format("{0}\n{1}", Format(Loc::Get("0 опыта"), Grouped(sale.value2)), Loc::Get("карте на выбор")));
  view.HeroismLabel->SetText(DayWords(sale.value1));
  view.GoldLabel->SetText(GoldWords(sale.value3));
}

// Special offers.

std::string ExperienceForCards(const SaleSpecialInfo& sale) {
  return Format(Loc::Get("По 0 опыта 1 картам"), Grouped(sale.exp), sale.cardIds.size());
}

template <int chest>
void FillChest(SpecialPromoDailyBanner_SingleItem& view, const SaleSpecialInfo& sale) {
  view.MainSprite->SetArt(Format("PromoArt/Icons/chest_{0}_{1}", chest, sale.saleId));
  view.InfoLabel->SetText(Loc::Get(chest == 4 ? "Сундук с парными картами" : "Сундук с заменами"));
  view.DescriptionLabel->SetText(ExperienceForCards(sale));
  view.ShowProfit(false);
}

/// Places as many cards as there are, up to four, and hides the rest.
template <class View>
void ShowCards(View& view, const std::vector<int>& ids) {
  std::size_t count = std::min(ids.size(), view.layouts.size());
  for (std::size_t i = 0; i < view.cards.size(); ++i) {
    Object& card = view.cards[i]->object();
    card.SetActive(i < count);
    if (i >= count) continue;
    const CardPlaces& layout = view.layouts[count - 1];
    card.position = layout.places[i];
    card.scale = {layout.size, layout.size};
    view.cards[i]->Set(ids[i], "");
  }
}

void FillLuckChest(SpecialPromoDailyBanner_LuckChest& view, const SaleSpecialInfo& sale) {
  view.SubTitle->SetText(Loc::Get("Сундук Удачи"));
  std::string chest = Format("PromoArt/Icons/chest_3_{0}", sale.saleId);
  view.chestSprite->SetArt(chest);
  view.chestShadowSprite->SetArt(chest);
  view.infoLabelTop->SetText(ExperienceForCards(sale));
  view.infoLabelBottom->SetText(Loc::Get("Содержит 2 из этих карт"));
  ShowCards(view, sale.cardIds);
  view.ShowProfit(false);
}

void FillNewCards(SpecialPromoDailyBanner_Cards& view, const SaleSpecialInfo& sale) {
  std::vector<int> ids = sale.cardIds;
  std::erase_if(ids, [](int id) { return id <= 0; });
  ShowCards(view, ids);
  for (std::size_t i = 0; i < std::min(ids.size(), view.cards.size()); ++i)
    view.cards[i]->Set({ids[i], 0, sale.value, sale.value3, sale.value2, false});
  view.DescriptionLabel->SetText(Loc::Get(ids.size() > 1 ? "Новые карты!" : "Новая карта!"));
  view.ShowProfit(false);
}

void FillGoldSilverChest(SpecialPromoDailyBanner_3in1& view, const SaleSpecialInfo& sale) {
  view.MainSprite->SetArt(Format("PromoArt/Icons/chest_1_{0}", sale.saleId));
  view.DescriptionLabel->SetText(
      Format(Loc::Get("какой-то сундук"), Loc::Get("promo_chest_name_" + std::to_string(sale.saleId))));
  view.SilverLabel->SetText(Grouped(sale.silver));
  view.GoldLabel->SetText(Grouped(sale.gold));
  view.ShowProfit(false);
  view.BuyButton->SetProfitTag(sale.profit);
}

void FillGoldEveryDay(SpecialPromoDailyBanner_Dragon& view, const SaleSpecialInfo& sale) {
  view.GoldLabel->SetText(Grouped(sale.gold));
  view.DescriptionLabel->SetText(Trimmed(Format(Loc::Get("SpecialPromo_SSG1_Subheader"), "", Grouped(kDays))));
  view.BuyButton->SetProfitTag(sale.profit);
}

void FillItemsPile(SpecialPromoDailyBanner_Items& view, const SaleSpecialInfo& sale) {
  auto tile = view.items.begin();
  for (auto [chapter, count] : sale.itemsPerChapter)
    if (tile != view.items.end()) (*tile++)->Set(Format("ItemArt/itemsQualitySquare/items_{0}", chapter), count);
}

void FillTwoResources(SpecialPromoDailyBanner_2in1& view, const SaleSpecialInfo& sale, const char* rightPicture,
                      int rightIcon, int rightCount) {
  view.resourceSpriteLeft->SetArt("PromoArt/Silver/silver_2");
  view.resourceIcoSpriteLeft->SetArt(ArtCollection::GetResourceIcon(Silver));
  view.resourceLabelLeft->SetText(Grouped(sale.silver));
  view.resourceSpriteRight->SetArt(rightPicture);
  view.resourceIcoSpriteRight->SetArt(ArtCollection::GetResourceIcon(rightIcon));
  view.resourceLabelRight->SetText(Grouped(rightCount));
  view.ShowProfit(false);
  view.BuyButton->SetProfitTag(sale.profit);
}
void FillSilverGold(SpecialPromoDailyBanner_2in1& view, const SaleSpecialInfo& sale) {
  FillTwoResources(view, sale, "PromoArt/Gold/gold_4", Gold, sale.gold);
}
void FillSilverKeys(SpecialPromoDailyBanner_2in1& view, const SaleSpecialInfo& sale) {
  FillTwoResources(view, sale, "PromoArt/Keys/keys_1", Keys, sale.value);
}

// Which offer gets which banner.

/// The one banner of this kind.
template <class View>
Ref<View> FindView(const PreparatorCollection::Banners& banners) {
  Ref<View> found;
  int count = 0;
  for (const Ref<Base>& banner : banners)
    if (auto* view = dynamic_cast<View*>(banner.get())) found = view, ++count;
  if (count == 1) return found;
  throw std::logic_error("Banner " + TypeName(typeid(View)) + " not registered (check PromoDailyBannerController)");
}

/// What all banners share: price, advantage and the time left.
void FillBase(Base& view, const Promo& promo) {
  const Sale& sale = *promo.sale;
  view.BuyButton->Set({.PurchaseId = promo.product.id,
                       .PurchaseType = sale.typeId,
                       .Price = promo.product.price,
                       .Profit = sale.profit,
                       .IsSpecial = promo.isSpecial},
                      true, nullptr, [banner = Ref<Base>(&view)] {
                        if (banner) banner->Close();
                      });
  view.ShowProfit(sale.profit > 1);
  view.ProfitLabel->SetText(StringTools::InsertNewLineBefore(Format(Loc::Get("X0 выгода"), sale.profit), " "));
  view.Timer->OnTick = [label = view.TimerLabel](float secondsLeft) { label->Show(secondsLeft); };
  view.Timer->Set(static_cast<float>(sale.end), 2);
}

using Preparator = std::function<Ref<Base>(const Promo&, const PreparatorCollection::Banners&)>;

template <class View, class Kind, class Fill>
Preparator Prepare(Fill fill) {
  return [fill](const Promo& promo, const PreparatorCollection::Banners& banners) -> Ref<Base> {
    Ref<View> view = FindView<View>(banners);
    FillBase(*view, promo);
    if constexpr (std::is_base_of_v<SpecialPromoDailyBanner, View>) {
      view->Title->SetText(utf8text::Upper(Loc::Get("Специальное предложение")));
      view->SubTitle->SetText(Loc::Get("Не упусти свой шанс!"));
    }
    fill(*view, static_cast<const Kind&>(*promo.sale));
    return view;
  };
}
template <class View>
Preparator Regular(void (*fill)(View&, const SaleToken&)) {
  return Prepare<View, SaleToken>(fill);
}
template <class View>
Preparator Special(void (*fill)(View&, const SaleSpecialInfo&)) {
  return Prepare<View, SaleSpecialInfo>(fill);
}

std::map<int, Preparator> RegularPreparators() {
  std::map<int, Preparator> all{{12, Regular(FillExperience3in1)},
                                {20, Regular(FillItems)},
                                {22, Regular(FillChestPack)},
                                {24, Regular(FillParticles3in1)}};
  for (int gems = 14; gems <= 18; ++gems) all[gems] = Regular(FillGems);
  for (const SingleItem& row : kSingleItems)
    all[row.typeId] = Prepare<PromoDailyBanner_SingleItem, SaleToken>(
        [&row](PromoDailyBanner_SingleItem& view, const SaleToken& sale) { FillSingleItem(row, view, sale); });
  return all;
}

const Preparator* Find(const Sale& sale, bool isSpecial) {
  static const std::map<int, Preparator> regular = RegularPreparators();
  static const std::map<int, Preparator> special{
      {1, Special(FillGoldSilverChest)}, {2, Special(FillSilverGold)}, {3, Special(FillChest<4>)},
      {4, Special(FillLuckChest)},       {5, Special(FillChest<2>)},   {6, Special(FillNewCards)},
      {7, Special(FillGoldEveryDay)},    {8, Special(FillItemsPile)},  {9, Special(FillSilverKeys)}};
  const auto& all = isSpecial ? special : regular;
  auto found = all.find(sale.typeId);
  return found == all.end() ? nullptr : &found->second;
}

}  // namespace

bool PreparatorCollection::HasBanner(const Sale& sale, bool isSpecial) { return Find(sale, isSpecial) != nullptr; }

Ref<PromoDailyBannerBase> PreparatorCollection::ApplyPreparator(const Promo& promo, const Banners& availableBanners) {
  const Preparator* prepare = promo.sale ? Find(*promo.sale, promo.isSpecial) : nullptr;
  return prepare ? (*prepare)(promo, availableBanners) : nullptr;
}

int PreparatorCollection::CalcSaleId(const Sale& sale) {
  int cheap = sale.cheap ? 1 : 0;
  return sale.saleId == cheap ? 1 : sale.saleId - cheap;
}
