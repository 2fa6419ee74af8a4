#include "fight/lobby/UIFightTournamentRatingPedestal.h"

#include "shell/AudioManager.h"
#include "ui/toolkit/hints/OpensLater.h"

void UIFightTournamentRatingPedestal::OpenProfile(std::int64_t id) {
  if (id == 0) return;
  PlayClick();
  QueueIfOpen("Player_Profile", LobbyHooks::calls.openProfile, id);
}
