/*
 * Plain data without methods: default hint texts in Russian, a time and two flags.
 */
#pragma once

#include <string>

#include "engine/scene/Component.h"

/// What hints usually say, and for how long.
class BubblePhrases : public Component {
public:
  bool Right = true, Left = false;
  float Time2f = 2;
  std::string FightFooterCoinTap = "Я хожу первым в каждом раунде";
  std::string CommingSoon = "Появится в будущем";
  // The part before the line break is the heading and the rest explains it; the next two texts are
  // built alike.
  std::string damage_stat_info = "Сила \nКоличество урона, причиняемого противнику";
  std::string health_stat_info = "Здоровье \nСколько урона может выдержать карта";
  std::string skill_stat_info = "Умение \nСила уникальной способности карты";
  std::string exp_level_info =
      "Чем выше уровень вашей карты, тем сильнее её параметры\n Качество <5 камешков> растет каждые несколько уровней "
      "карты";
};
