/*
 * Sells caskets that are opened with keys, from a shop section with two fixed buttons and from two
 * screens that share one multiplier. UIShopGacha::Set stores the shop's answer in the static
 * current_data, from which costs, the day's remainder and the texts of both screens are worked
 * out. It then refreshes the chest screen if that is built, which passes the refresh on to the
 * info screen. A purchase runs through OpenCaskets, then ResourceCostCheck, then Buy, which queues
 * the request.
 */
#include "shop/sections/Gacha.h"

#include "base/Format.h"
#include "base/Numbers.h"
#include "base/SafeMath.h"
#include "data/Lessons.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "engine/widgets/Dock.h"
#include "net/Queue.h"
#include "shell/AdminMode.h"
#include "shell/AudioManager.h"
#include "shell/StateHistory.h"
#include "shell/StateMachine.h"
#include "shop/ShopMainRequest.h"
#include "shop/UINeedResources.h"
#include "shop/admin/ShopAdminController.h"
#include "shop/screen/ShopTimers.h"
#include "text/Loc.h"
#include "text/Times.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/dialogs/HelpData.h"
#include "ui/toolkit/dialogs/UICommonDialog.h"
#include "ui/toolkit/hints/Bubble.h"

using namespace ShopTools;

namespace {

// Takes the count as text, so the caller picks its form: plain digits in the section, grouped ones
// on the two screens.
std::string CasketsLeft(const std::string& count) { return Format("{0}: {1}", Loc::Get("Осталось"), count); }

// The OK button is drawn grey but still has a handler: it pins a bubble to the dialog's button_1
// with the tutorial's hint on why shop resources are blocked.
void TellKeysAreLocked() {
  auto explain = [] {
    Bubble::Set(UICommonDialog::instance()->button_1, TutorialMenuBlocker::Hint(TutorialMenuBlocker::ShopResources), 3,
                Bubble::UpRight);
  };
  UICommonDialog::ShowDialog({.text = Loc::Get("Вам не хватает ключей"),
                              .OnOK = explain,
                              .text_ok = Loc::Get("Купить"),
                              .show_close_button = true,
                              .OKButtonGrayscale = true});
}

/// Or says what is in the way.
void OpenCaskets(Widget& button, int count, bool areKeysLocked) {
  int keys = UIShopGacha::CostOf(count);
  bool areEnoughLeft = UIShopGacha::Left() >= count, hasKeys = PanelData::current.keys >= keys;
  // The click is played here when caskets or keys are short; with enough of both, this function
  // plays no sound.
  if (!areEnoughLeft || !hasKeys) PlayClick();
  // The day's remainder is tested before the keys, so a player who lacks both is told to come back
  // tomorrow and isn't offered gold for caskets that can't be had.
  if (!areEnoughLeft) return Bubble::Set(button, Loc::Get("Приходите завтра"), 3, Bubble::UpLeft);
  if (!hasKeys && areKeysLocked) return TellKeysAreLocked();
  ResourceCostCheck::PerformForKeys([count](bool isRestPaidInGold) { UIShopGacha::Buy(count, isRestPaidInGold); },
                                    keys);
}

// Leaves the label alone while caskets remain. Whether the timer is visible is decided by the Set
// methods, not here.
void ShowCasketsWait(Label& label, int seconds) {
  if (UIShopGacha::IsComplete()) label.SetText(StringTools::SecondsToCooldownTwoShortWord(seconds));
}

}  // namespace

// At 5 keys a casket, 50 of them cost 250. Before the first answer the cost is 0.
int UIShopGacha::CostOf(int count) { return current_data ? SafeMul(current_data->keys, count) : 0; }

// With a limit of 100 and 60 opened, 40 are left. Without data this is 0 too, so IsComplete is
// also true before the first Set.
int UIShopGacha::Left() { return current_data ? SafeSub(current_data->dayLimit, current_data->count) : 0; }

