/*
 * Checks how music and effects share the speakers: the music steps back for a reward, equal
 * effects at one moment merge, and a fade leaves later effects alone.
 */
#include <gmock/gmock.h>

#include "World.h"
#include "shell/AudioManager.h"

namespace {

struct Concert : World {
  // As a member this is made before the constructor's body runs, so the manager is already in the
  // scene when its sounds are loaded.
  AudioManager& audio = root.AddChild("Audio").Add<AudioManager>();
  Concert() {
    AudioManager::InitStatic();
    while (!AudioManager::IsLoaded()) Frames(1);
  }
};

}  // namespace

TEST(Sound, TheMusicMakesRoomForARewardButNotOnItsScreen) {
  Concert concert;
  for (auto [music, part] : {std::pair{AudioList::BackgroundMain, 0.25f}, {AudioList::BackgroundReward, 1.f}}) {
    AudioManager::PlayBackground(concert.audio, music);
    concert.Run(3);
    float loud = concert.audio.MusicVolume();
    EXPECT_GT(loud, 0);
    AudioManager::Play(AudioList::RewardBossWin);
    concert.Run(0.8);
    // The main music falls to a quarter within 0.8 seconds; the reward's own music keeps its
    // volume.
    EXPECT_NEAR(concert.audio.MusicVolume(), loud * part, 0.01f) << music;
    concert.Run(2);
    EXPECT_FLOAT_EQ(concert.audio.MusicVolume(), loud) << music;
  }
}

TEST(Sound, ManyAtOnceAreOne) {
  Concert concert;
  for (int card = 0; card < 4; ++card) AudioManager::Play(AudioList::RewardCardExp);
  EXPECT_EQ(concert.audio.EffectsPlaying(), 1);
  concert.Run(0.1);
  AudioManager::Play(AudioList::RewardCardExp);
  EXPECT_EQ(concert.audio.EffectsPlaying(), 2);
}

TEST(Sound, OneThatFollowsAFadedOneIsHeardToItsEnd) {
  Concert concert;
  AudioManager::Play(AudioList::Coin);
  AudioManager::DumpOnlyEffects(0.1);
  // The longer fade is still running when the next sound starts at 0.2 seconds, and must not
  // silence it.
  AudioManager::DumpOnlyEffects(0.3);
  concert.Run(0.2);
  AudioManager::Play(AudioList::RewardBossWin);
  concert.Run(1);
  EXPECT_EQ(concert.audio.EffectsPlaying(), 1);
}
