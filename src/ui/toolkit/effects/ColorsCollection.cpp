/*
 * Gives names, item frames and chests their colours. Names get theirs from a hex tag put before
 * the text, chosen by the user's rights; frames and chests look theirs up by number in a table.
 */
#include "ui/toolkit/effects/ColorsCollection.h"

#include <span>

#include <fmt/format.h>

#include "engine/widgets/Label.h"
#include "text/VUI_Localization.h"

namespace {

constexpr Color ItemFrameColors[] = {Color::Hex(0x9aa3b5), Color::Hex(0x58b368), Color::Hex(0x3d86e0),
                                     Color::Hex(0xa35be0), Color::Hex(0xf0932b), Color::Hex(0xe0483d)};
constexpr Color ChestNameColors[] = {Color::Hex(0xd9b382), Color::Hex(0xd5dcec), Color::Hex(0xffd978),
                                     Color::Hex(0x8fc1ff), Color::Hex(0xcf9bff), Color::Hex(0xffa65c)};

// Numbers count from 1: with six colours, 1 to 6 find one, while 0 or 7 give a default Color.
Color Numbered(std::span<const Color> colors, int number) {
  return number >= 1 && number <= std::ssize(colors) ? colors[number - 1] : Color();
}

void ShowName(Label& label, bool isModerator, std::string_view name) {
  using namespace ColorsCollection;
  // The label's own colour goes back to the default, as the tag in the text carries the name's
  // colour.
  label.color = Color();
  label.SetText(ConvertColorToHex(isModerator ? ColorNameModerator : ColorNameSimple, true).append(name));
}

}  // namespace

void ColorsCollection::SetNameColor(Label& label, int rights, std::string_view username) {
  ShowName(label, rights >= 1, username);
}

void ColorsCollection::SetNameColor(Label& label, int rights, std::string_view rightsLocale,
                                    std::string_view username) {
  // Rights of 1 count only where their language is the game's present one; 2 and above count in
  // every language.
  ShowName(label, rights > 1 || (rights == 1 && rightsLocale == VUI_Localization::currentLangServName()), username);
}

std::string ColorsCollection::ConvertColorToHex(Color color, bool withTags) {
  // Two digits for each part, so 255, 128, 0 becomes FF8000, or [FF8000] with tags.
  std::string digits = fmt::format("{:02X}{:02X}{:02X}", color.r, color.g, color.b);
  return withTags ? "[" + digits + "]" : digits;
}

Color ColorsCollection::GetItemFrameColor(int quality) { return Numbered(ItemFrameColors, quality); }
Color ColorsCollection::GetChestNameColor(int id) { return Numbered(ChestNameColors, id); }
