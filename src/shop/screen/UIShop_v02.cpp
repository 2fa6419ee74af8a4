/*
 * Builds the shop's page from the loaded data and steers which part of it is seen. An answer
 * passes through Set, which stores it in the shared panel_data, fills the sections, lays out the
 * selected tab again if the shop is open, and sets the timers. A chosen tab goes through
 * OnSelectMenu, which saves it and has ViewShopSection stack that tab's sections. Ways in such as
 * ScrollToGold queue a request first and open their section in its callback.
 */
#include "shop/screen/UIShop_v02.h"

#include <optional>
#include <utility>

#include "data/Bosses.h"
#include "data/Lessons.h"
#include "data/Player.h"
#include "engine/widgets/Dock.h"
#include "fight/lobby/tournament/TournamentRequests.h"
#include "net/Queue.h"
#include "net/session/StartUp.h"
#include "shell/AudioManager.h"
#include "shell/EventList.h"
#include "shell/Log.h"
#include "shell/SaveManager.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "shop/ShopMainRequest.h"
#include "shop/UINeedResources.h"
#include "shop/admin/ShopAdminController.h"
#include "shop/screen/ShopSection.h"
#include "shop/sections/UIShopCardInfo.h"
#include "shop/store/UIStoreConnecting.h"
#include "ui/toolkit/controls/BlockScreen.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/BackShadow.h"
#include "ui/toolkit/dialogs/HelpData.h"
#include "ui/toolkit/effects/MaterialsCollection.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

// Five beaten bosses bring the premiums, or a saved ShowAdvancedShop of 1 does so earlier.
// ViewShopSection and GoToPremiumSection both ask here, so that the page isn't scrolled to a
// section that stays hidden.
bool IsPremiumOnSale() {
  constexpr int kBossesBeforePremium = 5;
  return Bosses::beaten >= kBossesBeforePremium || SaveManager::GetSaveInt(SaveManager::Keys::ShowAdvancedShop, 0) == 1;
}

/// None for a tab that is open from the start.
std::optional<TutorialMenuBlocker::BlockType> LockOf(int tab) {
  if (tab == UIShop_v02::GoldTab) return TutorialMenuBlocker::ShopGold;
  if (tab == UIShop_v02::TrainingTab) return TutorialMenuBlocker::ShopExperience;
  if (tab == UIShop_v02::ResourcesTab) return TutorialMenuBlocker::ShopResources;
  return std::nullopt;
}

bool IsShopTabLocked(int tab) {
  auto lock = LockOf(tab);
  return lock && TutorialMenuBlocker::IsBlocked(*lock);
}

int StoredShopTab() { return SaveManager::GetSaveInt(SaveManager::Keys::ShopTab, UIShop_v02::MainTab); }

// Lets the sales of the main state be stored before the shop's own answer. From then on panel_data
// isn't null, so the next full Set takes its KeepMissing branch.
ShopData& LoadedShop() {
  if (!UIShop_v02::panel_data) UIShop_v02::panel_data = std::make_shared<ShopData>();
  return *UIShop_v02::panel_data;
}

}  // namespace

Ref<UIShop_v02> UIShop_v02::inst() { return PanelOf<UIShop_v02>(); }

void UIShop_v02::OnCreated() {
  Hear(menu->SelectEvent, [this](int index) { OnSelectMenu(index); });
  menu->SelectCondition = [this](int id) { return TutorialBlockCondition(id); };
  for (const Ref<Button>& tab : menu->buttons) tab->onTap.Add(PlayClick);
}

void UIShop_v02::OnEnabled() {
  content_scroll_view->object().Get<Dock>()->Place();  // the page needs its height before it finds its top
  int tab = StoredShopTab();
  if (IsShopTabLocked(tab)) {  // an upgrade's missing gem or shard had led there
    tab = MainTab;
    dontResetPosition = false;  // its place on the longer page would be below this one's last ware
  }
  menu->Select(tab);
}

void UIShop_v02::OnDisabled() {
  closeTutorial->SetActive(false);
  // From a reward or the caskets the player comes back to the ware that was under the finger.
  GameState next = StateMachine::StateNext();
  dontResetPosition = next == GameState::RewardTemp || next == GameState::ShopGachaChest;
}

// What it sells.

