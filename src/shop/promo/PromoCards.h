#pragma once

#include <functional>
#include <map>
#include <typeindex>
#include <vector>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "shop/promo/PromoModels.h"

/// A card with a layout of its own for some kinds of offer. It says which models it can show.
class PromoCardBase : public Component {
public:
  std::vector<std::type_index> GetSupportedPromoTypes() const;
  /// By its exact class.
  bool IsPromoSupported(const Promo_Base& promo) const { return shows.contains(typeid(promo)); }
  /// Throws std::logic_error for a model that it doesn't support.
  void Set(const Promo_Base& promo);
  /// Another card of this kind.
  virtual PromoCardBase& CopyTo(Object& parent) const = 0;

protected:
  template <class Model>
  void Supports(std::function<void(const Model&)> show) {
    shows[typeid(Model)] = [show](const Promo_Base& promo) { show(static_cast<const Model&>(promo)); };
  }

private:
  std::map<std::type_index, std::function<void(const Promo_Base&)>> shows;
};

/// Tells that raids or upgrades cost half today. There is nothing to buy; a tap explains it.
class PromoCard_Discount : public PromoCardBase {
public:
  Ref<Sprite> MainArt;
  Ref<::Label> Label;
  FIELDS(PromoCard_Discount, MainArt, Label, OnPromoPressed)

  PromoCard_Discount();
  PromoCardBase& CopyTo(Object& parent) const override;
  void OnPromoPressed();

private:
  struct Look {
    const char *picture, *text, *hint;
    Color color;
  };
  void Show(const Look& newLook);

  Look look{};
};
