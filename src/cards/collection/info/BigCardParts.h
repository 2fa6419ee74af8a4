#pragma once

#include <optional>
#include <string>
#include <vector>

#include "cards/collection/views/NotFoundCard.h"
#include "cards/upgrades/views/InventoryViews.h"
#include "data/CardData.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Tween.h"
#include "fight/engine/Crit.h"

/// The scroll that slides out from under a big card: its attack, skill, critical and mana, a line each. The card rises
/// to make room.
class UIBigCardDescription : public Component {
public:
  enum Line { Attack, Skill, Evolution, Quality };

  Ref<TweenPosition> tweenPosScroll;
  Ref<TweenAlpha> shadowTween;
  std::vector<Ref<Label>> labels;
  std::vector<Ref<Sprite>> icons;
  FIELDS(UIBigCardDescription, tweenPosScroll, shadowTween, labels, icons)

  /// The colours are marks as "[6cff5a]", for numbers that have just grown.
  void Set(const CardData& data, const DataPool::CardDataShort& shortData,
           const Crit::DescriptionParams& evolutionParams = {}, const std::string& qualityColor = "");
  void OverrideSkill(const CardData& data);
  int StringsCount() const { return stringsCount; }

  void Play(bool forward, bool animateCardPos);
  /// Closed, with the card at the top or at the bottom of its way.
  void Reset(bool topPos);
  void SetScroll(bool visible);
  void UpdateCardTweenPosition();
  void PlayEvolutionDescription() { Emphasize(Evolution); }
  void PlayQualityDescription() { Emphasize(Quality); }

private:
  void AddLine(Line line, const std::string& text, const std::string& icon);
  void Emphasize(Line line);
  TweenPosition& tweenPosCard();

  int stringsCount = 0;
};

/// How many shards a card that isn't assembled yet has, and needs.
class UIBigCardUnassembled : public Component {
public:
  Ref<UICardParticle> cardParticle;
  Ref<Label> countLabel;
  FIELDS(UIBigCardUnassembled, cardParticle, countLabel)

  int currentParticles = 0, requiredParticles = 0;

  void Set(const std::optional<NotFoundCard>& data);
  void SetCountLabel(int current, int required);
  void IncrementCounter(bool withAnimation);
  void SetCountToMax() { SetCountLabel(requiredParticles, requiredParticles); }
  /// Where shards fly to.
  Vec2 GetParticlePosition() const;
};

/// A card's attack and skill in two lines, for screens without the scroll.
class CardInfoFooterDescription : public Component {
public:
  std::vector<Ref<Sprite>> descriptionSprites;
  std::vector<Ref<Label>> descriptionLabels;
  FIELDS(CardInfoFooterDescription, descriptionSprites, descriptionLabels)

  void SetDescription(const CardData& card_data);
};
