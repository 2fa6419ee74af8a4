#include "net/session/AdTrackersManager.h"

#include <utility>

#include "platform/Attribution.h"
#include "shell/Log.h"

void AdTrackersManager::UpdateGoogleId() {
  if (std::exchange(isGoogleIdUpdated, true)) return;
  refferal = Attribution::InstallReferrer();
  Log::WriteToScreen("============================= UpdateGoogleIdFinished");
}

std::string AdTrackersManager::GetRefferalString() {
  std::string text = "?google_id=&ref=" + refferal;
  Log::WriteToScreen("============================= REFFERAL: " + text);
  return text;
}
