#pragma once

#include "engine/Component.h"

/// Hints that a tutorial lays over the table.
class UIFightTutorials : public Component {};
