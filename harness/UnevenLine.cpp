/*
 * Draws the trouble for each request from one seeded generator, so the order of the draws decides
 * the whole course.
 */
#include "harness/UnevenLine.h"

#include "engine/scene/Clock.h"

TestServer::Trouble UnevenLine::Next() {
  if (OneIn(60)) awayUntil = Clock::Real() + Between(2, 8);
  if (Clock::Real() < awayUntil) return LostRequest();
  return OneIn(50) ? LostRequest() : OneIn(50) ? LostAnswer() : Late();
}

TestServer::Trouble UnevenLine::Late() {
  // One in ten is slow, a fifth of the rest (18%) middling, and 72% quick.
  return {.delay = OneIn(10) ? Between(2, 4.5) : OneIn(5) ? Between(0.3, 2) : Between(0.03, 0.3)};
}

// What breaks is noticed only after a while.
TestServer::Trouble UnevenLine::LostRequest() { return {.isRequestLost = true, .delay = Between(0.4, 1.5)}; }
TestServer::Trouble UnevenLine::LostAnswer() { return {.isAnswerLost = true, .delay = Between(0.4, 1.5)}; }
