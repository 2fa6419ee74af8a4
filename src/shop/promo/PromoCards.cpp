/*
 * Draws a promo by looking up, under its runtime type, the function that a card registered with
 * Supports. The discount card registers two types, which differ only in their Look.
 */
#include "shop/promo/PromoCards.h"

#include <stdexcept>

#include "base/Format.h"
#include "text/Loc.h"
#include "text/StringTools.h"
#include "ui/toolkit/hints/Bubble.h"

std::vector<std::type_index> PromoCardBase::GetSupportedPromoTypes() const {
  std::vector<std::type_index> types;
  for (const auto& [type, show] : shows) types.push_back(type);
  return types;
}

void PromoCardBase::Set(const Promo_Base& promo) {
  // Turns an unregistered type into a clear error before the lookup.
  if (!IsPromoSupported(promo)) throw std::logic_error("Not supported promo type");
  shows.at(typeid(promo))(promo);
}

PromoCard_Discount::PromoCard_Discount() {
  Supports<Promo_DiscountRaid>([this](const auto&) {
    Show({"PromoArt/promo_raids", "Скидка 0% на набеги", "promo_discount_raid_bubble", Color::Hex(0xffd978)});
  });
  Supports<Promo_DiscountUpgrade>([this](const auto&) {
    Show({"PromoArt/promo_upgrades", "Скидка 0% на улучшения", "promo_discount_upgrade_bubble", Color::Hex(0xa8f0a0)});
  });
}

PromoCardBase& PromoCard_Discount::CopyTo(Object& parent) const {
  return parent.AddChild("discountCard").Add<PromoCard_Discount>();
}

void PromoCard_Discount::Show(const Look& newLook) {
  constexpr int kPercent = 50;
  // Kept as a copy because the caller's Look is a temporary and OnPromoPressed needs the hint
  // later.
  look = newLook;
  MainArt->SetArt(look.picture);
  Label->color = look.color;
  // The text is translated first, since the key is the wording without the real percentage; 50 is
  // filled in last.
  Label->SetText(Format(StringTools::InsertNewLineAfter(Loc::Get(look.text), "%"), kPercent));
}

void PromoCard_Discount::OnPromoPressed() { Bubble::Set(MainArt, Loc::Get(look.hint), 3, Bubble::UpRight, {0, -100}); }
