#pragma once

/// Tells the rooms below what this device is: its power, its language, its clock.
void WirePlatform();
