#include "social/UnansweredPost.h"

#include <utility>

#include "net/ActionManager.h"

void UnansweredPost::Sending(std::string words) {
  if (!requestId.empty() && words == lastWords) ActionManager::UseRequestId(requestId);
  requestId = ActionManager::GetLastRequestUniqueID();
  lastWords = std::move(words);
}
