/*
 * Takes the player from the arena lobby to the collection, where one card and then the squad
 * evolve, and back into a fight to explain the first critical hit of the own side. The saved stage
 * and the game state together decide where Run enters, so the parts may lie in different visits.
 * Methods queue their steps and hand over to the next method from the script, once the needed
 * screen is there; the wait for the hit is a coroutine. The OnCrit handler fills critCard, and
 * WaitCrit clears and watches it.
 */
#include "tutorial/lessons/TutorEvolutionAndCrit.h"

#include <fmt/ranges.h>

#include "app/popups/UIRateGame.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/collection/screen/UICardColl.h"
#include "cards/upgrades/panel/UICardInfoUpgradeBase.h"
#include "cards/upgrades/results/UpgradeResults.h"
#include "data/CardDataCollection.h"
#include "data/Player.h"
#include "fight/engine/Crit.h"
#include "fight/lobby/UIFightWait_v02.h"
#include "fight/screen/table/UIFight.h"
#include "reward/widgets/UIRewardsController.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "tutorial/UITutorial.h"
#include "tutorial/lessons/CardWalk.h"

namespace {

constexpr int kLeagueOfEvolution = 21;
constexpr Vec2 kFigureUnderSquad{-137, -302}, kBubbleUnderSquad{0, -460};

// Reads the player's deck and not the screen, so it also works in the arena, where Run needs the
// count.
std::vector<int> SquadCardsWithoutEvolution() {
  std::vector<int> ids;
  DataPool::Squad squad = DataPool::MyDeck.GetDeck();
  for (const DataPool::Card& card : squad->cards)
    if (card->evolution == 0) ids.push_back(card->id);
  return ids;
}

// Needs the open collection panel. Empty slots, which are null or have the id 0, are passed over;
// null means that no card is left to evolve.
Ref<SquadCard> GetSquadCardWithoutEvolution() {
  for (const Ref<SquadCard>& slot : PanelOf<UICardColl>()->squad_card_objects)
    if (slot && slot->CardId() != 0 && slot->my_card->card_data->evolution == 0) return slot;
  return nullptr;
}

bool IsBackInArena() { return StateMachine::State() == GameState::FightPvPWait_v02; }

}  // namespace

TutorEvolutionAndCrit::TutorEvolutionAndCrit(UITutorial& main) : TutorialBase(main, Lesson::EvolutionAndCrit) {
  On(UIFight::OnStartFight, [this](const UIFight::EnemyData&) {
    // The stage must be exactly this one: InFight soon saves IntroCritInFight, so later fights are
    // not reported as the start.
    if (IsDue() && Stage() == Stages::FinishEvolutionSquad) Report(TutorialSteps::STEP16_FIGHT_START);
  });
  On(EventList::ChangeState, [this](GameState state) { OnStateChange(state); });
  On(FightAnimation::OnCrit, [this](bool, Ref<UIFightCard> card) {
    // Only the first hit is kept, so the card named by the narrator doesn't change while the
    // animation is awaited.
    if (card && card->Friendly() && !critCard) critCard = card;
  });
}

// The bound is included: league id 21 is still due, 22 is not.
bool TutorEvolutionAndCrit::IsDue() const { return !IsComplete() && Player::league.id <= kLeagueOfEvolution; }

void TutorEvolutionAndCrit::OnStateChange(GameState state) {
  // Who doesn't come back to the arena after the fight is let go; the lesson goes on at their next visit.
  bool isElsewhere = state == GameState::MainMenu || state == GameState::Exploration;
  if (IsRunning() && isElsewhere && HasReached(Stages::FinishEvolutionSquad)) return main.Reset();
  // So is one whose search was already under way when the lesson began.
  if (IsRunning() && state == GameState::FightPvP && !HasReached(Stages::FinishEvolutionSquad)) return main.Reset();
  // This comes after the two resets, so that a running lesson is let go even if the league has
  // changed meanwhile.
  if (!IsDue()) return;
  if (state == GameState::FightPvPWait_v02 && Lessons::IsComplete(Lesson::Quest)) TryStart();
  if (state == GameState::FightPvP && HasReached(Stages::FinishEvolutionSquad)) TryStart();
}

void TutorEvolutionAndCrit::Run() {
  if (!HasReached(Stages::FinishEvolutionSquad)) {
    std::size_t plain = SquadCardsWithoutEvolution().size();
    Report(TutorialSteps::STEP16_LEAGUE, std::to_string(plain));
    // No plain card is a failure only before the single card's step. After it the squad may
    // rightly have none left, and the lesson goes on to the arena part.
    if (plain == 0 && !HasReached(Stages::FinishEvolutionUpCard)) return TutorialFailed("Отряд уже с эволюцией");
  }
  // The fight is tested first because it may be entered with the squad done. In the lobby the
  // stage decides between the fight gate and the collection.
  if (StateMachine::State() == GameState::FightPvP) InFight();
  else if (!IsBackInArena()) TutorialFailed("Нет доступных шагов");
  else if (HasReached(Stages::FinishEvolutionSquad)) ToArena();
  else GoToCollection();
}

// In the collection.

