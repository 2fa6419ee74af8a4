/*
 * Lays out the cards on offer for training, sells a training, and plays a card's gain in
 * experience. Two sections share ShopCard: UIShopTrainingSection makes as many as it needs,
 * UIShopCards fills those it was given. A tap to buy goes through BuyTraining and OnBuyCheck to
 * SendTrainCard; Upgrade then finds the card by its id and animates it. The first section and the
 * cards hear the time from ShopUpdateTimer, the second section counts its own time_left.
 */
#include "shop/sections/Training.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Numbers.h"
#include "data/CardDataCollection.h"
#include "data/Lessons.h"
#include "data/PanelData.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "shop/ShopMainRequest.h"
#include "shop/screen/UIShop_v02.h"
#include "shop/sections/UIShopCardInfo.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/Times.h"
#include "ui/toolkit/hints/Bubble.h"
#include "ui/toolkit/widgets/UISharedPrefabs.h"

using namespace ShopTools;

namespace {

constexpr std::size_t kPlaces = 9;  // in three rows

void PlayTraining(const std::vector<Ref<ShopCard>>& offers, CardLevelProgressor& animation, int id, int oldExp,
                  int newExp, bool isBonusXP) {
  // Stops at the first visible card with this id. Hidden cards are passed over, since they still
  // hold the data of an earlier list.
  for (const Ref<ShopCard>& offer : offers)
    if (offer->object().IsActive() && offer->Upgrade(animation, id, oldExp, newExp, isBonusXP)) return;
}

std::string TimeToNewCards(int left) {
  using namespace StringTools;
  // Two units at most are shown: 3725 seconds give 1 hour and 2 minutes, 125 give 2 minutes and 5
  // seconds, and 45 give seconds alone.
  int hours = left / 3600 % 24, minutes = left / 60 % 60, seconds = left % 60;
  std::string inMinutes = Format("{0} {1}", minutes, GetProperNumeralString_MinutesAlternative(minutes));
  std::string inSeconds = Format("{0} {1}", seconds, GetProperNumeralString_SecondsAlternative(seconds));
  if (left >= 3600) return Format("{0} {1} {2}", hours, GetProperNumeralString_Hours(hours), inMinutes);
  return left < 60 ? inSeconds : inMinutes + " " + inSeconds;
}

}  // namespace

void BuyTraining(const TrainingInfo& offer, bool isLevelMax, const std::string& filter, Widget& button,
                 Vec2 hintOffset) {
  // A price of 0 or less means that there is no training today. The highest level is named first
  // if both reasons hold.
  if (isLevelMax || offer.price <= 0) {
    auto why = isLevelMax ? "Карта улучшена на максимум" : "Приходите завтра и сможете продолжить тренировку";
    return Bubble::Set(button, Loc::Get(why), 5, Bubble::Up_HorizontalAuto, hintOffset);
  }
  // The offer is copied, as the request is made later, in the queue's turn.
  OnBuyCheck(offer.price, offer.gold, filter, [offer](bool withGold) {
    // Read at sending time and capped at the price: with 300 silver for a price of 500, 300 are
    // sent and the offer's gold covers the rest; with 800, just 500.
    int silver = std::min(PanelData::current.silver, offer.price);
    RequestOf<ShopMainRequest>()->SendTrainCard(offer.key, withGold, false, withGold ? offer.gold : 0, silver);
  });
}

// One offer.

void ShopCard::OnEnabled() {
  HearWhileShown(ShopTimers::ShopUpdateTimer, [this](int seconds) { UpdateTimer(seconds); });
}

void ShopCard::Set(const TrainingInfo& data, int card_number) {
  // Has to come before SetBuyButtonText, which reads the former price from panel_data through
  // SalePrice.
  panel_data = data;
  card_num = card_number;
  my_card->show_lvlup_shine = false;
  my_card->Set(std::make_shared<DataPool::CardDataShort>(data.id, data.exp, data.level, data.evolution, data.quality,
                                                         data.isGold));
  my_card->my_button->SetActive(false);
  SetBuyButtonText(data.price, CardDataCollection::IsLevelMax(data.level));
}

