#pragma once

/// Announces the screens of moderators and testers, and fills what the lower rooms ask of them.
void WireStaff();
