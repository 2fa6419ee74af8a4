/*
 * Shows the chests of the shop on a shelf, in a window for one chest and in a table by chapter,
 * and buys them for gold or, in a sale, through the store. The shelf gives each item its data, and
 * a tapped item fills the window before the game state changes. When the shelf is set anew, it
 * also refills a window already built for one of its chests, so that prices and the offer of ten
 * keep up. The two gold buttons of the window ignore taps while a chest purchase is in the queue.
 */
#include "shop/sections/Chests.h"

#include <algorithm>
#include <span>

#include "base/Format.h"
#include "base/SafeMath.h"
#include "data/ArtCollection.h"
#include "data/Conf.h"
#include "data/PanelData.h"
#include "net/Queue.h"
#include "pve/exploration/UIExploration.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "shop/ShopMainRequest.h"
#include "shop/UINeedResources.h"
#include "shop/admin/ShopAdminRequest.h"
#include "shop/screen/UIShop_v02.h"
#include "shop/store/IAPModule_v02.h"
#include "shop/store/PurchaseDataCollector.h"
#include "shop/store/UIStoreConnecting.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/Times.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/HelpData.h"
#include "ui/toolkit/effects/ColorsCollection.h"
#include "ui/toolkit/hints/Bubble.h"

using namespace ShopTools;

namespace {

constexpr std::size_t kChestsOfAChapter = 3;
constexpr int kManyChests = 10;
constexpr const char* kUnlockNextChest = "Улучшите любую карту до 0 уровня, чтобы разблокировать новый сундук";

constexpr const char *kBuyOne = "shop_request_buy_buster", *kBuyMany = "shop_request_buy_busters";

/// Both buttons of the window wait for it.
bool AreChestsBeingBought() { return ActionManager::HasRequest(kBuyOne) || ActionManager::HasRequest(kBuyMany); }

std::string ShopChestArt(int id) { return ArtCollection::GetChestArt(Chest(Chest::SHOP, id)).baseSprite; }

// Id and price are copied into the lambda, since the panel they come from may be refilled before
// the queue runs it.
void BuyOneChest(const BusterInfo& chest) {
  QueuePurchase(kBuyOne,
                [id = chest.id, gold = chest.gold] { RequestOf<ShopMainRequest>()->SendBuyBuster(id, gold, id); });
}

// The 64-bit count makes both products 64-bit too. Ten chests at 400 instead of 500 are shown as
// 4000 reduced from 5000.
std::string PriceOfChests(const BusterInfo& chest, std::int64_t count) {
  return Coin("GOLD", 24, 6) + Reduced(count * chest.goldOld, count * chest.gold);
}

}  // namespace

// The shelf.

