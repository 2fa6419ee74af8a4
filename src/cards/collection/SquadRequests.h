#pragma once

#include <functional>
#include <string>

#include "data/DataPool.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "net/ActionManager.h"
#include "net/OwnChanges.h"

/// Of the squads in `DataPool::MyDeck`.
inline OwnChanges squadChanges;
/// For the entry in flight that begins a fight: it is fought with the squads that the player sees.
inline Task<> AwaitSavedSquads() {
  return ActionManager::HoldUntil([] { return !squadChanges.AreBeingSaved(); });
}

/// A squad as the server writes it, and as it wants it.
DataPool::MyCardsClass ReadSquad(const JSONObject& json);
std::string SquadJson(const DataPool::MyCardsClass& squad);
/// The player's own squad with that id, or none.
DataPool::Squad FindSquad(int id);
/// Puts a card on a position from 1 to 4, and takes it from any other; id 0 empties the position.
void PutIntoSquad(DataPool::MyCardsClass& squad, DataPool::CardDataShort card, int position);

/// Stores the cards of a squad: at once and only once, beside the queue. A failure is told, and the squad is again what
/// the server holds.
class SquadSaveRequest : public Component {
public:
  struct Settings {
    bool changeDeck = true;        // it becomes the squad that fights
    std::function<void()> action;  // when it is stored
    bool raidSquad = false;
  };
  Routine Send(int deckId, std::string deck_json, Settings settings);
};

/// Stores the name and the icon of a squad in the same way.
class CustomizationSquadSlotRequest : public Component {
public:
  Routine Send(int slotId, int iconId, std::string slotName);
};

/// Lets the server fill a squad. `excludeId` is -1 when nothing is to be left out.
class AutoTeamRequest : public Component {
public:
  Routine Send(int deckId, std::function<void()> callBack, int excludeId);
};

/// Loads which cards stand in the squads, and nothing else.
class SquadRequest : public Component {
public:
  Routine Send();
};
