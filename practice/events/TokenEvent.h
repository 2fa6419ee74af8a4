#pragma once

#include <string>
#include <vector>

#include "practice/Area.h"
#include "practice/Calendar.h"
#include "practice/profile/Ranking.h"

namespace practice {

/// What every event with tokens has: a balance and a total, a track of steps, and packs that tokens buy. A constant
/// announces one: `const TokenEvent valentine{"valentine", "hearts"};`.
///
/// Its name is that of its entry in the calendar and of its data file, which has "steps" and "packs" (see
/// data/valentine.json). Tokens come by `Grant`. When an occasion is over, steps that were reached and not claimed are
/// paid, and total and steps begin anew; tokens that were not spent stay.
class TokenEvent {
public:
  /// A second kind of token has no steps: `kNoTrack`.
  enum Track { kTrack, kNoTrack };
  TokenEvent(std::string name, std::string token, Track track = kTrack);
  ~TokenEvent();
  TokenEvent(const TokenEvent&) = delete;

  const std::string name;
  const std::string token;  // its key in rewards and answers

  Occasion When(Game& game) const { return OccasionOf(game, name); }
  /// Refuses the call unless the event is on.
  [[nodiscard]] bool IsOpenFor(Call& call) const;

  /// All that the player has got for this occasion, also what is spent.
  int Collected(const Player& player) const;
  [[nodiscard]] bool Spend(Call& call, int count) const;
  /// Adds the balance and the total: "hearts" and "heartsAll".
  void TellTokens(const Player& player, JSONObject& block) const;

  /// The track with its prizes. A step whose choice is still open counts as not received, so that it is asked for
  /// again; but not in the answer to its own claim, whose pick need not bring the track anew.
  JSONArray Steps(const Call& call) const;
  /// The same as bare thresholds that are "found" or not.
  JSONArray Milestones(const Player& player) const;
  bool HasReward(const Player& player) const;
  /// By "rewardId": the step's reward, or its open choice again. With a "cardId" above 0: takes that pick for the step.
  /// None when the call is refused.
  JSONObject Claim(Call& call) const;
  /// The same for events whose steps come by themselves: the first that waits; none, and no refusal, when none does.
  JSONObject ClaimNext(Call& call) const;

  /// For testers: every step can be claimed again.
  void ForgetClaims(Player& player) const;

  JSONArray Packs(Game& game) const;
  /// Sells the pack "packId". None when the call is refused.
  JSONObject Exchange(Call& call) const;

  /// For `Hooks::asTimePassesFor`, which this area fills for all events.
  static void RenewAll(Player& player);

private:
  struct Step;
  std::vector<Step> StepsOf(Game& game) const;
  std::string SourceOf(const Step& step) const;
  JSONObject OpenChoiceOf(const Player& player, const Step& step) const;
  bool IsReceived(const Player& player, const Step& step) const;
  bool Waits(const Player& player, const Step& step) const;
  JSONObject Take(Call& call, const Step& step) const;
  void PayUnclaimed(Player& player, int collected, const std::set<int>& claimed) const;

  const Track track;
};

/// Grants prizes as a track writes them, [{"rewardType": "GOLD", "gold": 10}], and gives the reward. Choices are
/// opened under `source`.
JSONObject GrantPrizes(Player& player, const JSONArray& prizes, const std::string& source);

/// The "rating" of an event: the page that is asked for, of these players with their score under `scoreKey`.
JSONArray EventRanking(Call& call, const std::vector<Ranked>& scores, const std::string& scoreKey);

}  // namespace practice
