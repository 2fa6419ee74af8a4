/*
 * Takes the player through raising the knight's level once one boss is beaten, then through the
 * first rounds of the next fight. Changes of game state drive it: the map starts the walk through
 * the collection, a boss fight starts the later half. The methods mostly queue steps on `script`,
 * and a method that needs a panel or card at once is itself queued as a step, behind the wait for
 * that screen. The saved stages decide what a restart may still do.
 */
#include "tutorial/lessons/TutorUpgradeCard.h"

#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/collection/screen/CollectionCard.h"
#include "cards/upgrades/panel/UICardInfoUpgradeBase.h"
#include "data/Bosses.h"
#include "data/Player.h"
#include "fight/screen/table/UIFight.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "tutorial/UITutorial.h"
#include "tutorial/lessons/CardWalk.h"

TutorUpgradeCard::TutorUpgradeCard(UITutorial& main) : TutorialBase(main, Lesson::UpgradeCard) {
  On(UIFight::OnEndFightViaParams, [this](bool) {
    // `InFight` saves completion before the card's bubbles and the auto fight step, so a fight can
    // end while the lesson still runs.
    if (IsRunning() && IsComplete()) this->main.Reset();
  });
  On(EventList::ChangeState, [this](GameState state) { OnChangeState(state); });
}

void TutorUpgradeCard::OnChangeState(GameState state) {
  if (state == GameState::MainMenu || state == GameState::Exploration) OnMap(state);
  if (state == GameState::FightPvP) OnFight();
}

void TutorUpgradeCard::OnMap(GameState state) {
  if (IsRunning() && IsComplete()) return main.Reset();  // the fight was left without an end
  // Once `CollectionDone` is saved the map has nothing left to start; the rest belongs to
  // `OnFight`.
  if (HasReached(CollectionDone) || Bosses::beaten < 1) return;
  // With two bosses beaten, the fight that this lesson explains is over, so it counts as done
  // without its steps.
  if (Bosses::beaten >= 2) {
    MarkStage(Lessons::kComplete);
    return main.Reset();
  }
  const UpgradeTimerData& timer = Player::UpgradeTimer();
  if (timer.isComplete && timer.cardId == CardWalk::kKnight) return TutorialFailed("Карта прокачалась не вовремя");
  if (state == GameState::Exploration) TryStart();
}

void TutorUpgradeCard::OnFight() {
  if (IsComplete()) return;
  if (!UIFight::panel_data.isBoss) return TutorialFailed("Туториал не для арены");
  if (Bosses::beaten == 1) TryStart();
}

void TutorUpgradeCard::Run() {
  if (StateMachine::State() == GameState::FightPvP) InFight();
  else GoToCollection();
}

void TutorUpgradeCard::GoToCollection() {
  Hole tab = CardWalk::CollectionTab([this] { Report(TutorialSteps::STEP2_CLICK_COLLECTION); });
  // The hole opens before the narrator's first lines. While this is set, `TakesTaps` is false and
  // the handler isn't called, so an early tap can't report the step.
  tab->DontHandleClick = true;
  script.Block().Blur().Wait(0.5f);
  script.NarratorAt({-97, -221}, {0, 57}).ShowNarrator().Wait(0.3f).Open(tab);
  script.Say("tutorial_2_collection_1").Tap();
  script.Say("tutorial_2_collection_2").Tap();
  script.Say("tutorial_2_collection_3").Hand(tab->target, {0, 20}, Mirror::Both).TapIn(tab);
  script.HideNarrator().HideHand().CloseAll();
  script.UntilState(GameState::Collection).Run([this] { OpenCollectionProcess(); });
}

void TutorUpgradeCard::OpenCollectionProcess() {
  Ref<SquadCard> knight = CardWalk::GetSquadCard(CardWalk::kKnight);
  if (!knight) return TutorialFailed("Рыцаря нет в отряде");
  // A lesson that broke off right after the purchase has stage 1. `OnMap` lets it start again, as
  // it only looks for stage 3, and it ends here instead of asking for a second purchase.
  if (HasReached(Bought)) return TutorialFailed("Что-то пошло не так");
  if (!knight->my_card->card_data->canLevel) return TutorialFailed("Рыцаря нельзя прокачать");
  script.NarratorAtBase().ShowNarrator().Wait(0.3f).Say("tutorial_2_knightUpgrade");
  script.Press(CardWalk::SmallCardHole(knight, knight->my_card)).HideNarrator().Unblur();
  script.UntilState(GameState::CardInfo);
  CardWalk::CardDetailed(script, UpgradeKind::LEVELUP);
  StepUpgrade();
}

