/*
 * Runs the tab bar: a tap passes its locks, queues the request for a screen and marks the tab at
 * once. Two indices keep wish and fact apart: selected_el is the tab that shines, screenTab the
 * one set through SelectMenuItem. When the state changes or the actions come to rest, the mark
 * returns to screenTab. Static functions reach the bar through theFooter, which OnCreated sets.
 */
#include "app/hud/CommonPanelFooter_v05.h"

#include <algorithm>

#include "app/hud/CommonPanelFooter_BlockView.h"
#include "app/hud/Hooks.h"
#include "base/Format.h"
#include "data/Lessons.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/EventList.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"
#include "ui/toolkit/layout/ScreenResizer.h"
#include "ui/toolkit/layout/ScreenTool.h"

namespace {

constexpr int kTabWidth = 128;
constexpr float kTileHeight = 10, kIconHeight = 12, kLift = 8;
constexpr float kMoveTime = 0.3f;
constexpr int kClanLevel = 4;
constexpr Color kQuiet = Color::Hex(0xbccbff), kSelected = Color::Hex(0xfff6e0);

Ref<CommonPanelFooter_v05> theFooter;

}  // namespace

Ref<CommonPanelFooter_v05> CommonPanelFooter_v05::Instance() { return theFooter; }

void CommonPanelFooter_v05::OnCreated() {
  theFooter = this;
  object().GetOrAdd<Panel>().depth = 15;
  my_tween_pos = object().GetOrAdd<TweenPosition>();
  radiance_tween_scale = background_radiance->object().GetOrAdd<TweenScale>();
  background_radiance->SetActive(false);
  object().GetOrAdd<CommonPanelFooter_BlockView>();
  // A tab shines from the tap on, but the player may have gone elsewhere before its screen came.
  Hear(EventList::ChangeState, [this](GameState) { Select(screenTab); });
}

void CommonPanelFooter_v05::OnStart() {
  UpdateFooterPosition();
  Hear(ScreenResizer::OnScreenResize, UpdateFooterPosition);
  background_radiance->SetWidth(kTabWidth);
  for (int tab = 0; tab < static_cast<int>(sectors.size()); ++tab) {
    sectors[tab]->SetWidth(kTabWidth);
    sectors[tab]->object().position = {TabPlace(tab), 0};
  }
}

/// A tab that was tapped shines while its screen is on the way.
void CommonPanelFooter_v05::OnFrame() {
  // Takes the mark back if the request has ended without bringing its screen.
  if (selected_el != screenTab && ActionManager::IsIdle()) Select(screenTab);
}

/// The shop hides the footer while its tile is still on the way.
void CommonPanelFooter_v05::OnDisabled() {
  if (selected_el < 0 || selected_el >= kTabs) return;
  // Ends a move that was cut off: with both ends at 1 the tile has its full size at once, and
  // below it jumps to the tab it was heading for.
  radiance_tween_scale->from = radiance_tween_scale->to = {1, 1};
  radiance_tween_scale->ToStart();
  background_radiance->object().position = {TabPlace(selected_el), kTileHeight};
}

// kTabs / 2 is 2, so the middle tab stands at 0 and the five at -256, -128, 0, 128 and 256.
float CommonPanelFooter_v05::TabPlace(int tab) const { return static_cast<float>(kTabWidth * (tab - kTabs / 2)); }

void CommonPanelFooter_v05::UpdateFooterPosition() {
  constexpr float kAboveEdge = 55, kWayOut = 152;
  if (!theFooter) return;
  // With the safe area ending at -640, the footer stands at -585 and hides at -737.
  Vec2 place{0, ScreenTool::ScreenSafeAreaBottomPosition() + kAboveEdge};
  theFooter->my_tween_pos->from = place;
  theFooter->my_tween_pos->to = place - Vec2{0, kWayOut};
  // Applies the new ends at the present factor, so a hidden footer stays hidden and a slide under
  // way goes on from where it is.
  theFooter->my_tween_pos->Sample(theFooter->my_tween_pos->Factor());
}

// Tabs.

void CommonPanelFooter_v05::OnShop() {
  PlayClick();
  if (TutorialMenuBlocker::IsBlocked(TutorialMenuBlocker::ShopMain))
    return Bubble::Set(*sectors[Shop], TutorialMenuBlocker::Hint(TutorialMenuBlocker::ShopMain), 5, Bubble::UpRight);
  OpenShop();
}

// The Open functions play no click and do not ask for the tutorial's lock; the taps do that before
// they call them.
void CommonPanelFooter_v05::OpenShop() {
  Queue("shop_main", [] { HudHooks::screens.shop(); });
  Select(Shop);
}

void CommonPanelFooter_v05::OnCollection() {
  PlayClick();
  OpenCollection();
}

void CommonPanelFooter_v05::OpenCollection() {
  Queue("COLLECTION_REQUEST_AND_OPEN", [] { HudHooks::screens.collection(); });
  Select(Collection);
}

void CommonPanelFooter_v05::OnMainMenu() {
  PlayClick();
  if (TutorialMenuBlocker::IsBlocked(TutorialMenuBlocker::MainMenu))
    return Bubble::Set(*sectors[MainMenu], TutorialMenuBlocker::Hint(TutorialMenuBlocker::MainMenu), 5,
                       Bubble::UpRight);
  OpenMainMenu();
}

