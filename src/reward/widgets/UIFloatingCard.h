#pragma once

#include "reward/screen/RewardData.h"
#include "reward/widgets/UICardBase.h"

/// The one large card in the middle of a reward: it flies in on its back, turns over and gains its experience. It also
/// shows a new card back.
class UIFloatingCard : public Component {
public:
  Ref<Object> card_top;  // what flies
  Ref<UICardBase> card_big;
  Ref<Sprite> cardBack;
  Ref<NewCardGlowAnimation> glow_animation;
  Ref<ParticleEffect> fire_flies, flare;
  Ref<Object> new_card_radience;
  float duration = 0.35f;  // of the flight
  FIELDS(UIFloatingCard, card_top, card_big, cardBack, glow_animation, fire_flies, flare, new_card_radience, duration)

  Vec2 pos1{0, -205}, pos2{0, 160}, scale1{0.25f, 0.25f}, scale2{1, 1};  // from where, and to where, it flies
  bool in_process = false;                                               // it flies, or its bar runs
  bool is_new_card_tmp = false;

  /// Nothing shows, and the back is ready for the next flight.
  void StartState();
  void InitBigCard() { card_big->booster_radiance = new_card_radience; }
  void SetBorderGlow(bool is_active) { new_card_radience->SetActive(is_active); }

  /// A new card stays on its back.
  void ShowNext(CardPtr data);
  /// Ends the flight at once, and runs the bar.
  void ExpAnimation(float seconds);
  /// Runs on `host`, so that it goes on whatever the card is told meanwhile.
  void TurnNewCard(Component& host) { TurnOver(host, *this); }
  void ShowCardBack(int cardBackId);

  /// In its place, without a flight; it fades in when there is a time for that.
  void ShowCard(CardPtr data, std::optional<NotFoundCard> nfCard, float seconds, float delay);
  void SetParticlesCountToMax() { card_big->unassembledBlock->SetCountToMax(); }
  /// Where shards fly to, in the units of this widget.
  Vec2 GetCardParticlesPosition() const;
  void RevealNewCard();

private:
  TweenAlpha& Alpha() const { return card_top->GetOrAdd<TweenAlpha>(); }
  TweenScale& Scale() const { return card_top->GetOrAdd<TweenScale>(); }
  TweenPosition& Place() const { return card_top->GetOrAdd<TweenPosition>(); }
  void SetupTweens();
  void Arrive();
  Task<> FlyIn(bool showsFace);
  Task<> Turn(Vec2 from, Vec2 edge, Vec2 to, float half, bool showsFace);
  Routine ShowProcess();
  Routine CardBackProcess();
  Routine ExpProcess(float seconds);
  Routine FadeIn(float seconds, float delay);
  Routine RevealProcess();
  static Routine TurnOver(Component& host, UIFloatingCard& card);

  CardPtr currentData;
};

/// A card back that flies to the upper right corner, above all screens, and is gone in a spray of sparks.
class FloatingCardBack : public Component {
public:
  Ref<Sprite> back;
  Ref<ParticleEffect> effect;
  FIELDS(FloatingCardBack, back, effect)

  static void FlowCardBack(int cardBackId);

private:
  Routine Fly();
};
