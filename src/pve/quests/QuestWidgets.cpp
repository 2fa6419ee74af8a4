/*
 * Fills the parts of the quests screen and turns taps on them into calls to UIQuests or queued
 * requests. A task's row keeps a copy of its data and derives from it the state it shows, the text
 * of its hint and what a tap does. The tab menu hands the chosen tab to UIQuests, and the rows
 * read UIQuests::CurrentTab back to pick the reward factor and the admin request. The trophy and
 * chest windows store their data first, then build pairs of icon and text that their common base
 * lays out.
 */
#include "pve/quests/QuestWidgets.h"

#include <algorithm>

#include "base/SafeMath.h"
#include "data/ArtCollection.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "net/Queue.h"
#include "pve/exploration/UIExploration.h"
#include "pve/quests/QuestRequest.h"
#include "pve/quests/UIQuests.h"
#include "shell/AdminMode.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/hints/Bubble.h"

using FormatStringTool::ToStringWithSpaces;

namespace {

constexpr int kLevelOfMissions = 4;

std::string Amount(const char* picture, int amount) {
  return Format("[img=30]#{0}#[/img][img=5]#SPACE#[/img]{1}", picture, ToStringWithSpaces(amount));
}

std::string BonusIcon(ArtCollection::PromoBonusIconType type) { return ArtCollection::GetPromoBonusIcon(type); }

}  // namespace

void TakeQuestReward(std::function<void()> take) {
  // Without a temporary user the callback runs before this returns. Otherwise the dialog owns it
  // and may run it later or not at all, so callers capture values and not references to a row.
  if (!Player::TempUser()) return take();
  UICommonDialog::Confirm(Loc::Get("Забрать награду?"), std::move(take));
}

void ShowQuestHint(Widget& target, const std::string& text) {
  Bubble::SetWidthBB(400);
  Bubble::Set(target, text, 5, Bubble::UpRight, {0, -50});
}

std::string QuestProgressText(int progress, int goal) {
  return Format("{0}/{1}", ToStringWithSpaces(progress), ToStringWithSpaces(goal));
}

// The tabs.

bool DailyQuestMenu::AreMissionsOpen() { return PanelData::current.level >= kLevelOfMissions; }

void DailyQuestMenu::Set(int count0, int count1, int count2) {
  // The iterator moves in step with the three counts and isn't checked against the end, so the
  // layout must supply at least three counters, in the same order.
  auto counter = menu_counters.begin();
  for (int count : {count0, count1, count2}) {
    Label& label = **counter++;
    label.object().Parent()->SetActive(count != 0);
    label.SetText(std::to_string(count));
    label.object().position.x = count == 1 ? -1 : 0.5f;
  }
}

void DailyQuestMenu::ChooseMenuItem(int num) {
  constexpr Color kNormal{187, 131, 101, 255}, kHighlighted{50, 49, 54, 255};
  // Switched off before ChangeTab is called below, so nothing here undoes a header that the call
  // may show.
  header_type_story_noQuests->SetActive(false);
  header_type_story->SetActive(num == UIQuests::StoryTab);
  header_type_daily->SetActive(num == UIQuests::DailyTab);
  header_type_missions->SetActive(num == UIQuests::MissionsTab);
  // A number outside the labels leaves choosed_num, the highlight and the screen's tab as they
  // were, yet the loop below still gives each label the normal colour.
  if (num >= 0 && num < std::ssize(menu_labels)) {
    choosed_num = num;
    highlight_trans->position = menu_labels[num]->object().Parent()->position;
    PanelOf<UIQuests>()->ChangeTab(num);
  }
  for (int tab = 0; tab < std::ssize(menu_labels); ++tab) menu_labels[tab]->color = tab == num ? kHighlighted : kNormal;
}

void DailyQuestMenu::OnButton0() {
  PlayClick();
  ChooseMenuItem(UIQuests::StoryTab);
}

void DailyQuestMenu::OnButton1() {
  PlayClick();
  ChooseMenuItem(UIQuests::DailyTab);
}

void DailyQuestMenu::OnButton2() {
  PlayClick();
  if (AreMissionsOpen()) ChooseMenuItem(UIQuests::MissionsTab);
  else Bubble::Set(missionButton, Format(Loc::Get("Миссии доступны 0"), kLevelOfMissions), 5, Bubble::UpLeft);
}

// A task's row.

void DailyQuestScroll::Set(const QuestData& data) {
  my_data = data;
  // Exactly one of three marks is shown: the reward is ready, it was already received, or the
  // progress is still counting. A received task counts as received even if it can be completed.
  bool hasReward = data.can_complete() && !data.received;
  complete_mark->SetActive(hasReward);
  quest_on_cooldown->SetActive(data.received);
  progress->SetActive(!data.can_complete() && !data.received);
  progress->SetText(QuestProgressText(data.progress_current, data.progress_goal));
  description->color = hasReward ? Color{} : Color{135, 153, 191};
  description->SetText(data.Description());
  adminButtons->SetActive(IsAdminMode());
}

