/*
 * Runs the one header bar over the screens: it shows level, experience and resources, counts them
 * up, and moves, shortens or hides itself for the window on show. Windows leave their wishes in
 * three shared records through static methods; FollowWindows compares the latest wishes with the
 * present state and applies the difference. Numbers come from panel_data: Set shows them at once,
 * while the Animated methods run up to them. The level label doubles as the record of which level
 * the player has seen, so celebrations start from its text.
 */
#include "app/hud/CommonPanelHeader.h"

#include <algorithm>
#include <vector>

#include "app/hud/Hooks.h"
#include "app/popups/UINewLevel.h"
#include "base/Format.h"
#include "base/Numbers.h"
#include "base/SafeMath.h"
#include "data/ArtCollection.h"
#include "data/Lessons.h"
#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/Deferred.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "shell/WhileShown.h"
#include "text/Loc.h"
#include "text/StringTools.h"
#include "ui/toolkit/hints/Bubble.h"
#include "ui/toolkit/layout/ScreenResizer.h"
#include "ui/toolkit/layout/ScreenTool.h"

namespace {

constexpr float kCountTime = 0.5f;
constexpr int kMostLevelsCounted = 30;    // one a frame at most; the rest is a jump
constexpr float kShortHeaderShift = -46;  // the resources, without the avatar beside them

Ref<CommonPanelHeader> instance;
WhileShown<int> depths;
WhileShown<bool> shortVersions, slides;  // a header that is away has slid up out of sight

int MixWhole(int from, int to, float part) { return ToInt(Mix<float>(from, to, part)); }

/// How a target answers when something lands on it: it jumps up and comes back.
void AddJump(Object& target) {
  // The curve peaks at 0.35 of the time, after about 0.08 seconds, and is back at 0 at the end, so
  // the target finishes at its starting size. CopyTarget in the flight code reads these settings.
  auto& jump = target.GetOrAdd<TweenScale>();
  jump.to = {1.45f, 1.45f};
  jump.duration = 0.22f;
  jump.curve = Curve({{0, 0, 0, 6}, {0.35f, 1, 0, 0}, {1, 0, 0, 0}});
}

/// What a resource is for, beside its number.
void ExplainResource(Ref<IntLabel> label, std::string_view icon, std::string_view title, std::string_view description) {
  std::string text = Loc::Get(description);
  for (std::string_view lineBreak : {"\n", "[br]"})
    for (std::size_t at; (at = text.find(lineBreak)) != std::string::npos;) text.replace(at, lineBreak.size(), " ");
  std::string frame = Format("[img=30]{0}[/img]", icon);
  Bubble::SetWidthBB(480);
  Bubble::Set(
      label, Format("[bb][center]{0}{1}{2}{1}{0}\n{3}[/center]", frame, "[img=10]#SPACE#[/img]", Loc::Get(title), text),
      5, Bubble::DownLeft, {0, 7});
}

}  // namespace

Ref<CommonPanelHeader> CommonPanelHeader::Instance() { return instance; }

void CommonPanelHeader::OnCreated() {
  // Has to come before ShowVersion below, which calls UpdateHeaderPosition: that returns at once
  // without an instance, and it writes to my_tween_pos, which must exist by then too.
  instance = this;
  object().GetOrAdd<Panel>().depth = kBaseDepth;
  my_tween_pos = object().GetOrAdd<TweenPosition>();
  lvl_prog_txt_tween->from = 0;
  lvl_prog_txt_tween->ToStart();
  headerResources->lvl_prog_txt_tween = lvl_prog_txt_tween;
  for (const Ref<Object>& target : {GoldTargetIcon, SilverTargetIcon, ExpTargetIcon, EnergyTargetIcon, KeyTargetIcon,
                                    GemTargetIcon, Ref<Object>(avatar_sprite->object())})
    AddJump(*target);
  ShowVersion(true);
  Hear(ScreenResizer::OnScreenResize, UpdateHeaderPosition);
  Hear(EventList::CurrentTutorialChanged, [this](TutorialBase* running) {
    if (!running && UINewLevel::was_set) CelebrateAfterLesson();
  });
}

