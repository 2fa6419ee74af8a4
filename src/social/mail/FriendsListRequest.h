#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "net/Exchange.h"
#include "net/OwnChanges.h"

/// Reads and changes the two lists of other players: friends, and those whose letters aren't wanted.
class FriendsListRequest : public Component {
public:
  enum ListType { FRIEND, BLACKLISTED };
  enum RequestType { Main, ChangeList };  // the answer opens the list, or isn't read

  /// What the server calls a list, and the terms about it.
  struct Words {
    const char *path, *empty, *askAdd, *askRemove, *added, *removed;
  };
  static const Words& WordsOf(ListType type);
  /// One of those terms with a player's name in it.
  static std::string About(const char* term, const std::string& name);

  /// Queues `Send(type)`.
  static void Open(ListType type);
  // Of several changes about one player that wait for their turn, the latest counts.
  static void Add(ListType type, std::int64_t userId);
  static void Remove(ListType type, std::int64_t userId, RequestType rType);

  void Send(ListType type);
  void SendAdd(ListType type, std::int64_t userId);
  void SendRemove(ListType type, std::int64_t userId, RequestType rType);

private:
  struct Change {
    std::int64_t userId;
    bool wasListed;  // as it is again when the change can't be made
  };
  Routine ProcessRequest(ApiCall call, RequestType requestType, ListType listType, std::optional<Change> change = {});

  static inline OwnChanges changes;
};
