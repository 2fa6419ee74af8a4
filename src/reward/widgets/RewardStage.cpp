/*
 * Puts the widgets of the reward screen back to their starting state and holds the small actions
 * that its steps share. ClearWidgets does the resetting and decides whether a fight shows through
 * from below; OnLateFrame draws the ground by that decision and notes when a background has fully
 * covered it, which the next ClearWidgets takes into account. ShowHints places the bottom line by
 * rewardsEnd, which ClearWidgets sets back to 0. A tap on "OK" that no open list takes goes on to
 * OnChest, which a derived class supplies.
 */
#include "reward/widgets/RewardStage.h"

#include "app/hud/CommonPanelHeader.h"
#include "fight/screen/table/UIFight.h"
#include "reward/steps/StageWidgets.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "ui/toolkit/layout/ScreenTool.h"
#include "ui/toolkit/objects/GameTools.h"

LAYOUT_COMPONENT(UIFightClanWarSplashDefeat)

namespace {

void HideOverlays(RewardStage& stage) {
  // An overlay that is missing from these lists and calls stays on the screen into the next
  // reward. The undertape is both switched off here and cleared below.
  const Several<Component> widgets{stage.choose_card_controller,
                                   stage.replacement_card_controller,
                                   stage.particle_selector,
                                   stage.prize_splash,
                                   stage.chests_unlock_splash,
                                   stage.new_chest_splash,
                                   stage.new_level_splash,
                                   stage.quest_splash,
                                   stage.quest_trophy,
                                   stage.quest_multi,
                                   stage.selectCard_splash,
                                   stage.jackpot_splash,
                                   stage.spell_splash,
                                   stage.spell_info,
                                   stage.undertape,
                                   stage.pvp_limit_footer,
                                   stage.epicwin_splash,
                                   stage.scrollableResourceList,
                                   stage.cards_list};
  for (const Ref<Component>& widget : widgets) widget->SetActive(false);
  const Several<Object> objects{stage.background_black, stage.safe_splash, stage.ClanWarFight_splashList,
                                stage.ClanWarFight_Prestige, stage.ClanWarFight_Undertape};
  for (const Ref<Object>& object : objects) object->SetActive(false);
  stage.Safe->Hide();
  stage.undertape->Clear();
  stage.choose_gem_controller->Hide();
  stage.assemble_card_particle->Hide();
  stage.assemble_gem_particle->Hide();
  stage.particle_shooter->Hide();
}

void ResetLights(RewardStage& stage) {
  stage.background_gradient->SetToDefault();
  stage.background_gradient->Show(false, false);
  // Both ends of the way are written before the tweens are reset, so the reset works with these
  // values and not with those a step left behind.
  stage.radiance_big_pos->from = {0, -410};
  stage.radiance_big_pos->to = {0, 25};
  GameTools::SetTweensToNull(true, {stage.radiance_big_scale, stage.back_glow, stage.radiance_big_pos,
                                    stage.sprite_bottom_shadow, stage.fight_shadow_ta, stage.fight_shadow_top_ta});
}

/// The list may have taken one of them for its heading, and steps move them.
void PutSplashesBack(RewardStage& stage) {
  constexpr Vec2 kShieldPlace{0, 45};
  // The parent comes first and the position after it, so that the zero counts inside
  // splashContainer.
  stage.new_chest_splash->object().SetParent(*stage.splashContainer, false);
  stage.new_chest_splash->object().position = {};
  stage.new_chest_splash->group_tween_pos->from = {};
  stage.new_chest_splash->group_tween_pos->to = {0, 558};

  UIFightWinShield& victory = *stage.pve_win_splash;
  victory.object().SetParent(*stage.splashContainer, false);
  victory.object().position = {};
  victory.victory_tween_pos->from = kShieldPlace;
  victory.victory_tween_pos->to = {0, 390};
  // Has to follow the new `from`: the shield then goes to (0, 45) and not to where the last step
  // began its way.
  victory.victory_tween_pos->ToStart();
  victory.Reset();
  stage.pve_defeat_splash->defeat_tween_pos->from = kShieldPlace;
  stage.pve_defeat_splash->Reset();
  stage.pvp_splash->Reset();
}

}  // namespace

void RewardStage::ClearWidgets(const std::function<void()>& onSkip) {
  // While hasCoveredTable is set this stays false, even with the fight panel still shown, and
  // OnLateFrame draws the night instead.
  isOverFight = !hasCoveredTable && ShownPanelOf<UIFight>();
  HideOverlays(*this);
  ResetLights(*this);
  PutSplashesBack(*this);
  CommonPanelHeader::SlideAway(*this);

  levelup_helper->Init(onSkip);
  qualityup_helper->Init(onSkip);
  evolutionup_helper->Init(onSkip);
  footer_controller->Set(RewardFooterController::Normal);
  footer_controller->Reset();
  rewards_controller->object().position = {};
  rewards_controller->Clear();
  chest->reward_screen = this;
  chest->Way().to = {-5, -226};
  chest->Hide();
  chest_type_collection.Clear();
  card_floating->InitBigCard();
  card_floating->StartState();
  card_floating->fire_flies->Stop();
  gem_floating->StartState();
  top_tape->Reset();
  rewardsEnd = 0;
}

/// A ground that another one covers isn't drawn.
void RewardStage::OnLateFrame() {
  // Only a factor of exactly 1 covers; a background that is still fading lets the ground through.
  // The flag set here isn't read before the next ClearWidgets, so a background that fades away
  // again during the same reward still uncovers the fight.
  bool isCovered = back_glow->Factor() == 1 || background_gradient->backgroundAlpha->Factor() == 1;
  hasCoveredTable |= isCovered;
  night->SetActive(!isOverFight && !isCovered);
  for (const auto& shadow : {fight_shadow_ta, fight_shadow_top_ta}) shadow->SetActive(!isCovered);
}

void RewardStage::ShowHints(bool waitsForATap) {
  tap_hint->SetActive(waitsForATap && footer_controller->IsBlank());
  // A chest that is hidden and not playing doesn't count as closed.
  footer_controller->SetChestClosed(chest->PlayingNow || (chest->IsActive() && !chest->IsOpened()));

  // Only a short screen has it at the very edge: on a long phone the home bar is there.
  constexpr float kUsual = 58, kAtEdge = 18, kHalfALine = 14;
  // With the bottom of the screen at -480 the line needs the space up to -480 + 58 + 14 = -408.
  // Rewards that end at -300 leave it free, and the line stands at 58; rewards that end at -420
  // push it down to 18.
  bool isFree = ScreenTool::ScreenBottomPosition() + kUsual + kHalfALine < rewardsEnd;
  tap_hint->position.y = isFree ? kUsual : kAtEdge;
}

void RewardStage::OpenChest(bool isNew) {
  // Each call spends one item, so call it once for each thing taken out. `isNew` changes the
  // firework alone.
  chest->Open();
  chest->PlayFireWork(isNew);
  chest->SpendOneItem();
}

void RewardStage::OnListOK() {
  PlayClick();
  // An open list takes the tap for itself; OnChest isn't called for the same tap.
  if (scrollableResourceList->IsActive()) scrollableResourceList->Close();
  else OnChest();
}
