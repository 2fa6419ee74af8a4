/*
 * Lists views of a clan war, from the camp through sign-up, lobby and fight to the results. The
 * longer ones are built on shared step lists that extend one another. What the practice war
 * doesn't offer by itself is made by a step that alters the server's answers or the player's
 * state, and for views of the camp that step runs before OpenCamp.
 */
#include "base/Format.h"
#include "competitions/clan_war/UIClanWar.h"
#include "competitions/clan_war/results/UIClanWarFinish.h"
#include "gallery/Ways.h"
#include "harness/WarPath.h"
#include "practice/Game.h"
#include "practice/clan/Clan.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "text/TimeTools.h"

namespace gallery {
namespace {

using namespace WarPath;

constexpr const char* kWar = "clan-war";

/// A view that the practice server's short timetable reaches late or never.
Step Standing(int day, int status, int phase, int secondsAhead) {
  // The start is worked out when the answer is altered, not when the table is built, so the
  // countdown begins at secondsAhead, 600 say, however late the view runs. The war and its
  // timetable get the same start, and the changed war is written back into the answer.
  return Amending("/api/clanWar", [=](JSONObject& answer) {
    std::int64_t start = TimeTools::ServerTime + secondsAhead;
    JSONObject war = answer.GetObject("clanWar");
    war.Add("type", day).Add("status", status).Add("phase", phase).Add("canJoin", false).Add("prestige", 65);
    war.Add("start", start).Add("timeTables", JSONArray().Add(JSONObject().Add("type", day).Add("start", start)));
    answer.Add("clanWar", war);
  });
}

/// One of its cards is on a raid, and one is missing.
void ChoseAnUnfitSquad(JSONObject& answer) {
  // Card 1 stands in the deck and in raidCards alike, which makes it the one on a raid.
  JSONObject war = answer.GetObject("clanWar");
  answer.Add("clanWar", war.Add("deck", JSONArray::Parse("[40, 1, 3, 13]")).Add("raidCards", JSONArray().Add(1)));
}

void WaitForTheStart(HeadlessGame& game) {
  // Needs the camp open, since panel_data supplies the time left. With 60 seconds to go it sleeps
  // 56 and then runs until the start object is shown.
  game.Sleep(UIClanWar::panel_data.SecondsToStart() - 4).RunUntilShown("UIClanWar/start_object");
}

void ShowTesterTools() { SaveManager::SetSaveInt(SaveManager::Keys::AdminMode, 1); }
void Win(HeadlessGame& game) { EndFight(game, true); }
void Lose(HeadlessGame& game) { EndFight(game, false); }

void ShowOwnResultScreen() {
  // Fills the panel before the state changes, with a reward written out here, so the view needs no
  // fight before it.
  PanelOf<UIClanWarFinish>()->Set(1, true, false, JSONObject::Parse(R"({"skipped": true,
      "reward": {"prestige": 30, "gold": 3, "silver": 1500, "userExp": 20, "festPoint": 5}})"));
  StateMachine::SetState(GameState::ClanWarReward);
}

void WaitForOthers(HeadlessGame& game) {
  // The answer has to be in place before the game runs on to the waiting screen. Its start lies 95
  // seconds after the server time at the moment of this step.
  game.server.Answer("/api/clanWar/logs", Format(R"({"clanWar": {"type": 1, "phase": 2, "status": 3, "countAll": 3,
      "clanMembers": 7, "countClans": 3, "countAlive": 19, "start": {0}}})",
                                                 TimeTools::ServerTime + 95));
  game.RunUntilShown("waitingScreen");
}

void BeOnProbation(HeadlessGame& game) {
  // Joining now means that no time in the clan has passed yet. The reference matters: changes to a
  // copy would not reach the stored membership.
  auto& member = game.Me().State<practice::Membership>();
  member.rank = practice::ClanRank::Recruit;
  member.joinedAt = game.Practice().Time();
}

void HaveFewCards(HeadlessGame& game) {
  practice::Player& me = game.Me();
  // The cards are cut to 12 first and the squads cleared after that: a slot whose card is gone
  // becomes 0, so no squad names a card that the player no longer has.
  me.cards.resize(12);
  for (practice::Squad& squad : me.squads)
    for (int& id : squad.cards)
      if (!me.FindCard(id)) id = 0;
}

void HaveSatOutAWonWar(HeadlessGame& game) {
  practice::ClanOf(game.Me())->sign = {.place = 1, .buildLevel = 2, .resource = 3};
  game.Me().State<practice::Membership>().isSlacker = true;
}

