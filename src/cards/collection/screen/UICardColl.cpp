/*
 * Fills and moves the collection screen: sorts the owned cards into four tabs, draws the chosen
 * one as a grid of reused cells and scrolls the squad panel into place. Set builds the parts once,
 * sorts the cards and then selects a tab, which ends in UpdateCardList. That method lays out the
 * cells and passes bottom_point through the not-found list to the foot of the scroll. Upgrades,
 * scrolling and the first look run as routines over several frames, so other calls can come
 * between their steps.
 */
#include "cards/collection/screen/UICardColl.h"

#include <algorithm>

#include "app/startup/SceneLoader.h"
#include "base/Format.h"
#include "cards/collection/CollectionRequest.h"
#include "cards/collection/screen/CollectionTouchControl.h"
#include "data/CardDataCollection.h"
#include "data/Lessons.h"
#include "data/Player.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Clock.h"
#include "engine/system/SettingsStore.h"
#include "net/Queue.h"
#include "net/Raised.h"
#include "shell/AudioManager.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/BlockScreen.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/BackShadow.h"
#include "ui/toolkit/dialogs/HelpData.h"
#include "ui/toolkit/effects/AnimationCurvesCollection.h"
#include "ui/toolkit/effects/MaterialsCollection.h"
#include "ui/toolkit/hints/Bubble.h"
#include "ui/toolkit/lists/CollHeaderScrollFix.h"

namespace {

struct GridTab {
  const char* name;
  const char* filter;
};
constexpr std::array<GridTab, 4> kGridTabs{{{"Моя колода", ""},
                                            {"Бойцы", CardData::Type::MELEE},
                                            {"Стрелки", CardData::Type::RANGE},
                                            {"Поддержка", CardData::Type::HELP}}};

constexpr Vec2 kGridOrigin{-201, -300};
constexpr float kShortestList = 1087, kGridHeight = 15;

// A substring search, so a card whose filter names several types appears in several tabs.
bool Belongs(const CardData& card, int tab) { return card.filter.find(kGridTabs[tab].filter) != std::string::npos; }

int CardsThereAre(int tab) {
  if (!CardDataCollection::CardList) return 0;
  // Cards with view set are left out, so they don't raise the total that ShowFoundCount prints.
  auto counts = [tab](const CardData& card) { return !card.view && Belongs(card, tab); };
  return static_cast<int>(std::ranges::count_if(*CardDataCollection::CardList, counts));
}

// A card is held both in the collection and in the decks; writing the two together keeps them in
// step.
void StoreCards(const std::vector<DataPool::Card>& cards) {
  for (const DataPool::Card& card : cards) {
    DataPool::MyCards.SetCard(card->id, card);
    DataPool::UpdateCardInDecks(card->id, card);
  }
}

}  // namespace

Ref<UICardColl> UICardColl::inst() { return PanelOf<UICardColl>(); }

void UICardColl::OnEnabled() {
  closeTutorial->SetActive(false);
  ShowViewModes();
  ModerButton->SetActive(Player::CheckRights());
  ScrollToStartSoon();
}

// The checks wait for the end of the frame, so whoever opens the screen can still set
// show_choose_buttons in the same frame and keep the scroll where it is.
Routine UICardColl::ScrollToStartSoon() {
  co_await FrameEnd();
  if (show_choose_buttons) co_return;  // a raid opens the screen on the grid, for one of its slots
  scroll_view->Reset();
  if (IsFirstLookDue()) FirstLookingAtCollectionProcess();
}

/// For who comes with a collection to a new device. A new player's first fight has measured it already.
bool UICardColl::IsFirstLookDue() {
  auto isUnset = [](const char* key) { return SettingsStore::GetInt(key) == 0; };
  return isUnset(SaveManager::Keys::FirstLookingAtCollection) && isUnset(SaveManager::Keys::detected_FPS) &&
         !IsChangingForRaid && !Lessons::IsRunning();
}

