/*
 * Takes the player to the shop's gold tab, gives the first pack free and adds a second gift of
 * gold at the end. VisitShop writes the shop part only while GoldTaken isn't reached. The script
 * waits on purchaseComplete, which the free pack sets directly and a paid one through the
 * PurchaseComplete event. flyingResource is made in SetShopItemAsFree and used when the reward
 * comes, so that step has to run first.
 */
#include "tutorial/lessons/TutorBuyGold.h"

#include "app/hud/CommonPanelHeader.h"
#include "app/hud/FlyingResource.h"
#include "engine/layout/Layout.h"
#include "reward/screen/RewardData.h"
#include "shell/AudioManager.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "shop/screen/UIShop_v02.h"
#include "shop/store/PurchaseDataCollector.h"
#include "tutorial/TutorialActions.h"
#include "tutorial/lessons/ShopWalk.h"

TutorBuyGold::TutorBuyGold(UITutorial& main) : TutorialBase(main, Lesson::BuyGold) {
  ReportBossEnd(6, TutorialSteps::STEP6_FIGHT_REWARD);
  ReportBossStart(7, TutorialSteps::STEP6_FIGHT_START);
  On(EventList::ChangeState, [this](GameState state) {
    if (ShopWalk::IsMapAt(state, Lesson::BuyGold) && !IsComplete()) TryStart();
  });
  On(EventList::PurchaseComplete, [this](const std::string&) {
    PanelOf<CommonPanelHeader>()->UpdateResources();
    purchaseComplete = true;
  });
}

void TutorBuyGold::Run() {
  // The event sets the flag at any purchase, during the lesson or not; a leftover true would end
  // the wait in VisitShop at once.
  purchaseComplete = false;
  script.Block().Blur().Save(Begun);
  if (!HasReached(GoldTaken)) VisitShop();
  script.Narrate({"tutorial_msg_gold_3"}, ShopWalk::kFigureOverFooter, ShopWalk::kBubbleOverFooter).Tap().Unsay();
  script.NarratorResources(TutorialRewardID::BuyGold_2_5gold).WaitOrTap(2).Finish();
}

void TutorBuyGold::VisitShop() {
  Ref<UIShop_v02> shop = UIShop_v02::inst();
  Ref<UIShopGold> gold = shop->gold_section;
  auto buy = [this](int place, UIShopGold_Item& pack) {
    // The first pack doesn't go through Buy: its gold comes from the TA_GoodsReward step below.
    if (place == 0) purchaseComplete = true;
    else pack.Buy();
    if (pack.panel_data) Report(TutorialSteps::STEP6_GOLD, place == 0 ? "free" : pack.panel_data->id);
  };
  float height = gold->sizeWidget->Size().y;

  ShopWalk::EnterShop(main,
                      {"tutorial_msg_gold", "tutorial_msg_gold_1_2", "tutorial_msg_gold_1_3", "tutorial_msg_gold_1_4"});
  ShopWalk::StartAtMainTab(script);
  ShopWalk::PressTab(script, UIShop_v02::GoldTab);
  // The item is changed only after the gold tab was pressed, and before the holes over the packs
  // open.
  script.Run([this, gold] { SetShopItemAsFree(*gold->GetItem(0)); });
  script.Open(MakeHole(
      {.target = gold->sizeWidget, .size = {628, height}, .offset = {0, -height / 2}, .form = HoleForm::Square}));
  for (const Hole& pack : ShopWalk::GoldPackHoles(buy)) script.Open(pack);
  // A pack for money opens a reward, which has the screen to itself. Then comes the free gold all the same.
  script.Until([this] { return purchaseComplete; }).CloseAll().Unblur().Unblock();
  script.Until([] { return !ShopWalk::IsRewardShown(); }).Block();
  script.Run([] { AudioManager::Play(AudioList::ShopBuy); });
  auto fly = [this](std::shared_ptr<RewardData> reward) { flyingResource->PlayWithExplosion(reward->gold, true); };
  // Once this stage is saved, a new Run leaves VisitShop out, and with it this reward.
  script.Add(std::make_shared<TA_GoodsReward>(main, TutorialRewardID::BuyGold_1_20gold, fly)).Save(GoldTaken).Wait(1);
  script.Run([shop] { shop->Set(UIShop_v02::panel_data); });  // the first pack has its price again
  script.Blur().Narrate({"tutorial_msg_gold_2"}, ShopWalk::kFigureOverFooter, ShopWalk::kBubbleOverFooter);
  script.Tap().HideNarrator();
  TutorialAnimationTool::FromShopToExploration(main);
}

void TutorBuyGold::SetShopItemAsFree(UIShopGold_Item& item) {
  constexpr int kUsualGold = 20;
  GoldInfo info;
  info.id = "tutorialGold";
  const auto* product = PurchaseDataCollector::GetData(info.id);
  // Without product data the pack offers 20.
  info.gold = product ? product->gold : kUsualGold;
  item.SetTutorialFreeGold(info);
  flyingResource = Layout::Make<FlyingResource>(item.object(), "UIShopGold_Item", "freeGold");
  flyingResource->SetActive(true);
}
