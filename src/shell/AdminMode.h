#pragma once

#include "data/Conf.h"
#include "shell/SaveManager.h"

/// Whether the player has switched the administrator's tools on; never in a release build.
inline bool IsAdminMode() {
  return !Conf::isReleaseVersion() && SaveManager::GetSaveInt(SaveManager::Keys::AdminMode, 0) == 1;
}
