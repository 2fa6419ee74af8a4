#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"
#include "fight/screen/table/FightFacts.h"

/// The bar under a result that says where the fight was held. The won coins fly out of it.
class UIFightVictoryPVPFooter : public Component {
public:
  Ref<Object> pvp_obj, tourn_obj;
  Ref<Label> footer_limit_percent;
  FIELDS(UIFightVictoryPVPFooter, pvp_obj, tourn_obj, footer_limit_percent)

  void Set() {
    tourn_obj->SetActive(FightFacts::current_enemy_data.is_tournament);
    pvp_obj->SetActive(!FightFacts::current_enemy_data.is_tournament);
  }
};
