/*
 * Carries a card's upgrade from the reward into DataPool::MyCards and plays it on UIBigCardInfo.
 * The level, quality and evolution helpers go through Start, which waits briefly and then runs the
 * static ShowUpgrade. That stores the upgraded record at once but gives the screen the old one, so
 * the animation has a state to rise from.
 */
#include "reward/widgets/CardUpHelpers.h"

#include "cards/collection/info/BigCard.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "shell/StateMachine.h"

namespace {

DataPool::Card Upgraded(CardsUpChoose::Upgrade kind, const DataPool::CardDataShort& old, const RewardCard& card) {
  using Record = DataPool::CardDataShort;
  if (kind == CardsUpChoose::kLevel)
    return std::make_shared<Record>(old.id, card.exp_after, card.newLevel, old.evolution, old.quality, old.is_gold);
  // Works on a copy, so the old record keeps the values that the screen begins with.
  auto updated = std::make_shared<Record>(old);
  if (kind == CardsUpChoose::kQuality) {
    updated->quality = card.newQuality;
  } else {
    updated->evolution = card.newEvolution;
    updated->critValue = card.newCritValue;
    updated->critChance = card.newCritChance;
  }
  return updated;
}

}  // namespace

void CardUpHelper::Start(CardsUpChoose::Upgrade kind, CardPtr card) {
  // A second start within the 0.2 s wait replaces the first.
  StopRoutines();
  Process(kind, std::move(card));
}

Routine CardUpHelper::Process(CardsUpChoose::Upgrade kind, CardPtr card) {
  co_await Seconds{0.2};
  // The routine holds its own CardPtr, so the card outlives the wait even if the caller lets go of
  // it.
  ShowUpgrade(kind, *card, OnSkip);
}

void CardUpHelper::ShowUpgrade(CardsUpChoose::Upgrade kind, RewardCard& card, std::function<void()> onClose) {
  card.isShown = true;
  DataPool::Card old = DataPool::MyCards.GetCard(card.id);
  if (!old) return;
  if (kind == CardsUpChoose::kLevel) old->exp = card.exp_after;
  DataPool::Card updated = Upgraded(kind, *old, card);
  DataPool::MyCards.SetCard(card.id, updated);

  Ref<UIBigCardInfo> info = PanelOf<UIBigCardInfo>();
  info->Set(old, SmallCard::OnClickActions::none, false);
  info->OnActionButtonClick = std::move(onClose);
  info->AutoCloseAfterLevelUp = true;
  if (kind == CardsUpChoose::kLevel) info->GetCurrentCard().LevelUpAnimation(card.newLevel);
  else if (kind == CardsUpChoose::kQuality) info->GetCurrentCard().QualityUpAnimation(updated);
  else info->GetCurrentCard().EvolutionUpAnimation(updated);
}
