#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Json.h"
#include "engine/layout/Layout.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Scroll.h"
#include "shell/PanelPool.h"

/// Empty for a card that the game doesn't know.
std::string NameOfCard(int cardId);

/// Something that happened in the war.
struct ClanWarAction {
  enum Status { CardGiven = 1, FightWon, FightLost, Draw };

  std::int64_t userId = 0, targetUserId = 0;
  std::string userName, targetUserName;
  std::string clanName;  // of the opponent, as the rank
  int clanRank = 0;
  int prestige = 0, cardId = 0, cardLevel = 0;
  int status = 0;
  int time = 0, countFight = 0, type = 0;  // of the fight, and the day

  explicit ClanWarAction(const JSONObject& json);
};

/// A line of the history: an entry, or the heading of a day or a fight.
class UIClanWarPrepareLog_Item : public Component {
public:
  Ref<Label> textLabel, middleStringLabel;
  Ref<Object> line;
  FIELDS(UIClanWarPrepareLog_Item, textLabel, middleStringLabel, line)

  void SetString(const std::string& value);
  void Set(const ClanWarAction& data);
  Widget& mainWidget() const { return *object().widget(); }
  int Height() const { return mainWidget().Height(); }

private:
  void Show(Label& label, const std::string& text);
};

/// The war's history, by day and fight: a tab of the lobby, and a window of its own behind the results.
class UIClanWarPrepareLog : public Component, public UIPopUpWindow {
public:
  using ActionData = ClanWarAction;

  Ref<ScrollView> scrollView;
  Ref<Object> container, closeButton, historyEmptyLabel;
  Ref<Label> title;
  Ref<Widget> headerWood;
  FIELDS(UIClanWarPrepareLog, scrollView, container, closeButton, historyEmptyLabel, title, headerWood, OnClose)

  Rows<UIClanWarPrepareLog_Item> itemList{container, "UIClanWarPrepareLog", "entry"};

  void Set(const std::vector<ActionData>& items);
  void Reset();
  void OnClose();

  void OnEnabled() override;
};
