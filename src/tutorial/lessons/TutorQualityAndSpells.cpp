/*
 * Takes the player from the map to the collection, raises the quality of one card and then of the
 * squad, and goes on to a boss fight and the spell book. Run picks the entry point from the game
 * state and the saved stage, so an interrupted lesson resumes near the step it had reached. The
 * methods queue steps on the shared script and often hand over to the next one inside a Run step,
 * so that it is built only when the right screen is open.
 */
#include "tutorial/lessons/TutorQualityAndSpells.h"

#include "app/hud/CommonPanelFooter_v05.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/collection/screen/UICardColl.h"
#include "cards/upgrades/panel/UICardInfoUpgradeBase.h"
#include "cards/upgrades/results/UpgradeResults.h"
#include "data/Bosses.h"
#include "data/Player.h"
#include "fight/screen/table/FightFacts.h"
#include "reward/widgets/UIRewardsController.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "tutorial/UITutorial.h"
#include "tutorial/lessons/CardWalk.h"
#include "tutorial/lessons/ShopWalk.h"

namespace {

constexpr Vec2 kQualityFigure = UITutorialNarrator::narratorBasePosition + Vec2{-40, 30}, kQualityBubble{0, -460};

bool IsQualityResultShown() { return PanelOf<UIBigCardInfo>()->ui_card_quality_up->object().IsActive(); }

}  // namespace

TutorQualityAndSpells::TutorQualityAndSpells(UITutorial& main) : TutorialBase(main, Lesson::QualityAndSpells) {
  ReportBossStart(11, TutorialSteps::STEP15_FIGHT_START);
  On(FightFacts::OnEndBotFight, [this](bool isVictory, int alive) { OnEndFight(isVictory, alive); });
  On(EventList::ChangeState, [this](GameState state) { OnStateChange(state); });
}

void TutorQualityAndSpells::OnStateChange(GameState state) {
  constexpr Lesson kThis = Lesson::QualityAndSpells;
  bool isBossFight =
      state == GameState::FightPvP && FightFacts::panel_data.isBoss && Bosses::beaten == Lessons::BossesBefore(kThis);
  if ((isBossFight || ShopWalk::IsMapAt(state, kThis)) && !IsComplete()) TryStart();
}

void TutorQualityAndSpells::OnEndFight(bool isVictory, int aliveCardsCount) {
  int boss = FightFacts::current_enemy_data.boss_id;
  // Only an enemy above the last beaten boss is reported, so a boss fought again is left out: with
  // lastBeatenId at 10, a fight against boss 10 returns here, and one against boss 11 goes on.
  if (Bosses::lastBeatenId >= boss) return;
  if (boss == 10) Report(TutorialSteps::STEP15_FIGHT_COMPLETE);
  if (boss == 11)
    Report(TutorialSteps::STEP15_FIGHT_FINISH,
           Format("isVictory = {0}, aliveCardsCount = {1}", isVictory ? "True" : "False", aliveCardsCount));
}

void TutorQualityAndSpells::Run() {
  // A fight is tested first, whatever the stage, because InFight sorts the stages out itself. On
  // the map only FinishQualitySquad leads straight to a boss; earlier and later stages both go
  // through the collection.
  if (StateMachine::State() == GameState::FightPvP) InFight();
  else if (StateMachine::State() != GameState::Exploration) TutorialFailed("Нет доступных шагов");
  else if (Stage() == Stages::FinishQualitySquad) GoToFight();
  else GoToCollection();
}

void TutorQualityAndSpells::GoToCollection() {
  Hole tab = CardWalk::CollectionTab();
  tab->DontHandleClick = true;
  script.Block().Blur();
  std::vector<std::string> texts{"tutorial_15_QaS_GoToCollection_1", "tutorial_15_QaS_GoToCollection_2",
                                 "tutorial_15_QaS_GoToCollection_3"};
  if (HasReached(Stages::SpellIsSelected)) texts = {"tutorial_15_QaS_SpellBook_1"};
  script.Narrate(texts, {-97, -221}, {0, 57}).Press(tab, {0, 20}, Mirror::Both).HideNarrator();
  script.UntilState(GameState::Collection).Run([this] { OpenCollectionProcess(); });
}

void TutorQualityAndSpells::OpenCollectionProcess() {
  // Just one stage is left for the last branch, FinishQualityUpCard. Earlier ones still need the
  // single card, FinishQualitySquad should have gone to the fight from the map, and later ones
  // belong to the spell book.
  if (HasReached(Stages::SpellIsSelected)) GoToSpellBook();
  else if (!HasReached(Stages::FinishQualityUpCard)) SelectCardFromSquadToUpgradeQuality();
  else if (HasReached(Stages::FinishQualitySquad)) TutorialFailed("Нет доступных шагов");
  else UpgradeSquadQuality();
}

