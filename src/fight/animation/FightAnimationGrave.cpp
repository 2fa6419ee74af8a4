/*
 * Maps the view of a fallen card to one grave effect, put down if CheckTarget says that the card
 * can rise and taken away when it comes back.
 */
#include "fight/animation/FightAnimationGrave.h"

#include "fight/animation/CardIds.h"
#include "fight/animation/effects/FightEffect.h"
#include "fight/screen/cards/UIFightCard.h"

bool FightAnimationGrave::CheckTarget(const UIFightCard& target) {
  using namespace CardIds;
  bool copiesPhoenix = (target.ID() == Alchemist || target.ID() == TwoFaced) && target.GetUniqueId() == Phoenix;
  return target.Skill() > 0 && (target.ID() == Phoenix || copiesPhoenix);
}

void FightAnimationGrave::Create(const Ref<UIFightCard>& target) {
  if (!target || !CheckTarget(*target)) return;
  // Takes away a grave already there, which would otherwise stay on the table with nothing
  // pointing to it.
  Destroy(target);
  graves[target.get()] = FightEffect::Spawn(target->object(), FightEffect::kMarks, "grave", 0);
}

// Whatever the card's skill reads by now: rising uses it up.
void FightAnimationGrave::Destroy(const Ref<UIFightCard>& target) {
  if (auto found = graves.extract(target.get()); found && found.mapped()) found.mapped()->Destroy();
}
