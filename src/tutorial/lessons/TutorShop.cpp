/*
 * Walks the player through the shop's daily gift and up to two caskets, then shows the privacy
 * policy and finishes once it is accepted. The stage found at the start is handed down from Run to
 * InShop and OpenCaskets, which leave out what was already done. Purchases share PauseForReward,
 * which saves the new stage and gives the screen back while the reward plays.
 */
#include "tutorial/lessons/TutorShop.h"

#include "data/Bosses.h"
#include "data/PanelData.h"
#include "screens/menu/settings/UIPrivacyPolicy.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "shop/screen/UIShop_v02.h"
#include "tutorial/UITutorial.h"
#include "tutorial/lessons/ShopWalk.h"

namespace {

bool IsDailyGiftReady() {
  // The pointers are tested before they are used, so missing shop data simply counts as no gift.
  const auto& shop = UIShop_v02::panel_data;
  return shop && shop->daily && shop->daily->HasGift() && shop->daily->remainingTimeGift < 1;
}

bool CanAffordCaskets(int count) {
  // Both limits apply to the whole number: for two caskets, at least two must be left and the keys
  // must cover CostOf(2).
  return UIShopGacha::Left() >= count && PanelData::current.keys >= UIShopGacha::CostOf(count);
}

}  // namespace

TutorShop::TutorShop(UITutorial& main) : TutorialBase(main, Lesson::Shop) {
  ReportBossStart(6, TutorialSteps::STEP5_FIGHT_START);
  On(EventList::ChangeState, [this](GameState state) { OnStateChange(state); });
  On(EventList::TermOfUseAccept, [this] {
    policy_accepted = true;
    Report(TutorialSteps::STEP5_IMPORTANT_INFO_CLOSE);
  });
}

void TutorShop::OnStateChange(GameState state) {
  // One past the last named stage, so a lesson saved at SecondCasketOpened can still start again
  // and ask for the policy.
  if (state != GameState::Exploration || HasReached(SecondCasketOpened + 1)) return;
  if (Bosses::beaten > Lessons::BossesBefore(Lesson::Shop)) MarkStage(Lessons::kComplete);
  else if (ShopWalk::IsMapAt(state, Lesson::Shop)) TryStart();
}

/// What the shop would refuse is left out: a restart may have come between a purchase and its stage.
void TutorShop::Run() {
  // Read before the Begun step is queued and then passed on by value, because the later steps need
  // the stage the lesson was resumed at.
  int stage = Stage();
  if (stage >= SecondCasketOpened) return ShowPolicy();
  script.Save(Begun).Block().Blur();
  ShopWalk::EnterShop(main, {"tutorial_msg_shop", "tutorial_msg_shop_1_2", "tutorial_msg_shop_1_3"});
  script.Until(ShopWalk::IsShopShown).Run([this, stage] { InShop(stage); });
}

void TutorShop::InShop(int stage) {
  if (stage < GiftTaken && IsDailyGiftReady()) GetDailyPresent();
  // The caskets wait for a step of their own after the gift, so that CanAffordCaskets counts the
  // keys as they are then, not as they were before the gift.
  script.Run([this, stage] {
    OpenCaskets(stage);
    TutorialAnimationTool::FromShopToExploration(main);
    script.Unblock().UnblurAtOnce();
    ShowPolicy();
  });
}

void TutorShop::GetDailyPresent() {
  Ref<UIShop_v02> shop = UIShop_v02::inst();
  Ref<UIShopDailyGifts> gifts = shop->daily_gifts_section;
  auto take = [this, gifts] {
    gifts->OnGet();
    Report(TutorialSteps::STEP5_KEYS);
  };
  script.Until(ShopWalk::IsShopShown).Run([shop] { shop->OnSelectMenu(UIShop_v02::MainTab); });
  script.Open(
      MakeHole({.target = gifts->sizeWidget, .size = {605, 350}, .offset = {0, -166}, .form = HoleForm::Square}));
  script.Open(MakeHole({.target = gifts->buttonSprite, .size = {340, 64}, .form = HoleForm::Hidden, .action = take}));
  script.Hand(gifts->buttonSprite);
  PauseForReward(GiftTaken);
}

void TutorShop::OpenCaskets(int stage) {
  if (!CanAffordCaskets(1)) return;
  script.Narrate({"tutorial_msg_shop_2", "tutorial_msg_shop_2_2", "tutorial_msg_shop_2_3", "tutorial_msg_shop_2_4"},
                 {-97, -218}, {0, -437});
  // The first casket is offered only if a second can follow. A player who can afford just one goes
  // straight to BuyGacha(2), which saves the last stage, so a restart leads to the policy.
  if (stage < FirstCasketOpened && CanAffordCaskets(2)) BuyGacha(1);
  BuyGacha(2);
}

void TutorShop::BuyGacha(int index) {
  Ref<UIShopGacha> gacha = UIShop_v02::inst()->gacha_section;
  auto buy = [this, gacha, index] {
    gacha->OnBuy_X1();
    Report(index == 1 ? TutorialSteps::STEP5_GACHA1 : TutorialSteps::STEP5_GACHA2);
  };
  // The square hole shows the whole section, while the hidden one over the button carries the
  // purchase.
  script.Open(
      MakeHole({.target = gacha->sizeWidget, .size = {605, 350}, .offset = {0, -175}, .form = HoleForm::Square}));
  script.Open(MakeHole({.target = gacha->buttonSprite_X1, .size = {244, 60}, .form = HoleForm::Hidden, .action = buy}));
  script.Hand(gacha->buttonSprite_X1);
  // GiftTaken is 2, so index 1 saves 3, FirstCasketOpened, and index 2 saves 4,
  // SecondCasketOpened. Reordering the stages would break this sum.
  PauseForReward(GiftTaken + index);
}

void TutorShop::PauseForReward(int stage) {
  // The stage is saved only when the reward is on screen, so a purchase that brought nothing isn't
  // recorded as done.
  script.Until(ShopWalk::IsRewardShown).Save(stage).Unblock().UnblurAtOnce().CloseAll().HideHand().HideNarrator();
  script.Until([] { return !ShopWalk::IsRewardShown(); }).Block().Blur();
}

void TutorShop::ShowPolicy() {
  script.Wait(0.5f).Run([] { ShowPanel<UIPrivacyPolicy>(); }).Report(TutorialSteps::STEP5_IMPORTANT_INFO);
  // The next screen hides the window. The lesson then lets go, and asks again on the map.
  script.UntilReady("UIPrivacyPolicy").Until([this] { return policy_accepted || !ShownPanelOf<UIPrivacyPolicy>(); });
  script.Run([this] { policy_accepted ? script.Finish() : script.Reset(); });
}
