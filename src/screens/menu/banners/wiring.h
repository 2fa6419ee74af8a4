#pragma once

/// The offers of the day over the main menu.
void WireBanners();