void UIShopBusters::Set(const std::vector<BusterInfo>& data, const std::optional<BusterInfo>& nextAvailableBooster,
                        const std::optional<BoosterEventInfo>& boosterEvent) {
  constexpr int kTitle = 80, kBanner = 64, kRow = 290, kColumn = 195;
  sale->SetActive(boosterEvent.has_value());
  if (boosterEvent) {
    auto time =
        StringTools::SecondsToLongCooldownTwo(static_cast<int>(SafeSub(boosterEvent->end, boosterEvent->start)));
    saleLabel->SetText(Format(Loc::Get("х0 выгода на сундуки: осталось 1"), boosterEvent->profit, time));
  }
  // The last unlocked chest in the list's order counts as the best, and 0 means none. This must be
  // settled before the rows are shown, because FillWindow reads it from the section.
  BestAvailableChestId = 0;
  for (const BusterInfo& chest : data)
    if (chest.available) BestAvailableChestId = chest.id;

  // The min keeps first() within a list of fewer than three chests. An empty list passes the test
  // below and shows no rows.
  std::span shown(data), firstRow = shown.first(std::min(data.size(), kChestsOfAChapter));
  if (!std::ranges::all_of(firstRow, &BusterInfo::available)) shown = firstRow;
  int count = 0;
  buster_objects.Show(shown, [&](UIShopBuster_Item& item, const BusterInfo& chest) {
    // Positions are relative to line1, which holds the rows. The fifth chest has count 4, so it
    // goes to column 1 and row 1, at {195, -290}.
    item.object().position = {static_cast<float>(count % 3 * kColumn), static_cast<float>(count / 3 * -kRow)};
    item.Set(chest, nextAvailableBooster ? nextAvailableBooster->min_card_level : -1, boosterEvent);
    // Comes after item.Set, because FillWindow passes on the data that the item has just received.
    if (auto window = BuiltPanelOf<UIShopChestInfo>(); window && window->IsOf(chest)) item.FillWindow();
    ++count;
  });
  // Rows are rounded up: seven chests under a banner give a top of 144 and three rows, so a height
  // of 144 + 870 + 8 = 1022. An empty shelf keeps just the title, the banner if there is one, and
  // the margin.
  int top = kTitle + (boosterEvent ? kBanner : 0);
  line1->position = {-kColumn, -top - kRow / 2.f + 8};
  sizeWidget->SetHeight(top + (count + 2) / 3 * kRow + 8);
}

// The index of the first locked chest equals the number of unlocked ones before it; with no locked
// chest it is the size of the list. Five unlocked chests and three rows give 2, and with fewer
// unlocked chests than rows the result stays at 0.
int UIShopBusters::GetFirstBuster(const std::vector<BusterInfo>& data) const {
  auto unlocked = std::ranges::find(data, false, &BusterInfo::available) - data.begin();
  return std::max(0, static_cast<int>(unlocked) - buster_objects.Count());
}

void UIShopBuster_Item::Set(const BusterInfo& data, int nextLevel, const std::optional<BoosterEventInfo>& event) {
  panel_data = data;
  minCardLevelToUnlockNext = nextLevel;
  boosterEvent = event;
  icon->SetArt(ShopChestArt(data.id));
  title_label->SetText(StringTools::GetBusterName(data.id));
  title_label->color = ColorsCollection::GetChestNameColor(data.id);
  price_label->SetText(Grouped(data.gold));
  // A profit of 1 multiplies nothing, so the badge is hidden then, just as it is without an event.
  profit->SetActive(event && event->profit != 1);
  if (event) profitLabel->SetText(Format(Loc::Get("X0 выгода"), event->profit));
  DisableLot(!data.available);
}

// Besides the looks this sets the flag by which OnBuy and OnInfo answer with the hint about the
// lock.
void UIShopBuster_Item::DisableLot(bool on) {
  disabled = on;
  locker->SetActive(on);
  button->SetActive(!on);
  SetGrey(*icon, on);
  icon->color = Color::Hex(on ? 0x737373 : 0xffffff);
  radiance->alpha = on ? 0.7f : 1;
}

/// Measured from the top of the chest, so that the hint points at the lock below it.
void UIShopBuster_Item::TellLock(const char* term, float below) {
  Bubble::Set(*icon, Format(Loc::Get(term), panel_data.min_card_level), 5, Bubble::Up_HorizontalAuto, {0, -below});
}

// The lock is tested before the gold, so a locked chest tells how to unlock it even when the
// player couldn't pay for it.
void UIShopBuster_Item::OnBuy() {
  if (disabled) {
    PlayClick();
    return TellLock(kUnlockNextChest, 100);
  }
  if (PanelData::current.gold < panel_data.gold) return UINeedResources::INeedGold();
  BuyOneChest(panel_data);
}

void UIShopBuster_Item::OnInfo() {
  PlayClick();
  if (disabled) return TellLock("Улучшите любую карту до 0 уровня, чтобы разблокировать сундук", 90);
  FillWindow();
  StateMachine::SetState(GameState::ShopChestDetailed);
}

