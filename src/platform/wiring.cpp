/*
 * Plugs the device, the settings and the clock into hooks of Conf, VUI_Localization and TimeTools.
 * Code that uses those hooks needs WirePlatform to have run first.
 */
#include "platform/wiring.h"

#include "data/Conf.h"
#include "engine/scene/Clock.h"
#include "engine/system/SettingsStore.h"
#include "platform/Device.h"
#include "text/TimeTools.h"
#include "text/VUI_Localization.h"

namespace {
constexpr const char* kLanguage = "VUI_Localization";
}

void WirePlatform() {
  Conf::sources.version = Device::ApplicationVersion;
  Conf::sources.memoryMegabytes = Device::MemoryMegabytes;
  Conf::sources.processorKilohertz = Device::ProcessorKilohertz;

  VUI_Localization::calls.storedLanguage = [] {
    // A language that was never stored gives nullopt, so it can't be mistaken for a stored 0.
    return SettingsStore::Has(kLanguage) ? std::optional(SettingsStore::GetInt(kLanguage)) : std::nullopt;
  };
  VUI_Localization::calls.storeLanguage = [](int langCode) {
    SettingsStore::SetInt(kLanguage, langCode);
    // Saved at once, so the choice doesn't wait for some later save.
    SettingsStore::Save();
  };
  VUI_Localization::calls.systemLanguage = Device::SystemLanguage;
  VUI_Localization::calls.regionCode = Device::RegionCode;

  TimeTools::LocalNow = [] { return DateTime(Clock::LocalDateTime()); };
}
