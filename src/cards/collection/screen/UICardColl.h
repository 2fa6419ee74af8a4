#pragma once

#include <array>
#include <functional>
#include <string>
#include <vector>

#include "base/Event.h"
#include "cards/collection/screen/CollectionCard.h"
#include "cards/collection/screen/CollectionControls.h"
#include "cards/collection/screen/NotFoundCollection.h"
#include "data/CollectionView.h"
#include "engine/scene/Routine.h"
#include "engine/widgets/Scroll.h"
#include "shell/PanelPool.h"

/// The player's own cards in one long scroll: the squad on top, below it the grid with its four tabs, and at the end
/// the cards that are still to be found. The grid is in UICardColl.cpp, the squads in UICardCollSquads.cpp, and putting
/// a card into one in UICardCollPicking.cpp.
class UICardColl : public Component, public UIRootNode {
public:
  struct ResetSettings {
    bool resetScrollView = true;
  };

  Ref<ScrollView> scroll_view;
  Ref<CollectionSquadTitle> collectionSquadTitle;
  Ref<UICollectionCustomization> customization;
  Ref<NotFoundCollection> not_found_collection;
  Ref<CheckBoxController> checkBoxController;
  std::vector<Ref<CustomSlot>> squad_tabs;
  std::vector<Ref<Button>> collection_tabs;
  Ref<Label> collection_tab_name, foundCard;
  Ref<Sprite> spellBook;
  Ref<Widget> list_foot_widget;
  Ref<Object> HeaderDockPosition, squadCardsHolder, fifth_card, collider_for_cancel, randomSquadButton,
      squad_active_btn;
  Ref<Object> type_menu_object, coll_active_btn, tournament_mode_btn, advanced_mode_btn, advanced_mode_trans;
  Ref<Object> collection_table_root, deckRoot, discount, closeTutorial, ModerButton, footer;
  FIELDS(UICardColl, scroll_view, collectionSquadTitle, customization, not_found_collection, checkBoxController,
         squad_tabs, collection_tabs, collection_tab_name, foundCard, spellBook, list_foot_widget, HeaderDockPosition,
         squadCardsHolder, fifth_card, collider_for_cancel, randomSquadButton, squad_active_btn, type_menu_object,
         coll_active_btn, tournament_mode_btn, advanced_mode_btn, advanced_mode_trans, collection_table_root, deckRoot,
         discount, closeTutorial, ModerButton, footer, OnSquadTab, OnCollectionTab, OnCustomization, OnAutoTeam,
         OnSpellBook, OnInfo, OnClose, ChangeAdvancedMode, ChangeTournamentMode, CancelAction)

  /// The four slots, then the place where a card waits.
  static constexpr std::array<Vec2, 5> card_object_positions{
      {{-118, 121}, {142, 121}, {-118, -171}, {142, -171}, {10, -460}}};
  static constexpr int kFifthSlot = 5;
  static constexpr float discountHeight = 55;

  static inline const bool& CardsDetailedView = CollectionView::CardsDetailedView;
  static inline const bool& TournamentView = CollectionView::TournamentView;
  static inline int current_coll_tab = 0;
  static inline bool IsChangingForRaid = false;
  static inline bool& first_looking_in_process = IdleContainer::first_looking_in_process;
  static inline Event<> OnStartFirstLookAtCollection, OnEndFirstLookAtCollection;

  static Ref<UICardColl> inst();
  static void SetCardsDetailedView(bool isOn);
  static void SetTournamentView(bool isOn);

  bool isDiscount = false;
  std::array<std::vector<DataPool::Card>, 4> filtered_lists;  // all, fighters, shooters, helpers
  std::vector<Ref<CollectionCard>> deckList;
  std::vector<Ref<SquadCard>> squad_card_objects;
  float bottom_point = 0;  // the lower edge of what the grid shows

  void OnEnabled() override;
  void OnFrame() override;
  void OnDisabled() override;