// Whether this chest is the best is looked up at each call, since that decides if the window may
// offer ten at once.
void UIShopBuster_Item::FillWindow() const {
  bool isBest = UIShop_v02::inst()->busters_section->BestAvailableChestId == panel_data.id;
  PanelOf<UIShopChestInfo>()->Set(panel_data, false, isBest, minCardLevelToUnlockNext, boosterEvent);
}

// The window.

void UIShopChestInfo::OnCreated() {
  // Store prices may come after a promo chest is shown with "..." and a grey button, so the promo
  // is then filled again from the sale kept in panel_data_sale. An active button_promo tells that
  // the window shows a promo and not a chest for gold.
  Hear(PurchaseDataCollector::PricesCame, [this] {
    if (button_promo->IsActive()) SetAsPromo(panel_data_sale);
  });
}

// The window opens without its table. This also undoes the narrower footer that
// UIChestsInfo::OnClose leaves behind.
void UIShopChestInfo::OnEnabled() {
  ShopWindow::OnEnabled();
  chestsInfo->SetActive(false);
  footerInfoButton->SetActive(true);
  footerText->SetWidth(500);
}

void UIShopChestInfo::Set(const BusterInfo& data, bool, bool isBestChestAvailable, int minCardLevelToUnlockNext,
                          const std::optional<BoosterEventInfo>& boosterEvent) {
  panel_data = data;
  SetHeaderStyle(true);
  // ShowPrices takes its prices from panel_data, so the new chest has to be stored first.
  ShowPrices(isBestChestAvailable);
  ShowChest(ShopChestArt(data.id), 234, 181, 143);

  // The event multiplies what the chest gives, not its price: with a profit of 2, 150 experience
  // is shown as 300. The factor is 64-bit, so the products are too.
  std::int64_t factor = boosterEvent ? boosterEvent->profit : 1;
  title->SetText(Format(Loc::Get("какой-то сундук"), StringTools::GetBusterName(data.id)));
  chapterText->SetText(UIExploration::GetChapterName(data.chapter));
  bonus_description0->SetText(Format(Loc::Get("Три случайные карты получат по опыта"), Grouped(data.exp * factor)));
  bonus_description1->SetText(Loc::Get("Есть шанс получить частицу новой карты"));
  labelParticlesForRandomCard->SetText(
      Format(Loc::Get("X частиц случайной карты"), Grouped(data.particlesCount * factor)));

  std::string hint = Loc::Get("Чтобы узнать шансы нажми на справку");
  // -1 means that no chest waits to be unlocked, and then the line about the odds stands alone.
  if (minCardLevelToUnlockNext != -1) hint = Format(Loc::Get(kUnlockNextChest), minCardLevelToUnlockNext) + "\n" + hint;
  footerText->SetText(hint);
}

// Ten at once are offered for the best unlocked chest, and only if the player can pay for all of
// them: at 300 each that takes 3000 gold. Each caption must hang under an object with a Sprite,
// which gets the look of a reduced price when goldOld isn't 0.
void UIShopChestInfo::ShowPrices(bool isBestChestAvailable) {
  bool sellsMany = isBestChestAvailable && PanelData::current.gold >= SafeMul(panel_data.gold, kManyChests);
  AddRemoveSecondButton(sellsMany, false);
  for (const auto& caption : {price, button_first_label, button_second_label})
    ShowAsReduced(*caption->object().Parent()->Get<Sprite>(), panel_data.goldOld != 0);
  if (!sellsMany) return SetLabelFirstButton(Centered(Format(Loc::Get("Купить за 0"), PriceOfChests(panel_data, 1))));
  auto offer = [this](int count) {
    return Centered(Format(Loc::Get("Купить 0 за 1"), count, PriceOfChests(panel_data, count)));
  };
  SetLabelFirstButton(offer(1));
  button_second_label->GenerateLabelObjects(offer(kManyChests));
}

