#pragma once

#include <functional>
#include <string>
#include <vector>

#include "shop/ShopMainRequest.h"

/// What testers do to the shop on a test server: buying without the store, and choosing what is on offer. An answer
/// with a reward is played; after any other the shop is loaded again.
class ShopAdminRequest : public Component {
public:
  using Action = std::function<void()>;

  void SendBuyGold(std::string product_id);
  void SendBuySale(std::string product_id, std::string payload, Action onComplete);
  void SendBuySpecialSale(std::string product_id, std::string payload, Action onComplete);
  void SendBuySafe(std::string product_id, std::string payload, Action onComplete);
  void SendJackpot(std::string type, Action afterAction);

  /// The kinds of the regular offers, and their price tiers, slot by slot.
  void SendChangeSale(std::vector<int> typeIds);
  void SendChangeSaleId(std::vector<int> saleIds, Action afterAction);
  void SendChangeSpecialSale(int typeId, std::vector<int> data);
  void SendChangeSpecialSaleId(int saleId);
  void SendChangeSmallBundle(int typeId);
  void SendChangeBigBundle(int typeId);
  void SendResetNewbieSale();
  void SendNewMultiply(int multiply, Action afterAction);
  void SendUpdateNominal();

private:
  using Shown = ShopMainRequest::RequestOptions;
  void SendBuy(const std::string& product_id, const std::string& payload, Shown shown, Action onComplete);
  Routine ProcessRequest(ApiCall call, Action afterAction = {}, Shown shown = Shown::None);
};
