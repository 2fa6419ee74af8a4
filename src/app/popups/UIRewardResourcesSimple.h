#pragma once

#include <functional>
#include <map>
#include <string>

#include "app/popups/UIRewardItemCommon.h"
#include "data/RewardCommon.h"
#include "shell/PanelPool.h"

/// Some gold, silver and experience in a row. A tap anywhere sends them to the header and closes the screen.
class UIRewardResourcesSimple : public Component, public UIRootNode {
public:
  Ref<TweenAlpha> backgroundAlpha, resContainer;
  FIELDS(UIRewardResourcesSimple, backgroundAlpha, resContainer, TakeResources)

  /// Without an action the screen before comes back.
  void Set(const RewardCommon& reward, std::function<void()> after_close);
  void Show() { ShowProcess(); }
  void TakeResources();

  void OnCreated() override;
  void OnEnabled() override;

private:
  Routine ShowProcess();
  Routine EndProcess();
  void Close();

  std::vector<Ref<UIRewardItemCommon>> activeList;
  std::map<std::string, Ref<UIRewardItemCommon>> itemsDict;
  std::function<void()> afterClose;
};