void TutorEvolutionAndCrit::GoToCollection() {
  script.Block().Wait(3).Blur();
  script.NarratorAt({-97, -221}, {0, 57}).ShowNarrator().Wait(0.3f);
  script.Say("tutorial_16_EaC_intro").Tap();
  script.Say("tutorial_16_EaC_Card_1").Tap();
  script.Say("tutorial_16_EaC_Card_2").Press(CardWalk::CollectionTab(), {0, 20}, Mirror::Both).HideNarrator();
  script.UntilState(GameState::Collection).Run([this] { OpenCollectionProcess(); });
}

void TutorEvolutionAndCrit::OpenCollectionProcess() {
  // The order of the stages matters: after ChestGot or StartEvolutionUpCard, 1 and 2, a card is
  // still chosen, while FinishEvolutionUpCard, 3, leads straight to the squad.
  if (!HasReached(Stages::FinishEvolutionUpCard)) SelectCardFromSquadToUpgradeEvolution();
  else if (HasReached(Stages::FinishEvolutionSquad)) TutorialFailed("Нет доступных шагов");
  else UpgradeSquadEvolution();
}

void TutorEvolutionAndCrit::SelectCardFromSquadToUpgradeEvolution() {
  Ref<SquadCard> slot = GetSquadCardWithoutEvolution();
  if (!slot) return TutorialFailed("Не нашли карту без эволюции в отряде");
  const DataPool::CardDataShort& card = *slot->my_card->card_data;
  script.NarratorAt(kFigureUnderSquad, kBubbleUnderSquad).ShowNarrator().Wait(0.3f);
  script.Say("tutorial_16_EaC_Card_3", CardDataCollection::GetCard(card).name, Crit::GetSimpleCritDescription(card.id));
  script.Tap();
  // After a restart the chest is not given again, and the lesson goes on with the choice of the
  // card.
  if (!HasReached(Stages::ChestGot)) {
    script.Say("tutorial_16_EaC_Chest").Tap();
    script.ChestReward(TutorialRewardID::UpgradeEvolution_Chest,
                       {.ResourcesOrder = 5, .ItemsOrder = 2, .ParticlesOrder = 3, .GemsOrder = 4});
    script.HideNarrator().Unblock().Unblur().Save(Stages::ChestGot);
    script.Report(TutorialSteps::STEP16_CARD_PARTICLES, std::to_string(card.id));
    // The block was lifted for the time after the chest; it returns only in the collection, where
    // the next hole belongs.
    script.UntilState(GameState::Collection).Block().Blur();
  }
  script.Open(CardWalk::SmallCardHole(slot, slot->my_card)).Hand(slot);
  script.UntilState(GameState::CardInfo);
  script.HideNarrator().HideHand().CloseAll().Unblur().Run([this] { CardDetailed(); });
}

void TutorEvolutionAndCrit::CardDetailed() {
  CardWalk::CardDetailed(script, UpgradeKind::EVOLUTION);
  StepUpgrade();
}

/// Whoever was interrupted after the chest may have used what it held. Then the squad rises without this card's step.
void TutorEvolutionAndCrit::StepUpgrade() {
  // The conditions are tested when the script gets here, after the pause, and not while the steps
  // are queued. A running timer, too little money or too few particles is each enough to skip the
  // purchase.
  script.Wait(0.5f).Run([this, offer = PanelOf<UIBigCardInfo>()->upgradePanel->evolutionObject] {
    if (Player::HaveTimer() || !offer->EnoughMoney() || !offer->EnoughParticles()) {
      // Marked although nothing was bought, so that a restart goes on with the squad and doesn't
      // ask for this card again.
      MarkStage(Stages::FinishEvolutionUpCard);
      return ClosingProcess();
    }
    CardWalk::PressBuy(script);
    script.Save(Stages::StartEvolutionUpCard);
    UpgradeFinished();
  });
}

void TutorEvolutionAndCrit::UpgradeFinished() {
  Ref<UIBigCardInfo> info = PanelOf<UIBigCardInfo>();
  // Saved before the result is watched, so that leaving during the animation doesn't call for a
  // second upgrade.
  script.Save(Stages::FinishEvolutionUpCard).Report(TutorialSteps::STEP16_CARD_EVOLUTION);
  // The result must first have been shown: the wait for its closing below would otherwise be met
  // before it has even appeared.
  script.Until(CardWalk::IsResultShown).Until([info] { return info->ui_card_evolution_up->IsFinishState(); }).Wait(1);
  script.Until([] { return !CardWalk::IsResultShown(); }).Run([this] { ClosingProcess(); });
}

// Both ways out of StepUpgrade meet here, with and without a purchase.
void TutorEvolutionAndCrit::ClosingProcess() {
  CardWalk::PointAtCardClose(script);
  script.HideHand().CloseAll().Unblur();
  script.UntilState(GameState::Collection).Run([this] { UpgradeSquadEvolution(); });
}

