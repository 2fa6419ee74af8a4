// The Heart of Winter and Halloween, and what they share with the New Year.

#include "practice/events/Seasons.h"

#include <algorithm>

#include "practice/company/Company.h"
#include "practice/fight/Mode.h"
#include "practice/reward/Grant.h"

namespace practice {

// Each constructor call also enters the event in the list that TokenEvent::RenewAll walks, so a
// season declared here has its account renewed without further wiring.
const TokenEvent valentine{"valentine", "hearts"}, halloween{"halloween", "pumpkin"},
    snowflakes{"newYear", "snowflake"};

bool KnowsEvents(const Player& player) { return player.level >= 5; }

// Adds to what the reward already holds, and only in the phase called "open": an event can still
// be on after that phase, but fights then bring no more of its tokens. Giving up brings nothing,
// not even the tokens of a loss.
void AddSeasonTokens(const Player& player, const Result& result, Reward& reward) {
  if (!KnowsEvents(player) || result.gaveUp) return;
  for (const TokenEvent* season : {&valentine, &halloween, &snowflakes})
    if (season->When(*player.game).phase == "open")
      reward.tokens[season->token] +=
          player.game->Data(season->name).GetInt(result.won ? "tokensOfAWin" : "tokensOfALoss");
}

namespace {

// Zeal falls evenly with the place and counts squared. With a best of 1000 and half of the time
// passed, place 0 has 500, and place 20 has zeal 0.5 and so 1000 * 0.5 * 0.25 = 125. The place
// must stay below kKeenCompany: there zeal is 0, and beyond it the square would grow again.
int CompanyScoreAfter(Game& game, const TokenEvent& season, int place, double passed) {
  const double zeal = 1 - double(place) / kKeenCompany;
  return static_cast<int>(game.Data(season.name).GetInt("bestOfTheCompany") * passed * zeal * zeal);
}

}  // namespace

int CompanyScore(Game& game, const TokenEvent& season, int place) {
  const Occasion now = season.When(game);
  if (!now.isOn) return 0;
  // The share of the first phase that is over, from 0 to 1. In later phases it stays 1, so the
  // scores stand still while the event is on.
  const double passed = now.phase == "open" ? double(game.Time() - now.start) / double(now.phaseEnd - now.start) : 1;
  return CompanyScoreAfter(game, season, place, passed);
}

// Doesn't look at the calendar, so it still gives final scores when the occasion is over and
// CompanyScore gives 0.
int CompanyScoreAtTheEnd(Game& game, const TokenEvent& season, int place) {
  return CompanyScoreAfter(game, season, place, 1);
}

void TellSeasonRanking(Call& call, const TokenEvent& season, const std::string& scoreKey,
                       const std::function<int(const Player&)>& scoreOf) {
  const std::vector<Id> company = CompanyOf(call.game);
  std::vector<Ranked> scores;
  // The position in the company's list serves as the place, so the same players lead each time as
  // long as that list keeps its order.
  for (int place = 0; place < kKeenCompany && place < std::ssize(company); ++place)
    scores.push_back({{CompanyScore(call.game, season, place)}, company[place]});
  // The binary search needs the company sorted by id. Its members beyond the first kKeenCompany
  // are left out here too, so they don't appear in the ranking at all.
  for (const auto& [id, player] : call.game.Players())
    if (!std::ranges::binary_search(company, id)) scores.push_back({{scoreOf(player)}, id});
  std::erase_if(scores, [](const Ranked& one) { return one.strength[0] <= 0; });
  call.answer.Add("rating", EventRanking(call, scores, scoreKey));
}

JSONObject SeasonBlock(const Player& player, const TokenEvent& season) {
  const Occasion when = season.When(*player.game);
  JSONObject block = JSONObject().Add("start", when.start).Add("end", when.end);
  season.TellTokens(player, block);
  // Without the check of isOn, a step reached in an event that is over would be announced although
  // Claim refuses it.
  return block.Add("haveReward", when.isOn && season.HasReward(player));
}

namespace {

constexpr int kMostTokensAtOnce = 100'000'000;

// The event is a template argument, so each instance is a plain function for the table of paths,
// and the lambda needs no capture.
template <const TokenEvent& season>
void RankByTokens(Call& call) {
  TellSeasonRanking(call, season, season.token, [](const Player& player) { return season.Collected(player); });
}

// The Heart of Winter ------------------------------------------------------------------------------------------------

void TellValentine(Call& call, const JSONObject& reward = JSONObject::None()) {
  JSONObject block = SeasonBlock(call.player, valentine);
  // Steps gets the whole call because a step claimed by this very call is told as received.
  block.Add("heartsPacks", valentine.Packs(call.game)).Add("rewardHearts", valentine.Steps(call));
  if (reward) block.Add("reward", reward);
  call.answer.Add("valentine", block);
}

void OpenValentine(Call& call) {
  if (valentine.IsOpenFor(call)) TellValentine(call);
}

void ClaimValentineStep(Call& call) {
  if (JSONObject reward = valentine.Claim(call)) TellValentine(call, reward);
}

void ChangeHearts(Call& call) {
  JSONObject reward = valentine.Exchange(call);
  if (!reward) return;
  // The reward of an exchange stands beside the event's block, while that of a claimed step goes
  // inside it.
  call.answer.Add("reward", reward);
  TellValentine(call);
}

void GiveHearts(Call& call) {
  Grant(call.player, {.tokens = {{valentine.token, call.question.Number("hearts", 0, kMostTokensAtOnce)}}});
  TellValentine(call);
}

// Halloween ----------------------------------------------------------------------------------------------------------

void TellHalloween(Call& call, const JSONObject& reward = JSONObject::None()) {
  JSONObject block = SeasonBlock(call.player, halloween);
  block.Add("pumpkinPacks", halloween.Packs(call.game)).Add("rewardPumpkins", halloween.Milestones(call.player));
  if (reward) block.Add("reward", reward);
  call.answer.Add("halloween", block);
}

void OpenHalloween(Call& call) {
  JSONObject reward = halloween.ClaimNext(call);
  // No reward isn't a failure here: ClaimNext also gives none when no step waits, and then the
  // block is told without one. Only a refusal ends the answer.
  if (!call.refusal) TellHalloween(call, reward);
}

void ChangePumpkins(Call& call) {
  JSONObject reward = halloween.Exchange(call);
  if (!reward) return;
  call.answer.Add("reward", reward);
  TellHalloween(call);
}

void GivePumpkins(Call& call) {
  Grant(call.player, {.tokens = {{halloween.token, call.question.Number("pumpkins", 0, kMostTokensAtOnce)}}});
  TellHalloween(call);
}

void TellSeasons(Call& call) {
  if (!KnowsEvents(call.player)) return;
  // The main state gets only dates, tokens and the reward flag of this event; packs and steps come
  // when it is opened.
  if (valentine.When(call.game).isOn) call.answer.Add("valentine", SeasonBlock(call.player, valentine));
  if (halloween.When(call.game).isOn) TellHalloween(call);
}

const Area seasons{{{"/api/main/valentine", OpenValentine},
                    {"/api/main/valentine/reward", ClaimValentineStep},
                    {"/api/main/changeHearts", ChangeHearts},
                    {"/api/main/valentineRating", RankByTokens<valentine>},
                    {"/api/admin/hearts", GiveHearts, Who::Tester},
                    {"/api/main/halloween", OpenHalloween},
                    {"/api/main/changePumpkin", ChangePumpkins},
                    {"/api/main/halloweenRating", RankByTokens<halloween>},
                    {"/api/admin/pumpkins", GivePumpkins, Who::Tester}},
                   {.toMainState = TellSeasons}};

}  // namespace
}  // namespace practice
