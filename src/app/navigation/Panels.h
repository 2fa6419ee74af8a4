#pragma once

/// Fixes the order of all panels. Until a feature announces its own, a panel is an empty one that shows its name.
void AnnouncePanels();
