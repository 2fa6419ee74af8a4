#pragma once

#include <deque>
#include <set>
#include <string>
#include <vector>

#include "base/Hook.h"
#include "engine/drawing/Picture.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

/// Fetches the pictures that the server has for the screens, a bundle for each scene, while the game runs. After the
/// sounds it downloads what the device doesn't have yet, opens the main scenes, and then as many of the others as the
/// device's memory allows. `assets/tables/bundles.txt` lists them.
class BundleLoader : public Component {
public:
  /// "scene/picture" of a bundle that is open; none otherwise.
  static PictureRef PictureOf(const std::string& name);

  /// Shows how far an update is, 0 to 1.
  static inline Hook<void(float progress, const std::string& text)> show;

  explicit BundleLoader(int memoryMegabytes);
  void OnCreated() override;

  /// The folder of the bundles on the server.
  std::string strBundlePath_sv() const;
  bool IsSceneBundlesCached() const;
  Routine LoadAllBundlesToCache();
  void LoadScene(std::string Scene_name);
  static void UnLoadScene(std::string Scene_name);

  /// `real` is reached; the bar may creep on up to `cap`.
  void SetLoadProgress(float real, float cap);
  /// What a bar shows, 0 to 1. It never goes back.
  float Set_fill_sv() const { return V_cur_value; }
  void Set_fill_sv(float value);
  /// A second fill that runs through again and again during an update, to show that something is going on.
  float Set_fill_sv_sub() const { return V_cur_value_sub; }
  void Set_fill_sv_sub(float value);
  const std::string& get_progress_string(float progress);
  bool IsUpdate() const { return is_update_process; }

  const int RAM;  // MB that the device counts for
  std::string load_type_string;
  std::vector<std::string> strUpdateProcess{"Готовим карты"};

private:
  using Scenes = std::deque<std::string>;

  void ReadTable();
  Scenes AllScenes() const;
  std::string AddressOf(const std::string& scene) const;
  Routine InitialLoad();
  Task<> LoadMainScenes();
  Task<> LoadExtraScenes();
  Routine LoadSceneProcess(std::string scene);
  Task<> Open(std::string scene);
  Routine ShowProgress();
  void StepProgress(float delta);
  void StepActivity(float delta);

  int bundle_version = 0;
  Scenes L_main, L_main_512, L_main_1024, L_main_2048p;  // still to be opened, by the memory that they need
  std::set<std::string> L_loading_scenes;
  int total_bundles_num = 0, bundles_num = 0;  // main scenes, and scenes opened so far
  bool is_update_process = false;              // something has to come from the server
  bool is_bundles_downloaded = false;
  double V_time_total_start = 0;

  float V_load_prog_from = 0.02f, V_load_prog_to = 0.02f;  // of the phase that runs
  float V_cur_value = 0, indicator_real = 0, indicator_cap = 0.02f;
  float indicator_last_update = 0;  // seconds to the next step
  float V_cur_value_sub = 0;
  bool holywood_cap_changed = true;
  float holywood_speed = 0.01f, holywood_last_update = 0;
  int progress_string_cur_int = 0;
  double time_last_ps_change = -1;
};
