/*
 * Presents reward cards that come face down, turn over and can be picked or swapped. TurningCard
 * supplies the shared turn, which changes what the card shows while it is edge-on; the choice and
 * replacement cards add labels and buttons to it. UIChooseCard puts up to three cells in a row and
 * passes larger sets to the scrolling grid, whose cells skip flight and turn. Cells are pooled, so
 * Set must come before Show, and Show runs to the current count, not to the pool's size. A pick
 * reaches the caller through OnCardPicked.
 */
#include "reward/widgets/CardChoice.h"

#include "base/SafeMath.h"
#include "data/ArtCollection.h"
#include "data/Player.h"
#include "reward/widgets/RewardSplashes.h"
#include "reward/widgets/RewardStage.h"
#include "reward/widgets/TokenPool.h"
#include "reward/widgets/UICardBase.h"
#include "reward/widgets/UIRewardChest.h"
#include "reward/widgets/UIRewardTopTape.h"
#include "shell/AudioManager.h"
#include "shell/Log.h"
#include "shop/sections/CardLevelProgressor.h"
#include "text/Loc.h"
#include "ui/toolkit/effects/MaterialsCollection.h"

namespace {

constexpr int kChoiceDepth = 47;
constexpr float kChoiceRowHeight = 166;

/// For views that stand `step` apart around the middle.
float CentredPlace(std::size_t index, std::size_t count, float step) {
  // Subtracting half of count - 1 puts the middle of the row at 0: three places 200 apart are
  // -200, 0 and 200, two places 250 apart are -125 and 125. The count must be at least 1, as count
  // - 1 is unsigned and would wrap at 0.
  return step * (static_cast<float>(index) - static_cast<float>(count - 1) / 2);
}

}  // namespace

void TurningCard::Fill(DataPool::Card record) {
  my_card->ChangeDepth(kChoiceDepth);
  my_card->Set(std::move(record), false, true, true, false);
  card_back->SetArt(ArtCollection::GetCardBackHD(Player::activeCardBackId));
}

void TurningCard::ShowFace(bool isFaceUp) {
  my_card->SetActive(isFaceUp);
  card_back->SetActive(!isFaceUp);
}

void TurningCard::LieDown() {
  // A routine stopped in the middle of Turn can't lower this flag, so the reset does.
  animation_in_process = false;
  ShowFace(false);
  SetActive(false);
  // Turn runs this tween forth and back, so each way gets half of the time: a show_duration of 1
  // gives 0.5 s to narrow and 0.5 s to widen, and the turn lasts as long as a flight of the full
  // duration.
  card_scale_tween->duration = show_duration / 2;
  card_scale_tween->ToStart();
  card_alpha_tween->ToStart();
}

// The card narrows to its edge, the callback changes it while nothing of it can be seen, and the
// same tween run backward widens it again. animation_in_process stays up for the whole turn.
Task<> TurningCard::Turn(std::function<void()> atTheEdge) {
  animation_in_process = true;
  card_scale_tween->Restart();
  while (card_scale_tween->Factor() != 1) co_await NextFrame();
  atTheEdge();
  card_scale_tween->Restart(false);
  co_await Seconds{card_scale_tween->duration};
  animation_in_process = false;
}

void TurningCard::Fade(bool fast) {
  fast ? card_alpha_tween->ToEnd() : card_alpha_tween->Restart();
  my_card->HideIdleAnimation();
}

// One card to choose --------------------------------------------------------------------------------------------------

void UIChooseCard_Card::Set(CardPtr data, OnCardPicked onChoose, float scale) {
  my_data = std::move(data);
  OnCardChoose = std::move(onChoose);
  // SetStartState moves the object to the start of its flight, so the place that the caller gave
  // must be saved first.
  target_position = object().position;
  btn_choose->choice = std::to_string(my_data->id);
  exp_label->SetText(GainInWords("0 опыта", my_data->new_exp));
  body->scale = {scale, scale};
  Fill(my_data->GetCardDataShort());
  SetStartState();
}

void UIChooseCard_Card::SetStartState() {
  LieDown();
  btn_choose->SetActive(false);
  my_card->on_click = SmallCard::OnClickActions::null_action;
  exp_label_alpha->ToStart();
  TweenPosition& flight = object().GetOrAdd<TweenPosition>();
  Ref<RewardStage> stage = object().GetAbove<RewardStage>();
  // The chest's place is lowered by the row height, so a chest at y 0 gives a start at y -166.
  // Without a stage above, both ends are the same and the card turns where it stands.
  flight.from = stage ? stage->chest->object().position - Vec2{0, kChoiceRowHeight} : target_position;
  flight.to = target_position;
  flight.duration = show_duration;
  flight.ToStart();
}

void UIChooseCard_Card::ShowCard() {
  SetActive(true);
  ShowProcess();
}

