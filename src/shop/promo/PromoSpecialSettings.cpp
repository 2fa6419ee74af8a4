/*
 * Draws special offers from a table that maps each kind to a set of drawing functions. A caller
 * looks the kind up with `Of`, then calls `Set` for the shop's block or `SetAsInfo` for the
 * window. Both run the shared `goods` step before their own, and later steps may depend on it:
 * `Describe` reads the position that `goods` gave the chest. The functions write fixed coordinates
 * and switch on what they place; what they don't touch stays as it was on the screen.
 */
#include "shop/promo/PromoSpecialSettings.h"

#include <algorithm>
#include <map>

#include "base/Format.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "data/ArtCollection.h"
#include "shop/promo/PromoWords.h"
#include "shop/promo/UIShopSpecialPromo.h"
#include "text/Loc.h"

namespace special_presenters {
namespace {

using View = SpecialPromoView;
using Block = UIShopSpecialPromo;
using Window = UIShopSpecialPromoInfo;
using PromoWords::Grouped;

std::string Caption(const std::string& text) { return "[65a5fc]" + text; }

void Place(Object& object, float x, float y) {
  object.position = {x, y};
  object.SetActive(true);
}

/// What is sold stands among its like: "gold" or "cards".
void ShowGround(View& view, const char* goods) {
  view.background->SetArt(Format("PromoArt/Backgrounds/ground_{0}", goods));
}

// The purses stand at -x and x, mirrored about the middle. With a chest between them the caller
// passes 181, without one 90.
void ShowPurses(View& view, int gold, int silver, float x) {
  ShowGround(view, "gold");
  Place(view.sprite_gold->object(), -x, -59);
  Place(view.sprite_silver->object(), x, -59);
  view.label_gold->SetText(Grouped(gold));
  view.label_silver->SetText(Grouped(silver));
}

// Places the chest's picture but only writes its caption, so a caller that needs the caption
// elsewhere moves it afterwards. The height follows from the width in whole numbers: 215 gives
// 2795 / 15 = 186.
void ShowChest(View& view, int kind, int saleId, Vec2 place, int width, const std::string& name) {
  view.sprite_chest->SetArt(Format("PromoArt/Icons/chest_{0}_{1}", kind, saleId));
  view.sprite_chest->SetSize(width, width * 13 / 15);
  Place(view.sprite_chest->object(), place.x, place.y);
  view.label_chest->SetText(Caption(name));
}

// Gold and silver.

void GoldSilverChest(View& view, const SpecialPromo_GoldSilverChest& promo) {
  ShowPurses(view, promo.Gold(), promo.Silver(), 181);
  ShowChest(view, 1, promo.SaleId(), {0, -34}, 215, PromoWords::GetChestName(promo.SaleId()));
  view.label_chest->object().position = {0, 97};
}

void GoldSilverChestLines(Window& window, const SpecialPromo_GoldSilverChest& promo) {
  window.AddNCardExpBonus(promo.CardsCount(), promo.CardsExp());
  window.AddGoldBonus(promo.Gold());
  window.AddSilverBonus(promo.Silver());
}

void GoldSilver(View& view, const SpecialPromo_SilverGold& promo) {
  ShowPurses(view, promo.Gold(), promo.Silver(), 90);
}

void GoldSilverLines(Window& window, const SpecialPromo_SilverGold& promo) {
  window.AddGoldBonus(promo.Gold());
  window.AddSilverBonus(promo.Silver());
}

void SilverKeys(View& view, const SpecialPromo_SilverKeys& promo) {
  ShowGround(view, "gold");
  Place(view.sprite_silver->object(), -90, -59);
  Place(view.sprite_keys->object(), 90, -59);
  view.label_silver->SetText(Grouped(promo.Silver()));
  view.label_keys->SetText(Grouped(promo.Keys()));
}

void SilverKeysLines(Window& window, const SpecialPromo_SilverKeys& promo) {
  window.AddSilverBonus(promo.Silver());
  window.AddKeysBonus(promo.Keys());
}

// Chests with experience for cards.

void Describe(Block& block, const SpecialPromo_CardChest& promo) {
  // A chest at -150 puts the text at 150; one at 0 keeps the text at 0.
  block.label_chest_desc->SetText(PromoWords::ExperienceForCards(promo));
  block.label_chest_desc->object().position.x = -block.sprite_chest->object().position.x;  // on the carpet's middle
  block.label_chest_desc->SetActive(true);
}

void Chest2Choose(View& view, const SaleSpecialInfo& sale) {
  ShowGround(view, "cards");
  ShowChest(view, 4, sale.saleId, {0, -37}, 200, Loc::Get("Сундук с парными картами"));
  view.label_chest->object().position = {0, 101};
}

void Chest2ChooseLines(Window& window, const SpecialPromo_Chest2Choose& promo) {
  window.Add3CardExpBonus(promo.CardsExp(), true);
  window.Add3CardsPairsBonus(promo.CardsExp());
}

void Chest2From4(View& view, const SpecialPromo_Chest2From4& promo) {
  ShowGround(view, "cards");
  // An offer with more cards than the view has frames is cut to the frames. `CardsIds()` must hold
  // at least as many ids as are drawn, and the two frame lists must match index by index.
  int count = std::min<int>(promo.CardsCount(), view.object_card_frame.size());
  for (int i = 0; i < count; ++i) {
    // A step of 90 with 15 between frames centres the row near x = 110, where the caption also
    // stands. Four cards take 345, half of it is 172 in whole numbers, so they stand at -25, 65,
    // 155 and 245.
    Place(*view.object_card_frame[i], 147 - (90 * count - 15) / 2 + 90 * i, 0);
    view.sprite_card_frame[i]->SetArt(ArtCollection::GetBigSprite(promo.CardsIds()[i]));
  }
  ShowChest(view, 3, promo.SaleId(), {-150, -33}, 215, Loc::Get("Сундук Удачи"));
  view.label_cards->SetText(Caption(Loc::Get("Содержит 2 из этих карт")));
  view.label_cards->SetFontSize(22);
  view.label_cards->object().position = {110, 70};
}

void Chest2From4Lines(Window& window, const SpecialPromo_Chest2From4& promo) {
  window.Add3CardExpBonus(promo.CardsExp(), false);
  window.Add3Cards2From4Bonus(promo.CardsExp());
}

void ChestReplacement(View& view, const SaleSpecialInfo& sale) {
  ShowGround(view, "cards");
  ShowChest(view, 2, sale.saleId, {0, -31}, 215, Loc::Get("Сундук с заменами"));
}

void ChestReplacementLines(Window& window, const SpecialPromo_ChestReplacement& promo) {
  window.Add3CardExpBonus(promo.CardsExp(), false);
  window.Add3CardsReplaceBonus(promo.CardsExp());
}

// New cards: each opens by itself, so there is no window.

void NewCards(Block& block, const SpecialPromo_NewCards& promo) {
  ShowGround(block, "cards");
  std::vector<DataPool::Card> cards = promo.Cards();
  int count = std::min(cards.size(), block.new_cards.size());
  int gap = count <= 3 ? 20 : 10;
  for (int i = 0; i < count; ++i) {
    SmallCard& card = *block.new_cards[i];
    // Centres a row of 130-wide cards around 0; the 65 turns a left edge into a card's middle.
    // Three cards with a gap of 20 take 430 and stand at -150, 0 and 150; four with a gap of 10
    // take 550 and stand at -210, -70, 70 and 210.
    Place(card.object(), 65 - (130 * count + gap * (count - 1)) / 2 + (130 + gap) * i, 0);
    ShowOfferedCard(card, cards[i]);
  }
  // The table gives this kind no `window`, so `SetAsInfo` would draw nothing for it.
  block.infoButton->SetActive(false);
  block.label_cards->SetText(Caption(Loc::Get(count == 1 ? "Новая карта!" : "Новые карты!")));
  block.label_cards->SetFontSize(32);
  block.label_cards->object().position = {0, 110};
}

// Offers with a backdrop of their own.

void ShowBackdrop(View& view, int typeId, int number) {
  view.background->SetArt(Format("PromoArt/Backgrounds/background_{0}_{1}", typeId, number));
}

void Announce(Block& block, const char* header, float backdropY, int backdropWidth, float profit, float profitY) {
  block.headerLabel->SetText(Loc::Get(header));
  block.background->object().position = {0, backdropY};
  block.background->SetWidth(backdropWidth);
  block.bonusLabel->SetText(Format("x{0}", profit));
  Place(*block.bonusLabel->object().Parent(), -244, profitY);
}

void LowerButton(Window& window) {
  window.button_buy->object().position.y = -125;
  window.line->position.y = -126;
}

// Shared by the block's subheader and the window's line, so that both state the same gold and
// days.
std::string EveryDay(const SpecialPromo_GoldEveryDay& promo) {
  return Format(Loc::Get("SpecialPromo_SSG1_Subheader"), Grouped(promo.Gold()), promo.Days());
}

void GoldEveryDay(View& view, const SaleSpecialInfo& sale) { ShowBackdrop(view, sale.typeId, sale.saleId); }

void GoldEveryDayBlock(Block& block, const SpecialPromo_GoldEveryDay& promo) {
  Announce(block, "SpecialPromo_SSG1_Header", -170, 566, promo.Profit(), -102);
  block.subheaderLabel->SetText(EveryDay(promo));
  block.subheaderLabel->SetActive(true);
  block.timer->position.y = -96;
}

void GoldEveryDayLines(Window& window, const SpecialPromo_GoldEveryDay& promo) {
  LowerButton(window);
  window.AddGoldBonus(EveryDay(promo));
}

void ItemsPile(View& view, const SpecialPromo_ItemsPile& promo) {
  // Sale ids outside 1 to 3 take the nearest backdrop: 0 gives 1, 7 gives 3.
  ShowBackdrop(view, promo.TypeId(), std::clamp(promo.SaleId(), 1, 3));
  int count = std::min(promo.ItemsPerChapter().size(), view.items.size());
  auto batch = promo.ItemsPerChapter().begin();
  for (int i = 0; i < count; ++i, ++batch) {
    Object& slot = *view.items[i]->object().Parent();
    // Spreads the slots 104 apart around 0: three stand at -104, 0 and 104, two at -52 and 52.
    // Each keeps its height here; `ItemsPileLines` sets another for the window.
    Place(slot, 104 * i - 52 * (count - 1), slot.position.y);
    slot.Get<Sprite>()->SetArt(PromoWords::GetItemQualityArt(batch->first));
    view.items[i]->SetText("x" + Grouped(batch->second));
  }
}

void ItemsPileBlock(Block& block, const SaleSpecialInfo& sale) {
  Announce(block, "SpecialPromo_SSH_Header", -168.3f, 568, sale.profit, -80);
}

void ItemsPileLines(Window& window, const SpecialPromo_ItemsPile& promo) {
  LowerButton(window);
  for (const auto& count : window.items) count->object().Parent()->position.y = -120;  // below the pile
  window.AddItemsBonus(promo.ItemsPerChapter());
}

std::map<SpecialPromoID, PromoSpecialSettings> All() {
  using enum SpecialPromoID;
  // Each function asks for the view and offer type it needs: the call passes the screen as its
  // base where that is enough, and builds the offer's model from the sale data for that call only.
  // A row with `window` must have `goods` too, since `SetAsInfo` calls it unchecked.
  return {
      {SSA, {.goods = GoldSilverChest, .window = GoldSilverChestLines, .showsDiscount = true}},
      {SSB, {.goods = GoldSilver, .window = GoldSilverLines, .showsDiscount = true}},
      {SSC, {.goods = Chest2Choose, .block = Describe, .window = Chest2ChooseLines}},
      {SSD, {.goods = Chest2From4, .block = Describe, .window = Chest2From4Lines}},
      {SSE, {.goods = ChestReplacement, .block = Describe, .window = ChestReplacementLines}},
      {SSF, {.block = NewCards}},
      {SSG, {.goods = GoldEveryDay, .block = GoldEveryDayBlock, .window = GoldEveryDayLines, .showsDiscount = true}},
      {SSH, {.goods = ItemsPile, .block = ItemsPileBlock, .window = ItemsPileLines}},
      {SSJ, {.goods = SilverKeys, .window = SilverKeysLines, .showsDiscount = true}},
  };
}

}  // namespace
}  // namespace special_presenters

