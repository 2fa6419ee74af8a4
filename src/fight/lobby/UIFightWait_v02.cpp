/*
 * Drives the arena lobby: its league, reward limits, rating and buttons, on top of the search that
 * GateLobby runs. What the last fight changed is kept until the lobby is enabled. OnEnabled first
 * draws the state from before that fight, then ShowLastFight walks the stars, sends the won
 * resources to the header and updates the experience. The server's answer arrives through Set, and
 * isFilled says whether it has to be asked for again.
 */
#include "fight/lobby/UIFightWait_v02.h"

#include "app/hud/CommonPanelHeader.h"
#include "app/hud/FlyingResource.h"
#include "app/popups/UIRateGame.h"
#include "base/Format.h"
#include "base/SafeMath.h"
#include "data/ArtCollection.h"
#include "data/Lessons.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "fight/lobby/StarWalk.h"
#include "fight/lobby/league/LeagueRewardRequest.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "net/Queue.h"
#include "net/Raised.h"
#include "profile/ratings/TopLists.h"
#include "profile/ratings/UIRating.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/hints/Bubble.h"
#include "ui/toolkit/labels/CounterController.h"

namespace {

/// How a league's stars stand over its emblem, by their number.
const std::vector<Vec2>& StarPlaces(int stars) {
  static const std::vector<Vec2> two{{-37.5f, 90}, {41.5f, 90}}, three{{-56.7f, 80}, {2.8f, 98.6f}, {60.9f, 80}},
      four{{-80.1f, 48}, {-33.8f, 92}, {38, 92}, {84.3f, 48}},
      five{{-86.2f, 35}, {-52.4f, 79}, {2.8f, 98.6f}, {58.1f, 79}, {91.9f, 35}};
  // Numbers other than 2, 3 and 4 get the five places.
  switch (stars) {
    case 2: return two;
    case 3: return three;
    case 4: return four;
    default: return five;
  }
}

/// The player learns: the opponent is the computer, and the search can't be left.
bool IsBotLesson() { return Lessons::running == Lesson::SecondSquad || Lessons::running == Lesson::EvolutionAndCrit; }

}  // namespace

UIFightWait_v02::PanelData::PanelData(const JSONObject& answer)
    : rating_list(ReadList<TournamentRatingPlayer>(answer.GetArray("pvpRating"))),
      season(answer.GetString("date")),
      seasonRewardMessage(answer.GetString("seasonRewardMessage")),
      bestsCount(answer.GetInt("bestsCount")),
      iceArena(answer.GetBoolean("iceArena")),
      iceArenaRewardType(answer.GetInt("iceArenaRewardType")) {}

void UIFightWait_v02::Set(PanelData data) {
  panel_data = std::move(data);
  // From now on OnEnabled shows what is here without asking the server, until NoteSeasonEnd clears
  // this.
  isFilled = true;
  ShowLeague();
  rating_pedestal->Set(panel_data.rating_list);
  ShowLimits(0, 0);
  iceArena->Set(panel_data.iceArena);
}

// From legend to legend no star or emblem changes, so an earlier step is dropped too; a step into
// or out of the legend is kept.
void UIFightWait_v02::SetLeagueChanging(bool was_v, const LeagueData::League& old_l, const LeagueData::League& new_l) {
  if (old_l.id == 0 && new_l.id == 0) leagueStep.reset();
  else leagueStep = LeagueStep{was_v, old_l, new_l};
}

// The new moment is stored in any case, but the lobby is out of date only if the one known before
// has passed. If that was five seconds ago and a later end arrives, the data is asked for again;
// if it still lies ahead, nothing happens.
void UIFightWait_v02::NoteSeasonEnd(std::int64_t moment) {
  std::int64_t known = std::exchange(seasonEnd, moment);
  auto lobby = BuiltPanelOf<UIFightWait_v02>();
  if (!lobby || known == moment || TimeTools::SecondsUntil(known) > 0) return;
  lobby->isFilled = false;  // a step back leads to the lobby as it was
  // Asked for at once only if the lobby is the current state and no search or entry is under way;
  // otherwise the cleared flag makes the next OnEnabled ask.
  if (StateMachine::State() == GameState::FightPvPWait_v02 && !find_process && !fight_enter_process)
    Queue(RequestTypes::FightEnter);
}

