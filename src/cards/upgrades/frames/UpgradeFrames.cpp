/*
 * Fills and drives the windows that offer a card's next level, quality or evolution. Each `Set`
 * stores the card's data, derives the price from it and hands both to the shared helpers for the
 * timer, the card, the costs and the button. A press runs the frame's own checks, and the first
 * one that fails ends it with a bubble. If all pass, a running upgrade is attended to first, and a
 * new one is queued only when there is none. The handlers read what the last `Set` stored, so it
 * has to come before any press.
 */
#include "cards/upgrades/frames/UpgradeFrames.h"

#include <algorithm>

#include "base/Format.h"
#include "base/SafeMath.h"
#include "cards/collection/CollectionRequest.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/upgrades/NextStep.h"
#include "cards/upgrades/UpgradeRequests.h"
#include "cards/upgrades/WaysToGet.h"
#include "cards/upgrades/panel/UICardInfoUpgradeBase.h"
#include "data/ArtCollection.h"
#include "data/CardDataCollection.h"
#include "data/PanelData.h"
#include "net/Queue.h"
#include "shell/AdminMode.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "ui/toolkit/effects/MaterialsCollection.h"
#include "ui/toolkit/hints/Bubble.h"
#include "ui/toolkit/objects/GameTools.h"
#include "ui/toolkit/timers/UpgradeTimerHelper.h"
#include "ui/toolkit/widgets/UISharedPrefabs.h"

namespace {

constexpr bool kRight = true, kLeft = false;

/// In widths and heights of one view: each row is centred, and four make a square.
Vec2 PlaceOfCost(int index, int count) {
  // Four costs split two and two; any other count puts up to three on top and the rest below, so
  // five give three and two.
  int inFirstRow = count == 4 ? 2 : std::min(count, 3);
  bool isBelow = index >= inFirstRow;
  int inRow = isBelow ? count - inFirstRow : inFirstRow, column = isBelow ? index - inFirstRow : index;
  // Columns are counted from the middle of their row: three in a row stand at -1, 0 and 1, two at
  // -0.5 and 0.5. Index 4 of 5 is therefore placed at 0.5, -1.
  return {static_cast<float>(2 * column - inRow + 1) / 2, isBelow ? -1.f : 0.f};
}

}  // namespace

void UpgradeFrame::OnEnabled() {
  if (adminButtons) adminButtons->SetActive(IsAdminMode());
  // `SetTimer` fills `object_timer` whenever it stores an active timer, so this check also guards
  // against a timer that was never made.
  if (timerData.IsActive) object_timer->Ping();
}

void UpgradeFrame::OnClose() {
  PlayClose();
  SetActive(false);
  // Opened from elsewhere, it has no big card below it to return to.
  StateMachine::SetState(StateHistory::HasState(GameState::CardInfo) ? GameState::CardInfo
                                                                     : StateHistory::GetLastState());
}

void UpgradeFrame::CloseAll() {
  GameTools::SetObjActive(BuiltPanelOf<UICardLevelupFrame>(), false);
  GameTools::SetObjActive(BuiltPanelOf<UICardQualityUpFrame>(), false);
  GameTools::SetObjActive(BuiltPanelOf<UICardEvolution>(), false);
}

void UpgradeFrame::SetTimer(const UpgradeTimerData& timer, Object& host) {
  timerData = timer;
  label_activeTimer->SetText(timer.IsActive ? Loc::Get("активное улучшение") : "");
  // An inactive timer leaves `object_timer` as it was, so `timerData.IsActive` has to be checked
  // before it is used.
  if (!timer.IsActive) return;
  object_timer = host.GetOrAdd<TimerObject>();
  // The flag changes only when the timer ticks, and is true only for a time of exactly 0.
  // `AttendToTimer` passes it on to tell a finished upgrade from a running one.
  object_timer->OnTick = [this](float time) { isActiveTimerComplete = time == 0; };
  object_timer->Set(timer.timeToComplete, 2);
}

void UpgradeFrame::ShowCard(const DataPool::CardDataShort& data, bool withoutStars, float seconds) {
  // The view gets a copy of its own, so it does not depend on how long the caller's data lives.
  card->Set({.data = std::make_shared<DataPool::CardDataShort>(data), .show_exp = true, .withoutStars = withoutStars});
  card_name->SetText(CardDataCollection::GetCard(data).name);
  label_timer->SetText(TimeLine("Время", seconds));
}

