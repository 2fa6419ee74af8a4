// What a fight against a player, a tournament and a league give.

#include "base/SafeMath.h"
#include "fight/lobby/UIFightWait_v02.h"
#include "fight/screen/table/FightFacts.h"
#include "reward/prepare/CardChoices.h"
#include "screens/menu/hub/UIMainMenuSafe.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"

namespace {

/// Only what the safe collects: the rest flies to the header in the lobby. Gives whether a safe is running.
bool AddRowForTheSafe(UIReward_v03& screen, const RewardData& data) {
  constexpr int kGold = 1, kSilver = 2;
  Ref<UIMainMenuSafe> safe = UIMainMenuSafe::inst;
  // Nothing is queued when there is no safe to fill, so the caller can go on as if this had not
  // been called.
  if (!safe || !safe->CheckSafeReward()) return false;
  int currency = safe->panel_data.id;
  // The other currency stays at zero: with id 2, a reward of 100 gold and 40 silver shows a row of
  // 40 silver.
  RewardResources row{.gold = currency == kGold ? data.gold : 0, .silver = currency == kSilver ? data.silver : 0};
  screen.Add<RA_SetAudioClip>(AudioList::RewardResources);
  screen.Add<RA_ResourcesUnderSplash>(row).SetYPos(-450);
  return true;
}

// Brings its own splash, unlike `Recipe::AddChestUnderSplash`, which expects one to be there. The
// splash is hidden after the tap, when the chest has already landed.
void AddChestAfterASplash(UIReward_v03& screen, int counter) {
  screen.Add<RA_Splash>(false);
  screen.Add<RA_Wait>(0.5f);
  screen.Add<RA_SetChestCounter>(counter);
  screen.Add<RA_JumpingChest>(screen.chest, 0.f, false);
  Recipe::AddTapWait(screen);
  screen.Add<RA_BlueGlow>();
  screen.Add<RA_SplashHide>(false);
}

void AddResultAlone(UIReward_v03& screen, bool isVictory) {
  screen.footer_controller->Set(Footer::Normal);
  screen.Add<RA_FightShadow>(isVictory);
  screen.Add<RA_SplashExplore>(isVictory);
  screen.Add<RA_Wait>(kLongLook);
}

}  // namespace

void Preparator_Arena::Set(UIReward_v03& screen, RewardData& data) {
  Log::Write("Preparator_Arena");

  const bool isOnIce = FightFacts::fight_status.isIceArena();
  screen.footer_controller->Set(Footer::Normal);
  screen.Add<RA_FightShadow>(data.is_win);
  screen.Add<RA_Undertape>();
  if (isOnIce) screen.Add<RA_SplashExplore>(data.is_win);
  else screen.Add<RA_SplashPvP>(data.is_win);
  screen.Add<RA_Wait>(3.f);
  // Not a step: the waiting panel gets the resources at once, while the queue is still being
  // built. On ice it gets them after a defeat too.
  if (data.is_win || isOnIce) PanelOf<UIFightWait_v02>()->SetReward(data.GetResources());
  // The order of the operands matters, as the call queues steps: after a defeat it must not run at
  // all.
  const bool isSafeShown = data.is_win && AddRowForTheSafe(screen, data);

  if (!data.cardBack) return;
  if (!isSafeShown) screen.Add<RA_Wait>(3.f);  // the safe has taken the splash away: nothing is left to look at
  screen.Add<RA_SplashPvPHide>();
  screen.Add<RA_UndertapeHide>(0.f);
  AddChestAfterASplash(screen, 1);
  screen.Add<RA_CardBack>(data.cardBack->backId);
}

void Preparator_Tournament::Set(UIReward_v03& screen, RewardData& data) {
  Log::Write("Preparator_Tournament");

  screen.footer_controller->Set(Footer::Normal);
  screen.Add<RA_FightShadow>(data.is_win);
  screen.Add<RA_Undertape>();
  screen.Add<RA_SplashTournament>(data.is_win);
  // Resources need a win; the card back is given either way.
  if (data.is_win) {
    screen.Add<RA_SetAudioClip>(AudioList::RewardResources);
    Recipe::AddResourceReward_UnderSplash(screen, data.GetResources());
  }
  if (data.cardBack) screen.Add<RA_CardBack>(data.cardBack->backId);
}

void Preparator_Duel::Set(UIReward_v03& screen, RewardData& data) {
  Log::Write("Preparator_Duel");
  AddResultAlone(screen, data.is_win);
}
void Preparator_DuelReplay::Set(UIReward_v03& screen, RewardData& data) {
  Log::Write("Preparator_DuelReplay");
  // `is_win` is not used for a replay: any result but a draw is shown as a victory.
  AddResultAlone(screen, !data.is_draw);
}

void Preparator_TournamentChest::Set(UIReward_v03& screen, RewardData& data) {
  // One prize for each pick and one for the card back, so 3 picks and a card back give 4. The same
  // `choose_count` goes to the handler.
  AddChestAfterASplash(screen, SafeAdd(data.choose_count, data.cardBack ? 1 : 0));
  if (RewardCards cards = FirstChoice(data); !cards.empty())
    AddCardChoice<TournamentCardRequestHandler>(screen, cards, data.choose_count);
  if (data.cardBack) screen.Add<RA_CardBack>(data.cardBack->backId);
}

void Preparator_LeagueRewards::Set(UIReward_v03& screen, RewardData& data) {
  // Runs before the resources are read, so shards that went into a new card have left the lists by
  // then.
  const RewardCards newCards = Recipe::GetNewCards(data, true);
  if (data.GetResources().HasResources()) {
    screen.Add<RA_BackGlow>();
    screen.Add<RA_ResourcesUnderSplash>(data.GetResources()).SetYPos(-170);
  }
  if (RewardCards cards = FirstChoice(data); !cards.empty()) {
    std::shared_ptr<CommonCardRequestHandler> handler = std::make_shared<LeagueRewardCardRequestHandler>(cards);
    // A `pickCard` on the record replaces the league's own handler. The bound callback holds a
    // copy of the shared pointer, which keeps the handler alive after this method returns.
    if (data.pickCard) handler = std::make_shared<CommonCardRequestHandler>(cards, data.pickCard);
    Log::Write("cards count = {0}", cards.size());
    screen.Add<RA_ChooseCardFromSelector>(std::bind_front(&CommonCardRequestHandler::OnCardSelect, handler), cards);
  }
  // New cards come from boosters, so without boosters `newCards` is empty as well.
  if (data.boosters.empty()) return;

  if (screen.splash_is_shown) screen.Add<RA_SplashHide>(true);
  // Several boosters can be skipped unless the player comes from the newbie flow; `canSkip` allows
  // it in any case. A single booster therefore needs `canSkip`.
  Recipe::OfferSkip(screen, (data.boosters.size() > 1 && !UIReward_v03::fromNewbie) || UIReward_v03::canSkip);
  for (const RewardBooster& booster : data.boosters) {
    // Each booster has its own chest. Its counter includes cards made from shards, though
    // `AddBoosterContent` leaves them out.
    Recipe::AddChestOpening(screen, Recipe::CountBoosterRewards(booster));
    Recipe::AddBoosterContent(screen, booster);
  }
  // Queued once after the loop, because `newCards` holds the cards of all the boosters together.
  Recipe::AddCardsFromParticlesAnimation(screen, newCards);
  Recipe::AddGemCombineAnimation(screen, data.gems_combined);
}
