#include "gallery/Exhibit.h"
#include "practice/company/Company.h"
#include "profile/ProfileRequest.h"

namespace gallery {
namespace {

constexpr const char *kOwn = "CommonPanelHeader/avatar_sprite", *kRating = "UIMainMenu/rating";

void LookAtALegend(HeadlessGame& game) { ProfileRequest::Open(practice::CompanyOf(game.Practice()).front()); }

void LookAtABannedPlayer(HeadlessGame& game) {
  std::int64_t id = game.Other("offender").id;
  game.Other("hero").Ask("/api/moder/ban", {{"userId", std::to_string(id)}, {"hours", "48"}, {"reason", "Spam"}});
  ProfileRequest::Open(id);
}

// Some of the players and clans in these pictures have Russian names.
const Room room{
    Exhibit("profile", "veteran", {kOwn}),
    Exhibit("profile-status", "veteran", {kOwn, "statusLine"}),
    Exhibit("profile-deck", "veteran", {kOwn, "innerMenu/deck"}),
    Exhibit("profile-trophies", "veteran", {kOwn, "UIProfile/trophies"}),
    Exhibit("profile-legend", "veteran", {LookAtALegend}).Allowing("Russian"),
    Exhibit("profile-legend-trophies", "veteran", {LookAtALegend, "UIProfile/trophies"}).Allowing("Russian"),
    Exhibit("profile-banned", "moderator", {LookAtABannedPlayer}),
    Exhibit("profile-clanmate", "clan-leader", {"CommonPanelFooter_v05/sectors4", "right_menu/buttons3", "member7"})
        .Allowing("Russian"),
    Exhibit("rating-cards", "veteran", {kRating}).Allowing("Russian"),
    Exhibit("rating-arena", "veteran", {kRating, "topTabs/tabs0"}).Allowing("Russian"),
    Exhibit("rating-clans", "clan-leader", {kRating, "topTabs/tabs2", "bottomTabs/tabs0"}).Allowing("Russian"),
    Exhibit("rating-season", "veteran", {"UIMainMenu/arena_btn", "top_btn", Wait(1)}).Allowing("Russian"),
};

}  // namespace
}  // namespace gallery
