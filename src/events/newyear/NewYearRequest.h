#pragma once

#include <functional>

#include "engine/scene/Component.h"
#include "net/Exchange.h"

/// Hangs toys on the tree, takes its gift, and opens ice chests.
class NewYearRequest : public Component {
public:
  enum class ReqType { PUT_TOYS, GET_REWARD, OPEN_CHEST };
  using OnComplete = std::function<void(bool)>;

  /// All that the player holds.
  void SendPutToys();
  void SendOpenChest(int count);
  /// Card 0 asks for the gift; any other is the pick from it.
  void SendGetReward(int cardId, OnComplete onComplete);
  void SendGetRewardADMIN(int cardId, OnComplete onComplete);
  /// Goes to the operation that the gift came from.
  void SendChooseCard(int cardId, OnComplete onComplete);

private:
  Routine Process(ApiCall call, ReqType type, OnComplete onComplete);
  Routine Notify(const char* path, int cardId, OnComplete onComplete);

  int toysCount = 0;  // of the last hanging
  bool adminRequest = false;
};
