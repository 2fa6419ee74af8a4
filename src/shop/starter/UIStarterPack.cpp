/*
 * Decides when the starter pack opens, fills its window and sells it. The static panelData holds
 * the offer: SetPanelData and SetPanelDataSaleTutorial write it, IsDue and the window read it.
 * State changes and new data lead to TryToShowScreen, and a lost fight only sets a flag for it. In
 * the window, OnFrame asks for the store's price until it is there, which unlocks OnButton; once
 * the pack is paid for, Set and OnButton claim the reward instead.
 */
#include "shop/starter/UIStarterPack.h"

#include "base/Format.h"
#include "base/Numbers.h"
#include "cards/collection/info/UIBigCardInfo.h"
#include "data/ArtCollection.h"
#include "data/Bosses.h"
#include "data/CardDataCollection.h"
#include "data/CardDescription.h"
#include "data/Lessons.h"
#include "engine/scene/Clock.h"
#include "engine/system/SettingsStore.h"
#include "fight/screen/table/FightFacts.h"
#include "net/Queue.h"
#include "shell/AdminMode.h"
#include "shell/AudioManager.h"
#include "shell/EventList.h"
#include "shell/MainMenu.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "shop/starter/StarterPackRequests.h"
#include "shop/store/IAPModule_v02.h"
#include "shop/store/PurchaseDataCollector.h"
#include "shop/store/UIStoreConnecting.h"
#include "text/Counts.h"
#include "text/Emphasis.h"
#include "text/Loc.h"
#include "text/StringTools.h"
#include "text/TimeTools.h"
#include "text/Times.h"

namespace {

constexpr const char* kLastShow = "StarterPackLastShow";
constexpr int kBossesBeforeOffer = 5, kSecondsBetweenShows = 4 * 3600;
constexpr int kFirstStarterSale = 1, kLastStarterSale = 3;
// A price of 2.5 is shown beside a struck-out 10.
constexpr float kFormerPrice = 4;  // times the present one

std::string Pieces(int count) { return "\n" + Format(Loc::Get("0 шт."), count); }

void TakeReward() { Queue("take_reward_newbie", &NewbieRequest::Send); }

}  // namespace

UIStarterPack::PanelData::PanelData(const JSONObject& sale)
    : cardId(sale.GetInt("cardId")),
      cardLevel(sale.GetInt("cardLevel")),
      randCardLevel(sale.GetInt("randCardLevel")),
      buffTime(sale.GetInt("premiumHours")),
      gachaCount(sale.GetInt("gachaCount")),
      chestId(sale.GetInt("chestId")),
      chestCount(sale.GetInt("chestCount")),
      resGold(sale.GetInt("gold")),
      resSilver(sale.GetInt("silver")),
      tag(sale.GetString("tag")),
      isDone(sale.GetBoolean("complete")),
      end(sale.GetInt("end")) {}

void UIStarterPack::Init() {
  EventList::ChangeState.SubscribeForever(StateWasChanged);
  FightFacts::OnEndFightViaParams.SubscribeForever(FightWasFinished);
}

void UIStarterPack::StateWasChanged(GameState state) {
  if (state == GameState::MainMenu) TryToShowScreen(false);
}

void UIStarterPack::SetPanelData(const JSONObject& sale) {
  panelData.reset();
  // Sales with other ids aren't starter packs and leave no offer: 3 is kept, 4 is dropped.
  if (int id = sale.GetInt("saleId"); id >= kFirstStarterSale && id <= kLastStarterSale) panelData.emplace(sale);
  // An open window is filled again, so that a pack which has just been paid for claims its reward
  // through Set.
  if (SeesMainMenu()) TryToShowScreen(false);
  else if (StateMachine::State() == GameState::StarterPack) PanelOf<UIStarterPack>()->Set();
}

void UIStarterPack::SetPanelDataSaleTutorial(const JSONObject& sale) {
  // The id isn't checked here, so the caller must pass a real sale.
  panelData.emplace(sale);
  TryToShowScreenInTutorial(true);
}

