#include "fight/screen/table/UIFightHelpText.h"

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
constexpr int kLine = 36;  // units high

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
  if (in == isShown) return;
  isShown = in;
  object().SetActive(true);
  auto& slide = object().GetOrAdd<TweenPosition>();
  slide.from = {0, lineStep > 0 ? -150.f : 150.f};
  slide.to = {};
  slide.duration = 0.2f;
  slide.curve = Curves::Get("fast_to_slow");
  slide.onFinish.Set([this] { object().SetActive(isShown); });
  in ? slide.PlayForward() : slide.PlayReverse();
}

void FightHelpPanel::ShowCard(const Descriptions& descriptions, const DataPool::CardDataShort& shown) {
  Slide(true);
  auto step = static_cast<float>(lineStep);
  Vec2 place{kLeft, lineStep > 0 ? kTop : -kTop};
  int lines = 0;
  auto next = [&] { return place + Vec2{0, step * static_cast<float>(lines++)}; };

  const auto& [attack, skill] = descriptions;
  Show(text, skill ? skill->description : "", place);
  if (skill) ++lines;
  Show(text_attack, attack ? attack->description : "", next());
  bool isMelee = attack && attack->icon_index == CardDescription::CloseAttack;
  attack_melee->SetActive(isMelee);
  attack_range->SetActive(!isMelee);

  Show(text_crit, shown.evolution < 1 ? "" : Crit::GetCritDescription(shown, false), place);
  if (!text_crit->Text().empty()) {
    text_crit->object().position = next();
    int icon = Crit::GetCritIcon(shown);
    if (std::string art = ArtCollection::GetCritIcon(icon); !art.empty()) sprite_crit->SetArt(art);
    sprite_crit->object().position.x = icon == kMirrorIcon ? -25 : -23;
  }
  text_mana->SetText(Format("+{0}", shown.quality));
  sprite_mana->SetActive(shown.quality != 0);
  text_mana->SetActive(shown.quality != 0);
  stringsAligner->position = {0, -step / 2 * static_cast<float>(lines - 1)};
  infoSprite->SetActive(true);
  card = shown;
}

void FightHelpPanel::ShowSpell(const std::string& description, int manaCost) {
  Slide(true);
  Show(text, description, {kLeft, 0}, 2 * kLine);
  stringsAligner->position = {};
  text_attack->SetActive(false);
  text_crit->SetActive(false);
  text_mana->SetActive(true);
  text_mana->SetText(std::to_string(manaCost));
  sprite_mana->SetActive(true);
  infoSprite->SetActive(false);
  card.reset();
}

// Both ---------------------------------------------------------------------------------------------------------------

void UIFightHelpText::ShowMy(const FightHelpPanel::Descriptions& descriptions, const DataPool::CardDataShort& card) {
  help_my->ShowCard(descriptions, card);
}

void UIFightHelpText::ShowEnemy(const FightHelpPanel::Descriptions& descriptions, const DataPool::CardDataShort& card) {
  help_enemy->ShowCard(descriptions, card);
  help_enemy->infoSprite->SetActive(FightKind::Current().traits.showsEnemyCardInfo);
}

void UIFightHelpText::ShowMySpell(const std::string& description, const FightSpellData* data) {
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