void UpgradeFrame::ShowPrice(const std::string& icon, int price, bool isUsable, bool isAtMaximum) {
  maximum_label->SetActive(isAtMaximum);
  sprite_button->SetActive(!isAtMaximum);
  vuilabel_price->GenerateLabelObjects(PricedCaption("Улучшить за", icon, FormatStringTool::ToStringWithSpaces(price)));
  // `isUsable` feeds only the grey look. The press handlers check again for themselves, so that a
  // refusal can say what is lacking.
  MaterialsCollection::SetGrayScale({sprite_button}, !isUsable);
}

// The views are a pool that grows up to the largest count shown so far and never shrinks. After
// six costs, a card with two reuses the first two views and hides the other four.
template <class View, class Data>
void UpgradeFrame::ShowCosts(std::vector<Ref<View>>& views, const std::vector<Data>& costs, bool isAtMaximum) {
  const Prefab& prefab = std::is_same_v<View, UIGem> ? UISharedPrefabs::GemPrefab : UISharedPrefabs::ItemPrefab;
  // Costs past the sixth get no view, but the frames still check the whole list before an upgrade.
  int count = std::min<int>(costs.size(), 6);
  while (std::ssize(views) < count) views.emplace_back(prefab.Make<View>(*resource_root));
  for (int i = 0; i < std::ssize(views); ++i) {
    views[i]->SetActive(i < count);
    if (i >= count) continue;
    views[i]->Set(costs[i]);
    // The size is read from the view itself, and turns the place from view units into a position:
    // a y of -1 becomes one view height down.
    Vec2 place = PlaceOfCost(i, count), size = views[i]->object().widget()->Size();
    views[i]->object().position = {place.x * size.x, place.y * size.y};
  }
  // Without a next step the lower part collapses, and the scale and positions below keep their
  // earlier values. They are set again by the next call that is not at the maximum.
  if (isAtMaximum) return back_bottom->SetHeight(2);

  // This limit has to agree with `PlaceOfCost`, which begins a second row at four costs. Two rows
  // get a taller background, smaller views and a higher window.
  bool isOneRow = count < 4;
  back_bottom->SetHeight(isOneRow ? 107 : 169);
  resource_root->scale = isOneRow ? Vec2{1, 1} : Vec2{0.75f, 0.75f};
  resource_root->position.y = isOneRow ? -261 : -233;
  root->position.y = isOneRow ? 90 : 140;
}

void UpgradeFrame::Refuse(const std::string& why, bool toTheRight) {
  Bubble::Set(sprite_button, why, 3, toTheRight ? Bubble::UpRight : Bubble::UpLeft);
}

bool UpgradeFrame::AttendToTimer() {
  // The caller must queue nothing when this returns true, because the press has then been spent on
  // the upgrade already under way.
  if (timerData.IsActive) UpgradeTimerHelper::Send(timerData, isActiveTimerComplete, false);
  return timerData.IsActive;
}

// Level.

void UICardLevelupFrame::Set(const PanelData& data, const UpgradeTimerData& upgradeTimerData) {
  SetTimer(upgradeTimerData, object());
  // This has to come before the `IsMaxLevel` calls below, which read the `panel_data` that it
  // stores.
  ShowStep(data);
  DataPool::CardDataShort owned = OwnedCard(data.cardId);
  int lines = NextLevel(owned).ShowLines(stat_diff_labels);
  // Each line of stat changes takes 40, with 40 more around them: three lines give 160. With no
  // lines, or at the maximum level, 50 is enough.
  back_top->SetHeight(lines == 0 || IsMaxLevel() ? 50 : 40 * lines + 40);
  ShowCard(owned, false, static_cast<float>(PriceAfterLevel(data.level).time));
}

void UICardLevelupFrame::SetNew(const PanelData& data, const UpgradeTimerData& upgradeTimerData) {
  // The host is the panel on the big card, so the countdown does not depend on this frame being
  // shown.
  SetTimer(upgradeTimerData, PanelOf<UIBigCardInfo>()->upgradePanel->object());
  ShowStep(data);
}

