/*
 * Builds the row of costs for an upgrade and passes on the taps on it. Set goes through the
 * requirements, takes a token for each from a list that is reused between calls, and spreads the
 * used ones around the centre. A token has four pictures and shows one: each setter fills its
 * picture and text, then calls Show, which hides the others and stores the tap action.
 */
#include "cards/upgrades/panel/RequiredResources.h"

#include "cards/upgrades/WaysToGet.h"
#include "cards/upgrades/views/ItemInfoBubble.h"
#include "data/PanelData.h"
#include "text/Counts.h"
#include "text/Emphasis.h"
#include "ui/toolkit/controls/BlockScreen.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

std::string ShortPrice(int price) { return StringTools::CookNumStringShort(price, "", 100000); }

std::optional<int> PlayerResource(std::string_view type) {
  if (type == "gold") return PanelData::current.gold;
  if (type == "silver") return PanelData::current.silver;
  return std::nullopt;
}

void ShowItemTip(Ref<Object> token, ItemData::Item item, BossPtr first, BossPtr best) {
  BlockScreen::SetBlock(false);
  auto content = [=](Object& holder) -> Widget& { return ItemInfoBubble::Make(holder, item, first, best, true); };
  Bubble::Set(token, content, Bubble::UntilBackKey, Bubble::Up_HorizontalAuto, {0, 50});
}

}  // namespace

void RequiredResourceToken::SetResource(std::string_view type, int count, int oldPrice, bool isFree) {
  // A type other than gold or silver has no known balance; value_or(count) then compares count
  // with itself, and the price isn't marked as lacking.
  bool isShort = PlayerResource(type).value_or(count) < count;
  resourceArt->Set(type);
  value->SetText(isShort ? Emphasis::Lack(ShortPrice(count)) : ShortPrice(count));
  Show(*resourceArt, nullptr, isFree);
  oldValue->SetText(ShortPrice(oldPrice));
  // Must come after Show, whose Reset hides the old price.
  oldValue->SetActive(!isFree && oldPrice > 0);
}

void RequiredResourceToken::SetParticle(const CardParticleData& data, Action action, bool isFree) {
  particleArt->Set(data);
  SetValue(data.count, data.required);
  Show(*particleArt, std::move(action), isFree);
}

void RequiredResourceToken::SetItem(const ItemData::ShortData& data, Action action, bool isFree) {
  itemArt->Set(data);
  SetValue(data.count, data.require);
  Show(*itemArt, std::move(action), isFree);
}

void RequiredResourceToken::SetGem(const GemData& data, Action action, bool isFree) {
  gemArt->Set(data);
  SetValue(data.count, data.need);
  Show(*gemArt, std::move(action), isFree);
}

void RequiredResourceToken::Reset() {
  resourceArt->SetActive(false);
  particleArt->SetActive(false);
  itemArt->SetActive(false);
  gemArt->SetActive(false);
  oldValue->SetActive(false);
}

void RequiredResourceToken::Show(ArtHolder& picture, Action action, bool isFree) {
  // The token may have shown something else before, so its former picture and old price have to go
  // first.
  Reset();
  picture.SetActive(true);
  // Assigned even when empty, so that a reused token loses its former action. A free upgrade
  // leaves the token without one.
  onClick = isFree ? nullptr : std::move(action);
  SetVisual(isFree);
}

void RequiredResourceToken::SetValue(int count, int required) { value->SetText(HaveAndNeed(count, required)); }

void RequiredResourceToken::SetVisual(bool isFree) {
  value->SetActive(!isFree);
  rootBack->SetHeight(isFree ? 120 : 150);
  artRoot->position.y = isFree ? 0 : 18;
}

void RequiredResourceToken::OnClick() {
  // Runs a copy, since the action may lead to the row being set again, which would replace onClick
  // during its own call.
  if (auto action = onClick) action();
}

void CardInfoRequiredResources::Set(const PanelData& data) {
  // Starting from zero makes CreateToken hand out the existing tokens before it adds new ones.
  currentIndex = 0;
  // Items whose Data() is null are left out, as are those of type 2, so the row can be shorter
  // than requiredItems.
  for (const ItemData::ShortData& item : data.requiredItems)
    if (item.Data() && item.Data()->type != 2) AddItem(item, data.isFree);
  for (const GemData& gem : data.requiredGems) AddGem(gem, data.isFree);
  if (const auto& shards = data.requiredCardParticle) AddParticle(*shards, data.onParticleClickAction, data.isFree);
  if (data.gold_cost > 0) AddResource("gold", data.gold_cost, data.old_gold_cost, data.isFree);
  if (data.silver_cost > 0) AddResource("silver", data.silver_cost, data.old_silver_cost, data.isFree);

  float spacing = currentIndex < 5 ? 130 : 120;
  for (int i = 0; i < std::ssize(list); ++i) {
    list[i]->SetActive(i < currentIndex);
    // The offsets are symmetric about zero. Three tokens give 2 * i - 2 = -2, 0, 2, hence x =
    // -130, 0, 130; five, at the tighter spacing of 120, run from -240 to 240.
    list[i]->object().position.x = spacing * static_cast<float>(2 * i - currentIndex + 1) / 2;
  }
}

RequiredResourceToken& CardInfoRequiredResources::CreateToken() {
  if (currentIndex == std::ssize(list))
    list.emplace_back(object().AddChild("token" + std::to_string(currentIndex + 1)).Add<RequiredResourceToken>());
  return *list[currentIndex++];
}

void CardInfoRequiredResources::AddItem(const ItemData::ShortData& item, bool isFree) {
  RequiredResourceToken& token = CreateToken();
  // Captures a Ref and a copy of the item, not the local references, because the tap comes after
  // this method has returned.
  auto showBosses = [at = Ref<Object>(token.object()), item] {
    PlayClick();
    WaysToGet::AskForBosses(item.id, [=](BossPtr first, BossPtr best) { ShowItemTip(at, item.Data(), first, best); });
  };
  token.SetItem(item, showBosses, isFree);
}

void CardInfoRequiredResources::AddGem(const GemData& gem, bool isFree) {
  CreateToken().SetGem(gem, [gem] { WaysToGet::Gems(gem); }, isFree);
}

void CardInfoRequiredResources::AddParticle(const CardParticleData& shards, RequiredResourceToken::Action onClick,
                                            bool isFree) {
  CreateToken().SetParticle(shards, std::move(onClick), isFree);
}

void CardInfoRequiredResources::AddResource(std::string_view type, int value, int oldPrice, bool isFree) {
  CreateToken().SetResource(type, value, oldPrice, isFree);
}
