#pragma once

#include <optional>
#include <string>

#include "base/Event.h"
#include "base/Json.h"
#include "data/Chest.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "shell/GameState.h"
#include "shell/PanelPool.h"

/// The one-time bundle for new players. It opens by itself at the start, after a lost fight and after the lesson on
/// quests; else from the main menu's offer.
class UIStarterPack : public Component, public UIRootNode {
public:
  struct PanelData {
    int cardId = 0, cardLevel = 0;
    int randCardLevel = 0;  // of one more card; 0: none
    int buffTime = 0;       // hours
    int gachaCount = 0, chestId = 0, chestCount = 0;
    int resGold = 0, resSilver = 0;
    std::string tag;      // of the store's product
    bool isDone = false;  // paid for
    int end = 0;          // seconds left

    explicit PanelData(const JSONObject& sale);
  };

  Ref<Sprite> cardArt, chestsArt;
  Ref<Label> cardName, cardLevel, cardDescription, buffTime, buffInfo1, buffInfo2, buffInfo3;
  Ref<Label> goldLabel, silverLabel, chestsLabel, gachaLabel, woodTextTimer, oldPrice, newPrice;
  Ref<Object> loading, strike, testBuy;
  FIELDS(UIStarterPack, cardArt, chestsArt, cardName, cardLevel, cardDescription, buffTime, buffInfo1, buffInfo2,
         buffInfo3, goldLabel, silverLabel, chestsLabel, gachaLabel, woodTextTimer, oldPrice, newPrice, loading, strike,
         testBuy, OnButton, OnCardSector, OnClose, TestBuy)

  /// Begins to listen for lost fights and for the main menu.
  static void Init();
  /// The "sale" of the main state, or none.
  static void SetPanelData(const JSONObject& sale);
  static void SetPanelDataSaleTutorial(const JSONObject& sale);
  /// True when it shows.
  static bool TryToShowScreen(bool inStart);
  static bool TryToShowScreenInTutorial(bool inStart);
  static bool UpdateSale();
  /// What the chests in it look like.
  static Chest OfferedChest() { return Chest(Chest::SHOP, panelData ? panelData->chestId : 3); }

  static inline std::optional<PanelData> panelData;  // none: no offer

  void Set();
  void OnButton();
  void OnCardSector();
  void OnClose();
  void TestBuy();

  void OnEnabled() override { lastFightLoose = false; }
  void OnFrame() override;

private:
  static void StateWasChanged(GameState state);
  static void FightWasFinished(bool vict) { lastFightLoose = !vict; }
  static bool IsDue(bool inStart);
  static void NoteShow();
  static void Open();
  void ShowCard();
  void ShowBuff();
  void UpdatePriceLabel();
  void SetEmptyButton();

  static inline bool lastFightLoose = false;
  bool need_update_price = false, is_block = false;
  double try_timer = 0;
  Subscription cancelled;
};