void UIFightWait_v02::SetHighlights(int rewards) {
  // Kept even when the lobby isn't built yet; OnEnabled draws it later.
  rewardsWaiting = rewards;
  if (auto lobby = BuiltPanelOf<UIFightWait_v02>()) lobby->ShowHighlights();
}

void UIFightWait_v02::ShowHighlights() {
  rewards_badge->SetActive(rewardsWaiting > 0);
  ShowCount(*rewards_btn_highlight, rewardsWaiting);
}

void UIFightWait_v02::OnEnabled() {
  halloweenReward->Reset();
  SetToStartState();
  ShowHighlights();
  ShowLeague();  // the change that the last fight brought may have been cut off
  if (!isFilled) {
    ShowLimits(0, 0);
    Queue(RequestTypes::FightEnter);
  }
  iceArena->Set(panel_data.iceArena);
  rewards_tutorial_bubble->SetActive(!panel_data.seasonRewardMessage.empty());
  rewards_bubble_text->SetText(panel_data.seasonRewardMessage);
  // Who comes from a fight may still be tapping through what it brought.
  for (const Ref<Button>& gate : {locker->GetBelow<Button>(), label_at_fight->Get<Button>()})
    gate->costs = leagueStep || rewardLimits;
  // Puts the won amounts back on the counters, so that LimitsToHeader has something to take away.
  if (rewardLimits) ShowLimits(rewardLimits->gold, rewardLimits->silver);
  if (leagueStep || rewardLimits) ShowLastFight();
  if (Player::InQueue == 1 && !Player::IgnoreTempUserFight) FindFight();  // the server still searches
}

// The search ---------------------------------------------------------------------------------------------------------

void UIFightWait_v02::OnCenter() {
  AudioManager::Play(AudioList::ActionClick);
  FindFight();
}

void UIFightWait_v02::AskForOpponent() {
  // Sent without the check for a cancelled search, because the cancel button stays hidden in these
  // lessons.
  if (IsBotLesson()) Queue("TUTORIAL_FIGHT_With_BOT", &FightPvPRequest::SendPVPWithBot);
  else if (iceArena->IsActiveAndSwitchOn())
    QueueSearch("SEARCH_PVP_ICE_ARENA", [] { RequestOf<FightPvPRequest>()->SendPVPIceArenaJoin(); });
  else QueueSearch("SEARCH_PVP_BATTLE", [] { RequestOf<FightPvPRequest>()->SendPVPJoin(); });
}

// A call that hides the button works in a lesson too; one that shows it has no effect there.
void UIFightWait_v02::SetCancelButton(bool state) { cancel_btn->SetActive(state && !IsBotLesson()); }

void UIFightWait_v02::ShowStage(Stage stage) {
  iceArena->ShowHideObjectsWhenSearchingFight(stage == Stage::Idle);
  if (stage == Stage::Opening) iceArena->ThawGate();
}

// With no lobby built this passes null, and EnterThrough goes straight to the fight.
void UIFightWait_v02::FightEnter() { EnterThrough(BuiltPanelOf<UIFightWait_v02>().get()); }

// League and stars ---------------------------------------------------------------------------------------------------

void UIFightWait_v02::ShowLeague() {
  // Stops a change that was cut off, so that its action can't redraw the league later.
  league_changing->ResetAll();
  // While a step waits to be shown, the league from before the fight stands here, and the walk
  // starts from it.
  SetStars(leagueStep ? leagueStep->before : Player::league);
}

void UIFightWait_v02::SetStars(const LeagueData::League& league) {
  bool isLegend = league.id < 1;
  normal_league_obj->SetActive(!isLegend);
  legend_league_obj->SetActive(isLegend);
  if (isLegend) return legend_rate->SetText(FormatStringTool::ToStringWithSpaces(league.legend_rating));

  leagui_value->SetText(std::to_string(league.id));
  // The old emblem takes over the present art before the new one is set; the other way round, a
  // fall would fade out the new emblem over itself.
  league_avatar_old->SetArt(league_avatar->Art());
  league_avatar->SetArt(ArtCollection::GetLeagueAvatar(league.id));
  StarsIllumination::Place(stars_illum, StarPlaces(league.stars_max), league.stars);
  if (league.id == UIRateGame::currentLeagueWhenShow) UIRateGame::Set();
}

