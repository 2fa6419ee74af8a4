/*
 * Passes each message straight on, to a `LogRequest` or the screen's log, buffering nothing.
 */
#include "net/GameLoggers.h"

#include "net/ActionManager.h"
#include "net/session/Reports.h"
#include "shell/Log.h"

void RemoteGameLogger::log(const std::string& msg) { ActionManager::GetRequest<LogRequest>()->Send(0, 0, msg); }

void ScreenLogger::log(const std::string& msg) { Log::WriteToScreen(msg); }
