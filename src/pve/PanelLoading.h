#pragma once

#include "app/startup/SceneLoader.h"
#include "net/Exchange.h"

/// Begins to load the pictures of the panels that an answer will fill, and lets the answer wait for them.
inline ExchangeOptions WithPanels(std::vector<std::string> panels) {
  SceneLoader::PreLoad(panels);
  return {.until = [panels] { return SceneLoader::IsReady(panels); }};
}