void UIShop_v02::Set(std::shared_ptr<ShopData> data) {
  // The old data must still be in panel_data here: KeepMissing and the comparison of the days read
  // it before the new data takes its place.
  if (panel_data) {
    data->KeepMissing(*panel_data);
    if (data->dayEnd != panel_data->dayEnd) {
      UINeedResources::CloseAll();  // it may offer a ware of yesterday
      if (IsActive()) BlockScreenTimed::LetNewPricesBeSeen();
    }
    Queue("shop_card_data", &CardDataRequest::SendForce);  // a sale may have changed what upgrades cost
  }
  panel_data = data;
  // Each load starts neutral; ScrollToPremium gives its value only in the request's callback.
  ScreenFromOptionsValue = ScreenFromOptions::None;
  FillSections(*data);
  if (IsActive()) ViewShopSection(menu->Selected());  // sections may have come, gone or grown

  bool isGiftReady = data->daily && data->daily->HasGift() && data->daily->remainingTimeGift < 1;
  for (const Ref<Widget>& mark : highlights) mark->SetActive(false);
  highlights[MainTab]->SetActive(isGiftReady || Player::buyGacha);
  highlights[GoldTab]->SetActive(data->daily && data->daily->gold > 0);
  shopTimers->Set(*this, *data);
  tabBlock.UpdateBlocks(*this);
  ShopAdminController::Attach(object());
  if (data->moderReward) Queue("shop_moderReward", &ShopMainRequest::SendGetModerReward);
}

// A list that the answer lacks leaves its section with what it showed before. The cards come from
// panel_data, which Set has already pointed at this same data, so the call must follow that
// assignment.
void UIShop_v02::FillSections(const ShopData& data) {
  promo_section->Set(data.bigBundle, data.sales);
  training_section->Set(panel_data->cards);
  if (auto training = ShownPanelOf<UIShopCardInfo>()) training->ShowPresentOffer();
  promo_spec_section->Set(data.sale_special);
  if (data.busters) busters_section->Set(*data.busters, data.nextAvailableBooster, data.boosterEvent);
  if (data.golds) gold_section->Set(*data.golds);
  gold_bonus_section->Set(data);
  if (data.silvers) silver_section->Set(*data.silvers);
  if (data.keys) keys_section->Set(*data.keys);
  sale_section->Set();
  if (data.daily) daily_gifts_section->Set(*data.daily);
  if (data.daily) daily_gold_section->Set(*data.daily);
  if (data.gacha) gacha_section->Set(*data.gacha);
  if (data.gems) gems_section->Set(*data.gems);
  if (data.premiums) premium_section->Set(*data.premiums);
}

void UIShop_v02::Set(std::vector<SaleToken> sales) { LoadedShop().sales = std::move(sales); }

void UIShop_v02::Set(SaleSpecialInfo specials) { LoadedShop().sale_special = std::move(specials); }

/// Several countdowns end with the day; the answer that is on its way serves them all.
void UIShop_v02::ForcedUpdateScene() { Queue("SHOP_REFRESH", &ShopMainRequest::Refresh); }

void UIShop_v02::UpgradeCard(int id, int oldExp, int newExp, int level, bool isBonusXP) {
  training_section->Upgrade(id, oldExp, newExp, isBonusXP);
  auto info = ShownPanelOf<UIShopCardInfo>();
  if (!info) return;
  info->Upgrade(oldExp, newExp, isBonusXP);
  info->UpdateFooter(id, newExp, level);
}

// The tabs.

bool UIShop_v02::TutorialBlockCondition(int id) {
  if (!IsShopTabLocked(id)) return true;
  // LockOf(id) has a value here, because a tab without a lock has already returned true.
  Bubble::Set(*menu->buttons[id], TutorialMenuBlocker::Hint(*LockOf(id)), 5, Bubble::UpRight);
  return false;
}

// The tab is saved first, so that OnEnabled and GoToPremiumSection can return to it. The wish to
// keep the scroll position is used up here: it serves one choice, and the one after it starts at
// the top again.
void UIShop_v02::OnSelectMenu(int index) {
  SaveManager::SetSaveInt(SaveManager::Keys::ShopTab, index);
  menu->SelectVisual(index, false);
  ViewShopSection(index);
  if (!std::exchange(dontResetPosition, false)) content_scroll_view->Reset();
  EventList::ShopTabChange.Raise(index);
}

