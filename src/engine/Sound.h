#pragma once

#include <memory>
#include <string>
#include <string_view>

/// A packaged sound.
class SoundClip {
public:
  /// By resource path, extension may be left out; none when there is no such sound.
  static std::shared_ptr<SoundClip> Load(std::string_view path);
  ~SoundClip();

  std::string name;
  /// Seconds.
  double length() const { return seconds; }

private:
  friend class SoundSource;
  struct Data;
  SoundClip() = default;
  double seconds = 0;
  std::unique_ptr<Data> data;
};

/// Plays one clip at a time. Time runs and ends the same with and without a sound device. Of several clips longer than
/// ten seconds only the one started last is heard.
class SoundSource {
public:
  SoundSource();
  ~SoundSource();
  SoundSource(const SoundSource&) = delete;
  SoundSource& operator=(const SoundSource&) = delete;

  const std::shared_ptr<SoundClip>& clip() const { return playedClip; }
  /// Stops what is playing when the clip is another one.
  void SetClip(std::shared_ptr<SoundClip> clip);
  /// 0 to 1.
  float volume() const { return ownVolume; }
  void SetVolume(float volume);
  bool loop() const { return isLoop; }
  void SetLoop(bool loop);

  /// Seconds into the clip; 0 when stopped.
  double time() const;
  void SetTime(double seconds);
  /// Also true while a delayed start is still to come.
  bool isPlaying() const;

  /// From the time set, else from the start.
  void Play();
  void PlayAfter(double seconds);
  void Stop();

private:
  friend struct SoundDevice;
  std::shared_ptr<SoundClip> playedClip;
  float ownVolume = 1;
  bool isLoop = false;
};

namespace Sound {

/// Opens the sound device. Without this call, or without a device, everything plays in silence.
bool Open();
void Close();
/// Once a frame: starts what waited for its time.
void Tick();

/// Everything stands still: the sounds and their times.
void SetPaused(bool paused);
/// 0 to 1, for all sources.
void SetMasterVolume(float volume);

}  // namespace Sound