void UIShopChestInfo::SetAsPromo(const SaleToken& saleData) {
  // Dropping the old chest's id keeps IsOf from matching it, so a refresh of the shelf doesn't
  // write that chest over the promo.
  panel_data = {};
  // When prices come, saleData is panel_data_sale itself, so the member must not be cleared before
  // this assignment.
  panel_data_sale = saleData;
  title->SetText(Format(Loc::Get("какой-то сундук"), Loc::Label(Format("promo_chest_name_{0}", saleData.saleId))));
  SetHeaderStyle(false);
  ShowChest(Format("PromoArt/Icons/chest_1_{0}", saleData.saleId), 260, 260, 168);
  AddRemoveSecondButton(false, true);
  bonus_description0->SetText(Format(Loc::Get("Три случайные карты получат по опыта"), Grouped(saleData.value1)));
  bonus_description1->SetText(Loc::Get("Есть шанс получить новую карту"));

  const auto* product = PurchaseDataCollector::GetDataViaTag(saleData.productId);
  price_promo->SetText(product ? product->price_string() : "...");
  SetGrey(*button_promo->widget(), !product);
  // Must follow AddRemoveSecondButton, which turns the badge on for every promo; without a product
  // there is no saving to show on it.
  promo_budge->SetActive(product != nullptr);
  if (!product) return;
  // The saving is what the extra value would have cost: a price of 5 with a profit of 3 saves 10.
  auto saved = PurchaseDataCollector::GetPriceString(product->currency_code, product->price * (saleData.profit - 1));
  promo_description->SetText(Format(Loc::Get("shop_promo_info_bonus_profit_2"), saved));
}

void UIShopChestInfo::ShowChest(const std::string& art, int width, int height, float y) {
  chest_icon->SetArt(art);
  chest_icon->SetSize(width, height);
  chest_icon->object().position = {2, y};
}

void UIShopChestInfo::SetHeaderStyle(bool big) {
  chapterText->SetActive(big);
  headerSprite->SetActive(big);
}

// Exactly one of the three button groups is on. A second button takes precedence over the promo
// button, while the height, badge, line and footer follow promo alone.
void UIShopChestInfo::AddRemoveSecondButton(bool add, bool promo) {
  frame_widget->SetHeight(promo ? 775 : 715);
  button_type_2->SetActive(add);
  button_promo->SetActive(!add && promo);
  button_type_1->SetActive(!add && !promo);
  promo_budge->SetActive(promo);
  particlesLine->SetActive(!promo);
  footer->SetActive(!promo);
}

// The offer for one chest appears both alone and beside the offer for ten, so both labels get the
// text whichever group is on.
void UIShopChestInfo::SetLabelFirstButton(const std::string& text) {
  price->GenerateLabelObjects(text);
  button_first_label->GenerateLabelObjects(text);
}

void UIShopChestInfo::Buy() {
  // A second tap while a purchase is still queued would buy again, so it is dropped. Nothing is
  // bought either before the shop's data is there.
  if (AreChestsBeingBought() || !UIShop_v02::panel_data) return;
  if (UIShop_v02::panel_data->my_gold < panel_data.gold) return UINeedResources::INeedGold();
  BuyOneChest(panel_data);
}

void UIShopChestInfo::BuyMuch() {
  if (AreChestsBeingBought()) return;
  // ShowPrices compared this sum when it drew the button, but gold may have been spent since. The
  // request carries the whole sum, not the price of one chest.
  if (PanelData::current.gold < SafeMul(panel_data.gold, kManyChests)) return UINeedResources::INeedGold();
  QueuePurchase(kBuyMany, [id = panel_data.id, gold = SafeMul(panel_data.gold, kManyChests)] {
    RequestOf<ShopMainRequest>()->SendBuyBusters(id, gold, id);
  });
}

