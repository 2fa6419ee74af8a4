/*
 * Turns the clan war's data into one view of the camp and queues requests for what the player
 * taps. SetJSON writes an answer into the shared panel_data. Set stores its data there too, works
 * out time_to_start, lets CalculateCurrentState choose a state and hands it to SetState, which
 * draws it through ShowView. That order matters, because the choice reads both panel_data and
 * time_to_start.
 */
#include "competitions/clan_war/UIClanWar.h"

#include "app/startup/SceneLoader.h"
#include "base/Format.h"
#include "clan/home/UIClan.h"
#include "competitions/clan_war/ClanWarRequest.h"
#include "competitions/clan_war/lobby/UIClanWarPrepareLog.h"
#include "competitions/clan_war/results/ClanWarRatingRequest.h"
#include "competitions/clan_war/results/UIClanWarRating_v2.h"
#include "competitions/clan_war/results/UIClanWarResult.h"
#include "competitions/common/UIChampionshipShedule.h"
#include "data/ArtCollection.h"
#include "data/Player.h"
#include "fight/screen/table/FightFacts.h"
#include "net/Queue.h"
#include "shell/AudioManager.h"
#include "shell/Log.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "text/Times.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/hints/Bubble.h"

void UIClanWar::SetJSON(const JSONObject& data) {
  if (!data) return;
  // panel_data is a reference to ClanWarData::Current(), so this assignment replaces the data for
  // everything that reads it, not a copy owned by the screen.
  panel_data = PanelData(data);
  // Once an answer has no setCards left, a player who is still choosing a card is moved on to the
  // fight.
  if (panel_data.setCards.empty() && StateMachine::State() == GameState::CardSelectionInFight)
    StateMachine::SetState(GameState::FightPvP);
  // An answer without "logs" leaves the history panel as it is. An empty list would clear it.
  if (!data.ContainsKey("logs")) return;
  PanelOf<UIClanWarPrepareLog>()->Set(ReadList<ClanWarAction>(data.GetArray("logs")));
}

bool UIClanWar::IsCanSetCard() { return FightFacts::fight_status.isClanWar() && panel_data.countSetCard > 0; }

void UIClanWar::OpenHelp() { Taps::Help("information_clanWar", "СПРАВКА_БИТВА_КЛАНОВ", "clanWarInfo"); }

void UIClanWar::Set(const PanelData& data) {
  // Stored first, since the methods called below read panel_data and not the parameter.
  panel_data = data;
  Log::Write(Format("UIClanWar winners: {0}", data.rating_list.size()));
  pedestal->Set(data.rating_list);
  time_to_start = static_cast<double>(data.SecondsToStart());
  SetState(CalculateCurrentState());

  clanPrestigeAvatar->SetArt(ArtCollection::GetCrestAvatar(Player::clanUser.avatar_id));
  clanPrestigeLabel->SetText(std::to_string(data.clanPrestige));
  // Before sign-up opens the counts are hidden and the prestige panel takes its other position.
  bool hasBegun = data.phase != data.kBeforeSignUp;
  infoPanel->SetActive(hasBegun);
  prestigePanel->Set(data.clanPrestige);
  prestigePanel->positionToggle->SetOption(hasBegun ? 1 : 0);
  rewardObject->SetActive(data.personalReward.reward);
}

UIClanWar::ClanWarState UIClanWar::CalculateCurrentState() const {
  using State = ClanWarState;
  const PanelData& war = panel_data;
  // The order of these checks sets their priority. Too few cards wins over everything, even over a
  // start that is near.
  if (war.cantRequest == war.kTooFewCards) return State::error_less16;
  // This stands before the check of `type`, so a signed-up player sees the start view whatever the
  // day is.
  if (war.status == war.kSignedUp && time_to_start < kStartSeconds) return State::start;
  // From here on `type` is 1 or 2 and can be read as the day of the war.
  if (war.type != 1 && war.type != 2) return State::none;

  bool isFirstDay = war.type == 1;
  if (war.status == war.kFinished) return isFirstDay ? State::day_1_finished : State::day_2_finished;
  if (war.status == war.kSignedUp && war.phase == war.kSignUp)
    return isFirstDay ? State::day_1_signed : State::day_2_signed;
  if (war.status != war.kNotSignedUp) return State::none;
  // Only the first day can be on a later date, which gives day_n. The second day goes on to the
  // checks below.
  if (isFirstDay && war.phase == war.kBeforeSignUp) return war.StartsToday() ? State::day_1 : State::day_n;
  // Asked before the phases, so a player who may still join during preparation gets the view with
  // the sign-up and not the one that only waits.
  if (war.canJoin) return isFirstDay ? State::day_1_no_sign : State::day_2_no_sign;
  if (war.phase == war.kBeforeSignUp || war.phase == war.kBattle || war.phase == war.kPreparation)
    return isFirstDay ? State::day_1 : State::day_2;
  return State::none;
}

std::string UIClanWar::GetDayTitleText(int type, ClanWarState state) {
  using State = ClanWarState;
  int day = type;
  if (state == State::day_n || (state >= State::day_1 && state <= State::day_1_finished)) day = 1;
  // The state overrules `type`, and the ranges rely on the order of the enum: type 1 with
  // day_2_signed gives day 2. day_2_finished is left out and keeps `type`. With type 0 and the
  // state `start` no day is found, and the title is empty.
  if (state >= State::day_2 && state <= State::day_2_win && state != State::day_2_finished) day = 2;
  return day == 1 || day == 2 ? Format(Loc::Get("День 0"), day) : "";
}

