/*
 * Declares two card views whose owner supplies the data through Set and hears of taps through
 * std::function members. The views do nothing with a tap themselves, so a handler left unset means
 * that the tap has no effect.
 */
#pragma once

#include <functional>

#include "data/DataPool.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"

/// A small card with its name, and a button to pick it.
class UISmallCard : public Component {
public:
  struct PanelData {
    int id = 0, level = 0, damage = 0, health = 0, skill = 0;
  };

  Ref<Label> name, stat_damage, stat_health, stat_skill, level, label_no_pick;
  Ref<Sprite> art;
  Ref<ProgressBar> level_progress;
  Ref<Object> card_border_2, card_border_1_gold, card_border_2_gold, card_title_gold;
  Ref<Button> button_pick;
  FIELDS(UISmallCard, name, stat_damage, stat_health, stat_skill, level, label_no_pick, art, level_progress,
         card_border_2, card_border_1_gold, card_border_2_gold, card_title_gold, button_pick, OnCardClick, OnCardPick)

  DataPool::Card card_data;
  // Both receive the card last given to Set.
  std::function<void(DataPool::Card)> on_click, on_pick;

  void Set(DataPool::Card data);
  void SetCardBackground(bool can_cast, bool is_gold);
  // Swaps the pick button for the label; it lasts until the next Set.
  void MarkAsChosen();
  void OnCardClick();
  void OnCardPick();
};

/// A card's values on a token, or the empty place of one.
class UITokenCard : public Component {
public:
  Ref<Label> damage_value, health_value, skill_value;
  Ref<Sprite> skill_sprite, card_shadow, token_empty, shadow_empty;
  Ref<Object> card_root;
  FIELDS(UITokenCard, damage_value, health_value, skill_value, skill_sprite, card_shadow, token_empty, shadow_empty,
         card_root, OnCardClick)

  DataPool::Card card_data;
  // Gets the token itself, so the owner can tell which one was tapped and set it again. An empty
  // token calls it too.
  std::function<void(UITokenCard&)> on_click;

  void Set(DataPool::Card data);
  // Read from the view, not from card_data, so it is meaningful only after Set or SetEmpty.
  bool Empty() const { return !card_root->IsActive(); }
  void SetEmpty(bool isEmpty);
  void OnCardClick();
};
