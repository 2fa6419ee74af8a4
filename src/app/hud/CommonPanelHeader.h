#pragma once

#include <functional>

#include "base/Json.h"
#include "data/PanelData.h"
#include "engine/Fields.h"
#include "shell/PanelPool.h"

/// The bar on top of almost every screen: who plays, the level, gold, silver and keys, and a button for the settings or
/// the way back. There is one; each state of the game chooses its variant and its depth.
class CommonPanelHeader : public Component, public UIRootNode {
public:
  using PanelData = ::PanelData;
  static inline PanelData& panel_data = PanelData::current;

  Ref<Object> big_version, short_version;  // exactly one of them shows
  FIELDS(CommonPanelHeader, big_version, short_version)

  static Ref<CommonPanelHeader> Instance();

  /// The player block of an answer.
  void Set(const JSONObject& user);
  void UpdateResources();

  static void ChangeHeaderVersion(bool big);
  bool IsBig() const { return big_version && big_version->IsActive(); }

  /// The header's panel comes to this depth, and all panels below it move along.
  void ChangeDepth(int depth);
  void SetPreviousDepth();
  void BackToBaseDepth();
  int Depth() const;

  /// With an action the way back takes the place of the settings.
  void SetBackButton(std::function<void()> back);

  void ShowHeaderAnimated();
  void HideHeaderAnimated();
  void ResetHeaderPosition();

  void OnCreated() override;
  void OnStart() override;

private:
  int base_depth = 16, prev_depth = 16;
  std::function<void()> OnBackFunc;
};
