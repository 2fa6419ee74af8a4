/*
 * Turns an offer into a filled banner. A map keyed by the offer's own class leads to a Preparator,
 * which finds the one view of its kind, fills what all banners share, and then calls the function
 * written for that pair of view and model. That function runs last, so it can override shared
 * parts such as the advantage label or the subtitle. Views are reused, so a filler must also undo
 * what another offer on the same view may have changed. The banner is returned without being
 * switched on.
 */
#include "screens/menu/banners/PreparatorCollection.h"

#include <algorithm>
#include <functional>
#include <map>
#include <stdexcept>
#include <typeindex>

#include "base/Format.h"
#include "base/Utf8.h"
#include "data/ArtCollection.h"
#include "data/Gems.h"
#include "shell/Log.h"
#include "shop/promo/PromoSpecialSettings.h"
#include "shop/promo/PromoWords.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/StringTools.h"

namespace {

using PromoWords::Grouped;
using PromoWords::WithCount;
using Base = PromoDailyBannerBase;
using SingleItem = PromoDailyBanner_SingleItem;

// The values go to ArtCollection::GetResourceIcon as plain numbers, so their order matters.
enum Icon { Silver, Gold, Particles, Keys };

// Offers of one resource: they differ in picture, number and text.

void ShowResource(SingleItem& view, const std::string& picture, Icon icon, int count, const std::string& info) {
  // Has to come first: it also shows the plain info label and paints the glow blue, and callers
  // that want something else change it after ShowResource returns.
  view.SetToDefault();
  view.MainSprite->SetArt("PromoArt/" + picture);
  view.SmallSprite->SetArt(ArtCollection::GetResourceIcon(icon));
  view.CountLabel->SetText(Grouped(count));
  view.InfoLabel->SetText(info);
}

void ShowClanGold(SingleItem& view, int saleId, int gold, int shared, const std::string& withWhom) {
  ShowResource(view, Format("Gold/gold_{0}", saleId), Gold, gold, "");
  // The text has pictures inside it, so the BBCode label takes the place of the plain one.
  // SetToDefault swaps them back for the next offer.
  view.InfoLabel->SetActive(false);
  view.InfoLabelBBCode->SetActive(true);
  view.InfoLabelBBCode->GenerateLabelObjects(
      Format("[center]+[img=32]#GOLD#[/img][img=4]#SPACE#[/img]{0}{1}[/center]", Grouped(shared), withWhom));
}

void ShowParticles(SingleItem& view, const Promo_Base& sale, int count, const std::string& info) {
  // One number picks both picture and glow, so they stay in step: 1 gives particle_1 on green, 3
  // gives particle_3 on purple.
  int number = PreparatorCollection::CalcSaleId(sale);
  ShowResource(view, Format("DailyBanner/particle_{0}", number), Particles, count, info);
  view.SetBackColor(number);
}

void PreparatorSingleItem_Silver(SingleItem& view, const Promo_Silver& sale) {
  // The clamp keeps the name within silver_1 to silver_4: a sale id of 0 gives silver_1 and 7
  // gives silver_4.
  ShowResource(view, Format("Silver/silver_{0}", std::clamp(sale.SaleId(), 1, 4)), Silver, sale.Silver(),
               PromoWords::Silver(sale.Silver()));
}

void PreparatorSingleItem_Gold(SingleItem& view, const Promo_Gold& sale) {
  // The picture is one ahead of the sale id, so 2 gives gold_3; clan gold uses the id unshifted.
  // 1LL makes the sum a long long, so the largest int doesn't overflow.
  ShowResource(view, Format("Gold/gold_{0}", sale.SaleId() + 1LL), Gold, sale.Gold(), PromoWords::Gold(sale.Gold()));
}

void PreparatorSingleItem_GoldClanTreasure(SingleItem& view, const Promo_GoldClanTreasure& sale) {
  // The leading space keeps these words on the line of the number, whereas the offer for members
  // begins a new line with [br].
  ShowClanGold(view, sale.SaleId(), sale.Gold(), sale.GoldToClanTreasure(),
               " " + utf8text::Lower(Loc::GetWithoutN("В казну клана")));
}

void PreparatorSingleItem_GoldClanMember(SingleItem& view, const Promo_GoldClanMember& sale) {
  ShowClanGold(view, sale.SaleId(), sale.Gold(), sale.GoldToMembers(),
               "[br]" + WithCount("0 участникам клана", sale.MembersCount()));
}

void PreparatorSingleItem_GoldDaily(SingleItem& view, const Promo_GoldDaily& sale) {
  ShowResource(view, Format("Gold5Days/daysGold_{0}", std::clamp(sale.SaleId(), 1, 2)), Gold, sale.Gold(),
               WithCount("каждый день в течении 0 дней", sale.DaysCount()));
}

void PreparatorSingleItem_Keys(SingleItem& view, const Promo_Keys& sale) {
  ShowResource(view, Format("Keys/keys_{0}", sale.SaleId()), Keys, sale.Keys(), PromoWords::Keys(sale.Keys()));
}

void PreparatorSingleItem_Particles(SingleItem& view, const Promo_Particles& sale) {
  // The large number is the total, while the text below tells each card's share.
  ShowParticles(view, sale, sale.ParticlesTotal(),
                WithCount("4 случайные карты получат по 0 частиц", sale.ParticlesToEachCard()));
}

void PreparatorSingleItem_ParticleChoose(SingleItem& view, const Promo_ParticleChoose& sale) {
  ShowParticles(view, sale, sale.Particles(), Loc::Get("Карте на выбор"));
}

void PreparatorSingleItem_Gems(SingleItem& view, const Promo_Gems& sale) {
  // Doesn't go through ShowResource, because the small picture depends on the type of gem and not
  // on an Icon.
  view.SetToDefault();
  view.MainSprite->SetArt(
      Format("PromoArt/Gems/gems_{0}{1}", sale.GetPromoGemsPrefix(sale.TypeId()), std::clamp(sale.SaleId(), 1, 4)));
  view.SmallSprite->SetArt(ArtCollection::GetGemArt(sale.GemsType(), 1));
  view.CountLabel->SetText(Grouped(sale.GemsCount()));
  view.InfoLabel->SetText(Gems::GetGemNameWithCount(sale.GemsType(), sale.GemsCount()));
}

void PreparatorSingleItem_ChestPack(SingleItem& view, const Promo_ChestPack& sale) {
  view.SetToDefault();
  // Pictures are numbered from one below the chest id: chest 1 shows promoChest_0.
  view.MainSprite->SetArt(Format("PromoArt/Chests/promoChest_{0}", sale.ChestId() - 1LL));
  view.SmallSprite->SetActive(false);
  // With the small picture hidden, the label moves from its usual x of 12 to the middle and
  // carries the chest's name instead of a number. SetToDefault restores both.
  view.CountLabel->object().position = {};
  view.CountLabel->SetText(StringTools::GetBusterName(sale.ChestId()));
  view.InfoLabel->SetText(PromoWords::Chests(sale.ChestCount()));
}

// Offers of several things.

std::string GetItemLabelText(int itemCount, int quality) {
  return PromoWords::ItemsOfChapters(Loc::Get("0 предметов главы 1 и 2"), itemCount, quality);
}

void PreparatorItems(PromoDailyBanner_Items& view, const Promo_Items& sale) {
  auto fill = [](Sprite& picture, Label& label, int count, int quality) {
    picture.SetArt(Format("PromoArt/DailyBanner/promo_AI{0}", quality));
    label.SetText(GetItemLabelText(count, quality));
  };
  fill(*view.Item1Sprite, *view.Item1Label, sale.ItemsCount1(), sale.ItemsQuality1());
  // Filled even when there is no second batch; the next lines then hide it.
  fill(*view.Item2Sprite, *view.Item2Label, sale.ItemsCount2(), sale.ItemsQuality2());
  view.Item2Sprite->SetActive(sale.HasSecondBatch());
  view.Item2Label->SetActive(sale.HasSecondBatch());
  // The first item mirrors the second, which is never moved here and so serves as the fixed point.
  // With the second at x 150 the first goes to -150; alone it stands at 0. Setting it each time
  // also undoes the place left by the previous offer.
  float x = sale.HasSecondBatch() ? -view.Item2Sprite->object().position.x : 0;
  view.Item1Sprite->object().position.x = view.Item1Label->object().position.x = x;
}

void PreparatorParticles3in1(PromoDailyBanner_3in1& view, const Promo_Particles3in1& sale) {
  static const Color kGreen = Color::Hex(0x86e07a);
  static const Color kGlows[] = {Color::Hex(0x7fb8ff), Color::Hex(0xd29bff), Color::Hex(0xff6a5a)};  // from 2 on
  int number = PreparatorCollection::CalcSaleId(sale);
  // Hides both the particles and the card back, since the two offers on this view show one each.
  // Without it, the picture of the previous offer would stay.
  view.SetToDefault();
  view.ParticlesSprite->SetActive(true);
  view.ParticlesSprite->SetArt(Format("PromoArt/DailyBanner/particle_{0}", number));
  // The table starts at 2, so 2 reads entry 0, blue, and 4 reads entry 2, red. Numbers outside 2
  // to 4 are green, unlike SetBackColor, where those outside 1 to 3 are red.
  view.ParticleGlow->color = number >= 2 && number <= 4 ? kGlows[number - 2] : kGreen;
  view.CentralLabel->SetText(WithCount("0 частичек карте на выбор", sale.ParticlesForChooseCard()));
  view.HeroismLabel->SetText(PromoWords::Days(sale.HeroismDays()));
  view.GoldLabel->SetText(PromoWords::Gold(sale.GoldCount()));
}

void PreparatorExpForChosenCard3in1(PromoDailyBanner_3in1& view, const Promo_ExpForChosenCard3in1& sale) {
  view.SetToDefault();
  view.CardBackSprite->SetActive(true);
  view.CentralLabel->SetText(WithCount("0 опыта", sale.ExpForCard()) + "\n" + Loc::Get("карте на выбор"));
  view.HeroismLabel->SetText(PromoWords::Days(sale.HeroismDays()));
  view.GoldLabel->SetText(PromoWords::Gold(sale.GoldCount()));
}

// Special offers.

void ShowChest(SpecialPromoDailyBanner_SingleItem& view, const SpecialPromo_CardChest& sale, int kind,
               const char* name) {
  // The name joins the kind of chest and the sale id: a replacement chest, kind 2, with sale id 1
  // shows chest_2_1.
  view.MainSprite->SetArt(Format("PromoArt/Icons/chest_{0}_{1}", kind, sale.SaleId()));
  view.InfoLabel->SetText(Loc::Get(name));
  view.DescriptionLabel->SetText(PromoWords::ExperienceForCards(sale));
  // Overrides BasePreparator, which shows the advantage whenever the profit is above 1.
  view.ShowProfit(false);
}

void PreparatorSpecialSingleItem_Chest2Choose(SpecialPromoDailyBanner_SingleItem& view,
                                              const SpecialPromo_Chest2Choose& sale) {
  ShowChest(view, sale, 4, "Сундук с парными картами");
}

void PreparatorSpecialSingleItem_ChestReplacement(SpecialPromoDailyBanner_SingleItem& view,
                                                  const SpecialPromo_ChestReplacement& sale) {
  ShowChest(view, sale, 2, "Сундук с заменами");
}

/// Places as many cards as there are, up to four, and hides the rest. Gives how many show.
template <class View>
std::size_t PlaceCards(View& view, std::size_t offered) {
  // The layouts set the limit, so five offered cards count as four. Callers index view.cards up to
  // the result, so the view needs at least that many.
  std::size_t count = std::min(offered, view.layouts.size());
  for (std::size_t i = 0; i < view.cards.size(); ++i) {
    Object& card = view.cards[i]->object();
    card.SetActive(i < count);
    // Also guards the next line: with nothing offered, count - 1 would wrap round to a huge index.
    // All cards are hidden in that case.
    if (i >= count) continue;
    // On the luck chest three cards take layouts[2]: size 0.85 at x -150, 0 and 150.
    const CardPlaces& layout = view.layouts[count - 1];
    card.position = layout.places[i];
    card.scale = {layout.size, layout.size};
  }
  return count;
}

void PreparatorSpecial_Chest2From4(SpecialPromoDailyBanner_LuckChest& view, const SpecialPromo_Chest2From4& sale) {
  // Replaces the general subtitle that Prepare has just set.
  view.SubTitle->SetText(Loc::Get("Сундук Удачи"));
  std::string chest = Format("PromoArt/Icons/chest_3_{0}", sale.SaleId());
  view.chestSprite->SetArt(chest);
  view.chestShadowSprite->SetArt(chest);
  view.infoLabelTop->SetText(PromoWords::ExperienceForCards(sale));
  view.infoLabelBottom->SetText(Loc::Get("Содержит 2 из этих карт"));
  std::size_t count = PlaceCards(view, sale.CardsIds().size());
  // The empty text hides the label under each card.
  for (std::size_t i = 0; i < count; ++i) view.cards[i]->Set(sale.CardsIds()[i], "");
  view.ShowProfit(false);
}

void PreparatorSpecial_NewCards(SpecialPromoDailyBanner_Cards& view, const SpecialPromo_NewCards& sale) {
  // Kept in a local, so that placing, filling and the choice of headline work from the same list.
  std::vector<DataPool::Card> cards = sale.Cards();
  std::size_t count = PlaceCards(view, cards.size());
  for (std::size_t i = 0; i < count; ++i) ShowOfferedCard(*view.cards[i], cards[i]);
  view.DescriptionLabel->SetText(Loc::Get(cards.size() > 1 ? "Новые карты!" : "Новая карта!"));
  view.ShowProfit(false);
}

void PreparatorSpecial_GoldSilverChest(SpecialPromoDailyBanner_3in1& view, const SpecialPromo_GoldSilverChest& sale) {
  view.MainSprite->SetArt(Format("PromoArt/Icons/chest_1_{0}", sale.SaleId()));
  view.DescriptionLabel->SetText(Format(Loc::Get("какой-то сундук"), PromoWords::GetChestName(sale.SaleId())));
  view.SilverLabel->SetText(Grouped(sale.Silver()));
  view.GoldLabel->SetText(Grouped(sale.Gold()));
  view.ShowProfit(false);
  // The advantage goes on the button as a tag, in place of the label hidden above.
  view.BuyButton->SetProfitTag(sale.Profit());
}

void PreparatorSpecial_GoldEveryDay(SpecialPromoDailyBanner_Dragon& view, const SpecialPromo_GoldEveryDay& sale) {
  std::string everyDay = Format(Loc::Get("SpecialPromo_SSG1_Subheader"), "", sale.Days());
  view.GoldLabel->SetText(Grouped(sale.Gold()));
  // The phrase's first argument is left empty, which can leave spaces in front, and these are cut.
  // If there is nothing but spaces, the search gives npos and the whole text is erased.
  view.DescriptionLabel->SetText(everyDay.erase(0, everyDay.find_first_not_of(' ')));
  view.BuyButton->SetProfitTag(sale.Profit());
}

void PreparatorSpecial_ItemsPile(SpecialPromoDailyBanner_Items& view, const SpecialPromo_ItemsPile& sale) {
  // Tiles and batches are walked side by side: spare tiles are hidden, spare batches are dropped.
  // A batch of chapter 1 with 20 items shows items_1 and "x20". ItemsPerChapter must give the same
  // container on each call, or its iterators couldn't be compared.
  auto batch = sale.ItemsPerChapter().begin();
  for (const auto& tile : view.items) {
    tile->SetActive(batch != sale.ItemsPerChapter().end());
    if (batch == sale.ItemsPerChapter().end()) continue;
    tile->Set(Format("ItemArt/itemsQualitySquare/items_{0}", batch->first), batch->second);
    ++batch;
  }
}

void ShowSilverAnd(SpecialPromoDailyBanner_2in1& view, int silver, const char* picture, Icon icon, int count) {
  view.resourceSpriteLeft->SetArt("PromoArt/Silver/silver_2");
  view.resourceIcoSpriteLeft->SetArt(ArtCollection::GetResourceIcon(Silver));
  view.resourceLabelLeft->SetText(Grouped(silver));
  view.resourceSpriteRight->SetArt(picture);
  view.resourceIcoSpriteRight->SetArt(ArtCollection::GetResourceIcon(icon));
  view.resourceLabelRight->SetText(Grouped(count));
  // Both callers put the profit on the buy button once this returns.
  view.ShowProfit(false);
}

void PreparatorSpecial_SilverGold(SpecialPromoDailyBanner_2in1& view, const SpecialPromo_SilverGold& sale) {
  ShowSilverAnd(view, sale.Silver(), "PromoArt/Gold/gold_4", Gold, sale.Gold());
  view.BuyButton->SetProfitTag(sale.Profit());
}

void PreparatorSpecial_SilverKeys(SpecialPromoDailyBanner_2in1& view, const SpecialPromo_SilverKeys& sale) {
  ShowSilverAnd(view, sale.Silver(), "PromoArt/Keys/keys_1", Keys, sale.Keys());
  view.BuyButton->SetProfitTag(sale.Profit());
}

// Which offer gets which banner.

/// The one banner of this kind.
template <class View>
Ref<View> FindView(const PreparatorCollection::Banners& banners) {
  // The cast also accepts classes derived from View, so View has to be a class that just one of
  // the banners is or derives from. SpecialPromoDailyBanner, for example, would match each special
  // banner. None or several is a mistake in the setup and throws.
  Ref<View> found;
  int count = 0;
  for (const Ref<Base>& banner : banners)
    if (auto* view = dynamic_cast<View*>(banner.get())) found = view, ++count;
  if (count == 1) return found;
  throw std::logic_error("Banner " + TypeName(typeid(View)) + " not registered (check PromoDailyBannerController)");
}

/// What all banners share: price, advantage and the time left.
void BasePreparator(Base& view, const Promo_Base& sale) {
  // The action after buying holds its own Ref and tests it before use. It closes through Close, so
  // the banner hides and OnClosed is raised, just as with the close button.
  view.BuyButton->Set({.PurchaseId = sale.ProductId(),
                       .PurchaseType = sale.TypeId(),
                       .Price = sale.Price(),
                       .Profit = sale.Profit(),
                       .IsSpecial = sale.IsSpecial()},
                      true, nullptr, [banner = Ref<Base>(&view)] {
                        Log::WriteToScreen("After buy action (close banner)");
                        if (banner) banner->Close();
                      });
  // A profit of 1 is no advantage: 1.5 shows the label, 1 hides it. The text is set either way.
  view.ShowProfit(sale.Profit() > 1);
  view.ProfitLabel->SetText(StringTools::InsertNewLineBefore(
      Format(Loc::Get("X0 выгода"), FormatStringTool::ToStringWithFraction(sale.Profit())), " "));
  // Assigned rather than added, so a reused banner doesn't keep the handler of its previous offer.
  view.Timer->OnTick = [label = view.TimerLabel](float secondsLeft) { label->Show(secondsLeft); };
  view.Timer->Set(static_cast<float>(sale.SecondsLeft()), 2);
}

using Preparator = std::function<Ref<Base>(const Promo_Base&, const PreparatorCollection::Banners&)>;

/// A function's arguments say which banner it fills for which model; what is sold stands among its like.
template <class View, class Model>
std::pair<const std::type_index, Preparator> Prepare(void (*fill)(View&, const Model&), const char* showcase) {
  // The key is Model's own type and the lookup goes by the offer's exact class, which is what
  // makes the static_cast below valid. An entry filed under another type would break that.
  return {typeid(Model), [=](const Promo_Base& promo, const PreparatorCollection::Banners& banners) -> Ref<Base> {
            Ref<View> view = FindView<View>(banners);
            BasePreparator(*view, promo);
            view->showcase->SetArt(showcase);
            // Decided at compile time, because views outside this family have no Title or SubTitle
            // and the lines wouldn't compile for them.
            if constexpr (std::is_base_of_v<SpecialPromoDailyBanner, View>) {
              view->Title->SetText(utf8text::Upper(Loc::Get("Специальное предложение")));
              view->SubTitle->SetText(Loc::Get("Не упусти свой шанс!"));
            }
            // Comes last, so that the function has the final say over everything set above.
            fill(*view, static_cast<const Model&>(promo));
            return view;
          }};
}

const std::map<std::type_index, Preparator>& Preparators() {
  constexpr const char *kStage = "menu/showcase", *kVault = "menu/showcase-gold", *kHall = "menu/showcase-cards",
                       *kWorkshop = "menu/showcase-items";
  // Built once, on the first call. A new kind of offer needs a row here, and its view must be
  // among the banners that are passed in.
  static const std::map<std::type_index, Preparator> all{Prepare(PreparatorSingleItem_Silver, kVault),
                                                         Prepare(PreparatorSingleItem_Gold, kVault),
                                                         Prepare(PreparatorSingleItem_GoldClanTreasure, kVault),
                                                         Prepare(PreparatorSingleItem_GoldClanMember, kVault),
                                                         Prepare(PreparatorSingleItem_GoldDaily, kVault),
                                                         Prepare(PreparatorSingleItem_Keys, kWorkshop),
                                                         Prepare(PreparatorSingleItem_Particles, kHall),
                                                         Prepare(PreparatorSingleItem_ParticleChoose, kHall),
                                                         Prepare(PreparatorSingleItem_Gems, kWorkshop),
                                                         Prepare(PreparatorSingleItem_ChestPack, kStage),
                                                         Prepare(PreparatorItems, kWorkshop),
                                                         Prepare(PreparatorParticles3in1, kHall),
                                                         Prepare(PreparatorExpForChosenCard3in1, kHall),
                                                         Prepare(PreparatorSpecialSingleItem_Chest2Choose, kHall),
                                                         Prepare(PreparatorSpecialSingleItem_ChestReplacement, kHall),
                                                         Prepare(PreparatorSpecial_Chest2From4, kHall),
                                                         Prepare(PreparatorSpecial_NewCards, kHall),
                                                         Prepare(PreparatorSpecial_GoldSilverChest, kVault),
                                                         Prepare(PreparatorSpecial_GoldEveryDay, kVault),
                                                         Prepare(PreparatorSpecial_ItemsPile, kWorkshop),
                                                         Prepare(PreparatorSpecial_SilverGold, kVault),
                                                         Prepare(PreparatorSpecial_SilverKeys, kVault)};
  return all;
}

}  // namespace

// typeid looks through the reference to the object's real class, and the map wants an exact match:
// a class derived from a listed model needs a row of its own.
bool PreparatorCollection::HasBanner(const Promo_Base& promo) { return Preparators().contains(typeid(promo)); }

Ref<PromoDailyBannerBase> PreparatorCollection::ApplyPreparator(const Promo_Base& promo,
                                                                const Banners& availableBanners) {
  // An offer without a row gives null, which callers can foresee with HasBanner. A row whose view
  // is missing or doubled throws from FindView instead.
  return HasBanner(promo) ? Preparators().at(typeid(promo))(promo, availableBanners) : nullptr;
}

int PreparatorCollection::CalcSaleId(const Promo_Base& sale) {
  // Cheap offers count from one higher, so their id is lowered by one: cheap 3 gives 2, while 3
  // otherwise stays 3. Where that would give 0, for cheap 1 or plain 0, the result is 1, so cheap
  // 1 and cheap 2 share a picture.
  int cheap = sale.Cheap() ? 1 : 0;
  return sale.SaleId() == cheap ? 1 : sale.SaleId() - cheap;
}
