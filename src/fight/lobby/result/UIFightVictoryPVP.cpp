#include "fight/lobby/result/UIFightVictoryPVP.h"

#include "base/Format.h"
#include "data/ArtCollection.h"
#include "data/Player.h"
#include "engine/widgets/Touch.h"
#include "fight/lobby/StarWalk.h"
#include "fight/lobby/UIFightWait_v02.h"
#include "fight/lobby/result/LeagueAfter.h"
#include "fight/lobby/result/LeaveResult.h"
#include "fight/lobby/result/UIFightVictory.h"
#include "fight/lobby/tournament/TournamentRequests.h"
#include "fight/screen/table/UIFight.h"
#include "net/Queue.h"
#include "reward/screen/UIReward_v03.h"
#include "shell/AnalyticManager.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

const RewardData& Won() {
  static const RewardData nothing;
  return UIReward_v03::panel_data ? *UIReward_v03::panel_data : nothing;
}

bool IsTournament() { return FightFacts::current_enemy_data.is_tournament; }
bool HasCoins() { return Won().gold > 0 || Won().silver > 0 || Won().limit_gold || Won().limit_silver; }

const std::vector<Vec2>& WideStarPlaces(int stars) {
  static const std::vector<Vec2> two{{-54.4f, 149.5f}, {54.4f, 149.5f}},
      three{{-103.4f, 125.1f}, {0, 155.57f}, {103.4f, 125.1f}},
      four{{-143, 91}, {-54.4f, 149.5f}, {54.4f, 149.5f}, {143, 91}},
      five{{-144.5f, 70.2f}, {-87, 136.1f}, {0, 155.57f}, {87, 136.1f}, {144.5f, 70.2f}};
  return stars == 2 ? two : stars == 3 ? three : stars == 4 ? four : five;
}

void ReportGains() {
  std::string id = (IsTournament() ? "TournamentFightReward" : "ArenaFightReward") + FightFacts::panel_data.uniqueId;
  if (!AnalyticManager::ValidateId(id)) return;
  auto report = [](Currency currency, int amount) {
    if (IsTournament()) AnalyticManager::ResourceGet(ItemType::Tournament, "Tournament Fight", currency, amount, 1);
    else AnalyticManager::ResourceGet(ItemType::Arena, Format("Arena Bag {0}", Player::league.id), currency, amount, 1);
  };
  report(Currency::silver, Won().silver);
  report(Currency::gold, Won().gold);
  if (!IsTournament()) return;
  report(Currency::honor, Won().tourn_honor);
  report(Currency::exphero, Won().userExp);
}

}  // namespace

bool PvpResultTapes::ShowTape(bool is_victory) {
  if (StateMachine::State() != GameState::FightPvP || object().IsActive()) return false;
  AudioManager::PlayBackground(*this, AudioList::BackgroundReward);
  it_was_victory = is_victory;
  buttons_block = true;
  SetActive(true);
  honor_reward->Reset();
  win_tape->ToStart();
  defeat_tape->ToStart();
  resource_back_shadow->ToStart();
  defeat_tape_label->SetText(FightOutcome::NoVictoryText());
  AudioManager::Play(is_victory ? AudioList::RewardArenaWin : AudioList::RewardArenaLose);
  (is_victory ? win_tape : defeat_tape)->Restart();
  if (!is_victory) PanelOf<UIFight>()->HideAllCards(false, 0.5f);
  return true;
}

void UIFightVictoryPVP::Show(bool is_victory) {
  if (!ShowTape(is_victory)) return;
  current_animation_state = AnimationState::Start;
  arePumpkinsShown = false;
  title_width_tween->SetActive(!IsTournament());
  rewards_controller->Clear();
  rewards_controller->source = footer->footer_limit_percent->object();
  TakeLeagues();
  SetStars(league_data_old.stars, league_data_old.stars_max, league_data_old.id);
  footer->Set();
  title_alpha_tween->ToStart();
  league_scale_tween->ToStart();
  league_changing->ResetAll();
  title_width_tween->Restart();
  radiance->Restart();
  if (IsTournament()) {
    TournamentProcess();
  } else {
    PanelOf<UIFightWait_v02>()->SetLeagueChanging(it_was_victory, league_data_old, league_data_new);
    SetStarsProcess();
  }
  ReportGains();
}

void UIFightVictoryPVP::TakeLeagues() {
  league_data_new = LeagueAfter(Won());
  league_data_old = std::exchange(Player::league, league_data_new);
  legend_rating_delta = Won().rating_delta;
}

void UIFightVictoryPVP::SetStars(int stars_count, int stars_count_max, int league_num) {
  bool isArena = !IsTournament(), isLegend = league_num < 1;
  bool isNewLegend = isLegend && league_data_old.id > 0 && league_data_new.id == 0;
  normal_league_obj->SetActive(isArena && !isLegend);
  stars_container->SetActive(isArena && !isLegend);
  legendary_league_new_obj->SetActive(isArena && isNewLegend);
  legendary_league_obj->SetActive(isArena && isLegend && !isNewLegend);
  if (!isArena) return;

  title_width_tween->ToStart();
  if (isNewLegend) {
    win_tape->ToStart();
    title_alpha_tween->ToEnd();
  } else {
    title_width_tween->Restart();
    title_alpha_tween->Restart(false);
    title_label->SetText(LeagueData::GetName(league_num));
  }
  if (isLegend) return;
  league_label->SetText(std::to_string(league_num));
  league_avatar_old->SetArt(league_avatar->Art());
  league_avatar->SetArt(ArtCollection::GetLeagueAvatar(league_num));
  StarsIllumination::Place(stars_illum, WideStarPlaces(stars_count_max), stars_count);
}

