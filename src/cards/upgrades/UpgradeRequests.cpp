/*
 * Exchanges upgrades with the server and brings the answers to the big card. The three offer
 * requests turn an answer into panel data and end in `PresentOffer`, which shows the offer or the
 * running timer, or finishes a timer that is over. A purchase and the three finishing requests go
 * through `ApplyUpgrade`, which stores the raised card and then animates the change from the old
 * one. A purchase that brings no card and no error has started a timer, so `ShowTimerScreen`
 * follows. The timer in `Player` is shared by card upgrades and gem combining.
 */
#include "cards/upgrades/UpgradeRequests.h"

#include "base/SafeMath.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "cards/collection/screen/UICardColl.h"
#include "cards/upgrades/NextStep.h"
#include "cards/upgrades/frames/UpgradeFrames.h"
#include "cards/upgrades/items/GemCombineRequest.h"
#include "cards/upgrades/items/GemScreens.h"
#include "cards/upgrades/items/UIItemConsumableSpeedUp.h"
#include "cards/upgrades/items/UIItems.h"
#include "cards/upgrades/panel/UICardInfoUpgradeBase.h"
#include "cards/upgrades/timers/TimerScreens.h"
#include "data/Conf.h"
#include "data/Player.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/timers/UpgradeTimerHelper.h"

namespace {

// Lies beyond the card kinds 1 to 3, so `UpgradeKindOf` would turn it into `NONE`.
constexpr int kGemCombining = 4;

UICardInfoUpgradeBase& OfferPanel() { return *PanelOf<UIBigCardInfo>()->upgradePanel; }

ApiCall OfferOf(UpgradeKind kind, HttpForm query) {
  // Offers have their own numbering: evolution is 2 as a kind but 3 here. The kind must not be
  // `NONE`, which has no traits.
  query.AddField("type", TraitsOf(kind).offerType);
  return Get("/api/inventory/getCardUpgradeItems", query);
}

ApiCall FinishOf(HttpForm query, bool isBought) {
  // An ordinary finish leaves the field out instead of sending 0.
  if (isBought) query.AddField("gold", 1);
  return Get("/api/shop/getUpgradeCard", query);
}

/// The offer, or the timer when this very upgrade is running; one that is over is finished.
template <class Data>
void PresentOffer(UpgradeKind kind, int cardId, const Data& data, void (UICardInfoUpgradeBase::*showOffer)(const Data&),
                  void (UICardInfoUpgradeBase::*showRunning)(const std::optional<Data>&, bool)) {
  const UpgradeTimerData& timer = Player::UpgradeTimer();
  // Card and kind must both match: while the quality of card 7 is being raised, a request for its
  // level still shows the level offer.
  bool isRunning = timer.IsActive && timer.cardId == cardId && UpgradeKindOf(timer.upgradeType) == kind;
  // Comes before the test of the open card, so a timer that is over gets finished even if the
  // player has moved to another card.
  if (isRunning && timer.isComplete) return UpgradeTimerHelper::Send(timer, true, false);
  if (PanelOf<UIBigCardInfo>()->GetCardID() != cardId) return;  // the player has leafed on meanwhile
  if (isRunning) (OfferPanel().*showRunning)(data, true);
  else (OfferPanel().*showOffer)(data);
}

// Builds a new record and leaves the old one as it was, since the big card still needs it as the
// starting point of the animation. What the constructor doesn't take has to be copied by hand, or
// it would be lost.
DataPool::Card AfterUpgrade(const DataPool::CardDataShort& old, UpgradeKind kind, const JSONObject& result) {
  auto card =
      std::make_shared<DataPool::CardDataShort>(old.id, old.exp, old.level, old.evolution, old.quality, old.is_gold);
  card->particlesCount = old.particlesCount;
  card->critValue = old.critValue;
  card->critChance = old.critChance;
  card->canLevel = result.GetBoolean("canLevel");
  card->canEvolution = result.GetBoolean("canEvolution");
  card->canQuality = result.GetBoolean("canQuality");
  // Only the value of the upgraded kind is taken from the answer. A rise from level 4 to 5 keeps
  // the old evolution and quality.
  if (kind == UpgradeKind::LEVELUP) card->level = BoundedAmount(result.GetInt("newLevel"));
  if (kind == UpgradeKind::QUALITY) card->quality = BoundedAmount(result.GetInt("newQuality"));
  // An evolution also moves the critical values, which for the other kinds stay as copied above.
  if (kind == UpgradeKind::EVOLUTION) {
    card->evolution = BoundedAmount(result.GetInt("newEvolution"));
    card->critValue = BoundedAmount(result.GetInt("newCriticalValue"));
    card->critChance = result.GetNumber("newCriticalChance");
  }
  return card;
}

/// False when the answer has no upgraded card.
bool ApplyUpgrade(UpgradeKind kind, const JSONObject& answer) {
  JSONObject result;
  // The last entry wins. With an empty list the result stays empty, and the test of the id below
  // ends the method before anything has changed.
  for (const JSONValue& entry : answer.GetObject("reward").GetArray("dropCards")) result = JSONObject(entry);
  int cardId = result.GetInt("cardId");
  if (cardId == 0) return false;

  DataPool::Card old = DataPool::MyCards.GetCard(cardId);
  // For a card that isn't in the collection, the answer itself supplies the record to start from.
  if (!old) old = std::make_shared<DataPool::CardDataShort>(result);
  DataPool::Card raised = AfterUpgrade(*old, kind, result);
  // Collection and decks are updated before any screen, because `SetCadInfo` refreshes the
  // collection screen, which should already find the raised card.
  DataPool::MyCards.SetCard(cardId, raised);
  DataPool::UpdateCardInDecks(cardId, raised);

  // The big card first gets the old record, and the animations below lead from it to the raised
  // one. This also has to precede the change of state, since `SetCadInfo` looks in the state
  // history to see whether the big card was open.
  LevelUpCardRequest::SetCadInfo(cardId, old);
  StateMachine::SetState(GameState::CardInfo);
  Ref<UIBigCardInfo> info = PanelOf<UIBigCardInfo>();
  if (kind == UpgradeKind::LEVELUP) info->GetCurrentCard().LevelUpAnimation(raised->level);
  else if (kind == UpgradeKind::QUALITY) info->GetCurrentCard().QualityUpAnimation(raised);
  else info->GetCurrentCard().EvolutionUpAnimation(raised);
  UpgradeFrame::CloseAll();
  UICardUpgradeTimer::Close();
  UIItemConsumableSpeedUp::Close();
  // Tests the raised card: one that has just reached its last step has no next offer to open.
  if (!IsAtMaximum(*raised, kind)) info->OpenUpgradePanel(kind);
  return true;
}

}  // namespace

