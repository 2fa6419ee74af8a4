/*
 * Loads the ranking of clans page by page and shows it in an endless list. The request fetches up
 * to 30 rows from a given place, wraps them as list elements and hands them to the screen; the
 * list's load events then queue the same request with the id at its edge. A row's id is its place,
 * so it serves both as the paging cursor and as the number shown. A fresh opening clears the list
 * first, an update just adds to it.
 */
#include "competitions/clan_war/results/UIClanWarRating_v2.h"

#include <algorithm>

#include "base/Format.h"
#include "clan/home/UIClan.h"
#include "clan/requests/ClanRequest.h"
#include "competitions/clan_war/ClanWarData.h"
#include "data/ArtCollection.h"
#include "data/Player.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/TimeTools.h"

Routine ClanWarRatingRequest_v2::Send(int clanId, int from, bool wayDown, bool isUpdateRequest) {
  // From 0 there is nothing above, so the way is 1 even when wayDown is false.
  HttpForm query{{"clanId", clanId},
                 {"from", std::max(from, 0)},
                 {"limit", elementsPerRequest},
                 {"way", from == 0 || wayDown ? 1 : 0}};
  Answer answer = co_await Exchange(Get("/api/clanWar/rating", query), kRead);
  JSONObject block = answer.GetObject("clanWar");
  if (!block) co_return;

  UIClanWarRating_v2& screen = *PanelOf<UIClanWarRating_v2>();
  if (!isUpdateRequest) {
    // The state changes before the check below, which would otherwise drop the first page of a
    // fresh opening.
    StateMachine::SetState(GameState::ClanWarRating);
    screen.SetNull();
  }
  UIClanWarRating_v2::PanelData page;
  for (const JSONValue& row : block.GetArray("rating"))
    page.listOfElements.emplace_back(JSONObject(row).GetInt("id"), 0, JSONObject(row));
  // An answer that comes after the player has left the screen adds no rows.
  if (StateMachine::State() == GameState::ClanWarRating) screen.Set(page);
  if (from == 1) screen.VULValue->topCloseStatus = VandrelUnlimitedList::Closed;
  // A page of 12 rows ends the ranking. If the last page holds exactly 30, the end is noticed with
  // the next, shorter one.
  if (wayDown && std::ssize(page.listOfElements) < elementsPerRequest)
    screen.VULValue->bootomCloseStatus = VandrelUnlimitedList::Closed;
}

int UIClanWarRating_v2::AskingClan() {
  return UIClan::panel_data.id != 0 ? UIClan::panel_data.id : Player::clanUser.clan_id;
}

void UIClanWarRating_v2::OnCreated() {
  VULValue->SetTemplate<UIClanWarRating_Item_v2>("UIClanWarRating_v2", "clan");
  VULValue->onLoadDown.Add([this] { LoadAdditional(true); });
  VULValue->onLoadUp.Add([this] { LoadAdditional(false); });
}

void UIClanWarRating_v2::LoadAdditional(bool isDown) {
  const auto& known = VULValue->listOfElements;
  if (known.empty()) return;
  Queue(isDown ? "CLAN_WAR_RATING_UPDATE_DOWN" : "CLAN_WAR_RATING_UPDATE_UP", &ClanWarRatingRequest_v2::Send,
        AskingClan(), (isDown ? known.back() : known.front())->id, isDown, true);
}

void UIClanWarRating_v2::Set(const PanelData& pdata) {
  for (const UnlimitedListData& element : pdata.listOfElements) VULValue->AddElement(element);
  // Holds the latest page alone; the rows gathered so far are in the list.
  lastPanelData = pdata;
  SetTitle();
  SetCounters();
}

void UIClanWarRating_v2::SetTitle() {
  const ClanWarData& war = ClanWarData::Current();
  DateTime start = TimeTools::GetLocalTimeFromServerTimestamp(war.lastStart);
  // When war.type equals lastType the title gives the start's time, such as 9:05, otherwise its
  // date, such as (03.07).
  titleLabel->SetText(
      war.type == war.lastType
          ? Format(Loc::Get("Результаты битвы в 0"), fmt::format("{}:{:02}", start.Hour(), start.Minute()))
          : Loc::Get("Битва кланов") + fmt::format(" ({:02}.{:02})", start.Day(), start.Month()));
}

void UIClanWarRating_v2::SetCounters() {
  const ClanWarData& war = ClanWarData::Current();
  counter->SetText(Format(Loc::Get("В Битве сражалось кланов: 0, игроков: 1"),
                          FormatStringTool::ToStringWithSpaces(war.bestsClansCount),
                          FormatStringTool::ToStringWithSpaces(war.bestsUsersCount)));
  counter->SetActive(war.bestsClansCount > 0);
}

void UIClanWarRating_v2::OnClose() {
  PlayClose();
  StateMachine::SetState(GameState::ClanWar);
}

void UIClanWarRating_Item_v2::Fill() {
  const JSONObject& clan = elementData->response;
  nameLabel->SetText(clan.GetString("name"));
  prestigeLabel->SetText(FormatStringTool::ToStringWithSpaces(clan.GetInt("prestige")));
  avatar->SetArt(ArtCollection::GetCrestAvatar(clan.GetInt("avatarId")));
  int place = clan.GetInt("id");
  bool hasBadge = place >= 1 && place <= 3;
  placeSprite->SetActive(hasBadge);
  placeLabel->SetActive(!hasBadge);
  // Places 1 to 3 get a picture, counted from 0: place 1 takes GetPlace(0). Place 4 is written as
  // a number.
  if (hasBadge) placeSprite->SetArt(ArtCollection::GetPlace(place - 1));
  else placeLabel->SetText(std::to_string(place));
  button->onTap.Set([clanId = clan.GetInt("clanId")] { OnClick(clanId); });
}

void UIClanWarRating_Item_v2::OnClick(int clanId) {
  PlayClick();
  ClanRequest::Open("TO_CLAN_FROM_CLANWARRATING", clanId);
}
