/*
 * Makes, swaps and hides the animation of a small card. Set stores the wanted id and place; Create
 * turns the wanted id into the current one, mostly after the wait in CreateDelayed. OnFrame acts
 * only when the card's visibility changes. Zones enter a shared list while they are enabled, and
 * Covers searches it.
 */
#include "ui/toolkit/effects/idle/IdleContainer.h"

#include <algorithm>

#include "engine/layout/Layout.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/effects/idle/AnimationIdleController.h"

LAYOUT_COMPONENT(IdleContainer)
LAYOUT_COMPONENT(HideParticles)

namespace {

std::vector<Ref<HideParticles>> zones;

}  // namespace

void IdleContainer::Set(int id, Vec2 artPosition, float artSize) {
  pos = artPosition;
  tempIdleId = id;
  // The animation is already fitted to art 181 wide, so this is only the rest: art 362 wide gives
  // 2.
  holderScale = artSize / 181;
  // An id that replaces another is made at once. A wait still under way needs no restart, as it
  // reads `tempIdleId` at its end.
  if (currentIdleId != 0 && currentIdleId != id) Create();
  else if (currentIdleId == 0 && creation.IsDone()) CreateSoon();  // its card became gold in sight
  Place();
}

void IdleContainer::OnEnabled() { CreateSoon(); }

void IdleContainer::OnFrame() {
  bool isStill = !AnimationIdleController::AreSmallCardsAnimated() || HideParticles::Covers(object());
  if (isStill == isHidden) return;
  isHidden = isStill;
  if (!isHidden) CreateSoon();
  else if (animIdle) animIdle->object().SetActive(false);
}

void IdleContainer::CreateSoon() {
  // Ends the earlier wait, so that two of them can't both go on to create.
  creation.Stop();
  creation = CreateDelayed();
}

Routine IdleContainer::CreateDelayed() {
  co_await Seconds{0.2};
  if (StateMachine::State() == StateMachine::GameState::Collection)
    while (first_looking_in_process) co_await NextFrame{};
  // The card may have been covered during the wait; OnFrame starts a new one when it is clear
  // again.
  if (isHidden) co_return;
  if (currentIdleId != tempIdleId || !animIdle) Create();
  else animIdle->object().SetActive(true);
  Place();
}

void IdleContainer::Create() {
  if (animIdle) animIdle->object().Destroy();
  currentIdleId = tempIdleId;
  animIdle = AnimationIdleController::SetSmallCardIdleAnimation(object(), currentIdleId);
  // Set can get here while the card is covered, and OnFrame wouldn't hide the new animation
  // without a change.
  if (animIdle && isHidden) animIdle->object().SetActive(false);
}

void IdleContainer::Place() {
  if (!animIdle) return;
  animIdle->object().position = pos;
  animIdle->object().scale = {holderScale, holderScale};
  object().position = {};
}

bool HideParticles::Covers(const Object& object) {
  return std::ranges::any_of(zones, [&](const Ref<HideParticles>& zone) {
    const Widget* area = zone ? zone->object().widget() : nullptr;
    // Tests one point, the object's own position in the zone's space, and not the whole card.
    return area && area->LocalArea().Contains(zone->object().ToLocal(object.WorldPosition()));
  });
}

void HideParticles::OnEnabled() { zones.push_back(this); }
void HideParticles::OnDisabled() {
  std::erase_if(zones, [this](const Ref<HideParticles>& zone) { return !zone || zone == this; });
}
