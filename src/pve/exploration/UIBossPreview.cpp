/*
 * Fills the screen between the map and a fight from one BossData, and sends the player on to the
 * fight, the raid or back to the map. Set turns the boss's cards into a deck, stores both and
 * redraws the screen from them; the buttons then act on m_data, enemy_cards or
 * UIExploration::boss_current. ShowBossForRaidForItems is the way in for a player who is after an
 * item: it scrolls the map to the boss, taps its token and can add a button that leads back. That
 * button lasts until a state outside the preview, squad and item screens is entered.
 */
#include "pve/exploration/UIBossPreview.h"

#include "base/Format.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/upgrades/views/InventoryViews.h"
#include "cards/upgrades/views/ItemInfoBubble.h"
#include "data/ArtCollection.h"
#include "data/Lessons.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "net/Queue.h"
#include "pve/exploration/BossRequests.h"
#include "pve/exploration/UIExploration.h"
#include "pve/raids/UIRaid.h"
#include "pve/raids/UIRaidSquad.h"
#include "shell/AudioManager.h"
#include "shell/EventList.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/controls/BlockScreen.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/HelpData.h"
#include "ui/toolkit/effects/idle/AnimationIdle.h"
#include "ui/toolkit/effects/idle/AnimationIdleController.h"
#include "ui/toolkit/hints/Bubble.h"
#include "ui/toolkit/widgets/UISharedPrefabs.h"

namespace {

ItemData::ShortData ItemOf(int id) {
  ItemData::ShortData item;
  item.id = id;
  return item;
}

void ShowItemTip(Ref<UIItem> view, int itemId) {
  RequestOf<BossWithItemRequest>()->SendBeside(itemId, [view, itemId](BossPtr first, BossPtr best) {
    // The answer may come after the preview has closed or the item has been hidden, so both view
    // and item data are tested here.
    if (!view || !view->IsActive() || !ItemData::GetItemData(itemId)) return;
    auto tip = [=](Object& holder) -> Widget& {
      return ItemInfoBubble::Make(holder, ItemData::GetItemData(itemId), first, best, false);
    };
    Bubble::Set(view->object(), tip, Bubble::UntilBackKey, Bubble::Up_HorizontalAuto, {0, 87});
  });
}

/// The button that leads from a boss back to where its item was wanted. None: that screen comes back by itself.
std::function<void()> WayBack(GameState from, BossPtr earlierBoss) {
  if (from == GameState::BossPreview) return [earlierBoss] { UIExploration::ShowBossForRaidForItems(earlierBoss); };
  if (from != GameState::CardInfo) return nullptr;
  Ref<UIBigCardInfo> info = PanelOf<UIBigCardInfo>();
  // The card and the opener are noted now, while the card screen still shows them; by the time of
  // the tap it may hold another card.
  return [info, card = info->currentSettings, opener = info->Opener()] {
    StateHistory::RemoveState(GameState::BossPreview);
    StateMachine::SetState(opener);
    info->Set(card);
    info->FollowCollection();
    info->OpenUpgradePanel(UpgradeKind::LEVELUP);
  };
}

}  // namespace

void UIExploration::ShowBossForRaidForItems(BossPtr boss) {
  Ref<UIBossPreview> preview = PanelOf<UIBossPreview>();
  // State and boss are read before the map opens, since the lines below change the state and the
  // next preview replaces m_data.
  GameState from = StateMachine::State();
  BossPtr earlier = preview->m_data;
  if (from == GameState::BossPreview && preview->IsActive() && boss && earlier && earlier->boss_id == boss->boss_id) {
    UIBossPreview::ShowBubbleAboutRaid();
    return;
  }
  std::function<void()> back = WayBack(from, earlier);
  Ref<UIExploration> map = Instance();
  map->Set();
  StateMachine::SetState(GameState::Exploration);
  Ref<IExplorationToken> token = map->GetExplorationToken(boss);
  if (!token) return;
  if (!BossIsAvailable(boss)) {
    return map->MoveToBoss(boss, [token] {
      Bubble::Set(token->object(), Loc::Get("Сначала победи всех предыдущих боссов"), 3, Bubble::UpLeft);
    });
  }
  // Taps stay blocked while the map scrolls, so each path through the callback below has to lift
  // the block.
  BlockScreen::SetBlock(true);
  map->MoveToBoss(boss, [=] {
    // OnFight queues nothing for a boss whose mark is on, hence the test for a pending request.
    // Squads queue under a different type and are left out of it.
    token->OnFight();
    // A boss that is finished for good has no preview.
    if (!boss->minion && !ActionManager::HasRequest("EXPLORATION_BOSS_IN")) return BlockScreen::SetBlock(false);
    UIBossPreview::ShowBubbleAboutRaid();
    // This must come after the change to Exploration above, because OnChangeState clears the back
    // button and the glow on that state.
    if (back) preview->SetFromItemState(back);
    else StateMachine::SetState(from);
    BlockScreen::SetBlockWhenCondition(false, [] { return !ActionManager::HasRequest("EXPLORATION_BOSS_IN"); });
  });
}

