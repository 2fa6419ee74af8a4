/*
 * Declares the call that connects the fight screens to the game.
 */
#pragma once

void WireFight();
