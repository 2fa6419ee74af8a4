#pragma once

#include "tutorial/TutorialBase.h"

/// After the tenth boss: the spare cards go on the longest raid. Its end opens the main menu.
class TutorRaid : public TutorialBase {
public:
  explicit TutorRaid(UITutorial& main);
  void Run() override;

private:
  void OpenRaidSquad(int raidSquadID);
  void SendSquad(int raidSquadID);
  void LeaveRaid();

  bool hasSquad = false;  // the server has put it together
};
