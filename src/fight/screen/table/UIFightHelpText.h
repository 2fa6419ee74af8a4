#pragma once

#include <array>
#include <optional>
#include <string>

#include "data/CardDescription.h"
#include "data/DataPool.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Tween.h"

struct FightSpellData;

/// One side's description: lines for the attack, the skill and the critical, and the mana. It slides in over that
/// side's bar.
class FightHelpPanel : public Component {
public:
  Ref<Object> stringsAligner;
  Ref<Label> text, text_attack, text_crit, text_mana;
  Ref<Sprite> sprite_crit, sprite_mana, attack_melee, attack_range, infoSprite;
  FIELDS(FightHelpPanel, stringsAligner, text, text_attack, text_crit, text_mana, sprite_crit, sprite_mana,
         attack_melee, attack_range, infoSprite, lineStep)

  /// The next line stands this far above the last one; below it in the upper panel.
  int lineStep = 36;
  std::optional<DataPool::CardDataShort> card;  // whose full information the button opens

  using Descriptions = std::array<std::optional<CardDescription>, 2>;
  void ShowCard(const Descriptions& descriptions, const DataPool::CardDataShort& card);
  void ShowSpell(const std::string& description, int manaCost);
  void Slide(bool in);
  void OnCreated() override;

private:
  int ShowLine(const Ref<Label>& line, const std::string& description, int at);
  bool isShown = false;
};

/// What a chosen card or spell can do, in words: below for the lower side, above for the upper one.
class UIFightHelpText : public Component {
public:
  Ref<FightHelpPanel> help_my, help_enemy;
  FIELDS(UIFightHelpText, help_my, help_enemy, ShowInfoMy, ShowInfoEnemy)

  void ShowMy(const FightHelpPanel::Descriptions& descriptions, const DataPool::CardDataShort& card);
  void ShowEnemy(const FightHelpPanel::Descriptions& descriptions, const DataPool::CardDataShort& card);
  void ShowMySpell(const std::string& description, const FightSpellData* data);
  void ShowEnemySpell(const std::string& description, const FightSpellData* data);
  void HideMy() { help_my->Slide(false); }
  void HideEnemy() { help_enemy->Slide(false); }
  void ShowInfoMy() { ShowInfo(*help_my); }
  void ShowInfoEnemy();

private:
  void ShowInfo(const FightHelpPanel& panel);
};
