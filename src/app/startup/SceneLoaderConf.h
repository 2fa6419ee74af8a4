#pragma once

#include <string_view>

/// Which panels keep their pictures, and which are slow to load. Panels go by their class names.
namespace SceneLoaderConf {

/// The screen is locked while this panel loads, once the game has started.
bool SceneNeedLoadingLock(std::string_view panel);
/// False for what is no panel, and for panels that hold what others need or that show all the time.
bool CanBeUnloaded(std::string_view panel);
/// The same, but true for what is no panel.
bool CheckCanUnload(std::string_view panel);
/// False for what is no panel, and for panels that are seen too seldom to keep.
bool IsMainScene(std::string_view panel);

}  // namespace SceneLoaderConf
