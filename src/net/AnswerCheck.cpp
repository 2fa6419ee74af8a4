// What every answer of the server goes through before its request sees it.

#include <algorithm>
#include <iterator>

#include "base/Format.h"
#include "data/ItemData.h"
#include "data/Player.h"
#include "data/ServerError.h"
#include "engine/scene/Clock.h"
#include "engine/system/SettingsStore.h"
#include "net/ActionManager.h"
#include "net/Hooks.h"
#include "net/JSONWWW.h"
#include "net/LoginState.h"
#include "net/NewestAnswer.h"
#include "net/Queue.h"
#include "net/ReadPart.h"
#include "net/session/Session.h"
#include "net/session/StartUp.h"
#include "platform/Device.h"
#include "shell/AudioManager.h"
#include "shell/EventList.h"
#include "shell/Log.h"
#include "shell/SaveManager.h"
#include "shell/StateMachine.h"
#include "text/Counts.h"
#include "text/Loc.h"
#include "text/TimeTools.h"
#include "text/Times.h"

namespace {

/// What is known while a refusal is being handled.
struct Refusal {
  // Both are references to what `React` holds, so they last only as long as the call. A reaction
  // that puts work in the queue or in a button must not capture them.
  const std::string& address;
  const JSONObject& answer;
};

void ToLogin(const Refusal&) {
  // Either session may be the lost one. If it is the own, the next question tells.
  if (Player::TempUser()) return NetHooks::refusals.stopActing();
  LoginState::action_code = 2;
  Session::StartNewGame();
}

// Shared by the refusals after which no fight can begin. Both searches are stopped without asking
// which one is running.
void StopSearches(const Refusal&) {
  NetHooks::refusals.stopArenaSearch();
  NetHooks::refusals.stopTournamentSearch();
}

void ToCollection(const Refusal& refusal) {
  StopSearches(refusal);
  NetHooks::refusals.refreshCollection();
  StateMachine::SetState(GameState::Collection);
}

// One code answers two kinds of purchase, so the address decides the text: with "buyBigBundle" in
// it items are lacking, otherwise the card can't be upgraded. As the text isn't in the table,
// `RefusalText` gives "" for this code.
void CannotUpgrade(const Refusal& refusal) {
  bool isBundle = refusal.address.find("buyBigBundle") != std::string::npos;
  NetHooks::windows.showDialog(
      {.text = Loc::Label(isBundle ? "Недостаточно предметов" : "Выбранная карта не может быть улучшена"),
       .closeButton = true});
}

void EmoteLimit(const Refusal&) { NetHooks::refusals.emoteLimit(); }

void TournamentChanged(const Refusal&) {
  NetHooks::refusals.stopTournamentSearch();
  // Joining again goes through the queue instead of asking from within this answer. The fixed
  // filter keeps a second such refusal from adding another entry while one is in the line.
  Queue("update_tournament", [] { NetHooks::answers.joinTournamentQueue(); });
}

void WrongTournamentCards(const Refusal&) {
  NetHooks::refusals.stopTournamentSearch();
  NetHooks::refusals.tournamentGate(Loc::Get("Участвуют только карты из вкладки Стрелки"));
}

void AllowClanInvite(const Refusal&) { NetHooks::refusals.allowClanInvite(); }

void NoTimer(const Refusal&) { ActionManager::ShowError(Loc::Get("Нет активного таймера")); }

void StillWorking(const Refusal&) {
  // `GetResponse` has cleared this flag just before. Set again, it tells `Exchange` that the write
  // has not been answered yet.
  ActionManager::SetServerStillWorking(true);
  // The notice goes when the repeated question is answered; without a repetition, by itself.
  NetHooks::windows.showDialog({.text = Loc::Get("Пожалуйста, ожидайте. Идет обработка запроса"),
                                .staysOnTapBeside = true,
                                .waiting = true,
                                .closesAfter = ActionManager::WillRepeat() ? 0.0 : 5.0,
                                .type = "Processing"});
}

void Maintenance(const Refusal&) { JSONWWW::ServerServicing(); }

void MaintenanceSoon(const Refusal& refusal) {
  // Whole minutes, and one more, so that it never says 0 for a time that isn't negative: 59 gives
  // 1, 60 gives 2, 150 gives 3.
  int minutes = refusal.answer.GetInt("timeEnd") / 60 + 1;
  std::string when = Format(StringTools::GetProperNumeralString(minutes, Loc::Get("чз 1 минуту"),
                                                                Loc::Get("чз 2 минуты"), Loc::Get("чз 5 минут")),
                            minutes);
  NetHooks::windows.showDialog({.text = Format(Loc::Get("Через 0 начнется обслуживание серверов игры."), when) + "\n" +
                                        Loc::Get("Начать бой можно будет по окончании обслуживания"),
                                .ok = Loc::Get("Ок"),
                                .onOk = Dialog::Close,
                                .closeButton = true});
  StopSearches(refusal);
}

// There is no close button and a tap beside does nothing, so the only way on is the store page,
// after which the game quits.
void UpdateNeeded(const Refusal&) {
  StateMachine::SetState(GameState::Login);
  NetHooks::windows.showDialog({.text = Loc::Get("У вас устаревшая версия игры. Требуется обновление"),
                                .ok = Loc::Get("Обновить"),
                                .onOk =
                                    [] {
                                      Device::OpenStorePage();
                                      Device::Quit();
                                    },
                                .staysOnTapBeside = true});
}

enum class Then {
  Ends,    // the request gets no answer, and the queue goes on
  Repeat,  // no answer yet: the queue asks again where it was told to
  GoesOn,  // the request reads the answer and frees the queue
  // Like `GoesOn`, but `React` ends the wait before the request reads the answer. Codes without a
  // row in the table are treated this way too.
  GoesOnFreed,
};

/// A server's error code: what becomes of the answer, what else happens, and the message, which the player closes with
/// the close button or with a button that only closes.
struct ErrorRule {
  using Reaction = void (*)(const Refusal&);

