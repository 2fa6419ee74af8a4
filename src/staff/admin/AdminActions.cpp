// The admin panel's buttons that change the own account on a test server.

#include <algorithm>

#include "app/popups/UIRateGame.h"
#include "cards/collection/CollectionRequest.h"
#include "engine/system/SettingsStore.h"
#include "fight/lobby/tournament/TournamentRequests.h"
#include "fight/screen/requests/FightPvPRequest.h"
#include "net/Queue.h"
#include "net/session/MainMenuRequest.h"
#include "net/session/Session.h"
#include "pve/exploration/BossRequests.h"
#include "screens/menu/login/UILogin.h"
#include "shell/AudioManager.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "staff/Typed.h"
#include "staff/admin/AdminRequest.h"
#include "staff/admin/UIMainMenuSettingsAdmin.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "ui/toolkit/hints/Bubble.h"

namespace {

using AdminPanel = UIMainMenuSettingsAdmin;

// In seconds: a day is 24 * 3600 = 86400. ShuffleTime compares its argument with both values.
constexpr int kShiftOfAnHour = 3600, kShiftOfADay = 24 * kShiftOfAnHour;

/// False, with a hint at the first of the inputs that holds no number.
bool HaveNumbers(std::initializer_list<Ref<TextInput>> inputs) {
  // The click belongs to the check, so callers that start with HaveNumbers don't play another.
  PlayClick();
  // This asks whether there is a number, not which one: zero and negative numbers pass.
  auto blank = std::ranges::find_if(inputs, [](const Ref<TextInput>& input) { return !TypedNumber(*input); });
  if (blank != inputs.end()) AskToFillIn(**blank, "Заполните поле");
  return blank == inputs.end();
}

/// A click, and the operation in its turn.
template <class Request, class Result, class... Params>
void Cheat(const char* filter, Result (Request::*send)(Params...), std::decay_t<Params>... args) {
  // Params come from the method's signature alone, because std::decay_t keeps args out of the
  // deduction. Arguments are then converted to the types that the method takes.
  PlayClick();
  Queue(filter, send, args...);
}

/// The same with the number of an input; without one nothing is sent.
template <class Request>
void CheatWith(TextInput& input, const char* filter, void (Request::*send)(int)) {
  // The input is read again here. HaveNumbers has just found a number in it, so the optional can't
  // be empty.
  if (HaveNumbers({input})) Queue(filter, send, *TypedNumber(input));
}

void SetOnAllCards(TextInput& input, const char* filter, int type) {
  // The type goes first and the typed number second: a 5 in the level input is sent as 1, 5, and
  // in the quality input as 3, 5.
  if (HaveNumbers({input})) Queue(filter, &MainMenuRequest::SetCardStats, type, *TypedNumber(input));
}

void ThenReloadCards(const char* filter = "admin_CollectionAfter") {
  // Callers use this after queuing their own change, so that the reload stands behind the change
  // it has to show.
  Queue(filter, &CollectionRequest::Send, false, nullptr);
}

// Counts from 1. Noon on 1 February is 31.5 days after the start of the year; the cast cuts that
// to 31, and the result is 32.
int DayOfYear(DateTime day) { return static_cast<int>((day - DateTime(day.Year(), 1, 1)) / kShiftOfADay) + 1; }

}  // namespace

// Money, level and league.

void AdminPanel::GiveGold() { CheatWith(*inputGold, "adminGIVEGOLD", &MainMenuRequest::SendGetGold); }
void AdminPanel::GiveSilver() { CheatWith(*inputSilver, "adminGIVESilver", &MainMenuRequest::SendGetSilver); }
void AdminPanel::GiveKeys() { CheatWith(*inputKeys, "adminGIVEKeys", &MainMenuRequest::SendGetKeys); }
void AdminPanel::OnLevelUp() { Cheat("admin_player_level_up", &MainMenuRequest::SendLevelUp, true); }
void AdminPanel::SetPlayerLevel() {
  CheatWith(*inputPlayerLevel, "admin_player_change_level", &MainMenuRequest::SendChangePlayerLevel);
}
void AdminPanel::SetLeague() { CheatWith(*inputLeague, "admin_league_change", &MainMenuRequest::SendChangeLeague); }

void AdminPanel::LeagueUp() {
  PlayClick();
  // The flag is the direction: true here, false in LeagueDown.
  Queue("admin_league_up", [] { RequestOf<MainMenuRequest>()->SendSetLeague(true); });
}

