#pragma once

/// Ties the requests of this room to the kinds of queue entries that they answer for.
void WireNet();