std::string DailyQuestScroll::CookTaskInfoString() const {
  // The factor belongs to daily tasks and is read only once panel_data exists; otherwise it is 1.
  // With a task_factor of 2, a reward of 50 gold is shown as 100.
  bool isDaily = UIQuests::CurrentTab == UIQuests::DailyTab && UIQuests::panel_data;
  int factor = isDaily ? UIQuests::panel_data->task_factor : 1;
  int gold = SafeMul(my_data.reward_gold, factor), silver = SafeMul(my_data.reward_silver, factor);
  int exp = SafeMul(my_data.reward_exp, factor), keys = SafeMul(my_data.reward_keys, factor);

  std::string reward;
  if (gold > 0) reward += Amount("GOLD", gold) + " ";
  if (exp > 0 || silver > 0) reward += " ";
  if (silver > 0) reward += Amount("SILVER", silver) + " ";
  // The thresholds are compared with the multiplied amounts. At factor 2, 60000 silver and 50 gold
  // become 120000 and 100, so experience moves to a second line; at factor 1 the same task stays
  // on one.
  if (exp > 0) reward += (silver >= 100000 && gold >= 100 ? "\n" : " ") + Amount("EXPERIENCE", exp);
  if (keys > 0) reward += (gold > 0 || silver > 0 || exp > 0 ? " " : "") + Amount("KEYS", keys);
  // Particles and items are shown without the factor, and only the first entry of each list is
  // used.
  if (const auto& shards = my_data.reward_particles; !shards.empty() && shards[0].count > 0)
    reward += " " + Amount("PARTICLE", shards[0].count);
  if (const auto& items = my_data.reward_items; !items.empty() && items[0].count != 0 && items[0].Data())
    reward += Format("[br]{0} ({1})", items[0].Data()->name, ToStringWithSpaces(items[0].count));

  // Line breaks inside the hint become spaces, so the text flows as one paragraph and the break
  // before the reward title is added by the format below.
  std::string hint = FillQuestText(FillQuestText(my_data.quest_hint, "\n", " "), "[br]", " ");
  // Only 2 and 3 have titles of their own. Another factor gets the plain title, though the amounts
  // above are still multiplied by it.
  std::string title = factor == 3   ? Loc::Get("Тройная награда")
                      : factor == 2 ? Loc::Get("Двойная награда")
                                    : Loc::Get("Награда");
  return Format("[center]{0}[br]{1}: {2}[bb][/center]",
                FillQuestText(hint, ":finish", ToStringWithSpaces(my_data.progress_goal)), title, reward);
}

void DailyQuestScroll::OnTake() {
  PlayClick();
  // The id is copied into the callback because Set may give this row another task while the
  // confirmation is open. A row with nothing to take falls through to the hint, if it has one.
  if (my_data.can_complete() && !my_data.received)
    TakeQuestReward([id = my_data.type_id] { UIQuests::TakeReward(id); });
  else if (!my_data.quest_hint.empty()) ShowQuestHint(*icon_container, CookTaskInfoString());
}

void DailyQuestScroll::SetProgressAsAdmin(int count) const {
  // The same type_id can be looked up as a daily or a story task, so the current tab decides which
  // request goes out. On other tabs nothing is sent.
  if (UIQuests::CurrentTab == UIQuests::DailyTab)
    Queue("ADMIN_got_task_daily", &QuestRequest::SendADMINgotDaily, my_data.type_id, count);
  if (UIQuests::CurrentTab == UIQuests::StoryTab)
    Queue("ADMIN_got_task_story", &QuestRequest::SendADMINgotStory, my_data.type_id, count);
}

bool UIQuestIcon::ContainsQuestId(int id) const { return std::ranges::count(questIds, id) > 0; }
bool UIQuestIcon::ContainsDailyQuestId(int id) const { return std::ranges::count(dailyQuestIds, id) > 0; }

std::string UIQuestIcon::Of(const QuestData& quest, int tab) {
  constexpr int kReachLeague = 7, kBeatBoss = 8;
  static const UIQuestIcon icons[] = {
      {"menu/arena", {2, 10}, {kReachLeague, 70, 77}},
      {"menu/adventure", {3}, {kBeatBoss}},
      {"icons/energy", {4}, {}},
      {"icons/cards", {5}, {71}},
      {"pve/raid", {6}, {72}},
      {"icons/silver", {9}, {}},
      {"icons/exp", {}, {73}},
      {"icons/new-card", {}, {74}},
  };
  // The first fitting row wins. Each tab searches its own list, since the numbers differ in
  // meaning: type 3 has a picture as a daily task but none as a story one.
  for (const UIQuestIcon& icon : icons) {
    bool fits = tab == UIQuests::StoryTab ? icon.ContainsQuestId(quest.type_id)
                                          : tab == UIQuests::DailyTab && icon.ContainsDailyQuestId(quest.type_id);
    if (!fits) continue;
    // Types 7 and 8 stand only in the story lists, so a daily task that gets this far takes
    // neither special case.
    if (quest.type_id == kReachLeague) return ArtCollection::GetLeagueAvatar(quest.used_id2);
    BossPtr boss = quest.type_id == kBeatBoss ? UIExploration::GetBossDataByBossId(quest.used_id) : nullptr;
    // A boss that isn't found falls back to the row's picture, so a story task of type 8 then
    // shows "menu/adventure".
    return boss ? ArtCollection::GetCardAvatar(boss->boss_card_id) : icon.art;
  }
  return "";
}

