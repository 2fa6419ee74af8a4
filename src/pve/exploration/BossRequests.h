#pragma once

#include <functional>

#include "engine/scene/Component.h"
#include "net/Exchange.h"
#include "pve/exploration/BossData.h"

/// Loads the map with the player's stars and raid.
class ExplorationRequest : public Component {
public:
  static inline bool in_process = false;

  /// Without `data_only` the map opens.
  void Send(bool data_only);
  /// The data for a character that has just been loaded; a map that lies open shows how far this one is.
  Routine SendForLoaded();
  /// After a raid: the answer tells of a premium that has ended meanwhile.
  void SendLastPremiumUpdateRequest();
  /// For administrators: beats the rest of the chapter.
  void SendCloseChapter();

private:
  Routine Load(ApiCall call, ExchangeKind kind, bool data_only);
};

/// Loads one boss and opens its preview.
class BossPreviewRequest : public Component {
public:
  Routine SendBossView(int id);
};

/// Asks which bosses drop an item; called past the queue.
class BossWithItemRequest : public Component {
public:
  /// Neither is none; a missing second one has the id 0.
  using Completion = std::function<void(BossPtr startDropBoss, BossPtr maxChanceBoss)>;

  Routine Send(int itemId, Completion onComplete);
  /// Without the queue, whose own request it neither frees nor stops.
  Routine SendBeside(int itemId, Completion onComplete);

private:
  Routine Ask(int itemId, Completion onComplete, ExchangeOptions options);
};
