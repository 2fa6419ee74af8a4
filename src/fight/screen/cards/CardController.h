#pragma once

#include "fight/engine/GameManager.h"

class UIFight;
class IFightCard;

/// Looks whether the table shows what the rules say, and writes down where it doesn't.
class CardController {
public:
  static bool CheckField(const UIFight& fight_panel, const GameManager& gm_my);
  static bool CheckCard(const IFightCard& card_obj, const UserPvpCard& card_pvp);
};
