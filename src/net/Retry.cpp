#include "net/Retry.h"

#include <algorithm>
#include <utility>

#include "engine/scene/Clock.h"
#include "net/ActionManager.h"
#include "net/Hooks.h"
#include "shell/EventList.h"
#include "text/Loc.h"

namespace {

constexpr int kFailuresToTell = 3;
constexpr double kLongestPause = 20;
constexpr const char* kDialog = "BadAnswers";

bool IsTold() { return NetHooks::windows.openDialog() == kDialog; }

void Tell() {
  if (IsTold()) return;
  NetHooks::windows.showDialog({.text = Loc::Get("Произошла ошибка на сервере") + ".\n" + Loc::Label("Переподключение"),
                                .staysOnTapBeside = true,
                                .waiting = true,
                                .type = kDialog});
}

}  // namespace

Retry::Retry(double firstPause)
    : pause(firstPause), errorCodes(EventList::ServerError.Subscribe([this](int) { hasErrorCode = true; })) {}

Retry::~Retry() {
  if (failures >= kFailuresToTell && IsTold()) NetHooks::windows.hideDialog();
}

Task<> Retry::Pause(std::function<bool()> hasWorked) {
  for (double end = Clock::Real() + pause; Clock::Real() < end; co_await NextFrame())
    if (hasWorked && hasWorked()) co_return;
  bool wasRefused = std::exchange(hasErrorCode, false);
  // A lost connection has its own message, and the game should notice at once when it is back.
  if (ActionManager::IsConnectionLost() || ++failures < kFailuresToTell) co_return;
  pause = std::min(pause * 2, kLongestPause);
  if (!wasRefused) Tell();  // an error code has a message of its own
}
