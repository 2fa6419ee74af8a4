/*
 * Leads the player from the map through the shop to the Heroism offer, and ends with a chest once
 * a premium has been bought. Run queues the walk; from then on tutorialStage tells which window
 * the lesson stands on, and the event handlers read it to decide whether an event concerns them.
 * The details, the window for missing gold and the gold packs each close the holes of the screen
 * before and open their own, so the player can go round between them. The way out is the
 * PremiumBuy event, which calls FinishTutorial.
 */
#include "tutorial/lessons/TutorBuyPremium.h"

#include "app/hud/CommonPanelHeader.h"
#include "data/PanelData.h"
#include "pve/exploration/UIExploration.h"
#include "reward/widgets/UIRewardsController.h"
#include "screens/menu/hub/UIMainMenu.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "shop/UINeedResources.h"
#include "shop/screen/UIShop_v02.h"
#include "tutorial/UITutorial.h"
#include "tutorial/lessons/ShopWalk.h"

namespace {

UIShopPremium_Item& HeroismOffer() { return *UIShop_v02::inst()->premium_section->extended_premium; }

}  // namespace

TutorBuyPremium::TutorBuyPremium(UITutorial& main) : TutorialBase(main, Lesson::BuyPremium) {
  ReportBossEnd(7, TutorialSteps::STEP7_FIGHT_REWARD);
  ReportBossStart(8, TutorialSteps::STEP7_FIGHT_START);
  On(EventList::ChangeState, [this](GameState state) {
    if (ShopWalk::IsMapAt(state, Lesson::BuyPremium) && !IsComplete()) TryStart();
    if (state == GameState::Shop && IsRunning()) AfterLateGold();
  });
  // RunNotEnoughGold moves the stage to NeedGold at once, so a second event of this kind is
  // ignored until RunPremiumScreen sets Details again.
  On(EventList::NotEnoughGold, [this] {
    if (IsRunning() && tutorialStage == Screen::Details) RunNotEnoughGold();
  });
  // There is no check of IsRunning here, because a purchase made without the lesson has to
  // complete it as well.
  On(EventList::PremiumBuy, [this](int, int) { FinishTutorial(); });
}

void TutorBuyPremium::Run() {
  constexpr int kHeroism = 2;
  // The object outlives a run, so a stage left from an earlier one must go. Otherwise the Shop
  // state that comes during the walk would pass for a return to the details.
  tutorialStage = Screen::None;
  script.Block().Blur().Save(Begun);
  // A restart may have come between the purchase and its stage.
  if (Stage() == Bought || (Stage() == Begun && PanelData::current.premium_id == kHeroism)) return FinishTutorial();

  ShopWalk::EnterShop(main, {"tutorial_msg_premium", "tutorial_msg_premium_1_2", "tutorial_msg_premium_1_3"});
  ShopWalk::StartAtMainTab(script);
  ShopWalk::PressTab(script, UIShop_v02::ResourcesTab);
  Hole offer = MakeHole({.target = HeroismOffer().object().Find("frame"),
                         .size = {274, 292},
                         .offset = {0, -140},
                         .form = HoleForm::Square,
                         .action = [] { HeroismOffer().OnInfo(); }});
  // RunPremiumScreen has to wait for the press, since it looks up the panel that OnInfo opens.
  script.Press(offer, {0, -140}).Run([this] { RunPremiumScreen(); });
}

void TutorBuyPremium::RunPremiumScreen() {
  tutorialStage = Screen::Details;
  Ref<UIShopPremiumInfo> details = PanelOf<UIShopPremiumInfo>();
  script.CloseAll().Run([details] { details->freeBuyButtonGlow->SetActive(true); });
  // This large hole has no action and only shows the offers around the middle button; the holes on
  // the buttons carry the purchases.
  script.Open(
      MakeHole({.target = details->buttons[1], .size = {556, 708}, .offset = {0, 232}, .form = HoleForm::Square}));
  // The order must match that of details->buttons: place 1 calls OnBuy1 and is reported as "1".
  constexpr std::array kBuy{&UIShopPremiumInfo::OnBuy0, &UIShopPremiumInfo::OnBuy1, &UIShopPremiumInfo::OnBuy2};
  for (std::size_t place = 0; place < kBuy.size(); ++place)
    script.Open(ShopWalk::ButtonHole(*details->buttons[place], [=, this] {
      (*details.*kBuy[place])();
      // Reported on the press, whether or not the gold suffices.
      Report(TutorialSteps::STEP7_HEROISM, std::to_string(place));
    }));

  // Checked when the screen is built, so the close button opens only if no offer can be paid for
  // at that moment. Coming back from the gold packs builds the screen again and checks anew.
  if (details->CanAffordAny()) return;
  // Nobody has to pay money to get out.
  TutorialTarget close = TutorialTarget::CloseButtonOf(details);
  script.Open(MakeHole({.target = close, .size = {100, 100}, .action = [this, details] {
                          details->OnClose();
                          TutorialFailed("Не хватает золота на Героизм");
                        }}));
}