Routine UIChooseCard_Card::ShowProcess() {
  object().Get<TweenPosition>()->Restart();
  co_await Turn([this] { ShowFace(true); });
  if (my_data->new_exp > 0) exp_label_alpha->Restart();  // a free upgrade brings none
  Offer();
}

void UIChooseCard_Card::Offer() {
  btn_choose->SetActive(true);
  my_card->on_click = SmallCard::OnClickActions::none;  // a tap on the card itself tells about it
}

void UIChooseCard_Card::ShowInPlace() {
  // Grid cells skip the flight: the tween jumps to its end, the place saved in Set. SetStartState
  // must have run before, as it adds the tween.
  object().Get<TweenPosition>()->ToEnd();
  ShowFace(true);
  Offer();
  SetActive(true);
}

void UIChooseCard_Card::OnCard() {
  PlayClick();
  // The copy keeps the function alive while it runs, even if the callback calls Set on this cell
  // and so replaces OnCardChoose. An empty one is skipped.
  if (OnCardPicked choose = OnCardChoose) choose(my_data);
}

void UIChooseCard_Card::HideCard(bool fast) {
  // Stops a ShowProcess under way, which would otherwise bring the button back after this.
  StopRoutines();
  Fade(fast);
  btn_choose->SetActive(false);
}

// The grid ------------------------------------------------------------------------------------------------------------

void UIRewardCardSelector::Set(const RewardCards& drop_cards, const OnCardPicked& OnCardChoose) {
  constexpr Vec2 kCellScale{0.78f, 0.78f};  // so that card and button fit into a row
  // Titles of the last set are dropped here, so SetSplashTitle has to come after Set and before
  // Show, as in UIChooseCard::Show.
  SetSplashTitle("", "");
  Ref<RewardStage> stage = object().GetAbove<RewardStage>();
  splash = stage ? stage->selectCard_splash : nullptr;
  splash_holder->SetActive(static_cast<bool>(splash));
  list_root->position = {-200, splash ? static_cast<float>(-120 - splash_holder->Height() / 2) : 0};
  if (splash) {
    splash->GetObject().SetParent(splash_holder->object(), false);
    splash->GetObject().position = {};
    splash->GetObject().SetActive(true);
  }
  for (const Ref<UIChooseCard_Card>& cell : card_instances) cell->SetActive(false);
  for (std::size_t i = 0; i < drop_cards.size(); ++i) {
    UIChooseCard_Card& cell = Pooled(card_instances, i, *list_root, "choice");
    cell.object().position = ThreeColumnPlace(i, static_cast<float>(width), static_cast<float>(height));
    cell.object().scale = kCellScale;
    InitCard(drop_cards[i], cell, OnCardChoose);
  }
}

void UIRewardCardSelector::InitCard(CardPtr reward_card, UIChooseCard_Card& card, OnCardPicked OnCardChoose) {
  card.Set(std::move(reward_card), std::move(OnCardChoose), 1.1f);
  card.ShowInPlace();
}

void UIRewardCardSelector::SetSplashTitle(std::string title, std::string subTitle) {
  customSplashTitle = std::move(title);
  customSplashSubTitle = std::move(subTitle);
}

void UIRewardCardSelector::Show() {
  SetActive(true);
  if (splash) splash->Show(customSplashTitle, customSplashSubTitle);
  scroll->Reset();
}

// The panel -----------------------------------------------------------------------------------------------------------

void UIChooseCard::Set(const RewardCards& list, const OnCardPicked& OnCardChoose) {
  cards_count = list.size();
  SetCards(list, OnCardChoose);
}

void UIChooseCard::SetCards(const RewardCards& list, const OnCardPicked& OnCardChoose) {
  // A pick from the last set may have left cells grey.
  WaitFor(nullptr);
  card_selector->SetActive(false);
  for (const Ref<UIChooseCard_Card>& cell : cards_list) cell->SetActive(false);
  if (cards_count > kMostInARow) return card_selector->Set(list, OnCardChoose);
  for (std::size_t i = 0; i < cards_count; ++i) {
    UIChooseCard_Card& cell = Pooled(cards_list, i, *row, "choice");
    // The place must be set before cell.Set, which saves it as the target of the flight.
    cell.object().position = {CentredPlace(i, cards_count, cards_count == 2 ? 250 : 200), 0};
    cell.Set(list[i], OnCardChoose, cards_count == 1 ? 1.5f : 1.1f);
  }
}

void UIChooseCard::Show(std::string title, std::string subTitle) {
  SetActive(true);
  if (cards_count > kMostInARow) {
    // The texts are stored now because the grid opens only 0.2 s later, in ShowGridSoon.
    card_selector->SetSplashTitle(std::move(title), std::move(subTitle));
    ShowGridSoon();
    return;
  }
  if (title.empty()) title = Loc::Get("Карта получит опыт");
  if (subTitle.empty()) subTitle = Loc::Get("Выберите карту");
  object().GetAbove<RewardStage>()->top_tape->Show_Custom(title, cards_count > 1 ? subTitle : "");
  for (std::size_t i = 0; i < cards_count; ++i) cards_list[i]->ShowCard();
}

