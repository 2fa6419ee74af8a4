/*
 * Turns sanctions from the server's JSON into a stacked list of rows. One flag, isModerActions,
 * goes from the panel to each row and picks the title and which of the two people in a BanInfo is
 * named. Each row measures itself after it is filled, and the stack uses that height.
 */
#include "staff/desk/UIBanHistory.h"

#include "data/ArtCollection.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/TimeTools.h"
#include "text/Times.h"

namespace {

std::string NameOfSanction(int type) {
  // Types count from 1 and the array from 0, so type 3 reads kNames[2], "Блок". Types outside 1 to
  // 5 give an empty name.
  constexpr const char* kNames[] = {"Бан", "Полное молчание", "Блок", "Разблокировка", "Удаление сообщений на форуме"};
  return type >= 1 && type <= std::ssize(kNames) ? Loc::Get(kNames[type - 1]) : "";
}

std::string DurationOf(int hours) {
  constexpr int kForEver = 1'000'000;
  // The factor is a double because the product can outgrow an int: 999,999 hours are 3,599,996,400
  // seconds.
  return hours >= kForEver ? Loc::Get("Навсегда") : StringTools::SecondsToLongCooldown(hours * 3600.0);
}

}  // namespace

BanInfo::BanInfo(const JSONObject& json)
    : type(json.GetInt("type")),
      hours(json.GetInt("hours")),
      date(json.GetLong("date")),
      reason(json.GetString("reason")),
      moder(json.GetObject("moder")),
      player(json.GetObject("user")) {}

void UIBanHistory_Item::Set(const BanInfo& ban, bool isModerActions) {
  constexpr int kAroundReason = 104;
  // In a moderator's history the moderator is the same throughout, so the row names the punished
  // player; in a player's history it names who punished.
  const RankedPlayer& person = isModerActions ? ban.player : ban.moder;
  avatar->SetArt(ArtCollection::GetPlayerAvatar(person.avatarId));
  name_label->SetText(person.name);
  date_label->SetText(StringTools::ReturnDate(ban.date, TimeTools::ServerTime));
  // Sanctions without a length, with 0 hours, hide this label; the text set below then stays
  // unseen.
  time_label->SetActive(ban.hours >= 1);
  time_label->SetText(Loc::Get("Длительность") + ": " + DurationOf(ban.hours));
  reason_label->SetText(NameOfSanction(ban.type) + " : " + ban.reason);
  // Has to follow the reason's SetText, since the label's height depends on its text. A reason 40
  // high makes a row of 144.
  object().widget()->SetHeight(kAroundReason + reason_label->Height());
}

void UIBanHistory::Set(const std::vector<BanInfo>& ban_list, bool isModerActions) {
  title->SetTerm(isModerActions ? "Действия модератора" : "История нарушений");
  nothing->SetActive(ban_list.empty());
  items.Stack(ban_list, [&](UIBanHistory_Item& row, const BanInfo& ban) {
    // Fill the row before reading its height: Set is what resizes it.
    row.Set(ban, isModerActions);
    return row.object().widget()->Height();
  });
}

void UIBanHistory::OnClose() {
  PlayClose();
  StateMachine::CloseTo(GameState::BanUser);
}
