/*
 * Holds one process-wide set of definition callbacks, which a scope can replace on its own thread.
 */
#include "fight/engine/FightDefinitions.h"

namespace {

thread_local FightDefinitions* instead = nullptr;

}  // namespace

FightDefinitions& FightDefinitions::Source() {
  static FightDefinitions source;
  return instead ? *instead : source;
}

FightDefinitions::Instead::Instead(const FightDefinitions& source)
    : source(std::make_unique<FightDefinitions>(source)), before(instead) {
  instead = this->source.get();
}

// Restoring the saved pointer lets scopes nest, provided they end in reverse order.
FightDefinitions::Instead::~Instead() { instead = before; }
