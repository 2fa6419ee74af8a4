/*
 * Plays clips through SDL_mixer while each source keeps its own time by the clock, so that times
 * run on without a device. `Play` notes when and where in the clip a source begins and hands it to
 * the device; `Tick` starts the delayed ones and silences those that have ended. Short clips are
 * decoded whole and play on channels, long ones share the mixer's single music stream. The device
 * holds plain pointers to sources and clips, which enter themselves when made and leave when
 * destroyed.
 */
#include "engine/system/Sound.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <vector>

#include "engine/scene/Clock.h"
#include "engine/system/Console.h"
#include "engine/system/Resources.h"

// Holds one of the two, or neither when decoding failed.
struct SoundClip::Decoded {
  Mix_Chunk* chunk = nullptr;  // short sounds, ready to play
  Mix_Music* music = nullptr;  // long ones, read while they play

  ~Decoded() {
    if (chunk) Mix_FreeChunk(chunk);
    if (music) Mix_FreeMusic(music);
  }
};

/// What is heard. The times of all sounds are kept without it, by the clock.
struct SoundDevice {
  static constexpr double kLongSeconds = 10;

  bool isOpen = false;
  bool isPaused = false;
  double stoodStill = 0;  // seconds spent in pauses, or the moment at which the present one began
  float masterVolume = 1;
  std::vector<SoundSource*> sources;
  std::vector<SoundClip*> clips;
  SoundSource* musicSource = nullptr;
  std::vector<Mix_Chunk*> rests;  // by channel: the end of a clip that began in its middle

  /// Never destroyed: sources and clips may live to the very end.
  static SoundDevice& Get() {
    static SoundDevice& device = *new SoundDevice;
    return device;
  }

  // The time of all sounds: the real clock without its pauses. While paused it stays at one value.
  double Now() const { return isPaused ? stoodStill : Clock::Real() - stoodStill; }

  void Prepare(SoundClip& clip) {
    if (!isOpen || clip.decoded) return;
    // Set before decoding and kept when that fails, so a broken clip is tried and warned about
    // once for each opened device.
    clip.decoded = std::make_unique<SoundClip::Decoded>();
    // SDL reads these bytes in place, and music goes on reading them while it plays. They must
    // stay unchanged as long as `decoded` lives; as the later member of the clip it is destroyed
    // first.
    SDL_RWops* bytes = SDL_RWFromConstMem(clip.bytes.data(), static_cast<int>(clip.bytes.size()));
    if (clip.seconds > kLongSeconds) clip.decoded->music = Mix_LoadMUS_RW(bytes, 1);
    else clip.decoded->chunk = Mix_LoadWAV_RW(bytes, 1);
    if (!clip.decoded->music && !clip.decoded->chunk)
      Console::Warning("The sound " + clip.name + " can't be played: " + Mix_GetError());
  }

  void Hear(SoundSource& source) {
    // Also set without a device, or else `Tick` would try again every frame.
    source.isHeard = true;
    if (!isOpen) return;
    Prepare(*source.playedClip);
    auto& [chunk, music] = *source.playedClip->decoded;
    int loops = source.isLoop ? -1 : 0;
    if (music) {
      // The mixer has one music stream, so a new long clip takes it over. The former source goes
      // on only in its times.
      musicSource = &source;
      // Music counts how often it plays, a channel how often it repeats: once is 1 here but 0
      // there.
      Mix_PlayMusic(music, source.isLoop ? -1 : 1);
      if (source.time() > 0) Mix_SetMusicPosition(source.time());
    } else if (chunk) {
      Mix_Chunk* rest = RestOf(*chunk, source);
      int free = Mix_GroupAvailable(-1);
      // With 8 channels, all of them busy, this makes 16 and takes number 8, the first new one.
      if (free < 0) free = Mix_AllocateChannels(Mix_AllocateChannels(-1) + 8) - 8;
      // A source that has ended may still hold this number, and silencing it later would stop the
      // new sound.
      for (SoundSource* other : sources)
        if (other->channel == free) other->channel = -1;  // it ended there
      // A rest plays once even in a loop, since repeating it would leave out the clip's beginning;
      // `Tick` sees it run out and calls `Hear` again.
      source.channel = Mix_PlayChannel(free, rest ? rest : chunk, rest ? 0 : loops);
      if (rest) KeepRest(source.channel, rest);
    }
    SetVolume(source);
  }

