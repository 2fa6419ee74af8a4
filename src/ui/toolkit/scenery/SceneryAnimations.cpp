/*
 * Small random effects for scenery, most of them driven by Chance. The bird keeps the time of its
 * next flight and hands each crossing to a position tween, while the star picks new values every
 * frame. The others act on being enabled or disabled, or when the language changes.
 */
#include "ui/toolkit/scenery/SceneryAnimations.h"

#include <algorithm>

#include "base/Random.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "engine/system/Console.h"
#include "engine/widgets/Widget.h"
#include "text/VUI_Localization.h"

LAYOUT_COMPONENT(VUI_bird_animation)
LAYOUT_COMPONENT(VUI_star_blinking)
LAYOUT_COMPONENT(VUI_random_tweens)
LAYOUT_COMPONENT(VUI_LocateRealm)
LAYOUT_COMPONENT(VUI_destroy_on_deactivation)

namespace {

constexpr float kBesideScreen = 700, kHeights = 1000;

float Chance() { return static_cast<float>(Random::Value()); }

}  // namespace

double VUI_bird_animation::Delay() const { return Random::Between(delay_min, delay_max); }

void VUI_bird_animation::OnCreated() {
  // Waits out of sight until the first flight.
  object().position.x = kBesideScreen;
  next = Clock::Now() + Delay();
}

void VUI_bird_animation::OnFrame() {
  if (Clock::Now() < next) return;
  // With the defaults a crossing takes between 2.5 and 5 seconds.
  float seconds = bird_time * (1 - bird_time_random * Chance());
  // The flight's own time is included, so the pause is counted from its end.
  next = Clock::Now() + seconds + Delay();

  bool fliesRight = Chance() > 0.5f;
  object().scale = {fliesRight ? -1.f : 1.f, 1};
  object().position = {fliesRight ? -kBesideScreen : kBesideScreen, (Chance() - 0.5f) * kHeights};
  // Ends on the opposite side; a bird_y_random of 1000 shifts the height by up to 500 either way.
  Vec2 end{-object().position.x, object().position.y + bird_y + bird_y_random * (Chance() - 0.5f)};
  TweenPosition::Begin(object(), seconds, end);
}

void VUI_star_blinking::OnFrame() {
  if (Scale_random > 0) {
    // 0.05 gives a scale between 0.95 and 1.05.
    float scale = 1 + Scale_random * (Chance() - 0.5f) * 2;
    object().scale = {scale, scale};
  }
  Widget* widget = object().widget();
  // With both settings neutral the alpha is left alone, so something else may control it.
  if (widget && (Alpha_random > 0 || Alpha_random_max < 1))
    widget->alpha = std::max(0.f, Alpha_random_max - Chance() * Alpha_random);
}

void VUI_random_tweens::OnEnabled() {
  // Only the first showing scatters the tweens; later ones leave them as they are.
  if (Is_inited) return;
  Is_inited = true;
  for (Ref<Tween> tween : {Ref<Tween>(object().Get<TweenPosition>()), Ref<Tween>(object().GetBelow<TweenRotation>()),
                           Ref<Tween>(object().Get<TweenAlpha>())}) {
    if (!tween) continue;
    tween->Restart();
    tween->SetFactor(Chance());
  }
}

void VUI_LocateRealm::OnFrame() {
  int code = VUI_Localization::currentLangCode();
  // Sets the text only when the code differs from the one last shown.
  if (code == shown) return;
  shown = code;
  if (Ref<Label> label = object().Get<Label>()) label->SetText(VUI_Localization::currentLangNativeName());
}

void VUI_destroy_on_deactivation::OnDisabled() {
  if (!Delete_on_disable) return;
  Console::Log(object().name + "   True");
  object().Remove(*this);
}
