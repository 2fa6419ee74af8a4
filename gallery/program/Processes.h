#pragma once

#include <functional>
#include <string>
#include <vector>

namespace gallery {

using Lines = std::vector<std::string>;

/// Abrupt: a process leaves what it shares with its parent, such as scratch folders, alone.
enum class Ending { Orderly, Abrupt };

/// Does each job in a process of its own, so many at a time, and returns what each had to say. One that crashes or
/// hangs gets a line that says so.
std::vector<Lines> InProcesses(int jobs, int atOnce, const std::function<Lines(int job)>& work,
                               Ending ending = Ending::Orderly);

}  // namespace gallery
