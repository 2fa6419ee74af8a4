#pragma once

#include <cstdint>
#include <functional>
#include <optional>

#include "engine/scene/Component.h"
#include "net/Exchange.h"

/// The list of the leagues with their rewards, and the taking of one of them or of the season's.
class LeagueRewardRequest : public Component {
public:
  static inline bool in_process = false;

  Routine Send();
  /// The list once more, beside the queue, for the screen that shows it.
  Routine SendAtOnce();
  Routine SendSeasonReward();
  /// `rating` tells the legend's tiers apart, whose id is 0. `onRefused` belongs to the pick of a card.
  Routine SendLeagueReward(int id, int rating, bool withRewardScreen, int cardId,
                           std::function<void(bool)> onRefused = {});
  /// The pick from the cards of the last league reward. It queues itself.
  void SendChooseCard(int cardId, std::function<void(bool)> onRefused = [](bool) {});

private:
  int league_id = 0, legend_rating = 0;
};

/// What the season's end will bring, for the phone's notice.
struct LeagueRewardNotification {
  struct Data {
    std::int64_t timeEnd = 0;
    int gold = 0, silver = 0;
  };

  static void UpdateNotificationData(const JSONObject& jsonData);
  static const std::optional<Data>& GetNotificationData() { return data; }

private:
  static std::optional<Data> data;
};
