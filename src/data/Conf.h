#pragma once

#include <map>
#include <string>
#include <string_view>

#include "base/Hook.h"

/// Where the servers are, which version this is, and what the device can take. Every request starts here.
class Conf {
public:
  /// What only the device and the fight screen know.
  struct Sources {
    Hook<std::string()> version;  // major.minor.build
    Hook<int()> memoryMegabytes;  // 0 when the device doesn't say
    Hook<int()> processorKilohertz;
    Hook<std::string()> fightBase;  // of the fight on the screen; empty without one
  };
  static Sources sources;

  static std::string server_api;
  static std::string IdReliseUrl;
  static std::string server_data;
  static std::string server_static;
  static bool is_loaded;
  static const std::string urlPrivacy, urlTermsOfUse;

  /// The game server's address of an operation; `path` begins with a slash.
  static std::string Address(std::string_view path) { return server_api + std::string(path); }

  /// Reads the packaged settings, once.
  static void LoadAppData();
  static std::map<std::string, std::string> LoadAppDataToDictionary();

  /// Whether the client talks to one of the production servers.
  static bool isReleaseVersion();

  static std::string Version();
  static std::string BaseVersion();
  static int Build();
  static int BundleCode() { return Build(); }
  static std::string GetMarket() { return "google"; }

  /// The path under which the present kind of fight has its operations.
  static std::string FightURIBase();

  /// Strong enough for the heavy effects.
  static bool CheckSystemRequirements();
  /// Strong enough to play at all.
  static bool CheckMinSystemRequirements();
};
