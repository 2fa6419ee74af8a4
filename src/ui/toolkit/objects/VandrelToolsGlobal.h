#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Json.h"
#include "engine/widgets/Controls.h"
#include "text/DateTime.h"

/// Small things that the screens for writing and reading messages share.
namespace VandrelToolsGlobal {

/// The player goes on writing at the end of the text.
void InputSelectToEnd(TextInput& input);

/// Adds the player's squad to a message; others see its four cards and can copy it. Gives what is wrong when it can't.
std::string AddCardBBCodes(TextInput& input, bool withSound);

/// The squads in a message, for the player who writes it.
std::vector<TextInput::Code> FindSquads(std::string_view text);

/// The names of the object and its parents, outermost first: "UI Root/Panels/UIChat".
inline std::string GetScenePath(const Object& object) { return object.Path(); }

/// "icons/gold.png" is "gold".
std::string GetObjectId(std::string_view name);

/// The last one first.
JSONArray RevetJson(const JSONArray& array);

/// How long ago that was: "3 дн. назад". Messages are dated three hours ahead of `now`; empty below a minute.
std::string SetTime(DateTime time, DateTime now);

}  // namespace VandrelToolsGlobal
