#include "reward/wiring.h"

#include "reward/screen/UIReward_v03.h"
#include "reward/steps/StageWidgets.h"

void WireReward() { PanelPool::Announce<UIReward_v03>(); }
