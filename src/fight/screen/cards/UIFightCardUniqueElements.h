#pragma once

#include <string_view>

#include "engine/layout/Fields.h"
#include "engine/widgets/Sprite.h"

/// What only some cards carry: those that take another card's place in its ways show its face in a puff of smoke.
class UIFightCardUniqueElements : public Component {
public:
  Ref<Sprite> alchemy_smoke, alchemy_smoke_avatar;
  FIELDS(UIFightCardUniqueElements, alchemy_smoke, alchemy_smoke_avatar)

  /// "alchemy" with the id of the other card; 0 for none.
  void SetElement(std::string_view type, int num);
  void ClearAll();
  /// The card whose ways this one has taken.
  int GetUniqueId() const { return uniqueId; }

private:
  void ShowSmoke(bool shown);
  int uniqueId = 0;
};
