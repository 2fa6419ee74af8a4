#include "social/UnansweredPost.h"

#include <utility>

#include "net/ActionManager.h"

void UnansweredPost::Sending(std::string words) {
  const ActionManager::Entry& entry = ActionManager::RC_current;
  if (!entry) return;
  if (!requestId.empty() && words == lastWords) entry->unique_id = requestId;
  requestId = entry->unique_id;
  lastWords = std::move(words);
}
