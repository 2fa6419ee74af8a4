/*
 * Runs the tournament lobby: it takes the server's data, spreads it over the widgets and leads the
 * player into a search for a fight. Full data comes through Set, while the main menu's answer
 * updates only the times and card limits through TakeMainState. Both write the shared panel_data
 * and then pass the limits on to TournamentCaps. A search goes from a button through Search to
 * FindFight, and AskForOpponent queues the join request; ShowStage changes the look of the gate on
 * the way. The search flags are static, so they outlast a single lobby object.
 */
#include "fight/lobby/tournament/UIFightTournament.h"

#include "base/Format.h"
#include "data/Player.h"
#include "data/TournamentCaps.h"
#include "fight/lobby/tournament/TournamentRequests.h"
#include "fight/lobby/tournament/UIFightTournamentChestReward.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "net/Queue.h"
#include "profile/ratings/TopLists.h"
#include "shell/AudioManager.h"
#include "shell/StateMachine.h"
#include "text/Loc.h"
#include "text/StringTools.h"
#include "text/TimeTools.h"
#include "text/Times.h"
#include "ui/toolkit/controls/Taps.h"
#include "ui/toolkit/effects/MaterialsCollection.h"
#include "ui/toolkit/hints/Bubble.h"

bool UIFightTournament::IsTournamentStarted() { return TimeTools::ServerTime >= panel_data.start; }

// Less than 24 hours remain; this also holds once the end has passed, as the difference is then
// negative.
bool UIFightTournament::IsLasDay() { return TimeTools::SecondsUntil(panel_data.end) < 24 * 3600; }

void UIFightTournament::TakeMainState(const JSONObject& tournament) {
  // An open lobby counts down to its own end and then asks: with the next tournament's day it would never get there.
  if (dataIsSet && ShownPanelOf<UIFightTournament>()) return;
  TournamentData told = FightTournamentRequest::CookTournamentData(tournament);
  // A step back leads to the lobby as it was, with the lives and rules of the former day.
  if (auto lobby = BuiltPanelOf<UIFightTournament>(); lobby && told.end_today != panel_data.end_today)
    lobby->date_text->isOutdated = true;
  // Only times, limits and type are taken over. Lives, honour, rating and reward cards keep their
  // values until Set replaces the whole.
  panel_data.started = told.started;
  panel_data.start_today = told.start_today;
  panel_data.end_today = told.end_today;
  panel_data.end = told.end;
  panel_data.level = told.level;
  panel_data.evolution = told.evolution;
  panel_data.quality = told.quality;
  panel_data.tournamentType = told.tournamentType;
  TellCaps();
}

// Before the start the limits are the fixed 10, 2 and 1 of the MinCards methods, so this has to
// run again after panel_data changes.
void UIFightTournament::TellCaps() {
  TournamentCaps::level = MinCardsLevel();
  TournamentCaps::evolution = MinCardsEvolution();
  TournamentCaps::quality = MinCardsQuality();
}

void UIFightTournament::Set(TournamentData data) {
  dataIsSet = true;
  // Stored before any widget is filled, because the schedule, the rules and the card window read
  // it from the shared place rather than from an argument.
  panel_data = std::move(data);
  TellCaps();
  tournament_honor->Set(panel_data.honor);
  tournament_health->Set(panel_data);
  rating_pedestal->Set(panel_data.rating_list);
  date_text->Set();
  tournament_chest->Set(panel_data);
  ShowRules();
  ShowLock();
  choose_btn->SetActive(panel_data.has_reward && !panel_data.drop_cards.empty());
  // The rest matters only while the card window is open, as it is after a pick there. Offers still
  // left refill it; otherwise it closes, and a card back that came with the reward is shown by the
  // chest on its own.
  if (!cards_select->object().IsActive()) return;
  if (!panel_data.drop_cards.empty()) return cards_select->SetAndOpen();  // the next pick
  cards_select->OnClose();
  if (panel_data.rewardCardBack) ChestReward().ShowCardBackAlone();
}

void UIFightTournament::ShowRules() {
  const TournamentData& data = panel_data;
  bool hasBegun = IsTournamentStarted(), hasNoUpgrades = data.evolution == 0 && data.quality == 0;
  rules_label->SetText(!hasBegun                 ? Loc::Get("Правила станут известны, когда начнется Турнир")
                       : data.rules_text.empty() ? Loc::Get("Неизвестный турнир")
                                                 : StringTools::ReplaceBR(data.rules_text));
  rules_label->color = Color::Hex(hasBegun ? 0xffe08a : 0xb9c3ea);
  // With neither evolution nor quality allowed, both remarks share the second line; otherwise each
  // gets its own. That is why the background below is 176 high for two lines and 200 for three.
  level_limit_label->SetText(
      Format(Loc::Get("Уровни карт понижены до"), data.level) + ",\n" +
      (data.evolution < 1 ? Loc::Get("без эволюции")
                          : Format(Loc::Get("уровень эволюции понижен до"), data.evolution)) +
      (hasNoUpgrades ? ", " : ",\n") +
      (data.quality < 1 ? Loc::Get("без качеств") : Format(Loc::Get("качество понижено до"), data.quality)));
  level_limit_label->SetActive(hasBegun);
  rulesBackground->SetHeight(!hasBegun ? 152 : hasNoUpgrades ? 176 : 200);
}

