/*
 * Turns chained calls into steps on the controller's queue. Calls build their steps through Make,
 * Add appends them, and the same script comes back, so the order of calls is the order of play. A
 * script holds just the controller and the lesson, not the steps; that is why the shared runs at
 * the end can write through short-lived scripts of their own and still land behind what the caller
 * has queued.
 */
#include "tutorial/Script.h"

#include "app/hud/CommonPanelFooter_v05.h"
#include "app/hud/CommonPanelHeader.h"
#include "app/startup/SceneLoader.h"
#include "shell/StateMachine.h"
#include "shop/screen/UIShop_v02.h"
#include "tutorial/TutorialActions.h"
#include "tutorial/UITutorial.h"
#include "ui/toolkit/controls/BlockScreen.h"

Script& Script::Add(std::shared_ptr<RewardAnimationState> step) {
  main.AddAnim(std::move(step));
  return *this;
}

template <class Step, class... Args>
Script& Script::Make(Args&&... args) {
  // Not make_shared: that would be compiled anew for each of some thirty classes.
  RewardAnimationState* step = new Step(std::forward<Args>(args)...);
  // The pointer is already of the base type, so the step is deleted through RewardAnimationState,
  // whose destructor has to be virtual.
  return Add(std::shared_ptr<RewardAnimationState>(step));
}

Script& Script::Block() { return Make<TA_SetBlockScreen>(main, true); }
Script& Script::Unblock() { return Make<TA_SetBlockScreen>(main, false); }
Script& Script::Blur() { return Make<TA_BlurBackground>(main); }
Script& Script::Unblur() { return Make<TA_BlurOffBackground>(main, false); }
Script& Script::UnblurAtOnce() { return Make<TA_BlurOffBackground>(main, true); }
Script& Script::BlurAlpha(float alpha) { return Make<TA_BlurAlpha>(main, alpha); }
Script& Script::CentralText(bool isUp) { return Make<TA_FightCentralText>(isUp); }

Script& Script::Wait(float seconds) { return Make<TA_Wait>(seconds, false); }
Script& Script::WaitOrTap(float seconds) { return Make<TA_Wait>(seconds, true); }
Script& Script::Tap() { return Make<TA_WaitClick>(); }
Script& Script::TapIn(const Hole& hole) { return Make<TA_WaitClick>(hole); }
Script& Script::Until(Condition condition) { return Make<TA_WaitUntilCondition>(std::move(condition)); }

Script& Script::UntilState(GameState state) {
  // The state is tested first: until it is the right one, the panels shown belong to another
  // screen and their pictures say nothing.
  return Until(
      [state] { return StateMachine::State() == state && SceneLoader::IsReady(StateMachine::PanelPool()->Shown()); });
}

Script& Script::UntilReady(std::string panel) {
  return Until([panel] { return SceneLoader::IsReady({panel}); });
}

Script& Script::NarratorAt(Vec2 figure, Vec2 bubble) {
  return Make<TA_SetNarratorPos>(main, figure).Make<TA_SetNarratorTextPos>(main, bubble);
}

Script& Script::NarratorAtBase() {
  return NarratorAt(UITutorialNarrator::narratorBasePosition, UITutorialNarrator::bubbleBasePosition);
}

Script& Script::ShowNarrator() { return Make<TA_NarratorShow>(main); }
Script& Script::HideNarrator() { return Unsay().HideFigure(); }
Script& Script::HideFigure() { return Make<TA_NarratorHide>(main); }
Script& Script::SayText(std::string text) { return Make<TA_NarratorTextShow>(main, std::move(text)); }
Script& Script::Unsay() { return Make<TA_NarratorTextHide>(main); }

Script& Script::Narrate(const std::vector<std::string>& keys, Vec2 figure, Vec2 bubble) {
  std::vector<std::string> texts;
  // Keys turn into texts now, in the language current while the lesson is written.
  for (const std::string& key : keys) texts.push_back(Loc::Get(key));
  TutorialAnimationTool::ShowNarrator(main, texts, figure, bubble);
  return *this;
}

Script& Script::Open(const Hole& hole) { return Make<TA_Highlight>(main, hole); }
Script& Script::Close(const Hole& hole) { return Make<TA_HighlightReset>(main, hole); }
// A null hole stands for all that are open.
Script& Script::CloseAll() { return Close(nullptr); }
Script& Script::Hand(TutorialTarget target, Vec2 offset, Mirror flip) {
  return Make<TA_Hand>(main, target, offset, flip);
}
Script& Script::HideHand() { return Make<TA_HandHide>(main); }

Script& Script::PointAt(const Hole& hole, Vec2 handOffset, Mirror flip) {
  Until([] { return !BlockScreenTimed::Is_blocked(); });  // a reward that has just closed
  // TapIn wraps the hole's action while the script is written, before Open plays, so the opened
  // hole already reports its tap. The hole is shared and each wait adds a layer to its action, so
  // give each PointAt a fresh one.
  return Open(hole).Hand(hole->target, handOffset, flip).TapIn(hole);
}

