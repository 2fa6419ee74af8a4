#pragma once

class UIFight;

/// The end of those kinds of fight that have no result screen of their own.
namespace FightResult {

void Show(UIFight& table, bool victory);

}  // namespace FightResult
