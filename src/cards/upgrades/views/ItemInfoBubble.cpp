#include "cards/upgrades/views/ItemInfoBubble.h"

#include "data/ArtCollection.h"
#include "pve/exploration/UIExploration.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

void ShowBossRow(Object& row, Label& name, const BossPtr& boss) {
  row.SetActive(boss && boss->boss_id != 0);
  if (boss) name.SetText(boss->name + "[000000].");
}

/// By value: closing the bubble destroys the one that names it.
void LeaveForBoss(BossPtr boss) {
  Bubble::Close();
  UIExploration::ShowBossForRaidForItems(boss);
}

}  // namespace

Widget& ItemInfoBubble::Make(Object& holder, ItemData::Item item, BossPtr first, BossPtr best, bool showGoToBossTip) {
  Object& content = holder.AddChild("ItemInfoBubble");
  content.Add<ItemInfoBubble>().Set(std::move(item), std::move(first), std::move(best), showGoToBossTip);
  return *content.widget();
}

void ItemInfoBubble::Set(ItemData::Item item, BossPtr first, BossPtr best, bool showGoToBossTip) {
  FirstBoss = std::move(first);
  BestBoss = std::move(best);
  if (item) {
    art->SetArt(ArtCollection::GetItemArt(item->id));
    title->SetText(item->name);
    quality->SetText(ItemData::GetItemQuality(item->quality));
  }
  ShowBossRow(*firstRow, *firstBoss, FirstBoss);
  ShowBossRow(*bestRow, *bestBoss, BestBoss);
  tip->SetText(showGoToBossTip ? Loc::Get("Нажмите на босса, чтобы перейти к нему")
                               : Loc::Get("Отправьте отряд в набег, чтобы добыть этот предмет"));
}

void ItemInfoBubble::GoToFirstBoss() { LeaveForBoss(FirstBoss); }
void ItemInfoBubble::GoToBestBoss() { LeaveForBoss(BestBoss); }
