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
constexpr std::size_t kLargestFile = 8 << 20;
constexpr std::size_t kRoom = 32 << 20;  // for all files together; their pixels are there only while they show

std::size_t fileBytes = 0;  // of all pictures that are kept or shown

PictureRef Counted(std::string file) {
  std::size_t bytes = file.size();
  PictureRef picture = fileBytes + bytes > kRoom ? nullptr : Pictures::DecodeWhenSeen(std::move(file));
  if (!picture) return nullptr;
  fileBytes += bytes;
  return {picture.get(), [picture, bytes](const Picture*) { fileBytes -= bytes; }};
}

struct Kept {
  std::string address;
  HttpTransfer transfer;
  std::optional<PictureRef> picture;
  double since = Clock::Real();

  /// Not before the text that asked for it could take it.
  bool MayGo() const { return picture || (transfer.isDone() && Clock::Real() - since > kLongestWait); }
  bool IsShown() const { return picture && picture->use_count() > 1; }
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
    if (byte <= ' ' || byte >= 0x7f || c == '\\') address += fmt::format("%{:02X}", byte);
    else address += c;
  }
  return address;
}

void MessagePictures::LoadImage(const std::string& address) {
  if (address.empty()) return Console::Error("Ошибка загрузки текстуры url = null!");
  if (FindKept(address) != pictures.end()) return;
  for (auto old = pictures.begin(); old != pictures.end();) {
    bool isInTheWay = pictures.size() >= kKept || (fileBytes > kRoom / 2 && !old->IsShown());
    old = isInTheWay && old->MayGo() ? pictures.erase(old) : std::next(old);
  }
  pictures.push_back({address, HttpTransfer::Get(address, {.largestBody = kLargestFile})});
}

std::optional<PictureRef> MessagePictures::Find(const std::string& address) {
  auto kept = FindKept(address);
  if (kept == pictures.end()) return PictureRef();
  if (!kept->picture && kept->transfer.isDone()) {
    kept->picture = kept->transfer.error().empty() ? Counted(kept->transfer.text()) : nullptr;
    if (*kept->picture) Console::Log("Загружена текстура " + address);
    else Console::Warning("Ошибка загрузки текстуры " + address);
    kept->transfer.Release();
  }
  return kept->picture;
}