void ShopCard::SetBuyButtonText(int priceValue, bool isLevelMax) {
  constexpr int kTooLongForOneLine = 100'000;
  // The former price alone decides: from 100 000 on, both prices go on a separate button with two
  // lines. A card of the highest level keeps the plain one.
  bool hasTwoLines = SalePrice() >= kTooLongForOneLine && !isLevelMax;
  buy_button->SetActive(!hasTwoLines);
  buy_button_sale->SetActive(hasTwoLines);
  ShowAsReduced(*buy_button, SalePrice() != 0 && !isLevelMax);
  std::string coin = Coin("SILVER", 32, 3);
  if (hasTwoLines) {
    price_label_sale->GenerateLabelObjects(Centered(coin + "[s]" + Grouped(SalePrice()) + "[/s]"));
    return price_label_2_sale->GenerateLabelObjects(Centered(coin + Grouped(priceValue)));
  }
  // With the highest level, or with neither a former nor a present price, the timer takes the
  // place of the price and the button turns grey.
  SetTrainingButton(!isLevelMax && (SalePrice() != 0 || priceValue > 0));
  price_label->GenerateLabelObjects(Centered(coin + Reduced(SalePrice(), priceValue)));
}

void ShopCard::SetTrainingButton(bool isActive) {
  price_label->SetActive(isActive);
  timer_label->SetActive(!isActive);
  SetGrey(*buy_button, !isActive);
}

bool ShopCard::Upgrade(CardLevelProgressor& animation, int id, int oldExp, int newExp, bool isBonusXP) {
  // The card has no data before its first Set.
  if (!my_card->card_data || my_card->card_data->id != id) return false;
  animation.showsNumber = true;
  animation.Play(my_card, oldExp, newExp, my_particles, isBonusXP);
  // Kept at once, so the card's data match the animation without waiting for a new Set.
  my_card->card_data->exp = newExp;
  return true;
}

void ShopCard::UpdateTimer(int timer) {
  // Writes only while the label is visible, and shows a negative time as zero.
  if (timer_label->IsActive()) timer_label->SetText(StringTools::SecondsToCooldownTwoShortWord(std::max(timer, 0)));
}

void ShopCard::OnBuy() {
  BuyTraining(panel_data, CardDataCollection::IsLevelMax(panel_data.level), "SHOP_UPGRADE_CARD", *buy_button, {0, -28});
}

void ShopCard::OnInfo() {
  PlayClick();
  // The state changes only if the window accepts the card.
  if (PanelOf<UIShopCardInfo>()->Set(panel_data, card_num)) StateMachine::SetState(GameState::ShopCardUpgrade);
}

// The shop's section.

void UIShopTrainingSection::OnEnabled() {
  HearWhileShown(ShopTimers::ShopUpdateTimer, [this](int seconds) { UpdateTimer(seconds); });
}

void UIShopTrainingSection::Set(ShopData::List<TrainingInfo>& cards) {
  std::vector<TrainingInfo> none;
  // A reference to the caller's own list, so the swap for the tutorial reorders the shop's data
  // too, and a card's number matches its place there. A missing list is treated as an empty one.
  std::vector<TrainingInfo>& offers = cards ? *cards : none;
  // Must come before the cards are filled, since the index gives both the place and the number.
  if (!Lessons::IsComplete(Lesson::CardExpBuy)) PlaceTutorialCardInThirdColumn(offers);
  int shown = static_cast<int>(std::min(offers.size(), kPlaces));
  InitCardTokens(shown);
  // Walks every card made so far, so those left from a longer list are hidden.
  for (int i = 0; i < std::ssize(cards_list); ++i) {
    cards_list[i]->SetActive(i < shown);
    if (i < shown) cards_list[i]->Set(offers[i], i);
  }

  // The text names one gain for all cards, taken from the first offer that has any, or 0 if none
  // has.
  auto useful = std::ranges::find_if(offers, [](const TrainingInfo& offer) { return offer.exp_new > 0; });
  std::string gain = Grouped(useful == offers.end() ? 0 : useful->exp_new);
  label_cards_bottom->SetText(offers.empty() ? "" : Format(Loc::Get("Каждая тренировка дает +0 опыта"), gain));
  // Rows beyond the first: 3 offers give 0, 4 give 1, and 7 or more give 2, which agrees with the
  // limit of nine places.
  int moreRows = offers.size() < 4 ? 0 : offers.size() < 7 ? 1 : 2;
  label_cards_bottom->object().position = {0, -475 - 310.f * moreRows};
  sizeWidget->SetHeight(600 + 330 * moreRows);
}

