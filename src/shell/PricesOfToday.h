#pragma once

#include "base/Json.h"
#include "engine/scene/Countdown.h"

/// Some offers of the day lower prices outside the shop: of raids, upgrades and energy. Those are told without an end,
/// so who shows them keeps one of these from each answer, and asks for new prices when the offers are over.
class PricesOfToday {
public:
  /// With each main state.
  static void SetOffers(const JSONArray& offers);
  /// The offers are over, and what the server sells now isn't known yet.
  static bool AreChanging() { return offersToldAt < end && end <= Clock::Real(); }

  bool AreOver() const { return toldAt < end && end <= Clock::Real(); }
  /// Once they are over, and again after a while, as the answer may not come.
  bool MustBeAsked() { return AreOver() && nextQuestion.Every(5); }

private:
  // By the engine's clock.
  static inline double end = 0;  // of the first such offer
  static inline double offersToldAt = 0;

  double toldAt = Clock::Real();
  Countdown nextQuestion;
};
