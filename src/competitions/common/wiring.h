#pragma once

/// The schedule window, and the two watchers with the notices that they feed.
void WireSchedules();
