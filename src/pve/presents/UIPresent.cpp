/*
 * Shows which presents for coming back can be taken, sends the request for the one that was tapped
 * and celebrates what the server gives. The last known offer is static, so the menu's count of
 * prizes can be worked out from it without the screen. A tap is checked against that offer and
 * queued; the sender then clears its entry without waiting for the answer, and the answer leads to
 * a redraw. Gold has its own covering window, which sends the coins to the header when it is
 * closed.
 */
#include "pve/presents/UIPresent.h"

#include "app/hud/CommonPanelHeader.h"
#include "base/SafeMath.h"
#include "net/Queue.h"
#include "pve/PanelLoading.h"
#include "reward/screen/UIReward_v03.h"
#include "reward/widgets/RewardSplashes.h"
#include "screens/menu/hub/UIMainMenu.h"
#include "shell/AnalyticManager.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"

namespace {

constexpr const char* kPresentFilter = "Dayly_Present";

// Either the button or the text with its bar is visible, never both. The caller decides readiness,
// and the visits only feed the text and the bar: with 3 made of 7 needed, 4 are left, and that
// number picks the plural form.
void ShowVisits(bool isReady, Button& take, Label& text, ProgressBar& bar, int made, int needed) {
  take.SetActive(isReady);
  text.SetActive(!isReady);
  bar.SetActive(!isReady);
  int left = SafeSub(needed, made);
  std::string form =
      StringTools::GetProperNumeralString(left, Loc::Get("Зайдите в игру ещё 1 раз"),
                                          Loc::Get("Зайдите в игру ещё 2 раза"), Loc::Get("Зайдите в игру ещё 5 раз"));
  // With one visit left an empty string is passed in place of the number, so the singular form has
  // to read well without it.
  text.SetText(Format(form, left == 1 ? "" : std::to_string(left)));
  bar.SetValue(FillOf(made, needed));
}

// The id is checked once here because two records follow from the same chest; the gold, with its
// single record, passes its id along with it.
void ReportChest(const Answer& answer) {
  if (!AnalyticManager::ValidateId(answer.ReportId("DailyPrizeChest"))) return;
  AnalyticReward chest(answer.GetObject("dailyPrize"));
  AnalyticManager::ResourceGet(ItemType::Prize, "Weekly Prize", Currency::expcard, chest.sumCardsExp, 1);
  AnalyticManager::ResourceGet(ItemType::Prize, "Weekly Prize", Currency::card, chest.newCardsCount, 1);
}

}  // namespace

UIPresent::PanelData::PanelData(const JSONObject& json)
    : booster_id(json.GetInt("boosterId")),
      gold(json.GetInt("gold")),
      card(json.GetBoolean("card")),
      count_booster_from(json.GetInt("countBoosterFrom")),
      count_booster_to(json.GetInt("countBoosterTo")),
      count_card_from(json.GetInt("countCardFrom")),
      count_card_to(json.GetInt("countCardTo")) {}

void UIPresent::Set(const JSONObject& present) {
  panel_data.emplace(present);
  SetData();
}

void UIPresent::SetData() {
  // Until the first answer there is no offer, and both the screen and the menu are left as they
  // are.
  if (!panel_data) return;
  const PanelData& data = *panel_data;
  TakeGoldButton->SetActive(data.gold > 0);
  GoldText->SetActive(data.gold <= 0);
  ShowVisits(data.booster_id > 0, *TakeChestButton, *ChestText, *ChestTakeProgress, data.count_booster_from,
             data.count_booster_to);
  ShowVisits(data.card, *TakeCardsButton, *CardText, *CardTakeProgress, data.count_card_from, data.count_card_to);
  Ref<UIMainMenu> menu = PanelOf<UIMainMenu>();
  menu->OnHaveDialyPrize(data.gold > 0 || data.booster_id > 0);
  menu->SetPrizesCount(GetPrizesCount());
}

int UIPresent::GetPrizesCount() {
  if (!panel_data) return 0;
  // Gold adds one, and so does a full count of visits for the chest, so the result is between 0
  // and 2. The test against 0 keeps a count of 0 of 0 from passing as full. The card is not
  // counted.
  return (panel_data->gold > 0) +
         (panel_data->count_booster_from == panel_data->count_booster_to && panel_data->count_booster_to != 0);
}