Routine UIFightVictoryPVP::SetStarsProcess() {
  constexpr int kFirstLeagueWithoutStreaks = 10;
  co_await Seconds{0.2};
  league_scale_tween->Restart();
  co_await Seconds{1};
  if (league_data_old.id == 0) league_changing->ChangeRating(legend_rating_delta);

  StarWalk walk{stars_illum, league_changing, league_hint,
                [this](const auto& league) { SetStars(league.stars, league.stars_max, league.id); },
                [] { PanelOf<UIFight>()->victory_screen->SetYouAreLegendLabel(); }};
  if (it_was_victory) co_await walk.AfterVictory(league_data_old, league_data_new);
  else co_await walk.AfterDefeat(league_data_old, league_data_new);
  if (it_was_victory && Player::league.id == kFirstLeagueWithoutStreaks &&
      league_data_old.id == kFirstLeagueWithoutStreaks + 1)
    Bubble::Set(league_hint, Format(Loc::Get("Начиная с 0 лиги"), kFirstLeagueWithoutStreaks), 5, Bubble::DownRight,
                {0, 50});
  co_await Seconds{1};
  co_await ShowGainsOrClose(HasCoins());
}

Routine UIFightVictoryPVP::TournamentProcess() {
  co_await Seconds{0.2};
  league_scale_tween->Restart();
  honor_reward->Show(Won().tourn_honor);
  co_await Seconds{1};
  co_await ShowGainsOrClose(HasCoins() || Won().pumpkin > 0 || FightFacts::current_enemy_data.is_training);
}

Task<> UIFightVictoryPVP::ShowGainsOrClose(bool hasGains) {
  if (hasGains) {
    PanelOf<UIFight>()->HideAllCards(false, 0.7f);
    co_await Seconds{0.5};
    ShowRewards();
    co_return;
  }
  while (!Touch::IsHeld()) co_await Afresh(NextFrame());
  CloseScreen();
}

void UIFightVictoryPVP::ShowRewards() {
  if (current_animation_state != AnimationState::Start) return;
  buttons_block = false;
  current_animation_state = AnimationState::RewardResources;
  resource_back_shadow->Restart();
  rewards_controller->ShowResources(Won().limit_gold ? -1 : Won().gold, Won().limit_silver ? -1 : Won().silver,
                                    Won().userExp, 0);
}

void UIFightVictoryPVP::ShowPumpkins() {
  buttons_block = false;
  if (current_animation_state == AnimationState::RewardResources) return;
  current_animation_state = AnimationState::RewardResources;
  arePumpkinsShown = true;
  resource_back_shadow->PlayForward();
  rewards_controller->Clear();
  rewards_controller->ShowResources(0, 0, 0, Won().pumpkin);
}

bool UIFightVictoryPVP::BeginTaking() {
  if (std::exchange(buttons_block, true)) return false;
  return std::exchange(current_animation_state, AnimationState::TakeRewards) != AnimationState::TakeRewards;
}

void UIFightVictoryPVP::TakeRewards() {
  if (!BeginTaking()) return;
  if (Won().gold < 1 && Won().silver < 1) return CloseScreen();
  title_alpha_tween->Restart();
  rewards_controller->MoveResourcesToHeader(Won().gold, Won().silver, Won().userExp, 0,
                                            [this] { Won().pumpkin > 0 ? ShowPumpkins() : CloseScreen(); });
}

void UIFightVictoryPVP::TakePumpkins() {
  if (!BeginTaking()) return;
  if (Won().pumpkin < 1) return CloseScreen();
  rewards_controller->MoveResourcesToHeader(0, 0, 0, Won().pumpkin, [this] { CloseScreen(); });
}

void UIFightVictoryPVP::CloseScreen() { LeaveResult(Won().cardBack.has_value(), IsTournament()); }

void UIFightVictoryTournament::Show(bool is_victory) {
  if (ShowTape(is_victory)) ShowRewardsSoon();
}

Routine UIFightVictoryTournament::ShowRewardsSoon() {
  co_await Seconds{1};
  ShowRewards();
}

void UIFightVictoryTournament::ShowRewards() {
  if (Won().tourn_honor == 0) return CloseScreen();
  buttons_block = false;
  resource_back_shadow->Restart();
  honor_reward->Show(Won().tourn_honor);
}

void UIFightVictoryTournament::TakeRewards() {
  if (!buttons_block) CloseScreen();
}

void UIFightVictoryTournament::CloseScreen() { Queue("CLOSE_TOURNAMENT_REWARDS", &FightTournamentRequest::Send); }