  int code;
  Then then;
  Reaction also;  // before the message
  // The Russian text is also the key for `Loc::Label`. Null means that the table has no message:
  // either the reaction shows its own or the request deals with the code.
  const char* text;
  const char* button;
  bool closeButton;

  // The close button is on by default, so a message without `button` can still be closed. A row
  // that passes false needs a `button`.
  constexpr ErrorRule(int code, Then then, Reaction also = nullptr, const char* text = nullptr,
                      const char* button = nullptr, bool closeButton = true)
      : code(code), then(then), also(also), text(text), button(button), closeButton(closeButton) {}
  // For rows without a reaction: the text moves up to the third place.
  constexpr ErrorRule(int code, Then then, const char* text, const char* button = nullptr)
      : ErrorRule(code, then, nullptr, text, button) {}
};

using enum Then;
// Searched from the top, and the first row with the code wins, so a second row for the same code
// would have no effect.
constexpr ErrorRule kErrors[] = {
    {ServerError::UnknownToken, Ends, ToLogin},
    {ServerError::Banned, GoesOnFreed},  // told once the answer is read
    {ServerError::BadRequest, Ends, "Некоректный запрос"},
    {ServerError::NoCharacterBound, GoesOn},
    {ServerError::SquadNotSaved, Ends, "Не удалось сохранить колоду"},
    {ServerError::MoveTooLate, GoesOn},
    {ServerError::SquadIncomplete, Ends, ToCollection, "Установите 4 карты в Команду чтобы начать Бой", "Закрыть",
     false},
    {ServerError::NotEnoughMaterials, GoesOn, CannotUpgrade},
    {ServerError::TooManyEmotes, Ends, EmoteLimit},
    {ServerError::TournamentClosed, Ends, TournamentChanged},
    {ServerError::OnlyShootersAllowed, Ends, WrongTournamentCards},
    {ServerError::ClanNotInWar, Ends, "Клан не участвовал в Битве Кланов"},
    {ServerError::ClanFull, Ends, AllowClanInvite, "Нет места в клане"},
    {ServerError::AppliedToAnotherClan, GoesOn, "Вы уже подали заявку в другой клан"},
    {ServerError::ClanRankTooLow, GoesOn, "Недостаточно прав в клане", "Закрыть"},
    {ServerError::CannotKick, GoesOn, "Невозможно выгнать игрока из клана"},
    {ServerError::AlreadyInvited, GoesOn, "У этого игрока уже есть приглашение в клан"},
    {ServerError::InvitedByAnother, GoesOn, "Кто-то другой пригласил игрока раньше вас"},
    {ServerError::OnlyOneMarshal, GoesOn, "Маршал может быть только один, сначала понизьте текущего Маршала",
     "Закрыть"},
    {ServerError::Unexplained, GoesOn},
    {ServerError::DuelDeleted, GoesOn, "Дуэль удалена", "Ок"},
    {ServerError::DuelAlreadyBegun, GoesOn, "Дуэль уже запущена", "Ок"},
    {ServerError::RecordingLost, GoesOn, "Запись не сохранилась", "Ок"},
    {ServerError::EventOver, Ends, "Событие уже закончилось"},
    {ServerError::NoTimerRunning, Ends, NoTimer},
    {ServerError::CardsOnRaid, Ends, ToCollection, "Ваши карты заняты в набеге, выберите другие"},
    {ServerError::ServerFailed, Ends, "Произошла ошибка на сервере"},
    {ServerError::StillWorking, Repeat, StillWorking},
    {ServerError::Maintenance, Ends, Maintenance},
    {ServerError::MaintenanceSoon, Ends, MaintenanceSoon},
    {ServerError::ClientTooOld, Ends, UpdateNeeded},
    {ServerError::MaintenanceBegan, Ends, Maintenance},
};

// Both the table and `kOther` are static, so the reference stays valid after the call. The `code`
// of `kOther` is 0 whatever was asked for; use the argument when the real code matters.
const ErrorRule& RuleOf(int code) {
  static constexpr ErrorRule kOther{0, GoesOnFreed};
  auto rule = std::ranges::find(kErrors, code, &ErrorRule::code);
  return rule == std::end(kErrors) ? kOther : *rule;
}

// Reads `Player::ban`, so it is called after `TakeEnvelope` has passed on the player's data. The
// time is in seconds: 7200 makes 2 hours and is shown as a rest, while a million hours or more,
// over a century, reads as forever.
void TellBan() {
  constexpr double kForever = 1'000'000;  // hours
  StateMachine::SetState(GameState::Login);
  double hours = Player::ban.time / 60 / 60;
  std::string rest = hours < kForever
                         ? Loc::Get("Осталось") + ": " + StringTools::SecondsToLongCooldown(Player::ban.time)
                         : Loc::Get("Навсегда");
  NetHooks::windows.showDialog(
      {.text = Format(Loc::Get("Сожалеем, но ваш аккаунт был заблокирован по причине: 0"), Player::ban.reason) + " (" +
               rest + ")",
       .staysOnTapBeside = true});
}

}  // namespace

