#pragma once

#include <functional>
#include <string>

#include "app/hud/FlyingResource.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Particles.h"

/// The old keeper who teaches the game, and his speech bubble.
class UITutorialNarrator : public Component {
public:
  static constexpr Vec2 narratorBasePosition{-97, -332}, bubbleBasePosition{0, -54};
  static constexpr Vec2 bubbleTailTopPos{-15, 89}, bubbleTailBottomPos{-66, -85};

  Ref<Object> narratorSprite, portrait, bubbleSprite;
  Ref<ParticleEffect> showingParticles;
  Ref<FlyingResource> flyingResource;
  Ref<Label> textLabel;
  Ref<Sprite> bubbleTail;
  Ref<Object> tapMark;  // a tap leads on
  FIELDS(UITutorialNarrator, narratorSprite, portrait, bubbleSprite, showingParticles, flyingResource, textLabel,
         bubbleTail, tapMark)
  bool isNarratorOpen = false, isBubbleOpen = false;

  void Show();
  void Hide();
  void ShowText(const std::string& text);
  void HideText();
  /// Nobody has read a word of it yet: a tap now was meant for what lay there before.
  bool IsTextNew() const;
  void TurnTailToFigure();
  void ShowTapMark(bool isShown) { tapMark->SetActive(isShown); }
  void SetNarratorPosition(Vec2 position);
  void SetBubblePosition(Vec2 position);
  void Clear();

private:
  /// So that a bubble below him doesn't hide his beard. He rather becomes a little smaller than cover what is above.
  void StandOnBubble();

  double textShownAt = 0;
};

/// Where a new player writes their name.
class UITutorialNameScroll : public Component {
public:
  Ref<TextInput> input;
  FIELDS(UITutorialNameScroll, input, OnOk)

  /// What follows when the server has taken the name.
  void SetActions(std::function<void()> action) { onOk = std::move(action); }
  void Show();
  void Hide();
  void Clear();
  bool IsShown() const { return isShown; }
  void OnOk();
  void RequestComplete(int error);

private:
  std::function<void()> onOk;
  bool isShown = false;
};
