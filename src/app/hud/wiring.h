#pragma once

/// Header, footer, banner and hint bubble: their panels, and what the server's answers tell them.
void WireHud();
