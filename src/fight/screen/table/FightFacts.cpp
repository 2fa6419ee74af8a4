#include "fight/screen/table/FightFacts.h"

#include "data/CardDataCollection.h"
#include "data/Player.h"
#include "fight/engine/CardJson.h"
#include "fight/screen/FightKind.h"

FightFacts::PanelData FightFacts::panel_data;
FightFacts::EnemyData FightFacts::current_enemy_data;
FightFacts::EnemyData FightFacts::bottom_enemy_data;
FightFacts::FightStatus FightFacts::fight_status;
FightFacts::SpecialFightView FightFacts::fightView;
bool FightFacts::fight_with_bot = false;
bool FightFacts::FightWasFinishedActualy = false;
bool FightFacts::was_paused = false;
bool FightFacts::ClanWarTimerIsActive = false;
bool FightFacts::giveUp_is_available = false;
bool FightFacts::is_enemy_surrended = false;
bool FightFacts::TurnWeSeeMy = false;
std::int32_t FightFacts::current_count_step = -1;

Event<> FightFacts::OnTutorialFightStart;
Event<const FightFacts::EnemyData&> FightFacts::OnStartFight;
Event<int, int> FightFacts::OnResurrectCards;
Event<> FightFacts::OnEndFight;
Event<bool> FightFacts::OnEndFightViaParams;
Event<bool, int> FightFacts::OnEndBotFight;

bool FightFacts::FightStatus::isResurectAllowed() const { return FightKind::Current().AllowsSummons(); }

FightFacts::MoveData::MoveData(const JSONObject& json)
    : user_id(json.GetLong("userId")),
      from(json.GetInt("from")),
      act(json.GetInt("act")),
      round(json.GetInt("round")),
      countMove(json.GetInt("countStep")) {
  for (const JSONValue& target : json.GetArray("targets")) {
    if (!target.IsNumber()) throw JSONTypeError("a target of a move is no number: " + target.ToString());
    targets.push_back(target.AsInt());
  }
  if (JSONObject card = json.GetObject("card")) {
    userPvpCard = std::make_shared<UserPvpCard>(
        CardDataCollection::GetCardObject(card.GetInt("cardId"), card.GetInt("level"), user_id, from));
    UserPvpCardExtensions::SetCardForMoveDataByJSON(*userPvpCard, card, user_id);
  }
}

std::int64_t FightFacts::BottomPlayerId() {
  return bottom_enemy_data.player_id != 0 ? bottom_enemy_data.player_id : Player::id;
}
