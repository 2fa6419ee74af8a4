#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Scroll.h"
#include "shell/PanelPool.h"

/// The list of languages: for the game, and for what a clan speaks. Whoever opens it learns what was chosen.
class UILanguageChange : public Component, public UIPopUpWindow {
public:
  /// One language as it stands in the list.
  struct LanguageItem : Component {
    Ref<Label> inner_label, outer_label;  // in its own words, in the game's language
    Ref<Sprite> frame, radiance;          // the glow of the chosen one
    std::string language;                 // as the server calls it
    FIELDS(LanguageItem, inner_label, outer_label, frame, radiance, language)
  };

  static constexpr Color bright = Color::Hex(0xffffff), dark = Color::Hex(0x3c4672), shadowed = Color::Hex(0xb6b6b6);

  std::vector<Ref<LanguageItem>> languages;
  Ref<Grid> list;
  Ref<Sprite> window;
  FIELDS(UILanguageChange, languages, list, window, OnClose, OnEnglish, OnRussian, OnGerman, OnFrench, OnItalian,
         OnPolish, OnPortuguese, OnSpanish, OnChina, OnTaiwan, OnJapan, OnKorean)

  /// Marks a language; `after` is called with each one that the player taps.
  void Set(const std::string& lang, std::function<void(const std::string&)> after);
  /// By its number in the list, from 1.
  void Select(int num);
  void OnEnglish() { Select(1); }
  void OnRussian() { Select(2); }
  void OnGerman() { Select(3); }
  void OnFrench() { Select(4); }
  void OnItalian() { Select(5); }
  void OnPolish() { Select(6); }
  void OnPortuguese() { Select(7); }
  void OnSpanish() { Select(8); }
  void OnChina() { Select(9); }
  void OnTaiwan() { Select(10); }
  void OnJapan() { Select(11); }
  void OnKorean() { Select(12); }
  void SelectByLang(const std::string& lang);
  /// Marks the one in force again, unless the player has chosen another one since.
  static void TakeBack(const std::string& refused, const std::string& inForce);
  const std::string& Current() const { return current_language; }
  void OnClose();

  void OnEnabled() override;
  /// The names follow the game's language, which changes while the list is open.
  void OnFrame() override;

private:
  /// Lists the languages that its opener can have, in a window of their height.
  void Offer();
  void Mark(int index);

  std::function<void(const std::string&)> after_action;
  std::string current_language;
  bool isForClan = false;
  std::optional<int> namedIn;  // the code of a language
};
