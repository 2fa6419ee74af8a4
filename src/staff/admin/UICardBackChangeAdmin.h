#pragma once

#include "engine/layout/Fields.h"
#include "ui/toolkit/dialogs/PlainWindow.h"

/// Lets a tester choose one of the card backs. The choice lasts as long as the game runs.
class UICardBackChangeAdmin : public PlainWindow {
public:
  std::vector<Ref<Object>> cardButtons;
  Ref<Object> radiance;
  FIELDS(UICardBackChangeAdmin, cardButtons, radiance, Select, OnChange, OnClose)

  static int CardBackId() { return cardBackId; }

  void Set();
  void Select(int num);
  void OnChange();

private:
  static inline int cardBackId = 0;
  int selected = 0;
};