// The bar and the list's ground.

void QuestProgressBar::InitDelimeters(int max) {
  while (std::ssize(points) < max) points.emplace_back(Layout::Make(*root, "UIQuests", "delimeter"));
}

void QuestProgressBar::Set(int current, int max) {
  constexpr int kMostNotches = 100;  // more would cover the bar
  int notches = max <= kMostNotches ? max : 0;
  // The pool only grows. Notches left from a longer bar are hidden in the loop below and used
  // again later.
  InitDelimeters(notches);
  float left = ProgressEdgeLeft->position.x, width = ProgressEdgeRight->position.x - left;
  for (int i = 0; i < std::ssize(points); ++i) {
    points[i]->SetActive(i < notches);
    // The notch stands at the end of its step. With the left edge at -50, a width of 100 and max
    // 4, they land at -25, 0, 25 and 50. A max of zero never reaches this division.
    if (i < notches) points[i]->position = {left + width / static_cast<float>(max) * static_cast<float>(i + 1), 0};
  }
  progress->SetValue(FillOf(current, max));
}

void TableShadow::OnLateFrame() {
  // The clip offset is compared with nothing: it is copied only when the position has changed.
  if (!target || target->object().position == object().position) return;
  object().position = target->object().position;
  // Position and clip offset have to move together, or this panel's visible window would drift
  // away from the target's.
  object().panel()->clipOffset = target->clipOffset;
}

// Trophy and chest.

void PrizeDetailedView::Show(const std::string& name, const std::string& art, std::vector<DetailEntry> entries) {
  details = std::move(entries);
  title->SetText(name);
  picture->SetArt(art);
  constexpr float kFirstOfFour = 16, kLine = 88;
  // Each line short of four shifts the start by half a line to keep the block centred: four lines
  // start at 16, three at 16 - 44 = -28. The signed size lets a fifth line shift it the other way.
  lines->position.y = kFirstOfFour - kLine / 2 * static_cast<float>(4 - std::ssize(details));
  rows.Show(details, [](Line& line, const DetailEntry& entry) {
    line.icon->SetArt(entry.Icon);
    line.text->SetText(entry.DetailText);
  });
}

std::vector<DetailEntry> TrophyDetailEntry::GetDetailEntries(const TrophyData& data) {
  using enum ArtCollection::PromoBonusIconType;
  // The texts are bound by position, so their order in BonusTexts must match these names and the
  // icons paired with them below.
  auto [silver, keys, missions, spells] = data.BonusTexts();
  return {
      {BonusIcon(Silver), silver}, {BonusIcon(Keys), keys}, {BonusIcon(Quest), missions}, {BonusIcon(Spell), spells}};
}

void TrophyDetailedView::Set(const TrophyData& data) {
  // Stored before Show, because TrophyName and TrophySprite read the member and not the argument.
  trophy = data;
  frame->SetActive(true);
  Show(TrophyName(), TrophySprite(), TrophyDetailEntry::GetDetailEntries(trophy));
}

std::string TrophyDetailedView::TrophySprite() const { return ArtCollection::GetCardAvatar(trophy.card_id); }

std::vector<DetailEntry> ChestDetailEntry::GetDetailEntries(const BusterInfo& data) {
  using enum ArtCollection::PromoBonusIconType;
  return {
      {BonusIcon(Cards), Format(Loc::Get("Три случайные карты получат по опыта"), data.exp)},
      {BonusIcon(Particles), Format(Loc::Get("X частиц случайной карты"), data.particlesCount)},
      {BonusIcon(Particles), Loc::Get("Есть шанс получить частицу новой карты")},
  };
}

std::string ChestDetailedView::GetChestName(int boosterId) {
  return Format(Loc::Get("какой-то сундук"), StringTools::GetBusterName(boosterId));
}

std::string ChestDetailedView::GetChestArt(int boosterId) {
  // The leading colons are needed: inside this class the plain name Chest finds the member
  // function and not the global type.
  return ArtCollection::GetChestArt(::Chest(::Chest::SHOP, boosterId)).baseSprite;
}

void ChestDetailedView::Set(const BusterInfo& chestInfo) {
  chest = chestInfo;
  Show(ChestName(), ChestSprite(), ChestDetailEntry::GetDetailEntries(chest));
}
