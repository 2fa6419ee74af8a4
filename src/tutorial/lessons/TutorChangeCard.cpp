/*
 * Puts the shooter into the squad in the mage's place, gives gold for it, and shows the own and
 * the enemy shooter in the next fight. It starts when TutorUpgradeCard2 finishes or in a fight
 * once two bosses are beaten, and Run picks the part by game state and stage. CardChanged divides
 * the collection part from the fight part; NoShooters means that the fight had nothing to show.
 * The steps in the collection are started from the script, because they look up cards on a screen
 * that has to open first.
 */
#include "tutorial/lessons/TutorChangeCard.h"

#include "cards/collection/SquadRequests.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/collection/screen/UICardColl.h"
#include "data/Bosses.h"
#include "fight/screen/table/UIFight.h"
#include "net/ActionManager.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "tutorial/UITutorial.h"
#include "tutorial/lessons/CardWalk.h"
#include "tutorial/lessons/TutorUpgradeCard2.h"

namespace {
constexpr Vec2 kFigureBelowCard{-168, -310}, kBubbleAboveCard{0, 462};
}  // namespace

TutorChangeCard::TutorChangeCard(UITutorial& main) : TutorialBase(main, Lesson::ChangeCard) {
  On(UIFight::OnEndFightViaParams, [this](bool) { OnEndFight(); });
  ReportBossStart(5, TutorialSteps::STEP4_FIGHT_START);
  ReportBossEnd(5, TutorialSteps::STEP4_FIGHT_REWARD);
  On(EventList::TutorialFinished, [this](TutorialBase* tutor) {
    // The cast gives null for other lessons, so their endings start nothing.
    if (dynamic_cast<TutorUpgradeCard2*>(tutor)) TryStart();
  });
  On(EventList::ChangeState, [this](GameState state) { OnChangeState(state); });
}

void TutorChangeCard::OnChangeState(GameState state) {
  bool isMap = state == GameState::MainMenu || state == GameState::Exploration;
  // NoShooters is not yet the end: the lesson counts as complete only when the player is back on
  // the map.
  if (isMap && !IsComplete() && HasReached(NoShooters)) MarkStage(Lessons::kComplete);
  if (state == GameState::FightPvP && Bosses::beaten == 2 && !IsComplete()) TryStart();
}

// The fight may end before the lesson's last tap. With the card already changed the lesson is then
// complete; before that it is only reset and can start again.
void TutorChangeCard::OnEndFight() {
  if (!IsRunning()) return;
  if (HasReached(CardChanged)) MarkStage(Lessons::kComplete);
  main.Reset();
}

void TutorChangeCard::Run() {
  GameState state = StateMachine::State();
  // The card info is of use only before the change, and the fight only while NoShooters is not
  // reached. With CardChanged saved, for example, an open card info ends in a failure.
  if (state == GameState::CardInfo && !HasReached(CardChanged)) CardInfo();
  else if (state != GameState::FightPvP || HasReached(NoShooters)) TutorialFailed("Нет доступных шагов");
  else FightTutorial();
}

void TutorChangeCard::CardInfo() {
  Ref<UIBigCardInfo> info = PanelOf<UIBigCardInfo>();
  Hole button = MakeHole(
      {.target = info->GetCurrentCard().button, .size = {370, 130}, .action = [info] { info->OnBtnAction(); }});
  script.Block().Blur().NarratorAt(kFigureBelowCard, kBubbleAboveCard).Say("tutorial_4_changeCard");
  script.Press(button, {40, 0}, Mirror::Vertical).Unblur().HideNarrator();
  script.UntilState(GameState::Collection).Wait(0.3f).Run([this] { InCollection(); });
}

void TutorChangeCard::InCollection() {
  Ref<SquadCard> mage = CardWalk::GetSquadCard(CardWalk::kMage);
  if (!mage) return TutorialFailed("Нет Мага");
  Hole slot = CardWalk::SmallCardHole(mage, mage->my_card, [this] { Report(TutorialSteps::STEP4_CHANGE_CARD); });
  script.Blur().Press(slot).Unblur().Wait(1);
  // The squad may still change while it is being saved, so whether the shooter is in it is read
  // only after the saving and the other actions have ended.
  script.Until([] { return !squadChanges.AreBeingSaved() && ActionManager::IsIdle(); });
  script.Run([this] { CardWalk::GetSquadCard(CardWalk::kShooter) ? Praise() : ChooseAgain(); });
}

/// The line was gone, and the squad is the old one.
void TutorChangeCard::ChooseAgain() {
  Ref<SmallCard> shooter = PanelOf<UICardColl>()->GetCollectionCard(CardWalk::kShooter);
  if (!shooter) return TutorialFailed("Стрелка нет в отряде");
  script.Blur();
  CardWalk::OpenInGrid(script, shooter);
  // CardInfo leads to InCollection again, so the round repeats until the shooter stays in the
  // squad or a needed card is missing.
  script.Run([this] { CardInfo(); });
}

void TutorChangeCard::Praise() {
  script.Blur();
  CardWalk::PressCollectionClose(script);
  script.NarratorAtBase().ShowNarrator().Wait(0.3f).Say("tutorial_4_great").Tap();
  script.NarratorGift(TutorialRewardID::ChangeCard_1_5gold);
  // Saved right after the gift, because FightTutorial takes a missing CardChanged to mean that the
  // gold has not been given.
  script.Save(CardChanged).HideNarrator().Unblur().Wait(0.5f).Unblock();
  script.UntilState(GameState::FightPvP).Run([this] { FightTutorial(); });
}

void TutorChangeCard::FightTutorial() {
  Ref<UIFightCard> own = CardWalk::GetCard(CardWalk::kShooter, true);
  Ref<UIFightCard> enemy = CardWalk::GetCard(CardWalk::kShooter, false);
  if (!own || !enemy) {
    // The stage must be marked before Run is called: Run then sees NoShooters and gives up.
    // Without it, Run would come back here endlessly.
    MarkStage(NoShooters);
    return Run();
  }
  script.Block();
  script.Until([] { return !PanelOf<UIFight>()->waiting_starting; });  // the cards lie on the table
  script.Wait(1).Blur().ShowNarrator().Wait(0.3f).Say("tutorial_4_fightShooter");
  // Neither hole has an action; the two cards are only shown until the tap.
  script.Open(MakeHole({.target = own, .size = {280, 280}})).Open(MakeHole({.target = enemy, .size = {280, 280}}));
  // It is the same reward as in Praise, so exactly one of the two places gives it in a normal
  // course: here only if the lesson came to the fight without CardChanged.
  if (!HasReached(CardChanged)) script.NarratorResources(TutorialRewardID::ChangeCard_1_5gold);  // after a restart
  script.Wait(1).Tap();
  script.CloseAll().Unblur().HideNarrator().Unblock().Wait(0.3f).Finish();
}
