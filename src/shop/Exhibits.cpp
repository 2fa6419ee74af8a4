/*
 * Registers sample pop-ups with the gallery, giving a name, a way to show and a way to put away
 * for each. The offers for missing resources share one closing call; the other windows mostly come
 * from Overlays through the local Add. Fixed numbers and JSON choose the shape that a pop-up
 * takes.
 */
#include "shop/Exhibits.h"

#include "app/popups/UIRateGame.h"
#include "cards/collection/UICopySquad.h"
#include "clan/UIDialogLeaveClan.h"
#include "shell/Gallery.h"
#include "shop/UINeedResources.h"
#include "shop/UIPremiumEnd.h"
#include "ui/toolkit/widgets/UISmiles.h"

namespace {

// An action that does nothing still counts as one: ShowLack then labels its button for getting the
// thing, whereas nullptr gives a button that closes.
void Nothing() {}

void AddOffers() {
  using Need = UINeedResources;
  auto add = [](const char* name, std::function<void()> show) { Gallery::Add(name, std::move(show), Need::CloseAll); };
  add("Not enough gold", Need::INeedGold);
  add("Not enough clan gold", Need::INeedGoldClan);
  add("Not enough silver", [] { Need::INeedSilver(125); });
  add("Not enough clan silver", Need::INeedSilverClan);
  add("Not enough keys", [] { Need::INeedKeys(12); });
  // The number is a price in gold. Its eight digits, against two above, push the button towards
  // its taller form with two lines.
  add("Not enough keys for much gold", [] { Need::INeedKeys(12500000); });
  add("Not enough energy", Need::INeedEnergy);
  add("Energy limit too low", Need::INeedEnergyMax);
  add("Not enough card experience", [] { Need::INeedCardExpirience(Nothing); });
  add("Not enough card shards", [] { Need::INeedCardParticles(3, nullptr); });
  add("Not enough items", [] { Need::INeedItems(Nothing); });
  add("Not enough gems", [] { Need::INeedGems(2, 1, Nothing); });
}

/// A pop-up that its own conditions would keep away.
template <class T>
void Add(const char* name, std::function<void(T&)> show) {
  // Both callbacks look the window up when they run, so no reference is held from the time of
  // registration.
  Gallery::Add(name, [show] { show(*Overlays::Get<T>()); }, [] { Overlays::Get<T>()->Deactivate(); });
}

void ShowEnded(UIPremiumEnd& window, const char* premium) {
  // Set is static and goes first, because Show takes no data.
  UIPremiumEnd::Set(JSONObject::Parse(premium));
  window.Show();
}

}  // namespace

void AddPopUpExhibits() {
  AddOffers();
  Add<UIPremiumEnd>("Bravery has ended", [](UIPremiumEnd& window) {
    ShowEnded(window, R"({"id": 1, "exp": 50, "prices": [{"price": 100, "priceDiscount": 100}]})");
  });
  Add<UIPremiumEnd>("Heroism has ended", [](UIPremiumEnd& window) {
    ShowEnded(window, R"({"id": 2, "exp": 100, "prices": [{"price": 75, "priceDiscount": 150}]})");
  });
  Add<UIRateGame>("Rating the game", [](UIRateGame& window) { window.Open(); });
  Add<UIRateGameReview>("Review of the game", [](UIRateGameReview& window) { window.Set(2); });
  Add<UICopySquad>("Copying a squad", [](UICopySquad& window) { window.Set({}); });
  Add<UISmiles>("Choosing a smile", [](UISmiles& window) { window.Set(nullptr); });
  Gallery::Add("Leaving the clan", UIDialogLeaveClan::Show, UIDialogLeaveClan::Hide);
}
