#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Hook.h"
#include "engine/drawing/Picture.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "engine/system/Bundles.h"

/// Fetches pictures that the server has for the screens, a bundle for each scene, beside the running game. They stay on
/// the device, so that later starts need no line. One that can't be had holds up nothing: it is tried again and again.
class BundleLoader : public Component {
public:
  /// "scene/picture" of a bundle that is open; none otherwise.
  static PictureRef PictureOf(const std::string& name);

  /// Shows how far it is, 0 to 1, while there is something to see.
  static inline Hook<void(float progress, const std::string& text)> show;

  /// The folder of the bundles on the server.
  std::string strBundlePath_sv() const;
  bool IsSceneBundlesCached() const;
  bool IsUpdate() const { return is_update_process; }
  float Progress() const { return V_cur_value; }
  bool IsDone() const;

  void OnCreated() override;
  void OnFrame() override;

private:
  struct Scene {
    std::string name;
    bool opens = true;  // else it is only fetched: the device has too little memory for it
    bool isOpen = false;
    int failures = 0;
    double tryAt = 0;
    std::shared_ptr<BundleFetch> fetch;
    std::shared_ptr<Bundle> bundle;
  };

  void ReadTable();
  std::string AddressOf(const Scene& scene) const;
  Routine Load();
  void StartNext();
  void TakeFetched();
  Scene* NextToOpen();
  Task<> Open(std::string name, std::shared_ptr<Bundle> bundle);
  float RealProgress() const;

  std::vector<Scene> scenes;  // the main ones first
  int version = 0;
  bool is_update_process = false;  // something has to come from the server
  float V_cur_value = 0;
};
