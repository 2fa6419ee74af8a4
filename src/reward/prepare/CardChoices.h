#pragma once

#include <functional>
#include <memory>

#include "reward/parse/CardRequestHandlers.h"
#include "reward/prepare/Recipe.h"

/// The first set of cards to choose from; empty without one.
inline RewardCards FirstChoice(const RewardData& data) {
  return data.choose_cards.empty() ? RewardCards() : data.choose_cards.front().cards;
}

/// The handler lives as long as the step, or as its request.
template <class Handler, class... Args>
void AddCardChoice(UIReward_v03& screen, Args... args) {
  auto handler = std::make_shared<Handler>(std::move(args)...);
  screen.Add<RA_ChooseCardsFromRequest>(std::bind_front(&Handler::OnCardSelect, handler),
                                        std::bind_front(&Handler::GetRewardCount, handler),
                                        std::bind_front(&Handler::GetCardSet, handler));
}