void UICardColl::OnFrame() {
  if (scroll_view->IsDragged()) checkBoxController->SetCheckBoxesIsActive(false);
}

void UICardColl::OnDisabled() {
  closeTutorial->SetActive(false);
  Settle();
}

/// The screen is filled before it first shows, so this can't wait for `OnCreated`.
void UICardColl::Build() {
  // temp_card doubles as the mark that the screen has been built; ScreenUpdate and UpdateCardList
  // also return early without it.
  if (temp_card) return;
  temp_card = SmallCard::Make(*fifth_card);
  temp_card->on_click = SmallCard::OnClickActions::none;
  for (int position = 1; position < kFifthSlot; ++position) {
    SquadCard& slot = Layout::Make<SquadCard>(*squadCardsHolder, "UICardColl", "slot");
    slot.object().name += std::to_string(position);
    slot.object().position = PlaceOf(position);
    slot.on_click = SmallCard::OnClickActions::change;
    squad_card_objects.emplace_back(slot);
  }
  object().Add<CollectionTouchControl>().card_coll = this;
  CollHeaderScrollFix& dock = object().Add<CollHeaderScrollFix>();
  dock.type_menu = type_menu_object;
  dock.scrolled = scroll_view->object();
  dock.content = object();
  // Passed as functions because the dock's place and the discount can change after this one-time
  // setup.
  dock.dockHeight = [this] { return HeaderDockPosition->position.y; };
  dock.bannerHeight = [this] { return isDiscount ? discountHeight : 0; };
}

void UICardColl::Set() {
  // The last visit may have been a raid's, and have ended by another way than the close button.
  IsChangingForRaid = false;
  Build();
  ResetScreen({.resetScrollView = false});
  // Has to precede SelectCollectionTab, whose UpdateCardList reads the lists sorted here.
  SortIntoTabs();
  object().Get<CollHeaderScrollFix>()->FixTypeMenu(false);
  SelectCollectionTab(0, true);
  SelectSquadTab(ShownSquad(), false);
  collectionSquadTitle->Set();
  MaterialsCollection::SetGrayScale({spellBook}, TutorialMenuBlocker::IsBlocked(TutorialMenuBlocker::SpellBook));
  UpdateDiscount();
}

void UICardColl::SortIntoTabs() {
  filtered_lists = {};
  if (!CardDataCollection::CardList) return;
  for (const DataPool::Card& card : DataPool::MyCards.cards) {
    // An empty entry, an id of 0 or a card without a definition gets no tab.
    const CardData* definition = card && card->id != 0 ? CardDataCollection::CardList->Find(card->id) : nullptr;
    for (int tab = 0; definition && tab < std::ssize(kGridTabs); ++tab)
      if (Belongs(*definition, tab)) filtered_lists[tab].push_back(card);
  }
}

void UICardColl::ScreenUpdate() {
  if (!temp_card) return;
  SortIntoTabs();
  ShowSquads();
}

void UICardColl::OnCollectionTab(int index) {
  PlayClick();
  SelectCollectionTab(index);
}

void UICardColl::SelectCollectionTab(int index, bool immediately) {
  TweenPosition::Begin(*deckRoot, 0, {});
  if (IsActive() && ScrollHeight() > HeaderDockPosition->position.y) MoveScrollView(HeaderDockPosition->position.y);
  if (!immediately) {
    // Compared with the old tab, so it has to come before current_coll_tab changes: from 1 to 2
    // the grid slides in from the right, from 3 round to 0 from the left.
    deckRoot->position = {index > current_coll_tab ? 590.f : -590.f, 0};
    TweenPosition::Begin(*deckRoot, 0.35f, {}).curve = AnimationCurvesCollection::FastToSlow();
  }
  current_coll_tab = index;
  SlideMarker(*coll_active_btn, collection_tabs.at(index)->object().position);
  for (int i = 0; i < std::ssize(collection_tabs); ++i)
    collection_tabs[i]->object().Find("dark_icon")->SetActive(i == index);
  // While a slot is being filled, the tab is remembered per row: slots 1 and 2 share one key, 3
  // and 4 the other.
  if (card_switch_pos > 0)
    SaveManager::SetSaveInt(card_switch_pos < 3 ? SaveManager::Keys::TabForMeelee : SaveManager::Keys::TabForRange,
                            index);
  collection_tab_name->SetTerm(kGridTabs[index].name);
  UpdateCardList();
}

