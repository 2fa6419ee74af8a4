/*
 * Opens fights and rebuilds them from whole answers. The Send methods differ in address and query
 * and all end in ProcessRequest, which waits for the answer and either passes it to Begin or
 * handles the lack of a fight. Begin turns the answer into facts, sets up the fight screen and
 * then restores the moves made so far, or hands a recorded fight to Replay. RestoreFight is the
 * way for a fight that is already on the screen: it replaces the table, or asks for the fight
 * through SendPVP when the answer is incomplete. Rewards on both ways go through
 * CheckRewardScreen.
 */
#include "fight/screen/requests/FightPvPRequest.h"

#include "base/Format.h"
#include "cards/collection/SquadRequests.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "events/goblins/GoblinsController.h"
#include "fight/lobby/result/UIFightVictory.h"
#include "fight/lobby/tournament/UIFightTournament.h"
#include "fight/screen/FightKind.h"
#include "fight/screen/panels/FightEmotions.h"
#include "fight/screen/panels/UIFightPlayBackControls.h"
#include "fight/screen/requests/FightAnswer.h"
#include "fight/screen/requests/TurnRequests.h"
#include "fight/screen/table/UIFight.h"
#include "net/ActionManager.h"
#include "net/Queue.h"
#include "pve/BossFight.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"
#include "shop/UINeedResources.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/BlockScreen.h"

namespace {

// A player with less than the maximum is offered a refill. One who has 10 of 10 and is still
// refused needs more than the maximum allows, so the other offer opens. Nobody is bothered after
// leaving the screen where the fight was asked for.
void OfferEnergy() {
  if (StateMachine::HasScreenChanged()) return;
  const PanelData& player = PanelData::current;
  if (player.energy < player.energy_max) UINeedResources::INeedEnergy();
  else UINeedResources::INeedEnergyMax();
}

}  // namespace

// The ways in --------------------------------------------------------------------------------------------------------

void FightPvPRequest::SendPVP() { ProcessRequest(Get(FightPath(), {{"round", "1"}, {"countStep", "0"}}), kRead); }

// Reads the fight against this boss; SendBotJoin is the one that enters it.
void FightPvPRequest::SendBot(int id) {
  ProcessRequest(Get(FightPath(), {{"round", "1"}, {"countStep", "0"}, {"bossId", id}}), kRead);
}

// A join is a kWrite: ProcessRequest first waits for squads that are being saved, and passes over
// an answer that names the fight already open.
void FightPvPRequest::SendPVPJoin() { ProcessRequest(Get(FightPath("/join")), kWrite); }

void FightPvPRequest::SendPVPIceArenaJoin() { ProcessRequest(Get(FightPath("/join"), {{"type", "7"}}), kWrite); }

void FightPvPRequest::SendTournamentJoin(bool training) {
  HttpForm query{{"type", "1"}};
  if (training) query.AddField("train", "1");
  ProcessRequest(Get(FightPath("/join"), query), kWrite);
}

void FightPvPRequest::SendBotJoin(int id, std::function<void()> action) {
  // Kept until the answer is read: ReadEnemy hands it to BossReports when there is a bossInfo. A
  // call without an action clears the one before.
  sendAction = std::move(action);
  ProcessRequest(Get(FightPath("/join"), {{"bossId", id}}), kWrite);
}

void FightPvPRequest::SendOpenTowerStage(int towerId, int stage) {
  ProcessRequest(Get("/api/tower/openStage", {{"stage", stage}, {"towerId", towerId}}), kWrite);
}

void FightPvPRequest::SendPVPWithBot() { ProcessRequest(Get(FightPath("/join"), {{"bot", "1"}}), kWrite); }

void FightPvPRequest::SendAdminTournament() {
  ProcessRequest(Get(FightPath("/join"), {{"type", "1"}, {"bot", "1"}}), kWrite);
}

void FightPvPRequest::SendFightView(const std::string& action, int fight_id, RequestType req_type) {
  // Must be set before the answer arrives, as ReadFacts makes it the onlineViewId of a watched
  // fight.
  fightId = fight_id;
  ProcessRequest(Get(action, {{"fightId", fight_id}}), kRead, req_type);
}

