/*
 * Sends the testers' calls and follows them up, with an end action or a reload of the main menu,
 * only if the answer tests true.
 */
#include "staff/admin/AdminRequest.h"

#include "app/hud/CommonPanelHeader.h"
#include "net/Queue.h"
#include "shell/Log.h"

Routine AdminRequest::Ask(ApiCall call, std::function<void()> endAction) {
  // Logged before the exchange, because std::move hands the call over.
  Log::Write(call.address);
  Answer answer = co_await Exchange(std::move(call), kWrite);
  if (answer && endAction) endAction();
}

Routine ShuffleTimeRequest::Send(int seconds) {
  ApiCall call = Get("/api/admin/timer", {{"time", seconds}});
  Log::Write(call.address);
  Answer answer = co_await Exchange(std::move(call), kWrite);
  if (answer.isStale) co_return;
  if (answer) Queue(RequestTypes::MainMenu);
  CommonPanelHeader::Instance()->UpdateResources();
}
