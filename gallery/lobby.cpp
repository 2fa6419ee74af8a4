/*
 * Brings a player into arena, tournament and boss fights, chat duels and the spell book, and stops
 * at the moment to be shown. The usual path is a change of standing or time, a tap into a lobby,
 * PassTheGate, WaitForTheCards and then Win, Draw or Lose, which stop at the state RewardTemp
 * until TakeTheResult taps it away. Other steps skip the end of a fight and put a result or an
 * entrance straight onto the open table.
 */
#include "engine/system/Window.h"
#include "fight/lobby/UIFightWait_v02.h"
#include "fight/lobby/league/UILeagueReward.h"
#include "fight/lobby/result/UIFightFinishCommon.h"
#include "fight/lobby/result/UIFightVictory.h"
#include "fight/lobby/result/UIFightVictoryPVP.h"
#include "fight/lobby/splash/SimpleEntrances.h"
#include "fight/lobby/tournament/UIFightTournament.h"
#include "fight/lobby/tournament/UIFightTournamentChestReward.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "fight/screen/table/UIFight.h"
#include "gallery/Exhibit.h"
#include "net/Queue.h"
#include "practice/Game.h"
#include "practice/arena/Arena.h"
#include "practice/fight/Fights.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

namespace gallery {
namespace {

constexpr const char *kArena = "UIMainMenu/arena_btn", *kTournament = "UIMainMenu/tournament";
constexpr const char *kTalk = "UIMainMenu/communication", *kChat = "UICommunicationPanel/chat";
constexpr const char *kCards = "CommonPanelFooter_v05/sectors1", *kSpellBook = "UICardColl/spellBook";

// Dereferences the panel at once, so it can be used only after PassTheGate or MeetABoss has opened
// the fight.
UIFight& Table() { return *PanelOf<UIFight>(); }

void FullStars(HeadlessGame& game) { game.Me().State<practice::Standing>().stars = 4; }

void OnTheEveOfLegend(HeadlessGame& game) {
  auto& standing = game.Me().State<practice::Standing>();
  // The three league fields are set alike, so that the highest and the season's league agree with
  // the current one.
  standing.league = standing.maxLeague = standing.seasonLeague = 1;
  standing.stars = 5;
}

void AsALegend(HeadlessGame& game) {
  auto& standing = game.Me().State<practice::Standing>();
  standing.league = standing.maxLeague = standing.seasonLeague = practice::Standing::kLegend;
  standing.rating = standing.seasonRating = 1600;
}

// The win that follows in arena-streak is then the third in a row.
void AfterTwoWins(HeadlessGame& game) { game.Me().State<practice::Standing>().streak = 2; }

void PassTheGate(HeadlessGame& game) {
  game.Me().spells.clear();  // so that no choice covers the table
  // The two lobbies have different buttons, and the state tells which one is open. Any state but
  // FightPvPWait_v02 is taken for the tournament, so one of the two must be open already.
  bool isArena = StateMachine::State() == GameState::FightPvPWait_v02;
  game.Tap(isArena ? "UIFightWait_v02/locker" : "UIFightTournament/locker_btn_sprite");
  game.RunUntilState(GameState::FightPvP);
}

void WaitForTheCards(HeadlessGame& game) {
  // The state FightPvP does not yet mean that the start is over, so this waits for the table's own
  // flag.
  game.RunUntil([] { return !Table().waiting_starting; });
}

void EndTheFight(HeadlessGame& game, bool wins) {
  practice::Referee& fight = *practice::FightOf(game.Me());
  // Whoever gives up loses: for a win it is the opponent's side, for a loss the player's own.
  fight.GiveUp(wins ? fight.Other(fight.SideOf(game.Me())) : fight.SideOf(game.Me()));
  game.RunUntilState(GameState::RewardTemp, 90);
}

void Win(HeadlessGame& game) { EndTheFight(game, true); }
void Draw(HeadlessGame& game) {
  practice::Referee& fight = *practice::FightOf(game.Me());
  // Each side has an engine of its own, so both are marked before the fight ends. EndTheFight
  // still needs someone to give up, and with false it is the player's side.
  for (auto* side : {&fight.First(), &fight.Other(fight.First())}) fight.Engine(*side).setDraw(true);
  EndTheFight(game, false);
}
void Lose(HeadlessGame& game) { EndTheFight(game, false); }

void PlayTheLastRound(HeadlessGame& game) {
  practice::Referee& fight = *practice::FightOf(game.Me());
  // One engine is the referee's for its first side, the other the table's own. Both are moved to
  // round 6 before PlayOut, so that the screen and the referee count alike.
  for (GameManager* engine : {&fight.Engine(fight.First()), &*Table().gm_my}) engine->getGameRound()->setRound(6);
  fight.PlayOut();
  game.RunUntilState(GameState::RewardTemp, 120);
}

void TakeTheResult(HeadlessGame& game) {
  auto isBack = [] { return StateMachine::State() != GameState::RewardTemp; };
  // A result can need several taps. Before each one the step waits up to 3 for the state to change
  // and stops tapping once it has; after 20 taps it goes on in any case, so it cannot hang here.
  for (int taps = 0; taps < 20 && !game.HappensWithin(3, isBack); ++taps)
    game.PressAt(Window::PixelSize() * 0.5f).Release();
  game.Run(4);
}

// The sleep counts from now, so minute is a time of the scenario only if this is the first step,
// as in the lists below. Minute 50 is a sleep of 3000 seconds.
void UntilMinute(HeadlessGame& game, int minute) { game.Sleep(60 * minute); }
void AfterTheTournament(HeadlessGame& game) { UntilMinute(game, 50); }

void ToTheTournamentOfBows(HeadlessGame& game) { UntilMinute(game, 3 * 60); }

void OpenOwnSpell(HeadlessGame& game) {
  // With 12 as the first spell the path is UISpellBook/spell12/spellBorder. The player needs at
  // least one spell, so this cannot follow PassTheGate, which clears them.
  game.Tap("UISpellBook/spell" + std::to_string(game.Me().spells.front()) + "/spellBorder");
}

void LetTwoOthersDuel(HeadlessGame& game) {
  auto host = game.NewPlayer(), guest = game.NewPlayer();
  // The names are given before the challenge is posted, and the whole step runs before the chat is
  // opened.
  game.Practice().PlayerById(host.id)->name = "Isolde";
  game.Practice().PlayerById(guest.id)->name = "Brannagh";
  game.Practice().PlayerById(guest.id)->squad = 1;
  int message = host.Ask("/api/fight/addChatFight").GetInt("msgId");
  guest.Ask("/api/fight/joinChatFight", {{"msgId", std::to_string(message)}});
  // The last key of the map is taken for the fight that joinChatFight has just begun. Played out
  // at once, it is over by the time infoButton is tapped.
  game.Practice().Find<practice::Referee>(game.Practice().All<practice::Referee>().rbegin()->first)->PlayOut();
}

/// The result on the table itself, for a reward like this.
void ShowOnTheTable(const char* reward, RewardSource source) {
  // This only prepares the result, and the caller has to bring it up with ShowInternal or
  // SetActive. The fight is frozen first, so that it does not go on beneath.
  Table().freezeFight = true;
  Table().victory_screen->PrepareReward(JSONObject().Add("winner", true).Add("reward", JSONObject::Parse(reward)),
                                        source);
}

void MeetABoss(HeadlessGame& game) {
  // The request goes through the queue, so the fight opens some time later and the step has to
  // wait for its state.
  Queue("EXHIBIT", [] { RequestOf<FightPvPRequest>()->SendBotJoin(3); });
  game.RunUntilState(GameState::FightPvP);
}

/// The same for the first boss, who had given no star yet.
void BossResultOnTheTable(bool wins) {
  UIFightVictory& result = *Table().victory_screen;
  ShowOnTheTable(R"({"silver": 50})", RewardSource::Arena);
  // The reward was prepared with winner true, so the stars and it_was_victory are set after that
  // and before ShowInternal. This is how a lost fight is made from the same reward.
  UIReward_v03::panel_data->pve_stars = 2;
  result.SetStars(JSONObject::Parse(R"({"bossId": 3, "chapter": 1})"));
  result.it_was_victory = wins;
  result.ShowInternal();
}

// The child starts inactive, so the caller can set the view up first and has to start it, by
// SetActive, Set, Show or its animation.
template <class View>
View& PutOnTheTable() {
  return Table().object().AddInactiveChild("view").Add<View>();
}

// The finger stays down for 0.1, so that time passes between press and release. The runs around it
// leave room for the chest's movements.
void TouchTheChest(HeadlessGame& game) { game.Run(3).PressAt(Window::PixelSize() * 0.5f).Run(0.1).Release().Run(3); }

void PickAllCards(HeadlessGame& game) {
  // count_reward is read once, before the first tap, so a change while picking does not alter the
  // number of taps. The same path serves for every card, and Settle comes first so that the next
  // one can take its place.
  for (int picks = TournamentData::current.count_reward; picks > 0; --picks)
    game.Settle().Tap("cards_select/cards2/choose");
}

void OpenChestInTheLobby(HeadlessGame& game) {
  // Calls the chest's screen directly, so no tournament has to be won for it. The tournament lobby
  // must be open, as the panel is taken from there.
  UIFightTournamentChestReward& chest = PanelOf<UIFightTournament>()->ChestReward();
  chest.Set();
  chest.Show();
  TouchTheChest(game);
}

// Where a Hurried step is followed by Wait, the wait picks the moment that is shown: after
// Hurried(Win) it is 2.5, 2.9, 4 or 4.5. Another number gives another picture.
const Room room{
    Exhibit("arena-lobby", "veteran", {kArena}),
    Exhibit("arena-searching", "veteran", {kArena, Hurried("UIFightWait_v02/locker"), Wait(1.2)}),
    Exhibit("arena-ice-switch", "ice-arena", {kArena}),
    Exhibit("arena-ice", "ice-arena", {kArena, "UIFightWait_v02/mode_toggle"}),
    Exhibit("arena-ice-table", "ice-arena", {kArena, "UIFightWait_v02/mode_toggle", PassTheGate, WaitForTheCards}),
    Exhibit("arena-ice-summons", "ice-arena",
            {kArena, "UIFightWait_v02/mode_toggle", PassTheGate, WaitForTheCards, Wait(2.5), "resurrectCardsPanel/my"}),
    Exhibit("arena-splash", "veteran", {kArena, Hurried([](HeadlessGame& game) { PassTheGate(game), game.Run(4.5); })}),
    Exhibit("arena-win-film", "veteran",
            {FullStars, kArena, Film(1), PassTheGate, WaitForTheCards, Win, TakeTheResult}),
    Exhibit("arena-loss-film", "veteran", {kArena, PassTheGate, WaitForTheCards, Film(1), Lose, TakeTheResult}),
    Exhibit("arena-draw", "veteran", {kArena, PassTheGate, WaitForTheCards, Hurried(Draw), Wait(2.5)}),
    Exhibit("arena-streak", "veteran", {AfterTwoWins, kArena, PassTheGate, WaitForTheCards, Hurried(Win), Wait(2.9)}),
    Exhibit("arena-last-round-begins", "veteran",
            {kArena, PassTheGate, WaitForTheCards,
             Hurried([](HeadlessGame&) { Table().text_center_animator->SetRoundText(6, true); }), Wait(0.8)}),
    Exhibit("arena-last-round", "veteran",
            {kArena, PassTheGate, WaitForTheCards, Hurried(PlayTheLastRound), Wait(2.5)}),
    Exhibit("arena-second-summon", "crazy-arena", {kArena, PassTheGate, WaitForTheCards, Hurried(Win), Wait(4.5)}),
    Exhibit("arena-summon-promised", "crazy-arena", {kArena, PassTheGate, WaitForTheCards, Hurried(Lose), Wait(4.5)}),
    Exhibit("arena-legend-film", "veteran",
            {OnTheEveOfLegend, kArena, PassTheGate, WaitForTheCards, Film(1), Win, TakeTheResult}),
    Exhibit("arena-legend-win", "veteran", {AsALegend, kArena, PassTheGate, WaitForTheCards, Hurried(Win), Wait(2.5)}),
    Exhibit("arena-pumpkins", "veteran",
            {[] { PanelOf<UIFightWait_v02>()->SetReward(RewardResources{.pumpkin = 7}); }, Hurried(kArena), Wait(1.2)}),
    Exhibit("boss-won-on-table", "veteran",
            {MeetABoss, Wait(4), Hurried([] { BossResultOnTheTable(true); }), Wait(3.3)})
        .DeadEnd(),
    Exhibit("boss-lost-on-table", "veteran",
            {MeetABoss, Wait(4), Hurried([] { BossResultOnTheTable(false); }), Wait(0.9)})
        .DeadEnd(),
    Exhibit(
        "arena-result-on-table", "veteran",
        {kArena, PassTheGate, WaitForTheCards,
         [] {
           ShowOnTheTable(
               R"({"gold": 3, "silver": 120, "userExp": 10, "league": {"leagueId": 12, "stars": 4, "currentStars": 3}})",
               RewardSource::Arena);
           Table().victory_screen->ShowInternal();
         },
         Wait(7)})
        .DeadEnd(),
    Exhibit("entrance-doors", "veteran", {kArena, PassTheGate, WaitForTheCards, Hurried([](HeadlessGame& game) {
                                            PutOnTheTable<UIFightEnter>().PlayPvPAnimation(true), game.Run(1);
                                          })}),
    Exhibit("entrance-boss", "veteran",
            {kArena, PassTheGate, WaitForTheCards, [] { PutOnTheTable<FightPvEEnter>().Set(); }}),
    Exhibit("finish-common", "veteran",
            {kArena, PassTheGate, WaitForTheCards, Wait(3),
             [] {
               Table().text_center_animator->SetActive(false);
               auto& finish = PutOnTheTable<UIFightFinishCommon>();
               finish.SetActive(true);
               finish.Reset();
               finish.ShowRadiance(0);
               finish.ShowSplash(0);
               // The Russian phrases are keys to the texts, so they have to stay as they are,
               // whatever the language of the picture.
               finish.GetTape(0)->label->SetTerm("ПОБЕДА");
               finish.GetTape(0)->Play();
               finish.SetText(Loc::Get("Соперник сдался!"));
               finish.ShowText();
             }}),

    Exhibit("leagues", "veteran", {kArena, "UIFightWait_v02/rewards_btn", Wait(3)}),
    Exhibit("leagues-legend", "veteran",
            {AsALegend, kArena, "UIFightWait_v02/rewards_btn", Wait(3),
             [] { PanelOf<UILeagueReward>()->my_scroll_view->MoveBy({0, 15 * 235}); }}),
    Exhibit("leagues-season-over", "veteran",
            {[](HeadlessGame& game) { game.PassDays(7); }, kArena, "UIFightWait_v02/rewards_btn"}),

    Exhibit("tournament", "tournament", {kTournament}),
    Exhibit("tournament-night", "tournament", {[](HeadlessGame& game) { UntilMinute(game, 21); }, kTournament}),
    Exhibit("tournament-only-shooters", "tournament",
            {ToTheTournamentOfBows, kTournament, Hurried("UIFightTournament/locker_btn_sprite"), Wait(2)})
        .Allowing("by Bubble"),
    Exhibit("tournament-table", "tournament", {kTournament, PassTheGate, WaitForTheCards, Wait(2.5)}),
    Exhibit("tournament-victory", "tournament", {kTournament, PassTheGate, WaitForTheCards, Hurried(Win), Wait(4)}),
    Exhibit("tournament-over", "tournament", {AfterTheTournament, kTournament}),
    Exhibit("tournament-chest-info", "tournament", {kTournament, "UIFightTournament/chest_icon"}),
    Exhibit("tournament-won", "tournament-won",
            {AfterTheTournament, kTournament, Hurried("UIFightTournament/chest_icon"), Wait(2.5)}),
    Exhibit("tournament-cards", "tournament-won", {AfterTheTournament, kTournament, "UIFightTournament/choose_btn"}),
    Exhibit("tournament-card-on-its-way", "tournament-won",
            {AfterTheTournament, kTournament, "UIFightTournament/choose_btn",
             [](HeadlessGame& game) { game.server.DelayNext("/api/pvp/rewardTournament", 3); },
             Hurried("cards_select/cards2/choose"), Wait(1)}),
    Exhibit("tournament-chest", "tournament", {AfterTheTournament, kTournament, OpenChestInTheLobby})
        .Allowing("choose_btn"),  // the first card lies over it
    Exhibit("tournament-chest-picked", "tournament",
            {AfterTheTournament, kTournament, OpenChestInTheLobby, "UIFightTournament/cards_holder/card2", Wait(1)}),
    Exhibit("tournament-card-back", "tournament-won",
            {[](HeadlessGame& game) { UntilMinute(game, 2); }, kTournament, "UIFightTournament/choose_btn",
             PickAllCards, TouchTheChest}),
    Exhibit("tournament-result-on-table", "tournament",
            {kTournament, PassTheGate, WaitForTheCards,
             [] {
               ShowOnTheTable(R"({"honor": 20})", RewardSource::Tournament);
               // ShowInternal is not called here, so the step activates the screen itself, puts
               // the shadow at the end of its fade and adds the tournament's view under shields.
               Table().victory_screen->SetActive(true);
               Table().victory_screen->shadow_tween_alpha->ToEnd();
               Table().victory_screen->shields->AddInactiveChild("view").Add<UIFightVictoryTournament>().Show(true);
             },
             Wait(2)})
        .DeadEnd(),

    Exhibit("duel-challenge", "veteran", {kTalk, kChat, "friendlyFightButtonGo"}),
    Exhibit("duel-info", "veteran", {LetTwoOthersDuel, kTalk, kChat, "UIChatV2/infoButton"}),
    Exhibit("spell-book", "veteran", {kCards, kSpellBook}),
    Exhibit("spell-detail", "veteran", {kCards, kSpellBook, OpenOwnSpell}),
};

}  // namespace
}  // namespace gallery
