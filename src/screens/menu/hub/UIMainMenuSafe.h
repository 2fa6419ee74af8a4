#pragma once

#include <cstdint>
#include <string>

#include "base/Json.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "screens/menu/hub/OfferCountdown.h"

/// The button of the deposit safe: part of what the player wins goes into it, and while the offer runs its content can
/// be bought. A bubble tells how full it is. Sits on the main menu.
class UIMainMenuSafe : public Component, public OfferCountdown {
public:
  struct PanelData {
    int id = 1;  // what it holds: 1 gold, 2 silver, 3 keys
    int nominal = 1;
    std::int64_t expiredAt = 0;  // milliseconds until the offer ends
    bool frozen = true;
    bool expired = true;
    bool canTake = false;
    int valueNew = 0;
    int value = 0;
    int multiplier = 0;  // units for each one that is won
    int minimum = 10, maximum = 100;
    std::string tag;  // of the store's offer

    PanelData() = default;
    explicit PanelData(const JSONObject& depositSale);
    bool IsRunning() const { return !frozen && !expired; }
  };

  static inline Ref<UIMainMenuSafe> inst;

  Ref<Object> SafeMenuElement;  // the button in the right column
  Ref<Label> timeout_winter;
  Ref<Sprite> bubble, gold;
  Ref<Label> textBubble;
  FIELDS(UIMainMenuSafe, SafeMenuElement, timeout_winter, bubble, gold, textBubble, OnSafe, SafeAction)

  bool needShowSafeAction = false;  // opens the safe as soon as the menu shows
  bool isPrormoStarted = false;     // the offer runs
  PanelData panel_data;

  void Set(const JSONObject& user);
  void OnSafe();
  /// Shows on the reward screen how a reward fills the safe.
  void SafeAction(int valueReward);
  /// Whether something that is won now still finds room in it.
  bool CheckSafeReward() const;

  void OnEnabled() override { inst = this; }
  void OnFrame() override;

private:
  void ShowAmount();
  void ShowTime();
};
