#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "data/RewardCommon.h"
#include "fight/lobby/TournamentRatingPlayer.h"

struct RewardCard;

/// The tournament as one answer told of it. Moments are Unix seconds of the server.
struct TournamentData {
  int honor = 0, win_streak = 0;
  int tournamentType = 0;
  std::string rules_text;
  int level = 0, evolution = 0, quality = 0;  // what cards are lowered to
  int live = 0, live_max = 3;
  std::int64_t start = 0, end = 0, startPrev = 0, endPrev = 0, start_today = 0, end_today = 0;
  bool started = false;  // the gate is open now

  int factor = 0;  // of the chest; 0: none yet
  int chest_honor_cur = 0, chest_honor_goal = 0;
  int card_exp = 0, card_count = 0;
  bool has_reward = false;
  JSONObject reward_json;
  int count_reward = 0;  // picks left
  std::vector<std::shared_ptr<RewardCard>> drop_cards;
  std::optional<CardBack> rewardCardBack;

  std::vector<TournamentRatingPlayer> rating_list;
  int bestsCount = 0;
  bool animated = false;  // what has changed may be shown changing

  /// How far the chest is filled toward its next step, 0 to 1.
  float ChestFill() const;
  /// The place in the tournament that has filled the chest, and what it has brought; empty without one.
  std::string PrizeText() const;

  /// The latest; `UIFightTournament::panel_data` is another name for it.
  static TournamentData current;
};

inline TournamentData TournamentData::current;
