#pragma once

#include "profile/ratings/TopLists.h"
#include "profile/ratings/UIEventRating.h"
#include "reward/screen/Tokens.h"
#include "ui/toolkit/controls/TabsController.h"

struct GoblinsRatingUser : EventRatingUser {
  void SetJson(const JSONObject& json) override { Read(json, "rating"); }
};

/// What a place will win in a wave that is still to come.
struct GoblinsPromisedRewards {
  int Id = 0;  // the place
  ITokens Tokens;

  /// Throws when it promises neither silver nor gold.
  explicit GoblinsPromisedRewards(const JSONObject& json);
};

/// A tab for each wave: its defenders, or what its places will win.
class UIGoblinsStagedRating : public Component, public UIRootNode {
public:
  Ref<::TabsController> TabsController;
  Ref<UIPromisedRatingRewards> PromisedRewards;
  Ref<UIEventRating> EventRating;
  Ref<Object> promisedWindow;
  std::string FirstPlaceSprite, SecondPlaceSprite, ThirdPlaceSprite;
  FIELDS(UIGoblinsStagedRating, TabsController, PromisedRewards, promisedWindow, EventRating, FirstPlaceSprite,
         SecondPlaceSprite, ThirdPlaceSprite, OnClose)

  /// The first page of the selected tab.
  void SendRequest();
  void SendRatingRequest(int from, int way, int limit, bool isUpdate, const std::string& filter);
  /// `from` is what the page was asked with.
  void Set(std::vector<std::shared_ptr<EventRatingUser>> rating, int from);
  void Set(const std::vector<GoblinsPromisedRewards>& promisedRating);
  void OnTabSelected(int tab);
  void OnClose();

  void OnCreated() override;

private:
  bool _isTabControllersStartMethodCalled = false;
  int shownTab = 0;
};
