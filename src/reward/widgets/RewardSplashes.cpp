/*
 * Runs the larger reward splashes: chest, prize, jackpot, card choice, new level and new chapter.
 * Each sets its texts and then starts its entrance through PlayEntrance, while chest and prize
 * leave through a separate pair of group tweens. The level and chapter splashes carry on after
 * Show returns, in routines that wait between steps. The chapter splash also holds back its button
 * until its routine is done.
 */
#include "reward/widgets/RewardSplashes.h"

#include <algorithm>

#include "app/hud/CommonPanelHeader.h"
#include "app/popups/UINewLevel.h"
#include "base/SafeMath.h"
#include "base/Utf8.h"
#include "data/Bosses.h"
#include "shell/AudioManager.h"
#include "shell/SaveManager.h"
#include "text/Loc.h"
#include "ui/toolkit/objects/GameTools.h"

// Collects tweens of every kind, so a tween added below the root in the layout joins the entrance
// without any code.
void PlayEntrance(const Object& root) { GameTools::JustPlayTweenAnimationForward({root.GetAllBelow<Tween>()}); }

// A chest, a prize ----------------------------------------------------------------------------------------------------

void UIRewardSplashNewChest::Show(const std::string& customTitle) {
  Show(customTitle.empty() ? Loc::Get("Сундук куплен") : customTitle, "");
}

void UIRewardSplashNewChest::Show(const std::string& text, const std::string& underText) {
  tapeText->SetText(text);
  undertapeText->SetText(underText);
  // The group tweens carry the splash away when played forward, so they go back to their start
  // before it is shown again. They must stay outside `entrance`, or PlayEntrance would play the
  // exit too.
  GameTools::SetTweensToNull(true, {group_tween_pos, group_tween_alpha});
  PlayEntrance(*entrance);
  ShowSun(false, false);
  ShowRadiance();
}

// Without animation the object and its tween are set at once. With it, fading out leaves the
// object active, and fading in starts from zero only if the object was inactive; otherwise it
// continues from where the tween stands.
void UIRewardSplashNewChest::ShowSun(bool value, bool animate) {
  if (!animate) {
    sun_radiance_alpha->SetActive(value);
    return GameTools::SetTweensToNull(!value, {sun_radiance_alpha});
  }
  if (!value) return sun_radiance_alpha->PlayReverse();
  if (!sun_radiance_alpha->object().IsActive()) sun_radiance_alpha->ToStart();
  sun_radiance_alpha->SetActive(true);
  sun_radiance_alpha->PlayForward();
}

void UIRewardSplashNewChest::Hide() {
  // A factor of 1 means that the splash has already left, so a second Hide does not play the exit
  // again.
  if (group_tween_alpha->Factor() != 1) GameTools::JustPlayTweenAnimationForward({group_tween_pos, group_tween_alpha});
}

void UIRewardSplashNewPrize::Show(const std::string& newTitle, const std::string& subTitle) {
  if (!newTitle.empty()) title->SetText(newTitle);
  undertape_text->SetActive(!subTitle.empty());
  undertape_text->SetText(subTitle);
  GameTools::SetTweensToNull(true, {group_tween_pos, group_tween_alpha});
  PlayEntrance(*entrance);
}

void UIRewardSplashNewPrize::Hide() {
  if (group_tween_alpha->Factor() == 1) return;
  GameTools::JustPlayTweenAnimationForward({group_tween_pos, group_tween_alpha});
  GameTools::PlayTweenAnimationReverse(0.25f, {radiance_tween_scale});
}

// Crests --------------------------------------------------------------------------------------------------------------

void HeraldicSplash::Play(const std::string& title, const std::string& subTitle) {
  tapeText->SetText(title);
  undertapeText->SetText(subTitle);
  PlayEntrance(object());
}

void SplashJackpot::Show(const std::string& title, const std::string& subTitle) {
  // Play does not activate anything, so this splash does it here, while SplashSelectCard relies on
  // its owner.
  SetActive(true);
  Play(title.empty() ? utf8text::Upper(Loc::Get("Джекпот")) : title,
       subTitle.empty() ? Loc::Get("Поздравляем!") + "\n" + Loc::Get("Вы получили редчайшую награду!") : subTitle);
}

