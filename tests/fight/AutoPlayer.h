#pragma once

#include <random>

#include "ArenaWorld.h"
#include "Pipe.h"

/// How a fight has ended, as one side sees it.
JSONObject ReportEnd(const GameManager& side);

/// A game that plays by itself, fight after fight, in a process of its own: the test in the other process is its
/// server, and says how far its time may run.
class AutoPlayer {
public:
  AutoPlayer(Pipe test, const std::string& token, unsigned seed);
  /// Until the test lets go.
  void Play();

private:
  HttpStandIn::Reply Ask(const HttpStandIn::Question& question);
  void Act(bool mayFight);
  void Move(UIFight& table);
  JSONObject Report();

  Pipe test;
  ArenaWorld world;
  std::minstd_rand chance;
  double actsAt = 0;
  bool isAsleep = false;
  std::string reported;
};
