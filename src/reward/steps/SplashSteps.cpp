/*
 * Shows and hides the splashes that tell where a reward comes from, how a fight ended, or which
 * quest or spell is involved. Most steps are cues: the constructor stores a lambda, and the
 * widgets change only at Play. RA_SplashPvP and RA_SplashExplore instead hold the queue until a
 * tap or their timer. Steps share widgets and their tweens, so a step that sets text or a start
 * position must play before the one that shows the shield.
 */
#include "reward/steps/SplashSteps.h"

#include "competitions/clan_war/results/UIClanWarFinish.h"
#include "fight/lobby/result/UIFightVictory.h"
#include "fight/screen/table/UIFight.h"
#include "reward/screen/UIReward_v03.h"
#include "reward/steps/StageWidgets.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"

namespace {

/// The splash of each source.
struct SourceSplash {
  UIReward_v03& screen;
  // Not const, because the casket sources write their title into it.
  RewardData& data;

  void ResetGlow() const {
    screen.back_glow->ToEnd();
    screen.radiance_big_scale->ToStart();
  }
  void ShowGradient() const {
    screen.background_gradient->SetToDefault();
    screen.background_gradient->Show(true, false);
  }
  /// With resources under it, it stands in the sun on a plain ground.
  void OfChest(const std::string& title, bool withResources = false) const {
    ResetGlow();
    // The sun and the gradient ground go together: both depend on withResources.
    if (withResources) ShowGradient();
    screen.new_chest_splash->SetActive(true);
    screen.new_chest_splash->Show(title, "");
    screen.new_chest_splash->ShowSun(withResources, false);
  }
  void OfPrize(const std::string& title, const std::string& more) const {
    ResetGlow();
    screen.prize_splash->SetActive(true);
    screen.prize_splash->Show(title, more);
  }
  // Pass a std::string to reach the overload above. A bare literal as second argument would turn
  // into a bool and end up here.
  void OfPrize(const std::string& title, bool mayBeTenfold) const {
    OfPrize(title, mayBeTenfold && data.isX10Reward ? Loc::Get("Вам повезло, награда X10!") : "");
  }
  std::string SaleTitle() const {
    // A plain sale ignores customTitle; only a special sale uses it, with a default when it is
    // empty.
    if (!UIReward_v03::panel_data->isSpecialSale) return Loc::Get("Ежедневная акция");
    return data.customTitle.empty() ? Loc::Get("Специальное предложение") : data.customTitle;
  }

  // Only the chest splashes of Shop and Sale look at resourcesFirst. A source without a case shows
  // no splash.
  void Show(bool resourcesFirst) const {
    switch (screen.initiator_type) {
      using enum RewardSource;
      case Shop:
        return OfChest(data.customTitle.empty() ? Loc::Get("Сундук куплен") : data.customTitle, resourcesFirst);
      case FreeChest: return OfChest(Loc::Get("reward_splash_title_freechest"));
      // This source has no default title, so an empty customTitle is passed on as it is.
      case ShopResources: return OfChest(data.customTitle, true);
      case Sale: return OfChest(SaleTitle(), resourcesFirst);
      case Present:
      case StarterPack:
        ShowGradient();
        return OfPrize(data.customTitle.empty() ? Loc::Get("reward_prize") : data.customTitle, true);
      // Here customTitle is the second line under a fixed title, not the title itself, so this
      // takes the overload with two strings.
      case TournamentChest: return OfPrize(Loc::Get("Сундук Турнира"), data.customTitle);
      case ChampionshipMain: return OfPrize(Loc::Get("Сундук чемпионата"), false);
      case Halloween: return OfPrize(Loc::Get("Halloween"), true);
      case NewYear:
      case NewYearTree: return OfPrize(Loc::Get("Новый год"), true);
      case Valentine: return OfPrize(Loc::Get("Сердце Зимы"), true);
      case GoblinsShop: return OfPrize(Loc::Get("goblins_main_title"), true);
      case Gacha:
        // Both ends of the tween get the same place, so the group stands at a height of 165
        // instead of moving there.
        screen.new_chest_splash->group_tween_pos->from = screen.new_chest_splash->group_tween_pos->to = {0, 165};
        [[fallthrough]];
      // The title is stored in the shared panel data, so whatever reads customTitle after this
      // step sees it too.
      case GoblinsFight: data.customTitle = Loc::Get("Шкатулки открыты"); return OfChest(data.customTitle);
      case SafeBuy: screen.safe_splash->SetActive(true); return PlayEntrance(*screen.safe_splash);
      default: return;
    }
  }
};

// The list holds the victory splash at index 0 and the other at 1: isVictory true gives at(0),
// false gives at(1).
Object& ClanWarSplash(UIReward_v03& screen, bool isVictory) { return *screen.ClanWarFight_splashList.at(!isVictory); }

template <class Shield>
Routine CallShieldLater(Shield& shield, float delay, void (Shield::*operation)()) {
  // Callers do not wait for this routine, so their step goes on at once. It keeps only a
  // reference, and the shield must still exist when the delay is over.
  co_await Seconds{delay};
  (shield.*operation)();
}

}  // namespace

