#pragma once

#include <random>

#include "harness/TestServer.h"

/// The line of a phone on its way through a town. Each answer has a delay of its own: a few take seconds among many
/// quick ones. Now and then a transfer fails, or all do for some seconds, and each takes its time to fail. The same
/// seed gives the same line.
class UnevenLine {
public:
  explicit UnevenLine(unsigned seed) : chance(seed) {}

  /// What befalls the next request.
  TestServer::Trouble Next();

  // One kind of trouble alone.
  TestServer::Trouble Late();
  TestServer::Trouble LostRequest();
  TestServer::Trouble LostAnswer();

private:
  bool OneIn(int count) { return chance() % count == 0; }
  double Between(double from, double to) { return std::uniform_real_distribution(from, to)(chance); }

  std::mt19937 chance;
  double awayUntil = 0;
};
