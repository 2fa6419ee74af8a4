/*
 * Runs the celebration window of the quests through up to two views. The first shows the resources
 * of a finished task; a tap collects them, and when they have flown to the header, the tab behind
 * the window decides whether tomorrow's double reward, a chapter's trophy or nothing follows. The
 * views share one way of opening, which swaps the scroll, plays the tweens and holds the buttons
 * for a while. The animation state tells a tap whether it may hurry the collecting, and tells the
 * opening how long to hold the buttons.
 */
#include "pve/quests/DailyQuestReward.h"

#include <algorithm>

#include "app/hud/CommonPanelHeader.h"
#include "app/services/InstallAttribution.h"
#include "base/SafeMath.h"
#include "data/ArtCollection.h"
#include "net/Queue.h"
#include "pve/quests/UIQuests.h"
#include "reward/widgets/QuestSplashes.h"
#include "reward/widgets/UIRewardsController.h"
#include "shell/AudioManager.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "shop/ShopMainRequest.h"
#include "shop/screen/UIShop_v02.h"
#include "text/Loc.h"
#include "ui/toolkit/objects/GameTools.h"

namespace {

// Used both for the note on how many tasks are left and for the moment when the double reward is
// celebrated, so the two stay in step.
constexpr int kTasksForDouble = 6;

/// -1 on any other screen.
int TabBehind() {
  // Any answer other than -1 also means that the quests' data is there, so callers may read it
  // once they have matched a tab.
  return StateMachine::State() == GameState::QuestDaily && UIQuests::panel_data ? UIQuests::CurrentTab : -1;
}

}  // namespace

std::string DailyQuestReward::GetCorrectUndertapeString(int value) {
  return QuestSplash::GetCorrectUndertapeString(value);
}

void DailyQuestReward::Show(const RewardCommon& reward) {
  current_animation_state = AnimationState::Start;
  AudioManager::PlayBackground(*this, AudioList::BackgroundReward);
  AudioManager::Play(AudioList::TaskComplete);
  std::string title = Loc::Get("Задание завершено"), note;
  if (TabBehind() == UIQuests::DailyTab) {
    title = Loc::Get("Ежедневное задание завершено");
    // With 4 tasks done 2 are left and the note says so; from 6 on nothing is left and the note
    // stays empty.
    int left = SafeSub(kTasksForDouble, UIQuests::panel_data->progress_current);
    if (left > 0) note = GetCorrectUndertapeString(left);
  }
  if (TabBehind() == UIQuests::StoryTab) note = Loc::Get("Выполнив все задания главы, получишь особый Трофей");
  if (TabBehind() == UIQuests::MissionsTab) title = Loc::Get("Миссия завершена");
  // The order has to be that of Resources(), since the two arrays are walked by the same index.
  amounts = {reward.userExp, reward.silver, reward.gold, reward.diamond};
  SetActive(true);
  Present(*normal_scroll, title, note, &DailyQuestReward::ShowResources);
  // Only this first view restarts the background. The double reward and the trophy follow over it
  // and leave it at its end.
  background->Restart();
}

void DailyQuestReward::ShowWithMultiply(int) {
  current_animation_state = AnimationState::CantSkip;
  AudioManager::Play(AudioList::TaskComplete);
  SetActive(true);
  Present(*multiply_scroll, Loc::Get("Двойная награда"),
          Loc::Get("Выполнено 6 ежедневных заданий Завтра награда за них удвоена"), &DailyQuestReward::ShowPremiums);
}

void DailyQuestReward::SetTrophy(const std::optional<TrophyData>& trophy) {
  // Collect reads this later to decide whether the trophy view follows. Without a trophy the old
  // picture and title stay, as that view won't open.
  trophy_was_set = trophy.has_value();
  if (!trophy) return;
  trophy_avatar->SetArt(ArtCollection::GetCardAvatar(trophy->card_id));
  trophy_title->SetText(trophy->name);
  AttributionEvents::AchievementUnlocked(trophy->chapter);
}

void DailyQuestReward::ShowWithTrophy() {
  current_animation_state = AnimationState::CantSkip;
  trophy_was_set = false;  // it is celebrated once
  AudioManager::Play(AudioList::RewardTrophy);
  SetActive(true);
  Present(*trophy_scroll, Loc::Get("Глава пройдена!"), "", &DailyQuestReward::ShowTrophy);
}

