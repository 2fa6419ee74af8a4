#pragma once

#include <optional>

#include "app/popups/UINewLevelReward.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Tween.h"
#include "net/Exchange.h"
#include "shell/PanelPool.h"

class UIRewardSplashNewPrize;

/// Covers the presents with the gold that was taken; a tap sends it to the header.
class UIPresentGoldReward : public Component {
public:
  Ref<TweenAlpha> background_alpha;
  Ref<UINewLevelReward> gold_reward;
  Ref<UIRewardSplashNewPrize> prize_splash;
  FIELDS(UIPresentGoldReward, background_alpha, gold_reward, prize_splash, OnClose)

  void Show(int gold);
  void OnClose();

private:
  Routine OnCloseProcess();

  int shownGold = 0;
  Routine closing;
};

/// Presents for coming back: gold every day, a chest and a card after so many visits.
class UIPresent : public Component, public UIPopUpWindow {
public:
  struct PanelData {
    int booster_id = 0, gold = 0;  // what can be taken now
    bool card = false;
    int count_booster_from = 0, count_booster_to = 0, count_card_from = 0, count_card_to = 0;  // visits: made, needed

    explicit PanelData(const JSONObject& json);
  };
  static inline std::optional<PanelData> panel_data;

  Ref<Label> GoldText, ChestText, CardText;
  Ref<Button> TakeGoldButton, TakeChestButton, TakeCardsButton;
  Ref<ProgressBar> ChestTakeProgress, CardTakeProgress;
  Ref<UIPresentGoldReward> gold_reward_screen;
  FIELDS(UIPresent, GoldText, ChestText, CardText, TakeGoldButton, TakeChestButton, TakeCardsButton, ChestTakeProgress,
         CardTakeProgress, gold_reward_screen, OnGoldTake, OnChestTake, OnCardTake, OnClose)

  void Set(const JSONObject& present);
  void SetData();
  static int GetPrizesCount();
  void setGold(const JSONObject& present) { gold_reward_screen->Show(present.GetInt("gold")); }
  static void SetBooster(const JSONObject& present);

  void OnGoldTake();
  void OnChestTake();
  void OnCardTake();
  void OnClose();
};

/// Takes one of the presents.
class PresentRequest : public Component {
public:
  void SendGold();
  void SendChest(std::string BoosterID);
  void SendCard(int cardID);

private:
  enum class Kind { Gold, Chest, Card };
  Routine ProcessRequest(HttpForm query, Kind kind);
};
