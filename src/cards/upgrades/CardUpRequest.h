#pragma once

#include <functional>
#include <optional>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "reward/screen/RewardData.h"

/// Takes an upgrade that a reward has let the player choose.
class CardUpRequest : public Component {
public:
  /// The card is none when the server upgraded nothing; `next` is a further choice that the reward holds.
  using Completion = std::function<void(int upgradeType, CardPtr card, std::optional<CardsUpChoose> next)>;
  Routine Send(int cardId, int upId, int upgradeType, Completion onComplete);
};