/// At once, and not in the way of the player's next tap; but the next lesson may follow in this very frame.
Routine CommonPanelHeader::CelebrateAfterLesson() {
  // Both conditions are tested again after the wait, as either may have changed during the frame.
  co_await NextFrame();
  if (UINewLevel::was_set && !Lessons::IsRunning()) UpdateResources();
}

void CommonPanelHeader::OnEnabled() {
  SetPremiumIco();
  // Puts the header straight to its place without a slide. FollowWindows, right after, then finds
  // place and wish in agreement and starts no tween; it still corrects depth and variant.
  slides.Latest(false) ? my_tween_pos->ToEnd() : my_tween_pos->ToStart();
  FollowWindows();
}

void CommonPanelHeader::Set(const PanelData& data) {
  level->SetText(std::to_string(data.level));
  headerResources->UpdateResources();
  ShowExp(static_cast<float>(data.exp), data.exp_next);
  // The next ExpUpdateProcess counts from these two, so numbers shown at once must be recorded
  // here as well.
  saved_exp = data.exp;
  saved_exp_next = data.exp_next;
}

void CommonPanelHeader::ShowExp(float exp, int next) {
  // With next at 0 the bar is empty instead of dividing by zero; 30 of 120 fills a quarter.
  level_progress->SetValue(next > 0 ? exp / static_cast<float>(next) : 0);
  SetUserExpString(ToInt(exp), next);
}

void CommonPanelHeader::SetUserExpString(int cur, int max) {
  // The colon and space matter beyond looks: a flight of experience splits this text there to find
  // the number it counts up.
  lvl_prog_txt_cur->SetText(Format("{0}: {1}", Loc::Get("Опыт"), FormatStringTool::ToStringWithSpaces(cur)));
  lvl_prog_txt_max->SetText(FormatStringTool::ToStringWithSpaces(max));
}

void CommonPanelHeader::SetPremiumIco() {
  int premium = panel_data.premium_id;
  if (premium != 0) buff_ico->SetArt(ArtCollection::GetBuffIco(premium == 1 ? 0 : 1));
  buff_ico->SetActive(premium != 0);
}

void CommonPanelHeader::UpdateResources() {
  // The level must be read off the label before Set overwrites it, or old and new would be equal
  // and the rise lost.
  int levelBefore = ShownLevel();
  Set(panel_data);
  UINewLevel::Show(levelBefore, panel_data.level);
}

void CommonPanelHeader::CelebrateLevel() {
  int level = panel_data.level;
  // The old level passed on is below the new one even if the label is already up to date: label 7
  // and level 7 give 6 and 7, label 5 gives 5 and 7.
  if (instance) UINewLevel::Show(std::min(instance->ShownLevel(), level - 1), level);
}

int CommonPanelHeader::ShownLevel() const {
  int shown = 0;
  return FormatStringTool::TryParseWithSpaces(level->Text(), shown) ? shown : panel_data.level;
}

// Numbers that run up.

void CommonPanelHeader::AnimatedGoldUpdate(int early_count, bool add_to_old) {
  if (!instance) return;
  HeaderResources& resources = *instance->headerResources;
  // With add_to_old the label itself is the base, so 100 on show and an early_count of 20 aim at
  // 120 whatever the data says; otherwise the base is the player's gold without the part still
  // pending.
  resources.SetGold(SafeAdd(add_to_old ? resources.goldLabel->Value() : HeaderResources::GoldToShow(), early_count),
                    kCountTime);
}

void CommonPanelHeader::AnimatedSilverUpdate(int early_count, bool add_to_old) {
  if (!instance) return;
  HeaderResources& resources = *instance->headerResources;
  resources.SetSilver(SafeAdd(add_to_old ? resources.silverLabel->Value() : panel_data.silver, early_count),
                      kCountTime);
}

void CommonPanelHeader::AnimatedAllUpdate() {
  AnimatedGoldUpdate(0, false);
  AnimatedSilverUpdate(0, false);
}

void CommonPanelHeader::AnimatedExpUpdate() {
  if (!instance || (panel_data.exp == instance->saved_exp && panel_data.level == instance->ShownLevel())) return;
  ExpUpdateProcess(StaticRoutineContainer::Instance(), instance, panel_data.level, panel_data.exp, panel_data.exp_next);
}

