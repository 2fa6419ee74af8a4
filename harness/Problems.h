#pragma once

#include <functional>
#include <source_location>
#include <string>
#include <vector>

/// Everything that must not happen while the game is played by a program: an exception or an error line in the console
/// (mistakes in layouts are among them), a missing text, a request that no server knows, a tap that no finger could do.
/// Each of them fails a test.
namespace Problems {

/// From now on the console and the texts are watched.
void Watch();
/// `where`: the line of the test or exhibit that met it, if it is known.
void Report(const std::string& problem, std::source_location where = {});

/// For a test that provokes a problem: those that contain this text are none. It is a problem when none comes.
void Expect(std::string part);

/// The problems since the last call, the oldest first.
std::vector<std::string> Take();
/// Whether there has been any in this process.
bool Any();
/// At the end: reports missing texts, and what was expected and never came.
void Finish();

/// In a forked process: what its parent found, expects and listens to stays the parent's.
void Forget();

/// Is told of each problem as it happens, in place of `Take`.
using Receiver = std::function<void(const std::string& problem, std::source_location where)>;
void SendTo(Receiver receiver);

}  // namespace Problems
