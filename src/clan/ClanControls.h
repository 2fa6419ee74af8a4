#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/widgets/Controls.h"
#include "engine/widgets/Tween.h"
#include "ui/toolkit/hints/Bubble.h"
#include "ui/toolkit/objects/TagContainer.h"

// What the clan's screens share.

namespace ClanControls {

/// Says why the control that was tapped does nothing.
void Explain(const char* term, Bubble::BubbleDir dir = Bubble::Up_HorizontalAuto);
/// "9 999", "12К".
std::string Amount(std::int64_t value);
/// Rich text for a button: the words, then the price with its coin ("#GOLD#", "#SILVER#").
std::string PriceCaption(const char* term, const char* coin, int price);
std::string CharactersLeft(const TextInput& input);
/// Tells what is wrong with a clan's name; nothing for any other error.
void ExplainNameError(int error);
/// Green, or grey with a grey text; it takes taps either way.
void ShowAsUsable(Sprite& button, Widget& caption, bool isUsable);
/// On for who is online, off for who has been away for long, else hidden.
void ShowPresence(Toggle& mark, bool online, int lastGet);
/// The league's number on its parent, or the legend's mark.
void ShowLeague(Label& number, Object& legend, int league);
/// Slides to where a tab stands.
void MoveLight(TweenPosition& light, const Widget& caption);
/// The player's own row stands out.
Color RowColor(std::int64_t playerId);
void OpenProfile(std::int64_t playerId);
/// What the close button of a window over the valley does.
void CloseToClan();

using Tagged = std::vector<Ref<TagContainer>>;
struct TagRule {
  const char* tag;
  bool allows;
};
/// Shows the buttons whose tags are all allowed, one below the other, and says how many they are.
int Stack(const Tagged& buttons, float step, std::initializer_list<TagRule> rules);

}  // namespace ClanControls

/// Tabs with captions, counted from 1, and a light under the chosen one.
class ClanTabs : public Component {
public:
  static constexpr Color btn_label_col_0 = Color::Hex(0xb9c3ea), btn_label_col_1 = Color::Hex(0xfff6e0);

  std::vector<Ref<Label>> labels;
  Ref<TweenPosition> light_tween;

protected:
  void ShowTab(int num);
};
