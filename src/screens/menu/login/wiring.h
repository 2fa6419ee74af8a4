#pragma once

/// The way into the game: the login screen and what moves it on.
void WireLogin();
