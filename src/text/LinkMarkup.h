#pragma once

#include <cstdint>
#include <string>
#include <string_view>

/// Links as players paste them into messages: a tap on the text opens what it names.
namespace LinkMarkup {

std::string Player(std::int64_t id, std::string_view name);
std::string Help(std::string_view page, std::string_view title);
std::string Moderators();
std::string Forum(std::int64_t id, std::string_view title, bool ofClan = false);
std::string Topic(std::int64_t id, std::string_view title, bool ofClan = false);
std::string Clan(std::int64_t id, std::string_view name);

/// A text without its markup; empty when a bracket isn't closed.
std::string ClearTextBBcode(std::string_view text);

}  // namespace LinkMarkup
