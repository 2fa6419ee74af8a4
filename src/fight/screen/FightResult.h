#pragma once

/// The end of those kinds of fight that have no result screen of their own.
namespace FightResult {

/// Called every frame until the result is on the screen.
void Show(bool victory, bool isDraw, bool isFirstTime);

}  // namespace FightResult
