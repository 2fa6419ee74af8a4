#include "reward/widgets/CardGlow.h"

#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/upgrades/results/UpgradeResults.h"
#include "shell/StateMachine.h"

namespace {

bool IsLevelResultUp() {
  Ref<UIBigCardInfo> info = BuiltPanelOf<UIBigCardInfo>();
  return info && info->ui_card_level_up->IsActive();
}

}  // namespace

void LevelUpParticle::Play() {
  if (particles.empty()) particles = object().GetAllBelow<ParticleEffect>();
  for (const Ref<ParticleEffect>& effect : particles) effect->Play();
}

void LevelUpParticle::Clear() {
  for (const Ref<ParticleEffect>& effect : particles) {
    effect->Stop();
    effect->Clear();
  }
}

void NewCardGlowAnimation::Show() {
  if (!IsLevelResultUp()) return;
  glow->rate = 5;
  glow->life = 2;
  glow->Play();
}

void NewCardGlowAnimation::TurnCardGlow(float duration) {
  if (IsLevelResultUp()) TurnGlowProcess(duration, 100);
}

Routine NewCardGlowAnimation::TurnGlowProcess(float duration, float emissionRate) {
  glow->life = 0.7f;
  glow->rate = emissionRate;
  if (!glow->IsPlaying()) glow->Play();
  co_await Seconds{duration};
  glow->rate = 0;
}

void NewCardGlowAnimation::Hide() {
  StopRoutines();
  glow->Stop();
}
