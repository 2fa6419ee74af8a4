#pragma once

#include "base/Event.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"

/// Draws the newest lines of the log over the game, while an administrator has them switched on.
class ScreenLog : public Component {
public:
  Ref<Label> lines;
  FIELDS(ScreenLog, lines)

  void OnCreated() override;

private:
  void Redraw();
};
