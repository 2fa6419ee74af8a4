/*
 * Builds the Room for the card collection and the windows of a single card. Most lists tap the
 * footer first and then mix paths with functions that scroll the open screen or change what it
 * shows. Those functions reach the screen through UICardColl::inst(), so they have to come after
 * kCards. ShowPlainCards is the exception: it lays its own sheet over whatever is on the screen.
 */
#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/collection/screen/UICardColl.h"
#include "cards/collection/views/PlainCards.h"
#include "gallery/Ways.h"
#include "shell/StateMachine.h"

namespace gallery {
namespace {

constexpr const char* kCards = "CommonPanelFooter_v05/sectors1";
constexpr const char* kGridCard = "UICardColl/cell6/my_button";

// Reads the dock's height when the step runs, not when the list is built, so it follows the layout
// the player's cards have produced.
void ScrollToGrid() { UICardColl::inst()->MoveScrollView(UICardColl::inst()->HeaderDockPosition->position.y); }

// Measures from the block's own position: at y -1200 the view is moved to 300 + 1200 = 1500.
void ScrollToMissingCards() {
  Ref<UICardColl> screen = UICardColl::inst();
  screen->MoveScrollView(300 - screen->not_found_collection->object().position.y);
}

void ScrollToEnd(HeadlessGame& game) {
  ScrollView& scroll = *UICardColl::inst()->scroll_view;
  // Jumps nearly all the way and leaves 400 over, the same figure the drag then asks for. With the
  // foot at y -3000 the jump is 2600.
  scroll.MoveBy({0, -UICardColl::inst()->list_foot_widget->object().position.y - 400});
  game.Drag("UICardColl/scroll_view", {0, 400});
}

// Draws card widgets outside their usual screens: a small card in the middle, a token of a real
// card on the left and one of an empty entry on the right. Card 1 comes from the player's own
// cards, which must be loaded by then.
void ShowPlainCards(HeadlessGame& game) {
  Object& sheet = game.Root().AddChild("plain");
  sheet.Add<Panel>().depth = 50;
  Sprite& ground = sheet.AddChild("ground").Add<Sprite>();
  ground.SetArt("backgrounds/forge");
  ground.SetSize(640, 1500);
  DataPool::Card card = DataPool::MyCards.GetCard(1);
  sheet.AddChild("small").Add<UISmallCard>().Set(card);
  for (auto [x, shown] : {std::pair(-200.f, card), {200.f, SquadCard::EmptyEntry(1)}}) {
    UITokenCard& token = sheet.AddChild("token").Add<UITokenCard>();
    token.object().position.x = x;
    token.Set(shown);
  }
}

void RaiseSquad() {
  // Works on a copy, so the player's card 40 keeps its values. Both calls get the same copy with
  // both numbers already raised: quality 2 and evolution 3 arrive as 3 and 4.
  auto raised = std::make_shared<DataPool::CardDataShort>(*DataPool::MyCards.GetCard(40));
  ++raised->quality;
  ++raised->evolution;
  UICardColl::inst()->QualityUp({raised});
  UICardColl::inst()->EvolutionUp({raised});
}

// The fixed waits after Hurried steps choose the moment within an animation, 0.95 for the rising
// squad and 0.9 for the level flash. Changing them changes what is seen.
const Room collection{
    Exhibit("collection", "veteran", {kCards}),
    Exhibit("collection-beginner", "beginner", {kCards}),
    Exhibit("collection-discount", "smith-on-sale", {kCards}),
    Exhibit("collection-grid", "veteran", {kCards, ScrollToGrid}),
    Exhibit("collection-detailed", "veteran", {kCards, ScrollToGrid, "viewModes", "advanced_mode_btn"}),
    Exhibit("collection-tournament", "veteran", {kCards, ScrollToGrid, "viewModes", "tournament_mode_btn"}),
    Exhibit("collection-end", "veteran", {kCards, ScrollToEnd}),
    Exhibit("collection-not-found", "veteran", {kCards, ScrollToMissingCards}),
    Exhibit("collection-choosing", "veteran", {kCards, "slot1/my_button", "UIBigCardInfo/card/button"}),
    Exhibit("collection-placing", "veteran", {kCards, ScrollToGrid, kGridCard, "UIBigCardInfo/card/button"})
        .Allowing("collider_for_cancel"),  // a tap beside the slots cancels
    Exhibit("collection-squad-name", "veteran", {kCards, "customizationButton", "icon10"}),
    Exhibit("collection-copy-squad", "veteran",
            {"UIMainMenu/communication", "UICommunicationPanel/chat", "wgtOnSubmitCards", "wgtOnSubmit", Wait(2),
             "copySquad"}),
    Exhibit("collection-squad-rises", "veteran", {kCards, Hurried(RaiseSquad), Wait(0.95)}),
    Exhibit("collection-plain-cards", "veteran", {ShowPlainCards}).Allowing("by plain/"),  // they lie on the menu
    Exhibit("card", "veteran", {kCards, "slot1/my_button"}),
    Exhibit("card-of-the-grid", "veteran", {kCards, ScrollToGrid, kGridCard, "UIBigCardInfo/card/level_frame"})
        .Allowing("cards_root_tween/next/")  // the neighbours wait beyond the edges
        .Allowing("cards_root_tween/previous/"),
    Exhibit("card-in-fight", "veteran",
            ToBossFight() + Steps{Wait(1), Hurried("UIFight/card0"), Wait(1), Hurried("help_my/infoSprite"), Wait(1)}),
    Exhibit("card-help", "veteran", {kCards, "slot1/my_button", "UIBigCardInfo/card/help"}),
    Exhibit("card-not-found", "veteran", {kCards, ScrollToMissingCards, "missing1/my_button"}),
    Exhibit("card-levels", "veteran", {kCards, "slot1/my_button", "UIBigCardInfo/card/details_button"}),
    Exhibit("card-level-flash", "veteran",
            {kCards, "slot1/my_button",
             Hurried([] { BigCardLevelProgressor::Of(PanelOf<UIBigCardInfo>()->GetCurrentCard()).ProgressTo(13); }),
             Wait(0.9)}),
};

}  // namespace
}  // namespace gallery
