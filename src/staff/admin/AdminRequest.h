/*
 * Wraps the server's admin addresses in small methods. Each builds its call and leaves the sending
 * to Ask, so that logging and the handling of the answer stay in one place.
 */
#pragma once

#include <functional>

#include "engine/scene/Component.h"
#include "net/Exchange.h"

/// What testers may ask of a test server and need no answer to.
class AdminRequest : public Component {
public:
  void SendKillAll() { Ask(Get("/api/admin/pvpWin")); }
  void Send15Missions() { Ask(Post("/api/admin/addMissionsCount", {{"count", 15}})); }
  void SendGetRandomConsumable() { Ask(Get("/api/admin/getRandConsumable")); }
  void SendDeleteConsumables() { Ask(Get("/api/admin/deleteConsumable")); }
  void SendGetConsumable(int count) { Ask(Get("/api/admin/getConsumable", {{"count", count}})); }
  void SendIncMana(int value) { Ask(Get("/api/admin/addMana", {{"mana", value}})); }
  void SendResetTutorialRewards() { Ask(Get("/api/admin/resetTutorialRewards")); }
  // The end action isn't called after a failed request, so a caller can't count on it for
  // clean-up.
  void SendSetSpecialPromoSaleId(int saleId, std::function<void()> endAction) {
    Ask(Get("/api/admin/changeSpecialSaleNominal", {{"nominal", saleId}}), std::move(endAction));
  }

private:
  // The end action may be empty; it is tested before the call.
  Routine Ask(ApiCall call, std::function<void()> endAction = {});
};

/// Moves a test server's clock forward.
class ShuffleTimeRequest : public Component {
public:
  Routine Send(int seconds);
};
