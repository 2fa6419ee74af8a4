#pragma once

/// Fixes the order of all panels. Until a feature announces its own, a panel says that it is still to come.
void AnnouncePanels();