Routine LevelUpRequest::SendGetCardUpgradeItems(int cardId, BigCardSettings settings) {
  Answer answer = co_await Exchange(OfferOf(UpgradeKind::LEVELUP, {{"cardId", cardId}}), kRead);
  if (!answer) co_return;
  JSONObject price(answer.GetArray("priceUpgradeCards").First()), card = answer.GetObject("cardInfo");
  // The id comes from the answer, and `PresentOffer` compares it with the timer and with the card
  // on the screen.
  UICardInfoUpgradeLevelUp::PanelData data{
      .cardId = card.GetInt("cardId"),
      .level = card.GetInt("level"),
      .resources_cost = ReadList<ItemData::ShortData>(answer.GetArray("cardUpgradeItems")),
      .time_cost = answer.GetFloat("time"),
      .silver_cost = price.GetInt("silver"),
      .old_silver_cost = price.GetInt("oldSilver"),
      .settings = settings};
  PresentOffer(UpgradeKind::LEVELUP, data.cardId, data, &UICardInfoUpgradeBase::ShowLevelUp,
               &UICardInfoUpgradeBase::ShowLevelUpActive);
}

// `cardData` must not be null, as its id goes into the query. The panel is filled from the card in
// the answer, not from this one.
Routine QualityUpRequest::SendGetCardUpgradeGems(DataPool::Card cardData, BigCardSettings settings) {
  Answer answer = co_await Exchange(OfferOf(UpgradeKind::QUALITY, {{"cardId", cardData->id}}), kRead);
  if (!answer) co_return;
  JSONObject price(answer.GetArray("gemsInfo").First());
  UICardInfoUpgradeQuality::PanelData data{.cardData = DataPool::CardDataShort(answer.GetObject("cardInfo")),
                                           .requiredGems = ReadList<GemData>(answer.GetArray("cardQualityGems")),
                                           .time_cost = answer.GetFloat("time"),
                                           .silver_cost = price.GetInt("silver"),
                                           .old_silver_cost = price.GetInt("oldSilver"),
                                           .settings = settings};
  PresentOffer(UpgradeKind::QUALITY, data.cardData.id, data, &UICardInfoUpgradeBase::ShowQuality,
               &UICardInfoUpgradeBase::ShowQualityActive);
}

