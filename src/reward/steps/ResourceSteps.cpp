/*
 * Plays the resource part of a reward: rows that fly to the header, a prestige amount, a limit
 * footer and one scrollable list. A row is shown by Begin, sent off by its first Skip and ended by
 * Finish, which a second Skip or the landing callback reaches. The flag resources_flying tells the
 * two taps apart. The steps work on the widgets of the shared reward screen and use its rewardsEnd
 * to say where a row ends.
 */
#include "reward/steps/ResourceSteps.h"

#include "app/hud/CommonPanelHeader.h"
#include "reward/prepare/PreparatorTool.h"
#include "reward/prepare/Preparator_Safe.h"
#include "reward/screen/UIReward_v03.h"
#include "reward/steps/StageWidgets.h"
#include "screens/menu/hub/UIMainMenuSafe.h"
#include "shell/Log.h"

namespace {

/// 1 gold, 2 silver, 3 keys; 0 when the safe takes nothing of this reward.
int WhatTheSafeTakes(const UIReward_v03& screen) {
  const Ref<UIMainMenuSafe>& safe = UIMainMenuSafe::inst;
  // The instance is tested first because the calls after it need one. If either check fails, the
  // answer is 0 and the panel's id is not read.
  return safe && safe->CheckSafeReward() && Preparator_Safe::InitiatorCheck(screen) ? safe->panel_data.id : 0;
}

void ShowRow(RewardStage& stage, UIRewardControllerToken& token, float y, float scale) {
  UIRewardsController& row = *stage.rewards_controller;
  row.object().position = {0, y};
  row.object().scale = {scale, scale};
  row.res_background->SetActive(false);
  token.ShowResources();
  stage.top_tape->HideAlpha();
}

}  // namespace

ResourceRowStep::ResourceRowStep(UIReward_v03& screen, const RewardResources& resources)
    : StageStep(screen), token(screen.rewards_controller->CreateToken(resources)) {}

// The flag goes up before anything moves, so a tap during the flight takes the Finish branch of
// Skip instead of starting a second flight.
void ResourceRowStep::Fly(std::function<void()> landed) {
  resources_flying = true;
  screen.rewardsEnd = 0;  // when they land, the next row may be there
  Ref<UIResourcesReward> forSafe = token->MoveResourcesToHeader(false, WhatTheSafeTakes(screen));
  // Kept holds on to this step, because a tap may complete it while the flight is still under way
  // and the queue would then drop it.
  screen.rewards_controller->ActionAfterResourcesProcess(screen, Kept(std::move(landed)));
  if (forSafe) Preparator_Safe::SetAddAnimationProcess(screen, *forSafe);
  if (screen.animationQueue->Waiting().empty()) screen.footer_controller->Hide();  // nothing is left to tap for
}

void ResourceRowStep::Finish() {
  token->Skip();
  is_complete = true;
}

void RA_ResourcesUnderSplash::Begin() {
  constexpr int kInOneLine = 3;
  constexpr float kSecondLine = 85;  // ends so far below the row's place
  ShowRow(screen, *token, y_pos, scale);
  // With the default place of -450 and a count of 4, the row ends at -535. With 3 or fewer,
  // rewardsEnd is left as it was.
  if (token->resources().Count() > kInOneLine) screen.rewardsEnd = y_pos - kSecondLine;
  // The default of -1 sets no timer, so the row then waits for the player.
  if (skipTime >= 0) SkipAfter(skipTime);
}

void RA_ResourcesUnderSplash::Skip() {
  // A row without resources ends on its first tap; neither the header nor the safe is touched.
  if (resources_flying || !token->resources().HasResources()) return Finish();
  CommonPanelHeader::SlideInOver(screen);
  Fly([this] {
    Finish();
    CommonPanelHeader::SlideAway(screen);
  });
}

// The header slides in here already, so the first tap only has to start the flight.
void RA_ResourceFromChest::Begin() {
  UIReward_v03::SafeRequest();
  ShowRow(screen, *token, 0, 1);
  CommonPanelHeader::SlideInOver(screen);
  screen.OpenChest();
  screen.radiance_big_pos->PlayForward();
}

void RA_ResourceFromChest::Skip() {
  if (resources_flying) Finish();
  else Fly([this] { Finish(); });
}

// The token is made in the constructor, so these amounts can be read before the step begins.
int RA_ResourceFromChest::GetSilver() const { return token->resources().silver; }
int RA_ResourceFromChest::GetUserExp() const { return token->resources().exp; }
int RA_ResourceFromChest::GetPumpkins() const { return token->resources().pumpkin; }

void RA_ResourcePrestige::Begin() {
  screen.ClanWarFight_PrestigeLabel->SetText(std::to_string(value));
  screen.ClanWarFight_Prestige->SetActive(true);
}

void RA_ResourcePrestige::Skip() {
  screen.ClanWarFight_Prestige->SetActive(false);
  is_complete = true;
}

// The lambda runs at Play and keeps only a reference, so the screen must outlive the step.
RA_ResourceLimitFooter::RA_ResourceLimitFooter(UIReward_v03& screen)
    : CueStep([&screen] {
        screen.pvp_limit_footer->Set();
        screen.pvp_limit_footer->SetActive(true);
      }) {}

RA_ScrollableResourceList::RA_ScrollableResourceList(UIReward_v03& screen, const RewardData& data, int start_index,
                                                     Ref<ISplash> splash, std::string customTitle, bool showSpells)
    : StageStep(screen),
      cards(CardListCombine::CombineCardsAtBoosters(start_index, data)),
      customTitle(std::move(customTitle)),
      splash(std::move(splash)) {
  // A negative start index is raised to 0 before it becomes unsigned; otherwise -1 would turn into
  // a huge index and the loop would add nothing.
  for (std::size_t i = std::max(start_index, 0); i < data.boosters.size(); ++i) {
    resources.Combine(data.boosters[i].GetResources());
    for (const GemData& gem : data.boosters[i].gems_combined)
      resources.Combine({.gems = {GemData(gem.type, 0, gem.count, false)}});
  }
  PreparatorTool::CombineResourcesAndNewCardsParticles(data, resources);
  Log::Write("cards count = {0}", cards.size());
  if (showSpells) spells = PreparatorTool::GetAllSpellsFromBoosters(data);
}

void RA_ScrollableResourceList::Begin() {
  // With nothing to list the step is complete at once, since no list would open whose closing
  // could end it. Spells count only if showSpells was set, as they stay empty otherwise.
  is_complete = !resources.HasResources() && cards.empty() && spells.empty();
  if (is_complete) return;
  ScrollableResourceList& list = *screen.scrollableResourceList;
  list.Set(resources, cards, spells, splash, Kept([this] { OnListClose(); }));
  list.SetSplashTitle(customTitle);
  list.Show();
  // The footer holds the list's button.
  screen.footer_controller->Set(RewardFooterController::GachaOK);
  screen.footer_controller->Show();
}
