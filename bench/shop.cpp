#include "harness/FrameTimes.h"
#include "harness/HeadlessGame.h"
#include "shop/screen/UIShop_v02.h"

// Every tab of a veteran's shop is scrolled to its end, at 640 by 1136 without a graphics card.

int main() {
  Window::Open({640, 1136, true});
  HeadlessGame game("veteran");
  game.Settle().Tap("CommonPanelFooter_v05/sectors0");
  game.Settle();
  UIShop_v02& shop = *UIShop_v02::inst();
  int tab = 0;
  for (const char* name : {"offers", "gold", "cards", "resources"}) {
    shop.menu->Select(tab++);
    Window::Draw();
    FrameTimes frames(game);
    for (int frame = 0; frame < 300 && shop.content_scroll_view->Part() < 1; ++frame) {
      shop.content_scroll_view->MoveBy({0, 10});  // 600 units a second
      frames.Play();
    }
    frames.Print(name);
  }
}