Routine EvolutionUpRequest::Send(DataPool::Card cardData, BigCardSettings settings) {
  // Asks for the stage after the present one, so a card of evolution 2 sends 3. The field is named
  // `level` but holds an evolution.
  HttpForm query{{"cardId", cardData->id}, {"level", SafeAdd(cardData->evolution, 1)}};
  Answer answer = co_await Exchange(OfferOf(UpgradeKind::EVOLUTION, query), kRead);
  if (!answer) co_return;
  JSONObject price(answer.GetArray("evolutionsStages").First());
  UICardInfoUpgradeEvolution::PanelData data{.cardData = DataPool::CardDataShort(answer.GetObject("cardInfo")),
                                             .time_cost = answer.GetFloat("time"),
                                             .settings = settings,
                                             .silver = price.GetInt("silver"),
                                             .oldSilver = price.GetInt("oldSilver")};
  PresentOffer(UpgradeKind::EVOLUTION, data.cardData.id, data, &UICardInfoUpgradeBase::ShowEvolution,
               &UICardInfoUpgradeBase::ShowEvolutionActive);
}

Routine UpgradeTimerRequest::SendCardUpgrade(UpgradeKind type, int cardId, bool addition) {
  // Here `type` is the kind's own number, so evolution goes as 2, unlike in the offer query.
  HttpForm query{{"market", Conf::GetMarket()},
                 {"card_id", cardId},
                 {"addition", TrueOrFalse(addition)},
                 {"type", static_cast<int>(type)},
                 {"rewardAfterBuy", "True"}};
  Answer answer = co_await Exchange(Get("/api/shop/buy_upgrade_card", query), kPaid);
  if (answer.Succeeded()) PanelOf<UIBigCardInfo>()->NotePayment();
  // The order matters: `ApplyUpgrade` runs first and returns true if the upgrade was immediate,
  // which leaves no timer to show. Only an answer without a card is then tested for an error.
  if (!answer || ApplyUpgrade(type, answer) || answer.ContainsKey("error")) co_return;
  // It takes time: the offer that was just paid must not stay on the screen.
  ShowTimerScreen(Player::UpgradeTimer(), static_cast<int>(type), false);
  if (auto collection = BuiltPanelOf<UICardColl>()) collection->ScreenUpdate();  // the card has its clock now
}

Routine UpgradeTimerRequest::SendGemCombine(int gemType, int gemSize, int count, bool addition) {
  HttpForm query{{"gemType", gemType}, {"gemSize", gemSize}, {"count", count}, {"addition", TrueOrFalse(addition)}};
  Answer answer = co_await Exchange(Get("/api/shop/startGemsImproving", query), kWrite);
  // A combination that is done at once shows its reward and needs no timer screen.
  if (!answer.Succeeded() || GemCombineRequest::ShowGemReward(answer)) co_return;
  // Fills the items panel with the gem list from the answer before the timer screen opens.
  PanelOf<UIItems>()->Set({}, {}, ReadList<GemData>(answer.GetArray("userGems")), UIItems::kStoredTab);
  ShowTimerScreen(Player::UpgradeTimer(), kGemCombining, false);
}

Routine UpgradeTimerRequest::SendView() {
  Answer answer = co_await Exchange(Get("/api/main"), kRead);
  // The 0 marks a timer that wasn't started just now, so no particles are subtracted for it again.
  if (answer && !GemCombineRequest::ShowGemReward(answer)) ShowTimerScreen(Player::UpgradeTimer(), 0, false);
}

