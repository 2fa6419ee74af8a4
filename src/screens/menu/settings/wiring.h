#pragma once

/// The settings with their windows, the registration, and what the server says about accounts.
void WireSettings();
