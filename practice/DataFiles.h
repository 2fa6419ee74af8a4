#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Json.h"

namespace practice {

/// Throws std::runtime_error when the file is missing or holds no JSON object.
JSONObject ReadDataFile(const std::string& path);

/// Every {"ru": ..., "en": ...} becomes the text of that language.
JSONObject InLanguage(const JSONObject& data, const std::string& code);

/// A situation whole: laid over the one that it is "basedOn", joined with its files NAME.AREA.json, each of its
/// "others" laid over the player of the situation that they are "like", and every {"in": seconds} made a moment from
/// `now`.
JSONObject ReadSituation(const std::string& dataFolder, const std::string& name, std::int64_t now);

std::vector<std::string> SituationNames(const std::string& dataFolder);

}  // namespace practice
