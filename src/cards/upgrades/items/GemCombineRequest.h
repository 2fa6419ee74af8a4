#pragma once

#include "data/Gems.h"
#include "engine/scene/Component.h"
#include "net/Exchange.h"

/// Opens a gem of the inventory, and finishes the combining of gems.
class GemCombineRequest : public Component {
public:
  /// Its details, or the timer when it is the one that is being combined.
  Routine SendViewGem(GemData data);
  Routine SendFinish(bool is_buy);
  /// False when the answer brings no new gem.
  static bool ShowGemReward(const JSONObject& answer);
};
