/*
 * Takes the player through raising the shooter's level while exactly two bosses are beaten. A
 * change to the main menu or the exploration starts it, and `Run` leads to the collection, where
 * the remaining steps are queued in one go. It ends with a hand-over and leaves the card open for
 * the lesson that follows.
 */
#include "tutorial/lessons/TutorUpgradeCard2.h"

#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/collection/screen/UICardColl.h"
#include "cards/upgrades/panel/UICardInfoUpgradeBase.h"
#include "data/Bosses.h"
#include "data/Player.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "tutorial/UITutorial.h"
#include "tutorial/lessons/CardWalk.h"

TutorUpgradeCard2::TutorUpgradeCard2(UITutorial& main) : TutorialBase(main, Lesson::UpgradeCard2) {
  ReportBossEnd(4, TutorialSteps::STEP3_FIGHT_REWARD);
  On(EventList::ChangeState, [this](GameState state) { OnChangeState(state); });
}

void TutorUpgradeCard2::OnChangeState(GameState state) {
  if ((state != GameState::MainMenu && state != GameState::Exploration) || Bosses::beaten != 2 || IsComplete()) return;
  const UpgradeTimerData& timer = Player::UpgradeTimer();
  if (timer.isComplete && timer.cardId == CardWalk::kShooter) return TutorialFailed("Карта прокачалась не вовремя");
  TryStart();
}

void TutorUpgradeCard2::Run() {
  // Lifts the figure and the bubble alike, so their distance stays: he stands at -332 + 100 =
  // -232, the bubble at -54 + 100 = 46.
  constexpr Vec2 kUp{0, 100};
  script.Block().Blur();
  script.Narrate({"tutorial_3_start_1", "tutorial_3_start_2"}, UITutorialNarrator::narratorBasePosition + kUp,
                 UITutorialNarrator::bubbleBasePosition + kUp);
  script.Wait(0.5f).Press(CardWalk::CollectionTab(), {0, 20}, Mirror::Vertical).HideNarrator();
  script.UntilState(GameState::Collection).Run([this] { OpenCollectionProcess(); });
}

void TutorUpgradeCard2::OpenCollectionProcess() {
  Ref<SmallCard> shooter = PanelOf<UICardColl>()->GetCollectionCard(CardWalk::kShooter);
  if (!shooter) return TutorialFailed("Стрелка нет в отряде");
  // Completion is saved directly after `Bought`, so this meets only a lesson that broke off
  // between the two.
  if (HasReached(Bought)) return TutorialFailed("Что-то пошло не так");
  if (!shooter->card_data->canLevel) return TutorialFailed("Стрелка нельзя прокачать");
  CardWalk::OpenInGrid(script, shooter);
  CardWalk::CardDetailed(script, UpgradeKind::LEVELUP);
  StepUpgrade();
}

void TutorUpgradeCard2::StepUpgrade() {
  script.Wait(0.5f);
  CardWalk::PressBuy(script, [this] { Report(TutorialSteps::STEP3_UPGRADE); });
  script.Save(Bought);
  UpgradeFinished();
}

void TutorUpgradeCard2::UpgradeFinished() {
  // From here on `OnChangeState` returns early, so the praise below isn't repeated if the player
  // leaves now.
  script.Save(Lessons::kComplete).Report(TutorialSteps::STEP3_UPGRADE_COMPLETE);
  CardWalk::UntilResultWasSeen(script);
  ClosingProcess();
}

void TutorUpgradeCard2::ClosingProcess() {
  // The steps before this one are only queued so far, so hiding the panel has to be a step too; a
  // direct call would come before the purchase.
  script.Run([] { PanelOf<UIBigCardInfo>()->upgradePanel->Hide(); });
  script.NarratorAt({-120, 30}, {0, 300}).Blur().ShowNarrator().Wait(0.3f);
  script.Say("tutorial_3_greatjob").Tap();
  script.Unsay().Unblur().Wait(0.5f).HandOver();
}
