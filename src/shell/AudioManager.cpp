/*
 * Loads the sounds listed in a manifest, plays effects on a growing set of reused sources and
 * fades one looping source from music to music. Windows' wishes for music go through FollowWindows
 * to SetBgMusic, which just notes the next clip; OnFrame then fades to it and multiplies several
 * factors into the volume. Play can lower one of these factors for the length of an effect. Static
 * calls that need the instance do nothing before OnCreated has set it, and a named sound can be
 * found once LoadData has added it.
 */
#include "shell/AudioManager.h"

#include <algorithm>
#include <charconv>

#include "base/Random.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "engine/system/Console.h"
#include "engine/system/Resources.h"
#include "engine/system/SettingsStore.h"
#include "shell/LoadingProgress.h"
#include "shell/Log.h"
#include "shell/SaveManager.h"

bool AudioManager::_isEnabled = true;
float AudioManager::soundsVolumeSettings = 1;
float AudioManager::backgroundVolumeSettings = 0.8f;

LAYOUT_COMPONENT(AudioManager)
LAYOUT_COMPONENT(SoundPlay)

namespace {

constexpr std::string_view kFolder = "SoundBoundles/Bundle/";
constexpr std::string_view kManifest = "SoundManifests/SoundManifest";
constexpr std::string_view kDefaultClip = AudioList::BackgroundLoader;
constexpr float kMaxMusic = 0.8f;
constexpr float kDipped = 0.25f, kDipSpeed = 2;  // part of the volume, and change a second
constexpr float kFactorSpeed = 3;
constexpr double kAtOnce = 0.03;     // seconds
constexpr float kLoadedPart = 0.9f;  // of the loading bar, when all sounds are there

constexpr std::string_view kDippingSounds[] = {
    AudioList::RewardBossLose,  AudioList::RewardBossWin,       AudioList::RewardArenaLose, AudioList::RewardArenaWin,
    AudioList::RewardResources, AudioList::RewardResourcesPick, AudioList::RewardCardExp,   AudioList::RewardCardLevel,
    AudioList::RewardCardNew,   AudioList::RewardCardNewReveal, AudioList::RewardDailyTask, AudioList::RewardLevelUp,
    AudioList::TaskComplete};

Ref<AudioManager> instance;
bool isLoaded = false;

// Stops at the goal: from 0.9 toward 1 by a step of 0.3 gives 1. The step must not be negative.
float Toward(float from, float to, float step) {
  return from < to ? std::min(to, from + step) : std::max(to, from - step);
}

// Gives at least one part and keeps empty ones, so two spaces in a row make an extra field. The
// parts point into the text, which has to outlive them.
std::vector<std::string_view> Split(std::string_view text, char separator) {
  std::vector<std::string_view> parts;
  for (;;) {
    std::size_t end = text.find(separator);
    parts.push_back(text.substr(0, end));
    if (end == std::string_view::npos) return parts;
    text.remove_prefix(end + 1);
  }
}

// The whole text has to be a number: 12 passes, 12a and an empty text don't. The number may be
// overwritten even when the result is false.
bool ReadInt(std::string_view text, int& number) {
  auto [stop, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && stop == text.data() + text.size();
}

}  // namespace

Ref<AudioManager> AudioManager::Instance() { return instance; }
bool AudioManager::IsLoaded() { return isLoaded; }

bool AudioManager::IsNeedLoading(int version) {
  const char* key = SaveManager::Keys::SoundsBundle;
  // Tests for a difference, so an older version asks for loading just as a newer one does.
  return !SettingsStore::Has(key) || SettingsStore::GetInt(key) != version;
}

void AudioManager::OnCreated() {
  instance = this;
  // Made before anything else can use it, since OnFrame and the other methods don't test it for
  // null.
  sound_background = std::make_unique<SoundSource>();
  sound_background->SetLoop(true);
  _isEnabled = SettingsStore::GetInt("Sound", 1) != 0;
  UpdateSoundsVolumeSetting();
  UpdateBgVolumeSetting();
}

void AudioManager::OnDestroyed() {
  // Lets sounds be loaded again later, as InitStatic does nothing while this is true.
  isLoaded = false;
  sound_background->Stop();
  for (auto& source : sound_list) source->Stop();
}

void AudioManager::InitStartBackGround() {
  if (!instance) return;
  if (!isLoaded) {
    instance->Default_clip = SoundClip::Load(std::string(kFolder) + std::string(kDefaultClip));
    if (!instance->Default_clip) return;
    instance->Default_clip->name = kDefaultClip;
    // The clip needs an entry of its own, because OnFrame looks up the music's level by name and
    // the manifest hasn't been read yet.
    instance->data[std::string(kDefaultClip)] = {{instance->Default_clip, 100, 0}};
    UpdateBgVolumeSetting();
  }
  if (!isLoaded) instance->SetBgMusic(instance->Default_clip, 100);
}

void AudioManager::InitStatic() {
  if (instance && !isLoaded) instance->Init();
}

void AudioManager::Init() {
  loadingProgressStart = LoadingProgress::progress_value;
  LoadingProgress::SetLoadProgress(loadingProgressStart, kLoadedPart);
  LoadingProgress::SetForcedRealValue();
  try {
    LoadData();
    UpdateSoundsVolumeSetting();
    UpdateBgVolumeSetting();
  } catch (const std::exception& error) {
    Log::Write("FATAL ERROR: {0}", error.what());
  }
}

// Spread over frames so that the game keeps drawing while it loads. It waits a frame after a line
// that added a new name, while lines without a usable sound cost none.
Routine AudioManager::LoadData() {
  std::string manifest = Resources::Text(kManifest).value_or("");
  auto lines = Split(manifest, '\n');
  // Starting at 0.5 with four lines, each line moves the bar by 0.1. Split gives at least one line
  // even for a missing manifest, so this doesn't divide by zero.
  float step = (kLoadedPart - loadingProgressStart) / static_cast<float>(lines.size());
  for (std::size_t n = 0; n < lines.size(); ++n) {
    float real = loadingProgressStart + static_cast<float>(n) * step;
    LoadingProgress::SetLoadProgress(real, real + step);
    std::size_t known = data.size();
    AddLine(lines[n]);
    if (data.size() != known) co_await NextFrame();
  }
  isLoaded = true;
}

void AudioManager::AddLine(std::string_view line) {
  if (line.ends_with('\r')) line.remove_suffix(1);
  auto fields = Split(line, ' ');
  // A line is a name, a number of variants and a volume in percent, split by single spaces. The
  // default clip is left out because InitStartBackGround has already entered it.
  if (fields.size() != 3 || (Default_clip && fields[0] == Default_clip->name)) return;
  int variants = 0, volume = 0;
  if (!ReadInt(fields[1], variants)) return Console::Log("wrong variants parameter type");
  if (!ReadInt(fields[2], volume)) return Console::Log("wrong volume parameter type");
  std::string name(fields[0]);
  std::vector<AudioData> found;
  // Below 2 variants one file is loaded under the bare name; 3 variants load the name with 1, 2
  // and 3 behind it. A file that is missing is skipped and the others still count.
  for (int index = 1; index <= std::max(1, variants); ++index) {
    auto clip = SoundClip::Load(std::string(kFolder) + name + (variants < 2 ? "" : std::to_string(index)));
    if (!clip) continue;
    // Variants share the name without their number, so that later comparisons treat them as one
    // sound.
    clip->name = name;
    found.push_back({std::move(clip), volume, 0});
  }
  // An empty list must not get in: AnyVariant draws an index below its size and OnFrame reads its
  // first entry.
  if (!found.empty()) data[name] = std::move(found);
}

// Null for an unknown name. The pointer leads into data, where a later line of the same name
// replaces the list, so use it at once and don't keep it.
const AudioManager::AudioData* AudioManager::AnyVariant(std::string_view name) const {
  auto found = data.find(name);
  return found == data.end() ? nullptr : &found->second[Random::Below(static_cast<int>(found->second.size()))];
}

// With effects switched off in the settings a sound still plays, at volume 0; only _isEnabled
// keeps it from starting.
void AudioManager::Play(std::string_view name, double delay) {
  if (!_isEnabled || !instance) return;
  const AudioData* variant = instance->AnyVariant(name);
  if (!variant) return;
  auto& sources = instance->sound_list;
  // Four cards struck at once make one sound, not one four times as loud.
  auto hasJustBegun = [&](const auto& source) {
    return source->isPlaying() && source->clip() && source->clip()->name == name && source->time() < kAtOnce;
  };
  // A delay of -1, which stands for the variant's own delay, passes for immediate here. A positive
  // delay skips the test.
  if (delay <= 0 && std::ranges::any_of(sources, hasJustBegun)) return;
  auto idle = std::ranges::find_if(sources, [](const auto& source) { return !source->isPlaying(); });
  // Adding may move the list's contents, so the position is taken from what insert returns.
  if (idle == sources.end()) idle = sources.insert(sources.end(), std::make_unique<SoundSource>());
  if (std::ranges::find(kDippingSounds, name) != std::end(kDippingSounds)) DumpBackgroundSound(variant->clip->length());
  (*idle)->SetClip(variant->clip);
  (*idle)->SetVolume(static_cast<float>(variant->volume) / 100 * soundsVolumeSettings);
  (*idle)->PlayAfter(delay == -1 ? variant->delay : delay);
}

// With several variants, each call may give a different clip.
std::shared_ptr<SoundClip> AudioManager::ClipOf(std::string_view name) {
  const AudioData* variant = instance ? instance->AnyVariant(name) : nullptr;
  return variant ? variant->clip : nullptr;
}

void AudioManager::PlayBackground(Component& window, std::string_view name) {
  if (!instance) return;
  instance->music.Set(window, std::string(name));
  instance->FollowWindows();
}

// The music isn't touched here; FollowWindows settles on the next frame what is to play now.
void AudioManager::StopBackground(const Component& window) {
  if (instance) instance->music.Drop(window);
}

/// Until the sounds are loaded, the loading screen's music plays on.
void AudioManager::FollowWindows() {
  std::string name = music.Latest(AudioList::BackgroundMain);
  if (bgActualClip && bgActualClip->name == name) return;
  if (const AudioData* variant = AnyVariant(name)) SetBgMusic(variant->clip, 100);
}

void AudioManager::SetBgMusic(std::shared_ptr<SoundClip> newClip, int amplitude) {
  // Music of the same name counts as the same, so another variant of it doesn't start a new fade.
  if (!newClip || (bgActualClip && bgActualClip->name == newClip->name)) return;
  bgActualClip = std::move(newClip);
  bgNextAmplutude = static_cast<float>(amplitude) * 0.01f;
}

void AudioManager::OnFrame() {
  // Comes first, so that a new wish begins to fade in this very frame; the factors are all brought
  // up to date before the volume is set.
  FollowWindows();
  CrossFade();
  Dip();
  totalBGAudioDumper =
      Toward(totalBGAudioDumper, targetTotalBGAudioDumper, kFactorSpeed * static_cast<float>(Clock::Delta()));

  if (const auto& clip = sound_background->clip())
    if (auto known = data.find(clip->name); known != data.end())
      bgActualLevel = static_cast<float>(known->second.front().volume) / 100;
  // Any factor at 0 silences the music. With the setting at 0.8, a dip at 0.25 and the rest at 1,
  // the volume is 0.2.
  sound_background->SetVolume(bgAudioDumper * bgCurrentAmplutude * backgroundVolumeSettings * bgAudioDumperFX *
                              totalBGAudioDumper * bgActualLevel);
}

/// The old music fades out, then the new one in, from where it once stopped.
void AudioManager::CrossFade() {
  SoundSource& music = *sound_background;
  float step = static_cast<float>(Clock::SmoothDelta());
  // Also true while neither is set. Past this point bgActualClip isn't null, since SetBgMusic
  // refuses null clips.
  if (music.clip() == bgActualClip) {
    bgAudioDumper = std::min(1.0f, bgAudioDumper + step);
    return;
  }
  // Falls by 1 a second, so a full fade takes about a second each way. The clips are exchanged in
  // the first frame that drops below 0.
  bgAudioDumper -= step;
  if (bgAudioDumper >= 0) return;
  bgAudioDumper = 0;
  if (music.clip()) bgDictSoundPositions[music.clip()->name] = music.time();
  music.SetClip(bgActualClip);
  bgCurrentAmplutude = bgNextAmplutude;
  double start = bgDictSoundPositions[bgActualClip->name];
  // Music left in its last tenth starts over: of 100 seconds, 95 goes back to 0, while 80 goes on
  // from 80.
  music.SetTime(start > 0.9 * bgActualClip->length() ? 0 : start);
  music.Play();
}

/// Some sounds are heard better over quiet music.
void AudioManager::Dip() {
  float delta = static_cast<float>(Clock::Delta());
  // While DumpBGMusic holds the music down, dips for single sounds are dropped, so the two don't
  // multiply.
  if (targetTotalBGAudioDumper < 1) {
    bgAudioDumperFX = 1;
    timeOfDumpFx = 0;
  } else if (timeOfDumpFx > 0) {
    // At the full dip of 0.25 the timer is cut off once less than 1.5 seconds remain; the rise
    // back to 1 then takes 0.375 seconds.
    timeOfDumpFx -= delta;
    // The music is back before the sound ends.
    if (timeOfDumpFx < kDipSpeed * (1 - bgAudioDumperFX)) timeOfDumpFx = 0;
    else bgAudioDumperFX = Toward(bgAudioDumperFX, kDipped, kDipSpeed * delta);
  } else {
    bgAudioDumperFX = Toward(bgAudioDumperFX, 1, kDipSpeed * delta);
  }
}

void AudioManager::DumpOnlyEffects(double seconds) {
  // A negative time does nothing, while 0 stops the effects at once.
  if (!instance || seconds < 0) return;
  for (auto& source : instance->sound_list) {
    if (seconds == 0) source->Stop();
    else instance->FadeOut(source.get(), seconds);
  }
}

void AudioManager::DumpSound(std::string_view name, double seconds) {
  if (!instance) return;
  for (auto& source : instance->sound_list)
    if (source->isPlaying() && source->clip()->name == name) instance->FadeOut(source.get(), seconds);
}

/// Sources are never taken away, but one that has ended plays the next sound.
Routine AudioManager::FadeOut(SoundSource* source, double seconds) {
  float loud = source->volume();
  // With 0 seconds the loop is skipped, so nothing is divided by zero and the source stops right
  // away.
  for (double elapsed = 0; elapsed < seconds && source->isPlaying(); elapsed += Clock::Delta()) {
    // From 0.8 over 2 seconds, the volume is 0.6 after half a second.
    float quieter = loud * static_cast<float>(1 - elapsed / seconds);
    source->SetVolume(quieter);
    co_await NextFrame();
    if (source->volume() != quieter) co_return;  // another sound by now, or another fading
  }
  source->Stop();
}

void AudioManager::DumpAllSounds() {
  if (!instance) return;
  DumpOnlyEffects(0);
  instance->sound_background->Stop();
}

void AudioManager::DumpBackgroundSound(double seconds) {
  if (!instance) return;
  const auto& clip = instance->sound_background->clip();
  // The reward music itself isn't dipped for sounds that play over it.
  if (!clip || clip->name != AudioList::BackgroundReward) SetTimeOfDumpFx(seconds);
}

void AudioManager::SetTimeOfDumpFx(double seconds) {
  // The longer dip wins: with 3 seconds left, a request for 1 changes nothing and one for 5 makes
  // it 5.
  if (instance) instance->timeOfDumpFx = std::max(instance->timeOfDumpFx, seconds);
}

void AudioManager::DumpBGMusic(float part) {
  // Just the goal, which OnFrame nears by 3 a second: from 1 to 0 takes a third of a second.
  if (instance) instance->targetTotalBGAudioDumper = part;
}

void AudioManager::SoundsOnOff(bool on) {
  // Stored first, because the update reads the store. Effects already playing keep their volume;
  // the new one applies from the next Play.
  SettingsStore::SetInt(SaveManager::Keys::SoundOnOffValue, on);
  UpdateSoundsVolumeSetting();
}

void AudioManager::BackGroundOnOff(bool on) {
  SettingsStore::SetInt(SaveManager::Keys::MusicOnOffValue, on);
  UpdateBgVolumeSetting();
}

void AudioManager::UpdateSoundsVolumeSetting() {
  // Counts as on when nothing was stored yet.
  soundsVolumeSettings = SettingsStore::GetInt(SaveManager::Keys::SoundOnOffValue, 1) == 0 ? 0 : 1;
}

void AudioManager::UpdateBgVolumeSetting() {
  SetBackgroundVolume(SettingsStore::GetInt(SaveManager::Keys::MusicOnOffValue, 1) == 0 ? 0 : 1);
}

// Music switched on asks for 1 and gets 0.8.
void AudioManager::SetBackgroundVolume(float volume) { backgroundVolumeSettings = std::min(volume, kMaxMusic); }

void AudioManager::SetIsEnabled(bool enabled) {
  if (_isEnabled == enabled) return;
  _isEnabled = enabled;
  SettingsStore::SetInt("Sound", enabled);
  if (!enabled) DumpAllSounds();
}

void AudioManager::OnPause(bool paused) {
  is_paused = paused;
  // Pausing takes effect at once, but resuming without focus is left to OnFocus.
  if (paused || is_focused) {
    Sound::SetPaused(paused);
    Sound::SetMasterVolume(paused ? 0 : 1);
  }
  unmuteGlobalSound();
}

void AudioManager::OnFocus(bool focused) {
  is_focused = focused;
  // Losing focus alone silences nothing, and focus regained during a pause waits for OnPause.
  if (!focused || is_paused) return;
  Sound::SetPaused(false);
  Sound::SetMasterVolume(1);
}

// The music aimed at, which during a fade is not yet the one heard.
std::string AudioManager::MusicName() const { return bgActualClip ? bgActualClip->name : ""; }
float AudioManager::MusicVolume() const { return sound_background->volume(); }

int AudioManager::EffectsPlaying() const {
  return static_cast<int>(std::ranges::count_if(sound_list, [](const auto& source) { return source->isPlaying(); }));
}

// Loads its clip directly and plays it on a source of its own, so it needs neither the manifest
// nor the manager's instance. The volume is read once here, and a later change of the setting
// doesn't reach it.
void SoundPlay::OnStart() {
  auto loaded = SoundClip::Load(clip);
  if (!loaded) return;
  source = std::make_unique<SoundSource>();
  source->SetClip(std::move(loaded));
  source->SetVolume(AudioManager::SoundsVolume());
  source->PlayAfter(delay);
}