void UIBossPreview::OnCreated() {
  Hear(EventList::ChangeState, [this](GameState state) { OnChangeState(state); });
}

// The boss.

void UIBossPreview::Set(BossPtr data) {
  if (data) Set(SetDeck(*data), data);
}

// A card with a negative id is hidden and one with id 0 is skipped. The boss's card goes to the
// front, and all hidden ones share a single null at the end: ids 12, -1, 40 with boss card 40
// become 40, 12, null.
UIBossPreview::Deck UIBossPreview::SetDeck(const BossData& data) {
  Deck deck;
  bool hasHidden = false;
  for (const DataPool::CardDataShort& card : data.cards) {
    hasHidden |= card.id < 0;
    if (card.id <= 0) continue;
    deck.insert(card.id == data.boss_card_id ? deck.begin() : deck.end(),
                std::make_shared<DataPool::CardDataShort>(card.id, 0, card.level, card.evolution, card.quality, false));
  }
  if (hasHidden) deck.push_back(nullptr);
  return deck;
}

void UIBossPreview::Set(Deck enemyDeck, BossPtr data) {
  m_data = std::move(data);
  UIExploration::boss_current = m_data->boss_id;  // the way back from a raid may show another one than was tapped
  enemy_cards = std::move(enemyDeck);
  SetStars(m_data->stars);
  stars_object->SetActive(!m_data->minion);
  boss_name->SetText(m_data->minion ? Loc::Get("Вражеский отряд") : m_data->name);
  hint_sign->SetActive(!m_data->hint.empty());
  hint_text->SetText(m_data->hint);
  std::string helpers;
  for (const DataPool::CardDataShort& card : m_data->helpers)
    helpers += Format("[card={0},{1},{2},{3},scale=84][br]", card.id, card.level, card.evolution, card.quality);
  hint_cards->GenerateLabelObjects(helpers);
  ShowRaidButton();
  int face = m_data->boss_card_id;
  // Without a boss card the first known member lends its face; front() is null when all are
  // hidden.
  if (face == 0 && !enemy_cards.empty() && enemy_cards.front()) face = enemy_cards.front()->id;
  boss_art->SetArt(ArtCollection::GetBigSprite(face));
  // boss_art is reused for the next boss, so the old animation has to go before another is
  // attached to it.
  if (animIdle) animIdle->object().Destroy();
  animIdle = AnimationIdleController::SetBaseCardIdleAnimation(boss_art->object(), face, {}, false, boss_art->Size().x);
  ShowDeck();
  SetItemList(m_data->items);
}

// Gold star i lights when the count exceeds i: 2 lights stars 0 and 1, while -1 lights none and
// hides the row.
void UIBossPreview::SetStars(int stars_count) {
  stars_object->SetActive(stars_count >= 0 && UIExploration::chapter_index_current != 0);
  for (int i = 0; i < std::ssize(stars_gold); ++i) stars_gold[i]->SetActive(stars_count > i);
}

void UIBossPreview::ShowRaidButton() {
  constexpr Color kRaidButtonColors[] = {Color{}, Color::Hex(0xa9b4d8)};
  bool isRunning = UIRaid::raidData.IsRun();
  raidButton->SetActive(!m_data->minion && m_data->stars >= 1 &&
                        !TutorialMenuBlocker::IsBlocked(TutorialMenuBlocker::Raid));
  buttonFight->object().position.y = raidButton->object().IsActive() ? -290 : -334;
  raidButton->color = kRaidButtonColors[isRunning];
  raidButtonLabel->SetText(isRunning ? Loc::Get("Идет Набег") : Loc::Get("В Набег"));
  raidButtonClock->SetActive(isRunning);
}

void UIBossPreview::ShowDeck() {
  auto shown = std::min(enemy_cards.size(), cards_icons.size());
  // Each icon short of four moves the row 50 to the right, which keeps it centred: four give 0,
  // two give 100.
  icons_container->position.x = 200 - 50 * static_cast<float>(shown);
  for (std::size_t i = 0; i < cards_icons.size(); ++i) {
    bool isKnown = i < shown && enemy_cards[i];
    cards_icons[i]->object().Parent()->SetActive(i < shown);
    cards_icons[i]->SetActive(isKnown);
    if (isKnown) cards_icons[i]->SetArt(ArtCollection::GetCardAvatar(enemy_cards[i]->id));
  }
}

// What it drops.