Routine UIFightWait_v02::ShowLastFight() {
  Raised busy{isStarProcess};
  // Taken out at once, so the walk is shown a single time: if it is cut off, the next OnEnabled
  // draws the player's present league.
  std::optional<LeagueStep> step = std::exchange(leagueStep, std::nullopt);
  if (step) AudioManager::DumpOnlyEffects(0.2);
  co_await NextFrame();  // until the stars and counters are on the screen too
  // The walk is a local of this routine, which outlives the awaits below. No onNewLegend is given,
  // and AfterVictory allows for that.
  StarWalk walk{stars_illum, league_changing, league_hint, [this](const auto& league) { SetStars(league); }};
  if (step && step->victory) co_await walk.AfterVictory(step->before, step->now);
  else if (step) co_await walk.AfterDefeat(step->before, step->now);
  // Runs without a league step as well, since a fight may bring resources alone.
  LimitsToHeader();
  co_await Until([this] { return !FlyingResource::FliesFrom(object()); });
  if (find_process || fight_enter_process) co_return;  // a new level's screen would cut the search off
  CommonPanelHeader::AnimatedExpUpdate();
  co_await Seconds{1};  // it comes before the banners
}

void UIFightWait_v02::ShowLimits(int goldMore, int silverMore) {
  // The leading colons reach the global PanelData with the player's limits; the class has a nested
  // one of the same name, which holds the lobby's answer.
  const ::PanelData& player = ::PanelData::current;
  limits->Set(SafeAdd(player.gold_limit, goldMore), SafeAdd(player.silver_limit, silverMore));
}

void UIFightWait_v02::LimitsToHeader() {
  if (!rewardLimits) return;
  // Emptied before the animations start, so a second call does nothing.
  RewardResources won = *std::exchange(rewardLimits, std::nullopt);
  const ::PanelData& player = ::PanelData::current;
  // The player's limit is what remains after the fight: with 300 left and 50 won, OnEnabled showed
  // 350, and the counter now ends at 300.
  limits->AnimateReward(player.gold_limit, won.gold, player.silver_limit, won.silver);
  if (won.pumpkin > 0) halloweenReward->Show(won.pumpkin, "pumpkin");
  // With the ice arena on, snowflakes and hearts leave its own counter; the return keeps them from
  // being shown again as event tokens below.
  if (iceArena->IsActiveAndSwitchOn()) {
    iceArena->resourcesLimits->AnimateReward(player.iceArena_limit, won.snowflake);
    iceArena->resourcesLimits->AnimateReward(player.iceArena_limit, won.hearts);
    return;
  }
  if (won.snowflake > 0) halloweenReward->Show(won.snowflake, "snowflake");
  if (won.hearts > 0) halloweenReward->Show(won.hearts, "heart");
}

// Buttons ------------------------------------------------------------------------------------------------------------

void UIFightWait_v02::OnRewards() {
  // A tap is ignored while an earlier request is still under way.
  if (LeagueRewardRequest::in_process) return;
  PlayClick();
  // Without this the next OnEnabled would show the season's bubble again.
  panel_data.seasonRewardMessage.clear();
  Queue("league_reward_request", &LeagueRewardRequest::Send);
}

void UIFightWait_v02::OnInfo() { Taps::Help("information_arena", "СПРАВКА_АРЕНА", "pvpInfo"); }

void UIFightWait_v02::OnRating() {
  PlayClick();
  UIRating::Open(UIRating::kArena);
}

Routine UIFightWait_v02::OnTopRating() {
  PlayClick();
  co_await Seconds{0.1};
  // The state is set before the rating panel is filled with the list from the lobby's last answer.
  StateMachine::SetState(GameState::RatingTournament);
  PanelOf<UIRatingTournament>()->Set(true, panel_data.rating_list);
}

void UIFightWait_v02::OnLeague() {
  PlayClick();
  Bubble::SetWidthBB(480);
  // Format puts the star's picture into the translated text.
  Bubble::Set(leagui_value, "[bb]" + Format(Loc::Get("Ваша текущая лига - подсказка"), "[img=30]#STAR#[/img]"), 5,
              Bubble::DownRight);
}

void UIFightWait_v02::OnLegendLeague() {
  PlayClick();
  Bubble::Set(legend_rate, Loc::Get("Вы - Легенда! - подсказка"), 5, Bubble::DownRight, {0, 30});
}

void UIFightWait_v02::OnResourceLimits() {
  PlayClick();
  Bubble::Set(nullptr, Loc::Get("Золото и серебро которое можно добыть в боях"), 3, Bubble::UpLeft);
}