// Gives the answer that the request may read, or none when the transfer broke, the text was
// unreadable or the refusal ends here. The order matters: the refusal is handled first, then the
// parts common to all answers, then a ban.
JSONObject JSONWWW::GetResponse() {
  double seconds = Clock::Real() - command_start_current;
  if (seconds > kSlow) NetHooks::windows.slowAnswerCame(static_cast<float>(seconds));
  ActionManager::LastRequestsTime(seconds);
  // Cleared for each answer, also a broken one, so the flag speaks only of the latest.
  // `StillWorking` sets it again further down.
  ActionManager::SetServerStillWorking(false);
  if (!downloader || !downloader.isDone() || !downloader.error().empty()) return JSONObject::None();

  JSONObject answer = ReadAnswer(downloader.text());
  if (!answer) return answer;
  // Only a readable answer proves that the connection works. A broken transfer has returned above
  // and leaves the count of failures as it is.
  ActionManager::RequestNotFailed();

  int code = answer.ContainsKey("error") ? answer.GetInt("error") : 0;
  // This comes before `React`, or it could not tell the old notice from a message of the new
  // answer. The type is compared so that other dialogs stay open.
  if (code != ServerError::StillWorking && NetHooks::windows.openDialog() == "Processing")
    NetHooks::windows.hideDialog();
  // The key alone makes it a refusal, even with the value 0. With `ErrorNotReturnNull` a refusal
  // such as `ClanFull` still has its message shown, and is then read and returned like any other
  // answer.
  if (answer.ContainsKey("error") && !React(code, answer)) {
    // "Still working on it" isn't an answer yet, not even for those who want refusals too.
    if (code == ServerError::StillWorking || !(options & ErrorNotReturnNull)) return JSONObject::None();
  }

  TakeEnvelope(answer);
  if (code == ServerError::Banned) TellBan();
  return answer;
}

