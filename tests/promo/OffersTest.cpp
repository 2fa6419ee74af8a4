/*
 * Plays the offers through the game's own screens against a practice server: banners, shop, store,
 * reward and choice. A test prepares the player on the server, opens the shop, taps an offer and
 * goes through its reward, then compares what the screen shows with the server's record. Answers
 * can be delayed, lost or refused on the way, to see that a paid reward comes once and not twice.
 * Changes to the server's player have to be made before the shop is opened, since that is when the
 * screens load them.
 */
#include <gmock/gmock.h>

#include "GameWorld.h"
#include "base/Format.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "fight/lobby/UIFightWait_v02.h"
#include "harness/Wanderer.h"
#include "net/Queue.h"
#include "platform/Billing.h"
#include "practice/fight/Fights.h"
#include "practice/promo/Offers.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/StateMachine.h"
#include "shop/screen/UIShop_v02.h"

namespace {

// These name places in the shop and not fixed offers: once the countdown ends, the first place
// shows an offer of another type.
constexpr const char* kKeysOffer = "offer1/promoCard";
constexpr const char* kSilverOffer = "offer4/promoCard";

struct OfferShopper : GameWorld {
  using GameWorld::GameWorld;

  // Expects the main menu, whose footer it taps. It first waits until the store's data for gold_1
  // has arrived, so that the offers can be bought as soon as the shop is open.
  void OpenShop() {
    RunUntil([] { return PurchaseDataCollector::GetData("gold_1") != nullptr; });
    Run(1).Tap("CommonPanelFooter_v05/sectors0");
    RunUntilState(GameState::Shop);
    Settle();
  }
  /// Scrolls it into the window first.
  void TapInShop(const std::string& path) {
    // The page moves by the distance and the clip offset by its opposite, so the window stays
    // where it is on the screen while the content slides beneath it. With a clip offset of -100
    // and a target at -700, the page moves up by 600 and the offset becomes -700, the target's own
    // height.
    Object& page = UIShop_v02::inst()->content_scroll_view->object();
    float y = page.ToLocal(Find(path)->WorldPosition()).y;
    float way = page.panel()->clipOffset.y - y;
    page.position.y += way;
    page.panel()->clipOffset.y -= way;
    // One frame lets the new position take effect before the tap looks for its target.
    Frames(1);
    Tap(path);
  }
  UIShopPromo_Card& Card(const char* path) { return *Find(path)->Get<UIShopPromo_Card>(); }
  // Waits for the reward screen, then opens its chest every half second until the condition holds.
  // After 60 taps, about 30 seconds, it gives up and the test fails instead of hanging. The
  // condition runs before each tap and may act itself, as in SeeRewardBackTo.
  void TapThroughReward(const std::function<bool()>& until) {
    RunUntilState(GameState::RewardTemp);
    for (int taps = 0; taps < 60 && !until(); ++taps) {
      PanelOf<UIReward_v03>()->OnChest();
      Run(0.5);
    }
    EXPECT_TRUE(until());
    Settle();
  }
  bool IsChoosing() { return IsShown("card_selector"); }
  // Summed from the server's cards, so it shows what was really granted and not what the screen
  // claims.
  int CardExperience() {
    int sum = 0;
    for (const practice::Card& card : Me().cards) sum += card.exp;
    return sum;
  }
  // For rewards without a choice, or whose choice is already made: it is enough that the reward
  // screen is left, whatever comes next.
  void SeeReward() {
    TapThroughReward([] { return StateMachine::State() != GameState::RewardTemp; });
  }
  /// Takes the first card wherever there is a choice.
  void SeeRewardBackTo(GameState place) {
    TapThroughReward([&] {
      // The panel may be absent between two parts of a reward, in which case only the state is
      // checked.
      if (auto screen = ShownPanelOf<UIReward_v03>())
        for (const auto& button : screen->object().GetAllBelow<Button>(false))
          if (button->object().name == "btn_choose" || button->object().name == "choose") {
            // Runs the handler of the first matching button and stops there, so that a single card
            // is taken at each check.
            button->onTap.Run();
            break;
          }
      return StateMachine::State() == place;
    });
  }
};

}  // namespace

