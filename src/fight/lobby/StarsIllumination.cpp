/*
 * Animates one star by way of a shared glow tween. Each Play method first stops the routine that
 * may still run and puts the glow out, then starts its own, which sets the glow's strength and
 * duration afresh because the others leave different values behind. Place lays out a whole row and
 * settles it without animation.
 */
#include "fight/lobby/StarsIllumination.h"

#include "net/Raised.h"
#include "shell/AudioManager.h"

void StarsIllumination::OnCreated() {
  star_emission->from = 0;
  star_gold_scale->from = star_object_scale->from = {0, 0};
  star_gold_scale->curve = star_object_scale->curve = Curves::Get("jumping");
  star_emission->ToStart();
}

void StarsIllumination::ResetAll() {
  StopRoutines();
  star_emission->ToStart();
}

void StarsIllumination::PlayHalfEmission() {
  ResetAll();
  HalfEmission();
}

Routine StarsIllumination::HalfEmission() {
  Raised busy{in_process};
  AudioManager::Play(AudioList::RewardArenaStarIncLight);
  star_emission->to = 0.5f;
  star_emission->duration = 0.1f;
  star_emission->Restart();
  // Matches the glow's duration, so it turns back exactly at its half-strength peak.
  co_await Seconds{0.1};
  star_emission->Restart(false);
}

void StarsIllumination::PlayNewStar() {
  ResetAll();
  NewStar();
}

Routine StarsIllumination::NewStar() {
  Raised busy{in_process};
  AudioManager::Play(AudioList::RewardArenaStarInc);
  star_emission->to = 1;
  star_emission->duration = 0.4f;
  star_emission->Restart();
  co_await Seconds{0.4};
  // The golden star appears when the glow is at its fullest, which hides the switch; the glow then
  // goes out at once and leaves the pop to be seen.
  star_gold->SetActive(true);
  particle_explosion->Play();
  star_gold_scale->Restart();
  star_emission->ToStart();
}

void StarsIllumination::PlayRemoveStar() {
  ResetAll();
  RemoveStar();
}

Routine StarsIllumination::RemoveStar() {
  Raised busy{in_process};
  AudioManager::Play(AudioList::RewardArenaStarDec);
  star_emission->from = 0;
  star_emission->to = 1;
  star_emission->duration = 0.5f;
  star_emission->Restart();
  co_await Seconds{0.5};
  star_gold->SetActive(false);
  star_emission->Restart(false);
  // The wind is moved to the star each time, since the star may have been placed elsewhere since.
  particle_wind->object().SetWorldPosition(star_gold->WorldPosition());
  particle_wind->Play();
}

// With 5 stars, 3 places and 2 held, the first two are golden, the third is empty and the last two
// are hidden.
void StarsIllumination::Place(const std::vector<Ref<StarsIllumination>>& stars, const std::vector<Vec2>& places,
                              int held) {
  for (std::size_t i = 0; i < stars.size(); ++i) {
    stars[i]->SetActive(i < places.size());
    if (i < places.size()) stars[i]->object().position = places[i];
    stars[i]->SetStarState(static_cast<int>(i) < held);
    stars[i]->ResetAll();
  }
}
