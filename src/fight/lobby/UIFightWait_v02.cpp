#include "fight/lobby/UIFightWait_v02.h"

#include "app/hud/CommonPanelFooter_v05.h"
#include "app/hud/CommonPanelHeader.h"
#include "app/popups/UIRateGame.h"
#include "base/Format.h"
#include "data/ArtCollection.h"
#include "data/PanelData.h"
#include "data/Player.h"
#include "engine/scene/Clock.h"
#include "engine/system/SettingsStore.h"
#include "fight/lobby/Hooks.h"
#include "fight/lobby/StarWalk.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "net/Queue.h"
#include "net/session/Pages.h"
#include "shell/AudioManager.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

constexpr int kDepth = 10, kDepthOverTable = 48;

/// How a league's stars stand over its emblem, by their number.
const std::vector<Vec2>& StarPlaces(int stars) {
  static const std::vector<Vec2> two{{-37.5f, 90}, {41.5f, 90}}, three{{-56.7f, 80}, {2.8f, 98.6f}, {60.9f, 80}},
      four{{-80.1f, 48}, {-33.8f, 92}, {38, 92}, {84.3f, 48}},
      five{{-86.2f, 35}, {-52.4f, 79}, {2.8f, 98.6f}, {58.1f, 79}, {91.9f, 35}};
  switch (stars) {
    case 2: return two;
    case 3: return three;
    case 4: return four;
    default: return five;
  }
}

/// None until the player has been in the arena.
Ref<UIFightWait_v02> BuiltLobby() {
  Ref<PanelPool> pool = StateMachine::PanelPool();
  return pool ? pool->GetBuilt<UIFightWait_v02>() : nullptr;
}

std::string WithStar(const char* term) { return "[bb]" + Format(Loc::Get(term), "[img=30]#STAR#[/img]"); }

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
  isFilled = true;
  league_changing->ResetAll();
  SetStars(leagueStep ? leagueStep->before : Player::league);
  ShowLimits(0, 0);
  LobbyHooks::calls.setIceArena(panel_data.iceArena, panel_data.iceArenaRewardType);
}

void UIFightWait_v02::SetLeagueChanging(bool was_v, const LeagueData::League& old_l, const LeagueData::League& new_l) {
  if (old_l.id == 0 && new_l.id == 0) leagueStep.reset();
  else leagueStep = LeagueStep{was_v, old_l, new_l};
}

void UIFightWait_v02::SetHighlights(int rewards) {
  rewardsWaiting = rewards;
  if (auto lobby = BuiltLobby()) lobby->ShowHighlights();
}

void UIFightWait_v02::ShowHighlights() {
  rewards_badge->SetActive(rewardsWaiting > 0);
  rewards_btn_highlight->SetText(std::to_string(rewardsWaiting));
}

// The arena opens ----------------------------------------------------------------------------------------------------

void UIFightWait_v02::OnCreated() {
  constexpr float kDoorWidth = 172;
  auto slide = [](Object& gate, float way) {
    auto& tween = gate.GetOrAdd<TweenPosition>();
    tween.from = gate.position;
    tween.to = {gate.position.x + way, gate.position.y};
    tween.duration = 0.5f;
    return Ref<TweenPosition>(tween);
  };
  left_slides = slide(*gate_left, -kDoorWidth);
  right_slides = slide(*gate_right, kDoorWidth);
  auto fade = [](Object& object, float from, float to, float seconds) {
    auto& tween = object.GetOrAdd<TweenAlpha>();
    tween.from = from;
    tween.to = to;
    tween.duration = seconds;
    return Ref<TweenAlpha>(tween);
  };
  vortex_alpha = fade(*vortex, 0, 1, 0.5f);
  side_alpha = fade(*side_group, 1, 0, 0.3f);
  camera_alpha = fade(*camera, 1, 0, 0.3f);
  vortex_scale = vortex->GetOrAdd<TweenScale>();
  vortex_scale->from = {0.4f, 0.4f};
  vortex_scale->duration = 0.5f;
  camera_scale = camera->GetOrAdd<TweenScale>();
  camera_scale->to = {2.2f, 2.2f};
  camera_scale->duration = 0.5f;
  rewards_btn->SetActive(static_cast<bool>(LobbyHooks::calls.openRewards));
  rating_btn->SetActive(static_cast<bool>(LobbyHooks::calls.openRating));
  top_btn->SetActive(static_cast<bool>(LobbyHooks::calls.openTopRating));
  ShowHighlights();
  SetToStart();
}

