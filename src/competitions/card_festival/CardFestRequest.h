#pragma once

#include <string>
#include <vector>

#include "net/Exchange.h"

/// The card festival: two sides, for one of which the player's victories count.
struct CardFestData {
  struct Side {
    std::string title, description;
    int id = 0;  // 1 or 2
    int sideCount = 0, sidePvpPoint = 0, sideMassPvpPoint = 0, resultPoint = 0;

    Side() = default;
    explicit Side(const JSONObject& json);
  };

  int playerSide = 0;  // 0 until the player has chosen
  std::string rank;
  int festPoint = 0;
  int festCurrent = 0, festNext = 0;  // on the way to the next title
  int start = 0, end = 0;
  std::vector<Side> sides;

  CardFestData() = default;
  explicit CardFestData(const JSONObject& fest);

  /// Null when there is no such side.
  const Side* GetSide(int id) const;
  const Side* GetPlayerSide() const { return GetSide(playerSide); }
  bool HasStarted() const;
  bool HasEnded() const;
};

/// Opens the screen that fits the festival's time and the player's choice.
class CardFestRequest : public Component {
public:
  void Send();
  void SendChooseSide(int sideId);

private:
  Routine Process(ApiCall call, ExchangeKind kind);
};