void SplashSelectCard::Show(const std::string& customTitle, const std::string& customSubTitle) {
  Play(customTitle.empty() ? Loc::Get("Карта получит опыт") : customTitle,
       customSubTitle.empty() ? Loc::Get("Выберите карту") : customSubTitle);
}

// A new level ---------------------------------------------------------------------------------------------------------

void NewLevelSplash::Show(int level_old, int level_new, int trainExp) {
  constexpr int kBossesBeforeTraining = 5;
  level_label->SetText(std::to_string(level_old));
  // The hint about training appears from 5 beaten bosses on, or earlier if the saved flag is 1.
  undertape_text->SetActive(Bosses::beaten >= kBossesBeforeTraining ||
                            SaveManager::GetSaveInt(SaveManager::Keys::ShowAdvancedShop, 0) == 1);
  undertape_text->SetText(Format(Loc::Get("В Тренировке карт в Магазине стало больше опыта"), trainExp));
  PlayEntrance(object());
  // PlayEntrance starts the tweens below this object, so these two are put back to rest after it;
  // ChangeLevel restarts them for each level.
  lvl_emission_alpha->ToStart();
  lvl_scale->ToEnd();
  // Must be read before SetActive. A splash that is already up gets no second ChangeLevel running
  // beside the first.
  if (object().IsActive()) return;
  SetActive(true);
  if (auto header = CommonPanelHeader::Instance()) avatar->SetArt(header->avatar_sprite->Art());
  ChangeLevel(level_old, level_new);
}

// Counts one level at a time: from 3 to 5 the label changes to 4, then to 5. Each number waits for
// the glow to finish plus 0.2 seconds. If the new level is not above the old one, nothing plays.
Routine NewLevelSplash::ChangeLevel(int old_level, int new_level) {
  for (int level = old_level; level < new_level;) {
    lvl_emission_alpha->Restart();
    co_await Seconds{lvl_emission_alpha->duration + 0.2f};
    level_label->SetText(std::to_string(++level));
    lvl_emission_alpha->ToStart();
    lvl_scale->Restart();
    lvl_firework->Play();
    arrows_anim->Play();
    co_await Seconds{0.2};
  }
}

// A new chapter -------------------------------------------------------------------------------------------------------

std::string UIRewardChestUnlockSplash::GetChapterName(int num) {
  // Text keys do not follow the chapter numbers all the way: chapter 5 reads index 3 and gets key
  // 4, but chapter 8 reads index 6 and gets 9, and chapter 10 gets 8. Numbers outside 2 to 10 use
  // key 0.
  constexpr int kKeyFromSecond[] = {1, 2, 3, 4, 5, 6, 9, 7, 8};
  return Loc::Get("Перешли в Приключение_" + std::to_string(num >= 2 && num <= 10 ? kKeyFromSecond[num - 2] : 0));
}

void UIRewardChestUnlockSplash::Show(std::vector<int> chest_exp, std::function<void()> after_action) {
  buttons_block = true;
  action_after_close = std::move(after_action);
  InitObjects();
  SetActive(true);
  ShowProcess(std::move(chest_exp));
}

void UIRewardChestUnlockSplash::InitObjects() {
  // Names the chapter after Bosses::chapter: a value of 3 gives the name of chapter 4.
  chapterLabel->SetText(Format(Loc::Get("Вы перешли в"), GetChapterName(SafeAdd(Bosses::chapter, 1))));
  content->SetActive(false);
}

// The vector is taken by value because the routine reads it after waiting, when the caller's copy
// may be gone.
Routine UIRewardChestUnlockSplash::ShowProcess(std::vector<int> chest_exp) {
  while (UINewLevel::IsShown()) co_await NextFrame();
  AudioManager::Play(AudioList::TaskComplete);
  for (std::size_t i = 0; i < chest_exp_labels.size(); ++i)
    chest_exp_labels[i]->SetText(i < chest_exp.size() ? Format(Loc::Get("Опыт трём картам"), chest_exp[i] / 3) : "");
  content->SetActive(true);
  PlayEntrance(object());
  co_await Seconds{1};
  // Until this point, one second after the content appears, TakeResources ignores presses.
  buttons_block = false;
}

void UIRewardChestUnlockSplash::TakeResources() {
  if (buttons_block) return;
  SetActive(false);
  // The action is taken out before it runs, so it runs once per Show, and it may itself call Show
  // with a new action without losing it.
  if (auto action = std::exchange(action_after_close, nullptr)) action();
}
