#include "fight/lobby/UIFightTournamentRatingPedestal.h"

#include "profile/ProfileRequest.h"
#include "shell/AudioManager.h"

void UIFightTournamentRatingPedestal::OpenProfile(std::int64_t id) {
  if (id == 0) return;
  PlayClick();
  ProfileRequest::Open(id);
}