// Lays the sections of one tab under each other and hides the rest. The order of the stack calls
// is the order on the page, and a hidden section takes no height: with shown heights 200 and 300
// the places are 0 and -200, and y ends at -500. An index outside the three other tabs counts as
// MainTab. Set calls this again after new data, since heights and visibility may have changed.
void UIShop_v02::ViewShopSection(int tabIndex) {
  int tab = tabIndex >= GoldTab && tabIndex <= ResourcesTab ? tabIndex : MainTab;
  const ShopData none;
  const ShopData& data = panel_data ? *panel_data : none;
  auto hasAny = [](const auto& list) { return list && !list->empty(); };
  float y = 0;
  auto stack = [&](auto& section, Tab home, bool isShown = true) {
    section.SetActive(tab == home && isShown);
    if (!section.object().IsActive()) return;
    section.object().position = {0, y};
    y -= section.sizeWidget->Height();
  };

  bool hasSpecial = data.sale_special && data.sale_special->typeId != 0 && !data.sale_special->is_complete;
  stack(*sale_section, MainTab, !salesInfo.topText.empty());
  stack(*promo_spec_section, MainTab, hasSpecial && Lessons::IsComplete(Lesson::Quest));
  stack(*promo_section, MainTab, Lessons::IsComplete(Lesson::CardExpBuy, 1));
  stack(*gacha_section, MainTab, Lessons::IsComplete(Lesson::Shop, 1));
  stack(*daily_gifts_section, MainTab);
  stack(*gold_section, GoldTab);
  stack(*daily_gold_section, GoldTab);
  stack(*busters_section, TrainingTab);
  stack(*training_section, TrainingTab);
  stack(*premium_section, ResourcesTab, IsPremiumOnSale());
  stack(*gems_section, ResourcesTab, hasAny(data.gems));
  stack(*keys_section, ResourcesTab, hasAny(data.keys));
  stack(*silver_section, ResourcesTab, hasAny(data.silvers));
  gold_bonus_section->SetActive(tab == GoldTab && IsDoubleGold());  // lies over the title of the gold
  stock->SetActive(tab == GoldTab);
  InfoContainer->SetActive(tab == MainTab);
  InfoContainer->position = {0, y};
}

// MainTab has no lock and is left out. Only the gold tab passes its mark along, so that the mark
// can't be seen while the tab is locked.
void UIShop_TabBlock::UpdateBlocks(UIShop_v02& shop) {
  const auto& tabs = shop.menu->buttons;
  UpdateBlock(IsShopTabLocked(shop.GoldTab), Gold, tabs[shop.GoldTab], {shop.highlights[shop.GoldTab]});
  UpdateBlock(IsShopTabLocked(shop.TrainingTab), Chests, tabs[shop.TrainingTab]);
  UpdateBlock(IsShopTabLocked(shop.ResourcesTab), Resources, tabs[shop.ResourcesTab]);
}

// Each tab has a bit of its own: with Gold (2) and Resources (8) locked, stateFlags is 10. A state
// that is already set returns early, so material and alpha change just at the moment of locking or
// unlocking. The mark is hidden by its alpha, because Set switches its active state for other
// reasons.
void UIShop_TabBlock::UpdateBlock(bool state, StateFlags blockType, Ref<Widget> icon,
                                  const std::vector<Ref<Widget>>& other_icons) {
  if (CheckBlock(blockType) == state) return;
  SetFlag(blockType, state);
  MaterialsCollection::SetGrayScale(icon->object().GetAllBelow<Widget>(), state);
  for (const Ref<Widget>& other : other_icons) other->alpha = state ? 0 : 1;
}

// The ways in.

void UIShop_v02::InitForSpecialCases(std::function<void()> action_after_request) {
  // The callback opens its own place, so the first choice of a tab after this must not jump to the
  // top.
  inst()->dontResetPosition = true;
  Queue("shop_main", &ShopMainRequest::Send, std::move(action_after_request));
}

// OnEnabled selects the stored tab, so the shop is brought up before the wanted tab is chosen.
void UIShop_v02::OpenTab(int tab) {
  StateMachine::SetState(GameState::Shop);
  menu->Select(tab);
  OnSelectMenu(tab);  // also a locked one
}

// OpenTab must come first, because it lays out the tab and so fixes the section's position. With
// the window's top at 400, below 27 and the section at -500, the page springs to 400 - 27 + 500 =
// 873, which puts the section's edge at 373.
void UIShop_v02::OpenAt(const Component& section, Tab tab, float below) {
  constexpr float kStrength = 10;
  OpenTab(tab);
  float top = content_scroll_view->object().panel()->ClipArea().top;
  content_scroll_view->SpringBy({0, top - below - section.object().position.y}, kStrength);
}

// Moves by the difference between the wanted and the present height: a ware at -100 that is wanted
// at 200 gives 300.
void UIShop_v02::BringTo(const Object& ware, float y) {
  content_scroll_view->Catch();
  content_scroll_view->MoveWithin({0, y - object().ToLocal(ware.WorldPosition()).y});
}