void UICardColl::SlideMarker(Object& marker, Vec2 to) {
  TweenPosition::Begin(marker, 0.4f, to).curve = AnimationCurvesCollection::FastToSlow();
}

void UICardColl::UpdateCardList() {
  if (!temp_card) return;
  std::vector<DataPool::Card>& cards = filtered_lists[current_coll_tab];
  // Takes the latest data from MyCards, as the lists may have been sorted some time ago; a card
  // that isn't found there stays as it was.
  for (DataPool::Card& card : cards)
    if (DataPool::Card owned = DataPool::MyCards.GetCard(card->id)) card = owned;
  DataPool::Sort(cards);
  advanced_mode_trans->SetActive(!cards.empty());
  // Cells are added here but not removed. The loop below hides the surplus when a tab has fewer
  // cards.
  while (deckList.size() < cards.size()) {
    deckList.emplace_back(CollectionCard::Make(*deckRoot));
    deckList.back()->object().name += std::to_string(deckList.size());
  }

  bottom_point = -380;
  float rowHeight = show_choose_buttons ? 324 : 269;
  SmallCard::SharedCards all = SmallCard::Shared(cards);
  for (int i = 0; i < std::ssize(deckList); ++i) {
    CollectionCard& cell = *deckList[i];
    cell.SetActive(i < std::ssize(cards));
    if (i >= std::ssize(cards)) continue;
    FillCell(cell, cards[i], all);
    // With rows of 269, card 4 is in column 1 and row 1 at {0, -569}, and bottom_point becomes
    // -569 - 134.5 = -703.5.
    cell.object().position =
        kGridOrigin + Vec2{201.f * static_cast<float>(i % 3), -rowHeight * static_cast<float>(i / 3)};
    bottom_point = cell.object().position.y - rowHeight / 2 - (show_choose_buttons ? 25.f : 0.f);
  }

  not_found_collection->object().position = {0, bottom_point - 30};
  // Set moves bottom_point, so the foot must be placed after it.
  if (current_coll_tab == 0) not_found_collection->Set(bottom_point);
  else not_found_collection->Hide();
  // The foot lies at -1087 or lower: a bottom_point of -703.5 gives -803.5 and so -1087, while
  // -1500 gives -1600.
  list_foot_widget->object().position = {0, std::min(bottom_point - 100, -kShortestList)};
  if (card_to_squad_state) SetFifthCard(temp_card->card_data);
  ShowFoundCount();
}

void UICardColl::FillCell(CollectionCard& cell, const DataPool::Card& card, const SmallCard::SharedCards& all) {
  Ref<SquadCard> slot = SlotShowing(card->id);
  // Tells a card in the slot being filled from one in another slot: the first gets
  // chooseAlreadyUsed, while SetIsChoosed marks both.
  bool isUsed = show_choose_buttons && slot && slot->my_pos == card_switch_pos;
  cell.on_click = isUsed ? SmallCard::OnClickActions::chooseAlreadyUsed : SmallCard::OnClickActions::choose;
  cell.Set(card, show_choose_buttons, isUsed, true, true, std::nullopt);
  cell.my_card->SetAroundColletion(all);
  cell.my_card->SetIsChoosed(static_cast<bool>(slot));
}

void UICardColl::ShowFoundCount() {
  int all = current_coll_tab == 0 ? CardDataCollection::DeckSize : CardsThereAre(current_coll_tab);
  foundCard->SetText(Loc::Get("Найдено") + Format(": {0}/{1}", filtered_lists[current_coll_tab].size(), all));
}

