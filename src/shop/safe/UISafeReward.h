#pragma once

#include <vector>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "shop/safe/SafeBubble.h"

class UIResourcesReward;

/// Lies over the reward screen and shows gold going into the safe. The reward's steps call one operation after the
/// other; the amounts are those of the main menu's safe, which also gets the new one.
class UISafeReward : public Component {
public:
  using Token = Ref<UIResourcesReward>;

  Ref<Object> background, Title, Resource, GoldSafeTop, GoldSafeLight;
  Ref<Sprite> goldSafe, glow;
  Ref<SafeBubble> bubble;
  Ref<Label> resourceValue, textButtom, textFly;
  FIELDS(UISafeReward, background, Title, Resource, GoldSafeTop, GoldSafeLight, goldSafe, glow, bubble, resourceValue,
         textButtom, textFly)

  /// The token goes with this overlay, though it may wait elsewhere.
  void Keep(Token token) { reward = token; }
  /// Nothing but a coin of its own with this number.
  void Show(int value);
  /// The safe, with the token above it.
  void Show(int value, Token rewardSafe);
  /// A second of falling coins.
  void ShowAnimReward(int value);
  void ShowAnimReward();

  /// The multiplier flies in, turns into the multiplied amount, and goes into the safe.
  void ShowStartAnimFlyValue();
  void ShowAnimChengeFlyValue(int value);
  void ShowReStartAnimFlyValue();
  /// Adds the multiplied amount to the safe.
  void ShowEndValue(int value);
  void ShowFlyToHeder(int value, Token rewardSafe);

  void ChangeReward(Token rewardSafe, Token NewRewardSafe);
  void StartFlyReward(Token rewardSafe);
  void FlyCastomReward();
  void BackgroundActivation(Token rewardSafe);
  void BackgroundDeactivation() { background->SetActive(false); }
  void BackgroundFigt(Ref<Object> fightBackground);
  void GlowActivation();
  void Clear();
  void Hide();
  static void onDestroyObj(Ref<Object> obj);

  void OnFrame() override;

private:
  /// A number that runs up, in the flying text or in the bubble.
  struct Counting {
    bool isOn = false, isInBubble = false;
    int from = 0, added = 0;
    double speed = 2, shown = 0;
  };
  struct Shower {
    bool isOn = false;
    double time = 0, pause = 0.1;
  };

  void HideChildren();
  void Adopt(Token token);
  void StartShower();
  void DropCoins();
  void Count();

  Counting counting;
  Shower shower;
  Token reward;
  std::vector<Ref<Object>> coins;
};
