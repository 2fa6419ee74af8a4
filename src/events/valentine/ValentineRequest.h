#pragma once

#include <functional>

#include "engine/scene/Component.h"
#include "net/Exchange.h"

/// All that the Heart of Winter asks of the server. Every answer fills `UIValentine`.
class ValentineRequest : public Component {
public:
  enum class ReqType { OpenShop, ChangeHearts, GetHearts, GetReward, ChooseCard };
  using OnComplete = std::function<void(bool)>;

  void SendOpenShop();
  void SendChangeHearts(int packId);
  void SendGetReward(int rewardId, int cardId, bool isChooseCard, OnComplete onComplete);
  void SendChooseCard(int cardId, OnComplete onComplete);
  void SendAdminGetHearts(int count);

private:
  Routine Process(ApiCall call, ReqType type, int rewardId = -1, OnComplete onComplete = nullptr);
};
