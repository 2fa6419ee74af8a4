/*
 * Gives shop lessons their start condition, and the holes and steps for walking through the shop.
 * The hole makers only return holes, which the caller opens in its script. GoldPackHoles and
 * PressTab read the shop at the call, so it has to be built by then, while StartAtMainTab first
 * waits until it is shown.
 */
#include "tutorial/lessons/ShopWalk.h"

#include "app/popups/UINewLevel.h"
#include "data/Bosses.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/StateMachine.h"
#include "shop/screen/UIShop_v02.h"

namespace ShopWalk {

bool IsMapAt(GameState state, Lesson lesson) {
  // The count must match exactly, so a player who has beaten more bosses doesn't get the lesson
  // here.
  return state == GameState::Exploration && Bosses::beaten == Lessons::BossesBefore(lesson) && !UINewLevel::was_set;
}

bool IsShopShown() { return bool(ShownPanelOf<UIShop_v02>()); }
bool IsRewardShown() { return bool(ShownPanelOf<UIReward_v03>()); }

Hole ButtonHole(Widget& button, Script::Action action) {
  return MakeHole(
      {.target = button, .size = button.Size(), .form = HoleForm::Hidden, .costs = true, .action = std::move(action)});
}

std::vector<Hole> GoldPackHoles(std::function<void(int place, UIShopGold_Item& pack)> buy) {
  const UIShopGold& gold = *UIShop_v02::inst()->gold_section;
  std::vector<Hole> holes;
  for (int place = 0; place < gold.GetItemsCount(); ++place) {
    Ref<UIShopGold_Item> pack = gold.GetItem(place);
    Widget& frame = *pack->object().Find("frame")->widget();
    // Each hole keeps its own copy of `buy`, its place and a reference to its pack.
    Hole& hole = holes.emplace_back(ButtonHole(frame, [=] { buy(place, *pack); }));
    // Half the frame's size to the right and down: 300 by 400 gives 150 and -200.
    hole->offset = {static_cast<float>(frame.Width() / 2), static_cast<float>(-frame.Height() / 2)};
  }
  return holes;
}

void EnterShop(UITutorial& main, const std::vector<std::string>& keys) {
  std::vector<std::string> texts;
  for (const std::string& key : keys) texts.push_back(Loc::Get(key));
  TutorialAnimationTool::PushPlayerToFooterShop(main, texts);
}

void StartAtMainTab(Script& script) {
  script.Until(IsShopShown).Run([] { UIShop_v02::inst()->menu->Select(UIShop_v02::MainTab); });
}

void PressTab(Script& script, int tab) {
  Ref<TabMenuCommon> menu = UIShop_v02::inst()->menu;
  script.Press(MakeHole({.target = menu->buttons[tab], .size = {200, 150}, .action = [=] { menu->Select(tab); }}));
}

}  // namespace ShopWalk
