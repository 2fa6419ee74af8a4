#pragma once

#include <type_traits>
#include <vector>

#include "engine/scene/Object.h"
#include "engine/widgets/Tween.h"

/// Several things of one kind as one writes them down: `{title, icon, stars}`; single ones and whole lists mix, and
/// those that aren't there are left out.
template <class T>
class Several : public std::vector<Ref<T>> {
public:
  template <class... Items>
    requires(!(sizeof...(Items) == 1 && (std::is_same_v<std::remove_cvref_t<Items>, Several> && ...)))
  Several(Items&&... items) {
    (Take(items), ...);
  }

private:
  template <std::derived_from<T> U>
  void Take(const Ref<U>& item) {
    if (item) this->push_back(item);
  }
  template <std::derived_from<T> U>
  void Take(const std::vector<Ref<U>>& list) {
    for (const Ref<U>& item : list) Take(item);
  }
  template <std::derived_from<T> U>
  void Take(U& item) {
    this->push_back(item);
  }
};

/// Shows and hides things and plays groups of tweens, in the times and the curve that all screens share.
namespace GameTools {

// Seconds.
inline constexpr float V_anim_time = 0.35f;
inline constexpr float V_anim_time_wait = 0;
inline constexpr float anim_duration_const = 0.25f;
inline constexpr float anim_duration_const_medium = 0.5f;
inline constexpr float anim_duration_const_slow = 0.75f;

enum class AnimationSpeed { slow, medium, fast, immediate };
float GetAnimationSpeed(AnimationSpeed speed);

/// Switches an object; nothing happens when there is none or when it is switched so already.
void SetObjActive(Object* object, bool active = true);
inline void SetObjActive(Object& object, bool active = true) { SetObjActive(&object, active); }
inline void SetObjActive(const Ref<Object>& object, bool active = true) { SetObjActive(object.get(), active); }
/// The object that a component sits on.
template <std::derived_from<Component> T>
void SetObjActive(const Ref<T>& component, bool active = true) {
  SetObjActive(component ? &component->object() : nullptr, active);
}

using Tweens = Several<Tween>;

// From the very start, or back from the very end.
void PlayTweenAnimationForward(const Curve& curve, float seconds, const Tweens& tweens);
void PlayTweenAnimationForward(float seconds, const Tweens& tweens);
void PlayTweenAnimationForward(const Tweens& tweens);
void PlayTweenAnimationReverse(const Curve& curve, float seconds, const Tweens& tweens);
void PlayTweenAnimationReverse(float seconds, const Tweens& tweens);
void PlayTweenAnimationReverse(const Tweens& tweens);

// The same with each tween's own time and curve.
void JustPlayTweenAnimationForward(const Tweens& tweens);
void JustPlayTweenAnimationReverse(const Tweens& tweens);

// On from where each stands.
void ProgressTweenAnimationForward(const Tweens& tweens);
void ProgressTweenAnimationReverse(const Tweens& tweens);

// Shows a moment of them and stops them there; no finishing action runs.
void SetTweensToNull(bool is_to_start, const Tweens& tweens);
void SetTweensToFactor(float factor, const Tweens& tweens);

/// Where a value lies between two bounds, 0..1.
float GetValueBetween(float value, float min, float max);
float ValueLimits(float value, float min, float max);

/// All components of a class below an object, parents before their children, hidden ones included.
template <class T>
std::vector<Ref<T>> GetAllComponentsInChilds(const Object& root) {
  std::vector<Ref<T>> all;
  for (const auto& child : root.RawChildren()) {
    if (Ref<T> own = child->Get<T>()) all.push_back(own);
    for (Ref<T>& below : GetAllComponentsInChilds<T>(*child)) all.push_back(std::move(below));
  }
  return all;
}

}  // namespace GameTools