float UIShop_v02::TopOfWares() const {
  Object& page = content_scroll_view->object();
  return object().ToLocal(page.ToWorld({0, page.panel()->ClipArea().top})).y;
}

// The section's position is read in the callback and not here, as the new data may move it.
void UIShop_v02::LoadAndScrollTo(Ref<Component> section, Tab tab, float below) {
  InitForSpecialCases([=] { inst()->OpenAt(*section, tab, below); });
}

void UIShop_v02::ScrollToGold() { LoadAndScrollTo(inst()->gold_section, GoldTab, 27); }
void UIShop_v02::ScrollToGacha() { LoadAndScrollTo(inst()->gacha_section, MainTab, 360); }
void UIShop_v02::ScrollToGifts() { LoadAndScrollTo(inst()->daily_gifts_section, MainTab, 27); }
void UIShop_v02::ScrollToKeys() { LoadAndScrollTo(inst()->keys_section, ResourcesTab, 27); }
void UIShop_v02::ScrollToBusters() { LoadAndScrollTo(inst()->busters_section, TrainingTab, 36); }

void UIShop_v02::ScrollToGems(const GemData& gemData) {
  inst()->OpenAt(*inst()->gems_section, ResourcesTab, 36);
  inst()->gems_section->Suggest(gemData);
}

void UIShop_v02::ScrollToPremium(ScreenFromOptions from) {
  InitForSpecialCases([from] {
    ScreenFromOptionsValue = from;
    GoToPremiumSection();
  });
}

// Falls back to the stored tab while the premiums aren't sold, since their section would be
// hidden.
void UIShop_v02::GoToPremiumSection() {
  if (IsPremiumOnSale()) inst()->OpenAt(*inst()->premium_section, ResourcesTab, 27);
  else inst()->OpenTab(StoredShopTab());
}

void UIShop_v02::ShowShopAndPremiumInfo() {
  InitForSpecialCases([] {
    GoToPremiumSection();
    inst()->premium_section->normal_premium->OnInfo();
  });
}

/// The second counts from the answer, so that a slow line neither loses the purchase nor buys at an old price. A finger
/// that taps on would open a boss on the map, or another ware, and nothing would be bought.
void UIShop_v02::BuyLastExpiredPremium(bool isExtended, int price) {
  constexpr float kLook = 1;
  InitForSpecialCases([=] {
    GoToPremiumSection();
    BlockScreenTimed::SetBlock(true, kLook);
    inst()->StartAfterSeconds(kLook, [=] { inst()->AutoBuy(isExtended, price); });
  });
  // This block covers the wait and goes when no shop_main request is left; the timed one in the
  // callback covers the look at the price.
  BlockScreen::SetBlock(true);
  BlockScreen::SetBlockWhenCondition(false, [] { return !ActionManager::HasRequest("shop_main"); });
}

// The action is taken by value, so it lives in the coroutine until the wait is over; a reference
// could dangle by then.
Routine UIShop_v02::StartAfterSeconds(float time, std::function<void()> action) {
  Log::Write("StartWait");
  co_await Seconds(time);
  Log::Write("EndWait");
  if (action) action();
}

/// A price that has risen meanwhile is only shown.
void UIShop_v02::AutoBuy(bool isExtended, int price) {
  // Buys only while the shop is still the current state and the price isn't above the given one:
  // with 500 given, an offer at 400 goes through and one at 600 doesn't.
  UIShopPremium_Item& offer = premium_section->Offer(isExtended);
  if (StateMachine::State() == GameState::Shop && offer.Price() <= price) offer.OnBuy();
}

// Its own buttons.

void UIShop_v02::ConnectingToGP(bool on) { UIStoreConnecting::Show(on); }

void UIShop_v02::OnInfo() { Taps::Help("information_shop", "СПРАВКА_МАГАЗИН_ОБЩЕЕ", HelpData::shopInfoServer); }

void UIShop_v02::OnClose() {
  using enum GameState;
  PlayClose();
  GameState back = StateHistory::GetLastState({Exploration, ClanWar, FightPvPWait_v02, FightTournament, Clan,
                                               ChampionshipEnter, CardInfo, Goblins, RaidSquad, RaidFight});
  // The tournament is reached by queueing its request; the direct CloseTo is for the other states.
  if (back == FightTournament) return Queue("FROM_SHOP_TO_TOURNAMENT", &FightTournamentRequest::Send);
  StateMachine::CloseTo(back);
}

void UIShop_v02::OnBackShadowClose() {
  BackShadow::OnCustomScreensBackShadow([this] { OnClose(); });
}
