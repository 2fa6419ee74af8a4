/*
 * Keeps a table of languages and a pointer to the current entry, and tells the rest of the game
 * when it changes. Init takes the stored code or guesses one from the device, AuthSwitching takes
 * the server's name, and both end in SwitchLanguage, the one place that moves the pointer. It
 * points into listLangs itself, so that vector must not grow or be reordered once a language is
 * set.
 */
#include "text/VUI_Localization.h"

#include <algorithm>
#include <array>

#include "base/Utf8.h"
#include "text/Loc.h"

VUI_Localization::Calls VUI_Localization::calls;
const VUI_Localization_Element* VUI_Localization::currentLang = nullptr;
bool VUI_Localization::isAwaked = false;

std::vector<VUI_Localization_Element> VUI_Localization::listLangs = {
    {.engName = "Russian",
     .nativeName = "Русский",
     .serverName = "RU",
     .langCode = 1,
     .listCountries = {"RU", "BY", "KZ", "UA"}},
    {.engName = "English", .nativeName = "English", .serverName = "EN", .langCode = 0, .listCountries = {}},
};

void VUI_Localization::Init() {
  if (isAwaked) return;
  isAwaked = true;
  InitLang();
}

void VUI_Localization::InitLang() {
  std::optional<int> stored = calls.storedLanguage ? calls.storedLanguage() : std::nullopt;
  if (!stored) {
    std::string here = region();
    auto home = std::ranges::find_if(listLangs, [&](const VUI_Localization_Element& language) {
      // A region code such as KZ is looked up among the countries, a language name such as Russian
      // by engName. An empty answer matches neither, and the fallback 0 below means English.
      return std::ranges::count(language.listCountries, here) || here.find(language.engName) != here.npos;
    });
    if (home != listLangs.end()) stored = home->langCode;
  }
  SwitchLanguage(stored.value_or(0));
}

/// The device's region code or, where that can't be one, the name of its language.
std::string VUI_Localization::region() {
  std::string code = calls.regionCode ? utf8text::Upper(calls.regionCode()) : "";
  if (code.size() == 2 || code.size() == 3) return code;
  return calls.systemLanguage ? calls.systemLanguage() : "";
}

void VUI_Localization::SwitchLanguage(int langCode) {
  // Stored ahead of the early return, so a guess from the region or a choice of the current
  // language is kept too.
  if (calls.storeLanguage) calls.storeLanguage(langCode);
  if (currentLangCode() == langCode) return;
  auto chosen = std::ranges::find(listLangs, langCode, &VUI_Localization_Element::langCode);
  if (chosen != listLangs.end()) currentLang = &*chosen;
  if (!currentLang) return;
  // The table changes before relabel, because the labels then take their texts from it.
  Loc::SetLanguage(currentLang->engName);
  if (calls.relabel) calls.relabel();
}

void VUI_Localization::AuthSwitching(std::string_view langServer) {
  const VUI_Localization_Element* wanted = GetLangByServValue(langServer);
  if (!wanted || wanted->langCode == currentLangCode()) return;
  SwitchLanguage(wanted->langCode);
  if (calls.reloadCards) calls.reloadCards();
}

const VUI_Localization_Element* VUI_Localization::GetLangByServValue(std::string_view serverName) {
  std::string wanted = utf8text::Lower(serverName);
  for (const auto& language : listLangs)
    if (utf8text::Lower(language.serverName) == wanted) return &language;
  return nullptr;
}

int VUI_Localization::currentLangCode() { return currentLang ? currentLang->langCode : -1; }

std::string VUI_Localization::currentLangNativeName() { return currentLang ? currentLang->nativeName : ""; }

std::string VUI_Localization::currentLangServName() { return currentLang ? currentLang->serverName : ""; }

std::string VUI_Localization::GetCurrentCulture() {
  constexpr std::array cultures = {"en-US", "ru-RU", "de-DE", "fr-FR", "it-IT", "pl-PL",
                                   "pt-PT", "es-ES", "zh-CN", "zh-TW", "ja-JP", "ko-KR"};
  // Before any language is set, -1 becomes the largest size_t and fails the bound check, which
  // gives en-US. Code 1 gives ru-RU, so the array has to follow the order of langCode.
  auto code = static_cast<std::size_t>(currentLangCode());
  return code < cultures.size() ? cultures[code] : cultures[0];
}
