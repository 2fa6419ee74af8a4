#pragma once

/// The engine's clocks, in seconds. Frame times stand still within a frame; `Real` runs on inside it, and while the
/// game sleeps.
namespace Clock {

/// Game time since the start; it stands still while the phone sleeps, so countdowns run by `Real`.
double Now();
/// Game time since the last frame.
double Delta();
/// The same, smoothed over the last frames.
double SmoothDelta();
/// Real time since the start.
double Real();
/// Seconds since 1970, in the device's time zone; for texts that name a day or an hour.
long long LocalDateTime();
int FrameCount();

/// Speed of game time: 1 is real time, 0 stands still.
void SetScale(double scale);

/// Called by the frame loop: the next frame begins.
void Tick();

/// From now on real time moves only by `Advance`: for tests and pictures.
void SetManual();
void Advance(double seconds);

}  // namespace Clock