// The block's step comes second, so it can override the shared one. Either may be absent:
// `NewCards` works without `goods`, and the plain gold and silver kinds add nothing of their own.
void PromoSpecialSettings::Set(UIShopSpecialPromo& screen, const SaleSpecialInfo& data) const {
  if (goods) goods(screen, data);
  if (block) block(screen, data);
  if (showsDiscount) screen.SetProfitTag(data.profit);
  screen.SetPriceButton(data, showsDiscount);
}

void PromoSpecialSettings::SetAsInfo(UIShopSpecialPromoInfo& screen, const SaleSpecialInfo& data) const {
  // A kind without lines leaves the screen untouched, with whatever it showed before.
  if (!window) return;
  goods(screen, data);
  window(screen, data);
  if (showsDiscount) screen.SetProfitTag(data.profit);
  screen.SetPriceButton(data, false);
}

const PromoSpecialSettings* PromoSpecialSettings::Of(int typeId) {
  // Built on the first call and never changed, so the returned pointer stays valid for the rest of
  // the run and can be kept.
  static const auto settings = special_presenters::All();
  auto found = settings.find(static_cast<SpecialPromoID>(typeId));
  return found == settings.end() ? nullptr : &found->second;
}

void ShowOfferedCard(SmallCard& view, const DataPool::Card& card) {
  view.Set(card, false, false);
  view.on_click = SmallCard::OnClickActions::none;
  // The handler copies `card`, since the caller's list may be gone by the time of the tap, as the
  // local one in `NewCards` is.
  view.customAction = [card] { UIBigCardInfo::Show(*card); };
}
