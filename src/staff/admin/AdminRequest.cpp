#include "staff/admin/AdminRequest.h"

#include "app/hud/CommonPanelHeader.h"
#include "net/Queue.h"

Routine AdminRequest::Ask(ApiCall call, std::function<void()> endAction) {
  Answer answer = co_await Exchange(std::move(call), kWrite);
  if (answer && endAction) endAction();
}

Routine ShuffleTimeRequest::Send(int seconds) {
  Answer answer = co_await Exchange(Get("/api/admin/timer", {{"time", seconds}}), kWrite);
  if (answer.isStale) co_return;
  if (answer) Queue(RequestTypes::MainMenu);
  CommonPanelHeader::Instance()->UpdateResources();
}
