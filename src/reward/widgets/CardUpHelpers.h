#pragma once

#include <functional>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "reward/screen/RewardData.h"

/// Writes a card's upgrade into the collection and plays it on the big card's screen. A card that the player doesn't
/// own is only marked as shown.
class CardUpHelper : public Component {
public:
  /// `onSkip` runs when the big card closes.
  void Init(std::function<void()> onSkip) { OnSkip = std::move(onSkip); }

  /// At once, for steps that keep their own time.
  static void ShowUpgrade(CardsUpChoose::Upgrade kind, RewardCard& card, std::function<void()> onClose);

protected:
  void Start(CardsUpChoose::Upgrade kind, CardPtr card);

private:
  Routine Process(CardsUpChoose::Upgrade kind, CardPtr card);
  std::function<void()> OnSkip;
};

class CardLevelUpHelper : public CardUpHelper {
public:
  void LevelUp(CardPtr card) { Start(CardsUpChoose::kLevel, std::move(card)); }
};

class CardQualityUpHelper : public CardUpHelper {
public:
  void QualityUp(CardPtr card) { Start(CardsUpChoose::kQuality, std::move(card)); }
};

class CardEvolutionUpHelper : public CardUpHelper {
public:
  void EvolutionUp(CardPtr card) { Start(CardsUpChoose::kEvolution, std::move(card)); }
};
