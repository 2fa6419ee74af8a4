#include "reward/parse/CardRequestHandlers.h"

#include "clan/home/ClanHomeWidgets.h"
#include "clan/requests/ClanRequest.h"
#include "competitions/championship/rewards/RewardRequests.h"
#include "competitions/clan_war/ClanWarRequest.h"
#include "events/halloween/UIHalloween.h"
#include "events/newyear/NewYearRequest.h"
#include "events/newyear/UINewYearShop.h"
#include "events/valentine/ValentineRequest.h"
#include "fight/lobby/league/LeagueRewardRequest.h"
#include "fight/lobby/tournament/TournamentRequests.h"
#include "net/Queue.h"
#include "reward/screen/UIReward_v03.h"

void CommonCardRequestHandler::OnCardSelect(const CardPtr& card) {
  chooseRequest(card->id, [self = shared_from_this()](bool) { self->request_sent = true; });
}

TournamentCardRequestHandler::TournamentCardRequestHandler(std::optional<RewardCards> card_set_first, int reward_count)
    : maxIndex(reward_count) {
  OnCardsFromRequest(std::move(card_set_first));
}

void TournamentCardRequestHandler::OnCardSelect(const CardPtr& card) {
  RequestOf<TournamentCardRequest>()->RequestCards(
      card->id, [self = shared_from_this()](auto cards) { self->OnCardsFromRequest(std::move(cards)); });
}

void TournamentCardRequestHandler::OnCardsFromRequest(std::optional<RewardCards> cards) {
  if (cards) reward_lists.push_back(std::move(*cards));
}

std::optional<RewardCards> TournamentCardRequestHandler::GetCardSet(int index) const {
  if (index < 0 || index >= std::ssize(reward_lists)) return std::nullopt;
  return reward_lists[index];
}

void RewardPicks::Halloween(int cardId, OnComplete onComplete) {
  Queue("SELECT_CARD_IN_HALLOWEENREWARD", &HalloweenRequest::SendChooseCard, cardId, onComplete);
}

void RewardPicks::NewYear(int cardId, OnComplete onComplete) {
  Queue("SELECT_CARD_IN_NEWYEARREWARD", &NewYearShopRequest::SendChooseCard, cardId, onComplete);
}

void RewardPicks::NewYearTree(int cardId, OnComplete onComplete) {
  Queue("SELECT_CARD_IN_NEWYEARTREE", &NewYearRequest::SendChooseCard, cardId, onComplete);
}

void RewardPicks::Valentine(int cardId, OnComplete onComplete) {
  Queue("SELECT_CARD_IN_VALENTINEREWARD", &ValentineRequest::SendChooseCard, cardId, onComplete);
}

void RewardPicks::Championship(int cardId, OnComplete onComplete) {
  RequestOf<ChampionshipMainRewardRequest>()->Send(cardId, std::move(onComplete));
}

void RewardPicks::ClanChest(int cardId, OnComplete onComplete) {
  Queue("CLAN_CHEST_CHOOSE_CARD_REQUEST", [cardId, onComplete] {
    RequestOf<ClanRequest>()->SendChooseCard(cardId, UIClanChest::WaitingArtId(), onComplete);
  });
}

void RewardPicks::League(int cardId, OnComplete) { RequestOf<LeagueRewardRequest>()->SendChooseCard(cardId); }

void RewardPicks::ChampionshipGem(int slotId) {
  Queue("championship_gem", &ChampionshipMainRewardRequest::SendChooseGem_Notify, slotId);
}

void RewardPicks::ClanWarGem(int slotId) { Queue("clanwar_gem", &ClanWarRequest::SendChooseGem_Notify, slotId); }
