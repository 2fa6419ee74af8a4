// Where the player goes when a reward has been shown.

#include <algorithm>
#include <functional>
#include <utility>

#include "app/hud/CommonPanelFooter_v05.h"
#include "app/hud/CommonPanelHeader.h"
#include "cards/collection/CollectionRequest.h"
#include "cards/upgrades/items/UIItems.h"
#include "clan/requests/ClanRequest.h"
#include "data/Bosses.h"
#include "data/Lessons.h"
#include "data/Player.h"
#include "fight/lobby/FightEnter.h"
#include "net/Queue.h"
#include "pve/exploration/BossRequests.h"
#include "reward/screen/UIReward_v03.h"
#include "reward/widgets/RewardBackdrop.h"
#include "reward/widgets/RewardSplashes.h"
#include "reward/widgets/UIRewardChest.h"
#include "shell/Deferred.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "shop/ShopMainRequest.h"
#include "ui/toolkit/controls/BlockScreen.h"

namespace {

GameState LastGiver() {
  using enum GameState;
  return StateHistory::GetLastState({Exploration, FightPvPWait_v02, Shop, ClanCitadel, QuestDaily, ClanTasks, Halloween,
                                     LeagueReward, ShopGachaChest, ShopGachaChestInfo, ShopChestDetailed,
                                     ShopGemsDetailed, Chat, Valentine, Collection, PromoDailyBanner, RaidSquad});
}

GameState LastHub() {
  using enum GameState;
  return StateHistory::GetLastState({Exploration, FightPvPWait_v02, MainMenu, Clan});
}

/// Behind the shop and the quests, which are windows.
void ShowHub(GameState hub, bool mayBeMenu) {
  Ref<PanelPool> panels = StateMachine::PanelPool();
  if (hub == GameState::FightPvPWait_v02) return panels->ActivateOnTop("UIFightWait_v02");
  if (hub == GameState::Exploration) return panels->ActivateOnTop("UIExploration");
  if (!mayBeMenu) return;
  panels->ActivateOnTop("UIMainMenu");
  panels->ActivateOnTop("UIMainBackground");
}

/// What was skipped, or tapped away in mid-flight, has not reached the header by itself. The arena's winnings are yet
/// to fly there, in its lobby.
void CatchUpHeader(bool isFromArena) {
  constexpr float kCounting = 0.3f;
  auto header = CommonPanelHeader::Instance();
  if (!header || ShownPanelOf<UIReward_v03>()) return;
  const PanelData& player = PanelData::current;
  header->headerResources->SetKeys(player.keys, kCounting);
  if (isFromArena) return;
  header->headerResources->SetGold(HeaderResources::GoldToShow(), kCounting);
  header->headerResources->SetSilver(player.silver, kCounting);
  CommonPanelHeader::AnimatedExpUpdate();
}

}  // namespace

void UIReward_v03::OnDisabled() {
  constexpr float kLastCountEnded = 0.6f, kLastTap = 0.2f;
  if (isClosing) BlockScreenTimed::SetBlock(true, kLastTap);
  // Whatever took its place doesn't lead back here.
  closeAction = nullptr;
  StateHistory::RemoveState(GameState::RewardTemp);
  if (auto states = StateMachine::Instance())
    states->object().GetOrAdd<WaitAndExecute>().Set(kLastCountEnded,
                                                    std::bind_front(CatchUpHeader, openedFor == Initiator::Arena));
}

/// Before a new level or the safe: what follows a reward takes its place.
bool UIReward_v03::AnnounceChapter() {
  if (panel_data && !panel_data->booster_exp.empty()) {
    footer_controller->Hide();
    chests_unlock_splash->Show(std::exchange(panel_data->booster_exp, {}), nullptr);
  }
  return chests_unlock_splash->IsActive();
}

void UIReward_v03::OnCloseReward() {
  if (AnnounceChapter()) return;
  allCardsInAnimations.clear();
  chest->chestArtWasSet = false;
  Bosses::beaten = std::max(Bosses::beaten, 1);
  const bool isRepeated = std::exchange(isClosing, true);
  // Who taps quickly is here before the header has counted the experience. The arena's lobby counts it by itself.
  if (!isRepeated && !newLevelAction && IsActive() && openedFor != Initiator::Arena)
    CommonPanelHeader::CelebrateLevel();

  // The first of these that there is goes before the way back.
  if (newLevelAction) return std::exchange(newLevelAction, {})();
  if (StartNext()) return;
  if (closeAction) return std::exchange(closeAction, {})();
  if (safeAction && !RewardSourceRules::Of(initiator_type).Has(RewardSourceRules::kOwnSafe)) {
    lastSafeInitiatorType = initiator_type;
    return std::exchange(safeAction, {})();
  }

  footer_controller->Hide();  // it asks for a tap, and there is nothing left to tap for
  // What is on its way may bring the next reward, and a second way back would lead out of that.
  if (!isRepeated || ActionManager::IsIdle()) {
    bool isToCollection = LastGiver() == GameState::Collection;
    GoBack();
    Queue("COLLECTION_AFTER_REWARD", &CollectionRequest::Send, isToCollection, nullptr);
    if (StateHistory::HasState(GameState::ItemsList)) UIItems::Actualize();  // the way back may end at the bag
  }
  if (IsActive()) BlockScreenTimed::SetBlock(true, 1.5f);  // the next screen is still on its way
}

/// Runs again whenever nothing is on its way and the next screen still hasn't come: a request may get lost.
void UIReward_v03::GoBack() {
  using enum GameState;
  GameState last = LastGiver();
  const GameState hub = LastHub();
  // From these the player had gone on to the clan.
  if (hub == Clan && StateHistory::GetLastState({Clan, last}) == Clan) last = MainMenu;
  // Its winnings fly to the header in the lobby, also when the game had to start again during the fight.
  if (openedFor == Initiator::Arena && last != Exploration) last = FightPvPWait_v02;

  if (choosen_card_data && !choosen_card_data->card_ids.empty())
    return Queue("",
                 [ids = choosen_card_data->card_ids] { RequestOf<ShopMainRequest>()->SendGetSpecialSaleReward(ids); });
  if (IWayBack* goBack = RewardSourceRules::Of(openedFor).wayBack) return goBack();
  switch (last) {
    case Exploration: return Queue("FROM_REWARD_TO_EXPLORATION", &ExplorationRequest::Send, false);
    case FightPvPWait_v02: return Queue("BACK_TO_FIGHTWAIT", &FightEnter::Send);
    case Shop:
      PanelOf<CommonPanelFooter_v05>()->OpenShop();
      return ShowHub(hub, initiator_type != Initiator::Gacha && initiator_type != Initiator::Safe);
    case QuestDaily: StateMachine::SetState(last); return ShowHub(hub, true);
    case ClanCitadel:
    case ClanTasks: return StateMachine::SetState(last);
    default: break;
  }
  if (hub == Clan) return ClanRequest::Open("BACK_TO_CLAN_REQUEST", Player::clanUser.id);
  if (last != MainMenu) return StateMachine::SetState(last);
  if (Lessons::IsComplete(Lesson::MainMenu)) return StateMachine::SetState(MainMenu);
  Queue("exploration", &ExplorationRequest::Send, false);
}
