/*
 * Builds the content of an item's hint bubble and leads to the boss that is tapped in it. `Make`
 * adds the component below the holder and fills it through `Set`, which keeps both bosses until a
 * tap needs them.
 */
#include "cards/upgrades/views/ItemInfoBubble.h"

#include "data/ArtCollection.h"
#include "pve/exploration/UIExploration.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

// A boss with id 0 counts as none, just like a null pointer, and its row is hidden.
bool IsRealBoss(const BossPtr& boss) { return boss && boss->boss_id != 0; }
// `Set` asks for the text of hidden rows too, so a null boss has to give an empty one.
std::string EndOfSentence(const BossPtr& boss) { return boss ? boss->name + "[000000]." : ""; }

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
  ShowGoToBossTip = showGoToBossTip;
  // Without an item the picture, title and quality stay as they were; the rows and the tip are set
  // regardless.
  if (item) {
    art->SetArt(ArtCollection::GetItemArt(item->id));
    title->SetText(item->name);
    quality->SetText(ItemData::GetItemQuality(item->quality));
  }
  firstRow->SetActive(IsRealBoss(FirstBoss));
  firstBoss->SetText(FirstBossName());
  bestRow->SetActive(IsRealBoss(BestBoss));
  bestBoss->SetText(BestBossName());
  tip->SetText(ShowRaidTip() ? Loc::Get("Отправьте отряд в набег, чтобы добыть этот предмет")
                             : Loc::Get("Нажмите на босса, чтобы перейти к нему"));
}

std::string ItemInfoBubble::FirstBossName() const { return EndOfSentence(FirstBoss); }
std::string ItemInfoBubble::BestBossName() const { return EndOfSentence(BestBoss); }

void ItemInfoBubble::GoToFirstBoss() { LeaveForBoss(FirstBoss); }
void ItemInfoBubble::GoToBestBoss() { LeaveForBoss(BestBoss); }
