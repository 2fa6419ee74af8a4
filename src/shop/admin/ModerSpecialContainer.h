#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/Sales.h"
#include "engine/layout/Fields.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Scroll.h"
#include "net/Exchange.h"
#include "shell/PanelPool.h"

class UIShopPromo_Card;
class UIShopSpecialPromo;

/// The offers that a moderator can put into a player's shop, drawn as the shop draws them. Their buttons grant.
class ModerSpecialContainer : public Component, public UIRootNode {
public:
  /// To whom, and why.
  struct Grant {
    std::int64_t userId = 0;
    std::string reason;
  };

  Ref<ScrollView> scrollView;
  FIELDS(ModerSpecialContainer, scrollView, OnClose)

  void Set(const std::vector<SaleToken>& data, const Grant& grant);
  void Set(const std::vector<SaleSpecialInfo>& data, const Grant& grant);
  /// Nothing is left of the player who was looked up before.
  void Reset();
  void OnClose();

  void OnEnabled() override { scrollView->Reset(); }

private:
  void CreateCardObjects(int count);
  void CreateSpecialPromoObjects(int count);
  /// Gives the next place of the grid.
  static int PlaceToken(Object& go, int token_cur);
  void SetSpecialPromoPosition(UIShopSpecialPromo& specialPromo, int ind) const;
  void PlaceSpecialPromos();

  std::vector<Ref<UIShopPromo_Card>> _card_instans;
  std::vector<Ref<UIShopSpecialPromo>> _specialPromoInstances;
  int cardsShown = 0;
};

/// Asks which offers can be granted to a player, and opens them.
class ModerSpecialRequest : public Component {
public:
  void SendGetSales(std::int64_t id, std::string reason);
  void SendGetSpecialPromo(std::int64_t id, std::string reason);

private:
  Routine ProcessRequest(std::string path, ModerSpecialContainer::Grant grant);
};

/// Grants one, or keys, and leads back to the player's page.
class ModerGetSpecialRequst : public Component {
public:
  void SendGiveKey(std::int64_t userId, int value, std::string reason);
  void SendGiveSale(std::int64_t userId, int typeId, int saleId, float profit, std::string reason);
  void SendGiveSpecialSale(std::int64_t userId, int typeId, int saleId, std::string reason);

private:
  Routine ProcessRequest(ApiCall call);
};
