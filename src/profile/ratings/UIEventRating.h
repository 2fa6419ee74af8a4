#pragma once

#include <cstdint>
#include <memory>

#include "base/Json.h"
#include "engine/scene/Countdown.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "profile/ratings/WindowedRanking.h"
#include "shell/PanelPool.h"

/// One row of an event's ranking. Each event has a kind that knows the key of its value.
struct EventRatingUser {
  int id = 0;  // the place
  std::int64_t userId = 0;
  std::string userName, festTitle;
  int avatarId = 0, value = 0;

  virtual ~EventRatingUser() = default;
  virtual void SetJson(const JSONObject& json) = 0;

protected:
  void Read(const JSONObject& json, const char* valueKey);
};

struct ValentineRatingUser : EventRatingUser {
  void SetJson(const JSONObject& json) override { Read(json, "hearts"); }
};
struct NewYearRatingUser : EventRatingUser {
  void SetJson(const JSONObject& json) override { Read(json, "toys"); }
};
struct HalloweenRatingUser : EventRatingUser {
  void SetJson(const JSONObject& json) override { Read(json, "pumpkin"); }
};

class RatingHalloweenContainer : public Component {
public:
  Ref<Label> uiNickname, uiFestTitle, uiPlace, uiPumpkin;
  Ref<Sprite> uiPlace123, uiAvatar, valueIcon;
  FIELDS(RatingHalloweenContainer, uiNickname, uiFestTitle, uiPlace, uiPumpkin, uiPlace123, uiAvatar, valueIcon,
         OnProfile)

  void SetRating(const EventRatingUser& rating, const char* icon);
  void OnProfile();

private:
  std::int64_t userId = 0;
};

/// The ranking of whichever event opens it: `Reset`, the titles and the icon, `requestsAddres` and `requestAction`, and
/// then that action for the first page.
class UIEventRating : public WindowedRanking, public UIPopUpWindow {
public:
  using RatingUser = EventRatingUser;
  using RequestDelegate = std::function<void(int from, int way, int limit, bool isUpdate, const std::string& filter)>;
  struct PanelData {
    std::vector<std::shared_ptr<RatingUser>> ratingList;
    int from = 0;  // as it was asked for
  };
  static constexpr const char *pumpkinIcon = "ResourcesArt/pumpkin", *festIcon = "icons/cards",
                              *ornamentIcon = "ResourcesArt/ornament", *heartIcon = "ResourcesArt/heart",
                              *goblinIcon = "icons/goblin";

  std::string requestsAddres = "cardFestRating";  // below /api/main/
  RequestDelegate requestAction;

  Ref<Label> title, valueTitle, playerName, playerPosition, pumpkinLabel;
  Ref<Sprite> bottomButtonValueIcon;
  Ref<Object> arrowLeft, arrowRight;
  Ref<Widget> btnBig, listArea;
  FIELDS(UIEventRating, scrollView, userContainerHolder, wait_indicator, title, valueTitle, playerName, playerPosition,
         pumpkinLabel, bottomButtonValueIcon, arrowLeft, arrowRight, btnBig, listArea, OnMoveTo, OnClose)

  /// That of `requestsAddres`.
  const char* ValueIcon() const;

  void Reset() override;
  double ResetTime() const { return resetTime; }
  void Set(const PanelData& data);

  void OnMoveTo();
  void OnClose();
  void OnEnabled() override { currentDelay = 0; }

private:
  Object& MakeRow(Object& holder) override;
  void AskForPage(int from, int way, Reason reason) override;
  void OnFirstPage(int ownIndex) override;
  int RoomForList() const override;
  void PointArrows(bool isDown) override { arrowLeft->scale = arrowRight->scale = {1, isDown ? -1.f : 1.f}; }

  std::vector<std::shared_ptr<RatingUser>> tempRatingList;  // the page that came last
  double resetTime = 0;
  Countdown currentDelay;  // of the jump button
};

class EventRatingRequest : public Component {
public:
  /// A page of that ranking, with rows of that kind, for `UIEventRating`; `isUpdate` false opens it.
  template <class Row>
  void Send(std::string ranking, int from, int way, int limit, bool isUpdate) {
    Process(std::move(ranking), from, way, limit, isUpdate,
            []() -> std::shared_ptr<EventRatingUser> { return std::make_shared<Row>(); });
  }

private:
  Routine Process(std::string ranking, int from, int way, int limit, bool isUpdate,
                  std::shared_ptr<EventRatingUser> (*makeRow)());
};
