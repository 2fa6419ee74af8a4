/*
 * Sends each card or gem the player picks to the server operation of its reward source. The simple
 * handlers differ just in the request they hand to CommonCardRequestHandler, which filters the
 * answer in OnCardSelect. The tournament handler instead keeps a growing list of card sets: each
 * successful pick appends the next one, to be fetched by index with GetCardSet. RewardPicks offers
 * the same kind of requests as plain functions.
 */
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
#include "shell/Log.h"

void CommonCardRequestHandler::OnCardSelect(const CardPtr& card, const OnComplete& onAnswer) {
  chooseRequest(card->id, [onAnswer](bool isTaken) {
    // A success is passed on at once. A failure is passed on only if the request will not be
    // repeated, so the caller does not give up on a pick that may still succeed.
    if (isTaken || !ActionManager::WillRepeat()) onAnswer(isTaken);
  });
}

HalloweenCardRequestHandler::HalloweenCardRequestHandler(RewardCards card_set)
    : CommonCardRequestHandler(std::move(card_set), [](int cardId, OnComplete onComplete) {
        Queue("SELECT_CARD_IN_HALLOWEENREWARD", &HalloweenRequest::SendChooseCard, cardId, onComplete);
      }) {}

ValentineCardRequestHandler::ValentineCardRequestHandler(RewardCards card_set)
    : CommonCardRequestHandler(std::move(card_set), [](int cardId, OnComplete onComplete) {
        Queue("SELECT_CARD_IN_VALENTINEREWARD", &ValentineRequest::SendChooseCard, cardId, onComplete);
      }) {}

ChampionshipCardRequestHandler::ChampionshipCardRequestHandler(RewardCards card_set)
    : CommonCardRequestHandler(std::move(card_set), [](int cardId, OnComplete onComplete) {
        RequestOf<ChampionshipMainRewardRequest>()->Send(cardId, std::move(onComplete));
      }) {}

ClanChestCardHandler::ClanChestCardHandler(RewardCards card_set)
    : CommonCardRequestHandler(std::move(card_set), [](int cardId, OnComplete onComplete) {
        Queue("CLAN_CHEST_CHOOSE_CARD_REQUEST", [cardId, onComplete] {
          // The art id is read when the queued step runs, not when the card is picked.
          RequestOf<ClanRequest>()->SendChooseCard(cardId, UIClanChest::WaitingArtId(), onComplete);
        });
      }) {}

LeagueRewardCardRequestHandler::LeagueRewardCardRequestHandler(RewardCards card_set)
    : CommonCardRequestHandler(std::move(card_set), [](int cardId, OnComplete onRefused) {
        RequestOf<LeagueRewardRequest>()->SendChooseCard(cardId, std::move(onRefused));
      }) {}

TournamentCardRequestHandler::TournamentCardRequestHandler(std::optional<RewardCards> card_set_first, int reward_count)
    : maxIndex(reward_count) {
  // Without a first set the list starts empty, and GetCardSet(0) gives none until a set is added.
  if (card_set_first) reward_lists.push_back(std::move(*card_set_first));
}

void TournamentCardRequestHandler::OnCardSelect(const CardPtr& card,
                                                const std::function<void(bool isTaken)>& onAnswer) {
  // While one pick is unanswered, further ones are dropped and their onAnswer is not called.
  if (std::exchange(isAsking, true)) return;
  // The captured shared pointer keeps the handler alive until the answer. It also means that the
  // handler must be owned by a shared_ptr, or shared_from_this throws.
  RequestOf<TournamentCardRequest>()->RequestCards(card->id, [self = shared_from_this(), onAnswer](auto cards) {
    // The flag is cleared and the new set stored before onAnswer runs, so the caller can read that
    // set and pick again from inside it.
    self->isAsking = false;
    if (cards) self->OnCardsFromRequest(std::move(*cards));
    // Moving the cards out leaves the optional itself engaged, so has_value still tells whether
    // the pick succeeded.
    onAnswer(cards.has_value());
  });
}

void TournamentCardRequestHandler::OnCardsFromRequest(RewardCards cards) {
  Log::Write("OnCardsFromRequest count = {0}", cards.size());
  for (const CardPtr& card : cards) Log::Write("card id={0}", card->id);
  reward_lists.push_back(std::move(cards));
}

std::optional<RewardCards> TournamentCardRequestHandler::GetCardSet(int index) const {
  if (index < 0 || index >= std::ssize(reward_lists)) return std::nullopt;
  return reward_lists[index];
}

int TournamentCardRequestHandler::GetRewardCount() const {
  Log::Write("TournamentRewardHandler maxIndex = {0}", maxIndex);
  // This is the number given at construction, not the number of sets at hand: with 3 rewards and
  // one set so far it returns 3, while GetCardSet(1) is still none.
  return maxIndex;
}

void RewardPicks::NewYear(int cardId, OnComplete onComplete) {
  Queue("SELECT_CARD_IN_NEWYEARREWARD", &NewYearShopRequest::SendChooseCard, cardId, onComplete);
}

void RewardPicks::NewYearTree(int cardId, OnComplete onComplete) {
  Queue("SELECT_CARD_IN_NEWYEARTREE", &NewYearRequest::SendChooseCard, cardId, onComplete);
}

void RewardPicks::ChampionshipGem(int slotId, OnAnswer onAnswer) {
  Queue("championship_gem", &ChampionshipMainRewardRequest::SendChooseGem_Notify, slotId, onAnswer);
}

void RewardPicks::ClanWarGem(int slotId, OnAnswer onAnswer) {
  Queue("clanwar_gem", &ClanWarRequest::SendChooseGem_Notify, slotId, onAnswer);
}
