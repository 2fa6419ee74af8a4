/*
 * Builds slash-separated texts about the game version and the device.
 */
#include "app/services/InfoHelper.h"

#include "base/Format.h"
#include "fight/engine/GameManager.h"
#include "net/session/MainMenuRequest.h"
#include "platform/Device.h"

std::string InfoHelper::GmVersion() { return GameManager::getVERSION() + "/" + MainMenuRequest::GM_ServerVersion; }
std::string InfoHelper::Os() { return ::Device::OperatingSystem(); }

std::string InfoHelper::Device() {
  // Where build data exists, its five fields come first and end in a slash, giving ten fields in
  // all; without it only the five general ones remain.
  std::string text;
  if (auto build = ::Device::Build())
    text =
        Format("{0}/{1}/{2}/{3}/{4}/", build->manufacturer, build->brand, build->product, build->serial, build->board);
  return text + Format("{0}/{1}/{2}/{3}/{4}", ::Device::Model(), ::Device::MemoryMegabytes(),
                       ::Device::ProcessorCount(), ::Device::ProcessorType(), ::Device::UniqueId());
}