void UpgradeTimerRequest::ShowTimerScreen(UpgradeTimerData timerData, int startUpgradeType, bool changeTimeAnimation) {
  if (!timerData.IsActive) return;
  // Gems are dealt with before the test for completion, so a gem timer that is over still opens
  // its own screen, while a card's is finished at once.
  if (timerData.IsGem()) {
    PanelOf<UIItemGemCombineTimer>()->Set(changeTimeAnimation, startUpgradeType == kGemCombining);
    return StateMachine::SetState(GameState::ItemGemTimer);
  }
  // The panel may be out of sight, as in the main menu, where nobody would ever finish it.
  if (timerData.isComplete) return UpgradeTimerHelper::Send(timerData, true, false);
  // These panels open without offer data, as only the timer is known here. What is neither gem,
  // quality nor evolution counts as a level.
  if (timerData.IsQuality()) return OfferPanel().ShowQualityActive({}, false);
  if (!timerData.IsEvolution()) return OfferPanel().ShowLevelUpActive({}, false);

  DataPool::Card owned = DataPool::MyCards.GetCard(timerData.cardId);
  // A newly started evolution uses up particles, so the stored record is lowered in place: 30 with
  // 20 needed leaves 10. It must happen before `OwnedCard` below copies the record for the panel.
  if (owned && startUpgradeType != 0)
    owned->particlesCount = SafeSub(owned->particlesCount, ParticlesNeededFor(owned->id));
  OfferPanel().ShowEvolutionActive(UICardInfoUpgradeEvolution::PanelData{OwnedCard(timerData.cardId)}, false);
}

bool UpgradeTimerRequest::IsSameCardOnBackground() {
  Ref<UIBigCardInfo> info = BuiltPanelOf<UIBigCardInfo>();
  const UpgradeTimerData& timer = Player::UpgradeTimer();
  return StateHistory::HasState(GameState::CardInfo) && info && !timer.IsGem() && timer.cardId > 0 &&
         info->currentSettings.data->id == timer.cardId;
}

Routine LevelUpCardRequest::SendFinish(int card_id, bool is_buy) {
  // The answer goes on unchecked: without an upgraded card in it, `ApplyUpgrade` stops early and
  // the screens stay as they are. The other two finishing requests rely on the same.
  LevelUpCard(co_await Exchange(FinishOf({{"market", Conf::GetMarket()}, {"cardId", card_id}}, is_buy), kPaid));
}

Routine QualityRequest::SendFinish(int card_id, bool is_buy) {
  QualityUpCard(co_await Exchange(FinishOf({{"cardId", card_id}}, is_buy), kPaid));
}

Routine EvolutionRequest::SendFinish(int card_id, bool is_buy) {
  EvolutionUpCard(co_await Exchange(FinishOf({{"cardId", card_id}}, is_buy), kPaid));
}

void LevelUpCardRequest::LevelUpCard(const JSONObject& answer) { ApplyUpgrade(UpgradeKind::LEVELUP, answer); }
void QualityRequest::QualityUpCard(const JSONObject& answer) { ApplyUpgrade(UpgradeKind::QUALITY, answer); }
void EvolutionRequest::EvolutionUpCard(const JSONObject& answer) { ApplyUpgrade(UpgradeKind::EVOLUTION, answer); }

void LevelUpCardRequest::SetCadInfo(int card_id, const DataPool::Card& cardData) {
  Ref<UIBigCardInfo> info = PanelOf<UIBigCardInfo>();
  // The collection counts only if the player came through it; otherwise it is neither refreshed
  // nor searched for a cell.
  Ref<UICardColl> collection = StateHistory::HasState(GameState::Collection) ? PanelOf<UICardColl>() : nullptr;
  if (collection) collection->ScreenUpdate();  // the card no longer stands first, as one that is being upgraded does
  BigCardSettings settings = info->currentSettings;
  // If the big card already shows this card, only its record is exchanged, and the other settings
  // stay as they were.
  if (StateHistory::HasState(GameState::CardInfo) && settings.data && settings.data->id == card_id) {
    settings.data = cardData;
    info->Set(settings);
  } else if (Ref<SmallCard> cell = collection ? collection->GetCollectionCard(card_id) : nullptr) {
    // Opened from the collection, the card takes over the tap action of its cell and the list of
    // cards to leaf through.
    info->Set(cardData, cell->on_click, true, *cell->listColletion);
  } else {
    // With no cell to copy from, the card opens with `null_action` and no list is passed.
    info->Set(cardData, SmallCard::OnClickActions::null_action);
  }
}
