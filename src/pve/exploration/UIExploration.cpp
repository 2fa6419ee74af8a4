/*
 * Runs the scrolling map: it keeps the boss list, places tokens for bosses and squads, and moves
 * the view between chapters. A full Set stores the data, has InitTokens sort it and make missing
 * tokens, then refreshes their state and goes to the current chapter. Later searches depend on
 * that sorting. Moves to a boss or chapter go through MoveToChapter, which replaces the running
 * scroll and sets chapter_index_current for the cloud banks and the boss preview. OnFrame switches
 * the arrows and pulls the view back when it leaves the open chapters.
 */
#include "pve/exploration/UIExploration.h"

#include <algorithm>

#include "app/hud/CommonPanelFooter_v05.h"
#include "base/SafeMath.h"
#include "data/ArtCollection.h"
#include "data/Lessons.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "pve/raids/UIRaid.h"
#include "pve/raids/UIRaidSquad.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/TimeTools.h"
#include "text/Times.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/HelpData.h"
#include "ui/toolkit/layout/ScreenTool.h"

namespace {

/// How high up the map each chapter lies, from chapter 0 on.
constexpr std::array kChapterHeights{11, 840, 2165, 3390, 4550, 5640, 6810, 7950, 9190, 10520, 11700};
constexpr float kArrowDistance = 500;

template <class Token>
Ref<Token> MakeToken(Object& slot, const char* look, int bossId) {
  Token& token = Layout::Make<Token>(slot, "UIExploration", look);
  token.object().name = "boss" + std::to_string(bossId);
  token.SetActive(true);
  return token;
}

template <class Token>
Ref<Token> TokenOf(const std::map<int, Ref<Token>>& tokens, int bossId) {
  auto found = tokens.find(bossId);
  return found == tokens.end() ? nullptr : found->second;
}

}  // namespace

Ref<UIExploration> UIExploration::Instance() { return PanelOf<UIExploration>(); }

void UIExploration::OnCreated() {
  next_boss_circle->style = Tween::Style::PingPong;
  next_boss_circle->duration = 0.9f;
  next_boss_circle->PlayForward();
}

void UIExploration::OnFrame() {
  // While a scroll runs this is skipped, or the correction would start itself anew on every frame.
  if (!scroll_view->IsDragged() && !IsScrolling()) KeepInsideOpenChapters();
  float home = GetChapterScrollPosition(actualChapter);
  // Higher chapters have lower scroll positions, so a ViewY above home means that the view hangs
  // below the current chapter.
  scroll_up_sprite->SetActive(ViewY() > home + kArrowDistance);
  scroll_down_sprite->SetActive(ViewY() < home - kArrowDistance);
}

// Tokens.

void UIExploration::Set(PanelData data, bool onlyData) {
  panel_data = std::move(data);
  Bosses::chapterCount = static_cast<int>(chapters.size());
  InitTokens();
  if (onlyData) return;
  UpdateTokens2();
  NameChapters();
}

void UIExploration::NameChapters() {
  for (std::size_t i = 0; i < std::min(clouds_labels.size(), chapterNames.size()); ++i)
    clouds_labels[i]->SetText(chapterNames[i]);
}

void UIExploration::Set() {
  if (panel_data) Set(*panel_data, false);
}

void UIExploration::InitTokens() {
  std::vector<BossPtr>& bosses = panel_data->boss_data;
  if (bosses.empty()) return;
  std::ranges::sort(bosses, SortBossDataByOrder);
  int count = static_cast<int>(bosses.size());
  // Starts at the bosses that weren't there last time, each on the root at its sorted index: with
  // 10 known and 12 listed, roots 10 and 11. A token already found by id is kept.
  for (int i = bossCount; i < count && i < std::ssize(bosses_roots); ++i) {
    int id = bosses[i]->boss_id;
    if (GetExplorationToken(bosses[i])) continue;
    if (bosses[i]->minion) minion_tokens[id] = MakeToken<UIMinionToken>(*bosses_roots[i], "minion", id);
    else boss_tokens[id] = MakeToken<UIBossToken>(*bosses_roots[i], "boss", id);
  }
  // Compares with the old bossCount, so that is updated afterwards. The tokens must exist before
  // their faces can be hidden.
  if (currentChapter != actualChapter || count > bossCount) HideUnknownBosses();
  bossCount = count;
}

