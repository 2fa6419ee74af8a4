// Every kind of regular offer on its card. The table at the end says which picture, content and button a type has.

#include <algorithm>

#include "base/Format.h"
#include "base/SafeMath.h"
#include "base/Utf8.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "data/ArtCollection.h"
#include "data/CardDataCollection.h"
#include "data/Lessons.h"
#include "data/PanelData.h"
#include "net/Queue.h"
#include "screens/menu/hub/UIMainMenu.h"
#include "shell/StateMachine.h"
#include "shop/ShopMainRequest.h"
#include "shop/UINeedResources.h"
#include "shop/promo/PromoCardSettings.h"
#include "shop/promo/PromoPurchase.h"
#include "shop/promo/PromoWords.h"
#include "shop/promo/UIShopPromo_Card.h"
#include "shop/sections/Chests.h"
#include "shop/sections/ShopTools.h"
#include "shop/store/UIStoreConnecting.h"
#include "text/Loc.h"
#include "text/StringTools.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/effects/ColorsCollection.h"

namespace presenters {
namespace {

using Card = UIShopPromo_Card;
using Presenter = PromoCardSettings;
using Bonuses = Presenter::Bonuses;
using Ribbon = Presenter::Ribbon;
using PromoWords::Grouped;
using PromoWords::WithCount;
using enum PromoBonus::BonusType;

// GetResourceIcon gets these as plain numbers, so their order must stay in step with its
// numbering.
enum ResourceIcon { kSilver, kGold, kParticles, kKeys };
constexpr const char* kBorder = "PromoArt/promo_border";

// Placing.

void Show(const Ref<Label>& label, const std::string& text) {
  label->SetText(text);
  label->SetActive(true);
}

void Show(const Ref<Label>& label, const std::string& text, Vec2 place) {
  Show(label, text);
  label->object().position = place;
}

void Show(const Ref<VUILabel>& label, const std::string& text) {
  label->SetActive(true);
  label->GenerateLabelObjects(text);
}

void Shrink(const Ref<Label>& label, int width, int height) {
  label->SetFit(Label::Fit::Shrink);
  label->SetSize(width, height);
}

void ShowShadow(Card& card, float y) {
  card.sprite_bottom_shadow->object().position = {0, y};
  card.sprite_bottom_shadow->SetActive(true);
}

void ShowIcon(Card& card, const std::string& art, Vec2 place, float scale) {
  card.sprite_art_icon->SetArt(art);
  card.sprite_art_icon->object().position = place;
  card.sprite_art_icon->object().scale = {scale, scale};
}

void ShowAmount(Card& card, ResourceIcon icon, int amount) {
  card.sprite_bonus->SetArt(ArtCollection::GetResourceIcon(icon));
  Show(card.label_bonus, Grouped(amount));
}

std::string Golden(const std::string& text) { return "[f4bd01]" + text + "[-]"; }
std::string Tinted(const std::string& color, const std::string& text) { return Format("[{0}]{1}[-]", color, text); }

std::string ChestColor(int id) {
  return ColorsCollection::ConvertColorToHex(ColorsCollection::GetChestNameColor(id), false);
}

// Pictures.

Presenter::Draw Picture(const char* path) {
  // Only the pointer is captured, so path must outlive the function returned; the table passes
  // string literals, which do.
  return [path](Card& card, const SaleToken&) { card.sprite_art->SetArt(path); };
}

Presenter::Draw Picture(const char* path, std::int64_t (*number)(const SaleToken&)) {
  return [=](Card& card, const SaleToken& sale) { card.sprite_art->SetArt(Format(path, number(sale))); };
}

Presenter::Draw Picture(std::string (*path)(const SaleToken&)) {
  return [=](Card& card, const SaleToken& sale) { card.sprite_art->SetArt(path(sale)); };
}

Presenter::Draw Framed(const char* icon, Vec2 place, float scale) {
  // The sale's id fills {0} in icon where the path has one, as with the promo chests: sale 3 gives
  // "PromoArt/Icons/chest_1_3". Place and scale apply to the icon alone, not to the border.
  return [=](Card& card, const SaleToken& sale) {
    card.sprite_art->SetArt(kBorder);
    ShowIcon(card, Format(icon, sale.saleId), place, scale);
  };
}

std::int64_t SaleId(const SaleToken& sale) { return sale.saleId; }
// The picture is one step ahead of the id: sale 1 shows promo_gold_2.
std::int64_t NextSaleId(const SaleToken& sale) { return SaleId(sale) + 1; }
template <int most>
std::int64_t SaleIdUpTo(const SaleToken& sale) {
  // Keeps the id within the pictures of a series: with most = 4, sale 7 shows 4 and sale 0 shows
  // 1. The limit is a template argument because Picture takes a plain function pointer, which can
  // carry no captured value.
  return std::clamp(sale.saleId, 1, most);
}

/// Of the gold that is sold for silver.
std::string GetArtBySaleId(const SaleToken& sale) {
  constexpr int kPiles[] = {1, 1, 2, 3, 4, 4};
  // Sale 3 reads index 2 and shows promo_gold_2; ids 1 and 2 share a picture, and so do 5 and 6.
  // An id outside 1 to 6, zero and negative ones included, shows promo_gold_5.
  return Format("PromoArt/promo_gold_{0}", sale.saleId >= 1 && sale.saleId <= 6 ? kPiles[sale.saleId - 1] : 5);
}

/// Of gems.
std::string GetArt(const SaleToken& sale) {
  // The prefix stands before the number though it is the second argument: type 15 with sale 6
  // gives promo_AD4. The type must be one of 14 to 18, or the prefix is empty.
  return Format("PromoArt/Gems/promo_{1}{0}", SaleIdUpTo<4>(sale), Promo_Gems::GetPromoGemsPrefix(sale.typeId));
}

std::string GetChestSprite(const SaleToken& sale) {
  // Pictures are numbered one below the chest ids, so chest 3 shows promo_AL2. The id is widened
  // first, so that the subtraction can't overflow an int.
  return Format("PromoArt/Chests/promo_AL{0}", std::int64_t{Promo_ChestPack(sale).ChestId()} - 1);
}

std::string GetArtByQuality(const SaleToken& sale) {
  return Format("PromoArt/Items/promo_AI{0}", std::clamp(sale.value6, 1, 4));
}

// value2 and value4 are the qualities of the two batches that Promo_Items reads; value6 counts
// too, though that model has no name for it.
int GetBestQuality(const SaleToken& sale) { return std::max({sale.value2, sale.value4, sale.value6}); }

std::string GetCardBackgroundArt(const SaleToken& sale) {
  // Quality 5 shares the background of 4. Here 0 has a picture of its own, while GetArtByQuality
  // starts at 1.
  return Format("PromoArt/Items/promo_AI{0}", std::clamp(GetBestQuality(sale), 0, 4));
}

void FreeChestArt(Card& card, const SaleToken& sale) {
  // A taken chest is drawn without the border and at height 0; one still on offer sits 19 lower,
  // inside the border. Its row in the table has no takenArt, so both states are handled here.
  if (!sale.is_complete) card.sprite_art->SetArt(kBorder);
  std::string chestArt = ArtCollection::GetChestArt(Chest(Chest::SHOP, sale.value2)).baseSprite;
  ShowIcon(card, chestArt, {0, sale.is_complete ? 0.f : -19.f}, 0.6f);
  card.sprite_art_icon->MakePixelPerfect();
}

void EnergyArt(Card& card, const SaleToken&) {
  card.sprite_art->SetArt(kBorder);
  ShowIcon(card, "PromoArt/Icons/Energy", {0, card.is_detailed ? -25.f : -19.f}, 1.5f);
}

void ParticlesBundleArt(Card& card, const SaleToken& sale) {
  card.sprite_art->SetArt(Format("PromoArt/Particles/promo_AA{0}", sale.saleId));
  card.premiumIcon->SetActive(true);
  card.goldPotIcon->SetActive(true);
}

/// One or two batches of items, each with the picture of its quality.
void SetCounter3(Card& card, const Promo_Items& promo) {
  auto fill = [&](int index, int count, int quality) {
    card.sprite_counter[index]->SetArt(PromoWords::GetItemQualityArt(quality));
    card.labels_counter[index]->SetText(Format("x{0}", count));
    card.labels_counter[index]->SetActive(!promo.IsComplete());
  };
  fill(0, promo.ItemsCount1(), promo.ItemsQuality1());
  fill(1, promo.ItemsCount2(), promo.ItemsQuality2());
  card.object_counter3_root->SetActive(true);
  // A single batch stands in the middle. With two, the first moves 39.5 to the left to make room.
  // The second slot is filled either way, and its sprite is hidden when there is no second batch.
  card.sprite_counter[0]->object().position = {promo.HasSecondBatch() ? -39.5f : 0, 0};
  card.sprite_counter[1]->SetActive(promo.HasSecondBatch());
}

void ItemsArt(Card& card, const SaleToken& sale) {
  card.sprite_art->SetArt(GetCardBackgroundArt(sale));
  // SetCounter3 wants a model and gets a record: the constructor inherited from PromoOf isn't
  // explicit, so a Promo_Items is made for the call. It doesn't check the type, which lets types
  // 30 and 31 use it along with 20.
  SetCounter3(card, sale);
}

// One resource.

void Silver(Card& card, const Promo_Silver& promo) { ShowAmount(card, kSilver, promo.Silver()); }
// The table keeps such functions as Draw, which is called with a SaleToken; the model in the
// signature is built from the record at each call.
void Keys(Card& card, const Promo_Keys& promo) { ShowAmount(card, kKeys, promo.Keys()); }
void Particles(Card& card, const Promo_Particles& promo) { ShowAmount(card, kParticles, promo.ParticlesTotal()); }

void ParticleChoose(Card& card, const Promo_ParticleChoose& promo) {
  ShowAmount(card, kParticles, promo.Particles());
  Show(card.label_small_2, Loc::Get("Карте на выбор"), {0, card.is_detailed ? -109.f : -90.f});
}

void Gems(Card& card, const Promo_Gems& promo) {
  card.sprite_bonus->SetArt(ArtCollection::GetGemArt(promo.GemsType(), 1));
  Show(card.label_bonus, Grouped(promo.GemsCount()));
}

void ShowGold(Card& card, int gold, float profit) {
  ShowAmount(card, kGold, gold);
  // Profit is a factor: 1.5 gives "+50%" and 1 gives "+0%".
  card.label_multi_budge->SetText(Format("+{0}%", (profit - 1) * 100));
}

void Gold(Card& card, const Promo_Gold& promo) { ShowGold(card, promo.Gold(), promo.Profit()); }

void GoldDaily(Card& card, const Promo_GoldDaily& promo) {
  ShowGold(card, promo.Gold(), promo.Profit());
  Show(card.label_small_2, Golden(WithCount("каждый день в течении 0 дней", promo.DaysCount())));
  if (card.is_detailed) card.label_small_2->object().position = {0, -130};
  card.sprite_bottom_shadow->SetActive(true);
}

void ShowClanGold(Card& card, int own, int shared, const std::string& withWhom) {
  ShowAmount(card, kGold, own);
  card.sprite_bottom_shadow->SetActive(true);
  Show(card.bblabel, ShopTools::Centered("+" + ShopTools::Coin("GOLD", 20) + Grouped(shared)));
  Show(card.label_small_1, withWhom, {0, card.is_detailed ? -107.f : -79.f});
  card.label_small_1->SetFontSize(19);  // clear of the button
  // The height is read back from the label, so the font size of 19 has to be set first. That
  // leaves room for one line, and a longer text shrinks to fit the width of 172.
  Shrink(card.label_small_1, 172, card.label_small_1->FontSize());
}

void GoldClanTreasure(Card& card, const Promo_GoldClanTreasure& promo) {
  ShowClanGold(card, promo.Gold(), promo.GoldToClanTreasure(), Tinted("ffc601", Loc::Get("В казну клана")));
}

void GoldClanMember(Card& card, const Promo_GoldClanMember& promo) {
  // The shared gold is what each member gets, not the sum; the number of members appears only in
  // the text.
  ShowClanGold(card, promo.Gold(), promo.GoldToMembers(),
               Golden(WithCount("0 участникам клана", promo.MembersCount())));
}

std::string GetHeaderColor(int chest) {
  constexpr const char* kColors[] = {"50C355", "07abf7", "cc2fff", "FF8B58"};  // from chest 3 on
  // Chest 3 takes index 0 and chest 6 index 3; other ids get white.
  return chest >= 3 && chest <= 6 ? kColors[chest - 3] : "ffffff";
}

std::string GetSubColor(int chest) { return chest == 6 ? "C1643C" : ChestColor(chest); }

void ChestPack(Card& card, const Promo_ChestPack& promo) {
  int id = promo.ChestId();
  Show(card.label_bonus, Tinted(GetHeaderColor(id), StringTools::GetBusterName(id)), {0, 94});
  Show(card.label_small_1, Tinted(GetSubColor(id), PromoWords::Chests(promo.ChestCount())), {0, 80});
}

void Premium(Card& card, const SaleToken& sale) {
  Show(card.label_bonus, Loc::Get("Героизм"), {0, 94});
  // PromoTypes has no model for this type, so the record is read directly: value1 is the buyer's
  // days, value2 the number of clanmates who get a day each.
  Show(card.label_small_1, Golden(PromoWords::Days(sale.value1)), {0, 80});
  Show(card.label_small_2, Golden(WithCount("1 день 0 соклановцам", sale.value2)));
  card.sprite_bottom_shadow->SetActive(true);
}

// Several things.

void ShowDaysAndGold(Card& card, int days, Vec2 daysPlace, int gold, Vec2 goldPlace) {
  Show(card.label_small_3, Golden(PromoWords::Days(days)), daysPlace);
  card.label_small_3->SetOutline(2);
  card.bblabel_small->object().position = goldPlace;
  Show(card.bblabel_small, ShopTools::PriceText("GOLD", 20, gold));
}

void ParticlesBundle(Card& card, const Promo_Particles3in1& promo) {
  // In the detailed view the lower rows sit 25 further down: the days go from -89 to -114 and the
  // gold from -73 to -98.
  float drop = card.is_detailed ? 25 : 0;
  card.label_bonus->SetFontSize(22);
  Show(card.label_bonus, WithCount("0 частиц", promo.ParticlesForChooseCard()), {0, 95});
  card.label_small_1->SetFontSize(20);
  Show(card.label_small_1, Tinted("ffc000", utf8text::Lower(Loc::Get("Карте на выбор"))), {0, 85});
  ShowDaysAndGold(card, promo.HeroismDays(), {-47, -89 - drop}, promo.GoldCount(), {5, -73 - drop});
  card.premiumIcon->object().position.y -= drop;
  card.goldPotIcon->object().position.y = card.is_detailed ? -94 : -64;
}

void ExperienceBundle(Card& card, const Promo_ExpForChosenCard3in1& promo) {
  Show(card.label_bonus, WithCount("0 опыта", promo.ExpForCard()), {0, 94});
  Show(card.label_small_1, Golden(Loc::Get("карте на выбор")), {0, 86});
  Shrink(card.label_small_1, 168, card.label_small_1->FontSize());
  ShowDaysAndGold(card, promo.HeroismDays(), {-42, card.is_detailed ? -93.f : -84.f}, promo.GoldCount(),
                  {-2.6f, card.is_detailed ? -78 : -68.6f});
}

void Items(Card& card, const SaleToken&) {
  Show(card.label_small_2, Loc::Get("Набор случайных предметов"), {0, card.is_detailed ? -50.f : -22.f});
  ShowShadow(card, card.is_detailed ? 12 : 44);
  card.sprite_bottom_shadow->SetHeight(160);
  // ItemsArt has already filled the counters, so the card in the list is done. The detailed one
  // also keeps the text within 160 by 66 and moves the counters to -85, below it.
  if (!card.is_detailed) return;
  Shrink(card.label_small_2, 160, 66);
  card.object_counter3_root->position = {0, -85};
}

// A card, and a chest: they have windows of their own.

void NewCard(Card& card, const SaleToken& sale) {
  Show(card.label_small_1, CardDataCollection::GetCard(sale.value2, 0, 1, 0, 0).name, {0, 108});
  card.label_card_frame->SetText(Tinted("ffc601", WithCount("0 уровень", sale.value1)));
  card.sprite_card_frame->SetArt(ArtCollection::GetBigSprite(sale.value2));
  card.object_card_frame->SetActive(true);
}

/// What was bought must not stay on offer, neither here nor in the shop.
void LeaveSoldCard(int id) {
  // The purchase can end well after the tap, when the window is closed or shows another card. It
  // is closed only if it still shows the sold one; the shop is refreshed in either case.
  Ref<UIBigCardInfo> screen = ShownPanelOf<UIBigCardInfo>();
  if (screen && screen->GetCardID() == id) screen->OnClose();
  Queue("shop_main", &ShopMainRequest::Refresh);
}

/// The button below the card buys it, as soon as the store has told its price.
Routine SellCard(UIBigCardInfo& screen, SaleToken sale) {
  // ProductData is looked up once, as a model is made, so each check builds a fresh model; waiting
  // on an old one would never end. The sale is taken by value because the routine can go on after
  // ShowInfo has returned.
  if (!RegularPromo(sale).ProductData) {
    screen.SetCustomButton("...", UIStoreConnecting::TellToWait);
    co_await Until([sale] { return RegularPromo(sale).ProductData.has_value(); });
  }
  // Built after the wait, so ProductData is there to give the price. The button keeps its own copy
  // of the model, and value2 is the id of the card to take off sale.
  RegularPromo promo(sale);
  screen.SetCustomButton(promo.ProductData->price_string(),
                         [promo] { PurchaseItem(promo, [id = promo.Dto.value2] { LeaveSoldCard(id); }); });
}

/// The offered card at full size.
void ShowInfo(const SaleToken& sale) {
  Ref<UIBigCardInfo> screen = PanelOf<UIBigCardInfo>();
  screen->Set(std::make_shared<DataPool::CardDataShort>(sale.value2, 0, sale.value1), SmallCard::OnClickActions::custom,
              false);
  SellCard(*screen, sale);
}

void SellNewCard(Card& card, const SaleToken& sale) {
  Presenter::SetRibbon(card, Loc::Get("Новинка"));
  Presenter::SetPriceButton(card, sale);
  Presenter::SetInfoButton(card, ShowInfo);
}

void PromoChest(Card& card, const SaleToken& sale) {
  // The sale's id also stands for the chest: it gives the name here and the number of the icon in
  // the table.
  Show(card.label_small_1, PromoWords::GetChestName(sale.saleId), {0, 93});
}

void SellPromoChest(Card& card, const SaleToken& sale) {
  Presenter::SetProfitHeader(card, sale.profit);
  Presenter::SetPriceButton(card, sale);
  Presenter::SetInfoButton(card, [](const SaleToken& data) {
    PanelOf<UIShopChestInfo>()->SetAsPromo(data);
    ShowPanel<UIShopChestInfo>();
  });
}

// Notices of events: nothing to buy, the button leads to the map.

void ShowNotice(Card& card, const char* headline, const char* line, const char* badge, Vec2 badgePlace) {
  Show(card.label_bonus, Loc::Get(headline), {0, 94});
  Show(card.label_small_1, Golden(Loc::Get(line)), {0, 80});
  card.label_small_1->SetFontSize(19);
  card.info_mark->position.y = 8;
  card.label_multi_budge->SetText(badge);
  card.sprite_multi_budge->object().position = badgePlace;
}

void Energy(Card& card, const SaleToken&) {
  // The texts and the -50% are fixed here and not read from the record, so other terms for the
  // event need a change in this line.
  ShowNotice(card, "Скидка", "На автобой и энергию", "-50%", {43, card.is_detailed ? -90.f : -62.f});
}

void Exploration(Card& card, const SaleToken&) { ShowNotice(card, "Награда X2", "в приключениях", "+100%", {46, 4}); }

void LeadToTheMap(Card& card, const SaleToken&) {
  Presenter::SetButtonText(card, utf8text::Upper(Loc::Get("Приключения")), -3);
  card.button->onTap.Add([] { PanelOf<UIMainMenu>()->OnFightPvPBot(); });
  // Only the card in the list needs a way to the details; the detailed card already shows them.
  if (!card.is_detailed) Presenter::SetInfoButton(card);
}

// Gifts.

void OfferGift(Card& card, const char* name, std::function<void()> take) {
  Show(card.label_small_1, Loc::Get(name), {0, 112});
  Presenter::SetButtonText(card, utf8text::Upper(Loc::Get("Бесплатно")), -3);
  card.counter_red->SetActive(true);
  card.button->onTap.Add([take] { Queue("Dayly_Present", take); });
}

void DailyGift(Card& card, const SaleToken&) {
  // The 5 is only what the card shows: SendGetDailyGold is called without an amount.
  ShowAmount(card, kGold, 5);
  card.label_bonus->object().position = {17, 47};
  OfferGift(card, "Ежедневный подарок", [] { RequestOf<ShopMainRequest>()->SendGetDailyGold(); });
}

void WeeklyChest(Card& card, const SaleToken& sale) {
  // The chest's id comes in productId. It is copied into the callback, which runs on a later tap,
  // when the record may be gone.
  OfferGift(card, "Еженедельная награда",
            [chestId = sale.productId] { RequestOf<ShopMainRequest>()->SendGetWeeklyChest(chestId); });
}

/// The tutorial that offers it also takes the tap.
void FreeChest(Card& card, const SaleToken& sale) {
  Show(card.label_small_1, StringTools::GetBusterName(sale.value2), {0, 93});
  Presenter::SetButtonText(card, Loc::Get("Бесплатно"), -5);
  card.button_glow->BorderAnimation->color = {62, 161, 31, 20};
  card.button_glow->SparksAnimation->color = {62, 161, 31, 30};
  card.button_glow->SetActive(true);
  card.button->SetUsable(Lessons::IsRunning());  // only its lesson gives it
}

// For silver, from a limited stock.

struct SilverOffer {
  int price, amount;
  // The stock less what has been sold: value4 of 100 and value3 of 37 leave 63. Widened to 64 bits
  // so that the subtraction can't overflow.
  std::int64_t left;
  // Not explicit, so that KeysForSilver and GoldForSilver can stand in the table as functions of a
  // SaleToken.
  SilverOffer(const SaleToken& sale)
      : price(sale.value1), amount(sale.value2), left(std::int64_t{sale.value4} - sale.value3) {}
  std::string Left() const { return Format("{0}: {1}", Loc::Get("Осталось"), Grouped(left)); }
};

/// Gold is spent only when the player agreed to it and still lacks the silver as the request goes out.
void BuyForSilver(const char* filter, const SilverOffer& offer, bool agreedToGold) {
  ShopTools::QueuePurchase(filter, [=] {
    // Read when the queued purchase runs, not at the tap, since the silver can change in between.
    // For a price of 500 and 320 silver at hand, 320 is sent, with the gold flag set if the player
    // agreed; with 700 at hand, 500 is sent and the flag is off.
    int silver = std::min<int>(PanelData::current.silver, offer.price);
    RequestOf<ShopMainRequest>()->SendBuySaleForResources(agreedToGold && silver < offer.price, 0, silver);
  });
}

void SetSilverButton(Card& card, int price, std::function<void()> buy) {
  // The price is in silver and not in the store's money, so it is drawn with a coin here and
  // doesn't go through SetPriceButton.
  Show(card.vuilabel_button_price, ShopTools::PriceText("SILVER", 28, price));
  card.button->onTap.Add(std::move(buy));
}

/// Offers to pay missing silver in gold.
void OnBuyCheck(const char* filter, const SilverOffer& offer) {
  // The answer goes on to BuyForSilver as agreedToGold. The offer is captured by copy, because the
  // callback may run after this function has returned.
  ResourceCostCheck::Perform([=](bool inGold) { BuyForSilver(filter, offer, inGold); }, 0, offer.price);
}

void ShowStock(Card& card, ResourceIcon icon, const SilverOffer& offer) {
  ShowAmount(card, icon, offer.amount);
  Presenter::SetRibbon(card, Loc::Get("Рекомендуем"));
  Show(card.label_small_2, offer.Left(), {0, -94});
  ShowShadow(card, -46);
  card.button_glow->SetActive(true);
}

void KeysForSilver(Card& card, const SilverOffer& offer) {
  ShowStock(card, kKeys, offer);
  SetSilverButton(card, offer.price, [offer] { OnBuyCheck("SHOP_BUY_SILVER_SALE", offer); });
}

void GoldForSilver(Card& card, const SilverOffer& offer) {
  ShowStock(card, kGold, offer);
  SetSilverButton(card, offer.price, [offer] {
    // Unlike keys, gold can't be paid for in gold: too little silver ends in a message and no
    // request, and agreedToGold is false. For a price of 500, exactly 500 silver is enough.
    if (PanelData::current.silver >= offer.price) return BuyForSilver("SHOP_BUY_GOLD_FOR_SILVER", offer, false);
    UICommonDialog::ShowDialog({.text = Loc::Get("Вам не хватает серебра"),
                                .text_cancel = Loc::Get("Закрыть"),
                                .auto_close = true,
                                .show_close_button = true});
  });
}

std::string GetItemQualityName(int quality) {
  constexpr const char* kNames[] = {"Обычные", "Необычные", "Редкие", "Эпические", "Легендарные"};
  // Qualities 1 to 5 take indexes 0 to 4. Other values, 0 included, get the last name.
  return Loc::Get(kNames[quality >= 1 && quality <= 5 ? quality - 1 : 4]);
}

void ItemsForSilver(Card& card, const SaleToken& sale) {
  SilverOffer offer(sale);
  card.sprite_art->object().position = {-1, -50};
  Presenter::SetProfitHeader(card, sale.profit);
  // The title borrows the color of the chest one above the quality: quality 2 takes that of chest
  // 3.
  Show(card.label_bonus, Tinted(ChestColor(SafeAdd(sale.value6, 1)), GetItemQualityName(sale.value6)), {0, 93});

  // The form of the noun depends on the amount: Russian has one for 1, one for 2 and one for
  // numbers like 0 or 5. The chosen text goes through Format with the amount as it is shown.
  std::string things = StringTools::GetNumericSentense(offer.amount, Loc::Get("1 случайная вещь"),
                                                       Loc::Get("2 случайные вещи"), Loc::Get("0 случайных вещей"));
  card.label_small_2->SetFontSize(17);
  Shrink(card.label_small_2, 158, 20);
  Show(card.label_small_2, Format(things, offer.amount), {0, 60});
  card.label_small_3->SetSize(140, 22);
  Show(card.label_small_3, offer.Left(), {0, -86});
  ShowShadow(card, -70);
  card.sprite_bottom_shadow->object().scale = {1, 0.5f};
  SetSilverButton(card, offer.price, [offer] { OnBuyCheck("SHOP_BUY_ITEMS_OF_QUALITY", offer); });
}

// The lines of the offer's window.

auto Only(PromoBonus::BonusType type, int amount = 0) {
  // Makes a function for the table that ignores the record and gives one line, the same for every
  // sale: Only(energy, 100) gives {energy, 100}. Without an amount the line carries 0.
  return [=](const SaleToken&) { return Bonuses{{type, amount}}; };
}

Bonuses SilverLines(const Promo_Silver& promo) { return {{silver_me, promo.Silver()}}; }
Bonuses GoldLines(const Promo_Gold& promo) { return {{gold_me, promo.Gold()}}; }
Bonuses ChoiceLines(const Promo_ParticleChoose& promo) { return {{particleChoose, promo.Particles()}}; }
Bonuses PremiumLines(const SaleToken& sale) { return {{premium_me, sale.value1}, {premium_member, sale.value2}}; }
Bonuses TreasureLines(const Promo_GoldClanTreasure& promo) {
  return {{gold_me, promo.Gold()}, {gold_clan, promo.GoldToClanTreasure()}};
}
Bonuses MemberLines(const Promo_GoldClanMember& promo) {
  // The number of members isn't passed on; GoldToMembers is the share of each.
  return {{gold_me, promo.Gold()}, {gold_member, promo.GoldToMembers()}};
}
Bonuses ParticlesBundleLines(const Promo_Particles3in1& promo) {
  return {{particleChoose, promo.ParticlesForChooseCard()},
          {gold_me, promo.GoldCount()},
          {premium_me, promo.HeroismDays()}};
}
Bonuses ExperienceBundleLines(const Promo_ExpForChosenCard3in1& promo) {
  return {{gold_me, promo.GoldCount()}, {premium_me, promo.HeroismDays()}, {choose_card_exp, promo.ExpForCard()}};
}

// A new type needs its id in the types of some row; an id in two rows would get the first of them.
// The rows name their fields, and C++ wants these in the order of their declaration, so takenArt
// comes after sell and before bonuses. Types 27 and 28 have models in PromoTypes but no row here.
std::vector<Presenter> All() {
  const char* goldPile = "PromoArt/promo_gold_{0}";
  const char* particlePile = "PromoArt/Particles/promo_AA{0}";
  const char* keyRing = "PromoArt/Keys/promo_AK{0}";
  const char* present = "PromoArt/Icons/present";
  const char* promoChest = "PromoArt/Icons/chest_1_{0}";
  // clang-format off
  return {
      {.types = {0}, .art = FreeChestArt, .sell = FreeChest},
      {.types = {3}, .art = Picture("PromoArt/promo_silver_{0}", SaleIdUpTo<4>), .content = Silver,
       .bonuses = SilverLines, .detailedRibbon = Ribbon::AsInTheList},
      {.types = {5}, .art = Framed(promoChest, {0, -19}, 2), .content = PromoChest, .sell = SellPromoChest,
       .takenArt = Framed(promoChest, {-2, -28}, 1.15f)},
      {.types = {6}, .art = Framed("PromoArt/Icons/Heroism", {0, -10}, 1.2f), .content = Premium,
       .bonuses = PremiumLines, .detailedRibbon = Ribbon::AsInTheList},
      {.types = {7}, .art = EnergyArt, .content = Energy, .sell = LeadToTheMap,
       .takenArt = Picture("PromoArt/promo_energy"), .bonuses = Only(energy, 100)},
      {.types = {8}, .art = Picture("PromoArt/promo_explore"), .content = Exploration, .sell = LeadToTheMap,
       .bonuses = Only(explore)},
      {.types = {9}, .art = Picture(kBorder), .content = NewCard, .sell = SellNewCard},
      {.types = {10}, .art = Picture(goldPile, SaleId), .content = GoldClanTreasure,
       .bonuses = TreasureLines, .detailedRibbon = Ribbon::AsInTheList},
      {.types = {11}, .art = Picture(goldPile, SaleId), .content = GoldClanMember,
       .bonuses = MemberLines, .detailedRibbon = Ribbon::AsInTheList},
      {.types = {12}, .art = Picture("PromoArt/promo_choose"), .content = ExperienceBundle,
       .bonuses = ExperienceBundleLines, .detailedRibbon = Ribbon::AsInTheList, .hasDetailedInfo = true},
      {.types = {13}, .art = Picture(particlePile, SaleIdUpTo<4>), .content = Particles, .bonuses = Only(particles)},
      {.types = {14, 15, 16, 17, 18}, .art = Picture(GetArt), .content = Gems,
       .bonuses = Only(gems), .detailedRibbon = Ribbon::Profit},
      {.types = {19}, .art = Picture(keyRing, SaleId), .content = Keys, .bonuses = Only(keys)},
      {.types = {20, 30, 31}, .art = ItemsArt, .content = Items, .bonuses = Only(items)},
      {.types = {21}, .art = Picture("PromoArt/Gold5Days/promo_AB{0}", SaleIdUpTo<2>), .content = GoldDaily,
       .bonuses = Only(gold_5days)},
      {.types = {22}, .art = Picture(GetChestSprite), .content = ChestPack,
       .bonuses = Only(chest), .detailedRibbon = Ribbon::Profit},
      {.types = {23}, .art = Picture(particlePile, SaleIdUpTo<4>), .content = ParticleChoose, .bonuses = ChoiceLines},
      {.types = {24}, .art = ParticlesBundleArt, .content = ParticlesBundle,
       .bonuses = ParticlesBundleLines, .detailedRibbon = Ribbon::Profit},
      {.types = {26}, .art = Picture(goldPile, NextSaleId), .content = Gold,
       .bonuses = GoldLines, .detailedRibbon = Ribbon::AsInTheList, .hasDetailedInfo = true},
      {.types = {200}, .art = Picture(keyRing, SaleIdUpTo<4>), .sell = KeysForSilver},
      {.types = {201}, .art = Picture(GetArtBySaleId), .sell = GoldForSilver},
      {.types = {202}, .art = Picture(GetArtByQuality), .sell = ItemsForSilver},
      {.types = {1001}, .art = Framed(present, {5, -32}, 1.5f), .sell = DailyGift,
       .takenArt = Framed(present, {5, -12}, 1.5f)},
      {.types = {1002}, .art = Framed("PromoArt/Icons/closed_chest", {5, -12}, 1.5f), .sell = WeeklyChest,
       .takenArt = Picture("PromoArt/promo_daily_2")},
  };
  // clang-format on
}

}  // namespace
}  // namespace presenters

const PromoCardSettings* PromoCardSettings::Of(int typeId) {
  // Built on the first call and kept until the program ends. The vector is const and doesn't move
  // its elements, so the pointers given out stay valid.
  static const std::vector<PromoCardSettings> all = presenters::All();
  for (const PromoCardSettings& presenter : all)
    if (std::ranges::count(presenter.types, typeId)) return &presenter;
  // No row has this type, as with 4 or 25, so a caller has to be ready for null.
  return nullptr;
}
