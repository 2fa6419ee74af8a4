/*
 * Shows the events of a clan as a list that loads more at either end. Scrolling to an end queues a
 * request that starts from the outermost event known there, and answers are added through Set or
 * SetJump. Each row turns its event into one coloured line, with the sentence picked by the
 * event's code.
 */
#include "clan/people/UIClanHistory.h"

#include "base/Numbers.h"
#include "clan/home/UIClan.h"
#include "clan/requests/ManagementRequests.h"
#include "net/Queue.h"
#include "platform/DeviceFormats.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "ui/toolkit/controls/Taps.h"

namespace {

// In a term, 0 is the one who acted, 1 the other player or the quoted text, and 2 a rank. The
// colour in afterActor starts after the actor's name and so tints the words that follow it.
struct Sentence {
  const char* term;
  const char* afterActor = UIClanHistory::cNormal;
  bool quotesData = false;  // in place of the other player
};

/// By their codes, from 1.
constexpr Sentence kSentences[] = {
    {"0 создал клан"},
    {"0 принял приглашение в клан"},
    {"0 принял 1 в клан"},
    {"0 вступил в открытый клан"},
    {"0 покинул клан", UIClanHistory::cAlert},
    {"0 исключил 1 из клана", UIClanHistory::cAlert},
    {"0 повысил 1 до звания 2", UIClanHistory::cGood},
    {"0 понизил 1 до звания 2", UIClanHistory::cAlert},
    {.term = "0 изменил имя клана на 1", .quotesData = true},
    {.term = "0 изменил описание клана на 1", .quotesData = true},
};

}  // namespace

UIClanHistory::Data::Data(const JSONObject& json)
    : code(json.GetInt("code")),
      actorId(json.GetLong("actorId")),
      userId(json.GetLong("userId")),
      actorName(json.GetString("actorName")),
      userName(json.GetString("userName")),
      data(json.GetString("data")) {}

std::string UIClanHistory::GetActionText(const Data& data) {
  // Codes count from 1 and the table from 0, so code 7 reads entry 6, the promotion. A code
  // outside the table gives an empty text, and the row then shows only its time.
  if (data.code < 1 || data.code > std::ssize(kSentences)) return "";
  const Sentence& sentence = kSentences[data.code - 1];
  // For code 7 the data holds the rank as a number, which becomes its name in place of 2. For code
  // 9 the data is the clan's new name and takes the place of 1. It is still parsed as a rank, with
  // 0 if that fails, but its sentence has no 2 to show it.
  return Format(Loc::Get(sentence.term), cPlayer + data.actorName + sentence.afterActor,
                sentence.quotesData ? data.data : cPlayer + data.userName + cNormal,
                StringTools::GetClanRankName(ParseInt(data.data).value_or(0)));
}

void UIClanHistory::OnCreated() {
  VUL->SetTemplate<UIClanHistory_Item>("UIClanHistory", "event");
  VUL->onLoadDown.Add([this] { LoadChatAdditional(true); });
  VUL->onLoadUp.Add([this] { LoadChatAdditional(false); });
}

void UIClanHistory::Set(const PanelData& pdata) {
  for (const auto& element : pdata.listOfElements) VUL->AddElement(element);
}

void UIClanHistory::SetJump(const PanelData& pdata, bool isToStart, bool isForced) {
  for (const auto& element : pdata.listOfElements) VUL->AddElementJump(element);
  // The jump comes after all elements are added, so that it reaches the end of the full list.
  VUL->Jump(isToStart ? VandrelUnlimitedList::ToTop : VandrelUnlimitedList::ToBottom, isForced);
}

void UIClanHistory::LoadChatAdditional(bool isDown) {
  Queue("CLAN_HISTORY_UPDATE", [isDown] {
    const auto& known = PanelOf<UIClanHistory>()->VUL->listOfElements;
    // The ends are looked up when the queued call runs, not when the player scrolled, so events
    // added meanwhile count. An empty list has no end to start from, and front or back on it would
    // be undefined.
    if (known.empty()) return;
    RequestOf<ClanHistoryRequest>()->Send(UIClan::panel_data.id, (isDown ? known.back() : known.front())->id, isDown,
                                          true);
  });
}

void UIClanHistory::OnClose() { Taps::CloseTo(); }

void UIClanHistory_Item::Fill() {
  const JSONObject& event = elementData->response;
  DateTime time = TimeTools::GetLocalTimeFromServerTimestamp(event.GetLong("createdAt"));
  // Day and month are padded to two digits, so the fifth of March reads 05.03.
  label->SetText(fmt::format("{}{:02}.{:02} {} {}", UIClanHistory::cNormal, time.Day(), time.Month(),
                             DeviceFormats::ShortTime(time), UIClanHistory::GetActionText(UIClanHistory::Data(event))));
  // The height is taken after the text is set, since it depends on that text. A label 40 high
  // gives a row of 54.
  GetMainWidget().SetHeight(label->Height() + 14);
}
