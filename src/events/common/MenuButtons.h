#pragma once

#include <cstdint>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "ui/toolkit/labels/CountdownLabel.h"

struct HalloweenData;
struct ValentineMainMenuData;

// What the seasons put into the main menu.

class UIMainMenuValentine : public Component {
public:
  Ref<Object> rewardsMenuElement, ratingMenuElement, GiftSprite, HeartSprite;
  Ref<Label> heartsLabel;
  FIELDS(UIMainMenuValentine, rewardsMenuElement, ratingMenuElement, GiftSprite, HeartSprite, heartsLabel)

  void Set(const ValentineMainMenuData& data);
  void OnRewards();
  void OnRating();
  void OnCreated() override;
};

/// The tree stands beside the castle as soon as the event is announced.
class UIMainMenuNewYear : public Component {
public:
  Ref<Object> chestButton, snowflakePicture, presentPicture, ratingButton, newYearTree, giftMark;
  Ref<ProgressBar> treeProgress;
  Ref<Label> snowflakesLabel;
  FIELDS(UIMainMenuNewYear, chestButton, snowflakePicture, presentPicture, ratingButton, newYearTree, giftMark,
         treeProgress, snowflakesLabel, OnTree)

  void Set();
  void OnChest();
  void OnTree();
  void OnRating();
  void OnCreated() override;
};

class UIMainMenuHalloween : public Component {
public:
  Ref<Object> halloween_btn, halloween_plus, halloweenRating_btn, halloweenRating_timer;
  Ref<Label> label_pumpkins;
  Ref<CountdownLabel> label_timer;
  FIELDS(UIMainMenuHalloween, halloween_btn, halloween_plus, halloweenRating_btn, halloweenRating_timer, label_pumpkins,
         label_timer)

  void Set(const HalloweenData& data);
  /// Of the season that runs: this one, or else the New Year.
  static std::int64_t SecondsLeft();
  void OnClickPumpkin();
  void OnHalloweenRating();
  void OnCreated() override;
};
