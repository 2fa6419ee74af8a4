/*
 * Plays out the end of a fight between players. `ShowResult` shows the tape, takes over the new
 * league and draws the old one, then starts either the walk of the stars or the tournament's
 * honor. Both routines end in `ShowRewardsOrClose`, which goes on to the rewards or waits for a
 * touch and leaves. `league_data_old` and `league_data_new` are shared by all these steps, so
 * `TakeLeagues` has to run before the stars are drawn or the gains reported.
 */
#include "fight/lobby/result/PvpResult.h"

#include "base/Format.h"
#include "data/ArtCollection.h"
#include "data/Player.h"
#include "engine/widgets/Touch.h"
#include "fight/lobby/FightEnter.h"
#include "fight/lobby/StarWalk.h"
#include "fight/lobby/UIFightWait_v02.h"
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

// Places lie on an arc, symmetric about the middle. A count other than 2, 3 or 4 gets the five
// places.
const std::vector<Vec2>& WideStarPlaces(int stars) {
  static const std::vector<Vec2> two{{-54.4f, 149.5f}, {54.4f, 149.5f}},
      three{{-103.4f, 125.1f}, {0, 155.57f}, {103.4f, 125.1f}},
      four{{-143, 91}, {-54.4f, 149.5f}, {54.4f, 149.5f}, {143, 91}},
      five{{-144.5f, 70.2f}, {-87, 136.1f}, {0, 155.57f}, {87, 136.1f}, {144.5f, 70.2f}};
  return stars == 2 ? two : stars == 3 ? three : stars == 4 ? four : five;
}

}  // namespace

// The tape -----------------------------------------------------------------------------------------------------------

const RewardData& PvpResultTapes::Won() {
  // Static, so that the returned reference stays valid when there is no reward.
  static const RewardData nothing;
  return UIReward_v03::panel_data ? *UIReward_v03::panel_data : nothing;
}

bool PvpResultTapes::IsTournament() { return FightFacts::current_enemy_data.is_tournament; }

void PvpResultTapes::HideCards(float seconds) {
  if (Ref<UIFight> fight = ShownPanelOf<UIFight>()) fight->HideAllCards(false, seconds);
}

void PvpResultTapes::ShowTape(bool is_victory) {
  AudioManager::PlayBackground(*this, AudioList::BackgroundReward);
  // Kept because the star routine asks for it only after its waits.
  it_was_victory = is_victory;
  SetActive(true);
  honor_reward->Reset();
  // Both tapes go back to the start, as either may still be out from an earlier fight; then just
  // the matching one plays.
  win_tape->ToStart();
  defeat_tape->ToStart();
  defeat_tape_label->SetText(FightOutcome::NoVictoryText());
  AudioManager::Play(is_victory ? AudioList::RewardArenaWin : AudioList::RewardArenaLose);
  (is_victory ? win_tape : defeat_tape)->Restart();
  if (!is_victory) HideCards(0.5f);
}

// The league ---------------------------------------------------------------------------------------------------------

void PvpResult::ShowResult(bool is_victory) {
  ShowTape(is_victory);
  // A routine left from an earlier result would otherwise go on changing the stars of this one.
  StopRoutines();
  title_width_tween->SetActive(!IsTournament());
  rewards_controller->Clear();
  TakeLeagues();
  // The old league is drawn first; the star walk then leads from it to the new one.
  SetStars(league_data_old.stars, league_data_old.stars_max, league_data_old.id);
  title_alpha_tween->ToStart();
  league_scale_tween->ToStart();
  league_changing->ResetAll();
  title_width_tween->Restart();
  if (IsTournament()) {
    TournamentProcess();
  } else {
    PanelOf<UIFightWait_v02>()->SetLeagueChanging(it_was_victory, league_data_old, league_data_new);
    SetStarsProcess();
  }
  ReportGains();
}

/// A reward that says nothing of the league leaves it as it is.
void PvpResult::TakeLeagues() {
  const RewardData& reward = Won();
  // Both begin as the current league, so a reward silent about it leaves old and new equal and
  // nothing changes.
  league_data_old = league_data_new = Player::league;
  legend_rating_delta = reward.rating_delta;
  if (reward.league_id < 0) return;
  league_data_new.id = reward.league_id;
  league_data_new.stars = reward.pvp_stars;
  league_data_new.stars_max = reward.pvp_stars_max;
  league_data_new.legend_rating = reward.pvp_rating;
  // The old league survives only in `league_data_old` from here on. A second call with the same
  // reward would find the new league as the old one.
  Player::league = league_data_new;
}

