/*
 * Shows bosses and squads on the map and decides what a tap on one does. Set and the Disable
 * methods store the state that OnFight later reads. A locked boss, a boss with its mark on and a
 * beaten squad answer with a bubble, and a locked squad doesn't answer. Otherwise boss_current is
 * set and a request for the preview is queued.
 */
#include "pve/exploration/MapTokens.h"

#include "net/Queue.h"
#include "pve/exploration/BossRequests.h"
#include "pve/exploration/UIBossPreview.h"
#include "pve/exploration/UIExploration.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/effects/MaterialsCollection.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

constexpr float kSpeechSeconds = 5;

}  // namespace

void UIBossToken::Set(const BossData& data) {
  id = data.boss_id;
  stars_count = data.stars;
  my_chapter = data.chapter;
  stars_container->SetActive(stars_count >= 1 && my_chapter != 0);
  // Chapter 0 swaps the stars for the mark from one star on; elsewhere it takes three stars and
  // finished. OnFight reads this mark to refuse the fight.
  complete_mark->SetActive(stars_count >= 1 && (my_chapter == 0 || (stars_count == 3 && data.finished)));
  for (int i = 0; i < std::ssize(stars); ++i) stars[i]->SetActive(i < stars_count);
}

void UIBossToken::SetIsRaidBoss(bool isRaidBoss) {
  baseGlow->SetActive(!isRaidBoss);
  raidGlow->SetActive(isRaidBoss);
}

void UIBossToken::DisableBoss(bool dis) {
  disabled = dis;
  MaterialsCollection::SetGrayScale(boss_avatar, dis);
}

void UIBossToken::OnFight() {
  if (disabled) {
    BossPtr boss = UIExploration::GetBossDataByBossId(id);
    if (!boss) return;
    std::string text = UIExploration::IsUnknownBoss(id) ? Loc::Get("Откроется позже") : boss->name;
    return Bubble::Set(boss_avatar, text, kSpeechSeconds, Bubble::Up_HorizontalAuto, {0, -12});
  }
  PlayClick();
  if (complete_mark->IsActive())
    return Bubble::Set(boss_avatar, Loc::Get("Вы слишком сильны, \nя сдаюсь"), kSpeechSeconds,
                       Bubble::Up_HorizontalAuto);
  // Set before the request goes out, because the preview's fight and reward buttons send whatever
  // boss_current holds.
  UIExploration::boss_current = id;
  PanelOf<UIBossPreview>()->SetStars(stars_count);
  Queue("EXPLORATION_BOSS_IN", &BossPreviewRequest::SendBossView, id);
}

void UIMinionToken::Set(int bossId, bool is_complete) {
  id = bossId;
  was_complete = is_complete;
  mark->SetActive(!is_complete);
}

void UIMinionToken::DisableMinion(bool dis) {
  disabled = dis;
  MaterialsCollection::SetGrayScale(mark, dis);
}

void UIMinionToken::OnFight() {
  if (disabled) return;
  PlayClick();
  if (was_complete) {
    Vec2 offset{15, object().WorldPosition().y < 0.5f ? -70.f : 20.f};
    return Bubble::Set(object(), Loc::Get("Вражеский отряд повержен!"), kSpeechSeconds, Bubble::Up_HorizontalAuto,
                       offset);
  }
  UIExploration::boss_current = id;
  PanelOf<UIBossPreview>()->SetStars(-1);
  Queue(RequestTypes::FightBossPreview, id);
}
