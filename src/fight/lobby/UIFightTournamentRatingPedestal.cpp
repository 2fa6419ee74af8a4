/*
 * Passes the tapped place's player id on to the profile request.
 */
#include "fight/lobby/UIFightTournamentRatingPedestal.h"

#include "profile/ProfileRequest.h"

void UIFightTournamentRatingPedestal::OpenProfile(std::int64_t id) { ProfileRequest::OnTap(id); }
