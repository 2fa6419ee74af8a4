/*
 * Builds links in bracket markup and strips such markup from a text. Each link function only
 * chooses the target; one shared helper puts it into the bracket form, so a change of that form
 * happens in one place.
 */
#include "text/LinkMarkup.h"

#include "text/Loc.h"

namespace {

std::string Link(const std::string& target, std::string_view text) {
  return "[url=" + target + "]" + std::string(text) + "[/url]";
}

// A clan's forum or topic gets a second suffix: kind "topic" with id 7 gives "topic=7", or
// "topic=7=clan".
std::string OfForum(const std::string& kind, std::int64_t id, std::string_view title, bool ofClan) {
  return Link(kind + "=" + std::to_string(id) + (ofClan ? "=clan" : ""), title);
}

}  // namespace

std::string LinkMarkup::Player(std::int64_t id, std::string_view name) {
  return Link("player=" + std::to_string(id), name);
}

std::string LinkMarkup::Help(std::string_view page, std::string_view title) {
  return Link("info=" + std::string(page), title);
}

std::string LinkMarkup::Moderators() { return Link("moderators", Loc::Get("Список Модераторов")); }

std::string LinkMarkup::Forum(std::int64_t id, std::string_view title, bool ofClan) {
  return OfForum("forum", id, title, ofClan);
}

std::string LinkMarkup::Topic(std::int64_t id, std::string_view title, bool ofClan) {
  return OfForum("topic", id, title, ofClan);
}

std::string LinkMarkup::Clan(std::int64_t id, std::string_view name) {
  return Link("clan=" + std::to_string(id), name);
}

// Copies what lies outside the brackets, so "a[b]c" gives "ac". An unclosed bracket discards even
// the text gathered before it.
std::string LinkMarkup::ClearTextBBcode(std::string_view text) {
  std::string plain;
  while (!text.empty()) {
    auto opening = text.find('[');
    plain += text.substr(0, opening);
    if (opening == text.npos) break;
    auto closing = text.find(']', opening);
    if (closing == text.npos) return "";
    text.remove_prefix(closing + 1);
  }
  return plain;
}
