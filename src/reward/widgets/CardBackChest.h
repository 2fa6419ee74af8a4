#pragma once

#include <optional>

#include "data/RewardCommon.h"
#include "reward/widgets/UIFloatingCard.h"
#include "reward/widgets/UIRewardChest.h"
#include "reward/widgets/UIRewardTopTape.h"

/// A chest with a new card back: it jumps in, opens at a touch, and at the next tap the back flies to the header.
class CardBackChest : public Component {
public:
  Ref<UIRewardChest> chest;
  Ref<UIFloatingCard> card_floating;
  Ref<UIRewardTopTape> top_tape;
  FIELDS(CardBackChest, chest, card_floating, top_tape, OnClick)

  bool animation_in_process = false, new_cardBack_showning = false, blockScreen = false;

  void Show();
  virtual void OpenChest();
  virtual void OnClick();
  void Close() { SetActive(false); }
  void OnDisabled() override;

protected:
  /// The chest is closed and hidden, with this in it.
  void Fill(std::optional<CardBack> prize);
  /// All that comes before `OpenChest`, which it calls.
  virtual Routine Show_Process() = 0;
  /// The back has flown, or there was none.
  virtual void Finish(bool wasEmpty) = 0;
  bool IsBusy() const { return animation_in_process || card_floating->in_process || blockScreen; }

  std::optional<CardBack> cardBack;  // still inside

private:
  Routine NewCardBackShow();
  Routine NewCardBackClick();

  int newCardBackId = 0;
};
