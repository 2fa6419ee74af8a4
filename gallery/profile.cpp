/*
 * Shows the player's own profile, those of others and the ratings from which some of them are
 * reached. Paths used more than once are kept as constants, and ToABannedPlayer builds its way by
 * changing one that already exists.
 */
#include "gallery/Ways.h"

namespace gallery {
namespace {

constexpr const char *kOwn = "CommonPanelHeader/avatar_sprite", *kRating = "UIMainMenu/rating";
constexpr const char* kLegend = "UIRating/place5";
// Built when the program starts, in the order of the file, so it has to stay above room, which
// copies its steps.
const Steps kClanmate{"CommonPanelFooter_v05/sectors4", "right_menu/buttons3", "member7"};

/// He is banned between his word and the tap on his name.
Steps ToABannedPlayer() {
  Steps way = ToOffender();
  // Goes in before the last step: a way of a, b and c becomes a, b, ban, c. The way must therefore
  // not be empty.
  way.insert(way.end() - 1, [](HeadlessGame& game) {
    // The id is looked up when the step runs, because there is no game yet while the way is being
    // built.
    std::string id = std::to_string(game.Other("offender").id);
    game.Other("hero").Ask("/api/moder/ban", {{"userId", id}, {"hours", "48"}, {"reason", "Spam"}});
  });
  return way;
}

// Some of the players and clans in these pictures have Russian names.
const Room room{
    Exhibit("profile", "veteran",
            {kOwn, "statusLine", Type("statusInput", "Four cards, one banner"), "statusMenu/change"}),
    Exhibit("profile-status", "veteran", {kOwn, "statusLine", Type("statusInput", "Four cards, one")}),
    Exhibit("profile-deck", "veteran", {kOwn, "innerMenu/deck"}),
    Exhibit("profile-trophies", "veteran", {kOwn, "UIProfile/trophies"}),
    Exhibit("profile-legend", "veteran", {kRating, kLegend}).Allowing("Russian"),
    Exhibit("profile-legend-trophies", "veteran", {kRating, kLegend, "UIProfile/trophies"}).Allowing("Russian"),
    Exhibit("profile-banned", "moderator", ToABannedPlayer()),
    Exhibit("profile-clanmate", "clan-leader", kClanmate).Allowing("Russian"),
    Exhibit("profile-clanmates-spells", "clan-leader", kClanmate + Steps{"UIProfile/spells"}).Allowing("Russian"),
    Exhibit("rating-cards", "veteran", {kRating}).Allowing("Russian"),
    Exhibit("rating-arena", "veteran", {kRating, "topTabs/tabs0"}).Allowing("Russian"),
    Exhibit("rating-clans", "clan-leader", {kRating, "topTabs/tabs2", "bottomTabs/tabs0"}).Allowing("Russian"),
    Exhibit("rating-season", "veteran", {"UIMainMenu/arena_btn", "top_btn", Wait(1)}).Allowing("Russian"),
};

}  // namespace
}  // namespace gallery
