/*
 * Lets the player pick a language from a list and tells the opener through a callback. Set marks
 * the present choice, keeps the callback and notes whether a clan is asking, which decides the
 * languages Offer shows. Taps go through Select to Mark, which recolours the items and stores the
 * choice; SelectByLang marks without calling back.
 */
#include "ui/toolkit/dialogs/UILanguageChange.h"

#include <algorithm>

#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/StringTools.h"
#include "text/VUI_Localization.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/objects/GameTools.h"

namespace {
constexpr int kAroundLanguages = 100;  // of the window, above and below the list
}  // namespace

void UILanguageChange::OnEnabled() {
  // Only when nothing has been marked yet, so a choice made through Set stays.
  if (current_language.empty()) SelectByLang(VUI_Localization::currentLangServName());
  Offer();
  OnFrame();
}

void UILanguageChange::Offer() {
  // A clan may speak any language; the game itself is there in those that have texts.
  int count = 0;
  for (const Ref<LanguageItem>& item : languages) {
    bool isOffered = isForClan || VUI_Localization::GetLangByServValue(item->language);
    // Items are hidden, not removed, so the numbers that Select gets keep their meaning.
    GameTools::SetObjActive(item, isOffered);
    if (isOffered) ++count;
  }
  list->Reposition();
  // Two languages stand in a row and an odd one takes a row of its own: 11 need (11 + 1) / 2 = 6
  // rows. With cells 80 high that makes 480, and the list starts at (480 - 80) / 2 = 200, which
  // centres its rows.
  float height = list->cellHeight * static_cast<float>((count + 1) / 2);
  window->SetHeight(static_cast<int>(height) + kAroundLanguages);
  list->object().position.y = (height - list->cellHeight) / 2;
}

void UILanguageChange::OnFrame() {
  // Empty at first, so the first call names the items; later ones do so only after the language
  // has changed.
  if (namedIn == VUI_Localization::currentLangCode()) return;
  namedIn = VUI_Localization::currentLangCode();
  for (const Ref<LanguageItem>& item : languages)
    item->outer_label->SetText(StringTools::GetLanguageString(item->language));
}

void UILanguageChange::Set(const std::string& lang, std::function<void(const std::string&)> after) {
  SelectByLang(lang);
  after_action = std::move(after);
  isForClan = StateMachine::State() == GameState::ClanSettings;
  Offer();  // the opener's frame grows to this window's height before it shows
}

void UILanguageChange::Select(int num) {
  PlayClick();
  Mark(num - 1);
  if (auto action = after_action) action(current_language);
}

// A language that isn't in the list leaves the mark where it was.
void UILanguageChange::SelectByLang(const std::string& lang) {
  auto found = std::ranges::find_if(languages, [&](const auto& item) { return item->language == lang; });
  if (found != languages.end()) Mark(static_cast<int>(found - languages.begin()));
}

void UILanguageChange::TakeBack(const std::string& refused, const std::string& inForce) {
  auto list = BuiltPanelOf<UILanguageChange>();
  // If the refused choice is no longer the marked one, the player has tapped another, and that one
  // stays.
  if (list && list->current_language == refused) list->SelectByLang(inForce);
}

void UILanguageChange::Mark(int index) {
  if (languages.empty()) return;
  index = std::clamp(index, 0, static_cast<int>(languages.size()) - 1);
  for (int i = 0; i < static_cast<int>(languages.size()); ++i) {
    LanguageItem& item = *languages[i];
    bool isChosen = i == index;
    item.inner_label->color = item.outer_label->color = isChosen ? bright : dark;
    item.frame->color = isChosen ? bright : shadowed;
    GameTools::SetObjActive(item.radiance, isChosen);
  }
  current_language = languages[index]->language;
}

void UILanguageChange::OnClose() { Taps::CloseTo(); }