Ref<SmallCard> UICardColl::GetCollectionCard(int id) const {
  // Searches the whole pool, hidden cells included; null means that no cell holds the card.
  for (const Ref<CollectionCard>& cell : deckList)
    if (cell->my_card && cell->my_card->card_data->id == id) return cell->my_card;
  return nullptr;
}

void UICardColl::RemoveNewCardMark(const DataPool::Card& data) {
  data->is_new = false;
  DataPool::MyCards.SetCard(data->id, data);
  UpdateCardList();
}

// A discount pushes the menu and the grid down by 55 and lengthens the panel's background by as
// much. SquadPanelHeight grows with it, which is why SquadPanelAtTop adds the 55 back.
void UICardColl::UpdateDiscount() {
  float band = isDiscount ? discountHeight : 0;
  bool isExtended = CollectionSquadTitle::IsExtended();
  discount->SetActive(isDiscount);
  type_menu_object->position.y = -band;
  collection_table_root->position.y = kGridHeight - band;
  discount->position.y = static_cast<float>((isExtended ? -406 : -336) + CollectionSquadTitle::Saved());
  collectionSquadTitle->woodBackground->SetHeight(CollectionSquadTitle::Height() + static_cast<int>(band));
}

void UICardColl::SetCardsDetailedView(bool isOn) {
  // The class's own CardsDetailedView is a const reference to this value, so it follows the write
  // at once.
  CollectionView::CardsDetailedView = isOn;
  SettingsStore::SetInt(SaveManager::Keys::CardsDetailedMod, isOn);
}

void UICardColl::SetTournamentView(bool isOn) {
  CollectionView::TournamentView = isOn;
  SettingsStore::SetInt(SaveManager::Keys::CardsTournamentMod, isOn);
}

void UICardColl::ChangeAdvancedMode() {
  SetCardsDetailedView(!CardsDetailedView);
  ShowViewModes();
  UpdateCardsView();
}

void UICardColl::ChangeTournamentMode() {
  SetTournamentView(!TournamentView);
  ShowViewModes();
  UpdateCardsView();
}

void UICardColl::ShowViewModes() {
  for (auto [toggle, isOn] : {std::pair(advanced_mode_btn, CardsDetailedView), {tournament_mode_btn, TournamentView}}) {
    toggle->Child(0).SetActive(!isOn);
    toggle->Child(1).SetActive(isOn);
  }
  checkBoxController->Activate(CardsDetailedView || TournamentView);
}

// Off screen nothing would be seen, so the cards are stored at once. Otherwise ShowUpgrade stores
// them after its effect.
void UICardColl::QualityUp(std::vector<DataPool::Card> cards) {
  if (!IsActive()) return StoreCards(cards);
  quality_coroutine.Stop();
  quality_coroutine = ShowUpgrade(std::move(cards), &SmallCard::AnimateNewQuality, &DataPool::CardDataShort::quality);
}

void UICardColl::EvolutionUp(std::vector<DataPool::Card> cards) {
  if (!IsActive()) return StoreCards(cards);
  evolution_coroutine.Stop();
  evolution_coroutine =
      ShowUpgrade(std::move(cards), &SmallCard::AnimateNewEvolution, &DataPool::CardDataShort::evolution);
}

Routine UICardColl::ShowUpgrade(std::vector<DataPool::Card> cards, void (SmallCard::*effect)(int),
                                int DataPool::CardDataShort::* value) {
  DataPool::MyCardsClass improved{.cards = cards};
  for (const Ref<SquadCard>& slot : squad_card_objects) {
    DataPool::Card card = improved.GetCard(slot->CardId());
    if (!card) continue;
    (slot->my_card.get()->*effect)(card.get()->*value);
    co_await Seconds{0.5};
  }
  co_await Seconds{0.5};
  StoreCards(cards);
  ScreenUpdate();
}