void FightPvPRequest::SendGoblinsFight(int multiply, bool payWithGold) {
  HttpForm query{{"multiply", multiply}, {"addition", TrueOrFalse(payWithGold)}};
  ProcessRequest(Get("/api/goblins/join", query), kWrite);
}

// The fight begins ---------------------------------------------------------------------------------------------------

Routine FightPvPRequest::ProcessRequest(ApiCall call, ExchangeKind kind, RequestType req_type) {
  // Changed squads must have reached the server before it starts a fight with them.
  if (kind == kWrite) co_await AwaitSavedSquads();
  // Remembered before the request goes out, so that the end of this method can tell whether
  // another answer has opened a fight in the meantime.
  std::string lastFight = FightFacts::panel_data.uniqueId;
  Answer answer = co_await Exchange(call, kind);
  // Comes before the first return, so the screen is freed even when the request has failed.
  BlockScreen::SetBlock(false);
  // One's own fight is gone to from anywhere, somebody else's only by who still wants to see it.
  if (!answer || (req_type != BASE && StateMachine::HasMovedOn())) co_return;
  if (JSONObject pvp = answer.GetObject("pvp")) {
    // A late answer to the search: another one has led to the fight already.
    bool isKnown = pvp.ContainsKey("uniqueId") && pvp.GetString("uniqueId") == FightFacts::panel_data.uniqueId;
    // Applies to joins alone. A read such as SendPVP may name the same fight and still goes on,
    // since that is how a fight on the screen is loaded anew.
    if (kind == kWrite && isKnown && UIFight::IsNear()) co_return;
    co_return Begin(answer, req_type);
  }
  if (answer.GetInt("error") == ServerError::NotEnoughEnergy) co_return OfferEnergy();
  if (JSONObject invasion = answer.GetObject("goblinInvasion"))  // others have ended the wave
    co_return GoblinsController::Instance().OnMainState(invasion);

  // A late "no opponent yet" says nothing of the fight that a later search has found.
  if (FightFacts::panel_data.uniqueId != lastFight) co_return;
  // The player is sent away just from the screens that belong to a fight. Anywhere else the
  // missing fight changes nothing.
  GameState state = StateMachine::State();
  if (state == GameState::FightPvP || state == GameState::CardInfoFromFight || state == GameState::FightLog)
    LeaveLostFight();
}

void FightPvPRequest::Begin(const JSONObject& answer, RequestType req_type) {
  Ref<UIFight> screen = PanelOf<UIFight>();
  // The search was cancelled too late: leaving it now would give up the fight.
  ActionManager::UnActualizeRequest({FightPvPRequest_Leave::kSearch});
  JSONObject pvp = answer.GetObject("pvp");
  Log::Write("starter = {0}, myTurn = {1}", pvp.GetBoolean("starter"), pvp.GetBoolean("myTurn"));
  Log::Write("round = {0}, countAllMove = {1}, countStep = {2}, finish = {3}", pvp.GetInt("round"),
             pvp.GetInt("countAllMove"), pvp.GetInt("countStep"), pvp.GetBoolean("finish"));
  std::shared_ptr<Fight> fight = Fight::FromJSON(pvp, Player::id, req_type == DUEL_LOG);

  // From here on panel_data.uniqueId names this fight, and later answers are compared with it. The
  // steps below work with the new facts, so this has to stay ahead of them.
  UIFight::TakeFacts(ReadFacts(pvp, req_type));
  FightKind::Current().TakeAnswer(answer);
  if (pvp.ContainsKey("league")) LeagueData::SetPlayerLeagueFromJSON(pvp.GetObject("league"));
  screen->InitFight(fight, pvp.GetBoolean("preview"));
  CheckRewardScreen(answer, pvp);
  if (pvp.ContainsKey("emotion")) screen->fight_emotions->SetEnemyBubble(pvp.GetInt("emotion"));
  FightKind::Current().Enter();
  screen->fightPlayback->SetObservers(pvp.GetInt("observers"));
  screen->SetJSON(pvp, answer);

  // A recorded fight is shown from its first move on. For a running one the moves are handed over
  // to bring the table to where the fight stands.
  if (req_type == DUEL_LOG) Replay(pvp);
  else screen->RestoreMoves(CookLastMove(pvp.GetArray("lastMove")));
}

