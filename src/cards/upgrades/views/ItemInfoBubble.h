#pragma once

#include <string>

#include "data/ItemData.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "pve/exploration/BossData.h"

/// The content of a hint bubble about an item: what it is, and which bosses drop it. A tap on one leads to it.
class ItemInfoBubble : public Component {
public:
  Ref<Sprite> art;
  Ref<Label> title, quality, firstBoss, bestBoss, tip;
  Ref<Object> firstRow, bestRow;
  FIELDS(ItemInfoBubble, art, title, quality, firstBoss, bestBoss, tip, firstRow, bestRow, GoToFirstBoss, GoToBestBoss)

  /// For `Bubble::Set`, below its holder.
  static Widget& Make(Object& holder, ItemData::Item item, BossPtr first, BossPtr best, bool showGoToBossTip);

  /// The last line speaks of going to the bosses, or else of raids.
  void Set(ItemData::Item item, BossPtr first, BossPtr best, bool showGoToBossTip);
  void GoToFirstBoss();
  void GoToBestBoss();

  std::string FirstBossName() const;
  std::string BestBossName() const;
  bool ShowRaidTip() const { return !ShowGoToBossTip; }

private:
  BossPtr FirstBoss, BestBoss;
  bool ShowGoToBossTip = false;
};