// The banners come one after another: the safe, the special cards, the single item that is bought,
// and last the three in one. The purchase must show in the shop afterwards.
TEST(Offers, BoughtFromABannerItsRewardPlaysAndItIsTakenInTheShop) {
  OfferShopper world("offers");
  int keys = world.Me().keys;
  world.RunUntilShown("UISafe");  // it comes before the banners
  std::string left = world.Settle().Text("UISafe/timer");
  // An hour later the timer has to show another text, which proves that the countdown runs and is
  // not painted once.
  EXPECT_NE(world.Sleep(3600).Run(0.5).Text("UISafe/timer"), left);
  world.Back();
  world.RunUntilShown("specialCards");
  world.Settle().Back().RunUntilShown("singleItem");
  EXPECT_EQ(world.Text("singleItem/CountLabel"), "160");
  world.Run(1).Tap("singleItem/BuyButton/Button");
  world.SeeReward();
  EXPECT_EQ(world.Me().keys, keys + 160);
  world.CheckHeader();

  world.RunUntilShown("threeInOne");
  world.Settle().Back().Run(1).Back().Run(1);
  EXPECT_TRUE(world.IsShown("exit_game_dialog")) << "the last banner has gone, and the player is on the main menu";
  world.Back().Run(1);
  world.OpenShop();
  // The offer bought from the banner counts as taken here: its place shows the timer, and its
  // button no longer does anything.
  EXPECT_TRUE(world.Card(kKeysOffer).label_expired_timer->IsActive());
  EXPECT_TRUE(world.Card(kKeysOffer).button->onTap.IsEmpty());
}

// The game is killed while the choice is open, and later the answer to the pick is lost. The
// choice must come back after the restart, and the repeated pick must not grant it twice.
TEST(Offers, AChoiceThatWasPaidForComesAgainAfterAKillAndIsGrantedOnce) {
  OfferShopper world("offers", {.start = false});
  // Taken before the game starts, so that the sums at the end cover both runs.
  int before = world.CardExperience(), gold = world.Me().gold;
  world.Other("hero").Ask("/api/main", {{"start", "1"}});  // the day's banners were seen
  auto isChoosing = [&] { return world.IsChoosing(); };
  world.PlayAndKill([&] {
    world.OpenShop();
    world.TapInShop("offer2/promoCard/button");
    world.TapThroughReward(isChoosing);
  });
  // Nothing may be granted before the player has chosen.
  EXPECT_EQ(world.CardExperience(), before);

  world.Start().Tap("CommonPanelFooter_v05/sectors0");
  world.TapThroughReward(isChoosing);
  // The server handles this pick but its answer never arrives, so the game has to ask again.
  world.server.LoseNextAnswer("/api/shop/action_reward");
  world.Run(1).Tap("card_selector/list_root/choice1/btn_choose");
  world.SeeReward();
  world.OpenShop();
  // A second grant would show as 360 experience instead of 180.
  EXPECT_EQ(std::pair(world.CardExperience(), world.Me().gold), std::pair(before + 180, gold + 300));
  EXPECT_TRUE(world.Card("offer2/promoCard").panel_data.is_complete);
}

TEST(Offers, AChoiceIsOfferedOnceThoughTheShopIsOpenedAgainBeforeTheReceiptIsAnswered) {
  OfferShopper world("offers", {.start = false});
  world.Other("hero").Ask("/api/main", {{"start", "1"}});  // the day's banners were seen
  world.Start();
  world.OpenShop();
  // The receipt is answered only after four seconds, which leaves time to close the shop and open
  // it again in between.
  world.server.DelayNext("/api/pay/google", 4);
  world.TapInShop("offer2/promoCard/button");
  world.Run(0.5).Back().Run(0.7).Tap("CommonPanelFooter_v05/sectors0");
  world.SeeRewardBackTo(GameState::Shop);
  // Waits beyond the late answer, which could otherwise bring up the same choice after the check.
  world.Run(4);
  EXPECT_EQ(StateMachine::State(), GameState::Shop);
  EXPECT_EQ(world.server.TimesAsked("/api/shop/action_reward"), 1) << "the pick";
}

