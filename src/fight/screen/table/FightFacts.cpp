/*
 * Reads a move out of the server's JSON and answers two questions for which the record of the
 * fight isn't enough: whether the present kind allows summons, and who plays on the lower side.
 */
#include "fight/screen/table/FightFacts.h"

#include "data/CardDataCollection.h"
#include "data/Player.h"
#include "fight/engine/CardJson.h"
#include "fight/screen/FightKind.h"

bool FightTerms::FightStatus::isResurectAllowed() const { return FightKind::Current().AllowsSummons(); }

FightTerms::MoveData::MoveData(const JSONObject& json)
    : user_id(json.GetLong("userId")),
      from(json.GetInt("from")),
      act(json.GetInt("act")),
      round(json.GetInt("round")),
      countMove(json.GetInt("countStep")) {
  for (const JSONValue& target : json.GetArray("targets")) {
    // Position 0 is the spell, so a target that is no number must fail here and not turn into a
    // position.
    if (!target.IsNumber()) throw JSONTypeError("a target of a move is no number: " + target.ToString());
    targets.push_back(target.AsInt());
  }
  // Without a card in the JSON `userPvpCard` stays null.
  if (JSONObject card = json.GetObject("card")) {
    userPvpCard = std::make_shared<UserPvpCard>(
        CardDataCollection::GetCardObject(card.GetInt("cardId"), card.GetInt("level"), user_id, from));
    UserPvpCardExtensions::SetCardForMoveDataByJSON(*userPvpCard, card, user_id);
  }
}

std::int64_t FightFacts::BottomPlayerId() {
  return bottom_enemy_data.player_id != 0 ? bottom_enemy_data.player_id : Player::id;
}
