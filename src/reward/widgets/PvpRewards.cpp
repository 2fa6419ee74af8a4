/*
 * Shows what a fight brought and sends it to the header. ShowResources picks one of three views: a
 * training note, a note that both bags are empty, or a centred row of counters that fly in.
 * MoveResourcesToHeader then bursts particles from the counters that have a gain, refreshes the
 * header after a delay and runs the caller's action once nothing flies any more. Honor has a view
 * of its own, with a cap in place of a zero.
 */
#include "reward/widgets/PvpRewards.h"

#include <algorithm>

#include "app/hud/CommonPanelHeader.h"
#include "data/ArtCollection.h"
#include "fight/screen/table/FightFacts.h"
#include "reward/screen/UIReward_v03.h"
#include "reward/widgets/RewardSplashes.h"
#include "reward/widgets/RewardTokens.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "text/Times.h"
#include "ui/toolkit/objects/GameTools.h"

void PVPVictoryResource::Show(int count, int pos, const Ref<Object>& source) {
  constexpr int kWordsStandOut = 20;
  // Puts the tweens back to their start, so a counter shown before plays its entrance anew.
  Hide();
  SetActive(true);
  bool isEmpty = count < 0;
  icon->SetArt(ArtCollection::GetResourceArt(resource));
  value->SetText(std::to_string(count));
  limit_label->SetText(resource == "silver" ? Loc::Get("Серебро в мешочке закончилось")
                                            : Loc::Get("Золото в мешочке закончилось"));
  group_tween_alpha->SetActive(!isEmpty);
  flying_resource->icon_tween_scale->SetActive(!isEmpty);
  limit_label->SetActive(isEmpty);

  // The empty-bag text is pushed 20 outward from the middle: -210 becomes -230 and 210 becomes
  // 230, while 0 stays.
  if (isEmpty && pos != 0) pos += pos < 0 ? -kWordsStandOut : kWordsStandOut;
  TweenPosition& way = *object().Get<TweenPosition>();
  way.to.x = static_cast<float>(pos);
  // The source may have another parent, so its world position is brought into the coordinates of
  // this object's parent. Without a source the start is at x 0, 200 below the target.
  way.from = source ? object().Parent()->ToLocal(source->WorldPosition()) : Vec2{0, way.to.y - 200};
  GameTools::JustPlayTweenAnimationForward({object().GetAll<Tween>(), group_tween_alpha});
}

void PVPVictoryResource::Hide() {
  flying_resource->icon_tween_scale->SetActive(true);
  GameTools::SetTweensToNull(true, {object().GetAll<Tween>(), flying_resource->icon_tween_scale, group_tween_alpha});
  SetActive(false);
}

void PVPVictoryResource::FlyParticlesToObj(int count) {
  // An active limit label means that the last Show was for an empty bag, which has nothing to
  // send.
  if (limit_label->object().IsActive()) return;
  group_tween_alpha->Restart(false);
  HeaderFlight::Burst(*flying_resource, HeaderFlight::Of(resource), count);
}

void UIPVPRewardsController::Clear() {
  for (const auto& counter : {gold_reward, silver_reward, exp_reward, pumpkin_reward}) counter->Hide();
  no_resources_obj->SetActive(false);
  training_label_obj->SetActive(false);
}

void UIPVPRewardsController::ShowResources(int gold, int silver, int exp, int pumpkin) {
  const auto& reward = UIReward_v03::panel_data;
  // A tournament fight without panel data, or with a tourn_honor of 0, gets the training label in
  // place of the counters.
  if (FightFacts::current_enemy_data.is_tournament && (!reward || reward->tourn_honor == 0)) {
    training_label_obj->SetActive(true);
    return PlayEntrance(*training_label_obj);
  }
  if (gold < 0 && silver < 0) return ShowEmptyBags();

  std::vector<std::pair<Ref<PVPVictoryResource>, int>> shown{{exp_reward, std::max(exp, 0)},
                                                             {silver_reward, silver},
                                                             {gold_reward, gold},
                                                             {pumpkin_reward, std::max(pumpkin, 0)}};
  // Only 0 drops out: a single bag at -1 stays and shows as empty, while negative exp and pumpkins
  // were raised to 0 above.
  std::erase_if(shown, [](const auto& counter) { return counter.second == 0; });
  const int count = static_cast<int>(shown.size()), step = count == 2 ? 260 : count == 3 ? 210 : 150;
  // The row is centred on 0: two counters stand at -130 and 130, three at -210, 0 and 210, four at
  // -225, -75, 75 and 225.
  for (int i = 0; i < count; ++i) shown[i].first->Show(shown[i].second, step * (2 * i - count + 1) / 2, source);
}

void UIPVPRewardsController::ShowEmptyBags() {
  int seconds = CommonPanelHeader::panel_data.pvp_limit_time;
  std::string when = seconds == 0
                         ? Loc::Get("завтра")
                         : Format(Loc::Get("через 0"), StringTools::SecondsToCooldownTwoFullWordAccusative(seconds));
  no_resources_label->SetText(Format(Loc::Get("Серебро и Золото в мешочке закончились"), when));
  no_resources_obj->SetActive(true);
  PlayEntrance(*no_resources_obj);
}

void UIPVPRewardsController::MoveResourcesToHeader(int gold, int silver, int exp, int pumpkin,
                                                   std::function<void()> after_action) {
  if (std::max({gold, silver, exp, pumpkin}) > 0) {
    AudioManager::DumpOnlyEffects(0.2);
    AudioManager::Play(AudioList::RewardResourcesPick);
  }
  CommonPanelHeader::SlideInOver(*this);
  // The checks also keep out the -1 of an empty bag.
  if (gold > 0) gold_reward->FlyParticlesToObj(gold);
  if (silver > 0) silver_reward->FlyParticlesToObj(silver);
  if (exp > 0) exp_reward->FlyParticlesToObj(exp);
  if (pumpkin > 0) pumpkin_reward->FlyParticlesToObj(pumpkin);
  UpdateHeaderLater();
  if (after_action) AfterFlights(std::move(after_action));
}

Routine UIPVPRewardsController::UpdateHeaderLater() {
  co_await Seconds{1.5};
  CommonPanelHeader::AnimatedAllUpdate();
  CommonPanelHeader::AnimatedExpUpdate();
}

Routine UIPVPRewardsController::AfterFlights(std::function<void()> action) {
  // The first look comes only after a second, since a flight that hasn't begun would pass for one
  // that has ended.
  co_await Seconds{1};
  while (FlyingResource::FliesFrom(object())) co_await Seconds{0.5};
  action();
}

void UIFightHonorReward::Show(int value) {
  // Only a gain needs its sign added: 5 gives +5, while -3 brings its own minus.
  honor_label->SetText(Format("{0}{1}", value >= 1 ? "+" : "", value));
  honor_cap->SetActive(value == 0);
  honor_label->SetActive(value != 0);
  GameTools::JustPlayTweenAnimationForward({honor_alpha, honor_scale, value_scale});
}

void UIFightHonorReward::Reset() { GameTools::SetTweensToNull(true, {honor_alpha, honor_scale, value_scale}); }
