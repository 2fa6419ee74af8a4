#pragma once

#include <fstream>
#include <string>
#include <string_view>
#include <vector>

#include "base/Hook.h"

/// The hooks that a room has yet to set, each with its place and its line of code. A finished room says in one of its
/// own tests, with the game wired: `EXPECT_THAT(UnsetHooks("shop"), IsEmpty());`
inline std::vector<std::string> UnsetHooks(std::string_view room) {
  std::vector<std::string> unset;
  for (const HookOrigin& hook : HookBase::Unset()) {
    if (hook.room != room) continue;
    std::string file = hook.file;  // of whichever work tree filled the compiler's cache
    for (const char* folder : {"/src/", "/tests/"}) file.erase(0, file.rfind(folder) + 1);
    std::ifstream source(file);
    std::string code;
    for (unsigned line = 0; line < hook.line; ++line) std::getline(source, code);
    unset.push_back(file + ":" + std::to_string(hook.line) + ": " + code);
  }
  return unset;
}