std::string JSONWWW::RefusalText(int code) {
  const char* text = RuleOf(code).text;
  return text ? Loc::Label(text) : "";
}

// Tells whether the request may go on to read the answer. Along the way it frees the queue, runs
// the reaction and shows the message, each as the rule says.
bool JSONWWW::React(int code, const JSONObject& answer) {
  Log::WriteToScreen("Error: {0}", code);
  EventList::ServerError.Raise(code);
  // No sound for a lost session, nor for "still working", which may come back with each
  // repetition.
  if (code != ServerError::UnknownToken && code != ServerError::StillWorking) AudioManager::Play(AudioList::LoginError);

  // Several questions of a lost session may come back; by then the player has a new one, or waits for it.
  if (code == ServerError::UnknownToken && (token.empty() || token != SessionToken())) {
    // Counts as refused, so that `Exchange` doesn't treat the missing answer as a broken question.
    // No reaction runs, and the new session isn't thrown out to the login.
    wasRefused = true;
    return false;
  }

  const ErrorRule& rule = RuleOf(code);
  // A late refusal says nothing about the entry that is in flight now.
  if (requestNumber == ActionManager::Sending()) {
    // Ends the repetition as well as the wait, or the queue would put the same question again and
    // get the same refusal. `Repeat` and `GoesOn` leave the queue alone here.
    if (rule.then == Ends) ActionManager::Free(Frees::Both);
    if (rule.then == GoesOnFreed) ActionManager::Free(Frees::Wait);
  }
  // Before the message, because there is one shared dialog: a reaction such as `ToCollection`
  // changes the screen first, and the text then appears over the new one.
  if (rule.also) rule.also({currentUrl, answer});
  if (rule.text)
    NetHooks::windows.showDialog({.text = Loc::Label(rule.text),
                                  .ok = rule.button ? Loc::Label(rule.button) : "",
                                  .onOk = rule.button ? Dialog::Close : std::function<void()>(),
                                  .closeButton = rule.closeButton});
  // False for `Repeat`: `Exchange` then handles it as unanswered, which keeps a repetition going.
  wasRefused = rule.then == Ends;
  return rule.then == GoesOn || rule.then == GoesOnFreed;
}

// Answers can overtake each other. Only the newest "user" part replaces the player's data; an
// older one goes to `news` instead. The result is true just for the newest, and `TakeEnvelope`
// relies on it before it reads more of that part.
bool JSONWWW::TakePlayer(const JSONObject& answer, double asked) {
  static NewestAnswer newest;
  const JSONObject user = answer.GetObject("user");
  if (!user) return false;
  const bool isNewest = !newest.Outdates(answer, asked, user);
  ReadPart("user", [&] { isNewest ? NetHooks::answers.player(user) : NetHooks::answers.news(user); });
  return isNewest;
}