void UIFightWait_v02::OnEnabled() {
  SetToStart();
  camera_alpha->ToStart();
  if (!isFilled) {
    SetStars(Player::league);
    ShowLimits(0, 0);
    Queue(RequestTypes::FightEnter);
  }
  rewards_tutorial_bubble->SetActive(!panel_data.seasonRewardMessage.empty());
  rewards_bubble_text->SetText(panel_data.seasonRewardMessage);
  if (rewardLimits) ShowLimits(rewardLimits->gold, rewardLimits->silver);
  if (leagueStep) ShowStars(leagueStep->victory, leagueStep->before, leagueStep->now);
  else if (rewardLimits) LimitsToHeader();

  bool isOtherPlayersBusiness = Player::TempUser() && Player::IgnoreTempUserFight;
  if (Player::InQueue == 1 && !isOtherPlayersBusiness) FindFight();  // the server still searches
}

void UIFightWait_v02::OnDisabled() {
  if (auto header = CommonPanelHeader::Instance()) header->my_tween_pos->ToStart();
  if (auto footer = CommonPanelFooter_v05::Instance()) footer->my_tween_pos->ToStart();
  find_process = fight_enter_process = isStarProcess = false;
}

void UIFightWait_v02::RaiseTo(int depth) {
  int way = depth - object().panel()->depth;
  for (const Ref<Panel>& panel : object().GetAllBelow<Panel>()) panel->depth += way;
}

void UIFightWait_v02::SetToStart() {
  if (!find_process) {
    vortex_alpha->ToStart();
    vortex_scale->ToStart();
    side_alpha->ToStart();
    if (auto header = CommonPanelHeader::Instance()) header->my_tween_pos->ToStart();
    if (auto footer = CommonPanelFooter_v05::Instance()) footer->my_tween_pos->ToStart();
  }
  find_process = fight_enter_process = false;
  locker->SetActive(true);
  cancel_btn->SetActive(false);
  help_background->SetActive(false);
  label_at_fight->SetActive(true);
  centralButtonParticles->SetActive(true);
  left_slides->ToStart();
  right_slides->ToStart();
  camera_scale->ToStart();
  beyond->SetActive(true);
  RaiseTo(kDepth);
  LobbyHooks::calls.showIceArena(true);
}

// The search ---------------------------------------------------------------------------------------------------------

void UIFightWait_v02::OnCenter() {
  AudioManager::Play(AudioList::ActionClick);
  if (!find_process && !fight_enter_process) FindFight();
}

void UIFightWait_v02::FindFight() {
  AudioManager::PlayBackground(AudioList::BackgroundBattle);
  find_process = true;
  help_background->SetActive(true);
  label_at_fight->SetActive(false);
  SetCancelButton(true);
  SlideBars(true);
  timer_update = 0;
  LobbyHooks::calls.showIceArena(false);
}

void UIFightWait_v02::SlideBars(bool away) {
  auto play = [away](Tween& tween) { away ? tween.PlayForward() : tween.PlayReverse(); };
  if (auto header = CommonPanelHeader::Instance()) play(*header->my_tween_pos);
  if (auto footer = CommonPanelFooter_v05::Instance()) play(*footer->my_tween_pos);
  play(*side_alpha);
  play(*vortex_alpha);
  play(*vortex_scale);
}

void UIFightWait_v02::SetCancelButton(bool state) {
  cancel_btn->SetActive(state && !LobbyHooks::calls.isBotTutorial());
}

void UIFightWait_v02::OnFrame() {
  vortex->rotation.z -= static_cast<float>(60 * Clock::Delta());
  if (!find_process) return;
  timer_update -= static_cast<float>(Clock::Delta());
  if (timer_update > 0) return;
  timer_update += UpdateDelta;
  AskForOpponent();
}

void UIFightWait_v02::AskForOpponent() {
  auto ask = [](const char* filter, void (FightPvPRequest::*join)()) {
    Queue(filter, [join] { (RequestOf<FightPvPRequest>().get()->*join)(); });
  };
  if (LobbyHooks::calls.isBotTutorial()) ask("TUTORIAL_FIGHT_With_BOT", &FightPvPRequest::SendPVPWithBot);
  else if (panel_data.iceArena && LobbyHooks::calls.isIceArenaOn())
    ask("SEARCH_PVP_ICE_ARENA", &FightPvPRequest::SendPVPIceArenaJoin);
  else ask("SEARCH_PVP_BATTLE", &FightPvPRequest::SendPVPJoin);
}

void UIFightWait_v02::StopFight() {
  if (!find_process) return;
  PlayClick();
  StopFightLocal();
  Queue(RequestTypes::FightPvP_Leave);
}

void UIFightWait_v02::StopFightLocal() {
  if (!find_process || !object().IsActiveInScene()) return;
  AudioManager::PlayBackground(AudioList::BackgroundMain);
  SlideBars(false);
  SetToStart();
}

