/*
 * Plays sounds against a clock that is moved by hand, so positions and ends can be checked without
 * waiting in real time. Wait moves the clock first and then ticks the sound system, and the tests
 * compare a source's time with the sum of the waits since its start. Where a device is opened,
 * SDL's dummy driver takes the place of real hardware.
 */
#include "engine/system/Sound.h"

#include <gmock/gmock.h>

#include "engine/scene/Clock.h"
#include "engine/system/Files.h"

namespace {

void Wait(double seconds) {
  Clock::Advance(seconds);
  Sound::Tick();
}

}  // namespace

/// The same with and without a device: times and ends belong to the clock.
class SoundTimes : public testing::TestWithParam<bool> {};
INSTANTIATE_TEST_SUITE_P(Device, SoundTimes, testing::Bool());

TEST_P(SoundTimes, RunEndPauseAndJump) {
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  Clock::SetManual();
  if (GetParam()) ASSERT_TRUE(Sound::Open());
  auto coin = SoundClip::Load("SoundBoundles/Bundle/Coin");
  auto music = SoundClip::Load("SoundBoundles/Bundle/background_main_1");
  ASSERT_TRUE(coin && music);
  EXPECT_EQ(SoundClip::Load("SoundBoundles/Bundle/none"), nullptr);
  EXPECT_NEAR(coin->length(), 0.5, 0.01);

  // The start lies 1 s ahead: after 0.9 s the source already counts as playing but stands at 0,
  // after 1.2 s it is at 0.2, and after 1.6 s it is past the clip's 0.5 s.
  SoundSource effect;
  effect.SetClip(coin);
  effect.PlayAfter(1);
  Wait(0.9);
  EXPECT_TRUE(effect.isPlaying());
  EXPECT_EQ(effect.time(), 0);
  Wait(0.3);
  EXPECT_NEAR(effect.time(), 0.2, 1e-6);
  Wait(0.4);
  EXPECT_FALSE(effect.isPlaying());
  effect.SetTime(0.4);
  effect.Play();
  Wait(0.2);
  EXPECT_FALSE(effect.isPlaying());

  SoundSource background;
  background.SetLoop(true);
  background.SetClip(music);
  background.SetTime(20);
  background.Play();
  Wait(2);
  Sound::SetPaused(true);
  // Paused time must not count: 20 + 2 stays 22. The wait of one whole length further down then
  // brings the loop round to 22 again.
  Wait(100);
  EXPECT_NEAR(background.time(), 22, 1e-6);
  Sound::SetPaused(false);
  Wait(music->length());
  EXPECT_TRUE(background.isPlaying());
  EXPECT_NEAR(background.time(), 22, 1e-6);
  background.SetVolume(0.5f);
  Sound::SetMasterVolume(0);
  Sound::Close();
  EXPECT_TRUE(background.isPlaying());
  background.Stop();
  EXPECT_EQ(background.time(), 0);
}

TEST(Sound, PlaysManyAtOnceAndSurvivesAClipLeftBehind) {
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  Clock::SetManual();
  ASSERT_TRUE(Sound::Open());
  std::vector<std::unique_ptr<SoundSource>> sources;
  for (int i = 0; i < 42; ++i) {
    auto& source = sources.emplace_back(std::make_unique<SoundSource>());
    source->SetClip(SoundClip::Load(i % 2 ? "SoundBoundles/Bundle/Coin" : "SoundBoundles/Bundle/background_loader"));
    source->SetTime(0.1 * (i % 4));
    source->SetLoop(i % 3 == 0);
    source->Play();
  }
  Wait(0.3);
  sources.erase(sources.begin(), sources.begin() + 20);
  // The last source has i = 41, so it is Coin from 0.1 without a loop: at 0.4 it still plays, at
  // 0.7 it is over.
  EXPECT_TRUE(sources.back()->isPlaying());
  Wait(0.3);
  EXPECT_FALSE(sources.back()->isPlaying());
}

TEST(Sound, IsNoneWhenTheFileIsDamaged) {
  Files::UseScratchFolders();
  std::string assets = Files::AssetsFolder();
  // It begins like an Ogg stream, so a look at the first four bytes alone would not reveal the
  // damage.
  Files::Write(Files::DataFolder() + "/assets/broken.ogg", "OggS and no more");
  Files::SetAssetsFolder(Files::DataFolder() + "/assets");
  EXPECT_EQ(SoundClip::Load("broken"), nullptr);
  Files::SetAssetsFolder(assets);
}
