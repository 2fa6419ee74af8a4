#include "reward/widgets/UIRewardSplashPvP.h"

#include "data/ArtCollection.h"
#include "data/Player.h"
#include "engine/widgets/Touch.h"
#include "fight/lobby/StarWalk.h"
#include "fight/lobby/UIFightWait_v02.h"
#include "fight/lobby/result/FightOutcome.h"
#include "fight/lobby/result/LeagueAfter.h"
#include "fight/lobby/result/LeaveResult.h"
#include "fight/lobby/result/UIFightVictory.h"
#include "fight/screen/table/UIFight.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/AnalyticManager.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"
#include "ui/toolkit/objects/GameTools.h"

namespace {

constexpr int kFirstLeagueWithoutStreaks = 10;

bool IsTournamentFight() { return UIFight::current_enemy_data.is_tournament; }

const RewardData& ShownReward() {
  static const RewardData none;
  return UIReward_v03::panel_data ? *UIReward_v03::panel_data : none;
}

const std::vector<Vec2>& SplashStarPlaces(int stars) {
  static const std::vector<Vec2> two{{-54.4f, 149.5f}, {54.4f, 149.5f}},
      three{{-103.4f, 125.1f}, {0, 155.57f}, {103.4f, 125.1f}},
      four{{-143, 91}, {-54.4f, 149.5f}, {54.4f, 149.5f}, {143, 91}},
      five{{-144.5f, 70.2f}, {-87, 136.1f}, {0, 155.57f}, {87, 136.1f}, {144.5f, 70.2f}};
  return stars == 2 ? two : stars == 3 ? three : stars == 4 ? four : five;
}

}  // namespace

void UIRewardSplashPvP::Show(bool is_victory) {
  it_was_victory = is_victory;
  object().position = {0, IsTournamentFight() ? 110.f : 45.f};
  AudioManager::PlayBackground(*this, AudioList::BackgroundReward);
  SetActive(true);
  StopRoutines();
  title_width_tween->SetActive(!IsTournamentFight());
  rewards_controller->Clear();
  honor_reward->Reset();
  GetData();
  SetStars(league_data_old.stars, league_data_old.stars_max, league_data_old.id);
  ShowTape();
  if (IsTournamentFight()) {
    TournamentProcess();
  } else {
    PanelOf<UIFightWait_v02>()->SetLeagueChanging(it_was_victory, league_data_old, league_data_new);
    StarsProcess();
  }
  ReportGains();
}

void UIRewardSplashPvP::HideCards(float deltaTime) {
  if (Ref<UIFight> fight = ShownPanelOf<UIFight>()) fight->HideAllCards(false, deltaTime);
}

void UIRewardSplashPvP::GetData() {
  league_data_new = LeagueAfter(ShownReward());
  league_data_old = std::exchange(Player::league, league_data_new);
  legend_rating_delta = ShownReward().rating_delta;
}

void UIRewardSplashPvP::ShowTape() {
  GameTools::SetTweensToNull(true, {win_tape, defeat_tape, title_alpha_tween, league_scale_tween});
  league_changing->ResetAll();
  GameTools::JustPlayTweenAnimationForward({title_width_tween, radiance, it_was_victory ? win_tape : defeat_tape});
  radiance->SetActive(it_was_victory);
  defeat_tape_label->SetText(FightOutcome::NoVictoryText());
  AudioManager::Play(it_was_victory ? AudioList::RewardArenaWin : AudioList::RewardArenaLose);
  if (!it_was_victory) HideCards(0.5f);
}

void UIRewardSplashPvP::ReportGains() const {
  const RewardData& reward = ShownReward();
  const bool isTournament = IsTournamentFight();
  const std::string& fight = UIFight::panel_data.uniqueId;
  if (!AnalyticManager::ValidateId((isTournament ? "TournamentFightReward" : "ArenaFightReward") + fight)) return;
  auto report = [isTournament](Currency currency, int amount) {
    if (isTournament) AnalyticManager::ResourceGet(ItemType::Tournament, "Tournament Fight", currency, amount, 1);
    else AnalyticManager::ResourceGet(ItemType::Arena, Format("Arena Bag {0}", Player::league.id), currency, amount, 1);
  };
  report(Currency::silver, reward.silver);
  report(Currency::gold, reward.gold);
  if (!isTournament) return;
  report(Currency::honor, reward.tourn_honor);
  report(Currency::exphero, reward.userExp);
}

