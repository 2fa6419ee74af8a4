/*
 * Keeps one effect alive at a time: Next and Prev step an index round the table, and Spawn
 * destroys the last object and makes the one the index names. FireBall types fly, the others play
 * where they stand.
 */
#include "app/debug/TestEffects.h"

#include <algorithm>

#include "engine/layout/Layout.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Touch.h"
#include "engine/widgets/Tween.h"
#include "shell/StateMachine.h"

namespace {

/// A template of `TestEffects.xml`.
struct Prefab {
  const char* name;
  TestEffects::TypeOfEffects type;
};
using enum TestEffects::TypeOfEffects;
constexpr Prefab kPrefabs[] = {{"fireball", FireBall}, {"frostbolt", FireBall}, {"explosion", AOE}, {"healing", AOE}};
constexpr int kCount = std::size(kPrefabs);
constexpr float kFlight = 0.8f;  // seconds

}  // namespace

void TestEffects::OnCreated() {
  // The field may hold a number outside the table, so it is brought into 0 to 3 before it serves
  // as an index.
  current = std::clamp(FirstFortTest, 0, kCount - 1);
  Spawn();
}

void TestEffects::OnFrame() {
  if (Touch::SpaceKey()) Spawn();
}

void TestEffects::Spawn() {
  if (currentGo) currentGo->Destroy();
  const Prefab& prefab = kPrefabs[current];
  Object& anchor = prefab.type == FireBall ? *Bottom : *Middle;
  currentGo = Layout::Make(anchor, "TestEffects", prefab.name);
  caption->SetText(prefab.name);
  for (const Ref<ParticleEffect>& particles : currentGo->GetAllBelow<ParticleEffect>()) particles->Play();
  if (prefab.type != FireBall) return;

  auto& flight = currentGo->Add<TweenPosition>();
  flight.from = {};
  flight.to = Target->position - anchor.position;
  flight.duration = kFlight;
  flight.Restart();
}

void TestEffects::Next() {
  current = (current + 1) % kCount;
  Spawn();
}

void TestEffects::Prev() {
  // Adding kCount first keeps the remainder from going negative: from 0, (0 + 4 - 1) % 4 gives 3,
  // the last effect.
  current = (current + kCount - 1) % kCount;
  Spawn();
}

void TestEffects::BackToGame() { StateMachine::SetState(GameState::MainMenu); }