/// The way from one level and experience to another: what each level on it takes, and the whole.
struct CommonPanelHeader::Growth {
  std::vector<int> needs;
  float from = 0, way = 0;

  Growth(int exp, int need, int newExp, int newNeed, int levels) : needs{need}, from(static_cast<float>(exp)) {
    if (levels == 0) {
      way = static_cast<float>(newExp) - from;
      return;
    }
    // The rest of the old level, the levels between, and the part of the new one. From 80 of 100
    // to 30 of 200 over two levels, the one between is estimated at 150, so the way is 20 + 150 +
    // 30 = 200.
    way = static_cast<float>(need) - from + static_cast<float>(newExp);
    for (int i = 1; i < levels; ++i) {
      needs.push_back(MixWhole(need, newNeed, static_cast<float>(i) / static_cast<float>(levels)));
      way += static_cast<float>(needs.back());
    }
    needs.push_back(newNeed);
  }
};

Routine CommonPanelHeader::ExpUpdateProcess(Component& host, Ref<CommonPanelHeader> header, int new_level, int new_exp,
                                            int new_exp_next) {
  if (new_exp_next == 0) co_return;
  int old_level = header->ShownLevel();
  // A lower new level makes this negative: Growth then gets 0, the loop is skipped, and just the
  // end values are shown.
  int levels = std::min(SafeSub(new_level, old_level), kMostLevelsCounted);
  Growth growth(header->saved_exp, header->saved_exp_next, new_exp, new_exp_next, std::max(levels, 0));
  // Saved before the first wait, so that AnimatedExpUpdate, called again during the count,
  // compares with this aim and not with the old start.
  header->saved_exp = new_exp;
  header->saved_exp_next = new_exp_next;

  if (levels >= 0) {
    header->SetUserExpString(ToInt(growth.from), growth.needs[0]);
    if (header->lvl_prog_txt_tween->Factor() == 0) header->lvl_prog_txt_tween->PlayForward();
    int passed = 0;
    for (float timer = kCountTime; timer > 0;) {
      timer -= static_cast<float>(Clock::Delta());
      // Measured from the start of the old level, then reduced by the levels passed. In the
      // example at Growth, halfway is 80 + 100 = 180; less the first 100, that shows 80 of 150.
      float exp = growth.from + growth.way * std::clamp(1 - timer / kCountTime, 0.f, 1.f);
      for (int i = 0; i < passed; ++i) exp -= static_cast<float>(growth.needs[i]);
      if (passed < levels && exp >= static_cast<float>(growth.needs[passed])) {
        exp -= static_cast<float>(growth.needs[passed++]);
        header->level->SetText(std::to_string(old_level + passed));
      }
      header->ShowExp(exp, growth.needs[passed]);
      co_await NextFrame();
      if (!header) co_return;
    }
  }
  // Slow frames may have left levels out, and another account may have fewer.
  header->level->SetText(std::to_string(new_level));
  header->ShowExp(static_cast<float>(new_exp), new_exp_next);

  UINewLevel::Show(old_level, new_level);
  co_await Seconds{1};
  // The text fades out only if it is still fully visible; UpdateResources may have hidden it
  // during the wait.
  if (header && header->lvl_prog_txt_tween->Factor() == 1) header->lvl_prog_txt_tween->PlayReverse();
}

// Where it is.

void CommonPanelHeader::ServeOver(Component& window, int depth) {
  depths.Set(window, depth);
  if (instance) instance->FollowWindows();
}

void CommonPanelHeader::ServeShort(Component& window) {
  shortVersions.Set(window, true);
  if (instance) instance->FollowWindows();
}

void CommonPanelHeader::SlideAway(Component& window) {
  slides.Set(window, true);
  if (instance) instance->FollowWindows();
}

void CommonPanelHeader::SlideInOver(Component& window) {
  if (!instance) return;
  // The fallback is true here, unlike in FollowWindows: the header counts as already in view only
  // if the latest wish on record is an explicit false, as this method leaves for a window.
  // Otherwise it starts from out of sight.
  const bool isOverAnother = instance->IsActive() && !slides.Latest(true);
  instance->SetActive(true);
  if (!isOverAnother) instance->my_tween_pos->ToEnd();
  // With the tween at its end and this wish at false, the FollowWindows call inside ServeOver sees
  // a difference and plays the slide back into view.
  slides.Set(window, false);
  ServeOver(window, Panel::Of(window.object())->depth + 3);
}

