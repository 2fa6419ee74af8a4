#pragma once

#include <string>
#include <vector>

#include "engine/layout/Fields.h"

/// Moves a part of an effect as its layout says, from the moment when it is shown:
///
///   <sprite art="fight/effects/skull" add="Keyframes" time="1" move="0 0  0 60" show="0 1 1 0"/>
///
/// The keys of each list lie at even steps over `time`, and count from where the layout has put the part.
class Keyframes : public Component {
public:
  float wait = 0, time = 1;  // seconds before the first key, and from there to the last
  bool repeat = false;
  std::string move;         // pairs of units
  std::string turn;         // degrees
  std::string swell, tall;  // factors of the size, and of the height alone
  std::string show;         // factors of alpha
  FIELDS(Keyframes, wait, time, repeat, move, turn, swell, tall, show)

  void OnCreated() override;
  void OnEnabled() override;
  void OnFrame() override;

private:
  void Pose();

  struct {
    std::vector<float> x, y, turn, swell, tall, show;
  } keys;
  struct {
    Vec2 position, scale;
    float angle = 0, alpha = 1;
  } rest;
  float passed = 0;
};
