#include "fight/engine/FightDefinitions.h"

FightDefinitions& FightDefinitions::Source() {
  static FightDefinitions source;
  return source;
}