// Where the reward comes from -----------------------------------------------------------------------------------------

RA_Splash::RA_Splash(UIReward_v03& screen, bool isResourcesFirstReward)
    : CueStep([=, &screen] { SourceSplash{screen, *UIReward_v03::panel_data}.Show(isResourcesFirstReward); }) {
  // This runs when the step is built and the lambda when it plays, so in between the flag is ahead
  // of what is on screen.
  screen.splash_is_shown = true;
}

RA_SplashHide::RA_SplashHide(UIReward_v03& screen, bool animateGlow)
    : CueStep([=, &screen] {
        // Both are hidden because the step does not know which of them the source has used.
        screen.new_chest_splash->Hide();
        screen.prize_splash->Hide();
        if (animateGlow) screen.radiance_big_pos->Restart();
      }) {
  screen.splash_is_shown = false;
}

RA_JackpotSplash::RA_JackpotSplash(UIReward_v03& screen, bool show)
    : CueStep([=, &screen] { show ? screen.jackpot_splash->Show() : screen.jackpot_splash->Hide(); }) {}

RA_SplashNewLevel::RA_SplashNewLevel(UIReward_v03& screen, int level_old, int level_new, int exp_increment)
    : CueStep([=, &screen] { screen.new_level_splash->Show(level_old, level_new, exp_increment); }) {}

// How a fight ended ---------------------------------------------------------------------------------------------------

RA_Undertape::RA_Undertape(UIReward_v03& screen, std::vector<std::string> additional)
    : CueStep([=, &screen] {
        UILabelChangeSheduler& lines = *screen.undertape;
        // These are added before the fight screen adds its own lines, which puts them first.
        for (const std::string& text : additional) lines.Add(text, 3);
        PanelOf<UIFight>()->victory_screen->SetUndertapeLabel(lines);
        lines.object().position = {0, UIFight::current_enemy_data.is_tournament ? 50.f : -14.f};
        // RA_SplashExplore asks the same label for its text, so this step has to play before it.
        lines.SetActive(lines.HasText());
      }) {}

// The delay counts from Play. The cue itself is complete at once, so later steps may run while the
// lines are still visible.
RA_UndertapeHide::RA_UndertapeHide(UIReward_v03& screen, float delay)
    : CueStep([=, &screen] { screen.waitAndExecute->Set(delay, [&screen] { screen.undertape->SetActive(false); }); }) {}

void RA_SplashPvP::Begin() {
  screen.pvp_splash->Show(is_victory);
  // A defeat with no stars before it stays for 4.7 seconds; a victory, or a defeat with stars, for
  // 2.7.
  bool mayFall = !is_victory && UIReward_v03::panel_data->pve_stars_old == 0;
  SkipAfter(mayFall ? 4.7f : 2.7f);
}

