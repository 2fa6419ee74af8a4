/*
 * Shows one training offer and keeps it in step with the shop's list. Set stores the offer with
 * its place in that list, then fills the card, the price and the footer; OnBuy and OnDetails work
 * from the stored copy. Upgrade and RefreshInfo go through ShowPresentOffer, which reads the same
 * place again and either calls Set anew or leaves for the shop.
 */
#include "shop/sections/UIShopCardInfo.h"

#include <algorithm>

#include "base/Format.h"
#include "base/SafeMath.h"
#include "cards/collection/CollectionRequest.h"
#include "data/CardDataCollection.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "shop/screen/UIShop_v02.h"
#include "text/Loc.h"
#include "text/Times.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/HelpData.h"
#include "ui/toolkit/hints/Bubble.h"

using namespace ShopTools;

void UICardBase_ShopCardInfo::Clear() {
  UICardBase::Clear();
  // The cap is handed over by the window's Set, so it can still be null here.
  if (expCap) expCap->SetActive(false);
}

void UICardBase_ShopCardInfo::ShowExp(bool state) {
  exp_text->SetActive(state);
  if (expCap) expCap->SetActive(!state);
}

void UIShopCardInfo::OnEnabled() {
  ShopWindow::OnEnabled();
  HearWhileShown(ShopTimers::ShopUpdateTimer, [this](int seconds) { UpdateTimer(seconds); });
}

void UIShopCardInfo::OnFrame() { levelDescription->SetActive(StateMachine::State() != GameState::CardInfoDetailed); }

bool UIShopCardInfo::Set(TrainingInfo data, int card_number) {
  DataPool::Card own = DataPool::MyCards.GetCard(data.id);
  // Leaves before anything is changed, so a refused offer doesn't replace the stored one.
  if (!own) return false;
  panel_data = data;
  card_num = card_number;
  card->expCap = expCap;
  card->show_lvlup_shine = false;
  card->Set(*own);
  UpdateFooter(data.id, data.exp, data.level);
  footerDescription->SetDescription(CardDataCollection::GetCard(data.id, data.exp, data.level, 0, 0));

  // A price of 0 or a maximum level, in the offer or on the player's own card, greys the button
  // and puts the timer in the price's place.
  bool canTrain = data.price > 0 && !CardDataCollection::IsLevelMax(data.level) && !own->IsLevelMax();
  // SalePrice reads panel_data, which must therefore be assigned by now; 0 means that there is no
  // reduction.
  ShowAsReduced(*buy_btn, canTrain && SalePrice() != 0);
  SetGrey(*buy_btn, !canTrain);
  timer_label->SetActive(!canTrain);
  price_label->SetActive(canTrain);
  price_label->GenerateLabelObjects(
      Centered("  " + Format(Loc::Get("Тренировать 0 опыта за 1"), "+" + Grouped(data.exp_new),
                             Coin("SILVER", 26) + Reduced(SalePrice(), data.price))));
  return true;
}

void UIShopCardInfo::UpdateFooter(int id, int exp, int level) {
  using Cards = CardDataCollection;
  // Figures for another card than the one shown are dropped.
  if (id != card->card_data_short.id) return;
  // At the maximum level the card is compared with that same level instead of one that doesn't
  // exist.
  int nextLevel = Cards::IsLevelMax(level) ? level : SafeAdd(level, 1);
  CardData now = Cards::GetCard(id, exp, level, 0, 0);
  CardData next = Cards::GetCard(id, Cards::ReturnExpToLevel(nextLevel), nextLevel, 0, 0);
  std::string gains;
  auto add = [&](const char* term, int CardData::* value) {
    // Only growth is listed: attack 10 to 12, skill 5 to 5 and health 30 to 33 give "+2" and "+3",
    // with no entry for the skill.
    int gain = SafeSub(next.*value, now.*value);
    if (gain > 0) gains += (gains.empty() ? "" : ", ") + Format(Loc::Get(term), Format("+{0}", gain));
  };
  add("к Атаке", &CardData::baseAttack);
  add("к Умению", &CardData::castPower);
  add("к Здоровью", &CardData::baseHealth);
  level_bonus->SetText(gains);
}

void UIShopCardInfo::Upgrade(int oldExp, int newExp, bool isBonusXP) {
  // The offer is renewed first, as Set fills the card again; the progress then starts on it. From
  // 100 to 150 experience the gain passed on is 50.
  ShowPresentOffer();
  card->object().GetOrAdd<SmallCardLevelProgressor>().ProgressTo(newExp, 0.6f, isBonusXP, SafeSub(newExp, oldExp));
}

Routine UIShopCardInfo::RefreshInfo() {
  co_await NextFrame();
  ShowPresentOffer();
}

void UIShopCardInfo::ShowPresentOffer() {
  const auto& shop = UIShop_v02::panel_data;
  // The place and the id must both match: place 2 in a list of two fails, and so does the same
  // card at another place. The order of the checks keeps the list from being read when it is
  // absent or too short.
  bool isOffered =
      shop && shop->cards && card_num < std::ssize(*shop->cards) && (*shop->cards)[card_num].id == panel_data.id;
  if (!isOffered || !Set((*shop->cards)[card_num], card_num)) StateMachine::SetState(GameState::Shop);
}

void UIShopCardInfo::UpdateTimer(int timer) {
  // The timer is visible only while the training can't be bought; a negative rest counts as 0.
  if (timer_label->IsActive()) timer_label->SetText(StringTools::SecondsToCooldownTwoShortWord(std::max(timer, 0)));
}

void UIShopCardInfo::OnBuy() {
  BuyTraining(panel_data, CardDataCollection::IsLevelMax(card->Level()), "SHOP_CARDINFO_UPGRADE_CARD", *buy_btn, {});
}

void UIShopCardInfo::OnDetails() { Queue("request_card_details", &CardInfoDetailedRequest::Send, panel_data.id); }

void UIShopCardInfo::OnInfo() {
  Taps::Help("information_shopTraining", "СПРАВКА_МАГАЗИН_ТРЕНИРОВКА", HelpData::shopTrainingInfoServer);
}

void UIShopCardInfo::OnExpirienceHint() {
  const DataPool::CardDataShort& shown = card->card_data_short;
  std::string text = Loc::Get("Уровень") + "\n" + Loc::Get("Чем выше уровень карты, тем она сильнее");
  // Below a full bar the general hint is enough; from there on the level that the experience
  // already allows is added.
  if (CardDataCollection::GetCard(shown).level_progress < 1)
    return Bubble::Set(*levelFrame, text, 5, Bubble::UpRight, {-40, 0});
  int level = CardDataCollection::CalculateLevel(shown.exp);
  text += "\n" + Format(Loc::Get("Опыта хватит на улучшение карты до 0 уровня"), level);
  Bubble::Set(*levelFrame, text, 5, Bubble::UpRight, {-50, -10});
}

void UIShopCardInfo::OnClose() {
  PlayClose();
  UIShop_v02::ForcedUpdateScene();
  StateMachine::SetState(GameState::Shop);
}
