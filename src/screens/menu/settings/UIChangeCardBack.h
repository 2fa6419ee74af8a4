#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/Json.h"
#include "engine/Controls.h"
#include "engine/Fields.h"
#include "engine/Layout.h"
#include "engine/Routine.h"
#include "engine/Scroll.h"
#include "screens/menu/settings/SettingsPage.h"

/// A picture for the back of the player's cards.
struct CardBack {
  int backId = 0;
  std::string backName, description;  // the second says how to get it
  bool found = false;                 // the player has it

  CardBack() = default;
  CardBack(int backId, std::string backName, std::string description, bool found)
      : backId(backId), backName(std::move(backName)), description(std::move(description)), found(found) {}
  explicit CardBack(const JSONObject& json)
      : CardBack(json.GetInt("backId"), json.GetString("backName"), json.GetString("description"),
                 json.GetBoolean("found")) {}
};

/// One of the card backs in the list.
class UICardBack : public Component {
public:
  Ref<Button> backSprite;
  Ref<Object> lock;
  FIELDS(UICardBack, backSprite, lock)

  void Set(const CardBack& cardBack, std::function<void(int)> selectAction);
  const CardBack& Data() const { return cardBackData; }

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

  void OnCreated() override;

private:
  void ShowList(bool shown);
  void PlaceCardBacks();
  /// Three in a row, from this height down; returns the height of the last row.
  float PlaceInRows(bool found, float top);
  Routine ScrollToStart();

  Rows<UICardBack> cardBackObjects;
  int Selected = 0;
};
