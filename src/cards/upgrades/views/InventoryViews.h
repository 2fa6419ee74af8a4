#pragma once

#include <functional>
#include <optional>
#include <string>

#include "base/Event.h"
#include "data/CardParticleData.h"
#include "data/Gems.h"
#include "data/ItemData.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "shell/AudioManager.h"

/// "3/5", with the 3 in red while it is too few.
std::string HaveAndNeed(int have, int need);
/// For the card's next evolution; for a card that the player doesn't own, to assemble it.
int ParticlesNeededFor(int cardId);

/// What the views of items, shards and gems have in common. A screen needs only `<object name="item"/>` and a field of
/// the view's class, or `UISharedPrefabs::ItemPrefab.Make<UIItem>(holder)`.
class InventoryView : public Component {
public:
  Ref<Sprite> art, frame;
  Ref<Label> count;
  FIELDS(InventoryView, art, frame, count)
};

template <class T>
class UIInventoryBaseItem : public InventoryView {
public:
  std::optional<T> Current_data;

  virtual void Set(const T& data) = 0;
  /// Until it has an action, touches go through it.
  void SetOnClickAction(std::function<void(const T&)> action) {
    OnClickAction = std::move(action);
    object().template GetOrAdd<Collider>();
  }
  void OnClick() {
    if (!OnClickAction || !Current_data) return;
    PlayClick();
    OnClickAction(T(*Current_data));
  }
  void OnTap() override { OnClick(); }

private:
  std::function<void(const T&)> OnClickAction;
};

enum class ToggleState { Selected, NotSelected };
inline ToggleState Toggled(ToggleState state) {
  return state == ToggleState::Selected ? ToggleState::NotSelected : ToggleState::Selected;
}

/// A stack of items, 128 by 128. Accelerators show their time in place of their number.
class UIItem : public UIInventoryBaseItem<ItemData::ShortData> {
public:
  Ref<Sprite> sprite;          // the mark of a selected one
  Ref<Label> time_consumable;  // kept hidden: `count` tells the time
  FIELDS(UIItem, sprite, time_consumable)

  void Set(const ItemData::ShortData& data) override;
  ToggleState State() const { return _state; }
  void SetState(ToggleState state);
  void ChangeState() { SetState(Toggled(_state)); }

private:
  ToggleState _state = ToggleState::NotSelected;
};

/// Shards of a card, 128 by 128. It shows their number when its host puts a label "count" into it.
class UICardParticle : public UIInventoryBaseItem<CardParticleData> {
public:
  FIELDS(UICardParticle)

  void Set(const CardParticleData& data) override;
  /// Only the picture.
  void SetCard(int cardId);
};

/// A stack of gems, 128 by 128.
class UIGem : public UIInventoryBaseItem<GemData> {
public:
  Ref<Object> clock;  // on the one that is being made
  FIELDS(UIGem, clock)

  Event<const GemData&> OnSet;
  void Set(const GemData& data) override;
};

// The same as tiles of the inventory, with their names.

class UIInventoryItem : public UIItem {
public:
  Ref<Label> title;
  Ref<Sprite> coolness;  // the colour by which the bar for scrapping chooses it
  FIELDS(UIInventoryItem, title, coolness)
  void Set(const ItemData::ShortData& data) override;
};

class UIInventoryCardParticle : public UICardParticle {
public:
  Ref<Label> title;
  Ref<Sprite> spritePlus;  // there are enough of them
  FIELDS(UIInventoryCardParticle, title, spritePlus)
  void Set(const CardParticleData& data) override;
};

class UIInventoryGem : public UIGem {
public:
  Ref<Label> title;
  FIELDS(UIInventoryGem, title)
  void Set(const GemData& data) override;
};