void TutorQualityAndSpells::SelectCardFromSquadToUpgradeQuality() {
  script.NarratorAt(kQualityFigure, kQualityBubble).ShowNarrator().Wait(0.3f);
  script.Say("tutorial_15_QaS_SelectCard_1").Tap();
  // ChestGot is saved once the reward step is over, so a restart after that skips this block and
  // goes on to the choice of a card.
  if (!HasReached(Stages::ChestGot)) {
    script.Say("tutorial_15_QaS_SelectCard_2").Tap();
    script.ChestReward(TutorialRewardID::UpgradeQuality_Chest,
                       {.ResourcesOrder = 5, .ItemsOrder = 2, .ParticlesOrder = 3, .GemsOrder = 4});
    script.HideNarrator().Unblock().Unblur().Save(Stages::ChestGot).UntilState(GameState::Collection);
    script.Block().Blur().Wait(0.5f).ShowNarrator().Wait(0.3f);
  }
  script.Say("tutorial_15_QaS_SelectCard_3").Open(CardWalk::SquadHole());
  // Each slot gets its own hidden hole, so the player may pick any card of the squad. A slot with
  // card id 0 ignores the click, and the script goes on waiting for CardInfo.
  for (const Ref<SquadCard>& slot : PanelOf<UICardColl>()->squad_card_objects) {
    auto choose = [this, slot] {
      if (slot->CardId() == 0) return;
      slot->my_card->OnCardClick();
      Report(TutorialSteps::STEP15_CARD_SELECT, std::to_string(slot->CardId()));
    };
    script.Open(MakeHole({.target = slot, .size = {220, 270}, .form = HoleForm::Hidden, .action = choose}));
  }
  script.UntilState(GameState::CardInfo).HideNarrator().CloseAll().Unblur();
  script.Run([this] { CardDetailed(); });
}

void TutorQualityAndSpells::CardDetailed() {
  CardWalk::CardDetailed(script, UpgradeKind::QUALITY);
  StepUpgrade();
}

/// Whoever was interrupted after the chest may have used what it held. Then the squad rises without this card's step.
void TutorQualityAndSpells::StepUpgrade() {
  script.Wait(0.5f).Run([this, offer = PanelOf<UIBigCardInfo>()->upgradePanel->qualityObject] {
    // One of the three is enough to give the purchase up. The stage is marked as if the card had
    // been raised, so a later start goes on with the squad and doesn't come back here.
    if (Player::HaveTimer() || !offer->EnoughMoney() || !offer->EnoughGems()) {
      MarkStage(Stages::FinishQualityUpCard);
      return ClosingProcess();
    }
    CardWalk::PressBuy(script);
    // A restart at this stage still counts the card as not raised, and so returns to the choice of
    // a card, without the chest.
    script.Save(Stages::StartQualityUpCard);
    UpgradeFinished();
  });
}

void TutorQualityAndSpells::UpgradeFinished() {
  script.Save(Stages::FinishQualityUpCard).Report(TutorialSteps::STEP15_CARD_QUALITY).HideNarrator();
  // Waits for the result to appear, then for it to finish playing or be closed early, and a second
  // later for it to be gone. Without the early-close half, the second wait would hang when the
  // player closes the result before its finish state.
  script.Until(IsQualityResultShown);
  script.Until([] { return !IsQualityResultShown() || PanelOf<UIBigCardInfo>()->ui_card_quality_up->IsFinishState(); });
  script.Wait(1).Until([] { return !IsQualityResultShown(); }).Run([this] { ClosingProcess(); });
}

void TutorQualityAndSpells::ClosingProcess() {
  CardWalk::PointAtCardClose(script);
  script.HideHand().CloseAll().Unblur();
  script.UntilState(GameState::Collection).Run([this] { UpgradeSquadQuality(); });
}

void TutorQualityAndSpells::UpgradeSquadQuality() {
  script.Blur().Narrate({"tutorial_15_QaS_UpgradeCard_3"}, kQualityFigure, kQualityBubble).Tap();
  script.Open(CardWalk::SquadHole()).Wait(0.5f).SquadQualityUp(TutorialRewardID::UpgradeQuality_Cards);
  script.Wait(3).Save(Stages::FinishQualitySquad).Say("tutorial_15_QaS_Spell_1").Tap();
  script.HideNarrator().Wait(0.3f).CloseAll().Wait(0.3f);
  CardWalk::PressCollectionClose(script);
  script.Unblur();
  // Apart from looking up its boss and panel, GoToFight only queues steps, and the first of them
  // waits for the map. It can therefore be called while the collection's closing is still in the
  // queue.
  GoToFight();
}