Script& Script::Press(const Hole& hole, Vec2 handOffset, Mirror flip) {
  return PointAt(hole, handOffset, flip).CloseAll().HideHand();
}

Script& Script::FakeFrame(TutorialTarget target, Vec2 size, Vec2 offset, Action onClose) {
  return Make<TA_FakeFrame>(main, target, size, offset, std::move(onClose));
}

Script& Script::HideFakeFrame() { return Make<TA_FakeFrameHide>(main); }
Script& Script::SelectSpell() { return Make<TA_SelectSpell>(main); }

Script& Script::ChestReward(TutorialRewardID id, const ResourceSequence& sequence) {
  return Make<TA_ChestReward>(main, id, sequence);
}

Script& Script::NarratorResources(TutorialRewardID id) { return Make<TA_NarratorResources>(main, id); }

Script& Script::NarratorGift(TutorialRewardID id) {
  // The header is raised after the resources step and released once 2.2 seconds pass or the player
  // taps. ServeOver and LeaveWindow form a pair on the same panel, so neither step can go without
  // the other.
  NarratorResources(id).Run(
      [] { CommonPanelHeader::ServeOver(*PanelOf<UITutorial>(), UITutorial::kRaisedHeaderDepth); });
  return WaitOrTap(2.2f).Run([] { CommonPanelHeader::LeaveWindow(*PanelOf<UITutorial>()); });
}

Script& Script::SquadEvolutionUp(TutorialRewardID id) { return Make<TA_SquadEvolutionUp>(main, id); }
Script& Script::SquadQualityUp(TutorialRewardID id) { return Make<TA_SquadQualityUp>(main, id); }

Script& Script::Run(Action action) { return Make<TA_Custom>(std::move(action)); }

Script& Script::Start(std::function<Task<>()> routine) {
  // Captures the controller, not this: the script is often a temporary and gone when the step
  // plays. The routine is called only then, so its task does not begin early.
  return Run([&main = main, routine] { main.Start(routine()); });
}

Script& Script::Save(int stage) { return Make<TA_SaveStage>(lesson, stage); }

Script& Script::Report(TutorialSteps step, std::string data) {
  return Run([index = static_cast<int>(lesson), step, data] { UITutorial::TutorialFinish(index, step, data); });
}

Script& Script::Finish() { return Make<TA_FinishTutorial>(main, lesson, false); }
Script& Script::HandOver() { return Make<TA_FinishTutorial>(main, lesson, true); }

Script& Script::Reset() {
  return Run([&main = main] { main.Reset(); });
}

// Shared runs.

void TutorialAnimationTool::ShowNarrator(UITutorial& main, const std::vector<std::string>& texts, Vec2 narratorPos,
                                         Vec2 bubblePos) {
  // The lesson is left empty because these steps need just the queue. Save, Report and Finish
  // would take it for a real one, so they have no place on such a script.
  Script script(main, {});
  script.Wait(0.5f).NarratorAt(narratorPos, bubblePos).ShowNarrator().Wait(0.3f);
  for (const std::string& text : texts) {
    // Compares addresses, not words, so equal texts are told apart. Three texts give text, tap,
    // text, tap, text; no tap follows the last, so the caller decides what ends it. With no texts
    // the figure appears alone.
    if (&text != &texts.front()) InsertNarratorSplitter(main);
    script.SayText(text);
  }
}

void TutorialAnimationTool::ShowNarrator(UITutorial& main, const std::string& text, Vec2 narratorPos, Vec2 bubblePos) {
  ShowNarrator(main, std::vector{text}, narratorPos, bubblePos);
}

void TutorialAnimationTool::HideNarrator(UITutorial& main) { Script(main, {}).HideNarrator(); }
void TutorialAnimationTool::InsertNarratorSplitter(UITutorial& main) { Script(main, {}).Tap(); }

void TutorialAnimationTool::PushPlayerToFooterShop(UITutorial& main, const std::vector<std::string>& narratorText) {
  // The footer and its shop tab are looked up now, not when the press plays.
  Ref<CommonPanelFooter_v05> footer = PanelOf<CommonPanelFooter_v05>();
  Hole tab = MakeHole({.target = footer->sectors[CommonPanelFooter_v05::Shop], .size = {280, 280}, .action = [footer] {
                         footer->OnShop();
                       }});
  if (!narratorText.empty()) ShowNarrator(main, narratorText, {-97, -234}, {0, 40});
  Script(main, {}).Press(tab, {}, Mirror::Vertical);
  // Queued behind the press, so the narrator stays until the tab is tapped; without texts there is
  // nobody to hide.
  if (!narratorText.empty()) HideNarrator(main);
}

void TutorialAnimationTool::FromShopToExploration(UITutorial& main) {
  // As with the footer, the close button is read at once, so the shop's panel has to exist when
  // this is called.
  Ref<UIShop_v02> shop = PanelOf<UIShop_v02>();
  Hole close =
      MakeHole({.target = shop->close_button_panel->Find("close_button"), .size = {100, 100}, .action = [shop] {
                  shop->OnClose();
                }});
  Script(main, {}).Press(close, {}, Mirror::Horizontal);
}
