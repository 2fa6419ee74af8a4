/*
 * A card's view on the table, joining a scene component to the rules in IFightCard. The state
 * lives in a shared record and not in the view, so code that changes the record directly must have
 * the view drawn again. A tap goes out through `on_select`, and nothing happens while that is
 * unset.
 */
#pragma once

#include <functional>
#include <memory>

#include "engine/Controls.h"
#include "engine/Fields.h"
#include "fight/screen/IFightCard.h"

/// One of the eight cards on the table.
class UIFightCard : public Component, public IFightCard {
public:
  Ref<Sprite> art_top_sprite, unknown_root;
  Ref<Label> damage_value, health_value, level_value;
  Ref<Object> glow_green, glow_red, skull_mark, changeCardButton;
  FIELDS(UIFightCard, art_top_sprite, unknown_root, damage_value, health_value, level_value, glow_green, glow_red,
         skull_mark, changeCardButton, OnChoose)

  std::function<void(IFightCard&)> on_select;
  // Null until Set is called, and Data then returns null as well.
  std::shared_ptr<FightCardData> card_data;

  /// Shows a record; one without a card hides the view.
  void Set(std::shared_ptr<FightCardData> data);
  void OnChoose();
  /// Shows the face or the back, as the record says.
  void UpdateRoot() { SetChangable(Dead()); }
  void SetAdvancedVisualization(bool value) {}

  Vec2 DefaultPosition() const { return card_default_pos; }
  // Moves the card there at once and also remembers the place as its default.
  void SetDefaultPosition(Vec2 place);
  Vec2 startFallPosition;

  FightCardData* Data() const override { return card_data.get(); }
  bool IsSpell() const override { return false; }
  bool Friendly() const override;
  Object& CurrentTransform() const override { return object(); }
  void SetEnabled(bool value) override;
  void SetHidden(bool value) override;
  void SetDead(bool value) override;
  void SetSelected(bool value) override;
  void SetChangable(bool value) override;
  void SetCanBeTargeted(bool value) override;
  void SetSkullMark(bool value) override;
  void SetGlow(bool value) override;

private:
  // Has to follow every change of a flag, as nothing redraws the marks by itself.
  void ShowMarks();
  Vec2 card_default_pos;
};