void UIShopChestInfo::BuyPromo() {
  const auto* product = PurchaseDataCollector::GetDataViaTag(panel_data_sale.productId);
  // The product is looked up again at the tap, as the store's list may still be absent.
  if (!product) return UIStoreConnecting::TellToWait();
  AudioManager::Play(AudioList::ShopBuy);
  std::string payload = IAPModule_v02::PayloadOf(panel_data_sale.typeId);
  // Other than in a release version, the purchase goes to the shop_admin queue with the same
  // product and payload, and the store isn't called.
  if (Conf::isReleaseVersion()) IAPModule_v02::PurchaseProduct(product->id, payload);
  else Queue("shop_admin", &ShopAdminRequest::SendBuySale, product->id, payload, nullptr);
}

void UIShopChestInfo::OnTable() {
  PlayClick();
  // The footer's button stays hidden until the table is closed or the window is enabled again.
  footerInfoButton->SetActive(false);
  chestsInfo->SetActive(true);
  chestsInfo->Set();
}

void UIShopChestInfo::OnHelp() {
  Taps::Help("information_exploration", "СПРАВКА_МАГАЗИН_СУНДУК", HelpData::shopChestInfoServer);
}

void UIShopChestInfo::OnClose() {
  PlayClose();
  SetActive(false);
  StateMachine::SetState(GameState::Shop);
}

// The table.

void UIChestsInfo::Set() {
  std::vector<BusterInfo> boosters;
  if (UIShop_v02::panel_data && UIShop_v02::panel_data->busters) boosters = *UIShop_v02::panel_data->busters;
  while (chapters.size() * kChestsOfAChapter < boosters.size()) AddChapter();
  // Containers are added but not removed, so those beyond the list are hidden. A chapter is open
  // when its first chest is unlocked: with seven chests, the third chapter depends on boosters[6].
  for (std::size_t group = 0; group < chapters.size(); ++group) {
    std::size_t first = group * kChestsOfAChapter;
    bool isOpen = first < boosters.size() && boosters[first].available;
    chapters[group]->SetActive(isOpen);
    if (isOpen) chapters[group]->Set(std::span(boosters).subspan(first));  // a market day has prices of its own
  }
  content->Reset();
}

/// Later chapters stand higher.
void UIChestsInfo::AddChapter() {
  auto& chapter = Layout::Make<UIChestsInfoContainer>(content->object(), "UIChestsInfo", "chapter");
  // The size is read before the new chapter joins the list, so the first stands at -60 and the
  // third at 660.
  chapter.object().position = {0, -60 + 360.f * static_cast<float>(chapters.size())};
  chapters.emplace_back(chapter);
}

// The span must not be empty, because the title comes from its first chest. It may run on into
// later chapters, as the loop stops at the container's own sprites; both label lists need an entry
// for each sprite.
void UIChestsInfoContainer::Set(std::span<const BusterInfo> boosters) {
  chapterTitle->SetText(UIExploration::GetChapterName(boosters.front().chapter));
  for (std::size_t i = 0; i < chests.size(); ++i) {
    chests[i]->SetActive(i < boosters.size());
    if (i >= boosters.size()) continue;
    chests[i]->SetArt(ShopChestArt(boosters[i].id));
    chest_exp_labels[i]->SetText(Format(Loc::Get("Опыт трём картам"), boosters[i].expWithoutBonus));
    chest_gold_labels[i]->SetText(Grouped(boosters[i].gold));
  }
}

void UIChestsInfo::OnClose() {
  PlayClose();
  SetActive(false);
  // The table must lie below a UIShopChestInfo, whose footer it changes here. The next
  // UIShopChestInfo::Set writes that window's own hint again.
  Ref<UIShopChestInfo> window = object().GetAbove<UIShopChestInfo>();
  window->footerInfoButton->SetActive(true);
  window->footerText->SetText(Loc::Get("Открывайте новые локации, и сундуки станут выгоднее"));
  window->footerText->SetWidth(480);
}
