#pragma once

/// The fight's windows, for the picture gallery.
void ExhibitFight();
