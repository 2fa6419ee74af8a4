#pragma once

#include <vector>

#include "data/ItemData.h"
#include "engine/scene/Component.h"
#include "net/Exchange.h"

/// The inventory, and every operation that is answered with the whole of it.
class ItemInventoryRequest : public Component {
public:
  /// A tab of `UIItems`, its `kStoredTab` or `kOnlyRefresh`.
  void Send(int tabId);
  void SendRemove(int id);
  void SendUseConsumable(int id);
  void SendConsumableSpeedUp(int minutes);
  void SendDisasemble(int type, int itemId, int count);
  void SendDisasembleGem(int type, int size, int count);

private:
  Routine Scrap(ApiCall call);
  Routine Load(ApiCall call, ExchangeKind kind, int tabId, bool showSpeedUpScreen);
};

/// Opens the windows of accelerators.
class ItemConsumableRequest : public Component {
public:
  Routine SendViewConsumable(ItemData::ShortData data);
  Routine SendViewConsumableSpeedUp();
};

/// Asks what an item is scrapped for, and opens the window for that.
class ItemScrapRequest : public Component {
public:
  Routine Send(int type, int itemId, int count);
};

/// Scraps several whole stacks.
class ItemsParseRequest : public Component {
public:
  Routine SendDisasembleAll(std::vector<ItemData::ShortData> items);
};

/// It has no operation: one stack is scrapped by `ItemInventoryRequest`, several by `ItemsParseRequest`.
class ItemsScrapRequest : public Component {};
