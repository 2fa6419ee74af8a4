#pragma once

#include <map>

/// How far the player has come on the map of adventures. The map's answer writes it; everybody reads it.
struct Bosses {
  static inline bool areKnown = false;  // the map has been loaded
  static inline int beaten = 0;         // with at least one star, minions included
  static inline int lastBeatenId = 0;   // 0: none
  static inline int chapter = 0;        // the one that the player is in
  static inline int chapterCount = 0;
  static inline std::map<int, int> stars;  // by boss id
};
