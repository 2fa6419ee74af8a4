#pragma once

/// What each room has to say to the others, the lowest first. Once, before the scene is built.
void WireGame();
