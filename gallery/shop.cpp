#include "gallery/Exhibit.h"
#include "shell/StateMachine.h"
#include "shop/UINeedResources.h"
#include "shop/UIPremiumEnd.h"

namespace gallery {
namespace {

void Nothing() {}

Step PremiumEnded(const char* premium) {
  return [=] {
    UIPremiumEnd::Set(JSONObject::Parse(premium));
    PanelOf<UIPremiumEnd>()->Show();
  };
}

const Room room{
    Exhibit("bravery-ended", "veteran",
            {PremiumEnded(R"({"id": 1, "exp": 50, "prices": [{"price": 100, "priceDiscount": 100}]})")}),
    Exhibit("heroism-ended", "veteran",
            {PremiumEnded(R"({"id": 2, "exp": 100, "prices": [{"price": 75, "priceDiscount": 150}]})")}),
    Exhibit("need-gold", "veteran", {UINeedResources::INeedGold}),
    Exhibit("need-clan-gold", "veteran", {UINeedResources::INeedGoldClan}),
    Exhibit("need-silver", "veteran", {[] { UINeedResources::INeedSilver(125); }}),
    Exhibit("need-clan-silver", "veteran", {UINeedResources::INeedSilverClan}),
    Exhibit("need-keys", "veteran", {[] { UINeedResources::INeedKeys(12); }}),
    Exhibit("need-many-keys", "veteran", {[] { UINeedResources::INeedKeys(12'500'000); }}),
    Exhibit("need-energy", "veteran", {UINeedResources::INeedEnergy}),
    Exhibit("need-energy-limit", "veteran", {UINeedResources::INeedEnergyMax}),
    Exhibit("need-card-experience", "veteran", {[] { UINeedResources::INeedCardExpirience(Nothing); }}),
    Exhibit("need-card-shards", "veteran", {[] { UINeedResources::INeedCardParticles(3, nullptr); }}),
    Exhibit("need-items", "veteran", {[] { UINeedResources::INeedItems(Nothing); }}),
    Exhibit("need-gems", "veteran", {[] { UINeedResources::INeedGems(2, 1, Nothing); }}),
};

}  // namespace
}  // namespace gallery
