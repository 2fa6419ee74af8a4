/*
 * Reads the card festival from the server's JSON and opens the window that fits it. Asking for the
 * state and choosing a side both end in Process, so a choice is followed at once by a window
 * picked from the new data. All times are compared with the server's clock.
 */
#include "competitions/card_festival/CardFestRequest.h"

#include <algorithm>

#include "competitions/card_festival/CardFestScreens.h"
#include "shell/StateMachine.h"
#include "text/TimeTools.h"

CardFestData::Side::Side(const JSONObject& json)
    : title(json.GetString("name")),
      description(json.GetString("description")),
      id(json.GetInt("id")),
      sideCount(json.GetInt("sideCount")),
      sidePvpPoint(json.GetInt("sidePvpPoint")),
      sideMassPvpPoint(json.GetInt("sideMassPvpPoint")),
      resultPoint(json.GetInt("resultPoint")) {}

CardFestData::CardFestData(const JSONObject& fest)
    : playerSide(fest.GetInt("side")),
      rank(fest.GetString("festTitle")),
      festPoint(fest.GetInt("festPoint")),
      festCurrent(fest.GetInt("festCurrent")),
      festNext(fest.GetInt("festNext")),
      start(fest.GetInt("start")),
      end(fest.GetInt("end")),
      sides(ReadList<Side>(fest.GetArray("sides"))) {}

// The pointer leads into `sides`, so it holds only while this object lives and the list stays
// unchanged.
const CardFestData::Side* CardFestData::GetSide(int id) const {
  auto found = std::ranges::find(sides, id, &Side::id);
  return found == sides.end() ? nullptr : &*found;
}

// The festival runs while start <= now < end: at the very second of `end` it is already over.
bool CardFestData::HasStarted() const { return TimeTools::ServerTime >= start; }
bool CardFestData::HasEnded() const { return TimeTools::ServerTime >= end; }

void CardFestRequest::Send() { Process(Get("/api/main"), kRead); }
void CardFestRequest::SendChooseSide(int sideId) { Process(Get("/api/main/setFestSide", {{"side", sideId}}), kWrite); }

// Both parameters are taken by value, so they live in the coroutine's own frame across the wait.
Routine CardFestRequest::Process(ApiCall call, ExchangeKind kind) {
  Answer answer = co_await Exchange(std::move(call), kind);
  // An answer without a festival leaves the player on the present screen.
  if (!answer.ContainsKey("fest")) co_return;
  CardFestData data(answer.GetObject("fest"));
  // The screen is filled before the state changes, so it doesn't open with old data.
  auto open = [&](auto screen, GameState state) {
    screen->Set(data);
    StateMachine::SetState(state);
  };
  // The end is checked first, so a player who never chose still sees the results. Someone with
  // side 2 before the start gets the choosing window, which counts down to it.
  if (data.HasEnded()) open(PanelOf<UICardFestResults>(), GameState::CardFestResult);
  else if (data.playerSide != 0 && data.HasStarted()) open(PanelOf<UICardFest>(), GameState::CardFest);
  else open(PanelOf<UICardFestChooseSide>(), GameState::CardFestChooseSide);
}
