#include "fight/lobby/UIFightTournamentRatingPedestal.h"

#include "shell/AudioManager.h"
#include "profile/ProfileRequest.h"

void UIFightTournamentRatingPedestal::OpenProfile(std::int64_t id) {
  if (id == 0) return;
  PlayClick();
  ProfileRequest::Open(id);
}
