/*
 * Sets out pictures of the shop, of the notices about a premium that has ended and of the windows
 * that say what the player lacks. Most exhibits open the shop by its footer button and go on by
 * tab, by At for a section further down, or by Alone for a section that no tab leads to. Steps
 * that change the practice player or its clock stand before the ones that open a screen, so that
 * the screen is opened on the changed state. The Fill functions read the open shop's panel_data or
 * make up their own entries.
 */
#include "gallery/Exhibit.h"
#include "practice/Game.h"
#include "practice/shop/Orders.h"
#include "shop/UINeedResources.h"
#include "shop/screen/UIShop_v02.h"
#include "shop/sections/Abilities.h"
#include "shop/sections/BigBundles.h"

namespace gallery {
namespace {

const char* const kShop = "CommonPanelFooter_v05/sectors0";
const char* const kMap = "UIMainMenu/exploration";
const char* const kClan = "CommonPanelFooter_v05/sectors4";
const char* const kCollection = "CommonPanelFooter_v05/sectors1";
const char* const kUpgrade = "upgradePanel/buttonSprite";
const char* const kGoldTab = "UIShop_v02/buttons2";
const char* const kCardsTab = "UIShop_v02/buttons3";
const char* const kResourcesTab = "UIShop_v02/buttons4";

/// The page moves on to a section.
template <class Section>
Step At(Ref<Section> UIShop_v02::* section) {
  // Only the pointer to the member is kept; the section itself is looked up when the step runs, so
  // the shop must be open by then.
  return [=] {
    UIShop_v02& shop = *UIShop_v02::inst();
    // Centres on the section's sizeWidget, which stands for the whole section, and not on the
    // section's own object.
    shop.content_scroll_view->CentreOn(*(shop.*section)->sizeWidget);
  };
}

/// What no tab leads to, alone on the page.
template <class Section>
Step Alone(std::function<void(Section&)> fill) {
  // Works on the live page: the shop's own sections are hidden, not removed, and a new section is
  // filled in their place. An exhibit can go on to press things in it, as the one for a single
  // talent does.
  return [=] {
    ScrollView& page = *UIShop_v02::inst()->content_scroll_view;
    // Must come before the new section is added, or that one would be hidden with the rest.
    for (const Ref<Object>& section : page.object().Children()) section->SetActive(false);
    fill(page.object().AddChild("alone").Add<Section>());
    // The page's content has changed, so the scroll view is reset once the new section is filled.
    page.Reset();
  };
}

// Each talent's level equals its id, so the row runs from 1 to 4. With levelMax at 4, the first
// three can still rise and the last is at the top.
void FillTalents(UIShopAbilities& section) {
  std::vector<AbilityInfo> talents;
  for (int id = 1; id <= 4; ++id)
    talents.push_back({.typeId = id, .currentLvl = id, .value1 = 10, .nextValue1 = 15, .silver = 900, .levelMax = 4});
  section.Set(talents);
}

// Shows all the cards the shop has on offer, so the shop must have been opened and its cards
// received.
void FillSixCards(UIShopCards& section) { section.Set(*UIShop_v02::panel_data->cards, 5000, ""); }

// Works on the shop's own list through the pointer, so panel_data changes as well; nothing later
// in the exhibit may count on the old offers. The prices cover five digits, six digits and zero.
void FillDearCards(UIShopTrainingSection& section) {
  auto offers = UIShop_v02::panel_data->cards;
  // Makes the list exactly three long, whatever the shop offered, so the three entries below it
  // can be written by index.
  offers->resize(3);
  (*offers)[0].price_old = 99'999, (*offers)[0].price = 80'000;
  (*offers)[1].price_old = 150'000, (*offers)[1].price = 120'000;
  (*offers)[2].price = 0;
  // Handed over last, when the prices are in place.
  section.Set(offers);
}

// Puts the same card up twice, plain on the left at -130 and with details on the right at 130,
// each above a glow of its own.
void FillGlowingCards(UIShopSales& section) {
  // The section is set up first, and the two places are then added to what it has built.
  section.Set();
  for (bool isDetailed : {false, true}) {
    Object& place = section.object().AddChild("place");
    place.position = {isDetailed ? 130.f : -130.f, -270};
    auto& glow = place.AddChild("glow").Add<UIBorderAndSparksGlow>();
    // Both parts of the glow are started by hand, as nothing else here plays them.
    glow.BorderAnimation->Play();
    glow.SparksAnimation->Play();
    // Made after the glow, in the same place. It takes the first card on offer and looks it up in
    // the player's collection, so the shop must offer at least one.
    SmallShopCard::Make(place).Set(DataPool::MyCards.GetCard(UIShop_v02::panel_data->cards->front().id), isDetailed);
  }
}

// Moves the practice clock, so offers and premiums that last less than two days have run out when
// the next screen opens.
void PassTwoDays(HeadlessGame& game) { game.PassDays(2); }
// With no energy left, the fight button leads to the window that asks for more.
void Tire(HeadlessGame& game) { game.Me().energy = 0; }
// Takes all items away, so that an upgrade which needs some must be refused.
void EmptyTheBag(HeadlessGame& game) { game.Me().items.clear(); }

// The starting player decides much of what is seen: the same steps are repeated for the veteran
// and for the market day to show both faces of the shop. The need- exhibits press a purchase or an
// upgrade that the player can't pay for, so they depend on how poor that player is. Where no
// ordinary price leads to a window, it is called directly.
const Room room{
    Exhibit("shop", "veteran", {kShop}),
    Exhibit("shop-gifts", "veteran", {"UIMainMenu/PresentButton", Wait(1.5)}),
    Exhibit("shop-gold", "veteran", {kShop, kGoldTab}),
    Exhibit("shop-chests", "veteran", {kShop, kCardsTab}),
    Exhibit("shop-chest-locked", "veteran", {kShop, kCardsTab, Hurried("UIShop_v02/chest6/locker"), Wait(1)}),
    Exhibit("shop-chest", "veteran", {kShop, kCardsTab, "UIShop_v02/chest5/info"}),
    Exhibit("shop-chest-table", "veteran",
            {kShop, kCardsTab, "UIShop_v02/chest2/info", "UIShopChestInfo/footerInfoButton"})
        .Allowing("covered: Panels/UIShopChestInfo/frame_widget/"),
    Exhibit("shop-training", "veteran", {kShop, kCardsTab, At(&UIShop_v02::training_section)}),
    Exhibit("shop-training-card", "veteran",
            {kShop, kCardsTab, At(&UIShop_v02::training_section), "UIShop_v02/card2/info"}),
    Exhibit("shop-trained", "veteran",
            {kShop, kCardsTab, At(&UIShop_v02::training_section), Film(0.15), "UIShop_v02/card2/buy_button", Wait(1)}),
    Exhibit("shop-resources", "veteran", {kShop, kResourcesTab}),
    Exhibit("shop-for-the-tournament", "tournament", {"UIMainMenu/tournament", "hearts_upgrade1"}),
    Exhibit("shop-packs", "veteran", {kShop, kResourcesTab, At(&UIShop_v02::silver_section)}),
    Exhibit("shop-bravery", "veteran", {kShop, kResourcesTab, "UIShop_v02/normal_premium/info"}),
    Exhibit("shop-heroism", "veteran", {kShop, kResourcesTab, "UIShop_v02/extended_premium/info"}),
    Exhibit("premium-ended", "veteran",
            {[](HeadlessGame& game) {
               // Sets the end to the present moment, so the premium is over without a day passing.
               // KeepChanges follows, before the next screen is opened.
               game.Me().premiumUntil = game.Practice().Time();
               game.Practice().KeepChanges();
             },
             "UIMainMenu/exploration", Wait(1)}),
    Exhibit("shop-gems", "veteran",
            {kShop, kResourcesTab, At(&UIShop_v02::gems_section), "gems_section/items4/details"}),
    Exhibit("shop-casket", "veteran", {kShop, At(&UIShop_v02::gacha_section), "gacha_section/info"}),
    Exhibit("shop-casket-contents", "veteran",
            {kShop, At(&UIShop_v02::gacha_section), "gacha_section/info", "UIShopGachaChest/contents"}),
    Exhibit("shop-casket-last", "last-casket", {kShop, At(&UIShop_v02::gacha_section)}),
    Exhibit("shop-casket-none", "last-casket",
            {[](HeadlessGame& game) { game.Other("hero").Ask("/api/shop/gacha", {{"count", "1"}}); }, kShop,
             At(&UIShop_v02::gacha_section), "gacha_section/info"}),
    Exhibit("shop-trader", "veteran", {PassTwoDays, kShop}),
    Exhibit("shop-six-cards", "veteran", {kShop, Alone<UIShopCards>(FillSixCards)}),
    Exhibit("shop-talents", "veteran", {kShop, Alone<UIShopAbilities>(FillTalents)}),
    Exhibit("shop-talent", "veteran", {kShop, Alone<UIShopAbilities>(FillTalents), "abilities1/info"}),
    Exhibit("shop-market-gold", "market-day", {kShop, kGoldTab}),
    Exhibit("shop-market-sale", "market-day", {kShop, kGoldTab, "gold_section/saleButton"}),
    Exhibit("shop-market-chests", "market-day", {kShop, kCardsTab}),
    Exhibit("shop-market-chest", "market-day", {kShop, kCardsTab, "UIShop_v02/chest5/info"}),
    Exhibit("shop-market-training", "market-day", {kShop, kCardsTab, At(&UIShop_v02::training_section)}),
    Exhibit("shop-market-training-card", "market-day",
            {kShop, kCardsTab, At(&UIShop_v02::training_section), "UIShop_v02/card2/info"}),
    Exhibit("shop-market-heroism", "market-day", {kShop, kResourcesTab, "UIShop_v02/extended_premium/info"}),
    Exhibit("shop-market-six-cards", "market-day", {kShop, Alone<UIShopCards>(FillSixCards)}),
    Exhibit("shop-market", "market-day", {kShop}),
    Exhibit("shop-market-button", "market-day", {kShop, Alone<UIShopSales>(FillGlowingCards), Wait(1)}),
    Exhibit("shop-dear-cards", "veteran", {kShop, Alone<UIShopTrainingSection>(FillDearCards)}),
    Exhibit("shop-double-gold", "veteran",
            {[](HeadlessGame& game) { practice::OfferDoubleGold(game.Me(), 7200); }, kShop, kGoldTab}),
    Exhibit("shop-sale", "starter-pack-on-market-day",
            {"UIStarterPack/close", kShop, kGoldTab, "gold_section/saleButton"}),
    Exhibit("bravery-ended", "veteran", {PassTwoDays, kMap}),
    Exhibit("heroism-ended", "heroic", {PassTwoDays, kMap}),
    Exhibit("need-gold", "beginner", {kShop, kResourcesTab, "gems_section/items4/buy"}),
    Exhibit("need-clan-gold", "clan-poor", {kClan, "clan_donate/close", "buildings/altar", "btn_block"}),
    Exhibit("need-silver", "beginner", {kShop, kResourcesTab, "gems_section/items1/buy"}),
    Exhibit("need-clan-silver", "clan-poor", {kClan, "clan_donate/close", "silver_mine", "btn_block"}),
    Exhibit("need-keys", "veteran", {kShop, At(&UIShop_v02::gacha_section), "gacha_section/buttonSprite_Xn"}),
    Exhibit("need-card-experience", "veteran", {kCollection, "slot1/my_button", "buttonLevelUp", kUpgrade}),
    Exhibit("need-card-shards", "veteran", {kCollection, "slot1/my_button", "buttonEvolution", kUpgrade}),
    Exhibit("need-items", "smith", {EmptyTheBag, kCollection, "slot2/my_button", "buttonLevelUp", kUpgrade}),
    Exhibit("need-gems", "smith", {kCollection, "slot2/my_button", "buttonQuality", kUpgrade}),
    Exhibit("need-energy", "veteran", {Tire, kMap, "UIExploration/boss12", "buttonFight"}),
    // No price is this high, and no fight asks for more energy than anybody can have.
    Exhibit("need-many-keys", "veteran", {[] { UINeedResources::INeedKeys(12'500'000); }}),
    Exhibit("need-energy-limit", "veteran", {UINeedResources::INeedEnergyMax}),
};

}  // namespace
}  // namespace gallery
