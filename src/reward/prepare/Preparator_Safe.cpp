/*
 * Lines up the steps that show winnings going into the safe and being multiplied there. One entry
 * works out the gain from the reported safe value and plays it as a reward of its own. The other
 * breaks into a running reward: it saves the waiting steps, empties the queue, adds the safe's
 * steps and puts the saved ones back behind them. Both take their pauses from one film object per
 * run and share the opening and the multiplying. Most of the work is queued, but the fight's
 * result is hidden and the token copied at once, while the steps are lined up.
 */
#include "reward/prepare/Preparator_Safe.h"

#include "base/SafeMath.h"
#include "competitions/championship/UIChampionshipReward.h"
#include "reward/prepare/Recipe.h"
#include "reward/widgets/UIRewardSplashPvP.h"
#include "screens/menu/hub/UIMainMenuSafe.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"
#include "shop/safe/UISafeReward.h"
#include "text/Counts.h"
#include "ui/toolkit/effects/Splashes.h"
#include "ui/toolkit/labels/UILabelAnimation.h"

namespace {

/// The numbers by which `RA_Safe` knows the safe's animations.
enum SafeAnimation {
  kShowAlone = 1,
  kTakeToken = 3,
  // Counts on from 3, so this is 4 and kGlow is 13. A name put in between would shift all that
  // follow and call other animations.
  kPourCoins,
  kCountMultiplied,
  kMultiplierComes,
  kMultiplierGoes,
  kShowTotal,
  kFlyToHeader,
  kSwapTokens,
  kTokenRises,
  kOwnTokenRises,
  kGlow,
};

// In seconds, nearly 28 hours, so in practice a tap ends it.
constexpr float kUntilATap = 99999;

/// The pauses of the safe's film. One tap ends them all, and a small sum goes by without its long ones.
class SafeFilm {
public:
  // A sum of 19 makes a short film, 20 a full one.
  SafeFilm(UIReward_v03& screen, int amount) : screen(screen), isShort(amount < kSmallSum) {}

  bool IsShort() const { return isShort; }
  void Pause(float seconds) { screen.Add<FilmPause>(isOver, seconds); }
  // The tap that ends this look also ends the pauses queued after it, since they share the flag.
  void LookAtTheTotal() { Pause(isShort ? 1 : kUntilATap); }

private:
  static constexpr int kSmallSum = 20;

  // Holds the flag by shared pointer, because the film is a local object and is gone before its
  // pauses play. Skip() doesn't end this pause alone: it sets the flag that every pause of the
  // same film reads in IsComplete().
  struct FilmPause : RA_Wait {
    FilmPause(std::shared_ptr<bool> isOver, float seconds) : RA_Wait(seconds), isOver(std::move(isOver)) {}
    void Skip() override { *isOver = true; }
    bool IsComplete() const override { return *isOver || RA_Wait::IsComplete(); }
    std::shared_ptr<bool> isOver;
  };

