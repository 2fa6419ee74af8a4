#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "base/Event.h"
#include "engine/widgets/Tween.h"
#include "fight/screen/cards/CardSelectionCommon_Item.h"
#include "shell/PanelPool.h"

/// Offers some cards, of which the player takes one: in place of a fallen card, or to give away.
class UICardSelectionCommon : public Component, public UIRootNode {
public:
  using Choice = std::function<void(const DataPool::CardDataShort&)>;

  Ref<Object> container;
  Ref<TweenAlpha> topLabelTween, shadowTweenAlpha;
  Ref<Label> topLabel, bottomLabel;
  FIELDS(UICardSelectionCommon, container, topLabelTween, shadowTweenAlpha, topLabel, bottomLabel)

  /// `choose` runs at once, `afterAnimation` when the card has flown to its place.
  void Set(std::vector<DataPool::CardDataShort> list, Choice choose, Choice afterAnimation = nullptr);
  bool IsSet() const { return !cardDataList.empty(); }
  bool HasTimer() const { return withTimer; }

  // For the next showing only.
  void SetLabel(const std::string& text);
  void SetBottomLabel(const std::string& text);
  /// The time that is left of the move.
  void SetBottomLabelAsTimer(int milliseconds);
  void SetChooseAnimation(Vec2 worldTarget) { target = worldTarget; }

  void Choose(const DataPool::CardDataShort& data);
  /// That one waits for the server, the others can't be chosen any more.
  void PrepareToWaiting(int cardId);
  void EndWaiting();

  void OnEnabled() override;
  void OnDisabled() override;

private:
  CardSelectionCommon_Item& Item(int index);
  void BuildCardsPositions();
  void UpdateTimer(int milliseconds);
  Routine Showing();
  Routine Choosing(DataPool::CardDataShort data);

  std::vector<DataPool::CardDataShort> cardDataList;
  std::vector<Ref<CardSelectionCommon_Item>> cardsList;
  Choice chooseAction, chooseActionAfterAnimation;
  std::optional<Vec2> target;
  bool isTopLabelSet = false, isBottomLabelSet = false, withTimer = false;
};