void TutorUpgradeCard::StepUpgrade() {
  script.Wait(0.5f);
  CardWalk::PressBuy(script, [this] { Report(TutorialSteps::STEP2_UPGRADE); });
  script.Save(Bought);
  UpgradeFinished();
}

void TutorUpgradeCard::UpgradeFinished() {
  // Saved before the result is seen and the screens are closed: whoever leaves in between isn't
  // sent to the collection again, but goes on in the fight.
  script.Save(CollectionDone).Report(TutorialSteps::STEP2_UPGRADE_COMPLETE);
  CardWalk::UntilResultWasSeen(script);
  // `ClosingProcess` touches the upgrade panel directly, so it has to wait its turn as a step.
  script.Run([this] { ClosingProcess(); });
}

void TutorUpgradeCard::ClosingProcess() {
  PanelOf<UIBigCardInfo>()->upgradePanel->Hide();
  CardWalk::PointAtCardClose(script);
  script.CloseAll().UntilState(GameState::Collection);
  CardWalk::PressCollectionClose(script);
  script.NarratorAtBase().ShowNarrator().Wait(0.3f).Say("tutorial_2_greatjob").Tap();
  script.NarratorGift(TutorialRewardID::UpgradeCard_2_5gold);
  script.HideNarrator().Unblur().Wait(0.5f).Unblock();
  InFight();
}

void TutorUpgradeCard::InFight() {
  // Read while the steps are being queued, not when they run. Coming from `ClosingProcess` the
  // fight is still ahead and this is false; coming from `Run` within a fight it is true. Inside a
  // later step it would be true both times.
  const bool isResumed = StateMachine::State() == GameState::FightPvP;  // perhaps before the gift had come
  script.UntilState(GameState::FightPvP).Report(TutorialSteps::STEP2_FIGHT_START);
  script.Block().Blur().Wait(0.5f).ShowNarrator().Wait(0.3f);
  script.Say("tutorial_2_fight");
  if (isResumed) script.NarratorResources(TutorialRewardID::UpgradeCard_2_5gold);
  script.Save(Lessons::kComplete).Tap();
  script.Unblur().HideNarrator().Unblock();
  script.Run([this] { CardsBubble(); });
}

void TutorUpgradeCard::CardsBubble() {
  Ref<UIFight> fight = PanelOf<UIFight>();
  auto cardSays = [&](const char* key) {
    script.Run(
        [fight, key] { fight->card_objects[1]->SetSpeachText(UIFight::SelectedBehaviour::None, Loc::Get(key)); });
  };
  // Two waits, since the turn is still the player's when a bubble appears: the second alone would
  // pass at once, and the bubbles for 3, 2 and 1 moves would follow each other without a move.
  auto nextMove = [&] {
    script.Until([fight] { return !fight->WeSeeMyTurn(); }).Until([fight] { return fight->WeSeeMyTurn(); });
  };
  script.Until([fight] { return !fight->waiting_starting; });  // the card lies on the table
  cardSays("В первом раунде у нас 3 хода");
  nextMove();
  cardSays("Осталось еще 2 хода");
  nextMove();
  cardSays("Остался последний ход");
  Round2();
}

void TutorUpgradeCard::Round2() {
  Ref<UIFight> fight = PanelOf<UIFight>();
  Ref<UIFight_AutoFightButton> button = fight->autofightButton;
  script.Until([fight] { return fight->Round() >= 2; });
  // Checked only when round 2 has come, because the button can be used before that. The press
  // below toggles, so it would turn off an auto fight that is already on.
  script.Run([this, button] {
    if (button->Value()) TutorialFailed("Автобой уже включен");
  });
  script.Block().Wait(1).Blur().ShowNarrator().Wait(0.3f).Say("tutorial_4_autofight");
  script.Press(MakeHole({.target = button->sprite_off, .size = {100, 100}, .action = [button] { button->OnToggle(); }}),
               {}, Mirror::Horizontal);
  script.Unblur().HideNarrator().Unblock().Reset();
}