void PvpResult::ReportGains() const {
  std::string id = (IsTournament() ? "TournamentFightReward" : "ArenaFightReward") + FightFacts::panel_data.uniqueId;
  // The id joins the kind of fight with the fight's unique id, and nothing is reported unless it
  // is accepted.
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

void PvpResult::SetStars(int stars_count, int stars_count_max, int league_num) {
  bool isArena = !IsTournament(), isLegend = league_num < 1;
  // True only while league 0 is being drawn after a rise into it. Going from 1 to 0, the first
  // drawing with 1 still shows the normal league, and the later one with 0 shows the new legend.
  bool isNewLegend = isLegend && league_data_old.id > 0 && league_data_new.id == 0;
  league_changing->SetActive(isArena);
  normal_league_obj->SetActive(isArena && !isLegend);
  stars_container->SetActive(isArena && !isLegend);
  legendary_league_new_obj->SetActive(isArena && isNewLegend);
  legendary_league_obj->SetActive(isArena && isLegend && !isNewLegend);
  if (!isArena) return;

  if (isNewLegend) {
    // The new legend's own object takes the place of the tape and the league's name, so both are
    // put away.
    win_tape->ToStart();
    title_width_tween->ToStart();
    return title_alpha_tween->ToEnd();
  }
  title_width_tween->Restart();
  title_alpha_tween->Restart(false);
  title_label->SetText(LeagueData::GetName(league_num));
  // The legend shows neither number nor star places, so the rest is for numbered leagues.
  if (isLegend) return;
  league_label->SetText(std::to_string(league_num));
  // The old picture must be copied before the next line replaces it.
  league_avatar_old->SetArt(league_avatar->Art());
  league_avatar->SetArt(ArtCollection::GetLeagueAvatar(league_num));
  StarsIllumination::Place(stars_illum, WideStarPlaces(stars_count_max), stars_count);
}

Routine PvpResult::SetStarsProcess() {
  constexpr int kFirstLeagueWithoutStreaks = 10;
  co_await Seconds{0.2};
  league_scale_tween->Restart();
  co_await Seconds{1};
  // Only a player who was already a legend sees the rating move; one who has just risen doesn't.
  if (league_data_old.id == 0) league_changing->ChangeRating(legend_rating_delta);

  // The walk redraws the league through `SetStars` at its steps, which is how the new league comes
  // to be shown.
  StarWalk walk{stars_illum, league_changing, league_hint,
                [this](const auto& league) { SetStars(league.stars, league.stars_max, league.id); },
                [] { PanelOf<UIFight>()->victory_screen->SetYouAreLegendLabel(); }};
  if (it_was_victory) co_await walk.AfterVictory(league_data_old, league_data_new);
  else co_await walk.AfterDefeat(league_data_old, league_data_new);
  // League numbers fall as the player rises, so this hint appears on the win that leads from 11 to
  // 10, not on a drop from 9 to 10.
  if (it_was_victory && Player::league.id == kFirstLeagueWithoutStreaks &&
      league_data_old.id == kFirstLeagueWithoutStreaks + 1)
    Bubble::Set(league_hint, Format(Loc::Get("Начиная с 0 лиги"), kFirstLeagueWithoutStreaks), 5, Bubble::DownRight,
                {0, 50});
  co_await Seconds{1};
  co_await ShowRewardsOrClose(false);
}

Routine PvpResult::TournamentProcess() {
  co_await Seconds{0.2};
  league_scale_tween->Restart();
  honor_reward->Show(Won().tourn_honor);
  co_await Seconds{1};
  // Pumpkins or a training fight lead to the rewards even when there is no gold or silver.
  co_await ShowRewardsOrClose(Won().pumpkin > 0 || FightFacts::current_enemy_data.is_training);
}

// The way on ---------------------------------------------------------------------------------------------------------

Task<> PvpResult::ShowRewardsOrClose(bool hasMore) {
  // A reached limit counts as something to show, even with both amounts at 0. Otherwise the screen
  // waits for a touch and closes.
  if (hasMore || Won().gold > 0 || Won().silver > 0 || Won().limit_gold || Won().limit_silver) {
    HideCards(0.7f);
    co_await Seconds{0.5};
    ShowRewards();
    co_return;
  }
  while (!Touch::IsHeld() && !Touch::WentDown()) co_await Afresh(NextFrame());
  CloseScreen();
}

/// Back to the lobby, or first to the reward screen when a card back was won.
void PvpResult::CloseScreen() {
  if (!Won().cardBack)
    return IsTournament() ? Queue("BACK_TO_TOURNAMENT", &FightTournamentRequest::Send)
                          : Queue("BACK_TO_FIGHTWAIT", &FightEnter::Send);
  Ref<UIReward_v03> screen = PanelOf<UIReward_v03>();
  // Old resources are cleared before the screen opens with this reward, and the result is hidden
  // last.
  UIReward_v03::ResetResources();
  screen->Open(UIReward_v03::panel_data);
  PanelOf<UIFight>()->victory_screen->Hide();
}
