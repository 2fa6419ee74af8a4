/*
 * Has the player train one card three times in the shop, with silver given beforehand and a reward
 * afterwards. Run enters by the saved stage: once Trained is reached only the reward is left,
 * otherwise the path begins at the footer's shop button. The silver step is skipped when
 * SilverGiven has been reached. RunSecond reads the cards of the training section, so it is
 * started from the script, after the shop is shown and the tab is pressed.
 */
#include "tutorial/lessons/TutorCardExpBuy.h"

#include <algorithm>

#include "app/hud/CommonPanelFooter_v05.h"
#include "data/CardDataCollection.h"
#include "data/PanelData.h"
#include "net/Queue.h"
#include "shell/EventList.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"
#include "shop/ShopMainRequest.h"
#include "shop/screen/UIShop_v02.h"
#include "shop/sections/UIShopCardInfo.h"
#include "tutorial/lessons/ShopWalk.h"

namespace {

constexpr Vec2 kTrainerPlace{-153, -302}, kTrainerBubble{0, -460};

// Gives the first card marked for the tutorial, or null when the section has none; the caller must
// check.
Ref<ShopCard> FindTaughtCard() {
  const auto& cards = UIShop_v02::inst()->training_section->cards_list;
  auto found = std::ranges::find_if(cards, [](const Ref<ShopCard>& card) { return card->IsTutorialCard(); });
  return found == cards.end() ? nullptr : *found;
}

}  // namespace

TutorCardExpBuy::TutorCardExpBuy(UITutorial& main) : TutorialBase(main, Lesson::CardExpBuy) {
  ReportBossEnd(8, TutorialSteps::STEP8_FIGHT_REWARD);
  ReportBossStart(9, TutorialSteps::STEP8_FIGHT_START);
  On(EventList::ChangeState, [this](GameState state) {
    if (ShopWalk::IsMapAt(state, Lesson::CardExpBuy) && !IsComplete()) TryStart();
  });
}

void TutorCardExpBuy::Run() {
  // A reward may still be on the screen when the map appears, and the lesson's blur and block must
  // not come over it.
  script.Wait(0.5f).Until([] { return !ShopWalk::IsRewardShown(); }).Block().Blur().Save(Begun);
  // Trained is saved after the first of the three purchases, so a restart between them also leads
  // straight to the reward.
  if (HasReached(Trained)) return RunGiveFinalReward();
  RunToTrainingSection();
  script.Run([this] { RunSecond(); });
}

void TutorCardExpBuy::RunToTrainingSection() {
  Hole tab = MakeHole({.target = PanelOf<CommonPanelFooter_v05>()->sectors[CommonPanelFooter_v05::Shop],
                       .size = {280, 280},
                       .action = [] { Queue("shop_main", &ShopMainRequest::SendWithShuffle); }});
  script.Narrate({"tutorial_msg_cardexp"}, ShopWalk::kFigureOverFooter, ShopWalk::kBubbleOverFooter);
  script.Blur().Press(tab, {}, Mirror::Vertical).HideNarrator();
  ShopWalk::StartAtMainTab(script);
  // The press on the footer only queues a request, and the shop opens some time later. The
  // training tab can't be pressed before that.
  script.Save(ShopOpened).Until(ShopWalk::IsShopShown);
  ShopWalk::PressTab(script, UIShop_v02::TrainingTab);
}

void TutorCardExpBuy::RunSecond() {
  Ref<ShopCard> card = FindTaughtCard();
  // Without the card there is nothing to press, so the lesson ends instead of leaving the player
  // behind the block.
  if (!card) {
    Log::Write("The shop has no card for the lesson on training");
    script.Finish();
    return;
  }
  Hole offer = MakeHole({.target = card->my_card->card_form,
                         .size = {184, 293},
                         .offset = {0, -28},
                         .form = HoleForm::Square,
                         .showAnimation = false,
                         .action = [card] { card->OnInfo(); }});
  constexpr float kBesideNarrator = -330, kBubbleOverCard = 252;
  Ref<UIShop_v02> shop = UIShop_v02::inst();
  // The card is scrolled to -330, but where it really comes to rest is measured afterwards, and
  // narrator and bubble follow it. At a cardY of -250, 80 higher than asked, the figure's y goes
  // from -302 to -222 and the bubble's to 2.
  shop->BringTo(card->my_card->object(), kBesideNarrator);
  float cardY = shop->object().ToLocal(card->my_card->object().WorldPosition()).y;  // higher on a tall phone
  Vec2 figure = kTrainerPlace + Vec2{0, cardY - kBesideNarrator};
  // The hole and the hand appear while the narrator speaks; the lesson goes on only with a tap in
  // that hole.
  script.Open(offer).Hand(offer->target).Narrate({"tutorial_msg_cardexp_2"}, figure, {0, cardY + kBubbleOverCard});
  script.TapIn(offer).CloseAll().HideHand().Unsay().Wait(0.3f);

  if (!HasReached(SilverGiven)) {
    std::string name = CardDataCollection::GetCard(card->my_card->card_data->id, 1, 1, 0, 0).name;
    script.NarratorAt(kTrainerPlace, kTrainerBubble).Say("tutorial_msg_cardexp_3", name).Tap().Unsay().Wait(0.3f);
    // The stage is saved right behind the gift, which keeps the span short in which a restart
    // would give the silver again.
    script.NarratorResources(TutorialRewardID::BuyCardExp_Before).Save(SilverGiven).Wait(1);
  }
  // The silver is compared when the script gets here, after any gift, since it may have been spent
  // before a restart. Exactly the price is enough; one less ends the lesson.
  script.Wait(0.3f).HideNarrator().Run([this, card] {
    if (PanelData::current.silver >= card->SilverPrice()) return;
    Log::Write("Too little silver for the lesson on training");
    script.Finish();
  });
  TrainThreeTimes();
  script.Blur().Narrate({"tutorial_msg_cardexp_4"}, kTrainerPlace, kTrainerBubble).Tap().HideNarrator();
  script.Run([this] { RunReturnToExploration(); });
}

void TutorCardExpBuy::TrainThreeTimes() {
  Ref<UIShopCardInfo> info = PanelOf<UIShopCardInfo>();
  for (int round = 1; round <= 3; ++round) {
    Hole buy =
        MakeHole({.target = info->buy_btn, .size = info->buy_btn->Size(), .form = HoleForm::Square, .action = [info] {
                    info->OnBuy();
                  }});
    // The blur is lifted after each purchase, and a second passes before the next round covers the
    // screen again.
    script.Blur().Press(buy, {80, 0}).Save(Trained).Unblur().Wait(1);
    Report(TutorialSteps::STEP8_TRAINING);
  }
}

void TutorCardExpBuy::RunReturnToExploration() {
  Ref<UIShopCardInfo> info = PanelOf<UIShopCardInfo>();
  // The card's window is closed first, then the shop is left for the exploration, and the final
  // reward comes after both.
  script.Press(MakeHole(
      {.target = TutorialTarget::CloseButtonOf(info), .size = {100, 100}, .action = [info] { info->OnClose(); }}));
  TutorialAnimationTool::FromShopToExploration(main);
  RunGiveFinalReward();
}

// Run also comes here directly after a restart, when no shop panel is open. So this looks up no
// panel and places the narrator itself.
void TutorCardExpBuy::RunGiveFinalReward() {
  script.Narrate({"tutorial_step_reward"}, kTrainerPlace, kTrainerBubble).Wait(1.5f).Unsay();
  script.NarratorResources(TutorialRewardID::BuyCardExp_After).Wait(0.3f).Finish();
}
