/*
 * Creates a text as a child of its target, lets it spring up, then moves and fades it. The routine
 * runs on the child it animates and destroys that child at the end, so callers have nothing to
 * tidy up.
 */
#include "fight/animation/AnimationFloatingText.h"

#include <algorithm>

#include "fight/animation/Motion.h"

namespace {

constexpr struct Ink {
  std::string_view tag;
  Color color;
} kInks[] = {{"TEXT_VALUE_DAMAGE", Color::Hex(0xff6a55)},
             {"TEXT_VALUE_DAMAGE_CRIT", Color::Hex(0xffc23d)},
             {"TEXT_VALUE_HEAL", Color::Hex(0x8af07a)},
             {"TEXT_VALUE_HEAL_CRIT", Color::Hex(0xd9ff6b)},
             {"TEXT_VALUE_BLOCK", Color::Hex(0x7cb8ff)}};

}  // namespace

void AnimationFloatingText::Play(Object& target, std::string_view tag, const std::string& text, const Look& look) {
  auto ink = std::ranges::find(kInks, tag, &Ink::tag);
  // Leaves before the child is made, so an unknown tag leaves nothing behind.
  if (ink == std::end(kInks)) return;
  Object& object = target.AddChild("text");
  object.position = look.from;
  auto& label = object.Add<Label>();
  label.SetFit(Label::Fit::Free);
  label.SetFontSize(look.fontSize);
  label.SetOutline(look.fontSize > 40 ? 4 : 3);
  label.color = ink->color;
  // Keeps the text hidden during the delay; the routine makes it visible.
  label.alpha = 0;
  label.SetText(text);
  object.Add<AnimationFloatingText>().Float(label, look);
}

Routine AnimationFloatingText::Float(Ref<Label> label, Look look) {
  if (look.delay > 0) co_await Seconds{look.delay};
  label->alpha = 1;
  co_await Motion::Play(look.scaleTime, [this, look](float part) {
    float size = Mix(0.2f, look.scale, Motion::Overshoot(part));
    object().scale = {size, size};
  });
  // The drift gets what the spring leaves: 1 - 0.25 = 0.75 seconds by default. The floor of 0.01
  // keeps the length positive when the spring takes the whole time.
  co_await Motion::Play(std::max(0.01f, look.time - look.scaleTime), [this, label, look](float part) {
    object().position = Mix(look.from, look.to, Motion::Settle(part));
    // Fully visible until 0.6 of the drift, as 0.4 * 2.5 = 1; at 0.8 it is down to 0.5.
    label->alpha = std::min(1.f, (1 - part) * 2.5f);
  });
  object().Destroy();
}
