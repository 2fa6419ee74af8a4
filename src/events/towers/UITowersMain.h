#pragma once

#include <functional>

#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "events/towers/TowerData.h"
#include "net/Exchange.h"
#include "shell/PanelPool.h"

/// A tower on the map.
class UITower : public Component {
public:
  Ref<Label> towerName, timer;
  Ref<Object> flag;
  FIELDS(UITower, towerName, timer, flag, OnOpen)

  void Set(TowerPtr data);
  void OnOpen();
  static void OnPortal();

private:
  TowerPtr m_data;
};

/// The towers, on the land of one of the map's chapters.
class UITowersMain : public Component, public UIRootNode {
public:
  using PanelData = TowersData;

  static inline PanelData panelData;
  static inline int lastSelectedBossId = 0;  // the versus splash shows its face

  std::vector<Ref<UITower>> towersList;
  std::vector<Ref<Object>> towersPositionList;  // by chapter; their children mark the towers' places
  Ref<Sprite> m_background;
  FIELDS(UITowersMain, towersList, towersPositionList, m_background, OnPortal, OnInfo)

  void Set(PanelData data);
  /// Of the nearest chapter that there is.
  static std::string GetBackground(int chapter);
  std::vector<Vec2> GetPositions(int chapter) const;
  void OnPortal() { UITower::OnPortal(); }
  void OnInfo();
};

class TowersRequest : public Component {
public:
  enum class RequestType { NONE, OPEN_TOWER, OPEN_STAGE };

  /// Shows the towers.
  void Send(std::function<void()> finishAction);
  void SendOpenTower(int towerId);

private:
  Routine Process(ApiCall call, RequestType type, std::function<void()> finishAction);
};
