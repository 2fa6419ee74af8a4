/*
 * Decides which odd results of the trial play are excused, by looking texts up in four fixed
 * tables. Three lookups ask whether an entry's fragment occurs in a text that describes a
 * difference, a row of taps or a hasty tap, so the entries depend on the exact wording of those
 * texts. The fourth finds a request by its whole path and hands back the entry itself. Nothing
 * changes at run time, so the order of calls doesn't matter. A short fragment excuses more than a
 * long one, for whatever contains it is let through.
 */
#include "gallery/program/Meant.h"

#include <algorithm>

namespace gallery {
namespace {

/// What a slow line may change on the screen or on the server, by a part of its name, and why it is meant to be so;
/// where a state stands, only there.
constexpr struct {
  // An empty `state` lets the entry hold in all states. The lookup doesn't read `reason`; it is
  // there for whoever edits the list.
  std::string_view part, reason, state = {};
} kMeant[] = {
    {"screen Panels/UISavePlayer/window/object/", "the offered avatars are drawn by lot"},
    {"/uiPumpkin", "the others in a ranking go on collecting"},
    {"screen Panels/UIGoblinsStagedRating/widget/EventRating/", "the same"},
    {"screen Panels/UIGoblinsMainScreen/wave/progress/goblinsLeft", "the others fight on"},
    {"screen Panels/UISupportService/TicketList/VUL/entry/",
     "the list tells of the letter that was sent on the way to it", "Support"},
    {"screen Panels/UINewYearTree/progressBar/progressLabel", "the others go on decorating"},
    {"screen Panels/CommonPanelHeader/headerResources/",
     "it counts up after a gain; whether it is right is compared with the server"},
    {"screen Panels/UIFight/", "a fight goes on behind what is read", "CardInfoFromFight"},
    {"screen Panels/UIFight/", "the same", "FightLog"},
    {"screen Panels/UIFightLog/", "the same", "FightLog"},
    {"screen Panels/UICardSelectionCommon/container/item/", "the card is chosen behind the one that is looked at",
     "CardInfoFromFight"},
    {"screen Panels/UIProfile/window/object/my_scroll_view/clan/", "a promotion and a look at the profile, both done",
     "Profile"},
    {"screen Panels/UIFightTournament/camera/panel/locker/locker_blocked/locker_number", "it counts down"},
    {"screen Panels/UIBigCardInfo/cards_root_tween/previous/", "the neighbours wait beyond the edges", "CardInfo"},
    {"screen Panels/UIRaid/simulation/", "a raid's squad fights on by itself"},
    {"screen Panels/UIRating/scrollView/", "a list that was thrown glides on behind the profile", "Profile"},
    {"server SocialReward.taken", "the settings ask for it in passing, and the server then notes that it wasn't taken"},
};

// The third value is `isSilent`. Where it is left out it is false, as for the two squad requests,
// whose failure the player is told.
constexpr TriedOnce kTriedOnce[] = {
    {"/api/main/set_deck", "a squad that is saved again later could undo a newer one"},
    {"/api/main/update_deck", "the same"},
    {"/api/main/trackTutorStep",
     "the phone keeps the stage of a lesson that is reported with it, and the next stage tells the server", true},
    {"/api/main/skipTutorial", "only testers skip lessons; another phone offers them, and the skipping, once more",
     true},
    {"/api/main/setNotNew", "a card that is marked as new once more loses the mark with the next look at it", true},
};

/// Where taps may end on a slow line only, or on one that breaks.
constexpr struct {
  // `taps` is a piece of the description of the taps, often across ", 0.35 s later", so it ties
  // two taps in their order. If the wording or the delay changes there, these entries no longer
  // match.
  std::string_view taps, state, reason;
} kMeantEndings[] = {
    {"/reward_object/green_btn, 0.35 s later", "RewardTemp",
     "a league's reward shows itself when its row has been closed"},
    {"UIPresent/window/sprite/TakeGoldButton, 0.35 s later UIPresent/window/close", "MainMenu",
     "the day's gold is taken, though its window was closed"},
    {"UIItemGemCombineTimer/", "ItemGemDetailed", "a finished gem shows itself when its timer has been left"},
    {"UIFriendlyFight/window/submit, 0.35 s later the back key", "CommunicationPanel",
     "who leaves the chat isn't asked about a challenge that hasn't arrived there"},
    {"/sectors0, 0.35 s later UILanguageChange/window/list/languages", "Shop",
     "the shop opens in the language that was chosen on the way to it"},
    {"the back key, 0.35 s later UISupportService/SupportDialog/back", "CommunicationPanel",
     "the ticket is shrinking away when its button is tapped: these are two steps back"},
    {"0.35 s later UIClanWar/button_bottom_block/rewardObject", "ClanWarResult",
     "the reward waits there for who has left the war's screen"},
    {"/dialog_wait/leave, 0.35 s later", "MainMenu", "who has withdrawn and left sees the sign-up's time again"},
    {"(asks /api/pvp/close), 8 s without a line", "MainMenu",
     "a search or a fight can be left though the server doesn't hear of it"},
    {"CommonPanelHeader/big_version/avatar_sprite (asks /api/profile/view)", "ChampionshipRewardPanel",
     "the same touch has sent the winnings on their way, and after them comes the table"},
    {"CommonPanelHeader/big_version/avatar_sprite, 0.35 s later CommonPanelHeader/headerResources/", "Profile",
     "the same, and the profile that comes last lies over that table"},
    {"dragged to UIRating/scrollView/", "Rating", "a list that was thrown stops at the last row that has come"},
};

/// What a finger that goes on tapping may do, though it has had no time to look.
constexpr struct {
  // `control` may be a piece of a path or of what a button has said. "UITutorial/" thus covers all
  // controls below that panel.
  std::string_view control, reason;
} kMeantHaste[] = {
    {"UIDialogLeaveClan/mainPanel/btn_yes", "who taps \"Yes\" while it counts down wants nothing else"},
    {"has said \"+", "the staff's steps up and down are tapped as quickly as one likes"},
    {"has said \"−", "the same"},
    {"UIQuests/missions/moderMissions/objects", "the same, of a mission's count"},
    {"UITutorial/", "a lesson lets the player do nothing but what it asks for"},
    {"UIFightWait_v02/camera/panel/locker/button still waits", "an opponent is found sooner or later"},
};

}  // namespace

// `name` comes with its prefix, "screen" or "server", and `state` is the name of the state in
// which the difference was seen.
bool MayDiffer(std::string_view name, std::string_view state) {
  return std::ranges::any_of(kMeant, [&](const auto& entry) {
    // Both conditions must hold within one entry, so a part that is meant in two states stands in
    // the list twice. A name below "screen Panels/UIFight/" may differ in "FightLog" and in
    // "CardInfoFromFight", but not in "MainMenu". As the part may lie anywhere in the name, a
    // number added at its end, such as " (2)", does no harm.
    return name.find(entry.part) != name.npos && (entry.state.empty() || entry.state == state);
  });
}

// The state must be equal as a whole, while the taps need only contain the entry's piece. The same
// taps that end in another state are not excused.
bool MayEndIn(std::string_view state, std::string_view taps) {
  return std::ranges::any_of(
      kMeantEndings, [&](const auto& entry) { return taps.find(entry.taps) != taps.npos && entry.state == state; });
}

// An empty text contains none of the controls and gives false, so the caller has to ask first
// whether there was haste at all, as GoOnTapping does.
bool MayBeHasty(std::string_view haste) {
  return std::ranges::any_of(kMeantHaste, [&](const auto& entry) { return haste.find(entry.control) != haste.npos; });
}

// The pointer leads into the constant table, so it stays valid and must not be deleted. Null means
// that the request isn't listed.
const TriedOnce* FindTriedOnce(std::string_view operation) {
  // The whole path is compared here, not a piece of it: "/api/main/set_deck" with something
  // appended would not be found.
  auto found = std::ranges::find(kTriedOnce, operation, &TriedOnce::operation);
  return found == std::end(kTriedOnce) ? nullptr : found;
}

}  // namespace gallery
