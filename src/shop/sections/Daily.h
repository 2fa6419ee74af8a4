#pragma once

#include <optional>

#include "engine/widgets/Controls.h"
#include "shop/data/ShopData.h"
#include "shop/screen/ShopSection.h"
#include "shop/screen/ShopTimers.h"

/// Something free: a button that takes it, or counts down to the next.
class FreePrizeSection : public ShopSection {
public:
  Ref<Sprite> buttonSprite;
  Ref<Label> freeLabel, timeLeftLabel;
  Ref<Object> completeBlock, buttonAnimation, iconAnimation, plus;
  FIELDS(FreePrizeSection, buttonSprite, freeLabel, timeLeftLabel, completeBlock, buttonAnimation, iconAnimation, plus)

  void SetButton(bool isWaiting);

protected:
  /// While the prize isn't there, it tells when to come back.
  void Take(bool isWaiting, int type);

  int timeLeft = 0;
};

/// The prize of the day.
class UIShopDaily : public FreePrizeSection {
public:
  enum DailyType { GOLD, SILVER, KEYS, EXP };

  Ref<Label> title, value;
  int currentDaily = GOLD;
  FIELDS(UIShopDaily, title, value, currentDaily, OnGet, OnPreview)

  void Set(const DailyInfo& info);
  void UpdateTimer(int time);
  void OnGet() { Take(isComplete, GetTypeId(CurrentDaily())); }
  void OnPreview() {}

  DailyType CurrentDaily() const { return static_cast<DailyType>(currentDaily); }
  bool IsComplete(const DailyInfo& info) const;
  std::string GetDailyText(const DailyInfo& info) const;
  /// As the server numbers the prizes.
  static int GetTypeId(DailyType dailyType) { return dailyType >= GOLD && dailyType <= EXP ? dailyType + 1 : 1; }

private:
  bool isComplete = false;
  std::optional<double> reloadedAt;
};

/// The four gifts of a day, one after the other with a wait before each.
class UIShopDailyGifts : public FreePrizeSection {
public:
  enum Stage { Keys, Particles, Silver, Experience, AllTaken };

  Ref<ProgressBar> timeBar;
  std::vector<Ref<Sprite>> giftsIco, giftsIcoCompleted, giftsArt;
  Ref<Label> currentGift;
  FIELDS(UIShopDailyGifts, timeBar, giftsIco, giftsIcoCompleted, giftsArt, currentGift, OnGet)

  void Set(const DailyInfo& info);
  void UpdateTimer(int time);
  void OnGet() { Take(cooldown, GetTypeByStage(currentStage)); }
  static int GetTypeByStage(int stage) { return stage >= Keys && stage < AllTaken ? stage + 2 : 0; }

private:
  void ChooseStage(const DailyInfo& info);
  void SetTimeLine();

  std::optional<DailyInfo> currentData;
  int currentStage = Keys;
  bool cooldown = false;
  ReloadWhenOver wait;
};
