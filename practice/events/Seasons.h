#pragma once

#include <functional>

#include "practice/events/TokenEvent.h"

namespace practice {

struct Result;
struct Reward;

/// Adds the tokens of every season that is on to what an arena fight brings.
void AddSeasonTokens(const Player& player, const Result& result, Reward& reward);

// What the seasons share.

/// Beginners have enough to learn.
bool KnowsEvents(const Player& player);
/// So many of the computer's players take part.
constexpr int kKeenCompany = 40;
/// What the one on this place among them, from 0, has reached by now: it grows until the first phase ends.
int CompanyScore(Game& game, const TokenEvent& season, int place);
int CompanyScoreAtTheEnd(Game& game, const TokenEvent& season, int place);
/// Answers with the ranking of the computer's players, and of all others whose score is above 0.
void TellSeasonRanking(Call& call, const TokenEvent& season, const std::string& scoreKey,
                       const std::function<int(const Player&)>& scoreOf);
/// Its dates, and whether a step waits.
JSONObject SeasonBlock(const Player& player, const TokenEvent& season);

extern const TokenEvent valentine, halloween, snowflakes;

}  // namespace practice
