#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "engine/scene/Ref.h"
#include "ui/toolkit/hints/Bubble.h"

class HttpForm;
class Label;
class TextInput;
class Widget;

/// What chat, mail, forum and support have in common: showing what strangers wrote, the row in which one writes, and
/// what can be done with a message.
namespace Messages {

/// The server's pages that are asked for at a time.
constexpr int pagesPerRequest = 3;
/// Adds to a question which pages it is for: those from this one on.
HttpForm WithPages(HttpForm fields, int page = 1);

/// For a plain label: the text shows as it was typed, and nothing in it counts as a colour code.
std::string AsWritten(std::string_view text);
/// The same without line breaks, for names and titles.
std::string OneLine(std::string_view text);
/// A message in a list, as `AsWritten` takes it: the names of cards, and of a link only its words.
std::string Preview(std::string_view message);
/// A name in the colour of its owner's rights.
void ShowName(Label& label, int rights, std::string_view rightsLocale, std::string_view name);

/// After a message with these words: empties the line that it was written in. What has been typed since stays.
bool ClearSent(TextInput& input, const std::string& sent);
/// Whether the text has two characters; if not, a hint at the button says so. Whoever taps on when the message has just
/// gone isn't told.
bool IsLongEnough(const std::string& text, Bubble::Target button, float seconds);
/// Shows why the player may not write, and for how long a ban still runs.
void TellRefusal(const std::string& reason, Bubble::Target button, float seconds, Vec2 offset = {0, -40});
/// Adds the player's squad to the text, or tells at the button why it can't. It plays the click.
void AddSquad(TextInput& input, Bubble::Target button, float hintAt = -40);
/// Lets the player choose a smile for the end of the text.
void AddSmile(TextInput& input);

bool HasSquad(std::string_view text);
/// Offers to take over the squad in a message. For somebody else's, the player must own its cards.
void CopySquad(std::string_view text, bool isOwn, Bubble::Target button);
/// Onto the clipboard, with a hint that it is there.
void CopyText(const std::string& text, Bubble::Target at);
/// After a tap on a message: offers to copy it, and to delete it where that can be done. The row may be gone by the
/// time that the player has chosen.
void OfferToCopy(const std::string& text, Ref<Widget> at, std::function<void()> onDelete = {});

/// The player looks after what is written in the present language.
bool HasDeleteRights();
/// Not what a higher rank wrote, and no moderator what another one did; a notice says so.
bool MayDelete(int authorRights, std::string_view authorName);

}  // namespace Messages
