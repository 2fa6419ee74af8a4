/*
 * Parses the invasion data of server answers into a read-only snapshot and spreads it over the
 * main menu, the main screen, the rewards screen and the rating. Take is the way in, both for the
 * main state and for the answers to goblin requests. The controller keeps no invasion itself: the
 * main screen holds the shared snapshot, and the rest are handed what they need from it. In the
 * other direction, the player's wishes become queued requests, whose answers come back to the
 * methods that play rewards or fill the rating.
 */
#include "events/goblins/GoblinsController.h"

#include <algorithm>
#include "data/PanelData.h"
#include "engine/system/Console.h"
#include "events/goblins/GoblinsInMenu.h"
#include "events/goblins/GoblinsRequest.h"
#include "events/goblins/UIGoblinsMainScreen.h"
#include "events/goblins/UIGoblinsRewardScreen.h"
#include "events/goblins/UIGoblinsStagedRating.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "net/Queue.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "shop/UINeedResources.h"
#include "text/Loc.h"

namespace {

/// An invasion that makes no sense spoils only itself, not the answer that it came in.
void Try(const std::function<void()>& step) {
  try {
    step();
  } catch (const std::exception& error) {
    Console::Warning(Format("Unreadable goblin invasion: {0}", error.what()));
  }
}

/// How a card is picked out of this step's reward.
GivenReward::PickCard PickFor(int rewardId) {
  // The id is captured by value because the pick comes long after this call has returned. It goes
  // to the same address as the collecting of the reward, only with a real card id in place of 0.
  return [rewardId](int cardId, std::function<void(bool)> onComplete) {
    Queue("SELECT_CARD_IN_GOBLINSREWARD", &GoblinsRequest::SendChooseCard, rewardId, cardId, onComplete);
  };
}

}  // namespace

GoblinsController& GoblinsController::Instance() {
  static GoblinsController controller;
  return controller;
}

GoblinsController::Snapshot GoblinsController::Read(const JSONObject& invasion) {
  Snapshot data;
  // The assignment happens only once the constructor has finished, so a throw leaves the pointer
  // null, and that is what Take tests.
  Try([&] { data = std::make_shared<GoblinInvasionData>(invasion); });
  return data;
}

void GoblinsController::OnMainState(const JSONObject& invasion) {
  // Only an absent invasion hides the menu elements. One that can't be read changes nothing, as
  // Take gives up before it touches a screen.
  if (invasion) Take(invasion);
  else ShowInMenu(false);
}

void GoblinsController::ShowInMenu(bool isShown) {
  UIMainMenuGoblins::Instance().ShowButtons(isShown);
  UIGoblinCamp::Instance().SetActive(isShown);
}

bool GoblinsController::Take(const JSONObject& invasion) {
  Snapshot data = Read(invasion);
  if (!data) return false;
  ShowInMenu(true);
  PanelOf<UIGoblinsMainScreen>()->Set(data);
  UIMainMenuGoblins::Instance().Set(*data);
  UIGoblinCamp::Instance().Set(data->State, data->TimeBeforeStart, data->Camp);
  // The rewards screen has a Try of its own: if it throws, the rating tab below is still set and
  // the snapshot still counts as taken.
  Try([&] { PanelOf<UIGoblinsRewardScreen>()->Set(*data); });
  // Waves count from 1 and tabs from 0, so wave 3 opens tab 2. Wave 0, before the start, is raised
  // to 1 and opens tab 0.
  PanelOf<UIGoblinsStagedRating>()->TabsController->StartingTab = std::max(data->Camp.CurrentStage, 1) - 1;
  return true;
}

void GoblinsController::OnRatingReceived(const JSONArray& ratingArray, const GoblinRatingPage& page) {
  Ref<UIGoblinsStagedRating> screen = PanelOf<UIGoblinsStagedRating>();
  // A page asked for before the list was last reset belongs to the old list and is dropped.
  if (page.wantedAt < screen->EventRating->ResetTime()) return;
  // Two kinds of list arrive here: players' rows, known by their own "rating" key, and promised
  // rewards. An empty list counts as rows, and the length is tested first so that First is not
  // called on it.
  if (ratingArray.Length() == 0 || JSONObject(ratingArray.First()).ContainsKey("rating")) {
    std::vector<std::shared_ptr<EventRatingUser>> rows;
    for (const JSONValue& row : ratingArray)
      rows.emplace_back(std::make_shared<GoblinsRatingUser>())->SetJson(JSONObject(row));
    screen->Set(std::move(rows), page.from);
  } else {
    // The optional tells a failed read from an empty list. After a failure the rating is neither
    // filled nor opened.
    std::optional<std::vector<GoblinsPromisedRewards>> promised;
    Try([&] { promised = ReadList<GoblinsPromisedRewards>(ratingArray); });
    if (!promised) return;
    screen->Set(*promised);
  }
  if (!page.isUpdate) StateMachine::SetState(GameState::GoblinsRating);
}

void GoblinsController::OnTokensExchanged(const JSONObject& reward) {
  using enum GameState;
  // Fixed before the reward is shown and captured by value, so the player returns to this state
  // whatever states come in between.
  const GameState before = StateHistory::GetLastState({MainMenu, GoblinsRewards, Goblins, GoblinsRating});
  UIReward_v03::Show({.json = reward,
                      .source = RewardSource::ShopResources,
                      .chest = Chest(Chest::COMMON, 1),
                      .title = Loc::Get("Серебро куплено"),
                      .then = [=] { StateMachine::SetState(before); }});
}

void GoblinsController::OnReceivedTokenCollectionReward(int rewardId, const JSONObject& reward) {
  PanelOf<UIGoblinsRewardScreen>()->RewardShop->OnRewardReceived(rewardId, reward, PickFor(rewardId));
}

void GoblinsController::OnFinalRewardReceived(const JSONObject& reward) {
  UIReward_v03::Show(reward, RewardSource::GoblinsShop, Chest(Chest::COMMON, 1));
}

void GoblinsController::StartOpenEventScreen() { Queue("goblins", &GoblinsRequest::Send); }

void GoblinsController::StartOpenRewardScreen() { Queue("goblinsRewards", &GoblinsRequest::SendOpenRewards); }

void GoblinsController::StartOpenRatingScreen() { PanelOf<UIGoblinsStagedRating>()->SendRequest(); }

void GoblinsController::TryStartFight(int multiplier, int price) {
  const PanelData& player = PanelData::current;
  // The pair decides what is bought: (1, 50) is more fights for 50 gold, (3, 30) a tripled fight
  // for 30 keys, and (1, 0) a plain fight.
  if (price != 0 && multiplier == 1) {
    if (player.gold < price) return UINeedResources::INeedGold();
    return Queue("goblins_refresh", &GoblinsRequest::SendRefreshFight);
  }
  auto fight = [multiplier](bool inGold) {
    Queue("goblins_fight", &FightPvPRequest::SendGoblinsFight, multiplier, inGold);
  };
  ResourceCostCheck::PerformForKeys(fight, price);
}

void GoblinsController::ReceiveFinalReward() { Queue("goblins_finalReward", &GoblinsRequest::SendReceiveFinalReward); }

void GoblinsController::StartAdminFight() { Queue("goblins_start_fight", &GoblinsFightRequest::SendAdmin); }