// Fills a fresh record, so a key that is missing from the answer leaves nothing over from the
// fight before.
FightFacts::Record FightPvPRequest::ReadFacts(const JSONObject& pvp, RequestType req_type) {
  FightFacts::Record facts;
  facts.fight_status.fight_type = pvp.GetInt("type");
  facts.fight_with_bot = pvp.GetBoolean("boss");
  facts.FightWasFinishedActualy = pvp.GetBoolean("finish");
  facts.ClanWarTimerIsActive = pvp.GetBoolean("timer");
  // In a running fight "giveUp" goes to SetSurrenderData instead; here it marks the surrender just
  // for a recorded one.
  facts.is_enemy_surrended = req_type == DUEL_LOG && pvp.GetBoolean("giveUp");
  // An own fight leaves both flags false and the id 0.
  facts.fightView = {.isPlayback = req_type == DUEL_LOG,
                     .isOnlineView = req_type == DUEL_VIEW_ONLINE,
                     .onlineViewId = req_type == DUEL_VIEW_ONLINE ? fightId : 0};
  // The time left comes in milliseconds and is kept in seconds. The cast comes before the
  // division, so 2500 gives 2.5 and not 2.
  facts.panel_data = {.resurrectCards = pvp.GetInt("resurrectCards"),
                      .enemyResurrectCards = pvp.GetInt("enemyResurrectCards"),
                      .isBoss = pvp.GetBoolean("boss"),
                      .uniqueId = pvp.GetString("uniqueId"),
                      .moveTimeLeftTimer = static_cast<float>(pvp.GetInt("moveTimeLeftTimer")) / 1000};
  facts.current_enemy_data = ReadEnemy(pvp, req_type);
  facts.bottom_enemy_data = ReadBottom(pvp);
  return facts;
}

// The lower side is somebody else when the answer has a userId. Otherwise name, id, avatar and
// clan keep their defaults.
FightFacts::EnemyData FightPvPRequest::ReadBottom(const JSONObject& pvp) {
  FightFacts::EnemyData bottom;
  if (pvp.ContainsKey("userId")) {
    bottom.name = pvp.GetString("userName");
    bottom.player_id = pvp.GetLong("userId");
    bottom.enemyAvatarId = pvp.GetInt("userAvatarId");
    bottom.clan_user = ClanUser(pvp.GetObject("userClanInfo"));
  }
  // Looked up apart from userId: without a card back in the answer the player's own active one is
  // shown.
  bottom.cardBackId =
      pvp.ContainsKey("userActiveCardsBack") ? pvp.GetInt("userActiveCardsBack") : Player::activeCardBackId;
  bottom.title = pvp.GetString("festTitle");
  return bottom;
}

FightFacts::EnemyData FightPvPRequest::ReadEnemy(const JSONObject& pvp, RequestType req_type) {
  FightFacts::EnemyData enemy;
  enemy.is_bot = pvp.GetBoolean("boss");
  enemy.is_tournament = pvp.GetInt("type") == 1;
  // The answer doesn't tell training from a real tournament; the flag comes from the tournament
  // panel.
  enemy.is_training = enemy.is_tournament && UIFightTournament::training;
  enemy.is_duel = pvp.GetInt("type") == 2;
  enemy.tournament_type = pvp.GetInt("tournamentType");
  enemy.name = pvp.GetString("enemyName");
  enemy.enemyAvatarId = pvp.GetInt("enemyAvatarId");
  enemy.enemy_level = pvp.GetInt("enemyLevel");
  enemy.player_id = pvp.GetLong("enemyId");
  if (JSONObject boss = pvp.GetObject("bossInfo")) {
    enemy.card_id = boss.GetInt("cardId");
    enemy.boss_id = boss.GetInt("bossId");
    // A minion has no card or name of its own here, so both values read above are overwritten.
    if (boss.GetBoolean("minion")) {
      enemy.name = Loc::Get("Вражеский отряд");
      enemy.card_id = 0;
    }
    // Reading the enemy also starts the boss report, so ReadEnemy must run just once for each
    // fight that begins.
    BossReports::Start(pvp, sendAction);
  }
  if (JSONObject league = pvp.GetObject("enemyLeague")) {
    enemy.league_id = league.GetInt("leagueId");
    enemy.league_rating = league.GetInt("legendRating");
  }
  enemy.clan_user = ClanUser(pvp.GetObject("targetClanInfo"));
  // The order matters: a recorded fight starts from 0, and a fightClanId in the answer still wins
  // over it. Other fights without the key keep the default.
  if (req_type == DUEL_LOG) enemy.fightClanId = 0;
  if (pvp.ContainsKey("fightClanId")) enemy.fightClanId = pvp.GetInt("fightClanId");
  enemy.cardBackId = pvp.GetInt("enemyActiveCardsBack");
  enemy.title = pvp.GetString("enemyFestTitle");
  return enemy;
}

