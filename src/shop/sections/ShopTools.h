#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/layout/Fields.h"
#include "engine/widgets/Controls.h"
#include "engine/widgets/Particles.h"
#include "engine/widgets/Tween.h"
#include "shell/PanelPool.h"

/// What the shop's sections have in common.
namespace ShopTools {

/// 1 234 567.
std::string Grouped(std::int64_t number);
std::string Centered(const std::string& richText);
/// A price with the former one struck out before it, if there was any.
std::string Reduced(std::int64_t before, std::int64_t now);
/// The rich text of a coin with a gap after it: `Coin("GOLD", 32)`.
std::string Coin(const char* tag, int size, int gap = 4);
/// A coin and a price, in the middle of their label.
std::string PriceText(const char* tag, int size, std::int64_t price);
/// "+500 as a gift"; hidden without a gift.
void ShowGift(Label& label, int gift);
/// A reduced price has a golden rim.
void ShowAsReduced(Sprite& button, bool isReduced);
void SetGrey(Widget& widget, bool isGrey);

/// The sound of the till, and the purchase in its turn; unless the shop's next day has come in front of it, with other
/// wares and prices.
void QueuePurchase(const std::string& filter, std::function<void()> send);
/// Buys at once if the player has the silver. Else it offers to pay the rest with so much gold, and buys if they agree.
/// `send` runs in the queue's turn, and is told whether gold is still needed then.
void OnBuyCheck(int silver, int goldInstead, const std::string& filter, std::function<void(bool withGold)> send,
                std::function<void()> onBought = nullptr);
/// Opens the description of the running sale.
void OpenSale();

/// An icon swells over its neighbours among sparks, and settles at its depth.
Task<> Pop(Ref<TweenScale> icon, Ref<ParticleEffect> sparks, int over, int depth);
void SetIconDepth(TweenScale& icon, int depth);

}  // namespace ShopTools

/// A window over the shop. While it is open, the shop's own close button is away.
class ShopWindow : public Component, public UIRootNode {
public:
  void OnEnabled() override { ShowShopsClose(false); }
  void OnDisabled() override { ShowShopsClose(true); }
  static void ShowShopsClose(bool isShown);
};
