/*
 * Tells the game what it runs on, reading Linux system files, the C library and the locale
 * variables, and does small services for it. What can't be found out is given as empty text or 0,
 * not as an error. Opening pages and alerts are only recorded through StandIn, while quitting and
 * the clipboard go on to the engine.
 */
#include "platform/Device.h"

#include <sys/utsname.h>
#include <unistd.h>

#include <cstdlib>
#include <fstream>
#include <string_view>
#include <thread>
#include <utility>

#include "base/Random.h"
#include "data/Conf.h"
#include "engine/scene/Routine.h"
#include "engine/system/Clipboard.h"
#include "engine/system/Files.h"
#include "engine/system/Window.h"
#include "platform/StandIn.h"

namespace {

int keyboardHeight = 0;

/// The value of a line "name : value" in one of the system's lists.
std::string FromList(const char* file, std::string_view name) {
  std::ifstream list(file);
  for (std::string line; std::getline(list, line);)
    if (line.starts_with(name)) {
      // With "model name", the search starts behind those ten characters and skips blanks, tabs
      // and colons, so "model name : X" gives "X". The first line that begins with the name
      // decides.
      auto value = line.find_first_not_of(" \t:", name.size());
      return value == std::string::npos ? "" : line.substr(value);
    }
  return "";
}

/// "ru_RU" of the desktop's language.
std::string Locale() {
  // The first variable that is set and not empty wins, in the order in which POSIX ranks them.
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
    if (const char* value = std::getenv(name); value && *value) return value;
  return "";
}

}  // namespace

bool Device::IsAndroid() { return true; }

std::string Device::UniqueId() {
  static std::string id;
  // The file is read or written once per run at most; later calls get the id kept here. A missing
  // or empty file leads to a new id, which is stored for the next run.
  if (!id.empty()) return id;
  std::string file = Files::DataFolder() + "/device";
  if (Files::Exists(file)) id = Files::Read(file).value_or("");
  if (id.empty()) {
    id = Random::Guid();
    Files::Write(file, id);
  }
  return id;
}

std::string Device::Model() { return "Desktop"; }

std::string Device::OperatingSystem() {
  utsname name{};
  return uname(&name) == 0 ? std::string(name.sysname) + " " + name.release : "";
}

std::string Device::SystemLanguage() { return Locale().starts_with("ru") ? "Russian" : "English"; }

std::string Device::RegionCode() {
  std::string locale = Locale();
  auto bar = locale.find('_');
  // In "ru_RU.UTF-8" the bar is at 2, so the two characters from 3 on give "RU". A locale such as
  // "C" has no bar and gives an empty code.
  return bar == std::string::npos ? "" : locale.substr(bar + 1, 2);
}

int Device::MemoryMegabytes() {
  // Widened before multiplying, as the byte count can exceed 32 bits: 4,194,304 pages of 4,096
  // bytes are 17,179,869,184 bytes, or 16,384 megabytes.
  return static_cast<int>(static_cast<long long>(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGESIZE) / (1 << 20));
}

int Device::ProcessorCount() { return static_cast<int>(std::thread::hardware_concurrency()); }

int Device::ProcessorKilohertz() {
  int speed = 0;
  // Without this file the read fails and speed stays 0.
  std::ifstream("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq") >> speed;
  return speed;
}

std::string Device::ProcessorType() { return FromList("/proc/cpuinfo", "model name"); }

std::optional<Device::AndroidBuild> Device::Build() { return std::nullopt; }

std::string Device::ApplicationId() { return Conf::IdReliseUrl; }
std::string Device::ApplicationVersion() { return "3.0.300"; }

void Device::OpenAddress(const std::string& address) { StandIn::Record("open " + address); }
void Device::OpenStorePage() { StandIn::Record("open the store page of " + ApplicationId()); }

void Device::Alert(const std::string& text, const std::string& button, std::function<void()> closed) {
  StandIn::Record("alert " + text + " [" + button + "]");
  StandIn::Answer("alert", StandIn::Outcome::Success, [closed = std::move(closed)](bool) {
    if (closed) closed();
  });
}

void Device::Quit() {
  StandIn::Record("quit");
  Window::Quit();
}

void Device::SetClipboard(const std::string& text) { Clipboard::SetText(text); }
std::string Device::Clipboard() { return Clipboard::Text(); }

// The height is whatever SetKeyboardHeight stored last, and 0 before that.
int Device::KeyboardHeight() { return keyboardHeight; }
void Device::SetKeyboardHeight(int pixels) { keyboardHeight = pixels; }