bool UIStarterPack::TryToShowScreen(bool inStart) {
  // This comes before the time is noted, so a refused attempt doesn't start the wait.
  if (!IsDue(inStart)) return false;
  // The first show is free and starts the wait. After that, a noted time one hour back gives
  // -3600, above -14400, and is refused; five hours back gives -18000 and passes.
  if (!SettingsStore::Has(kLastShow)) NoteShow();
  else if (TimeTools::SecondsUntil(SettingsStore::GetInt(kLastShow)) > -kSecondsBetweenShows) return false;
  Open();
  return true;
}

bool UIStarterPack::TryToShowScreenInTutorial(bool inStart) {
  if (!IsDue(inStart)) return false;
  // The wait between shows isn't asked about here, but it is started anew for TryToShowScreen.
  NoteShow();
  Open();
  return true;
}

bool UIStarterPack::UpdateSale() {
  Queue("UPDATE_MAIN_DATA", &StarterPackRequest::Send);
  // True says only that the request was queued, not that there is an offer.
  return true;
}

bool UIStarterPack::IsDue(bool inStart) {
  // Five beaten bosses are needed in either case. Outside the start it also takes a lost fight and
  // the finished quest lesson; OnEnabled clears the loss, so that one defeat doesn't open the
  // window again and again.
  return panelData && Bosses::beaten >= kBossesBeforeOffer &&
         (inStart || (lastFightLoose && Lessons::IsComplete(Lesson::Quest)));
}

void UIStarterPack::NoteShow() {
  SettingsStore::SetInt(kLastShow, ToInt(static_cast<double>(TimeTools::ServerTime)));
  SettingsStore::Save();
}

void UIStarterPack::Open() {
  // The window is filled before the state changes to it.
  PanelOf<UIStarterPack>()->Set();
  StateMachine::SetState(GameState::StarterPack);
}

void UIStarterPack::Set() {
  if (!panelData) return;
  const PanelData& pack = *panelData;
  ShowCard();
  ShowBuff();
  chestsArt->SetArt(ArtCollection::GetChestArt(Chest(Chest::SHOP, pack.chestId)).baseSprite);
  chestsLabel->SetText(Format(Loc::Get("какой-то сундук"), StringTools::GetBusterName(pack.chestId)) +
                       Pieces(pack.chestCount));
  gachaLabel->SetText(StringTools::FirstLetterToUpper(Loc::Get("шкатулка")) + Pieces(pack.gachaCount));
  goldLabel->SetText(FormatStringTool::ToStringWithSpaces(pack.resGold));
  silverLabel->SetText(FormatStringTool::ToStringWithSpaces(pack.resSilver));
  woodTextTimer->SetText(StringTools::SecondsToCooldownTwoShortWord(pack.end));
  testBuy->SetActive(IsAdminMode());

  UpdatePriceLabel();
  if (!pack.isDone) return;
  // This must follow UpdatePriceLabel, which sets the flag and may unlock the button. With the
  // flag off, OnFrame doesn't put a price back while the reward is on its way.
  need_update_price = false;
  SetEmptyButton();
  TakeReward();
}

void UIStarterPack::ShowCard() {
  CardData card = CardDataCollection::GetCard(panelData->cardId, 0, panelData->cardLevel, 0, 0);
  cardArt->SetArt(ArtCollection::GetBigSprite(panelData->cardId));
  cardName->SetText(card.name);
  cardLevel->SetText(Format(Loc::Get("0 уровень"), panelData->cardLevel));
  auto [attack, skill] = CardDescription::GetDescription(card, 0);
  // Either description may be missing; its line then stays empty.
  std::string text = (skill ? skill->description : "") + "\n" + (attack ? attack->description : "");
  if (panelData->randCardLevel > 0)
    text += "\n" + Format(Loc::Get("+1 случайная карта 0 уровня"), panelData->randCardLevel);
  cardDescription->SetText(text);
}

