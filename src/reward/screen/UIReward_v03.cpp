#include "reward/screen/UIReward_v03.h"

#include <algorithm>
#include <utility>

#include "data/Bosses.h"
#include "data/Lessons.h"
#include "fight/lobby/UIFightWait_v02.h"
#include "fight/lobby/tournament/UIFightTournament.h"
#include "net/Queue.h"
#include "reward/widgets/UIRewardChest.h"
#include "shell/Deferred.h"
#include "shell/EventList.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "shop/ShopMainRequest.h"
#include "shop/safe/SafeRequest.h"

namespace {

bool IsRewardState() {
  return StateMachine::State() == GameState::RewardTemp || StateMachine::State() == GameState::ChampionshipReward;
}

/// From the tap on a lobby's gate to the table.
bool IsOnTheWayToAFight() {
  return UIFightWait_v02::find_process || UIFightWait_v02::fight_enter_process || UIFightTournament::find_process ||
         UIFightTournament::fight_enter_process;
}

/// A hidden screen has no frames in which to ask again for a way back that was lost.
Routine KeepClosing(StateMachine&, Ref<UIReward_v03> screen) {
  constexpr float kPause = 3;
  do {
    screen->OnCloseReward();
    co_await Afresh(Seconds{kPause});
  } while (screen && !screen->IsActive() && IsRewardState());
}

}  // namespace

/// Not in `OnCreated`: a reward may have to wait before the screen has ever been shown.
UIReward_v03::UIReward_v03() {
  // The state that frees the screen is still being entered.
  auto startSoon = [this] {
    if (line.empty()) return;
    StateMachine::Instance()->object().GetOrAdd<WaitAndExecute>().Set(0, [screen = Ref<UIReward_v03>(this)] {
      if (screen) screen->StartNext();
    });
  };
  lessonChanged = EventList::CurrentTutorialChanged.Subscribe([=](TutorialBase*) { startSoon(); });
  stateChanged = EventList::ChangeState.Subscribe([=, this](GameState state) {
    if (state == GameState::Login) {  // the next player has nothing to do with it
      line.clear();
      closeAction = newLevelAction = safeAction = nullptr;
    }
    startSoon();
  });
}

void UIReward_v03::OnEnabled() {
  if (!StateMachine::Instance()) return;
  isClosing = hasCoveredTable = false;
  openedFor = initiator_type;
  if (reward_was_set) return Clear();
  SetActive(false);
  // The state that opens this screen is still being entered, and would overwrite the one that the way back sets.
  StateMachine::Instance()->object().GetOrAdd<WaitAndExecute>().Set(0, [screen = Ref<UIReward_v03>(this)] {
    if (screen && !screen->isClosing && !screen->IsActive()) KeepClosing(*StateMachine::Instance(), screen);
  });
}

void UIReward_v03::OnFrame() {
  animationQueue->Update();
  const RewardAnimationState* step = animationQueue->Current();
  ShowHints(step && !step->IsComplete() && step->WaitsForATap());
}

void UIReward_v03::Clear() {
  ClearWidgets([this] { OnChest(); });
}

void UIReward_v03::Show(GivenReward reward) {
  if (!reward.json) return;
  Ref<UIReward_v03> screen = PanelOf<UIReward_v03>();
  Waiting next{screen->Read(reward.json, reward.source), reward.chest, std::move(reward.then), reward.isSequel};
  if (!reward.title.empty()) next.data->customTitle = std::move(reward.title);
  next.data->pickCard = std::move(reward.pickCard);
  if (reward.adjust) reward.adjust(*next.data);
  screen->line.push_back(std::move(next));
  screen->StartNext();
}

bool UIReward_v03::MayStart(const Waiting& next) const {
  const bool isAwaited = next.isSequel && initiator_type == next.data->source;  // by the pick that it answers
  if (IsActive()) return isClosing || isAwaited;
  if (StateMachine::State() == GameState::Login) return false;               // the game would never finish loading
  if (Lessons::IsRunning() && *next.cause < Lessons::begunAt) return false;  // it would lead out of the lesson
  if (IsOnTheWayToAFight()) return false;  // it would end the search, or the fight would end it
  // When the server has ended a fight, its last moves still play, and the player may read about them.
  using enum GameState;
  if (StateHistory::GetLastStateExcept({CardInfo, CardInfoFromFight, FightLog}) == FightPvP) return false;
  Cause::Following asked(next.cause);
  return StateMachine::MayEnter(RewardTemp);
}