  UIReward_v03& screen;
  bool isShort;
  std::shared_ptr<bool> isOver = std::make_shared<bool>(false);
};

// All but the queued background step happens at once. The list of clan war splashes must not be
// empty, and the championship panel is touched only if it has been built.
void HideFightResult(UIReward_v03& screen) {
  screen.ClanWarFight_splashList.front()->SetActive(false);
  screen.ClanWarFight_Undertape->SetActive(false);
  screen.pve_win_splash->SetActive(false);
  screen.pvp_splash->Reset();
  screen.undertape->Clear();
  screen.Add<RA_SefeBackground_Hide>();
  if (Ref<UIChampionshipReward> championship = BuiltPanelOf<UIChampionshipReward>()) {
    championship->cups_root->SetActive(false);
    championship->champion_mark->SetActive(false);
    championship->description_label->SetActive(false);
  }
}

void AddSafeOpening(UIReward_v03& screen, SafeFilm& film) {
  screen.Add<RA_SetFooter>(Footer::Safe, true);
  screen.Add<RA_SetAudioClip>(AudioList::OpenChest);
  film.Pause(0.5f);
}

/// From the multiplier to the new total.
void AddMultiplying(UIReward_v03& screen, SafeFilm& film, int amount, Ref<UIResourcesReward> token) {
  // A small sum goes straight to the total, without the multiplier, the pouring and their 2.7
  // seconds of pauses.
  if (film.IsShort()) {
    screen.Add<RA_SetAudioClip>(AudioList::Coin);
    screen.Add<RA_Safe>(amount, kShowTotal, token);
    return;
  }
  screen.Add<RA_Safe>(amount, kMultiplierComes, token);
  film.Pause(1.f);
  screen.Add<RA_SetAudioClip>(AudioList::Coin);
  screen.Add<RA_Safe>(amount, kPourCoins, token);
  film.Pause(0.2f);
  screen.Add<RA_Safe>(amount, kCountMultiplied, token);
  film.Pause(1.f);
  screen.Add<RA_Safe>(amount, kMultiplierGoes, token);
  film.Pause(0.5f);
  screen.Add<RA_Safe>(amount, kShowTotal, token);
}

/// The row keeps its own token for the next reward. The copy waits hidden in the same place, ready to rise to the safe.
UIResourcesReward& CopyForTheSafe(UIReward_v03& screen, UIResourcesReward& token, int currency, int amount) {
  // The copy gets another parent than the token, so the position of the token's own parent is
  // added to find the same place.
  const Vec2 place = token.object().position + token.object().Parent()->position;
  auto& copy = screen.Safe->object().Parent()->AddChild("safe_token").Add<UIResourcesReward>();
  copy.Show(amount, place, currency == 1 ? "gold" : currency == 2 ? "silver" : "keys", token.object().scale, true);
  copy.gold_tween_alpha().ToEnd();
  copy.gold_tween_scale().ToEnd();
  copy.alpha_group->ToEnd();
  // Prepared here but left at its start: one second from the token's place up to the safe.
  TweenPosition& rise = copy.gold_tween_pos();
  rise.from = place;
  rise.to = {0, 251};
  rise.duration = 1;
  rise.ToStart();
  copy.SetActive(false);
  screen.Safe->Keep(copy);
  return copy;
}

}  // namespace

bool Preparator_Safe::InitiatorCheck(const UIReward_v03& reward) {
  return !RewardSourceRules::Of(reward.initiator_type).Has(RewardSourceRules::kNotForSafe);
}

void Preparator_Safe::Set(UIReward_v03& screen, RewardData& data) {
  Log::Write("Preparator_Safe");

  Ref<UIMainMenuSafe> safe = UIMainMenuSafe::inst;
  // Leaves the queue untouched when the safe already shows the reported value or more.
  if (!safe || safe->panel_data.value >= data.safeValue) return;
  const int gain = SafeSub(data.safeValue, safe->panel_data.value);
  const int quotient = SafeDiv(gain, safe->panel_data.multiplier);
  const int amount = quotient + (gain / 3.0 > quotient);
  if (amount <= 0) return;

  // OnCloseReward stores the source of the reward just closed here before it runs the safe's
  // action. After these two the result's splashes are hidden one by one, after others the whole
  // stage is cleared.
  if (screen.lastSafeInitiatorType == RewardSource::Arena || screen.lastSafeInitiatorType == RewardSource::Tournament) {
    HideFightResult(screen);
  } else {
    screen.Add<RA_Clear>();
    screen.Add<RA_SetBackgroundGradient>(true, false);
  }
  if (data.safeValue >= safe->panel_data.maximum) safe->needShowSafeAction = true;

  SafeFilm film(screen, amount);
  film.Pause(1.f);
  screen.Add<RA_Safe>(amount, kShowAlone);
  film.Pause(0.4f);
  screen.Add<RA_Safe>(amount, kOwnTokenRises);
  film.Pause(0.4f);
  screen.Add<RA_Safe>(amount, kGlow);
  film.Pause(0.3f);
  AddSafeOpening(screen, film);
  screen.Add<RA_Safe>(amount, kTakeToken);
  film.Pause(1.f);
  // There is no row of resources here, hence no token to pass on.
  AddMultiplying(screen, film, amount, nullptr);
  film.LookAtTheTotal();
  screen.Add<RA_Safe_Hide>();
}

