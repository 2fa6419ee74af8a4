#pragma once

#include <memory>
#include <vector>

class TutorialBase;
class UITutorial;

/// In the order in which a player meets them. The server knows this order too, and so does `data/Lessons.cpp`.
std::vector<std::unique_ptr<TutorialBase>> MakeAllLessons(UITutorial& main);