void AdminPanel::LeagueDown() {
  PlayClick();
  Queue("admin_league_down", [] { RequestOf<MainMenuRequest>()->SendSetLeague(false); });
}

// Cards.

void AdminPanel::GiveAllCards() {
  PlayClick();
  // SendGetRandomCards takes two texts here and four numbers in GiveRandomCards. Inside a lambda
  // the arguments pick the overload, which a bare method pointer passed to a template couldn't do.
  Queue("admin_GetAllCards", [] { RequestOf<MainMenuRequest>()->SendGetRandomCards("", ""); });
  ThenReloadCards();
}

void AdminPanel::GiveRandomCards() {
  // All four must hold numbers before anything is queued, since the lambda below dereferences each
  // optional without a check.
  if (!HaveNumbers({inputLevel, inputEvolution, inputQuality, inputRandomCards})) return;
  auto count = TypedNumber(*inputRandomCards), level = TypedNumber(*inputLevel);
  auto evolution = TypedNumber(*inputEvolution), quality = TypedNumber(*inputQuality);
  // The numbers are captured by value, so the request uses what was typed at the tap, even if the
  // inputs change before its turn. The count comes first, though its input is checked last.
  Queue("ADMIN_SET_GET_RANDOM_CARDS",
        [=] { RequestOf<MainMenuRequest>()->SendGetRandomCards(*count, *level, *evolution, *quality); });
}

void AdminPanel::ResetCardCollection() { Cheat("ADMIN_RESET_CARD_COLLECTION", &MainMenuRequest::SendResetCards); }

void AdminPanel::OnRefreshCards() {
  Cheat("admin_RefreshCards", &MainMenuRequest::SendRefreshCards);
  ThenReloadCards();
}

void AdminPanel::MaximizeAllCards() {
  PlayClick();
  Queue(RequestTypes::Admin_MaximizeCards);
  ThenReloadCards();
}

void AdminPanel::MinimizeAllCards() {
  PlayClick();
  Queue(RequestTypes::Admin_MinimizeCards);
  ThenReloadCards();
}

// The level, evolution and quality inputs also feed GiveRandomCards, where they go together with a
// count. Here each is sent by itself, under its own type.
void AdminPanel::OnSetCardLevel() { SetOnAllCards(*inputLevel, "ADMIN_SET_CARDLEVEL", 1); }
void AdminPanel::OnSetCardEvolution() { SetOnAllCards(*inputEvolution, "ADMIN_SET_CARDEVOLUTION", 2); }
void AdminPanel::OnSetCardQuality() { SetOnAllCards(*inputQuality, "ADMIN_SET_CARDQUALITY", 3); }
void AdminPanel::GiveCardsParticles() { Cheat("admin_get_card_particles", &MainMenuRequest::SendGetAllCardsParticles); }

void AdminPanel::GiveCardParticles() {
  if (!HaveNumbers({inputCardId, inputCardParticlesCount})) return;
  auto cardId = TypedNumber(*inputCardId), count = TypedNumber(*inputCardParticlesCount);
  // The card comes before the count. Both are plain ints, so the compiler wouldn't notice if they
  // were swapped.
  Queue("admin_get_cardParticles", &MainMenuRequest::SendGetCardParticles, *cardId, *count);
  ThenReloadCards("COLLECTION_AFTER_GIVEPARTICLES");
}

// Spells and the inventory.

void AdminPanel::RemoveSpells() { Cheat("admin_reset_spells", &MainMenuRequest::SendRemoveSpells); }
void AdminPanel::GiveAllSpells() { Cheat("admin_get_spells", &MainMenuRequest::SendGetAllSpells); }
void AdminPanel::GiveSpell() { CheatWith(*inputSpellId, "admin_get_spell", &MainMenuRequest::SendGetSpell); }
void AdminPanel::GiveAllItems() { Cheat("admin_get_items", &MainMenuRequest::SendGetAllItems); }
void AdminPanel::GiveAllGems() { Cheat("admin_get_gems", &MainMenuRequest::SendGetAllGems); }
// AdminRequest passes no end action for this call, so nothing here waits for the answer or reacts
// to it.
void AdminPanel::GiveRandomConsumable() { Cheat("ADMIN_GET_CONSUMABLE", &AdminRequest::SendGetRandomConsumable); }
void AdminPanel::GiveConsumables() {
  CheatWith(*inputConsumablesCount, "ADMIN_GET_CONSUMABLES", &AdminRequest::SendGetConsumable);
}
void AdminPanel::DeleteConsumables() { Cheat("ADMIN_DELETE_CONSUMABLES", &AdminRequest::SendDeleteConsumables); }

