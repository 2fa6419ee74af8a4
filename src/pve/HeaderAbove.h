#pragma once

#include "app/hud/CommonPanelHeader.h"

/// Slides the header in over a window, so that a reward can fly to it; it goes back when this ends.
class HeaderAbove {
public:
  explicit HeaderAbove(Panel& window) : window(window), header(CommonPanelHeader::Instance()) {
    header->my_tween_pos->ToEnd();
    CommonPanelHeader::ServeOver(window, window.depth + 1);
    header->SetActive(true);
    header->my_tween_pos->PlayReverse();
  }
  ~HeaderAbove() {
    if (window) CommonPanelHeader::LeaveWindow(*window);
  }
  HeaderAbove(const HeaderAbove&) = delete;

private:
  Ref<Panel> window;
  Ref<CommonPanelHeader> header;
};
