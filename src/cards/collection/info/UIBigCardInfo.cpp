/*
 * Runs the screen around the big card: it shows a card with its neighbours, leafs through them,
 * and leads to the upgrades and back to the opener. `Set` is the centre of it, and both opening
 * and leafing go through it. The three cards of `side_cards` are previous, current and next, are
 * made once and then get new records. `currentSettings`, `card_data_short` and
 * `current_cards_list` must agree on the shown card, which is why `ActualizeCard` replaces its
 * record in all three. `OnClose` is the common way out, for taps as well as for a finished level
 * up.
 */
#include "cards/collection/info/UIBigCardInfo.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "app/hud/CommonPanelHeader.h"
#include "base/Format.h"
#include "cards/collection/CollectionRequest.h"
#include "cards/collection/screen/UICardColl.h"
#include "cards/upgrades/UpgradeRequests.h"
#include "cards/upgrades/panel/UICardInfoUpgradeBase.h"
#include "cards/upgrades/panel/UICardInfoUpgradeButtons.h"
#include "cards/upgrades/results/UpgradeResults.h"
#include "competitions/championship/rewards/UIChampionshipMainReward.h"
#include "data/CardDataCollection.h"
#include "data/Player.h"
#include "engine/layout/Layout.h"
#include "engine/widgets/Touch.h"
#include "fight/screen/table/AnimationFightTimer.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "text/Times.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/HelpData.h"
#include "ui/toolkit/effects/AnimationCurvesCollection.h"
#include "ui/toolkit/hints/Bubble.h"

LAYOUT_COMPONENT(CardInfoSwype)

namespace {

constexpr std::array<Vec2, 3> kCardPlaces{{{-490, 90}, {0, 90}, {490, 90}}};
constexpr int kHeaderAboveCard = 68;

void ExplainStat(const Ref<Label>& stat, const char* name, const std::string& meaning, Bubble::BubbleDir side,
                 float x) {
  Bubble::Set(stat, Loc::Get(name) + "\n" + meaning, 5, side, {x, 10});
}

}  // namespace

void UIBigCardInfo::OnEnabled() {
  // The cards may exist already, because `Set` asks for the current one before it opens the
  // screen.
  if (side_cards.empty()) MakeCards();
  AudioManager::Play(AudioList::WindowOpen);
  if (StateHistory::HasState(GameState::Collection)) {  // also after the settings, or the shop
    CommonPanelHeader::ServeOver(*this, kHeaderAboveCard);
    CommonPanelHeader::ServeShort(*this);
  }
  // A panel left open by the last visit must not show over the new card.
  upgradePanel->Clear(true);
  upgradeStats->Hide();
  HearWhileShown(AnimationFightTimer::OnTick, [this](int milliseconds) { UpdateTimer(milliseconds); });
}

// The action belongs to one visit; if it stayed, closing the next card would run it again.
void UIBigCardInfo::OnDisabled() { OnActionButtonClick = nullptr; }

void UIBigCardInfo::Show(const DataPool::CardDataShort& card) {
  PanelOf<UIBigCardInfo>()->Set(std::make_shared<DataPool::CardDataShort>(card), Action::none, false);
}

void UIBigCardInfo::Set(DataPool::Card data, Action action, bool showed_exp,
                        std::vector<DataPool::Card> collection_around) {
  Set(Settings{std::move(data), action, showed_exp, std::move(collection_around)});
}

// Fields such as `button_action` come first because the cards read them from this screen while
// they are being filled. The state is opened before the widgets are set, so what `OnEnabled`
// clears can't undo the work below it.
void UIBigCardInfo::Set(Settings settings) {
  currentSettings = std::move(settings);
  card_data_short = currentSettings.data;
  button_action = currentSettings.action;
  form_with_exp = currentSettings.showedExp;
  // Done before the event, so that a custom button added by a listener isn't hidden again.
  ResetObjects();
  OnCardSet.Raise();
  current_cards_list = currentSettings.collectionAround;
  have_other_cards = current_cards_list.size() > 1;
  BigCard& card = GetCurrentCard();
  StateMachine::OpenOver(Player::inFight ? GameState::CardInfoFromFight : GameState::CardInfo);

  side_scroll_buttons->SetActive(have_other_cards);
  // A single card, or an empty list, leaves just the middle one visible.
  for (const Ref<BigCard>& one : side_cards) one->SetActive(have_other_cards || one.get() == &card);
  if (have_other_cards) SetSideCards();
  card.Set(currentSettings);
  underTape->Reset();
  if (currentSettings.freeUpgrade) {
    // While a free upgrade is chosen the card stands raised with its scroll closed, and the tape
    // plays instead.
    card.descriptionScroll->Reset(true);
    underTape->Play();
  } else {
    card.descriptionScroll->Play(true, true);
  }
  // Played backwards, the tween fades the buttons in.
  card.controls_tween->Restart(false);

  upgradeButtons->SetActive(CanUpgrade());
  if (CanUpgrade()) upgradeButtons->Set(card_data_short, &currentSettings);
  unassembledCardInfo->SetActive(currentSettings.unassembledCard.has_value());
  SendLookAtNewCard(card_data_short);
  SetWithTimer(false);
  ModerButton->SetActive(Player::CheckRights());
}

