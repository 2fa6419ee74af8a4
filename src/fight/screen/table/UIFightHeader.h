#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "fight/screen/table/FightFacts.h"

/// The upper player: face, name, clan and standing.
class UIFightHeader : public Component {
public:
  Ref<Sprite> avatar;
  Ref<Label> league_number, enemy_name, clan_enemy;
  Ref<Object> league_obj, leagueLegend_obj;
  Ref<Object> turn1_icon;  // begins every round
  Ref<Sprite> turn_light;  // is on turn
  FIELDS(UIFightHeader, avatar, league_number, enemy_name, clan_enemy, league_obj, leagueLegend_obj, turn1_icon,
         turn_light, OnClickCoin)

  int enemy_league = 0;

  void Set(const FightFacts::EnemyData& enemy);
  void OnClickCoin();
  void OnFrame() override;
};
