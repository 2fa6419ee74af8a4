#pragma once

#include <string>
#include <string_view>

#include "base/Color.h"

class Label;

/// The colours of messages, names, buttons, items and chests that many screens share.
namespace ColorsCollection {

inline constexpr Color ColorCommunicationsMain = Color::Hex(0xfff6e0);            // the text of a message
inline constexpr Color ColorCommunicationsAdditional = Color::Hex(0xb9c3ea);      // its author
inline constexpr Color ColorCommunicationsAdditionalDark = Color::Hex(0x8a95bf);  // its time
inline constexpr Color ColorCommunicationsPrivate = Color::Hex(0xdcb4ff);
inline constexpr Color ColorNameSimple = Color::Hex(0xe9b44c);
inline constexpr Color ColorNameModerator = Color::Hex(0x7fdc8c);
inline constexpr Color ColorNameAdmin = Color::Hex(0xff8a7a);
inline constexpr Color ColorBtnGreen = Color::Hex(0xfff6e0);  // the text on a button that can be used
inline constexpr Color ColorBtnGray = Color::Hex(0xc9cede);

/// Shows a player's name, in a colour of its own for moderators and administrators.
void SetNameColor(Label& label, int rights, std::string_view username);
/// A moderator of the first level stands out only for those who play in the language that he looks after.
void SetNameColor(Label& label, int rights, std::string_view rightsLocale, std::string_view username);

/// "E9B44C", or "[E9B44C]" as labels read it.
std::string ConvertColorToHex(Color color, bool withTags);

// Both count from 1; white for what they don't know.
Color GetItemFrameColor(int quality);
Color GetChestNameColor(int id);

}  // namespace ColorsCollection
