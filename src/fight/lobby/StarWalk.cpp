/*
 * Replays a fight's result on the stars, one after another, with waits matched to the animations
 * it starts. It expects the league from before the fight to be drawn already, and uses setStars,
 * through LeagueChanging, when the league itself changes. A lower id is a higher league, and 0 is
 * the legend, which has no stars to light.
 */
#include "fight/lobby/StarWalk.h"

#include <algorithm>

#include "base/Format.h"
#include "base/SafeMath.h"
#include "fight/lobby/LeagueChanging.h"
#include "fight/lobby/StarsIllumination.h"
#include "shell/SaveManager.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

Task<> StarWalk::AfterVictory(League before, League now) const {
  bool rises = before.id > now.id;
  for (int* number : {&before.stars_max, &now.stars}) *number = std::clamp<int>(*number, 0, stars.size());
  // With 3 stars in the old league and 1 in the new, this is 4 steps: 0 to 2 gleam in the old
  // league, and step 3 changes it and lights star 0.
  int count = rises ? before.stars_max + now.stars : now.stars;
  for (int i = 0; i < count; ++i) {
    bool isInNewLeague = rises && i >= before.stars_max;
    if (rises && i == before.stars_max) {
      changing->ChangeUp([walk = *this, empty = now]() mutable {
        empty.stars = 0;
        if (empty.id == 0) walk.changing->JustShowRating();
        if (empty.id == 0 && walk.onNewLegend) walk.onNewLegend();
        walk.setStars(empty);
      });
      // Longer than the half second before the action runs, so the new league's empty stars are in
      // place.
      co_await Seconds{0.6};
    }
    std::size_t star = isInNewLeague ? i - before.stars_max : i;
    if (now.id == 0 && isInNewLeague) co_return;
    if (star >= stars.size()) continue;
    bool isHeld = stars[star]->star_gold->IsActive();
    if (isHeld) stars[star]->PlayHalfEmission();
    else stars[star]->PlayNewStar();
    co_await Seconds{isHeld ? 0.3 : 0.4};
  }
}

Task<> StarWalk::AfterDefeat(League before, League now) const {
  if (before.id == now.id && before.stars == now.stars) co_return;
  if (!SaveManager::IsTutorialDone(SaveManager::Keys::NowYouLoseYourStarsDone)) {
    std::string hint = Format(Loc::Get("Теперь при проигрыше вы теряете 1 звезду"), "[img=30]#STAR#[/img]");
    Bubble::SetWidthBB(480);
    Bubble::Set(hintPlace, Bubble::PrepareBBstring(hint), 5, Bubble::DownRight, {0, 50});
    SaveManager::SetTutorialDone(SaveManager::Keys::NowYouLoseYourStarsDone);
  }
  auto remove = [this](int star) {
    if (star >= 0 && star < static_cast<int>(stars.size())) stars[star]->PlayRemoveStar();
  };
  if (before.stars > 0) {
    remove(before.stars - 1);
    co_await Seconds{0.5};
    co_return;
  }
  co_await Seconds{0.5};
  changing->ChangeDown([setStars = setStars, full = now]() mutable {
    full.stars = full.stars_max;
    setStars(full);
  });
  co_await Seconds{1};
  // The lower league was drawn full during the wait above; with 3 stars the one at index 2 goes.
  remove(SafeSub(now.stars_max, 1));
  co_await Seconds{1};
}