void UIShopTrainingSection::InitCardTokens(std::size_t card_count) {
  // The list only grows; cards are kept for later use. The size before push_back is the index of
  // the new card, while its name counts from 1.
  while (cards_list.size() < card_count) {
    Object& token = list_root->AddInactiveChild(Format("card{0}", cards_list.size() + 1));
    PlaceToken(token, static_cast<int>(cards_list.size()));
    cards_list.push_back(token.Add<ShopCard>());
  }
}

void UIShopTrainingSection::PlaceTutorialCardInThirdColumn(std::vector<TrainingInfo>& cards) {
  auto taught = std::ranges::find_if(cards, &TrainingInfo::tutorTrain);
  // Index 2 is the third column of the first row. With fewer than three cards nothing moves.
  if (taught != cards.end() && cards.size() > 2) std::swap(*taught, cards[2]);
}

void UIShopTrainingSection::PlaceToken(Object& token, int token_cur) {
  // Columns lie at -198, 0 and 198. Index 4 is column 1 of row 1: x = 198 - 198 = 0 and y = -289 -
  // 308 = -597.
  token.position = {token_cur % 3 * 198.f - 198, -289 - 308.f * (token_cur / 3)};
}

void UIShopTrainingSection::UpdateTimer(int time) {
  if (time <= 0) return label_cards_top->SetText("");
  label_cards_top->SetText(
      Format(Loc::Get("Новые карты через 0"), StringTools::SecondsToCooldownTwoFullWordAccusative2(time)));
}

void UIShopTrainingSection::Upgrade(int id, int oldExp, int newExp, bool isBonusXP) {
  PlayTraining(cards_list, *upgrade_animation, id, oldExp, newExp, isBonusXP);
}

// The section that stands alone.

void UIShopCards::Set(const std::vector<TrainingInfo>& data, int time_to_next, const std::string& event_text) {
  constexpr int kSaleHeight = 80;
  event_label->SetText(event_text);
  time_left = time_to_next;
  const std::string& sale = UIShop_v02::salesInfo.buyCardsText;
  // A sale's text needs room for its button: the content moves down by it and the section grows by
  // as much.
  int room = sale.empty() ? 0 : kSaleHeight;
  saleButton->SetActive(!sale.empty());
  saleButtonLabel->SetText(sale);
  contentPosition->position = {0, static_cast<float>(-room)};
  // One row up to three cards, else two: five cards with a sale give 711 + 80 = 791.
  sizeWidget->SetHeight((data.size() < 4 ? 411 : 711) + room);
  for (int i = 0; i < std::ssize(card_objects); ++i) {
    card_objects[i]->SetActive(i < std::ssize(data));
    if (i < std::ssize(data)) card_objects[i]->Set(data[i], i);
  }
  // The gain comes from the first card; without cards the former text stays.
  if (!data.empty()) bonusLabel->SetText(Format(Loc::Get("Каждая тренировка дает +0 опыта"), data.front().exp_new));
}

void UIShopCards::OnFrame() {
  // The watcher hears of the end only below -1. Between 0 and -1 it is told nothing, nor at the
  // initial -1, where no time has been set.
  if (time_left > 0 || time_left < -1) renewal.Watch(time_left > 0);
  if (time_left <= 0) return next_card_timer->SetText("");
  next_card_timer->SetText(Format(Loc::Get("Новые карты через 0"), TimeToNewCards(ToInt(time_left))));
}

void UIShopCards::Upgrade(int id, int oldExp, int newExp, bool isBonusXP) {
  PlayTraining(card_objects, *upgrade_animation, id, oldExp, newExp, isBonusXP);
}

void UIShopCards::OnSale() { OpenSale(); }

SmallShopCard& SmallShopCard::Make(Object& parent) {
  return UISharedPrefabs::small_card_prefab.Make<SmallShopCard>(parent);
}

void SmallShopCard::UpdateArtPosition(bool det) {
  // The bar and the art move together: with det both sit higher and the art is smaller.
  level_progress->object().position.y = det ? -10.5f : -62.9f;
  art->object().position = {0, det ? 30 : 6.25f};
  SetArtSize(det ? 167 : 214);
}