// Fights.

void AdminPanel::CloseChapter() {
  Cheat("ADMIN_CLOSE_CHAPTER", &ExplorationRequest::SendCloseChapter);
  ThenReloadCards("COLLECTION_AFTER_CLOSE_CHAPTER");
}

void AdminPanel::OnFightWithBotArena() {
  Cheat("admin_fight_with_bot_ARENA", &FightPvPRequest::SendPVPWithBot);
  // The panel hides at once, without waiting for the queued request. The tournament buttons below
  // do the same.
  SetActive(false);
}

void AdminPanel::OnFightWithBotTournament() {
  Cheat("admin_fight_with_bot_TOURNAMENT", &FightPvPRequest::SendAdminTournament);
  SetActive(false);
}

void AdminPanel::OnChangeTournamentRules() {
  Cheat("ADMIN_CHANGE_TOURNAMENT_RULES", &FightTournamentRequest::SendChangeTournament);
  SetActive(false);
}

void AdminPanel::OnStartTournament() {
  Cheat("ADMIN_START_TOURNAMENT", &FightTournamentRequest::SendStartTournir);
  SetActive(false);
}

void AdminPanel::OnFinishTournament() {
  Cheat("ADMIN_FINISH_TOURNAMENT", &FightTournamentRequest::SendFinishTournir);
  SetActive(false);
}

// The account and the clock.

void AdminPanel::Login() {
  // The text is read at the tap and sent as typed; unlike the number inputs, it isn't checked
  // first.
  Queue("Login", &MainMenuRequest::SendLogin, Login_InputField->Text());
  ThenReloadCards();
}

void AdminPanel::Logout() {
  PlayClick();
  // The stored name goes before the new game starts, so StartNewGame can't read the old one from
  // the settings.
  SettingsStore::Delete(SaveManager::Keys::PlayerName);
  UIRateGame::isSet = false;
  Session::StartNewGame();
  PanelOf<UILogin>()->ShowAdminBtns();
}

// The shifts are given in seconds. One and five minutes, 60 and 300, reach neither of the
// conditions in ShuffleTime, so they only move the clock.
void AdminPanel::ShuffleTime1min() { ShuffleTime(60); }
void AdminPanel::ShuffleTime5min() { ShuffleTime(5 * 60); }
void AdminPanel::ShuffleTime1hour() { ShuffleTime(kShiftOfAnHour); }
void AdminPanel::ShuffleTime2hours() { ShuffleTime(2 * kShiftOfAnHour); }
void AdminPanel::ShuffleTime1day() { ShuffleTime(kShiftOfADay); }
void AdminPanel::ShuffleTime7days() { ShuffleTime(7 * kShiftOfADay); }
void AdminPanel::ShuffleTime30day() { ShuffleTime(30 * kShiftOfADay); }

/// What the device shows only once an hour, or once a day, may show again.
void AdminPanel::ShuffleTime(int seconds) {
  PlayClick();
  Queue(RequestTypes::Admin_TimeShuffle, seconds);
  if (seconds == kShiftOfAnHour) SettingsStore::Delete("StarterPackLastShow");
  // Stores the number of the day before, so that the mark never equals today's: on 1 February, day
  // 32, it becomes 31. On 1 January it becomes 0, which DayOfYear never returns for a day.
  if (seconds >= kShiftOfADay)
    SaveManager::SetSaveInt(SaveManager::Keys::ArenaBagIsEmptyShowed, DayOfYear(TimeTools::LocalNow()) - 1);
}

Routine AdminPanel::ShuffleTime7DaysCorutine() {
  constexpr int kDays = 7;
  constexpr float kPause = 1.5f;
  for (int day = 1; day <= kDays; ++day) {
    // One request is queued for each day, 1.5 seconds apart. The loop waits for the pause alone,
    // not for an answer.
    Queue(RequestTypes::Admin_TimeShuffle, kShiftOfADay);
    // Each bubble is given 7 * 1.5 = 10.5 seconds, as long as the whole loop, so the count stays
    // up until the next step replaces it.
    Bubble::Set(days7button, Format("{0}/{1} days", day, kDays), kDays * kPause, Bubble::UpLeft);
    co_await Seconds{kPause};
  }
  co_await NextFrame();
  Bubble::Set(days7button, Loc::Get("Готово"), kPause, Bubble::UpLeft);
}