void UIPresent::SetBooster(const JSONObject& present) { UIReward_v03::Show(present, UIReward_v03::Initiator::Present); }

void UIPresent::OnGoldTake() {
  if (panel_data && panel_data->gold > 0) Queue(kPresentFilter, &PresentRequest::SendGold);
}

void UIPresent::OnChestTake() {
  if (panel_data && panel_data->booster_id > 0)
    Queue(kPresentFilter, &PresentRequest::SendChest, std::to_string(panel_data->booster_id));
}

void UIPresent::OnCardTake() {
  if (panel_data && panel_data->card) Queue(kPresentFilter, &PresentRequest::SendCard, 0);
}

void UIPresent::OnClose() {
  PlayClose();
  StateMachine::SetState(GameState::MainMenu);
}

// The request.

void PresentRequest::SendGold() {
  // The request is not awaited: the entry below is cleared while the answer may still be on its
  // way, so another tap on the gold finds nothing to take. The chest and the card work the same
  // way.
  ProcessRequest({}, Kind::Gold);
  if (UIPresent::panel_data) UIPresent::panel_data->gold = 0;
}

void PresentRequest::SendChest(std::string BoosterID) {
  ProcessRequest({{"booster_id", BoosterID}}, Kind::Chest);
  if (UIPresent::panel_data) UIPresent::panel_data->booster_id = 0;
}

void PresentRequest::SendCard(int cardID) {
  ProcessRequest({{"card_id", cardID}}, Kind::Card);
  if (UIPresent::panel_data) UIPresent::panel_data->card = false;
}

Routine PresentRequest::ProcessRequest(HttpForm query, Kind kind) {
  ExchangeOptions options = kind == Kind::Chest ? WithPanels({"UIReward_v03", "CommonPanelHeader"}) : ExchangeOptions{};
  Answer answer = co_await Exchange(Get("/api/main/get_prize", query), kWrite, options);
  // A stale answer changes nothing: no celebration, no redraw and no new request for the
  // collection.
  if (answer.isStale) co_return;
  Ref<UIPresent> screen = PanelOf<UIPresent>();
  if (JSONObject present = answer.GetObject("dailyPrize")) {
    if (kind == Kind::Gold) {
      screen->setGold(present);
      AnalyticManager::ResourceGet(ItemType::Prize, "Daily Prize", Currency::gold, present.GetInt("gold"), 1,
                                   answer.ReportId("DailyPrizeGold"));
    } else if (kind == Kind::Chest) {
      UIPresent::SetBooster(present);
      ReportChest(answer);
    }
    AudioManager::Play(AudioList::TaskComplete);
  }
  // Runs even when the answer held no prize. It draws from the stored offer, in which the sender
  // has already cleared the present that was asked for.
  screen->SetData();
  Queue(RequestTypes::Collection);
}

// The gold.

void UIPresentGoldReward::Show(int gold) {
  // A closing still under way from the last time would hide the window again when it ends.
  closing.Stop();
  shownGold = gold;
  AudioManager::PlayBackground(*this, AudioList::BackgroundReward);
  SetActive(true);
  gold_reward->SetActive(true);
  gold_reward->Set(gold);
  prize_splash->SetActive(true);
  prize_splash->Show("", "");
  background_alpha->Restart();
}

// The first tap starts the flight to the header. A second one during the flight doesn't start it
// again, but updates the header and hides the window at once.
void UIPresentGoldReward::OnClose() {
  if (closing.IsDone()) {
    closing = OnCloseProcess();
    return;
  }
  CommonPanelHeader::AnimatedAllUpdate();
  SetActive(false);
}

Routine UIPresentGoldReward::OnCloseProcess() {
  CommonPanelHeader::SlideInOver(*this);
  AudioManager::Play(AudioList::RewardResourcesPick);
  gold_reward->FlyParticlesToObj(shownGold);
  co_await Seconds(1.5);
  CommonPanelHeader::AnimatedAllUpdate();
  // Looks at least once and then every half second, so the window stays for at least 2 seconds
  // (1.5 and 0.5) and until the last coin from it has landed.
  do co_await Seconds(0.5);
  while (FlyingResource::FliesFrom(object()));
  SetActive(false);
}
