#pragma once

#include "engine/layout/Fields.h"
#include "net/Exchange.h"

/// Starts and resets the championship of a test server, and then opens it.
class ChampionateAdminRequest : public Component {
public:
  /// The sign-up opens in `time_to_start` seconds, and lasts `time_to_start2`.
  void SendStartChamp(int time_to_start, int time_to_start2, int type);
  void SendChampStop();

private:
  Routine Process(ApiCall call);
};

/// The staff's buttons for trying the championship out.
class UIChampionshipAdminPanel : public Component {
public:
  FIELDS(UIChampionshipAdminPanel, OnStartChamp, OnStartChamp2, OnStartChamp_24h, OnStartChamp_25h, OnStopChamp)

  void OnStartChamp() { Start(10, 1); }
  void OnStartChamp2() { Start(10, 2); }
  void OnStartChamp_24h() { Start(24 * 3600, 1); }
  void OnStartChamp_25h() { Start(25 * 3600, 1); }
  void OnStopChamp();

private:
  static void Start(int seconds, int type);
};
