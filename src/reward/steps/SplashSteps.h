/*
 * Declares the splash steps that are lined up in the reward queue. Those built on CueStep act once
 * at Play and let the queue go on in the same frame; RA_SplashPvP and RA_SplashExplore are
 * complete only after a tap or their time. Showing and hiding are mostly separate steps on the
 * same widget, so the order in the queue decides how long a splash stays.
 */
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Object.h"
#include "reward/screen/RewardData.h"
#include "reward/steps/StageStep.h"

// Where the reward comes from -----------------------------------------------------------------------------------------

/// Shows the splash of the reward's source. Building it sets the screen's `splash_is_shown`.
struct RA_Splash : CueStep {
  // The flag matters for the chest splashes of Shop and Sale, which then get the sun and the
  // gradient; other sources ignore it.
  RA_Splash(UIReward_v03& screen, bool isResourcesFirstReward);
};
/// Building it clears `splash_is_shown`.
struct RA_SplashHide : CueStep {
  // With animateGlow the big radiance also restarts its move; without it only the splashes go.
  RA_SplashHide(UIReward_v03& screen, bool animateGlow);
};
// One step serves both ways: show true opens the splash and false hides it.
struct RA_JackpotSplash : CueStep {
  RA_JackpotSplash(UIReward_v03& screen, bool show);
};
/// Skipped caskets need no splash of their own: the list brings one.
struct RA_GachaSkipSplash : CueStep {
  // CueStep tests its action before calling it, so a null one makes a step that passes at once.
  explicit RA_GachaSkipSplash(UIReward_v03&) : CueStep(nullptr) {}
};
struct RA_SplashNewLevel : CueStep {
  RA_SplashNewLevel(UIReward_v03& screen, int level_old, int level_new, int exp_increment);
};

// How a fight ended ---------------------------------------------------------------------------------------------------

/// The lines under the tape: these texts, then what the fight has to say.
struct RA_Undertape : CueStep {
  // Must play before RA_SplashExplore, which leaves room for these lines only if they are already
  // there.
  explicit RA_Undertape(UIReward_v03& screen, std::vector<std::string> additional = {});
};
struct RA_UndertapeHide : CueStep {
  RA_UndertapeHide(UIReward_v03& screen, float delay);
};

/// League and stars, until a tap or until they have had their time.
class RA_SplashPvP : public StageStep {
public:
  RA_SplashPvP(UIReward_v03& screen, bool is_victory) : StageStep(screen), is_victory(is_victory) {}
  // The timer set in Begin and the player's tap both end the step this way, whichever comes first.
  void Skip() override { is_complete = true; }

private:
  void Begin() override;
  bool is_victory;
};
// Behaves exactly like RA_SplashPvP and differs only in its type.
struct RA_SplashTournament : RA_SplashPvP {
  using RA_SplashPvP::RA_SplashPvP;
};
struct RA_SplashPvPHide : CueStep {
  explicit RA_SplashPvPHide(UIReward_v03& screen);
};

/// The shield of a victory or a defeat.
class RA_SplashExplore : public StageStep {
public:
  // An empty tapeText gives the usual victory text. A defeat does not use it.
  RA_SplashExplore(UIReward_v03& screen, bool it_was_victory, std::string tapeText = "")
      : StageStep(screen), it_was_victory(it_was_victory), tapeText(std::move(tapeText)) {}
  void Skip() override { is_complete = true; }

private:
  void Begin() override;
  bool it_was_victory;
  std::string tapeText;
};
// The delay holds back the shield's move, not the queue. Pass the same outcome as to the step that
// showed the shield.
struct RA_SplashExploreHide : CueStep {
  RA_SplashExploreHide(UIReward_v03& screen, bool is_win, float delay);
};
// Changes only where the victory shield starts from, so it has to come before the step that shows
// it.
struct RA_CorrectPvESplashPosition : CueStep {
  RA_CorrectPvESplashPosition(UIReward_v03& screen, Vec2 pos);
};
struct RA_SplashChampionship : CueStep {
  RA_SplashChampionship(UIReward_v03& screen, bool is_win);
};
struct RA_SplashEpicWin : CueStep {
  explicit RA_SplashEpicWin(UIReward_v03& screen);
};
struct RA_SplashClanWarFight : CueStep {
  // is_draw changes the label of the defeat splash, so a draw is passed as is_victory false and
  // is_draw true.
  RA_SplashClanWarFight(UIReward_v03& screen, bool is_victory, bool is_draw);
};
struct RA_SplashClanWarHide : CueStep {
  // For a draw pass is_win false, since it was shown on the defeat splash.
  RA_SplashClanWarHide(UIReward_v03& screen, bool is_win);
};
// Also writes the tape text of the victory splash, if the result panel has been built.
struct RA_ClanWarFight_Undertape : CueStep {
  explicit RA_ClanWarFight_Undertape(UIReward_v03& screen);
};
struct RA_ClanWarFight_UndertapeHide : CueStep {
  explicit RA_ClanWarFight_UndertapeHide(UIReward_v03& screen);
};

// Quests, trophies and spells -----------------------------------------------------------------------------------------

struct RA_SplashQuest : CueStep {
  RA_SplashQuest(UIReward_v03& screen, float yPos);
};
struct RA_SplashQuestMulti : CueStep {
  explicit RA_SplashQuestMulti(UIReward_v03& screen);
};
struct RA_SplashQuestTrophy : CueStep {
  explicit RA_SplashQuestTrophy(UIReward_v03& screen);
};
struct RA_SplashQuest_Hide : CueStep {
  explicit RA_SplashQuest_Hide(UIReward_v03& screen);
};
struct RA_QuestPremiumMulti : CueStep {
  explicit RA_QuestPremiumMulti(UIReward_v03& screen);
};
struct RA_QuestTrophyInfo : CueStep {
  // An empty optional is allowed and shows nothing.
  RA_QuestTrophyInfo(UIReward_v03& screen, std::optional<TrophyData> data);
};
struct RA_QuestTrophyInfo_Hide : CueStep {
  explicit RA_QuestTrophyInfo_Hide(UIReward_v03& screen);
};
struct RA_SpellSplash : CueStep {
  explicit RA_SpellSplash(UIReward_v03& screen);
};
struct RA_SpellSplash_Hide : CueStep {
  explicit RA_SpellSplash_Hide(UIReward_v03& screen);
};
struct RA_SpellInfo : CueStep {
  RA_SpellInfo(UIReward_v03& screen, DataPool::SpellDataShort data);
};
struct RA_SpellInfo_Hide : CueStep {
  explicit RA_SpellInfo_Hide(UIReward_v03& screen);
};