void DailyQuestReward::InitObjects(const Tween& scroll) {
  for (const auto& resource : Resources()) resource->SetActive(false);
  // The scrolls are told apart by address, so the argument has to be one of these three objects
  // and not a copy.
  for (const auto& each : {normal_scroll, multiply_scroll, trophy_scroll}) each->SetActive(each.get() == &scroll);
  trophy_undertape_info->SetActive(trophy_scroll.get() == &scroll);
  background->ToEnd();
  GameTools::SetTweensToNull(true, {trophy_object, premium_title, premiums});
  for (const Ref<Object>& wing : wings) GameTools::JustPlayTweenAnimationForward({wing->GetAll<Tween>()});
}

Routine DailyQuestReward::Present(Tween& scroll, std::string title, std::string undertapeText,
                                  void (DailyQuestReward::*then)()) {
  // Taps are refused until the end of this routine: 0.2 seconds for an ordinary reward, and 1.2
  // for the views marked CantSkip, so that a tap meant for the view before doesn't close them
  // unseen.
  buttons_block = true;
  tape_label->SetText(title);
  multiply_undertape_info->SetText(undertapeText);
  InitObjects(scroll);
  GameTools::JustPlayTweenAnimationForward({tape, scroll, undertape});
  co_await Seconds(0.2);
  (this->*then)();
  if (current_animation_state == AnimationState::CantSkip) co_await Seconds(1);
  buttons_block = false;
}

// Places only the amounts of at least 1, and counts them first because a place depends on how many
// share the row. With {50, 0, 10, 0} the count is 2: experience gets place 0 and gold place 1.
void DailyQuestReward::ShowResources() {
  int shown = 0, count = static_cast<int>(std::ranges::count_if(amounts, [](int amount) { return amount >= 1; }));
  for (std::size_t i = 0; i < amounts.size(); ++i) {
    if (amounts[i] < 1) continue;
    UINewLevelReward& resource = *Resources()[i];
    resource.object().position = UIRewardsController::SlotPlace(shown++, count) * Vec2{0.9f, 0.65f};
    resource.SetActive(true);
    resource.Set(amounts[i]);
  }
}

void DailyQuestReward::ShowPremiums() { GameTools::JustPlayTweenAnimationForward({premium_title, premiums}); }

void DailyQuestReward::TakeResources() {
  // Has to come before the check of the block, since the buttons are blocked for the whole time of
  // collecting.
  if (current_animation_state == AnimationState::Reward) animation_timer.SetAmountPerDelta(10);
  if (buttons_block) return;
  if (!gold_reward->object().IsActive()) return Close();
  buttons_block = true;
  Collect();
}

Routine DailyQuestReward::Collect() {
  current_animation_state = AnimationState::Reward;
  AudioManager::DumpOnlyEffects(0.2f);
  AudioManager::Play(AudioList::RewardResourcesPick);
  CommonPanelHeader::SlideInOver(*this);
  for (std::size_t i = 0; i < amounts.size(); ++i) Resources()[i]->FlyParticlesToObj(amounts[i]);
  // A tap raises the step from 1 to 10. That shortens this wait and also ends the later one for
  // the flying resources, which goes on only while the step is 1.
  animation_timer = ScaleableTimer(1.4f);
  while (animation_timer.Wait(static_cast<float>(Clock::SmoothDelta()))) co_await NextFrame();
  CommonPanelHeader::AnimatedExpUpdate();
  while (animation_timer.GetAmountPerDelta() == 1 && FlyingResource::FliesFrom(object())) co_await Seconds(0.5);
  CommonPanelHeader::LeaveWindow(*this);
  // The test is for equality, so the double reward is celebrated at exactly 6 tasks; with 5 or 7
  // the window just closes.
  if (TabBehind() == UIQuests::DailyTab && UIQuests::panel_data->progress_current == kTasksForDouble)
    ShowWithMultiply(2);
  else if (TabBehind() == UIQuests::StoryTab && trophy_was_set) ShowWithTrophy();
  else Close();
}

void DailyQuestReward::Close() {
  SetActive(false);
  // Over any other state the window only disappears and the game stays where it is.
  if (StateMachine::State() == GameState::QuestReward) StateMachine::SetState(StateHistory::GetLastState());
}

void DailyQuestReward::OpenPremium(bool isExtended) {
  // The window closes only when the shop has answered, so it stays in view while the player waits.
  // The shop's panel is reached after that.
  Queue("premium_info_from_tasks", [window = Ref(this), isExtended] {
    RequestOf<ShopMainRequest>()->Send([window, isExtended] {
      window->Close();
      UIShop_v02::inst()->premium_section->Offer(isExtended).OnInfo();
    });
  });
}