void UIRewardSplashPvP::SetStars(int stars_count, int stars_count_max, int league_num) {
  const bool isArena = !IsTournamentFight(), isNormal = isArena && league_num > 0;
  const bool isNewLegend = isArena && !isNormal && league_data_old.id >= 1 && league_data_new.id == 0;
  league_changing->SetActive(isArena);
  normal_league_obj->SetActive(isNormal);
  stars_container->SetActive(isNormal);
  legendary_league_new_obj->SetActive(isNewLegend);
  legendary_league_obj->SetActive(isArena && !isNormal && !isNewLegend);
  legend_rating->SetText(FormatStringTool::ToStringWithSpaces(league_data_new.legend_rating));
  if (!isArena) return;

  if (isNewLegend) {
    GameTools::SetTweensToNull(true, {win_tape, title_width_tween});
    return title_alpha_tween->ToEnd();
  }
  title_width_tween->Restart();
  title_alpha_tween->Restart(false);
  title_label->SetText(LeagueData::GetName(league_num));
  if (!isNormal) return;

  league_label->SetText(std::to_string(league_num));
  league_avatar_old->SetArt(league_avatar->Art());
  league_avatar->SetArt(ArtCollection::GetLeagueAvatar(league_num));
  const std::vector<Vec2>& places = SplashStarPlaces(stars_count_max);
  for (std::size_t i = 0; i < stars_illum.size(); ++i) {
    StarsIllumination& star = *stars_illum[i];
    star.SetActive(i < places.size());
    if (i < places.size()) star.object().position = places[i];
    star.SetStarState(static_cast<int>(i) < stars_count);
    star.ResetAll();
  }
}

Routine UIRewardSplashPvP::StarsProcess() {
  co_await Seconds{0.2};
  league_scale_tween->SetActive(true);
  league_scale_tween->Restart();
  co_await Seconds{1};
  if (league_data_old.id == 0) league_changing->ChangeRating(legend_rating_delta);

  StarWalk walk{stars_illum, league_changing, league_hint,
                [this](const LeagueData::League& league) { SetStars(league.stars, league.stars_max, league.id); }};
  walk.onNewLegend = [] { PanelOf<UIFight>()->victory_screen->SetYouAreLegendLabel(); };
  if (it_was_victory) co_await walk.AfterVictory(league_data_old, league_data_new);
  else co_await walk.AfterDefeat(league_data_old, league_data_new);
  if (it_was_victory && Player::league.id == kFirstLeagueWithoutStreaks && league_data_old.id == Player::league.id + 1)
    Bubble::Set(league_hint, Format(Loc::Get("Начиная с 0 лиги"), Player::league.id), 5, Bubble::DownRight, {0, 50});
  co_await Seconds{1};
  co_await RewardsOrLeave(false);
}

Routine UIRewardSplashPvP::TournamentProcess() {
  co_await Seconds{0.2};
  league_scale_tween->SetActive(true);
  league_scale_tween->Restart();
  honor_reward->Show(ShownReward().tourn_honor);
  co_await Seconds{1};
  co_await RewardsOrLeave(UIFight::current_enemy_data.is_training || ShownReward().pumpkin != 0);
}

Task<> UIRewardSplashPvP::RewardsOrLeave(bool hasMore) {
  const RewardData& reward = ShownReward();
  if (hasMore || reward.silver != 0 || reward.gold != 0 || reward.limit_silver || reward.limit_gold) {
    HideCards(0.7f);
    co_return;
  }
  while (!Touch::IsHeld() && !Touch::WentDown()) co_await Afresh(NextFrame());
  CloseScreen();
}

void UIRewardSplashPvP::CloseScreen() { LeaveResult(ShownReward().cardBack.has_value(), IsTournamentFight()); }

void UIRewardSplashPvP::Reset() {
  SetActive(false);
  league_scale_tween->SetActive(false);
}
