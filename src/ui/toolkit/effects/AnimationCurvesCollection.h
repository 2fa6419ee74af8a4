#pragma once

#include "engine/widgets/Tween.h"

/// The curves that all screens share. Their shapes stand in `Curves`.
namespace AnimationCurvesCollection {

/// Begins and ends gently.
inline Curve Normal() { return Curves::Get("Normal"); }
inline Curve FastToSlow() { return Curves::Get("fast_to_slow"); }
/// Overshoots its end a little and comes back.
inline Curve Jumping() { return Curves::Get("jumping"); }
/// From 0 to 1, then swings about 0 and comes to rest there.
inline Curve Tremor() { return Curves::Get("tremor"); }
/// The same with more and quicker swings.
inline Curve Tremor_v02() { return Curves::Get("tremor_v02"); }
/// Quickly out to 1, a moment there, and back to 0.
inline Curve Evade() { return Curves::Get("evade"); }

}  // namespace AnimationCurvesCollection