BigCard& UIBigCardInfo::GetCurrentCard() {
  // Callers may come before the screen was ever enabled.
  if (side_cards.empty()) MakeCards();
  return *side_cards[1];
}

void UIBigCardInfo::MakeCards() {
  for (Vec2 place : kCardPlaces) {
    BigCard& card = BigCard::Make(cards_root_tween->object());
    card.object().name = place.x < 0 ? "previous" : place.x > 0 ? "next" : "card";
    card.object().position = place;
    // Place and scale come before `UpdateCardTweenPosition`, which takes the card's x as that of
    // the whole rise.
    card.object().scale = {0.8f, 0.8f};
    card.descriptionScroll->UpdateCardTweenPosition();
    // The controls start faded out, and the side cards have theirs switched off, since the buttons
    // act on the middle card.
    card.controls_tween->ToEnd();
    card.controls_tween->SetActive(place.x == 0);
    side_cards.emplace_back(card);
  }
}

// Finds the shown card in the list by its id and sets the ones before and after it. A card that
// isn't in the list leaves the sides as they were.
void UIBigCardInfo::SetSideCards() {
  auto shown = std::ranges::find_if(current_cards_list, [&](const auto& card) { return card->id == GetCardID(); });
  if (shown == current_cards_list.end()) return;
  std::size_t count = current_cards_list.size(), index = shown - current_cards_list.begin();
  // One step back is written as `count - 1`, because the index is unsigned. Of 5 cards with index
  // 0 the previous is (0 + 4) % 5 = 4 and the next is 1, so the list runs in a circle. With 2
  // cards both sides show the same one.
  for (auto [side, step] : {std::pair(0, count - 1), {2, 1}}) {
    side_cards[side]->Set(current_cards_list[(index + step) % count], button_action, form_with_exp);
    side_cards[side]->descriptionScroll->Reset(false);
  }
}

void UIBigCardInfo::SendLookAtNewCard(const DataPool::Card& data) {
  if (!data->is_new) return;
  Queue(Format("LOOK_AT_NEW_CARD_COLLECTION{0}", data->id), &CollectionRequest::SendLookAtNewCard, data->id);
  UICardColl::inst()->RemoveNewCardMark(data);
}

// `direction` is -1 for the previous card and 1 for the next. The neighbour isn't moved: the
// middle card takes its record, and the root is shifted so that the change can't be seen, then
// slides back.
void UIBigCardInfo::ChangeCard(int direction) {
  TweenPosition& slide = *cards_root_tween;
  // In the first half of a slide the call just hurries that slide along and doesn't change the
  // card.
  if (slide.Factor() > 0 && slide.Factor() < 0.5f) {
    slide.duration = 0.2f;
    return;
  }
  // A copy of the pointer, since `Set` gives the side cards new records.
  DataPool::Card neighbour = side_cards[direction + 1]->card_data_short;
  if (!neighbour) return;
  AudioManager::Play(AudioList::WindowOpen);
  Set(neighbour, button_action, form_with_exp, current_cards_list);
  // For the next card the root jumps by 490, so the middle card appears where the neighbour stood
  // and glides to 0. Adding, instead of assigning, keeps what is left of a slide past its half.
  slide.object().position.x += kCardPlaces[direction + 1].x;
  TweenPosition::Begin(slide.object(), 0.5f, {}).curve = AnimationCurvesCollection::FastToSlow();
  // With direction 1 this is index 0, which now holds the card just left; its scroll rolls up as
  // it moves away.
  side_cards[1 - direction]->descriptionScroll->Play(false, true);
  upgradeStats->Hide();
  if (upgradePanel->OpenedType != UpgradeKind::NONE) upgradePanel->Hide();
  Bubble::Close();
}

