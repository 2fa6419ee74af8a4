#pragma once

/// Announces the dialogs, blockers and marks that all screens share, and lets the lower rooms show them.
void WireToolkit();
