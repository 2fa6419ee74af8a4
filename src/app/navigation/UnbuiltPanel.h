#pragma once

#include <string>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"

/// Stands in for a screen that isn't built yet: a quiet page with its name that leads back.
class UnbuiltPanel : public Component {
public:
  explicit UnbuiltPanel(std::string panel) : panel(std::move(panel)) {}

  Ref<Label> title;
  Ref<Sprite> picture;
  FIELDS(UnbuiltPanel, title, picture, OnClose)

  void OnCreated() override;
  void OnEnabled() override;
  void OnClose();

private:
  std::string panel;
};
