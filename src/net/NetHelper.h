#pragma once

#include <algorithm>
#include <concepts>
#include <initializer_list>
#include <string>
#include <string_view>

class HttpTransfer;

/// Addresses with parameters, and small services for transfers.
namespace NetHelper {

/// One more parameter, as it stands: for numbers and ids.
std::string AddGetParam(const std::string& url, std::string_view name, std::string_view value);
inline std::string AddGetParam(const std::string& url, std::string_view name, std::integral auto value) {
  return AddGetParam(url, name, std::string_view(std::to_string(value)));
}

struct Param {
  std::string_view name;
  std::string value;
  Param(std::string_view name, std::string_view value) : name(name), value(value) {}
  Param(std::string_view name, const char* value) : name(name), value(value) {}
  Param(std::string_view name, const std::string& value) : name(name), value(value) {}
  Param(std::string_view name, std::integral auto value) : name(name), value(std::to_string(value)) {}
};
/// An address with these parameters. Texts that somebody typed are safe here.
std::string With(std::string url, std::initializer_list<Param> params);

/// For lists of transfers or of pictures on their way.
bool isAllWWWDone(const auto& list) {
  return std::ranges::all_of(list, [](const auto& transfer) { return transfer.isDone(); });
}
/// Abandons a transfer without waiting for it: the network's own thread ends it.
void DisposeInBackground(HttpTransfer& transfer);

}  // namespace NetHelper
