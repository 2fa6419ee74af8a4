/*
 * Keeps a repeated post from counting twice: the same words go out again under the same request id
 * until they are answered, and a second answer to that id is dropped.
 */
#include "social/UnansweredPost.h"

#include <utility>

#include "engine/scene/Clock.h"
#include "net/ActionManager.h"

Task<Answer> UnansweredPost::Send(ApiCall call) {
  // The query is left out of the comparison, so the same form to the same path counts as the same
  // post.
  std::string words = call.address.substr(0, call.address.find('?')) + " " + call.form->Encoded();
  bool wasTappedBefore = ActionManager::QueuedAt() <= answered;
  if (words == lastWords && wasTappedBefore) co_return Answer(JSONObject::None(), true);
  Sending(std::move(words));
  // A copy, because another sending may replace requestId while this one waits.
  std::string id = requestId;
  Answer answer = co_await Exchange(std::move(call), kWrite);
  if (answer && id == answeredId) co_return Answer(JSONObject::None(), true);
  if (answer && id == requestId) Answered();
  co_return answer;
}

void UnansweredPost::Sending(std::string words) {
  if (!requestId.empty() && words == lastWords) ActionManager::UseRequestId(requestId);
  requestId = ActionManager::GetLastRequestUniqueID();
  lastWords = std::move(words);
}

void UnansweredPost::Answered() {
  answered = Clock::Real();
  answeredId = std::exchange(requestId, "");
}