  // The screen and its grid.
  void Set();
  /// Shows anew which cards and squads there are, wherever the player is in it.
  void ScreenUpdate();
  void SelectCollectionTab(int index, bool immediately = false);
  void UpdateCardList();
  void UpdateDiscount();
  Ref<SmallCard> GetCollectionCard(int id) const;
  std::vector<DataPool::Card> GetActualCardList() const { return filtered_lists[current_coll_tab]; }
  void RemoveNewCardMark(const DataPool::Card& data);
  /// Shows on the squad how these cards improved, then stores them.
  void QualityUp(std::vector<DataPool::Card> cards);
  void EvolutionUp(std::vector<DataPool::Card> cards);
  void MoveScrollView(float base_y, bool immediately = false, std::function<void()> after_action = nullptr);
  float SquadPanelHeight() const;
  float SquadPanelAtTop() const;
  /// Scrolls by itself from the last cards up to the squad.
  Routine FirstLookingAtCollectionProcess();

  void OnCollectionTab(int index);
  void ChangeAdvancedMode();
  void ChangeTournamentMode();
  void OnSpellBook();
  void OnInfo();
  void OnClose();
  void OnBackShadowClose();

  // Squads.
  /// One that isn't there is added, empty.
  static DataPool::Squad GetDeck(int id);
  static std::string GetDeckJSON(int id);
  static void SaveDeck(int id);
  /// The raid's while that is being changed, else the one that fights.
  static int& ShownSquad();
  void SelectSquadTab(int index, bool save);
  void UpdateCardsView();
  void ChangeSlot(int slotId, int iconId, const std::string& slotTitle);
  void OnSquadTab(int index);
  void OnCustomization();
  void OnAutoTeam();

  // Putting a card into the squad: the slot first and then a card of the grid, or the card first, which then waits. It
  // leaves its own slot empty to the eye; the squad itself changes only when the card has found its new place.
  int card_switch_pos = 0;  // the slot that is being filled
  bool show_choose_buttons = false;
  bool card_to_squad_state = false;  // a card waits in the fifth slot
  Ref<SmallCard> temp_card;
  Ref<SquadCard> same_card;  // the slot that the waiting card came from

  void SquadCard_Add(int pos);
  void OnCardPickChoice(DataPool::Card data);
  void Pick(DataPool::Card data);
  void CancelAction();
  void SetFifthCard(const DataPool::Card& data);
  void ResetScreen() { ResetScreen({true}); }
  void ResetScreen(ResetSettings settings);
  static void UpdateSquadPool(const DataPool::CardDataShort& data, int pos);
  static void MoveCard(Object& card_trans, Vec2 from_pos, Vec2 to_pos, std::function<void()> after_action = nullptr);
  static Vec2 PlaceOf(int position) { return card_object_positions.at(position - 1); }
  /// Below the screen, however small the squad is drawn.
  Vec2 OutOfSight() const { return {0, -900 / collectionSquadTitle->squadCards->scale.y}; }

private:
  void Build();
  void SortIntoTabs();
  void FillCell(CollectionCard& cell, const DataPool::Card& card, const SmallCard::SharedCards& all);
  void ShowFoundCount();
  void ShowViewModes();
  Routine ScrollToStartSoon();
  static bool IsFirstLookDue();
  Routine AfterScrolling(std::function<void()> action);
  Routine ShowUpgrade(std::vector<DataPool::Card> cards, void (SmallCard::*effect)(int),
                      int DataPool::CardDataShort::* value);
  float ScrollHeight() const { return scroll_view->object().position.y; }
  void ShowSquads();
  CustomSlot& TabOf(int squad) const;
  Ref<SquadCard> SlotShowing(int cardId) const;
  void FlyIntoSlot(const DataPool::Card& card, Vec2 from, int position);
  void Settle();
  static void SlideMarker(Object& marker, Vec2 to);

  Routine quality_coroutine, evolution_coroutine, scrolling;
};