// current_data has to be stored first: IsComplete, Left and SetButton read it, not the parameter.
void UIShopGacha::Set(const GachaInfo& data) {
  constexpr int kOpenedBeforeCounting = 50;
  current_data = data;
  timer_object->SetActive(IsComplete());
  // The remainder appears from the 50th opened casket on, and gives way to the timer when none are
  // left.
  chest_left->SetActive(!IsComplete() && data.count >= kOpenedBeforeCounting);
  chest_left->SetText(CasketsLeft(std::to_string(Left())));
  SetButton(*buttonSprite_X1, *buttonText_X1, 1);
  SetButton(*buttonSprite_Xn, *buttonText_Xn, Xn);
  plus->SetActive(Player::buyGacha);
  if (auto screen = BuiltPanelOf<UIShopGachaChest>()) screen->UpdateScreenData();
}

// Grey depends on the day's remainder alone. With 20 left the button for 50 is grey and the one
// for 1 is not; a lack of keys shows up only on the tap, in OpenCaskets.
void UIShopGacha::SetButton(Sprite& buttonSprite, VUILabel& text, int count) {
  std::string cost = Format(Loc::Get("за 0"), Coin("KEYS", 32, 5) + std::to_string(CostOf(count)));
  text.GenerateLabelObjects(Format("[center]{0} {1}[/center]", count, cost));
  SetGrey(buttonSprite, Left() < count);
}

void UIShopGacha::OnEnabled() {
  HearWhileShown(ShopTimers::ShopUpdateTimer, [this](int seconds) { UpdateTimer(seconds); });
}

void UIShopGacha::UpdateTimer(int time) { ShowCasketsWait(*label_timer, time); }

void UIShopGacha::OnInfo() {
  PlayClick();
  // True empties the list of winners and asks for it anew. Its answer is accepted only while the
  // state is ShopGachaChest, which the next line sets.
  PanelOf<UIShopGachaChest>()->Set(true);
  StateMachine::SetState(GameState::ShopGachaChest);
}

void UIShopGacha::OnBuy_X1() { Open(*buttonSprite_X1, 1); }

void UIShopGacha::OnBuy_Xn() { Open(*buttonSprite_Xn, Xn); }

// The section looks up whether the tutorial blocks shop resources, so a lack of keys may end in
// the dialog about locked keys.
void UIShopGacha::Open(Widget& button, int count) {
  OpenCaskets(button, count, TutorialMenuBlocker::IsBlocked(TutorialMenuBlocker::ShopResources));
}

void UIShopGacha::Buy(int count, bool withGold) {
  QueuePurchase("buy_gacha", [=] { RequestOf<ShopMainRequest>()->SendBuyGacha(count, withGold); });
}

// With 30 caskets left the button is grey at x50 and x100 but not at x10.
void IMultiplierButtonScreen::SetButtons() {
  mult_x->SetText(Format("x{0}", UIShopGacha::Multiplier()));
  std::string cost = Coin("KEYS", 32, 5) + Grouped(UIShopGacha::FinalCost());
  price->GenerateLabelObjects(Centered(Format(Loc::Get("Открыть за 0"), cost)));
  SetGrey(*button_sprite, UIShopGacha::Left() < UIShopGacha::Multiplier());
}

// The other screen may have moved the shared multiplier on while this one was hidden, so the
// button is redrawn at each showing.
void IMultiplierButtonScreen::OnEnabled() {
  SetButtons();
  HearWhileShown(ShopTimers::ShopUpdateTimer, [this](int seconds) { UpdateTimer(seconds); });
}

void IMultiplierButtonScreen::UpdateTimer(int time) { ShowCasketsWait(*label_timer, time); }

// Passing false skips the dialog about locked keys: a shortage goes straight to ResourceCostCheck.
void IMultiplierButtonScreen::OnBuy() { OpenCaskets(*button_sprite, UIShopGacha::Multiplier(), false); }

void IMultiplierButtonScreen::OnMultX() {
  PlayClick();
  SetMultX();
}

// Steps through 1, 10, 50, 100 and 500, then wraps: index 4 becomes 5 % 5 = 0, which is x1. The
// reference writes to the shared static, so the choice holds for both screens.
void IMultiplierButtonScreen::SetMultX() {
  int& index = UIShopGacha::current_multiplier_index;
  index = (index + 1) % static_cast<int>(UIShopGacha::multipliers.size());
  SetButtons();
}

