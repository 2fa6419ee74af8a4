#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// A language that the player can choose.
struct VUI_Localization_Element {
  std::string engName;     // its table, and how the device names it in English
  std::string nativeName;  // as its speakers call it
  std::string serverName;  // as the server calls it
  int langCode = 0;
  std::vector<std::string> listCountries;  // regions where the game starts in it
};

/// Knows the languages and which one is current; remembers the choice on the device and agrees on it with the server.
class VUI_Localization {
public:
  /// What it asks of the device and of the rooms above, in the order of need. Unset ones do nothing.
  struct Calls {
    std::function<std::optional<int>()> storedLanguage;  // none until one was chosen
    std::function<void(int langCode)> storeLanguage;
    std::function<std::string()> systemLanguage;  // in English: "Russian"
    std::function<std::string()> regionCode;      // "RU"; empty when the device can't tell
    std::function<void()> relabel;                // labels in sight take their texts anew
    std::function<void()> reloadCards;            // card definitions come in the server's language
  };
  static Calls calls;

  static std::vector<VUI_Localization_Element> listLangs;

  /// Chooses the language of the last start or, the first time, that of the device's region. Does so once.
  static void Init();
  static void SwitchLanguage(int langCode);
  /// The server's word on the player's language, with every player block. Unknown names are ignored.
  static void AuthSwitching(std::string_view langServer);

  static const VUI_Localization_Element* GetLangByServValue(std::string_view serverName);

  /// -1 and empty before any language is set.
  static int currentLangCode();
  static std::string currentLangNativeName();
  static std::string currentLangServName();
  /// How dates and numbers are written in the current language: "ru-RU".
  static std::string GetCurrentCulture();

private:
  static void InitLang();
  static std::string region();

  static const VUI_Localization_Element* currentLang;
  static bool isAwaked;
};
