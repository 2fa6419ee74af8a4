#pragma once

#include <string>

#include "engine/Controls.h"
#include "engine/Fields.h"

/// The banner in the middle of the table: the round, whose turn it is, and what the player should do.
class FightCentralText_v3 : public Component {
public:
  Ref<Label> usual_text;
  FIELDS(FightCentralText_v3, usual_text)

  bool your_turn_label_showed = false;
  void SetRoundText(int round, bool myTurn) {}
  void SetPrimaryText(const std::string& text, bool force) { usual_text->SetText(text); }
};