void UIClanWar::SetState(ClanWarState state) {
  Log::Write(Format("UIClanWar State = {0}", static_cast<int>(state)));
  // A state without a view clears the dialog and becomes `none`, so current_state does not name a
  // view that is not on the screen.
  if (!ShowView(state)) {
    SetCurrentDialog(none);
    Log::Write("Championship error: unknown state");
    state = ClanWarState::none;
  }
  current_state = state;
  // The squad dialog belongs to signing up. If an update moves the camp to another state while it
  // is open, it closes here.
  if (state != ClanWarState::day_1_no_sign && state != ClanWarState::day_2_no_sign) squad_dialog->Close();
  bool withHeader = state != ClanWarState::day_1_signed && state != ClanWarState::day_2_signed;
  infoPanel->Set(withHeader, false);
  Ref<Object> screen(UIRoot::First()->object());
  // The gradient stays 200 high in both cases (282 - 82 and 168 + 32) and lies 114 lower when
  // there is no header.
  BottomGradient->anchors.bottom = {screen, 0, withHeader ? 82 : -32};
  BottomGradient->anchors.top = {screen, 0, withHeader ? 282 : 168};
}

bool UIClanWar::ShowView(ClanWarState state) {
  using State = ClanWarState;
  const PanelData& war = panel_data;
  std::string day = GetDayTitleText(war.type, state);
  switch (state) {
    case State::day_n: {
      // `start` is server time. It is converted first because near midnight the player's weekday
      // can be another one.
      int weekday = TimeTools::GetLocalTimeFromServerTimestamp(war.start).DayOfWeek();
      ShowSilver(Format(Loc::Get("Битва Кланов начнется 0"), StringTools::GetWeekDaysCaseWhen(weekday)));
      return true;
    }
    case State::start: {
      // Read before ShowStart, so that an update that comes while the start view is up does not
      // play the animation again.
      bool wasShown = start_object->IsActive();
      ShowStart();
      if (!wasShown) anim_start->Play();
      return true;
    }
    case State::finish: ShowSilver(Format(Loc::Get("ClanWar_finished_reward"), 0, 0)); return true;
    case State::error_less16: ShowSilver(Loc::Get("clanWar_min_count_card")); return true;
    case State::day_1:
    case State::day_2: ShowSilver(WithTimeOfDay("champ_start_today", war.start), day); return true;
    case State::day_1_no_sign:
    case State::day_2_no_sign:
      // Normally the text counts down. Only a player who can still join during preparation gets
      // the fixed line, which ignores the time.
      if (war.phase != war.kPreparation || !war.canJoin)
        ShowGold(day, [](double time) { return "[cfa77a]" + SignUpText(time); });
      else ShowGold(day, [](double) { return Loc::Get("Идет подготовка перед боем"); });
      return true;
    case State::day_1_signed:
    case State::day_2_signed: ShowWait(day, war.countAll, war.type, false); return true;
    case State::day_1_finished:
      ShowSilver(Format(Loc::Get("Вы поучаствовали в битве и принесли клану 0 престижа"), war.prestige), day);
      return true;
    case State::day_2_finished:
      // The last entry of the timetable is the time named in the text. back() must not be called
      // on an empty list, hence the fallback to `start`.
      ShowSilver(
          WithTimeOfDay("ClanWar_finished_waiting_results", war.timeTables.empty() ? war.start : war.timeTables.back()),
          day);
      return true;
    default: return false;
  }
}

void UIClanWar::Refresh() { Queue("ClanWar_main_update", &ClanWarRequest::SendUpdate); }

void UIClanWar::OnSchedule() {
  PlayClick();
  UIChampionshipShedule::Open(
      {panel_data.DayToFight(), UIChampionshipShedule::BattleType::ClanWar, panel_data.timeTables});
}

void UIClanWar::OnBattleEnter() {
  PlayClick();
  // A player on probation gets only the bubble, and the squad dialog stays closed.
  if (panel_data.cantRequest == panel_data.kOnProbation)
    return Bubble::Set(nullptr, Loc::Get("Участвовать могут игроки которые пробыли в клане больше 3 дней"), 3,
                       Bubble::UpLeft);
  squad_dialog->SetActive(true);
  squad_dialog->Set(panel_data.deck, panel_data.raidCards);
}

void UIClanWar::OnBattleLeave() {
  PlayClose();
  Queue("ClanWar_main", &ClanWarRequest::SendCancel);
}

void UIClanWar::OnRating() {
  PlayClick();
  timer_5_sec = kRefreshSeconds;
  Queue("CLAN_WAR_RATING", &ClanWarRatingRequest_v2::Send, UIClanWarRating_v2::AskingClan(), 1, true, false);
}

void UIClanWar::OnReward() {
  PlayClick();
  Queue("CLANWAR_STATISTIC", &ClanWarRatingRequest::SendOpenResultForTakingReward, Player::clanUser.clan_id);
  // A second tap ends the earlier wait, as otherwise two routines would each call TakeReward once
  // the results show.
  takingReward.Stop();
  takingReward = TakeRewardOnceResultsShow();
}

Routine UIClanWar::TakeRewardOnceResultsShow() {
  // Waits frame by frame for the results screen and gives up if the reward ceases to exist
  // meanwhile. The state can change before the scene is loaded, so the scene is awaited as well
  // before its panel is used.
  while (StateMachine::State() != GameState::ClanWarResult) {
    if (!panel_data.personalReward.Exists) co_return;
    co_await NextFrame();
  }
  while (!SceneLoader::IsReady({"UIClanWarResult"})) co_await NextFrame();
  co_await Seconds{0.5};
  PanelOf<UIClanWarResult>()->TakeReward();
}

// Without this the dialog could still be open when the camp is shown again.
void UIClanWar::OnDisabled() { squad_dialog->Close(); }
