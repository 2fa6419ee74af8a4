#pragma once

#include <optional>
#include <string>

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Tween.h"
#include "fight/lobby/tournament/TournamentData.h"
#include "ui/text/VUILabel.h"

/// The chest that honour fills. New honour is seen to run in when the lobby shows next.
class UIFightTournamentChest : public Component {
public:
  Ref<ProgressBar> progressbar;
  Ref<Label> factor;
  Ref<TweenScale> chest_scale;
  Ref<ParticleEffect> chest_particle;
  Ref<Object> radiance;
  FIELDS(UIFightTournamentChest, progressbar, factor, chest_scale, chest_particle, radiance, OnChest)

  void Set(const TournamentData& data);
  void TryToAnimate();
  void OnChest();
  void OnEnabled() override { TryToAnimate(); }

private:
  void SetInternal(const TournamentData& data);
  Task<> FillTo(float value);
  Routine Fill(bool reachesNextStep);

  std::optional<TournamentData> old_data, new_data;  // what shows, and what is still to be shown
};

/// What the chest holds, and how much honour its next step takes.
class UIFightTournamentChestInfo : public Component {
public:
  Ref<ProgressBar> progress_bar;
  Ref<Label> progress_text, info_label_1, info_label_2, reward_label;
  Ref<VUILabel> info_label_main;
  Ref<TweenScale> panel_tween;
  Ref<Sprite> header_wood, frame_sprite;
  FIELDS(UIFightTournamentChestInfo, progress_bar, progress_text, info_label_1, info_label_2, reward_label,
         info_label_main, panel_tween, header_wood, frame_sprite, OnClose, SetTest0, SetTest1, SetTest2, SetTest3)

  void SetAndOpen();
  // Open it as if the chest had this factor.
  void SetTest0() { SetTest(0); }
  void SetTest1() { SetTest(1); }
  void SetTest2() { SetTest(2); }
  void SetTest3() { SetTest(3); }

  static std::string GetRewardFactor(int factor);
  void OnClose() { SetActive(false); }

private:
  void SetTest(int factor);
};
