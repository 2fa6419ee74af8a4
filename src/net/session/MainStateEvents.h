#pragma once

#include "base/Event.h"
#include "base/Json.h"
#include "net/Exchange.h"
#include "net/OwnChanges.h"

/// The parts of the main state that both the menu and their own room want to hear, in the order in which they are
/// raised. Each is raised only when the answer has it, but for `sales` and `cardFestival`; and all but `raid` and
/// `salesList` once, with none, when the answer is another player's than the one before.
struct MainStateEvents {
  static inline Event<const JSONObject&, int> tournament;     // and the server's time
  static inline Event<const JSONObject&, bool> championship;  // and whether it is today
  static inline Event<const JSONObject&> clanWar;
  static inline Event<const JSONObject&, const Answer&> raid;  // and the whole answer
  static inline Event<const JSONObject&> sales;                // the whole answer
  static inline OwnChanges purchases;  // in the store: an older answer still offers what was sold then
  static inline Event<const JSONObject&> towers;
  static inline Event<const JSONObject&> specialSale;  // these two only when daily sales may be shown
  static inline Event<const JSONArray&> salesList;
  static inline Event<const JSONObject&> cardFestival;  // none while there is no festival
};