RA_SplashPvPHide::RA_SplashPvPHide(UIReward_v03& screen) : CueStep([&screen] { screen.pvp_splash->Reset(); }) {}

void RA_SplashExplore::Begin() {
  if (!it_was_victory) {
    screen.pve_defeat_splash->Show();
    return SkipAfter(1);
  }
  constexpr float kRoomForAReason = 74;
  UIFightWinShield& shield = *screen.pve_win_splash;
  // This adds to the start position instead of setting it, so RA_CorrectPvESplashPosition must
  // play earlier. If that set a y of 100 and there are lines under the tape, the shield starts
  // from 174.
  if (screen.undertape->HasText()) shield.victory_tween_pos->from.y += kRoomForAReason;
  shield.SetStars(*UIReward_v03::panel_data);
  shield.SetTapeText(tapeText.empty() ? Loc::Get("ПОБЕДА") : tapeText);
  shield.Show();
  shield.PlayFireworks();
  // The stars start 2 seconds in and the step ends by itself at 3.5, which leaves them 1.5
  // seconds. A tap ends the step sooner but does not stop this routine.
  CallShieldLater(shield, 2, &UIFightWinShield::ShowStarsProcess);
  SkipAfter(3.5f);
}

RA_SplashExploreHide::RA_SplashExploreHide(UIReward_v03& screen, bool is_win, float delay)
    : CueStep([=, &screen] {
        // The two shields are of different classes, so each needs its own call; is_win must match
        // the shield that was shown.
        if (is_win) CallShieldLater(*screen.pve_win_splash, delay, &UIFightWinShield::MoveUp);
        else CallShieldLater(*screen.pve_defeat_splash, delay, &UIFightDefeatShield::MoveUp);
      }) {}

RA_CorrectPvESplashPosition::RA_CorrectPvESplashPosition(UIReward_v03& screen, Vec2 pos)
    : CueStep([=, &screen] { screen.pve_win_splash->victory_tween_pos->from = pos; }) {}

// Either shield gets its start position before Show. Unlike RA_SplashExplore, this is a cue and
// does not hold the queue, and it starts neither fireworks nor the star routine.
RA_SplashChampionship::RA_SplashChampionship(UIReward_v03& screen, bool is_win)
    : CueStep([=, &screen] {
        constexpr Vec2 kPlace{0, 89};
        if (!is_win) {
          screen.pve_defeat_splash->defeat_tween_pos->from = kPlace;
          return screen.pve_defeat_splash->Show();
        }
        UIFightWinShield& shield = *screen.pve_win_splash;
        shield.victory_tween_pos->from = kPlace;
        shield.SetStars(*UIReward_v03::panel_data);
        shield.SetTapeText(Loc::Get("ПОБЕДА"));
        shield.Show();
      }) {}

RA_SplashEpicWin::RA_SplashEpicWin(UIReward_v03& screen) : CueStep([&screen] { screen.epicwin_splash->Show(""); }) {}

RA_SplashClanWarFight::RA_SplashClanWarFight(UIReward_v03& screen, bool is_victory, bool is_draw)
    : CueStep([=, &screen] {
        Object& splash = ClanWarSplash(screen, is_victory);
        // The component is looked up and may be missing, in which case the label is left alone. A
        // draw comes with is_victory false, so it uses the defeat splash with another text.
        if (auto defeat = splash.Get<UIFightClanWarSplashDefeat>())
          defeat->SetLabel(is_draw ? Loc::Get("НИЧЬЯ") : Loc::Get("ПОРАЖЕНИЕ"));
        splash.SetActive(true);
        PlayEntrance(splash);
        // Hiding plays this tween, so it is put back to its start in case the splash has left
        // before.
        if (auto leaving = splash.Get<TweenPosition>()) leaving->ToStart();
      }) {}

