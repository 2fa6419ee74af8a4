#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"

/// The lower player: face, name and, where a fight of others is shown, standing and clan.
class UIFightFooter : public Component {
public:
  Ref<Sprite> avatar;
  Ref<Label> league_number, player_name, clan_player;
  Ref<Object> league_obj, leagueLegend_obj;
  Ref<Object> turn1_icon;  // begins every round
  Ref<Sprite> turn_light;  // is on turn
  FIELDS(UIFightFooter, avatar, league_number, player_name, clan_player, league_obj, leagueLegend_obj, turn1_icon,
         turn_light, OnClickCoin)

  int my_league = 0;

  void Set();
  void OnClickCoin();
  void OnFrame() override;
};

/// The half of the table that is on turn is lit; the light passes over with the turn.
void FadeTurnLight(Sprite& light, bool isOnTurn);