void UIStarterPack::ShowBuff() {
  constexpr int kGap = 8;
  // Whole days only: 72 hours give 3, and 60 give 2.
  buffTime->SetText(Format("{0} {1}", panelData->buffTime / 24, Loc::Get("5 дней")));
  buffInfo1->SetText(Format(Loc::Get("0 к опыту и серебру"), Emphasis::Gain("+150%")));
  buffInfo2->SetText(Format(Loc::Get("0 к выпадению вещей в набеге"), Emphasis::Gain("+50%")));
  // Stacks three lines of differing height around 0 with equal gaps. Heights of 40, 20 and 20 have
  // halves of 20, 10 and 10 and give centres at 28, -10 and -38, which leaves 8 between
  // neighbours.
  int first = buffInfo1->Height() / 2, second = buffInfo2->Height() / 2, third = buffInfo3->Height() / 2;
  buffInfo1->object().position.y = static_cast<float>(second + third + kGap);
  buffInfo2->object().position.y = static_cast<float>(third - first);
  buffInfo3->object().position.y = static_cast<float>(-(first + second) - kGap);
}

void UIStarterPack::OnFrame() {
  // The timer runs only while a price is awaited, and as it begins at 0 the first such frame tries
  // at once.
  if (!need_update_price || !panelData || (try_timer -= Clock::Delta()) > 0) return;
  // Adding instead of assigning keeps the overshoot: -0.02 becomes 0.98, so the tries stay one
  // second apart on average.
  try_timer += 1;
  UpdatePriceLabel();
}

void UIStarterPack::UpdatePriceLabel() {
  // Callers must have checked that there is an offer.
  const auto* product = PurchaseDataCollector::GetDataViaTag(panelData->tag);
  // A product without a currency counts as not loaded yet, and OnFrame goes on trying.
  need_update_price = !product || product->currency_code.empty();
  if (need_update_price) return SetEmptyButton();
  newPrice->SetText(product->price_string());
  oldPrice->SetText(PurchaseDataCollector::GetPriceString(product->currency_code, product->price * kFormerPrice));
  strike->SetActive(true);
  loading->SetActive(false);
  is_block = false;
}

void UIStarterPack::SetEmptyButton() {
  newPrice->SetText("");
  oldPrice->SetText("");
  strike->SetActive(false);
  loading->SetActive(true);
  is_block = true;
}

void UIStarterPack::OnButton() {
  PlayClick();
  if (!panelData) return;
  // This is asked before the price and the block, since a paid pack keeps the button blocked; a
  // press can thus claim the reward again.
  if (panelData->isDone) return TakeReward();
  if (need_update_price) return UIStoreConnecting::TellToWait();
  const auto* product = PurchaseDataCollector::GetDataViaTag(panelData->tag);
  if (!product || is_block) return;
  // Blocks the button before the store is called, so a second press stops at is_block. A cancelled
  // purchase runs Set, which brings the price back and lifts the block.
  SetEmptyButton();
  cancelled = IAPModule_v02::OnPurchaseCanceled.Subscribe([this] { Set(); });
  IAPModule_v02::PurchaseProduct(std::string(product->id), "");
}

void UIStarterPack::OnCardSector() {
  PlayClick();
  if (!panelData) return;
  // The card is made from the offer at its level with no experience, not looked up among the
  // player's own.
  auto card = std::make_shared<DataPool::CardDataShort>(panelData->cardId, 0, panelData->cardLevel);
  PanelOf<UIBigCardInfo>()->Set(card, SmallCard::OnClickActions::none, false);
  StateMachine::SetState(GameState::CardInfo);
}

void UIStarterPack::OnClose() {
  // The card's window may have come in between, so the last of these two states is sought rather
  // than the previous one.
  StateMachine::SetState(StateHistory::GetLastState({GameState::MainMenu, GameState::Shop}));
}

void UIStarterPack::TestBuy() {
  // Without an offer or a known product nothing is sent.
  const auto* product = panelData ? PurchaseDataCollector::GetDataViaTag(panelData->tag) : nullptr;
  if (!product) return;
  Queue("shop_admin", &StarterPackAdminRequest::SendBuy, product->id);
  SetEmptyButton();
}
