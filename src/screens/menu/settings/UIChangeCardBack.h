#pragma once

#include <functional>
#include <vector>

#include "data/RewardCommon.h"
#include "engine/layout/Fields.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Scroll.h"
#include "screens/menu/settings/SettingsPage.h"

/// One of the card backs in the list.
class UICardBack : public Component {
public:
  Ref<Button> backSprite;
  Ref<Object> lock;
  FIELDS(UICardBack, backSprite, lock)

  void Set(const CardBack& cardBack, std::function<void(int)> selectAction);
  const CardBack& Data() const { return cardBackData; }
  int GetBackId() const { return cardBackData.backId; }
  bool IsFounded() const { return cardBackData.found; }
  const std::string& GetBackName() const { return cardBackData.backName; }
  const std::string& GetDescription() const { return cardBackData.description; }

private:
  CardBack cardBackData;
};

/// Lets the player choose among the card backs that were found, and tells how to find the others.
class UIChangeCardBack : public SettingsPage {
public:
  static inline std::vector<CardBack> cardBacks;  // as the server last had them

  Ref<ScrollView> scrollView;
  Ref<Label> cardName;
  Ref<Object> radiance, buttonChange, wait, list_title_founded, list_title_notFound;
  FIELDS(UIChangeCardBack, scrollView, cardName, radiance, buttonChange, wait, list_title_founded, list_title_notFound,
         OnChange, OnClose)

  void Open();
  /// The list has come.
  void Set();
  void SelectCardBack(int id);
  void OnChange();

private:
  void ShowList(bool shown);
  void PlaceCardBacks();
  /// Three in a row, from this height down; returns the height of the last row.
  float PlaceInRows(bool found, float top);

  Rows<UICardBack> cardBackObjects{scrollView, "UIChangeCardBack", "cardBack"};
  int Selected = 0;
};
