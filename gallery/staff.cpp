/*
 * Sets out what the staff sees: the page about another player, the extra controls on ordinary
 * screens, the admin panel and the test benches. The exhibits start from a save with the right
 * rank, or use Promote when the scene needs another save. Steps that change the world, such as
 * punishments and new colleagues, run before the page that shows them is opened. The benches stand
 * apart: Alone clears the screen of panels and opens just the bench.
 */
#include "gallery/Ways.h"
#include "harness/Problems.h"
#include "harness/WarPath.h"
#include "practice/Game.h"
#include "practice/Player.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "staff/workbench/EffectBench.h"
#include "staff/workbench/ToolkitBench.h"

namespace gallery {
namespace {

constexpr const char *kAdmin = "admin", *kClanAdmin = "clan-admin";
constexpr const char *kCardsTab = "CommonPanelFooter_v05/sectors1", *kBagTab = "CommonPanelFooter_v05/sectors3",
                     *kClanTab = "CommonPanelFooter_v05/sectors4", *kGear = "CommonPanelHeader/button_settings";
// Two doors: kPage is on another player's profile and so follows ToOffender, while kPanel is in
// the settings and follows kGear.
constexpr const char *kPage = "UIProfile/blockButton", *kPanel = "UIMainMenuSettings/admin_btn";

// Raises the player of any save to administrator. The tournament and war scenes need their own
// saves, so the rank is given there as the first step, before a screen is opened.
void Promote(HeadlessGame& game) { game.Me().rank = practice::Rank::Administrator; }

// Leaves three entries in the offender's history: a short ban, its lifting and a second ban. The
// order matters, since there must be a ban to lift, and the last call leaves him punished.
void PunishOffender(HeadlessGame& game) {
  OtherPlayer me = game.Other("hero");
  std::string id = std::to_string(game.Other("offender").id);
  me.Ask("/api/moder/ban", {{"userId", id}, {"hours", "2"}, {"reason", "Spam"}});
  // The reason is a long one, so the history also shows a text that doesn't fit a short line.
  me.Ask("/api/moder/unBan",
         {{"userId", id}, {"reason", "He is sorry, and has promised three times never to do it again"}});
  // A million hours is about 114 years, in effect for ever, and it puts a large number into the
  // row. This ban also asks for silence.
  me.Ask("/api/moder/ban", {{"userId", id}, {"hours", "1000000"}, {"silence", "True"}, {"reason", "Spam again"}});
}

// Gives the list of moderators three names. The avatar goes up before it is used, so they get 5, 6
// and 7.
void HireColleagues(HeadlessGame& game) {
  int avatar = 4;
  for (const char* name : {"Warden", "Isolde", "Brannagh"}) {
    practice::Player& colleague = *game.Practice().PlayerById(game.NewPlayer("moderator").id);
    colleague.name = name;
    colleague.avatarId = ++avatar;
    // Colleagues take the player's language, so that they belong to the same part of the game as
    // the one who looks at the list.
    colleague.language = game.Me().language;
  }
}

// Sends the offender into a fight with a bot, by his own request to the server and not through the
// screen.
void SendOffenderToTheArena(HeadlessGame& game) { game.Other("offender").Ask("/api/pvp/join", {{"bot", "1"}}); }

/// A bench, with nothing of the game around it.
template <class Bench>
Step Alone() {
  // The panels are put away before the bench is opened; the other way round, the bench would be
  // put away with them.
  return [](HeadlessGame& game) {
    StateMachine::PanelPool()->DeactivateAll();
    game.Open<Bench>();
  };
}

// The same page is shown to a moderator and to an administrator, so the two can be compared.
// PunishOffender stands between reaching the offender and opening the page, which then has a
// history to show. For the fight, the offender joins the arena just before the administrator logs
// in as him, and the wait of 8 gives the game time to load. The blocked player has no way on, so
// that exhibit runs from the launch and just waits.
const Room desk{
    Exhibit("staff-page", "moderator", ToOffender() + Steps{kPage}),
    Exhibit("staff-page-admin", kAdmin, ToOffender() + Steps{PunishOffender, kPage}),
    Exhibit("staff-grants", kAdmin, ToOffender() + Steps{kPage, ScrollTo("UIBanUser/giveLife")}),
    Exhibit("staff-accounts", kAdmin, ToOffender() + Steps{kPage, ScrollTo("UIBanUser/login")}),
    Exhibit("staff-premium", kAdmin,
            ToOffender() + Steps{kPage, ScrollTo("UIBanUser/givePremium"), Type("givePremiumReason_input", "Sorry"),
                                 "UIBanUser/givePremium"}),
    Exhibit("staff-history", kAdmin, ToOffender() + Steps{PunishOffender, kPage, "UIBanUser/history"}),
    Exhibit("staff-history-empty", kAdmin, ToOffender() + Steps{kPage, "UIBanUser/historyModer"}),
    Exhibit("staff-acting", kAdmin, ToOffender() + Steps{kPage, ScrollTo("UIBanUser/login"), "UIBanUser/login"}),
    Exhibit(
        "staff-acting-fight", kAdmin,
        ToOffender() + Steps{kPage, ScrollTo("UIBanUser/login"), SendOffenderToTheArena, "UIBanUser/login", Wait(8)})
        .Allowing("Russian"),  // the opponent's name
    Exhibit("staff-list", "moderator",
            {HireColleagues, "UIMainMenu/communication", "UICommunicationPanel/forum", "UIForum/moderators"}),
    Exhibit("staff-restore", kAdmin, {"UIMainMenu/communication", "RestoreButton"}),
    Exhibit("staff-blocked", "blocked", {Wait(8)}).DeadEnd().FromLaunch(),
};

// Ordinary screens opened by staff, to show the controls that are added to them. The war scenes
// depend on their order: camp, signing up, lobby, fight, result, and then sleeping until the war
// is over. A step left out would leave the next one without its screen.
const Room controls{
    Exhibit("staff-card", kAdmin, {kCardsTab, "slot1/my_button"}),
    Exhibit("staff-card-picker", kAdmin, {kCardsTab, "UICardColl/ModerButton/objects"}),
    Exhibit("staff-spells", kAdmin, {kCardsTab, "UICardColl/spellBook"}),
    Exhibit("staff-card-backs", kAdmin, {kGear, "UIMainMenuSettings/buttons2", "cardBack_btn"}),
    Exhibit("staff-items", kAdmin, {kBagTab}),
    Exhibit("staff-amount", kAdmin, {kBagTab, "UIItems/buttons3", "moderItems/objects"}),
    Exhibit("staff-quests", kAdmin, {"UIMainMenu/quest_btn", "UIQuests/daily", "UIQuests/task2/fold"})
        .Allowing("control covered"),  // the row, by its unfolded input
    Exhibit("staff-missions", kAdmin, {"UIMainMenu/quest_btn", "UIQuests/missionButton", "UIQuests/items1/fold"}),
    Exhibit("staff-arena", kAdmin, {"UIMainMenu/arena_btn"}),
    Exhibit("staff-tournament", "tournament", {Promote, "UIMainMenu/tournament"}),
    Exhibit("staff-championship", kAdmin, {"UIMainMenu/championship"}),
    Exhibit("staff-war", "clan-war", {Promote, WarPath::OpenCamp}).Allowing("Russian"),  // the name of a clan
    Exhibit("staff-war-results", "clan-war",
            {Promote, WarPath::OpenCamp, WarPath::SignUp, WarPath::ToLobby, WarPath::ToFight,
             [](HeadlessGame& game) { WarPath::EndFight(game, true); }, WarPath::TakeResult, WarPath::SleepThroughWar,
             "prestigePanel/positionToggle"})
        .Allowing("Russian"),
    Exhibit("staff-clan", kClanAdmin, {kClanTab}),
    Exhibit("staff-clan-about", kClanAdmin, {kClanTab, "right_menu/buttons7"}),
    Exhibit("staff-clan-treasury", kClanAdmin, {kClanTab, "buildings/bank"}),
    Exhibit("staff-clan-members", kClanAdmin, {kClanTab, "right_menu/buttons3"}),
    Exhibit("staff-clan-tasks", kClanAdmin, {kClanTab, "right_menu/buttons1", "task2/fold"}),
};

// Raises the event itself with two made-up notices, so nothing has to be scheduled for real. The
// times are fixed and not taken from the clock, which keeps the log the same on each run.
void ScheduleNotices() {
  DateTime evening(2027, 3, 1, 19);
  EventList::NotificationUpdate.Raise({{NotificationData::Code::DailyGift, 1, evening, evening},
                                       {NotificationData::Code::EnergyRestored, 2, evening + 5400, evening}});
}

// The notices are raised after the log has been opened and before it is toggled, so it is there to
// hear the event.
const Room admin{
    Exhibit("admin-panel", kAdmin, {kGear, kPanel}),
    Exhibit("admin-cards", kAdmin, {kGear, kPanel, ScrollTo("giveCardParticles")}),
    Exhibit("admin-clock", kAdmin, {kGear, kPanel, ScrollTo("days7button")}),
    Exhibit("admin-notices", kAdmin,
            {kGear, kPanel, ScrollTo("showNotifLog"), "showNotifLog", ScheduleNotices, "logToggle"}),
    Exhibit("admin-card-back", kAdmin,
            {kGear, kPanel, ScrollTo("showCardBackChange"), "showCardBackChange", "cardButtons3"}),
};

// Benches need nothing from the player, so the veteran will do for all of them. Each is opened by
// Alone and then worked by its own buttons. In the effects bench the presses follow each other in
// a hurry, so the effects are still playing when the short wait of 0.3 ends.
const Room benches{
    Exhibit("bench-effects", "veteran",
            {Alone<TestEffectBench>(), "purchases", Hurried("TestEffectBench/shield"), Hurried("death"),
             Hurried("enchant"), Hurried("spray"), Hurried("sprayBack"), Wait(0.3)}),
    Exhibit("bench-attacks", "veteran",
            {Alone<TestUniqueAnimations>(), "TestUniqueAnimations/previous", Hurried("TestUniqueAnimations/card2"),
             Wait(0.2)})
        .DeadEnd(),
    Exhibit("bench-bindings", "veteran",
            {Alone<UIDataBindingTest>(), "randomize", "increment", "UIDataBindingTest/replace", "trigger"}),
    Exhibit("bench-form", "veteran", {Alone<CustomFormTest>()}),
    Exhibit("bench-stack", "veteran",
            {Alone<VerticalLayoutTest>(), Type("VerticalLayoutTest/Input", "1"), "VerticalLayoutTest/add",
             "VerticalLayoutTest/remove"})
        .DeadEnd(),
    Exhibit("bench-tabs", "veteran",
            {[] {
               // The bench writes these lines to the log as it works. They must be expected before
               // it is opened, or they would be counted as problems.
               for (const char* line : {"Tab selected", "Tab deselected", "Kek"}) Problems::Expect(line);
             },
             Alone<TestTabContent>(), "Tabs2/SelectTabButton"})
        .DeadEnd(),
};

}  // namespace
}  // namespace gallery
