#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "engine/scene/Object.h"

/// Fingers and keys. A touch is told to the components of the topmost object with a `Collider` under it: pressed, then
/// tapped when it was lifted in place or dragged when it moved on; all before that frame's first step. On Linux the
/// mouse is the finger, the wheel scrolls, Escape is the back key.
///
/// Who goes on tapping in one place means nothing that has just come there, and buys nothing twice at one price. A tap
/// there counts
/// - on what costs something: 0.9 s after the last tap, and 0.6 s after it came, or 0.4 s if the last tap was on it too
/// - on what picks one of several: 0.6 s after the last tap, and after it came
/// - on anything else that is new, also on the next price in the same coin after a purchase: 0.6 s after the last tap
///   and 0.4 s after it came, or 0.9 s after it came
/// - on a close or back button: 0.4 s after it came, or at once if the last button tapped was one too
/// A tap that slips a little is no pause. Wherever the finger comes from, it pays no price that has just come where
/// another button lay.
namespace Touch {

/// The object touched last, also after the finger left; none when nothing was under it.
Ref<Object> LastTouched();
/// The object that has the attention: the last one tapped; a text input keeps the keyboard by it.
Ref<Object> Selected();
void Select(Ref<Object> object);

/// In scene units.
Vec2 Place();
Vec2 PlaceInPixels();
int Count();
std::vector<Vec2> PlacesInPixels();

/// What lies under the fingers has changed by itself: they tap nothing when they leave.
void LetGo();

bool IsHeld();
bool WentDown();  // in this frame
bool BackKey();   // in this frame
int KeyDeed();    // the last key, as `Cause` counts it
bool SpaceKey();

/// The seconds in which a player could see something.
double Now();
/// A button whose price came less than 0.6 s ago where another one lay: the finger may be on its way to that one.
/// Elsewhere who taps so soon knows the way.
bool IsUnexpected(const Ref<Object>& object, Vec2 pixel);

/// Pixels that a finger may move and still tap, on a screen 568 pixels high; it grows with the screen.
inline float dragThreshold = 6;

/// What the window, or a test, reports; counted in the next frame.
void ReportDown(Vec2 pixel, int finger = 0);
void ReportMove(Vec2 pixel, int finger = 0);
void ReportUp(Vec2 pixel, int finger = 0);
void ReportWheel(float steps);
void ReportKey(std::string_view key);  // "back", "space", "backspace", "enter", "left", "right", "delete"
void ReportText(std::string_view text);

/// Somebody writes: the device shows its keyboard.
bool WantsKeyboard();

/// The topmost object under a place in pixels.
Ref<Object> Hit(Vec2 pixel);

/// Tells this frame's touches; called by the scene's frame.
void Deliver();

}  // namespace Touch
