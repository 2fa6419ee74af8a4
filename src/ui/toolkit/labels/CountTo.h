#pragma once

#include <functional>

#include "engine/scene/Routine.h"

/// A number that runs to its new value, as a step of a routine: shows it every frame, and the last one exactly.
///
///     co_await CountTo(gold, gold + won, 0.5f, [this](double value) { label->SetText(...); });
Task<> CountTo(double from, double to, float seconds, std::function<void(double value)> show);
