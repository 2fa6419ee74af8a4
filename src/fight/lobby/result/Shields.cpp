/*
 * Shows the shield that ends a fight, whole or broken, and lights the stars won. For a victory
 * `SetStars` should come before `Show`, which reads the chapter and the minion flag to decide
 * whether stars appear at all. `ShowStarsProcess` then lights them one by one from the stored old
 * and new counts, and `MoveUp` plays the shield's move and fade.
 */
#include <algorithm>

#include "data/Bosses.h"
#include "fight/lobby/result/FightOutcome.h"
#include "fight/lobby/result/UIFightDefeatShield.h"
#include "fight/lobby/result/UIFightWinShield.h"
#include "fight/screen/table/FightFacts.h"
#include "reward/screen/RewardData.h"
#include "shell/AudioManager.h"
#include "text/Loc.h"

std::string FightOutcome::NoVictoryText() { return Loc::Get(is_draw ? "НИЧЬЯ" : "ПОРАЖЕНИЕ"); }

// Victory ------------------------------------------------------------------------------------------------------------

void UIFightWinShield::Show(const std::string& customTitle, const std::string&) {
  AudioManager::Play(AudioList::RewardBossWin);
  SetActive(true);
  victory_tween_pos->ToStart();
  victory_shield_alpha->ToStart();
  // Stars belong to a bot's fight within a chapter; a minion has none.
  stars_object->SetActive(FightFacts::fight_with_bot && current_chapter != 0 && !it_was_minion);
  victory_tween_scale->Restart();
  for (const auto& tube : tubes_tweens) tube->Restart();
  for (const auto& wing : wings_tweens_scale) wing->Restart();
  for (const auto& wing : wings_tweens_rotation) wing->Restart();
  shield_tween->Restart();

  bool isWatched = !FightFacts::fightView.isNormalView();
  playbackWinnerLabel->SetActive(isWatched);
  if (isWatched) {
    const FightFacts::EnemyData& upper = FightFacts::current_enemy_data;
    // A winner who isn't the upper player is taken to be the bottom one.
    SetTapeText(FightOutcome::winnerId == upper.player_id ? upper.name : FightFacts::bottom_enemy_data.name);
    playbackWinnerLabel->SetText(Loc::Get("Победитель") + "!");
  }
  for (const auto& star : stars_illum) {
    star->ResetAll();
    star->ResetEmergence();
    star->PlayEmergence();
  }
  // Comes last so that a custom title replaces the winner's name set above.
  if (!customTitle.empty()) SetTapeText(customTitle);
}

void UIFightWinShield::PlayFireworks() {
  for (const auto& firework : {blue_firework, green_firework, violet_firework}) firework->Play();
}

void UIFightWinShield::MoveUp() {
  victory_tween_pos->PlayForward();
  victory_shield_alpha->PlayForward();
}

void UIFightWinShield::SetStars(int stars_new, const JSONObject& boss_info) {
  new_stars_count = stars_new;
  current_chapter = boss_info.GetInt("chapter");
  it_was_minion = boss_info.GetBoolean("minion");
  // The old count isn't updated for a minion, whose stars `Show` keeps hidden.
  if (it_was_minion) return;
  auto known = Bosses::stars.find(boss_info.GetInt("bossId"));
  // A boss without an entry counts as having no stars yet.
  old_stars_count = known == Bosses::stars.end() ? 0 : known->second;
  ShowOldStars();
}

void UIFightWinShield::SetStars(const RewardData& data) {
  new_stars_count = data.pve_stars;
  current_chapter = data.pve_chapter;
  it_was_minion = data.pve_is_minion;
  if (it_was_minion) return;
  old_stars_count = data.pve_stars_old;
  ShowOldStars();
}

void UIFightWinShield::ShowOldStars() {
  // With 2 old stars the first two are lit and the rest are dark.
  for (int i = 0; i < std::ssize(stars_illum); ++i) stars_illum[i]->SetStarState(old_stars_count > i);
}

void UIFightWinShield::ShowStarsProcess() {
  // With the stars hidden, the routine isn't started.
  if (stars_object->IsActiveInScene()) LightStars();
}

Routine UIFightWinShield::LightStars() {
  // A weaker repeat takes no stars away: 3 held and 1 won still light 3.
  new_stars_count = std::max(new_stars_count, old_stars_count);
  for (int i = 0; i < new_stars_count && i < std::ssize(stars_illum); ++i) {
    // With 1 held and 3 reached, the first star gives the half glow and the next two play as new.
    // Each waits for the one before it to finish.
    bool wasHeld = i < old_stars_count;
    if (wasHeld) stars_illum[i]->PlayHalfEmission();
    else stars_illum[i]->PlayNewStar();
    while (stars_illum[i]->in_process) co_await NextFrame();
    if (wasHeld) co_await Seconds{0.1};
  }
  co_await Seconds{1};
}

// Defeat -------------------------------------------------------------------------------------------------------------

void UIFightDefeatShield::Show() {
  AudioManager::Play(AudioList::RewardBossLose);
  tape_label->SetText(FightOutcome::NoVictoryText());
  // The picture sits on the object that carries the shield's tween, and is chosen anew each time
  // because a draw and a defeat share it.
  shield_tween->object().Get<Sprite>()->SetArt(FightOutcome::is_draw ? "result/shield-even" : "result/shield-broken");
  SetActive(true);
  // Undoes an earlier `MoveUp`, which would otherwise leave the shield moved and faded.
  defeat_tween_pos->ToStart();
  defeat_shield_alpha->ToStart();
  defeat_tween_scale->Restart();
  shield_tween->Restart();
  shield_radiance->Restart();
  for (const auto& sword : swords_tweens_pos) sword->Restart();
  for (const auto& sword : swords_tweens_rot) sword->Restart();
}

void UIFightDefeatShield::MoveUp() {
  defeat_tween_pos->Restart();
  defeat_shield_alpha->Restart();
}
