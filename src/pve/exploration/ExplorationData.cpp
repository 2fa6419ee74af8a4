// What the map knows of bosses and chapters, for everybody who asks.

#include <algorithm>
#include <ranges>

#include "pve/exploration/UIExploration.h"
#include "shell/StateMachine.h"

namespace {

// Answers questions about bosses and chapters from the map's static panel_data, which is read as
// an empty list while there is none. The boss lookups share one linear search, over that list or
// over UnknownBosses, and give null when nothing matches. What counts as first or last is the
// list's own order, so these answers rely on UIExploration::InitTokens having sorted it.
const std::vector<BossPtr>& AllBosses() {
  static const std::vector<BossPtr> none;
  return UIExploration::panel_data ? UIExploration::panel_data->boss_data : none;
}

BossPtr FirstBoss(auto&& bosses, auto isWanted) {
  for (const BossPtr& boss : bosses)
    if (isWanted(*boss)) return boss;
  return nullptr;
}

}  // namespace

int UIExploration::GetMaxChapters() { return Bosses::chapterCount; }

std::string UIExploration::GetChapterName(int num) {
  return num >= 1 && num <= std::ssize(chapterNames) ? chapterNames[num - 1] : "";
}

void UIExploration::SetChapterNames(const JSONArray& array) {
  if (array.Length() == 0) return;
  chapterNames.clear();
  for (const JSONValue& name : array) chapterNames.push_back(name.AsString());
  // Without a built map the names just wait here; a full UIExploration::Set puts them on the
  // labels later.
  if (Ref<UIExploration> map = BuiltPanelOf<UIExploration>()) map->NameChapters();
}

BossPtr UIExploration::GetBossDataByBossId(int id) {
  return FirstBoss(AllBosses(), [id](const BossData& boss) { return boss.boss_id == id; });
}

BossPtr UIExploration::GetBossDataByCardId(int id) {
  return FirstBoss(AllBosses(), [id](const BossData& boss) { return boss.boss_card_id == id; });
}

BossPtr UIExploration::GetFirstNotCompletedBoss() {
  return FirstBoss(AllBosses(), [](const BossData& boss) { return boss.stars == 0; });
}

BossPtr UIExploration::GetLastCompletedBoss() {
  return FirstBoss(std::views::reverse(AllBosses()),
                   [](const BossData& boss) { return !boss.minion && boss.stars > 0; });
}

bool UIExploration::BossIsAvailable(const BossPtr& data) {
  BossPtr next = GetFirstNotCompletedBoss();
  // When no boss is left at zero stars, all are available. With order 7 as the first unbeaten, 7
  // and below are open and 8 is locked.
  return data && (!next || next->order >= data->order);
}

bool UIExploration::IsUnknownBoss(int bossId) {
  return FirstBoss(UnknownBosses, [bossId](const BossData& boss) { return boss.boss_id == bossId; }) != nullptr;
}

int UIExploration::GetBossStars(int id) {
  BossPtr boss = GetBossDataByBossId(id);
  return boss && !boss->minion ? boss->stars : 0;
}
