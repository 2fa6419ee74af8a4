/*
 * Leads to the pictures of the championship, from signing up through choosing cards and fighting
 * to the prizes, and to those of the card festival. Much of it depends on time or on a rival, so
 * the steps change the player's Contender on the practice server, let its clock run ahead or
 * decide a fight outright. After that the game is run until it reaches the state to be drawn. The
 * two rooms put these steps together with taps, each exhibit starting from a situation near its
 * goal.
 */
#include "practice/competitions/Championship.h"
#include "competitions/championship/rewards/UIChampionshipMainReward.h"
#include "competitions/championship/rewards/UIChampionshipRewardPanel.h"
#include "competitions/common/UIChampionshipChooseTimer.h"
#include "gallery/Exhibit.h"
#include "practice/fight/Fights.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "staff/AdminElementHide.h"
#include "text/TimeTools.h"

namespace gallery {
namespace {

using practice::Contender;

// These two are widgets to tap, the three below are situations to start from. Being constexpr,
// they are ready before the rooms are built at the start of the program.
constexpr const char *kStadium = "UIMainMenu/championship", *kJoin = "dialog_gold/button_top";
constexpr const char *kFirstDay = "championship-day", *kFinal = "championship-final", *kWon = "championship-won";

// Hurried, because settling after the state is reached could run past the very moment that the
// picture is for.
Step Until(GameState state) {
  return Hurried([state](HeadlessGame& game) { game.RunUntilState(state); });
}

// Puts the player at any point of the championship without the fights that lead there. The
// exhibits use it before the tap that opens the stadium.
Step StandingAs(Contender::Type type, Contender::Status status, int wins, int fights) {
  return [=](HeadlessGame& game) {
    // A reference: the assignment below must reach the server's own record.
    Contender& own = game.Me().State<Contender>();
    std::tie(own.type, own.status, own.wins, own.fights) = std::tie(type, status, wins, fights);
    game.Practice().KeepChanges();
  };
}

// Waits for the choice of cards and takes offer1 four times. The second before each tap gives the
// screen time to be ready for the next pick, and the one after the last lets that pick go through.
void ChooseFour(HeadlessGame& game) {
  game.RunUntilState(GameState::FightChampionship);
  for (int i = 0; i < 4; ++i) game.Run(1).Tap("UIFightChampionship/offer1");
  game.Run(1);
}

/// A fight doesn't stop for their choice then.
void KnowNoSpells(HeadlessGame& game) {
  game.Me().spells.clear();
  game.Practice().KeepChanges();
}

// Takes a whole round from the choice of cards to its result. The order is fixed: spells go before
// the fight begins, and the referee can be asked for only once the game has reached the fight.
Step FightTo(bool win) {
  return Hurried([win](HeadlessGame& game) {
    KnowNoSpells(game);
    ChooseFour(game);
    game.RunUntilState(GameState::FightPvP);
    practice::Referee& fight = *practice::FightOf(game.Me());
    fight.SideOf(game.Me()).fighter.skill = 0;
    // A win comes from the rival giving up. For a loss the fight is played out with the player's
    // own side at skill 0.
    win ? fight.GiveUp(fight.Other(fight.SideOf(game.Me()))) : fight.PlayOut();
    game.Practice().KeepChanges();
    game.RunUntilState(GameState::ChampionshipReward, 300);
    // Long enough for the result to unfold; as the step is hurried, nothing more is run after it.
    game.Run(2.5);
  });
}

/// On their way they bring the header.
void SendTheWinnings(HeadlessGame& game) { game.PressAt({100, 700}).Run(0.1).Release().Run(0.6); }

/// The rival signs up, and never comes.
void OutwaitTheRival(HeadlessGame& game) {
  // A copy, so the start of the battle is the one known before the rival signs up.
  Contender own = game.Me().State<Contender>();
  game.Other("rival").Ask("/api/champ/request");
  // Skips to the start on the practice server's clock, however far off it is.
  game.Sleep(game.Practice().SecondsUntil(own.battle.start));
  ChooseFour(game);
  // Ends as soon as the game leaves the choice of cards. Four rounds of 26.5 seconds, 106 in all,
  // are the most it waits.
  for (int i = 0; i < 4 && StateMachine::State() == GameState::FightChampionship; ++i) game.Sleep(25).Run(1.5);
}

void LeaveFourCards(HeadlessGame& game) {
  Contender& own = game.Me().State<Contender>();
  // Four fights behind the player, all won.
  own.wins = own.fights = 4;
  // Marks cards as used until four are left: of 20 cards with none used before, 16 are marked.
  // Cards now on offer are passed over, so that the current choice stays valid.
  for (const practice::Card& card : game.Me().cards)
    if (own.used.size() + 4 < game.Me().cards.size() && !std::ranges::count(own.offered, card.cardId))
      own.used.insert(card.cardId);
  game.Practice().KeepChanges();
}

// Comes before the tap on the stadium in the exhibits, so that the screen opens with the mode
// already on.
void AsAdministrator() {
  SaveManager::SetSaveInt(SaveManager::Keys::AdminMode, 1);
  AdminElementHide::ResetHiddenObjects();
}

/// No answer leads to this screen, so its stages are set by hand.
Step MainReward(const char* prize, bool isClaimed = false) {
  // The capture copies the pointer and not the text, so prize must outlive the step. The string
  // literals in the exhibits do.
  return [=] {
    auto data = UIChampionshipRewardPanel::CookMainRewardData(ChampionshipPrize(JSONObject::Parse(prize)));
    data.reward_claimed = isClaimed;
    // Stands for a prize that is a card back. Of the exhibits only "{}" with isClaimed gets here:
    // the one with 10 gold has gold, and the five cards are unclaimed.
    if (data.gold == 0 && isClaimed) data.rewardCardBack.emplace().backId = 4;
    StateMachine::SetState(GameState::ChampionshipMainReward);
    PanelOf<UIChampionshipMainReward>()->Set(data);
  };
}

// Waits for the chest to be there, presses for 0.2 seconds at a fixed place on the screen and
// leaves 2.5 seconds for what comes out.
void OpenTheChest(HeadlessGame& game) { game.Run(2.5).PressAt({100, 700}).Run(0.2).Release().Run(2.5); }

// The situation decides how much is left to do: "veteran" has no special day, kFirstDay starts at
// signing up, kFinal just before a fight and kWon after the last one. Steps that change the player
// or an answer stand before kStadium, because the tap is what makes the game look at them.
const Room championship{
    Exhibit("championship", "veteran", {kStadium}),
    Exhibit("championship-another-day", "veteran",
            {[](HeadlessGame& game) {
               // The start lies 200,000 after the current server time, so this championship is
               // still to come. The answer carries the same time along, and the two fit together.
               JSONObject champ = JSONObject().Add("type", 1).Add("start", TimeTools::ServerTime + 200'000);
               game.server.Answer("/api/champ",
                                  JSONObject().Add("time", TimeTools::ServerTime).Add("champ", champ).ToString());
             },
             kStadium}),
    Exhibit("championship-too-few-cards", "veteran",
            {[](HeadlessGame& game) {
               // Keeps the first 19 cards, so the situation has to bring more than that.
               game.Me().cards.resize(19);
               game.Practice().KeepChanges();
             },
             kStadium}),
    Exhibit("championship-schedule", "veteran", {kStadium, "dialog_silver/button_bottom"}),
    Exhibit("championship-cards", "veteran", {kStadium, "UIChampionship/cards"}),
    Exhibit("championship-help", "veteran", {kStadium, "UIChampionship/help"}),
    Exhibit("championship-staff", "veteran", {AsAdministrator, kStadium}),
    Exhibit("championship-banner", kFirstDay).Allowing("scroll_champ"),  // it lies over the menu until it is gone
    Exhibit("championship-sign-up", kFirstDay, {kStadium}),
    Exhibit("championship-waiting", kFirstDay, {kStadium, kJoin}),
    Exhibit("championship-too-late", kFirstDay,
            {kStadium, [](HeadlessGame& game) { game.Practice().Shift(60); }, kJoin}),
    Exhibit("championship-start", kFirstDay,
            {kStadium, kJoin, Hurried([](HeadlessGame& game) {
               // Sleeps until eight seconds before the battle and runs the rest frame by frame, so
               // that the game itself brings up the start.
               game.Sleep(game.Practice().SecondsUntil(game.Me().State<Contender>().battle.start) - 8);
               game.RunUntilShown("UIChampionship/start_object");
             }),
             Wait(1)}),
    Exhibit("championship-lobby", kFinal, {Until(GameState::FightChampionship), Wait(1), "offer2", "offer3"}),
    Exhibit(
        "championship-pick-on-its-way", kFinal,
        {Until(GameState::FightChampionship), Wait(1),
         [](HeadlessGame& game) { game.server.DelayNext("/api/champ/chooseCard", 3); }, Hurried("offer2"), Wait(1)}),
    Exhibit("championship-pairing", kFinal, {Hurried(ChooseFour)}),
    Exhibit("championship-table", kFinal, {KnowNoSpells, Hurried(ChooseFour), Until(GameState::FightPvP), Wait(10)}),
    Exhibit("championship-versus", kFinal, {Hurried(ChooseFour), Until(GameState::FightPvP), Wait(2.2)}),
    Exhibit("championship-round-won", kFinal,
            {StandingAs(Contender::Champions, Contender::Choosing, 3, 3), FightTo(true)}),
    Exhibit("championship-round-lost", kFinal, {FightTo(false)}),
    Exhibit("championship-profile-from-result", kFinal,
            {FightTo(false), Hurried(SendTheWinnings), "CommonPanelHeader/avatar_sprite"}),
    Exhibit("championship-no-show", kFirstDay, {kStadium, kJoin, Hurried(OutwaitTheRival), Wait(2)}),
    Exhibit("championship-out-of-cards", kFinal, {LeaveFourCards, FightTo(true)}),
    Exhibit("championship-final-won", kFinal, {FightTo(true)}),
    Exhibit("championship-won", kWon, {kStadium}),
    Exhibit("championship-lost", kWon, {StandingAs(Contender::Juniors, Contender::Finished, 4, 5), kStadium}),
    Exhibit("championship-second-day", kWon, {StandingAs(Contender::Champions, Contender::Outside, 0, 0), kStadium}),
    Exhibit("championship-qualified", kFirstDay,
            {StandingAs(Contender::Qualifying, Contender::Finished, 3, 3), kStadium}),
    Exhibit("championship-reward", kWon, {kStadium, "UIChampionship/rewards", Wait(2)}),
    Exhibit("championship-prizes", "veteran", {kStadium, "UIChampionship/rewards"}),
    Exhibit("championship-prizes-final", "veteran",
            {kStadium, "UIChampionship/rewards", Drag("UIChampionshipRewardPanel/scroll", {0, 300}),
             Drag("UIChampionshipRewardPanel/scroll", {0, 300})}),
    Exhibit("championship-standings", kWon, {kStadium, "UIChampionship/rating"}),
    Exhibit("championship-standings-juniors", kWon,
            {kStadium, "UIChampionship/rating", "UIChampionshipRating/juniors"}),
    Exhibit("championship-standings-qualifying", kFirstDay,
            {[](HeadlessGame& game) { game.Sleep(17 * 60); }, kStadium, "UIChampionship/rating"}),
    Exhibit("championship-sample", "veteran",
            {AsAdministrator, kStadium, "UIChampionship/rewards", "sample", OpenTheChest}),
    Exhibit(
        "championship-sample-selector", "veteran",
        {MainReward(R"({"dropCards": [{"cardId": 1}, {"cardId": 2}, {"cardId": 3}, {"cardId": 4}, {"cardId": 5}]})"),
         OpenTheChest}),
    Exhibit("championship-sample-amounts", "veteran",
            {MainReward(R"({"gold": 10, "silver": 200, "exp": 10000, "premiumDays": 1})", true)}),
    Exhibit("championship-sample-back", "veteran", {MainReward("{}", true), OpenTheChest}),
    Exhibit("championship-fight-timer", kFinal,
            {Hurried(ChooseFour), Until(GameState::FightPvP), Wait(2.2),
             [] {
               // The timer is built by hand on an object of its own, once the fight is on the
               // screen. Its panel gets a high depth, 100, to lie over the others.
               Object& holder = UIRoot::First()->object().AddChild("timer");
               holder.Add<Panel>().depth = 100;
               holder.position.y = 110;
               holder.Add<UIChampionshipChooseTimer_ForFight>().Set(25, true);
             }}),
};

constexpr const char* kFestival = "UIMainMenu/cardFest";

// The choice of a side is drawn from "festival", everything later from "festival-ending". There
// 180 seconds of sleep make the difference between the festival and its results.
const Room festival{
    Exhibit("festival-choice", "festival", {kFestival}),
    Exhibit("festival-side", "festival", {kFestival, "sides2/sideArt"}),
    Exhibit("festival-chosen", "festival", {kFestival, "sides2/buttonSelect"}),
    Exhibit("festival-help", "festival", {kFestival, "UICardFestChooseSide/info"}),
    Exhibit("festival", "festival-ending", {kFestival}),
    Exhibit("festival-results", "festival-ending", {[](HeadlessGame& game) { game.Sleep(180); }, kFestival}),
};

}  // namespace
}  // namespace gallery
