/*
 * Puts into words what a chosen card or spell does, on one sliding panel for each side.
 * UIFightHelpText picks the panel; the panel slides in, fills its labels and keeps in card whose
 * full information ShowInfo may open. ShowCard stacks its texts with ShowLine, which returns the
 * next free line, while ShowSpell takes one text of double height and forgets the card.
 */
#include "fight/screen/table/UIFightHelpText.h"

#include <algorithm>
#include <utility>

#include "base/Format.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "data/ArtCollection.h"
#include "fight/engine/Crit.h"
#include "fight/screen/FightKind.h"
#include "fight/screen/cards/FightCardData.h"
#include "fight/screen/table/FightFacts.h"
#include "shell/AudioManager.h"

namespace {

constexpr float kLeft = -166, kTop = -4;
constexpr int kMirrorIcon = 3;
constexpr int kLine = 36, kLinesAtFullSize = 3;  // units high

void Show(const Ref<Label>& line, const std::string& text, Vec2 place, int height = kLine) {
  line->SetActive(!text.empty());
  line->object().position = place;
  line->SetHeight(height);
  line->SetText(text);
}

}  // namespace

// One side -----------------------------------------------------------------------------------------------------------

void FightHelpPanel::OnCreated() { object().SetActive(false); }

void FightHelpPanel::Slide(bool in) {
  // ShowCard and ShowSpell call this each time, so a panel already in place must not slide again.
  if (in == isShown) return;
  isShown = in;
  // What sticks to the edge must find it while the panel is in its place.
  Vec2 place = std::exchange(object().position, {});
  object().SetActive(true);
  object().position = place;
  auto& slide = object().GetOrAdd<TweenPosition>();
  // The sign of lineStep tells the side: the lower panel comes from below, the upper one from
  // above.
  slide.from = {0, lineStep > 0 ? -150.f : 150.f};
  slide.to = {};
  slide.duration = 0.2f;
  slide.curve = Curves::Get("fast_to_slow");
  // Reads isShown when the slide ends, so a panel called back halfway stays active.
  slide.onFinish.Set([this] { object().SetActive(isShown); });
  in ? slide.PlayForward() : slide.PlayReverse();
}

/// A text that one line would make small takes two.
int FightHelpPanel::ShowLine(const Ref<Label>& line, const std::string& description, int at) {
  constexpr float kSmallest = 0.85f;
  auto step = static_cast<float>(lineStep);
  Vec2 place{kLeft, (lineStep > 0 ? kTop : -kTop) + step * static_cast<float>(at)};
  Show(line, description, place);
  // An empty text takes up no line, and the next one closes the gap.
  if (description.empty()) return at;

  // The room is read before the fit is freed, the text's own width after. With a room of 300, a
  // text of 360 counts as 306 and takes two lines; one of 350 counts as 297.5 and shrinks into
  // one.
  int room = line->Width();
  line->SetFit(Label::Fit::Free);
  bool isLong = static_cast<float>(line->Width()) * kSmallest > static_cast<float>(room);
  line->SetFit(Label::Fit::Shrink);
  if (!isLong) return at + 1;
  // Centred between its two lines: with a step of 36 and at 0, y moves from -4 to 14.
  Show(line, description, place + Vec2{0, step / 2}, 2 * kLine);
  return at + 2;
}

void FightHelpPanel::ShowCard(const Descriptions& descriptions, const DataPool::CardDataShort& shown) {
  Slide(true);
  const auto& [attack, skill] = descriptions;
  int lines = ShowLine(text, skill ? skill->description : "", 0);
  lines = ShowLine(text_attack, attack ? attack->description : "", lines);
  bool isMelee = attack && attack->icon_index == CardDescription::CloseAttack;
  attack_melee->SetActive(isMelee);
  attack_range->SetActive(!isMelee);

  lines = ShowLine(text_crit, shown.evolution < 1 ? "" : Crit::GetCritDescription(shown, false), lines);
  if (!text_crit->Text().empty()) {
    int icon = Crit::GetCritIcon(shown);
    if (std::string art = ArtCollection::GetCritIcon(icon); !art.empty()) sprite_crit->SetArt(art);
    sprite_crit->object().position.x = icon == kMirrorIcon ? -25 : -23;
  }
  text_mana->SetText(Format("+{0}", shown.quality));
  sprite_mana->SetActive(shown.quality != 0);
  text_mana->SetActive(shown.quality != 0);
  float size = lines > kLinesAtFullSize ? 0.8f : 1;
  stringsAligner->scale = {size, size};
  // Keeps the left edge in place and centres the stack. Four lines at 0.8 with a step of 36 give x
  // = -33.2 and y = -43.2.
  stringsAligner->position = {kLeft * (1 - size),
                              -size * static_cast<float>(lineStep) / 2 * static_cast<float>(lines - 1)};
  infoSprite->SetActive(true);
  card = shown;
}

void FightHelpPanel::ShowSpell(const std::string& description, int manaCost) {
  Slide(true);
  Show(text, description, {kLeft, 0}, 2 * kLine);
  stringsAligner->position = {};
  stringsAligner->scale = {1, 1};
  text_attack->SetActive(false);
  text_crit->SetActive(false);
  text_mana->SetActive(true);
  text_mana->SetText(std::to_string(manaCost));
  sprite_mana->SetActive(true);
  infoSprite->SetActive(false);
  // Without a card, ShowInfo does nothing.
  card.reset();
}

// Both ---------------------------------------------------------------------------------------------------------------

void UIFightHelpText::ShowMy(const FightHelpPanel::Descriptions& descriptions, const DataPool::CardDataShort& card) {
  help_my->ShowCard(descriptions, card);
}

void UIFightHelpText::ShowEnemy(const FightHelpPanel::Descriptions& descriptions, const DataPool::CardDataShort& card) {
  help_enemy->ShowCard(descriptions, card);
  // Must follow ShowCard, which has just switched infoSprite on.
  help_enemy->infoSprite->SetActive(FightKind::Current().traits.showsEnemyCardInfo);
}

void UIFightHelpText::ShowMySpell(const std::string& description, const FightSpellData* data) {
  // Without data the panel stays as it was.
  if (data) help_my->ShowSpell(description, data->manaCost);
}

void UIFightHelpText::ShowEnemySpell(const std::string& description, const FightSpellData* data) {
  if (data) help_enemy->ShowSpell(description, data->manaCost);
}

void UIFightHelpText::ShowInfoEnemy() {
  if (FightKind::Current().traits.showsEnemyCardInfo) ShowInfo(*help_enemy);
}

void UIFightHelpText::ShowInfo(const FightHelpPanel& panel) {
  if (!panel.card) return;
  PlayClick();
  UIBigCardInfo::Show(*panel.card);
}
