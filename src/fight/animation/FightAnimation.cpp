/*
 * Plays a fight's log on the table. PlayAnimations settles the order of the entries, BeginRun
 * queues the opening steps, a FightEntry queues the steps of each entry, and EndRun is queued
 * last, so that the table is compared with the rules after those steps. Runs share one timeline: a
 * second one lines up behind the first. Set has to come first, since the runs work through
 * fight_panel and unique_anims. animation_in_play tells two ways of breaking off apart: Stop
 * clears it, while disabling leaves it set, so that enabling again can catch up.
 */
#include "fight/animation/FightAnimation.h"

#include <algorithm>

#include "data/Bosses.h"
#include "data/Player.h"
#include "engine/layout/Layout.h"
#include "fight/animation/FightAnimationGrave.h"
#include "fight/animation/FightEntry.h"
#include "fight/animation/effects/FightEffect.h"
#include "fight/animation/unique/FightAnimationsUniqueList.h"
#include "fight/screen/table/UIFight.h"
#include "ui/toolkit/effects/EchoEffect.h"
#include "ui/toolkit/effects/LoopAnimation.h"

namespace {

/// Weather that draws up and clears.
class FadingLoopAnimation : public LoopAnimation {
  void Play() override {
    object().widget()->alpha = 0;
    TweenAlpha::Begin(object(), 0.5f, 1);
  }
  // Waits for the first half of stopDelay and fades over the second: with stopDelay 2 the weather
  // stays for 1 second and is gone at 2.
  void Stop() override { TweenAlpha::Begin(object(), stopDelay / 2, 0).delay = stopDelay / 2; }
};

}  // namespace

void FightAnimation::Set(UIFight& screen) {
  fight_panel = screen;
  if (unique_anims) return;
  unique_anims = object().Add<FightAnimationsUniqueList>(*this);
  if (!EchoPool::Instance()) object().AddChild("echoes").Add<EchoPool>();
  grave = object().Add<FightAnimationGrave>();
  loopAnimations = object().AddChild("loopAnimations").Add<FightLoopAnimationController>();
  for (const std::string& tag : Layout::Templates(FightEffect::kLoops))
    Layout::Make<FadingLoopAnimation>(loopAnimations->object(), FightEffect::kLoops, tag);
}

void FightAnimation::OnEnabled() {
  if (std::exchange(animation_in_play, false)) CatchUp();
}

void FightAnimation::OnDisabled() { ClearTable(); }

/// A run was cut off by another screen: the table shows at once where it would have ended.
Routine FightAnimation::CatchUp() {
  co_await NextFrame{};
  for (const Ref<UIFightCard>& card : fight_panel->card_objects) card->Set(card->card_data);
  Series().AddFreeAction([this] { EndRun(); }, 0);
  Series().Play();
}

AnimationSeries& FightAnimation::Series() {
  if (!anim_series) anim_series = object().GetOrAdd<AnimationSeries>();
  return *anim_series;
}

UIFight& FightAnimation::Screen() const { return *fight_panel; }

void FightAnimation::PlayAnimations(FightLog entries) {
  if (!fight_panel) return;
  // Swaps still waiting on the timeline must stay in the map, or GetCard would hand entries of the
  // new run the views from before the swap.
  if (Count() == 0) swapped.clear();
  auto log = std::make_shared<const FightLog>(AOEDieAlchimistLogChange(std::move(entries)));
  BeginRun(*log);
  bool hasRevealed = false;  // the next blow waits until the player has seen whom it comes from
  for (const StatePvpLog& entry : *log) {
    FightEntry shown(*this, entry, log);
    if (entry.act == GameManager::ACTION_UNHIDDEN) hasRevealed |= shown.IsSecret();
    else if (std::exchange(hasRevealed, false)) Series().AddWait(0.3f);
    unique_anims->SetDeadState(entry);
    unique_anims->SetOtherBehaviour(entry);
    shown.Queue();
  }
  if (!fight_panel->IsRoundFinished()) Series().AddWait(DelayAfterAnimations());
  Series().AddFreeAction([this] { EndRun(); }, 0);
  Series().Play();
}