TEST(Offers, ACardToChooseThatIsCreditedOnTheWayToAFightOrInItComesAfterTheFightsReward) {
  // Each delay gets a new world, since the purchase and the fight leave their traces in the old
  // one.
  for (double late : {3., 7., 14.}) {  // while an opponent is sought, as the gate opens, in the fight
    SCOPED_TRACE(late);
    OfferShopper world("offers", {.start = false});
    world.Other("hero").Ask("/api/main", {{"start", "1"}});  // the day's banners were seen
    world.Start();
    world.OpenShop();
    world.server.DelayNext("/api/pay/google", late);
    world.TapInShop("offer2/promoCard/button");
    Queue(RequestTypes::FightEnter);
    world.RunUntilState(GameState::FightPvPWait_v02);
    world.Run(0.3).Tap("UIFightWait_v02/locker");
    world.RunUntilState(GameState::FightPvP);
    world.Run(12);
    EXPECT_TRUE(world.IsShown("UIFight"));

    std::vector<RewardSource> shown;
    // Notes the source of each reward screen as it appears. Consecutive frames of the same source
    // count once, so the list gives the order of the rewards.
    world.afterFrame = [&] {
      if (auto screen = ShownPanelOf<UIReward_v03>();
          screen && (shown.empty() || shown.back() != screen->initiator_type))
        shown.push_back(screen->initiator_type);
    };
    const int before = world.CardExperience();
    practice::Referee& fight = *practice::FightOf(world.Me());
    // The opponent's side gives up, so the player wins at once and the fight's reward follows.
    fight.GiveUp(fight.Other(fight.SideOf(world.Me())));
    world.SeeRewardBackTo(GameState::FightPvPWait_v02);
    // The hook refers to a local list that is destroyed before the world, so it must be removed
    // while both still exist.
    world.afterFrame = nullptr;
    EXPECT_THAT(shown, testing::IsSupersetOf({RewardSource::Arena, RewardSource::Sale}));
    EXPECT_EQ(shown.front(), RewardSource::Arena);
    // Not an exact sum, as the fight's own reward may add experience to the 180 of the offer.
    EXPECT_GE(world.CardExperience(), before + 180);
  }
}

// The first pick is refused on a line with three seconds of delay. It must grant nothing and
// release the buttons, and the choice must then be offered anew one time only.
TEST(Offers, ARefusedPickGainsNothingAndItsChoiceComesAgainOnceOnASlowLine) {
  OfferShopper world("offers", {.start = false});
  world.Other("hero").Ask("/api/main", {{"start", "1"}});  // the day's banners were seen
  const char *first = "card_selector/list_root/choice1/btn_choose",
             *second = "card_selector/list_root/choice2/btn_choose";
  auto isFree = [&](const char* button) { return world.Find(button)->Get<Button>()->IsUsable(); };
  world.Start();
  world.OpenShop();
  world.TapInShop("offer2/promoCard/button");
  world.TapThroughReward([&] { return world.IsChoosing(); });
  int before = world.CardExperience();
  world.server.delay = 3;
  world.server.RefuseNext("/api/shop/action_reward", 500);
  world.Run(1).Tap(first).Run(1);
  // While the answer is on its way, the other card cannot be taken as well.
  EXPECT_TRUE(isFree(first) && !isFree(second));
  world.Run(3).Back().Run(1);
  EXPECT_TRUE(world.IsChoosing() && isFree(second));

  // Left open, the shop offers it anew.
  std::set<std::shared_ptr<RewardData>> offers{UIReward_v03::panel_data};
  world.afterFrame = [&] { offers.insert(UIReward_v03::panel_data); };
  world.Run(6);
  world.TapThroughReward([&] { return offers.size() > 1 && world.IsChoosing(); });
  // Twenty more seconds give a third offer the time to appear, if there were one.
  world.Run(20);
  EXPECT_EQ(offers.size(), 2u);
  world.Tap(second);
  world.SeeReward();
  EXPECT_EQ(world.CardExperience(), before + 180);
}

