/*
 * Keeps the latest log lines in a queue and rewrites one label from it. The first component
 * created becomes Instance; later ones destroy their own object.
 */
#include "app/debug/DebugLogIOS.h"

#include <utility>

void DebugLogIOS::OnCreated() {
  if (Instance) object().Destroy();
  else Instance = this;
}

void DebugLogIOS::Log(const std::string& text, bool repeatDuplicates) {
  if (!Instance || (!repeatDuplicates && text == Instance->LastLog())) return;
  auto& queue = Instance->queue;
  queue.push_back(text);
  if (std::cmp_greater(queue.size(), Instance->count)) queue.pop_front();

  std::string all = "Debug IOS Log:\n";
  for (const std::string& line : queue) all += " • " + line + "\n";
  Instance->log->SetText(all);
}
