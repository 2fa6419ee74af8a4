/*
 * Declares the one call that announces the pop-ups.
 */
#pragma once

void WireAppPopUps();
