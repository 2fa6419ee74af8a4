#pragma once

/// Hangs in the gallery what shows over the main menu only now and then.
void AddMenuExhibits();
