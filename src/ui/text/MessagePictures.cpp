/*
 * Downloads the pictures of messages and keeps them by address. LoadImage starts a transfer, and
 * Find, asked again until it has an answer, decodes the picture at the first call after the
 * transfer ends. Old entries go only when a new one needs room.
 */
#include "ui/text/MessagePictures.h"

#include <algorithm>
#include <deque>

#include <fmt/format.h>

#include "data/Conf.h"
#include "engine/scene/Clock.h"
#include "engine/system/Console.h"
#include "engine/system/Http.h"

namespace {

constexpr double kLongestWait = 60;  // seconds

struct Kept {
  std::string address;
  HttpTransfer transfer;
  // Unset until Find takes the result; set but null after a failure.
  std::optional<PictureRef> picture;
  double since = Clock::Real();

  /// Not before the text that asked for it could take it.
  bool MayGo() const { return picture || (transfer.isDone() && Clock::Real() - since > kLongestWait); }
};
std::deque<Kept> pictures;  // the oldest first

auto FindKept(const std::string& address) { return std::ranges::find(pictures, address, &Kept::address); }

}  // namespace

std::string MessagePictures::Address(std::string_view name) {
  std::string address = Conf::server_api;
  while (address.ends_with('/')) address.pop_back();
  address += '/';
  name.remove_prefix(std::min(name.find_first_not_of('/'), name.size()));
  for (char c : name) {
    auto byte = static_cast<unsigned char>(c);
    // A space becomes "%20", and each byte of a letter outside ASCII is written alike; "%" itself
    // stays as it is.
    if (byte <= ' ' || byte >= 0x7f || c == '\\') address += fmt::format("%{:02X}", byte);
    else address += c;
  }
  return address;
}

void MessagePictures::LoadImage(const std::string& address) {
  if (address.empty()) return Console::Error("Ошибка загрузки текстуры url = null!");
  if (FindKept(address) != pictures.end()) return;
  // Entries that may not go yet are passed over, so the list can grow beyond kKept.
  for (auto old = pictures.begin(); old != pictures.end() && pictures.size() >= kKept;)
    old = old->MayGo() ? pictures.erase(old) : std::next(old);
  pictures.push_back({address, HttpTransfer::Get(address, {.largestBody = 8 << 20})});
}

std::optional<PictureRef> MessagePictures::Find(const std::string& address) {
  auto kept = FindKept(address);
  // An address that isn't kept answers like a failure, with a null picture; only an unset result
  // means to wait.
  if (kept == pictures.end()) return PictureRef();
  if (!kept->picture && kept->transfer.isDone()) {
    kept->picture = kept->transfer.error().empty() ? Pictures::DecodeWhenSeen(kept->transfer.text()) : nullptr;
    if (*kept->picture) Console::Log("Загружена текстура " + address);
    else Console::Warning("Ошибка загрузки текстуры " + address);
    kept->transfer.Release();
  }
  return kept->picture;
}
