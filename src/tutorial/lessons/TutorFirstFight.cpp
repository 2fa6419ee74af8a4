/*
 * Leads the player through the first fight move by move: knight, spearman, ranger, then the mage
 * with two targets. Each step looks up its cards anew through Need, queues speech and holes, and
 * leaves it to a wait to start the next one when the fight has come far enough. A missing card
 * ends the lesson. The only stage saved is completion, so an interrupted lesson begins again from
 * the first words.
 */
#include "tutorial/lessons/TutorFirstFight.h"

#include "data/Bosses.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "fight/screen/table/UIFight.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "tutorial/TutorialActions.h"
#include "tutorial/lessons/CardWalk.h"

namespace {

// Compared with the boss_id of the fight, not with the number of beaten bosses, which is 0 when
// this lesson starts.
constexpr int kFirstBoss = 3;

// Without an action the card is only shown; Choosing adds the press to the same hole.
Hole Showing(Ref<UIFightCard> card) { return MakeHole({.target = card, .size = {280, 280}}); }

Hole Choosing(Ref<UIFightCard> card) {
  Hole hole = Showing(card);
  hole->action = [card] { card->OnChoose(); };
  return hole;
}

void ShowNumbersOf(UIFightCard& card, bool isShown) {
  card.AttackParticles(isShown);
  card.HealthParticles(isShown);
}

}  // namespace

TutorFirstFight::TutorFirstFight(UITutorial& main) : TutorialBase(main, Lesson::FirstFight) {
  On(EventList::ChangeState, [this](GameState state) { OnChangeState(state); });
  On(UIFight::OnEndFightViaParams, [this](bool) { OnEndFight(); });
}

void TutorFirstFight::OnChangeState(GameState state) {
  // The step count must be 0, because the script expects the opening position and can't join a
  // fight in which moves have been made.
  if (state == GameState::FightPvP && PanelOf<UIFight>()->CountStep() == 0 && Bosses::beaten == 0 && !IsComplete())
    TryStart();
}

void TutorFirstFight::OnEndFight() {
  // Reported whether or not the lesson is running. If it still is, the fight ended before the
  // praise, and the lesson is reset without being complete.
  if (UIFight::current_enemy_data.boss_id == kFirstBoss) Report(TutorialSteps::STEP1_FIGHT_REWARD);
  if (IsRunning()) main.Reset();
}

// Null means that the step must stop. Once the lesson has failed, further calls return null
// without looking, so one missing card doesn't bring a second failure with another reason.
Ref<UIFightCard> TutorFirstFight::Need(int id, bool my, const char* reason) {
  if (!IsRunning()) return nullptr;
  Ref<UIFightCard> card = CardWalk::GetCard(id, my);
  if (!card) main.TutorialFailed(this, reason);
  return card;
}

// The turn must be the player's both in the fight and on the screen, which may lag behind; then
// the last animation has to end before cards are looked up and covered.
void TutorFirstFight::WaitForOwnMove() {
  Ref<UIFight> fight = PanelOf<UIFight>();
  script.Until([fight] { return fight->MyTurn() && fight->WeSeeMyTurn(); });
  script.Until([fight] { return !fight->fight_animation->IsPlaying(); });
}

void TutorFirstFight::Run() {
  Report(TutorialSteps::STEP1_FIGHT_START);
  script.Block().Blur().Wait(0.5f).ShowNarrator().Wait(0.3f);
  if (PanelData::current.player_saved) Step1();
  else PlayerNotSaved();
}

void TutorFirstFight::PlayerNotSaved() {
  script.Say("tutorial_1_name").Tap().Unsay().Wait(0.3f);
  // Nothing is queued behind the scroll: the lesson goes on from its callback, however long the
  // player takes over the name.
  script.Add(std::make_shared<TA_NameScrollShow>(main, [this] { OnScrollOk(); }));
}

void TutorFirstFight::OnScrollOk() {
  Report(TutorialSteps::SAVE_PLAYER);
  script.Add(std::make_shared<TA_NameScrollHide>(main)).Wait(0.3f);
  // Step1 reads the player's name at once for the greeting, so it may be called only after the
  // scroll has been confirmed.
  Step1();
}

void TutorFirstFight::Step1() {
  Ref<UIFightCard> warrior = Need(CardWalk::kWarrior, false, "Не нашли воина");
  if (!warrior) return;
  script.Say("tutorial_1_welcome_1", Player::name()).Tap();
  script.Until([] { return !PanelOf<UIFight>()->waiting_starting; });  // the cards lie on the table
  script.Say("tutorial_1_welcome_stats").Open(Showing(warrior)).Run([warrior] { ShowNumbersOf(*warrior, true); }).Tap();
  // The numbers are switched off again here, since closing the hole doesn't touch them.
  script.CloseAll().Run([warrior] { ShowNumbersOf(*warrior, false); });
  script.Say("tutorial_1_welcome_2").Tap().HideNarrator().Wait(0.2f).CentralText(true);
  SelectKnight();
}

void TutorFirstFight::SelectKnight() {
  Ref<UIFightCard> knight = Need(CardWalk::kKnight, true, "Не нашли рыцаря");
  if (!knight) return;
  // The knight's hole is closed before the warrior's opens, so that the move can only be made in
  // this order.
  script.PointAt(Choosing(knight)).CloseAll();
  SelectWarior();
}

void TutorFirstFight::SelectWarior() {
  Ref<UIFightCard> warrior = Need(CardWalk::kWarrior, false, "Не нашли воина");
  if (!warrior) return;
  // Ends the central text that Step1 switched on for both presses.
  script.Press(Choosing(warrior)).CentralText(false).Unblur();
  WaitStep2();
}