  // Gives the part of a chunk from the source's present place on, or null when the whole chunk is
  // to be played. The result points into the chunk's own samples, so the chunk must outlive it.
  Mix_Chunk* RestOf(const Mix_Chunk& chunk, const SoundSource& source) {
    constexpr Uint32 kFrame = 4;  // two channels of 16 bits
    double part = source.time() / source.playedClip->seconds;
    // Rounded down to whole frames, or left and right would change places. With 352800 bytes for
    // two seconds, a start at 0.5 skips 88200.
    Uint32 skipped = static_cast<Uint32>(part * chunk.alen / kFrame) * kFrame;
    if (skipped == 0 || skipped >= chunk.alen) return nullptr;
    return Mix_QuickLoad_RAW(chunk.abuf + skipped, chunk.alen - skipped);
  }

  void KeepRest(int channel, Mix_Chunk* rest) {
    // No channel took it, so nothing will play it.
    if (channel < 0) return Mix_FreeChunk(rest);
    if (rests.size() <= static_cast<std::size_t>(channel)) rests.resize(static_cast<std::size_t>(channel) + 1);
    // The swap leaves the channel's former rest in `rest`. The channel plays something else by
    // now, so that one can be freed.
    std::swap(rests[static_cast<std::size_t>(channel)], rest);
    if (rest) Mix_FreeChunk(rest);
  }

  // Stops only what is heard. `isStarted` and the times stay, so `Close` can use it without ending
  // a source.
  void Silence(SoundSource& source) {
    source.isHeard = false;
    if (source.channel >= 0) Mix_HaltChannel(source.channel);
    source.channel = -1;
    // Another source may have taken over the music since.
    if (musicSource != &source) return;
    Mix_HaltMusic();
    musicSource = nullptr;
  }

  void SetVolume(const SoundSource& source) const {
    // An own volume of 0.5 under a master volume of 0.5 gives 0.25, which is 32 of the mixer's
    // 128.
    float part = std::clamp(source.ownVolume * masterVolume, 0.0f, 1.0f);
    int volume = static_cast<int>(std::lround(part * MIX_MAX_VOLUME));
    if (source.channel >= 0) Mix_Volume(source.channel, volume);
    if (musicSource == &source) Mix_VolumeMusic(volume);
  }

  void Tick() {
    if (isPaused) return;
    for (SoundSource* source : sources) {
      if (!source->isPlaying()) {
        if (source->isHeard) Silence(*source);
        continue;
      }
      // A loop that began in the middle of a short clip goes on with the whole of it.
      bool hasRunOut = source->isLoop && source->channel >= 0 && !Mix_Playing(source->channel);
      if (Now() >= source->beginsAt && (!source->isHeard || hasRunOut)) Hear(*source);
    }
  }

  /// Where there is no sound card, the system's sound library writes many lines of its own to the error output.
  static bool OpenDeviceQuietly() {
    int errors = dup(STDERR_FILENO), nowhere = open("/dev/null", O_WRONLY);
    if (errors >= 0) dup2(nowhere, STDERR_FILENO);
    bool hasOpened = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024) == 0;
    dup2(errors, STDERR_FILENO);
    close(errors);
    close(nowhere);
    return hasOpened;
  }

  bool Open() {
    if (isOpen) return true;
    isOpen = OpenDeviceQuietly();
    if (!isOpen) Console::Warning(std::string("The game is silent: ") + SDL_GetError());
    // Makes the next `Tick` start all that is playing by the clock, each at its present place.
    for (SoundSource* source : sources) source->isHeard = false;
    return isOpen;
  }

  void Close() {
    if (!isOpen) return;
    // Playback stops first, because the channels read from the chunks and rests that are freed
    // next.
    for (SoundSource* source : sources) Silence(*source);
    for (SoundClip* clip : clips) clip->decoded = nullptr;
    for (Mix_Chunk* rest : rests)
      if (rest) Mix_FreeChunk(rest);
    rests.clear();
    Mix_CloseAudio();
    Mix_Quit();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    isOpen = false;
  }

  /// Length of an Ogg Vorbis file: the last page counts the samples, the first one tells how many make a second.
  static double SecondsOf(const std::string& bytes) {
    std::size_t first = bytes.find("\x01vorbis"), last = bytes.rfind("OggS");
    // The rate ends 16 bytes after the first mark, the sample count 14 bytes after the last one; a
    // file cut shorter has no length.
    if (first == std::string::npos || first + 16 > bytes.size() || last + 14 > bytes.size()) return 0;
    std::uint32_t rate = 0;
    std::int64_t samples = 0;
    std::memcpy(&rate, bytes.data() + first + 12, sizeof rate);
    std::memcpy(&samples, bytes.data() + last + 6, sizeof samples);
    // 441000 samples at 44100 a second make 10 seconds, which still counts as a short clip.
    return rate > 0 && samples > 0 ? static_cast<double>(samples) / rate : 0;
  }

  static std::shared_ptr<SoundClip> Load(std::string_view path) {
    auto bytes = Resources::Bytes(path);
    if (!bytes) return nullptr;
    // The constructor is private, out of reach for `std::make_shared`.
    std::shared_ptr<SoundClip> clip(new SoundClip);
    Get().clips.push_back(clip.get());
    // Without a slash `rfind` gives `npos`, and adding 1 makes that 0: the whole path is the name.
    clip->name = path.substr(path.rfind('/') + 1);
    clip->bytes = std::move(*bytes);
    clip->seconds = SecondsOf(clip->bytes);
    if (clip->seconds <= 0) {
      Console::Warning("The sound " + clip->name + " is no Ogg Vorbis file");
      return nullptr;
    }
    // Does nothing while the device is closed; `Hear` makes up for it.
    Get().Prepare(*clip);
    return clip;
  }
};