float UICardColl::SquadPanelHeight() const { return collectionSquadTitle->woodBackground->Size().y + 5; }

float UICardColl::SquadPanelAtTop() const {
  // The band of a discount lengthens the panel at its lower end.
  return HeaderDockPosition->position.y - SquadPanelHeight() + (isDiscount ? discountHeight : 0);
}

void UICardColl::MoveScrollView(float base_y, bool immediately, std::function<void()> after_action) {
  scroll_view->Catch();
  Spring::Begin(scroll_view->object(), {0, base_y}, immediately ? 1000 : 30);
  // Drops the action of an earlier scroll that hasn't ended yet, so that action doesn't run.
  scrolling.Stop();
  if (after_action) scrolling = AfterScrolling(std::move(after_action));
}

Routine UICardColl::AfterScrolling(std::function<void()> action) {
  while (scroll_view->object().Get<Spring>()->IsEnabled()) co_await NextFrame();
  action();
}

Routine UICardColl::FirstLookingAtCollectionProcess() {
  constexpr float kFastest = 1600, kSlowest = 20, kBrakingWay = 200;
  {
    Raised looking{first_looking_in_process};
    OnStartFirstLookAtCollection.Raise();
    // Stored before the scroll begins, so a look that is cut short isn't started again by
    // IsFirstLookDue.
    SettingsStore::SetInt(SaveManager::Keys::FirstLookingAtCollection, 1);
    SettingsStore::Save();
    // Ends at a height of -450 minus the foot's y: a foot at -1600 gives 1150, whatever the height
    // was before.
    scroll_view->MoveBy({0, -450 - list_foot_widget->object().position.y - ScrollHeight()});
    while (!SceneLoader::IsReady({"UICardColl"}) || object().scale != Vec2{1, 1}) co_await NextFrame();

    BlockScreen::SetBlock(true);
    float speed = 0;
    while (ScrollHeight() > SquadPanelAtTop()) {
      float left = (ScrollHeight() - SquadPanelAtTop()) / kBrakingWay;
      // Speed grows by 100 a frame and reaches 1600 after 16 frames. Over the last 200 pixels it
      // falls in a straight line: 100 pixels before the goal, left is 0.5 and speed 810. Ending at
      // 20 and not at 0 keeps the loop from stalling short of the goal.
      speed = left > 1 ? std::min(speed + 100, kFastest) : kFastest + (kSlowest - kFastest) * (1 - left);
      scroll_view->MoveBy({0, -speed * static_cast<float>(Clock::Delta())});
      co_await NextFrame();
    }
    BlockScreen::SetBlock(false);
  }
  OnEndFirstLookAtCollection.Raise();
}

void UICardColl::OnSpellBook() {
  PlayClick();
  // A blocked button still answers the tap, with a hint in place of the request.
  if (TutorialMenuBlocker::IsBlocked(TutorialMenuBlocker::SpellBook))
    return Bubble::Set(spellBook, TutorialMenuBlocker::Hint(TutorialMenuBlocker::SpellBook), 5, Bubble::DownRight,
                       {10, -10});
  Queue("SPELLS_REQUEST", &SpellsRequest::Send, Player::id, nullptr);
}

void UICardColl::OnInfo() { Taps::Help("information_cards", "СПРАВКА_КАРТЫ", HelpData::cardsInfoServer); }

void UICardColl::OnClose() {
  Taps::CloseTo({GameState::Exploration, GameState::FightPvPWait_v02, GameState::FightTournament, GameState::Clan,
                 GameState::ChampionshipEnter, GameState::ClanWar, GameState::RaidSquad, GameState::Goblins});
  // Cleared after CloseTo, which is still called with the flag as it was.
  IsChangingForRaid = false;
}

void UICardColl::OnBackShadowClose() {
  BackShadow::OnCustomScreensBackShadow([this] { OnClose(); });
}
