#include "fight/screen/table/FightFacts.h"

#include "data/CardDataCollection.h"
#include "data/Player.h"
#include "fight/engine/CardJson.h"
#include "fight/screen/FightKind.h"

FightFacts::Record FightFacts::running;
const FightFacts::PanelData& FightFacts::panel_data = running.panel_data;
const FightFacts::EnemyData& FightFacts::current_enemy_data = running.current_enemy_data;
const FightFacts::EnemyData& FightFacts::bottom_enemy_data = running.bottom_enemy_data;
const FightFacts::FightStatus& FightFacts::fight_status = running.fight_status;
const FightFacts::SpecialFightView& FightFacts::fightView = running.fightView;
const bool& FightFacts::fight_with_bot = running.fight_with_bot;
const bool& FightFacts::FightWasFinishedActualy = running.FightWasFinishedActualy;
const bool& FightFacts::was_paused = running.was_paused;
const bool& FightFacts::ClanWarTimerIsActive = running.ClanWarTimerIsActive;
const bool& FightFacts::giveUp_is_available = running.giveUp_is_available;
const bool& FightFacts::is_enemy_surrended = running.is_enemy_surrended;
const bool& FightFacts::TurnWeSeeMy = running.TurnWeSeeMy;
const std::int32_t& FightFacts::current_count_step = running.current_count_step;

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
