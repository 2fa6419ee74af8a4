#pragma once

#include <functional>

#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Label.h"
#include "pve/exploration/BossData.h"
#include "shell/GameState.h"
#include "shell/PanelPool.h"
#include "ui/text/VUILabel.h"

class AnimationIdle;
class UIItem;

/// Stands between the map and a fight: the boss, its stars, its squad and what it drops.
class UIBossPreview : public Component, public UIRootNode {
public:
  enum class ScreenStates { none, fromItemToBoss };
  /// The boss first. A last entry that is none stands for all who aren't revealed.
  using Deck = std::vector<DataPool::Card>;

  Ref<Sprite> boss_art;
  std::vector<Ref<Sprite>> cards_icons;
  std::vector<Ref<Object>> stars_gold;
  Ref<Object> icons_container, itemsContainer, stars_object, raidButtonClock, raidButtonGlow;
  Ref<Object> hint_sign;
  Ref<Button> buttonFight, raidButton, backButton;
  Ref<Label> boss_name, hint_text, raidButtonLabel;
  Ref<VUILabel> hint_cards;
  FIELDS(UIBossPreview, boss_art, cards_icons, stars_gold, icons_container, itemsContainer, stars_object,
         raidButtonClock, raidButtonGlow, hint_sign, buttonFight, raidButton, backButton, boss_name, hint_text,
         hint_cards, raidButtonLabel, GoToButtle, OnRaid, OnEnemy0, OnEnemy1, OnEnemy2, OnEnemy3, OnClose, OnInfo,
         TakeRewards)

  BossPtr m_data;
  ScreenStates currentState = ScreenStates::none;

  void OnCreated() override;

  void Set() { Set(m_data); }
  void Set(BossPtr data);
  void Set(Deck enemyDeck, BossPtr data);
  static Deck SetDeck(const BossData& data);
  /// -1: minions, who have none.
  void SetStars(int stars_count);
  void SetItemList(const std::vector<int>& list);
  Ref<UIItem> SetLastItem(int itemId);
  Ref<UIItem> GetResourceItem(int id) const;
  Ref<AnimationIdle> AnimIdle() const { return animIdle; }

  /// The player came to see where an item drops: the raid is pointed out, and a button leads back.
  void SetFromItemState(std::function<void()> backAction);
  void SetRaidButtonGlow(bool state);
  void SetBackButton(std::function<void()> action);
  /// As soon as the preview shows.
  static Routine ShowBubbleAboutRaid();

  void GoToButtle();
  void TakeRewards();
  void OnRaid();
  void OnEnemy0() { ShowEnemy(0); }
  void OnEnemy1() { ShowEnemy(1); }
  void OnEnemy2() { ShowEnemy(2); }
  void OnEnemy3() { ShowEnemy(3); }
  void OnClose();
  void OnInfo();

private:
  void ShowRaidButton();
  void ShowDeck();
  void ShowEnemy(int slot);
  void OnChangeState(GameState state);

  std::vector<Ref<UIItem>> itemList;
  Deck enemy_cards;
  Ref<AnimationIdle> animIdle;
};
