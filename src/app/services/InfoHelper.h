#pragma once

#include <string>

/// Device and versions, as support wants to know them.
namespace InfoHelper {
/// The rules of the fight here and on the server: "12/12".
std::string GmVersion();
std::string Os();
std::string Device();
}  // namespace InfoHelper