// Accepting leads on to the gold packs, and closing leads back to the details, so neither choice
// leaves the lesson without a next step.
void TutorBuyPremium::RunNotEnoughGold() {
  tutorialStage = Screen::NeedGold;
  Ref<UINeedResources> offer = PanelOf<UINeedResources>();
  script.CloseAll().Open(ShopWalk::ButtonHole(*offer->accept, [this, offer] {
    offer->OnAccept();
    RunGoldScreen();
  }));
  script.Open(ShopWalk::ButtonHole(*TutorialTarget::CloseButtonOf(offer).object->widget(), [this, offer] {
    offer->OnClose();
    RunPremiumScreen();
  }));
  // A far larger hole without an action clears the surroundings of the accept button; the two
  // before it take the presses.
  script.Open(
      MakeHole({.target = offer->accept, .size = {2000, 2000}, .form = HoleForm::Square, .showAnimation = false}));
}

void TutorBuyPremium::RunGoldScreen() {
  constexpr Vec2 kFrameSize{640, 666};
  Ref<UIShop_v02> shop = UIShop_v02::inst();
  Ref<Object> packs = shop->gold_section->packsMiddle;
  tutorialStage = Screen::GoldPacks;
  Widget& header = *PanelOf<CommonPanelHeader>()->short_version->Find("background")->widget();
  script.CloseAll().BlurAlpha(1).Wait(0.5f);
  // The frame's upper edge should meet the top of the wares: it is 666 high, so its centre goes
  // 333 below that line.
  script.Run([=] { shop->BringTo(*packs, shop->TopOfWares() - kFrameSize.y / 2); });
  script.FakeFrame(packs, kFrameSize, {}, [this] { OnGoldScreenClose(); });
  script.Open(MakeHole(
      {.target = main.fake_frame->frame, .size = {640, 644}, .form = HoleForm::Square, .showAnimation = false}));
  script.Open(
      MakeHole({.target = header, .size = {720, header.Size().y}, .form = HoleForm::Square, .showAnimation = false}));
  script.Wait(1);
  // A pack's action only starts the purchase and queues no next step; the lesson goes on when the
  // frame is closed.
  for (const Hole& pack : ShopWalk::GoldPackHoles([](int, UIShopGold_Item& pack) { pack.Buy(); })) script.Open(pack);
}

void TutorBuyPremium::OnGoldScreenClose() {
  constexpr float kUsualShade = 160 / 255.f;
  // Undoes the full shade of RunGoldScreen, from 1 back to about 0.63. The tab is selected again
  // before the offer's details are opened from it.
  script.HideFakeFrame().BlurAlpha(kUsualShade).Run([] {
    UIShop_v02::inst()->menu->Select(UIShop_v02::ResourcesTab);
    HeroismOffer().OnInfo();
  });
  RunPremiumScreen();
}

void TutorBuyPremium::AfterLateGold() {
  // With None the walk has not reached the offer yet, and with GoldPacks closing the frame reopens
  // it. Only the other two windows have to be restored here.
  if (tutorialStage != Screen::Details && tutorialStage != Screen::NeedGold) return;
  HeroismOffer().OnInfo();
  RunPremiumScreen();
}

void TutorBuyPremium::FinishTutorial() {
  if (IsComplete()) return;
  // Bought is saved before the player leaves the shop, so that a restart from here on makes Run go
  // straight to the ending.
  script.Save(Bought).CloseAll().HideHand().Run([] { PanelOf<UIMainMenu>()->OnFightPvPBot(); });
  script.Until([] { return bool(ShownPanelOf<UIExploration>()); });
  if (!IsRunning()) script.Block();  // it is the blocker that takes a tap anywhere
  script.Narrate({"tutorial_msg_premium_2"}, ShopWalk::kFigureOverFooter, ShopWalk::kBubbleOverFooter);
  script.Tap().HideNarrator().ChestReward(TutorialRewardID::BuyPremium_Chest, {}).Unblur().Unblock().Finish();
}
