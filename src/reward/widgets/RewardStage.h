#pragma once

#include <functional>
#include <vector>

#include "engine/layout/Fields.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Tween.h"
#include "reward/widgets/ChestTypeCollection.h"

class AssembleCardParticles;
class AssembleGemParticles;
class CardEvolutionUpHelper;
class CardLevelUpHelper;
class CardParticleShooter;
class CardQualityUpHelper;
class EpicWinSplash;
class ExecuteUpdate;
class NewLevelSplash;
class QuestSplash;
class RewardFooterController;
class ScrollableResourceList;
class SpellSplash;
class SplashJackpot;
class SplashSelectCard;
class UIChooseCard;
class UIChooseGem;
class UIFightDefeatShield;
class UIFightVictoryPVPFooter;
class UIFightWinShield;
class UIFloatingCard;
class UIFloatingGem;
class UILabelChangeSheduler;
class UIQuestMulti;
class UIQuestTrophy;
class UIRewardBackgroundGradient;
class UIRewardCardsList;
class UIRewardChest;
class UIRewardChestUnlockSplash;
class UIRewardParticlesSelector;
class UIRewardReplacements;
class UIRewardSpellInfo;
class UIRewardSplashNewChest;
class UIRewardSplashNewPrize;
class UIRewardSplashPvP;
class UIRewardTopTape;
class UIRewardsController;
class UISafeReward;
class WaitAndExecute;

/// All that can be seen on the reward screen, for its steps to play with. Its layout is `RewardStage.xml`.
class RewardStage : public Component {
public:
  // From the back to the front.
  Ref<Object> night;          // where no fight lies under the screen
  Ref<TweenAlpha> back_glow;  // the treasury
  Ref<UIRewardBackgroundGradient> background_gradient;
  Ref<Object> background_black;
  Ref<TweenAlpha> fight_shadow_ta, fight_shadow_top_ta, sprite_bottom_shadow;
  Ref<TweenPosition> radiance_big_pos;
  Ref<TweenScale> radiance_big_scale;

  Ref<Object> splashContainer, safe_splash;
  Ref<UIRewardSplashNewChest> new_chest_splash;
  Ref<UIRewardSplashNewPrize> prize_splash;
  Ref<SplashJackpot> jackpot_splash;
  Ref<SplashSelectCard> selectCard_splash;
  Ref<NewLevelSplash> new_level_splash;
  Ref<UIRewardChestUnlockSplash> chests_unlock_splash;
  Ref<QuestSplash> quest_splash;
  Ref<UIQuestTrophy> quest_trophy;
  Ref<UIQuestMulti> quest_multi;
  Ref<SpellSplash> spell_splash;
  Ref<UIRewardSpellInfo> spell_info;

  Ref<UIRewardSplashPvP> pvp_splash;
  Ref<UIFightWinShield> pve_win_splash;
  Ref<UIFightDefeatShield> pve_defeat_splash;
  Ref<UIFightVictoryPVPFooter> pvp_limit_footer;
  Ref<EpicWinSplash> epicwin_splash;
  Ref<UILabelChangeSheduler> undertape;
  std::vector<Ref<Object>> ClanWarFight_splashList;  // victory, defeat
  Ref<Object> ClanWarFight_Prestige, ClanWarFight_Undertape;
  Ref<Label> ClanWarFight_PrestigeLabel;

  Ref<UIRewardChest> chest;
  ChestTypeCollection chest_type_collection;
  Ref<UIRewardsController> rewards_controller;
  Ref<UIFloatingCard> card_floating;
  Ref<UIFloatingGem> gem_floating;
  Ref<AssembleCardParticles> assemble_card_particle;
  Ref<AssembleGemParticles> assemble_gem_particle;
  Ref<CardParticleShooter> particle_shooter;
  Ref<UIRewardTopTape> top_tape;
  Ref<UISafeReward> Safe;

  Ref<UIChooseCard> choose_card_controller;
  Ref<UIRewardReplacements> replacement_card_controller;
  Ref<UIRewardParticlesSelector> particle_selector;
  Ref<UIChooseGem> choose_gem_controller;
  Ref<ScrollableResourceList> scrollableResourceList;
  Ref<UIRewardCardsList> cards_list;
  Ref<RewardFooterController> footer_controller;
  Ref<Object> tap_hint;  // where the footer says nothing

  Ref<CardLevelUpHelper> levelup_helper;
  Ref<CardQualityUpHelper> qualityup_helper;
  Ref<CardEvolutionUpHelper> evolutionup_helper;
  Ref<WaitAndExecute> waitAndExecute;
  Ref<ExecuteUpdate> executeUpdate;

  /// Who adds the screen to an object includes `reward/steps/StageWidgets.h`.
  FIELDS(RewardStage, night, back_glow, background_gradient, background_black, fight_shadow_ta, fight_shadow_top_ta,
         sprite_bottom_shadow, radiance_big_pos, radiance_big_scale, splashContainer, safe_splash, new_chest_splash,
         prize_splash, jackpot_splash, selectCard_splash, new_level_splash, chests_unlock_splash, quest_splash,
         quest_trophy, quest_multi, spell_splash, spell_info, pvp_splash, pve_win_splash, pve_defeat_splash,
         pvp_limit_footer, epicwin_splash, undertape, ClanWarFight_splashList, ClanWarFight_Prestige,
         ClanWarFight_Undertape, ClanWarFight_PrestigeLabel, chest, rewards_controller, card_floating, gem_floating,
         assemble_card_particle, assemble_gem_particle, particle_shooter, top_tape, Safe, choose_card_controller,
         replacement_card_controller, particle_selector, choose_gem_controller, scrollableResourceList, cards_list,
         footer_controller, tap_hint, levelup_helper, qualityup_helper, evolutionup_helper, waitAndExecute,
         executeUpdate, OnChest, OnSkipButton, OnSkipGacha, OnListOK)

  virtual void OnChest() = 0;
  virtual void OnSkipButton() = 0;
  virtual void OnSkipGacha() = 0;

  /// Every widget as it is before a reward. `onSkip` runs when the big card of an upgrade closes.
  void ClearWidgets(const std::function<void()>& onSkip);

  // What many steps do.
  /// Something comes out of the chest.
  void OpenChest(bool isNew = false);

  /// The footer's "OK".
  void OnListOK();
  /// The line at the bottom says what a tap would do now.
  void ShowHints(bool waitsForATap);
  /// Where the rewards above that line end.
  float rewardsEnd = 0;

  void OnLateFrame() override;

protected:
  bool hasCoveredTable = false;  // what follows in the same visit doesn't show the fight below again

private:
  bool isOverFight = false;
};