void TutorEvolutionAndCrit::UpgradeSquadEvolution() {
  // Counted anew, since the single card may have evolved by now: of three plain cards two are
  // left. The list may also be empty.
  std::vector<int> plain = SquadCardsWithoutEvolution();
  script.Blur().NarratorAt(kFigureUnderSquad, kBubbleUnderSquad);
  if (!plain.empty()) {
    script.Wait(0.5f).ShowNarrator().Wait(0.3f).Say("tutorial_16_EaC_SquadEvoUp").Tap();
    script.Open(CardWalk::SquadHole());
    script.Wait(0.5f);
  }
  // Runs even with no plain card, so that the stage is reached on both paths.
  script.SquadEvolutionUp(TutorialRewardID::UpgradeEvolution_Cards).Save(Stages::FinishEvolutionSquad);
  // The narrator was shown above only if there were plain cards, so here he still has to appear.
  // Otherwise the ids are reported as one text, such as "12, 15".
  if (plain.empty()) script.ShowNarrator().Wait(0.3f);
  else script.Report(TutorialSteps::STEP16_SQUAD_EVOLUTION, fmt::format("{}", fmt::join(plain, ", "))).Wait(3);
  script.Say("tutorial_16_EaC_Arena_1").Tap().HideNarrator().Wait(0.3f);
  script.CloseAll().Wait(0.3f);
  CardWalk::PressCollectionClose(script);
  script.Unblur().Unblock();
  ToArena();
}

// In the arena.

void TutorEvolutionAndCrit::ToArena() {
  Ref<UIFightWait_v02> lobby = PanelOf<UIFightWait_v02>();
  Hole gate =
      MakeHole({.target = lobby->centralButtonParticles, .size = {300, 300}, .action = [lobby] { lobby->OnCenter(); }});
  // Coming from Run the lobby is already open and this wait ends at once; coming from the
  // collection it lasts until the lobby is back.
  script.Block().UntilState(GameState::FightPvPWait_v02);
  script.Blur().Press(gate, {20, -20}).Unblur();
  script.UntilState(GameState::FightPvP).Unblock().Run([this] { InFight(); });
}

void TutorEvolutionAndCrit::InFight() {
  script.UntilState(GameState::FightPvP);
  // With AfterCrit saved the hit has been explained, and only the end of the fight is awaited.
  if (HasReached(Stages::AfterCrit)) WaitEndOfFight();
  else IntroduceCritInFight();
}

void TutorEvolutionAndCrit::IntroduceCritInFight() {
  script.Save(Stages::IntroCritInFight).Start([this] { return WaitCrit(); });
}

Task<> TutorEvolutionAndCrit::WaitCrit() {
  Ref<UIFight> fight = PanelOf<UIFight>();
  // A hit from an earlier fight may still be kept here and would end the wait at once.
  critCard = nullptr;
  // The return to the arena is the second way out, because a fight may pass without a critical hit
  // of the own side. The lesson then finishes without the explanation.
  co_await Until([this] { return critCard || IsBackInArena(); });
  if (!critCard) co_return FinishTutorial();
  bool isMyTurn = fight->MyTurn();
  // The turn is noted at the moment of the hit. If it is the player's but the screen still shows
  // the other side's, this waits until the screen catches up or the animation stops.
  co_await Until([=] { return !fight->fight_animation->IsPlaying() || fight->WeSeeMyTurn() == isMyTurn; });
  AfterCrit();
}

void TutorEvolutionAndCrit::AfterCrit() {
  if (!critCard) return TutorialFailed("Не нашли карту которая кританула");
  Ref<UIFight> fight = PanelOf<UIFight>();
  script.Save(Stages::AfterCrit).Report(TutorialSteps::STEP16_FIGHT_CRIT);
  // The fight stands still while the narrator explains the hit. The flag must be cleared again
  // below, before the wait for the end of the fight.
  script.Run([fight] { fight->freezeFight = true; }).Block().Wait(1.5f).Blur();
  script.NarratorAtBase().ShowNarrator().Wait(0.3f);
  script.Say("tutorial_16_EaC_Arena_5", critCard->Name(), Crit::GetSimpleCritDescription(critCard->ID())).Tap();
  script.Say("tutorial_16_EaC_Arena_6").Tap();
  script.HideNarrator().Unblur().Unblock().Run([fight] { fight->freezeFight = false; });
  WaitEndOfFight();
}

void TutorEvolutionAndCrit::WaitEndOfFight() {
  // If the player goes to the map instead, OnStateChange resets the lesson, and its ending is left
  // for a later visit.
  script.Until(IsBackInArena).Run([this] { FinishTutorial(); });
}

void TutorEvolutionAndCrit::FinishTutorial() {
  script.Block().Wait(3).Blur();
  script.NarratorAtBase().ShowNarrator().Wait(0.3f);
  script.Say("tutorial_16_EaC_Finish_1").Tap().NarratorGift(TutorialRewardID::UpgradeEvolution_Gold);
  script.Say("tutorial_16_EaC_Finish_2").Tap();
  script.HideNarrator().Unblur().Unblock().Wait(0.3f);
  // Completion is saved before the reset, so that the next change of state finds the lesson no
  // longer due.
  script.Save(Lessons::kComplete).Run(UIRateGame::Set).Reset();
}
