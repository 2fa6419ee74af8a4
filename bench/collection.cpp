#include "cards/collection/screen/UICardColl.h"
#include "harness/FrameTimes.h"
#include "harness/HeadlessGame.h"
#include "practice/Catalog.h"
#include "practice/Game.h"
#include "shell/StateMachine.h"

// The collection of a player who owns every card, at 640 by 1136 without a graphics card.

int main() {
  Window::Open({640, 1136, true});
  HeadlessGame game("veteran", {.start = false});
  practice::Player& me = game.Me();
  for (int id : game.Practice().Cards().Collectible())
    if (std::ranges::count(me.cards, id, &practice::Card::cardId) == 0)
      me.cards.push_back({.cardId = id, .level = 1 + id % 12, .evolution = id % 4, .quality = id % 5});
  game.Start().Settle();
  Window::Draw();

  // From the tap to the first picture of the screen; the server's work is in it.
  for (const char* time : {"first", "second"}) {
    FrameTimes frames(game);
    game.Press("CommonPanelFooter_v05/sectors1").Release();
    double total = 0;
    while (!ShownPanelOf<UICardColl>()) total += frames.Play();
    std::printf("%zu cards open in %.0f ms the %s time\n", game.Me().cards.size(), total, time);
    game.Settle().Back();
    game.Settle();
  }

  game.Tap("CommonPanelFooter_v05/sectors1");
  game.Settle();
  Ref<UICardColl> screen = UICardColl::inst();
  float top = screen->HeaderDockPosition->position.y;
  for (const char* name : {"first scroll", "second scroll"}) {
    FrameTimes frames(game);
    for (float way = 0; way < 7000; way += 25) {  // 1,500 units a second
      screen->MoveScrollView(top + way);
      frames.Play();
    }
    frames.Print(name);
  }
}