void UIShopGachaChest::Set(bool luckersInit) {
  JackpotAdminCB->SetActive(IsAdminMode());
  // Filled once, as the box has items from then on. This stands before the check of current_data,
  // so it doesn't wait for the shop's answer.
  if (IsAdminMode() && JackpotAdminCB->Items().empty()) ShopAdminController::SetUpJackpotBox(*JackpotAdminCB);
  if (!UIShopGacha::current_data) return;
  timer_object->SetActive(UIShopGacha::IsComplete());
  label_boxLeft->SetActive(!UIShopGacha::IsComplete());
  label_boxLeft->SetText(CasketsLeft(Grouped(UIShopGacha::Left())));
  if (luckersInit) luckers->Init();
}

// False keeps the winners and their scroll position while the numbers change.
void UIShopGachaChest::UpdateScreenData() {
  Set(false);
  if (auto info = BuiltPanelOf<UIShopGachaChestInfo>()) info->Set();
}

void UIShopGachaChest::OnChestInfo() {
  PlayClick();
  PanelOf<UIShopGachaChestInfo>()->Set();
  StateMachine::SetState(GameState::ShopGachaChestInfo);
}

// Both close to the screen before them, but never to a reward that has been played.

void UIShopGachaChest::OnClose() {
  using enum GameState;
  PlayClose();
  // The info screen is skipped as well. Otherwise closing the chest after a visit there would lead
  // back to the info, whose own close leads to the chest again.
  StateMachine::SetState(StateHistory::GetLastStateExcept({ShopGachaChest, ShopGachaChestInfo, RewardTemp}));
}

void UIShopGachaChestInfo::OnClose() {
  PlayClick();
  StateMachine::SetState(StateHistory::GetLastStateExcept({GameState::ShopGachaChestInfo, GameState::RewardTemp}));
}

// The lines are placed before the scroll is reset, so that it starts from the finished layout.
void UIShopGachaChestInfo::OnEnabled() {
  IMultiplierButtonScreen::OnEnabled();
  description_scroll->object().Get<Dock>()->Place();
  description_scroll->Reset();
}

void UIShopGachaChestInfo::Set() {
  // The footer's daily figure comes from this constant; dayLimit isn't read for it.
  constexpr int kCasketsADay = 5000;
  if (!UIShopGacha::current_data) return;
  timer_object->SetActive(UIShopGacha::IsComplete());
  label_boxLeft->SetText(UIShopGacha::IsComplete() ? Loc::Get("Шкатулки закончились, приходите завтра")
                                                   : CasketsLeft(Grouped(UIShopGacha::Left())));
  label_footer->SetText(Format("{0}. {1}", Format(Loc::Get("Каждый день доступно 0 шкатулок"), Grouped(kCasketsADay)),
                               Loc::Get("Чтобы узнать шансы нажми на справку")));
  SetDescriptions();
}

// Dereferences current_data unchecked, so it may be called only after a check such as the one in
// Set.
void UIShopGachaChestInfo::SetDescriptions() {
  const GachaInfo& data = *UIShopGacha::current_data;
  // The bounds arrive as text. Whole numbers get their digits grouped, and whatever ParseInt can't
  // read is shown as it came.
  auto grouped = [](const std::string& text) {
    std::optional<int> number = ParseInt(text);
    return number ? Grouped(*number) : text;
  };
  auto describe = [&](int line, const char* term, const std::string& least = "", const std::string& most = "") {
    bonus_description.at(line - 1)->SetText(Format(Loc::Get(term), grouped(least), grouped(most)));
  };
  describe(1, "от 0 до 1 золота", data.goldMin, data.goldMax);
  describe(2, "от 0 до 1 серебра", data.silverMin, data.silverMax);
  describe(3, "от 0 до 1 опыта случайной карте", data.expCardMin, data.expCardMax);
  describe(5, "От 0 до 1 случайных частиц", data.particlesMin, data.particlesMax);
  describe(6, "От 0 до 1 осколков камней от серого до оранжевого", data.gemsMin, data.gemsMax);
  describe(7, "От 0 до 1 вещей 1-10 главы", data.itemMin, data.itemMax);
  describe(8, "Шанс получить +1 уровень карте!");
  describe(9, "Шанс получить новую карту!");
}

void UIShopGachaChestInfo::OnInfo() { Taps::Help("information_gacha", "Драгоценная шкатулка", HelpData::GachaServer); }
