#include "data/Player.h"
#include "gallery/Exhibit.h"
#include "profile/ratings/TopLists.h"
#include "profile/ratings/UIEventRating.h"
#include "shell/StateMachine.h"

namespace gallery {
namespace {

constexpr const char *kOwn = "CommonPanelHeader/avatar_sprite", *kRating = "UIMainMenu/rating";

void ShowEventRating() {
  Ref<UIEventRating> screen = PanelOf<UIEventRating>();
  screen->Reset();
  screen->title->SetTerm("Рейтинг");
  screen->valueTitle->SetTerm("Награда");
  screen->bottomButtonValueIcon->SetArt(UIEventRating::heartIcon);
  UIEventRating::requestsAddres = "valentineRating";
  UIEventRating::PanelData page;
  for (int place = 1; place <= UIEventRating::limit; ++place) {
    JSONObject row = JSONObject().Add("id", place).Add("name", "Isolde").Add("avatarId", place);
    page.ratingList.emplace_back(std::make_shared<ValentineRatingUser>())
        ->SetJson(row.Add("userId", place == 4 ? Player::id : 900 + place).Add("hearts", 5000 / place));
  }
  screen->Set(page);
  StateMachine::SetState(GameState::RatingHalloween);
}

void ShowPromisedRewards(HeadlessGame& game) {
  Object& sheet = game.Root().AddChild("promised");
  sheet.Add<Panel>().depth = 50;
  auto& table = sheet.Add<UIPromisedRatingRewards>();
  table.Set("#", "+", {{"icons/place-1", "1", "icons/gold", "500"}, {"", "4 - 10", "icons/gold", "50"}});
  table.ScrollToTop();
}

// Some of the players and clans in these pictures have Russian names.
const Room room{
    Exhibit("profile", "veteran", {kOwn}),
    Exhibit("profile-status", "veteran", {kOwn, "statusLine"}),
    Exhibit("profile-deck", "veteran", {kOwn, "innerMenu/deck"}),
    Exhibit("profile-trophies", "veteran", {kOwn, "UIProfile/trophies"}),
    Exhibit("profile-clanmate", "clan-leader", {"CommonPanelFooter_v05/sectors4", "right_menu/buttons3", "member7"})
        .Allowing("Russian"),
    Exhibit("rating-cards", "veteran", {kRating}).Allowing("Russian"),
    Exhibit("rating-arena", "veteran", {kRating, "topTabs/tabs0"}).Allowing("Russian"),
    Exhibit("rating-clans", "clan-leader", {kRating, "topTabs/tabs2", "bottomTabs/tabs0"}).Allowing("Russian"),
    Exhibit("rating-season", "veteran", {"UIMainMenu/arena_btn", "top_btn", Wait(1)}).Allowing("Russian"),
    Exhibit("rating-event", "veteran", {ShowEventRating}),
    Exhibit("rating-promised", "veteran", {ShowPromisedRewards}).Allowing("by promised/"),  // it lies on the menu
};

}  // namespace
}  // namespace gallery