// A cancelled purchase has to end the waiting sign on both kinds of offer, and no receipt may
// reach the server.
TEST(Offers, ACardWaitsForTheStoreAndIsReadyAgainAfterACancel) {
  OfferShopper world("veteran");
  world.OpenShop();
  DesktopStore::SetOutcome(DesktopStore::Outcome::Cancelled);
  auto isWaiting = [&] { return world.Card(kKeysOffer).anim_price_wait->IsActive(); };
  world.TapInShop("offer1/promoCard/button");
  EXPECT_TRUE(isWaiting());
  world.RunUntil([&] { return !isWaiting(); });

  world.Settle();
  world.TapInShop("promo_spec_section/button_buy");
  world.RunUntil([&] { return !world.IsShown("promo_spec_section/object_price_wait"); });
  EXPECT_EQ(world.server.TimesAsked("/api/pay/google"), 0);
}

TEST(Offers, ASilverOfferTakesGoldOnlyWithConsent) {
  OfferShopper world("veteran", {.start = false});
  // 2700 silver are missing, and at 100 silver for one gold they cost the 27 gold that are checked
  // below.
  world.Me().silver = 300;  // of 3000
  int gold = world.Me().gold, keys = world.Me().keys;
  world.Start();
  world.OpenShop();
  world.TapInShop("offer4/promoCard/button");
  // Leaving the question with Back is a refusal, so no purchase may be sent.
  world.Settle().Back().Run(1);
  EXPECT_EQ(world.server.TimesAsked("/api/shop/buyBundle"), 0);

  world.TapInShop("offer4/promoCard/button");
  world.Settle().Tap("UINeedResources/accept");
  world.SeeReward();
  EXPECT_EQ(std::tuple(world.Me().gold, world.Me().silver, world.Me().keys), std::tuple(gold - 27, 0, keys + 10));
  EXPECT_EQ(world.Card(kSilverOffer).label_small_2->PlainText(), "Осталось: 2");
}

TEST(Offers, SilverThatVanishesAfterTheTapIsNotMadeUpInGold) {
  OfferShopper world("veteran");
  world.OpenShop();
  int gold = world.Me().gold;
  // Queued ahead of the purchase: the tap still sees enough silver and asks for no consent, but
  // the silver is gone on both sides before the request is sent.
  Queue("elsewhere", [&] { PanelData::current.silver = world.Me().silver = 0; });
  // Called directly, so that no frame passes in which the queue could run before the tap.
  world.Card(kSilverOffer).button->onTap.Run();
  world.RunUntil([&] { return world.server.TimesAsked("/api/shop/buyBundle") > 0; });
  // The request must not offer gold in place of the silver, since the player was never asked.
  EXPECT_FALSE(world.server.LastAsked("/api/shop/buyBundle").Has("addition"));
  EXPECT_EQ(world.Me().gold, gold);
}

TEST(Offers, TheEndOfTheCountdownReloadsOnceAndBringsNewOnes) {
  OfferShopper world("veteran");
  world.OpenShop();
  // Sleeps until some twenty seconds are left, then opens the shop again so that its countdown is
  // seen running out.
  world.Sleep(UIShop_v02::panel_data->sales[0].end - 20).Tap("UIShop_v02/close_button");
  world.Settle();
  world.OpenShop();
  int asked = world.server.TimesAsked("/api/shop");
  EXPECT_EQ(world.Card(kKeysOffer).panel_data.typeId, practice::kKeysOffer);
  // Goes well past the end, so that a second reload would be counted too.
  world.Run(40);
  EXPECT_EQ(world.server.TimesAsked("/api/shop"), asked + 1);
  EXPECT_EQ(world.Card(kKeysOffer).panel_data.typeId, practice::kGoldOffer);
  EXPECT_TRUE(world.IsShown("offer3/discountCard"));
  EXPECT_FALSE(world.IsShown("offer3/promoCard"));
}

