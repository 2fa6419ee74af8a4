/*
 * Declares the one call that connects the goblin event.
 */
#pragma once

void WireGoblins();
