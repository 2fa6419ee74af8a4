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
  friend struct SoundDevice;
  struct Decoded;
  SoundClip() = default;
  std::string bytes;
  double seconds = 0;
  std::unique_ptr<Decoded> decoded;  // only with a sound device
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
  /// Jumps there, or lets the next `Play` begin there.
  void SetTime(double seconds);
  /// Also true while a delayed start is still to come.
  bool isPlaying() const;

  void Play();
  void PlayAfter(double seconds);
  void Stop();

private:
  friend struct SoundDevice;
  void StartAgain(double time);

  std::shared_ptr<SoundClip> playedClip;
  float ownVolume = 1;
  bool isLoop = false;
  bool isStarted = false;
  double beginsAt = 0;    // on the clock of all sounds
  double beginsWith = 0;  // the place in the clip where it begins
  bool isHeard = false;   // the device was told
  int channel = -1;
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
