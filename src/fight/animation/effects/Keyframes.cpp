/*
 * Plays a small animation written as lists of numbers. The lists are parsed once on creation, when
 * the layout's pose is noted too; each pose is then computed afresh from that one and the time
 * passed, so errors don't add up. Enabling the part starts it over.
 */
#include "fight/animation/effects/Keyframes.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "engine/widgets/Widget.h"

LAYOUT_COMPONENT(Keyframes)

namespace {

std::vector<float> Numbers(const std::string& text) {
  std::vector<float> numbers;
  char* end = nullptr;
  for (const char* at = text.c_str();; at = end) {
    // Stops at the first text that isn't a number, the end of the string included, and keeps what
    // was read before it.
    float number = std::strtof(at, &end);
    if (end == at) return numbers;
    numbers.push_back(number);
  }
}

float At(const std::vector<float>& keys, float part, float without) {
  if (keys.empty()) return without;
  // Keys 0 1 1 0 at part 0.25 give step 0.75, three quarters from the first key to the second. At
  // part 1 the index is the last key, and the limit below keeps its neighbour inside the list.
  float step = part * static_cast<float>(keys.size() - 1);
  auto index = static_cast<std::size_t>(step);
  return Mix(keys[index], keys[std::min(index + 1, keys.size() - 1)], step - static_cast<float>(index));
}

}  // namespace

void Keyframes::OnCreated() {
  // The two empty lists are x and y, filled from the pairs below.
  keys = {{}, {}, Numbers(turn), Numbers(swell), Numbers(tall), Numbers(show)};
  std::vector<float> places = Numbers(move);
  for (std::size_t i = 0; i < places.size(); ++i) (i % 2 ? keys.y : keys.x).push_back(places[i]);
  rest = {object().position, object().scale, object().rotation.z, object().widget() ? object().widget()->alpha : 1};
}

void Keyframes::OnEnabled() {
  passed = 0;
  Pose();
}

void Keyframes::OnFrame() {
  // The last pose has been set by then, as the part is capped at 1.
  if (!repeat && passed >= wait + time) return;
  passed += static_cast<float>(Clock::Delta());
  Pose();
}

void Keyframes::Pose() {
  // Held at 0 during the wait. Without a time it is 1, which shows the last keys, or the first
  // ones when repeating.
  float part = time > 0 ? std::max(0.f, passed - wait) / time : 1;
  part = repeat ? part - std::floor(part) : std::min(part, 1.f);
  float size = At(keys.swell, part, 1);
  object().position = rest.position + Vec2{At(keys.x, part, 0), At(keys.y, part, 0)};
  object().rotation.z = rest.angle + At(keys.turn, part, 0);
  object().scale = rest.scale * Vec2{size, size * At(keys.tall, part, 1)};
  if (Widget* widget = object().widget()) widget->alpha = rest.alpha * At(keys.show, part, 1);
}
