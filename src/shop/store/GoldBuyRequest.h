#pragma once

#include <optional>
#include <string>

#include "data/Chest.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "net/QueueWWW.h"

/// Hands the store's receipt to the server, and lets the store forget the purchase only when the server has credited
/// it or never will. After any other end the purchase stays in the store, to be handed in again.
class GoldBuyRequest : public Component {
public:
  /// `restore`: the player isn't waiting for it, so that a failure shows no dialog.
  void SendBuy(std::string json, std::string signature, std::string product_id, std::string transaction_id,
               std::optional<std::string> payload, bool restore);

  /// A receipt is on its way; its answer will bring what the server has credited for it.
  static inline bool isAwaited = false;

private:
  Routine ProcessRequestGoogle(std::string url, HttpForm form, std::string product_id, std::string receipt,
                               std::string signature, std::string transaction_id, bool restore);
  static void RewardShow(const JSONObject& answer, Chest packChest);
};
