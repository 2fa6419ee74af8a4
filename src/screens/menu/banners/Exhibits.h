#pragma once

/// Hangs each promotion banner in the gallery once, with numbers as they come.
void AddBannerExhibits();
