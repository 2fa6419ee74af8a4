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
  FIELDS(UILanguageChange, languages, list, window, Select, OnClose)

  /// Marks a language; `after` is called with each one that the player taps.
  void Set(const std::string& lang, std::function<void(const std::string&)> after);
  /// By its number in the list, from 1.
  void Select(int num);
  void SelectByLang(const std::string& lang);
  const std::string& Current() const { return current_language; }
  void OnClose();

  void OnEnabled() override;
  /// The names follow the game's language, which changes while the list is open.
  void OnFrame() override;

private:
  void Mark(int index);

  std::function<void(const std::string&)> after_action;
  std::string current_language;
  std::optional<int> namedIn;  // the code of a language
};
