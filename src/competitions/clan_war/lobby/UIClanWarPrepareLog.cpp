/*
 * Shows the history of the war as one list in which headings for days and fights stand between the
 * entries. ClanWarAction reads an entry from JSON, WithHeadings puts the headings in, and the
 * panel's Set gives every line to an item, which shows it as a heading or as the sentence made by
 * TextOf. An item's height follows from its text, so it is known only once the item is filled.
 */
#include "competitions/clan_war/lobby/UIClanWarPrepareLog.h"

#include "base/Format.h"
#include "data/CardDataCollection.h"
#include "shell/StateMachine.h"
#include "social/Messages.h"
#include "text/Counts.h"
#include "text/Emphasis.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "ui/toolkit/controls/Taps.h"

namespace {

/// An entry, or else a heading.
struct HistoryLine {
  // Points into the list given to WithHeadings and owns nothing, so that list must outlive the
  // lines.
  const ClanWarAction* entry = nullptr;
  std::string heading;
};

std::string Green(const std::string& name) { return Emphasis::Gain(Messages::AsWritten(name)); }
// The closing tag sets white and does not bring back an earlier colour, so the text that follows
// is white.
std::string Orange(const std::string& text) { return "[FFC64D]" + text + "[FFFFFF]"; }

std::string TextOf(const ClanWarAction& entry) {
  std::string user = Green(entry.userName);
  // Used for the results of fights, where the other player's clan and rank matter. A gift names
  // only the one who got it.
  std::string opponent = Format(
      "{0} {1}", Green(entry.targetUserName),
      Orange(Format("({0}, {1})", Messages::AsWritten(entry.clanName), StringTools::GetClanRankName(entry.clanRank))));
  switch (entry.status) {
    case ClanWarAction::CardGiven:
      return Format(Loc::Get("0 подарил 1 карту 2, 3 уровня"), user, Green(entry.targetUserName),
                    Orange(NameOfCard(entry.cardId)), Orange(std::to_string(entry.cardLevel)));
    case ClanWarAction::FightWon:
      return Format(Loc::Get("0 одержал победу над 1 и принес 2 престижа"), user, opponent,
                    Orange(std::to_string(entry.prestige)));
    case ClanWarAction::FightLost: return Format(Loc::Get("0 проиграл игроку 1"), user, opponent);
    case ClanWarAction::Draw: return Format(Loc::Get("0 и 1 сыграли в ничью"), user, opponent);
    // An unknown status gives an empty text, and its entry still takes up a line in the list.
    default: return "";
  }
}

std::vector<HistoryLine> WithHeadings(const std::vector<ClanWarAction>& entries) {
  std::vector<HistoryLine> lines;
  // Both start at 0, so the first entry gets its headings unless its own value is 0.
  int day = 0, fightTime = 0;
  for (const ClanWarAction& entry : entries) {
    // A heading comes when a value differs from that of the entry before. Three entries of day 1
    // with the times 100, 100 and 200 give six lines: day, fight, entry, entry, fight, entry.
    // Nothing is sorted here, so entries of one fight must be neighbours, or its heading is
    // repeated.
    if (std::exchange(day, entry.type) != entry.type) lines.push_back({.heading = Format(Loc::Get("День 0"), day)});
    if (std::exchange(fightTime, entry.time) != entry.time) {
      DateTime local = TimeTools::GetLocalTimeFromServerTimestamp(entry.time);
      lines.push_back({.heading = Loc::Get("Бой") +
                                  fmt::format(" {} ({:02}:{:02})", entry.countFight, local.Hour(), local.Minute())});
    }
    lines.push_back({.entry = &entry});
  }
  return lines;
}

}  // namespace

std::string NameOfCard(int cardId) {
  // The card list may not be there yet, and an id may be unknown to it. Both give an empty name
  // instead of a failure.
  const CardData* card = CardDataCollection::CardList ? CardDataCollection::CardList->Find(cardId) : nullptr;
  return card ? card->name : "";
}

ClanWarAction::ClanWarAction(const JSONObject& json)
    : userId(json.GetLong("userId")),
      targetUserId(json.GetLong("targetUserId")),
      userName(json.GetString("userName")),
      targetUserName(json.GetString("targetUserName")),
      clanName(json.GetString("clanName")),
      clanRank(json.GetInt("clanRankId")),
      prestige(json.GetInt("prestige")),
      cardId(json.GetInt("cardId")),
      cardLevel(json.GetInt("level")),
      status(json.GetInt("status")),
      time(json.GetInt("time")),
      countFight(json.GetInt("countFight")),
      type(json.GetInt("type")) {}

void UIClanWarPrepareLog_Item::SetString(const std::string& value) { Show(*middleStringLabel, value); }

void UIClanWarPrepareLog_Item::Set(const ClanWarAction& data) { Show(*textLabel, TextOf(data)); }

void UIClanWarPrepareLog_Item::Show(Label& label, const std::string& text) {
  constexpr int kRoom = 20;
  // The address of the label tells which kind of line this is. Each call sets the visibility of
  // both kinds, so an item can change from heading to entry and back.
  bool isEntry = &label == textLabel.get();
  textLabel->SetActive(isEntry);
  line->SetActive(isEntry);
  middleStringLabel->SetActive(!isEntry);
  label.SetText(text);
  // The label must have its text first, because its height depends on it. The list reads the
  // item's height right after this.
  mainWidget().SetHeight(label.Height() + kRoom);
}

void UIClanWarPrepareLog::OnEnabled() {
  GameState state = StateMachine::StateNext();
  // In these two states the log has a higher header and neither a title nor a close button of its
  // own. In other states it has both.
  bool isTab = state == GameState::ClanWarPrepareLog || state == GameState::FightClanWar;
  headerWood->SetHeight(isTab ? 119 : 84);
  title->SetText(isTab ? "" : Loc::Get("История битвы"));
  closeButton->SetActive(!isTab);
  scrollView->Reset();
}

void UIClanWarPrepareLog::Set(const std::vector<ActionData>& items) {
  historyEmptyLabel->SetActive(items.empty());
  itemList.Stack(WithHeadings(items), [](UIClanWarPrepareLog_Item& view, const HistoryLine& line) {
    if (line.entry) view.Set(*line.entry);
    else view.SetString(line.heading);
    return view.Height();
  });
}

void UIClanWarPrepareLog::Reset() {
  // The views are only hidden and stay in the container.
  for (const Ref<Object>& view : container->Children()) view->SetActive(false);
}

void UIClanWarPrepareLog::OnClose() { Taps::CloseTo({GameState::FightClanWar, GameState::ClanWarResult}); }
