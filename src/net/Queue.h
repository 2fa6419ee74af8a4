#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

#include "net/ActionManager.h"

/// The request component of a class, built at its first use.
template <class Request>
Ref<Request> RequestOf() {
  return ActionManager::GetRequest<Request>();
}

/// Calls an operation of a request component when its turn comes. While an entry with this filter is in the queue,
/// a second one is dropped. The arguments are copied now.
///
///     Queue("Profile_Change_Name", &ProfileRequest::SendName, name);
template <class Request, class Result, class... Params>
void Queue(std::string filter, Result (Request::*send)(Params...), std::decay_t<Params>... args) {
  static_assert((!std::is_same_v<std::decay_t<Params>, std::string_view> && ...), "a view would not outlive the wait");
  ActionManager::RequestClass_add([=] { (RequestOf<Request>().get()->*send)(args...); }, std::move(filter));
}

/// The same for an overloaded operation, default arguments, or arguments that are read only when the turn comes.
/// Work that starts no exchange frees the queue at once.
///
///     Queue("information", [tag] { RequestOf<InformationRequest>()->Send(tag, true, false); });
inline void Queue(std::string filter, std::function<void()> work) {
  ActionManager::RequestClass_add(std::move(work), std::move(filter));
}

/// For a choice that the player may change at once, as a language or an avatar: the latest one is always sent.
template <class Request, class Result, class... Params>
void QueueChoice(std::string filter, Result (Request::*send)(Params...), std::decay_t<Params>... args) {
  ActionManager::RClass_add({.RType = ActionManager::RequestTypes::Callback,
                             .V_callback_param = [=] { (RequestOf<Request>().get()->*send)(args...); },
                             .V_callback_filter = std::move(filter),
                             .isChoice = true});
}

/// With priority: the entries without it are dropped, also the one in flight.
inline void QueueFirst(std::string filter, std::function<void()> work) {
  ActionManager::RequestClass_add(std::move(work), std::move(filter), true);
}

using RequestTypes = ActionManager::RequestTypes;

/// One of the numbered kinds of entry, whose owner has said what it sends: `Queue(RequestTypes::MainMenu)`.
template <class... Args>
void Queue(RequestTypes kind, Args... args) {
  ActionManager::RequestClass_add(kind, std::move(args)...);
}
