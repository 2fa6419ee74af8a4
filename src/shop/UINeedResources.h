#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/widgets/Controls.h"
#include "ui/text/VUILabel.h"
#include "ui/toolkit/dialogs/PopUp.h"

/// Tells what the player lacks and offers a way to get it: the shop, the clan's treasury, gold in place of the rest, or
/// whatever the caller has. One offer shows at a time.
class UINeedResources : public PopUp {
public:
  static constexpr int goldForKey = 4;  // a keys offer costs this for every missing one

  /// How a purchase goes on once the rest is paid in gold; `ResourceCostCheck` sets it.
  static inline std::function<void()> OnYes;

  static void INeedGold();
  static void INeedGoldClan();
  /// With 0 there is nothing to pay: the offer can only be closed.
  static void INeedSilver(int price_gold);
  static void INeedSilverClan();
  static void INeedKeys(int priceGold);
  static void INeedEnergy();
  static void INeedEnergyMax();
  /// Without an action these only tell.
  static void INeedCardExpirience(std::function<void()> action);
  static void INeedCardParticles(int cardId, std::function<void()> action);
  static void INeedItems(std::function<void()> action);
  static void INeedGems(int gemType, int gemSize, std::function<void()> action);
  static void CloseAll();

  Ref<Label> title, text;
  Ref<Sprite> picture;
  Ref<Button> accept, packs;
  Ref<VUILabel> acceptText;
  FIELDS(UINeedResources, title, text, picture, accept, packs, acceptText, OnAccept, OnKeyPacks)

  void OnAccept();
  void OnKeyPacks();
  void OnClose() override;

private:
  struct Offer;
  static void Show(const Offer& offer, const std::string& button, std::function<void()> onAccept);
  /// Its button leads to where the caller gets more, or only closes.
  static void ShowLack(const Offer& offer, std::function<void()> get);
  void SetButtonHeight(int height);

  std::function<void()> onAccept;
};

/// Before anything is bought: it buys at once, or opens the offer for what is missing. `OnBuy` is told whether the
/// player pays the missing silver or keys in gold.
namespace ResourceCostCheck {

/// `goldInstead`: what the rest costs in gold where the server names it; otherwise it is reckoned from what is missing.
void Perform(std::function<void(bool isRestPaidInGold)> OnBuy, int gold_price, int silver_price,
             std::optional<int> goldInstead = {});
void PerformForKeys(std::function<void(bool isRestPaidInGold)> OnBuy, int keys);

}  // namespace ResourceCostCheck