// First gives the boss tokens their real faces, which uncovers a boss whose chapter has been
// reached. Then the last boss of each later chapter is masked, provided that chapter's first boss
// has no stars. With chapter 3 current and 10 in all, chapters 4 to 10 are looked at. Squads are
// passed over.
void UIExploration::HideUnknownBosses() {
  std::map<int, std::vector<BossPtr>> ahead;  // by chapter
  for (const BossPtr& boss : panel_data->boss_data) {
    if (boss->minion) continue;
    if (auto token = GetBossToken(boss->boss_id))
      token->boss_avatar->SetArt(ArtCollection::GetCardAvatar(boss->boss_card_id));
    if (boss->chapter > actualChapter && boss->chapter <= std::ssize(chapters)) ahead[boss->chapter].push_back(boss);
  }
  UnknownBosses.clear();
  for (const auto& [chapter, bosses] : ahead) {
    Ref<UIBossToken> last = GetBossToken(bosses.back()->boss_id);
    if (bosses.front()->stars != 0 || !last) continue;
    last->boss_avatar->SetArt(ArtCollection::GetCardAvatar(0));
    UnknownBosses.push_back(bosses.back());
  }
  currentChapter = actualChapter;
}

void UIExploration::UpdateTokens2() {
  for (const BossPtr& boss : panel_data->boss_data) {
    bool isLocked = boss->stars == 0 && !BossIsAvailable(boss);
    if (auto token = TokenOf(minion_tokens, boss->boss_id); token && boss->minion) {
      token->Set(boss->boss_id, boss->stars > 0);
      token->DisableMinion(isLocked);
    }
    if (auto token = GetBossToken(boss->boss_id); token && !boss->minion) {
      token->Set(*boss);
      token->DisableBoss(isLocked);
      token->SetIsRaidBoss(UIRaid::raidData.bossId == boss->boss_id);
    }
  }
  SetNextFlag(true, false);
  MoveToActualChapter(0);
}

void UIExploration::UpdateTokens() {
  if (!panel_data) return;
  SetNextFlag(true, false);
  first_unkilled_flag = false;
  for (const BossPtr& boss : panel_data->boss_data) {
    // With 5 complete, order 8 stays open and order 9 raises the flag, which then holds for the
    // rest of the sorted list.
    if (complete_bosses_count + 3 < boss->order) first_unkilled_flag = true;
    if (auto token = TokenOf(minion_tokens, boss->boss_id)) token->DisableMinion(first_unkilled_flag);
    if (auto token = GetBossToken(boss->boss_id)) token->DisableBoss(first_unkilled_flag);
  }
  MoveToActualChapter(0);
}

Ref<IExplorationToken> UIExploration::GetExplorationToken(const BossPtr& boss) const {
  if (!boss) return nullptr;
  if (boss->minion) return TokenOf(minion_tokens, boss->boss_id);
  return GetBossToken(boss->boss_id);
}

Ref<UIBossToken> UIExploration::GetBossToken(int id) const { return TokenOf(boss_tokens, id); }

Ref<Object> UIExploration::GetBossTokenTransform(const BossPtr& boss) const {
  Ref<IExplorationToken> token = GetExplorationToken(boss);
  return token ? token->object().Parent() : nullptr;
}

// A hard call turns the circle on or off and remembers that. A soft one moves the circle to the
// next unbeaten boss and applies its on only while circle_hard_showing is set; without a slot to
// move to, the circle is hidden.
void UIExploration::SetNextFlag(bool on, bool hard) {
  if (hard) {
    circle_hard_showing = on;
    return next_boss_circle->SetActive(on);
  }
  BossPtr next = GetFirstNotCompletedBoss();
  Ref<Object> slot = GetBossTokenTransform(next);
  if (!slot) return next_boss_circle->SetActive(false);
  Object& marker = next_boss_circle->object();
  marker.SetParent(*slot, false);
  marker.SetChildIndex(0);
  marker.position = next->minion ? Vec2{3, 3} : Vec2{};
  next_boss_circle->from = Vec2{1, 1} * (next->minion ? 0.8f : 1.5f);
  next_boss_circle->to = Vec2{1, 1} * (next->minion ? 1.5f : 2);
  if (circle_hard_showing) marker.SetActive(on);
}

// Scrolling.

float UIExploration::GetChapterScrollPosition(int chapter) {
  auto height = static_cast<float>(kChapterHeights[std::clamp<int>(chapter, 0, kChapterHeights.size() - 1)]);
  // Half of any extra screen height is added: chapter 1 rests at -840 on a screen of the wide
  // height and at -890 on one 100 taller.
  return -height - (ScreenTool::ScreenHeight() - ScreenTool::WideScreenHeight) / 2;
}

void UIExploration::PreloadChapter(int chapter) {
  if (chapter >= 1 && chapter <= std::ssize(chapters)) chapters[chapter - 1]->PreloadImage();
}

