#pragma once

#include <map>

#include "engine/scene/Object.h"

class UIFightCard;

/// Keeps a grave on the place of a fallen card that will rise again.
class FightAnimationGrave : public Component {
public:
  static bool CheckTarget(const UIFightCard& target);
  void Create(const Ref<UIFightCard>& target);
  void Destroy(const Ref<UIFightCard>& target);

private:
  std::map<const UIFightCard*, Ref<Object>> graves;  // by view, since a card may be swapped to another place
};
