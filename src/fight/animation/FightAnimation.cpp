#include "fight/animation/FightAnimation.h"

#include <cmath>

#include "data/Player.h"
#include "fight/animation/FightEntry.h"
#include "fight/animation/Motion.h"
#include "fight/screen/Hooks.h"
#include "fight/screen/cards/CardController.h"
#include "fight/screen/table/UIFight.h"
#include "shell/StateMachine.h"

AnimationSeries& FightAnimation::Series() {
  if (!series) series = object().GetOrAdd<AnimationSeries>();
  return *series;
}

void FightAnimation::PlayAnimations(FightLog log) {
  Ref<UIFight> fight = PanelOf<UIFight>();
  if (!fight) return;
  BeginRun(*fight, log);
  bool hasRevealed = false;  // the next blow waits until the player has seen whom it comes from
  for (const StatePvpLog& entry : log) {
    FightEntry shown(*this, Series(), *fight, entry, log);
    if (entry.act != GameManager::ACTION_UNHIDDEN && std::exchange(hasRevealed, false)) Series().AddWait(0.3f);
    if (entry.act == GameManager::ACTION_UNHIDDEN) hasRevealed |= shown.IsSecret();
    shown.Queue();
  }
  if (!fight->IsRoundFinished()) Series().AddWait(DelayAfterAnimations());
  Series().AddFreeAction([this] { EndRun(); }, 0);
  Series().Play();
}

void FightAnimation::BeginRun(UIFight& fight, const FightLog& log) {
  animation_in_play = true;
  Series().AddFreeAction([this] { animation_in_play = true; }, 0);
  if (FightFacts::fightView.isPlayback) Series().AddWait(1);
  if (std::exchange(delay_after_enemy_looking, false)) Series().AddWait(0.3f);

  bool comesFromHidden = std::ranges::any_of(log, [&](const StatePvpLog& entry) {
    Ref<IFightCard> card = entry.from != 0 ? fight.GetCard(entry.fromUserId, entry.from) : nullptr;
    return card && card->Hidden() && !card->Friendly() && entry.act != GameManager::ACTION_CAN_MOVE &&
           entry.act != GameManager::ACTION_CANT_MOVE;
  });
  Series().AddFreeAction([screen = Ref(fight)] { screen->ClearAllSelectedCards(); },
                         comesFromHidden && !FightFacts::fightView.isPlayback ? 0.3f : 0);
  fight.ClearEnemyHighlights();
}

void FightAnimation::EndRun() {
  animation_in_play = false;
  OnFinishAnimation.Raise();
  Ref<UIFight> fight = PanelOf<UIFight>();
  if (!fight || !fight->gm_my) return;
  // With nothing more to play the table and the rules must agree.
  if (Count() == 1) {
    FightFacts::TurnWeSeeMy = fight->MyTurn();
    fight->ShowWhatDiffers();
  }
  fight->UpdateField();
  fight->animation_timer->is_show = true;
  fight->animation_timer->UpdateTimer();
}

void FightAnimation::Stop() {
  if (!series) return;
  animation_in_play = false;
  series->Stop();
  StopRoutines();
  shooting_range->Clear();
  enchant_range->Clear();
}

float FightAnimation::DelayAfterAnimations() const {
  const FightFacts::EnemyData& enemy = FightFacts::current_enemy_data;
  if (!enemy.Exists() && !enemy.is_bot) return 0;
  if (enemy.is_bot) return FightHooks::adventures.chapter() == 0 ? 1 : 0.2f;
  return Player::league.id < 20 ? 0.2f : 0.5f;
}

void FightAnimation::SetEnemySurrenderAnimation() {
  Ref<UIFight> fight = PanelOf<UIFight>();
  for (int position = 1; fight && position <= 4; ++position) {
    Ref<UIFightCard> card = fight->GetCardObject(position, false);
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

Routine FightAnimation::SwapCardMoveProcess(Ref<UIFightCard> card1, Ref<UIFightCard> card2, float full_time) {
  Ref<UIFight> fight = PanelOf<UIFight>();
  if (!card1 || !card2 || !fight) co_return;
  Vec2 place1 = card1->object().position, place2 = card2->object().position;
  std::swap(fight->card_objects[card1->card_data->place_id], fight->card_objects[card2->card_data->place_id]);
  std::swap(card1->card_data->place_id, card2->card_data->place_id);
  std::swap(card1->card_data->position, card2->card_data->position);
  std::swap(card1->startFallPosition, card2->startFallPosition);
  card1->SetTopMost(true);
  co_await Motion::Play(full_time, [=](float part) {
    float eased = part * part * (3 - 2 * part);
    card1->object().position = Mix(place1, place2, eased);
    card2->object().position = Mix(place2, place1, eased);
  });
  card1->SetDefaultPosition(place2);
  card2->SetDefaultPosition(place1);
  card1->SetTopMost(false);
}

Routine FightAnimation::ShakeTable(float strength) {
  Ref<UIFight> fight = PanelOf<UIFight>();
  if (!fight) co_return;
  co_await Motion::Play(0.3f, [=](float part) {
    float left = strength * (1 - part);
    fight->table_root->position = {left * std::sin(part * 34), left * std::cos(part * 27)};
  });
  fight->table_root->position = {};
}
