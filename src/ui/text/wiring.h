#pragma once

/// Labels follow the player's language, and the picture gallery shows what a rich text can hold.
void WireRichText();
