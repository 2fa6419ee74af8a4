#pragma once

/// The card festival's windows.
void WireCardFestival();
