/*
 * Shows the free rewards of the shop: a daily prize, and a run of gifts with a wait between them.
 * Each Set works out whether the reward is still to be waited for, dresses the shared button to
 * match and then hands the remaining time to UpdateTimer. That method keeps timeLeft, from which
 * Take tells the wait when the button is tapped too early; otherwise Take queues the request.
 */
#include "shop/sections/Daily.h"

#include <cmath>

#include "base/Format.h"
#include "base/Utf8.h"
#include "engine/scene/Clock.h"
#include "engine/system/SettingsStore.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shop/ShopMainRequest.h"
#include "shop/screen/UIShop_v02.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/Times.h"
#include "ui/toolkit/hints/Bubble.h"

using namespace ShopTools;

namespace {

// The server says 0 of what is taken, so the device remembers how much it was.
constexpr const char *kLastGold = "dailyPrizeGold", *kLastKeys = "dailyPrizeKeys";

// The count picks one of three plural forms, as in 1 ключ, 2 ключа, 5 ключей.
std::string Counted(int count, const char* one, const char* two, const char* five) {
  return Format("{0} {1}", count,
                StringTools::GetProperNumeralString(count, Loc::Get(one), Loc::Get(two), Loc::Get(five)));
}

std::string CountedKeys(int count) { return Counted(count, "ключ", "ключа", "ключей"); }

}  // namespace

void FreePrizeSection::SetButton(bool isWaiting) {
  SetGrey(*buttonSprite, isWaiting);
  freeLabel->SetText(utf8text::Upper(Loc::Get("Бесплатно")));
  freeLabel->SetActive(!isWaiting);
  timeLeftLabel->SetActive(isWaiting);
  buttonAnimation->SetActive(!isWaiting);
  iconAnimation->SetActive(!isWaiting);
}

void FreePrizeSection::Take(bool isWaiting, int type) {
  PlayClick();
  if (!isWaiting) return Queue("shop_request_get_daily", &ShopMainRequest::SendGetDaily, type);
  auto wait = StringTools::SecondsToCooldownTwoFullWordAccusative(timeLeft);
  Bubble::Set(*buttonSprite, Format(Loc::Get("Приходите через 0"), wait), 3, Bubble::UpLeft);
}

void UIShopDaily::Set(const DailyInfo& info) {
  // Has to be set before UpdateTimer, which returns at once while the prize can still be taken.
  isComplete = IsComplete(info);
  if (!isComplete) SettingsStore::SetInt(kLastGold, info.gold);
  // Full brightness comes first, because UpdateTimer dims the value to 0.6 when the prize is
  // taken.
  value->alpha = 1;
  value->SetText(GetDailyText(info));
  completeBlock->SetActive(isComplete);
  plus->SetActive(!isComplete);
  title->SetTerm("Ежедневная награда");
  SetButton(isComplete);
  UpdateTimer(info.remainingTimeGold);
}

bool UIShopDaily::IsComplete(const DailyInfo& info) const {
  switch (currentDaily) {
    case SILVER: return info.silver == 0;
    case KEYS: return info.keys == 0;
    case EXP: return info.exp == 0;
    default: return info.gold == 0;
  }
}

std::string UIShopDaily::GetDailyText(const DailyInfo& info) const {
  switch (currentDaily) {
    case SILVER: return Format(Loc::Get("0 серебра"), FormatStringTool::ToStringWithSpaces(info.silver));
    case KEYS: return CountedKeys(info.keys);
    case EXP: return Format(Loc::Get("0 опыта"), info.exp);
    default: return Format(Loc::Get("0 золота"), info.gold != 0 ? info.gold : SettingsStore::GetInt(kLastGold));
  }
}

void UIShopDaily::UpdateTimer(int time) {
  constexpr double kBetweenReloads = 5;
  if (!isComplete) return;
  timeLeft = time;
  value->alpha = 0.6f;
  timeLeftLabel->SetText(StringTools::SecondsToCooldownTwoShortWord(time));
  // The first 0 reloads the shop at once. If the new data still says 0, Set leads back here, and
  // without the pause of 5 seconds it would ask again immediately.
  if (time != 0 || (reloadedAt && Clock::Real() - *reloadedAt < kBetweenReloads)) return;
  reloadedAt = Clock::Real();
  UIShop_v02::ForcedUpdateScene();
}

void UIShopDailyGifts::Set(const DailyInfo& info) {
  currentData = info;
  if (info.keys > 0) SettingsStore::SetInt(kLastKeys, info.keys);
  // ChooseStage and SetTimeLine both read the cooldown, so it is set before either runs.
  cooldown = info.remainingTimeGift > 0;
  wait.Forget();
  ChooseStage(info);
  completeBlock->SetActive(currentStage == AllTaken && cooldown);
  // Once everything is taken the art of the keys stays, matching the remembered number of keys
  // that ChooseStage writes.
  for (int i = 0; i < std::ssize(giftsArt); ++i)
    giftsArt[i]->SetActive(i == currentStage || (i == Keys && currentStage == AllTaken));
  for (int i = 0; i < std::ssize(giftsIco); ++i) {
    // The stage serves as an index: icons before it are ticked off and the rest are still to come,
    // so the order of the stages must match that of the icons.
    giftsIco[i]->SetActive(i >= currentStage);
    giftsIcoCompleted[i]->SetActive(i < currentStage);
  }
  SetButton(cooldown);
  plus->SetActive(!cooldown && info.HasGift());
  UpdateTimer(info.remainingTimeGift);
}

// The first amount above zero decides, in the order keys, particles, silver, experience. With
// nothing left and no cooldown, the former stage and text remain.
void UIShopDailyGifts::ChooseStage(const DailyInfo& info) {
  auto enter = [this](Stage stage, const std::string& text) {
    currentStage = stage;
    currentGift->SetText(text);
  };
  if (info.keys > 0) enter(Keys, CountedKeys(info.keys));
  else if (info.particles > 0) enter(Particles, Counted(info.particles, "частица", "частицы", "частиц"));
  else if (info.silver > 0)
    enter(Silver, Format(Loc::Get("0 серебра"), FormatStringTool::ToStringWithSpaces(info.silver)));
  else if (info.exp > 0) enter(Experience, Format(Loc::Get("0 опыта случайной карте"), info.exp));
  else if (cooldown) enter(AllTaken, CountedKeys(SettingsStore::GetInt(kLastKeys)));
}

void UIShopDailyGifts::UpdateTimer(int time) {
  timeLeft = time;
  // A negative time leaves the old text in place.
  if (time >= 0) timeLeftLabel->SetText(StringTools::SecondsToCooldownTwoShortWord(time));
  wait.Watch(time > 0);
  SetTimeLine();
}

/// Each wait between two gifts fills a third of the bar.
void UIShopDailyGifts::SetTimeLine() {
  constexpr float kThird = 0.33f;
  if (!currentData) return;
  auto interval = static_cast<float>(std::int64_t{currentData->timeAccess} - currentData->lastDailyTake);
  // Without a running wait, or with an interval under a second that can't be divided by, the third
  // counts as full. With 1800 of 3600 seconds left the share is 0.165, and at stage number 2 the
  // bar stands at 0.495.
  float share = cooldown && timeLeft >= 1 && interval >= 1 ? (1 - timeLeft / interval) * kThird : kThird;
  timeBar->SetValue(std::round((share + (currentStage - 1) * kThird) * 1000) / 1000);
}
