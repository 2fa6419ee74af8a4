#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"
#include "staff/AdminElementHide.h"

class UIFightCard;

/// Shows an administrator how near an own card is to its next critical.
class AdminFightCritInfo : public AdminElementHide {
public:
  Ref<Label> critChanceLabel;
  FIELDS(AdminFightCritInfo, critChanceLabel)

  void Set(UIFightCard& card);
  void OnFrame() override;

private:
  Ref<UIFightCard> fightCard;
};
