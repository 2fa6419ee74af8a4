#pragma once

#include <functional>

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Tween.h"
#include "fight/engine/Spell.h"

/// A scroll that unrolls over the table when a spell is revealed: what it does, and who casts it.
class SpellIntroduction : public Component {
public:
  bool withManaCost = true;
  float widthDelta = 0, maxScrollWidth = 556, minScrollWidth = 80;
  Curve curve = Curves::Get("fast_to_slow");
  Ref<Object> scroll, manaCost;
  Ref<Panel> scrollPanel;
  Ref<Sprite> spellArt, rod_left, rod_right;
  Ref<Label> spellName, spellDescription, mana, owner;
  FIELDS(SpellIntroduction, withManaCost, widthDelta, maxScrollWidth, minScrollWidth, scroll, manaCost, scrollPanel,
         spellArt, rod_left, rod_right, spellName, spellDescription, mana, owner, OnSkip)

  /// The player hasn't switched the scrolls off.
  static bool IsWanted();
  /// `skip` is what a tap does, once the player has seen this spell's scroll to the end.
  void Show(const UserPvpSpell& spell, float duration, std::function<void()> skip);
  void SetVisible(bool visible);
  void OnSkip();
  void OnCreated() override { scroll->SetActive(false); }

private:
  void SetOwner(const UserPvpSpell& spell);
  void ResizeScroll(float width);
  void ResetScroll() { ResizeScroll(minScrollWidth); }
  Routine RevealScroll(float duration);

  int spellId = 0;  // 0: none yet
  std::function<void()> skipAction;
};