void CommonPanelHeader::LeaveWindow(const Component& window) {
  depths.Drop(window);
  shortVersions.Drop(window);
  slides.Drop(window);
  if (instance) instance->FollowWindows();
}

void CommonPanelHeader::FollowWindows() {
  // Panels are shifted by the same amount, which keeps their order: with the header at 16 and a
  // wish of 40, a panel at 18 goes to 42.
  if (int change = depths.Latest(kBaseDepth) - Depth())
    for (const Ref<Panel>& panel : object().GetAllBelow<Panel>()) panel->depth += change;
  if (bool big = !shortVersions.Latest(false); big != IsBig()) ShowVersion(big);
  // During a slide its direction counts, not its place; otherwise a slide under way would be
  // started again on the next late frame.
  const bool isAway = my_tween_pos->IsPlaying() ? my_tween_pos->IsForward() : my_tween_pos->Factor() > 0;
  if (bool away = slides.Latest(false); away != isAway)
    away ? my_tween_pos->PlayForward() : my_tween_pos->PlayReverse();
}

void CommonPanelHeader::ShowVersion(bool big) {
  big_version->SetActive(big);
  short_version->SetActive(!big);
  headerResources->object().position.x = big ? 0 : kShortHeaderShift;
  UpdateHeaderPosition();
}

void CommonPanelHeader::UpdateHeaderPosition() {
  constexpr float kBelowEdge = 64, kWayOut = 121;
  if (!instance) return;
  Vec2 place{0, ScreenTool::ScreenSafeAreaTopPosition() - kBelowEdge};
  instance->my_tween_pos->from = place;
  instance->my_tween_pos->to = place + Vec2{0, kWayOut};
  // Applies the new ends at the present factor, so a resize moves the header without ending or
  // restarting a slide.
  instance->my_tween_pos->Sample(instance->my_tween_pos->Factor());
}

int CommonPanelHeader::Depth() const { return object().panel()->depth; }

// Taps.

void CommonPanelHeader::SetBackButton(std::function<void()> back) {
  button_back->SetActive(static_cast<bool>(back));
  button_settings->SetActive(!back);
  if (back) OnBackFunc = std::move(back);
}

void CommonPanelHeader::OnBack() {
  PlayClick();
  // A copy is called, because the action may replace OnBackFunc through SetBackButton while it
  // runs.
  if (auto back = OnBackFunc) back();
}

void CommonPanelHeader::OnSettings() {
  if (StateMachine::State() == GameState::RewardTemp) return;
  PlayClick();
  SetSettings(0.1f);
}

static Routine OpenSettingsAfter(Component& host, float delay) {
  co_await Seconds{delay};
  if (!HudHooks::screens.adminSettings()) StateMachine::OpenOver(GameState::MainMenuSettings);
}

/// The clan's header asks for it while this one is hidden, so the wait runs on the state machine.
Routine CommonPanelHeader::SetSettings(float delay) { return OpenSettingsAfter(*StateMachine::Instance(), delay); }

void CommonPanelHeader::OnAvatar() {
  if (StateMachine::State() == GameState::RewardTemp) return;
  PlayClick();
  // The id is copied at the tap, so the queued call opens that player's profile even if Player::id
  // changes before its turn.
  Queue("Player_Profile", [id = Player::id] { HudHooks::screens.profile(id); });
}

void CommonPanelHeader::OnClickGold() {
  ExplainResource(headerResources->goldLabel, "#GOLD#", "Золото",
                  "Добывается в Приключениях и на Арене. За золото можно покупать сундуки и усиления в Магазине");
}

void CommonPanelHeader::OnClickSilver() {
  ExplainResource(headerResources->silverLabel, "#SILVER#", "Серебро",
                  "Добывается на Арене и используется для тренировки карт в Магазине");
}

void CommonPanelHeader::OnClickKeys() { ExplainResource(headerResources->keysLabel, "#KEYS#", "Ключи", "Ключи_инфо"); }