void UICardLevelupFrame::ShowStep(const PanelData& data) {
  panel_data = data;
  LevelUpPrice price = PriceAfterLevel(data.level);
  // The prices and the required quality are stored before anything is drawn, since
  // `CanBeLevelUpped` below and the later press both read them.
  silver_cost = price.silver;
  gold_cost = price.gold;
  required_quality = price.requiredQuality;

  ShowCosts(resource_items, data.resources_cost, IsMaxLevel());
  // A click asks for the bosses without a callback, so it does not block the screen. The action is
  // set again on each call because `ShowCosts` may have added views.
  for (const Ref<UIItem>& view : resource_items)
    view->SetOnClickAction([](const ItemData::ShortData& item) { WaysToGet::AskForBosses(item.id); });
  // A required quality of 0 means that the level has no such condition, and its mark stays hidden.
  bool needsQuality = !IsMaxLevel() && required_quality > 0;
  requiredQuality->SetActive(needsQuality);
  qualityGem->SetArt(ArtCollection::GetCardQualityGem(required_quality));
  // The extra 30 makes room for the quality mark. It must follow `ShowCosts`, which sets the
  // height outright: one row gives 107 + 30 = 137, two give 169 + 30 = 199. Before it, the
  // addition would be overwritten.
  if (needsQuality) back_bottom->SetHeight(back_bottom->Height() + 30);
  // Silver goes first and gold is shown only without it: 500 silver and 20 gold show 500 silver,
  // while 0 and 20 show 20 gold.
  bool isInSilver = silver_cost >= 1;
  ShowPrice(isInSilver ? "SILVER" : "GOLD", isInSilver ? silver_cost : gold_cost, CanBeLevelUpped(), IsMaxLevel());
}

Ref<UIItem> UICardLevelupFrame::GetResourceItem(int id) const {
  auto found = std::ranges::find(resource_items, id, [](const Ref<UIItem>& view) { return view->Current_data->id; });
  return found == resource_items.end() ? nullptr : *found;
}

bool UICardLevelupFrame::IsMaxLevel() const { return CardDataCollection::IsLevelMax(panel_data.level); }
// Experience and quality are looked up on the owned card at each call, while the level and the
// list of costs stay as the last `ShowStep` stored them.
bool UICardLevelupFrame::IsExpToNextLevel() const { return HasExpForNextLevel(OwnedCard(panel_data.cardId)); }
bool UICardLevelupFrame::IsResourceToNextLevel() const { return !FirstLacking(panel_data.resources_cost); }
int UICardLevelupFrame::CurrentCardQuality() const { return OwnedCard(panel_data.cardId).quality; }

void UICardLevelupFrame::OnLevelUpCheck(bool with_check) {
  if (!IsExpToNextLevel()) return Refuse(Loc::Get("Не хватает опыта карты для получения уровня"), kRight);
  if (!IsResourceToNextLevel()) return Refuse(Loc::Get("Не хватает ресурсов для получения уровня"), kRight);
  if (!EnoughQuality()) return Refuse(Loc::Get("Не хватает качаства"), kRight);
  auto buy = [this, with_check] {
    AudioManager::Play(AudioList::ShopBuy);
    if (!AttendToTimer()) QueueUpgrade(UpgradeKind::LEVELUP, panel_data.cardId, silver_cost, !with_check);
  };
  // The confirmation gets two ways on: `buy`, or a second pass through this method with
  // `with_check` off. That pass repeats the three checks and then buys without asking again, so it
  // cannot loop. It also turns the last argument of `QueueUpgrade` to true.
  if (with_check) ConfirmUpgradePrice(silver_cost, gold_cost, buy, [this] { OnLevelUpCheck(false); });
  else buy();
}

// Quality.

void UICardQualityUpFrame::Set(const PanelData& data, const UpgradeTimerData& upgradeTimerData) {
  // `QualityIsMax` and `EnoughGems` read `panel_data`, so it is stored before anything else is
  // worked out.
  panel_data = data;
  SetTimer(upgradeTimerData, object());
  int next = SafeAdd(data.cardData.quality, 1);
  // Where no such stage exists, an empty one takes its place. At the maximum quality its price is
  // not seen, because `ShowPrice` hides the button.
  Gems::GemStage stage = Gems::GetStage(next).value_or(Gems::GemStage());
  silver_cost = stage.silver;

  qualityGem->SetArt(ArtCollection::GetCardQualityGem(next));
  qualityGem->SetActive(!QualityIsMax());
  back_top->SetHeight(QualityIsMax() ? 50 : 90);
  gems_label->SetActive(!QualityIsMax());
  ShowCosts(resource_items, data.requiredGems, QualityIsMax());
  // Only gems decide the grey look here; a lack of silver is told when the button is pressed.
  ShowPrice("SILVER", silver_cost, EnoughGems(), QualityIsMax());
  ShowCard(data.cardData, false, static_cast<float>(stage.time));
}

