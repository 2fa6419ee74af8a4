/*
 * Holds the pictures that belong to no single part of the game: trouble with the server, hints and
 * notifications over the menu, small rewards, the rating and the debugging tools. The functions do
 * what a tap can't: they change the player's state on the practice server, prepare its answers or
 * fill a panel directly. The room at the end joins them with taps into exhibits, and hands these
 * to the gallery when the program starts. Where a function prepares an answer or a state, it does
 * so before the request or tap that is to meet it.
 */
#include "app/debug/DebugLogIOS.h"
#include "app/hud/CommonPanelFooter_v05.h"
#include "app/hud/CommonPanelHeader.h"
#include "app/popups/UINewLevel.h"
#include "app/popups/UIRewardResourcesSimple.h"
#include "gallery/Ways.h"
#include "net/Queue.h"
#include "net/session/MainMenuRequest.h"
#include "practice/Deed.h"
#include "practice/Game.h"
#include "practice/arena/Arena.h"
#include "practice/clan/Clan.h"
#include "practice/fight/Fights.h"
#include "practice/social/Chat.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

namespace gallery {
namespace {

// For pictures that need one step in the situation "veteran". A function or lambda turns into a
// Step by itself, whether it takes the game or nothing.
Exhibit Shown(std::string name, Step show) { return Exhibit(std::move(name), "veteran", {std::move(show)}); }

void OfferEnergy() {
  Bubble::Set(PanelOf<CommonPanelFooter_v05>()->sectors[0], Loc::Get("Не хватает энергии"), 60, Bubble::UpRight);
  // Names no bubble, so it has to follow the Set() it belongs to.
  Bubble::WithBuyEnergyBtn();
}

/// The day's task counts them, and the game tells of it on the next screen.
Step WonInTheArena(int times) {
  // Announces the won fights to the practice server in one go instead of playing them. The
  // exhibits use 4 for the quest and 1 for the progress.
  return [times](HeadlessGame& game) {
    practice::Announce(game.Me(), {practice::Deed::WonFight, practice::Terms::Arena, times});
    game.Tap("UIMainMenu/exploration");
  };
}

void HearFromTheClan(HeadlessGame& game) {
  auto& member = game.Me().State<practice::Membership>();
  member.noticeFrom = "Morwen";
  member.notice = "We want those who play every evening!";
  game.Tap("UIMainMenu/exploration");
}

void HearTheClanTalk(HeadlessGame& game) {
  // The player must be in a clan that has a member, as in "clan-leader": neither is checked here.
  const practice::Clan& clan = *practice::ClanOf(game.Me());
  for (int i = 0; i < 12; ++i)
    game.Practice().Add(practice::ChatLine{
        .clanId = clan.id, .authorId = clan.members.front(), .text = "Hi!", .writtenAt = game.Practice().Time()});
  ComeBack(game);
}

Step NewLevel(LevelUpReward reward) {
  // Captured by value, because the step runs long after this function has returned.
  return [=] {
    UINewLevel::rewards = reward;
    PanelOf<UINewLevel>()->Set(16, 17);
    // Shown only with experience for training, as with the 140 of the exhibit.
    PanelOf<UINewLevel>()->undertape->SetActive(reward.trainExp > 0);
  };
}

// Only fills and shows the panel; the exhibit sets the matching game state in the step before.
void ShowThreeAmounts() {
  RewardCommon reward;
  reward.gold = 25;
  reward.silver = 12500;
  reward.exp = 140;
  PanelOf<UIRewardResourcesSimple>()->Set(reward, nullptr);
  PanelOf<UIRewardResourcesSimple>()->Show();
}

/// Only a build that debugs the sign-in has it.
void ShowSignInLog(HeadlessGame& game) {
  game.Root().AddChild("DebugLogIOS").Add<DebugLogIOS>();
  DebugLogIOS::Log("CommonPanelHeader: Player.id update = old = 0, new = 7");
}

/// The game's next request for the main state gets this answer.
Exhibit Answered(std::string name, std::string answer) {
  // The answer is copied into the step, which outlives this call.
  return Shown(std::move(name), [answer](HeadlessGame& game) {
    // Has to be in place before ComeBack(), which sends the request it is meant for.
    game.server.Next("/api/main", answer);
    ComeBack(game);
  });
}

void CutLine(HeadlessGame& game) {
  // Cut first, so that the request of ComeBack() already fails. The exhibit hurries this step and
  // then waits three seconds, as there is no answer to come to rest on.
  game.server.isLineCut = true;
  ComeBack(game);
}

void KeepWaiting(HeadlessGame& game) {
  // The 501 is laid down before the paid request is queued. The exhibit looks at the game one
  // second later instead of waiting for it to settle.
  game.server.Answer("/api/main", R"({"error": 501})");
  Queue("purchase", &MainMenuRequest::ProcessRequest, Get("/api/main"), kPaid);
}

void BanPlayer(HeadlessGame& game) {
  // A second player, from the situation "admin", asks for the ban through the server's own path.
  // The player in the picture learns of it only when ComeBack() asks for the main state.
  game.NewPlayer("admin").Ask(
      "/api/moder/block", {{"userId", std::to_string(game.Me().id)}, {"hours", "50"}, {"reason", "Selling accounts"}});
  ComeBack(game);
}

/// The arena of this league asks for stars.
void BeInLeague20(HeadlessGame& game) { game.Me().State<practice::Standing>().league = 20; }

// Order within an exhibit matters: BeInLeague20 comes before the tap on the arena, for instance,
// so that the arena opens with the new league. What passes quickly or never rests is hurried and
// followed by a Wait() that picks the moment, such as 1.5 seconds for the progress notification.
const Room room{
    Exhibit("connection-lost", "veteran", {Hurried(CutLine), Wait(3)}),
    Answered("server-error", R"({"error": 500})"),
    Exhibit("server-still-working", "veteran", {Hurried(KeepWaiting), Wait(1)}).DeadEnd(),
    Answered("server-maintenance-soon", R"({"error": 601, "timeEnd": 250})"),
    Answered("server-maintenance", R"({"error": 600})"),
    Answered("server-update-needed", R"({"error": 602})").DeadEnd(),
    Shown("server-ban", BanPlayer).DeadEnd(),
    Exhibit("help-as-screen", "veteran",
            {"UIMainMenu/communication", "UICommunicationPanel/forum", "UIForum/gameRules"}),
    Exhibit("footer-badges", "clan-leader", {HearTheClanTalk}),
    Exhibit("hint-gold", "veteran", {"CommonPanelHeader/gold"}),
    // These lie over the menu for a few seconds.
    Shown("hint-energy", OfferEnergy).Allowing("by Bubble"),
    Shown("notification-quest", WonInTheArena(4)).Allowing("by Panels/CommonGameNotification"),
    Exhibit("notification-progress", "veteran", {Hurried(WonInTheArena(1)), Wait(1.5)})
        .Allowing("by Panels/CommonGameNotification"),
    Exhibit("notification-clan", "clan-leader", {HearFromTheClan}).Allowing("by Panels/CommonGameNotification"),
    Shown("new-level", NewLevel({.energy = 30, .gold = 25, .trainExp = 140})),
    Exhibit("simple-reward", "veteran",
            {[] { StateMachine::SetState(GameState::RewardResourcesSimple); }, ShowThreeAmounts, Wait(1)}),
    Exhibit("rate-game", "veteran", {BeInLeague20, "UIMainMenu/arena_btn"}),
    Exhibit("rate-game-review", "veteran", {BeInLeague20, "UIMainMenu/arena_btn", "UIRateGame/star2"}),
    Exhibit("test-panel", "veteran", {"testPanel/open", "to_test", Hurried("UITestPanel/next"), Wait(0.4)}),
    Exhibit("debug-overlays", "admin",
            {"CommonPanelHeader/button_settings", "admin_btn", ScrollTo("admin_mode_toggle"), "admin_mode_toggle",
             ScrollTo("showLogsToggle"), "showLogsToggle", ScrollTo("sceneMonitor"), "sceneMonitor", Back(),
             "UIMainMenu/arena_btn", "CommonPanelFooter_v05/sectors2"}),
    Shown("debug-sign-in", ShowSignInLog),
};

}  // namespace
}  // namespace gallery
