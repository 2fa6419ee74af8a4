#pragma once

#include <functional>
#include <initializer_list>
#include <string>

#include "shell/GameState.h"

/// What most buttons of the game do.
namespace Taps {

/// A click, then a question to the server in its turn; while one of this filter waits, further taps do nothing.
void Queue(const std::string& filter, std::function<void()> send);

/// The sound of a button that closes, then the newest of these screens that the player came through; the main menu when
/// it was none of them. Without any: the screen before.
void CloseTo(std::initializer_list<GameState> states = {});

/// A page of the game's help over the present screen: `Help("information_cards", "СПРАВКА_КАРТЫ",
/// HelpData::cardsInfoServer)`. The title is a term.
void Help(const std::string& filter, const std::string& title, const std::string& key, bool isBBCode = true);

}  // namespace Taps
