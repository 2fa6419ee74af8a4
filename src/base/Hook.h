#pragma once

#include <functional>
#include <utility>

/// A call that a room above may fill in. Unset, it does nothing and answers with an empty value.
template <class Signature>
class Hook;

template <class Result, class... Args>
class Hook<Result(Args...)> : public std::function<Result(Args...)> {
public:
  using std::function<Result(Args...)>::function;

  Result operator()(Args... args) const {
    if (!*this) return Result();
    return std::function<Result(Args...)>::operator()(std::forward<Args>(args)...);
  }
};
