/*
 * Shows what is left of the arena's limits for gold, silver or event tokens, counts down to the
 * next refill and animates rewards. Set() stores the amounts left and the coming refill, then
 * starts the timer through SetRefill(). OnTick() updates the countdown, and at zero ShowRefilled()
 * adds the stored refill to the stored amounts, so Set() has to come first. Pay() is the animation
 * that both kinds of limit share.
 */
#include "fight/lobby/FightLimits.h"

#include <algorithm>

#include "app/hud/CommonPanelHeader.h"
#include "base/Format.h"
#include "base/SafeMath.h"
#include "data/ArtCollection.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/Times.h"
#include "ui/toolkit/labels/UILabelAnimation.h"

using FormatStringTool::ToStringWithSpaces;

namespace {

std::string Gain(int amount, const std::string& noun) { return Format("+{0} {1}", ToStringWithSpaces(amount), noun); }

}  // namespace

void RefillingLimit::SetRefill(int seconds, const std::string& amounts) {
  constexpr float kTolerance = 2;
  // Below one second there is nothing to wait for, so the countdown is hidden and no timer is
  // started.
  ShowTimer(seconds >= 1);
  if (seconds < 1) return;
  cooldown_res->SetText(amounts);
  timer->OnTick = [this](float left) { OnTick(left); };
  timer->Set(static_cast<float>(seconds), kTolerance);
  timer->Ping();
}

void RefillingLimit::ShowTimer(bool isShown) {
  timer->SetActive(isShown);
  cooldownTextHolder->SetActive(isShown);
  shadow->SetHeight(isShown ? 98 : 52);
}

void RefillingLimit::OnTick(float secondsLeft) {
  if (secondsLeft > 0)
    return cooldown->SetText(
        Format(Loc::Get("через 0"), StringTools::SecondsToCooldown(static_cast<std::int64_t>(secondsLeft))));
  // The refilled amounts are worked out from what Set() stored, without asking the server.
  ShowRefilled();
  ShowTimer(false);
}

void RefillingLimit::Pay(Label& counter, FlyingResource* coins, int left, int reward) {
  if (reward == 0) return;
  if (coins) coins->PlayWithExplosion(reward, true);
  // `left` no longer contains the reward, so the counter starts above it: 70 left after a reward
  // of 30 runs from 100 down to 70.
  counter.object().GetOrAdd<UILabelAnimation>().PlayFromToFormat("{0}", SafeAdd(left, reward), left, 1);
}

void UIFightWait_Limits::Set(int gold, int silver) {
  const PanelData& player = PanelData::current;
  goldLimitLabel->SetText(ToStringWithSpaces(goldCount = gold));
  silverLimitLabel->SetText(ToStringWithSpaces(silverCount = silver));
  // The refill can't go past the maximum: with 480 of 500 and a league refill of 50, only 20 is
  // announced. At the maximum it is 0, and that currency is left out of the text.
  goldRegen = std::min(Player::league.goldRegen, SafeSub(player.gold_limit_max, player.gold_limit));
  silverRegen = std::min(Player::league.silverRegen, SafeSub(player.silver_limit_max, player.silver_limit));
  std::string amounts = goldRegen != 0 ? Gain(goldRegen, Loc::Get("2 золота")) : "";
  if (goldRegen != 0 && silverRegen != 0) amounts += ", ";
  if (silverRegen != 0) amounts += Gain(silverRegen, Loc::Get("2 серебра"));
  SetRefill(player.pvp_limit_time, amounts);
}

void UIFightWait_Limits::AnimateReward(int gold, int goldReward, int silver, int silverReward) {
  // The player has it already, but the header counts it when it lands.
  CommonPanelHeader::AnimatedGoldUpdate(-std::max(0, goldReward), false);
  // A negative reward counts as 0, so it can't raise the number in the header.
  CommonPanelHeader::AnimatedSilverUpdate(-std::max(0, silverReward), false);
  Pay(*goldLimitLabel, goldLimitFly.get(), goldCount = gold, goldReward);
  Pay(*silverLimitLabel, silverLimitFly.get(), silverCount = silver, silverReward);
}

void UIFightWait_Limits::ShowRefilled() {
  goldLimitLabel->SetText(ToStringWithSpaces(SafeAdd(goldCount, goldRegen)));
  silverLimitLabel->SetText(ToStringWithSpaces(SafeAdd(silverCount, silverRegen)));
}

void UIFightWait_IceArenaLimits::Set(int limit, int type) {
  const PanelData& player = PanelData::current;
  iceArenaLimitLabel->SetText(ToStringWithSpaces(iceArenaCount = limit));
  rewardType = type;
  // Types count from 1 and the icons from 0, so type 2 shows the second icon.
  for (int k = 0; k < std::ssize(rewardIconOptions); ++k) rewardIconOptions[k]->SetActive(type == k + 1);
  iceArenaRegen = std::min(player.iceArena_regen, SafeSub(player.iceArena_limit_max, player.iceArena_limit));
  // Picks the noun's form by the size of the refill. A type other than the two known ones gets the
  // number without a noun.
  auto noun = [this](const char* one, const char* few, const char* many) {
    return StringTools::GetProperNumeralString(iceArenaRegen, Loc::Get(one), Loc::Get(few), Loc::Get(many));
  };
  SetRefill(player.iceArena_limit_time,
            Gain(iceArenaRegen, type == Heart       ? noun("1 сердечко", "2 сердечка", "5 сердечек")
                                : type == Snowflake ? noun("1 снежинка", "2 снежинки", "5 снежинок")
                                                    : ""));
}

void UIFightWait_IceArenaLimits::AnimateReward(int tokenCount, int reward) {
  // The type serves as an index below, so an unknown one has to be caught here; its counter still
  // runs, but no coins fly.
  bool isKnown = rewardType == Snowflake || rewardType == Heart;
  Pay(*iceArenaLimitLabel, isKnown ? iceArenaLimitFlyOptions[rewardType - 1].get() : nullptr, tokenCount, reward);
}

void UIFightWait_IceArenaLimits::ShowRefilled() {
  iceArenaLimitLabel->SetText(ToStringWithSpaces(SafeAdd(iceArenaCount, iceArenaRegen)));
}

Routine UIArenaPumpkinsReward::Show(int count, std::string type) {
  pumpkinCount = count;
  countLabel->SetText(std::to_string(count));
  // Without a header the coins keep the target they had.
  if (auto header = CommonPanelHeader::Instance()) flying->another_target = header->avatar_sprite->object();
  art->SetArt(ArtCollection::GetResourceArt(type));
  // Moves the string away, so the art has to be looked up before this.
  flying->type = std::move(type);
  mainAlpha->Restart();
  // Leaves the count on show for a moment before the coins fly off.
  co_await Seconds{1.5};
  Fly();
}

// Takes both the coins and the fade back to their start, so that Show() can run again.
void UIArenaPumpkinsReward::Reset() {
  flying->Reset();
  mainAlpha->ToStart();
}
