#pragma once

/// From the result of a fight back to its lobby, or first to the reward screen when a card back was won.
void LeaveResult(bool hasCardBack, bool isTournament);
