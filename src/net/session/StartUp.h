#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "engine/system/Http.h"

/// Loads the game's definitions in the player's language: cards, spells, items, gems, prices, criticals.
class CardDataRequest : public Component {
public:
  void Send() { SendForce(); }
  void SendForce();
  /// Asks until they have come in the language that was just chosen.
  Routine FollowLanguage();

  static inline bool is_loading = false;

private:
  Routine Load(HttpForm query, int langCode);
};

/// From the login to the first screen: definitions, collection, exploration, and then where the player belongs.
class BaseDataRequest : public Component {
public:
  void Send();

  /// Ends a start that is under way; the login screen begins the next one.
  void Cancel() {
    StopRoutines();
    dataLoaded = false;
  }

  /// The start-up asks the server by itself until it has what it needs.
  static inline bool isRunning = false;
  /// From now on answers may lead the player back into a running fight.
  static inline bool dataLoaded = false;

private:
  Routine Load();
};
