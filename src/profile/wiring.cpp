/*
 * Announces the profile and rating panels to the panel pool and fills the hooks through which the
 * HUD, links in texts and the network code reach them. One function that requests a profile by id
 * serves both the HUD and the links.
 */
#include "profile/wiring.h"

#include "app/hud/Hooks.h"
#include "net/Hooks.h"
#include "net/Queue.h"
#include "profile/ProfileRequest.h"
#include "profile/ratings/TopLists.h"
#include "profile/ratings/UIEventRating.h"
#include "profile/ratings/UIRating.h"
#include "profile/screen/ProfileLists.h"
#include "profile/screen/UIProfile.h"
#include "shell/StateMachine.h"
#include "ui/text/LocalURL.h"

void WireProfile() {
  PanelPool::Announce<UIProfile>();
  PanelPool::Announce<UIProfileCardColl>();
  PanelPool::Announce<UIProfileTrophyColl>();
  PanelPool::Announce<UIRating>();
  PanelPool::Announce<UIRatingTournament>();
  PanelPool::Announce<UIEventRating>();

  auto show = [](std::int64_t id) { RequestOf<ProfileRequest>()->Send(id); };
  HudHooks::screens.profile = show;
  LocalURL::calls.player = show;
  NetHooks::answers.trophies = UIProfileTrophyColl::SetTrophiesData;
  NetHooks::refusals.allowClanInvite = [] {
    // The refusal may arrive when no profile panel is built; then there is no button to enable.
    if (auto screen = BuiltPanelOf<UIProfile>()) screen->clan_tools->SetDisableInvite(false);
  };
}
