#pragma once

#include <functional>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "fight/engine/Spell.h"

/// One of the spells to choose from before a fight.
class SpellSelection_Item : public Component {
public:
  Ref<Object> shadow, loadingIcon;
  Ref<Sprite> spellArt;
  Ref<Label> spellName, spellDescription, manaCost;
  FIELDS(SpellSelection_Item, shadow, loadingIcon, spellArt, spellName, spellDescription, manaCost, OnSelectSpell,
         OnInfo)

  UserPvpSpell spellData;

  void Set(const UserPvpSpell& spell, std::function<void(const UserPvpSpell&)> onSelect);
  void SetButtonEnable(bool value);
  /// It was chosen; when the answer takes long, a sign says so.
  void SetLoading(bool value);
  void PlayShowAnimation();
  void OnSelectSpell();
  void OnInfo();
  void OnFrame() override;

private:
  std::function<void(const UserPvpSpell&)> onSelectSpell;
  double loadingStartTime = 0;  // by the real clock
  bool inLoading = false, isButtonEnable = true;
};