TEST(Offers, CardsShowThePictureOfTheirTier) {
  GameWorld world("veteran");
  auto& card = Scene::Find("UI Root")->AddChild("card").Add<UIShopPromo_Card>();
  // Type, tier and the expected picture. The tier is passed as the saleId, and the picture depends
  // on both: type 201 shows promo_gold_4 at tier 6 but promo_gold_5 at tier 0.
  const std::tuple<int, int, const char*> cases[] = {
      {17, 6, "Gems/promo_AF4"},  {14, 0, "Gems/promo_AC1"},     {26, 3, "promo_gold_4"},  {10, 3, "promo_gold_3"},
      {201, 6, "promo_gold_4"},   {201, 0, "promo_gold_5"},      {3, 9, "promo_silver_4"}, {200, 6, "Keys/promo_AK4"},
      {20, 1, "Items/promo_AI0"}, {21, 5, "Gold5Days/promo_AB2"}};
  for (auto [type, tier, art] : cases) {
    // Type 20 gets a value2 of 0 and the others get 1.
    SaleToken sale(JSONObject().Add("typeId", type).Add("saleId", tier).Add("value2", type == 20 ? 0 : 1));
    card.Set(sale, UIShopPromo::GetPromoCardSetting(sale), false);
    EXPECT_EQ(card.sprite_art->Art(), std::string("PromoArt/") + art);
    // The right name is not enough; the picture itself must have been found.
    EXPECT_TRUE(card.sprite_art->picture()) << art;
  }
}

TEST(Offers, EverySpecialOnesRewardPlaysToItsEndAndLeavesNothingOwed) {
  OfferShopper world("veteran");
  // Relies on the special types being consecutive numbers between these two.
  for (int type = practice::kRichChest; type <= practice::kSilverAndKeys; ++type) {
    // Replaces the special offer on the server before the shop is opened, so that the game loads
    // this one and needs no admin request.
    world.Me().State<practice::PlayerOffers>().special = practice::DealSpecialOffer(world.Me(), type, 1);
    world.Practice().KeepChanges();
    world.OpenShop();
    world.TapInShop("promo_spec_section/button_buy");
    world.SeeRewardBackTo(GameState::Shop);
    EXPECT_FALSE(world.IsShown("promo_spec_section")) << type;
    // Asked as a separate visitor, so the answer comes from the server and not from what the game
    // remembers.
    EXPECT_FALSE(world.Other("hero").Ask("/api/shop").GetBoolean("specialSaleReward")) << type;
    world.CheckHeader();
    world.Run(1).Tap("UIShop_v02/close_button").Run(6);  // the store takes no second receipt within five seconds
  }
}

TEST(Offers, EveryRegularOneIsBoughtInItsWindowAndLeavesNothingOwed) {
  OfferShopper world("clan-leader");
  for (int type : {3, 5, 6, 9, 10, 11, 12, 13, 14, 19, 20, 21, 22, 23, 24, 26}) {
    SCOPED_TRACE(type);
    // The list is replaced by a single offer, so it always stands in the first place, offer1.
    world.Me().State<practice::PlayerOffers>().regular = {*practice::DealOffer(world.Me(), type, 1)};
    world.Practice().KeepChanges();
    world.OpenShop();
    if (type == practice::kCardOffer || type == practice::kChestOffer) {  // these open other rooms' windows
      world.TapInShop("offer1/promoCard/button");
    } else {
      world.TapInShop("offer1/promoCard/info_button");
      world.Settle();
      // No button of the open window may be without a handler; the same is checked again once the
      // window has closed.
      EXPECT_THAT(UnboundButtons(), testing::IsEmpty());
      world.Tap("UIShopPromoInfo/promo_card/button");
    }
    world.SeeRewardBackTo(GameState::Shop);
    // The window has to close by itself after the purchase, as the loop never closes it.
    EXPECT_FALSE(world.IsShown("UIShopPromoInfo"));
    EXPECT_TRUE(world.Card("offer1/promoCard").panel_data.is_complete);
    EXPECT_THAT(UnboundButtons(), testing::IsEmpty());
    EXPECT_FALSE(world.Other("hero").Ask("/api/shop").GetBoolean("saleReward"));
    world.CheckHeader();
    world.Run(1).Tap("UIShop_v02/close_button").Run(6);
  }
}