void FightAnimation::BeginRun(const FightLog& log) {
  animation_in_play = true;
  // Set again as a step because an earlier run may still be playing: its EndRun drops the flag
  // after the line above has set it, and this step raises it for the new run.
  Series().AddFreeAction([this] { animation_in_play = true; }, 0);
  unique_anims->ClearUniqueAnimations();
  // These are addresses in the log of the run before, which may be gone; an entry of this log
  // could land on the same address and pass for shown.
  protectLogs.clear();
  bool isPlayback = FightFacts::fightView.isPlayback;
  if (isPlayback) Series().AddWait(1);
  if (std::exchange(delay_after_enemy_looking, false)) Series().AddWait(0.3f);

  auto isSecret = [](const Ref<IFightCard>& card) { return card->Hidden() && !card->Friendly(); };
  bool usesSecret = !isPlayback && std::ranges::any_of(FindUsedCards(log), isSecret);
  Series().AddFreeAction([this] { fight_panel->ClearAllSelectedCards(); }, usesSecret ? 0.3f : 0);
  fight_panel->ClearEnemyHighlights();
}

// Runs as a step itself and still counts as one, so a Count() of 1 means that no other run waits
// behind it. With more queued, the comparison is left to the last run, since the rules may already
// be ahead of the table.
void FightAnimation::EndRun() {
  OnFinishAnimation.Raise();
  animation_in_play = false;
  UIFight& fight = *fight_panel;
  if (!fight.gm_my) return;
  // With nothing more to play the table and the rules must agree.
  if (Count() == 1) {
    UIFight::SeeTurn(fight.MyTurn());
    fight.ShowWhatDiffers();
    for (const Ref<UIFightCard>& card : fight.card_objects)
      if (!card->Dead()) grave->Destroy(card);  // the last move doesn't tell who rises after it
  }
  fight.UpdateField();
  fight.animation_timer->is_show = true;
  fight.animation_timer->UpdateTimer();
}

void FightAnimation::Stop() {
  if (!anim_series) return;
  animation_in_play = false;
  anim_series->Stop();
  ClearTable();
}

void FightAnimation::ClearTable() {
  if (!fight_panel) return;
  StopRoutines();
  unique_anims->StopRoutines();
  AnimationCollectorClear();
  loopAnimations->Hide();
  if (auto echoes = EchoPool::Instance())
    for (const Ref<EchoSprite>& echo : fight_panel->table_root->GetAllBelow<EchoSprite>(false))
      echoes->ReturnToPool(echo);
  fight_panel->spellIntro->SetVisible(false);
  fight_panel->table_root->position = {};
  for (const Ref<UIFightCard>& card : fight_panel->card_objects)
    if (card) card->EndMotions();
}

float FightAnimation::DelayAfterAnimations() const {
  const FightFacts::EnemyData& enemy = FightFacts::current_enemy_data;

  if (enemy.is_bot) return Bosses::chapter == 0 ? 1 : 0.2f;
  return Player::league.id < 20 ? 0.2f : 0.5f;
}

void FightAnimation::SetEnemySurrenderAnimation() {
  for (int position = 1; fight_panel && position <= 4; ++position) {
    Ref<UIFightCard> card = fight_panel->GetCardObject(position, false);
    if (!card || !card->Data() || card->Dead()) continue;
    Series().AddFreeAction(
        [card] {
          card->SetHidden(false);
          card->SetDeadAnimation(0, "", "", false, true);
        },
        0.5f);
  }
  Series().Play();
}

void FightAnimation::Collect(Object& effect) {
  // Effects that are gone by now leave null references; dropping them here keeps the list from
  // growing through a long fight.
  std::erase(animations_collector, nullptr);
  animations_collector.emplace_back(effect);
}

void FightAnimation::AnimationCollectorClear() {
  for (const Ref<Object>& effect : std::exchange(animations_collector, {}))
    if (effect) effect->Destroy();
}
