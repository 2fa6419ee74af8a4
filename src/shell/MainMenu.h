#pragma once

/// Whether the player sees the main menu. The day's banners lie over it in a state of their own, which stays when the
/// last one has closed: entering the menu's own state would begin them anew.
bool SeesMainMenu();
