/*
 * Declares a spell tile that keeps its own copy of the spell and the action for a tap. Set fills
 * both; before that, and after Reset, the getters answer 0 or "null" instead of failing.
 */
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "data/DataPool.h"
#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"

/// One spell as a tile, 128 by 128: in colour when it is owned, else grey.
class UISpell : public Component {
public:
  using Action = std::function<void(const DataPool::SpellDataShort&)>;

  Ref<Sprite> spellArt, spellBorder;
  Ref<Object> colorMask;
  FIELDS(UISpell, spellArt, spellBorder, colorMask, OnSpellClick)

  bool IsFounded = false;  // owned

  void Set(const DataPool::SpellDataShort& data, Action action, bool isFounded);
  void SetColor(bool isUnlocked);
  void OnSpellClick();
  // Forgets the spell but leaves the picture and the action; OnSpellClick then does nothing.
  void Reset() { currentData.reset(); }
  bool IsSet() const { return currentData.has_value(); }
  int GetID() const { return currentData ? currentData->id : 0; }
  std::string GetName() const { return currentData ? currentData->name : "null"; }
  std::string GetDescription() const { return currentData ? currentData->description : "null"; }

private:
  std::optional<DataPool::SpellDataShort> currentData;
  Action onClickAction;
};
