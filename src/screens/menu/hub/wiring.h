#pragma once

/// The main menu: its panels, what the server's main state tells it, and where the back key leads.
void WireMenu();
