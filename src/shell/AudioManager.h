#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Hook.h"
#include "engine/layout/Fields.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "engine/system/Sound.h"
#include "shell/WhileShown.h"

/// The sounds of the game by name.
struct AudioList {
  static constexpr const char* BackgroundLoader = "background_loader";
  static constexpr const char* BackgroundMain = "background_main_";
  static constexpr const char* BackgroundBattle = "background_battle_";
  static constexpr const char* BackgroundReward = "background_reward";
  static constexpr const char* MenuClick = "menu_click";
  static constexpr const char* ActionClick = "action_click";
  static constexpr const char* ActionExit = "action_exit";
  static constexpr const char* LoginError = "login_error";
  static constexpr const char* WindowOpen = "window_open";
  static constexpr const char* ShopBuy = "shop_buy";
  static constexpr const char* CardStatUp = "CardStat_Up";
  static constexpr const char* OpenChest = "Open_Chest";
  static constexpr const char* ChestJump = "chest_jump";
  static constexpr const char* Notice = "notice";
  static constexpr const char* TaskComplete = "Task_Complete";
  static constexpr const char* StartArenaBattle = "StartArenaBattle";
  static constexpr const char* Coin = "Coin";
  static constexpr const char* ribbon = "ribbon";
  static constexpr const char* RewardBossWin = "reward_boss_win";
  static constexpr const char* RewardBossLose = "reward_boss_lose";
  static constexpr const char* RewardArenaLose = "reward_arena_lose";
  static constexpr const char* RewardArenaWin = "reward_arena_win";
  static constexpr const char* RewardResources = "reward_resources";
  static constexpr const char* RewardCardExp = "reward_card_exp";
  static constexpr const char* RewardCardLevel = "reward_card_level";
  static constexpr const char* RewardCardNew = "reware_card_new";
  static constexpr const char* RewardCardNewReveal = "reward_card_new_reveal";
  static constexpr const char* RewardResourcesPick = "reward_resources_pick";
  static constexpr const char* RewardArenaStarInc = "reward_arena_star_inc";
  static constexpr const char* RewardArenaStarIncLight = "reward_arena_star_inc_light";
  static constexpr const char* RewardArenaStarDec = "reward_arena_star_dec";
  static constexpr const char* RewardArenaRankInc = "reward_arena_rank_inc";
  static constexpr const char* RewardArenaRankDec = "reward_arena_rank_dec";
  static constexpr const char* RewardTrophy = "reward_quest";
  static constexpr const char* RewardDailyTask = "reward_daily_task";
  static constexpr const char* RewardLevelUp = "new_level";
  static constexpr const char* TeamSet = "open_window";
};

/// Plays the music and the effects. The music fades between named lists, remembers where each one stopped, and dips
/// while certain reward sounds play. Names that have no sound are silent.
class AudioManager : public Component {
public:
  /// After every report of a pause.
  static inline Hook<void()> unmuteGlobalSound;

  static void Play(std::string_view name, double delay = -1);
  /// For a source of one's own; none for an unknown name.
  static std::shared_ptr<SoundClip> ClipOf(std::string_view name);
  /// The music while this window shows. Of several windows the latest counts; without one the main music plays. That of
  /// a screen which a state shows stands in the state's row.
  static void PlayBackground(Component& window, std::string_view name);
  /// The window shows, but its music is over.
  static void StopBackground(const Component& window);

  /// 0: all effects stop; more: they fade out in that time.
  static void DumpOnlyEffects(double seconds);
  static void DumpSound(std::string_view name, double seconds);
  static void DumpAllSounds();
  static void DumpBackgroundSound(double seconds);
  static void SetTimeOfDumpFx(double seconds);
  /// The music moves to this part of its volume.
  static void DumpBGMusic(float part);

  static void SoundsOnOff(bool on);
  static void BackGroundOnOff(bool on);
  static void UpdateSoundsVolumeSetting();
  static void UpdateBgVolumeSetting();
  static float SoundsVolume() { return soundsVolumeSettings; }
  static void SetSoundsVolume(float volume) { soundsVolumeSettings = volume; }
  static float BackgroundVolume() { return backgroundVolumeSettings; }
  static void SetBackgroundVolume(float volume);
  static bool isEnabled() { return _isEnabled; }
  static void SetIsEnabled(bool enabled);

  static bool IsLoaded();
  /// This device has never loaded the sounds of that version.
  static bool IsNeedLoading(int version);
  static Ref<AudioManager> Instance();
  /// Music for the loading screen, before the list of sounds is read.
  static void InitStartBackGround();
  static void InitStatic();

  /// Changes the music now, until a window wants another.
  void SetBgMusic(std::shared_ptr<SoundClip> newClip, int amplitude);
  void Init();

  void OnCreated() override;
  void OnFrame() override;
  void OnPause(bool paused) override;
  void OnFocus(bool focused) override;
  void OnDestroyed() override;

  /// For tests: what plays now.
  std::string MusicName() const;
  float MusicVolume() const;
  int EffectsPlaying() const;

private:
  struct AudioData {
    std::shared_ptr<SoundClip> clip;
    int volume = 100;  // per cent
    int delay = 0;
  };
  Routine LoadData();
  Routine FadeOut(SoundSource* source, double seconds);
  const AudioData* AnyVariant(std::string_view name) const;
  void AddLine(std::string_view line);
  void FollowWindows();
  void CrossFade();
  void Dip();

  std::map<std::string, std::vector<AudioData>, std::less<>> data;
  std::unique_ptr<SoundSource> sound_background;
  std::vector<std::unique_ptr<SoundSource>> sound_list;
  WhileShown<std::string> music;
  std::shared_ptr<SoundClip> Default_clip, bgActualClip;
  std::map<std::string, double> bgDictSoundPositions;
  float loadingProgressStart = 0;
  float bgActualLevel = 1, bgAudioDumper = 0, bgAudioDumperFX = 1;
  float totalBGAudioDumper = 1, targetTotalBGAudioDumper = 1;
  float bgCurrentAmplutude = 0, bgNextAmplutude = 1;
  double timeOfDumpFx = 0;
  bool is_paused = false, is_focused = true;

  static bool _isEnabled;
  static float soundsVolumeSettings, backgroundVolumeSettings;
};

/// The sound of a button, and of one that closes something.
inline void PlayClick() { AudioManager::Play(AudioList::MenuClick); }
inline void PlayClose() { AudioManager::Play(AudioList::ActionExit); }

/// Plays one sound when its object starts: `<widget add="SoundPlay" clip="SoundBoundles/Bundle/Coin" delay="0.5"/>`.
class SoundPlay : public Component {
public:
  float delay = 0;
  std::string clip;
  FIELDS(SoundPlay, delay, clip)
  void OnStart() override;

private:
  std::unique_ptr<SoundSource> source;
};
