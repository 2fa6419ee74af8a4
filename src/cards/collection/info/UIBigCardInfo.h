#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/Event.h"
#include "cards/collection/info/BigCard.h"
#include "cards/upgrades/UpgradeKind.h"
#include "shell/GameState.h"
#include "shell/PanelPool.h"
#include "ui/toolkit/effects/once/SplashTapeAnimation.h"

class UICardEvolutionUp;
class UICardInfoUpgradeBase;
class UICardInfoUpgradeButtons;
class UICardInfoUpgradeStats;
class UICardLevelUp;
class UICardQualityUp;

/// One card at full size over whatever screen opened it, at depths 60 to 67: to read, to improve, or to do with it what
/// the opener offers. `PanelOf<UIBigCardInfo>()->Set(card, action)` opens it.
class UIBigCardInfo : public Component, public UIRootNode {
public:
  using Settings = BigCardSettings;
  using Action = SmallCard::OnClickActions;

  Ref<TweenPosition> cards_root_tween;
  Ref<Button> customButton;
  Ref<Label> customButtonLabel, unassembledCardInfo, otherGiverName, chooseTimerLabel;
  Ref<Object> side_scroll_buttons, ModerButton;
  Ref<SplashTapeAnimation> underTape;
  Ref<UICardInfoUpgradeButtons> upgradeButtons;
  Ref<UICardInfoUpgradeStats> upgradeStats;
  Ref<UICardInfoUpgradeBase> upgradePanel;
  Ref<UICardLevelUp> ui_card_level_up;
  Ref<UICardQualityUp> ui_card_quality_up;
  Ref<UICardEvolutionUp> ui_card_evolution_up;
  FIELDS(UIBigCardInfo, upgradeButtons, upgradeStats, upgradePanel, ui_card_level_up, ui_card_quality_up,
         ui_card_evolution_up, cards_root_tween, customButton, customButtonLabel, unassembledCardInfo, otherGiverName,
         chooseTimerLabel, side_scroll_buttons, ModerButton, underTape, ChangeCard, OnBtnAction, OnClose, OnDetails,
         OnInfo, ClickOnHealth, ClickOnDamage, ClickOnSkill, ClickOnLevel, Admin_OnLevelUp, Admin_OnLevelDown)

  static inline Event<> OnCardSet;

  Settings currentSettings;
  DataPool::Card card_data_short;
  Action button_action = Action::none;
  bool have_other_cards = false, form_with_exp = false, is_moving_cards = false;

  // For the opener to set after `Set`.
  std::function<void()> OnActionButtonClick;  // when the screen closes
  bool AutoCloseAfterLevelUp = false;

  void OnEnabled() override;
  void OnDisabled() override;

  void Set(Settings settings);
  void Set(DataPool::Card data, Action action, bool showed_exp = true,
           std::vector<DataPool::Card> collection_around = {});
  /// Shows what the card can do, without a button that does something with it.
  static void Show(const DataPool::CardDataShort& card);
  void SetCustomButton(const std::string& text, std::function<void()> action);
  void ResetObjects();
  void SetWithTimer(bool isShown) { chooseTimerLabel->SetActive(isShown); }
  bool WithTimer() const { return chooseTimerLabel->object().IsActive(); }
  void UpdateTimer(int milliseconds);

  BigCard& GetCurrentCard();
  int GetCardID() const { return card_data_short ? card_data_short->id : 0; }
  bool IsGold() const { return card_data_short && card_data_short->is_gold; }
  /// An upgrade was paid for. What it used up may be missing for other cards, which the server tells once the player is
  /// done here.
  void NotePayment() { hasPaid = true; }
  /// The screen that it closes to.
  static GameState Opener();
  /// Shows the card as the collection has it now.
  void ActualizeCard();
  /// The same for all the cards that can be leafed through, when they are the player's own.
  void FollowCollection();
  void UpdateDescriptionScroll(bool visible);
  /// -1 is the one before, 1 the next.
  void ChangeCard(int direction);

  /// Asks for the offer, whose answer opens the panel.
  void OpenUpgradePanel(UpgradeKind type);
  /// Nothing but the card's rise from this record to the next level; then the screen closes.
  void OnlyLevelUp(const DataPool::Card& data);

  void OnBtnAction();
  void OnClose();
  void OnLevelUpComplete();
  void ClearScreen();
  void OnDetails();
  void OnInfo();
  void ClickOnHealth();
  void ClickOnDamage();
  void ClickOnSkill();
  void ClickOnLevel();
  void Admin_OnLevelUp();
  void Admin_OnLevelDown();

private:
  bool CanUpgrade() const { return button_action != Action::none && button_action != Action::custom; }
  void MakeCards();
  void SetSideCards();
  static void SendLookAtNewCard(const DataPool::Card& data);

  std::vector<Ref<BigCard>> side_cards;  // the one before, the one that is shown, the next
  std::vector<DataPool::Card> current_cards_list;
  bool hasPaid = false;
};

/// Turns a swipe over the big card into the next or the previous one.
class CardInfoSwype : public Component {
public:
  void OnPress(bool pressed) override;
  void GetNextCard() { object().GetAbove<UIBigCardInfo>()->ChangeCard(1); }
  void GetPrevCard() { object().GetAbove<UIBigCardInfo>()->ChangeCard(-1); }

private:
  Vec2 start_touch_position;
};
