#pragma once

#include "engine/scene/Object.h"

namespace AnimationBonusXP {

/// A badge that says that experience counts three times; it is gone after a second.
void ShowTripleXP(Object& target, Vec2 position, float size = 1);

}  // namespace AnimationBonusXP