void Preparator_Safe::SetAddAnimationProcess(UIReward_v03& screen, UIResourcesReward& rewardSafe) {
  using enum RewardSource;
  constexpr int kOfAPresent = 5;
  Ref<UIMainMenuSafe> safe = UIMainMenuSafe::inst;
  // Both checks come before the queue is touched, so a reward that doesn't feed the safe plays on
  // undisturbed.
  if (!safe || !InitiatorCheck(screen)) return;
  Log::Write("Preparator_Safe");
  const RewardSource source = screen.initiator_type;
  // The steps and the footer have to be read before Clear() and before the safe sets a footer of
  // its own; both are put back at the end.
  const RewardAnimationQueue::Steps waiting = screen.animationQueue->Waiting();
  const Footer::FooterType footer = screen.footer_controller->ReturnType();
  screen.animationQueue->Clear();

  int won = 0;
  // The sum is read back from the text on the token. A present puts 5 into the safe whatever that
  // text says.
  FormatStringTool::TryParseWithSpaces(rewardSafe.value->Text(), won);
  const int amount = source == Present ? kOfAPresent : won;
  const UIMainMenuSafe::PanelData& held = safe->panel_data;
  // No reported total is used here, so it is worked out: with 100 held and a multiplier of 3, a
  // win of 20 makes 160, which is compared with the maximum.
  if (SafeAdd(held.value, SafeMul(amount, held.multiplier)) >= held.maximum) safe->needShowSafeAction = true;
  const Ref<UIResourcesReward> token = CopyForTheSafe(screen, rewardSafe, held.id, amount);

  SafeFilm film(screen, amount);
  film.Pause(1.f);
  if (source == Arena || source == Tournament || source == ClanWarFight || source == ChampionshipFight) {
    HideFightResult(screen);
    screen.epicwin_splash->Hide();
  } else {
    screen.Add<RA_SefeBackground>(token);
  }
  screen.Add<RA_Safe>(0, kSwapTokens, Ref<UIResourcesReward>(rewardSafe), token);
  film.Pause(0.5f);
  screen.Add<RA_Safe>(amount, kTokenRises, token);
  film.Pause(0.4f);
  AddSafeOpening(screen, film);
  screen.Add<RA_Safe>(amount, kGlow);
  screen.Add<RA_Safe>(amount, kTakeToken, token);
  film.Pause(1.f);
  AddMultiplying(screen, film, amount, token);
  // After a championship fight the total stays a second and doesn't wait for a tap.
  if (source == ChampionshipFight) film.Pause(1.f);
  else film.LookAtTheTotal();

  if (source != Arena) {  // the arena's winnings fly to the header in its lobby
    // Takes the sum from the token's text, not the amount for the safe; the two can differ for a
    // present.
    screen.Add<RA_Safe>(won, kFlyToHeader, token);
    film.Pause(1.f);
  }
  film.Pause(source == Arena || film.IsShort() ? 1.f : 2.f);
  screen.Add<RA_Safe_Hide>();
  // Decides by the steps saved above whether the stage is cleared for them. Three waiting steps
  // keep it, two don't, unless they belong to a quest chest or the lottery. The lottery loses it
  // with exactly one step waiting and keeps it with none.
  bool keepsTheStage = waiting.size() > 2 || source == QuestChest || (source == Gacha && waiting.size() != 1);
  if (!keepsTheStage) screen.Add<RA_Clear>();
  if (footer != Footer::Normal) screen.Add<RA_SetFooter>(footer, true);
  screen.animationQueue->Add(waiting);
}
