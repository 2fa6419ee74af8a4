#pragma once

#include <vector>

#include "cards/collection/info/BigCard.h"
#include "cards/upgrades/NextStep.h"
#include "reward/widgets/CardGlow.h"
#include "reward/widgets/UIRewardTopTape.h"

/// The moment of an upgrade, over the big card's screen: the card turns over and back, then it shows what it gained. A
/// touch skips what is playing; one at the end closes it.
class UpgradeResult : public Component {
public:
  enum class AnimationState { Start, ShowCard, ShowGain, Finish };

  Ref<TweenScale> card_container;
  Ref<Sprite> card_back;
  Ref<NewCardGlowAnimation> card_glow;
  Ref<Object> statsLabelObject;  // the gain in words, under the description
  Ref<UIRewardTopTape> tape;
  Ref<Object> tapToGoOn;
  FIELDS(UpgradeResult, card_container, card_back, card_glow, statsLabelObject, tape, tapToGoOn)

  Ref<BigCard> big_card;

  void OnFrame() override;
  void OnDisabled() override;

  bool IsFinishState() const { return current_animation_state == AnimationState::Finish; }
  void NextAction();
  void CloseScreen();

protected:
  /// Shows the card as it was and begins to turn it; false, and nothing, while a result is showing already.
  bool Open(const DataPool::Card& before, const DataPool::Card& after);
  /// Cuts the turning short.
  void StartGain();
  virtual Task<> PlayGain() = 0;
  virtual void SkipGain() = 0;
  /// So far below the last line of the description.
  void SetDescriptionScrollPosition(float gap);
  UIBigCardInfo& info() const;
  UIBigCardDescription& description() const { return *big_card->descriptionScroll; }

  DataPool::Card old_data, new_data;

private:
  Routine Flip();
  Routine Gain();
  void Finish();
  void ShowFace(bool isFace);

  AnimationState current_animation_state = AnimationState::Start;
  Routine playing;
};

class UICardLevelUp : public UpgradeResult {
public:
  std::vector<Ref<Label>> statNames, statGains;  // attack, skill, health
  FIELDS(UICardLevelUp, statNames, statGains)

  /// The record is that from before the level rose.
  void Show(const DataPool::Card& before);
  void StartProgressBarProcess() { StartGain(); }

private:
  void SetStatLabels();
  bool HasGrown(int row) const { return statNames[row]->object().IsActive(); }
  Task<> PlayGain() override;
  void SkipGain() override;

  NextLevel levels;
};

class UICardQualityUp : public UpgradeResult {
public:
  std::vector<Ref<Label>> stat_labels;  // the caption, the gain
  Ref<ParticleEffect> particle_bright;
  std::vector<Ref<ParticleEffect>> particle_explosions;
  FIELDS(UICardQualityUp, stat_labels, particle_bright, particle_explosions)

  void Show(const DataPool::Card& before, const DataPool::Card& after);
  void StartQualityProcess() { StartGain(); }

private:
  Task<> PlayGain() override;
  void SkipGain() override;
};

class UICardEvolutionUp : public UpgradeResult {
public:
  Ref<TweenAlpha> evolutionStats;
  Ref<Label> evolutionStats_label;
  FIELDS(UICardEvolutionUp, evolutionStats, evolutionStats_label)

  void Show(const DataPool::Card& before, const DataPool::Card& after);
  void StartEvolutionProcess() { StartGain(); }

private:
  /// Green for the numbers of the critical that have grown.
  Crit::DescriptionParams GetDescriptionParams() const;
  void SetDescription(const DataPool::CardDataShort& cardData, const Crit::DescriptionParams& descriptionParams);
  Task<> PlayGain() override;
  void SkipGain() override;
};
