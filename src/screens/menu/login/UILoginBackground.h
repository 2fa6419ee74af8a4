#pragma once

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Label.h"

/// What lies behind the login screen: the castle at night, the name of the game, and which version it is.
class UILoginBackground : public Component {
public:
  Ref<Label> version, loading_text;
  Ref<ProgressBar> loading_bar;
  FIELDS(UILoginBackground, version, loading_text, loading_bar, Loading)

  void OnCreated() override;
  /// In place of the login's own bar and hints: asks for the base data and fills a bar in two seconds.
  Routine Loading();
};
