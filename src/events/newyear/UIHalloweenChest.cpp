/*
 * Runs the ice chest panel: balances, countdown, price, the multiplier for opening several at
 * once, and the list of recent winners. Balances and price come from the tree panel's static data,
 * so SetButtons has to run again whenever these or the multiplier change. The panel and its info
 * window each have a set of price buttons, which are filled alike and pass their clicks up to the
 * panel. A purchase is queued to NewYearRequest, whose answer redraws the panel if it is shown.
 */
#include "events/newyear/UIHalloweenChest.h"

#include "app/hud/FlyingResource.h"
#include "base/Format.h"
#include "events/common/MenuButtons.h"
#include "events/newyear/NewYearRequest.h"
#include "events/newyear/UINewYearTree.h"
#include "net/Queue.h"
#include "net/session/MainMenuRequest.h"
#include "shell/AudioManager.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/HelpData.h"
#include "ui/toolkit/effects/MaterialsCollection.h"
#include "ui/toolkit/hints/Bubble.h"

// The winners --------------------------------------------------------------------------------------------------------

void UIHalloweenLuckers::Ask(const char* filter, bool isUpdate) {
  // The filter serves as the name of the queued request.
  Queue(filter, &HalloweenLuckersRequest::Send, isUpdate);
}

void UIHalloweenLuckers::Set(std::vector<Lucker> list, bool) {
  // The answer may come after the player has left, and is then dropped.
  if (StateMachine::State() == GameState::Halloween) UpdateContainers(std::move(list), 0);
}

Routine HalloweenLuckersRequest::Send(bool isUpdateRequest) {
  Answer answer = co_await Exchange(Get("/api/main/newYearLogs"), kRead);
  // An answer without the event block leaves the current list alone.
  if (JSONObject event = answer.GetObject("newYear"))
    PanelOf<UIHalloweenChest>()->luckers->Set(ReadList<Lucker>(event.GetArray("logs")), isUpdateRequest);
}

// The price ----------------------------------------------------------------------------------------------------------

void ChestPriceButtons::Set(int multiplier, bool mayMultiply, std::int64_t cost) {
  buttonX->SetActive(mayMultiply);
  mult_x->SetText(Format("x{0}", multiplier));
  std::string amount = "[img=32]#SNOWFLAKE#[/img][img=4]#SPACE#[/img]" + FormatStringTool::ToStringWithSpaces(cost);
  price->GenerateLabelObjects("[center]" + Format(Loc::Get("Открыть за 0"), amount) + "[/center]");
  // Grey exactly when OnBuy would refuse, if the cost is the current one: 499 snowflakes against
  // 500 is grey, 500 isn't.
  MaterialsCollection::SetGrayScale({button_sprite}, UINewYearTree::data.snowflake < cost);
}

// Found through the parents, so the same widget works in the panel and in its info window.
void ChestPriceButtons::OnBuy() { object().GetAbove<UIHalloweenChest>()->OnBuy(); }
void ChestPriceButtons::OnMultX() { object().GetAbove<UIHalloweenChest>()->OnMultX(); }

// What it holds ------------------------------------------------------------------------------------------------------