Routine FightPvPRequest::Replay(JSONObject pvp) {
  Ref<UIFight> screen = PanelOf<UIFight>();
  std::vector<FightFacts::MoveData> moves = CookLastMove(pvp.GetArray("lastMove"));
  // Whoever made the first recorded move has the first turn. An empty record gives it to the
  // enemy's side, and the test for emptiness keeps front() from being called on nothing.
  bool begins = !moves.empty() && moves.front().user_id == FightFacts::BottomPlayerId();
  screen->gm_my->setStarter(begins);
  screen->gm_my->setMyTurn(begins);
  screen->gm_enemy->setStarter(!begins);
  screen->gm_enemy->setMyTurn(!begins);
  // Cleared before loading, so that phrases of an earlier replay don't mix with these.
  FightEmotionsPlayback::ClearPlayback();
  FightEmotionsPlayback::LoadFromJSON(pvp.GetArray("emotionsLog"), screen->gm_my->getUserId());

  // A lobby's gate may still be opening, and nothing plays on a hidden screen.
  auto isStillThisFight = [screen, side = screen->gm_my] { return screen && screen->gm_my == side; };
  while (isStillThisFight() && (screen->waiting_starting || !screen->IsActive())) co_await NextFrame();
  // Asked once more, because the loop also ends when another fight has taken the screen during the
  // wait; these moves must not be played on that one's table.
  if (isStillThisFight()) screen->object().GetOrAdd<ReplayFight>().StartReplay(*screen, std::move(moves));
}

// A fight goes on ----------------------------------------------------------------------------------------------------

void FightPvPRequest::RestoreFight(const JSONObject& answer, const std::string& reason) {
  // The waiting ends first, even if the answer turns out to be of no use; otherwise the early
  // returns below would leave it in place.
  ActionManager::Free(Frees::Wait);
  if (!answer || !answer.ContainsKey("pvp")) return;
  JSONObject pvp = answer.GetObject("pvp");
  if (pvp.GetArray("me").Length() == 0 || pvp.GetArray("target").Length() == 0) {
    // Not the whole fight: it is asked for, and the one on the screen stays until then.
    UIFight::ForgetPause();
    return Queue("try_find_pvp", &FightPvPRequest::SendPVP);
  }
  std::shared_ptr<Fight> fight = Fight::FromJSON(pvp, Player::id);
  // The reward is prepared before the table is replaced, so it is there if the restored fight
  // turns out to be over.
  CheckRewardScreen(answer, pvp);
  PanelOf<UIFight>()->RestoreFight(std::move(fight), reason);
}

std::vector<FightFacts::MoveData> FightPvPRequest::CookLastMove(const JSONArray& last_move) {
  return ReadList<FightFacts::MoveData>(last_move);
}

void FightPvPRequest::CheckRewardScreen(const JSONObject& answer, const JSONObject& pvp) {
  // Callers pass in their answers without looking, so one without a reward leaves the reward
  // screen as it was.
  if (!pvp.ContainsKey("reward")) return;
  FightKind& kind = FightKind::Current();
  PanelOf<UIFight>()->victory_screen->PrepareReward(pvp, static_cast<RewardSource>(kind.SourceOfReward()));
  kind.TakeReward(answer);
}
