/*
 * Applies one yes or no, taken from the player's rights, to a whole list of controls; the subclass
 * changes only the test.
 */
#include "staff/RevealObject.h"

#include "data/Player.h"
#include "engine/layout/Layout.h"

LAYOUT_COMPONENT(RevealObject)
LAYOUT_COMPONENT(RevealModerSettingsControls)

void RevealObject::Reveal() { SetObjects(Player::CheckRights()); }

void RevealObject::SetObjects(bool isVisible) {
  for (const Ref<Object>& control : objects) control->SetActive(isVisible);
}

void RevealModerSettingsControls::Reveal() {
  constexpr int kSupport = 2;
  SetObjects(Player::rights == kSupport);
}
