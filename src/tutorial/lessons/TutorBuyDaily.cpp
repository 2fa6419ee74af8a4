#include "tutorial/lessons/TutorBuyDaily.h"

#include <algorithm>

#include "net/Queue.h"
#include "reward/screen/RewardData.h"
#include "shell/AudioManager.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "shop/screen/UIShop_v02.h"
#include "text/Loc.h"
#include "tutorial/TutorialActions.h"
#include "tutorial/lessons/ShopWalk.h"

namespace {

/// A notice of an event has nothing to buy, and its button leads away from the lesson.
bool LeadsToTheMap(const UIShopPromo_Card& card) {
  constexpr int kEnergyNotice = 7, kExplorationNotice = 8;
  return card.panel_data.typeId == kEnergyNotice || card.panel_data.typeId == kExplorationNotice;
}

}  // namespace

TutorBuyDaily::TutorBuyDaily(UITutorial& main) : TutorialBase(main, Lesson::BuyDaily) {
  ReportBossEnd(9, TutorialSteps::STEP9_FIGHT_REWARD);
  On(EventList::ChangeState, [this](GameState state) {
    if (ShopWalk::IsMapAt(state, Lesson::BuyDaily) && !IsComplete()) TryStart();
  });
  // Who skips all lessons stays in the shop, with a chest that only this one gives.
  On(EventList::CurrentTutorialChanged, [](TutorialBase* running) {
    if (running || StateMachine::State() != GameState::Shop) return;
    if (Ref<UIShopPromo_Card> free = FindFreeCard()) free->button->SetUsable(false);
  });
}

void TutorBuyDaily::Run() {
  script.Wait(0.5f).Until([] { return !ShopWalk::IsRewardShown(); }).Save(1).Block().Blur();
  ShopWalk::EnterShop(main, {"tutorial_msg_promo"});
  isChestTaken = false;
  ShopWalk::StartAtMainTab(script);
  script.Run([this] { RunSecond(true); });
}

void TutorBuyDaily::Skip() {
  TutorialBase::Skip();
  if (StateMachine::State() == GameState::Shop) UIShop_v02::inst()->OnClose();
}

void TutorBuyDaily::RunSecond(bool areAllOffered) {
  Ref<UIShopPromo> offers = UIShop_v02::inst()->promo_section;
  // Without the free chest, which was taken before a restart, only a purchase would lead on.
  if (Ref<UIShopPromo_Card> free = isChestTaken ? nullptr : FindFreeCard()) {
    script.Open(
        MakeHole({.target = offers->sizeWidget, .size = {604, 326}, .offset = {0, -221}, .form = HoleForm::Square}));
    // On a short phone the offers reach down to where the narrator would speak.
    constexpr float kBubbleY = -145, kBelowButtons = 136;
    float buttonsY = UIShop_v02::inst()->object().ToLocal(free->button->object().WorldPosition()).y;
    Vec2 lower{0, std::min(0.f, buttonsY - kBelowButtons - kBubbleY)};
    script.Narrate({"tutorial_msg_promo_2"}, Vec2{-153, -380} + lower * 0.5f, Vec2{0, kBubbleY} + lower);
    script.Tap().HideNarrator();
    for (const Ref<UIShopPromo_Card>& card : offers->promo_list()) {
      if (card != free && (!areAllOffered || !card->object().IsActiveInScene() || LeadsToTheMap(*card))) continue;
      script.Open(ShopWalk::ButtonHole(*card->button, [this, card, isFree = card == free] {
        if (isFree) RunFreeReward();
        else card->button->OnTap();
        Report(TutorialSteps::STEP9_SALE, isFree ? "free" : card->panel_data.productId);
      }));
    }
    // The holes close now: they would take the taps that are meant for the reward, and buy.
    script.Until(ShopWalk::IsRewardShown).UnblurAtOnce().Unblock().CloseAll();
    script.Until([] { return !ShopWalk::IsRewardShown(); }).Blur().Block();
    // Who has bought something else gets the chest all the same.
    ShopWalk::StartAtMainTab(script);
    script.Run([this] { RunSecond(false); });
    return;
  }
  script.Save(Lessons::kComplete);
  TutorialAnimationTool::FromShopToExploration(main);
  script.Finish();
}

Ref<UIShopPromo_Card> TutorBuyDaily::FindFreeCard() {
  for (const Ref<UIShopPromo_Card>& card : UIShop_v02::inst()->promo_section->promo_list())
    if (card->panel_data.typeId == 0 && card->object().IsActiveInScene()) return card;
  return nullptr;
}

void TutorBuyDaily::RunFreeReward() {
  constexpr auto kReward = TutorialRewardID::BuyDaily_Chest;
  AudioManager::Play(AudioList::ShopBuy);
  Queue(TutorialRewardRequest::FilterOf(kReward), &TutorialRewardRequest::Send, kReward, [this](auto data) {
    if (!data) return;
    isChestTaken = true;
    data->customTitle = Loc::Get("reward_splash_title_freechest");
    TA_ChestReward::PlayAsChest(data, {}, RewardSource::Shop, Chest(Chest::SHOP, 1));
  });
}
