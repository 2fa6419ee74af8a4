/*
 * Shows the tournament chest, plays new honour running into its bar, and opens either the reward
 * or a panel on the next step. Set decides whether a change is shown at once or kept in new_data;
 * TryToAnimate, called when the chest is enabled, plays what was kept. The chest animates from its
 * own old_data, while a tap and the info panel read the shared TournamentData::current.
 */
#include "fight/lobby/tournament/TournamentChest.h"

#include <algorithm>

#include "app/startup/SceneLoader.h"
#include "base/Format.h"
#include "engine/scene/Clock.h"
#include "fight/lobby/tournament/UIFightTournament.h"
#include "fight/lobby/tournament/UIFightTournamentChestReward.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"

using FormatStringTool::ToStringWithSpaces;

namespace {

constexpr int kGreatestFactor = 4;

std::string NextStepText(const TournamentData& data) {
  constexpr const char* kSteps[] = {"Набери 0 славы и получишь сундук", "Набери ещё 0 славы чтобы удвоить награду",
                                    "Набери ещё 0 славы чтобы утроить награду",
                                    "Набери ещё 0 славы чтобы увеличить награду в четыре раза"};
  if (data.factor >= kGreatestFactor) return "[left]" + Loc::Get("Вы добились максимальной награды") + "[/left]";
  // The factor picks the text for the step after it: 0 asks for the first chest, 1 for double, 2
  // for triple and 3 for fourfold. A negative factor reads as 0, and 4 or more has returned above.
  std::string text = Loc::Get(kSteps[std::max(data.factor, 0)]);
  if (data.factor < 1) std::ranges::replace(text, '\n', ' ');
  std::string icon = Format("[img={0}]#HONOR#[/img][img=4]#SPACE#[/img]", data.factor < 1 ? 32 : 28);
  return "[center]" + Format(text, icon + ToStringWithSpaces(data.chest_honor_goal)) + "[/center]";
}

}  // namespace

// A change is kept for later only if there is an earlier state to start from, the data may be
// animated, honour or factor differ, and the reward hasn't just been taken. old_data stays as it
// was then, so several changes before the next showing play as one run.
void UIFightTournamentChest::Set(const TournamentData& data) {
  bool isFilling = old_data && data.animated && !(old_data->has_reward && !data.has_reward) &&
                   (old_data->chest_honor_cur != data.chest_honor_cur || old_data->factor != data.factor);
  // A lobby that shows already would wait for its next showing, with a chest that looks closed.
  if (object().IsActiveInScene()) isFilling = false;
  new_data = isFilling ? std::optional(data) : std::nullopt;
  if (!isFilling) old_data = data;
  SetInternal(*old_data);
}

void UIFightTournamentChest::SetInternal(const TournamentData& data) {
  chest_scale->ToStart();
  chest_particle->Stop();
  progressbar->SetValue(data.ChestFill());
  progressbar->SetActive(!data.has_reward);
  factor->SetText(Format("×{0}", data.factor));
  factor->SetActive(data.factor <= kGreatestFactor);
  radiance->SetActive(data.has_reward);
}

void UIFightTournamentChest::TryToAnimate() {
  if (!new_data) return;
  // Both states are compared before the exchange overwrites the old one. Emptying new_data keeps
  // the run from playing again at the next showing.
  bool reachesNextStep = new_data->factor > old_data->factor;
  old_data = std::exchange(new_data, std::nullopt);
  Fill(reachesNextStep);
}

Routine UIFightTournamentChest::Fill(bool reachesNextStep) {
  while (!SceneLoader::IsReady({"UIFightTournament"})) co_await NextFrame();
  co_await Seconds{0.5};
  // A new step fills the bar to its end first. From 30 of 100 to 20 of 200 at a higher factor, it
  // runs from 0.3 to 1, drops to 0 and climbs to 0.1.
  if (reachesNextStep) {
    co_await FillTo(1);
    progressbar->SetValue(0);
    chest_scale->Restart();
    chest_particle->Play();
  }
  co_await FillTo(old_data->ChestFill());
  // SetInternal resets the scale and stops the particles, so it waits until the chest's tween has
  // had its time.
  co_await Seconds{chest_scale->duration};
  SetInternal(*old_data);
}

/// One whole bar a second.
Task<> UIFightTournamentChest::FillTo(float value) {
  // A goal below the present fill skips the loop and is set at once.
  for (float fill = progressbar->Value(); fill < value; fill += static_cast<float>(Clock::Delta())) {
    progressbar->SetValue(fill);
    co_await NextFrame();
  }
  progressbar->SetValue(value);
}

void UIFightTournamentChest::OnChest() {
  PlayClick();
  // Before there is a reward, a tap explains the chest instead of opening it.
  if (!TournamentData::current.has_reward)
    return object().GetAbove<UIFightTournament>()->tournament_chest_info->SetAndOpen();
  radiance->SetActive(false);
  UIFightTournamentChestReward::Report(TournamentData::current);
  UIReward_v03::Show({.json = TournamentData::current.reward_json,
                      .source = RewardSource::TournamentChest,
                      .chest = Chest(Chest::TOURNAMENT, 1),
                      .title = TournamentData::current.PrizeText()});
}

void UIFightTournamentChestInfo::SetAndOpen() {
  const TournamentData& data = TournamentData::current;
  bool isMultiple = data.factor > 1;
  SetActive(true);
  progress_bar->SetActive(data.factor < kGreatestFactor);
  info_label_main->GenerateLabelObjects(NextStepText(data));
  progress_text->SetText(
      Format("[i]{0} / {1}", ToStringWithSpaces(data.chest_honor_cur), ToStringWithSpaces(data.chest_honor_goal)));
  progress_bar->SetValue(data.ChestFill());
  info_label_1->SetText(Format(Loc::Get("Сундук содержит опыта картам"), ToStringWithSpaces(data.card_exp),
                               ToStringWithSpaces(data.card_count)));
  info_label_2->SetText(Loc::Get("Сундук можно открыть по окончании турнира"));
  // Header and frame both grow by 26 when the factor is above 1, the same case in which the reward
  // label shows.
  header_wood->SetHeight(isMultiple ? 108 : 82);
  frame_sprite->SetHeight(isMultiple ? 669 : 643);
  reward_label->SetText(GetRewardFactor(data.factor));
  reward_label->SetActive(isMultiple);
  panel_tween->Restart();
}

void UIFightTournamentChestInfo::SetTest(int factor) {
  // This writes to the shared data, so the factor stays until other data replaces it.
  TournamentData::current.factor = factor;
  SetAndOpen();
}

std::string UIFightTournamentChestInfo::GetRewardFactor(int factor) {
  // Factors 0 and 1 multiply nothing and give no text; whatever is neither 2 nor 3 after that
  // reads as fourfold.
  if (factor == 0 || factor == 1) return "";
  return Loc::Get(factor == 2 ? "Двойная награда" : factor == 3 ? "Тройная награда" : "Четырехкратная награда");
}
