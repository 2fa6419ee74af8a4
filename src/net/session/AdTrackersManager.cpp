/*
 * Fetches the install referrer at most once in a run and keeps it in memory, from where it is
 * handed out as a query text. UpdateGoogleId has to run before GetRefferalString, which only reads
 * what is stored. The advertising identifier comes separately, through a callback that fills
 * AdvertisingId.
 */
#include "net/session/AdTrackersManager.h"

#include <exception>
#include <utility>

#include "engine/system/Console.h"
#include "net/session/Reports.h"
#include "platform/Attribution.h"
#include "shell/Log.h"

void AdTrackersManager::UpdateGoogleId() {
  Log::Write("============================= Update Google Id Start");
  // The flag goes up before the attempt, so a referrer that throws is not asked for again and the
  // stored text stays empty.
  if (std::exchange(isGoogleIdUpdated, true)) return;
  try {
    refferal = Attribution::InstallReferrer();
    Console::Log(refferal);
    Log::WriteToScreen("============================= UpdateGoogleIdFinished");
  } catch (const std::exception& error) {
    std::string line = std::string("============================= Update googleId Exception: ") + error.what();
    Log::WriteToScreen(line);
    Log::Write(line);
  }
}

std::string AdTrackersManager::GetRefferalString() {
  std::string text = "?google_id=&ref=" + refferal;
  std::string line = "============================= REFFERAL: " + text;
  Log::WriteToScreen(line);
  Log::Write(line);
  return text;
}

void AdvertIdHelper::OnCreated() {
  Attribution::AskAdvertisingId([](const std::string& id, const std::string& error) {
    if (!id.empty()) {
      AdvertisingId = id;
      Log::Write("AdvertIdHelper Id = {0}", id);
    }
    if (!error.empty()) ExceptionManager::SendExeptionRequest("AdvertIdHelper error " + error, "");
  });
}