void UIFightWait_v02::FightEnter() {
  find_process = false;
  Ref<UIFightWait_v02> lobby = BuiltLobby();
  if (lobby && lobby->object().IsActiveInScene()) lobby->EnterFight();
  else StateMachine::SetState(GameState::FightPvP);
}

Routine UIFightWait_v02::EnterFight() {
  fight_enter_process = true;
  cancel_btn->SetActive(false);
  co_await Seconds{1};
  help_background->SetActive(false);
  locker->SetActive(false);
  vortex_alpha->PlayReverse();
  centralButtonParticles->SetActive(false);
  AudioManager::Play(AudioList::StartArenaBattle);
  // The table lies behind the gate.
  RaiseTo(kDepthOverTable);
  StateMachine::SetState(GameState::FightPvP);
  beyond->SetActive(false);
  left_slides->PlayForward();
  right_slides->PlayForward();
  co_await Seconds{0.4};
  camera_scale->PlayForward();
  co_await Seconds{0.2};
  camera_alpha->PlayForward();
  co_await Seconds{camera_alpha->duration};
  fight_enter_process = false;
  object().SetActive(false);
}

// League and stars ---------------------------------------------------------------------------------------------------

void UIFightWait_v02::SetStars(const LeagueData::League& league) {
  bool isLegend = league.id < 1;
  normal_league_obj->SetActive(!isLegend);
  legend_league_obj->SetActive(isLegend);
  if (isLegend) return legend_rate->SetText(std::to_string(league.legend_rating));

  leagui_value->SetText(std::to_string(league.id));
  league_avatar_old->SetArt(league_avatar->Art());
  league_avatar->SetArt(ArtCollection::GetLeagueAvatar(league.id));
  const std::vector<Vec2>& places = StarPlaces(league.stars_max);
  for (std::size_t i = 0; i < stars_illum.size(); ++i) {
    StarsIllumination& star = *stars_illum[i];
    star.object().SetActive(i < places.size());
    if (i < places.size()) star.object().position = places[i];
    star.SetStarState(static_cast<int>(i) < league.stars);
    star.ResetAll();
  }
  if (league.id == SaveManager::GetSaveInt(SaveManager::Keys::ShowRateGame, 20)) UIRateGame::Set();
}

Routine UIFightWait_v02::ShowStars(bool victory, LeagueData::League before, LeagueData::League now) {
  isStarProcess = true;
  leagueStep.reset();
  AudioManager::DumpOnlyEffects(0.2);
  co_await NextFrame();  // until the stars are on the screen too
  StarWalk walk{stars_illum, league_changing, league_avatar, [this](const auto& league) { SetStars(league); }};
  if (victory) co_await walk.AfterVictory(before, now);
  else co_await walk.AfterDefeat(before, now);
  LimitsToHeader();
  isStarProcess = false;
}

void UIFightWait_v02::ShowLimits(int goldMore, int silverMore) {
  const ::PanelData& player = ::PanelData::current;
  gold_limit->SetText(std::to_string(player.gold_limit + goldMore));
  silver_limit->SetText(std::to_string(player.silver_limit + silverMore));
}

void UIFightWait_v02::LimitsToHeader() {
  if (!rewardLimits) return;
  ShowLimits(0, 0);
  LobbyHooks::calls.flyRewards(rewardLimits->gold, rewardLimits->silver);
  rewardLimits.reset();
}

// Buttons ------------------------------------------------------------------------------------------------------------

void UIFightWait_v02::OnRewards() {
  PlayClick();
  panel_data.seasonRewardMessage.clear();
  rewards_tutorial_bubble->SetActive(false);
  LobbyHooks::calls.openRewards();
}

void UIFightWait_v02::OnInfo() {
  PlayClick();
  Queue("information_arena",
        [] { RequestOf<InformationRequest>()->Send(Loc::Get("СПРАВКА_АРЕНА"), "pvpInfo", true, false); });
}

void UIFightWait_v02::OnRating() {
  PlayClick();
  LobbyHooks::calls.openRating();
}

void UIFightWait_v02::OnTopRating() {
  PlayClick();
  LobbyHooks::calls.openTopRating(panel_data.rating_list);
}

void UIFightWait_v02::OnLeague() {
  PlayClick();
  Bubble::SetWidthBB(480);
  Bubble::Set(leagui_value, WithStar("Ваша текущая лига - подсказка"), 5, Bubble::DownRight);
}

void UIFightWait_v02::OnLegendLeague() {
  PlayClick();
  Bubble::Set(legend_rate, Loc::Get("Вы - Легенда! - подсказка"), 5, Bubble::DownRight, {0, 30});
}

void UIFightWait_v02::OnResourceLimits() {
  PlayClick();
  Bubble::Set(nullptr, Loc::Get("Золото и серебро которое можно добыть в боях"), 3, Bubble::UpLeft);
}
