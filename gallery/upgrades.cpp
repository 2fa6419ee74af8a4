/*
 * Lists views of upgrading a card and of the bag, in four tables. The first two, panel and bag,
 * mostly go the way a player goes, by taps from a card or a bag tab. The last two, hidden and
 * windows, also fill panels, uncover objects or set the state by code. Steps share the game's
 * state, so a screen has to be opened, or an upgrade started, before the step that changes or
 * reads it.
 */
#include <map>

#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/collection/screen/UICardColl.h"
#include "cards/upgrades/NextStep.h"
#include "cards/upgrades/frames/UpgradeFrames.h"
#include "cards/upgrades/items/GemScreens.h"
#include "cards/upgrades/items/ItemDetails.h"
#include "cards/upgrades/results/UpgradeResults.h"
#include "cards/upgrades/timers/TimerScreens.h"
#include "cards/upgrades/views/UICardWithButton.h"
#include "data/Player.h"
#include "gallery/Exhibit.h"
#include "practice/Game.h"
#include "practice/upgrades/Upgrades.h"
#include "shell/StateMachine.h"

namespace gallery {
namespace {

constexpr const char *kLevel = "buttonLevelUp", *kEvolution = "buttonEvolution", *kQuality = "buttonQuality";
// kBuy works on the sheet that one of the three buttons above has opened. kFinish follows it in
// the views of evolution and quality results, while the level result has no kFinish and just
// waits.
constexpr const char *kBuy = "upgradePanel/buttonSprite", *kFinish = "goldCostTimer/buttonSprite";
constexpr const char* kBag = "CommonPanelFooter_v05/sectors3";

constexpr const char* kCardsTab = "CommonPanelFooter_v05/sectors1";

/// One of the smith's six cards, by a tap in his squad or in the grid below it.
Step OpenCard(int id) {
  // at() throws for an id that is not listed, and since the tables are filled while the program
  // starts, a wrong id stops it there and not in the middle of a view. Being local to the
  // function, the map is ready at the first call.
  static const std::map<int, std::string> places{{40, "slot1"}, {1, "slot2"}, {3, "slot3"},
                                                 {7, "slot4"},  {2, "cell2"}, {5, "cell5"}};
  return [place = places.at(id)](HeadlessGame& game) {
    game.Tap(kCardsTab);
    game.Settle();
    // Cards of the grid lie below the squad and have to be scrolled to first; slots don't. The
    // distance is read from the header's dock after Settle, and the next Settle lets the list come
    // to rest before the tap.
    if (place.starts_with("cell"))
      UICardColl::inst()->MoveScrollView(UICardColl::inst()->HeaderDockPosition->position.y);
    game.Settle().Tap("UICardColl/" + place + "/my_button");
  };
}

/// The sheet of an upgrade lies over the card's own button, and the neighbours of a card of the grid wait beyond the
/// edges.
Exhibit OnSheet(std::string name, std::string situation, std::vector<Step> steps) {
  return Exhibit(std::move(name), std::move(situation), std::move(steps))
      .Allowing("controls_tween/button by Panels/UIBigCardInfo/upgradePanel/")
      .Allowing("cards_root_tween/next/")
      .Allowing("cards_root_tween/previous/");
}

// The card and the button together choose the outcome: the same tap on UINeedResources/accept
// leads to chests for the level of card 5, to gems for the quality of card 1 and to a boss for the
// level of card 2.
const Room panel{
    Exhibit("upgrade-buttons", "smith", {OpenCard(1)}),
    Exhibit("upgrade-at-maximum", "smith", {OpenCard(40), kQuality}),
    OnSheet("upgrade-level", "smith", {OpenCard(2), kLevel}),
    OnSheet("upgrade-item-tip", "smith", {OpenCard(2), kLevel, "levelUpObject/token1/rootBack"}),
    OnSheet("upgrade-needs-quality", "smith", {OpenCard(7), kLevel, kBuy}),
    Exhibit("upgrade-way-to-chests", "smith", {OpenCard(5), kLevel, kBuy, "UINeedResources/accept", Wait(1)}),
    Exhibit("upgrade-way-to-gems", "smith", {OpenCard(1), kQuality, kBuy, "UINeedResources/accept", Wait(1)}),
    Exhibit("upgrade-way-to-boss", "smith", {OpenCard(2), kLevel, kBuy, "UINeedResources/accept", Wait(2)}),
    OnSheet("upgrade-evolution", "smith", {OpenCard(1), kEvolution}),
    OnSheet("upgrade-quality", "smith", {OpenCard(1), kQuality}),
    OnSheet("upgrade-discount", "smith-on-sale", {OpenCard(1), kLevel}),
    OnSheet("upgrade-running", "smith", {OpenCard(1), kLevel, kBuy}),
    OnSheet("upgrade-other-card-running", "smith",
            {[](HeadlessGame& game) {
               // Card 7 gets a running evolution before card 1 is opened, so that kBuy meets a
               // timer already taken by another card. The end is counted from the practice clock,
               // 3600 ahead, and the assignment replaces the whole timer state.
               game.Me().State<practice::UpgradeTimer>() = {
                   .kind = practice::Upgrade::Evolution, .cardId = 7, .endsAt = game.Practice().Time() + 3600};
             },
             OpenCard(1), kLevel, kBuy}),
    Exhibit("upgrade-speed-up", "smith", {OpenCard(1), kLevel, kBuy, "sprite_consumable_button"}),
    Exhibit("upgrade-result-level", "smith", {OpenCard(3), kLevel, kBuy, Wait(7)}),
    Exhibit("upgrade-result-evolution", "smith", {OpenCard(1), kEvolution, kBuy, kFinish, Wait(6)}),
    Exhibit("upgrade-result-quality", "smith", {OpenCard(7), kQuality, kBuy, kFinish, Wait(5)}),
    Exhibit("upgrade-film-evolution", "smith", {OpenCard(1), kEvolution, kBuy, Film(0.25), Hurried(kFinish), Wait(5.5)})
        .OnlyByName(),
};

// Tab and container numbers are one apart: UIItems/buttons2 goes with containers1, buttons3 with
// containers2 and buttons4 with containers3, while containers0 needs no tab.
const Room bag{
    Exhibit("items", "smith", {kBag}),
    Exhibit("items-empty", "beginner", {kBag}),
    Exhibit("items-detail", "smith", {kBag, "containers0/tile3"}),
    Exhibit("items-scrap", "smith", {kBag, "containers0/tile4", "buttonItemScrap"}),
    Exhibit("items-scrap-many", "smith", {kBag, "_item_open_parseMenu", "grade5", "containers0/tile1"}),
    Exhibit("items-shards", "smith", {kBag, "UIItems/buttons2"}),
    Exhibit("items-shard", "smith", {kBag, "UIItems/buttons2", "containers1/tile1"}),
    Exhibit("items-gems", "gem-cutter", {kBag, "UIItems/buttons3"}),
    Exhibit("items-gem", "smith", {kBag, "UIItems/buttons3", "containers2/tile1"}),
    Exhibit("items-gem-timer", "gem-cutter", {kBag, "UIItems/buttons3", "containers2/tile1"}),
    Exhibit("items-gem-combined", "gem-cutter",
            {kBag, "UIItems/buttons3", "containers2/tile1", Wait(0.5), Hurried("goldCost/buttonSprite"), Wait(2.4)}),
    Exhibit("items-gem-scrap", "smith", {kBag, "UIItems/buttons3", "containers2/tile4", "buttons_holder"}),
    Exhibit("items-gem-speed-up", "gem-cutter",
            {kBag, "UIItems/buttons3", "containers2/tile1", "sprite_consumable_button"}),
    Exhibit("items-accelerators", "smith", {kBag, "UIItems/buttons4"}),
    Exhibit("items-accelerator", "smith", {kBag, "UIItems/buttons4", "containers3/tile1"}),
};

// No button leads to the windows below.

Step Enter(GameState state, std::function<void()> fill) {
  // Fills first and switches second, so the screen has its data when the state brings it up. The
  // captures are copies, as the step runs after this call has returned.
  return [=] {
    fill();
    StateMachine::SetState(state);
  };
}

template <class Screen>
Exhibit TimerOf(std::string name, int cardId, const char* kind, GameState state) {
  // kBuy has to come before Enter because it starts the upgrade that Player::UpgradeTimer() then
  // describes; the timer is read inside the lambda, when the step runs. Nothing ties the screen,
  // kind and state together, so the caller has to pass a matching set, such as
  // UICardQualityUpTimer, kQuality and CardQualityTimer.
  return Exhibit(
      name, "smith",
      {OpenCard(cardId), kind, kBuy, Enter(state, [] { PanelOf<Screen>()->Set(Player::UpgradeTimer(), false); })});
}

void FillLevelFrame() {
  // The counts cover the cases against cardItemsCount: more (3 and 2), fewer (1 and 2), equal (4
  // and 4) and none at all (0 and 1).
  auto items = ReadList<ItemData::ShortData>(JSONArray::Parse(R"([{"itemId": 1, "count": 3, "cardItemsCount": 2},
      {"itemId": 2, "count": 1, "cardItemsCount": 2}, {"itemId": 5, "count": 4, "cardItemsCount": 4},
      {"itemId": 6, "count": 0, "cardItemsCount": 1}, {"itemId": 8, "count": 2, "cardItemsCount": 1}])"));
  PanelOf<UICardLevelupFrame>()->Set({1, 10, items}, {});
}

void FillQualityFrame() {
  // One gem type is over its need, 9 for 8, and the other short of it, 4 for 8, so both cases
  // appear in one frame.
  auto gems = ReadList<GemData>(
      JSONArray::Parse(R"([{"type": 2, "count": 9, "need": 8}, {"type": 3, "count": 4, "need": 8}])"));
  PanelOf<UICardQualityUpFrame>()->Set({OwnedCard(1), gems}, {});
}

/// Shows what a screen has but keeps hidden.
Step Uncover(std::vector<std::string> paths) {
  // Has to follow the steps that open the screen, because the paths are looked up when this runs.
  return [=](HeadlessGame& game) {
    for (const std::string& path : paths) game.Find(path)->SetActive(true);
  };
}

Step OpenAccelerators(UIItemDetailed::State state) {
  return Enter(GameState::ItemDetailed, [state] {
    PanelOf<UIItemDetailed>()->Set(ItemData::ShortData(JSONObject::Parse(R"({"itemId": 11, "count": 2})")), state);
  });
}

void TellTimeLeft(HeadlessGame& game) {
  game.Find("levelupIndicator")->Get<UIMainMenu_LevelupIndicator>()->label_timer->SetText("19:52");
}

void OfferGemByButton() {
  // Belongs after the taps that open the gem's timer. It swaps only what is visible, the OK button
  // in place of the gold and consumable ones.
  Ref<UIItemGemCombineTimer> screen = PanelOf<UIItemGemCombineTimer>();
  screen->goldCost->SetActive(false);
  screen->viewConsumableButton->SetActive(false);
  screen->buttonOK->SetActive(true);
}

const Room hidden{
    Exhibit("upgrade-menu-indicator", "gem-cutter",
            {Uncover({"levelupIndicator/visual_root", "levelupIndicator/animation_ready"}), TellTimeLeft}),
    Exhibit("upgrade-clocks", "smith", {OpenCard(1), Uncover({"levelUpClock", "evolutionClock", "qualityClock"})}),
    OnSheet("upgrade-side-buttons", "smith",
            {OpenCard(1), kLevel, Uncover({"buttonFinishSprite", "buttonUseConsumables"})}),
    Exhibit("upgrade-result-tape", "smith",
            {OpenCard(3), kLevel, kBuy, [] { PanelOf<UIBigCardInfo>()->ui_card_level_up->tape->Show_NewLevel(); },
             Wait(7)}),
    Exhibit("items-gem-button", "gem-cutter", {kBag, "UIItems/buttons3", "containers2/tile1", OfferGemByButton}),
    Exhibit("items-gem-note", "smith",
            {kBag, "UIItems/buttons3", "containers2/tile1", Uncover({"UIItemGemDetailed/label_activeTimer"})}),
    Exhibit("items-detail-usable", "smith", {kBag, OpenAccelerators(UIItemDetailed::State::BASE)}),
    Exhibit("items-detail-only-info", "smith", {kBag, OpenAccelerators(UIItemDetailed::State::PURE_INFO)}),
};

const Room windows{
    Exhibit(
        "upgrade-timer", "smith",
        {OpenCard(1), kLevel, kBuy, Enter(GameState::CardUpgradeTimer, [] { PanelOf<UICardUpgradeTimer>()->Set(); })}),
    TimerOf<UICardLevelUpTimer>("upgrade-timer-level", 1, kLevel, GameState::CardInfoLevelUpTimer),
    TimerOf<UICardQualityUpTimer>("upgrade-timer-quality", 7, kQuality, GameState::CardQualityTimer),
    TimerOf<UICardEvolutionTimer>("upgrade-timer-evolution", 1, kEvolution, GameState::CardEvolutionTimer),
    Exhibit("upgrade-frame-level", "smith", {Enter(GameState::CardInfoLevelUp, FillLevelFrame)}),
    Exhibit("upgrade-frame-quality", "smith", {Enter(GameState::CardQuality, FillQualityFrame)}),
    Exhibit("upgrade-frame-evolution", "smith",
            {Enter(GameState::CardEvolution, [] { PanelOf<UICardEvolution>()->Set(OwnedCard(1), {}); })}),
    Exhibit("upgrade-card-with-button", "beginner",
            {kBag,
             [](HeadlessGame& game) {
               // The label of the beginner's empty bag serves as a handle to the right parent: it
               // is hidden and the card's holder is added beside it. Picking the card does nothing
               // here, as the callback is empty.
               auto empty = game.Find("UIItems/emptyLabel");
               empty->SetActive(false);
               Object& holder = empty->Parent()->AddChild("choice");
               holder.Add<Panel>().depth = 14;
               holder.position.y = 80;
               holder.Add<UICardWithButton>().Set(std::make_shared<DataPool::CardDataShort>(3, 0, 1), [](int) {});
             }}),
};

}  // namespace
}  // namespace gallery