void UIFightTournament::ShowLock() {
  bool hasLives = panel_data.live > 0;
  tournament_health->SetActive(panel_data.started);
  locker_blocked->SetActive(!panel_data.started);
  // The fight label needs a started tournament and no search or opening gate, so ShowLock has to
  // run again when those flags change; ShowStage does so on returning to Idle.
  label_at_fight->SetActive(panel_data.started && !find_process && !fight_enter_process);
  training_button->SetActive(IsTournamentStarted());
  MaterialsCollection::SetGrayScale({locker_btn_sprite, locker_frame_l, locker_frame_r}, !hasLives);
  centralButtonParticles->SetActive(hasLives && panel_data.started);
}

void UIFightTournament::OnEnabled() {
  SetToStartState();
  HideInnerPanels();
  // Resumes with the static `training`, so the renewed search is of the same kind as the one begun
  // before the lobby was left.
  if (Player::InQueue == 2) Search(training);  // the server still searches
}

void UIFightTournament::OnDisabled() {
  GateLobby::OnDisabled();
  HideInnerPanels();
}

void UIFightTournament::HideInnerPanels() {
  tournament_chest_info->OnClose();
  cards_select->OnClose();
  // Tests the Ref directly, since going through ChestReward() would build the chest just to close
  // it.
  if (chest_reward) chest_reward->Close();
}

// Builds the chest on the first request, as an inactive child, and hands back the same one
// afterwards.
UIFightTournamentChestReward& UIFightTournament::ChestReward() {
  if (!chest_reward) chest_reward = object().AddInactiveChild("chest_reward").Add<UIFightTournamentChestReward>();
  return *chest_reward;
}

// The search ---------------------------------------------------------------------------------------------------------

void UIFightTournament::OnCenter() {
  AudioManager::Play(AudioList::ActionClick);
  if (panel_data.live > 0) Search(false);
  else SetBubbleFromgGate(Loc::Get("У вас кончились жизни. Жизни восстанавливаются каждый день"));
}

void UIFightTournament::OnTraining() {
  AudioManager::Play(AudioList::ActionClick);
  Search(true);
}

void UIFightTournament::Search(bool isTraining) {
  // A second tap, or a resumed search while one is running, ends here, so `training` can't change
  // under a search in progress.
  if (find_process || fight_enter_process || Player::IgnoreTempUserFight) return;
  training = isTraining;
  FindFight();
}

void UIFightTournament::AskForOpponent() {
  // The lambda keeps its own copy of `training`, so a queued request sends the kind chosen when it
  // was queued.
  QueueSearch("TOURNAMENT_JOIN", [training = training] { RequestOf<FightPvPRequest>()->SendTournamentJoin(training); });
}

void UIFightTournament::ShowStage(Stage stage) {
  // The rules give way only while the gate opens; every other stage brings them back.
  rulesBackground->SetActive(stage != Stage::Opening);
  if (stage == Stage::Idle) {
    locker_blocked->ToStart();
    ShowLock();
  } else if (stage == Stage::Searching) {
    locker_blocked->PlayForward();
  } else if (stage == Stage::Found) {
    // Lives and help are cleared away once an opponent is found; a return to Idle brings the lives
    // back through ShowLock.
    tournament_health->SetActive(false);
    help_background->SetActive(false);
  }
}

void UIFightTournament::FightEnter() { EnterThrough(BuiltPanelOf<UIFightTournament>().get()); }

void UIFightTournament::SetBubbleFromgGate(const std::string& text) {
  Bubble::Set(locker_btn_sprite, text, 3, Bubble::UpLeft);
}

// Buttons ------------------------------------------------------------------------------------------------------------

void UIFightTournament::OnHelp() { Taps::Help("information_tournament", "СПРАВКА_ТУРНИР", "tournamentInfo"); }

Routine UIFightTournament::OnRating() {
  PlayClick();
  co_await Seconds{0.1};
  StateMachine::SetState(GameState::RatingTournament);
  PanelOf<UIRatingTournament>()->Set(false, panel_data.rating_list);
}

void UIFightTournament::OnChooseCard() {
  PlayClick();
  // The plain window doesn't pass through the chest's own Set, which otherwise makes this report.
  UIFightTournamentChestReward::Report(panel_data);
  cards_select->SetAndOpen();
}

void UIFightTournament::OnHonor() {
  std::string text =
      Loc::Get("Слава добывается в боях на турнире. Чем больше славы, тем больше награда в конце турнира");
  Bubble::SetWidthBB(480);
  Bubble::Set(nullptr, Bubble::PrepareBBstring(Format(text, "[img=30]#HONOR#[/img]")), 3, Bubble::DownLeft);
}

void UIFightTournament::OnRules() {
  constexpr int kHalfMinute = 30;  // the server's clock and this one may differ by a second
  // Moves both ends off the edge of a day: a start told as 23:59:59 on Sunday becomes 00:00:29 on
  // Monday, so Monday is named. A tournament within one date names a single weekday, a longer one
  // its first and last.
  std::int64_t start = panel_data.start + kHalfMinute, end = panel_data.end + kHalfMinute;
  auto date = [](std::int64_t moment) { return StringTools::ReturnDate(moment, TimeTools::ServerTime); };
  DateTime first = TimeTools::GetLocalTimeFromServerTimestamp(start);
  DateTime last = TimeTools::GetLocalTimeFromServerTimestamp(end);
  std::string days = first.Date() == last.Date() ? StringTools::GetWeekDaysCaseWhen(first.DayOfWeek())
                                                 : StringTools::GetWeekDaysCaseFrom(first.DayOfWeek()) + " " +
                                                       StringTools::GetWeekDaysCaseTo(last.DayOfWeek());
  Bubble::Set(nullptr, Format(Loc::Get("Турнир идет с 0 по 1") + "\n{2}", date(start), date(end), days), 3,
              Bubble::UpLeft);
}