void TutorFirstFight::WaitStep2() {
  WaitForOwnMove();
  script.Run([this] { Step2(); });
}

void TutorFirstFight::Step2() {
  Ref<UIFightCard> spearman = Need(CardWalk::kSpearman, true, "Не нашли копейщика");
  Ref<UIFightCard> warrior = Need(CardWalk::kWarrior, false, "Не нашли Воина");
  // One check is enough for both lookups, because a failed one stops the lesson.
  if (!IsRunning()) return;
  script.Blur().Wait(0.5f).ShowNarrator().Wait(0.3f);
  script.Say("tutorial_1_spearman_1").Tap();
  script.Say("tutorial_1_spearman_2").Tap().HideNarrator().CentralText(true);
  script.PointAt(Choosing(spearman)).CloseAll();
  script.Press(Choosing(warrior)).CentralText(false).Unblur();
  WaitStep3();
}

void TutorFirstFight::WaitStep3() {
  Ref<UIFight> fight = PanelOf<UIFight>();
  // Unlike the waits before the player's moves, this one also ends when the other side's turn is
  // shown, because Step3 begins by explaining the warrior and not with a move.
  script.Until([fight] { return !fight->fight_animation->IsPlaying() || !fight->WeSeeMyTurn(); });
  script.Run([this] { Step3(); });
}

void TutorFirstFight::Step3() {
  Ref<UIFightCard> warrior = Need(CardWalk::kWarrior, false, "Не нашли Воина");
  Ref<UIFightCard> mage = Need(CardWalk::kMage, true, "Не нашли мага");
  Ref<UIFightCard> ranger = Need(CardWalk::kRanger, true, "Не нашли нашу лучницу");
  Ref<UIFightCard> enemyRanger = Need(CardWalk::kRanger, false, "Не нашли вражескую лучницу");
  if (!IsRunning()) return;
  Ref<UIFight> fight = PanelOf<UIFight>();
  // Keeps the fight from going on while the warrior is explained. It is released after the tap,
  // and the three seconds that follow give the fight time to move on.
  script.Run([fight] { fight->freezeFight = true; });
  script.Blur().ShowNarrator().Say("tutorial_1_warior").Open(Showing(warrior)).Tap();
  script.Unblur().CloseAll().HideNarrator();
  script.Run([fight] { fight->freezeFight = false; }).Wait(3);

  script.NarratorAt({-120, -212}, {0, 51}).Blur().ShowNarrator().Say("tutorial_1_knight_1").Tap();
  script.Say("tutorial_1_knight_2").Open(Showing(mage)).Tap();
  script.CloseAll().HideNarrator().Wait(0.3f);

  constexpr Vec2 kUp{0, 220};
  Hole ownRanger = Choosing(ranger);
  ownRanger->DontHandleClick = true;
  // Figure and bubble are raised by the same 220, so their distance from each other stays as it
  // is.
  script.NarratorAt(UITutorialNarrator::narratorBasePosition + kUp, UITutorialNarrator::bubbleBasePosition + kUp);
  script.ShowNarrator().Say("tutorial_1_elf_1").Open(ownRanger).Tap();
  // The ranger's hole has been open since the line before, where a tap anywhere sufficed; now the
  // tap must fall inside it.
  script.Say("tutorial_1_elf_2").Hand(ranger).TapIn(ownRanger);
  script.CloseAll().HideNarrator().CentralText(true);
  script.Press(Choosing(enemyRanger)).CentralText(false).Unblur().Wait(2);
  WaitStep4();
}

void TutorFirstFight::WaitStep4() {
  WaitForOwnMove();
  script.Run([this] { Step4(); });
}

void TutorFirstFight::Step4() {
  Ref<UIFightCard> mage = Need(CardWalk::kMage, true, "Не нашли нашего мага");
  Ref<UIFightCard> warrior = Need(CardWalk::kWarrior, false, "Не нашли вражеского воина");
  Ref<UIFightCard> ranger = Need(CardWalk::kRanger, false, "Не нашли вражескую лучницу");
  if (!IsRunning()) return;
  // The mage takes two targets. Their holes open one after the other below, so the warrior is
  // always chosen before the ranger.
  Hole caster = Choosing(mage), first = Choosing(warrior), second = Choosing(ranger);
  script.Blur().NarratorAt(UITutorialNarrator::narratorBasePosition - Vec2{36, 0},
                           UITutorialNarrator::bubbleBasePosition);
  script.ShowNarrator().Say("tutorial_1_mage").Open(caster).Hand(mage).Wait(0.5f).TapIn(caster);
  script.CentralText(true).HideNarrator().CloseAll().HideHand();
  script.Open(first).TapIn(first).CloseAll();
  script.Open(second).TapIn(second);
  script.CentralText(false).Unblur().CloseAll().Wait(1);
  WaitStep5();
}

/// The last step is a word of praise.
void TutorFirstFight::WaitStep5() {
  // Waits for the animation alone and not for the player's next turn, since no further move is
  // asked for.
  script.Until([] { return !PanelOf<UIFight>()->fight_animation->IsPlaying(); });
  // Step4 moved the figure 36 to the left, so the narrator is first put back to his base place.
  script.Blur().NarratorAtBase().ShowNarrator().Say("tutorial_1_greatjob").Tap();
  script.Unblur().HideNarrator().Wait(0.5f).Unblock();
  // Completion is saved before the reset; from then on OnChangeState no longer starts the lesson.
  script.Save(Lessons::kComplete).Reset();
}
