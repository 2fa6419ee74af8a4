/*
 * Fetches a page of the player or clan ranking and hands it to UIRating. Both public calls only
 * build their request; Process waits for the answer, turns its rows into one RatingPage and opens
 * the screen first if this isn't an update. Players and clans share the row type, each filling its
 * own fields.
 */
#include "profile/ratings/RatingRequest.h"

#include "profile/ratings/UIRating.h"
#include "shell/StateMachine.h"

void RatingData::SetData(const JSONObject& json) {
  // An empty object leaves the row with its defaults.
  if (!json) return;
  id = json.GetInt("id");
  userId = json.GetLong("userId");
  userName = json.GetString("name");
  avatarId = json.GetInt("avatarId");
  rating = json.GetInt("rating");
  league = json.GetInt("league");
  legendRating = json.GetInt("legendRating");
  lastGet = json.GetInt("lastGet");
  level = json.GetInt("level");
  exp = json.GetInt("exp");
  clanName = json.GetString("clanName");
}

void RatingData::SetClanData(const JSONObject& json) {
  if (!json) return;
  id = json.GetInt("id");
  clanId = json.GetInt("clanId");
  // The keys "name", "level" and "avatarId" are those of a player's row, but go to the clan's
  // fields here; userId stays 0.
  clanName = json.GetString("name");
  clanLevel = json.GetInt("level");
  clanAvatarId = json.GetInt("avatarId");
}

void RatingRequest::Send(int from, int way, int sort, int limit, std::string tag, bool isUpdate) {
  Process(Get("/api/main/rating", {{"from", from}, {"way", way}, {"sort", sort}, {"limit", limit}, {"tag", tag}}), from,
          sort, tag, isUpdate);
}

void RatingRequest::SendClanRating(int from, int way, int sort, int limit, std::string tag, bool isUpdate) {
  // The clan request doesn't send sort; it is only passed on to the screen.
  Process(Get("/api/clan/rating", {{"from", from}, {"way", way}, {"limit", limit}, {"tag", tag}}), from, sort, tag,
          isUpdate);
}

Routine RatingRequest::Process(ApiCall call, int from, int sort, std::string tag, bool isUpdate) {
  Answer answer = co_await Exchange(std::move(call), kReadResend);
  if (!answer) co_return;
  RatingPage page{.from = from};
  for (const JSONValue& player : answer.GetArray("rating")) page.ratingList.emplace_back().SetData(JSONObject(player));
  for (const JSONValue& value : answer.GetArray("ratingClans"))
    if (JSONObject clan(value); clan.GetInt("id") != 0) page.ratingList.emplace_back().SetClanData(clan);
  // When opening, the state changes first and the panel is filled a frame later; an update fills
  // it at once.
  if (!isUpdate) {
    StateMachine::SetState(GameState::Rating);
    co_await NextFrame();
  }
  PanelOf<UIRating>()->Set(page, sort, tag);
}