Routine UIChooseCard::ShowGridSoon() {
  co_await Seconds{0.2};
  card_selector->Show();
}

void UIChooseCard::Hide() {
  // Without this, a grid still waiting in ShowGridSoon would appear after the panel was hidden.
  StopRoutines();
  for (const Ref<UIChooseCard_Card>& cell : cards_list) cell->HideCard(true);
  card_selector->SetActive(false);
}

// Cards are compared by pointer, so the pick must be the same object that was given to Set, not an
// equal copy.
void UIChooseCard::WaitFor(const CardPtr& pick) {
  for (const auto& cells : {cards_list, card_selector->Cells()})
    for (const Ref<UIChooseCard_Card>& cell : cells)
      MaterialsCollection::SetAvailable(cell->object(), !pick || cell->my_data == pick);
}

Ref<Object> UIChooseCard::GetCardObject(const CardPtr& card) const {
  for (const Ref<UIChooseCard_Card>& cell : cards_list)
    if (cell->my_data == card) return cell->object();
  return nullptr;
}

// Cards to swap -------------------------------------------------------------------------------------------------------

void UIRewardReplacements_Card::Set(RewardChoose data, OnCardPicked onChoose) {
  choose_data = std::move(data);
  choose_index = 0;
  OnCardChoose = std::move(onChoose);
  // The first card stands with its gain already added: 100 before and 20 new show as 120. A card
  // swapped in starts at 100 instead, and ReplaceProcess plays it up to 120. GetCurrent uses at,
  // so an empty set throws here.
  FillWith(SafeAdd(GetCurrent()->exp_before, GetCurrent()->new_exp));
  SetStartState();
}

void UIRewardReplacements_Card::FillWith(int exp) {
  const RewardCard& card = *GetCurrent();
  auto record = std::make_shared<DataPool::CardDataShort>(card.id, exp, card.level, card.isGold);
  record->new_exp = card.new_exp;
  Fill(std::move(record));
}

void UIRewardReplacements_Card::SetStartState() {
  LieDown();
  Log::Write("scale duration = {0}", card_scale_tween->duration);
  button_replace->SetActive(false);
  exp_label_scale->ToStart();
}

void UIRewardReplacements_Card::ShowCard() {
  SetActive(true);
  ShowProcess();
}

Routine UIRewardReplacements_Card::ShowProcess() {
  co_await Turn([this] { ShowFace(true); });
  button_replace->SetActive(CanReplace());
}

void UIRewardReplacements_Card::OnReplace() {
  PlayClick();
  ReplaceCard();
}

void UIRewardReplacements_Card::ReplaceCard() {
  if (!CanReplace()) return;
  // The index moves before the routine starts, so GetCurrent gives the next card there. With three
  // cards it goes 0, 1, 2, and at 2 CanReplace is false, as 3 < 3 fails.
  ++choose_index;
  SetActive(true);
  ReplaceProcess();
}

Routine UIRewardReplacements_Card::ReplaceProcess() {
  const CardPtr card = GetCurrent();
  exp_label_scale->ToStart();
  button_replace->SetActive(false);
  co_await Turn([this] { FillWith(GetCurrent()->exp_before); });
  bool isSilver = card->silver >= 1;
  exp_label->SetText(isSilver ? GainInWords("0 серебра", card->silver) : GainInWords("0 опыта", card->new_exp));
  exp_label->SetWidth(isSilver ? 175 : 145);
  exp_label_scale->object().position = isSilver && !CanReplace() ? button_replace->position : Vec2{0, -60};
  exp_label_scale->Restart();
  button_replace->SetActive(CanReplace());
  object().GetOrAdd<CardLevelProgressor>().Play(my_card, card->exp_before, SafeAdd(card->exp_before, card->new_exp),
                                                nullptr, false);
}

void UIRewardReplacements_Card::OnCard() {
  if (OnCardChoose) OnCardChoose(GetCurrent());
}

void UIRewardReplacements::Set(const std::vector<RewardChoose>& cards, const OnCardPicked& OnCardChoose) {
  count = cards.size();
  for (const Ref<UIRewardReplacements_Card>& token : tokens) token->SetActive(false);
  for (std::size_t i = 0; i < count; ++i) {
    UIRewardReplacements_Card& token = Pooled(tokens, i, object(), "swap");
    token.object().position = {CentredPlace(i, count, 200), kChoiceRowHeight};
    token.Set(cards[i], OnCardChoose);
  }
}

void UIRewardReplacements::Show() {
  SetActive(true);
  for (std::size_t i = 0; i < count; ++i) tokens[i]->ShowCard();
}

void UIRewardReplacements::CompleteChoose() {
  // Tokens past count are left from a longer set and must not reach the callback.
  for (std::size_t i = 0; i < count; ++i) tokens[i]->OnCard();
}
