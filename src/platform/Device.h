#pragma once

#include <functional>
#include <optional>
#include <string>

/// The device that the game runs on: what it is, and the few things that it does for the game.
namespace Device {

/// A desktop counts as an Android phone: it shows and sells the same.
bool IsAndroid();

/// Stays the same for as long as the game's data folder lives.
std::string UniqueId();
std::string Model();
std::string OperatingSystem();
/// In English: "Russian".
std::string SystemLanguage();
/// "RU"; empty when the device can't tell.
std::string RegionCode();

/// 0 for what the device doesn't say.
int MemoryMegabytes();
int ProcessorCount();
int ProcessorKilohertz();
std::string ProcessorType();

/// What an Android phone knows about how it was built.
struct AndroidBuild {
  int sdk = 0;
  std::string release, manufacturer, brand, product, model, serial, board;
  long long time = 0;
};
/// None on a desktop.
std::optional<AndroidBuild> Build();

std::string ApplicationId();
/// "major.minor.build".
std::string ApplicationVersion();

/// A page in the browser, or the game's own page in the store.
void OpenAddress(const std::string& address);
void OpenStorePage();
/// A message of the system's own, for moments in which the game can't show one.
void Alert(const std::string& text, const std::string& button, std::function<void()> closed = {});
void Quit();

void SetClipboard(const std::string& text);
std::string Clipboard();

/// Height of the keyboard on the screen, in pixels.
int KeyboardHeight();
void SetKeyboardHeight(int pixels);

}  // namespace Device
