#pragma once

#include <string>

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Tween.h"

struct ClanUser;
class UIFight;

/// One player's half of the versus splash: name, title and clan, with the league or with face and level.
class VersusPlate : public Component {
public:
  Ref<Label> name, title, clan;
  Ref<Sprite> crest_art;
  Ref<Object> ligue, legendary, normal;
  Ref<Label> ligue_id, ligue_rate;
  Ref<Sprite> league_art;
  Ref<Object> avatar, level_plate;
  Ref<Sprite> avatar_art;
  Ref<Label> level_label;
  FIELDS(VersusPlate, name, title, clan, crest_art, ligue, legendary, normal, ligue_id, ligue_rate, league_art, avatar,
         level_plate, avatar_art, level_label)

  void SetName(const std::string& playerName, const std::string& playerTitle);
  void SetClan(const ClanUser& member, const char* termWithoutClan);
  void SetLeague(int id, int rating);
  void SetFace(const std::string& art, int level, bool showsLevel);
};

/// Two names meet, a coin falls to the one who begins, and the cards drop onto the table. The fight waits meanwhile.
class FightPvPEnter_v02 : public Component {
public:
  Ref<TweenPosition> tween_my_part, tween_enemy_part;
  Ref<VersusPlate> my, enemy;
  Ref<TweenScale> tween_center, tween_center_champ, tween_scale_coin;
  Ref<TweenAlpha> tween_shadow;
  Ref<Label> center_text, center_champ_text;
  FIELDS(FightPvPEnter_v02, tween_my_part, tween_enemy_part, my, enemy, tween_center, tween_center_champ,
         tween_scale_coin, tween_shadow, center_text, center_champ_text)

  Vec2 next_coin_pos_my{-200, -200}, next_coin_pos_enemy{-200, 245};
  bool play_at_enable = false;

  void PlayPvPAnimation();
  /// Nothing of it is seen; the object stays active.
  void Hide();
  void SetData();
  void SetClans();

  void OnEnabled() override;

private:
  UIFight& Table() const;
  Routine ProcessPvPAnimation(bool is_my_turn);
  void FlyCoinTo(bool is_my_turn);
  void ShowSummons();
};