TEST(Offers, BoughtGemsRaiseACardsQuality) {
  constexpr int kEmeralds = 15, kEmerald = 2, kCard = 16;
  OfferShopper world("veteran");
  // Leaves five small gems of another type and no emeralds, so that the emeralds counted later
  // come from the offer alone.
  world.Me().gems = {{.type = 1, .size = 0, .count = 5}};
  world.Me().State<practice::PlayerOffers>().regular = {*practice::DealOffer(world.Me(), kEmeralds, 3)};
  world.Practice().KeepChanges();
  world.OpenShop();
  world.TapInShop("offer1/promoCard/button");
  world.SeeRewardBackTo(GameState::Shop);
  EXPECT_EQ(world.Me().GemsOf(kEmerald, 1), 15);

  world.Run(1).Tap("UIShop_v02/close_button").Run(1).Tap("CommonPanelFooter_v05/sectors1");
  world.Settle();
  PanelOf<UIBigCardInfo>()->Set(DataPool::MyCards.GetCard(kCard), SmallCard::OnClickActions::null_action);
  EXPECT_TRUE(world.Settle().IsShown("upgradeButtons/qualityHighlight"));
  world.Tap("buttonQuality");
  world.Settle();
  EXPECT_EQ(world.Text("qualityObject/token1/value"), "5/5");
  // The 15 whole emeralds count as 150 small ones, ten for each, of which five are needed.
  EXPECT_EQ(world.Text("qualityObject/token2/value"), "150/5");
  world.Tap("upgradePanel/buttonSprite");
  world.Settle();
  EXPECT_TRUE(Player::UpgradeTimer().IsQuality());
  // One whole emerald is broken into ten small ones; five are spent and five remain, next to 14
  // whole ones.
  EXPECT_EQ(std::pair(world.Me().GemsOf(kEmerald, 1), world.Me().GemsOf(kEmerald, 0)), std::pair(14, 5));
}

TEST(Offers, ANewCardIsSoldOnceFromItsOwnWindow) {
  OfferShopper world("clan-leader");
  world.Me().State<practice::PlayerOffers>().regular = {*practice::DealOffer(world.Me(), practice::kCardOffer, 1)};
  world.Practice().KeepChanges();
  world.OpenShop();
  PurchaseDataCollector::ResetCollector();
  Player::currency = "EUR";  // the prices of the last run don't count
  // Keeps the shop's answer back for two seconds, so that the window is seen while it has no price
  // yet.
  world.server.DelayNext("/api/shop", 2);
  world.TapInShop("offer1/promoCard/info_button");
  world.Frames(1);
  // The dots stand in for the price until it is known, and the purchase below waits for them to
  // go.
  EXPECT_EQ(world.Text("UIBigCardInfo/customButton"), "...");
  world.RunUntil([&] { return world.Text("UIBigCardInfo/customButton") != "..."; });
  world.Settle().Tap("UIBigCardInfo/customButton");
  world.SeeRewardBackTo(GameState::Shop);
  EXPECT_FALSE(world.IsShown("UIBigCardInfo"));
  EXPECT_TRUE(world.Card("offer1/promoCard").panel_data.is_complete);
  // The game's collection and the server's must have grown alike, without a missing card or a
  // duplicate.
  EXPECT_EQ(DataPool::MyCards.cards.size(), world.Me().cards.size());
}
