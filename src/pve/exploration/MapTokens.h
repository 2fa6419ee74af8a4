#pragma once

#include "engine/layout/Fields.h"
#include "engine/widgets/Sprite.h"
#include "pve/exploration/BossData.h"

/// Somebody who stands on the map's road and can be tapped.
class IExplorationToken : public Component {
public:
  int id = 0;
  bool disabled = false;  // others have to be beaten first

  virtual void OnFight() = 0;
};

/// A boss: its face, and the stars that the player has won.
class UIBossToken : public IExplorationToken {
public:
  Ref<Sprite> boss_avatar;
  std::vector<Ref<Object>> stars;
  Ref<Object> stars_container, complete_mark, baseGlow, raidGlow;
  FIELDS(UIBossToken, boss_avatar, stars, stars_container, complete_mark, baseGlow, raidGlow, OnFight)

  int stars_count = 0, my_chapter = 0;

  void Set(const BossData& data);
  void SetIsRaidBoss(bool isRaidBoss);
  void DisableBoss(bool dis);
  void HideStars() { stars_container->SetActive(false); }
  void OnFight() override;
};

/// A squad of minions, which is gone once it is beaten.
class UIMinionToken : public IExplorationToken {
public:
  Ref<Sprite> mark;
  FIELDS(UIMinionToken, mark, OnFight)

  bool was_complete = false;

  void Set(int id, bool is_complete);
  void DisableMinion(bool dis);
  void OnFight() override;
};
