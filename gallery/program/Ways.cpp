/*
 * Supplies steps and waits that exhibits string together to reach a screen: altered server
 * answers, scrolling, and the ways to a chat message and into a boss fight. Steps are values that
 * run later, so their functions hold copies of what they were given. The waits look at the state
 * of the game instead of counting on a fixed time.
 */
#include "gallery/Ways.h"
#include "shop/store/PurchaseDataCollector.h"

#include "engine/widgets/Scroll.h"
#include "fight/screen/table/UIFight.h"
#include "practice/Game.h"
#include "shell/StateMachine.h"

namespace gallery {
namespace {

// The real answer, asked for as the hero at the moment the step runs, with the change made to it.
// What the game does afterwards is no longer in the text.
std::string Amended(HeadlessGame& game, const std::string& path, const std::function<void(JSONObject&)>& change) {
  JSONObject answer = game.Other("hero").Ask(path);
  change(answer);
  return answer.ToString();
}

}  // namespace

// The way is taken by value, so a shared one can be extended without being altered.
Steps operator+(Steps way, const Steps& further) {
  way.insert(way.end(), further.begin(), further.end());
  return way;
}

Step Amending(std::string path, std::function<void(JSONObject&)> change) {
  return Hurried([=](HeadlessGame& game) { game.server.Answer(path, Amended(game, path, change)); });
}

Step AmendingOnce(std::string path, std::function<void(JSONObject&)> change) {
  return Hurried([=](HeadlessGame& game) { game.server.Next(path, Amended(game, path, change)); });
}

void ComeBack(HeadlessGame& game) { game.Sleep(1); }

// One product stands for the whole price list; the others aren't looked at.
void WaitForPrices(HeadlessGame& game) {
  game.RunUntil([] { return PurchaseDataCollector::GetData("gold_1") != nullptr; });
}

// The path must lead to something with a widget inside a scroll view, as both are used unchecked.
Step ScrollTo(std::string path) {
  return [path](HeadlessGame& game) {
    Ref<Object> found = game.Find(path);
    found->GetAbove<ScrollView>()->CentreOn(*found->widget());
    game.Run(2);
  };
}

Steps ToOffender() {
  return {Hurried([](HeadlessGame& game) {
            OtherPlayer offender = game.Other("offender");
            game.Practice().PlayerById(offender.id)->language = game.Me().language;
            offender.Ask("/api/chat/message", {{"msg", "Cheap gold! Write to me!!!"}});
          }),
          "UIMainMenu/communication", "UICommunicationPanel/chat", "UIChatV2/VUL/labelName"};
}

// Ends with the player's move, so that the steps added to it can act in the fight at once.
Steps ToBossFight() {
  return {"UIMainMenu/exploration", "UIExploration/boss12", "UIBossPreview/buttonFight", "UISpellSelection/choose",
          WaitForMyMove};
}

// False as well when no fight is shown. That is asked first, as the rest reads the panel.
bool IsMyMove() {
  Ref<UIFight> fight = ShownPanelOf<UIFight>();
  return fight && fight->gm_my && fight->MyTurn() && !fight->waiting_starting && !fight->fight_animation->IsPlaying();
}

void WaitForMyMove(HeadlessGame& game) { game.RunUntil(IsMyMove); }

}  // namespace gallery
