#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

/// Keeps the large pictures of panels out of memory until a panel needs them, and builds the most used panels while the
/// login screen is up. `assets/tables/panel_pictures.txt` lists both.
class SceneLoader : public Component {
public:
  using Panels = std::vector<std::string>;

  /// The panels for the start are built.
  static bool IsInitialized();
  static void InitStatic();

  /// Whether the panels have their pictures, or need none.
  static bool IsLoaded(const Panels& panels);
  /// The same, and begins with the first one that hasn't: for screens that wait for their panels.
  static bool IsReady(const Panels& panels);
  static void PreLoad(const Panels& panels);
  /// Loads and then shows exactly these panels.
  static void Load(const Panels& panels);
  /// Loads and then shows this panel on top.
  static void LoadSingle(const std::string& panel);
  static void UnLoadScene(const std::string& panel);
  /// Has a panel built while the login screen is up, or notes that it isn't wanted then.
  static void AddSceneLoadStart(const std::string& panel, bool isLoad);

  /// Pictures of this bundle have arrived: panels that show without them take them now.
  static void TakeFromBundle(const std::string& scene);

  /// The player's choice: 1 pictures stay in memory, 2 each panel frees its own; 0 on weak devices, which have none.
  static int ResourcesEconomy();

  void OnCreated() override;

private:
  Routine PreloadAtStart();
  static void LoadScene(const std::string& panel);
  static void ShowWaiting();
};