void UIHalloweenChestInfo::Show() {
  using FormatStringTool::ToStringWithSpaces;
  const std::string lines[] = {Format(Loc::Get("от 0 до 1 золота"), 3, ToStringWithSpaces(10'000)),
                               Format(Loc::Get("от 0 до 1 серебра"), 200, ToStringWithSpaces(10'000'000)),
                               Format(Loc::Get("от 0 до 1 опыта случайной карте"), 100, ToStringWithSpaces(1'000'000)),
                               Format(Loc::Get("от 0 до 1 энергии"), 10, 100),
                               Format(Loc::Get("Да 0 дней Героизма"), 3),
                               Loc::Get("Шанс получить +1 уровень карте!"),
                               Loc::Get("Шанс получить новую карту!")};
  // The layout must hold a label for every line: at() throws if there are fewer.
  for (std::size_t i = 0; i < std::size(lines); ++i) bonus_description.at(i)->SetText(lines[i]);
  SetActive(true);
}

void UIHalloweenChestInfo::OnClose() {
  PlayClick();
  Hide();
}

// The panel ----------------------------------------------------------------------------------------------------------

void UIHalloweenChest::Show() {
  if (!UINewYearTree::data.IsRun()) return;
  chestInfo->Hide();
  // The earlier of the two ends counts: with 300 and 120 seconds left it shows 120. If either has
  // passed, the result isn't positive and the timer stays hidden.
  UpdateTimer(std::min(UIMainMenuHalloween::SecondsLeft(), TimeTools::SecondsUntil(UINewYearTree::data.end)));
  // Set before the state changes, because the Halloween screen reads this flag to decide whether
  // to hide its own content.
  isOpen = true;
  StateMachine::SetState(GameState::Halloween);
  ShowPanel<UIHalloweenChest>();
  luckers->Init();
}

// Redraws on each enabling, so balances that changed while the panel was hidden are picked up.
void UIHalloweenChest::OnEnabled() {
  FlyingResourceContainer::DestroyAll();
  Set();
}

void UIHalloweenChest::Set() {
  snowflakesValue->SetText(FormatStringTool::ToStringWithSpaces(UINewYearTree::data.snowflake));
  ornamentsValue->SetText(FormatStringTool::ToStringWithSpaces(UINewYearTree::data.toys));
  SetButtons();
}

void UIHalloweenChest::UpdateTimer(std::int64_t seconds) {
  timer_object->SetActive(seconds > 0);
  // Set before the start, so the handler is in place when the countdown ends.
  label_timer->onEnd = [this] { timer_object->SetActive(false); };
  if (seconds > 0) label_timer->Start(static_cast<double>(seconds));
}

std::int64_t UIHalloweenChest::CostAt(std::size_t index) {
  // Widened before multiplying, so a high price can't overflow an int.
  return std::int64_t{UINewYearTree::data.priceChest} * multipliers[index];
}

/// Who could once pay for ten chests keeps the multiplier.
void UIHalloweenChest::SetButtons() {
  const char* key = SaveManager::Keys::Halloween_Multiplier;
  // A price of 0, as before the event data arrives, would otherwise unlock the multiplier for a
  // single snowflake. The unlock is saved, so spending the snowflakes later doesn't take it back.
  if (SaveManager::GetSaveInt(key, 0) == 0 && CostAt(0) >= 1 && UINewYearTree::data.snowflake > CostAt(1))
    SaveManager::SetSaveInt(key, 1);
  const bool mayMultiply = SaveManager::GetSaveInt(key, 0) != 0;
  // Without the unlock only the first multiplier may apply, whatever was chosen before.
  if (!mayMultiply) current_multiplier_index = 0;
  // Both sets are filled, shown or not, so the info window is right as soon as it opens.
  for (const auto& pair : {buttons, chestInfo->buttons}) pair->Set(Multiplier(), mayMultiply, FinalCost());
}

void UIHalloweenChest::OnMultX() {
  // Steps to the next multiplier and wraps at the end: with three of them, index 2 goes to 0. A
  // step that the balance doesn't cover also goes back to 0.
  std::size_t next = (current_multiplier_index + 1) % multipliers.size();
  if (CostAt(next) >= UINewYearTree::data.snowflake) next = 0;
  // The exchange returns the old index, so nothing is redrawn when the choice stays the same, as
  // when index 0 can't step up.
  if (std::exchange(current_multiplier_index, next) != next) SetButtons();
}

void UIHalloweenChest::OnBuy() {
  if (UINewYearTree::data.snowflake >= FinalCost()) {
    AudioManager::Play(AudioList::ShopBuy);
    chestInfo->Hide();
    // The multiplier is sent as the number of chests to open.
    return Queue("OPEN_ICE_CHEST", &NewYearRequest::SendOpenChest, Multiplier());
  }
  // The hint must point at the button the player pressed, and the info window has its own.
  const Ref<ChestPriceButtons>& inFront = chestInfo->IsActive() ? chestInfo->buttons : buttons;
  Bubble::Set(inFront->button_sprite, Loc::Get("У вас не хватает снежинок!"), 3, Bubble::Up_HorizontalAuto, {0, 10});
}

void UIHalloweenChest::OnChestInfo() {
  PlayClick();
  chestInfo->Show();
}

void UIHalloweenChest::OnInfo() { Taps::Help("information_halloween", "Ледяной сундук", HelpData::HalloweenServer); }

void UIHalloweenChest::OnClose() {
  // Cleared before leaving; otherwise the Halloween screen would show the chest again on its next
  // late frame.
  isOpen = false;
  Taps::CloseTo({GameState::MainMenu});
}

void UIHalloweenChest::OnSnowFlakes() {
  Bubble::Set(snowflakesValue, Loc::Get("Ваши снежинки"), 5, Bubble::DownLeft, {0, 7});
}

void UIHalloweenChest::OnToys() { Bubble::Set(ornamentsValue, Loc::Get("Ваши игрушки"), 5, Bubble::DownRight, {0, 7}); }

void UIHalloweenChest::OnAdminGetSnowFlakes() { Queue("ADMIN_GIVE_PUMPKINS", &MainMenuRequest::SendGetPumpkin); }
void UIHalloweenChest::OnAdminGetOrnaments() { Queue("ADMIN_GIVE_TOYS", &MainMenuRequest::SendGetToys); }