void UIBossPreview::SetItemList(const std::vector<int>& list) {
  // Views are made once and reused. A shorter list later only hides the surplus, so itemList can
  // be longer than the row on screen.
  while (itemList.size() < list.size()) {
    UIItem& view = UISharedPrefabs::ItemPrefab.Make<UIItem>(*itemsContainer);
    view.object().position = {110 * static_cast<float>(itemList.size()), 0};
    view.object().scale = {0.65f, 0.65f};
    view.art->object().position = {};  // no number stands below it
    view.SetOnClickAction([view = Ref(view)](const ItemData::ShortData& item) { ShowItemTip(view, item.id); });
    itemList.emplace_back(view);
    view.object().name = "item" + std::to_string(itemList.size());
  }
  for (std::size_t i = 0; i < itemList.size(); ++i) {
    itemList[i]->SetActive(i < list.size());
    if (i >= list.size()) continue;
    itemList[i]->Set(ItemOf(list[i]));
    itemList[i]->count->SetActive(false);
  }
  // Centres the row, with 55 for each item short of four: two give 110, five give -55. std::ssize
  // keeps the subtraction signed.
  itemsContainer->position = {55 * static_cast<float>(4 - std::ssize(list)), 0};
}

Ref<UIItem> UIBossPreview::SetLastItem(int itemId) {
  if (itemList.empty()) return nullptr;
  itemList.back()->Set(ItemOf(itemId));
  return itemList.back();
}

// Hidden views keep the item of an earlier, longer list, so an inactive one must not count as a
// match.
Ref<UIItem> UIBossPreview::GetResourceItem(int id) const {
  for (const Ref<UIItem>& view : itemList)
    if (view->object().IsActive() && view->Current_data->id == id) return view;
  return nullptr;
}

// Coming from an item.

void UIBossPreview::SetFromItemState(std::function<void()> backAction) {
  currentState = ScreenStates::fromItemToBoss;
  SetRaidButtonGlow(true);
  SetBackButton(std::move(backAction));
}

void UIBossPreview::SetRaidButtonGlow(bool state) { raidButtonGlow->SetActive(state && !UIRaid::raidData.IsRun()); }

void UIBossPreview::SetBackButton(std::function<void()> action) {
  backButton->SetActive(action != nullptr);
  backButton->onTap.Set(std::move(action));
}

void UIBossPreview::OnChangeState(GameState state) {
  // These three keep the way back and the glow; entering any other state ends the visit that began
  // at an item.
  if (state == GameState::BossPreview || state == GameState::RaidSquad || state == GameState::ItemDetailed) return;
  currentState = ScreenStates::none;
  SetRaidButtonGlow(false);
  SetBackButton(nullptr);
}

Routine UIBossPreview::ShowBubbleAboutRaid() {
  // A boss that is finished for good has no preview: the hint must not wait for the next boss's.
  while (!ShownPanelOf<UIBossPreview>() && ActionManager::HasRequest("EXPLORATION_BOSS_IN")) co_await NextFrame();
  Label& label = *PanelOf<UIBossPreview>()->raidButtonLabel;
  // The raid button is hidden for squads, for bosses without a star and while the tutorial blocks
  // raids; then there is nothing to point at.
  if (!label.object().IsActiveInScene()) co_return;
  Vec2 offset{static_cast<float>(-(label.Width() / 2) - 8), static_cast<float>(label.Height() / 2 - 8)};
  Bubble::Set(label, Loc::Get("Отправляйтесь в Набег, чтобы добывать необходимые вещи"), 15, Bubble::UpLeft, offset);
}

// Buttons.

void UIBossPreview::GoToButtle() {
  AudioManager::Play(AudioList::ActionClick);
  constexpr const char* kFilter = "BOSS_FIGHT_STARTING";
  if (ActionManager::HasRequest(kFilter)) return;  // this one would be dropped, and nothing would end its block
  BlockScreen::SetBlock(true);
  Queue(kFilter, [] { RequestOf<FightPvPRequest>()->SendBotJoin(UIExploration::boss_current); });
}

void UIBossPreview::TakeRewards() {
  PlayClick();
  Queue(RequestTypes::FightWaitBotJoin, UIExploration::boss_current);
}

void UIBossPreview::OnRaid() {
  if (UIRaid::raidData.IsRun()) UIRaid::OpenOverMap();
  else UIRaidSquad::Open(m_data);
}

void UIBossPreview::ShowEnemy(int slot) {
  // Decks can be shorter than the four slots that can be tapped, and an entry can be null, so both
  // are tested before a card is opened.
  if (slot >= std::ssize(enemy_cards)) return;
  if (enemy_cards[slot]) PanelOf<UIBigCardInfo>()->Set(enemy_cards[slot], SmallCard::OnClickActions::none, false);
  else if (slot == 3)
    Bubble::Set(*cards_icons[slot]->object().Parent(), Loc::Get("Неизвестный враг"), 5, Bubble::UpLeft);
}

void UIBossPreview::OnClose() {
  PlayClose();
  StateMachine::SetState(GameState::Exploration);
}

void UIBossPreview::OnInfo() { Taps::Help("information_autoFight", "СПРАВКА_АВТОБОЙ", HelpData::autofightInfoServer); }
