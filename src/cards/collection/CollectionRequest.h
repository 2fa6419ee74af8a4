#pragma once

#include <cstdint>
#include <functional>

#include "engine/scene/Component.h"
#include "net/Exchange.h"

/// Loads the player's squads, cards and spells into `DataPool`.
class CollectionRequest : public Component {
public:
  enum class ReqType { NONE, UPDATE, OPEN };
  static inline bool in_process = false;

  /// The screens that show the player's cards follow. With `data_update` it is asked again until answered.
  void Send(bool data_update = false, std::function<void()> responseAction = nullptr);
  void SendAndOpen(std::function<void()> responseAction = nullptr);
  void SendLookAtNewCard(int id);
  /// For administrators; `type` is 1 for the level, 2 for the evolution, 3 for the quality.
  void SendCardLevelUp(int id, int type);
  void SendCardLevelDown(int id, int type);

private:
  void Boost(HttpForm query);
  Routine Load(ApiCall call, ExchangeKind kind, ReqType type, std::function<void()> responseAction);
};

/// Loads a player's spells and opens the spell book.
class SpellsRequest : public Component {
public:
  static inline bool in_process = false;
  Routine Send(std::int64_t id, std::function<void()> callback);
};

/// Loads a card's values at every level and opens their table.
class CardInfoDetailedRequest : public Component {
public:
  Routine Send(int id);
};