// Each kind of upgrade has its own request, queued under the kind's filter. The settings go along,
// so the receiver knows of a free upgrade.
void UIBigCardInfo::OpenUpgradePanel(UpgradeKind type) {
  if (type == UpgradeKind::NONE) return;
  const char* filter = TraitsOf(type).offerFilter;
  if (type == UpgradeKind::LEVELUP)
    return Queue(filter, &LevelUpRequest::SendGetCardUpgradeItems, GetCardID(), currentSettings);
  // Right after an upgrade the screen still holds the record from before it.
  DataPool::Card owned = DataPool::MyCards.GetCard(GetCardID());
  DataPool::Card card = owned ? owned : card_data_short;
  if (type == UpgradeKind::EVOLUTION) Queue(filter, &EvolutionUpRequest::Send, card, currentSettings);
  else Queue(filter, &QualityUpRequest::SendGetCardUpgradeGems, card, currentSettings);
}

// Plays the level up without the big cards behind it. As `AutoCloseAfterLevelUp` is set,
// `OnLevelUpComplete` then closes the screen.
void UIBigCardInfo::OnlyLevelUp(const DataPool::Card& data) {
  ClearScreen();
  StateMachine::SetState(GameState::CardInfo);
  ui_card_level_up->Show(data);
  AutoCloseAfterLevelUp = true;
}

// Reads the shown card again from the player's collection. Nothing happens for a card that the
// player doesn't own.
void UIBigCardInfo::ActualizeCard() {
  DataPool::Card owned = DataPool::MyCards.GetCard(GetCardID());
  if (side_cards.empty() || !owned) return;
  card_data_short = currentSettings.data = owned;
  GetCurrentCard().Set(owned, button_action, form_with_exp);
  if (upgradeButtons->object().IsActive()) upgradeButtons->Set(owned, nullptr);
  auto listed = std::ranges::find_if(current_cards_list, [&](const auto& card) { return card->id == owned->id; });
  // The list gets the new record too, or leafing away and back would show the old one.
  if (listed != current_cards_list.end()) *listed = owned;
}

void UIBigCardInfo::FollowCollection() {
  if (!CanUpgrade() || currentSettings.freeUpgrade) return;  // a free one has its own record
  for (DataPool::Card& card : current_cards_list)
    if (DataPool::Card owned = DataPool::MyCards.GetCard(card->id)) card = owned;
  ActualizeCard();
  // After the list was renewed, because the side cards are filled from it.
  if (have_other_cards) SetSideCards();
}

void UIBigCardInfo::UpdateDescriptionScroll(bool visible) {
  if (!side_cards.empty()) GetCurrentCard().descriptionScroll->SetScroll(visible);
}

void UIBigCardInfo::SetCustomButton(const std::string& text, std::function<void()> action) {
  customButtonLabel->SetText(text);
  customButton->onTap.Set(std::move(action));
  customButton->SetActive(true);
}

void UIBigCardInfo::ResetObjects() {
  otherGiverName->SetActive(false);
  customButton->SetActive(false);
}

void UIBigCardInfo::UpdateTimer(int milliseconds) {
  if (!WithTimer()) return;
  // Part seconds are dropped and a time below zero counts as zero: 1999 shows 1 second and -500
  // shows 0.
  chooseTimerLabel->SetText(Format(Loc::Get("До конца хода осталось: 0"),
                                   StringTools::SecondsToCooldownTwoFullWord(std::max(0, milliseconds / 1000))));
}

void UIBigCardInfo::OnBtnAction() {
  switch (button_action) {
    case Action::choose: UICardColl::inst()->OnCardPickChoice(card_data_short); return OnClose();
    case Action::change: UICardColl::inst()->SquadCard_Add(card_data_short->position); return OnClose();
    case Action::reward: return OnClose();
    case Action::reward_level:
      // The action is kept for `OnClose`, which runs it when the animation is over and the screen
      // closes itself.
      OnActionButtonClick = PanelOf<UIChampionshipMainReward>()->card_level_reward->OnComplete;
      AutoCloseAfterLevelUp = true;
      return GetCurrentCard().LevelUpAnimation(card_data_short->level);
    default: return;
  }
}