RA_SplashClanWarHide::RA_SplashClanWarHide(UIReward_v03& screen, bool is_win)
    : CueStep([=, &screen] {
        Object& splash = ClanWarSplash(screen, is_win);
        // A splash with a tween moves away and is not switched off here; one without is just
        // switched off.
        if (auto leaving = splash.Get<TweenPosition>()) leaving->Restart();
        else splash.SetActive(false);
      }) {}

RA_ClanWarFight_Undertape::RA_ClanWarFight_Undertape(UIReward_v03& screen)
    : CueStep([&screen] {
        screen.ClanWarFight_Undertape->SetActive(true);
        // Both texts come from the result panel, so without one the labels keep what they have.
        // The front calls need at least one label below each object.
        if (auto result = BuiltPanelOf<UIClanWarFinish>()) {
          result->SetUndertapeText(*screen.ClanWarFight_Undertape->GetAllBelow<Label>().front());
          ClanWarSplash(screen, true).GetAllBelow<Label>().front()->SetText(result->TapeText());
        }
        PlayEntrance(*screen.ClanWarFight_Undertape);
      }) {}

RA_ClanWarFight_UndertapeHide::RA_ClanWarFight_UndertapeHide(UIReward_v03& screen)
    : CueStep([&screen] { screen.ClanWarFight_Undertape->SetActive(false); }) {}

// Quests, trophies and spells -----------------------------------------------------------------------------------------

RA_SplashQuest::RA_SplashQuest(UIReward_v03& screen, float yPos)
    : CueStep([=, &screen] {
        screen.quest_splash->object().position = {0, yPos};
        screen.quest_splash->Show(screen.initiator_type, screen.panel_data->customTitle);
      }) {}

RA_SplashQuestMulti::RA_SplashQuestMulti(UIReward_v03& screen)
    : CueStep([&screen] {
        // RA_SplashQuest may have moved this shared splash, so its place is reset.
        screen.quest_splash->object().position = {};
        screen.quest_splash->ShowWithMultiply();
      }) {}

RA_SplashQuestTrophy::RA_SplashQuestTrophy(UIReward_v03& screen)
    : CueStep([&screen] {
        screen.quest_splash->object().position = {};
        screen.quest_splash->ShowWithTrophy();
      }) {}

RA_SplashQuest_Hide::RA_SplashQuest_Hide(UIReward_v03& screen) : CueStep([&screen] { screen.quest_splash->Hide(); }) {}
RA_QuestPremiumMulti::RA_QuestPremiumMulti(UIReward_v03& screen) : CueStep([&screen] { screen.quest_multi->Show(); }) {}

RA_QuestTrophyInfo::RA_QuestTrophyInfo(UIReward_v03& screen, std::optional<TrophyData> data)
    : CueStep([=, &screen] {
        // With no trophy data the step passes without showing anything.
        if (data) screen.quest_trophy->Show(*data);
      }) {}

RA_QuestTrophyInfo_Hide::RA_QuestTrophyInfo_Hide(UIReward_v03& screen)
    : CueStep([&screen] { screen.quest_trophy->Hide(); }) {}

RA_SpellSplash::RA_SpellSplash(UIReward_v03& screen) : CueStep([&screen] { screen.spell_splash->Show(); }) {}
RA_SpellSplash_Hide::RA_SpellSplash_Hide(UIReward_v03& screen) : CueStep([&screen] { screen.spell_splash->Hide(); }) {}

// The lambda holds its own copy of data, so the caller's need not last until Play.
RA_SpellInfo::RA_SpellInfo(UIReward_v03& screen, DataPool::SpellDataShort data)
    : CueStep([=, &screen] { screen.spell_info->Show(data); }) {}

RA_SpellInfo_Hide::RA_SpellInfo_Hide(UIReward_v03& screen) : CueStep([&screen] { screen.spell_info->Hide(); }) {}