// These lists extend ones above them, and constants of one file are initialized in the order they
// are written, so a list must stay below those it uses. Adding steps gives a new list and leaves
// the shared one as it was.
const Steps kLobby{OpenCamp, SignUp, ToLobby};
const Steps kGifted = kLobby + Steps{AwaitGifts};
const Steps kFight = kGifted + Steps{ToFight};
const Steps kSecondLobby = kFight + Steps{Win, TakeResult, Wait(1.6)};
const Steps kAfterWar = kFight + Steps{Win, TakeResult, SleepThroughWar};
const Steps kResults = kAfterWar + Steps{"prestigePanel/positionToggle"};

const Room room{
    Exhibit("war-today", "clan-leader", {OpenCamp}),
    Exhibit("war-later", "clan-leader", {Standing(1, 0, 0, 3 * 24 * 3600), OpenCamp}),
    Exhibit("war-too-few-cards", kWar, {HaveFewCards, OpenCamp}),
    Exhibit("war-sign-up", kWar, {OpenCamp}),
    Exhibit("war-joining-late", kWar, {[](HeadlessGame& game) { game.Sleep(65); }, OpenCamp}),
    Exhibit("war-on-probation", kWar, {BeOnProbation, OpenCamp, "dialog_gold/button_top"}),
    Exhibit("war-squad", kWar, {OpenCamp, "dialog_gold/button_top"}),
    Exhibit("war-squad-incomplete", kWar,
            {Amending("/api/clanWar", ChoseAnUnfitSquad), OpenCamp, "dialog_gold/button_top"}),
    Exhibit("war-not-in-the-last", kWar, {OpenCamp, "prestigePanel/positionToggle"}),
    Exhibit("war-signed-up", kWar, {OpenCamp, SignUp}),
    Exhibit("war-starting", kWar, {OpenCamp, SignUp, Hurried(WaitForTheStart), Wait(0.8)}),
    Exhibit("war-first-day-over", kWar, {Standing(1, 5, 2, 600), OpenCamp}),
    Exhibit("war-second-day", kWar, {Standing(2, 0, 0, 600), OpenCamp}),
    Exhibit("war-second-day-over", kWar, {Standing(2, 5, 2, 45), OpenCamp}),
    Exhibit("war-schedule", kWar, {OpenCamp, "dialog_gold/button_bottom"}),
    Exhibit("war-rules", kWar, {OpenCamp, "UIClanWar/help"}),
    Exhibit("war-rating", "clan-leader", {OpenCamp, "UIClanWar/rating"}),
    Exhibit("war-lobby", kWar, kGifted),
    Exhibit("war-giving", kWar, kLobby + Steps{"mate2/buttonAddSprite", Wait(1)}),
    Exhibit("war-gifts", kWar, kGifted + Steps{"mate1/cards"}),
    Exhibit("war-chat", kWar, kLobby + Steps{"UIFightClanWar/buttons2"}),
    Exhibit("war-waiting", kWar, kLobby + Steps{WaitForOthers}),
    Exhibit("war-fight", kWar, kFight),
    Exhibit("war-gifts-in-fight", kWar, kFight + Steps{"resurrectCardsPanel/my"}),
    Exhibit("war-watching", kWar, kFight + Steps{Lose, TakeResult, WatchAMate, Wait(12)}),
    Exhibit("war-victory", kWar, kFight + Steps{Hurried(Win), Wait(4)}),
    Exhibit("war-defeat", kWar, kFight + Steps{Hurried(Lose), Wait(1.5)}),
    Exhibit("war-history", kWar, kSecondLobby + Steps{"UIFightClanWar/buttons3"}),
    Exhibit("war-result-screen", kWar, {ShowOwnResultScreen, Wait(1), "bigButton"}),
    Exhibit("war-reward-waits", kWar, kAfterWar),
    Exhibit("war-results", kWar, kResults),
    Exhibit("war-statistics", kWar, kResults + Steps{"UIClanWarResult/statistics"}),
    Exhibit("war-whole-history", kWar, kResults + Steps{"UIClanWarResult/history"}),
    Exhibit("war-reward-taken", kWar, kAfterWar + Steps{"rewardObject", Wait(2), TakeResult, Wait(2)}),
    Exhibit("war-sat-out", kWar, {HaveSatOutAWonWar, "CommonPanelFooter_v05/sectors4", "signOfPower"}),
    Exhibit("war-for-admins", "clan-admin", {ShowTesterTools, OpenCamp, "adminPanel/day1", Wait(6)}),
    Exhibit("war-card-back", kWar, kResults + Steps{"personalRewardButton", Wait(7), "chestReward/tap", Wait(2.5)}),
};

}  // namespace
}  // namespace gallery