std::shared_ptr<SoundClip> SoundClip::Load(std::string_view path) { return SoundDevice::Load(path); }
SoundClip::~SoundClip() { std::erase(SoundDevice::Get().clips, this); }

SoundSource::SoundSource() { SoundDevice::Get().sources.push_back(this); }

SoundSource::~SoundSource() {
  Stop();
  std::erase(SoundDevice::Get().sources, this);
}

void SoundSource::SetClip(std::shared_ptr<SoundClip> clip) {
  if (clip == playedClip) return;
  Stop();
  playedClip = std::move(clip);
}

void SoundSource::SetVolume(float volume) {
  ownVolume = volume;
  SoundDevice::Get().SetVolume(*this);
}

void SoundSource::SetLoop(bool loop) {
  if (loop == isLoop) return;
  // Both are read before `isLoop` changes, since they depend on it. A loop of 10 seconds that has
  // run for 25 is at 5 and goes on from there; read afterwards it would count as ended.
  double present = time();
  bool wasPlaying = isPlaying();
  isLoop = loop;
  if (wasPlaying && isHeard) StartAgain(present);
}

bool SoundSource::isPlaying() const {
  if (!isStarted || !playedClip) return false;
  // A clip of 8 seconds begun at 3 ends 5 seconds after `beginsAt`.
  return isLoop || SoundDevice::Get().Now() < beginsAt + playedClip->length() - beginsWith;
}

double SoundSource::time() const {
  if (!isStarted) return beginsWith;
  if (!isPlaying()) return 0;
  // Before a delayed start this would be negative; the time waits at `beginsWith` instead.
  double passed = std::max(0.0, SoundDevice::Get().Now() - beginsAt);
  // In a loop of 8 seconds begun at 3, the place after 7 seconds is 2.
  return std::fmod(beginsWith + passed, playedClip->length());
}

void SoundSource::SetTime(double seconds) {
  double place = playedClip ? std::clamp(seconds, 0.0, playedClip->length()) : 0;
  if (isPlaying()) return StartAgain(place);
  // `PlayAfter` takes `beginsWith` only from a source that isn't started.
  isStarted = false;
  beginsWith = place;
}

void SoundSource::StartAgain(double time) {
  Stop();
  // Only after `Stop`, which sets it to 0.
  beginsWith = time;
  Play();
}

void SoundSource::Play() { PlayAfter(0); }

void SoundSource::PlayAfter(double seconds) {
  if (!playedClip) return;
  // Read before `Stop` clears it. A source that was already started begins at 0 again.
  double place = isStarted ? 0 : beginsWith;
  Stop();
  beginsWith = place;
  beginsAt = SoundDevice::Get().Now() + std::max(0.0, seconds);
  isStarted = true;
  // During a pause the start is left to the first `Tick` after it.
  if (seconds <= 0 && !SoundDevice::Get().isPaused) SoundDevice::Get().Hear(*this);
}

void SoundSource::Stop() {
  isStarted = false;
  beginsWith = 0;
  if (isHeard) SoundDevice::Get().Silence(*this);
}

bool Sound::Open() { return SoundDevice::Get().Open(); }
void Sound::Close() { SoundDevice::Get().Close(); }
void Sound::Tick() { SoundDevice::Get().Tick(); }

void Sound::SetPaused(bool paused) {
  SoundDevice& device = SoundDevice::Get();
  if (device.isPaused == paused) return;
  // One formula for both ways. Paused at 100 with nothing stood still yet, it holds 100; resumed
  // at 130 it becomes 30, and `Now` goes on from 100.
  device.stoodStill = Clock::Real() - device.stoodStill;
  device.isPaused = paused;
  if (!device.isOpen) return;
  if (paused) {
    Mix_Pause(-1);
    Mix_PauseMusic();
  } else {
    Mix_Resume(-1);
    Mix_ResumeMusic();
  }
}

void Sound::SetMasterVolume(float volume) {
  SoundDevice& device = SoundDevice::Get();
  device.masterVolume = volume;
  for (const SoundSource* source : device.sources) device.SetVolume(*source);
}