void UIBigCardInfo::OnClose() {
  // While cards move or the level up is on, closing is refused and nothing is changed, so the
  // caller has to try again later.
  if (is_moving_cards || ui_card_level_up->IsActive()) return;
  AutoCloseAfterLevelUp = false;
  PlayClose();
  // Held as a copy, because the action may close this screen, and `OnDisabled` empties the field.
  if (auto action = OnActionButtonClick) {
    action();
    if (StateHistory::GetLastState() == GameState::ChampionshipEnter) return;  // the action has led on
  }
  StateMachine::CloseTo(Opener());
  // The flag is cleared as it is read, so one visit with a payment loads the collection once,
  // after the screen has closed.
  if (std::exchange(hasPaid, false)) Queue("COLLECTION_AFTER_UPGRADE", &CollectionRequest::Send, false, nullptr);
}

// The latest state that isn't the card screen itself or a detail opened from it, so that closing
// doesn't lead back into one of those.
GameState UIBigCardInfo::Opener() {
  using enum GameState;
  return StateHistory::GetLastStateExcept({CardInfoLevelUpTimer, CardUpgradeTimer, ItemGemDetailed,
                                           ItemConsumableDetailed, ItemConsumableSpeedUp, CardInfo, CardInfoFromFight});
}

void UIBigCardInfo::OnLevelUpComplete() {
  // The level up panel must be inactive by now, otherwise `OnClose` refuses and the screen stays.
  if (AutoCloseAfterLevelUp) OnClose();
}

void UIBigCardInfo::ClearScreen() {
  for (const Ref<BigCard>& card : side_cards) card->SetActive(false);
}

void UIBigCardInfo::OnDetails() { Queue("request_card_details", &CardInfoDetailedRequest::Send, GetCardID()); }

void UIBigCardInfo::OnInfo() { Taps::Help("information_card", "СПРАВКА_КАРТА", HelpData::cardInfoServer); }

void UIBigCardInfo::ClickOnHealth() {
  ExplainStat(GetCurrentCard().stat_health, "Здоровье", Loc::Get("Урон, при получении которого карта покидает бой"),
              Bubble::UpLeft, -23);
}

void UIBigCardInfo::ClickOnDamage() {
  ExplainStat(GetCurrentCard().stat_damage, "Атака", Loc::Get("Урон, наносимый противнику обычным ударом"),
              Bubble::UpRight, 27);
}

void UIBigCardInfo::ClickOnSkill() {
  ExplainStat(GetCurrentCard().stat_skill, "Умение", Loc::Get("Сила уникальной способности карты"), Bubble::UpRight,
              18);
}

void UIBigCardInfo::ClickOnLevel() {
  BigCard& card = GetCurrentCard();
  std::string meaning = Loc::Get("Чем выше уровень карты, тем она сильнее");
  // The shine already stands for enough experience, so the hint follows it and can't contradict
  // the card. The level named is the one that the card's whole experience reaches.
  bool canRise = card.shine_animation->IsActive();
  if (canRise)
    meaning += "\n" + Format(Loc::Get("Опыта хватит на улучшение карты до 0 уровня"),
                             CardDataCollection::CalculateLevel(card_data_short->exp));
  ExplainStat(card.level, "Уровень", meaning, Bubble::UpRight, canRise ? 36 : 26);
}

void UIBigCardInfo::Admin_OnLevelUp() { Queue(RequestTypes::Admin_CardLevelUp, GetCardID()); }
void UIBigCardInfo::Admin_OnLevelDown() { Queue(RequestTypes::Admin_CardLevelDown, GetCardID()); }

// A press stores the start and the release measures the way. 60 pixels to the left bring the next
// card and 60 to the right the previous one; 40 do nothing, and neither does a way that strays 250
// or more up or down.
void CardInfoSwype::OnPress(bool pressed) {
  constexpr float kShortestSwipe = 50, kSlant = 250;  // pixels
  if (pressed) start_touch_position = Touch::PlaceInPixels();
  Vec2 way = Touch::PlaceInPixels() - start_touch_position;
  if (pressed || !object().GetAbove<UIBigCardInfo>()->have_other_cards || std::abs(way.y) >= kSlant) return;
  if (way.x <= -kShortestSwipe) GetNextCard();
  else if (way.x >= kShortestSwipe) GetPrevCard();
}
