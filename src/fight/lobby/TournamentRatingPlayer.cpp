/*
 * Looks up the player's own line in a rating by user id and reports its silver and gold to
 * analytics. Clan members have the same amounts reported a second time under the clan currencies.
 */
#include "fight/lobby/TournamentRatingPlayer.h"

#include <algorithm>

#include "data/Player.h"
#include "shell/AnalyticManager.h"

void TournamentRatingPlayer::ReportOwnPrize(const std::vector<TournamentRatingPlayer>& rating, ItemType type,
                                            const std::string& item) {
  auto own = std::ranges::find(rating, Player::id, &TournamentRatingPlayer::user_id);
  if (own == rating.end()) return;
  AnalyticManager::ResourceGet(type, item, Currency::silver, own->silver, 1);
  if (Player::inClan()) AnalyticManager::ResourceGet(type, item, Currency::silverclan, own->silver, 1);
  AnalyticManager::ResourceGet(type, item, Currency::gold, own->gold, 1);
  if (Player::inClan()) AnalyticManager::ResourceGet(type, item, Currency::goldclan, own->gold, 1);
}
