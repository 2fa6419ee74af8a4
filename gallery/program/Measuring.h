#pragma once

#include <vector>

#include "gallery/Exhibit.h"

namespace gallery {

/// The benchmark over exhibits: prints what their screens cost to open and to show, the slowest first. Each is played
/// in a fresh game at 640 by 1136 and drawn as a window without a graphics card draws it. Times are the processor's,
/// without the practice server's share.
void MeasureFrames(const std::vector<const Exhibit*>& exhibits, int atOnce);

/// One game goes twice through the veteran's exhibits and all states, and prints the memory that it then holds.
void MeasureMemory(const std::vector<const Exhibit*>& exhibits);

}  // namespace gallery