// Reads the parts that may come with any answer, whatever was asked. Player and clan are each
// compared with their own newest answer, since one answer may bring only one of them.
void JSONWWW::TakeEnvelope(const JSONObject& answer) {
  const NetHooks::Answers& hooks = NetHooks::answers;
  static NewestAnswer clan;
  if (TakePlayer(answer, asked)) {
    const JSONObject user = answer.GetObject("user");
    ReadPart("inQueue", [&] { Player::InQueue = user.GetInt("inQueue"); });
    ReadPart("inFight", [&] { Player::inFight = user.GetBoolean("inFight"); });

    // Nobody is moved to a fight or a search before the base data is loaded. An outdated answer
    // doesn't get here at all, so it can't bring back a fight or search that is over.
    if (BaseDataRequest::dataLoaded && !Player::IgnoreTempUserFight) {
      if (!answer.ContainsKey("pvp")) hooks.returnToFight();
      if (!Player::inFight && Player::is_championship) hooks.returnToChampionship();
      if (!Player::inFight && Player::is_clanWar) hooks.returnToClanWar();
      // 1 stands for the arena, 2 for the tournament. Many answers may report the same search; the
      // filter keeps them to one waiting entry.
      if (Player::InQueue == 1) Queue("InQueueArena", [] { NetHooks::answers.joinArenaQueue(); });
      if (Player::InQueue == 2) Queue("InQueueTournament", [] { NetHooks::answers.joinTournamentQueue(); });
    }
    ReadPart("timer", [&] { Player::SetUpgradeTimer(UpgradeTimerData(user.GetObject("timer"))); });
  }
  // The mere presence of the key counts, not its value, and every answer without it switches this
  // off again.
  Player::IsCrazyArena = answer.ContainsKey("crazyArena");
  if (JSONObject told = answer.GetObject("clan"); told && !clan.Outdates(answer, asked, told))
    ReadPart("clan", [&] { hooks.clan(told); });
  ReadPart("chapters", [&] { hooks.chapters(answer.GetArray("chapters")); });
  // Asked for first, so that an answer without this part doesn't reach the hook and what is known
  // stays.
  if (answer.ContainsKey("trophies")) ReadPart("trophies", [&] { hooks.trophies(answer.GetArray("trophies")); });
  if (answer.ContainsKey("disassembleItemsInfo"))
    ReadPart("disassembleItemsInfo",
             [&] { CollectionCardsParsingPrices::SetCardsParsingData(answer.GetArray("disassembleItemsInfo")); });

  // Without a readable time in the answer the clock keeps running from the last one.
  ReadPart("time", [&] {
    if (auto time = ServerTimeOf(answer)) TimeTools::SetServerTime(*time);
  });
  ReadPart("testMode", [&] { hooks.testMode(answer.GetBoolean("testMode")); });
  ReadPart("liveSupport", [&] {
    SettingsStore::SetInt(SaveManager::Keys::SupportOnlineValue, answer.GetBoolean("liveSupport") ? 1 : 0);
  });
}

// Leads to the login with a dialog whose button and a tap beside both try to log in again. The
// request for the base data is cancelled first, so that it doesn't go on behind the login.
void JSONWWW::ServerServicing() {
  RequestOf<BaseDataRequest>()->Cancel();
  // Unlike in `React`, the sending isn't compared: maintenance stops whatever is in flight, even
  // when a late answer brought the news.
  ActionManager::Free(Frees::Wait);
  StateMachine::SetState(GameState::Login);
  auto again = [] { NetHooks::login.submit(); };
  NetHooks::windows.showDialog({.text = Loc::Get("Идет обслуживание серверов игры. Попробуйте зайти позже"),
                                .ok = Loc::Get("Попробовать снова"),
                                .onOk = again,
                                .onCancel = again});
  NetHooks::login.reset();
}
