/*
 * Builds one Room of Exhibits for the clan screens. Each has a name, a string for the state it
 * starts from and a list of steps, mostly paths to tap, walked from left to right. The lists share
 * no progress: a deeper screen repeats the whole way of the shallower one and adds to it. Nothing
 * else in the file refers to the Room, so constructing it is the whole effect.
 */
#include "gallery/Exhibit.h"

namespace gallery {
namespace {

// Opens each list here but that of clan-visited, which starts at the invitation. The clan exhibits
// of the forum spell out the same path by themselves.
constexpr const char* kClan = "CommonPanelFooter_v05/sectors4";
// Tabs that more than one exhibit opens. The tab of clan-notice, buttons6, is used once and stays
// in its list.
constexpr const char *kTasks = "right_menu/buttons1", *kMembers = "right_menu/buttons3",
                     *kRecruiting = "right_menu/buttons4", *kAbout = "right_menu/buttons7",
                     *kSettings = "right_menu/buttons8";
constexpr const char* kLeader = "clan-leader";

// Within a list the order matters: clan-task-refusal needs the tab before the task and the task's
// frame before the refusal. clan-settings and clan-settings-recruit walk the same steps and differ
// only in the starting state.
const Room room{
    Exhibit("clan-none", "veteran", {kClan}),
    Exhibit("clan-searching", "veteran", {kClan, "want_btn"}),
    Exhibit("clan-none-after-a-visit", "veteran",
            {kClan, "UIClanYouAreNotIn/rating", "UIRating/place1", "UIClanHeader/back", "UIRating/close"}),
    Exhibit("clan-founding", "veteran", {kClan, "UIClanYouAreNotIn/create"}),
    Exhibit("clan-visited", "clan-invited", {"clan_invite/peep"}),
    Exhibit("clan", kLeader, {kClan}),
    Exhibit("clan-about", kLeader, {kClan, kAbout}),
    Exhibit("clan-notice", kLeader, {kClan, "right_menu/buttons6"}),
    Exhibit("clan-treasury", kLeader, {kClan, "buildings/bank"}),
    Exhibit("clan-deposit", kLeader, {kClan, "buildings/bank", "btn_gold_sprs2"}),
    Exhibit("clan-building", kLeader, {kClan, "clan_unity"}),
    Exhibit("clan-building-plot", kLeader, {kClan, "buildings/altar"}),
    Exhibit("clan-citadel", kLeader, {kClan, "buildings/citadel"}),
    Exhibit("clan-citadel-seated", kLeader, {kClan, "buildings/citadel", "users3/plus_green_obj"}),
    Exhibit("clan-tasks", kLeader, {kClan, kTasks, "task1/takeButton"}),
    Exhibit("clan-task", kLeader, {kClan, kTasks, "task1/takeButton", "task1/frame"}),
    Exhibit("clan-task-refusal", kLeader, {kClan, kTasks, "task1/takeButton", "task1/frame", "buttonRefuse"}),
    Exhibit("clan-chest-levels", "clan-recruit", {kClan, "clanChest"}),
    Exhibit("clan-members", kLeader, {kClan, kMembers}),
    Exhibit("clan-member-menu", kLeader, {kClan, kMembers, "member5/edit"}),
    Exhibit("clan-applicants", kLeader, {kClan, kRecruiting}),
    Exhibit("clan-no-applicants", kLeader, {kClan, kRecruiting, "decline_btn"}),
    Exhibit("clan-free-players", kLeader, {kClan, kRecruiting, "UIClanRecruit/tab2"}),
    Exhibit("clan-history", kLeader, {kClan, kAbout, "UIClanAbout/buttons5"}),
    Exhibit("clan-statistics", kLeader, {kClan, kAbout, "UIClanAbout/buttons2", "earlier"}),
    Exhibit("clan-settings", kLeader, {kClan, kSettings}),
    Exhibit("clan-settings-recruit", "clan-recruit", {kClan, kSettings}),
    Exhibit("clan-name", kLeader, {kClan, kSettings, "clan_name_btn"}),
    // Each language has its own name.
    Exhibit("clan-language", kLeader, {kClan, kSettings, "clan_lang_btn"}).Allowing("Russian"),
    Exhibit("clan-description", kLeader, {kClan, kSettings, "clan_info_btn"}),
    Exhibit("clan-crest", kLeader, {kClan, kSettings, "clan_crest", "crestButtons6"}),
    Exhibit("clan-leaving", kLeader, {kClan, kSettings, "UIClanSettings/leave"}),
};

}  // namespace
}  // namespace gallery