bool UIReward_v03::StartNext() {
  auto first = std::ranges::find_if(line, [this](const Waiting& next) { return MayStart(next); });
  if (first == line.end()) return false;
  Waiting next = std::move(*first);
  line.erase(first);
  if (!IsActive()) closeAction = std::move(next.then);  // else the way back is that of the first
  initiator_type = next.data->source;
  choosen_card_data.reset();
  rewardHash.Discard();  // the next task, or chest, may well give the same
  if (!next.chest) chest->chestArtWasSet = false;
  Open(next.data, next.chest);
  return true;
}

std::shared_ptr<RewardData> UIReward_v03::Read(const JSONObject& reward, Initiator initiator) {
  auto data = std::make_shared<RewardData>();
  data->source = initiator;
  RewardSourceRules::Of(initiator).parse(*this, *data, reward);
  return data;
}

void UIReward_v03::AddCustomSet(std::function<void(RewardData&)> function) {
  custom_set_functions.push_back(std::move(function));
}

void UIReward_v03::Set(const JSONObject& reward, Initiator initiator) {
  if (!reward) return;
  auto adjustments = std::exchange(custom_set_functions, {});
  initiator_type = initiator;
  choosen_card_data.reset();
  std::shared_ptr<RewardData> data = Read(reward, initiator);
  for (const auto& adjust : adjustments) adjust(*data);
  if (rewardHash.Check(*data, initiator)) Set(data);
}

void UIReward_v03::Set(std::shared_ptr<RewardData> data) {
  panel_data = data;
  picks = 0;
  // The way back of the one before may be on its way: it would lead out of this one.
  if (const bool wasClosing = std::exchange(isClosing, false); wasClosing && IsActive()) StateMachine::BeginAnew();
  animationQueue->Clear();
  SafeRequest();
  RewardSourceRules::Of(initiator_type).prepare(*this, *data);
  reward_was_set = true;
}

void UIReward_v03::Open(std::shared_ptr<RewardData> data, std::optional<Chest> chest_type) {
  Set(std::move(data));
  if (IsActive()) Clear();  // as when it opens: a choice left open there would take every tap
  StateMachine::SetState(GameState::RewardTemp);
  StartReward(0, chest_type);
}

void UIReward_v03::StartReward(float, std::optional<Chest> chest_type) {
  SafeRequest();
  if (!reward_was_set && StateMachine::State() != GameState::RewardTemp)
    return StateMachine::SetState(GameState::MainMenu);
  if (chest_type) chest->SetChest(*chest_type);
  reward_was_set = false;
  animationQueue->Update();
}

void UIReward_v03::SetTrophyData(RewardData& data, std::optional<TrophyData> trophy_data) {
  data.trophy_data = std::move(trophy_data);
}

void UIReward_v03::SetSpellData(RewardData& data, RewardSpells spells) { data.spells = std::move(spells); }

void UIReward_v03::SetStars(RewardData& data, const JSONObject& boss_info) {
  if (!boss_info) return;
  data.pve_chapter = boss_info.GetInt("chapter");
  data.pve_hint = boss_info.GetString("hint");
  data.pve_is_minion = boss_info.GetBoolean("minion");
  if (data.pve_is_minion) return;
  auto stars = Bosses::stars.find(boss_info.GetInt("bossId"));
  data.pve_stars_old = stars == Bosses::stars.end() ? 0 : stars->second;
}

void UIReward_v03::SetFightStatus(RewardData& data, bool is_win, bool is_draw) {
  data.is_win = is_win;
  data.is_draw = is_draw;
}

void UIReward_v03::SetNewLevel(RewardData& data, int level_old, int level_new) {
  data.player_level_old = level_old;
  data.player_level_new = level_new;
}

void UIReward_v03::ResetResources() {
  if (panel_data) panel_data->gold = panel_data->silver = panel_data->userExp = 0;
}

void UIReward_v03::SafeRequest() { Queue("UPDATE_SAFE", &::SafeRequest::SendSafeRequest); }

void UIReward_v03::OnCardClicked(int id, OnAnswer onAnswer) {
  const bool isSale = panel_data && panel_data->isSaleReward;
  std::string filter = isSale ? "CHOOSE_REWARD_CARD_SALE" : "CHOOSE_REWARD_CARD_SPESIAL_SALE";
  if (++picks > 1) filter += std::to_string(picks);  // the last pick may still be on its way
  Queue(filter, [isSale, id, onAnswer = std::move(onAnswer)] {
    if (isSale) RequestOf<ShopMainRequest>()->SendGetSaleReward_ChooseCard(id, onAnswer);
    else RequestOf<ShopMainRequest>()->SendGetSpecialSaleReward_ChooseCard(id, onAnswer);
  });
}