void UICardQualityUpFrame::ActualizeCard() {
  // The offer is requested anew with a copy of the card as it is owned now, unlike evolution,
  // which refills its window from local data.
  Queue(TraitsOf(UpgradeKind::QUALITY).offerFilter, &QualityUpRequest::SendGetCardUpgradeGems,
        std::make_shared<DataPool::CardDataShort>(OwnedCard(panel_data.cardData.id)), BigCardSettings());
}

bool UICardQualityUpFrame::EnoughGems() const { return !FirstLacking(panel_data.requiredGems); }
// The leading `::` is needed because this class has a nested `PanelData` that hides the global one
// with the player's silver.
bool UICardQualityUpFrame::EnoughMoney() const { return ::PanelData::current.silver >= silver_cost; }

void UICardQualityUpFrame::OnQuality() {
  PlayClick();
  if (QualityIsMax()) return Refuse(Loc::Get("Качество карты на максимальном уровне"), kLeft);
  if (!EnoughGems()) return Refuse(Loc::Get("Не хватает самоцветов для повышения качества карты"), kRight);
  if (!EnoughMoney()) return Refuse(Loc::Get("Не хватает ресурсов для повышения качества карты"), kLeft);
  if (!AttendToTimer()) QueueUpgrade(UpgradeKind::QUALITY, panel_data.cardData.id, silver_cost, false);
}

void UICardQualityUpFrame::Admin_OnQualityUp() {
  Queue("ADMIN_QUALITY_UP", &CollectionRequest::SendCardLevelUp, panel_data.cardData.id, 3);
}

void UICardQualityUpFrame::Admin_OnQualityDown() {
  Queue("ADMIN_QUALITY_DOWN", &CollectionRequest::SendCardLevelDown, panel_data.cardData.id, 3);
}

// Evolution.

void UICardEvolution::Set(const DataPool::CardDataShort& data, const UpgradeTimerData& upgradeTimerData) {
  SetTimer(upgradeTimerData, object());
  m_cardDataShort = data;
  // The price is that of the next step: a card at evolution 2 gets the price of 3. It is stored
  // before `EnoughParticles` is asked, which compares the card's particles with it.
  m_price = CardParticleData::GetPrice(SafeAdd(data.evolution, 1));
  ShowCard(data, true, static_cast<float>(m_price.time));
  stars->Set(data.evolution);
  youHaveLabel->SetText(Format("{0}: {1}", Loc::Get("У вас"), data.particlesCount));
  youNeedLabel->SetText(Format("{0}: {1}", Loc::Get("Требуется"), m_price.particles));
  cardParticle->SetCard(data.id);
  ShowPrice("SILVER", m_price.silver, EnoughParticles(), EvolutionIsMax());

  stars->SetActive(!EvolutionIsMax());
  shards->SetActive(!EvolutionIsMax());
  back_top->SetHeight(EvolutionIsMax() ? 50 : 90);
  // There are no cost views to lay out here, so the height is set directly and `ShowCosts` is not
  // used.
  back_bottom->SetHeight(EvolutionIsMax() ? 2 : 77);
}

void UICardEvolution::ActualizeCard() {
  // If the card is not found among the player's cards, the window stays as it is.
  if (DataPool::Card owned = DataPool::MyCards.GetCard(m_cardDataShort.id)) Set(*owned, timerData);
}

bool UICardEvolution::EnoughMoney() const { return PanelData::current.silver >= m_price.silver; }

void UICardEvolution::OnEvolve() {
  PlayClick();
  if (!EnoughParticles()) return Refuse(Loc::Get("Не хватает частиц для эволюции"), kLeft);
  if (EvolutionIsMax()) return Refuse(Loc::Get("Эволюция карты на максимальном уровне"), kLeft);
  if (!EnoughMoney()) return Refuse(Loc::Get("Не хватает ресурсов для эволюции"), kLeft);
  // The price sent is the one stored by the last `Set`, the same that the button shows.
  if (!AttendToTimer()) QueueUpgrade(UpgradeKind::EVOLUTION, m_cardDataShort.id, m_price.silver, false);
}

void UICardEvolution::Admin_OnEvolutionUp() {
  Queue("ADMIN_EVOLUTION_UP", &CollectionRequest::SendCardLevelUp, m_cardDataShort.id, 2);
}

void UICardEvolution::Admin_OnEvolutionDown() {
  Queue("ADMIN_EVOLUTION_DOWN", &CollectionRequest::SendCardLevelDown, m_cardDataShort.id, 2);
}
