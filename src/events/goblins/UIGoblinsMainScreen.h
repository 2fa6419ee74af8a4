/*
 * Derives what the goblin camp panel shows from one shared, read-only GoblinInvasionData and
 * offers it to the layout as bindable members. Most of these are plain flags and texts, while a
 * few are computed on demand from a flag or from the selected multiplier, so that they can't
 * disagree with their source. The two timer handlers go through Tick, each with its own text and
 * term, and the three defender handlers go through ShowDefender with a place.
 */
#pragma once

#include <memory>

#include "engine/widgets/Controls.h"
#include "events/goblins/GoblinInvasionData.h"
#include "shell/PanelPool.h"
#include "shell/Timers.h"
#include "ui/text/VUILabel.h"
#include "ui/toolkit/binding/DataBinding.h"

/// The goblins' camp from close by: the wave, the fights that are left and the way into the next, and in the end the
/// best defenders and the trophy. It works out the values below, and the bindings of its layout show them.
class UIGoblinsMainScreen : public Component, public UIRootNode {
public:
  Ref<TimerObject> EventTimer, WaveTimer;
  std::string EventFinishedBackgroundTint, WaveFinishedBackgroundTint;
  Ref<Button> RaidButton, RewardButton;
  Ref<VUILabel> ButtonText;
  FIELDS(UIGoblinsMainScreen, EventTimer, WaveTimer, EventFinishedBackgroundTint, WaveFinishedBackgroundTint,
         RaidButton, RewardButton, ButtonText, OnMultiplierPressed, OnJoinPressed, OnBestDefender1, OnBestDefender2,
         OnBestDefender3, OnRewardPressed, OnClose, OnInfo)

  bool ShowTimeLeft = false, ShowHealth = false, ShowWaveFinished = false, ShowCalculatingReward = false;
  bool ShowFightsLeft = false, ShowMultiplier = false, ShowRewardIncreased = false, ShowFightersTired = false;
  bool IsButtonInactive = false, ShowBestDefenders = false, ShowReward = false, RewardAvailable = false;
  float HealthPercent = 0;
  std::string TimeLeftText, HealthText, InvasionText, InvasionFinishedText, NextWaveText, FightsLeftText;
  std::string MultiplierText, RewardIncreasedText, BackgroundTint = "#ffffff";
  std::string Defender1Ava, Defender1Name, Defender2Ava, Defender2Name, Defender3Ava, Defender3Name;
  // The countdown to the next wave gives way while the reward is being calculated, so one flag
  // drives both.
  bool ShowNextWaveTimer() const { return !ShowCalculatingReward; }
  bool RewardUnavailable() const { return !RewardAvailable; }
  // Index 0 is a real choice; only -1 means that none is made.
  bool IsRewardMultiplierSelected() const { return _selectedMulIndex != -1; }
  // Not in the bindable list below, so it serves code and not the layout.
  int CurrentMultiplier() const { return Chosen().multiplier; }
  // Either end state alone is enough to hide the camp: a finished wave does it even before the
  // best defenders are shown.
  bool IsCampStanding() const { return !ShowWaveFinished && !ShowBestDefenders; }
  BINDABLE(UIGoblinsMainScreen, ShowTimeLeft, ShowHealth, ShowWaveFinished, ShowCalculatingReward, ShowFightsLeft,
           ShowMultiplier, ShowRewardIncreased, ShowFightersTired, ShowBestDefenders, ShowReward, RewardAvailable,
           HealthPercent, TimeLeftText, HealthText, InvasionText, InvasionFinishedText, NextWaveText, FightsLeftText,
           MultiplierText, RewardIncreasedText, BackgroundTint, Defender1Ava, Defender1Name, Defender2Ava,
           Defender2Name, Defender3Ava, Defender3Name, ShowNextWaveTimer, RewardUnavailable, IsRewardMultiplierSelected,
           IsCampStanding)

  const GoblinInvasionData& Data() const { return *_data; }
  void Set(std::shared_ptr<const GoblinInvasionData> data);
  void UpdateBuyButtonAndMultiplier();
  // Tick gets the bound text by reference, so the same code can serve both countdowns.
  void UpdateEventTimer(float timer) { Tick(TimeLeftText, "goblins_time_left: 0", timer); }
  void UpdateWaveTimer(float timer) { Tick(NextWaveText, "goblins_next_wave_in: 0", timer); }

  void OnMultiplierPressed();
  void OnJoinPressed();
  /// By the place, from 1.
  void OnBestDefender1() { ShowDefender(1); }
  void OnBestDefender2() { ShowDefender(2); }
  void OnBestDefender3() { ShowDefender(3); }
  void ShowDefender(int place);
  void OnRewardPressed();
  void OnClose();
  void OnInfo();

  void OnCreated() override;

private:
  GoblinInvasionData::MultiplyPrice Chosen() const;
  void SetDefenders();
  void SetCaption(const std::string& caption);
  void Tick(std::string& text, const char* term, float timer);
  void TriggerUpdate();

  // Starts as a default object and not as null, so Data() can be dereferenced before the first
  // Set.
  std::shared_ptr<const GoblinInvasionData> _data = std::make_shared<GoblinInvasionData>();
  // An index and not a multiplier; -1 while nothing is selected.
  int _selectedMulIndex = -1;
  bool hasCaption = false;  // without fights and refreshes, the button keeps the one it has
};