void CommonPanelFooter_v05::OpenMainMenu() {
  Select(MainMenu);
  StateMachine::SetState(GameState::MainMenu);
}

void CommonPanelFooter_v05::OnQuests() {
  PlayClick();
  OpenQuests();
}

void CommonPanelFooter_v05::OpenQuests() {
  Queue("INVENTORY_REQUEST", [] { HudHooks::screens.inventory(); });
  Select(Inventory);
}

void CommonPanelFooter_v05::OnClan() {
  PlayClick();
  OpenClan();
}

void CommonPanelFooter_v05::OpenClan() {
  // Checked here and not in OnClan, so it holds for every caller. At level 3 a hint appears and
  // neither the request nor the mark follows.
  if (PanelData::current.level < kClanLevel)
    return Bubble::Set(*sectors[Clan], Format(Loc::Get("Кланы доступны 0"), kClanLevel), 5, Bubble::UpLeft);
  // The id is taken when the request is queued, so a later change of the player's clan does not
  // alter which one opens.
  Queue("OPEN_CLAN_REQUEST", [id = Player::clanUser.id] { HudHooks::screens.clan(id); });
  Select(Clan);
}

// The selected one stands out: a golden tile grows behind it, and its icon rises.

void CommonPanelFooter_v05::SelectMenuItem(int tab) {
  // screenTab is set before Select runs, so OnFrame finds both indices equal and leaves the mark
  // alone.
  if (theFooter) theFooter->Select(theFooter->screenTab = tab);
}

void CommonPanelFooter_v05::Select(int tab) {
  // Repeated calls are common, as each change of state makes one; they must not start the
  // animation again.
  if (tab == selected_el) return;
  Object& tile = background_radiance->object();
  bool wasSelected = selected_el >= 0 && selected_el < kTabs;
  if (wasSelected) ShowSelected(selected_el, false);
  selected_el = tab;
  // None hides the tile. selected_el has taken the value already, so the next choice knows there
  // is no old tab to leave.
  if (tab < 0 || tab >= kTabs) return tile.SetActive(false);

  bool isSeen = object().IsActiveInScene();
  // With no old tab, or out of sight, there is nothing to move from, so the tile goes straight to
  // its place.
  if (!wasSelected || !isSeen) tile.position = {TabPlace(tab), kTileHeight};
  tile.SetActive(true);
  // An older move still waiting would put the tile back at its own tab.
  StopRoutines();
  if (isSeen) ProcessRadianceMove(tab);
  ShowSelected(tab, true);
}

void CommonPanelFooter_v05::ShowSelected(int tab, bool selected) {
  sector_titles[tab]->color = selected ? kSelected : kQuiet;
  sectorIcons[tab]->color = selected ? kSelected : kQuiet;
  Object& icon = sectorIcons[tab]->object();
  // The icon rises from 12 to 20 and keeps its x.
  TweenPosition::Begin(icon, kMoveTime, {icon.position.x, kIconHeight + (selected ? kLift : 0)});
  TweenScale::Begin(icon, kMoveTime, selected ? Vec2{1.2f, 1.2f} : Vec2{1, 1});
}

Routine CommonPanelFooter_v05::ProcessRadianceMove(int tab) {
  constexpr float kHalf = kMoveTime / 2;
  constexpr Vec2 kSmall{0.5f, 0.5f};
  TweenScale& tween = *radiance_tween_scale;
  tween.duration = kHalf;
  tween.from = kSmall;
  // Takes the size the tile has now, so a move that interrupts another does not jump to full size
  // first.
  tween.to = background_radiance->object().scale;
  tween.Restart(false);
  co_await Seconds{kHalf};
  // The tile changes tabs half way, after 0.15 seconds, and then grows to full size at the new
  // one.
  background_radiance->object().position = {TabPlace(tab), kTileHeight};
  tween.from = kSmall;
  tween.to = {1, 1};
  tween.Restart();
}

// Badges.

void CommonPanelFooter_v05::SetHighlights(const std::vector<int>& state) {
  // Clears them all first, so tabs beyond the end of a short list lose their plus.
  for (Ref<Object>& plus : pluses) plus->SetActive(false);
  for (std::size_t tab = 0; tab < std::min(pluses.size(), state.size()); ++tab) {
    // The shop's plus also waits for the premium lesson; its count does not.
    pluses[tab]->SetActive(state[tab] > 0 && (tab != Shop || Lessons::IsComplete(Lesson::BuyPremium)));
    if (tab < counters.size()) ShowCount(*counters[tab], state[tab]);
  }
}

// New cards go before upgrades: 2 new and 5 to upgrade show a red 2, while 0 and 5 show green
// without a number.
void CommonPanelFooter_v05::SetCardCollectionHighlight(int new_cards, int upgrade_cards) {
  bool isNew = new_cards >= 1;
  cards_counter->SetColor(isNew ? CounterController::RED : CounterController::GREEN);
  cards_counter->SetValue(std::max(new_cards, 0));
  if (!isNew && upgrade_cards >= 1) cards_counter->WithoutValue();
}

void CommonPanelFooter_v05::SetClanHighlight(bool value) { clanPlus->SetActive(value); }
