/*
 * Finds effect templates by tag, builds them and destroys them when their time is over. What Spawn
 * makes is also handed to FightAnimation, which can end it earlier.
 */
#include "fight/animation/effects/FightEffect.h"

#include <algorithm>

#include "base/Random.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "fight/animation/FightAnimation.h"

bool FightEffect::Exists(const char* layout, std::string_view tag) {
  const std::vector<std::string>& tags = Layout::Templates(layout);
  return std::ranges::find(tags, tag) != tags.end();
}

std::string FightEffect::OrAny(const char* layout, std::string_view tag) {
  if (Exists(layout, tag)) return std::string(tag);
  const std::vector<std::string>& tags = Layout::Templates(layout);
  return tags.empty() ? "" : tags[Random::Below(static_cast<int>(tags.size()))];
}

Object& FightEffect::Spawn(Object& parent, const char* layout, std::string_view tag, float seconds,
                           const std::function<void(Object&)>& prepare) {
  Object& effect = Layout::Make(parent, layout, tag, prepare);
  // Without a lifetime no countdown is added, and the caller has to end the effect.
  if (seconds > 0) DestroyAfter(effect, seconds);
  FightAnimation::Collect(effect);
  return effect;
}

// A second call replaces the time left rather than adding to it. With 0 the object goes on its
// next frame.
void FightEffect::DestroyAfter(Object& object, float seconds) { object.GetOrAdd<FightEffect>().left = seconds; }

void FightEffect::OnFrame() {
  left -= static_cast<float>(Clock::Delta());
  if (left <= 0) object().Destroy();
}
