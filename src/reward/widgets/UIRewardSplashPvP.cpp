/*
 * Places the result panel, higher for a tournament, fills in result and rating, and leaves the
 * radiance active only after a victory.
 */
#include "reward/widgets/UIRewardSplashPvP.h"

#include "text/Counts.h"

void UIRewardSplashPvP::Show(bool is_victory) {
  object().position = {0, IsTournament() ? 110.f : 45.f};
  ShowResult(is_victory);
  legend_rating->SetText(FormatStringTool::ToStringWithSpaces(league_data_new.legend_rating));
  radiance->Restart();
  radiance->SetActive(is_victory);
}
