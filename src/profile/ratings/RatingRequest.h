#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "net/Exchange.h"

/// One row of a ranking of players or of clans.
struct RatingData {
  int id = 0;  // the place
  std::int64_t userId = 0;
  std::string userName;
  int avatarId = 0;
  int rating = 0;  // the levels of the cards
  int league = 0, legendRating = 0;
  int lastGet = 0, level = 0, exp = 0;
  int clanId = 0;
  std::string clanName;
  int clanLevel = 0, clanAvatarId = 0;

  void SetData(const JSONObject& json);
  void SetClanData(const JSONObject& json);
};

struct RatingPage {
  std::vector<RatingData> ratingList;
  int from = 0;  // as it was asked for
};

/// A page for `UIRating`. `from` 0 is the one with the player's own row; `way` 1 gives the places from `from` on, 0
/// those before it. `isUpdate` false opens the screen.
class RatingRequest : public Component {
public:
  void Send(int from, int way, int sort, int limit, std::string tag, bool isUpdate);
  void SendClanRating(int from, int way, int sort, int limit, std::string tag, bool isUpdate);

private:
  Routine Process(ApiCall call, int from, int sort, std::string tag, bool isUpdate);
};
