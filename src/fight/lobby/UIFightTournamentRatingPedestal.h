#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/layout/Fields.h"
#include "fight/lobby/TournamentRatingPlayer.h"

/// The three best of a rating; a tap on one opens that player's profile. The lobbies keep it hidden.
class UIFightTournamentRatingPedestal : public Component {
public:
  Ref<Object> particles;
  FIELDS(UIFightTournamentRatingPedestal, particles, OnPlayer1, OnPlayer2, OnPlayer3)

  std::array<std::int64_t, 3> places{};  // player ids; 0: nobody

  void Set(const std::vector<TournamentRatingPlayer>&) { SetActive(false); }
  void SetParticlesActive(bool state) { particles->SetActive(state); }
  void OnPlayer1() { OpenProfile(places[0]); }
  void OnPlayer2() { OpenProfile(places[1]); }
  void OnPlayer3() { OpenProfile(places[2]); }

private:
  static void OpenProfile(std::int64_t id);
};