/// How much further up than its chapter the view has to go to show a boss.
float UIExploration::CalculateBossOffset(BossPtr boss) const {
  if (!boss) boss = GetFirstNotCompletedBoss();
  Ref<Object> slot = GetBossTokenTransform(boss);
  if (!slot) return 0;
  float visible = 300 +
                  std::clamp(ScreenTool::ScreenHeight(), ScreenTool::WideScreenHeight, ScreenTool::LongScreenHeight) -
                  ScreenTool::WideScreenHeight;
  float y = slot->position.y + slot->Parent()->Parent()->position.y;
  // On a screen of the wide height in chapter 1, visible is 300 and the scroll position -840, so a
  // slot at 1300 gives 1300 - 1140 = 160. A slot at 1000 needs no extra way and gives 0. Callers
  // negate the result.
  return std::max(0.f, y - (visible - GetChapterScrollPosition(boss->chapter)));
}

void UIExploration::MoveToActualChapter(float duration) {
  PreloadChapter(std::max(actualChapter, 1));
  MoveToChapter(duration, actualChapter, -CalculateBossOffset(nullptr));
}

void UIExploration::MoveToBoss(const BossPtr& boss, std::function<void()> finishAction) {
  if (!boss) return;
  // Needed before the scroll starts, since OnFrame loads no pictures while the map is scrolling.
  PreloadChapter(boss->chapter);
  MoveToChapter(1, boss->chapter, -CalculateBossOffset(boss), std::move(finishAction));
}

void UIExploration::MoveToChapter(float duration, int chapter_num, float offset, std::function<void()> finishAction) {
  SetActive(true);
  chapter_index_current = chapter_num;
  scrolling.Stop();
  scroll_view->Catch();
  scrolling = Scroll(duration, GetChapterScrollPosition(chapter_num) + offset, std::move(finishAction));
}

Routine UIExploration::Scroll(float duration, float target, std::function<void()> finishAction) {
  if (duration == 0) scroll_view->MoveBy({0, target - ViewY()});
  for (float timer = duration; timer > 0 && !scroll_view->IsDragged();) {
    timer = std::max(0.f, timer - static_cast<float>(Clock::SmoothDelta()));
    // Takes a growing share of what is left: with a duration of 1, a quarter at timer 0.75 and all
    // of it at 0, so an undisturbed scroll lands on the target.
    scroll_view->MoveBy({0, (target - ViewY()) * (1 - timer / duration)});
    co_await NextFrame();
  }
  // A drag ends the loop early, yet the action still runs; ShowBossForRaidForItems counts on it to
  // lift its screen block.
  if (finishAction) finishAction();
}

/// The player may look two chapters ahead.
void UIExploration::KeepInsideOpenChapters() {
  constexpr float kSeconds = 0.3f, kSlack = 0.5f;
  // Stays between chapter 1 and the last one: chapter 0 opens the map up to 2, the last chapter
  // only up to itself.
  int top = std::clamp(SafeAdd(actualChapter, 2), 1, static_cast<int>(chapters.size()));
  auto edge = static_cast<float>(320 - chapters[top - 1]->sprMap->Height() / 2);
  // The slack keeps a rounding error at the limit from starting a new scroll each frame.
  if (ViewY() < GetChapterScrollPosition(top) + edge - kSlack) MoveToChapter(kSeconds, top, edge);
  else if (ViewY() > GetChapterScrollPosition(1) + kSlack) MoveToChapter(kSeconds, 1, 0);
}

// Buttons.

void UIExploration::UpdateRaidData() {
  const RaidData& raid = UIRaid::raidData;
  raidButton->SetActive(!raid.IsEarlyToShow() && !TutorialMenuBlocker::IsBlocked(TutorialMenuBlocker::Raid));
  std::int64_t left = TimeTools::SecondsUntil(raid.time);
  raidTimerLabel->SetActive(raid.IsRun());
  // Once the time is up the text goes empty, even if IsRun still keeps the label active.
  raidTimerLabel->SetText(left > 0 ? StringTools::SecondsToCooldown(left) : "");
  raidButtonPlus->SetActive(raid.finish || raid.IsAvailable());
}

void UIExploration::OnNextChapter() {
  PlayClick();
  NextChapter();
}

void UIExploration::OnPortal() { PanelOf<CommonPanelFooter_v05>()->OnMainMenu(); }

void UIExploration::OnInfo() {
  Taps::Help("information_exploration", "СПРАВКА_ПРИКЛЮЧЕНИЯ", HelpData::adventureInfoServer);
}

void UIExploration::OnRaid() {
  PlayClick();
  if (UIRaid::raidData.IsRun()) PanelOf<UIRaid>()->Set();
  else UIRaidSquad::Open(GetLastCompletedBoss());
}
